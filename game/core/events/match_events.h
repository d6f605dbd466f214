/*
 * Declares the messages about play, match flow, replays and mini-games, each a small type with a
 * NAME and constant fields. Players travel as Ref<PlayerLogic>, with the one exception of
 * EvnSweepSteal. Events on SharedEvent have no fields here; a listener that needs details must get
 * them elsewhere. EvnFreeKick alone has functions, which look at the player when they are called.
 */
#pragma once
#include <memory>

#include "engine/base/maths.h"
#include "game/core/game_event.h"
#include "game/match/vocabulary.h"

// What the ball, the players, the match and the mini-games tell.
namespace korvanta {

class PlayerDataProps;
// Only declared here, so the functions that call into it are defined in the .cpp file.
class PlayerLogic;

struct EvnActionMeterEndAnimation final : SharedEvent<EvnActionMeterEndAnimation> {   // the special-action button is full
    static constexpr const char* NAME = "EvnActionMeterEndAnimation";
};

// Check meterEffect before using value: 0.5 is a half-full meter, but half a second while
// EMPTYING.
struct EvnActionMeterUpdate final : EventOf<EvnActionMeterUpdate> {   // value: fill 0 to 1, or seconds while EMPTYING
    static constexpr const char* NAME = "EvnActionMeterUpdate";
    const MeterEffect meterEffect{};
    const TeamSide teamSide{};
    const float value = 0;
    const int actionIndex = 0;
};

// Carries only the new owner. A listener that needs the earlier one has to remember it.
struct EvnBallChangeOwner final : EventOf<EvnBallChangeOwner> {   // after the change
    static constexpr const char* NAME = "EvnBallChangeOwner";
    const Ref<PlayerLogic> playerBallOwner;
};

struct EvnControlledPlayerChanged final : EventOf<EvnControlledPlayerChanged> {   // by the human
    static constexpr const char* NAME = "EvnControlledPlayerChanged";
    const Ref<PlayerLogic> player;
};

// A text search for the class name misses listeners that use the string "EvnCornerShot"; the two
// have to be looked up separately.
struct EvnCornerShoot final : EventOf<EvnCornerShoot> {   // heard under another name than its class
    static constexpr const char* NAME = "EvnCornerShot";
    const TeamSide teamSide{};
    // Together with teamSide this picks one corner; false stands for the side that is not left.
    const bool leftSide = false;
};

// Entering has nothing to report, whereas leaving has a reason, so the two use different bases.
struct EvnEnterActionMode final : SharedEvent<EvnEnterActionMode> {
    static constexpr const char* NAME = "EvnEnterActionMode";
};

struct EvnExitActionMode final : EventOf<EvnExitActionMode> {
    static constexpr const char* NAME = "EvnExitActionMode";
    // True when the time ran out, false for other ways of leaving, which are not told apart.
    const bool timeout = false;
};

struct EvnExpulsion final : EventOf<EvnExpulsion> {
    static constexpr const char* NAME = "EvnExpulsion";
    const Ref<PlayerLogic> playerExpulsed;
};

// The offender comes before the target here, but EvnFreeKick lists the target first. Both fields
// have the same type, so the compiler does not notice when they are swapped.
struct EvnFoul final : EventOf<EvnFoul> {
    static constexpr const char* NAME = "EvnFoul";
    const FoulSentence foulSentence{};
    const Ref<PlayerLogic> playerFoul;
    const Ref<PlayerLogic> playerFoulTarget;
};

struct EvnFreeKick final : EventOf<EvnFreeKick> {   // the source fouled the target
    static constexpr const char* NAME = "EvnFreeKick";

    // Needs playerTarget to be set, as does GetFreekickPoint.
    TeamSide GetTeamSide() const;    // of the target: that side takes it
    // Not a stored place: the result moves with the player. A listener that needs the spot of the
    // foul has to copy it when the event arrives.
    Vec3 GetFreekickPoint() const;   // where the target is now

