#pragma once
#include "engine/canvas/canvas.h"
#include "game/ui/flow/norl_ui_transition.h"
#include "game/ui/flow/norl_ui_transition_custom_tween.h"

namespace korvanta {

// Lets all that lies below its object appear and vanish, as a CustomTween of the transition it names.
class FadeGroup final : public NorlUITransitionCustomTween {
public:
    static void Describe(Fields<FadeGroup>& f);
    void OnCreate() override;

    Ref<NorlUITransition> transition;

    void OnTransitionStart() override { OnUpdate(0); }
    void OnTweenStart() override {}
    void OnUpdate(float normalizedTime) override;
    void OnTweenEnd() override {}
    void OnTransitionEnd() override {}

private:
    Ref<CanvasGroup> group;
};

}   // namespace korvanta
