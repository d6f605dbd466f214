#pragma once
#include <string>

#include "engine/canvas/label.h"
#include "game/core/singleton.h"
#include "game/tools/makers/color_pickers.h"
#include "game/tools/makers/player_editor.h"
#include "game/tools/makers/player_editor_menu.h"
#include "game/tools/makers/popup_loading.h"
#include "game/tools/makers/popup_player_list.h"

namespace korvanta {

// Has all screens of the players' editor, which begins with its menu.
class PlayerEditorPopupManager final : public SceneSingleton<PlayerEditorPopupManager> {
public:
    static void Describe(Fields<PlayerEditorPopupManager>& f);
    void OnStart() override;
    void OnFrame() override;

    // What came of it, for five seconds below whatever is shown.
    void Say(const std::string& text);

    PlayerEditorMenu& EditorMenu() const { return *editorMenu; }
    PopupColorPicker& ColorPicker() const { return *popupColorPicker; }
    PopupPlayerList& PlayerList() const { return *popupPlayerList; }
    korvanta::PlayerEditor& PlayerEditor() const { return *popupPlayerEditor; }
    PopupLoading& Loading() const { return *popupLoading; }
    PopupSkinColorPicker& SkinColorPicker() const { return *popupSkinColorPicker; }
    PopupHairColorPicker& HairColorPicker() const { return *popupHairColorPicker; }
    PopupEyeColorPicker& EyeColorPicker() const { return *popupEyeColorPicker; }

private:
    Ref<PlayerEditorMenu> editorMenu;
    Ref<PopupColorPicker> popupColorPicker;
    Ref<PopupPlayerList> popupPlayerList;
    Ref<korvanta::PlayerEditor> popupPlayerEditor;
    Ref<PopupLoading> popupLoading;
    Ref<PopupSkinColorPicker> popupSkinColorPicker;
    Ref<PopupHairColorPicker> popupHairColorPicker;
    Ref<PopupEyeColorPicker> popupEyeColorPicker;
    Ref<Label> notice;
    float noticeSeconds = 0;   // left
};

}   // namespace korvanta
