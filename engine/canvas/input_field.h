#pragma once
#include "engine/canvas/label.h"
#include "engine/canvas/selectable.h"

namespace engine {

enum class Key;

// One line of text to type. Positions and the limit count 16-bit text units, as the game's texts do.
class InputField final : public Selectable, public PointerClickHandler, public DragHandler, public SubmitHandler {
public:
    static void Describe(Fields<InputField>& f);
    static constexpr auto frameOrder = FrameOrder::Input;   // its keys are its own
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    const std::string& GetText() const { return text; }
    void SetText(const std::string& value);   // also raises the event, when something changes
    void SetQuietly(const std::string& value);
    Event<std::string> onValueChanged;
    Event<std::string> onEndEdit;   // Enter, Escape (which takes the changes back) or a press elsewhere

    bool IsFocused() const { return isFocused; }
    void Focus();   // with the whole text marked
    void EndEdit();

    int characterLimit = 0;       // 0: none
    bool staysMarked = false;     // a touch marks the whole text, too, until something is typed
    Ref<Label> label;             // on a line of its own, which moves when the text is too long
    Ref<Object> placeholder;      // shown while there is no text
    Ref<Rect> caret, selection;   // beside the label

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerClick(PointerEvent&) override {}
    void OnDrag(PointerEvent& event) override;
    void OnSubmit() override;
    void OnSelect() override;
    void OnDeselect() override;
    bool KeepsKeys() const override { return isFocused; }

private:
    void Change(std::u16string newUnits, std::size_t newCaret);
    void Insert(std::u16string_view typed);
    void RunKeys();
    void MoveCaret(std::size_t to, bool marks);
    std::size_t Step(std::size_t from, bool forward, bool byWord) const;
    std::u16string Marked() const;
    bool Pressed(Key key);   // again and again while it is held
    std::size_t UnitAt(const PointerEvent& event) const;
    bool MarksAll() const { return staysMarked && units == before; }
    float PlaceOf(std::size_t unit) const;   // from the left of the line
    void ShowText();
    void ShowCaret();

    std::string text;
    std::u16string units, before;   // the same text, once it has been shown or set; and before the editing
    std::size_t at = 0, from = 0;   // the caret, and the other end of what is marked
    bool isFocused = false;
    double blinkSince = 0, nextRepeat = 0, lastPress = -1;
    Key repeated{};
};

}   // namespace engine
