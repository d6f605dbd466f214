#include "game/ui/widgets/rests_at_first.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/canvas/pointer.h"

namespace korvanta {

void RestsAtFirst::OnEnable() { Begin(std::max(left, 1.0f)); }

void RestsAtFirst::Begin(float seconds) {
    group = Owner().GetOrAdd<CanvasGroup>();
    group->interactable = false;
    Pointers::restsKeys = true;   // else they would choose what lies beside it
    left = seconds;
}

void RestsAtFirst::OnFrame() {
    left -= Clock::UnscaledDelta();
    // A swipe that is under way would end as a press.
    if (left <= 0 && !Pointers::State(0).pressed && !Pointers::State(1).pressed) group->interactable = true;
    if (!group->interactable) Pointers::restsKeys = true;
}

void RestsAtFirst::OnDisable() {
    if (group) group->interactable = true;
    left = 0;
}

}   // namespace korvanta
