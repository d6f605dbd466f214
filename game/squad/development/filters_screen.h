#pragma once
#include <cstdint>
#include <vector>

#include "engine/canvas/toggle.h"
#include "game/ui/popups/norl_ui_msg_box.h"

namespace korvanta {

class PlayerDataProps;

// Which players a list shows: a bit for each quality and each position. None set: all pass.
struct PlayerFilter {
    std::uint64_t qualities = 0, positions = 0;
    bool IsEmpty() const { return qualities == 0 && positions == 0; }
    bool Passes(const PlayerDataProps& card) const;
};

// Lets the player choose them.
class FiltersScreen final : public NorlUIMsgBox {
public:
    static constexpr const char* POPUP_NAME = "Filters";
    static void Describe(Fields<FiltersScreen>& f);
    static void Show(const PlayerFilter& filter, Callback<const PlayerFilter&> applyCallback);   // silent when nothing is applied

    PlayerFilter Chosen() const;

    std::vector<Ref<Toggle>> qualityToggles, positionToggles;   // in the order of their enumerations
};

// Beside a list: opens the filters, and clears them while there are any.
class FilterButtons final : public Component {
public:
    static void Describe(Fields<FilterButtons>& f);
    void OnStart() override { Apply(filter); }

    void ShowFiltersScreen();
    void CleanFilters() { Apply({}); }

    Ref<Object> removeFiltersButton;
    PlayerFilter filter;
    Callback<> onChanged;

private:
    void Apply(const PlayerFilter& newFilter);
};

}   // namespace korvanta
