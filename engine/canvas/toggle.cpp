#include "engine/canvas/toggle.h"

#include "engine/base/clock.h"
#include "engine/scene/value_types.h"

namespace engine {

void Toggle::Describe(Fields<Toggle>& f) {
    f.Base<Selectable>();
    f("isOn", &Toggle::isOn, &Toggle::ShowState);
    f("onValueChanged", &Toggle::onValueChanged);
    f("group", &Toggle::group);
    f("mark", &Toggle::mark);
    f("page", &Toggle::page);
    f("tinted", &Toggle::tinted);
    f("onColor", &Toggle::onColor);
    f("offColor", &Toggle::offColor);
    f("knob", &Toggle::knob);
    f.Operation("SetIsOn", &Toggle::SetIsOn);
    f.Operation("Turn", &Toggle::Turn);
}

void Toggle::OnEnable() {
    Selectable::OnEnable();
    if (!group) group = Owner().GetAbove<ToggleGroup>();
    if (group) group->Add(*this);
    ShowState();
    MoveKnob(isOn);
}

void Toggle::OnDisable() {
    Selectable::OnDisable();
    if (group) group->Remove(*this);
}

void Toggle::OnLateFrame() {
    Selectable::OnLateFrame();
    if (knob && knobShare != isOn) MoveKnob(MoveTowards(knobShare, isOn, Clock::UnscaledDelta() / FindMeasure("release", 0.133f)));
}

void Toggle::Turn() {
    if (!IsInteractable() || (isOn && group && !group->allowsNone)) return;
    SetIsOn(!isOn);
}

void Toggle::SetQuietly(bool value) {
    if (isOn == value) return;
    isOn = value;
    ShowState();
}

void Toggle::SetIsOn(bool value) {
    if (isOn == value) return;
    SetQuietly(value);
    if (isOn && group) group->SwitchOthersOff(*this);
    onValueChanged(isOn);
}

void Toggle::ShowState() {
    for (const auto& shown : {mark, page})
        if (shown) shown->SetActive(isOn);
    for (const auto& graphic : tinted)
        if (graphic) graphic->SetColor(isOn ? onColor : offColor);
}

void Toggle::MoveKnob(float share) {
    knobShare = share;
    if (!knob) return;
    knob->SetAnchor({{share, 0.5f}, {share, 0.5f}});
    knob->SetPivot({share, 0.5f});
}

void ToggleGroup::Describe(Fields<ToggleGroup>& f) { f("allowsNone", &ToggleGroup::allowsNone); }

void ToggleGroup::Add(Toggle& toggle) {
    // The first that is on stays.
    if (toggle.isOn && Chosen()) toggle.SetQuietly(false);
    toggles.emplace_back(toggle);
}

Toggle* ToggleGroup::Chosen() const {
    for (const auto& toggle : toggles)
        if (toggle && toggle->isOn) return toggle.Get();
    return nullptr;
}

void ToggleGroup::SwitchOthersOff(const Toggle& chosen) {
    const auto all = toggles;   // listeners may add or end some
    for (const auto& toggle : all)
        if (toggle && toggle.Get() != &chosen) toggle->SetIsOn(false);
}

}   // namespace engine
