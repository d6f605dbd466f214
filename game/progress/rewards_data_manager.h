#pragma once
#include <string_view>

#include "game/core/singleton.h"
#include "game/progress/vocabulary.h"

namespace korvanta {

// Grants prizes of every kind to the profile.
class RewardsDataManager final : public Singleton<RewardsDataManager> {
public:
    void AddReward(PrizeItemType prizeItemType, std::string_view id, int amount);   // the thing with that id, else so many
};

}   // namespace korvanta
