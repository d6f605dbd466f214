/*
 * Reads a player's catalog row into the typed fields of his entry and draws a new card of a random
 * entry from the list. A card takes only the id and the look from its entry; the other values stay
 * in the catalog.
 */
#include "game/squad/cards/player_properties.h"

#include <algorithm>

#include "engine/base/random.h"
#include "game/squad/cards/player_data_props.h"

namespace korvanta {

void PlayerPropertiesEntry::OnInitFromJson(const CatalogRow& row) {
    playerPropsDic = row.Whole({"ProbsToGet", "AttitudeAnimation", "AmAttack"});
    playerName = row.GetString("Name");
    appearanceId = row.GetString("AppearanceId");
    randomAppearanceSeed = row.GetInt32("RandomAppearenceSeed");
    collectableType = row.GetEnum("CollectablePack", CollectableTypes::NO_BOOSTER);
    // Later tables may have better ones: here they are as good as our best.
    playerQuality = std::clamp(row.GetEnum<PlayerQuality>("PlayerQuality"), PlayerQuality::COMMON, PlayerQuality::MYTHICAL);
    albumCategory = row.GetString("AlbumCategory");
    playerType = row.GetEnum<PlayerType>("PlayerType");
    npcAbsLevel = row.GetInt32("NpcAbsLevel");
    baseSpeed = row.GetThousandths("BaseSpeed");
    baseShoot = row.GetThousandths("BaseShoot");
    baseShootPrecision = row.GetThousandths("BaseShootPrecision");
    baseDefense = row.GetThousandths("BaseDefense");
    baseDribbleSkill = row.GetThousandths("BaseDribble");
    basePhysic = row.GetThousandths("BasePhysic");
    perk1 = row.GetEnum<PlayerPerks>("Perk1");
    perk2 = row.GetEnum<PlayerPerks>("Perk2");
    perk3 = row.GetEnum<PlayerPerks>("Perk3");
    perk4 = row.GetEnum<PlayerPerks>("Perk4");
}

std::shared_ptr<PlayerDataProps> PlayerPropertiesMasterList::GetRandomPlayerData() const {
    const auto& ids = GetEntriesKeys();
    // Picking needs at least one id, so an empty list ends here with null, which callers have to
    // expect.
    if (ids.empty()) return nullptr;
    const auto& id = Random::Pick(ids);
    // The id comes from this same list, so its entry is used without a null check. The card is
    // made anew at each call and is not put into the squad here.
    return std::make_shared<PlayerDataProps>(id, GetEntryById(id)->appearanceId);
}

}   // namespace korvanta
