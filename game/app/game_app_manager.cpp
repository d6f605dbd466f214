#include "game/app/game_app_manager.h"

#include <array>

#include "engine/device/platform.h"
#include "engine/input/input.h"
#include "engine/loop/loop.h"
#include "engine/scene/world.h"
#include "game/app/game_loader.h"
#include "game/app/how_to_play_screen.h"
#include "game/app/intro_sign_manager.h"
#include "game/app/local_notification_manager.h"
#include "game/app/quality_manager.h"
#include "game/app/scene_loader.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/core/cheats.h"
#include "game/core/events/club_events.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/string_util.h"
#include "game/data/login/progress_choice.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/game_server.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_session_data.h"
#include "game/data/storage/local_storage.h"
#include "game/identity/crests/emblem_cache.h"
#include "game/identity/kits/shirts_loader.h"
#include "game/identity/players/player_ui_camera.h"
#include "game/identity/players/ui_training_cameras.h"
#include "game/match/flow/match_intro_scene.h"
#include "game/match/flow/match_manager.h"
#include "game/match/hud/pause_button.h"
#include "game/match/hud/replay_ui.h"
#include "game/progress/rewards/start_announcements.h"
#include "game/store/ads_manager.h"
#include "game/store/topbar/top_bar_screen.h"
#include "game/ui/back_key.h"
#include "game/ui/flow/norl_ui_transition_manager.h"
#include "game/ui/loading_screens.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_manager.h"
#include "game/ui/popups/dialog_msg_box.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

void GameAppManager::Initialize() {
    currentState = GameAppStates::STARTING;
    QualityManager::Instance();   // the first picture is drawn as the player chose
    StartLoadingGame();
}

void GameAppManager::StartLoadingGame() {
    currentState = GameAppStates::LOADING_GAME;
    GameLoader::Instance().StartLoading();
}

void GameAppManager::RefreshPlayerShirtPortraits() {
    ShirtsLoader::Instance().StartLoading();
    currentState = GameAppStates::UPDATING_PLAYER_SHIRT_PORTRAITS;
}

void GameAppManager::GoToMenu() {
    auto& ui = *NorlUIManager::Instance();
    ui.DisableOrHideOtherGUIs(ui.GetActiveGUI(ui.TransitionManager()->CurrentState()), false, true);   // popups, unanswered
    ui.DeactivateGUI(HowToPlayScreen::GUIName);   // it stays over all screens until it is read
    IntroSignManager::BreakOff();
    Tell(&DialogManager::EndDialog);
    SceneLoader::Instance().LoadMenu("");
}

// Whatever is open shows the old game, and would change the new one by it. Only matches of the career and lessons on the pitch
// go on.
void GameAppManager::LeaveOldGame() {
    if (Ask(&TutorialManager::GetState) == TutorialManagerStates::RUNNING_ON_UI) TutorialManager::Instance()->UninitUITutorial();
    const bool isInMatch = MatchManager::IsAvailable() || NorlUIManager::Instance()->IsActive(SceneLoader::MATCH_LOADING_SCREEN);
    if (!TutorialManager::IsAnyActive() && (!isInMatch || EventChallengeManager::IsPlayingEvent())) GoToMenu();
}

void GameAppManager::OnClubReplaced() {
    if (!GameLoader::Instance().Finished()) return;   // the start dresses everybody anyway
    LeaveOldGame();
    if (!Profile().openedPacks.empty()) StartAnnouncementsManager::Instance().isDue = true;   // paid for there, and not yet seen
    if (auto* events = EventChallengeManager::IfAny()) events->LoadEvents();
    if (auto* bar = NorlUIManager::Instance()->GetActiveGUIComponent<TopBarScreen>(TopBarScreen::GUIName)) bar->ShowAllAtOnce();
    const auto dress = [this](bool, std::shared_ptr<Texture> crest) {
        if (crest) Post(EvtEmblemChange{.texture = std::move(crest)}, this);
        auto& stage = *PlayerUICamera::Instance();
        stage.UpdateShirtPlayersTexture();
        UITrainingCameras::Instance()->UpdateShirtPlayersTexture();
        // Unless a screen shows somebody there: he would be gone.
        if (!stage.cameraUI->IsActive()) RefreshPlayerShirtPortraits();
    };
    EmblemCache::Instance()->GenerateUserEmblem(true, {this, dress});
}

void GameAppManager::OnFrame() {
    if (hasFocus) lastSeen = Clock::UtcNow();
    switch (currentState) {
        case GameAppStates::UPDATING_PLAYER_SHIRT_PORTRAITS:
            ShirtsLoader::Instance().Update();
            if (ShirtsLoader::Instance().HasFinished()) currentState = GameAppStates::MANAGING;
            break;
        case GameAppStates::LOADING_GAME: GameLoader::Instance().Update(); break;
        default:
            ProgressChoice::ShowWhenFree();
            if (Input::KeyDown(Key::Escape)) CheckBackButton();
            else if (Input::ButtonDown("Pause") || Input::ButtonDown("Back")) TakePad();
            break;
    }
}

