/*
 * Looks up and changes the profile's list of card ids; both bulk changes do nothing unless cheats
 * are on.
 */
#include "game/squad/album.h"

#include <algorithm>

#include "game/core/cheats.h"
#include "game/core/mini_json_utils.h"
#include "game/data/save/user_data_info.h"
#include "game/squad/cards/player_properties.h"

namespace korvanta {

bool HasCard(const UserDataInfo& profile, std::string_view playerId) { return std::ranges::count(profile.playersCards, playerId) > 0; }

void AddAllCards(UserDataInfo& profile) {
    if (!Cheats::IsCheatsOn()) return;
    // Players whose CollectablePack is 0 are left out, and the HasCard test keeps an id from being
    // listed twice.
    for (const auto& player : PlayerPropertiesMasterList::Instance().Entries())
        if (MiniJSONUtils::GetInt32(player->playerPropsDic, "CollectablePack", 0) != 0 && !HasCard(profile, player->Id))
            profile.playersCards.push_back(player->Id);
}

void RemoveAllCards(UserDataInfo& profile) {
    if (Cheats::IsCheatsOn()) profile.playersCards.clear();
}

}   // namespace korvanta
