/*
 * Turns the frame's input into calls on components. Run brings the layout up to date, hands
 * touches or else the mouse to Follow, and then lets keys act on the selection. Follow finds the
 * graphic in front, tells of exits and enters, and takes a pointer through Press, DragWith and
 * Release. All state lies in one Memory that lasts from frame to frame. A handler may end objects
 * or change the selection while it is being told, so targets are held as Ref and tested again
 * after a call.
 */
#include "engine/canvas/pointer.h"

#include "engine/base/clock.h"
#include "engine/canvas/graphic.h"
#include "engine/canvas/gui.h"
#include "engine/canvas/scroll_view.h"
#include "engine/canvas/selectable.h"
#include "engine/canvas/slider.h"
#include "engine/input/input.h"
#include "engine/render/graphics.h"
#include "engine/scene/world.h"

namespace engine {

namespace {

// One pointer through its life: what it does now, and who has heard of it.
struct Finger {
    // Handlers get this very event by reference, so what one of them changes, such as mayClick, is
    // seen by later ones and lasts until the next press.
    PointerEvent event;
    // −1 also marks a place that is free for a new touch, see FingerOf.
    int touch = -1;   // the finger on the screen, −1 for the mouse
    bool isHeld = false;
    // Found at the press, each by its own search upwards, so they may be three different objects.
    // Release clears them.
    Ref<Object> presser, clicker, dragger;
    std::vector<Ref<Object>> entered;   // innermost first
};

// What the device says of one pointer in this frame.
struct Sample {
    // A short tap can have down and up in the same frame; Follow then presses and releases in one
    // call.
    Vec2 position{0};
    bool down = false, held = false, up = false;
};

struct Memory {
    // The first one serves the mouse as well. A touch that finds no free place is ignored.
    std::array<Finger, 10> fingers;   // also of a palm that rests on the glass
    std::vector<Graphic*> hits;       // kept for its memory
    // Scratch list of UpdateEntered, filled completely before the first exit is told.
    std::vector<Ref<Object>> leaving;
    bool hasMouse = false;
    // Where the pointer was at the end of the last Run; a difference counts as movement.
    Vec2 mouse{0};
    Ref<Object> selected;
    bool selectsByKeys = false;
    double lastAction = 0;
    Vec2 direction{0};   // of the arrow that is held down
    // In unscaled time. Until then a held arrow makes no further step; infinity holds it back
    // until its direction changes.
    double nextStep = 0;
};

// Not deleted, so it can still be used while other statics are torn down. Reset assigns into the
// same instance, so references to it stay valid.
Memory& TheMemory() {
    static auto* const memory = new Memory;
    return *memory;
}

// Components that are not ready do not count, here as in Tell; otherwise the search would stop at
// an object where nobody answers.
template <class Handler> bool Hears(const Object& object) {
    const auto& components = object.Components();
    return std::any_of(components.begin(), components.end(), [](Component* one) { return one->IsReady() && dynamic_cast<Handler*>(one); });
}

// The nearest upwards.
template <class Handler> Object* FindHandler(Object* from) {
    while (from && !Hears<Handler>(*from)) from = from->Parent();
    return from;
}

// All such handlers of an object hear it. They may end the object or others on it.
template <class Handler, class... Args>
void Tell(const Ref<Object>& object, void (Handler::*what)(Args...), std::type_identity_t<Args>... args) {
    // Goes by index and reads the size anew on every turn, because a handler may add or remove
    // components. The test of the Ref ends the loop when the object itself has gone.
    for (std::size_t i = 0; object && i < object->Components().size(); ++i) {
        Component& component = *object->Components()[i];
        auto* handler = component.IsReady() ? dynamic_cast<Handler*>(&component) : nullptr;
        if (handler) World::Guard(component, "A pointer's event", [&] { (handler->*what)(args...); });
    }
}

// The first thing in front, without allocating.
Graphic* TopmostAt(Vec2 pixels) {
    // Stops at the first canvas with a hit, which relies on Canvas::All going from front to back.
    // Follow takes owner and canvas from the result before any handler runs that could end the
    // graphic.
    auto& hits = TheMemory().hits;
    hits.clear();
    for (const Canvas* canvas : Canvas::All()) {
        canvas->CollectHits(pixels, hits);
        if (!hits.empty()) return hits.front();
    }
    return nullptr;
}

// Exits are told before enters. When the pointer goes from one button to its neighbour on the same
// panel, the first hears an exit and the second an enter, while the panel, still above what is
// hit, hears nothing.
void UpdateEntered(Finger& finger, Object* over) {
    auto& leaving = TheMemory().leaving;
    leaving.clear();
    std::erase_if(finger.entered, [&](const Ref<Object>& one) {
        if (one && over && over->IsBelow(*one)) return false;
        leaving.push_back(one);
        return true;
    });
    for (std::size_t i = 0; i < leaving.size(); ++i) Tell(leaving[i], &PointerExitHandler::OnPointerExit, finger.event);
    // An exit handler may have ended what the pointer is on. The Ref is then empty and the walk
    // upwards does not touch the dead object.
    const Ref<Object> target = over;
    for (Object* object = over; object && target; object = object->Parent()) {
        const Ref<Object> one = object;
        if (std::find(finger.entered.begin(), finger.entered.end(), one) != finger.entered.end()) continue;
        // One that hears only exits has to be noted too, or its exit would be missed later.
        if (!Hears<PointerEnterHandler>(*object) && !Hears<PointerExitHandler>(*object)) continue;
        finger.entered.push_back(one);
        Tell(one, &PointerEnterHandler::OnPointerEnter, finger.event);
        // The handler may have ended this object, and the loop would ask it for its parent next.
        if (!one) break;
    }
}

// Collects who is concerned by this press and tells possible draggers before the presser. Click
// and drag are decided later, from what is stored here.
void Press(Finger& finger) {
    PointerEvent& event = finger.event;
    Object* over = event.over.Get();
    finger.isHeld = true;
    event.pressed = event.over;
    event.pressedAt = event.position;
    event.isDragging = false;
    // Set before any handler is told, so that OnDragMayBegin or OnPointerDown can still take the
    // click away, as a list does that was moving.
    event.mayClick = true;
    // A press on something below the selected object keeps the selection; one elsewhere or on
    // nothing drops it.
    if (const Object* selected = Pointers::Selected(); selected && !(over && over->IsBelow(*selected))) Pointers::Select(nullptr);
    TheMemory().selectsByKeys = false;
    finger.clicker = FindHandler<PointerClickHandler>(over);
    finger.presser = FindHandler<PointerDownHandler>(over);
    // Without a handler for the press, one that hears only the release is taken. It gets no
    // OnPointerDown but does get its OnPointerUp.
    if (!finger.presser) finger.presser = FindHandler<PointerUpHandler>(over);
    finger.dragger = FindHandler<DragHandler>(over);
    // Unlike the other events this goes to all drag handlers upwards, as any of them may take the
    // drag later. A handler that ends its object ends the walk.
    for (Ref<Object> one = finger.dragger; one; one = FindHandler<DragHandler>(one ? one->Parent() : nullptr))
        Tell(one, &DragHandler::OnDragMayBegin, event);
    Tell(finger.presser, &PointerDownHandler::OnPointerDown, event);
}

// One willing component is enough for the whole object; Tell then reaches all drag handlers on it.
bool TakesDrag(const Object& object, const PointerEvent& event) {
    return std::ranges::any_of(object.Components(), [&event](Component* one) {
        const auto* handler = one->IsReady() ? dynamic_cast<const DragHandler*>(one) : nullptr;
        return handler && handler->TakesDrag(event);
    });
}

// Runs in the frames after the press while there is a dragger. The first part decides once who
// gets the drag, the last line passes on movement.
void DragWith(Finger& finger) {
    PointerEvent& event = finger.event;
    if (!event.isDragging) {
        // The threshold is in canvas units, positions are in pixels: at a scale of 2 the 10 units
        // become 20 pixels.
        const float threshold = Pointers::dragThreshold * (event.canvas ? event.canvas->Scale() : 1);
        if (glm::length(event.position - event.pressedAt) < threshold) return;
        // Stays set even when nobody takes the drag. The dragger is then empty, Follow no longer
        // comes here, and the release makes no click.
        event.isDragging = true;
        Object* dragger = finger.dragger.Get();
        while (dragger && !TakesDrag(*dragger, event)) dragger = FindHandler<DragHandler>(dragger->Parent());
        event.dragged = finger.dragger = dragger;
        // When a list takes the drag from a button in it, the button hears its release now and is
        // forgotten, so that Release does not tell it a second time.
        if (finger.presser != finger.dragger) {
            Tell(finger.presser, &PointerUpHandler::OnPointerUp, event);
            finger.presser = nullptr;
        }
        Tell(finger.dragger, &DragHandler::OnDragBegin, event);
    }
    // The delta is that of this frame, also in the one where the drag begins; the way since the
    // press is position minus pressedAt.
    if (event.delta != Vec2(0)) Tell(finger.dragger, &DragHandler::OnDrag, event);
}

// The order is up, then click, or else drop and drag end. The stored objects and the event's
// dragged are cleared last, because handlers still read them.
void Release(Finger& finger) {
    PointerEvent& event = finger.event;
    finger.isHeld = false;
    const Ref<Object> clicker = event.isDragging ? nullptr : finger.clicker.Get();
    Tell(finger.presser, &PointerUpHandler::OnPointerUp, event);
    // The press and the release must lead to the same click handler, not to the same graphic:
    // pressing a button's text and letting go on its icon is a click. Tested after OnPointerUp,
    // which may still clear mayClick.
    if (clicker && event.mayClick && FindHandler<PointerClickHandler>(event.over.Get()) == clicker.Get())
        Tell(clicker, &PointerClickHandler::OnPointerClick, event);
    // The drop comes first, so its target can act on what was dragged before the dragger tidies
    // up. If the dragger has ended, neither is told.
    if (event.isDragging && finger.dragger) {
        Tell(Ref<Object>(FindHandler<DropHandler>(event.over.Get())), &DropHandler::OnDrop, event);
        Tell(finger.dragger, &DragHandler::OnDragEnd, event);
    }
    finger.presser = finger.clicker = finger.dragger = nullptr;
    event.isDragging = false;
    event.dragged = event.pressed = nullptr;
}

void Follow(Finger& finger, const Sample& sample) {
    PointerEvent& event = finger.event;
    // A new finger has not moved. The event still holds the place of the last one: after a lift at
    // 100, a touch at 500 would otherwise report a jump of 400.
    event.delta = sample.down && event.isTouch ? Vec2(0) : sample.position - event.position;
    event.position = sample.position;
    const Graphic* top = TopmostAt(event.position);
    event.over = top ? &top->Owner() : nullptr;
    // While held, the canvas of the press stays, so the threshold keeps its scale when the pointer
    // crosses another canvas.
    if (!finger.isHeld) event.canvas = top ? top->GetCanvas() : nullptr;
    UpdateEntered(finger, event.over.Get());
    // Enter is told before the press. The press and the first drag step never fall into the same
    // frame.
    if (sample.down && !finger.isHeld) Press(finger);
    else if (finger.isHeld && finger.dragger) DragWith(finger);
    // Testing held as well ends a press whose release was not reported.
    if (finger.isHeld && (sample.up || !sample.held)) Release(finger);
}

// Takes a pointer off the screen. A press that is still held ends with its up and drag end; after
// a touch's normal end Follow has released already and only the exits are left.
void Lift(Finger& finger) {
    if (finger.isHeld) {
        finger.clicker = nullptr;   // nobody meant a click
        Release(finger);
    }
    finger.event.over = nullptr;
    finger.event.canvas = nullptr;
    UpdateEntered(finger, nullptr);
    finger.touch = -1;
}

// With −1 it gives the first free place, so a lone finger gets the first one, which State shows by
// default.
Finger* FingerOf(int touch) {
    for (Finger& finger : TheMemory().fingers)
        if (finger.touch == touch) return &finger;
    return nullptr;
}

// A touch gets its place only as it begins. One that was lifted by Run while it stayed on the
// glass is therefore ignored until it is put down anew.
void FollowTouches() {
    Memory& memory = TheMemory();
    for (std::size_t i = 0; i < Input::Touches().size(); ++i) {
        // A copy, since handlers run below and no reference into the list should outlive them.
        const Touch touch = Input::Touches()[i];
        const bool begins = touch.phase == Touch::Phase::Began, ends = touch.phase == Touch::Phase::Ended;
        Finger* finger = FingerOf(touch.finger);
        if (!finger && begins) {
            finger = FingerOf(-1);
            if (!finger) continue;
            // A free place may still be held by the mouse. That press has to end before the finger
            // takes over.
            if (finger->isHeld) Lift(*finger);
            finger->touch = touch.finger;
        }
        if (!finger) continue;
        finger->event.isTouch = true;
        Follow(*finger, {touch.position, begins, !ends, ends});
        if (ends) Lift(*finger);
    }
    // After touches the mouse counts as absent until it moves, is pressed or scrolls, so nothing
    // lights up where the last finger was.
    memory.hasMouse = false;
    memory.mouse = Input::PointerPosition();
}

void FollowMouse() {
    Memory& memory = TheMemory();
    Finger& finger = memory.fingers[0];
    const Sample sample{Input::PointerPosition(), Input::PointerDown(), Input::PointerHeld(), Input::PointerUp()};
    // Where a mouse is shows only when it moves.
    if (!memory.hasMouse && sample.position == memory.mouse && !sample.down && Input::Wheel() == 0) return;
    memory.hasMouse = true;
    finger.event.isTouch = false;
    Follow(finger, sample);
    if (Input::Wheel() == 0) return;
    // Set just for this call; other events see a scroll of 0.
    finger.event.scroll = Input::Wheel();
    Tell(Ref<Object>(FindHandler<ScrollHandler>(finger.event.over.Get())), &ScrollHandler::OnScroll, finger.event);
    finger.event.scroll = 0;
}

// --- keys ---

// Where arrows, the cross of a gamepad or its stick point
Vec2 KeyDirection() {
    // Gives −1, 0 or 1. Button and stick together still make 1, opposite buttons cancel out, and a
    // stick counts from a tilt beyond 0.6: 0.7 is a step, 0.5 is not.
    const auto axis = [](std::string_view low, std::string_view high, std::string_view stick) {
        const float tilt = Input::Axis(stick);
        return static_cast<float>(Input::ButtonHeld(high) || tilt > 0.6f) - static_cast<float>(Input::ButtonHeld(low) || tilt < -0.6f);
    };
    // Up is passed as the low side and the result is negated, so that up is +1 as in pixels from
    // the bottom.
    return {axis("SelectLeft", "SelectRight", "SelectAcross"), -axis("SelectUp", "SelectDown", "SelectAlong")};
}

// One step at a time; held down they go on.
Vec2 KeyStep() {
    const Vec2 direction = KeyDirection();
    Memory& memory = TheMemory();
    // Storing zero as well makes letting go and pressing again a new step, without the wait.
    const bool isNew = std::exchange(memory.direction, direction) != direction;
    if (direction == Vec2(0) || (!isNew && Clock::UnscaledNow() < memory.nextStep)) return Vec2(0);
    // An arrow held from time 0 steps at about 0, 0.4, 0.52 and 0.64 seconds. Unscaled time keeps
    // this going while the game is paused.
    memory.nextStep = Clock::UnscaledNow() + (isNew ? 0.4 : 0.12);
    return direction;
}

void MoveKnob(Slider& slider, float ways) {
    // A range of 0 to 1 moves by 0.1. With whole numbers 0 to 50 moves by 5, and 0 to 5 by 1, as
    // half a step could be rounded away.
    const float tenth = (slider.maximum - slider.minimum) / 10;
    if (slider.IsInteractable()) slider.SetValue(slider.Value() + ways * (slider.wholeNumbers ? std::max(1.0f, tenth) : tenth));
}

// The list of what is chosen, else the one that fills the screen.
void ScrollByKeys(float notches) {
    Memory& memory = TheMemory();
    ScrollView::notchesByKeys = notches;
    memory.lastAction = Clock::UnscaledNow();
    const auto* chosen = memory.selected ? memory.selected->Get<Selectable>() : nullptr;
    ScrollView* list = chosen && chosen->IsReachable() ? ScrollView::Around(chosen->Owner(), true) : nullptr;
    // The middle of the screen is asked only when the choice gives no list. Otherwise the hits
    // stay empty and the list found above is kept.
    const auto hits = list ? std::vector<Graphic*>() : Pointers::HitsAt(Graphics::ScreenSize() / 2.0f);
    if (!hits.empty()) list = ScrollView::Around(hits.front()->Owner(), true);
    if (list) list->ScrollBy({0, -notches * list->wheelStep});
}

void ChooseNext(const Selectable* from, Vec2 step) {
    Selectable* next = Selectable::FindNext(from, step);
    // Nothing lies that way: up or down scrolls by three notches instead, sideways by none.
    if (!next) return ScrollByKeys(3 * step.y);
    Pointers::Select(&next->Owner());
    // Has to come after Select, which clears it.
    TheMemory().selectsByKeys = true;
}

// A selection that keeps its keys, such as a field being typed in, gets no arrow steps but still
// hears Submit, even while keys rest.
void RunKeys(bool rests) {
    Memory& memory = TheMemory();
    const Ref<Object> selected = memory.selected;
    const auto keepsKeys = [](Object& object) {
        const auto& components = object.Components();
        return std::any_of(components.begin(), components.end(), [](Component* component) {
            const auto* handler = dynamic_cast<SelectHandler*>(component);
            return handler && handler->KeepsKeys();
        });
    };
    const bool isKept = selected && keepsKeys(*selected);
    if (!isKept && rests) return;
    // Full tilt makes 20 notches a second, whatever the frame's length.
    if (const float tilt = Input::Axis("Scroll"); tilt != 0) ScrollByKeys(-20 * tilt * Clock::UnscaledDelta());
    if (const Vec2 step = isKept ? Vec2(0) : KeyStep(); step != Vec2(0)) {
        memory.lastAction = Clock::UnscaledNow();
        // When a popup has covered what was chosen, the way begins on the popup. In a list it may only be out of view.
        auto* from = selected ? selected->Get<Selectable>() : nullptr;
        const auto* list = selected ? selected->GetAbove<ScrollView>() : nullptr;
        if (from && !from->IsReachable() && !(list && list->IsReachable())) from = nullptr;
        // Only a purely sideways step moves the knob. Up, down and diagonal steps leave the
        // slider.
        if (auto* slider = dynamic_cast<Slider*>(from); slider && step.y == 0) MoveKnob(*slider, step.x);
        else ChooseNext(from, step);
    }
    if (!Input::ButtonDown("Submit")) return;
    // What a popup has covered meanwhile is out of reach of keys, too: then they show first where the way begins.
    const auto* selectable = memory.selected ? memory.selected->Get<Selectable>() : nullptr;
    // The selection is read anew, as the arrow step above may have moved it. One without a
    // Selectable cannot be tested for reach and is told.
    if (isKept || (memory.selected && (!selectable || selectable->IsReachable())))
        Tell(Ref<Object>(FindHandler<SubmitHandler>(memory.selected.Get())), &SubmitHandler::OnSubmit);
    else ChooseNext(nullptr, Vec2(0));
}

}   // namespace

void Pointers::Run() {
    // Hits are tested against rectangles, so these must be up to date first.
    Rect::ResolveAll();
    Memory& memory = TheMemory();
    ScrollView::notchesByKeys = 0;
    // Taken and cleared at once: whoever wants keys to rest has to say so again in every frame.
    const bool rests = std::exchange(restsKeys, false);
    if (rests) {   // who still runs as a menu opens chooses nothing there
        // An arrow that is held as the rest ends is thus not new, and its next step lies
        // infinitely far off; it must be let go or changed first.
        memory.direction = KeyDirection();
        memory.nextStep = std::numeric_limits<double>::infinity();
    }
    if (!enabled || Gui::TakesPointer() || Input::HasLostAll()) {
        // Held presses end here without a click, so no handler waits for a release that would not
        // come.
        for (Finger& finger : memory.fingers) Lift(finger);
        return;
    }
    // Arrows and the scroll stick are missing here because RunKeys and ScrollByKeys note the time
    // themselves.
    const bool acts = Input::PointerHeld() || Input::PointerUp() || !Input::Touches().empty() || Input::Wheel() != 0 ||
                      !Input::Typed().empty() || Input::PointerPosition() != memory.mouse || Input::ButtonHeld("Submit");
    if (acts) memory.lastAction = Clock::UnscaledNow();
    if (Input::Touches().empty()) FollowMouse();
    else FollowTouches();
    memory.mouse = Input::PointerPosition();
    // While keys rest, only a selection that keeps them can matter; RunKeys finds out whether it
    // does.
    if ((!rests || memory.selected) && !Gui::TakesKeys()) RunKeys(rests);
}

// Drops everything silently: nobody hears an exit, a release or a deselect.
void Pointers::Reset() { TheMemory() = Memory{}; }

// Goes through all canvases without stopping and returns a list of its own, so a caller may keep
// it while TopmostAt reuses its buffer.
std::vector<Graphic*> Pointers::HitsAt(Vec2 pixels) {
    std::vector<Graphic*> hits;
    for (const Canvas* canvas : Canvas::All()) canvas->CollectHits(pixels, hits);
    return hits;
}

Object* Pointers::Selected() { return TheMemory().selected.Get(); }

void Pointers::Select(Object* object) {
    Memory& memory = TheMemory();
    const Ref<Object> old = memory.selected;
    if (old == object) return;
    memory.selected = object;
    memory.selectsByKeys = false;
    // The new selection is already in place, so a handler that asks sees it. If OnDeselect selects
    // something else, the test below keeps the outdated OnSelect from being told.
    Tell(old, &SelectHandler::OnDeselect);
    if (memory.selected == object) Tell(memory.selected, &SelectHandler::OnSelect);
}

bool Pointers::SelectsByKeys() { return TheMemory().selectsByKeys; }

// Any number other than 1 gives the first pointer.
const PointerEvent& Pointers::State(int pointer) { return TheMemory().fingers[pointer == 1 ? 1 : 0].event; }

float Pointers::IdleSeconds() { return static_cast<float>(Clock::UnscaledNow() - TheMemory().lastAction); }

}   // namespace engine
