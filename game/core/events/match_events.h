#pragma once
#include <memory>

#include "engine/base/maths.h"
#include "game/core/game_event.h"
#include "game/match/vocabulary.h"

// What the ball, the players, the match and the mini-games tell.
namespace korvanta {

class PlayerDataProps;
class PlayerLogic;

struct EvnActionMeterEndAnimation final : SharedEvent<EvnActionMeterEndAnimation> {   // the special-action button is full
    static constexpr const char* NAME = "EvnActionMeterEndAnimation";
};

struct EvnActionMeterUpdate final : GameEvent {   // value: fill 0 to 1, or seconds while EMPTYING
    static constexpr const char* NAME = "EvnActionMeterUpdate";
    EvnActionMeterUpdate(TeamSide teamSide, MeterEffect meterEffect, float value, int actionIndex)
        : GameEvent(NAME), meterEffect(meterEffect), teamSide(teamSide), value(value), actionIndex(actionIndex) {}

    const MeterEffect meterEffect;
    const TeamSide teamSide;
    const float value;
    const int actionIndex;
};

struct EvnBallChangeOwner final : GameEvent {   // after the change
    static constexpr const char* NAME = "EvnBallChangeOwner";
    explicit EvnBallChangeOwner(Ref<PlayerLogic> playerBallOwner) : GameEvent(NAME), playerBallOwner(playerBallOwner) {}

    const Ref<PlayerLogic> playerBallOwner;
};

struct EvnControlledPlayerChanged final : GameEvent {   // by the human
    static constexpr const char* NAME = "EvnControlledPlayerChanged";
    explicit EvnControlledPlayerChanged(Ref<PlayerLogic> player) : GameEvent(NAME), player(player) {}

    const Ref<PlayerLogic> player;
};

struct EvnCornerShoot final : GameEvent {   // heard under another name than its class
    static constexpr const char* NAME = "EvnCornerShot";
    EvnCornerShoot(TeamSide teamSide, bool leftSide) : GameEvent(NAME), teamSide(teamSide), leftSide(leftSide) {}

    const TeamSide teamSide;
    const bool leftSide;
};

struct EvnEnterActionMode final : SharedEvent<EvnEnterActionMode> {
    static constexpr const char* NAME = "EvnEnterActionMode";
};

struct EvnExitActionMode final : GameEvent {
    static constexpr const char* NAME = "EvnExitActionMode";
    explicit EvnExitActionMode(bool timeout) : GameEvent(NAME), timeout(timeout) {}

    const bool timeout;
};

struct EvnExpulsion final : GameEvent {
    static constexpr const char* NAME = "EvnExpulsion";
    explicit EvnExpulsion(Ref<PlayerLogic> playerExpulsed) : GameEvent(NAME), playerExpulsed(playerExpulsed) {}

    const Ref<PlayerLogic> playerExpulsed;
};

struct EvnFoul final : GameEvent {
    static constexpr const char* NAME = "EvnFoul";
    EvnFoul(FoulSentence foulSentence, Ref<PlayerLogic> playerFoul, Ref<PlayerLogic> playerFoulTarget)
        : GameEvent(NAME), foulSentence(foulSentence), playerFoul(playerFoul), playerFoulTarget(playerFoulTarget) {}

    const FoulSentence foulSentence;
    const Ref<PlayerLogic> playerFoul;
    const Ref<PlayerLogic> playerFoulTarget;
};

struct EvnFreeKick final : GameEvent {   // the source fouled the target
    static constexpr const char* NAME = "EvnFreeKick";
    EvnFreeKick(FoulSentence foulSentence, Ref<PlayerLogic> playerTarget, Ref<PlayerLogic> playerSource)
        : GameEvent(NAME), foulSentence(foulSentence), playerTarget(playerTarget), playerSource(playerSource) {}

    TeamSide GetTeamSide() const;    // of the target: that side takes it
    Vec3 GetFreekickPoint() const;   // where the target is now

    const FoulSentence foulSentence;
    const Ref<PlayerLogic> playerTarget;
    const Ref<PlayerLogic> playerSource;
};

struct EvnFreeKickShot final : PlainEvent<EvnFreeKickShot> {
    static constexpr const char* NAME = "EvnFreeKickShot";
};

struct EvnGoal final : GameEvent {   // the side that scored
    static constexpr const char* NAME = "EvnGoal";
    EvnGoal(TeamSide teamSide, Ref<PlayerLogic> playerGoalOwner) : GameEvent(NAME), teamSide(teamSide), playerGoalOwner(playerGoalOwner) {}

