#pragma once
#include <memory>

#include "engine/canvas/image.h"
#include "engine/canvas/pointer.h"

namespace engine {

// Something that players press or change, and how it looks normal, pressed and off.
class Selectable : public Component,
                   public PointerDownHandler,
                   public PointerUpHandler,
                   public PointerEnterHandler,
                   public PointerExitHandler,
                   public SelectHandler {
public:
    static void Describe(Fields<Selectable>& f);
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

    bool IsInteractable() const;   // as far as it and the canvas groups above say
    void SetInteractable(bool on) { interactable = on; }
    bool IsReachable() const;   // a finger on its middle would touch it

    // The nearest that can be reached in a direction; from nowhere, the first on the screen. May be null.
    static Selectable* FindNext(const Selectable* from, Vec2 direction);

    void OnPointerDown(PointerEvent&) override { isPressed = true; }
    void OnPointerUp(PointerEvent&) override { isPressed = false; }
    void OnPointerEnter(PointerEvent& event) override { isUnderPointer = true, isUnderMouse = !event.isTouch; }
    void OnPointerExit(PointerEvent&) override { isUnderPointer = isUnderMouse = false; }
    void OnSelect() override {}
    void OnDeselect() override {}

    bool interactable = true;

    // A block is pressed flat and gives up its edge when off. The sprites for that are named like the face's own with
    // "Pressed" and "Off" behind it.
    Ref<Image> face;
    Ref<Rect> content;   // goes down with the face
    float edge = 0;
    bool breathes = false;        // the screen's next step: it stirs when the player rests
    bool isFirstChoice = false;   // where arrows and gamepads begin; else at what breathes

private:
    enum class Look { Normal, Pressed, Off };
    void Show(Look look);
    void Move();
    void Stretch(float scale);
    const std::shared_ptr<Sprite>& FormOf(Look look);

    bool isPressed = false, isUnderPointer = false, isUnderMouse = false;
    Look look = Look::Normal;
    float drop = 0, dropFrom = 0, dropTime = 1;   // of face and content; the way there as a share of the time it takes
    float scale = 1;
    std::shared_ptr<Sprite> formsOf, pressedForm, offForm;
};

}   // namespace engine
