#pragma once
#include <vector>

#include "engine/canvas/canvas.h"

namespace engine {

struct PointerEvent {
    int pointer = 0;                  // 0 mouse or first finger, 1 the second
    Vec2 position{0}, delta{0};       // pixels from the bottom left
    Vec2 pressedAt{0};
    Ref<Object> pressed;              // what the press found
    Ref<Object> over;                 // the topmost thing under the pointer now
    Ref<Object> dragged;
    bool isDragging = false;          // moved far enough since the press; then there is no click
    float scroll = 0;
    Ref<Canvas> canvas;
};

// What a component may implement to hear of pointers. A press, click or drag goes to the nearest handler upwards
// from what was hit.
struct PointerDownHandler { virtual void OnPointerDown(PointerEvent&) = 0; virtual ~PointerDownHandler() = default; };
struct PointerUpHandler { virtual void OnPointerUp(PointerEvent&) = 0; virtual ~PointerUpHandler() = default; };
struct PointerClickHandler { virtual void OnPointerClick(PointerEvent&) = 0; virtual ~PointerClickHandler() = default; };
struct PointerEnterHandler { virtual void OnPointerEnter(PointerEvent&) = 0; virtual ~PointerEnterHandler() = default; };
struct PointerExitHandler { virtual void OnPointerExit(PointerEvent&) = 0; virtual ~PointerExitHandler() = default; };
struct DragHandler {
    virtual void OnDragBegin(PointerEvent&) {}
    virtual void OnDrag(PointerEvent&) = 0;
    virtual void OnDragEnd(PointerEvent&) {}
    virtual ~DragHandler() = default;
};
struct DropHandler { virtual void OnDrop(PointerEvent&) = 0; virtual ~DropHandler() = default; };
struct ScrollHandler { virtual void OnScroll(PointerEvent&) = 0; virtual ~ScrollHandler() = default; };
struct SubmitHandler { virtual void OnSubmit() = 0; virtual ~SubmitHandler() = default; };   // Enter or the gamepad's button

// Turns input into pointer events, once a frame before all hooks.
class Pointers {
public:
    static void Run();

    // Front to back over all canvases, honouring masks, groups and every graphic's own filter.
    static std::vector<Graphic*> HitsAt(Vec2 pixels);
    static bool IsOverCanvas(int pointer = 0);

    static Object* Selected();                 // takes keys and submits
    static void Select(Object* object);
    static const PointerEvent& State(int pointer = 0);
    static inline float dragThreshold = 10;    // in canvas units

    static inline bool enabled = true;         // off: no events at all
};

}   // namespace engine
