#include "game/data/login/progress_choice.h"

#include "engine/base/clock.h"
#include "engine/render/graphics.h"
#include "game/app/game_loader.h"
#include "game/app/intro_sign_manager.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/match/flow/match_manager.h"
#include "game/match/hud/hud_screen.h"
#include "game/ui/flow/norl_ui_transition_manager.h"
#include "game/ui/norl_ui_canvas.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_manager.h"
#include "game/ui/user_select_progress_screen.h"

namespace korvanta {

static Callback<UserProgressSelect> waiting;
static ProfileSections onServer;   // until it is shown
static double busyUntil = 0;

static bool stopsMatch = false;   // nobody plays on behind the question
static bool wasLeft = false;      // by somebody who was away, and finds his match paused

static void LetMatchGoOn() {
    if (std::exchange(stopsMatch, false)) Tell(&MatchManager::SetPause, false);
}

static void Answer(UserProgressSelect choice) {
    LetMatchGoOn();
    onServer = {};
    std::exchange(waiting, {})(choice);
}

// Packs, prizes, popups, help, videos and loading screens lie above all screens, and would above this one. They take what is
// touched in the middle.
static bool IsCovered(const NorlUIManager& ui) {
    const NorlUICanvas* canvas = ui.GetParentCanvas(ui.GetObjectBelowPointer(Graphics::ScreenSize() / 2.0f));
    return canvas && canvas->overlay;
}

static bool IsPlayerBusy(const NorlUIManager& ui) {
    const bool isTaught = Ask(&TutorialManager::GetState) == TutorialManagerStates::RUNNING_ON_UI || Ask(&IntroSignManager::IsActive);
    const bool readsResult = MatchManager::IsReady() && !ui.IsActive(HudScreen::GUIName);
    return isTaught || readsResult || Ask(&DialogManager::HasActiveDialog) || ui.TransitionManager()->IsExecutingTransition() ||
           IsCovered(ui);
}

// With the figures of this moment: much may have been won or bought while the question waited.
static void Show() {
    const ProfileSections remote = std::exchange(onServer, {});
    const ProfileSections& local = UserDataManager::Instance().Sections();
    auto* manager = NorlUIManager::Instance();
    NorlUI* gui = manager && local.IsComplete() ? manager->ActivateGUI({.name = UserSelectProgressScreen::GUIName}) : nullptr;
    auto* screen = gui ? gui->Owner().Get<UserSelectProgressScreen>() : nullptr;
    if (!screen) return Answer(UserProgressSelect::RequiresManualSelection);
    stopsMatch = MatchManager::IsReady() && !MatchManager::Instance()->IsPaused();
    if (stopsMatch) MatchManager::Instance()->SetPause(true);
    screen->cbHidden = [] { Answer(UserProgressSelect::RequiresManualSelection); };
    screen->SetUserDataRefs(*remote.info, *remote.teamPlayers, *local.info, *local.teamPlayers, [](UserProgressSelect choice) {
        Answer(choice);
        ProgressChoice::Close();
    });
}

void ProgressChoice::Ask(const ProfileSections& remote, Callback<UserProgressSelect> chosen) {
    Answer(UserProgressSelect::RequiresManualSelection);
    Close();
    waiting = std::move(chosen);
    onServer = remote;
    busyUntil = Clock::UnscaledNow();
    if (!GameLoader::Instance().Finished()) Show();   // the start waits for the answer
}

void ProgressChoice::ShowWhenFree() {
    constexpr double kRest = 0.3;   // seconds: one thing leads to another, and what fades in takes no touch at first
    if (wasLeft && !korvanta::Ask(&MatchManager::IsPaused)) {   // in the frame after the question's own pause
        wasLeft = false;
        Tell(&MatchManager::OnAppFocus, false);
    }
    if (!onServer.IsComplete()) return;
    if (IsPlayerBusy(*NorlUIManager::Instance())) busyUntil = Clock::UnscaledNow();
    else if (Clock::UnscaledNow() - busyUntil >= kRest) Show();
}

bool ProgressChoice::IsAsking() { return static_cast<bool>(waiting); }

void ProgressChoice::Close() {
    wasLeft |= stopsMatch;
    LetMatchGoOn();
    waiting = {};
    onServer = {};
    auto* manager = NorlUIManager::Instance();
    if (!manager) return;
    // It goes at the end of the frame, when the next question may wait already.
    if (auto* screen = manager->GetActiveGUIComponent<UserSelectProgressScreen>(UserSelectProgressScreen::GUIName)) screen->cbHidden = {};
    manager->DeactivateGUI(UserSelectProgressScreen::GUIName);
}

}   // namespace korvanta
