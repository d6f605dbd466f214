#pragma once
#include "engine/base/maths.h"
#include "game/core/singleton.h"

namespace korvanta {

// Shoot, pass and dribble under the thumb. They mean something else while the side defends.
class VirtualButtons final : public SceneSingleton<VirtualButtons> {
public:
    static void Describe(Fields<VirtualButtons>& f);

    void Show();   // where the human plays by buttons
    void Hide();
    void EnableButtons();
    void DisableButtons();
    bool IsOverButtonArea() const;   // the pointer
};

// Lets the computer play for the human, up to three times as fast.
class AutoPlayUI final : public SceneSingleton<AutoPlayUI> {
public:
    static void Describe(Fields<AutoPlayUI>& f);

    void Show();
    void Hide();
    void ActivateAndShow();
    void DeactivateAndHide();
};

// The stick under the finger of whoever drags to run.
class GamepadUI final : public SceneSingleton<GamepadUI> {
public:
    static void Describe(Fields<GamepadUI>& f);

    void ShowAtScreenPos(Vec2 pos);
    void StartAnimAt(Vec2 pos, Vec2 deltaPos);   // shows how
    void Hide();
    void SetColorNormal();
    void SetColorSprint();
};

}   // namespace korvanta
