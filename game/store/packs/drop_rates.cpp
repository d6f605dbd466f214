/*
 * Fills a table of a pack's chances by quality: percentages, guaranteed numbers and bars that grow
 * to their height. Show reads the pack's row and the constants and writes them into lists that
 * share one order, from Common to Legendary; a list that is shorter or empty is filled as far as
 * it goes.
 */
#include "game/store/packs/drop_rates.h"

#include <algorithm>
#include <array>

#include "engine/motion/tween.h"
#include "engine/scene/value_types.h"
#include "game/data/catalog/game_constants.h"
#include "game/store/booster_packs_master_list.h"
#include "game/ui/texts/shown_number.h"

namespace korvanta {

void DropRates::Describe(Fields<DropRates>& f) {
    f("packType", &DropRates::packType);
    f("numOfCards", &DropRates::numOfCards);
    f("rates", &DropRates::rates).Required();
    f("guaranteed", &DropRates::guaranteed);
    f("bars", &DropRates::bars);
    f("barHeight", &DropRates::barHeight);
}

void DropRates::OnEnable() {
    if (packType != BoosterPackType::None) Show(packType);
}

// In percent of the players that such packs hold in the end: guaranteed ones count, and of the best quality luck brings only one.
static std::array<float, 4> ChancesOf(const BoosterPacksEntry& pack) {
    constexpr std::array names = {"Common", "Rare", "Epic", "Legendary"};
    std::array<float, 4> chances;
    std::ranges::transform(names, chances.begin(), [&](const char* name) {
        // The constants are in tenths of a percent: 125 becomes 12.5.
        return static_cast<float>(GameConstantsMasterList::Instance().GetInt32(Format("{0}{1}ProbInfo", pack.Id, name), 0)) / 10;
    });
    return chances;
}

void DropRates::Show(BoosterPackType type) {
    const auto row = BoosterPacksMasterList::Instance().GetEntryByType(type);
    if (!row) return;
    const std::array chances = ChancesOf(*row);
    const std::array atLeast = {row->minCommon, row->minRare, row->minEpic, row->minLegendary};
    const float likeliest = std::ranges::max(chances);
    if (numOfCards) numOfCards->SetTags({row->cardCount});
    for (std::size_t i = 0; i < std::min(rates.size(), chances.size()); ++i)
        rates[i]->SetText(ShownDecimals(Format("{0:0.#} %", static_cast<double>(chances[i]))));
    for (std::size_t i = 0; i < std::min(guaranteed.size(), atLeast.size()); ++i) {
        guaranteed[i]->SetTags({atLeast[i]});
        guaranteed[i]->opacity = atLeast[i] > 0 ? 1 : 0;
    }
    for (std::size_t i = 0; i < std::min(bars.size(), chances.size()); ++i) {
        Rect& bar = *Rect::Of(*bars[i]);
        // The likeliest quality gets the full barHeight, and a small chance still gets 10. With
        // barHeight 100, chances of 60, 30 and 0 give 100, 55 and 0. If all are 0, nothing is
        // divided by likeliest.
        const float height = chances[i] > 0 ? 10 + (barHeight - 10) * chances[i] / likeliest : 0;
        // The tween outlives the loop: bar refers to the Rect itself, and height is copied.
        StartTween(*this, 0.4f, engine::Ease::OutQuad, [&bar, height](float share) { bar.SetHeight(height * share); });
    }
}

}   // namespace korvanta
