#pragma once
#include <cstdint>
#include <string>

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

}   // namespace korvanta
