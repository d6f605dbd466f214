#pragma once
#include <vector>

#include "engine/canvas/canvas.h"

namespace engine {

struct PointerEvent {
    int pointer = 0;              // 0 mouse or first finger, 1 the second
    bool isTouch = false;         // a finger: there is none before and after it
    Vec2 position{0}, delta{0};   // pixels from the bottom left
    Vec2 pressedAt{0};
    Ref<Object> pressed;   // what the press found
    Ref<Object> over;      // the topmost thing under the pointer now
    Ref<Object> dragged;
    bool isDragging = false;   // moved far enough since the press to drag something; then there is no click
    bool mayClick = true;      // not when the press has done something else already: stopped what moved, or been held
    float scroll = 0;
    Ref<Canvas> canvas;   // that `over` stands on, or `pressed` while it is held
};

// What a component may implement to hear of pointers. A press, click or drag goes to the nearest handler upwards
// from what was hit; enter and exit to all of them. They may end their own object or load a scene.
// clang-format off
struct PointerDownHandler { virtual void OnPointerDown(PointerEvent&) = 0; virtual ~PointerDownHandler() = default; };
// To whom the press went; also when somebody else begins to drag.
struct PointerUpHandler { virtual void OnPointerUp(PointerEvent&) = 0; virtual ~PointerUpHandler() = default; };
struct PointerClickHandler { virtual void OnPointerClick(PointerEvent&) = 0; virtual ~PointerClickHandler() = default; };
struct PointerEnterHandler { virtual void OnPointerEnter(PointerEvent&) = 0; virtual ~PointerEnterHandler() = default; };
struct PointerExitHandler { virtual void OnPointerExit(PointerEvent&) = 0; virtual ~PointerExitHandler() = default; };
// clang-format on
// A drag goes to the nearest that takes it: a strip that lies in a list may leave its way up and down to the list.
struct DragHandler {
    virtual void OnDragMayBegin(PointerEvent&) {}                        // at the press, to all upwards
    virtual bool TakesDrag(const PointerEvent&) const { return true; }   // once the pointer has moved far enough from `pressedAt`
    virtual void OnDragBegin(PointerEvent&) {}
    virtual void OnDrag(PointerEvent&) = 0;
    virtual void OnDragEnd(PointerEvent&) {}
    virtual ~DragHandler() = default;
};
// clang-format off
struct DropHandler { virtual void OnDrop(PointerEvent&) = 0; virtual ~DropHandler() = default; };
struct ScrollHandler { virtual void OnScroll(PointerEvent&) = 0; virtual ~ScrollHandler() = default; };
struct SubmitHandler { virtual void OnSubmit() = 0; virtual ~SubmitHandler() = default; };   // Enter or the gamepad's button
// clang-format on
struct SelectHandler {
    virtual void OnSelect() = 0;
    virtual void OnDeselect() = 0;
    virtual bool KeepsKeys() const { return false; }   // arrows then do not lead to the next thing
    virtual ~SelectHandler() = default;
};

// Turns input into pointer events, once a frame before all hooks.
class Pointers {
public:
    static void Run();
    static void Reset();   // as if nobody had ever touched anything

    // Front to back over all canvases, honouring masks, groups and every graphic's own filter.
    static std::vector<Graphic*> HitsAt(Vec2 pixels);

    static Object* Selected();   // takes keys and submits
    static void Select(Object* object);
    static bool SelectsByKeys();   // the selection was last moved by arrows or a gamepad: it should be seen
    static const PointerEvent& State(int pointer = 0);
    static float IdleSeconds();               // since the player last did something
    static inline float dragThreshold = 10;   // in canvas units

    static inline bool enabled = true;   // off: no events at all
    // Arrows, Enter and a gamepad move the selection and press buttons. Whoever has another use for them says so in each frame,
    // for the next one: they play a match, or what they would choose first is still to come.
    static inline bool restsKeys = false;
};

}   // namespace engine
