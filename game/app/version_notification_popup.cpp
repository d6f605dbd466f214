#include "game/app/version_notification_popup.h"

#include "engine/device/open_address.h"
#include "engine/device/platform.h"
#include "engine/loop/loop.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

void VersionNotificationPopup::Describe(Fields<VersionNotificationPopup>& f) {
    f.Base<NorlUIMsgBox>();
    f("iOSURL", &VersionNotificationPopup::iOSURL);
    f("AndroidURL", &VersionNotificationPopup::AndroidURL);
    f.Operation("OpenStorePage", &VersionNotificationPopup::OpenStorePage);
    f.Operation("OnClose", &VersionNotificationPopup::OnClose);
    f.Operation("QuitGame", &VersionNotificationPopup::QuitGame);
}

void VersionNotificationPopup::SetLayout(VersionPopupType popupType) {
    const auto show = [this](const char* titleId, const char* title, const char* textId, const char* text, const char* layout) {
        auto& texts = NorlUILocalization::Instance();
        if (Title) Title->SetTags({texts.GetText("VersionNotification", titleId, title)});
        if (TextField) TextField->SetTags({texts.GetText("VersionNotification", textId, text)});
        if (auto* arrangement = Owner().Get<NorlUILayout>()) arrangement->LoadFromLayout(layout);
    };
    switch (popupType) {
        case VersionPopupType::Expired:
            show("TitleExpired", "NEW VERSION AVAILABLE", "PleaseUpdate",
                 "An update to the latest version is required. Press the update button to open the Korvanta store page in order to perform "
                 "the game update.",
                 "Expired");
            break;
        case VersionPopupType::Warning:
            show("TitleExpired", "NEW VERSION AVAILABLE", "HintUpdate",
                 "There is a new version of the game available to download. It's recommended to update it.", "Warning");
            break;
        case VersionPopupType::Unavailable:
            show("Unavailable", "Game temporary unavailable", "UnavailableDesc",
                 "We are making some improvements and tweaks on the game server. Please, come back in a few minutes.", "Unavailable");
            break;
    }
}

void VersionNotificationPopup::OpenStorePage() {
    if (AudioManager::IsAvailable()) AudioManager::Instance()->PlaySound(SndId::UiClick);
    OpenAddress(Platform::Current().kind == PlatformKind::IPhone ? iOSURL : AndroidURL);
}

void VersionNotificationPopup::QuitGame() { Quit(); }

}   // namespace korvanta
