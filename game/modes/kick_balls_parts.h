#pragma once
#include "engine/render/renderers.h"
#include "engine/scene/object.h"
#include "game/core/engine.h"
#include "game/match/world/ball_info.h"

namespace korvanta {

enum class Direction { None = 0, Left = 1, Right = 2, Down = 3, Up = 4 };   // of travel: towards -x, +x, +z, -z

// One ball of the passing drill. It rolls and bounces by itself, and meets nothing but the triggers behind the cannons.
class MiniGameBall final : public Component {
public:
    static constexpr float Gravity = -30, BallScale = 1.2f;

    static void Describe(Fields<MiniGameBall>& f);
    static constexpr auto frameOrder = FrameOrder::Movers;
    void OnFrame() override;
    void OnTriggerEnter(Collider&) override;

    void TelePort(Vec3 position);
    void ShootWithVelocity(Vec3 velocity, Direction dir);
    void SetMaterial(const std::shared_ptr<Material>& material);
    Vec3 Position() const { return Owner().Position(); }
    Vec3 GetVelocity() const { return ballInfo.velocity; }

    float radius = 0.18f, bounciness = 0.5f;
    Ref<MeshRenderer> shape;
    float seenWithin = 1000;   // metres of the middle: farther out it is inside a cannon
    Direction ballDirection = Direction::None;

private:
    void Follow();

    BallInfo ballInfo;
    bool hasTrail = false;
};

// Shoots the balls. Its belly swells while one is on its way out, so that nobody is taken by surprise.
class BallCanon final : public Component {
public:
    static void Describe(Fields<BallCanon>& f);
    void OnFrame() override;

    Ref<Object> belly;
    float mouth = 0.9f;   // metres before its object
    float fill = 0;       // 1: the next ball leaves it now

private:
    float shown = 0, pace = 0;
};

// Behind each cannon: what flies in there goes back to the others.
class BallCanonTrigger final : public Component {
public:
    static void Describe(Fields<BallCanonTrigger>&) {}
    void OnTriggerEnter(Collider& other) override;
};

}   // namespace korvanta
