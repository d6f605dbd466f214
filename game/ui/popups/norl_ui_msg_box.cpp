/*
 * Runs one popup from its setup to its close. OnCreate hooks it to its NorlUI, its buttons and its
 * transition; an init then fills in the texts and makes it ready to be closed. The buttons lead to
 * Close, which stores the result and goes to CloseInternal, either at once or when the outro has
 * ended. DispatchCloseEvent then reports to the manager first and to the listeners last.
 */
#include "game/ui/popups/norl_ui_msg_box.h"

#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/ui/popups/dialog_msg_box.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

void NorlUIMsgBox::Describe(Fields<NorlUIMsgBox>& f) {
    f("Title", &NorlUIMsgBox::Title);
    f("TitleShadow", &NorlUIMsgBox::TitleShadow);
    f("TextField", &NorlUIMsgBox::TextField);
    f("Icon", &NorlUIMsgBox::Icon);
    f("OkButton", &NorlUIMsgBox::OkButton);
    f("CancelButton", &NorlUIMsgBox::CancelButton);
    f("CloseButton", &NorlUIMsgBox::CloseButton);
    f("inset", &NorlUIMsgBox::inset);
    f("blocker", &NorlUIMsgBox::blocker);
}

void NorlUIMsgBox::OnCreate() {
    norlUI = Owner().Get<korvanta::NorlUI>();
    if (norlUI) {
        norlUI->InitEvent.Add(this, &NorlUIMsgBox::OnNorlUIInitInternal);
        norlUI->RefreshEvent.Add(this, &NorlUIMsgBox::OnNorlUIRefreshInternal);
    }
    const auto bind = [this](const Ref<Button>& button, void (NorlUIMsgBox::*onClick)(), Ref<NorlUIMeshText>& label) {
        if (!button) return;
        button->onClick.Add(this, onClick);
        label = button->Owner().GetBelow<NorlUIMeshText>(true);
    };
    bind(OkButton, &NorlUIMsgBox::OnClickOk, okText);
    bind(CancelButton, &NorlUIMsgBox::OnClickCancel, cancelText);
    bind(CloseButton, &NorlUIMsgBox::OnClickClose, closeText);
    if (inset && inset->Children().empty()) inset->SetActive(false);
    mainTransition = Owner().Get<NorlUITransition>();
    if (mainTransition) mainTransition->TransitionEndEvent.Add(this, &NorlUIMsgBox::OnMainTransitionEnd);
    if (blocker && !blocker->raycastTarget) Log::Error("Blocker doesn't have raycastTarget enabled!! {0}", blocker->ToText());
    OnAwake();
    // Copied after OnAwake, so handlers that a derived popup adds there outlive ForgetListeners.
    ownCloseHandlers = PopupCloseEvent;
}

void NorlUIMsgBox::OnNorlUIInitInternal(korvanta::NorlUI&, const NorlUIParameters& parameters) {
    closing = closesInOrder = false;   // others may have hidden it on its way out
    // Null when there are no parameters or they are of another kind. Only the second is logged,
    // and OnMsgBoxInit gets the null in both cases.
    const auto own = std::dynamic_pointer_cast<NorlUIMsgBoxParameters>(parameters);
    if (own) {
        if (own->text) SetLabel(TextField, *own->text);
        if (own->title) SetLabel(Title, *own->title), SetLabel(TitleShadow, *own->title);
        if (own->icon && Icon) Icon->SetSprite(own->icon);
    } else if (const NorlUIScreenParameters* other = parameters.get()) {
        Log::Error("Received parameters are not of the correct kind, expected NorlUIMsgBoxParameters but got {0}",
                   PlainName(typeid(*other)));
    }
    OnMsgBoxInit(own);
}

void NorlUIMsgBox::SetLabel(const Ref<NorlUIMeshText>& label, const std::string& text) {
    if (label) label->SetTags({text});
}

void NorlUIMsgBox::SwitchBlocker(bool on) {
    if (blocker) blocker->SetEnabled(on);
}

// --- closing ---

void NorlUIMsgBox::OnClickOk() {
    PlaySound(SndId::UiClick);
    Close(MsgBoxResult::Yes);
}

void NorlUIMsgBox::OnClickCancel() {
    PlaySound(SndId::UiClick);
    Close(MsgBoxResult::Cancel);
}

void NorlUIMsgBox::Close(MsgBoxResult result, bool skipTransition) {
    // During the outro a second click is ignored and the first result stands. With skipTransition
    // the call goes through and its result replaces the first.
    if (closing && !skipTransition) return;
    const auto* manager = NorlUIMsgBoxManager::Instance();
    const NorlUIMsgBox* top = manager ? manager->CurrentPopup() : this;
    // Somebody who speaks above it, as in a lesson, is in nobody's way.
    if (!closing) closesInOrder = top == this || dynamic_cast<const DialogMsgBoxBase*>(top);
    closing = true;
    popupResult = result;
    // One that has to stay open does not play its way out.
    if (!skipTransition && closesInOrder && mainTransition && mainTransition->Enabled && mainTransition->ExecOutro)
        mainTransition->StartOutroTransition();
    else CloseInternal();
}

void NorlUIMsgBox::OnMainTransitionEnd(const NorlUIOnTransitionEndEvent&) {
    // A transition that ends while no Close is pending leaves the popup open.
    if (closing) CloseInternal();
}

void NorlUIMsgBox::CloseInternal() {
    // The next showing may bring no icon and must not inherit this one.
    if (Icon) Icon->SetSprite(nullptr);
    DispatchCloseEvent();
}

void NorlUIMsgBox::DispatchCloseEvent() {
    // Copied and cleared before anybody is called: a listener that shows this popup again adds to
    // a fresh list, and the new handler does not hear the present close.
    const auto listeners = PopupCloseEvent;
    ForgetListeners();
    auto* manager = NorlUIMsgBoxManager::Instance();
    if (manager) manager->OnPopupClose(*this, popupResult);
    // Still on the stack means that the manager refused. Closing without closesInOrder is the mark
    // by which Leave takes the popup down once it is on top.
    closing = manager && manager->GetShowingPopup(Owner().Name()) == this;   // below another one: it waits for that to go
    closesInOrder = false;
    listeners(this, popupResult);
}

}   // namespace korvanta
