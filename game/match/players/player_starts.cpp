/*
 * Holds one reusable object for each kind of action and turns requests into starts of these
 * objects. A starter stores its parameters on the object and hands it to StartAction, which makes
 * it the current action or, if the running one may not be cancelled, parks it in nextAction.
 * Starters for running and walking first try to redirect an action that is already under way.
 * BuildActions must have run before any of them, because ActionOf dereferences the slot. The
 * queries at the end answer from currentAction, where null means idle.
 */
#include <utility>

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

// The cast is not checked at run time. It holds because Build puts an object of class A into the
// slot named by A::kKind.
template <class A> A& PlayerLogic::ActionOf() const { return static_cast<A&>(*actionList[A::kKind]); }

// All but standing idle.
template <class... A> static constexpr bool HasOneOfEachKind() {
    // Starts at 1 to leave out the idle value. For each kind the fold counts the classes that
    // claim it: 0 means one is missing and 2 that two would share a slot, and both give false.
    for (int kind = 1; kind < static_cast<int>(PlayerActionType::TotalNum); ++kind)
        if (((static_cast<int>(A::kKind) == kind) + ...) != 1) return false;
    return true;
}

template <class... A> void PlayerLogic::Build() {
    // A new action type without a class stops the build here instead of leaving an empty slot for
    // ActionOf to dereference.
    static_assert(HasOneOfEachKind<A...>(), "each PlayerActionType needs its class here");
    ((actionList[A::kKind] = std::make_unique<A>(*this)), ...);
}

void PlayerLogic::BuildActions() {
    // The order of this list does not decide the slots, as each class names its own.
    Build<PA_Exhausted, PA_Stunned, PA_KickToGoal, PA_PassBall, PA_PassBallGlobe, PA_Tackle, PA_Dribble, PA_Celebrate, PA_AttemptSteal,
          PA_RunToDir, PA_ShortSprint, PA_WaitPassBall, PA_WaitTime, PA_Defeat, PA_ThrowIn, PA_FallDown, PA_PenaltyKick, PA_Injured,
          PA_CupCelebrate, PA_SpecialKick, PA_GoalKeeperReaction, PA_GoalKeeperReactionHumanOnPenalty, PA_GoalKeeperMoveToCenter,
          PA_GoalKeeperThrowBall, PA_GoalKeeperTaunt, PA_GoalKeeperCatchBall, PA_GoalKeeperWalkLateralToPoint>();
}

template <class A, class... Parameters> void PlayerLogic::Start(bool cancelPreviousAction, Parameters&&... parameters) {
    auto& action = ActionOf<A>();
    // Parameters are stored before it is decided whether the action may start, so a parked one
    // already carries them. A start without parameters leaves alone what was set on the object
    // earlier, which the hard tackle relies on.
    if constexpr (sizeof...(Parameters) > 0) action.SetStartParams(std::forward<Parameters>(parameters)...);
    StartAction(&action, cancelPreviousAction);
}

void PlayerLogic::StartAction(PlayerAction* pa, bool forceCancel) {
    // A forced start clears the current and the parked action and stops the player, so the check
    // below finds nothing running and the new action starts at once.
    if (forceCancel) CancelAllActions(true);
    // An action that has finished is simply replaced, without a call to Cancel.
    if (pa && currentAction && !currentAction->IsActionFinished()) {
        if (!currentAction->IsCancellable()) {
            // There is one place for a parked action, so a later request takes the place of an
            // earlier one.
            nextAction = pa;
            Log::Info("Cannot start the action {0} on {1} becase the action {2} is still running and forceCanel is {3}", pa->GetName(),
                      GetName(), currentAction->GetName(), forceCancel);
            return;
        }
        // Cancel runs while the old action is still the current one. If the same object is started
        // again, it is therefore cancelled before its new Start.
        currentAction->Cancel();
    }
    // Set before Start, so that whatever asks for the current action during Start already gets the
    // new one.
    currentAction = pa;
    if (pa) pa->Start();
}

void PlayerLogic::CancelAction(bool force) {
    // Without force, an action that may not be cancelled stays and keeps running.
    if (!currentAction || (!force && !currentAction->IsCancellable())) return;
    currentAction->Cancel();
    currentAction = nullptr;
}

void PlayerLogic::CancelAllActions(bool force) {
    // The parked action goes even when force is false and the current one stays, and StopMove is
    // called in either case.
    nextAction = nullptr;
    CancelAction(force);
    StopMove();
}

