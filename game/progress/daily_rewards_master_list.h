#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "game/data/catalog/master_list.h"
#include "game/progress/vocabulary.h"

namespace korvanta {

// One day of a reward calendar. The profile keeps those of its current calendar.
class DailyRewardsEntry final : public MasterListEntry {
public:
    std::int32_t calendarId = 0, rewardIndex = 0;   // both from 0
    PrizeItemType rewardType{};
    std::int32_t amount = 0;
    std::string prizeId;

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};

// The rows of a calendar stand together.
class DailyRewardsMasterList final : public MasterList<DailyRewardsMasterList, DailyRewardsEntry> {
public:
    DailyRewardsMasterList() : MasterList("dailyRewards") {}
    std::vector<std::shared_ptr<DailyRewardsEntry>> GetRewardsForCalendar(std::int32_t calendarId) const;
    std::int32_t GetRandomCalendar(std::int32_t skipId) const;   // another one, where there is one

protected:
    void OnInit() override;

private:
    std::int32_t calendarsAmount = 0;
};

}   // namespace korvanta
