/*
 * Shows the gesture that belongs to the running tutorial and hides it after a time. GesturesScreen
 * picks an object by gesture type, replays its transition while the timer runs, and lets the last
 * pass end before hiding it. HideGesture leads back to the idle state, and a new gesture passes
 * through it first. TapGestureAnim works on its own and swaps two images at a fixed interval.
 */
#include "game/app/tutorials/gestures_screen.h"

#include "engine/base/clock.h"
#include "engine/scene/value_types.h"
#include "game/app/tutorials/tutorial_manager.h"

namespace korvanta {

void TapGestureAnim::Describe(Fields<TapGestureAnim>& f) {
    f("image1", &TapGestureAnim::image1).Required(), f("image2", &TapGestureAnim::image2).Required();
    // An interval, not a rate: a larger value swaps the images more slowly.
    f("frequency", &TapGestureAnim::frequency).Range(0.01f, 60);
}

void TapGestureAnim::OnFrame() {
    // Unscaled time keeps the images swapping when the game's clock is slowed or stopped.
    accumTime += Clock::UnscaledDelta();
    if (accumTime >= frequency) Show(!image1->IsActiveSelf());
}

void TapGestureAnim::Show(bool first) {
    image1->SetActive(first);
    image2->SetActive(!first);
    // The rest is dropped: at 0.52 with a frequency of 0.5, the next interval starts from 0, not
    // 0.02.
    accumTime = 0;
}

void GesturesScreen::Describe(Fields<GesturesScreen>& f) { f("gestures", &GesturesScreen::gestures); }

void GesturesScreen::InitCommon() {
    HideGesture();
    // HideGesture ends only the gesture being shown, so this also switches off those that data
    // left active.
    for (const auto& gesture : gestures) gesture->SetActive(false);
}

void GesturesScreen::ShowGesture() {
    switch (TutorialManager::Instance()->GetTutorialType()) {
        case TutorialType::MOVEMENT: return ShowGesture(GestureType::DragRightToLeft);
        case TutorialType::PASS: return ShowGesture(GestureType::SwipePass);
        case TutorialType::SHOOT: return ShowGesture(GestureType::SwipeShoot);
        case TutorialType::DEFENSE: return ShowGesture(GestureType::Tap);
        default: break;
    }
}

void GesturesScreen::ShowGesture(GestureType type) {
    const auto index = static_cast<std::size_t>(type);
    // A type without an entry in the list leaves the gesture on show untouched.
    if (index >= gestures.size()) return;
    // Comes before currentGesture changes, or the old gesture would stay visible and its
    // transition would keep this listener.
    HideGesture();
    currentGesture = gestures[index];
    currentGesture->SetActive(true);
    currentTransition = currentGesture->GetBelow<NorlUITransitionPro>(true);
    if (currentTransition) {
        currentTransition->Reset();
        currentTransition->StartIntroTransition(true);
        currentTransition->TransitionEndEvent.Add(this, &GesturesScreen::OnTransitionEnd);
    }
    showingGesture = true;
    timer.Reset();
}

void GesturesScreen::OnFrame() {
    if (!showingGesture) return;
    timer.Update(Clock::UnscaledDelta());
    if (!timer.Finished()) return;
    // Without a transition there is no end to wait for.
    if (!currentTransition) return HideGesture();
    // Only stops the timer check; the gesture stays visible until OnTransitionEnd finds the flag
    // below.
    showingGesture = false;
    hideWhenTransitionEnds = true;
}

// Not in the middle of a move
void GesturesScreen::OnTransitionEnd(const NorlUIOnTransitionEndEvent&) {
    if (hideWhenTransitionEnds) return HideGesture();
    // Time is not up yet, so the intro plays again from its start.
    currentTransition->Reset();
    currentTransition->StartIntroTransition(true);
}

void GesturesScreen::HideGesture() {
    if (currentTransition) {
        // Removed before the stop, so that an end event raised by stopping could not lead back
        // into OnTransitionEnd.
        currentTransition->TransitionEndEvent.Remove(this, &GesturesScreen::OnTransitionEnd);
        currentTransition->StopTransition();
    }
    SetActive(currentGesture, false);
    currentGesture = nullptr;
    currentTransition = nullptr;
    showingGesture = hideWhenTransitionEnds = false;
}

}   // namespace korvanta