// Running

void PlayerLogic::StartAction_RunToDir(Vec3 dir, const RunWay& way, bool cancelPreviousAction) {
    // A run under way is redirected instead of restarted, so it is neither cancelled nor parked,
    // and cancelPreviousAction plays no part.
    if (auto* running = CurrentActionAs<PA_RunToDir>()) return running->ChangeDir(dir, way.sprint, nullptr);
    Start<PA_RunToDir>(cancelPreviousAction, dir, way.sprint, way.keepLookingTo, false, 1);
}

void PlayerLogic::StartAction_RunToPoint(Vec3 targetWorldPos, const RunWay& way, bool cancelPreviousAction) {
    auto& run = ActionOf<PA_RunToDir>();
    // Only an unfinished run can be given a new point. A finished one may still be the current
    // action and has to go through StartAction again.
    if (GetCurrentAction() == &run && !run.IsActionFinished()) return run.ChangePoint(targetWorldPos, way.sprint);
    run.SetStartParamsPoint(targetWorldPos, way.sprint, nullptr);
    StartAction(&run, cancelPreviousAction);
}

void PlayerLogic::StartAction_RunToBall(const RunWay& way, bool cancelPreviousAction) {
    // Needs a ball in the match, since the instance is dereferenced without a test.
    const Ball& ball = *Ball::Instance();
    // The direction is that of this moment; a later call passes a fresh one to the run under way.
    const Vec3 dir = Normalized(ball.Position() - Position());
    if (auto* running = CurrentActionAs<PA_RunToDir>()) return running->ChangeDir(dir, way.sprint, nullptr);
    Start<PA_RunToDir>(cancelPreviousAction, dir, way.sprint, &ball.Owner(), true, way.speedMultiplier);
}

void PlayerLogic::StartAction_ShortSprint(Vec3 dir, float distance, bool cancelPreviousAction) {
    Start<PA_ShortSprint>(cancelPreviousAction, dir, distance);
}

// Kicks and passes

void PlayerLogic::StartAction_KickToGoal(const ShotAim& aim, std::shared_ptr<const SpecialActionsEntry> selectedSpecialAction) {
    // Takes back whatever trail an earlier kick may have set.
    if (auto* trail = BallTrail::Instance()) trail->SetTrailType(BallTrailType::Normal);
    // Never forces its way in: if the current action may not be cancelled, the kick is parked.
    Start<PA_KickToGoal>(false, aim, std::move(selectedSpecialAction));
}

void PlayerLogic::StartAction_SpecialKick(const ShotAim& aim, SuperKickType kickType, bool cancelPreviousAction) {
    // The null entry means a kick without the bonuses of a special action.
    Start<PA_SpecialKick>(cancelPreviousAction, aim, kickType, nullptr);
}

void PlayerLogic::StartAction_SpecialAction_KickToGoal(const SpecialActionsEntry& selected, Vec3 targetPos, float forceNorm,
                                                       bool cancelPreviousAction) {
    // Entries that are not super kicks start nothing here.
    if (!selected.isSuperKick) return;
    Log::Info("SuperKick: {0}", EnumName(selected.actionType));
    // Everything is captured by reference, which holds because the lambda is called only before
    // this method returns.
    const auto start = [&](SuperKickType kickType, float spin) {   // with its bonuses, which a one-touch kick has not
        Start<PA_SpecialKick>(cancelPreviousAction, ShotAim{targetPos, forceNorm, spin}, kickType,
                              SpecialActionsMasterList::Find(selected.actionType));
    };
    switch (selected.actionType) {
        // Three action types share one kick: CurveShoot, for example, starts FireShootScorpion
        // with a spin of 0.2. The entry passed along is still looked up by the type selected, so
        // the bonuses can differ.
        case SpecialActionType::SuperShoot:
        case SpecialActionType::FireShoot:
        case SpecialActionType::CurveShoot: return start(SuperKickType::FireShootScorpion, 0.2f);
        case SpecialActionType::Tornado: return start(SuperKickType::Tornado, 0.2f);
        case SpecialActionType::Thunder: return start(SuperKickType::ThunderSuperHead, 0);
        case SpecialActionType::IceShoot: return start(SuperKickType::IceShootChilena, 0);
        case SpecialActionType::PoisonShoot: return start(SuperKickType::PoisonShootScissor, 0.4f);
        case SpecialActionType::KillerShoot: return start(SuperKickType::KillerShootKarateKid, 0);
        // A type without a kick of its own ends here and leaves the current action untouched.
        default: return;
    }
}

