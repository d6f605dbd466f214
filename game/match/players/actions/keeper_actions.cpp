#include "game/match/players/actions/keeper_actions.h"

#include "engine/base/seam.h"
#include "game/match/players/player_logic.h"

namespace korvanta {

void PA_GoalKeeperReaction::SetStartParams(const PlayerLogic::Save&) {}

void PA_GoalKeeperReaction::OnStart() {
    SEAM("PA_GoalKeeperReaction");
    SetActionFinished();
}

void PA_GoalKeeperReaction::OnUpdate() {}

void PA_GoalKeeperReaction::OnFinish() {}

void PA_GoalKeeperReaction::OnCancel() {}

void PA_GoalKeeperReactionHumanOnPenalty::SetStartParams(const PlayerLogic::Save&, GoalCol, GoalRow) {}

void PA_GoalKeeperReactionHumanOnPenalty::OnStart() {
    SEAM("PA_GoalKeeperReactionHumanOnPenalty");
    SetActionFinished();
}

void PA_GoalKeeperReactionHumanOnPenalty::OnUpdate() {}

void PA_GoalKeeperReactionHumanOnPenalty::OnFinish() {}

void PA_GoalKeeperReactionHumanOnPenalty::OnCancel() {}

void PA_GoalKeeperMoveToCenter::OnStart() {
    SEAM("PA_GoalKeeperMoveToCenter");
    SetActionFinished();
}

void PA_GoalKeeperMoveToCenter::OnUpdate() {}

void PA_GoalKeeperThrowBall::SetStartParams(PlayerLogic*) {}

void PA_GoalKeeperThrowBall::OnStart() {
    SEAM("PA_GoalKeeperThrowBall");
    SetActionFinished();
}

void PA_GoalKeeperThrowBall::OnUpdate() {}

void PA_GoalKeeperTaunt::OnStart() {
    SEAM("PA_GoalKeeperTaunt");
    SetActionFinished();
}

void PA_GoalKeeperTaunt::OnUpdate() {}

void PA_GoalKeeperCatchBall::OnStart() {
    SEAM("PA_GoalKeeperCatchBall");
    SetActionFinished();
}

void PA_GoalKeeperCatchBall::OnUpdate() {}

void PA_GoalKeeperCatchBall::OnFinish() {}

void PA_GoalKeeperCatchBall::OnCancel() {}

void PA_GoalKeeperWalkLateralToPoint::SetStartParams(Vec3) {}

void PA_GoalKeeperWalkLateralToPoint::ChangePoint(Vec3) {}

void PA_GoalKeeperWalkLateralToPoint::OnStart() {
    SEAM("PA_GoalKeeperWalkLateralToPoint");
    SetActionFinished();
}

void PA_GoalKeeperWalkLateralToPoint::OnUpdate() {}

void PA_GoalKeeperWalkLateralToPoint::OnFinish() {}

void PA_GoalKeeperWalkLateralToPoint::OnCancel() {}

}   // namespace korvanta
