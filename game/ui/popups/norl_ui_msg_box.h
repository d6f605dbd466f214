#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/base/event.h"
#include "engine/canvas/button.h"
#include "engine/canvas/image.h"
#include "game/core/engine.h"
#include "game/ui/flow/norl_ui_transition.h"
#include "game/ui/norl_ui_screen.h"

namespace korvanta {

class NorlUIMeshText;
class NorlUIMsgBox;

enum class MsgBoxResult { Yes, No, Cancel, Error };
using OnMsgBoxCloseHandler = Callback<NorlUIMsgBox*, MsgBoxResult>;   // no popup and Error when it could not be shown

// What every popup gets. The manager fills these fields from its own arguments.
class NorlUIMsgBoxParameters : public NorlUIScreenParameters {
public:
    std::optional<std::string> text, title;   // none leaves the popup's own
    std::shared_ptr<Sprite> icon;
};

// A popup, beside its NorlUI. Closes by its buttons or by Close().
class NorlUIMsgBox : public Component {
public:
    static void Describe(Fields<NorlUIMsgBox>& f);
    void OnCreate() override;

    Ref<NorlUIMeshText> Title, TitleShadow, TextField;
    Ref<Image> Icon;
    Ref<Button> OkButton, CancelButton, CloseButton;
    Ref<Object> inset;                                    // between text and buttons; without anything in it, it takes no room
    Ref<Graphic> blocker;                                 // over the whole screen, shown only while no other popup lies above
    Event<NorlUIMsgBox*, MsgBoxResult> PopupCloseEvent;   // once: those added since it was shown are dropped afterwards

    void Close(MsgBoxResult result, bool skipTransition = false);
    void SetOkText(const std::string& text) { SetLabel(okText, text); }
    void SetCancelText(const std::string& text) { SetLabel(cancelText, text); }
    void SetCloseText(const std::string& text) { SetLabel(closeText, text); }
    void ShowBlocker() { SwitchBlocker(true); }
    void HideBlocker() { SwitchBlocker(false); }
    void OnClickOk();
    void OnClickCancel();
    void OnClickClose() { Close(MsgBoxResult::No); }

    NorlUITransition* MainTransition() const { return mainTransition.Get(); }
    bool IsClosing() const { return closing; }
    void ForgetListeners() { PopupCloseEvent = ownCloseHandlers; }   // they asked about this showing, not about the next
    bool HasGone() const {
        return closing && mainTransition && mainTransition->CurrentState == NorlUITransition::States::Hide;
    }                                                      // and answers next
    bool ClosesInOrder() const { return closesInOrder; }   // it was on top when it began to go
    korvanta::NorlUI* NorlUI() const { return norlUI.Get(); }

protected:
    virtual void OnAwake() {}
    virtual void OnMsgBoxInit(const std::shared_ptr<NorlUIMsgBoxParameters>& parameters) { (void)parameters; }   // may be null
    virtual void OnMsgBoxRefresh() {}

private:
    void OnNorlUIInitInternal(korvanta::NorlUI& g, const NorlUIParameters& parameters);
    void OnNorlUIRefreshInternal(korvanta::NorlUI&) { OnMsgBoxRefresh(); }
    void OnMainTransitionEnd(const NorlUIOnTransitionEndEvent& evt);
    void CloseInternal();
    void DispatchCloseEvent();
    void SetLabel(const Ref<NorlUIMeshText>& label, const std::string& text);
    void SwitchBlocker(bool on);

    Ref<korvanta::NorlUI> norlUI;
    Ref<NorlUIMeshText> okText, cancelText, closeText;
    Ref<NorlUITransition> mainTransition;
    Event<NorlUIMsgBox*, MsgBoxResult> ownCloseHandlers;   // of the popup itself: these stay
    MsgBoxResult popupResult = MsgBoxResult::Cancel;
    bool closing = false, closesInOrder = false;
};

// A popup that always gets parameters of its own kind.
template <class T> class NorlUIMsgBoxWithParameters : public NorlUIMsgBox {
protected:
    virtual void OnNorlUIInit(const std::shared_ptr<T>& parameters) { (void)parameters; }
    virtual void OnNorlUIRefresh() {}
    void OnMsgBoxInit(const std::shared_ptr<NorlUIMsgBoxParameters>& parameters) override { OnNorlUIInit(TakeParameters<T>(parameters)); }
    void OnMsgBoxRefresh() override { OnNorlUIRefresh(); }
};

}   // namespace korvanta
