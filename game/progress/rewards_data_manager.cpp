#include "game/progress/rewards_data_manager.h"

#include "engine/base/seam.h"

namespace korvanta {

void RewardsDataManager::AddReward(PrizeItemType, std::string_view, int) { SEAM("grants a prize to the profile"); }

}   // namespace korvanta
