#include "game/progress/daily_rewards_master_list.h"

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
    if (skipId < 0 || skipId >= calendarsAmount || calendarsAmount < 2) return Random::Range(0, calendarsAmount);
    const auto drawn = Random::Range(0, calendarsAmount - 1);
    return drawn < skipId ? drawn : drawn + 1;
}

}   // namespace korvanta
