/*
 * Shows a grid of parts and applies the tools to the piece that Chosen() returns. Derived editors
 * supply the parts, the scale steps, the colours and what a click on a part does. Moving, scaling,
 * turning and flipping change the stored place first and then call ShowPlace, which carries it to
 * the object on the stage; colour changes go through Paint in the same way. The layer is not in
 * the place: it is the object's position among its siblings.
 */
#include "game/identity/editors/emblem_part_editor.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/value_types.h"
#include "game/identity/crests/emblem_manager.h"
#include "game/identity/icon_factory.h"

namespace korvanta {

void EmblemPartEditor::Describe(Fields<EmblemPartEditor>& f) {
    f("buttonPrefab", &EmblemPartEditor::buttonPrefab).Required();
    f("buttonsParent", &EmblemPartEditor::buttonsParent).Required();
    f("elementsScrollRect", &EmblemPartEditor::elementsScrollRect).Required();
}

// --- the parts to choose from ---

void EmblemPartEditor::Show() {
    // Built on the first opening only; until then RefreshButtons has nothing to do and
    // HasLockedParts says false.
    if (buttons.empty()) CreateButtons();
    elementsScrollRect->SetNormalizedPosition({0, 1});
}

std::shared_ptr<Sprite> EmblemPartEditor::IconOf(const EmblemPartEntry& part) const {
    return IconFactory::Instance()->GetIcon(part.AssetName);
}

void EmblemPartEditor::CreateButtons() {
    for (const auto& part : AllParts()) {
        auto& button = *Clone(*buttonPrefab, buttonsParent.Get()).Get<EmblemPartButton>();
        button.Owner().SetName(part->Id);
        button.icon->SetSprite(IconOf(*part));
        button.entryId = part->Id;
        button.onClickCallback = {this, &EmblemPartEditor::OnPartClicked};
        buttons.emplace_back(button);
    }
    RefreshButtons();
}

void EmblemPartEditor::RefreshButtons() {
    const auto parts = AllParts();
    // Button i belongs to part i, since CreateButtons walks the same list in the same order.
    for (std::size_t i = 0; i < buttons.size() && i < parts.size(); ++i) buttons[i]->SetButtonEnabled(EmblemManager::HasPart(*parts[i]));
}

bool EmblemPartEditor::HasLockedParts() const {
    return std::ranges::any_of(buttons, [](const auto& button) { return !button->IsButtonEnabled(); });
}

void EmblemPartEditor::MarkChosen(const std::string& entryId) {
    for (const auto& button : buttons) button->SetSelected(button->entryId == entryId);
}

// --- tools ---

void EmblemPartEditor::ShowPlace() {
    if (const EmblemPiece* piece = Chosen(); piece && piece->object) EmblemStage::Place(*piece->object, piece->place);
}

void EmblemPartEditor::Move(int right, int up) {
    EmblemPiece* piece = Chosen();
    if (!piece) return;
    const auto step = [](float& value, int way) {
        // The limit is tested before the step: 126 still goes to 130, and then only the way back
        // is open. A way of 0 leaves the axis alone.
        if (way > 0 ? value < kReach : way < 0 && value > -kReach) value += kStep * static_cast<float>(way);
    };
    step(piece->place.at.x, right);
    step(piece->place.at.y, up);
    ShowPlace();
}

// Of a crest that was not made with these steps, too: else a smaller one might come out larger.
std::size_t EmblemPartEditor::ScaleIndex() {
    // With steps of 0.1, a scale of 0.84 counts as 0.8, so one step up gives 0.9 and one down 0.7.
    const auto far = [scale = Chosen()->place.scale](float one) { return std::abs(one - scale); };
    return static_cast<std::size_t>(std::ranges::min_element(Scales(), {}, far) - Scales().begin());
}

// Chosen() is tested first because ScaleIndex dereferences it.
bool EmblemPartEditor::CanScale(int steps) { return Chosen() && (steps > 0 ? ScaleIndex() + 1 < Scales().size() : ScaleIndex() > 0); }

void EmblemPartEditor::Scale(int steps) {
    if (!CanScale(steps)) return;
    // Only the sign of steps counts, and Scales() must be in rising order for this to work.
    Chosen()->place.scale = Scales()[steps > 0 ? ScaleIndex() + 1 : ScaleIndex() - 1];
    ShowPlace();
}

void EmblemPartEditor::Rotate() {
    if (EmblemPiece* piece = Chosen()) piece->place.rotation = std::fmod(piece->place.rotation + 45, 360.0f);
    ShowPlace();
}

void EmblemPartEditor::FlipX() {
    if (EmblemPiece* piece = Chosen()) piece->place.isFlipped = !piece->place.isFlipped;
    ShowPlace();
}

void EmblemPartEditor::Center() {
    if (EmblemPiece* piece = Chosen()) piece->place.at = Vec2(0);
    ShowPlace();
}

bool EmblemPartEditor::CanChangeOrder(int steps) {
    const EmblemPiece* piece = Chosen();
    if (!piece || !piece->object) return false;
    // Counts all children of the parent, not just the pieces of this editor: of five, the one at
    // index 4 cannot go up.
    const int to = piece->object->SiblingIndex() + steps;
    return to >= 0 && to < static_cast<int>(piece->object->Parent()->Children().size());
}

void EmblemPartEditor::ChangeOrder(int steps) {
    if (CanChangeOrder(steps)) Chosen()->object->SetSiblingIndex(Chosen()->object->SiblingIndex() + steps);
}

// --- colours ---

void EmblemPartEditor::SetColor(int index, const Color& color) {
    if (!Chosen() || !ColorAt(index)) return;
    *ColorAt(index) = color;
    Paint();
}

void EmblemPartEditor::SwitchColors() {
    // An editor with a second colour must have a first as well, for only the second is tested.
    if (!Chosen() || !ColorAt(1)) return;
    std::swap(*ColorAt(0), *ColorAt(1));
    Paint();
}

}   // namespace korvanta
