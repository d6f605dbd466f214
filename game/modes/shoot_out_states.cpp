/*
 * Supplies the graph steps of a penalty series played for an event: the scenery, the teams and
 * first kicker, the help, the check for the end, and the change of sides. Kicker and goalkeeper
 * travel on the blackboard. Goals and misses are counted by PenaltyChallengesUI, which the step
 * that sets up the teams resets and the check for the end reads. The opened event holds the rules
 * and the result, so it has to be there before the series starts.
 */
#include "engine/graph/blackboard.h"
#include "game/app/how_to_play_screen.h"
#include "game/app/scene_loader.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/career/events/events_master_list.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/flow/states/states.h"
#include "game/match/hud/controls.h"
#include "game/match/hud/notifications.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/decoration_manager.h"
#include "game/match/world/game_camera.h"
#include "game/modes/mini_game_states.h"
#include "game/modes/penalty_challenges_ui.h"
#include "game/ui/flow/camera_fader.h"
#include "game/ui/texts/norl_ui_localization.h"

// A series of penalties, played for an event: around each kick, and its end.
namespace korvanta {

namespace {

using Ids = SMBlackBoardIds;

EventChallengeManager& Events() { return *EventChallengeManager::Instance(); }

class ShootOutState : public KrvActionTask {
public:
    MatchStateType GetStateType() const override { return MatchStateType::Penalty; }

protected:
    void ChooseKicker(TeamSide side) {
        Team* team = TeamManager::Instance()->GetTeam(side);
        Board().SetRef(Ids::targetPlayer, PlayerLogicHelper::GetBestPenaltyShooterInField(*team));
        // The goalkeeper comes from the other team: when Team1 kicks, Team2's keeper faces it.
        Board().SetRef(Ids::goalKeeper, TeamManager::Instance()->GetGoalKeeperOfTeam(OtherSide(side)));
    }
};

class SM_PreShootOut final : public ShootOutState {
public:
    static void Describe(Fields<SM_PreShootOut>&) {}
    void OnExecute() override {
        Register();
        Tell(&CameraFader::SetAlpha, 1.0f);
        const auto& event = Events().currentOpenedEvent;
        // Only an event with milestones, in this match mode, has scenery of its own. It follows
        // the milestone at the user's current step; in all other cases decoration 0 is used.
        const bool isSeason = StartMatchInfo::gameModeType == MatchModeType::ShooterPenaltyChallenge && event && event->HasMilestones();
        Tell(&DecorationManager::ChangeDecoration,
             isSeason ? static_cast<int>(event->Milestone(Profile().currentOpenedEventStep).locationId) : 0);
        FillWithCheers();
        EndAction();
    }
};

class SM_PenShootOutInitTeams final : public ShootOutState {
public:
    static void Describe(Fields<SM_PenShootOutInitTeams>&) {}
    void OnExecute() override {
        Register();
        // The old result is cleared before the new play is counted and its start recorded. The
        // save below then holds all three.
        Events().ResetEvent();
        ++Profile().currentOpenedEventPlays;
        Events().SetOpenedEventStartPlayResult();
        UserDataManager::Instance().Save();   // who ends the game now has played
        ChooseKicker(TeamSide::Team1);
        // This has to follow ChooseKicker, which puts the target player on the blackboard.
        MatchManager::Instance()->SetPenaltyForTeam(FoulSentence::FoulNoCard, Board().GetRef<PlayerLogic>(Ids::targetPlayer), nullptr);
        const Team* team = TeamManager::Instance()->GetTeam1();
        SetNotice(Board(), Text("MatchEvents", "PenaltyShootout"));
        Board().Set(Ids::notificationSubTitle, team ? team->GetTeamName() : "Team 1");
        Board().Set(Ids::notificationSubTitleColor, Color{1, 1, 1, 1});
        Tell(&GamepadUI::Hide);
        Tell(&MatchUINotification::Hide);
        Tell(&GameCamera::SwitchTo, GameCameraMode::PenaltyTeam2, false, GameCamera::ActivePriority);
        // The counts go back to zero here, or the check for the end would include kicks of an
        // earlier series.
        Tell(&PenaltyChallengesUI::Reset);
        EndAction();
    }
};

// Nobody finds out by his first kick how one kicks: in a duel it may be the last.
class SM_PenShootOutHelp final : public ShootOutState {
public:
    static void Describe(Fields<SM_PenShootOutHelp>&) {}
    void OnExecute() override {
        Register();
        if (!Events().IsFirstShootOut()) return EndAction();
        // The match stands still while the help is open. The step keeps running until OnRead lifts
        // the pause and ends it, so both have to happen there.
        MatchManager::Instance()->SetPause(true);
        HowToPlayScreen::ShowForMatch({this, &SM_PenShootOutHelp::OnRead});
    }

private:
    void OnRead() {
        MatchManager::Instance()->SetPause(false);
        EndAction();
    }
};

// A single series is won by so many goals without a miss, one of a season has so many kicks.
class SM_PenShootOutCheckTermination final : public KrvActionTask {
public:
    static void Describe(Fields<SM_PenShootOutCheckTermination>&) {}
    void OnExecute() override {
        const auto event = Events().currentOpenedEvent;
        const auto* shots = PenaltyChallengesUI::Instance();
        const int goals = shots->GetGoalsNum(), misses = shots->GetMissesNum();
        // The totals so far are passed on at each check, before the rules below decide whether the
        // series goes on.
        event->result.SetScore(goals, misses);
        switch (event->entry->eventType) {
            case KrvEventType::EvnShooterPenaltyChallenge:
                // With 5 goals to reach, the fifth without a miss wins and a miss before that
                // loses. After 3 goals and no miss the step just ends, and the series goes on.
                if (goals >= event->definition.complete) Events().SetOpenedEventWon();
                else if (misses > 0) Events().SetOpenedEventLost();
                else return EndAction();
                break;
            case KrvEventType::EvnShooterPenaltyMilestonesChallenge:
                // With 5 kicks for one energy, 4 results let the series go on and the fifth closes
                // it. Misses do not end it early; only the goals are added to the points.
                if (std::ssize(event->result.penaltiesShootResult) < event->definition.oportunitiesPerEnergy) return EndAction();
                Profile().currentOpenedEventPoints += goals;
                Events().CheckMilestonesCompletion();
                break;
            // Any other kind of event is over after a single check, with no verdict given here.
            default: break;
        }
        UserDataManager::Instance().Save();   // whatever happens on the way back to the menu
        // A finished series does not call EndAction: the way on is the menu, not the next step of
        // the graph.
        SceneLoader::Instance().LoadMenu("");
    }
};

class SM_PenShootOutChangeTeam final : public ShootOutState {
public:
    static void Describe(Fields<SM_PenShootOutChangeTeam>&) {}
    // The other steps built on ShootOutState report Penalty; this one reports Unknown instead.
    MatchStateType GetStateType() const override { return MatchStateType::Unknown; }
    void OnExecute() override {
        Register();
        // The side is read from the blackboard as a plain number, so a valid TeamSide has to be
        // stored there before this step runs.
        ChooseKicker(static_cast<TeamSide>(Board().GetInt(Ids::teamSideInt)));
        EndAction();
    }
};

}   // namespace

void RegisterShootOutStates() {
    GraphTasks::Register<SM_PreShootOut>();
    GraphTasks::Register<SM_PenShootOutInitTeams>();
    GraphTasks::Register<SM_PenShootOutHelp>();
    GraphTasks::Register<SM_PenShootOutCheckTermination>();
    GraphTasks::Register<SM_PenShootOutChangeTeam>();
}

}   // namespace korvanta
