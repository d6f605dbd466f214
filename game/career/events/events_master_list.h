#pragma once
#include <cstdint>
#include <string>

#include "engine/base/date_time.h"
#include "game/career/vocabulary.h"
#include "game/data/catalog/master_list.h"
#include "game/progress/vocabulary.h"
#include "game/store/vocabulary.h"

namespace korvanta {

// A timed event. One that is hidden, over or of a kind unknown here is not visible.
class EventsEntry final : public MasterListEntry {
public:
    bool visible = false;
    std::string requirement;
    DateTime startDateTime;   // on the device's clock
    std::int32_t durationInSecs = 0;
    std::int32_t minUserLevel = 0;
    KrvEventType eventType{};
    std::int32_t steps = 1;
    std::string title, subTitle;   // ids of texts
    std::string bannerName, iconName;
    std::int32_t entryFee1 = 0;   // the first time
    CurrencyType currencyType1{};
    std::int32_t entryFeeN = 0;   // from then on
    CurrencyType currencyTypeN{};
    bool canRetryIfWon = true;
    PrizeItemType rewardType1{}, rewardType2{};
    std::string rewardAmountOrId1, rewardAmountOrId2;
    std::string eventData;   // its definition, Base64 of JSON

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};

class EventsMasterList final : public MasterList<EventsMasterList, EventsEntry> {
public:
    EventsMasterList() : MasterList("events") {}
};

}   // namespace korvanta
