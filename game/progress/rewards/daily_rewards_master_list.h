#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "game/data/catalog/daily_rewards_entry.h"

namespace korvanta {

// The days of all calendars.
class DailyRewardsMasterList final : public MasterList<DailyRewardsMasterList, DailyRewardsEntry> {
public:
    DailyRewardsMasterList() : MasterList("dailyRewards") {}
    std::vector<std::shared_ptr<DailyRewardsEntry>> GetRewardsForCalendar(std::int32_t calendarId) const;
    std::int32_t GetRandomCalendar(std::int32_t skipId) const;   // another one, where there is one
};

}   // namespace korvanta