void PlayerLogic::StartAction_PenaltyKick(const ShotAim& aim, bool cancelPreviousAction) {
    Start<PA_PenaltyKick>(cancelPreviousAction, aim);
}

void PlayerLogic::StartAction_PassBall(PlayerLogic* targetPlayer, PassType passType, bool cancelPreviousAction) {
    Start<PA_PassBall>(cancelPreviousAction, targetPlayer, passType);
}

void PlayerLogic::StartAction_PassBallGlobe(PlayerLogic* targetPlayer, bool cancelPreviousAction) {
    Start<PA_PassBallGlobe>(cancelPreviousAction, targetPlayer);
}

void PlayerLogic::StartAction_WaitPassBall(bool cancelPreviousAction) { Start<PA_WaitPassBall>(cancelPreviousAction); }

void PlayerLogic::StartAction_ThrowIn(PlayerActionFinished onActionFinishedCb, bool cancelPreviousAction) {
    Start<PA_ThrowIn>(cancelPreviousAction, std::move(onActionFinishedCb));
}

// Duels

void PlayerLogic::StartAction_Tackle() { Start<PA_Tackle>(false); }

void PlayerLogic::StartAction_SpecialAction_HardTackle(bool fakeTackle, bool alwaysSuccesful) {
    ActivateFX(PlayerFX::Poison);
    // Set directly on the shared object, because StartAction_Tackle passes no parameters and so
    // does not overwrite them.
    ActionOf<PA_Tackle>().SetStartParams(fakeTackle, alwaysSuccesful);
    StartAction_Tackle();
}

void PlayerLogic::StartAction_AttemptSteal(bool cancelPreviousAction) { Start<PA_AttemptSteal>(cancelPreviousAction); }

void PlayerLogic::StartAction_Dribble(DribbleType dribbleVariation, bool cancelPreviousAction) {
    // Refused without props, without enough stamina or when injured. The props are tested first
    // because the stamina question goes through them.
    if (!playerProps || !playerProps->HasEnoughStaminaToDribble() || playerData->IsInjured()) return;
    // The cost is paid on the request, before it is known whether the dribble starts at once or is
    // parked.
    playerProps->UpdateStaminaByDribbling();
    if (dribbleVariation == DribbleType::Random) {
        const float r = Random::Inclusive();
        // Splits the range into near thirds: 0.2 gives RollJump, 0.5 ManySteps and 0.9
        // JumpDribble.
        dribbleVariation = r < 0.33f ? DribbleType::RollJump : r < 0.66f ? DribbleType::ManySteps : DribbleType::JumpDribble;
    }
    // A runner dribbles inside his run, so the current action stays PA_RunToDir. That is why
    // IsDribbling has to ask the run as well.
    if (auto* running = CurrentActionAs<PA_RunToDir>()) return running->Dribble(dribbleVariation);
    Start<PA_Dribble>(cancelPreviousAction, dribbleVariation);
}

void PlayerLogic::StartAction_FallDown(float angleDegDif, FallDownType fallDownType, bool cancelPreviousAction) {
    Start<PA_FallDown>(cancelPreviousAction, angleDegDif, fallDownType);
}

// Out of the game for a while

void PlayerLogic::StartAction_WaitTime(float seconds, bool lookBall, bool cancelPreviousAction) {
    Start<PA_WaitTime>(cancelPreviousAction, seconds, lookBall);
}

void PlayerLogic::StartAction_Exhausted(float time, bool cancelPreviousAction) { Start<PA_Exhausted>(cancelPreviousAction, time); }

void PlayerLogic::StartAction_Stunned(float time, bool cancelPreviousAction) { Start<PA_Stunned>(cancelPreviousAction, time); }

void PlayerLogic::StartAction_Injured(int injuryType, bool cancelPreviousAction) {
    // The injury is noted on the card and in the statistics before the action is requested, so
    // both hold even if the action is parked.
    if (playerData) playerData->SetInjury(injuryType);
    MatchStatistics::RegisterMatchAction(MatchActionTypes::INJURY, teamSide, GetPlayerId());
    Start<PA_Injured>(cancelPreviousAction);
}

// After a goal

void PlayerLogic::StartAction_Celebrate(const Celebration& how, bool cancelPreviousAction) {
    Start<PA_Celebrate>(cancelPreviousAction, how);
}

