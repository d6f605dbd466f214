#include "game/data/login/progress_choice.h"

#include "game/match/flow/match_manager.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/user_select_progress_screen.h"

namespace korvanta {

static Callback<UserProgressSelect> waiting;

static bool stopsMatch = false;   // nobody plays on behind the question

static void Answer(UserProgressSelect choice) {
    if (std::exchange(stopsMatch, false)) Tell(&MatchManager::SetPause, false);
    std::exchange(waiting, {})(choice);
}

void ProgressChoice::Ask(const ProfileSections& remote, const ProfileSections& local, Callback<UserProgressSelect> chosen) {
    Answer(UserProgressSelect::RequiresManualSelection);
    auto* manager = NorlUIManager::Instance();
    NorlUI* gui = manager ? manager->ActivateGUI({.name = UserSelectProgressScreen::GUIName}) : nullptr;
    auto* screen = gui ? gui->Owner().Get<UserSelectProgressScreen>() : nullptr;
    if (!screen) return chosen(UserProgressSelect::RequiresManualSelection);
    waiting = std::move(chosen);
    stopsMatch = MatchManager::IsReady() && !MatchManager::Instance()->IsPaused();
    if (stopsMatch) MatchManager::Instance()->SetPause(true);
    screen->cbHidden = [] { Answer(UserProgressSelect::RequiresManualSelection); };
    screen->SetUserDataRefs(*remote.info, *remote.teamPlayers, *local.info, *local.teamPlayers, [](UserProgressSelect choice) {
        Answer(choice);
        Close();
    });
}

bool ProgressChoice::IsAsking() { return static_cast<bool>(waiting); }

void ProgressChoice::Close() {
    waiting = {};
    if (auto* manager = NorlUIManager::Instance()) manager->DeactivateGUI(UserSelectProgressScreen::GUIName);
}

}   // namespace korvanta