    const TeamSide teamSide;
    const Ref<PlayerLogic> playerGoalOwner;
};

struct EvnGoalCelebrationIsOver final : SharedEvent<EvnGoalCelebrationIsOver> {
    static constexpr const char* NAME = "EvnGoalCelebrationIsOver";
};

struct EvnGoalKeeperBallCatched final : GameEvent {
    static constexpr const char* NAME = "EvnGoalKeeperBallCatched";
    EvnGoalKeeperBallCatched(Ref<PlayerLogic> player, bool isPenalty) : GameEvent(NAME), player(player), isPenalty(isPenalty) {}

    const Ref<PlayerLogic> player;
    const bool isPenalty;
};

struct EvnGoalKeeperStandAfterCatch final : GameEvent {
    static constexpr const char* NAME = "EvnGoalKeeperStandAfterCatch";
    explicit EvnGoalKeeperStandAfterCatch(TeamSide teamSide) : GameEvent(NAME), teamSide(teamSide) {}

    const TeamSide teamSide;
};

struct EvnGoalKick final : GameEvent {
    static constexpr const char* NAME = "EvnGoalKick";
    EvnGoalKick(TeamSide teamSide, bool leftSide) : GameEvent(NAME), teamSide(teamSide), leftSide(leftSide) {}

    const TeamSide teamSide;
    const bool leftSide;
};

struct EvnInjury final : GameEvent {
    static constexpr const char* NAME = "EvnInjury";
    explicit EvnInjury(Ref<PlayerLogic> playerInjured) : GameEvent(NAME), playerInjured(playerInjured) {}

    const Ref<PlayerLogic> playerInjured;
};

struct EvnKickNow final : SharedEvent<EvnKickNow> {   // the foot meets the ball
    static constexpr const char* NAME = "EvnKickNow";
};

struct EvnMatchSceneLoaded final : SharedEvent<EvnMatchSceneLoaded> {
    static constexpr const char* NAME = "EvnMatchSceneLoaded";
};

struct EvnOutOfBounds final : GameEvent {   // where the ball left the pitch
    static constexpr const char* NAME = "EvnOutOfBounds";
    explicit EvnOutOfBounds(FieldLocation ballFieldPosition) : GameEvent(NAME), ballFieldPosition(ballFieldPosition) {}

    const FieldLocation ballFieldPosition;
};

struct EvnPauseEnter final : SharedEvent<EvnPauseEnter> {
    static constexpr const char* NAME = "EvnPauseEnter";
};

struct EvnPauseExit final : SharedEvent<EvnPauseExit> {
    static constexpr const char* NAME = "EvnPauseExit";
};

struct EvnPenalty final : GameEvent {   // the fouled player shoots
    static constexpr const char* NAME = "EvnPenalty";
    EvnPenalty(FoulSentence foulSentence, Ref<PlayerLogic> playerTarget, Ref<PlayerLogic> playerSource);

    const TeamSide teamSide;
    const FoulSentence foulSentence;
    const Ref<PlayerLogic> sourcePlayer;
    const Ref<PlayerLogic> shooter;
};

struct EvnPenaltyGoal final : GameEvent {
    static constexpr const char* NAME = "EvnPenaltyGoal";
    EvnPenaltyGoal(TeamSide teamSide, Ref<PlayerLogic> playerGoalOwner)
        : GameEvent(NAME), teamSide(teamSide), playerGoalOwner(playerGoalOwner) {}

    const TeamSide teamSide;
    const Ref<PlayerLogic> playerGoalOwner;
};

struct EvnPenaltyMiss final : GameEvent {
    static constexpr const char* NAME = "EvnPenaltyMiss";
    explicit EvnPenaltyMiss(TeamSide teamSide) : GameEvent(NAME), teamSide(teamSide) {}

    const TeamSide teamSide;
};

struct EvnPenaltyShooted final : GameEvent {
    static constexpr const char* NAME = "EvnPenaltyShooted";
    explicit EvnPenaltyShooted(TeamSide teamSide) : GameEvent(NAME), teamSide(teamSide) {}

