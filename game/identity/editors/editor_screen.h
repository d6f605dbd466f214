#pragma once
#include <vector>

#include "engine/canvas/input_field.h"
#include "game/ui/back_key.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

// The club's name, crest, ball and kit: to change the first, and the way to the others.
class EditorScreen final : public NorlUIScreen, public BackKeyTarget {
public:
    static constexpr const char* GUIName = "EditorsMenu";
    static void Describe(Fields<EditorScreen>& f);
    void OnFrame() override;

    bool OnBackKey() override;
    void SelectInputField();   // so that whatever he types takes the place of the name
    void ToggleAllButtons(bool value);

    Ref<Object> teamNameArea, editEmblemArea, editBallArea, editKitArea;   // for lessons to point at

protected:
    void InitCommon() override;
    void OnAboutToBeHidden() override;

private:
    void OnInputEndEdit(const std::string& value);
    void OnCloseButtonClick();
    void Dress();   // the player who stands there, in the kit of today

    Ref<InputField> nameField;
    Ref<NorlUIButton> closeButton;
    std::vector<Ref<NorlUIButton>> changeButtons;
    Ref<RawImage> figure, ball;
    Ref<Image> kit;
    int frameCounter = 0;
};

}   // namespace korvanta
