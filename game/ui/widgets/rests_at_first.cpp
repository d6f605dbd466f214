#include "game/ui/widgets/rests_at_first.h"

#include "engine/base/clock.h"
#include "engine/canvas/pointer.h"

namespace korvanta {

void RestsAtFirst::OnEnable() {
    group = Owner().GetOrAdd<CanvasGroup>();
    group->interactable = false;
    Pointers::restsKeys = true;   // else they would choose what lies beside it
    shownFor = 0;
}

void RestsAtFirst::OnFrame() {
    shownFor += Clock::UnscaledDelta();
    // A swipe that is under way would end as a press.
    if (shownFor >= 1 && !Pointers::State(0).pressed && !Pointers::State(1).pressed) group->interactable = true;
    if (!group->interactable) Pointers::restsKeys = true;
}

void RestsAtFirst::OnDisable() {
    if (group) group->interactable = true;
}

}   // namespace korvanta
