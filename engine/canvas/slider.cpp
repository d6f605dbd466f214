/*
 * Turns a pointer's place on a track into a value, and a value into anchors. In Slider, presses
 * and drags go through Follow to SetValue, which limits and shows the value and then tells of a
 * change. ProgressBar takes a new value without showing it; OnFrame notices that it differs from
 * the aim and glides there from what is shown.
 */
#include "engine/canvas/slider.h"

#include "engine/base/clock.h"
#include "engine/scene/value_types.h"

namespace engine {

void Slider::Describe(Fields<Slider>& f) {
    f.Base<Selectable>();
    f("minimum", &Slider::minimum);
    f("maximum", &Slider::maximum);
    f("wholeNumbers", &Slider::wholeNumbers);
    f("value", &Slider::value, &Slider::ShowValue);
    f("onValueChanged", &Slider::onValueChanged);
    f("knob", &Slider::knob);
    f("fill", &Slider::fill);
    f.Operation("SetValue", &Slider::SetValue);
}

void Slider::OnEnable() {
    Selectable::OnEnable();
    SetQuietly(value);
    ShowValue();
}

void Slider::SetQuietly(float newValue) {
    value = Clamp(wholeNumbers ? RoundHalfEven(newValue) : newValue, minimum, maximum);
    ShowValue();
}

void Slider::SetValue(float newValue) {
    const float before = value;
    SetQuietly(newValue);
    // Compared after the limits, so dragging on beyond an end raises nothing.
    if (value != before) onValueChanged(value);
}

void Slider::ShowValue() {
    const float share = InverseLerp(minimum, maximum, value);
    if (knob) {
        knob->SetAnchor({{share, 0.5f}, {share, 0.5f}});
        knob->SetPivot(Vec2(0.5f));
    }
    if (fill) fill->SetAnchor({{0, 0}, {share, 1}});
}

void Slider::OnPointerDown(PointerEvent& event) {
    Selectable::OnPointerDown(event);
    Follow(event);
}

void Slider::Follow(const PointerEvent& event) {
    // The knob's anchors are shares of its parent, so the pointer is measured on that same rect.
    const Rect* track = knob ? knob->ParentRect() : Owner().Get<Rect>();
    if (!IsInteractable() || !track || !event.canvas) return;
    const Area area = track->Local();
    const float across = event.canvas->ScreenToLocal(event.position, *track).x;
    // On a track from -100 to 100, a pointer at 50 gives a share of 0.75, and so 7.5 in a range of
    // 0 to 10.
    SetValue(Lerp(minimum, maximum, InverseLerp(area.x, area.Right(), across)));
}

void ProgressBar::Describe(Fields<ProgressBar>& f) {
    f("value", &ProgressBar::value);
    f("fill", &ProgressBar::fill).Required();
    f("lowIsBad", &ProgressBar::lowIsBad);
}

void ProgressBar::OnEnable() { ShowAtOnce(); }

void ProgressBar::ShowAtOnce() {
    aim = value;
    clock = 1;
    Show(value);
}

void ProgressBar::OnFrame() {
    if (aim != value) from = shown, aim = value, clock = 0;
    if (clock >= 1) {
        if (Room() != room) Show(shown);   // the screen has changed, or a layout around it
        return;
    }
    clock = std::min(1.0f, clock + Clock::UnscaledDelta() / FindMeasure("bar", 0.4f));
    // Fast first, then slower: after half the time, 1 - 0.5 * 0.5 = 0.75 of the way is done.
    Show(Lerp(from, aim, 1 - (1 - clock) * (1 - clock)));
}

Vec2 ProgressBar::Room() const {
    const Rect* trough = fill ? fill->GetRect().ParentRect() : nullptr;
    return trough ? trough->Size() : Vec2(0);
}

void ProgressBar::Show(float share) {
    shown = Clamp01(share);
    if (!fill) return;
    Rect& rect = fill->GetRect();
    rect.SetAnchor({{0, 0}, {shown, 1}});
    // Its round ends need their room even where next to nothing is done.
    room = Room();
    // In a trough of 200 by 20, a share of 0.05 is 10 wide; the offset adds 10, so the fill is as
    // wide as it is high.
    rect.SetOffsets(Vec2(0), {std::max(0.0f, room.y - room.x * shown), 0});
    // That least width would still show at zero, so the fill is switched off there.
    fill->Owner().SetActive(shown > 0);
    if (lowIsBad) fill->SetColor(ParseColor(shown < 0.2f ? "bad" : shown < 0.5f ? "warn" : "good").value_or(fill->GetColor()));
}

}   // namespace engine
