#include "game/match/players/player_logic.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/seam.h"
#include "engine/graph/graph_owner.h"
#include "engine/motion/animator.h"
#include "game/match/flow/match_manager.h"
#include "game/match/players/player_action.h"
#include "game/match/players/teams/team.h"
#include "game/match/world/ball.h"
#include "game/squad/cards/player_data_props.h"

namespace korvanta {

namespace {
constexpr double kLongestPassLock = 1;   // seconds
}

void PlayerLogic::Describe(Fields<PlayerLogic>&) {}

void PlayerLogic::OnCreate() { ballProxyBone = Owner().FindDeep("ExtraBone_Ball"); }

void PlayerLogic::OnFrame() {
    const auto* match = MatchManager::IsAvailable() ? MatchManager::Instance() : nullptr;
    if (currentAction && !(match && match->IsControlledByReplay())) {
        currentAction->Update();
        if (currentAction && currentAction->IsActionFinished()) {
            currentAction = nullptr;
            if (nextAction) {
                PlayerAction& queued = *nextAction;
                nextAction = nullptr;
                StartAction(&queued, false);
            }
        }
    }
    if (lockUntilReceiveBall && (Clock::LocalNow() - lockStartTime).TotalSeconds() > kLongestPassLock) lockUntilReceiveBall = false;
}

void PlayerLogic::OnDisable() {
    if (HasBall()) Ball::Instance()->SetPlayerOwner(nullptr, true);
}

void PlayerLogic::SetPlayerData(std::shared_ptr<PlayerDataProps> card, Team& ownTeam, bool keepsGoal) {
    playerData = std::move(card);
    team = ownTeam;
    teamSide = ownTeam.GetTeamSide();
    isGoalKeeper = keepsGoal;
    Owner().SetName(GetName());
}

Team* PlayerLogic::GetTeam() const { return team.Get(); }

std::string PlayerLogic::GetPlayerId() const { return playerData ? playerData->playerId : std::string(); }

std::string PlayerLogic::GetName() const {
    if (playerData) return playerData->GetName();
    Log::Info("playerData is null for player {0}", Owner().Name());
    return Owner().Name();
}

Vec3 PlayerLogic::Position() const { return Owner().Position(); }

bool PlayerLogic::HasBall() const { return Ball::IsReady() && Ball::Instance()->GetBallPlayerOwner() == this; }

void PlayerLogic::StartAction(PlayerAction* pa, bool forceCancel) {
    if (forceCancel) CancelAllActions(true);
    if (pa && currentAction && !currentAction->IsActionFinished()) {
        if (!currentAction->IsCancellable()) {
            nextAction = pa;
            Log::Info("Cannot start the action {0} on {1} becase the action {2} is still running and forceCanel is {3}", pa->GetDebugName(),
                      GetName(), currentAction->GetDebugName(), forceCancel);
            return;
        }
        currentAction->Cancel();
    }
    currentAction = pa;
    if (pa) pa->Start();
}

void PlayerLogic::CancelAction(bool force) {
    if (!currentAction || (!force && !currentAction->IsCancellable())) return;
    currentAction->Cancel();
    currentAction = nullptr;
}

void PlayerLogic::CancelAllActions(bool force) {
    nextAction = nullptr;
    CancelAction(force);
    StopMove();
}

PlayerAction* PlayerLogic::GetCurrentAction() const { return currentAction.Get(); }

PlayerActionType PlayerLogic::GetCurrentActionType() const {
    return currentAction ? currentAction->GetActionType() : PlayerActionType::Idle;
}

bool PlayerLogic::IsIdleOrPerformingBasicActions() const {
    switch (GetCurrentActionType()) {
        case PlayerActionType::Idle:
        case PlayerActionType::RunToDir:
        case PlayerActionType::WaitTime:
        case PlayerActionType::ShortSprint: return true;
        default: return false;
    }
}

void PlayerLogic::StartAction_RunToDir(Vec3, bool, Object*, bool) { SEAM("runs in a direction"); }

void PlayerLogic::StartAction_PassBall(PlayerLogic&, PassType, bool) { SEAM("passes the ball to a team-mate"); }

void PlayerLogic::StartAction_GoalKeeperCatchBall(bool) { SEAM("the keeper picks the ball up"); }

void PlayerLogic::StopMove() {
    if (auto* animator = Owner().GetBelow<Animator>()) animator->SetBool("move", false);
}

void PlayerLogic::ResetAnimator() {
    if (auto* animator = Owner().GetBelow<Animator>()) animator->Rebind();
}

void PlayerLogic::Think() {
    auto* tree = Owner().Get<BehaviourTreeOwner>();
    if (tree && Owner().IsActive() && !tree->IsRunning()) tree->StartGraph();
}

void PlayerLogic::LockUntilReceiveBall() {
    lockUntilReceiveBall = true;
    lockStartTime = Clock::LocalNow();
    CancelAllActions(true);
}

void PlayerLogic::SetControlledPlayer(bool, bool) { SEAM("marks the player whom the human steers"); }

}   // namespace korvanta
