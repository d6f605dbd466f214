/*
 * Turns taps and drags into touch signals, a step for each call of Frame. A press goes through
 * Drag, which puts the finger down at once; Frame must then be called regularly to move it on and
 * finally lift it. Find picks the control, and a tap goes to the middle of its rectangle.
 */
#include "tests/champion/finger.h"

#include "engine/canvas/canvas.h"
#include "engine/canvas/rect.h"
#include "engine/canvas/scroll_view.h"
#include "engine/input/input.h"

namespace korvanta {

bool IsShown(std::string_view screen) { return Ask(&NorlUIManager::IsActive, screen); }

void Finger::Touch(bool down, Vec2 place) {
    // Lifting a finger that is not down sends nothing, so Drag can lift first whether or not a
    // press was under way.
    if (!down && !isDown) return;
    isDown = down;
    at = place;
    Input::Feed({.kind = Input::Signal::Kind::Touch, .code = kIndex, .down = down, .position = place, .value = 1});
}

void Finger::Lift() {
    Touch(false, at);
    frame = -1;
}

void Finger::Frame() {
    if (!IsBusy()) return;
    // With 3 frames, three calls move the finger to 1/3, 2/3 and all of the way, and the fourth
    // lifts it. With 0 frames the first call lifts, before the division below.
    if (++frame > frames) return Lift();
    Touch(true, Lerp(from, to, static_cast<float>(frame) / static_cast<float>(frames)));
}

void Finger::Drag(Vec2 begin, Vec2 end, int lasts) {
    Lift();
    from = begin, to = end;
    frame = 0, frames = lasts;
    ++presses;
    Touch(true, from);
}

void Finger::TapAt(Vec2 pixels, int lasts) { Drag(pixels, pixels, lasts); }

bool Finger::Reveal(const Object& thing) {
    const auto* list = thing.GetAbove<ScrollView>();
    if (!list) return false;
    const Rect& view = list->viewport ? *list->viewport : *list->Owner().Get<Rect>();
    const Canvas& canvas = *Canvas::Above(view.Owner());
    const Vec2 place = PlaceOf(thing), middle = canvas.LocalToScreen(view.Local().Center(), view);
    const Vec2 size = view.Local().Size() * 0.42f;   // what is cut off cannot be pressed
    Vec2 way = middle - place;
    if (!list->horizontal) way.x = 0;
    if (!list->vertical) way.y = 0;
    // In sight, but true while the list still glides, so that the caller waits for it to rest
    // before tapping.
    if (std::abs(way.x) < size.x && std::abs(way.y) < size.y) return glm::length(list->Velocity()) > 1;   // a touch would only stop it
    // One drag covers at most 1.6 * 0.42, about two thirds of the view, centred on its middle.
    // What lies farther away takes several calls.
    way = glm::clamp(way, -size * 1.6f, size * 1.6f);
    Drag(middle - way / 2.0f, middle + way / 2.0f, 20);
    return true;
}

bool Finger::Tap(const Selectable* one) {
    if (one) TapAt(PlaceOf(one->Owner()));
    return one;
}

bool Finger::Tap(std::string_view screen, std::string_view button) { return Tap(Find(screen, button)); }

Vec2 Finger::PlaceOf(const Object& object) {
    const Rect& rect = *object.Get<Rect>();
    return Canvas::Above(object)->LocalToScreen(rect.Local().Center(), rect);
}

Selectable* Finger::Find(std::string_view screen, std::string_view button) {
    return Find(screen, [button](const Selectable& one) { return one.Owner().Name() == button; });
}

Selectable* Finger::Find(std::string_view screen, const std::function<bool(const Selectable&)>& test) {
    for (Selectable* one : PartsOf<Selectable>(screen))
        if (one->IsRunning() && test(*one) && one->IsInteractable() && one->IsReachable()) return one;
    return nullptr;
}

}   // namespace korvanta