void PlayerLogic::StartAction_CupCelebrate(bool cancelPreviousAction) { Start<PA_CupCelebrate>(cancelPreviousAction); }

void PlayerLogic::StartAction_Defeat(bool staticDefeat, float waitTime, bool cancelPreviousAction) {
    Start<PA_Defeat>(cancelPreviousAction, staticDefeat, waitTime);
}

// Keepers

void PlayerLogic::StartAction_Reaction(const Save& save, bool cancelPreviousAction) {
    Start<PA_GoalKeeperReaction>(cancelPreviousAction, save);
}

void PlayerLogic::StartAction_ReactionHumanOnPenalty(const Save& save, GoalCol shootCol, GoalRow shootRow, bool cancelPreviousAction) {
    Start<PA_GoalKeeperReactionHumanOnPenalty>(cancelPreviousAction, save, shootCol, shootRow);
}

void PlayerLogic::StartAction_GoalKeeperMoveToCenter(bool cancelPreviousAction) { Start<PA_GoalKeeperMoveToCenter>(cancelPreviousAction); }

void PlayerLogic::StartAction_GoalKeeperCatchBall(bool cancelPreviousAction) { Start<PA_GoalKeeperCatchBall>(cancelPreviousAction); }

void PlayerLogic::StartAction_ThrowBall(PlayerLogic* targetPlayer, bool cancelPreviousAction) {
    // Whoever may not use his hands passes along the ground instead, with the same target and the
    // same wish to cancel.
    if (!MayUseHands()) return StartAction_PassBall(targetPlayer, PassType::Ground, cancelPreviousAction);
    Start<PA_GoalKeeperThrowBall>(cancelPreviousAction, targetPlayer);
}

void PlayerLogic::StartAction_Taunt(bool cancelPreviousAction) { Start<PA_GoalKeeperTaunt>(cancelPreviousAction); }

void PlayerLogic::StartAction_WalkLateralToPoint(Vec3 targetPoint, bool cancelPreviousAction) {
    auto& walk = ActionOf<PA_GoalKeeperWalkLateralToPoint>();
    // As with running to a point, an unfinished walk only gets a new target; starting it again
    // would cancel it first.
    if (GetCurrentAction() == &walk && !walk.IsActionFinished()) return walk.ChangePoint(targetPoint);
    walk.SetStartParams(targetPoint);
    StartAction(&walk, cancelPreviousAction);
}

// What he does now

PlayerAction* PlayerLogic::GetCurrentAction() const { return currentAction.Get(); }

PlayerActionType PlayerLogic::GetCurrentActionType() const {
    // A finished action that has not been replaced still reports its own kind, so Idle is not the
    // same as IsActionFinished.
    return currentAction ? currentAction->GetActionType() : PlayerActionType::Idle;
}

bool PlayerLogic::IsActionFinished() const { return !currentAction || currentAction->IsActionFinished(); }

// The order matters: with no current action the first test is already true, and the pointer is not
// followed.
bool PlayerLogic::CanReceiveNewAction() const { return IsActionFinished() || currentAction->IsCancellable(); }

bool PlayerLogic::IsIdleOrPerformingBasicActions() const {
    // These kinds also form the base of IsTackleable, so adding one here makes players open to
    // tackles during it.
    switch (GetCurrentActionType()) {
        case PlayerActionType::Idle:
        case PlayerActionType::RunToDir:
        case PlayerActionType::WaitTime:
        case PlayerActionType::ShortSprint: return true;
        default: return false;
    }
}

bool PlayerLogic::IsTackleable() const {
    if (HasBallInHands()) return false;
    // Kicks and passes are added to the basic kinds. A dribble inside a run counts as RunToDir and
    // is open to a tackle, while the separate Dribble action is not.
    return IsIdleOrPerformingBasicActions() || Does(PlayerActionType::KickToGoal) || Does(PlayerActionType::PassBall) ||
           Does(PlayerActionType::PassBallGlobe);
}

bool PlayerLogic::IsSprinting() const {
    const auto* run = CurrentActionAs<PA_RunToDir>();
    return run && run->IsSprinting();
}

bool PlayerLogic::IsDribbling() const {
    const auto* run = CurrentActionAs<PA_RunToDir>();
    // Covers both forms that StartAction_Dribble can choose: the action of its own and the dribble
    // within a run.
    return Does(PlayerActionType::Dribble) || (run && run->IsDribbling());
}

}   // namespace korvanta
