#pragma once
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

// What the player gets for coming back. Each is given when the main menu tells of it: who leaves before finds it the next time.
class StartRewardsChecker final : public Singleton<StartRewardsChecker> {
public:
    StartAnouncementsTypes GetNextRewardScreen();             // gives it, and saves
    int StarterPackGems() const { return starterPackGems; }   // that bought packs have paid today

private:
    int starterPackGems = 0;
};

}   // namespace korvanta
