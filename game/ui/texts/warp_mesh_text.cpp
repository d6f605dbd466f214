/*
 * Bends a mesh text along a curve, letter by letter. Each late frame compares scale, curve and
 * text with those of the last warp and warps again only on a change; ForceWarp does so at once.
 * MeshTextCurve adds a shear through Prepare, before the letters are turned.
 */
#include "game/ui/texts/warp_mesh_text.h"

#include "engine/scene/value_types.h"

namespace korvanta {

void WarpMeshText::Describe(Fields<WarpMeshText>& f) {
    f("VertexCurve", &WarpMeshText::VertexCurve);
    f("CurveScale", &WarpMeshText::CurveScale);
    f("letterSpacing", &WarpMeshText::letterSpacing);
    f("AngleMultiplier", &WarpMeshText::AngleMultiplier);
    f("SpeedMultiplier", &WarpMeshText::SpeedMultiplier);
}

void WarpMeshText::OnCreate() { m_TextComponent = Owner().Get<MeshText>(); }

// Of the curve only the second key is watched: those who change it move that one.
static float SecondHeight(const Curve& curve) { return curve.Keys().size() > 1 ? curve.Keys()[1].value : 0; }

bool WarpMeshText::HasChanged() const {
    return warpedScale != CurveScale || warpedHeight != SecondHeight(VertexCurve) || m_TextComponent->HasChanged();
}

void WarpMeshText::OnLateFrame() {
    if (m_TextComponent && HasChanged()) Warp();
}

void WarpMeshText::ForceWarp() {
    // Looked up again, as the text beside it may ask for a warp before OnCreate has run here.
    m_TextComponent = Owner().Get<MeshText>();
    if (m_TextComponent && Owner().IsActive()) Warp();
}

void WarpMeshText::Warp() {
    MeshText& text = *m_TextComponent;
    warpedScale = CurveScale;
    warpedHeight = SecondHeight(VertexCurve);
    // Rebuilding gives flat letters again, so one warp does not add to the last.
    text.ForceBuild();
    const Area bounds = text.Bounds();
    if (bounds.width <= 0) return;
    constexpr float kStep = 0.0001f;   // in which the slope is measured
    // Centres the extra spacing: three letters at 2 start from -4 and move by -2, 0 and 2.
    // Invisible letters take their step too.
    float shift = -letterSpacing * static_cast<float>(text.Letters().size() + 1) / 2;
    for (const auto& letter : text.Letters()) {
        shift += letterSpacing;
        if (!letter.isVisible) continue;
        const std::span<PaintVertex, 4> corners(text.Vertices().data() + letter.firstVertex, 4);
        for (PaintVertex& corner : corners) corner.position.x += shift;
        Prepare(letter, corners);
        const Vec3 middle((corners[0].position.x + corners[2].position.x) / 2, letter.baseline, 0);
        const float along = (middle.x - bounds.x) / bounds.width;
        const float height = VertexCurve.At(along) * CurveScale, next = VertexCurve.At(along + kStep) * CurveScale;
        // The slope as an angle: at a width of 200 the step is 0.02 wide, and a rise of 0.02 turns
        // the letter by 45 degrees.
        const float angle = std::atan2(next - height, kStep * bounds.width);
        const Quat turn = glm::angleAxis(angle, Vec3(0, 0, 1));
        // Turns about the middle of the baseline, then lifts to the curve.
        for (PaintVertex& corner : corners) corner.position = middle + turn * (corner.position - middle) + Vec3(0, height, 0);
    }
    text.Upload();
}

void MeshTextCurve::Describe(Fields<MeshTextCurve>& f) {
    f.Base<WarpMeshText>();
    f("ShearAmount", &MeshTextCurve::ShearAmount);
}

void MeshTextCurve::OnStart() { CurveScale *= 10; }

void MeshTextCurve::Prepare(const MeshText::Letter& letter, std::span<PaintVertex, 4> corners) {
    warpedShear = ShearAmount;
    const float share = ShearAmount * 0.01f;
    const float top = share * (letter.topRight.y - letter.baseline), bottom = share * (letter.baseline - letter.bottomLeft.y);
    // Corners 1 and 2 are the upper ones. A ShearAmount of 50 moves a top 20 above the baseline by
    // 10 to the right.
    for (std::size_t i = 0; i < 4; ++i) corners[i].position.x += i == 1 || i == 2 ? top : -bottom;
}

}   // namespace korvanta
