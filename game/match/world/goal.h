#pragma once
#include "engine/base/maths.h"
#include "engine/scene/component.h"
#include "game/core/engine.h"
#include "game/match/vocabulary.h"

namespace engine {
class BoxCollider;
class SphereCollider;
}   // namespace engine

namespace korvanta {

// The mouth of a goal in sections. The outer columns lie beside the posts, the last row above the bar.
enum class GoalCol { FarLeft = 0, Left = 1, Middle = 2, Right = 3, FarRight = 4 };
enum class GoalRow { Bottom = 0, Middle = 1, Top = 2, OverTop = 3 };

enum class PostMaterial { None = 0, Wood = 1, Metal = 2, Net = 3, ForceField = 4 };
enum class PhysicsTriggerType {
    NetBack = 0,
    NetLeft = 1,
    NetRight = 2,
    NetRoof = 3,
    PostUpper = 4,
    PostLeft = 5,
    PostRight = 6,
    ExternalBoundary = 7,
    InsideGoal = 8
};

// What a collider is to the ball.
class PhysicsTriggerInfo final : public Component {
public:
    static void Describe(Fields<PhysicsTriggerInfo>& f);

    PhysicsTriggerType triggerType = PhysicsTriggerType::NetBack;
    float attenuation = 0.1f;   // share of its speed that a ball gets back
    PostMaterial postMaterial = PostMaterial::None;
    Vec3 normal{0};
};

class Goal final : public Component {
public:
    static void Describe(Fields<Goal>& f);

    Vec3 GetPosition() const;
    Vec3 GetGoalSection(GoalCol col, GoalRow row) const;
    BoxCollider* GetInsideGoalCollider() const;       // null when none is marked
    void SetBallCollider(SphereCollider* collider);   // the net gives way to this ball

    TeamSide teamSide = TeamSide::Team1;   // whose goal it is
};

// Left and right are the keeper's, who looks out of the goal: a shooter who faces it finds Left on his right.
class GoalInfo {
public:
    // A point to aim at. Beside and above the goal it differs from call to call.
    static Vec3 GetGoalSection(TeamSide ts, GoalCol col, GoalRow row);
    static void ClassifyGoalPoint(Vec3 collisionPoint, GoalCol& col, GoalRow& row);

private:
    static void Measure();
    static inline float width = 0, widthDiv2 = 0, height = 0;   // of the first pitch that was asked
};

}   // namespace korvanta
