#pragma once
#include "engine/base/maths.h"
#include "engine/scene/component.h"
#include "game/core/engine.h"

namespace engine {
class Animator;
}

namespace korvanta {

class PlayerLogic;

// Walks and runs a player to a point of the ground, around others if need be, and moves his legs to fit.
class PlayerMover final : public Component {
public:
    enum class State { Stopped = 0, Moving = 1, MovingToSubTarget = 2, Wait = 3 };
    static constexpr float MinMoveSpeed = 0.015f;   // m/s
    static constexpr float Acceleration = 10, Friction = 5;

    struct Move {
        Vec3 target{0};
        float speed = 0;   // at the most
        bool applyFriction = false;
        bool targetIsBall = false;   // then he ends at its edge
        bool looksAhead = true;      // turns to where he goes
        bool accelerates = true;     // else he is at full speed at once
    };

    static void Describe(Fields<PlayerMover>& f);
    static constexpr auto frameOrder = FrameOrder::Movers;
    void OnFrame() override;

    void StartMoveEvade(const Move& move);     // around other field players
    void StartMoveNoEvade(const Move& move);   // straight, and kept on the pitch
    void UpdateTargetPoint(Vec3 targetPoint, bool moveEvading);
    void ChangeMaxSpeed(float speed);
    void DecSpeed(float factor) { movSpeed *= factor; }
    void SetCurrentSpeed(float speed) { movSpeed = speed; }
    void SetEvade(bool evades) { evade = evades; }
    void StopMove();
    void GiveWay(Vec3 way);   // to somebody, whatever he does

    float GetCurrentSpeed() const { return movSpeed; }
    bool IsFinished() const { return state == State::Stopped; }
    State GetState() const { return state; }
    bool HasReachTarget() const { return distanceToTarget <= minDistanceToReachGoal; }
    Vec3 Position() const { return curPos; }
    Vec3 Target() const { return targetPoint; }
    Vec3 GetDirection() const { return movDir; }
    float GetDistance() const;   // that this move has carried him

    void UpdateMove(float dt);

private:
    PlayerLogic& Player();   // whom it carries
    void Begin(const Move& move);
    void Head(Vec3 target, float speed);
    void Reaim();
    void Steer(float dt);
    Vec3 WithinNets(Vec3 way) const;
    void CheckCollisionAndMove(Vec3 way);
    void StepTo(Vec3 place);
    void StartMoveDeviation(float degrees, float distance);

    Ref<PlayerLogic> player;
    State state = State::Stopped;
    Vec3 startPoint{0}, targetPoint{0}, subTargetPoint{0}, curPos{0}, movDir{0}, velocity{0};
    float minDistanceToReachGoal = 0.1f, distanceToTarget = 0;
    float movSpeed = 0, maxSpeed = 0;
    bool evade = true, applyFriction = false, lookAtTarget = false;
};

}   // namespace korvanta
