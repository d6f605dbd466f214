#pragma once
#include <string_view>

#include "game/core/singleton.h"
#include "game/progress/vocabulary.h"

namespace korvanta {

// Grants prizes to the player's club.
class RewardsDataManager final : public Singleton<RewardsDataManager> {
public:
    void AddReward(PrizeItemType prizeItemType, int amountOrId, RewardType rewardType);
};

}   // namespace korvanta
