/*
 * Lets the player lay several pieces on a crest and pick one to work on. Items and slots share one
 * index: slot i shows item i, and slots past the end of the list are free. A click on a part goes
 * from OnPartClicked to Make, and the result either replaces the chosen piece or goes through Add,
 * which holds the list to the number of slots. Select then sets the chosen index and redraws the
 * slots. Loading clears the list, adds the saved pieces and ends with nothing chosen.
 */
#include "game/identity/editors/emblem_items_editor.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/motion/tween.h"
#include "engine/scene/resources.h"
#include "engine/scene/value_types.h"
#include "game/core/math_utils.h"
#include "game/identity/crests/emblem_generator.h"
#include "game/identity/crests/emblem_label.h"

namespace korvanta {

// --- a place ---

void EmblemItem::Describe(Fields<EmblemItem>& f) {
    f("selectButton", &EmblemItem::selectButton).Required();
    f("freeButton", &EmblemItem::freeButton).Required();
    f("imgIcon", &EmblemItem::imgIcon).Required();
    f("selectedImage", &EmblemItem::selectedImage).Required();
    f("deletePivot", &EmblemItem::deletePivot).Required();
}

void EmblemItem::Show(const std::shared_ptr<Sprite>& icon, bool selected) {
    selectButton->Owner().SetActive(icon != nullptr);
    freeButton->Owner().SetActive(!icon);
    if (icon) imgIcon->SetSprite(icon);
    selectedImage->SetActive(selected);
}

// --- all of them ---

void EmblemItemsEditor::Describe(Fields<EmblemItemsEditor>& f) {
    f.Base<EmblemPartEditor>();
    f("slots", &EmblemItemsEditor::slots);
    f("deleteButton", &EmblemItemsEditor::deleteButton).Required();
}

void EmblemItemsEditor::OnCreate() {
    for (std::size_t i = 0; i < slots.size(); ++i) {
        const auto click = [this, i] { OnSlotClicked(static_cast<int>(i)); };
        slots[i]->selectButton->onClick.Add(this, click);
        slots[i]->freeButton->onClick.Add(this, click);
    }
    deleteButton->onClick.Add(this, &EmblemItemsEditor::RemoveItem);
}

void EmblemItemsEditor::Show() {
    // The base creates the grid buttons on first use, and ShowSlots takes its icons from them, so
    // this comes before Select.
    EmblemPartEditor::Show();
    Select(-1);
}

void EmblemItemsEditor::OnSlotClicked(int index) {
    // With two items, slot 2 and those after it are free, and a click there gives -1. So does a
    // second click on the chosen slot.
    const bool isFree = index >= static_cast<int>(items.size());
    Select(isFree || index == chosen ? -1 : index);
}

void EmblemItemsEditor::Select(int index) {
    chosen = index;
    ShowSlots();
}

void EmblemItemsEditor::ShowSlots() {
    for (std::size_t i = 0; i < slots.size(); ++i) {
        // The icon is borrowed from the grid button with the same entry id. Before the grid exists
        // there is none to find, and a slot looks free even if it has an item, until Show redraws
        // it.
        const auto button =
            i < items.size() ? std::ranges::find(buttons, items[i].entryId, [](const auto& one) { return one->entryId; }) : buttons.end();
        slots[i]->Show(button == buttons.end() ? nullptr : (*button)->icon->GetSprite(), static_cast<int>(i) == chosen);
    }
    deleteButton->Owner().SetActive(chosen >= 0);
    if (chosen >= 0) deleteButton->Owner().SetParent(slots[chosen]->deletePivot.Get());
    MarkChosen(chosen < 0 ? "" : Chosen()->entryId);
}

// Takes over the object: it is placed on the stage and kept, or destroyed if there is no room, so
// a caller must not use it after false.
bool EmblemItemsEditor::Add(EmblemPiece piece) {
    if (!piece.object) return false;
    if (items.size() >= slots.size()) {
        Log::Warning("A crest has room for {0} of these: {1} is left out", slots.size(), piece.entryId);
        DestroyNow(piece.object);
        return false;
    }
    EmblemStage::Place(*piece.object, piece.place);
    items.push_back(std::move(piece));
    return true;
}

void EmblemItemsEditor::OnPartClicked(const std::string& entryId) {
    if (!Chosen() && items.size() >= slots.size()) return;
    EmblemPiece made = Make(entryId, Chosen());
    // If Make gives no object, replaced stays null and Add turns the empty piece down, so the
    // chosen piece remains as it was.
    if (EmblemPiece* replaced = made.object ? Chosen() : nullptr) {
        DestroyNow(replaced->object);
        *replaced = std::move(made);
        ShowPlace();
        Select(chosen);
    } else if (Add(std::move(made))) {
        Select(static_cast<int>(items.size()) - 1);
    } else {
        return;
    }
    // The tween holds the object and looks its item up on each call, because the list can change
    // meanwhile and a pointer into it would dangle.
    const auto drop = [this, piece = Chosen()->object](float share) {
        const auto found = std::ranges::find(items, piece, &EmblemPiece::object);
        if (found == items.end()) return;
        EmblemPlace place = found->place;
        // Only the copy is enlarged, so the stored scale stays true. It runs from 1.2 times to 1;
        // where the easing overshoots to a share of 1.1, the unclamped result is 0.98.
        place.scale *= LerpUnclamped(1.2f, 1.0f, share);
        EmblemStage::Place(*piece, place);
    };
    StartTween(*this, 0.233f, Ease::OutBack, drop);
}

void EmblemItemsEditor::RemoveItem() {
    if (!Chosen()) return;
    DestroyNow(Chosen()->object);
    // Later items move down one index, so chosen would now mean the next piece or the end; Select
    // must follow.
    items.erase(items.begin() + chosen);
    Select(-1);
}

void EmblemItemsEditor::Clear() {
    for (const auto& item : items) DestroyNow(item.object);
    items.clear();
    // Set directly, without redrawing the slots: the loaders that call this finish with
    // Select(-1).
    chosen = -1;
}

// --- pictures ---

std::shared_ptr<Sprite> EmblemDecorationsEditor::IconOf(const EmblemPartEntry& part) const {
    return Resources::Load<Sprite>("Emblems/DecorationsIcons/" + part.AssetName);
}

std::span<const float> EmblemDecorationsEditor::Scales() const {
    static constexpr float decoScales[] = {0.2f, 0.3f, 0.4f, 0.5f, 0.6f, 0.7f, 0.8f, 0.9f, 1};
    return decoScales;
}

EmblemPiece EmblemDecorationsEditor::Make(const std::string& entryId, const EmblemPiece*) {
    return {entryId, EmblemCameraRender::Instance()->CreateDecorationObject(entryId), {.scale = 0.5f}};
}

void EmblemDecorationsEditor::LoadFromDef(const EmblemDataDefinition& ed, EmblemStage::Order& order) {
    Clear();
    for (const auto& def : ed.decos) {
        // An id that the catalog lacks becomes decoration1, and WriteTo then saves that id.
        const std::string id = EmblemDecorationsMasterList::Instance().GetEntryById(def.decoEntryId) ? def.decoEntryId : "decoration1";
        EmblemPiece piece = Make(id, nullptr);
        piece.place = def.Place();
        // The piece has been moved from by now, hence items.back(). One that was left out gets no
        // entry in the order.
        if (Add(std::move(piece))) order.emplace_back(items.back().object, def.decoSiblingIndex);
    }
    Select(-1);
}

// Appends to ed.decos without clearing it. The layer comes from the object, since ChangeOrder
// changes it only there.
void EmblemDecorationsEditor::WriteTo(EmblemDataDefinition& ed) const {
    for (const auto& [entryId, object, place] : items)
        ed.decos.push_back({entryId, place.at.x, place.at.y, place.scale, place.rotation, object->SiblingIndex(), place.isFlipped});
}

// --- letters ---

void EmblemLabelEditor::Describe(Fields<EmblemLabelEditor>& f) {
    f.Base<EmblemItemsEditor>();
    f("nameInputField", &EmblemLabelEditor::nameInputField).Required();
}

void EmblemLabelEditor::OnCreate() {
    EmblemItemsEditor::OnCreate();
    nameInputField->onValueChanged.Add(this, &EmblemLabelEditor::SetName);
}

std::span<const float> EmblemLabelEditor::Scales() const {
    static constexpr float lblScales[] = {0.5f, 0.6f, 0.7f, 0.8f, 0.9f, 1, 1.1f, 1.2f, 1.5f, 2, 2.5f, 3};
    return lblScales;
}

static EmblemLabel& LabelOf(const EmblemPiece& piece) { return *piece.object->Get<EmblemLabel>(); }

EmblemPiece EmblemLabelEditor::Make(const std::string& entryId, const EmblemPiece* replaced) {
    // A replacement keeps the text and place of the old label. Its colours come from the fields,
    // which Select has filled from that same label.
    const std::string text = replaced ? LabelOf(*replaced).GetText() : "AAAA";
    return {entryId, EmblemCameraRender::Instance()->CreateLabelObject(entryId, text, backgroundColor, fontLabelColor),
            replaced ? replaced->place : EmblemPlace()};
}

void EmblemLabelEditor::Select(int index) {
    EmblemItemsEditor::Select(index);
    nameInputField->SetInteractable(Chosen() != nullptr);
    nameInputField->SetQuietly(Chosen() ? LabelOf(*Chosen()).GetText() : "");
    if (!Chosen()) return;
    // The tools change one of these fields and Paint writes both to the label, so they must start
    // from its own colours, or the other one would be overwritten.
    fontLabelColor = LabelOf(*Chosen()).GetLabelColor();
    backgroundColor = LabelOf(*Chosen()).GetBackgroundColor();
}

void EmblemLabelEditor::SetName(const std::string& text) {
    if (Chosen()) LabelOf(*Chosen()).SetLabel(text);
}

void EmblemLabelEditor::Paint() {
    LabelOf(*Chosen()).SetLabelColor(fontLabelColor);
    LabelOf(*Chosen()).SetBackgrundColor(backgroundColor);
}

void EmblemLabelEditor::LoadFromDef(const EmblemDataDefinition& ed, EmblemStage::Order& order) {
    Clear();
    for (const auto& def : ed.labels) {
        // Make reads these fields, so they are set first. In the saved data colour 1 is the plate
        // and colour 2 the letters, the reverse of ColorAt.
        backgroundColor = ColorEx::ConvertFromInt(def.labelColor1), fontLabelColor = ColorEx::ConvertFromInt(def.labelColor2);
        const std::string id = EmblemLabelsMasterList::Instance().GetEntryById(def.labelEntryId) ? def.labelEntryId : "labelHorizontalC";
        EmblemPiece piece = Make(id, nullptr);
        if (piece.object) LabelOf(piece).SetLabel(def.labelText);
        piece.place = def.Place();
        if (Add(std::move(piece))) order.emplace_back(items.back().object, def.labelSiblingIndex);
    }
    Select(-1);
}

void EmblemLabelEditor::WriteTo(EmblemDataDefinition& ed) const {
    for (const auto& item : items) {
        // Text and colours are read from each label itself, as the fields hold just one pair.
        const EmblemLabel& label = LabelOf(item);
        const EmblemPlace& place = item.place;
        ed.labels.push_back({item.entryId, ColorEx::ConvertFromColor(label.GetBackgroundColor()),
                             ColorEx::ConvertFromColor(label.GetLabelColor()), place.at.x, place.at.y, place.scale, place.rotation,
                             label.GetText(), label.GetFontScale(), item.object->SiblingIndex()});
    }
}

}   // namespace korvanta
