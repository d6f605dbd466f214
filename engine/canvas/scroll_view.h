#pragma once
#include "engine/canvas/pointer.h"

namespace engine {

// Moves a content that is larger than its view: dragged, thrown, by wheel and by code. Beyond its ends the content
// gives way and springs back. Its rect is the view, unless another is named.
class ScrollView final : public Component, public DragHandler, public ScrollHandler {
public:
    static void Describe(Fields<ScrollView>& f);
    void OnLateFrame() override;
    void OnDisable() override;

    Ref<Rect> content;
    Ref<Rect> viewport;
    bool horizontal = false, vertical = true;
    float elasticity = 0.1f;   // seconds to spring back; 0: the content stops at its ends
    bool inertia = true;
    float slowdown = 0.135f;   // the share of its speed that it keeps each second
    float wheelStep = 80;
    Ref<Rect> thumb;   // shows which part is seen, along its parent

    // What a gamepad's right stick, and arrows that lead to nothing more, ask of whatever fills the screen in this frame, in
    // the wheel's notches. Lists follow by themselves, maps read it.
    static inline float notchesByKeys = 0;

    Vec2 Velocity() const { return velocity; }   // canvas units a second
    void SetVelocity(Vec2 value) { velocity = value; }
    void StopMovement() { velocity = Vec2(0); }

    Vec2 NormalizedPosition() const;   // 0..1 in each direction; 1 is the top
    void SetNormalizedPosition(Vec2 value);
    void Reveal(const Rect& part);         // moves at once, no further than needed
    bool IsNear(const Rect& part) const;   // nothing unseen is passed over on the way there
    bool ScrollBy(Vec2 by);                // moves the content as far as it goes; false: hardly at all
    bool Step(Vec2 direction) { return ScrollBy(-0.25f * direction * View().Size()); }
    Area OnScreen() const;                                          // its view, in pixels
    bool IsReachable() const;                                       // a finger in its middle would touch it
    static ScrollView* Around(const Object& part, bool vertical);   // the nearest that moves up and down, or to the sides
    Event<Vec2> onValueChanged;                                     // the normalised position, when the content has moved

    void OnDragMayBegin(PointerEvent& event) override;
    bool TakesDrag(const PointerEvent& event) const override;   // along its own way only
    void OnDragBegin(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnDragEnd(PointerEvent&) override { isDragged = false; }
    void OnScroll(PointerEvent& event) override;

private:
    const Rect& View() const;
    Vec2 WayTo(const Rect& part) const;
    bool Moves(int axis) const { return axis == 0 ? horizontal : vertical; }
    Area ContentInView() const;
    float Excess(const Area& shown, int axis) const;   // how far it must move to fill the view again
    void MoveContent(Vec2 by);
    void ShowThumb();

    Vec2 velocity{0}, dragged{0}, contentAtDrag{0};
    bool isDragged = false;
    Vec2 lastPlace{0}, lastTold{-1};
};

}   // namespace engine
