#pragma once
#include <deque>

#include "game/core/singleton.h"

namespace korvanta {

enum class StartAnouncementsTypes {
    NONE = 0,
    DAILY_REWARD = 1,
    STARTER_PACK_REWARD = 2,
    START_UP_GIFT = 3,
    RATE_US_OR_INCENTIVE = 4,
    NEW_EVENT = 5,
    UNSEEN_PACKS = 6
};

// Finds out at the start what the player has been given since the last one. The main menu announces it, one after another.
class StartRewardsChecker final : public Singleton<StartRewardsChecker> {
public:
    void CheckAndAddRewards();   // once per start, when the gifts have come; saves what was given
    StartAnouncementsTypes GetNextRewardScreen();
    int unseenPacks = 0;                                      // that were opened when the game ended, before their cards were shown
    int StarterPackGems() const { return starterPackGems; }   // that bought packs have paid today

private:
    bool isChecked = false;
    std::deque<StartAnouncementsTypes> rewardsToShow;
    int starterPackGems = 0;
};

}   // namespace korvanta
