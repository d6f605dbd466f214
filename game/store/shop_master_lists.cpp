/*
 * Fills the rows of the shop's catalogs from their columns and picks the rows that count at the
 * moment. The searches by date compare the rows with GameNow() on every call and keep no result,
 * so two calls may answer differently.
 */
#include "game/store/shop_master_lists.h"

#include <algorithm>

#include "game/data/net/date_time_manager.h"

namespace korvanta {

void ShopEntry::OnInitFromJson(const CatalogRow& row) {
    Name = row.GetString("Name");
    Description = row.GetString("Description");
    Icon = row.GetString("Icon");
    // The namespace is spelled out because the member of the same name hides the enum inside this
    // class.
    CurrencyType = row.GetEnum<korvanta::CurrencyType>("CurrencyType");
    Price = row.GetInt32("Price");
    ShopCategory = row.GetEnum<korvanta::ShopCategory>("ShopCategory");
    Reward = row.GetString("Reward");
}

void AlbumCategoriesEntry::OnInitFromJson(const CatalogRow& row) {
    activeOnAlbum = row.GetBool("ActiveOnAlbum");
    iconLayout = row.GetString("IconLayout", "Flag");
}

void TimeLimitedOffersEntry::OnInitFromJson(const CatalogRow& row) {
    StartDate = row.GetLocalTime("StartDate", "Time");
    RewardId = row.GetString("RewardId");
    RewardType = row.GetEnum<TimeLimitedRewardType>("RewardType");
    Price = row.GetInt32("Price");
}

// With starts on days 1, 8 and 15 and now on day 10, rows 0 and 1 pass in turn and 1 is returned.
// Of equal starts the later row wins. An empty list gives 0 - 1 = -1, so callers must check the
// index before they use it.
int TimeLimitedOffersMasterList::GetCurrentOfferIndex() const {
    const DateTime now = GameNow();
    const auto& rows = Entries();
    int current = -1;
    DateTime latest = rows.empty() ? now : rows.front()->StartDate;
    for (std::size_t i = 0; i < rows.size(); ++i)
        if (rows[i]->StartDate <= now && rows[i]->StartDate >= latest) current = static_cast<int>(i), latest = rows[i]->StartDate;
    return current >= 0 ? current : static_cast<int>(rows.size()) - 1;
}

void PacksOffersEntry::OnInitFromJson(const CatalogRow& row) {
    packOfferType = row.GetEnum<PackOfferType>("PackOfferType");
    boosterPack = row.GetEnum<BoosterPackType>("BoosterPack");
    gems = row.GetInt32("Gems");
    skullies = row.GetInt32("Skullies");
    playerId = row.GetString("Player");
    ballId = row.GetString("Ball");
    dailyGiftGems = row.GetInt32("DailyGiftGems");
    dailyGiftDuration = row.GetInt32("DailyGiftDuration");
    offerDuration = row.GetInt32("OfferDuration");
    worth = row.GetString("Worth");
}

// The first row of that type wins; null when there is none.
std::shared_ptr<PacksOffersEntry> PacksOffersMasterList::GetEntryByPackType(PackOfferType type) const {
    const auto found = std::ranges::find(Entries(), type, &PacksOffersEntry::packOfferType);
    return found == Entries().end() ? nullptr : *found;
}

void WeeklyOffersEntry::OnInitFromJson(const CatalogRow& row) {
    WeekId = row.GetInt32("WeekId");
    OfferId = row.GetInt32("OfferId");
    // A header stops after its dates and keeps the defaults for reward, price and currency; an
    // ordinary offer keeps default dates in turn.
    if (OfferId == 0) {
        StartDate = row.GetLocalTime("StartDate", "StartTime");
        EndDate = row.GetLocalTime("EndDate", "EndTime");
        return;
    }
    RewardType = row.GetEnum<PrizeItemType>("RewardType");
    RewardId = row.GetString("RewardId");
    Amount = row.GetInt32("Amount");
    Price = row.GetInt32("Price");
    CurrencyType = row.GetEnum<korvanta::CurrencyType>("CurrencyType");
    Unlimited = row.GetBool("Unlimited", true);
}

std::vector<std::shared_ptr<WeeklyOffersEntry>> WeeklyOffersMasterList::GetCurrentOffers() const {
    const DateTime now = GameNow();
    const auto& rows = Entries();
    const auto header =
        std::ranges::find_if(rows, [&now](const auto& row) { return row->OfferId == 0 && row->StartDate <= now && row->EndDate >= now; });
    // Runs to the first row of another week, so a week's offers must stand directly behind their
    // header. When no week runs, header is already the end: the lambda is never called, *header is
    // not read, and the result is empty.
    const auto end = std::find_if(header, rows.end(), [&](const auto& row) { return row->WeekId != (*header)->WeekId; });
    return {header, end};
}

}   // namespace korvanta
