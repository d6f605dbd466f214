/*
 * Opens the help screen on the page that suits the kind of match, keeps the caller's callback
 * while the screen is up and runs it once the screen has been taken down.
 */
#include "game/app/how_to_play_screen.h"

#include "engine/scene/value_types.h"
#include "game/match/flow/start_match_info.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

void HowToPlayScreen::Describe(Fields<HowToPlayScreen>& f) {
    f("actionGameplayPage", &HowToPlayScreen::actionGameplayPage).Required();
    f("shootoutsPage", &HowToPlayScreen::shootoutsPage).Required();
    f("passesPage", &HowToPlayScreen::passesPage).Required();
    f.Operation("CloseScreen", &HowToPlayScreen::CloseScreen);
}

void HowToPlayScreen::ShowForMatch(CloseScreenCallback onClose) {
    auto* gui = NorlUIManager::Instance()->ActivateGUI({.name = GUIName});
    auto* screen = gui ? gui->Owner().Get<HowToPlayScreen>() : nullptr;
    // Without a screen the callback runs at once, so a caller that waits for the help to close
    // goes on all the same.
    if (!screen) return onClose();
    switch (StartMatchInfo::gameModeType) {
        case MatchModeType::ShooterPenaltyChallenge:
        case MatchModeType::KickToTargets: return screen->ShowShootoutsPage(std::move(onClose));
        case MatchModeType::KickBalls: return screen->ShowPassesPage(std::move(onClose));
        default: return screen->ShowActionGamePage(std::move(onClose));
    }
}

void HowToPlayScreen::Show(Object& page, CloseScreenCallback onClose) {
    closeCb = std::move(onClose);
    for (const auto& one : {actionGameplayPage, shootoutsPage, passesPage}) one->SetActive(one == &page);
}

void HowToPlayScreen::CloseScreen() {
    // The callback leaves the member before it runs, so one that opens this screen again can store
    // a new closeCb without losing it here.
    const auto onClose = std::exchange(closeCb, {});
    NorlUIManager::Instance()->DeactivateGUI(GUIName);
    onClose();
}

}   // namespace korvanta
