/*
 * Ties a goal to its colliders, its net and the points to aim at. GoalInfo turns sections into
 * points and points into sections with measures that it takes from Field and then keeps for later
 * calls, so a Field must exist by the first one. Goal adds its own side and searches the objects
 * below it for the net and the marked collider.
 */
#include "game/match/world/goal.h"

#include "engine/base/log.h"
#include "engine/motion/cloth_net.h"
#include "engine/physics/collider.h"
#include "engine/scene/object.h"
#include "engine/scene/value_types.h"
#include "game/core/random_table.h"
#include "game/match/world/field.h"

namespace korvanta {

void PhysicsTriggerInfo::Describe(Fields<PhysicsTriggerInfo>& f) {
    f("triggerType", &PhysicsTriggerInfo::triggerType);
    f("attenuation", &PhysicsTriggerInfo::attenuation);
    f("postMaterial", &PhysicsTriggerInfo::postMaterial);
    f("normal", &PhysicsTriggerInfo::normal);
}

void Goal::Describe(Fields<Goal>& f) { f("teamSide", &Goal::teamSide); }

Vec3 Goal::GetPosition() const { return Owner().Position(); }

Vec3 Goal::GetGoalSection(GoalCol col, GoalRow row) const { return GoalInfo::GetGoalSection(teamSide, col, row); }

BoxCollider* Goal::GetInsideGoalCollider() const {
    for (const auto* info : Owner().GetAllBelow<PhysicsTriggerInfo>())
        if (info->triggerType == PhysicsTriggerType::InsideGoal) return info->Owner().Get<BoxCollider>();
    return nullptr;
}

void Goal::SetBallCollider(SphereCollider* collider) {
    auto* net = Owner().GetBelow<ClothNet>();
    if (!net) return;
    // Null lets go of the ball. The radius is brought to world size: 0.5 at a scale of 0.22 gives
    // 0.11.
    net->ball = collider ? &collider->Owner() : nullptr;
    if (collider) net->ballRadius = collider->radius * collider->Owner().WorldScale().x;
}

void GoalInfo::Measure() {
    // A width of zero stands for not measured yet.
    if (width != 0) return;
    const Field* field = Field::Instance();
    width = field->GetGoalWidth();
    widthDiv2 = width / 2;
    height = field->GetGoalHeight();
}

Vec3 GoalInfo::GetGoalSection(TeamSide ts, GoalCol col, GoalRow row) {
    Measure();
    // Mirrors the columns between the goals: Left lies at plus 0.85 half widths for Team1 and at
    // minus 0.85 for Team2.
    const float s = ts == TeamSide::Team1 ? -1.0f : 1.0f;
    Vec3 point(0);
    switch (col) {
        case GoalCol::FarLeft: point.x = -s * widthDiv2 * RandomTable::GetRandom(1.1f, 2.0f); break;
        case GoalCol::Left: point.x = -0.85f * s * widthDiv2; break;
        case GoalCol::Middle: break;
        case GoalCol::Right: point.x = 0.85f * s * widthDiv2; break;
        case GoalCol::FarRight:
            point.x = s * widthDiv2 * RandomTable::GetRandom(1.1f, 2.0f);
            Log::Info("xpos: {0} widthDiv2: {1}", point.x, widthDiv2);
            break;
    }
    switch (row) {
        case GoalRow::Bottom: point.y = 0.25f; break;
        case GoalRow::Middle: point.y = 1.6f; break;
        case GoalRow::Top: point.y = 2.6f; break;
        case GoalRow::OverTop: point.y = height * RandomTable::GetRandom(1.1f, 1.5f); break;
    }
    point.z = Field::Instance()->GetGoalPos(ts).z;
    return point;
}

void GoalInfo::ClassifyGoalPoint(Vec3 collisionPoint, GoalCol& col, GoalRow& row) {
    Measure();
    const float x = collisionPoint.x, y = collisionPoint.y, inner = 0.35f * widthDiv2;
    // Counted along x first, then mirrored for the goal at positive z. With a half width of 3.66
    // inner is 1.281, so x = 2 gives 3, Right; at z = 50 that becomes 4 - 3 = 1, Left.
    int column = x >= widthDiv2 ? 4 : x >= inner ? 3 : x >= -inner ? 2 : x >= -widthDiv2 ? 1 : 0;
    if (collisionPoint.z > 0) column = 4 - column;
    col = static_cast<GoalCol>(column);
    row = y < 0 || y >= 3 ? GoalRow::OverTop : y < 0.6f ? GoalRow::Bottom : y < 2 ? GoalRow::Middle : GoalRow::Top;
}

}   // namespace korvanta
