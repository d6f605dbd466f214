#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/fields.h"
#include "game/core/engine.h"
#include "game/store/vocabulary.h"

namespace korvanta {

class PlayerDataProps;

// What one opened pack holds. Parts, balls and shirts are their numbers; 0 for none.
struct BoosterPackContent {
    explicit BoosterPackContent(BoosterPackType type = BoosterPackType::None) : boosterPackType(type) {}
    static void Describe(Fields<BoosterPackContent>& f);   // all but the cards
    static BoosterPackContent FromJson(const Json& json);
    Json ToJson() const;
    int GetTotalPlayers() const { return totalCommon + totalRare + totalEpic + totalLegendary; }
    int GetTotalParts() const;                             // that it really holds: one of each kind
    void TakeOutPartsOf(const BoosterPackContent& pack);   // nobody needs a part twice

    std::vector<std::string> playerIdList;   // in the order drawn
    std::int32_t totalCommon = 0, totalRare = 0, totalEpic = 0, totalLegendary = 0;
    std::int32_t totalSoftCurrency = 0, totalHardCurrency = 0, totalEnergy = 0;
    bool xpCan1 = false, xpCan2 = false, xpCan3 = false;
    std::int32_t totalCustomItems = 0;
    std::int32_t shapeEmblem = 0, patternEmblem = 0, labelEmblem = 0, decorationEmblem = 0;
    std::int32_t ball = 0, playerShirtPattern = 0, gkShirtPattern = 0;
    BoosterPackType boosterPackType;
    std::vector<std::shared_ptr<PlayerDataProps>> playerDatas;   // the cards made of the ids
};

}   // namespace korvanta
