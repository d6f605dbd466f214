#include "engine/canvas/input_field.h"

#include "engine/base/clock.h"
#include "engine/device/clipboard.h"
#include "engine/input/input.h"
#include "engine/scene/value_types.h"

namespace engine {

static bool IsSecondHalf(char16_t unit) { return unit >= 0xDC00 && unit < 0xE000; }
static bool IsLetter(char16_t unit) { return unit > 127 || std::isalnum(unit); }

// Whole characters only, without line breaks and other signs that no key writes.
static std::u16string Fit(std::u16string_view units, std::size_t limit) {
    std::u16string line;
    for (const char16_t unit : units)
        if (unit >= 32 && unit != 127) line += unit;
    if (line.size() <= limit) return line;
    line.resize(limit > 0 && IsSecondHalf(line[limit]) ? limit - 1 : limit);
    return line;
}

void InputField::Describe(Fields<InputField>& f) {
    f.Base<Selectable>();
    f("text", &InputField::text);
    f("characterLimit", &InputField::characterLimit).Range(0, 100000);
    f("label", &InputField::label).Required();
    f("placeholder", &InputField::placeholder);
    f("caret", &InputField::caret);
    f("selection", &InputField::selection);
    f("onValueChanged", &InputField::onValueChanged);
    f("onEndEdit", &InputField::onEndEdit);
    f.Operation("SetText", &InputField::SetText);
    f.Operation("Focus", &InputField::Focus);
}

void InputField::OnEnable() {
    Selectable::OnEnable();
    if (ToUtf8(units) != text) SetQuietly(text);   // as data gives it
    ShowText();
    ShowCaret();
}

void InputField::OnDisable() {
    Selectable::OnDisable();
    if (std::exchange(isFocused, false)) onEndEdit(GetText());   // what was typed stays
}

// --- the text ---

void InputField::SetQuietly(const std::string& value) {
    units = Fit(ToUtf16(value), characterLimit > 0 ? static_cast<std::size_t>(characterLimit) : value.size());
    at = from = units.size();
    ShowText();
    if (IsRunning()) ShowCaret();
}

void InputField::SetText(const std::string& value) {
    const std::string old = GetText();
    SetQuietly(value);
    if (GetText() != old) onValueChanged(GetText());
}

void InputField::Change(std::u16string newUnits, std::size_t newCaret) {
    const bool isNew = newUnits != units;
    units = std::move(newUnits);
    at = from = std::min(newCaret, units.size());
    blinkSince = Clock::UnscaledNow();
    ShowText();
    if (isNew) onValueChanged(GetText());
}

// In place of what is marked.
void InputField::Insert(std::u16string_view typed) {
    const std::size_t low = std::min(at, from), high = std::max(at, from), kept = units.size() - (high - low);
    const std::size_t limit = characterLimit > 0 ? static_cast<std::size_t>(characterLimit) : kept + typed.size();
    const std::u16string added = Fit(typed, limit > kept ? limit - kept : 0);
    Change(units.substr(0, low) + added + units.substr(high), low + added.size());
}

std::u16string InputField::Marked() const { return units.substr(std::min(at, from), std::max(at, from) - std::min(at, from)); }

// --- focus ---

void InputField::Focus() { Pointers::Select(&Owner()); }

void InputField::OnSelect() {
    if (isFocused || !IsInteractable()) return;
    isFocused = true;
    before = units;
    from = 0, at = units.size();
    blinkSince = Clock::UnscaledNow();
}

void InputField::OnDeselect() {
    if (!isFocused) return;
    isFocused = false;
    from = at;
    ShowCaret();
    onEndEdit(GetText());
}

void InputField::EndEdit() {
    if (isFocused) Pointers::Select(nullptr);
}

void InputField::OnSubmit() {
    if (isFocused) EndEdit();
    else OnSelect();
}

// --- pointer ---

std::size_t InputField::UnitAt(const PointerEvent& event) const {
    if (!event.canvas || !label) return units.size();
    const Rect& line = label->GetRect();
    const float x = event.canvas->ScreenToLocal(event.position, line).x - line.Local().x;
    for (const auto& character : label->Layout().characters)
        if (x < character.pen.x + character.width / 2) return static_cast<std::size_t>(character.unit);
    return units.size();
}

void InputField::OnPointerDown(PointerEvent& event) {
    Selectable::OnPointerDown(event);
    if (!IsInteractable()) return;
    const bool isSecond = isFocused && Clock::UnscaledNow() - lastPress < 0.35;
    lastPress = Clock::UnscaledNow();
    const bool wasFocused = isFocused;
    Focus();
    if (MarksAll()) from = 0, at = units.size();
    else if (isSecond) from = Step(Step(UnitAt(event), true, true), false, true), at = Step(from, true, true);
    else if (wasFocused) MoveCaret(UnitAt(event), false);
}

void InputField::OnDrag(PointerEvent& event) {
    if (isFocused && !MarksAll()) MoveCaret(UnitAt(event), true);
}

// --- keys ---

void InputField::MoveCaret(std::size_t to, bool marks) {
    at = std::min(to, units.size());
    if (!marks) from = at;
    blinkSince = Clock::UnscaledNow();
}

std::size_t InputField::Step(std::size_t place, bool forward, bool byWord) const {
    const auto next = [&] {
        place = forward ? std::min(place + 1, units.size()) : place - (place > 0);
        if (place > 0 && place < units.size() && IsSecondHalf(units[place])) place += forward ? 1 : -1;
    };
    const auto ahead = [&] { return forward ? (place < units.size() ? units[place] : u' ') : place > 0 ? units[place - 1] : u' '; };
    const auto isAtEnd = [&] { return forward ? place == units.size() : place == 0; };
    if (!byWord) return next(), place;
    while (!isAtEnd() && !IsLetter(ahead())) next();
    while (!isAtEnd() && IsLetter(ahead())) next();
    return place;
}

bool InputField::Pressed(Key key) {
    const double now = Clock::UnscaledNow();
    if (Input::KeyDown(key)) {
        repeated = key, nextRepeat = now + 0.4;
        return true;
    }
    if (repeated != key || !Input::KeyHeld(key) || now < nextRepeat) return false;
    nextRepeat = now + 0.04;
    return true;
}

void InputField::RunKeys() {
    const auto held = [](Key left, Key right) { return Input::KeyHeld(left) || Input::KeyHeld(right); };
    const bool marks = held(Key::LeftShift, Key::RightShift), control = held(Key::LeftControl, Key::RightControl), hasMarked = at != from;
    for (const bool forward : {false, true}) {
        if (Pressed(forward ? Key::Right : Key::Left))
            MoveCaret(hasMarked && !marks ? (forward ? std::max(at, from) : std::min(at, from)) : Step(at, forward, control), marks);
        if (!Pressed(forward ? Key::Delete : Key::Backspace)) continue;
        if (!hasMarked) from = Step(at, forward, control);
        Insert(u"");
    }
    if (Pressed(Key::Home)) MoveCaret(0, marks);
    if (Pressed(Key::End)) MoveCaret(units.size(), marks);
    if (control) {
        if (Input::KeyDown(Key::A)) from = 0, at = units.size();
        if ((Input::KeyDown(Key::C) || Input::KeyDown(Key::X)) && hasMarked) Clipboard::SetText(ToUtf8(Marked()));
        if (Input::KeyDown(Key::X) && hasMarked) Insert(u"");
        if (Pressed(Key::V)) Insert(ToUtf16(Clipboard::Text()));
    } else if (!Input::Typed().empty()) {
        Insert(ToUtf16(Input::Typed()));
    }
    if (Input::KeyDown(Key::Escape)) {
        Input::Swallow(Key::Escape);
        Change(before, before.size());
        EndEdit();
    }
}

void InputField::OnFrame() {
    if (!isFocused) return;
    if (!IsInteractable()) return EndEdit();
    Input::ExpectText();
    RunKeys();
    ShowCaret();
}

// --- what is seen ---

void InputField::ShowText() {
    text = ToUtf8(units);
    if (label) label->SetText(text);
    SetActive(placeholder, units.empty());
}

float InputField::PlaceOf(std::size_t unit) const {
    const auto& characters = label->Layout().characters;
    for (const auto& character : characters)
        if (static_cast<std::size_t>(character.unit) >= unit) return character.pen.x;
    return characters.empty() ? 0 : characters.back().pen.x + characters.back().width;
}

void InputField::ShowCaret() {
    SetActive(selection, isFocused && at != from);
    SetActive(caret, isFocused && at == from && std::fmod(Clock::UnscaledNow() - blinkSince, 1.0) < 0.6);
    if (!label) return;
    const float place = PlaceOf(at), other = PlaceOf(from);
    if (caret) caret->SetAnchoredPosition({place, caret->AnchoredPosition().y});
    if (selection) {
        selection->SetAnchoredPosition({std::min(place, other), selection->AnchoredPosition().y});
        selection->SetWidth(std::abs(place - other));
    }
    // At rest it shows its beginning; while somebody types the line moves as little as shows the caret.
    Rect* line = label->GetRect().ParentRect();
    const Rect* window = line ? line->ParentRect() : nullptr;
    if (!window) return;
    const float room = window->Size().x - 4, all = PlaceOf(units.size());
    const float shift =
        isFocused ? Clamp(line->AnchoredPosition().x, std::max(-place, std::min(0.0f, room - all)), std::min(0.0f, room - place)) : 0;
    line->SetAnchoredPosition({shift, line->AnchoredPosition().y});
}

}   // namespace engine