    const TeamSide teamSide;
};

struct EvnPreStartMatch final : PlainEvent<EvnPreStartMatch> {
    static constexpr const char* NAME = "EvnPreStartMatch";
};

struct EvnReplayFinished final : SharedEvent<EvnReplayFinished> {
    static constexpr const char* NAME = "EvnReplayFinished";
};

struct EvnReplayModeEnter final : SharedEvent<EvnReplayModeEnter> {
    static constexpr const char* NAME = "EvnReplayModeEnter";
};

struct EvnReplayModeExit final : SharedEvent<EvnReplayModeExit> {
    static constexpr const char* NAME = "EvnReplayModeExit";
};

struct EvnSceneLoaded final : SharedEvent<EvnSceneLoaded> {
    static constexpr const char* NAME = "EvnSceneLoaded";
};

struct EvnShootToGoal final : GameEvent {   // a shot that will reach a goal
    static constexpr const char* NAME = "EvnShootToGoal";
    EvnShootToGoal(Vec3 collisionPointWithGoal, TeamSide collisionPointWithGoalTeamSide, float ballETA)
        : GameEvent(NAME),
          collisionPointWithGoal(collisionPointWithGoal),
          collisionPointWithGoalTeamSide(collisionPointWithGoalTeamSide),
          ballETA(ballETA) {}

    const Vec3 collisionPointWithGoal;
    const TeamSide collisionPointWithGoalTeamSide;
    const float ballETA;
};

struct EvnSpecialKick final : GameEvent {
    static constexpr const char* NAME = "EvnSpecialKick";
    explicit EvnSpecialKick(Ref<PlayerLogic> player) : GameEvent(NAME), player(player) {}

    const Ref<PlayerLogic> player;
};

struct EvnStartCelebration final : SharedEvent<EvnStartCelebration> {
    static constexpr const char* NAME = "EvnStartCelebration";
};

struct EvnStartGoalCelebration final : SharedEvent<EvnStartGoalCelebration> {
    static constexpr const char* NAME = "EvnStartGoalCelebration";
};

struct EvnStartMatch final : PlainEvent<EvnStartMatch> {
    static constexpr const char* NAME = "EvnStartMatch";
};

struct EvnStartPenaltyShootOut final : GameEvent {
    static constexpr const char* NAME = "EvnStartPenaltyShootOut";
    explicit EvnStartPenaltyShootOut(TeamSide teamSide) : GameEvent(NAME), teamSide(teamSide) {}

    const TeamSide teamSide;
};

struct EvnStartReplay final : SharedEvent<EvnStartReplay> {
    static constexpr const char* NAME = "EvnStartReplay";
};

struct EvnStopReplay final : SharedEvent<EvnStopReplay> {
    static constexpr const char* NAME = "EvnStopReplay";
};

struct EvnSubstitutionComplete final : PlainEvent<EvnSubstitutionComplete> {
    static constexpr const char* NAME = "EvnSubstitutionComplete";
};

struct EvnSweepSteal final : GameEvent {   // the tackler won the ball
    static constexpr const char* NAME = "EvnSweepSteal";
    EvnSweepSteal(TeamSide teamSide, std::shared_ptr<PlayerDataProps> player) : GameEvent(NAME), teamSide(teamSide), player(player) {}

    const TeamSide teamSide;
    const std::shared_ptr<PlayerDataProps> player;
};

struct EvnSwitchGameState final : SharedEvent<EvnSwitchGameState> {
    static constexpr const char* NAME = "EvnSwitchGameState";
};

struct EvnTackle final : GameEvent {   // of the player who went down
    static constexpr const char* NAME = "EvnTackle";
    explicit EvnTackle(TeamSide teamSide) : GameEvent(NAME), teamSide(teamSide) {}

    const TeamSide teamSide;
};

struct EvnTackleNow final : SharedEvent<EvnTackleNow> {
    static constexpr const char* NAME = "EvnTackleNow";
};

struct EvnTargetHit final : SharedEvent<EvnTargetHit> {
    static constexpr const char* NAME = "EvnTargetHit";
};

struct EvnThrowIn final : GameEvent {
    static constexpr const char* NAME = "EvnThrowIn";
    EvnThrowIn(TeamSide teamSide, float zPos, bool leftSide) : GameEvent(NAME), teamSide(teamSide), leftSide(leftSide), zPos(zPos) {}

    const TeamSide teamSide;
    const bool leftSide;
    const float zPos;
};

struct EvnTimeOver final : PlainEvent<EvnTimeOver> {
    static constexpr const char* NAME = "EvnTimeOver";
};

struct EvnWantToStartReplay final : SharedEvent<EvnWantToStartReplay> {
    static constexpr const char* NAME = "EvnWantToStartReplay";
};

struct EvnWantToStopReplay final : SharedEvent<EvnWantToStopReplay> {
    static constexpr const char* NAME = "EvnWantToStopReplay";
};

struct EvnMiniGameFinished final : SharedEvent<EvnMiniGameFinished> {
    static constexpr const char* NAME = "EvnMiniGameFinished";
};

struct EvnMiniGamePlayAgain final : SharedEvent<EvnMiniGamePlayAgain> {
    static constexpr const char* NAME = "EvnMiniGamePlayAgain";
};

}   // namespace korvanta
