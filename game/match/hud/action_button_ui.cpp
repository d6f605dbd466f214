/*
 * Drives the meter of one side's special action as a small state machine. Events set a goal and
 * OnFrame moves towards it: FILLING leads to SHOW_ACTION_ICONS once the ring is full, and that to
 * READY_TO_USE when the chosen icon has come up. From there just an event leads on, either
 * EMPTYING, which ends in Reset by itself, or a direct reset.
 */
#include "game/match/hud/action_button_ui.h"

#include "engine/base/clock.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/core/game_event_dispatcher.h"

namespace korvanta {

void ActionButtonUI::Describe(Fields<ActionButtonUI>& f) {
    using A = ActionButtonUI;
    f("fillMeter", &A::fillMeter).Required(), f("timeLeftBar", &A::timeLeftBar).Required();
    f("iconImage", &A::iconImage).Required(), f("actionGO", &A::actionGO).Required();
    f("icons", &A::icons), f("teamSide", &A::teamSide);
}

void ActionButtonUI::OnCreate() {
    actionGO->SetActive(false);
    Listen<&ActionButtonUI::OnUpdateEvent>(*this);
    Reset();
}

void ActionButtonUI::Reset() {
    state = State::FILLING;
    selectedActionIndex = currentActionIconIndex = 0;
    fillingInitialValue = fillingTargetValue = 0;
    fillMeter->SetFillAmount(0);
    // The icon stays for two more seconds after a reset; OnFrame counts them down and hides it
    // once.
    hidesIconIn = 2;
}

void ActionButtonUI::OnUpdateEvent(const EvnActionMeterUpdate& event) {
    if (event.teamSide != teamSide) return;
    switch (event.meterEffect) {
        case MeterEffect::UPDATE_VALUE: {
            UpdateToValue(event.value);
            const auto index = static_cast<std::size_t>(event.actionIndex);
            // A negative index becomes a huge one by the cast and ends at 0 as well.
            selectedActionIndex = index < icons.size() ? index : 0;   // else the icons would run for ever
            break;
        }
        case MeterEffect::EMPTYING: StartUnfill(event.value); break;
        case MeterEffect::RESET: Reset(); break;
    }
}

// A rise starts from what the ring shows now, so a new value in the middle of one causes no jump.
// Lower or equal values are ignored.
void ActionButtonUI::UpdateToValue(float toValue) {
    const float now = fillMeter->FillAmount();
    if (state != State::FILLING || now >= FULL_VALUE || toValue <= now) return;
    accumTime = 0;
    fillingInitialValue = now;
    fillingTargetValue = toValue;
}

void ActionButtonUI::StartUnfill(float seconds) {
    // Holds a duration in seconds; Empty divides by it.
    emptyingSpeed = seconds;
    accumTimeEmptying = 0;
    state = State::EMPTYING;
}

void ActionButtonUI::OnFrame() {
    const float delta = Clock::UnscaledDelta();
    if (hidesIconIn > 0 && (hidesIconIn -= delta) <= 0) actionGO->SetActive(false);
    switch (state) {
        case State::FILLING: Fill(delta); break;
        case State::SHOW_ACTION_ICONS: RunIcons(delta); break;
        case State::READY_TO_USE: break;
        case State::EMPTYING: Empty(delta); break;
    }
}

void ActionButtonUI::Fill(float delta) {
    if (fillingInitialValue < fillingTargetValue) {
        // Runs from 0 to 1, in a tenth of a second at SPEED 10. The clamp makes it exactly 1 at
        // the end, which the comparison below relies on.
        accumTime = std::min(accumTime + delta * SPEED, 1.0f);
        fillMeter->SetFillAmount(glm::mix(fillingInitialValue, fillingTargetValue, accumTime));
        if (accumTime == 1) fillingInitialValue = fillingTargetValue;
    }
    // Without icons it stays here, since RunIcons takes a remainder by their number.
    if (fillMeter->FillAmount() <= FULL_VALUE || icons.empty()) return;
    iconImage->SetSprite(icons[selectedActionIndex]);
    actionGO->SetActive(true);
    currentActionIconIndex = 0;
    // Also cancels a pending hide from the last reset, which would take the new icon away.
    accumTime = accumTimeRandomIcon = hidesIconIn = 0;
    state = State::SHOW_ACTION_ICONS;
}

void ActionButtonUI::RunIcons(float delta) {
    accumTime += delta;
    accumTimeRandomIcon += delta;
    if (accumTimeRandomIcon > 0.1f) {
        accumTimeRandomIcon = 0;
        currentActionIconIndex = (currentActionIconIndex + 1) % icons.size();
        iconImage->SetSprite(icons[currentActionIconIndex]);
        PlaySound(SndId::FillMeter);
    }
    // Stops after a full second, and then on the chosen icon; with four icons that takes at most
    // three more changes.
    if (accumTime <= 1 || currentActionIconIndex != selectedActionIndex) return;
    state = State::READY_TO_USE;
    Post(EvnActionMeterEndAnimation::notifier, this);
}

void ActionButtonUI::Empty(float delta) {
    // The part of the time that is gone: with 5 seconds, a frame of 0.1 adds 0.02. A duration of
    // zero empties at once instead of dividing by it.
    accumTimeEmptying = emptyingSpeed > 0 ? accumTimeEmptying + delta / emptyingSpeed : 1;
    timeLeftBar->SetFillAmount(1 - Clamp01(accumTimeEmptying));
    if (accumTimeEmptying >= 1) Reset();
}

}   // namespace korvanta
