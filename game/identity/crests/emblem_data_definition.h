#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/maths.h"
#include "engine/scene/fields.h"
#include "game/core/engine.h"

// How a crest is made up. Positions are in the crest's own space, rotations in degrees, colours 0xRRGGBB; a part with
// a higher sibling index is drawn over the others. The fields' names are those of the stored JSON.
namespace korvanta {

struct EmblemPlace {
    Vec2 at{0};
    float scale = 1, rotation = 0;
    bool isFlipped = false;
};

struct LabelDataDefinition {
    static void Describe(Fields<LabelDataDefinition>& f);
    EmblemPlace Place() const { return {{labelPosX, labelPosY}, labelScale, labelRotation}; }

    std::string labelEntryId;
    std::int32_t labelColor1 = 0;   // of the plate and the letters' outline
    std::int32_t labelColor2 = 0;   // of the letters
    float labelPosX = 0, labelPosY = 0, labelScale = 0, labelRotation = 0;
    std::string labelText;
    float labelFontScale = 0;
    std::int32_t labelSiblingIndex = 0;
};

struct DecorationDataDefinition {
    static void Describe(Fields<DecorationDataDefinition>& f);
    EmblemPlace Place() const { return {{decoPosX, decoPosY}, decoScale, decoRotation, decoFlipX}; }

    std::string decoEntryId;
    float decoPosX = 0, decoPosY = 0, decoScale = 0, decoRotation = 0;
    std::int32_t decoSiblingIndex = 0;
    bool decoFlipX = false;
};

struct EmblemDataDefinition {
    static void Describe(Fields<EmblemDataDefinition>& f);
    // Only a text without a scale has none: it still is a crest.
    EmblemPlace ShapePlace() const { return {{shapePosX, shapePosY}, shapeScale > 0 ? shapeScale : 1, shapeRotation}; }
    EmblemPlace PatternPlace() const { return {{patternPosX, patternPosY}, patternScale > 0 ? patternScale : 1, patternRotation}; }

    std::string eid;   // in the makers' catalog; empty for a player's own
    std::string shapeEntryId;
    std::int32_t shapeColor = 0;
    float shapePosX = 0, shapePosY = 0, shapeScale = 0, shapeRotation = 0;
    std::int32_t shapeSilbingIndex = 0;
    std::string patternEntryId;
    std::int32_t patternColor1 = 0, patternColor2 = 0;
    float patternPosX = 0, patternPosY = 0, patternScale = 0, patternRotation = 0;
    std::vector<LabelDataDefinition> labels;
    std::vector<DecorationDataDefinition> decos;

    static EmblemDataDefinition Random();                                         // a shape and a pattern in colours of the palette
    static std::optional<EmblemDataDefinition> FromJson(std::string_view json);   // none, and a line in the log, for what is no such text
    std::string ToJson() const;                                                   // in ASCII, since it also travels as Base64 of that
};

struct EmblemDefShort {
    static void Describe(Fields<EmblemDefShort>& f);
    std::string eid;
};

struct EmblemDefShortList {
    static void Describe(Fields<EmblemDefShortList>& f);
    std::vector<EmblemDefShort> plist;
};

struct EmblemDataDefinitionList {
    static void Describe(Fields<EmblemDataDefinitionList>& f);
    std::vector<EmblemDataDefinition> elist;
};

}   // namespace korvanta
