/*
 * Holds the conditions that the match graph asks before it moves from one state to another. Event
 * conditions listen from OnInit on, write the event's facts to the blackboard when it arrives, and
 * raise a signal that OnCheck uses up. Questions keep no signal and work out their answer from the
 * current state of the match each time. The blackboard ties them together: the side written by an
 * event, for example, is what the ControlledBy conditions read later. RegisterMatchConditions
 * makes all of them known to the graph.
 */
#include "engine/graph/blackboard.h"
#include "game/app/quality_manager.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/events/match_events.h"
#include "game/core/events/tutorial_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/flow/states/states.h"
#include "game/match/hud/scoreboard.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/field.h"
#include "game/ui/texts/norl_ui_localization.h"

// What leads from one state of a match to the next.
namespace korvanta {

namespace {

using Ids = SMBlackBoardIds;

constexpr Color kWhite{1, 1, 1, 1}, kRed{1, 0, 0, 1}, kYellow{1, 0.9215686f, 0.01568628f, 1};

// True once for each event, or for several that came between two questions. The last one's facts lie on the blackboard.
template <class Derived, class E> class EventCondition : public ConditionTask {
public:
    static void Describe(Fields<Derived>&) {}
    std::string OnInit() override {
        Listen<E, &EventCondition::OnEvent>(*this);
        return {};
    }
    // Reading and lowering the signal is one step, so the same event can't lead onwards twice.
    bool OnCheck() override { return std::exchange(signal, false); }
    // Also drops an event that came but was never asked about, so it can't answer a later
    // question.
    void OnClear() override { signal = false; }

protected:
    // Conditions whose event carries facts override this; for the others the signal alone is
    // enough.
    virtual void Note(const E&) {}

    void SetTitle(const std::string& title) {
        Board().Set(Ids::notificationTitle, title);
        Board().Set(Ids::notificationTitleColor, kWhite);
    }
    void SetSubTitle(const std::string& text) { Board().Set(Ids::notificationSubTitle, text); }
    // Only a yellow or red card sets both text and colour. FoulNoCard replaces the text alone, and
    // any other sentence leaves both as they were.
    void SetCard(FoulSentence sentence) {
        if (sentence == FoulSentence::FoulNoCard) SetSubTitle("");
        if (sentence != FoulSentence::FoulYellowCard && sentence != FoulSentence::FoulRedCard) return;
        const bool isRed = sentence == FoulSentence::FoulRedCard;
        SetSubTitle(Text("MatchEvents", isRed ? "RedCard" : "YellowCard"));
        Board().Set(Ids::notificationSubTitleColor, isRed ? kRed : kYellow);
    }
    void SetPlayer(const char* id, const Ref<PlayerLogic>& player) { Board().SetRef(id, player.Get()); }
    void SetSide(TeamSide side) { Board().Set(Ids::teamSideInt, static_cast<int>(side)); }

private:
    // Facts are written on arrival, whether or not this condition is being asked at the time.
    // Conditions share keys, so the later event wins: an injury after a goal replaces the goal's
    // targetPlayer.
    void OnEvent(const E& event) {
        signal = true;
        Note(event);
    }

    bool signal = false;
};

// The template takes the derived type so that Describe gets the matching Fields, which is why even
// a condition without facts is a type of its own.
struct StartMatchEvent final : EventCondition<StartMatchEvent, EvnStartMatch> {};
struct StartReplayEvent final : EventCondition<StartReplayEvent, EvnStartReplay> {};
struct StopReplayEvent final : EventCondition<StopReplayEvent, EvnStopReplay> {};
struct SubstitutionCompleteEvent final : EventCondition<SubstitutionCompleteEvent, EvnSubstitutionComplete> {};
struct WantToStartReplayEvent final : EventCondition<WantToStartReplayEvent, EvnWantToStartReplay> {};
struct CelebrationEvent final : EventCondition<CelebrationEvent, EvnStartCelebration> {};
struct CornerKickEvent final : EventCondition<CornerKickEvent, EvnCornerShoot> {};
struct NextDialogEvent final : EventCondition<NextDialogEvent, EvnNextTutorialDialog> {};
struct PauseEnterEvent final : EventCondition<PauseEnterEvent, EvnPauseEnter> {};
struct PauseExitEvent final : EventCondition<PauseExitEvent, EvnPauseExit> {};
struct PenaltyMissEvent final : EventCondition<PenaltyMissEvent, EvnPenaltyMiss> {};

// The next lesson, or the same again
struct NextTutorialEvent final : EventCondition<NextTutorialEvent, EvnNextTutorial> {
    // Both tutorial conditions write the key, so the answer to an earlier lesson can't linger.
    void Note(const EvnNextTutorial&) override { Board().Set(Ids::retryTutorial, false); }
};
struct RetryTutorialEvent final : EventCondition<RetryTutorialEvent, EvnRetryTutorial> {
    void Note(const EvnRetryTutorial&) override { Board().Set(Ids::retryTutorial, true); }
};

struct StartPenaltyShootOutEvent final : EventCondition<StartPenaltyShootOutEvent, EvnStartPenaltyShootOut> {
    void Note(const EvnStartPenaltyShootOut& event) override { SetSide(event.teamSide); }
};

struct MatchGoalEvent final : EventCondition<MatchGoalEvent, EvnGoal> {
    void Note(const EvnGoal& event) override {
        SetSide(event.teamSide);
        SetPlayer(Ids::targetPlayer, event.playerGoalOwner);
        // The replay camera depends on who scored: mode 0 for a goal of Team1, 1 for one of the
        // other side.
        Board().Set(Ids::replayCameraModeInt, event.teamSide == TeamSide::Team1 ? 0 : 1);
    }
};

struct PenaltyGoalEvent final : EventCondition<PenaltyGoalEvent, EvnPenaltyGoal> {
    void Note(const EvnPenaltyGoal& event) override { SetPlayer(Ids::targetPlayer, event.playerGoalOwner); }
};

struct ThrowInEvent final : EventCondition<ThrowInEvent, EvnThrowIn> {
    void Note(const EvnThrowIn& event) override {
        SetNotice(Board(), Text("MatchEvents", "ThrowIn"));
        const float halfWidth = Field::Instance()->width / 2;
        // Left is the side of positive x. On a field 60 wide, a throw-in from the left lies at x =
        // 30 and one from the right at x = -30, both on the ground at the event's z.
        Board().Set(Ids::targetPoint, Vec3(event.leftSide ? halfWidth : -halfWidth, 0, event.zPos));
        SetSide(event.teamSide);
        Board().Set(Ids::isLeftSide, event.leftSide);
    }
};

struct GoalKickEvent final : EventCondition<GoalKickEvent, EvnGoalKick> {
    void Note(const EvnGoalKick& event) override {
        Board().Set(Ids::isLeftSide, event.leftSide);
        SetSide(event.teamSide);
    }
};

struct ExpulsionEvent final : EventCondition<ExpulsionEvent, EvnExpulsion> {
    void Note(const EvnExpulsion& event) override {
        SetPlayer(Ids::targetPlayer, event.playerExpulsed);
        SetNotice(Board(), Text("MatchEvents", "Expulsed"));
    }
};

struct InjuryEvent final : EventCondition<InjuryEvent, EvnInjury> {
    void Note(const EvnInjury& event) override {
        SetPlayer(Ids::targetPlayer, event.playerInjured);
        SetNotice(Board(), Text("MatchEvents", "Injury"));
    }
};

struct FreeKickEvent final : EventCondition<FreeKickEvent, EvnFreeKick> {
    // Title, card, foul type and both players are written in any case. The place and the side come
    // from the target player, so without him those two keys keep their earlier values. The
    // position is the one he has when the event arrives.
    void Note(const EvnFreeKick& event) override {
        SetTitle(Text("MatchEvents", "FreeKick"));
        SetCard(event.foulSentence);
        Board().Set(Ids::foulTypeInt, static_cast<int>(event.foulSentence));
        SetPlayer(Ids::targetPlayer, event.playerTarget);
        SetPlayer(Ids::sourcePlayer, event.playerSource);
        if (!event.playerTarget) return;
        Board().Set(Ids::targetPoint, event.playerTarget->Position());
        SetSide(event.playerTarget->GetTeamSide());
    }
};

struct PenaltyEvent final : EventCondition<PenaltyEvent, EvnPenalty> {
    // Here targetPlayer is the shooter, and the side comes from the event itself rather than from
    // a player as at a free kick.
    void Note(const EvnPenalty& event) override {
        SetSide(event.teamSide);
        SetPlayer(Ids::sourcePlayer, event.sourcePlayer);
        SetPlayer(Ids::targetPlayer, event.shooter);
        SetTitle(Text("MatchEvents", "Penalty"));
        SetCard(event.foulSentence);
    }
};

// A change that the human has ordered is made when his side has the ball.
class ImmediateSubstitutionCondition final : public ConditionTask {
public:
    static void Describe(Fields<ImmediateSubstitutionCondition>&) {}
    std::string OnInit() override {
        Listen<&ImmediateSubstitutionCondition::OnBallChangeOwner>(*this);
        Listen<EvnPauseExit, &ImmediateSubstitutionCondition::OnPauseExit>(*this);
        return {};
    }
    // The two keys are written only when the answer is yes, so asking in vain leaves the
    // blackboard untouched. They are set before returning, so that they are there for whatever
    // follows.
    bool OnCheck() override {
        if (!std::exchange(signal, false)) return false;
        Board().Set(Ids::SubstitutionGoToKickOff, false);
        Board().Set(Ids::TeamGoalKickSideInt, static_cast<int>(TeamSide::Team1));
        return true;
    }
    void OnClear() override { signal = false; }

private:
    // A loose ball changes nothing, so a signal raised by Team1 stays up until it is asked for,
    // cleared or withdrawn.
    void OnBallChangeOwner(const EvnBallChangeOwner& event) {
        if (event.playerBallOwner) SetFor(event.playerBallOwner->GetTeamSide());
    }
    // The ball may have been with Team1 since before the pause, and then no change of owner would
    // announce it. So the present holder is looked up here.
    void OnPauseExit() {
        if (const Team* team = Ball::Instance()->GetTeamOwner()) SetFor(team->GetTeamSide());
    }
    // This assigns rather than only raising the signal: if Team1 wins the ball and Team2 takes it
    // before the next check, the change is withdrawn.
    void SetFor(TeamSide holder) { signal = MatchManager::Instance()->mustDoSubstitution && holder == TeamSide::Team1; }

