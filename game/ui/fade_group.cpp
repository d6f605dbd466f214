/*
 * Turns a transition's progress into the alpha of its object's CanvasGroup.
 */
#include "game/ui/fade_group.h"

#include "engine/scene/value_types.h"

namespace korvanta {

void FadeGroup::Describe(Fields<FadeGroup>& f) {
    f.Base<NorlUITransitionCustomTween>();
    f("transition", &FadeGroup::transition).Required();
}

void FadeGroup::OnCreate() {
    group = Owner().GetOrAdd<CanvasGroup>();
    if (transition->IsTransitioning()) group->alpha = 0;   // on its way already
}

void FadeGroup::OnTransitionStart() {
    using States = NorlUITransition::States;
    // Settled once at the start and kept for the whole run. At a progress of 0.25 the alpha is
    // then 0.25 on the way in and 0.75 on the way out.
    appears = transition->CurrentState == States::Intro || transition->CurrentState == States::WaitingIntro;
    OnUpdate(0);
}

void FadeGroup::OnUpdate(float normalizedTime) {
    if (group) group->alpha = Clamp01(appears ? normalizedTime : 1 - normalizedTime);
}

}   // namespace korvanta
