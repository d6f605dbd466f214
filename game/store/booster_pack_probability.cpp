/*
 * Rolls how much of each thing a pack holds, from the chances and limits of its catalog row; which
 * players and parts these are is decided elsewhere. One Roll fills an empty content in fixed
 * order: guaranteed players, players by luck, currency, items, and common players for the places
 * left. The order matters, because the later steps work out their room from the player totals
 * reached so far. An unknown type leaves the content empty and logs an error.
 */
#include "game/store/booster_pack_probability.h"

#include <algorithm>
#include <array>
#include <span>

#include "engine/base/log.h"
#include "engine/base/random.h"
#include "game/progress/vocabulary.h"
#include "game/store/booster_pack_content.h"
#include "game/store/booster_packs_master_list.h"

namespace korvanta {

namespace {

// Ends both drawing loops when the chances and limits of a row cannot fill the places.
constexpr int kMostDraws = 1000;

// Range leaves out its upper end for whole numbers, hence the 1: Between(2, 4) gives 2, 3 or 4.
int Between(int least, int most) { return Random::Range(least, most + 1); }

struct ItemProb {
    PrizeItemType itemId;
    float value;   // only its share of the others' counts
    bool active = true;
};

// Each comes once, but for the custom items, which go by NONE.
PrizeItemType GetItemdByType(std::span<ItemProb> items) {
    float sum = 0;
    for (const auto& item : items)
        if (item.active) sum += item.value;
    // Nothing left to draw also gives NONE, which Give treats as a custom item and the currency
    // card as no currency.
    if (!(sum > 0)) return PrizeItemType::NONE;
    // With weights of 30 and 10 the draw runs from 0 to 40: 25 chooses the first, 35 the second.
    const float draw = Random::Range(0.0f, sum);
    float reached = 0;
    ItemProb* chosen = nullptr;   // the last one also where rounding leaves the sum a hair short
    for (auto& item : items) {
        if (!item.active || !(item.value > 0)) continue;
        chosen = &item;
        if ((reached += item.value) >= draw) break;
    }
    // There is a chosen item by now, since a sum above zero needs at least one active item with a
    // positive value.
    chosen->active = chosen->itemId == PrizeItemType::NONE;
    return chosen->itemId;
}

// One pack being rolled.
class Roll {
public:
    Roll(const BoosterPacksEntry& pack, BoosterPackContent& content, int customs)
        : pack(pack),
          content(content),
          customs(customs),
          qualities{{{content.totalCommon, pack.commonChances, pack.minCommon, pack.maxCommon},
                     {content.totalRare, pack.rareChances, pack.minRare, pack.maxRare},
                     {content.totalEpic, pack.epicChances, pack.minEpic, pack.maxEpic},
                     {content.totalLegendary, pack.legendaryChances, pack.minLegendary, pack.maxLegendary}}} {}

    void Run() {
        const int players = pack.onlyPlayers ? pack.cardCount : Between(pack.minPlayerCards, pack.maxPlayerCards);
        CalculateGaranteedPlayers();
        // Guaranteed players are part of the number rolled: of 5 players with 3 guaranteed, 2 are
        // left to luck.
        CalculateRemainingPlayerCards(players - content.GetTotalPlayers());
        CalculateSoftOrHardCashCard();
        const int items = CalculateItemsCards();
        // With cardCount 6 and 3 players, 2 places are left beside the currency card; if one item
        // was given, one common player is added. In a pack of players only the places can be -1,
        // and the 0 keeps that from taking a common player away.
        content.totalCommon += std::max(PlacesLeft() - items, 0);
    }

private:
    struct Quality {
        // Refers into the content, so raising it changes the pack's own total, even though the
        // array of qualities is const.
        std::int32_t& total;
        float chance;
        int least, most;
    };

    // The currency card keeps its place, whether there is one or not.
    int PlacesLeft() const { return pack.cardCount - 1 - content.GetTotalPlayers(); }

    void CalculateGaranteedPlayers() {
        // Going upwards, the last quality with a minimum stays as the best guaranteed one.
        for (int i = 0; i < 4; ++i)
            if (At(i).least > 0) At(i).total = At(i).least, garanteedPlayerQuality = i;
    }

