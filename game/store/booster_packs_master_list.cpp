/*
 * Reads two catalogs: what each kind of booster pack may hold, costs and takes to unlock, and the
 * bags from which a pack is drawn as a reward. Lookups by type go through GetEntryByType, and the
 * getters built on it turn a missing row into zero or an empty text, so callers need no null check
 * of their own. A bag adds up its chances once on loading, and both the draw and the shown total
 * use those running sums.
 */
#include "game/store/booster_packs_master_list.h"

#include <algorithm>
#include <utility>

#include "engine/base/enums.h"
#include "engine/base/random.h"
#include "engine/base/text.h"

namespace korvanta {

void BoosterPacksEntry::OnInitFromJson(const CatalogRow& row) {
    // These columns hold whole percents: 25 becomes 0.25.
    const auto percent = [&row](std::string_view column) { return static_cast<float>(row.GetInt32(column)) / 100.0f; };
    packType = row.GetEnum<BoosterPackType>("PackType");
    cardCount = row.GetInt32("CardCount");
    commonChances = row.GetThousandths("Common");
    rareChances = row.GetThousandths("Rare");
    epicChances = row.GetThousandths("Epic");
    legendaryChances = row.GetThousandths("Legendary");
    minCommon = row.GetInt32("MinCommon"), maxCommon = row.GetInt32("MaxCommon");
    minRare = row.GetInt32("MinRare"), maxRare = row.GetInt32("MaxRare");
    minEpic = row.GetInt32("MinEpic"), maxEpic = row.GetInt32("MaxEpic");
    minLegendary = row.GetInt32("MinLegendary"), maxLegendary = row.GetInt32("MaxLegendary");
    minPlayerCards = row.GetInt32("MinPlayerCards"), maxPlayerCards = row.GetInt32("MaxPlayerCards");
    minSoft = row.GetInt32("MinSoft"), maxSoft = row.GetInt32("MaxSoft");
    minHard = row.GetInt32("MinHard"), maxHard = row.GetInt32("MaxHard");
    softChance = percent("Soft");
    hardChance = percent("Hard");
    minEnergy = row.GetInt32("MinEnergy"), maxEnergy = row.GetInt32("MaxEnergy");
    energyChance = percent("Energy");
    xpCan1Chance = percent("XpCan1");
    xpCan2Chance = percent("XpCan2");
    xpCan3Chance = percent("XpCan3");
    customItemsChance = percent("CustomItems");
    // All four qualities get an entry even if their bounds are zero, because GetRandomAbsPlayerXp
    // reads the maps with at(), which throws on a missing key.
    minAbsXP = {{PlayerQuality::COMMON, row.GetInt32("CommonMinAbsXP")},
                {PlayerQuality::RARE, row.GetInt32("RareMinAbsXP")},
                {PlayerQuality::EPIC, row.GetInt32("EpicMinAbsXP")},
                {PlayerQuality::LEGENDARY, row.GetInt32("LegendaryMinAbsXP")}};
    maxAbsXP = {{PlayerQuality::COMMON, row.GetInt32("CommonMaxAbsXP")},
                {PlayerQuality::RARE, row.GetInt32("RareMaxAbsXP")},
                {PlayerQuality::EPIC, row.GetInt32("EpicMaxAbsXP")},
                {PlayerQuality::LEGENDARY, row.GetInt32("LegendaryMaxAbsXP")}};
    instantOpenCost = row.GetInt32("InstantOpenCost");
    unlockTime = row.GetInt32("UnlockTime");
    onlyPlayers = row.GetBool("OnlyPlayers");
    const auto name = EnumName(packType);
    // A type without a name gets its number as id. This needs packType, so it must come after the
    // column is read.
    Id = name.empty() ? ToText(static_cast<std::int64_t>(packType)) : std::string(name);
}

std::shared_ptr<BoosterPacksEntry> BoosterPacksMasterList::GetEntryByType(BoosterPackType type) const {
    // A linear search in row order, null when no row has the type.
    const auto found = std::ranges::find(Entries(), type, &BoosterPacksEntry::packType);
    return found == Entries().end() ? nullptr : *found;
}

std::string BoosterPacksMasterList::ShownCardCount(BoosterPackType type) const {
    const auto row = GetEntryByType(type);
    return row ? Format("{0}", row->cardCount) : "";
}

std::int32_t BoosterPacksMasterList::GetOpenCostByType(BoosterPackType type) const {
    const auto pack = GetEntryByType(type);
    return pack ? pack->instantOpenCost : 0;
}

std::int32_t BoosterPacksMasterList::GetUnlockTimeInHoursByType(BoosterPackType type) const {
    const auto pack = GetEntryByType(type);
    return pack ? pack->unlockTime : 0;
}

std::int32_t BoosterPacksMasterList::GetRandomAbsPlayerXp(BoosterPackType type, PlayerQuality quality) const {
    const auto pack = GetEntryByType(type);
    return pack ? Random::Range(pack->minAbsXP.at(quality), pack->maxAbsXP.at(quality)) : 0;
}

void PackBagsEntry::OnInitFromJson(const CatalogRow& row) {
    // Each sum is the upper bound of its pack's share and builds on the one before, so the order
    // of these lines matters and must match the table in GetBoosterPackReward. Chances of 0.5,
    // 0.25 and 0.125 give the bounds 0.5, 0.75 and 0.875.
    freeProbAccum = FreeBoosterChance = row.GetThousandths("FreeBoosterChance");
    commonProbAccum = freeProbAccum + (CommonBoosterChance = row.GetThousandths("CommonBoosterChance"));
    bronzeProbAccum = commonProbAccum + (BronzeBoosterChance = row.GetThousandths("BronzeBoosterChance"));
    silverProbAccum = bronzeProbAccum + (SilverBoosterChance = row.GetThousandths("SilverBoosterChance"));
    goldProbAccum = silverProbAccum + (GoldBoosterChance = row.GetThousandths("GoldBoosterChance"));
    platinumProbAccum = goldProbAccum + (PlatinumBoosterChance = row.GetThousandths("PlatinumBoosterChance"));
}

BoosterPackType PackBagsEntry::GetBoosterPackReward() const {
    const float draw = Random::Inclusive();
    // The first bound above the draw wins, so the bounds must not decrease. With 0.5 for Free and
    // 0.25 for Common, a draw of 0.6 misses 0.5 but lies below 0.75 and gives Common. A pack with
    // no chance shares the bound of the one before it and is never reached.
    for (const auto& [below, type] : {std::pair{freeProbAccum, BoosterPackType::Free},
                                      {commonProbAccum, BoosterPackType::Common},
                                      {bronzeProbAccum, BoosterPackType::Bronze},
                                      {silverProbAccum, BoosterPackType::Silver},
                                      {goldProbAccum, BoosterPackType::Gold},
                                      {platinumProbAccum, BoosterPackType::Platinum}})
        if (draw < below) return type;
    return BoosterPackType::None;
}

int PackBagsEntry::GetBoosterTotalProbs() const {
    // A full bag's sum may lie a hair below one.
    return static_cast<int>(std::clamp(platinumProbAccum * 100.0f + 0.001f, 0.0f, 100.0f));
}

}   // namespace korvanta