// Start pauses a match, and goes on; B leads back, but opens no pause: there it tackles.
void GameAppManager::TakePad() {
    const bool pauses = Input::ButtonDown("Pause"), isPlaying = MatchManager::IsAvailable();
    if (isPlaying && !pauses) return CheckBackButton(false);
    if (pauses && !isPlaying) return;
    // As the key itself, which also ends typing.
    for (const bool down : {true, false})
        Input::Feed({.kind = Input::Signal::Kind::Key, .code = static_cast<int>(Key::Escape), .down = down});
}

// --- back key: the first that fits ends it ---

void GameAppManager::CheckBackButton(bool mayPause) {
    if (Ask(&AdsManager::IsShowingAd)) return;
    if (Cheats::CloseMenu()) return;   // they lie above all else
    // A prize that a dialog has brought leads it on itself.
    if (auto* prize = NorlUIManager::Instance()->GetActiveGUIComponent<BackKeyTarget>("PrizeScreen")) {
        prize->OnBackKey();
        return;
    }
    if (auto* dialogs = DialogManager::IfAny(); dialogs && dialogs->IsRunning() && dialogs->HasActiveDialog()) {
        dialogs->ShowNextText();
        return;
    }
    if (const auto* tutorials = TutorialManager::IfAny();
        tutorials && (tutorials->GetTutorialType() != TutorialType::NONE || tutorials->GetState() == TutorialManagerStates::ON_DIALOG))
        return;
    if (Ask(&IntroSignManager::IsActive)) return;
    if (auto* popups = NorlUIMsgBoxManager::Instance())
        if (NorlUIMsgBox* popup = popups->CurrentPopup()) {
            auto* target = dynamic_cast<BackKeyTarget*>(popup);
            const bool stays = dynamic_cast<DialogMsgBoxWithCharacter*>(popup) || (target && target->OnBackKey());
            if (!stays) popup->Close(MsgBoxResult::No, false);
            return;
        }
    if (NorlUIManager::Instance()->IsActive("UserSelectProgressScreen")) return;   // nothing but a choice answers it
    if (Ask(&MatchIntroScene::IsActive)) return MatchManager::Instance()->OnCancel();
    if (Ask(&MatchManager::GetMatchStateType) == MatchStateType::Replay) {
        if (Ask(&ReplayUI::GetReplayUIMode) == ReplayUI::ReplayUIMode::Controls) return ReplayUI::Instance()->OnCloseButtonDown();
        Post(EvnReplayFinished::notifier, this);
        return;
    }
    if (!IsBackIgnored() && !CloseTopGui()) GoBack(mayPause);
}

bool GameAppManager::IsBackIgnored() const {
    const auto* ui = NorlUIManager::Instance();
    if (ui->TransitionManager()->IsExecutingTransition()) return true;   // no screen answers for the one that is coming
    if (SameId(ui->TransitionManager()->CurrentState(), "introsequencescreen")) return true;
    if (Ask(&MatchManager::GetMatchStateType) == MatchStateType::IntroScene) return true;
    if (ui->IsActive(SceneLoader::MATCH_LOADING_SCREEN)) return true;
    return ui->GetActiveGUI("BoosterPackScreen") || ui->GetActiveGUI("ResultScreen") || ui->GetActiveGUI("VictoryScreen");
}

bool GameAppManager::CloseTopGui() {
    enum class Way { Asked, Hidden };   // by its own answer, or simply put away
    constexpr std::array<std::pair<const char*, Way>, 17> kGuis{{{"ColorSelectorScreen", Way::Asked},
                                                                 {"SwitchPlayersPauseScreen", Way::Asked},
                                                                 {"CardsScreen", Way::Asked},
                                                                 {"DailyRewards", Way::Asked},
                                                                 {"BoosterPackDetailsScreen", Way::Hidden},
                                                                 {"PlayerRewardPopup", Way::Asked},
                                                                 {"NotEnoughCurrency", Way::Hidden},
                                                                 {"ShopConfirmPopup", Way::Hidden},
                                                                 {"BallSelectorPopUp", Way::Hidden},
                                                                 {"RecoverConfirmPopup", Way::Hidden},
                                                                 {"MiniGameResultScreen", Way::Asked},
                                                                 {"HowToPlayScreen", Way::Asked},
                                                                 {"Filters", Way::Hidden},
                                                                 {"EmblemEditor", Way::Asked},
                                                                 {"KitEditor", Way::Asked},
                                                                 {"LevelUpPopup", Way::Asked},
                                                                 {"XPBoostPopup", Way::Hidden}}};
    auto* ui = NorlUIManager::Instance();
    for (const auto& [name, way] : kGuis) {
        if (!ui->GetActiveGUI(name)) continue;
        if (way == Way::Hidden) {
            ui->DeactivateGUI(name);
            return true;
        }
        auto* target = ui->GetActiveGUIComponent<BackKeyTarget>(name);
        if (!target || !target->OnBackKey()) ui->ExecuteTransition({.name = "back"});
        return true;
    }
    return false;
}

