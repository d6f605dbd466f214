#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "game/ui/norl_ui_msg_box.h"

namespace korvanta {

// The open popups, one above the other. What lies behind one takes no input until it closes.
class NorlUIMsgBoxManager final : public Component {
public:
    void OnCreate() override;
    void OnEnable() override;
    static NorlUIMsgBoxManager* Instance();   // may be null

    // Null, after an Error to onClose, when it cannot be shown. Text, title and icon replace those in the parameters.
    NorlUIMsgBox* ShowPopup(const std::string& popupType) { return ShowPopup(popupType, {}, {}, nullptr, {}, nullptr, true); }
    NorlUIMsgBox* ShowPopup(const std::string& popupType, bool deactivateBackGUIs) {
        return ShowPopup(popupType, {}, {}, nullptr, {}, nullptr, deactivateBackGUIs);
    }
    NorlUIMsgBox* ShowPopup(const std::string& popupType, const std::shared_ptr<NorlUIMsgBoxParameters>& parameters) {
        return ShowPopup(popupType, {}, {}, nullptr, {}, parameters, true);
    }
    NorlUIMsgBox* ShowPopup(const std::string& popupType, const OnMsgBoxCloseHandler& onClose,
                            const std::shared_ptr<NorlUIMsgBoxParameters>& parameters = nullptr) {
        return ShowPopup(popupType, {}, {}, nullptr, onClose, parameters, true);
    }
    NorlUIMsgBox* ShowPopup(const std::string& popupType, const std::optional<std::string>& text, const std::optional<std::string>& title,
                            const std::shared_ptr<Sprite>& icon = nullptr, const OnMsgBoxCloseHandler& onClose = {},
                            std::shared_ptr<NorlUIMsgBoxParameters> parameters = nullptr, bool deactivateBackGUIs = true);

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
