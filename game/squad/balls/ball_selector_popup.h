#pragma once
#include <vector>

#include "engine/canvas/image.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

// Which of the club's balls shall it be? One is seen at a time; nothing changes before it is confirmed.
class BallSelectorPopup final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "BallSelectorPopUp";
    static void Describe(Fields<BallSelectorPopup>& f);
    void OnDisable() override;

    void OnPrevious() { Turn(-1); }
    void OnNext() { Turn(1); }
    void OnConfirm();
    void Close();

    Ref<NorlUIMeshText> ballNameText, ballCountText;
    Ref<NorlUIButton> previousButton, nextButton;
    Ref<RawImage> view;

protected:
    void InitCommon() override;

private:
    void Turn(int step);
    void UpdateBall();

    std::vector<int> userBalls;
    int currentIndex = 0;
};

}   // namespace korvanta
