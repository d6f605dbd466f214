/*
 * Lets scripts drive the screens: each handler checks its words, hands them to a manager and
 * answers with a string. The empty string means it was done, kLater that the manager is missing or
 * busy, and other text tells what was wrong. The handlers keep no state between calls, so one that
 * answered kLater can be called again with the same words. AddUIScriptCommands ties them to the
 * words that scripts write, so it has to run before a script uses one.
 */
#include "game/ui/script_commands.h"

#include "engine/loop/loop.h"
#include "engine/loop/script.h"
#include "game/app/version_notification_popup.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/profile_sections.h"
#include "game/data/login/progress_choice.h"
#include "game/data/login/user_data_manager.h"
#include "game/ui/flow/norl_ui_transition_manager.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

using Words = std::vector<std::string>;

static std::string Show(const Words& words) {
    if (words.size() != 1) return "show takes the name of a screen";
    // Instance() is used only once the manager is ready. Until then nothing can be said about the
    // name, hence kLater and not an error.
    if (!NorlUIManager::IsReady()) return kLater;
    return NorlUIManager::Instance()->ActivateGUI({.name = words[0]}) ? "" : "there is no screen " + words[0];
}

static std::string Hide(const Words& words) {
    if (words.size() != 1 || !NorlUIManager::IsReady()) return "hide takes the name of a screen";
    // Nothing is asked back from DeactivateGUI, so the answer is empty whatever the name was.
    NorlUIManager::Instance()->DeactivateGUI(words[0]);
    return "";
}

static std::string Popup(const Words& words) {
    if (words.empty() || words.size() > 3) return "popup takes the name of a popup, a text and a title";
    NorlUIMsgBoxManager* popups = NorlUIMsgBoxManager::Instance();
    if (!popups) return kLater;
    // Words that were left out become nullopt, not empty strings. With a name and a text alone,
    // word(1) holds the text and word(2), the title, is nullopt.
    const auto word = [&words](std::size_t i) { return i < words.size() ? std::optional(words[i]) : std::nullopt; };
    if (popups->IsShowing(words[0])) return kLater;   // on its way out
    return popups->ShowPopup({.name = words[0], .title = word(2), .text = word(1)}) ? "" : "it cannot be shown";
}

// What the servers may say at the start: the game is old, or they rest
static std::string ShowVersion(const Words& words) {
    // The order must be that of VersionPopupType, because a place in this list is cast to it
    // below: Warning stands at 1 and becomes the value 1.
    static const std::vector<std::string> kinds{"Expired", "Warning", "Unavailable"};
    // A wrong number of words also ends at kinds.end(), so one test answers both mistakes.
    const auto kind = words.size() == 1 ? std::ranges::find(kinds, words[0]) : kinds.end();
    if (kind == kinds.end()) return "version takes Expired, Warning or Unavailable";
    NorlUIMsgBoxManager* popups = NorlUIMsgBoxManager::Instance();
    if (!popups || popups->IsShowing(VersionNotificationPopup::POPUP_NAME)) return kLater;
    // The cast gives null when nothing was shown as well as when the popup is of another class;
    // both end in the same answer.
    auto* notice = dynamic_cast<VersionNotificationPopup*>(popups->ShowPopup({.name = VersionNotificationPopup::POPUP_NAME}));
    if (notice) notice->SetLayout(static_cast<VersionPopupType>(kind - kinds.begin()));
    return notice ? "" : "it cannot be shown";
}

// As if the club as it was saved last lay on the servers, and had gone on here
static std::string ShowConflict(const Words&) {
    const auto saved = ProfileSections::ReadFromLocal();
    auto& user = UserDataManager::Instance();
    // Ask needs both sides: complete saved sections and the data of a running player. If either is
    // missing it is not called.
    if (!saved.IsComplete() || !user.UserDataInfo()) return "nobody plays yet: wait MainMenu";
    ProgressChoice::Ask(saved, {.info = user.UserDataInfo(), .teamPlayers = user.UserDataTeamPlayers()}, {});
    return "";
}

static std::string Flow(const Words& words) {
    if (words.size() != 1) return "flow takes the name of a transition";
    // Stays null while the UI manager is not ready, so that the next line has a single test for
    // both managers.
    NorlUITransitionManager* flow = NorlUIManager::IsReady() ? NorlUIManager::Instance()->TransitionManager() : nullptr;
    if (!flow || flow->IsExecutingTransition()) return kLater;
    // Transitions are looked up from the current state, so the same name can be right on one
    // screen and unknown on another. A running transition was ruled out above, so the state is the
    // one this transition starts from.
    if (!flow->HasTransition(flow->CurrentState(), words[0])) return "there is no such transition from " + flow->CurrentState();
    flow->ExecuteTransition({.name = words[0]});
    return "";
}

static std::string Speak(const Words& words) {
    if (words.size() != 1) return "dialog takes the id of its first line";
    if (!DialogManager::IsReady()) return kLater;
    if (!DialogManager::Instance()->FinishLoading()) {
        // A scene opened by itself has no start-up that reads the tables.
        DialogsMasterList::Instance().ReadMasterList(nullptr, true, {});
        Post(EvnMasterListReadFinished{});
    }
    DialogManager::Instance()->StartDialog(words[0]);
    // StartDialog's own result is not used; whether a dialog is active afterwards decides the
    // answer.
    return DialogManager::Instance()->HasActiveDialog() ? "" : "there is no dialog " + words[0];
}

static std::string SwitchLanguage(const Words& words) {
    if (words.size() != 1) return "language takes a code";
    NorlUILocalization::Instance().SetCurrentLanguage(words[0]);
    // SetCurrentLanguage returns nothing and keeps the old language when it does not know the
    // code, so comparing afterwards is how a failure is noticed. Asking for the language already
    // in use succeeds.
    return NorlUILocalization::Instance().GetCurrentLanguage() == words[0] ? "" : "the game does not speak " + words[0];
}

// The handlers get the words after the command itself: "dialog dialog1_1" reaches Speak with one
// word, dialog1_1.
void AddUIScriptCommands() {
    AddScriptCommand("show", ScriptCommandKind::Once, Show);
    AddScriptCommand("hide", ScriptCommandKind::Once, Hide);
    AddScriptCommand("popup", ScriptCommandKind::Once, Popup);
    AddScriptCommand("version", ScriptCommandKind::Waits, ShowVersion);
    AddScriptCommand("conflict", ScriptCommandKind::Once, ShowConflict);
    AddScriptCommand("flow", ScriptCommandKind::Waits, Flow);
    AddScriptCommand("dialog", ScriptCommandKind::Waits, Speak);
    AddScriptCommand("language", ScriptCommandKind::Once, SwitchLanguage);
}

}   // namespace korvanta
