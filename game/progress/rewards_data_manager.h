#pragma once
#include <string_view>

#include "game/core/singleton.h"
#include "game/progress/vocabulary.h"

namespace korvanta {

// Grants prizes of every kind to the player's club.
class RewardsDataManager final : public Singleton<RewardsDataManager> {
public:
    void AddReward(PrizeItemType prizeItemType, int amountOrId, RewardType rewardType);   // a prize given by a number
    void AddReward(PrizeItemType prizeItemType, std::string_view id, int amount);         // the thing with that id, else so many
};

}   // namespace korvanta
