#include <limits>

#include "engine/graph/blackboard.h"
#include "game/app/tutorials/highlighted_object.h"
#include "game/app/tutorials/tutorial_blocker_screen.h"
#include "game/core/audio_manager.h"
#include "game/core/events/match_events.h"
#include "game/core/events/tutorial_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/flow/states/final_lesson.h"
#include "game/match/flow/states/states.h"
#include "game/match/hud/controls.h"
#include "game/match/hud/hud_screen.h"
#include "game/match/hud/notifications.h"
#include "game/match/hud/pause_button.h"
#include "game/match/hud/penalty_meters.h"
#include "game/match/hud/replay_ui.h"
#include "game/match/hud/scoreboard.h"
#include "game/match/hud/shot_meters.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/game_camera.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

// Lining up for a kick-off, and waiting for it.
namespace korvanta {

namespace {

class KickOffState : public KrvActionTask {
public:
    MatchStateType GetStateType() const override { return MatchStateType::KickOff; }

protected:
    static void AskForTap() {
        constexpr Color white{1, 1, 1, 1};
        const std::string text = Text("HUD", "TapToStart");
        if (auto* news = MatchUINotification::IfAny()) news->Activate(text, white, 1000);
    }
    // The ball rolls: whose it is, and everybody free to move.
    void BeginPlay(SndId whistle) {
        const auto side = static_cast<TeamSide>(Board().GetInt(SMBlackBoardIds::teamSideInt));
        Tell(&MatchUINotification::Hide);
        PlaySound(whistle);
        auto& teams = *TeamManager::Instance();
        Ball::Instance()->SetTeamOwner(teams.GetTeam(side));
        Tell(&PlayerReferenceUI::Show);
        teams.GetTeam1()->ResetAnimParameters();
        teams.GetTeam2()->ResetAnimParameters();
        MatchManager::Instance()->StartRecording();
    }
};

class SM_Kic_SetState final : public OnlySetState<KickOffState> {
public:
    static void Describe(Fields<SM_Kic_SetState>&) {}
};

class SM_Kic_SetupTeams final : public KickOffState {
public:
    static void Describe(Fields<SM_Kic_SetupTeams>&) {}
    void OnExecute() override {
        Register();
        auto& teams = *TeamManager::Instance();
        if (teams.GetTeam1()->GetControlledBy() == TeamControlledBy::Human) MatchManager::Instance()->SetTimeScale(1);
        if (!FinalLesson::IsRunning()) Tell(&AutoPlayUI::Show);
        Post(EvnReplayModeExit::notifier, this);
        const auto attacker = static_cast<TeamSide>(Board().GetInt(SMBlackBoardIds::kickOffTeamSideInt));
        Board().Set(SMBlackBoardIds::wasPenaltyGoalOrMiss, false);
        MatchManager::Instance()->StopPlayback();
        Ball::Instance()->ResetBallToKickOff();
        teams.InitFormation(attacker);
        ClearScreen();
        GiveBall(attacker);
        Tell(&GameCamera::SwitchToNormal, false);
        teams.ShowAllPlayerUI();
        EndAction();
    }

private:
    static void ClearScreen() {
        Tell(&ReplayUI::HideAll);
        Tell(&GoalUIEffect::Hide);
        Tell(&MatchUINotification::Hide);
        Tell(&ShootDirectionMeter::HideNow);
        Tell(&PenaltyGoalKeeperMeter::HideNow);
        Tell(&ShootForceMeter::Hide);
        Tell(&Scoreboard::ShowScoreboard);
        Tell(&PauseButton::Show);
        Tell(&VirtualButtons::Show);
    }

