#include "game/tools/makers/player_editor_popup_manager.h"

#include "engine/base/clock.h"
#include "engine/scene/value_types.h"

namespace korvanta {

void PlayerEditorPopupManager::Describe(Fields<PlayerEditorPopupManager>& f) {
    using M = PlayerEditorPopupManager;
    f("editorMenu", &M::editorMenu).Required(), f("popupColorPicker", &M::popupColorPicker).Required();
    f("popupPlayerList", &M::popupPlayerList).Required(), f("popupPlayerEditor", &M::popupPlayerEditor).Required();
    f("popupLoading", &M::popupLoading).Required(), f("popupSkinColorPicker", &M::popupSkinColorPicker).Required();
    f("popupHairColorPicker", &M::popupHairColorPicker).Required(), f("popupEyeColorPicker", &M::popupEyeColorPicker).Required();
    f("notice", &M::notice).Required();
}

void PlayerEditorPopupManager::OnStart() {
    popupColorPicker->Hide(), popupPlayerList->Hide(), popupPlayerEditor->Hide(), popupLoading->Hide();
    popupSkinColorPicker->Hide(), popupHairColorPicker->Hide(), popupEyeColorPicker->Hide();
}

void PlayerEditorPopupManager::Say(const std::string& text) {
    notice->SetText(text);
    noticeSeconds = 5;
}

void PlayerEditorPopupManager::OnFrame() {
    if (noticeSeconds > 0 && (noticeSeconds -= Clock::Delta()) <= 0) notice->SetText("");
}

}   // namespace korvanta
