#pragma once
#include "engine/canvas/selectable.h"

namespace engine {

class ToggleGroup;

// On or off: a switch, a check box, a tab.
class Toggle : public Selectable, public PointerClickHandler, public SubmitHandler {
public:
    static void Describe(Fields<Toggle>& f);
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

    bool IsOn() const { return isOn; }
    void SetIsOn(bool value);      // also raises the event, when something changes
    void SetQuietly(bool value);   // nobody is told, not even of those in its group that go off
    void Turn();                   // as a press does: nothing while it is not interactable
    Event<bool> onValueChanged;

    void OnPointerClick(PointerEvent&) override { Turn(); }
    void OnSubmit() override { Turn(); }

    Ref<ToggleGroup> group;             // of which one is on; unless named, the nearest above
    Ref<Object> mark, page;             // shown only when on: its own mark, and what it opens
    std::vector<Ref<Graphic>> tinted;   // in one colour or the other
    Color onColor, offColor;
    Ref<Rect> knob;   // slides from the left to the right end of its parent

protected:
    virtual void OnTurned() {}   // before it changes

private:
    friend class ToggleGroup;
    ToggleGroup* Group() const;
    void Set(bool value, bool tells);
    void SwitchOthersOff(bool tell);
    void ShowState();
    void MoveKnob(float share);

    bool isOn = false;
    float knobShare = 0;
    int switchedOn = 0;   // when, as a number that grows; 0: by its data
};

// Keeps one of its toggles on.
class ToggleGroup final : public Component {
public:
    static void Describe(Fields<ToggleGroup>& f);
    bool allowsNone = false;   // pressing the one that is on switches it off

    Toggle* Chosen() const;
};

}   // namespace engine
