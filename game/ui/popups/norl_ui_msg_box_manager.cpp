/*
 * Keeps the open popups as a stack and controls the input of what lies behind them. ShowPopup
 * checks the name, switches off the active GUIs, has NorlUIManager bring up the popup and puts it
 * on the stack. A closing popup returns through OnPopupClose to Leave, which takes it off and
 * hands the input back. Entries of deactivatedCheckEventsStack remember which GUIs were switched
 * off together, so that the same ones can be switched on again.
 */
#include "game/ui/popups/norl_ui_msg_box_manager.h"

#include "game/ui/norl_ui_manager.h"

namespace korvanta {

void NorlUIMsgBoxManager::OnCreate() { instance = this; }

void NorlUIMsgBoxManager::OnEnable() {
    // Until this list is filled, ShowPopup rejects every name.
    if (validPopupsIds.empty())
        if (auto* manager = NorlUIManager::Instance()) validPopupsIds = manager->GetNorlUIPopupPrefabs();
}

NorlUIMsgBoxManager* NorlUIMsgBoxManager::Instance() {
    if (!instance) instance = FindComponent<NorlUIMsgBoxManager>();
    return instance.Get();
}

NorlUIMsgBox* NorlUIMsgBoxManager::GetShowingPopup(std::string_view popupType) const {
    for (const auto& popup : popupsStack)
        if (popup && popup->Owner().Name() == popupType) return popup.Get();
    return nullptr;
}

// --- opening ---

NorlUIMsgBox* NorlUIMsgBoxManager::ShowPopup(const PopupRequest& request) {
    const auto fail = [&request]() -> NorlUIMsgBox* {
        request.onClose(nullptr, MsgBoxResult::Error);
        return nullptr;
    };
    if (std::ranges::find(validPopupsIds, request.name) == validPopupsIds.end()) {
        Log::Error("Invalid popup id {0}", request.name);
        return fail();
    }
    if (IsShowing(request.name)) {
        Log::Error("Can't show the same popup more than once: {0}", request.name);
        return fail();
    }
    // Has to come before ActivateGUI, or the new popup could be among the GUIs that lose their
    // input.
    if (request.deactivateBackGUIs) DeactivateBackGUIs();
    // Noted before the popup is set up, since its init may open others. With one popup open, place
    // is 1; if the init opens another, the stack has 2, and this one still goes in at 1, below it.
    const std::size_t depth = deactivatedCheckEventsStack.size(), place = popupsStack.size();
    const auto parameters = request.parameters ? request.parameters : std::make_shared<NorlUIMsgBoxParameters>();
    // These overwrite what the caller's own parameters object held, even with nothing.
    parameters->text = request.text;
    parameters->title = request.title;
    parameters->icon = request.icon;
    NorlUI* gui =
        NorlUIManager::Instance()->ActivateGUI({.name = request.name, .parameters = parameters, .init = GUIRequest::Init::Always});
    NorlUIMsgBox* popup = gui ? gui->Owner().Get<NorlUIMsgBox>() : nullptr;
    if (!popup) {
        Log::Error("Missing NorlUIPopup component in {0}", request.name);
        // Without this the GUIs behind would stay without input for a popup that never came.
        if (request.deactivateBackGUIs) ReactivateBackGUIs();
        return fail();
    }
    // The setup may also have removed entries, so the index is checked before the entry gets its
    // owner.
    if (request.deactivateBackGUIs && depth <= deactivatedCheckEventsStack.size()) deactivatedCheckEventsStack[depth - 1].by = popup;
    if (request.onClose) popup->PopupCloseEvent.Add(request.onClose);
    // What it has opened itself while it was set up lies above it.
    const auto above = popupsStack.begin() + static_cast<std::ptrdiff_t>(std::min(place, popupsStack.size()));
    const bool isOnTop = above == popupsStack.end();
    // On top, the new popup takes the blocker over from the one below; slipped in underneath, it
    // has to give up its own.
    if (NorlUIMsgBox* below = isOnTop ? CurrentPopup() : popup) below->HideBlocker();
    popupsStack.insert(above, popup);
    if (isOnTop) popup->ShowBlocker();
    return popup;
}

void NorlUIMsgBoxManager::DeactivateBackGUIs() {
    SwitchedOff off;
    for (const auto& [name, gui] : NorlUIManager::Instance()->GetActiveGUIs()) {
        // GUIs that already take no input are left out, as they are not this popup's to switch on.
        // With A over a menu and B over A, A's entry holds the menu and B's holds only A.
        if (!gui || !gui->Active() || !gui->CheckEvents()) continue;
        gui->SetCheckEvents(false);
        off.guis.push_back(gui);
    }
    deactivatedCheckEventsStack.push_back(std::move(off));
}

void NorlUIMsgBoxManager::ReactivateBackGUIs() {
    if (deactivatedCheckEventsStack.empty()) return;
    const SwitchedOff off = std::move(deactivatedCheckEventsStack.back());
    deactivatedCheckEventsStack.pop_back();
    for (const auto& gui : off.guis)
        if (gui) gui->SetCheckEvents(true);
}

bool NorlUIMsgBoxManager::IsSwitchedOff(const NorlUI& gui) const {
    return std::ranges::any_of(deactivatedCheckEventsStack, [&gui](const SwitchedOff& off) {
        return std::ranges::find(off.guis, Ref<const NorlUI>(gui)) != off.guis.end();
    });
}

// --- closing ---

void NorlUIMsgBoxManager::OnPopupClose(NorlUIMsgBox& popup, MsgBoxResult) {
    // One that was on top when it began to close may finish, even if another has opened above it
    // since.
    if (CurrentPopup() != &popup && !popup.ClosesInOrder()) {
        if (popupsStack.empty()) Log::Error("Trying to close a popup but there isn't any popup stored in stack");
        else Log::Error("Closing popups out of order is not supported: {0} below {1}", popup.Owner().Name(), CurrentPopupName());
        return;
    }
    // Taken away while it was on its way out: another may have its name by now.
    if (std::ranges::find(popupsStack, Ref<NorlUIMsgBox>(popup)) == popupsStack.end()) return;
    NorlUIManager::Instance()->DeactivateGUI(popup.Owner().Name());
    Leave(popup);
}

void NorlUIMsgBoxManager::Leave(NorlUIMsgBox& popup) {
    const auto place = std::ranges::find(popupsStack, Ref<NorlUIMsgBox>(popup));
    // A second call for the same popup ends here and changes nothing.
    if (place == popupsStack.end()) return;
    // One whose outro has reached Hide still owes its listeners an answer. One taken away earlier
    // drops them unanswered.
    if (!popup.HasGone()) popup.ForgetListeners();
    const bool wasOnTop = std::next(place) == popupsStack.end();
    popupsStack.erase(place);
    if (wasOnTop) {
        ReactivateBackGUIs();
        NorlUIMsgBox* top = CurrentPopup();
        // Its listeners were told when it was closed under the other popup, so it is only taken
        // down now and gets no blocker.
        const bool wasClosedBelow = top && top->IsClosing() && !top->ClosesInOrder();
        if (wasClosedBelow) NorlUIManager::Instance()->DeactivateGUI(top->Owner().Name());   // it may have no button to go by
        else if (top) top->ShowBlocker();
        return;
    }
    // What it switched off stays off as long as the next popup above it is there.
    auto& stack = deactivatedCheckEventsStack;
    const auto own = std::ranges::find(stack, Ref<NorlUIMsgBox>(popup), &SwitchedOff::by);
    if (own == stack.end()) return;
    if (std::next(own) == stack.end()) return ReactivateBackGUIs();   // what lies above it has switched nothing off
    // If A leaves from under B, the menu that A had switched off moves into B's entry and gets its
    // input back when that entry is undone.
    auto& above = std::next(own)->guis;
    above.insert(above.end(), own->guis.begin(), own->guis.end());
    stack.erase(own);
}

}   // namespace korvanta
