/*
 * Moves a camera up and down between bottomLimitY and topLimit, and lets each map segment rest
 * while it is out of view. Each frame ScrollMap first runs a glide, then reads the finger, then
 * the keys and the wheel. They share velocity, the step that Move takes off the camera's height
 * before it shifts the segments' foregrounds. Place sets the height alone, without touching the
 * foregrounds.
 */
#include "game/career/map/scroll_map.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/graphic.h"
#include "engine/canvas/pointer.h"
#include "engine/canvas/scroll_view.h"
#include "engine/input/input.h"
#include "engine/render/graphics.h"
#include "engine/render/particles.h"
#include "engine/scene/value_types.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/ui/screen_helpers.h"

namespace korvanta {

// --- segments ---

void SegmentMapBehavior::Describe(Fields<SegmentMapBehavior>& f) {
    f("ground", &SegmentMapBehavior::ground).Required();
    f("buttons", &SegmentMapBehavior::buttons);
}

void SegmentMapBehavior::OnStart() {
    foreground = Owner().Child("Foreground");
    for (ParticleSystem* system : Owner().GetAllBelow<ParticleSystem>(true)) particleSystems.push_back(system);
    // isRendering begins as true, so this brings the flag, the buttons and the particles to rest
    // together; OnFrame wakes the segment once it is in view.
    Show(false);
}

void SegmentMapBehavior::OnFrame() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const Box3 box = ground->WorldBounds();
    const float low = camera->WorldToViewport(box.low).y, high = camera->WorldToViewport(box.high).y;
    // The viewport runs from 0 at the bottom to 1 at the top: a ground from -0.4 to 0.2 is seen,
    // one from 1.1 to 1.8 is not. Show runs on a change alone, so particles are not started anew
    // every frame.
    if (const bool isVisible = high >= 0 && low <= 1; isVisible != isRendering) Show(isVisible);
}

void SegmentMapBehavior::Show(bool on) {
    isRendering = on;
    if (buttons) buttons->isVeiled = !on;
    if (on) PlayParticles();
    else StopParticles();
}

// When the camera rises by 2 and the multiplier is 0.5, speed is -1: the foreground sinks against
// the ground.
void SegmentMapBehavior::MoveForegrounds(float speed) {
    if (foreground) foreground->SetLocalPosition(foreground->LocalPosition() + Vec3(0, speed, 0));
}

void SegmentMapBehavior::PlayParticles() {
    for (const auto& system : particleSystems)
        if (system) system->Play();
}

void SegmentMapBehavior::StopParticles() {
    for (const auto& system : particleSystems)
        if (system) system->Stop();
}

// --- scrolling ---

void ScrollMap::Describe(Fields<ScrollMap>& f) {
    f("foregroundMultiplier", &ScrollMap::foregroundMultiplier);
    f("topLimit", &ScrollMap::topLimit);
    f("bottomLimitY", &ScrollMap::bottomLimitY);
    f("SmoothTime", &ScrollMap::SmoothTime).Range(0, 10);
}

void ScrollMap::OnCreate() {
    for (auto* segment : Owner().GetAllBelow<SegmentMapBehavior>()) segmentBehaviors.push_back(segment);
    // Place uses the camera unchecked, so one must sit below this object.
    myCamera = Owner().GetBelow<Camera>();
    cameraPosition = {0, bottomLimitY, -10};
    Place(bottomLimitY);
}

void ScrollMap::Place(float height) {
    cameraPosition.y = height;
    myCamera->Owner().SetLocalPosition(cameraPosition);
}

// The camera begins half a screen above 0. At its highest, the map ends where the bars above it begin.
void ScrollMap::EndAt(float height) {
    constexpr float kBars = 0.32f;   // of half a screen
    // With a height of 100 and bottomLimitY at 4.5, the limit is 100 - 4.5 * 0.68 = 96.94. The min
    // means a call can lower the limit but not raise it again; the max keeps it from falling under
    // the bottom on a short map.
    topLimit = std::max(bottomLimitY, std::min(topLimit, height - bottomLimitY * (1 - kBars)));
}

void ScrollMap::ScrollTo(float posY) {
    underInertia = follows = false;
    Place(Clamp(posY, bottomLimitY, topLimit));
}

void ScrollMap::GlideTo(float posY) {
    // The player's own hand goes first: while he holds the map or it still runs on from his
    // release, the request is dropped, not kept for later.
    if (isHeld || underInertia) return;
    target = Clamp(posY, bottomLimitY, topLimit);
    follows = true;
}

Vec3 ScrollMap::PointBelow(Vec2 pointer) const { return myCamera->ScreenToWorld(Vec3(pointer, 0)); }

// Whatever lies over the map takes the finger for itself: a screen's bars, a popup, another screen.
static bool IsCovered(Vec2 pointer) {
    // A canvas in world mode belongs to the map itself and does not cover it; nor does a spot
    // where nothing is hit.
    const auto hits = Pointers::HitsAt(pointer);
    const Canvas* canvas = hits.empty() ? nullptr : Canvas::Above(hits.front()->Owner());
    return canvas && canvas->mode != Canvas::Mode::World;
}

