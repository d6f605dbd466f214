/*
 * Fills a message box about the game's version or availability in one of three forms, and carries
 * out what its buttons ask. SetLayout picks the title, the text and a named arrangement for the
 * given case. The operations registered in Describe open the store page, close the box or quit the
 * game.
 */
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
    // Each part is optional: where the title, the text field or the layout is missing, the others
    // are still set.
    const auto show = [this](TextId title, TextId text, const char* layout) {
        if (Title) Title->SetTags({Text(title)});
        if (TextField) TextField->SetTags({Text(text)});
        if (auto* arrangement = Owner().Get<NorlUILayout>()) arrangement->LoadFromLayout(layout);
    };
    switch (popupType) {
        case VersionPopupType::Expired:
            return show({"VersionNotification", "TitleExpired"}, {"VersionNotification", "PleaseUpdate"}, "Expired");
        case VersionPopupType::Warning:
            // Shares its title with the expired case; only the text and the arrangement differ.
            return show({"VersionNotification", "TitleExpired"}, {"VersionNotification", "HintUpdate"}, "Warning");
        case VersionPopupType::Unavailable:
            return show({"VersionNotification", "Unavailable"}, {"VersionNotification", "UnavailableDesc"}, "Unavailable");
    }
}

void VersionNotificationPopup::OpenStorePage() {
    PlaySound(SndId::UiClick);
    // Any platform kind other than IPhone gets the Android address.
    OpenAddress(Platform::Current().kind == PlatformKind::IPhone ? iOSURL : AndroidURL);
}

void VersionNotificationPopup::QuitGame() { Quit(); }

}   // namespace korvanta
