#include <stdexcept>
#include <type_traits>

#include "engine/base/enums.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "game/match/flow/match_statistics.h"
#include "game/match/players/actions/celebrations.h"
#include "game/match/players/actions/duel_actions.h"
#include "game/match/players/actions/fall_down.h"
#include "game/match/players/actions/keeper_actions.h"
#include "game/match/players/actions/pass_actions.h"
#include "game/match/players/actions/run_action.h"
#include "game/match/players/actions/shot_actions.h"
#include "game/match/players/actions/sprint_and_throw_in.h"
#include "game/match/players/actions/waits.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/player_props.h"
#include "game/match/players/special_actions_master_list.h"
#include "game/match/world/ball.h"
#include "game/match/world/ball_trail.h"
#include "game/squad/cards/player_data_props.h"

// What a player can be told to do.
namespace korvanta {

template <class A> A& PlayerLogic::ActionOf() const {
    for (const auto& action : actionList)
        if (auto* found = dynamic_cast<A*>(action.get())) return *found;
    throw std::logic_error("a player without a card cannot act");
}

void PlayerLogic::BuildActions() {
    const auto build = [this]<class A>(std::type_identity<A>) {
        auto action = std::make_unique<A>(*this);
        auto& place = actionList[static_cast<std::size_t>(action->GetActionType())];
        place = std::move(action);
    };
    const auto buildAll = [&]<class... A>(std::type_identity<A>... kinds) { (build(kinds), ...); };
    buildAll(std::type_identity<PA_Exhausted>(), std::type_identity<PA_Stunned>(), std::type_identity<PA_KickToGoal>(),
             std::type_identity<PA_PassBall>(), std::type_identity<PA_PassBallGlobe>(), std::type_identity<PA_Tackle>(),
             std::type_identity<PA_Dribble>(), std::type_identity<PA_Celebrate>(), std::type_identity<PA_AttemptSteal>(),
             std::type_identity<PA_RunToDir>(), std::type_identity<PA_ShortSprint>(), std::type_identity<PA_WaitPassBall>(),
             std::type_identity<PA_WaitTime>(), std::type_identity<PA_Defeat>(), std::type_identity<PA_ThrowIn>(),
             std::type_identity<PA_FallDown>(), std::type_identity<PA_PenaltyKick>(), std::type_identity<PA_Injured>(),
             std::type_identity<PA_CupCelebrate>(), std::type_identity<PA_SpecialKick>(), std::type_identity<PA_GoalKeeperReaction>(),
             std::type_identity<PA_GoalKeeperReactionHumanOnPenalty>(), std::type_identity<PA_GoalKeeperMoveToCenter>(),
             std::type_identity<PA_GoalKeeperThrowBall>(), std::type_identity<PA_GoalKeeperTaunt>(),
             std::type_identity<PA_GoalKeeperCatchBall>(), std::type_identity<PA_GoalKeeperWalkLateralToPoint>());
}

void PlayerLogic::StartAction(PlayerAction* pa, bool forceCancel) {
    if (forceCancel) CancelAllActions(true);
    if (pa && currentAction && !currentAction->IsActionFinished()) {
        if (!currentAction->IsCancellable()) {
            nextAction = pa;
            Log::Info("Cannot start the action {0} on {1} becase the action {2} is still running and forceCanel is {3}", pa->GetName(),
                      GetName(), currentAction->GetName(), forceCancel);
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

// Running

void PlayerLogic::StartAction_RunToDir(Vec3 dir, const RunWay& way, bool cancelPreviousAction) {
    if (auto* running = CurrentActionAs<PA_RunToDir>()) return running->ChangeDir(dir, way.sprint, nullptr);
    auto& run = ActionOf<PA_RunToDir>();
    run.SetStartParams(dir, way.sprint, way.keepLookingTo, false, 1);
    StartAction(&run, cancelPreviousAction);
}

void PlayerLogic::StartAction_RunToPoint(Vec3 targetWorldPos, const RunWay& way, bool cancelPreviousAction) {
    auto& run = ActionOf<PA_RunToDir>();
    if (GetCurrentAction() == &run && !run.IsActionFinished()) return run.ChangePoint(targetWorldPos, way.sprint);
    run.SetStartParamsPoint(targetWorldPos, way.sprint, nullptr);
    StartAction(&run, cancelPreviousAction);
}

void PlayerLogic::StartAction_RunToBall(const RunWay& way, bool cancelPreviousAction) {
    const Ball& ball = *Ball::Instance();
    const Vec3 dir = Normalized(ball.Position() - Position());
    if (auto* running = CurrentActionAs<PA_RunToDir>()) return running->ChangeDir(dir, way.sprint, nullptr);
    auto& run = ActionOf<PA_RunToDir>();
    run.SetStartParams(dir, way.sprint, &ball.Owner(), true, way.speedMultiplier);
    StartAction(&run, cancelPreviousAction);
}

void PlayerLogic::StartAction_ShortSprint(Vec3 dir, float distance, bool cancelPreviousAction) {
    auto& sprint = ActionOf<PA_ShortSprint>();
    sprint.SetStartParams(dir, distance);
    StartAction(&sprint, cancelPreviousAction);
}

// Kicks and passes

void PlayerLogic::StartAction_KickToGoal(const ShotAim& aim, std::shared_ptr<const SpecialActionsEntry> selectedSpecialAction) {
    if (auto* trail = BallTrail::Instance()) trail->SetTrailType(BallTrailType::Normal);
    auto& kick = ActionOf<PA_KickToGoal>();
    kick.SetStartParams(aim, std::move(selectedSpecialAction));
    StartAction(&kick, false);
}

void PlayerLogic::StartAction_SpecialKick(const ShotAim& aim, SuperKickType kickType, bool cancelPreviousAction) {
    auto& kick = ActionOf<PA_SpecialKick>();
    kick.SetStartParams(aim, kickType, nullptr);
    StartAction(&kick, cancelPreviousAction);
}

void PlayerLogic::StartAction_SpecialAction_KickToGoal(const SpecialActionsEntry& selected, Vec3 targetPos, float forceNorm,
                                                       bool cancelPreviousAction) {
    if (!selected.isSuperKick) return;
    Log::Info("SuperKick: {0}", EnumName(selected.actionType));
    const auto start = [&](SuperKickType kickType, float spin) {
        StartAction_SpecialKick({targetPos, forceNorm, spin}, kickType, cancelPreviousAction);
    };
    switch (selected.actionType) {
        case SpecialActionType::SuperShoot:
        case SpecialActionType::FireShoot:
        case SpecialActionType::CurveShoot: return start(SuperKickType::FireShootScorpion, 0.2f);
        case SpecialActionType::Tornado: return start(SuperKickType::Tornado, 0.2f);
        case SpecialActionType::Thunder: return start(SuperKickType::ThunderSuperHead, 0);
        case SpecialActionType::IceShoot: return start(SuperKickType::IceShootChilena, 0);
        case SpecialActionType::PoisonShoot: return start(SuperKickType::PoisonShootScissor, 0.4f);
        case SpecialActionType::KillerShoot: return start(SuperKickType::KillerShootKarateKid, 0);
        default: return;
    }
}

void PlayerLogic::StartAction_PenaltyKick(const ShotAim& aim, bool cancelPreviousAction) {
    auto& kick = ActionOf<PA_PenaltyKick>();
    kick.SetStartParams(aim);
    StartAction(&kick, cancelPreviousAction);
}

void PlayerLogic::StartAction_PassBall(PlayerLogic* targetPlayer, PassType passType, bool cancelPreviousAction) {
    auto& pass = ActionOf<PA_PassBall>();
    pass.SetStartParams(targetPlayer, passType);
    StartAction(&pass, cancelPreviousAction);
}

void PlayerLogic::StartAction_PassBallGlobe(PlayerLogic* targetPlayer, bool cancelPreviousAction) {
    auto& pass = ActionOf<PA_PassBallGlobe>();
    pass.SetStartParams(targetPlayer);
    StartAction(&pass, cancelPreviousAction);
}

void PlayerLogic::StartAction_WaitPassBall(bool cancelPreviousAction) { StartAction(&ActionOf<PA_WaitPassBall>(), cancelPreviousAction); }

void PlayerLogic::StartAction_ThrowIn(PlayerActionFinished onActionFinishedCb, bool cancelPreviousAction) {
    auto& throwIn = ActionOf<PA_ThrowIn>();
    throwIn.SetStartParams(std::move(onActionFinishedCb));
    StartAction(&throwIn, cancelPreviousAction);
}

// Duels

void PlayerLogic::StartAction_Tackle() { StartAction(&ActionOf<PA_Tackle>(), false); }

void PlayerLogic::StartAction_SpecialAction_HardTackle(bool fakeTackle, bool alwaysSuccesful) {
    ActivateFX(PlayerFX::Poison);
    ActionOf<PA_Tackle>().SetStartParams(fakeTackle, alwaysSuccesful);
    StartAction_Tackle();
}

void PlayerLogic::StartAction_AttemptSteal(bool cancelPreviousAction) { StartAction(&ActionOf<PA_AttemptSteal>(), cancelPreviousAction); }

void PlayerLogic::StartAction_Dribble(DribbleType dribbleVariation, bool cancelPreviousAction) {
    if (!playerProps || !playerProps->HasEnoughStaminaToDribble() || playerData->IsInjured()) return;
    playerProps->UpdateStaminaByDribbling();
    if (dribbleVariation == DribbleType::Random) {
        const float r = Random::Inclusive();
        dribbleVariation = r < 0.33f ? DribbleType::RollJump : r < 0.66f ? DribbleType::ManySteps : DribbleType::JumpDribble;
    }
    if (auto* running = CurrentActionAs<PA_RunToDir>()) return running->Dribble(dribbleVariation);
    auto& dribble = ActionOf<PA_Dribble>();
    dribble.SetStartParams(dribbleVariation);
    StartAction(&dribble, cancelPreviousAction);
}

void PlayerLogic::StartAction_FallDown(float angleDegDif, FallDownType fallDownType, bool cancelPreviousAction) {
    auto& fall = ActionOf<PA_FallDown>();
    fall.SetStartParams(angleDegDif, fallDownType);
    StartAction(&fall, cancelPreviousAction);
}

// Out of the game for a while

void PlayerLogic::StartAction_WaitTime(float seconds, bool lookBall, bool cancelPreviousAction) {
    auto& wait = ActionOf<PA_WaitTime>();
    wait.SetStartParams(seconds, lookBall);
    StartAction(&wait, cancelPreviousAction);
}

void PlayerLogic::StartAction_Exhausted(float time, bool cancelPreviousAction) {
    auto& exhausted = ActionOf<PA_Exhausted>();
    exhausted.SetStartParams(time);
    StartAction(&exhausted, cancelPreviousAction);
}

void PlayerLogic::StartAction_Stunned(float time, bool cancelPreviousAction) {
    auto& stunned = ActionOf<PA_Stunned>();
    stunned.SetStartParams(time);
    StartAction(&stunned, cancelPreviousAction);
}

void PlayerLogic::StartAction_Injured(int injuryType, bool cancelPreviousAction) {
    if (playerData) playerData->SetInjury(injuryType);
    MatchStatistics::RegisterMatchAction(MatchActionTypes::INJURY, teamSide, GetPlayerId());
    StartAction(&ActionOf<PA_Injured>(), cancelPreviousAction);
}

// After a goal

void PlayerLogic::StartAction_Celebrate(const Celebration& how, bool cancelPreviousAction) {
    auto& celebrate = ActionOf<PA_Celebrate>();
    celebrate.SetStartParams(how);
    StartAction(&celebrate, cancelPreviousAction);
}

void PlayerLogic::StartAction_CupCelebrate(bool cancelPreviousAction) { StartAction(&ActionOf<PA_CupCelebrate>(), cancelPreviousAction); }

void PlayerLogic::StartAction_Defeat(bool staticDefeat, float waitTime, bool cancelPreviousAction) {
    auto& defeat = ActionOf<PA_Defeat>();
    defeat.SetStartParams(staticDefeat, waitTime);
    StartAction(&defeat, cancelPreviousAction);
}

// Keepers

void PlayerLogic::StartAction_Reaction(const Save& save, bool cancelPreviousAction) {
    auto& reaction = ActionOf<PA_GoalKeeperReaction>();
    reaction.SetStartParams(save);
    StartAction(&reaction, cancelPreviousAction);
}

void PlayerLogic::StartAction_ReactionHumanOnPenalty(const Save& save, GoalCol shootCol, GoalRow shootRow, bool cancelPreviousAction) {
    auto& reaction = ActionOf<PA_GoalKeeperReactionHumanOnPenalty>();
    reaction.SetStartParams(save, shootCol, shootRow);
    StartAction(&reaction, cancelPreviousAction);
}

void PlayerLogic::StartAction_GoalKeeperMoveToCenter(bool cancelPreviousAction) {
    StartAction(&ActionOf<PA_GoalKeeperMoveToCenter>(), cancelPreviousAction);
}

void PlayerLogic::StartAction_GoalKeeperCatchBall(bool cancelPreviousAction) {
    StartAction(&ActionOf<PA_GoalKeeperCatchBall>(), cancelPreviousAction);
}

void PlayerLogic::StartAction_ThrowBall(PlayerLogic* targetPlayer, bool cancelPreviousAction) {
    auto& throwing = ActionOf<PA_GoalKeeperThrowBall>();
    throwing.SetStartParams(targetPlayer);
    StartAction(&throwing, cancelPreviousAction);
}

void PlayerLogic::StartAction_Taunt(bool cancelPreviousAction) { StartAction(&ActionOf<PA_GoalKeeperTaunt>(), cancelPreviousAction); }

void PlayerLogic::StartAction_WalkLateralToPoint(Vec3 targetPoint, bool cancelPreviousAction) {
    auto& walk = ActionOf<PA_GoalKeeperWalkLateralToPoint>();
    if (GetCurrentAction() == &walk) return walk.ChangePoint(targetPoint);
    walk.SetStartParams(targetPoint);
    StartAction(&walk, cancelPreviousAction);
}

// What he does now

PlayerAction* PlayerLogic::GetCurrentAction() const { return currentAction.Get(); }

PlayerActionType PlayerLogic::GetCurrentActionType() const {
    return currentAction ? currentAction->GetActionType() : PlayerActionType::Idle;
}

bool PlayerLogic::IsActionFinished() const { return !currentAction || currentAction->IsActionFinished(); }

bool PlayerLogic::CanReceiveNewAction() const { return IsActionFinished() || currentAction->IsCancellable(); }

bool PlayerLogic::IsIdleOrPerformingBasicActions() const {
    switch (GetCurrentActionType()) {
        case PlayerActionType::Idle:
        case PlayerActionType::RunToDir:
        case PlayerActionType::WaitTime:
        case PlayerActionType::ShortSprint: return true;
        default: return false;
    }
}

bool PlayerLogic::IsTackleable() const {
    return IsIdleOrPerformingBasicActions() || Does(PlayerActionType::KickToGoal) || Does(PlayerActionType::PassBall) ||
           Does(PlayerActionType::PassBallGlobe);
}

bool PlayerLogic::IsSprinting() const {
    const auto* run = CurrentActionAs<PA_RunToDir>();
    return run && run->IsSprinting();
}

bool PlayerLogic::IsDribbling() const {
    const auto* run = CurrentActionAs<PA_RunToDir>();
    return Does(PlayerActionType::Dribble) || (run && run->IsDribbling());
}

}   // namespace korvanta
