/*
 * Edits the two grounds of a crest, its shape and its pattern, of which there is one each. The
 * piece refers to an object that EmblemCameraRender already has, so a click on a part changes the
 * entry id and repaints instead of creating an object. Paint has the renderer load the part and
 * keeps the id it returns, for the mark in the grid and for saving. Turning a shape also adapts
 * its scale to the room its pixels need.
 */
#include "game/identity/editors/emblem_shape_editor.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/scene/value_types.h"
#include "game/core/math_utils.h"
#include "game/identity/crests/emblem_generator.h"

namespace korvanta {

void EmblemGroundEditor::Show() {
    EmblemPartEditor::Show();
    // Paint may have marked the part before the grid existed, so it is marked again once the base
    // has made the buttons.
    MarkChosen(piece.entryId);
}

void EmblemGroundEditor::OnPartClicked(const std::string& entryId) {
    piece.entryId = entryId;
    Paint();
}

// --- shape ---

EmblemPartEditor::Parts EmblemShapeEditor::AllParts() const { return PartsOf<EmblemShapesMasterList>(); }

std::span<const float> EmblemShapeEditor::Scales() const {
    static constexpr float emblemScales[] = {0.5f, 0.6f, 0.7f, 0.8f, 0.9f, 1, 1.1f, 1.2f};
    return emblemScales;
}

void EmblemShapeEditor::LoadFromDef(const EmblemDataDefinition& ed, EmblemStage::Order& order) {
    piece = {ed.shapeEntryId, EmblemCameraRender::Instance()->imgShape->Owner(), ed.ShapePlace()};
    shapeBorderColor = ColorEx::ConvertFromInt(ed.shapeColor);
    order.emplace_back(piece.object, ed.shapeSilbingIndex);
    Paint();
    ShowPlace();
}

void EmblemShapeEditor::WriteTo(EmblemDataDefinition& ed) const {
    const EmblemPlace& place = piece.place;
    ed.shapeEntryId = piece.entryId;
    ed.shapeColor = ColorEx::ConvertFromColor(shapeBorderColor);
    ed.shapePosX = place.at.x, ed.shapePosY = place.at.y, ed.shapeScale = place.scale, ed.shapeRotation = place.rotation;
    ed.shapeSilbingIndex = piece.object->SiblingIndex();
}

// How much room a turned shape needs, of the square in which a crest is drawn.
static float RoomFor(const Picture& shape, float degrees) {
    // Room is measured in half sides of the square. A corner at (1, 1) turned by 45 degrees needs
    // 0.71 + 0.71, about 1.41, while the middle of an edge at (1, 0) needs 0.71.
    const float cos = std::abs(std::cos(glm::radians(degrees))), sin = std::abs(std::sin(glm::radians(degrees)));
    const Vec2 middle = Vec2(shape.width, shape.height) / 2.0f;
    // Starts at 1, so a shape with room to spare is not made larger by turning.
    float room = 1;
    for (int y = 0; y < shape.height; ++y)
        for (int x = 0; x < shape.width; ++x) {
            if (shape.At(x, y).a < 0.5f) continue;
            const Vec2 at = glm::abs(Vec2(x, y) - middle) / middle;
            room = std::max({room, at.x * cos + at.y * sin, at.x * sin + at.y * cos});
        }
    return room;
}

// Aslant its corners would be cut off: it is as much smaller then, and as large as before when it stands straight again.
void EmblemShapeEditor::Rotate() {
    const auto texture = EmblemCameraRender::Instance()->imgShape->MainTexture();
    const Picture& shape = std::as_const(*texture).Pixels();
    // Must be taken before the base changes the rotation.
    const float before = RoomFor(shape, piece.place.rotation);
    EmblemPartEditor::Rotate();
    // A full square at 45 degrees has 0.71 * 1.41, about 1, and goes on; the 0.01 absorbs
    // rounding.
    if (piece.place.scale * before > 1.01f) return;   // the player has made it larger than its square
    // A full square goes from 1 to 1 / 1.41 = 0.71 at 45 degrees, and at 90 back to 0.71 * 1.41,
    // about 1.
    piece.place.scale *= before / RoomFor(shape, piece.place.rotation);
    // The base has already placed the shape, but with the old scale.
    ShowPlace();
}

void EmblemShapeEditor::Paint() {
    piece.entryId = EmblemCameraRender::Instance()->LoadShape(piece.entryId, shapeBorderColor);
    MarkChosen(piece.entryId);
}

// --- pattern ---

EmblemPartEditor::Parts EmblemPatternEditor::AllParts() const { return PartsOf<EmblemPatternsMasterList>(); }

std::span<const float> EmblemPatternEditor::Scales() const {
    static constexpr float patternScales[] = {0.5f, 0.6f, 0.7f, 0.8f, 0.9f, 1, 1.1f, 1.2f, 1.3f, 1.4f, 1.5f};
    return patternScales;
}

// The pattern adds nothing to the order, and WriteTo accordingly saves no layer for it.
void EmblemPatternEditor::LoadFromDef(const EmblemDataDefinition& ed, EmblemStage::Order&) {
    piece = {ed.patternEntryId, EmblemCameraRender::Instance()->imgPattern->Owner(), ed.PatternPlace()};
    color1 = ColorEx::ConvertFromInt(ed.patternColor1), color2 = ColorEx::ConvertFromInt(ed.patternColor2);
    Paint();
    ShowPlace();
}

void EmblemPatternEditor::WriteTo(EmblemDataDefinition& ed) const {
    const EmblemPlace& place = piece.place;
    ed.patternEntryId = piece.entryId;
    ed.patternColor1 = ColorEx::ConvertFromColor(color1), ed.patternColor2 = ColorEx::ConvertFromColor(color2);
    ed.patternPosX = place.at.x, ed.patternPosY = place.at.y, ed.patternScale = place.scale, ed.patternRotation = place.rotation;
}

void EmblemPatternEditor::Paint() {
    piece.entryId = EmblemCameraRender::Instance()->LoadPattern(piece.entryId, color1, color2);
    MarkChosen(piece.entryId);
}

}   // namespace korvanta
