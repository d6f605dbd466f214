#pragma once
#include <cstdint>
#include <memory>

#include "game/core/engine.h"
#include "game/data/save/saved.h"

namespace korvanta {

class DailyRewardsEntry;

// Counts the starts of the game, and the new days that begin in its menu, and runs the calendar of daily rewards: one for each
// new day, until it is used up or a day was missed.
class UserSessionData {
public:
    static void Describe(Fields<UserSessionData>& f);
    void OnNewSession();          // one of them
    void ResetCalendar();         // another than the last
    bool IsTimeForAReward();      // begins a new calendar after too long a pause
    void LeaveRewardForLater();   // the player has been here today, and has not been told of it yet
    void GiveDailyReward();
    void ForceDailyReward();   // for developers
    void AddSessionTime();
    const std::shared_ptr<DailyRewardsEntry>& LastDailyRewardGiven() const { return lastDailyRewardGiven; }

    std::int32_t sessionNumber = -1;   // 0 from the first start on
    std::int64_t lastSessionTicks = 0;
    double sessionsTimeAccum = 0;   // seconds
    std::int32_t lastCalendar = -1, currentCalendar = -1;
    std::int32_t currentRewardIndex = 0;   // the next to give
    SavedList<std::shared_ptr<DailyRewardsEntry>> rewards = decltype(rewards)::Absent();

    // Of this run alone
    bool mustShowDailyRewards = false;
    std::int64_t sessionTimeStart = 0, lastVisitTicks = 0;

private:
    std::shared_ptr<DailyRewardsEntry> lastDailyRewardGiven;
};

}   // namespace korvanta
