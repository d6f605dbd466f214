#pragma once
#include <string>

#include "game/ui/popups/norl_ui_msg_box.h"

namespace korvanta {

enum class VersionPopupType { Expired = 0, Warning = 1, Unavailable = 2 };

// This version of the game is old, or its servers rest.
class VersionNotificationPopup final : public NorlUIMsgBox {
public:
    static constexpr const char* POPUP_NAME = "VersionNotificationPopup";
    static void Describe(Fields<VersionNotificationPopup>& f);

    void SetLayout(VersionPopupType popupType);
    void OpenStorePage();
    void OnClose() { Close(MsgBoxResult::Yes); }
    void QuitGame();

    std::string iOSURL, AndroidURL;   // the game's page in each store
};

}   // namespace korvanta
