/*
 * Turns crest definitions into JSON and back, and makes up random ones. The Describe methods tie
 * each stored key to a field, and the engine's FromJson and ToJson work from these tables. Reading
 * first checks that the text is a JSON object and only then fills a definition. Random draws on
 * the part catalogs and the palette, so both have to be loaded for a useful result.
 */
#include "game/identity/crests/emblem_data_definition.h"

#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/scene/value_types.h"
#include "game/core/math_utils.h"
#include "game/identity/color_palette_manager.h"
#include "game/identity/crests/emblem_catalogs.h"

namespace korvanta {

void LabelDataDefinition::Describe(Fields<LabelDataDefinition>& f) {
    using L = LabelDataDefinition;
    // The keys are part of the stored format: if one is renamed, definitions that are already
    // saved no longer match it.
    f("labelEntryId", &L::labelEntryId);
    f("labelColor1", &L::labelColor1);
    f("labelColor2", &L::labelColor2);
    f("labelPosX", &L::labelPosX);
    f("labelPosY", &L::labelPosY);
    f("labelScale", &L::labelScale);
    f("labelRotation", &L::labelRotation);
    f("labelText", &L::labelText);
    f("labelFontScale", &L::labelFontScale);
    f("labelSiblingIndex", &L::labelSiblingIndex);
}

void DecorationDataDefinition::Describe(Fields<DecorationDataDefinition>& f) {
    using D = DecorationDataDefinition;
    f("decoEntryId", &D::decoEntryId);
    f("decoPosX", &D::decoPosX);
    f("decoPosY", &D::decoPosY);
    f("decoScale", &D::decoScale);
    f("decoRotation", &D::decoRotation);
    f("decoSiblingIndex", &D::decoSiblingIndex);
    f("decoFlipX", &D::decoFlipX);
}

void EmblemDataDefinition::Describe(Fields<EmblemDataDefinition>& f) {
    using E = EmblemDataDefinition;
    f("eid", &E::eid);
    f("shapeEntryId", &E::shapeEntryId);
    f("shapeColor", &E::shapeColor);
    f("shapePosX", &E::shapePosX);
    f("shapePosY", &E::shapePosY);
    f("shapeScale", &E::shapeScale);
    f("shapeRotation", &E::shapeRotation);
    // The key is spelled like this in stored definitions, so the spelling has to stay.
    f("shapeSilbingIndex", &E::shapeSilbingIndex);
    f("patternEntryId", &E::patternEntryId);
    f("patternColor1", &E::patternColor1);
    f("patternColor2", &E::patternColor2);
    f("patternPosX", &E::patternPosX);
    f("patternPosY", &E::patternPosY);
    f("patternScale", &E::patternScale);
    f("patternRotation", &E::patternRotation);
    // Labels and decorations are lists of structures, each with a Describe of its own.
    f("labels", &E::labels);
    f("decos", &E::decos);
}

EmblemDataDefinition EmblemDataDefinition::Random() {
    // An empty catalog gives an empty id instead of a pick from nothing. The engine:: is needed
    // because Random alone would name this very method.
    const auto pick = [](const auto& parts) { return parts.GetEntriesKeys().empty() ? "" : engine::Random::Pick(parts.GetEntriesKeys()); };
    const auto color = [] { return ColorPaletteManager::Instance()->GetColorRandom(); };
    const Color color1 = color();
    Color color2 = color();
    // A pattern in two shades of the same would not be seen.
    const auto areAlike = [&] { return glm::distance(Vec3(color1.r, color1.g, color1.b), Vec3(color2.r, color2.g, color2.b)) < 0.35f; };
    // Only color2 is drawn again, ten times at most, so a palette of one colour still comes to an
    // end, with two alike. Alpha does not count. Black and a grey of 0.2 are about 0.346 apart and
    // count as alike; a grey of 0.21 is about 0.364 away and passes.
    for (int tries = 0; tries < 10 && areAlike(); ++tries) color2 = color();

    EmblemDataDefinition crest;
    crest.shapeEntryId = pick(EmblemShapesMasterList::Instance());
    crest.shapeColor = ColorEx::ConvertFromColor(color());
    crest.patternEntryId = pick(EmblemPatternsMasterList::Instance());
    crest.patternColor1 = ColorEx::ConvertFromColor(color1);
    crest.patternColor2 = ColorEx::ConvertFromColor(color2);
    // The scales start at 0 in a new definition and are set to full size here. Positions and
    // rotations stay 0, and there are no labels or decorations.
    crest.shapeScale = crest.patternScale = 1;
    return crest;
}

std::optional<EmblemDataDefinition> EmblemDataDefinition::FromJson(std::string_view json) {
    Json::Problem problem;
    const auto parsed = Json::Parse(json, &problem);
    if (!parsed || !parsed->IsObject()) {
        // Two failures end here: text that does not parse, for which the parser gives the reason,
        // and valid JSON of another kind, such as a list, for which it has none.
        Log::Warning("The definition of a crest cannot be read: {0}", parsed ? "it is no JSON object" : problem.text);
        return std::nullopt;
    }
    EmblemDataDefinition definition;
    // Without engine:: the name would find this static method, not the function that fills the
    // fields.
    engine::FromJson(definition, *parsed);
    return definition;
}

std::string EmblemDataDefinition::ToJson() const { return engine::ToJson(*this).ToText(Json::Style::Ascii); }

void EmblemDefShort::Describe(Fields<EmblemDefShort>& f) { f("eid", &EmblemDefShort::eid); }
void EmblemDefShortList::Describe(Fields<EmblemDefShortList>& f) { f("plist", &EmblemDefShortList::plist); }
void EmblemDataDefinitionList::Describe(Fields<EmblemDataDefinitionList>& f) { f("elist", &EmblemDataDefinitionList::elist); }

}   // namespace korvanta
