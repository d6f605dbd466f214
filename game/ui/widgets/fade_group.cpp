#include "game/ui/widgets/fade_group.h"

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

void FadeGroup::OnUpdate(float normalizedTime) {
    if (group) group->alpha = Clamp01(transition->IsOnHiddenSide() ? 1 - normalizedTime : normalizedTime);
}

}   // namespace korvanta
