/*
 * Sorts prizes into those given by number and those given by id: an empty id means a plain amount,
 * which goes to the numbered overload with GENERIC as its origin.
 */
#include "game/progress/rewards_data_manager.h"

#include "engine/base/seam.h"

namespace korvanta {

void RewardsDataManager::AddReward(PrizeItemType, int, RewardType) { SEAM("grants a prize of that number or amount to the profile"); }

void RewardsDataManager::AddReward(PrizeItemType prizeItemType, std::string_view id, int amount) {
    if (id.empty()) AddReward(prizeItemType, amount, RewardType::GENERIC);
    else SEAM("grants the thing with that id to the profile");
}

}   // namespace korvanta
