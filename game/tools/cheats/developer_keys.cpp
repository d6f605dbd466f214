/*
 * Ties keys in the main menu to developers' deeds, and backs out of developers' screens.
 * MainMenuScreen::CheckCheatsKeys walks the table kShortcuts and runs the first entry whose key is
 * down; the entries start matches or a lesson, or change the profile's currencies, drinks and
 * level. Cheats::CloseMenu works apart from the table and tells its caller whether it found
 * something to close.
 */
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/input/input.h"
#include "game/app/main_menu_screen.h"
#include "game/app/scene_loader.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/core/cheats.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/user_data_manager.h"
#include "game/progress/user_level.h"
#include "game/store/energy_drinks.h"
#include "game/store/topbar/top_bar_screen.h"
#include "game/store/wallet.h"
#include "game/tools/cheats/match_cheats.h"
#include "game/tools/cheats/test_loaders.h"
#include "game/ui/norl_ui_manager.h"

// What the developers' mode does at a key.
namespace korvanta {

namespace {

void Play(MatchModeType mode) { SceneLoader::Instance().LoadMatchScene(mode); }
// Who plays, the event says.
void PlayInEvent(MatchModeType mode) {
    // There may be no manager, or no open event. Either way no scene is loaded and the log says
    // why.
    const auto* events = EventChallengeManager::IfAny();
    if (events && events->currentOpenedEvent) Play(mode);
    else Log::Info("No event is open");
}

struct Shortcut {
    Key key;
    void (*action)(MainMenuScreen& menu);
};

// The actions are plain function pointers, so a lambda here can't capture; it works with the menu
// it is given and with globals. Order counts if two keys go down together: F stands before W and
// wins.
constexpr Shortcut kShortcuts[] = {
    {Key::F, [](MainMenuScreen&) { Play(MatchModeType::TutorialFinalMatch); }},
    {Key::W,
     [](MainMenuScreen&) {
         Log::Info("LoadMatchScene Classic7vs7");
         PlayInEvent(MatchModeType::Classic7vs7);
     }},
    {Key::E, [](MainMenuScreen&) { PlayInEvent(MatchModeType::GoalkeeperPenaltyChallenge); }},
    {Key::R, [](MainMenuScreen&) { PlayInEvent(MatchModeType::ShooterPenaltyChallenge); }},
    {Key::T, [](MainMenuScreen&) { Play(MatchModeType::TutorialAction); }},
    {Key::N,
     [](MainMenuScreen&) {
         auto& lessons = *TutorialManager::Instance();
         lessons.InitUITutorials();
         lessons.PrepareTutorial(TutorialType::UI_BOOSTER_PACK);
         lessons.StartTutorial();
     }},
    {Key::X, [](MainMenuScreen&) { ChangeHardCurrency(Profile(), Random::Range(1, 20)); }},
    {Key::Z, [](MainMenuScreen&) { ChangeSoftCurrency(Profile(), Random::Range(1, 20)); }},
    {Key::C,
     [](MainMenuScreen& menu) {
         ChangeEnergyDrinkAmount(Profile(), 1, true);
         Post(EvnShowFlyingObjects{.flyingObjectType = FlyingObjectTypes::ENERGY_DRINK}, &menu);
     }},
    {Key::V, [](MainMenuScreen&) { ChangeEnergyDrinkAmount(Profile(), -1, true); }},
    {Key::Digit8, [](MainMenuScreen&) { AddXpToLevelUp(Profile()); }},
    {Key::Digit9, [](MainMenuScreen&) { AddXP(Profile(), 45); }},
    {Key::Digit0,
     [](MainMenuScreen&) {
         ResetLevel(Profile());
         // The top bar may not be open, and then there is no display to reset.
         if (auto* bar = NorlUIManager::Instance()->GetActiveGUIComponent<TopBarScreen>(TopBarScreen::GUIName)) bar->ResetLevelInfo();
     }},
};

}   // namespace

void MainMenuScreen::CheckCheatsKeys() {
    if (!NorlUIManager::Instance()->IsActive(GUIName) || playButton->Owner().IsVeiled()) return;
    for (const Shortcut& one : kShortcuts)
        if (Cheats::KeyDown(one.key)) return one.action(*this);
}

// Closes at most one thing per call, in this order: the viewer, the match menu, then a screen
// whose name starts with CHEATS_, the HUD excepted.
bool Cheats::CloseMenu() {
    if (auto* viewer = FindComponent<InGameMenu>()) {
        viewer->ReturnToMainMenu();
        return true;
    }
    if (CheatMenu::IsReady() && CheatMenu::Instance()->panel->IsActive()) {
        // OnClose is used instead of just hiding the panel, because it also sets the clock going
        // again.
        CheatMenu::Instance()->OnClose();
        return true;
    }
    auto* ui = NorlUIManager::Instance();
    for (const auto& [name, gui] : ui->GetActiveGUIs()) {
        if (!name.starts_with("CHEATS_") || name == "CHEATS_HUD" || !ui->IsActive(name)) continue;
        ui->DeactivateGUI(name);
        // Leaving at once matters, since the deactivation may change the list that this loop
        // walks.
        return true;
    }
    return false;
}

}   // namespace korvanta
