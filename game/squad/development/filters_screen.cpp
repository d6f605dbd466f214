/*
 * Turns two rows of toggles into bit masks and tests cards against them. FilterButtons keeps the
 * filter in force and opens the popup with it; the popup hands a new one back only when closed
 * with Yes. Apply then stores it, shows or hides the button that removes it, and tells the
 * listener.
 */
#include "game/squad/development/filters_screen.h"

#include "engine/scene/value_types.h"
#include "game/squad/cards/player_data_props.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"

namespace korvanta {

// The bit must be below 64, the width of the mask. Mask 5 has bits 0 and 2.
static bool Has(std::uint64_t mask, std::size_t bit) { return (mask >> bit & 1) != 0; }

static std::uint64_t MaskOf(const std::vector<Ref<Toggle>>& toggles) {
    std::uint64_t mask = 0;
    // Toggle i becomes bit i, so toggles 0 and 2 give 5. The shifted one is 64 bits wide, as an
    // int would be too narrow for high indices.
    for (std::size_t i = 0; i < toggles.size(); ++i)
        if (toggles[i]->IsOn()) mask |= std::uint64_t{1} << i;
    return mask;
}

bool PlayerFilter::Passes(const PlayerDataProps& card) const {
    // Choices within a group widen the result, while the two groups narrow each other. Qualities 5
    // with positions 0 lets through qualities 0 and 2 in any position.
    return (qualities == 0 || Has(qualities, static_cast<std::size_t>(card.quality))) &&
           (positions == 0 || Has(positions, static_cast<std::size_t>(card.playerType)));
}

void FiltersScreen::Describe(Fields<FiltersScreen>& f) {
    f.Base<NorlUIMsgBox>();
    f("qualityToggles", &FiltersScreen::qualityToggles);
    f("positionToggles", &FiltersScreen::positionToggles);
}

PlayerFilter FiltersScreen::Chosen() const { return {MaskOf(qualityToggles), MaskOf(positionToggles)}; }

void FiltersScreen::Show(const PlayerFilter& filter, Callback<const PlayerFilter&> applyCallback) {
    // The toggles are read at closing time from the popup itself; with any other result the
    // caller's filter stays untouched.
    auto* popup = NorlUIMsgBoxManager::Instance()->ShowPopup(
        {.name = POPUP_NAME, .onClose = [apply = std::move(applyCallback)](NorlUIMsgBox* closed, MsgBoxResult result) {
             const auto* filters = dynamic_cast<FiltersScreen*>(closed);
             if (filters && result == MsgBoxResult::Yes) apply(filters->Chosen());
         }});
    const auto* filters = dynamic_cast<FiltersScreen*>(popup);
    if (!filters) return;
    for (std::size_t i = 0; i < filters->qualityToggles.size(); ++i) filters->qualityToggles[i]->SetIsOn(Has(filter.qualities, i));
    for (std::size_t i = 0; i < filters->positionToggles.size(); ++i) filters->positionToggles[i]->SetIsOn(Has(filter.positions, i));
}

void FilterButtons::Describe(Fields<FilterButtons>& f) {
    f("removeFiltersButton", &FilterButtons::removeFiltersButton).Required();
    f.Operation("ShowFiltersScreen", &FilterButtons::ShowFiltersScreen);
    f.Operation("CleanFilters", &FilterButtons::CleanFilters);
}

void FilterButtons::ShowFiltersScreen() { FiltersScreen::Show(filter, {this, &FilterButtons::Apply}); }

void FilterButtons::Apply(const PlayerFilter& newFilter) {
    filter = newFilter;
    removeFiltersButton->SetActive(!filter.IsEmpty());
    // Called last, so a listener that reads filter already finds the new one.
    onChanged();
}

}   // namespace korvanta