static bool MayPause() {
    const MatchStateType state = MatchManager::Instance()->GetMatchStateType();
    return state != MatchStateType::PreKickOff && state != MatchStateType::Tutorial;
}

void GameAppManager::GoBack(bool mayPause) {
    auto* ui = NorlUIManager::Instance();
    const auto* flow = ui->TransitionManager();
    if (PauseScreenManager::IsPauseActive()) return PauseScreenManager::OnBackKey();
    if (flow->HasTransition(flow->CurrentState(), "back")) {
        auto* screen = ui->GetActiveGUIComponent<BackKeyTarget>(flow->CurrentState());
        if (!screen || !screen->OnBackKey()) ui->ExecuteTransition({.name = "back"});
    } else if (ui->GetActiveGUI("HUD") && MatchManager::IsAvailable()) {
        if (mayPause && MayPause()) PauseScreenManager::ShowPauseScreen();
    } else if (SameId(flow->CurrentState(), "mainmenu")) {
        AskToExit();
    } else {
        const std::string last = flow->GetLastStateName();
        ui->ExecuteTransition({.name = last.empty() ? "mainmenu" : last});
    }
}

void GameAppManager::AskToExit() {
    UserDataManager::Instance().Save(true);
    NorlUIMsgBoxManager::Instance()->ShowPopup({.name = "ConfirmLossPopup",
                                                .title = Text("Common", "ExitTitle"),
                                                .text = Text("Common", "ExitDescription"),
                                                .onClose = {this, &GameAppManager::OnExitPopupClosed}});
}

void GameAppManager::OnExitPopupClosed(NorlUIMsgBox*, MsgBoxResult result) {
    if (result == MsgBoxResult::Yes) Quit();
}

// --- pause and end ---

void GameAppManager::SaveAll() {
    if (GameLoader::Instance().Finished()) UserDataManager::Instance().GiveUpLogin();
    UserDataManager::Instance().Save(true);
    Tell(&LocalNotificationManager::ReprogramDeviceNotifications);
    if (auto* server = GameServer::IfAny()) server->FlushQueue(true);
}

void GameAppManager::OnAppPause(bool paused) {
    if (!paused) lastSeen = Clock::UtcNow();
    if (Platform::Current().kind == PlatformKind::Editor) return;
    const auto* popups = NorlUIMsgBoxManager::Instance();
    if (!GameLoader::Instance().Finished() || (popups && popups->IsShowing(WaitPopup::POPUP_NAME))) return;
    if (Ask(&AdsManager::IsShowingAd)) return;
    Log::Info("----- OnApplicationPause --------------------------. paused: {0} Wait active: {1} GameLoader finished: {2}", paused, false,
              true);
    auto& storage = LocalStorage::Instance();
    if (paused) {
        storage.SetInt(PAUSE_KEY, 1);
        SaveAll();
        return;
    }
    Tell(&LocalNotificationManager::ClearAllDeviceNotifications);   // the player is here
    if (storage.GetInt(PAUSE_KEY, 0) == 1) {
        Log::Info("----- SyncServer");
        storage.DeleteKey(PAUSE_KEY);
        // An answer or a purchase may have come meanwhile.
        UserDataManager::Instance().SaveUserLocal();
        UserDataManager::Instance().profileIsLive = true;
        UserDataManager::Instance().SyncServer([](bool result) {
            Log::Info("Sync with server result: {0}", result);
            // Who only ever minimises the game gets each day's reward, too, when he comes to the menu.
            if (!result || !Profile().userSessionData->IsTimeForAReward()) return;
            Profile().userSessionData->LeaveRewardForLater();
            StartAnnouncementsManager::Instance().isDue = true;
        });
    }
}

// Whose computer has slept, or who has long been in other windows, comes back as if he had minimised the game: a new day may have
// begun, and he may have played on elsewhere.
void GameAppManager::OnAppFocus(bool focused) {
    constexpr double kLong = 600;   // seconds
    hasFocus = focused;
    if (!focused || (Clock::UtcNow() - lastSeen).TotalSeconds() < kLong) return;
    World::RunAppPause(true);   // editors keep what is being drawn, too
    World::RunAppPause(false);
}

void GameAppManager::OnAppQuit() {
    Log::Info("----- OnApplicationQuit --------------------------");
    LocalStorage::Instance().DeleteKey(PAUSE_KEY);
    SaveAll();
}

}   // namespace korvanta
