#pragma once
#include "engine/canvas/canvas.h"
#include "game/core/engine.h"

namespace korvanta {

// On buttons that appear under a thumb which may still be playing or tapping: for their first second none of them can be
// pressed, so that nothing is paid or lost by a press that was meant for what was there before.
class RestsAtFirst final : public Component {
public:
    static void Describe(Fields<RestsAtFirst>&) {}
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    Ref<CanvasGroup> group;
    float shownFor = 0;
};

}   // namespace korvanta