    const FoulSentence foulSentence{};
    const Ref<PlayerLogic> playerTarget;
    const Ref<PlayerLogic> playerSource;
};

struct EvnFreeKickShot final : EventOf<EvnFreeKickShot> {
    static constexpr const char* NAME = "EvnFreeKickShot";
};

// The side is given beside the player, so a listener that only keeps the score need not follow the
// Ref.
struct EvnGoal final : EventOf<EvnGoal> {   // the side that scored
    static constexpr const char* NAME = "EvnGoal";
    const TeamSide teamSide{};
    const Ref<PlayerLogic> playerGoalOwner;
};

struct EvnGoalCelebrationIsOver final : SharedEvent<EvnGoalCelebrationIsOver> {
    static constexpr const char* NAME = "EvnGoalCelebrationIsOver";
};

struct EvnGoalKeeperBallCatched final : EventOf<EvnGoalKeeperBallCatched> {
    static constexpr const char* NAME = "EvnGoalKeeperBallCatched";
    const Ref<PlayerLogic> player;
    // One event serves catches in open play and from penalties; this flag is what separates them.
    const bool isPenalty = false;
};

// Names neither keeper nor side, unlike the catch event above.
struct EvnGoalKeeperBallParried final : SharedEvent<EvnGoalKeeperBallParried> {   // stopped, and in play
    static constexpr const char* NAME = "EvnGoalKeeperBallParried";
};

// Gives only the side, so the keeper has to be found through the team.
struct EvnGoalKeeperStandAfterCatch final : EventOf<EvnGoalKeeperStandAfterCatch> {
    static constexpr const char* NAME = "EvnGoalKeeperStandAfterCatch";
    const TeamSide teamSide{};
};

// Has the same fields as EvnCornerShoot but is a type of its own, so one cannot be passed for the
// other.
struct EvnGoalKick final : EventOf<EvnGoalKick> {
    static constexpr const char* NAME = "EvnGoalKick";
    const TeamSide teamSide{};
    const bool leftSide = false;
};

struct EvnInjury final : EventOf<EvnInjury> {
    static constexpr const char* NAME = "EvnInjury";
    const Ref<PlayerLogic> playerInjured;
};

struct EvnKickNow final : SharedEvent<EvnKickNow> {   // the foot meets the ball
    static constexpr const char* NAME = "EvnKickNow";
};

// Distinct from EvnSceneLoaded below, which has its own NAME. Neither tells which scene it was.
struct EvnMatchSceneLoaded final : SharedEvent<EvnMatchSceneLoaded> {
    static constexpr const char* NAME = "EvnMatchSceneLoaded";
};

// Reports a location only, with no side or player; the events for corners, goal kicks and
// throw-ins carry the side.
struct EvnOutOfBounds final : EventOf<EvnOutOfBounds> {   // where the ball left the pitch
    static constexpr const char* NAME = "EvnOutOfBounds";
    const FieldLocation ballFieldPosition{};
};

struct EvnPauseEnter final : SharedEvent<EvnPauseEnter> {
    static constexpr const char* NAME = "EvnPauseEnter";
};

struct EvnPauseExit final : SharedEvent<EvnPauseExit> {
    static constexpr const char* NAME = "EvnPauseExit";
};

// As in EvnFreeKick, two fields have the same type, but here the source comes before the player
// who was fouled.
struct EvnPenalty final : EventOf<EvnPenalty> {   // the fouled player shoots
    static constexpr const char* NAME = "EvnPenalty";
    const TeamSide teamSide{};
    const FoulSentence foulSentence{};
    const Ref<PlayerLogic> sourcePlayer;
    const Ref<PlayerLogic> shooter;
};

// Not derived from EvnGoal although its fields match, so code that handles both kinds of goal has
// to name both types.
struct EvnPenaltyGoal final : EventOf<EvnPenaltyGoal> {
    static constexpr const char* NAME = "EvnPenaltyGoal";
    const TeamSide teamSide{};
    const Ref<PlayerLogic> playerGoalOwner;
};

// Unlike a penalty goal, a miss names the side but not the player.
struct EvnPenaltyMiss final : EventOf<EvnPenaltyMiss> {
    static constexpr const char* NAME = "EvnPenaltyMiss";
    const TeamSide teamSide{};
};

struct EvnPenaltyShooted final : EventOf<EvnPenaltyShooted> {
    static constexpr const char* NAME = "EvnPenaltyShooted";
    const TeamSide teamSide{};
};

struct EvnPreStartMatch final : EventOf<EvnPreStartMatch> {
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

// The values are a forecast from one moment. They are constant, so they do not follow a ball that
// is deflected later.
struct EvnShootToGoal final : EventOf<EvnShootToGoal> {   // a shot that will reach a goal
    static constexpr const char* NAME = "EvnShootToGoal";
    const Vec3 collisionPointWithGoal{0};
    const TeamSide collisionPointWithGoalTeamSide{};
    const float ballETA = 0;
};

struct EvnSpecialKick final : EventOf<EvnSpecialKick> {
    static constexpr const char* NAME = "EvnSpecialKick";
    const Ref<PlayerLogic> player;
};

// Separate from EvnStartGoalCelebration, with a different NAME; hearing one does not imply the
// other.
struct EvnStartCelebration final : SharedEvent<EvnStartCelebration> {
    static constexpr const char* NAME = "EvnStartCelebration";
};

struct EvnStartGoalCelebration final : SharedEvent<EvnStartGoalCelebration> {
    static constexpr const char* NAME = "EvnStartGoalCelebration";
};

struct EvnStartMatch final : EventOf<EvnStartMatch> {
    static constexpr const char* NAME = "EvnStartMatch";
};

struct EvnStartPenaltyShootOut final : EventOf<EvnStartPenaltyShootOut> {
    static constexpr const char* NAME = "EvnStartPenaltyShootOut";
    const TeamSide teamSide{};
};

// EvnWantToStartReplay is an event of its own, so a listener must pick the wish or the start
// deliberately.
struct EvnStartReplay final : SharedEvent<EvnStartReplay> {
    static constexpr const char* NAME = "EvnStartReplay";
};

struct EvnStopReplay final : SharedEvent<EvnStopReplay> {
    static constexpr const char* NAME = "EvnStopReplay";
};

struct EvnSubstitutionComplete final : EventOf<EvnSubstitutionComplete> {
    static constexpr const char* NAME = "EvnSubstitutionComplete";
};

struct EvnSweepSteal final : EventOf<EvnSweepSteal> {   // the tackler won the ball
    static constexpr const char* NAME = "EvnSweepSteal";
    const TeamSide teamSide{};
    // The player's data rather than the player on the pitch. The shared pointer keeps it alive for
    // as long as the event exists.
    const std::shared_ptr<PlayerDataProps> player;
};

struct EvnSwitchGameState final : SharedEvent<EvnSwitchGameState> {
    static constexpr const char* NAME = "EvnSwitchGameState";
};

// Only a side is given, so a listener cannot tell from this event who was tackled or by whom.
struct EvnTackle final : EventOf<EvnTackle> {   // of the player who went down
    static constexpr const char* NAME = "EvnTackle";
    const TeamSide teamSide{};
};

struct EvnTackleNow final : SharedEvent<EvnTackleNow> {
    static constexpr const char* NAME = "EvnTackleNow";
};

struct EvnTargetHit final : SharedEvent<EvnTargetHit> {
    static constexpr const char* NAME = "EvnTargetHit";
};

// leftSide picks the line and zPos the place along it, so no full position has to be sent.
struct EvnThrowIn final : EventOf<EvnThrowIn> {
    static constexpr const char* NAME = "EvnThrowIn";
    const TeamSide teamSide{};
    const bool leftSide = false;
    const float zPos = 0;
};

struct EvnTimeOver final : EventOf<EvnTimeOver> {
    static constexpr const char* NAME = "EvnTimeOver";
};

struct EvnWantToStartReplay final : SharedEvent<EvnWantToStartReplay> {
    static constexpr const char* NAME = "EvnWantToStartReplay";
};

struct EvnWantToStopReplay final : SharedEvent<EvnWantToStopReplay> {
    static constexpr const char* NAME = "EvnWantToStopReplay";
};

// Brings no result, so a listener has to read the score from elsewhere.
struct EvnMiniGameFinished final : SharedEvent<EvnMiniGameFinished> {
    static constexpr const char* NAME = "EvnMiniGameFinished";
};

struct EvnMiniGamePlayAgain final : SharedEvent<EvnMiniGamePlayAgain> {
    static constexpr const char* NAME = "EvnMiniGamePlayAgain";
};

}   // namespace korvanta
