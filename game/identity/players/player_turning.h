#pragma once
#include "engine/canvas/pointer.h"
#include "engine/scene/component.h"
#include "game/core/engine.h"

// How the players on menus' stages are turned.
namespace korvanta {

// Follows a drag sideways: a degree for each pixel.
class PlayerInfoRotator final : public Component {
public:
    static void Describe(Fields<PlayerInfoRotator>& f);
    void OnFrame() override;

    void ResetRotation();   // faces the camera
    void EnableRotation() { rotationEnabled = true; }
    void DisableRotation() { rotationEnabled = false; }

private:
    float mouseStartX = 0, startRotYAngle = 0;
    bool rotationEnabled = false;
};

// On the picture of the stage: dragging over it turns the player.
class PlayerUIPointerHandler final : public Component,
                                     public PointerDownHandler,
                                     public PointerEnterHandler,
                                     public PointerUpHandler,
                                     public PointerExitHandler {
public:
    static void Describe(Fields<PlayerUIPointerHandler>& f);
    void OnPointerDown(PointerEvent&) override;
    void OnPointerEnter(PointerEvent&) override;
    void OnPointerUp(PointerEvent&) override;
    void OnPointerExit(PointerEvent&) override;
};

// Gives the turns that a movement makes about the upright axis to the parent, and drops those that would tilt it.
class PlayerRaiseRotation final : public Component {
public:
    static void Describe(Fields<PlayerRaiseRotation>& f);
    void OnLateFrame() override;
};

}   // namespace korvanta
