/*
 * Switches that are on or off, alone or in groups where one that goes on puts the others off.
 * Shown toggles enter themselves in one shared list, which a group searches for its members.
 * SetIsOn, SetQuietly and Turn all end in Set, which changes the state and what is seen; the knob
 * follows in OnLateFrame.
 */
#include "engine/canvas/toggle.h"

#include "engine/base/clock.h"
#include "engine/scene/value_types.h"

namespace engine {

// Those that are shown. Whose group they are in is looked up when needed: rows from pools change their parents.
static std::vector<Toggle*>& Toggles() {
    static std::vector<Toggle*> all;
    return all;
}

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
    // Of several that are on, the one that was switched last stays, else the first.
    const ToggleGroup* own = isOn ? Group() : nullptr;
    // This one is not in the list yet, so Chosen can only find another. Whoever loses goes off
    // without an event.
    if (const Toggle* other = own ? own->Chosen() : nullptr) {
        if (other->switchedOn < switchedOn) SwitchOthersOff(false);
        else isOn = false;
    }
    Toggles().push_back(this);
    ShowState();
    // At once: the knob slides only for changes while it is shown.
    MoveKnob(isOn);
}

void Toggle::OnDisable() {
    Selectable::OnDisable();
    std::erase(Toggles(), this);
}

void Toggle::OnLateFrame() {
    Selectable::OnLateFrame();
    // `isOn` counts as 1 or 0 here, the two ends of the knob's way.
    if (knob && knobShare != isOn) MoveKnob(MoveTowards(knobShare, isOn, Clock::UnscaledDelta() / FindMeasure("release", 0.133f)));
}

ToggleGroup* Toggle::Group() const { return group ? group.Get() : Owner().GetAbove<ToggleGroup>(); }

void Toggle::Turn() {
    if (!IsInteractable()) return;
    const ToggleGroup* own = isOn ? Group() : nullptr;
    // A press cannot switch off the chosen one of such a group; SetIsOn still can.
    if (own && !own->allowsNone) return;
    OnTurned();
    SetIsOn(!isOn);
}

void Toggle::SetQuietly(bool value) { Set(value, false); }
void Toggle::SetIsOn(bool value) { Set(value, true); }

void Toggle::Set(bool value, bool tells) {
    // Shared by all toggles and growing, so the higher number was switched on later.
    static int switches = 0;
    const bool isNew = std::exchange(isOn, value) != value;
    if (isNew) ShowState();
    if (isOn) {
        // Also when it was on already: it becomes the latest and the others go off, but it raises
        // no event itself.
        switchedOn = ++switches;
        SwitchOthersOff(tells);
    }
    // Comes last, so listeners find the others already off.
    if (isNew && tells) onValueChanged(isOn);
}

void Toggle::SwitchOthersOff(bool tell) {
    const ToggleGroup* own = Group();
    if (!own) return;
    const std::vector<Ref<Toggle>> all(Toggles().begin(), Toggles().end());   // listeners may add or end some
    // Each is looked at again just before its turn, as a listener may have changed it. Set with
    // false does not lead back here.
    for (const auto& other : all)
        if (other && other.Get() != this && other->isOn && other->Group() == own) other->Set(false, tell);
}

void Toggle::ShowState() {
    for (const auto& shown : {mark, page}) SetActive(shown, isOn);
    for (const auto& graphic : tinted)
        if (graphic) graphic->SetColor(isOn ? onColor : offColor);
}

void Toggle::MoveKnob(float share) {
    knobShare = share;
    if (!knob) return;
    knob->SetAnchor({{share, 0.5f}, {share, 0.5f}});
    // The pivot moves along with the anchor: at 0 the knob's left edge is on the track's left, at
    // 1 right meets right, so it does not stick out.
    knob->SetPivot({share, 0.5f});
}

void ToggleGroup::Describe(Fields<ToggleGroup>& f) { f("allowsNone", &ToggleGroup::allowsNone); }

// Finds only toggles that are enabled; null when none of the group is on.
Toggle* ToggleGroup::Chosen() const {
    const auto found =
        std::find_if(Toggles().begin(), Toggles().end(), [this](const Toggle* one) { return one->isOn && one->Group() == this; });
    return found == Toggles().end() ? nullptr : *found;
}

}   // namespace engine
