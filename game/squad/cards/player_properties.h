#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "game/data/catalog/master_list.h"
#include "game/squad/cards/player_perks.h"
#include "game/squad/vocabulary.h"

namespace korvanta {

class PlayerDataProps;

// One player that exists in the game, whether the user can own him or only meets him in other teams.
class PlayerPropertiesEntry final : public MasterListEntry {
public:
    Json playerPropsDic;   // the whole row, for what single screens read
    std::string playerName, appearanceId;
    std::int32_t randomAppearanceSeed = 0;
    CollectableTypes collectableType = CollectableTypes::NO_BOOSTER;
    PlayerQuality playerQuality = PlayerQuality::COMMON;
    std::string albumCategory;
    PlayerType playerType = PlayerType::Gk;
    std::int32_t npcAbsLevel = 0;   // added to the level of a team that the computer plays
    float baseSpeed = 0, baseShoot = 0, baseShootPrecision = 0, baseDefense = 0, baseDribbleSkill = 0, basePhysic = 0;   // 0 to 1
    PlayerPerks perk1 = PlayerPerks::None, perk2 = PlayerPerks::None, perk3 = PlayerPerks::None, perk4 = PlayerPerks::None;

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};

class PlayerPropertiesMasterList final : public MasterList<PlayerPropertiesMasterList, PlayerPropertiesEntry> {
public:
    PlayerPropertiesMasterList() : MasterList("playerProperties") {}
    std::shared_ptr<PlayerDataProps> GetRandomPlayerData() const;   // a new card of anybody; null when the list is empty
};

}   // namespace korvanta
