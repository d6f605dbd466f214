#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/date_time.h"
#include "game/data/catalog/master_list.h"
#include "game/progress/vocabulary.h"
#include "game/store/vocabulary.h"

// What is on sale, and the album that sold cards are stuck into.
namespace korvanta {

class ShopEntry final : public MasterListEntry {
public:
    std::string Name;   // for the statistics
    std::string Description, Icon;
    korvanta::CurrencyType CurrencyType{};
    std::int32_t Price = 0;
    korvanta::ShopCategory ShopCategory{};
    std::string Reward;   // an amount, or the id of a booster pack

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};
class ShopMasterList final : public MasterList<ShopMasterList, ShopEntry> {
public:
    ShopMasterList() : MasterList("shop") {}
};

class AlbumCategoriesEntry final : public MasterListEntry {
public:
    bool activeOnAlbum = false;
    std::string iconLayout;

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};
class AlbumCategoriesMasterList final : public MasterList<AlbumCategoriesMasterList, AlbumCategoriesEntry> {
public:
    AlbumCategoriesMasterList() : MasterList("albumCategories") {}
};

enum class TimeLimitedRewardType { EMPTY = 0, PLAYER = 1, BALL = 2, BOOSTER_PACK = 3 };

// Runs until the next row starts.
class TimeLimitedOffersEntry final : public MasterListEntry {
public:
    DateTime StartDate;   // on the device's clock
    std::string RewardId;
    TimeLimitedRewardType RewardType{};
    std::int32_t Price = 0;   // gems

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};
class TimeLimitedOffersMasterList final : public MasterList<TimeLimitedOffersMasterList, TimeLimitedOffersEntry> {
public:
    TimeLimitedOffersMasterList() : MasterList("timeLimitedOffers") {}
    int GetCurrentOfferIndex() const;   // the last row when none has started
};

// A bundle, and gems for some days after it.
class PacksOffersEntry final : public MasterListEntry {
public:
    PackOfferType packOfferType{};
    BoosterPackType boosterPack{};
    std::int32_t gems = 0, skullies = 0;
    std::string playerId, ballId;
    std::int32_t dailyGiftGems = 0, dailyGiftDuration = 0;   // duration in days
    std::int32_t offerDuration = 0;                          // days
    std::string worth;

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};
class PacksOffersMasterList final : public MasterList<PacksOffersMasterList, PacksOffersEntry> {
public:
    PacksOffersMasterList() : MasterList("packsOffers") {}
    std::shared_ptr<PacksOffersEntry> GetEntryByPackType(PackOfferType type) const;
};

// A week's header (offer 0) and the offers after it.
class WeeklyOffersEntry final : public MasterListEntry {
public:
    std::int32_t WeekId = 0, OfferId = 0;
    DateTime StartDate, EndDate;   // of headers, on the device's clock
    PrizeItemType RewardType = PrizeItemType::NONE;
    std::string RewardId;
    std::int32_t Amount = 0, Price = 0;
    korvanta::CurrencyType CurrencyType = korvanta::CurrencyType::NONE;
    bool Unlimited = true;

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};
class WeeklyOffersMasterList final : public MasterList<WeeklyOffersMasterList, WeeklyOffersEntry> {
public:
    WeeklyOffersMasterList() : MasterList("weeklyOffers") {}
    std::vector<std::shared_ptr<WeeklyOffersEntry>> GetCurrentOffers() const;   // its header first; none when no week runs
};

}   // namespace korvanta
