#pragma once
#include "engine/canvas/label.h"
#include "game/core/engine.h"

namespace korvanta {

// Bends the text beside it along a curve, whenever that text or the bend has changed.
class WarpMeshText : public Component {
public:
    static void Describe(Fields<WarpMeshText>& f);
    void OnCreate() override;
    void OnLateFrame() override;

    void ForceWarp();   // now
    static Curve CopyAnimationCurve(const Curve& curve) { return curve; }

    Curve VertexCurve{{{0, 0}, {0.25f, 2}, {0.5f, 0}, {0.75f, 2}, {1, 0}}};   // the height over the text's width
    float CurveScale = 1;
    float letterSpacing = 0;                          // more of it, in canvas units: letters lean together in a valley
    float AngleMultiplier = 1, SpeedMultiplier = 1;   // of older scenes: without effect

protected:
    virtual bool HasChanged() const;
    virtual void Prepare(const MeshText::Letter&, std::span<PaintVertex, 4>) {}

private:
    void Warp();

    Ref<MeshText> m_TextComponent;
    float warpedScale = 0, warpedHeight = 0;
};

// Also slants the letters. Its scale counts in tenths.
class MeshTextCurve final : public WarpMeshText {
public:
    static void Describe(Fields<MeshTextCurve>& f);
    void OnStart() override;

    float ShearAmount = 1;

protected:
    bool HasChanged() const override { return WarpMeshText::HasChanged() || warpedShear != ShearAmount; }
    void Prepare(const MeshText::Letter& letter, std::span<PaintVertex, 4> corners) override;

private:
    float warpedShear = 0;
};

}   // namespace korvanta
