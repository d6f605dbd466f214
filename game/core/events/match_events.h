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
    EvnActionMeterUpdate(TeamSide teamSide, MeterEffect meterEffect, float value, int actionIndex) : GameEvent(NAME), meterEffect(meterEffect), teamSide(teamSide), value(value), actionIndex(actionIndex) {}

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

class EvnControlledPlayerChanged final : public GameEvent {   // by the human
public:
    static constexpr const char* NAME = "EvnControlledPlayerChanged";
    explicit EvnControlledPlayerChanged(Ref<PlayerLogic> player) : GameEvent(NAME), player(player) {}

    Ref<PlayerLogic> GetControlledPlayer() const { return player; }

private:
    Ref<PlayerLogic> player;
};

class EvnCornerShoot final : public GameEvent {   // heard under another name than its class
public:
    static constexpr const char* NAME = "EvnCornerShot";
    EvnCornerShoot(TeamSide teamSide, bool leftSide) : GameEvent(NAME), teamSide(teamSide), leftSide(leftSide) {}

    TeamSide GetTeamSide() const { return teamSide; }
    bool IsLeftSide() const { return leftSide; }

private:
    TeamSide teamSide;
    bool leftSide;
};

struct EvnEnterActionMode final : SharedEvent<EvnEnterActionMode> {
    static constexpr const char* NAME = "EvnEnterActionMode";
};

struct EvnExitActionMode final : GameEvent {
    static constexpr const char* NAME = "EvnExitActionMode";
    explicit EvnExitActionMode(bool timeout) : GameEvent(NAME), timeout(timeout) {}

    const bool timeout;
};

class EvnExpulsion final : public GameEvent {
public:
    static constexpr const char* NAME = "EvnExpulsion";
    explicit EvnExpulsion(Ref<PlayerLogic> playerExpulsed) : GameEvent(NAME), playerExpulsed(playerExpulsed) {}

    Ref<PlayerLogic> GetPlayerExpulsed() const { return playerExpulsed; }

private:
    Ref<PlayerLogic> playerExpulsed;
};

class EvnFoul final : public GameEvent {
public:
    static constexpr const char* NAME = "EvnFoul";
    EvnFoul(FoulSentence foulSentence, Ref<PlayerLogic> playerFoul, Ref<PlayerLogic> playerFoulTarget) : GameEvent(NAME), foulSentence(foulSentence), playerFoul(playerFoul), playerFoulTarget(playerFoulTarget) {}

    FoulSentence GetFoulType() const { return foulSentence; }
    Ref<PlayerLogic> GetPlayerFoul() const { return playerFoul; }
    Ref<PlayerLogic> GetPlayerFoulTarget() const { return playerFoulTarget; }

private:
    FoulSentence foulSentence;
    Ref<PlayerLogic> playerFoul;
    Ref<PlayerLogic> playerFoulTarget;
};

class EvnFreeKick final : public GameEvent {   // the source fouled the target
public:
    static constexpr const char* NAME = "EvnFreeKick";
    EvnFreeKick(FoulSentence foulSentence, Ref<PlayerLogic> playerTarget, Ref<PlayerLogic> playerSource) : GameEvent(NAME), foulSentence(foulSentence), playerTarget(playerTarget), playerSource(playerSource) {}

    FoulSentence GetFoulType() const { return foulSentence; }
    Ref<PlayerLogic> GetPlayerTarget() const { return playerTarget; }
    Ref<PlayerLogic> GetPlayerSource() const { return playerSource; }
    TeamSide GetTeamSide() const;      // of the target: that side takes it
    Vec3 GetFreekickPoint() const;     // where the target is now

private:
    FoulSentence foulSentence;
    Ref<PlayerLogic> playerTarget;
    Ref<PlayerLogic> playerSource;
};

struct EvnFreeKickShot final : PlainEvent<EvnFreeKickShot> {
    static constexpr const char* NAME = "EvnFreeKickShot";
};

class EvnGoal final : public GameEvent {   // the side that scored
public:
    static constexpr const char* NAME = "EvnGoal";
    EvnGoal(TeamSide ts, Ref<PlayerLogic> playerGoalOwner) : GameEvent(NAME), ts(ts), playerGoalOwner(playerGoalOwner) {}

    TeamSide GetTeamSide() const { return ts; }
    Ref<PlayerLogic> GetPlayerGoalOwner() const { return playerGoalOwner; }

private:
    TeamSide ts;
    Ref<PlayerLogic> playerGoalOwner;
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

class EvnGoalKick final : public GameEvent {
public:
    static constexpr const char* NAME = "EvnGoalKick";
    EvnGoalKick(TeamSide teamSide, bool leftSide) : GameEvent(NAME), teamSide(teamSide), leftSide(leftSide) {}

    TeamSide GetTeamSide() const { return teamSide; }
    bool IsLeftSide() const { return leftSide; }

private:
    TeamSide teamSide;
    bool leftSide;
};

class EvnInjury final : public GameEvent {
public:
    static constexpr const char* NAME = "EvnInjury";
    explicit EvnInjury(Ref<PlayerLogic> playerInjured) : GameEvent(NAME), playerInjured(playerInjured) {}

