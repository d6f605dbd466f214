/*
 * Shows the chosen option in a label and lets another be picked from a copy of the list. Opening
 * puts an object over the whole canvas and the copy inside it; the reference to that object is
 * also the open state, so closing is one destruction. A picked row and outside code meet in the
 * same clamped setter, which raises the event when the value really changes.
 */
#include "engine/canvas/dropdown.h"

#include "engine/canvas/button.h"
#include "engine/canvas/scroll_view.h"
#include "engine/canvas/toggle.h"
#include "engine/input/input.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"

namespace engine {

void Dropdown::Describe(Fields<Dropdown>& f) {
    f.Base<Selectable>();
    f("options", &Dropdown::options, &Dropdown::ShowValue);
    f("value", &Dropdown::value, &Dropdown::ShowValue);
    f("onValueChanged", &Dropdown::onValueChanged);
    f("label", &Dropdown::label).Required();
    f("list", &Dropdown::list).Required();
    f("highest", &Dropdown::highest).Range(1, 10000);
    f.Operation("SetValue", &Dropdown::SetValue);
}

void Dropdown::OnEnable() {
    Selectable::OnEnable();
    ShowValue();
}

void Dropdown::OnDisable() {
    Selectable::OnDisable();
    Close();
}

void Dropdown::ShowValue() {
    // The described fields can set any number here without clamping, so a negative value shows the
    // first option and one past the end shows no text.
    const auto chosen = static_cast<std::size_t>(std::max(0, value));
    if (label) label->SetText(chosen < options.size() ? options[chosen] : "");
}

void Dropdown::SetOptions(std::vector<std::string> newOptions) {
    // The open rows carry the old texts and indices, so they go before the options change.
    Close();
    options = std::move(newOptions);
    // Clamped again to the new options: value 4 with three options becomes 2, without an event.
    SetQuietly(value);
}

void Dropdown::SetQuietly(int newValue) {
    value = Clamp(newValue, 0, std::max(0, static_cast<int>(options.size()) - 1));
    ShowValue();
}

void Dropdown::SetValue(int newValue) {
    const int before = value;
    SetQuietly(newValue);
    // Compares after clamping: with three options and value 2, asking for 9 raises nothing.
    if (value != before) onValueChanged(value);
}

void Dropdown::OnSubmit() {
    if (!IsInteractable()) return;
    if (IsOpen()) Close();
    else Open();
}

void Dropdown::Open() {
    const Canvas* canvas = Canvas::Above(Owner());
    if (IsOpen() || !canvas || !list || options.empty()) return;
    // A press beside the list closes it and reaches nothing else.
    Object& front = Object::Create("Dropdown", &canvas->Owner());
    blocker = front;
    front.layer = Owner().layer;
    front.GetOrAdd<Rect>().SetAnchor({Vec2(0), Vec2(1)});
    front.Add<Touchable>();
    front.Add<Button>().onClick.Add(this, &Dropdown::Close);

    Object& open = Clone(list->Owner(), &front);
    open.SetActive(true);
    auto* item = open.GetBelow<Toggle>(true);
    if (!item) return;
    Object& rows = *item->Owner().Parent();
    for (int i = 0; i < static_cast<int>(options.size()); ++i) {
        Toggle& row = Clone(*item, &rows);
        // Marked before the handler is added, so marking the current row cannot count as a choice.
        row.SetQuietly(i == value);
        // The new state is ignored, so switching off the row already chosen also picks it and
        // closes the list.
        row.onValueChanged.Add(this, [this, i](bool) { Choose(i); });
        if (auto* text = row.Owner().GetBelow<Label>()) text->SetText(options[i]);
    }
    // Removed before a row is looked up by value below, as the pattern would take up an index
    // among the children.
    DestroyNow(item->Owner());
    Rect& openRect = open.GetOrAdd<Rect>();
    const Rect* content = rows.Get<Rect>();
    // The content's height plus what the list needs around its view: content 300, list 200 and
    // view 180 ask for 320, unless that is above the highest.
    PlaceList(openRect, std::min(highest, content ? content->Size().y + openRect.Size().y - content->ParentRect()->Size().y : highest));
    if (auto* scroll = open.GetBelow<ScrollView>()) scroll->Reveal(*rows.Children()[value]->Get<Rect>());
}

// Below the dropdown, as wide as it; above where there is more room.
void Dropdown::PlaceList(Rect& open, float height) const {
    const Object& front = *open.Owner().Parent();
    const auto corners = Owner().Get<Rect>()->WorldCorners();
    const Vec2 low = front.ToLocal(corners[0]), high = front.ToLocal(corners[2]);
    const Area room = open.ParentRect()->Local();
    // With 100 below, 300 above and a height of 200 it opens above. When neither side is enough,
    // the larger one wins and the height is cut to it.
    const bool below = low.y - room.y >= height || low.y - room.y >= room.Top() - high.y;
    open.SetAnchor({Vec2(0), Vec2(0)});
    // The pivot is on the edge that touches the dropdown, so the list grows away from it.
    open.SetPivot({0, below ? 1 : 0});
    open.SetSizeDelta({high.x - low.x, std::min(height, below ? low.y - room.y : room.Top() - high.y)});
    open.SetAnchoredPosition({low.x - room.x, (below ? low.y : high.y) - room.y});
}

void Dropdown::Choose(int option) {
    // Closed first, so that whoever hears the event finds the list already shut.
    Close();
    SetValue(option);
}

void Dropdown::Close() {
    Destroy(blocker);
    blocker = nullptr;
}

void Dropdown::OnFrame() {
    if (!IsOpen() || !Input::KeyDown(Key::Escape)) return;
    Input::Swallow(Key::Escape);
    Close();
}

}   // namespace engine
