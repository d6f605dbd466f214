#include "game/progress/rewards_data_manager.h"

#include "engine/base/seam.h"

namespace korvanta {

void RewardsDataManager::AddReward(PrizeItemType, int, RewardType) { SEAM("grant a prize to the player's profile"); }

}   // namespace korvanta
