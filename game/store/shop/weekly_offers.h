#pragma once
#include <memory>
#include <vector>

#include "engine/base/date_time.h"
#include "game/core/pool.h"
#include "game/store/shop/price_tag.h"
#include "game/store/shop/quality_pips.h"
#include "game/ui/countdown_pace.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

class WeeklyOffersEntry;
struct PrizeBasicUIData;

// Icon and name of what an offer sells, with its amount.
PrizeBasicUIData ShownPrize(const WeeklyOffersEntry& offer);

// One offer of the week.
class WeeklyOfferItem final : public Component {
public:
    using BuyCallback = Callback<const std::shared_ptr<WeeklyOffersEntry>&>;
    static void Describe(Fields<WeeklyOfferItem>& f);

    void Init(const std::shared_ptr<WeeklyOffersEntry>& entry, BuyCallback buyCallback);
    void OnBuyClicked();
    const std::shared_ptr<WeeklyOffersEntry>& Entry() const { return entry; }

    Ref<NorlUIMeshText> nameText, cardCount;   // the latter of packs
    Ref<Image> iconImage, cardFrame, shirt;
    Ref<NorlUILayout> iconLayout;
    Ref<QualityPips> starsLayout;
    Ref<PriceTag> price;

private:
    std::shared_ptr<WeeklyOffersEntry> entry;
    BuyCallback OnBuyCallback;
};

// What this week sells, some of it only once. The week that runs when the shop opens stays until it is left.
class WeeklyOfferSection final : public Component {
public:
    static void Describe(Fields<WeeklyOfferSection>& f);
    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override { ReturnToPool(items); }

    void MarkNextStep(bool isNext);   // the first offer

    Ref<Object> itemsParent;
    Ref<NorlUIMeshText> timeLeftText;

private:
    void UpdateTime();
    void OnBuyItem(const std::shared_ptr<WeeklyOffersEntry>& entry);
    void TakeAway(const WeeklyOffersEntry& entry);

    std::vector<Ref<PooledObject>> items;
    std::shared_ptr<WeeklyOffersEntry> week;
    CountdownPace pace;
};

}   // namespace korvanta
