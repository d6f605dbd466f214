/*
 * Answers where players go after a goal or a sending-off, and how a celebration carries them on.
 * The goal and expulsion points are searched for the one nearest to a given position, the former
 * in the list of the side that asks.
 */
#include "game/match/flow/celebration_points.h"

#include <algorithm>

#include "engine/scene/value_types.h"
#include "game/core/math_utils.h"

namespace korvanta {

CelebrationAnimInfo CelebrationAnims::GetAnimInfo(int idx) {
    switch (idx) {
        case 10: return {true, false, 1.3f, 1};
        case 13: return {true, true, 2, 2};
        case 14: return {true, false, 2, 4};
        default: return {};
    }
}

void CelebrationPointManager::Describe(Fields<CelebrationPointManager>& f) {
    f("team1CelebrationMainPoint", &CelebrationPointManager::team1CelebrationMainPoint).Required();
    f("team2CelebrationMainPoint", &CelebrationPointManager::team2CelebrationMainPoint).Required();
}

Vec3 CelebrationPointManager::GetClosestCelebrationPoint(Vec3 position, TeamSide side) const {
    const auto& points = side == TeamSide::Team2 ? team2CelebrationMainPoint : team1CelebrationMainPoint;
    // The side's list must hold at least one point, because the result is dereferenced without a
    // check. Of equally near points the first wins.
    return *std::min_element(points.begin(), points.end(),
                             [&](Vec3 a, Vec3 b) { return glm::distance(a, position) < glm::distance(b, position); });
}

void DefeatPointManager::Describe(Fields<DefeatPointManager>& f) { f("celebrationPoints", &DefeatPointManager::celebrationPoints); }

void ExpulsionPoint::OnStart() { Owner().SetPosition({Owner().Position().x, 1, Owner().Position().z}); }

Vec3 ExpulsionPointManager::GetClosestPoint(Vec3 position) const {
    // Height is left out, so lifting the points to 1 does not change which is nearest.
    const auto distance = [position](const ExpulsionPoint* point) { return Vector3Ex::DistanceXZ(point->Owner().Position(), position); };
    const auto closest = std::ranges::min_element(points, {}, distance);
    // Without any points the answer is the origin.
    return closest == points.end() ? Vec3(0) : (*closest)->Owner().Position();
}

}   // namespace korvanta
