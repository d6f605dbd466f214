#include <limits>

#include "engine/base/clock.h"
#include "engine/graph/blackboard.h"
#include "engine/scene/template.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/audio_manager.h"
#include "game/core/events/tutorial_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/flow/curtain_call.h"
#include "game/match/flow/match_intro_scene.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/flow/states/final_lesson.h"
#include "game/match/flow/states/states.h"
#include "game/match/hud/controls.h"
#include "game/match/hud/hud_screen.h"
#include "game/match/hud/input_manager.h"
#include "game/match/hud/notifications.h"
#include "game/match/hud/pause_button.h"
#include "game/match/hud/scoreboard.h"
#include "game/match/players/player_ui.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_action_manager.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/game_camera.h"
#include "game/match/world/weather_manager.h"
#include "game/ui/flow/camera_fader.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

// What is not play: the teams' entrance, the cup for the winners, and the way out. Fades and notices lie between states.
namespace korvanta {

namespace {

constexpr const char* kIntroScreen = "IntroSequenceScreen";

// --- the teams enter ---

class IntroState : public KrvActionTask {
public:
    MatchStateType GetStateType() const override { return MatchStateType::IntroScene; }

protected:
    static void ShowHud(bool shown) {
        auto* hud = NorlUIManager::IsReady() ? NorlUIManager::Instance()->GetActiveGUIComponent<HudScreen>(HudScreen::GUIName) : nullptr;
        if (hud) hud->Toggle(shown);
    }
};

class SM_IntroScene final : public IntroState {
public:
    static void Describe(Fields<SM_IntroScene>&) {}
    void OnExecute() override {
        Tell(&GoalUIEffect::Hide);
        Register();
        Tell(&PlayerReferenceUI::Hide);
        Tell(&Scoreboard::HideScoreboard);
        Tell(&PauseButton::Hide);
        Tell(&GamepadUI::Hide);
        if (auto* camera = GameCamera::IfAny()) camera->Owner().SetActive(false);
        Tell(&CameraFader::SetAlpha, 1.0f);
        EndAction();
    }
};

class SM_IntroScene_SetupPlayers final : public IntroState {
public:
    static void Describe(Fields<SM_IntroScene_SetupPlayers>&) {}
    void OnExecute() override {
        Register();
        auto& teams = *TeamManager::Instance();
        teams.InitIntroSceneFormation(static_cast<TeamSide>(Board().GetInt(SMBlackBoardIds::teamSideInt)));
        ShowHud(false);
        if (auto* ui = NorlUIManager::IfAny()) ui->ActivateGUI({.name = kIntroScreen});
        FillWithCheers();
        Tell(&MatchIntroScene::StartMatchIntro);
        for (const Team* team : {teams.GetTeam1(), teams.GetTeam2()})
            if (auto* meter = team->GetTeamActionManager()) meter->Reset();
        EndAction();
    }
};

class SM_IntroScene_CameraPanning final : public IntroState {
public:
    static void Describe(Fields<SM_IntroScene_CameraPanning>&) {}
    void OnExecute() override {
        Register();
        if (!MatchIntroScene::IsAvailable()) EndAction();   // a scene without one
    }
    void OnCancel() override { Skip(); }
    void OnActionPassDown() override { Skip(); }

private:
    void Skip() {
        Tell(&MatchIntroScene::CancelIntro);
        EndAction();
    }
};

class SM_IntroScene_TurnOnGameCamera final : public IntroState {
public:
    static void Describe(Fields<SM_IntroScene_TurnOnGameCamera>&) {}
    void OnExecute() override {
        Register();
        if (auto* camera = GameCamera::IfAny()) camera->Owner().SetActive(true);
        Tell(&MatchIntroScene::DisableCameras);
        Tell(&Scoreboard::ShowScoreboard);
        Tell(&PauseButton::Show);
        Tell(&NorlUIManager::DeactivateGUI, kIntroScreen);
        ShowHud(true);
        EndAction();
    }
};

// --- the cup ---

class CelebrationState : public KrvActionTask {
public:
    MatchStateType GetStateType() const override { return MatchStateType::Celebration; }
};

class SM_Cel_SetState final : public OnlySetState<CelebrationState> {
public:
    static void Describe(Fields<SM_Cel_SetState>&) {}
};

class SM_Cel_SetupTeams final : public CelebrationState {
public:
    static void Describe(Fields<SM_Cel_SetupTeams>&) {}
    void OnExecute() override {
        Register();
        FillWithCheers();
        Tell(&AutoPlayUI::DeactivateAndHide);   // marks a player to steer
        Tell(&VirtualButtons::Hide);
        CurtainCall::Stage(CurtainCall::Mood::Champions);
        Tell(&Scoreboard::HideScoreboard);
        Tell(&PauseButton::Hide);
        if (Ask(&NodesMapManager::IsLastMatchOfAll)) Tell(&GoalUIEffect::ActivateCustomNotification, Text("Cups", "All"), 1000.0f);
        else Tell(&GoalUIEffect::ActivateChampionNotification, 1000.0f);
        EndAction();
    }
};

class SM_Cup_Cel_WaitPlayerInput final : public CelebrationState {
public:
    static constexpr float MIN_ACTIVE_TIME = 2, MAX_ACTIVE_TIME = 10;   // the computer has ceased to play, and with it its haste

