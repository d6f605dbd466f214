#include "game/store/packs/drop_rates.h"

#include <algorithm>
#include <array>

#include "engine/motion/tween.h"
#include "engine/scene/value_types.h"
#include "game/store/booster_packs_master_list.h"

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

void DropRates::Show(BoosterPackType type) {
    const auto row = BoosterPacksMasterList::Instance().GetEntryByType(type);
    if (!row) return;
    const std::array chances = {row->commonChances, row->rareChances, row->epicChances, row->legendaryChances};
    const std::array atLeast = {row->minCommon, row->minRare, row->minEpic, row->minLegendary};
    const float all = std::max(0.001f, chances[0] + chances[1] + chances[2] + chances[3]), likeliest = std::ranges::max(chances);
    if (numOfCards) numOfCards->SetTags({row->cardCount});
    for (std::size_t i = 0; i < std::min(rates.size(), chances.size()); ++i)
        rates[i]->SetText(Format("{0:0.#} %", static_cast<double>(chances[i] / all * 100)));
    for (std::size_t i = 0; i < std::min(guaranteed.size(), atLeast.size()); ++i) {
        guaranteed[i]->SetTags({atLeast[i]});
        guaranteed[i]->opacity = atLeast[i] > 0 ? 1 : 0;
    }
    for (std::size_t i = 0; i < std::min(bars.size(), chances.size()); ++i) {
        Rect& bar = *Rect::Of(*bars[i]);
        const float height = chances[i] > 0 ? 10 + (barHeight - 10) * chances[i] / likeliest : 0;
        StartTween(*this, 0.4f, engine::Ease::OutQuad, [&bar, height](float share) { bar.SetHeight(height * share); });
    }
}

}   // namespace korvanta
