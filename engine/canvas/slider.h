#pragma once
#include "engine/canvas/selectable.h"

namespace engine {

// A value set by dragging a knob from the left to the right.
class Slider final : public Selectable, public DragHandler {
public:
    static void Describe(Fields<Slider>& f);
    void OnEnable() override;

    float Value() const { return value; }
    void SetValue(float newValue);   // also raises the event, when something changes
    void SetQuietly(float newValue);
    Event<float> onValueChanged;

    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override { Follow(event); }

    float minimum = 0, maximum = 1;
    bool wholeNumbers = false;
    Ref<Rect> knob;   // its anchors follow the value across its parent
    Ref<Rect> fill;   // so does the fill's right edge

private:
    void Follow(const PointerEvent& event);
    void ShowValue();
    float value = 0;
};

// How far something has come.
class ProgressBar final : public Component {
public:
    static void Describe(Fields<ProgressBar>& f);
    void OnEnable() override;
    void OnFrame() override;

    float Value() const { return value; }
    void SetValue(float newValue) { value = newValue; }   // 0..1; the bar moves there
    void ShowAtOnce();

    Ref<Image> fill;
    bool lowIsBad = false;   // then it warns below a half, and more below a fifth

private:
    void Show(float share);
    Vec2 Room() const;
    float value = 0, shown = 0, from = 0, aim = 0, clock = 1;
    Vec2 room{0};   // of the fill, as it was last shown
};

}   // namespace engine