    static void GiveBall(TeamSide attacker) {
        auto& teams = *TeamManager::Instance();
        PlayerLogic* kicker = PlayerLogicHelper::GetClosestPlayerToBall(*teams.GetTeam(attacker));
        if (kicker) {
            kicker->SetPosition(Ball::Instance()->Position());
            Ball::Instance()->SetPlayerOwner(kicker, true);
        }
        const bool isOurs = attacker == TeamSide::Team1;
        teams.SetControlledPlayer(isOurs ? kicker : PlayerLogicHelper::GetClosestPlayerToBall(*teams.GetTeam1()), isOurs);
    }
};

class SM_Kic_WaitInputToStart final : public KickOffState {
public:
    static void Describe(Fields<SM_Kic_WaitInputToStart>&) {}
    std::string OnInit() override {
        Listen<&SM_Kic_WaitInputToStart::OnDialogEnded>(*this);
        return {};
    }
    void OnExecute() override {
        showingDialog = false;
        Register();
        if (AutoPlayUI::IsOn()) return StartMatch();
        if (!StartMatchInfo::IsTutorialRunning()) AskForTap();
        if (!FinalLesson::IsRunning()) return;
        showingDialog = true;
        PointAtMeter();
        DialogManager::Instance()->StartDialog("tutorialFinalMatch3_1");
    }
    void OnUpdate() override {
        if (AutoPlayUI::IsOn()) StartMatch();
    }
    void OnMove(Vec2) override {
        if (!showingDialog) StartMatch();
    }
    void OnSwipe(Vec2, Vec3, Vec3) override {
        if (!showingDialog) StartMatch();
    }
    void OnActionPassDown() override {
        if (showingDialog) DialogManager::Instance()->ShowNextText();
        else StartMatch();
    }
    void OnActionShootDown() override { OnActionPassDown(); }
    void OnCancel() override { OnActionPassDown(); }

private:
    void OnDialogEnded(const EvnDialogEnded& event) {
        if (!IsRunning() || event.dialogId != "tutorialFinalMatch3") return;
        showingDialog = false;
        if (actionMeter) {
            ShowMeter(MeterEffect::RESET, 0);
            Tell(&TutorialBlockerScreen::HideArrow);
            actionMeter->Restore();
            TutorialBlockerScreen::Hide();
        }
        AskForTap();
    }
    void PointAtMeter() {
        const auto* hud = NorlUIManager::Instance()->GetActiveGUIComponent<HudMatch>("HUD_Match");
        if (!hud || !hud->team1ActionMeter || !TutorialBlockerScreen::IsAvailable()) return;
        Object& meter = *hud->team1ActionMeter;
        actionMeter = meter.GetOrAdd<HighlightedObject>();
        TutorialBlockerScreen::Instance()->ToggleBlocker(true);
        actionMeter->Highlight();
        ShowMeter(MeterEffect::UPDATE_VALUE, 0.5f);   // empty, one would not see what is meant
        const auto point = [this] { TutorialBlockerScreen::Instance()->ShowArrow(actionMeter->Middle(), {0, -130, 0}, 90); };
        actionMeter->onFollow = {this, point};
        point();
    }
    void ShowMeter(MeterEffect effect, float value) {
        Post(EvnActionMeterUpdate{.meterEffect = effect, .teamSide = TeamSide::Team1, .value = value}, this);
    }
    void StartMatch() {
        if (!IsRunning()) return;
        Tell(&GameCamera::SwitchToNormal, false);
        BeginPlay(SndId::WhistleLong);
        EndAction();
        Post(EvnStartMatch{}, this);
    }

    bool showingDialog = false;
    Ref<HighlightedObject> actionMeter;
};

// After a goal. In the final lesson the coach speaks first, and play goes on only while the score is level.
class ReKickOffState : public KickOffState {
public:
    std::string OnInit() override {
        Listen<&ReKickOffState::OnDialogEnded>(*this);
        return {};
    }
    void OnExecute() override {
        Register();
        showingDialog = FinalLesson::IsRunning() && FinalLesson::Judge(false);
    }

protected:
    bool showingDialog = false;

private:
    void OnDialogEnded(const EvnDialogEnded& event) {
        if (IsRunning()) FinalLesson::Follow(FinalLesson::WhatFollows(event));
    }
};

class SM_ReKic_WaitInputToStart final : public ReKickOffState {
public:
    static void Describe(Fields<SM_ReKic_WaitInputToStart>&) {}
    void OnExecute() override {
        ReKickOffState::OnExecute();
        isAsked = false;
    }
    void OnUpdate() override {
        const auto side = static_cast<TeamSide>(Board().GetInt(SMBlackBoardIds::teamSideInt));
        if (TeamManager::Instance()->GetTeam(side)->GetControlledBy() == TeamControlledBy::CPU) return EndAction();   // it kicks off
        if (showingDialog || isAsked || Seconds() < 2) return;
        isAsked = true;
        AskForTap();
    }
    void OnMove(Vec2) override { Start(); }
    void OnActionPassDown() override { Start(); }
    void OnActionShootDown() override { Start(); }
    void OnCancel() override { Start(); }

private:
    void Start() {
        if (showingDialog || !IsRunning()) return;
        BeginPlay(SndId::WhistleMedium);
        EndAction();
    }

    bool isAsked = false;
};

class SM_ReKic_AutoKickOff final : public ReKickOffState {
public:
    static void Describe(Fields<SM_ReKic_AutoKickOff>&) {}
    void OnUpdate() override {
        if (showingDialog || Seconds() <= 1) return;
        BeginPlay(SndId::WhistleLong);
        if (PlayerLogic* kicker = Ball::Instance()->GetBallPlayerOwner())
            kicker->StartAction_PassBall(
                PlayerLogicHelper::GetClosestTeamPlayer(*kicker, {.maxDistance = std::numeric_limits<float>::max(), .mustBeIdle = true}),
                PassType::Ground, true);
        EndAction();
    }
};

}   // namespace

void RegisterKickOffStates() {
    GraphTasks::Register<SM_Kic_SetState>();
    GraphTasks::Register<SM_Kic_SetupTeams>();
    GraphTasks::Register<SM_Kic_WaitInputToStart>();
    GraphTasks::Register<SM_ReKic_WaitInputToStart>();
    GraphTasks::Register<SM_ReKic_AutoKickOff>();
}

}   // namespace korvanta
