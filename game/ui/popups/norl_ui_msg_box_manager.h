#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/ui/popups/norl_ui_msg_box.h"

namespace korvanta {

// A popup that somebody wants to see:
//   ShowPopup({.name = "ConfirmPopup", .title = title, .text = question, .onClose = {this, &Menu::OnExit}});
struct PopupRequest {
    std::string name;
    std::optional<std::string> title = {}, text = {};   // none leaves the popup's own
    std::shared_ptr<Sprite> icon = nullptr;
    OnMsgBoxCloseHandler onClose = {};
    std::shared_ptr<NorlUIMsgBoxParameters> parameters = nullptr;   // of the popup's own kind; title, text and icon go into them
    bool deactivateBackGUIs = true;
};

// The open popups, one above the other. What lies behind one takes no input until it closes.
class NorlUIMsgBoxManager final : public Component {
public:
    void OnCreate() override;
    void OnEnable() override;
    static NorlUIMsgBoxManager* Instance();   // may be null

    NorlUIMsgBox* ShowPopup(const PopupRequest& request);   // null, after an Error to onClose, when it cannot be shown

    NorlUIMsgBox* CurrentPopup() const { return popupsStack.empty() ? nullptr : popupsStack.back().Get(); }
    std::string CurrentPopupName() const { return CurrentPopup() ? CurrentPopup()->Owner().Name() : std::string(); }
    bool IsShowing(std::string_view popupType) const { return GetShowingPopup(popupType) != nullptr; }
    NorlUIMsgBox* GetShowingPopup(std::string_view popupType) const;

    void OnPopupClose(NorlUIMsgBox& popup, MsgBoxResult result);   // closes it at once, without its way out
    void DeactivateBackGUIs();
    void ReactivateBackGUIs();

    // For the GUI manager: a popup that was hidden or destroyed by others leaves the stack.
    void Leave(NorlUIMsgBox& popup);
    bool IsSwitchedOff(const NorlUI& gui) const;   // has no input only because of a popup

private:
    struct SwitchedOff {
        Ref<NorlUIMsgBox> by;
        std::vector<Ref<NorlUI>> guis;
    };
    std::vector<std::string> validPopupsIds;
    std::vector<Ref<NorlUIMsgBox>> popupsStack;   // the last is on top
    std::vector<SwitchedOff> deactivatedCheckEventsStack;
    static inline Ref<NorlUIMsgBoxManager> instance;
};

}   // namespace korvanta
