/*
 * Fills one calendar row from its columns; Id is already set when this runs, and a missing column
 * leaves 0 or an empty text.
 */
#include "game/data/catalog/daily_rewards_entry.h"

#include "game/data/catalog/catalog_row.h"

namespace korvanta {

void DailyRewardsEntry::OnInitFromJson(const CatalogRow& row) {
    calendarId = row.GetInt32("CalendarId");
    rewardIndex = row.GetInt32("RewardIndex");
    rewardType = row.GetEnum<PrizeItemType>("RewardType");
    amount = row.GetInt32("Amount");
    prizeId = row.GetString("PrizeId");
}

}   // namespace korvanta