    bool signal = false;
};

// Base for conditions that hold no state between checks; they have nothing to listen for and
// nothing to clear.
template <class Derived> struct Question : ConditionTask {
    static void Describe(Fields<Derived>&) {}
};

// As soon as the pause in which it was ordered is over.
struct SubstitutionOrdered final : Question<SubstitutionOrdered> {
    bool OnCheck() override { return MatchManager::Instance()->mustDoSubstitution && !MatchManager::Instance()->IsPaused(); }
};

// It costs the human no attack: his side has the ball at its own end, where play goes on afterwards. And who is in trouble
// finds no way out by changing back and forth.
struct MayInterruptForChange final : Question<MayInterruptForChange> {
    static constexpr float kOwnEnd = 15;      // metres from the middle
    static constexpr int kPlayBetween = 10;   // minutes on the clock, seconds of play
    // The end of Team1 lies towards positive z, and exactly 15 is not yet enough. After a change
    // in minute 30 the answer is no at 39 and may be yes from 40 on. A loose ball gives no, since
    // there is no holder.
    bool OnCheck() override {
        const Ball& ball = *Ball::Instance();
        const PlayerLogic* holder = ball.GetBallPlayerOwner();
        return holder && holder->GetTeamSide() == TeamSide::Team1 && ball.Position().z > kOwnEnd &&
               Ask(&Scoreboard::MatchMinutes) >= Board().GetInt(Ids::changedInMinute) + kPlayBetween;
    }
};

struct TimeOverEvent final : Question<TimeOverEvent> {
    bool OnCheck() override { return Ask(&Scoreboard::IsTimeOver); }
};

struct IsTutorial final : Question<IsTutorial> {
    bool OnCheck() override { return StartMatchInfo::IsTutorialRunning(); }
};

// Who lets the computer play wants no replays.
struct IsTutorialOrNoReplay final : Question<IsTutorialOrNoReplay> {
    // Any one of the three reasons is enough, and the team is looked up only when the first two
    // don't apply.
    bool OnCheck() override {
        return StartMatchInfo::IsTutorialRunning() || !QualityManager::Instance().HasReplays() ||
               TeamManager::Instance()->GetTeam1()->GetControlledBy() == TeamControlledBy::CPU;
    }
};

// Of a cup of the career: events have cups of their own, and no final.
struct IsVictoryOnFinal final : Question<IsVictoryOnFinal> {
    // Outside a knockout the career map decides. In a knockout the match index counts from 0: with
    // four rivals, index 3 is the final, as 3 + 1 = 4.
    static bool IsFinal() {
        if (!StartMatchInfo::isKnockout) return Ask(&NodesMapManager::IsLastMatchInTournament);
        return StartMatchInfo::tournamentMatchIndex + 1 ==
               TournamentsTeamsMasterList::Instance().GetRivalsCount(StartMatchInfo::tournamentSelected->Id);
    }
    bool OnCheck() override {
        // The null checks must come first, because IsFinal reads the id of tournamentSelected. A
        // match without a tournamentTeamsEntry, such as the final lesson, never counts, and
        // neither does a draw.
        return StartMatchInfo::tournamentSelected && StartMatchInfo::tournamentTeamsEntry &&
               StartMatchInfo::goalsTeam1 > StartMatchInfo::goalsTeam2 && IsFinal();
    }
};

// Reads the side that an event condition such as a throw-in or a penalty left on the blackboard,
// so one of them must have written it before. The controller is asked at each check, so a switch
// to auto play during the match can change the answer.
template <class Derived, TeamControlledBy who> struct ControlledBy : Question<Derived> {
    bool OnCheck() override {
        const auto side = static_cast<TeamSide>(this->Board().GetInt(Ids::teamSideInt));
        return TeamManager::Instance()->GetTeam(side)->GetControlledBy() == who;
    }
};
struct ControlledByCPU final : ControlledBy<ControlledByCPU, TeamControlledBy::CPU> {};
struct ControlledByHuman final : ControlledBy<ControlledByHuman, TeamControlledBy::Human> {};

// Registers the listed types one after another, from left to right.
template <class... Conditions> void RegisterAll() { (GraphTasks::Register<Conditions>(), ...); }

}   // namespace

// A new condition has to be added to this list as well, since defining the type alone doesn't
// register it.
void RegisterMatchConditions() {
    RegisterAll<StartMatchEvent, StartReplayEvent, StopReplayEvent, SubstitutionCompleteEvent, WantToStartReplayEvent, CelebrationEvent,
                CornerKickEvent, NextDialogEvent, NextTutorialEvent, RetryTutorialEvent, PauseEnterEvent, PauseExitEvent, PenaltyMissEvent,
                StartPenaltyShootOutEvent, MatchGoalEvent, PenaltyGoalEvent, ThrowInEvent, GoalKickEvent, ExpulsionEvent, InjuryEvent,
                FreeKickEvent, PenaltyEvent, ImmediateSubstitutionCondition, MayInterruptForChange, SubstitutionOrdered, TimeOverEvent,
                IsTutorial, IsTutorialOrNoReplay, IsVictoryOnFinal, ControlledByCPU, ControlledByHuman>();
}

}   // namespace korvanta
