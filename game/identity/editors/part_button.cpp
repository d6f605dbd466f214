/*
 * Switches the look of a part's button between open and locked, and passes clicks on with the
 * part's id or number. The callbacks are read at the click, so they may be set after OnCreate.
 */
#include "game/identity/editors/part_button.h"

#include "engine/render/material.h"
#include "engine/scene/value_types.h"

namespace korvanta {

void PartButton::Describe(Fields<PartButton>& f) {
    f("button", &PartButton::button).Required();
    f("icon", &PartButton::icon).Required();
    f("blockers", &PartButton::blockers);
    f("selectorGO", &PartButton::selectorGO).Required();
    f("grayedMaterial", &PartButton::grayedMaterial);
}

void PartButton::SetButtonEnabled(bool value) {
    button->SetInteractable(value);
    // A null material takes the grey one off again, so a button can be unlocked later.
    icon->SetMaterial(value ? nullptr : grayedMaterial);
    for (const auto& blocker : blockers) blocker->SetActive(!value);
}

void EmblemPartButton::Describe(Fields<EmblemPartButton>& f) { f.Base<PartButton>(); }

void EmblemPartButton::OnCreate() {
    button->onClick.Add(this, [this] { onClickCallback(entryId); });
}

void KitShirtPatternButton::Describe(Fields<KitShirtPatternButton>& f) { f.Base<PartButton>(); }

void KitShirtPatternButton::OnCreate() {
    button->onClick.Add(this, [this] { onClickCallback(patternIndex); });
}

}   // namespace korvanta
