#include "game/identity/editors/emblem_shape_editor.h"

#include "engine/scene/value_types.h"
#include "game/core/math_utils.h"
#include "game/identity/crests/emblem_generator.h"

namespace korvanta {

void EmblemGroundEditor::Show() {
    EmblemPartEditor::Show();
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
