#pragma once
#include "engine/canvas/label.h"
#include "engine/canvas/selectable.h"

namespace engine {

// One of several options, chosen from a list that opens in front of everything.
class Dropdown final : public Selectable, public PointerClickHandler, public SubmitHandler {
public:
    static void Describe(Fields<Dropdown>& f);
    static constexpr auto frameOrder = FrameOrder::Input;   // Escape closes the list only
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    int Value() const { return value; }
    void SetValue(int newValue);   // also raises the event, when something changes
    void SetQuietly(int newValue);
    Event<int> onValueChanged;

    const std::vector<std::string>& Options() const { return options; }
    void SetOptions(std::vector<std::string> newOptions);

    bool IsOpen() const { return static_cast<bool>(blocker); }
    void Open();
    void Close();

    Ref<Label> label;      // what is chosen
    Ref<Rect> list;        // switched off; a copy opens, with one of its toggle for each option
    float highest = 480;   // of the open list; more options scroll

    void OnPointerClick(PointerEvent&) override { OnSubmit(); }
    void OnSubmit() override;

private:
    void ShowValue();
    void Choose(int option);
    void PlaceList(Rect& open, float height) const;
    std::vector<std::string> options;
    int value = 0;
    Ref<Object> blocker;   // in front of the canvas, with the open list in it
};

}   // namespace engine
