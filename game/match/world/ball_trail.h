#pragma once
#include <array>
#include <memory>

#include "engine/render/renderers.h"
#include "game/core/singleton.h"
#include "game/match/vocabulary.h"

namespace korvanta {

// The streak behind a kicked ball: a flat ribbon of four points that hurry after it.
class BallTrail final : public SceneSingleton<BallTrail> {
public:
    static constexpr int MAX_POINTS = 4, VERTEX_COUNT = 8;
    static constexpr float MAX_SPEED = 15;

    static void Describe(Fields<BallTrail>& f);
    void OnLateFrame() override;

    void Initialize() override;
    void Initialize(Object& newTarget);   // begins anew at the ball
    void StartTrail();
    void StopTrail() { activeTrail = false; }   // it runs out
    void SetSpeed(float value) { speed = value; }
    void SetTrailType(BallTrailType trailType);
    bool IsActive() const { return activeTrail; }
    const std::array<Vec3, MAX_POINTS>& Points() const { return points; }   // the last is the ball

    float shrinkingVelocity = 0;   // a further pull on each point, each frame
    bool activeOnAwake = true;
    float width = 0.3f;           // half of it, where the ribbon is full
    float trailLength = 1;        // of each of the three pieces, metres
    float shrinkTrailSpeed = 1;   // once stopped, metres a second
    float maxAlpha = 0.15f;
    Color trailColor;
    Curve curve;   // from the share of speed to the opacity

    bool activeTrail = false;
    float speed = 0;   // what the ball feeds

private:
    void UpdatePoints();
    void BuildMesh();

    std::shared_ptr<Mesh> mesh;
    std::array<Vec3, MAX_POINTS> points{};
    Ref<Object> target;
    Ref<MeshRenderer> meshRenderer;
    Vec3 trailStartPoint{0};
    float widthMultiplier = 1, currentTrailLength = 0;
};

}   // namespace korvanta
