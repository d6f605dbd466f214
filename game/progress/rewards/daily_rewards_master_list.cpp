#include "game/progress/rewards/daily_rewards_master_list.h"

#include <algorithm>

#include "engine/base/random.h"

namespace korvanta {

std::vector<std::shared_ptr<DailyRewardsEntry>> DailyRewardsMasterList::GetRewardsForCalendar(std::int32_t calendarId) const {
    std::vector<std::shared_ptr<DailyRewardsEntry>> days;
    std::ranges::copy_if(Entries(), std::back_inserter(days), [&](const auto& day) { return day->calendarId == calendarId; });
    return days;
}

std::int32_t DailyRewardsMasterList::GetRandomCalendar(std::int32_t skipId) const {
    std::vector<std::int32_t> calendars;
    for (const auto& day : Entries())
        if (day->calendarId != skipId && std::ranges::count(calendars, day->calendarId) == 0) calendars.push_back(day->calendarId);
    return calendars.empty() ? std::max(skipId, 0) : Random::Pick(calendars);
}

}   // namespace korvanta
