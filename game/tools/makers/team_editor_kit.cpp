/*
 * Changes the colours and the pattern of the kit that the team editor has active, and repaints the
 * figure at once. Both selectors take a copy of the kit from TeamEditor, change it and hand it
 * back through UpdateKitData. ColorSelector paints shorts and socks itself. The shirt is one
 * texture made by PatternSelector from pattern, colours, number and crest, so a new shirt colour
 * goes through SelectPattern again.
 */
#include "game/tools/makers/team_editor_kit.h"

#include "engine/base/text.h"
#include "engine/scene/value_types.h"
#include "game/identity/crests/emblem_cache.h"
#include "game/identity/editors/part_button.h"
#include "game/identity/players/player_assets_loader.h"
#include "game/identity/players/player_parts_factory.h"
#include "game/identity/texture_util.h"
#include "game/squad/cards/team_data.h"
#include "game/tools/makers/color_pickers.h"
#include "game/tools/makers/team_editor.h"

namespace korvanta {

// --- colours ---

void ColorSelector::Describe(Fields<ColorSelector>& f) {
    using T = ColorSelector;
    f("shirtColor1", &T::shirtColor1).Required(), f("shirtColor2", &T::shirtColor2).Required();
    f("shortColor", &T::shortColor).Required(), f("socksColor", &T::socksColor).Required();
}

void ColorSelector::Initialize() {
    // Each swatch is tied to its field by a pointer to member, so one Bind serves all four.
    Bind(*shirtColor1, &KitData::color1), Bind(*shirtColor2, &KitData::color2);
    Bind(*shortColor, &KitData::shortColor), Bind(*socksColor, &KitData::socksColor);
}

void ColorSelector::Bind(ColorButton& swatch, Color KitData::*color) {
    const auto take = [this, color](Color picked) {
        // Read at the moment of the pick, so the other values of the kit are kept as they are by
        // then.
        KitData kit = TeamEditor::Instance()->GetCurrentKitData();
        kit.*color = picked;
        TeamEditor::Instance()->UpdateKitData(kit);
        ShowColors(kit);
        // The two shirt colours are part of the shirt's texture, so it is rebuilt by choosing the
        // same pattern again. Shorts and socks were already painted by ShowColors.
        if (color == &KitData::color1 || color == &KitData::color2)
            PatternSelector::Instance()->SelectPattern(PatternSelector::currentPattern);
    };
    swatch.button->SetListener(
        {this, [this, color, take] {
             // The colour is looked up at the press, so the picker opens with that of the kit
             // active then. take is captured by value, because the local one is gone by that time.
             TeamEditorManager::Instance()->popupColorPicker->Show(TeamEditor::Instance()->GetCurrentKitData().*color, {this, take});
         }});
}

void ColorSelector::ShowColors(const KitData& kit) {
    shirtColor1->image->SetColor(kit.color1), shirtColor2->image->SetColor(kit.color2);
    shortColor->image->SetColor(kit.shortColor), socksColor->image->SetColor(kit.socksColor);
    const auto& cloth = *PlayerAssetsLoader::Instance();
    auto& rig = *PlayerPartsFactory::Instance();
    // The colour is multiplied into the loader's plain cloth each time, not into the last result,
    // so one choice does not darken the next.
    rig.SetShortsTexture(TextureUtil::ColorizeMultiply(cloth.ShortsTexture, kit.shortColor));
    rig.SetSocksTexture(TextureUtil::ColorizeMultiply(cloth.SocksTexture, kit.socksColor));
}

// --- patterns ---

void PatternSelector::Describe(Fields<PatternSelector>& f) {
    f("buttonPrefab", &PatternSelector::buttonPrefab).Required(), f("buttonsParent", &PatternSelector::buttonsParent).Required();
}

void PatternSelector::CreateButtons() {
    for (int i = 0; i < PlayerPartsFactory::Instance()->ShirtsAmount(); ++i) {
        auto& button = *Clone(*buttonPrefab, buttonsParent.Get()).Get<KitShirtPatternButton>();
        // Names count from 1, indices from 0: index 0 is ShirtPattern1.
        button.Owner().SetName(Format("ShirtPattern{0}", i + 1));
        button.patternIndex = i;
        button.onClickCallback = {this, &PatternSelector::SelectPattern};
        patternButtons.emplace_back(button);
    }
}

void PatternSelector::SelectPattern(int patternIndex) {
    // Made on first use, and before the range check below, which goes by the number of buttons.
    if (patternButtons.empty()) CreateButtons();
    const bool keepsGoal = TeamEditor::Instance()->ShirtMode() == ShirtMode::GK_SHIRT;
    auto& rig = *PlayerPartsFactory::Instance();
    // With five buttons, 0 to 4 are looked up, while -1 and 5 give null without asking the rig.
    const auto shirt = patternIndex >= 0 && patternIndex < static_cast<int>(patternButtons.size())
                           ? rig.GetShirtTexture(patternIndex, keepsGoal)
                           : nullptr;
    // Leaves before anything is written, so kit, selected button and figure stay together as they
    // were.
    if (!shirt) return Log::Warning("There is no shirt pattern {0}", patternIndex);
    KitData kit = TeamEditor::Instance()->GetCurrentKitData();
    // currentPattern is kept too, for callers who want the same shirt rebuilt after a new colour
    // or crest.
    kit.pattern = currentPattern = patternIndex;
    TeamEditor::Instance()->UpdateKitData(kit);
    for (const auto& button : patternButtons) {
        button->SetSelected(button->patternIndex == patternIndex);
        // Icons are loaded again at each choice, since the mode may have changed: index 2 shows
        // GKShirtPattern3 for the keeper and ShirtPattern3 for the others.
        button->icon->SetSprite(
            Resources::Load<Sprite>(Format("Sprites/Editors/{0}ShirtPattern{1}", keepsGoal ? "GK" : "", button->patternIndex + 1)));
    }

    // From here each step takes the texture the step before returned: coloured cloth, then number,
    // then crest. A step that ignored it would lose what was put on earlier.
    texture = rig.SetShirtTexture(patternIndex, TextureUtil::ColorizeMultiply(shirt, kit.color1, kit.color2));
    texture = rig.SetShirtNumber("7", PlayerAssetsLoader::Instance()->ShirtNumbersTex, texture);
    // No team may be chosen yet. Then, or without an alignment or a cached crest, the shirt is
    // finished without one.
    const auto team = TeamEditorManager::currentTeam;
    if (team && team->emblemAlignment != EmblemAlignment::None)
        if (const auto crest = EmblemCache::Instance()->GetSmallEmblemTexture(team->emblemId))
            texture = rig.SetEmblem(crest, texture, team->emblemAlignment);
    rig.ApplyTexture(texture);
}

}   // namespace korvanta
