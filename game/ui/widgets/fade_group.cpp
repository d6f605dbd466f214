#include "game/ui/widgets/fade_group.h"

#include "engine/scene/value_types.h"

namespace korvanta {

void FadeGroup::Describe(Fields<FadeGroup>& f) {
    f.Base<NorlUITransitionCustomTween>();
    f("transition", &FadeGroup::transition).Required();
}

void FadeGroup::OnCreate() {
    group = Owner().GetOrAdd<CanvasGroup>();
    if (!transition->IsTransitioning()) return;
    // On its way already: only this is not to be seen yet. Without the ground around it what lies behind would flash up.
    group->alpha = 0;
    transition->EnableRenderers(true);
}

void FadeGroup::OnUpdate(float normalizedTime) {
    if (group) group->alpha = Clamp01(transition->IsOnHiddenSide() ? 1 - normalizedTime : normalizedTime);
}

}   // namespace korvanta
