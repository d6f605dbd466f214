#include "game/progress/rewards/daily_rewards_master_list.h"

#include <algorithm>

#include "engine/base/random.h"

namespace korvanta {

void DailyRewardsMasterList::OnInit() {
    calendarsAmount = 0;
    const DailyRewardsEntry* before = nullptr;
    for (const auto& day : Entries()) {
        if (!before || before->calendarId != day->calendarId) ++calendarsAmount;
        before = day.get();
    }
}

std::vector<std::shared_ptr<DailyRewardsEntry>> DailyRewardsMasterList::GetRewardsForCalendar(std::int32_t calendarId) const {
    std::vector<std::shared_ptr<DailyRewardsEntry>> days;
    std::ranges::copy_if(Entries(), std::back_inserter(days), [&](const auto& day) { return day->calendarId == calendarId; });
    return days;
}

std::int32_t DailyRewardsMasterList::GetRandomCalendar(std::int32_t skipId) const {
    std::vector<std::int32_t> calendars;
    for (std::int32_t id = 0; id < calendarsAmount; ++id)
        if (id != skipId && std::ranges::find(Entries(), id, &DailyRewardsEntry::calendarId) != Entries().end()) calendars.push_back(id);
    return calendars.empty() ? std::max(skipId, 0) : Random::Pick(calendars);
}

}   // namespace korvanta
