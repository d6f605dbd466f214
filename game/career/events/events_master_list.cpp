/*
 * Reads one row of the event catalog into an entry and decides whether it may be shown. The entry
 * starts out not visible, and the last line alone can change that, so each early return leaves the
 * event hidden.
 */
#include "game/career/events/events_master_list.h"

#include "engine/base/clock.h"
#include "engine/base/enums.h"
#include "game/data/net/date_time_manager.h"

namespace korvanta {

void EventsEntry::OnInitFromJson(const CatalogRow& row) {
    if (!row.GetBool("Visible")) return;
    requirement = row.GetString("Requirement");
    startDateTime = row.GetLocalTime("StartDate", "StartTime");
    durationInSecs = row.GetInt32("DurationInSecs");
    minUserLevel = row.GetInt32("MinUserLevel");
    const auto type = row.GetEnum<KrvEventType>("EventType");
    // A number without a name is a kind this game does not know; it stops before the type is
    // stored.
    if (EnumName(type).empty()) return;
    eventType = type;
    steps = row.GetInt32("Steps", 1);
    title = row.GetString("Title");
    subTitle = row.GetString("SubTitle");
    bannerName = row.GetString("BannerName", "penalties");
    iconName = row.GetString("IconName");
    entryFee1 = row.GetInt32("EntryFee1");
    currencyType1 = row.GetEnum<CurrencyType>("CurrencyType1");
    entryFeeN = row.GetInt32("EntryFeeN");
    currencyTypeN = row.GetEnum<CurrencyType>("CurrencyTypeN");
    canRetryIfWon = row.GetBool("CanRetryIfWon", true);
    rewardType1 = row.GetEnum<PrizeItemType>("RewardType1");
    rewardAmountOrId1 = row.GetString("RewardAmountOrId1");
    rewardType2 = row.GetEnum<PrizeItemType>("RewardType2");
    rewardAmountOrId2 = row.GetString("RewardAmountOrId2");
    eventData = row.GetRecordBase64("EventData");
    const auto now = DateTimeManager::IsReady() ? GameNow() : Clock::LocalNow();
    // Measures the end, not the start, so events still to come are visible too. One begun an hour
    // ago and lasting 7200 seconds stays visible.
    visible = startDateTime.AddSeconds(durationInSecs) >= now;
}

}   // namespace korvanta