    static void Describe(Fields<SM_Cup_Cel_WaitPlayerInput>&) {}
    float DeafSeconds() const override { return MIN_ACTIVE_TIME; }
    void OnExecute() override {
        Register();
        Tell(&InputManager::SetInputEnabled, true);   // the match's end has taken it away
    }
    void OnStop() override { Tell(&InputManager::SetInputEnabled, false); }
    void OnUpdate() override {
        if (Seconds() >= MAX_ACTIVE_TIME) End();
    }
    void OnTapDown(Vec2) override { End(); }
    void OnActionPassDown() override { End(); }
    void OnCancel() override { End(); }

private:
    void End() {
        AudioManager::Instance()->StopAllSounds();
        EndAction();
    }
};

// --- between states: these leave the state before them the current one ---

class SM_Notification final : public KrvActionTask {
public:
    static void Describe(Fields<SM_Notification>&) {}
    void OnExecute() override {
        using Ids = SMBlackBoardIds;
        PlaySound(SndId::WhistleMedium);
        Tell(&Scoreboard::PauseTimer);
        for (Team* team : {TeamManager::Instance()->GetTeam1(), TeamManager::Instance()->GetTeam2()})
            if (team) team->StopAll();
        const Blackboard& board = Board();
        if (auto* news = MatchUINotification::IfAny())
            news->Activate(board.GetText(Ids::notificationTitle), board.GetColor(Ids::notificationTitleColor),
                           board.GetText(Ids::notificationSubTitle), board.GetColor(Ids::notificationSubTitleColor), kSeconds);
    }
    void OnUpdate() override {
        if (Seconds() > kSeconds) EndAction();
    }

private:
    static constexpr float kSeconds = 2;
};

class SM_FadeIn final : public KrvActionTask {
public:
    static void Describe(Fields<SM_FadeIn>&) {}
    void OnExecute() override {
        halfTime = Board().GetFloat(SMBlackBoardIds::targetTime) / 2;
        accumTime = 0;
        if (auto* fader = TransitionManager::IfAny()) fader->StartTransition(TransitionType::FaderFadeIn, halfTime);
    }
    void OnUpdate() override {
        if (MatchManager::Instance()->IsPaused()) return;
        accumTime += Clock::UnscaledDelta();
        if (accumTime <= halfTime) return;
        Tell(&CameraFader::SetAlpha, 0.0f);
        EndAction();
    }

private:
    float accumTime = 0, halfTime = 0;
};

class SM_FadeOut final : public KrvActionTask {
public:
    static void Describe(Fields<SM_FadeOut>&) {}
    void OnExecute() override {
        if (!TransitionManager::IsAvailable() || CameraFader::Instance()->IsFadeOut()) return EndAction();
        TransitionManager::Instance()->StartTransition(TransitionType::FaderFadeOut, Board().GetFloat(SMBlackBoardIds::targetTime) / 2,
                                                       {this, [this] { EndAction(); }});
    }
};

// --- the way out ---

class MatchOverState : public KrvActionTask {
public:
    MatchStateType GetStateType() const override { return MatchStateType::TimeOver; }
};

class SM_Mao_SetState final : public OnlySetState<MatchOverState> {
public:
    static void Describe(Fields<SM_Mao_SetState>&) {}
};

// Says how it goes on.
class SM_Mao_TutorialFinalMatch final : public MatchOverState {
public:
    static void Describe(Fields<SM_Mao_TutorialFinalMatch>&) {}
    std::string OnInit() override {
        Listen<&SM_Mao_TutorialFinalMatch::OnDialogEnded>(*this);
        return {};
    }
    void OnExecute() override {
        Register();
        TeamManager::Instance()->HideAllPlayerUI();
        if (FinalLesson::IsRunning()) FinalLesson::Judge(true);
        else End("victoryscreen");
    }

private:
    void OnDialogEnded(const EvnDialogEnded& event) {
        if (!IsRunning()) return;
        if (const std::string follows = FinalLesson::WhatFollows(event); !follows.empty()) End(follows);
    }
    void End(const std::string& action) {
        Board().Set(SMBlackBoardIds::matchOverAction, action);
        EndAction();
    }
};

class SM_Mao_EndMatch final : public MatchOverState {
public:
    static void Describe(Fields<SM_Mao_EndMatch>&) {}
    void OnExecute() override {
        Register();
        MatchManager::Instance()->SetTimeScale(1);   // the computer may have played faster
        AudioManager::Instance()->StopAllSounds();
        Tell(&WeatherManager::LetItSound);   // it still rains behind the result
        const std::string follows = Board().GetText(SMBlackBoardIds::matchOverAction);
        const bool isCelebrated = Ask(&GameCamera::GetCameraMode) == GameCameraMode::CupCelebration;
        if (isCelebrated) CurtainCall::MakeRoomForResult();
        else if (follows == "victoryscreen") CurtainCall::Stage(CurtainCall::MoodOfResult());
        FinalLesson::Follow(follows);
        EndAction();
    }
};

}   // namespace

void FillWithCheers() {
    AudioManager::Instance()->StopAllSounds();
    PlaySound(SndId::CrowdCheering);
    Tell(&WeatherManager::LetItSound);
}

void RegisterPresentationStates() {
    GraphTasks::Register<SM_IntroScene>();
    GraphTasks::Register<SM_IntroScene_SetupPlayers>();
    GraphTasks::Register<SM_IntroScene_CameraPanning>();
    GraphTasks::Register<SM_IntroScene_TurnOnGameCamera>();
    GraphTasks::Register<SM_Cel_SetState>();
    GraphTasks::Register<SM_Cel_SetupTeams>();
    GraphTasks::Register<SM_Cup_Cel_WaitPlayerInput>();
    GraphTasks::Register<SM_Notification>();
    GraphTasks::Register<SM_FadeIn>();
    GraphTasks::Register<SM_FadeOut>();
    GraphTasks::Register<SM_Mao_SetState>();
    GraphTasks::Register<SM_Mao_TutorialFinalMatch>();
    GraphTasks::Register<SM_Mao_EndMatch>();
}

}   // namespace korvanta