    void CalculateRemainingPlayerCards(int amount) {
        for (int draws = 0; amount > 0 && draws < kMostDraws; ++draws) {
            const int drawn = GetPlayerCardByType();
            if (drawn < 0) continue;
            const Quality& quality = At(CheckGaranteedPlayersGiven(drawn));
            // A quality that is at its maximum takes nobody, and the draw is lost. If the draws
            // run out, fewer players come from here, and the places go to items and common
            // players.
            if (quality.total < quality.most) ++quality.total, --amount;
        }
    }

    int GetPlayerCardByType() const {   // -1 where the chances leave room for nobody
        const float draw = Random::Inclusive();
        float from = 0;
        for (int i = 0; i < 4; ++i) {
            // The chances lie end to end: with 0.7, 0.2, 0.08 and 0.02, a draw of 0.85 falls
            // between 0.7 and 0.9 and means 1, a rare player.
            const float to = from + At(i).chance;
            if (draw > from && draw <= to) return i;
            from = to;
        }
        return -1;
    }

    // Of the best quality so far only one player comes by luck; the others turn common.
    int CheckGaranteedPlayersGiven(int quality) {
        // With rare (1) guaranteed, a first epic (2) is let through and raises the bar to 2. After
        // that a rare one passes as drawn, but another epic or a legendary one becomes 0, common.
        if (quality < garanteedPlayerQuality) return quality;
        if (extraPlayerGiven) return 0;
        extraPlayerGiven = true;
        return garanteedPlayerQuality = quality;
    }

    void CalculateSoftOrHardCashCard() {
        ItemProb cash[] = {{PrizeItemType::SKULLIES, pack.softChance}, {PrizeItemType::GEMS, pack.hardChance}};
        const auto drawn = GetItemdByType(cash);
        if (drawn == PrizeItemType::SKULLIES) content.totalSoftCurrency += Between(pack.minSoft, pack.maxSoft);
        if (drawn == PrizeItemType::GEMS) content.totalHardCurrency += Between(pack.minHard, pack.maxHard);
    }

    int CalculateItemsCards() {
        // Lives through the whole loop, so what GetItemdByType switches off stays off: energy and
        // each can come at most once.
        ItemProb items[] = {{PrizeItemType::XP_BOOST, pack.energyChance},
                            {PrizeItemType::XP_CAN_1, pack.xpCan1Chance},
                            {PrizeItemType::XP_CAN_2, pack.xpCan2Chance},
                            {PrizeItemType::XP_CAN_3, pack.xpCan3Chance},
                            {PrizeItemType::NONE, pack.customItemsChance}};
        const int slots = PlacesLeft();
        int given = 0;
        // Give answers true for a filled place, which adds 1; a refused item costs a pick but no
        // place.
        for (int picks = 0; given < slots && picks < kMostDraws; ++picks) given += Give(GetItemdByType(items));
        return given;
    }

    bool Give(PrizeItemType item) {
        switch (item) {
            case PrizeItemType::XP_BOOST: content.totalEnergy += Between(pack.minEnergy, pack.maxEnergy); return true;
            case PrizeItemType::XP_CAN_1: return content.xpCan1 = true;
            case PrizeItemType::XP_CAN_2: return content.xpCan2 = true;
            case PrizeItemType::XP_CAN_3: return content.xpCan3 = true;
            default: break;
        }
        // Custom items end here, and no more are given than the caller said are available.
        if (customs < 1) return false;
        --customs, ++content.totalCustomItems;
        return true;
    }

    const Quality& At(int quality) const { return qualities[static_cast<std::size_t>(quality)]; }

    const BoosterPacksEntry& pack;
    BoosterPackContent& content;
    int customs;
    const std::array<Quality, 4> qualities;
    int garanteedPlayerQuality = 0;
    bool extraPlayerGiven = false;
};

}   // namespace

std::shared_ptr<BoosterPackContent> BoosterPackProbability::GetDroppables(BoosterPackType packType, int availableNumberOfCustoms) {
    auto content = std::make_shared<BoosterPackContent>(packType);
    if (const auto pack = BoosterPacksMasterList::Instance().GetEntryByType(packType))
        Roll(*pack, *content, availableNumberOfCustoms).Run();
    else Log::Error("There is no booster pack of type {0}", static_cast<int>(packType));
    return content;
}

}   // namespace korvanta