    Ref<PlayerLogic> GetPlayerInjured() const { return playerInjured; }

private:
    Ref<PlayerLogic> playerInjured;
};

struct EvnKickNow final : SharedEvent<EvnKickNow> {   // the foot meets the ball
    static constexpr const char* NAME = "EvnKickNow";
};

struct EvnMatchSceneLoaded final : SharedEvent<EvnMatchSceneLoaded> {
    static constexpr const char* NAME = "EvnMatchSceneLoaded";
};

class EvnOutOfBounds final : public GameEvent {   // where the ball left the pitch
public:
    static constexpr const char* NAME = "EvnOutOfBounds";
    explicit EvnOutOfBounds(FieldLocation ballFieldPosition) : GameEvent(NAME), ballFieldPosition(ballFieldPosition) {}

    FieldLocation GetBallFieldPosition() const { return ballFieldPosition; }

private:
    FieldLocation ballFieldPosition;
};

struct EvnPauseEnter final : SharedEvent<EvnPauseEnter> {
    static constexpr const char* NAME = "EvnPauseEnter";
};

struct EvnPauseExit final : SharedEvent<EvnPauseExit> {
    static constexpr const char* NAME = "EvnPauseExit";
};

class EvnPenalty final : public GameEvent {   // the fouled player shoots
public:
    static constexpr const char* NAME = "EvnPenalty";
    EvnPenalty(FoulSentence foulSentence, Ref<PlayerLogic> playerTarget, Ref<PlayerLogic> playerSource);

    TeamSide GetTeamSide() const { return teamSide; }   // of the shooter
    FoulSentence GetFoulSentence() const { return foulSentence; }
    Ref<PlayerLogic> GetSourcePlayer() const { return sourcePlayer; }
    Ref<PlayerLogic> GetShooter() const { return shooter; }

private:
    TeamSide teamSide;
    FoulSentence foulSentence;
    Ref<PlayerLogic> sourcePlayer, shooter;
};

class EvnPenaltyGoal final : public GameEvent {
public:
    static constexpr const char* NAME = "EvnPenaltyGoal";
    EvnPenaltyGoal(TeamSide ts, Ref<PlayerLogic> playerGoalOwner) : GameEvent(NAME), ts(ts), playerGoalOwner(playerGoalOwner) {}

    TeamSide GetTeamSide() const { return ts; }
    Ref<PlayerLogic> GetPlayerGoalOwner() const { return playerGoalOwner; }

private:
    TeamSide ts;
    Ref<PlayerLogic> playerGoalOwner;
};

class EvnPenaltyMiss final : public GameEvent {
public:
    static constexpr const char* NAME = "EvnPenaltyMiss";
    explicit EvnPenaltyMiss(TeamSide ts) : GameEvent(NAME), ts(ts) {}

    TeamSide GetTeamSide() const { return ts; }

private:
    TeamSide ts;
};

class EvnPenaltyShooted final : public GameEvent {
public:
    static constexpr const char* NAME = "EvnPenaltyShooted";
    explicit EvnPenaltyShooted(TeamSide teamSide) : GameEvent(NAME), teamSide(teamSide) {}

    TeamSide GetTeamSide() const { return teamSide; }

private:
    TeamSide teamSide;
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
    EvnShootToGoal(Vec3 collisionPointWithGoal, TeamSide collisionPointWithGoalTeamSide, float ballETA) : GameEvent(NAME), collisionPointWithGoal(collisionPointWithGoal), collisionPointWithGoalTeamSide(collisionPointWithGoalTeamSide), ballETA(ballETA) {}

    const Vec3 collisionPointWithGoal;
    const TeamSide collisionPointWithGoalTeamSide;
    const float ballETA;
};

class EvnSpecialKick final : public GameEvent {
public:
    static constexpr const char* NAME = "EvnSpecialKick";
    explicit EvnSpecialKick(Ref<PlayerLogic> player) : GameEvent(NAME), player(player) {}

    Ref<PlayerLogic> GetPlayer() const { return player; }

private:
    Ref<PlayerLogic> player;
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

class EvnStartPenaltyShootOut final : public GameEvent {
public:
    static constexpr const char* NAME = "EvnStartPenaltyShootOut";
    explicit EvnStartPenaltyShootOut(TeamSide teamSide) : GameEvent(NAME), teamSide(teamSide) {}

    TeamSide GetTeamSide() const { return teamSide; }

private:
    TeamSide teamSide;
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

class EvnSweepSteal final : public GameEvent {   // the tackler won the ball
public:
    static constexpr const char* NAME = "EvnSweepSteal";
    EvnSweepSteal(TeamSide ts, std::shared_ptr<PlayerDataProps> player) : GameEvent(NAME), ts(ts), player(player) {}

    TeamSide GetTeamSide() const { return ts; }
    std::shared_ptr<PlayerDataProps> GetPlayerProps() const { return player; }

private:
    TeamSide ts;
    std::shared_ptr<PlayerDataProps> player;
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

class EvnThrowIn final : public GameEvent {
public:
    static constexpr const char* NAME = "EvnThrowIn";
    EvnThrowIn(TeamSide teamSide, float zPos, bool leftSide) : GameEvent(NAME), teamSide(teamSide), leftSide(leftSide), zPos(zPos) {}

    TeamSide GetTeamSide() const { return teamSide; }
    bool IsLeftSide() const { return leftSide; }
    float GetZPos() const { return zPos; }

private:
    TeamSide teamSide;
    bool leftSide;
    float zPos;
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
