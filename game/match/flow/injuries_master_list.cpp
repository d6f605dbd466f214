/*
 * Reads injuries from the catalog, draws one by chance and tells how long it lasts for a player's
 * quality. PopulateChanceAccum has to run after the entries are loaded and before a draw, because
 * the draw compares against its running sums.
 */
#include "game/match/flow/injuries_master_list.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/random.h"
#include "game/core/string_util.h"

namespace korvanta {

void InjuriesEntry::OnInitFromJson(const CatalogRow& row) {
    index = GetNumbers(Id);
    durationCommon = row.GetInt32("DurationCommon", durationCommon);
    durationRare = row.GetInt32("DurationRare", durationRare);
    durationEpic = row.GetInt32("DurationEpic", durationEpic);
    durationLegendary = row.GetInt32("DurationLegendary", durationLegendary);
    // Chances are given in thousandths; a row without one gets 100, which is 0.1.
    chance = static_cast<float>(row.GetInt32("Chance", 100)) / 1000.0f;
}

void InjuriesMasterList::PopulateChanceAccum() {
    float sum = 0;
    for (const auto& injury : Entries()) injury->chanceAccum = sum += injury->chance;
}

std::shared_ptr<InjuriesEntry> InjuriesMasterList::GetRandomInjury() const {
    if (Entries().empty()) return nullptr;
    const float draw = Random::Inclusive();
    // Chances of 0.1 and 0.3 add up to 0.1 and 0.4, so a draw of 0.25 finds the second. A draw of
    // 0.7 is above both, and then one is picked regardless of chance.
    const auto found = std::ranges::find_if(Entries(), [draw](const auto& injury) { return injury->chanceAccum >= draw; });
    return found != Entries().end() ? *found : Random::Pick(Entries());
}

std::shared_ptr<InjuriesEntry> InjuriesMasterList::GetInjuriesEntryBy(std::int32_t index) const {
    if (index < 0 || static_cast<std::size_t>(index) >= Entries().size())
        throw std::out_of_range("[InjuriesMasterList] index is out bounds ");
    return Entries()[index];
}

std::int32_t InjuriesMasterList::GetDurationByPlayerQuality(std::int32_t injuryType, PlayerQuality playerQuality) const {
    // Types count from 1 and places in the list from 0. Type 0 therefore throws.
    const auto injury = GetInjuriesEntryBy(injuryType - 1);
    switch (playerQuality) {
        case PlayerQuality::COMMON: return injury->durationCommon;
        case PlayerQuality::RARE: return injury->durationRare;
        case PlayerQuality::EPIC: return injury->durationEpic;
        case PlayerQuality::LEGENDARY: return injury->durationLegendary;
        default: return 0;
    }
}

}   // namespace korvanta
