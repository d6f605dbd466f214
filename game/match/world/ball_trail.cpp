/*
 * Draws a ribbon behind its target. Initialize() builds the mesh with its texture coordinates and
 * triangles, and Initialize(Object&) gathers the points at a target. StartTrail gives the ribbon
 * its length; OnLateFrame then sets the colour, pulls the points along and rewrites the vertices.
 * After StopTrail it also shortens the ribbon until nothing is left and switches the renderer off.
 */
#include "game/match/world/ball_trail.h"

#include "engine/base/clock.h"
#include "engine/scene/value_types.h"

namespace korvanta {

void BallTrail::Describe(Fields<BallTrail>& f) {
    f("shrinkingVelocity", &BallTrail::shrinkingVelocity);
    f("activeOnAwake", &BallTrail::activeOnAwake);
    f("width", &BallTrail::width);
    f("trailLength", &BallTrail::trailLength);
    f("shrinkTrailSpeed", &BallTrail::shrinkTrailSpeed);
    f("maxAlpha", &BallTrail::maxAlpha);
    f("trailColor", &BallTrail::trailColor);
    f("curve", &BallTrail::curve);
}

void BallTrail::Initialize() {
    meshRenderer = Owner().Get<MeshRenderer>();
    points.fill(Vec3(0));
    mesh = std::make_shared<Mesh>();
    mesh->vertices.resize(VERTEX_COUNT);
    for (int j = 0; j < MAX_POINTS; ++j) {
        // From tail to ball v is 1, 0.75, 0.5 and 0: the last is set apart so that the texture
        // ends exactly at the ball.
        const float v = j < MAX_POINTS - 1 ? 1 - static_cast<float>(j) / MAX_POINTS : 0;
        mesh->vertices[2 * j].uv = {0, v};
        mesh->vertices[2 * j + 1].uv = {1, v};
    }
    for (std::uint32_t j = 0; j < MAX_POINTS - 1; ++j) {
        const std::uint32_t a = 2 * j + 3;
        // Two triangles for each piece, with the same winding: the first piece gives 2, 1, 0 and
        // 1, 2, 3.
        for (const std::uint32_t index : {a - 1, a - 2, a - 3, a - 2, a - 1, a}) mesh->triangles.push_back(index);
    }
    if (meshRenderer) meshRenderer->mesh = mesh;
    Initialize(Owner());
}

void BallTrail::Initialize(Object& newTarget) {
    target = newTarget;
    // BuildMesh needs the mesh; without one only the target is kept.
    if (!mesh) return;
    activeTrail = activeOnAwake;
    widthMultiplier = 1;
    trailStartPoint = newTarget.Position();
    points.fill(trailStartPoint);
    BuildMesh();
}

void BallTrail::StartTrail() {
    activeTrail = true;
    if (meshRenderer) meshRenderer->SetEnabled(true);
    // Copied here, so a SetTrailType after this call changes the length only from the next start,
    // but the width and colour from the next frame drawn.
    currentTrailLength = trailLength;
}

void BallTrail::SetTrailType(BallTrailType trailType) {
    const auto set = [this](const Color& color, float newLength, float newMaxAlpha) {
        width = 0.3f;
        trailLength = newLength;
        shrinkTrailSpeed = 1;
        maxAlpha = newMaxAlpha;
        trailColor = color;
    };
    switch (trailType) {
        case BallTrailType::Normal: set({1, 1, 1, 1}, 1, 0.15f); break;
        case BallTrailType::Fire: set({0.97f, 0.84f, 0.33f, 1}, 3, 0.3f); break;
        case BallTrailType::Ice: set({0.35f, 0.96f, 1, 1}, 2, 0.3f); break;
        case BallTrailType::None: break;
    }
}

void BallTrail::OnLateFrame() {
    const float delta = Clock::Delta();
    if (!meshRenderer || !meshRenderer->IsEnabled() || delta == 0 || !target) return;

    trailColor.a = curve.At(Clamp01(speed / MAX_SPEED) * maxAlpha);
    meshRenderer->OwnMaterial().color = trailColor;
    if (!activeTrail && currentTrailLength > 0) {
        currentTrailLength -= delta * shrinkTrailSpeed;
        if (currentTrailLength <= 0) {
            meshRenderer->SetEnabled(false);
            return;
        }
    }
    if (currentTrailLength <= 0) return;
    // The ribbon's points are places in the world.
    Owner().SetPosition(Vec3(0));
    Owner().SetRotation(kNoRotation);
    UpdatePoints();
    BuildMesh();
}

void BallTrail::UpdatePoints() {
    const Vec3 ball = target->Position();
    const float way = glm::distance(ball, trailStartPoint);
    const float longest = Clamp(way, 0, currentTrailLength);
    // Full width comes four lengths away from the start: with length 1, a way of 2 gives 0.5.
    // OnLateFrame has made sure that the length is above zero.
    widthMultiplier = Clamp01(0.25f * way / currentTrailLength);
    points[MAX_POINTS - 1] = ball;
    // Goes from the ball to the tail, so that each point follows a neighbour that has already
    // moved.
    for (std::size_t k = MAX_POINTS - 1; k-- > 0;) {
        const Vec3 gap = points[k + 1] - points[k];
        const float length = glm::length(gap);
        if (length == 0) continue;
        // A gap of 1.5 with a limit of 1 gives 0.5, which closes it to the limit.
        float move = std::max(0.0f, length - longest);
        if (length > shrinkingVelocity) move += shrinkingVelocity;
        points[k] += gap / length * move;
    }
}

void BallTrail::BuildMesh() {
    const auto across = [](Vec3 way) { return Normalized(Vec2(-way.z, way.x)); };
    for (std::size_t i = 0; i < points.size(); ++i) {
        // The sum of the directions across both neighbouring pieces gives a corner its middle
        // direction; the two ends have one piece each.
        Vec2 side(0);
        if (i > 0) side += across(points[i] - points[i - 1]);
        if (i + 1 < points.size()) side += across(points[i + 1] - points[i]);
        side = Normalized(side);
        const Vec3 reach = Vec3(side.x, 0, side.y) * (width * widthMultiplier);
        mesh->vertices[2 * i].position = points[i] + reach;
        mesh->vertices[2 * i + 1].position = points[i] - reach;
    }
    mesh->Apply(true);
}

}   // namespace korvanta