void ScrollMap::OnFrame() {
    // isMoving outlasts the release by a moment, so that whoever asks on lifting the finger still
    // sees a drag. This stands before the tutorial check, so the flag falls during a tutorial too.
    if (isMoving && endDragging && (endDragCounter += Clock::UnscaledDelta()) > RESET_DRAG_OFFSET_TIME) {
        endDragCounter = 0;
        isMoving = endDragging = false;
    }
    if (TutorialManager::IsAnyActive()) return;
    if (underInertia && time <= SmoothTime) {
        // The brake grows with time: at 0 nothing is lost, at 0.5 half of the speed goes in one
        // frame.
        velocity = Lerp(velocity, Vec3(0), Clamp01(time));
        time += Clock::SmoothDelta();
        Move();
    } else {
        underInertia = false;
        time = 0;
    }
    // Move subtracts, so a camera at 10 with its target at 14 needs a negative velocity to rise.
    // The exponential makes the pace independent of the frame rate, but it does not quite arrive,
    // hence the stop within 0.01.
    if (follows) {
        // Most of the way in the first half second
        velocity = {0, (cameraPosition.y - target) * (1 - std::exp(-4 * Clock::UnscaledDelta())), 0};
        Move();
        follows = std::abs(cameraPosition.y - target) > 0.01f;
    }
    ReadHand();
    // Keys have no pointer, so the middle of the screen stands in for one. Steps add up on a
    // running glide: a target of 20 and 3 more make 23.
    if (const float notches = ScrollView::notchesByKeys; notches != 0 && !IsCovered(Graphics::ScreenSize() / 2.0f))
        GlideTo((follows ? target : cameraPosition.y) + notches);
    const float wheel = Input::Wheel();
    if (wheel != 0 && !IsCovered(Input::PointerPosition())) follows = false, velocity = {0, -wheel, 0}, Move();
}

// The newest finger that came down on the map moves it; others may rest where they like.
void ScrollMap::ReadHand() {
    using Phase = Touch::Phase;
    const auto& touches = Input::Touches();
    const auto isNew = [](const Touch& touch) { return touch.phase == Phase::Began && !IsCovered(touch.position); };
    auto found = std::ranges::find_if(touches, isNew);
    if (found == touches.end()) found = std::ranges::find(touches, finger, &Touch::finger);
    // A finger that has left the list counts as lifted, so a held map is let go even if its last
    // phase was missed. The mouse is asked when there are no touches.
    Touch hand{.finger = finger, .phase = Phase::Ended};
    if (found != touches.end()) hand = *found;
    else if (touches.empty() && Input::PointerHeld())
        hand = {.phase = Input::PointerDown() ? Phase::Began : Phase::Moved, .position = Input::PointerPosition()};
    // A fresh press that gets past this test is covered by something, so a held map is released
    // instead of dragged.
    if (isNew(hand)) finger = hand.finger, Press(hand.position);
    else if (isHeld && (hand.phase == Phase::Began || hand.phase == Phase::Ended)) Release();
    else if (isHeld) Drag(hand.position);
}

void ScrollMap::Press(Vec2 pointer) {
    isHeld = true;
    isDragged = false;
    pressedAt = pointer;
    velocity = Vec3(0);
    underInertia = endDragging = follows = false;
}

// The camera goes back by what the finger has gone: the place under it stays there.
void ScrollMap::Drag(Vec2 pointer) {
    if (!isDragged) {
        const Vec2 way = pointer - pressedAt;
        const float trembling = Pointers::dragThreshold / UnitsPerPixel();
        if (glm::length(way) < trembling) return;
        isDragged = isMoving = true;
        // The drag starts where the threshold was crossed, so the map does not jump: pressed at
        // 100 with a threshold of 20, a finger at 125 moves it by 5 pixels.
        startPosition = PointBelow(pressedAt + Normalized(way) * trembling);
    }
    // If the drag began over 10 and the finger is now over 12, the camera goes down by 2 and 10 is
    // under it again. A resting finger leaves 0, so its release starts no glide.
    velocity = PointBelow(pointer) - startPosition;
    Move();
}

void ScrollMap::Release() {
    isHeld = false;
    // The velocity of the last drag is kept on purpose: it feeds the glide.
    underInertia = endDragging = true;
    time = 0;
}

void ScrollMap::Move() {
    if (velocity.y == 0) return;
    const float before = cameraPosition.y;
    Place(std::min(std::max(before - velocity.y, bottomLimitY), topLimit));
    // As far as the camera has gone: at the map's ends nothing drifts away.
    for (const auto& segment : segmentBehaviors)
        if (segment) segment->MoveForegrounds((before - cameraPosition.y) * foregroundMultiplier);
}

}   // namespace korvanta
