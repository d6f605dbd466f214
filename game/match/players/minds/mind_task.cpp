/*
 * Holds the checks that several minds share, and the one call that registers the tasks of every
 * group.
 */
#include "game/match/players/minds/mind_task.h"

#include <stdexcept>

#include "engine/physics/physics.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/core/layer.h"

namespace korvanta {

// IsReady is asked first, so Instance is not used before there is a manager.
bool IsInLesson(TutorialType lesson) { return TutorialManager::IsReady() && TutorialManager::Instance()->GetTutorialType() == lesson; }

bool IsFieldPlayerInTheWay(Vec3 from, Vec3 goal, float length) {
    Hit hit;
    // `goal` gives just the direction; the sweep runs for `length`, whether the goal is nearer or
    // farther.
    return Physics::SweepSphere({from.x, 0.5f, from.z}, Ball::Instance()->GetScaledRadius(),
                                Normalized(Vec3(goal.x - from.x, 0.5f, goal.z - from.z)), length, Layer::PlayerTeam1 | Layer::PlayerTeam2,
                                hit);
}

const FormationPlayerStartingPositions& KickOffLayout(Team& team) {
    const Formation* formation = team.GetFormation();
    const auto* layout = formation ? formation->GetStartingFormation(FormationStartingPositionType::KickOff) : nullptr;
    // Throwing here spares the callers a null test.
    if (!layout) throw std::runtime_error("there is no formation for the kick-off");
    return *layout;
}

void RegisterMinds() {
    RegisterTactics();
    RegisterQuestions();
    RegisterBookkeeping();
    RegisterMoves();
    RegisterBallMoves();
    RegisterKeeperMinds();
}

}   // namespace korvanta
