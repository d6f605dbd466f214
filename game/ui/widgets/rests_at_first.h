#pragma once
#include "engine/canvas/canvas.h"
#include "game/core/engine.h"

namespace korvanta {

// On buttons that appear under a thumb which may still be playing or tapping: for their first second none of them can be
// pressed, so that nothing is paid or lost by a press that was meant for what was there before. Code may ask for longer.
class RestsAtFirst final : public Component {
public:
    static void Describe(Fields<RestsAtFirst>&) {}
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

    void Begin(float seconds);
    bool IsOver() const { return !group || group->interactable; }

private:
    Ref<CanvasGroup> group;
    float left = 0;   // seconds
};

}   // namespace korvanta
