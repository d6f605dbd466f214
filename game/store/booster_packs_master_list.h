#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "game/data/catalog/master_list.h"
#include "game/squad/vocabulary.h"
#include "game/store/vocabulary.h"

namespace korvanta {

// One kind of booster pack: what it may hold. Its row's id is the name of its type.
class BoosterPacksEntry final : public MasterListEntry {
public:
    BoosterPackType packType = BoosterPackType::None;
    std::int32_t cardCount = 0;   // of all kinds
    bool onlyPlayers = false;     // then all of them are players

    // Of a player's quality: shares of one draw, and how many at least and at most
    float commonChances = 0, rareChances = 0, epicChances = 0, legendaryChances = 0;
    std::int32_t minCommon = 0, maxCommon = 0, minRare = 0, maxRare = 0, minEpic = 0, maxEpic = 0, minLegendary = 0, maxLegendary = 0;
    std::int32_t minPlayerCards = 0, maxPlayerCards = 0;

    // The one currency card: weights, and its amounts, both ends possible
    float softChance = 0, hardChance = 0;
    std::int32_t minSoft = 0, maxSoft = 0, minHard = 0, maxHard = 0;

    // Item cards: weights
    float energyChance = 0, xpCan1Chance = 0, xpCan2Chance = 0, xpCan3Chance = 0, customItemsChance = 0;
    std::int32_t minEnergy = 0, maxEnergy = 0;

    std::map<PlayerQuality, std::int32_t> minAbsXP, maxAbsXP;   // of new cards, the upper bounds excluded
    std::int32_t instantOpenCost = 0;
    std::int32_t unlockTime = 0;   // hours in a slot

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};

// Of several rows of a type the first counts.
class BoosterPacksMasterList final : public MasterList<BoosterPacksMasterList, BoosterPacksEntry> {
public:
    BoosterPacksMasterList() : MasterList("boosterPacks") {}
    std::shared_ptr<BoosterPacksEntry> GetEntryByType(BoosterPackType type) const;
    std::string ShownCardCount(BoosterPackType type) const;   // in the corner of its picture; empty for no pack
    std::int32_t GetOpenCostByType(BoosterPackType type) const;
    std::int32_t GetUnlockTimeInHoursByType(BoosterPackType type) const;
    std::int32_t GetRandomAbsPlayerXp(BoosterPackType type, PlayerQuality quality) const;
};

// A bag of which one pack is drawn when a match is won.
class PackBagsEntry final : public MasterListEntry {
public:
    float FreeBoosterChance = 0, CommonBoosterChance = 0, BronzeBoosterChance = 0, SilverBoosterChance = 0, GoldBoosterChance = 0,
          PlatinumBoosterChance = 0;
    float freeProbAccum = 0, commonProbAccum = 0, bronzeProbAccum = 0, silverProbAccum = 0, goldProbAccum = 0, platinumProbAccum = 0;

    BoosterPackType GetBoosterPackReward() const;   // None when the chances leave room for that
    int GetBoosterTotalProbs() const;               // percent

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};

class PackBagsMasterList final : public MasterList<PackBagsMasterList, PackBagsEntry> {
public:
    PackBagsMasterList() : MasterList("packsBags") {}
};

}   // namespace korvanta
