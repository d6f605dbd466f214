/*
 * Gives scripts the commands that bring up screens, popups, dialogs, languages and steps of the
 * screen flow. Each function gets the words after the command, checks their number first, where it
 * takes any, and then acts through the manager in charge. What cannot be done is answered with a
 * text that says why, and a manager that is missing or busy often with kLater. AddScreenCommands
 * ties the functions to their names.
 */
#include "game/app/version_notification_popup.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/profile_sections.h"
#include "game/data/login/progress_choice.h"
#include "game/data/login/user_data_manager.h"
#include "game/tools/overlays/text_debug.h"
#include "game/tools/scripts/subjects.h"
#include "game/ui/flow/norl_ui_transition_manager.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

static std::string Show(const Words& words) {
    if (words.size() != 1) return "show takes the name of a screen";
    auto* screens = NorlUIManager::IfAny();
    if (!screens) return kLater;
    return screens->ActivateGUI({.name = words[0]}) ? "" : "there is no screen " + words[0];
}

static std::string Hide(const Words& words) {
    if (words.size() != 1 || !NorlUIManager::IsReady()) return "hide takes the name of a screen";
    NorlUIManager::Instance()->DeactivateGUI(words[0]);
    return "";
}

static std::string Popup(const Words& words) {
    if (words.empty() || words.size() > 3) return "popup takes the name of a popup, a text and a title";
    auto* popups = NorlUIMsgBoxManager::Instance();
    if (!popups) return kLater;
    // Words left out become nullopt and not an empty text. The text comes before the title, so
    // "popup ConfirmPopup Leave" sets a text and no title.
    const auto word = [&words](std::size_t i) { return i < words.size() ? std::optional(words[i]) : std::nullopt; };
    if (popups->IsShowing(words[0])) return kLater;   // on its way out
    return popups->ShowPopup({.name = words[0], .title = word(2), .text = word(1)}) ? "" : "it cannot be shown";
}

static std::string ShowVersion(const Words& words) {
    const auto type = NameAt<VersionPopupType>(words, 0);
    if (!type) return "version takes Expired, Warning or Unavailable";
    auto* popups = NorlUIMsgBoxManager::Instance();
    if (!popups || popups->IsShowing(VersionNotificationPopup::POPUP_NAME)) return kLater;
    // The cast gives null both when nothing was shown and when the popup is of another class, so
    // one answer serves for both.
    auto* notice = dynamic_cast<VersionNotificationPopup*>(popups->ShowPopup({.name = VersionNotificationPopup::POPUP_NAME}));
    if (notice) notice->SetLayout(*type);
    return notice ? "" : "it cannot be shown";
}

static std::string ShowConflict(const Words&) {
    const auto saved = ProfileSections::ReadFromLocal();
    // A conflict needs two sides: a complete game on the disk and a loaded one in play.
    if (!saved.IsComplete() || !UserDataManager::Instance().UserDataInfo()) return "nobody plays yet: wait MainMenu";
    ProgressChoice::Ask(saved, {});
    return "";
}

static std::string Flow(const Words& words) {
    if (words.size() != 1) return "flow takes the name of a transition";
    auto* flow = Ask(&NorlUIManager::TransitionManager);
    // A running transition has to end first, because the next check depends on the state the flow
    // is in.
    if (!flow || flow->IsExecutingTransition()) return kLater;
    // Transitions are looked up from the current state, so a name that works on one screen may be
    // refused on another.
    if (!flow->HasTransition(flow->CurrentState(), words[0])) return "there is no such transition from " + flow->CurrentState();
    flow->ExecuteTransition({.name = words[0]});
    return "";
}

static std::string Speak(const Words& words) {
    if (words.size() != 1) return "dialog takes the id of its first line";
    auto* dialogs = DialogManager::IfAny();
    if (!dialogs) return kLater;
    if (!dialogs->FinishLoading()) {
        // A scene opened by itself has no start-up that reads the tables.
        DialogsMasterList::Instance().ReadMasterList(nullptr, true, {});
        // Posted only after the tables have been read. There is no return here: the dialog starts
        // in the same call, without asking FinishLoading again.
        Post(EvnMasterListReadFinished{});
    }
    dialogs->StartDialog(words[0]);
    // Whether the id was known is judged by a dialog being active afterwards.
    return dialogs->HasActiveDialog() ? "" : "there is no dialog " + words[0];
}

static std::string SwitchLanguage(const Words& words) {
    if (words.size() != 1) return "language takes a code";
    NorlUILocalization::Instance().SetCurrentLanguage(words[0]);
    // Reads the language back, since a code that was not taken shows only by the difference.
    return NorlUILocalization::Instance().GetCurrentLanguage() == words[0] ? "" : "the game does not speak " + words[0];
}

static std::string ShowOrigins(const Words&) {
    SwitchTextOrigins();
    return "";
}

void AddScreenCommands() {
    AddScriptCommand("show", Once, Show);
    AddScriptCommand("hide", Once, Hide);
    AddScriptCommand("popup", Once, Popup);
    AddScriptCommand("version", Waits, ShowVersion);
    AddScriptCommand("conflict", Once, ShowConflict);
    AddScriptCommand("flow", Waits, Flow);
    AddScriptCommand("dialog", Waits, Speak);
    AddScriptCommand("language", Once, SwitchLanguage);
    AddScriptCommand("origins", Once, ShowOrigins);
}

}   // namespace korvanta
