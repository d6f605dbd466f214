#pragma once
#include "game/identity/editors/emblem_part_editor.h"

namespace korvanta {

// A crest has one of these parts, and it is always chosen.
class EmblemGroundEditor : public EmblemPartEditor {
public:
    static void Describe(Fields<EmblemGroundEditor>& f) { f.Base<EmblemPartEditor>(); }
    void Show() override;
    EmblemPiece* Chosen() override { return &piece; }

protected:
    void OnPartClicked(const std::string& entryId) override;
    EmblemPiece piece;
};

// The outline of the crest, and the colour of its rim.
class EmblemShapeEditor final : public EmblemGroundEditor {
public:
    static void Describe(Fields<EmblemShapeEditor>& f) { f.Base<EmblemGroundEditor>(); }
    void LoadFromDef(const EmblemDataDefinition& ed, EmblemStage::Order& order) override;
    void WriteTo(EmblemDataDefinition& ed) const override;
    void Rotate() override;
    Color* ColorAt(int index) override { return index == 0 ? &shapeBorderColor : nullptr; }

protected:
    Parts AllParts() const override;
    std::span<const float> Scales() const override;
    void Paint() override;

private:
    Color shapeBorderColor;
};

// What fills the shape, in two colours.
class EmblemPatternEditor final : public EmblemGroundEditor {
public:
    static void Describe(Fields<EmblemPatternEditor>& f) { f.Base<EmblemGroundEditor>(); }
    void LoadFromDef(const EmblemDataDefinition& ed, EmblemStage::Order& order) override;
    void WriteTo(EmblemDataDefinition& ed) const override;
    Color* ColorAt(int index) override { return index == 0 ? &color1 : &color2; }

protected:
    Parts AllParts() const override;
    std::span<const float> Scales() const override;
    void Paint() override;

private:
    Color color1, color2;
};

}   // namespace korvanta
