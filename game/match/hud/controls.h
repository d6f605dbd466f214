#pragma once
#include <memory>

#include "engine/canvas/image.h"
#include "game/core/singleton.h"
#include "game/match/vocabulary.h"
#include "game/ui/screen_helpers.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

// Beside a button: tells when a thumb comes down and when it leaves, however much it moves meanwhile.
class HoldButton final : public Component, public PointerDownHandler, public PointerUpHandler, public DragHandler {
public:
    static void Describe(Fields<HoldButton>& f);
    void OnPointerDown(PointerEvent&) override { onPress(); }
    void OnPointerUp(PointerEvent&) override { onRelease(); }
    void OnDrag(PointerEvent&) override {}

    Event<> onPress, onRelease;
};

// Shoot, pass and dribble under the thumb. They mean something else while the side defends, takes a set piece or keeps goal.
class VirtualButtons final : public SceneSingleton<VirtualButtons> {
public:
    static void Describe(Fields<VirtualButtons>& f);
    void OnStart() override;
    void OnFrame() override;

    void Show();   // as long as the match wants them, they are seen where the human plays by buttons
    void Hide();
    void EnableButtons();
    void DisableButtons();
    void Refresh();   // somebody else plays now
    bool IsShown() const { return buttons && buttons->Owner().IsActive(); }
    static bool AreShown() { return IsReady() && Instance()->IsShown(); }
    bool IsOverButtonArea(Vec2 pixels) const;   // a thumb that misses a button there does not steer

    void OnButtonPassDown();
    void OnButtonPassUp();
    void OnButtonShootDown();
    void OnButtonShootUp();
    void OnButtonDribbleDown();

    Ref<Rect> buttons;
    Ref<NorlUIMeshText> shootButtonLabel, passButtonLabel, dribbleButtonLabel;
    Ref<Image> shootIcon, passIcon;
    Ref<Object> shootButton, passButton, dribbleButton;
    std::shared_ptr<Sprite> shootSprite, tackleSprite, saveSprite, passSprite, switchSprite;

private:
    enum class Duty { Attack, Defend, ThrowIn, FreeKick, Shoot, Save };
    static Duty FindDuty();
    void ShowMeaning();

    bool isWanted = true, buttonsEnabled = true;
    Duty duty = Duty::Attack;
};

// The stick under the finger of whoever drags to run.
class GamepadUI final : public SceneSingleton<GamepadUI> {
public:
    static constexpr float GamepadBkgDiv2 = 140.8f;   // units of the picture: who pulls further sprints
    static constexpr float MaxDistance = 100;         // of the knob from the middle, in such units

    static void Describe(Fields<GamepadUI>& f);
    static constexpr auto frameOrder = FrameOrder::Hud;
    void OnStart() override { Hide(); }
    void OnFrame() override;

    void ShowAtScreenPos(Vec2 pos);
    void StartAnimAt(Vec2 pos, Vec2 deltaPos);   // shows how
    void Hide();
    void SetColorNormal();
    void SetColorSprint();

    Ref<Rect> background, stick;
    Ref<Image> ring;
    Ref<Object> hand1, hand2;   // touching, and drawing
    Ref<Object> dots;           // the way that it draws: upwards
    Ref<NoInputArea> noInputArea;

private:
    enum class State { None = 0, CheckInput = 1, Tap = 2, Move = 3, Stay = 4 };
    void Enter(State next);
    void FollowThumb();
    void ShowHow();
    void Place();

    Vec2 tapDownPos{0}, mousePos{0}, deltaPos{0};   // pixels
    State state = State::None;
    float accumTime = 0;
};

// Lets the computer play for the human, up to three times as fast.
class AutoPlayUI final : public SceneSingleton<AutoPlayUI> {
public:
    enum class AutoPlayStates { OFF = 0, SPEED_1 = 1, SPEED_2 = 2, SPEED_3 = 3 };

    static void Describe(Fields<AutoPlayUI>& f);
    void OnStart() override;

    void Show();
    void Hide();
    void ActivateAndShow();
    void DeactivateAndHide();
    void ChangeState(AutoPlayStates newState);
    void OnPlayButtonDown();   // the next speed, and back
    static bool IsOn();        // the computer plays for the human
    bool IsOverButton(Vec2 pixels) const;

    Ref<Object> autoPlayButton, playButtonImageGO, autoPlayLabelGO;
    Ref<NorlUIMeshText> autoText, speedText;

private:
    AutoPlayStates currentState = AutoPlayStates::OFF;
};

// Moves on to the next way to steer, and remembers it.
class SwitchInputTypeButton final : public Component {
public:
    static void Describe(Fields<SwitchInputTypeButton>& f);
    void OnStart() override;

    void SetInputType(InputType it);
    void SwitchInput();

    Ref<Image> icon;
    std::shared_ptr<Sprite> handSprite, buttonsSprite, gamepadSprite;
    Ref<NorlUIMeshText> inputText;
    Ref<NorlUIButton> button;

private:
    InputType inputType = InputType::Swipes;
};

}   // namespace korvanta
