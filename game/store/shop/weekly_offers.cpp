/*
 * Sells the offers of the week as cards and takes a card away when its offer is no longer for
 * sale. The first row of the current offers stands for the week itself and the others are what it
 * sells; the section keeps that row for the end time and for each later sale. A click on a card
 * asks for confirmation and then calls back into the section, which buys and shows the prize.
 */
#include "game/store/shop/weekly_offers.h"

#include <algorithm>

#include "engine/base/enums.h"
#include "engine/motion/tween.h"
#include "engine/scene/value_types.h"
#include "game/core/date_util.h"
#include "game/data/login/krv_analytics.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/rewards/prize_basic_ui_data.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/progress/rewards/rewards_view_manager.h"
#include "game/store/booster_packs_master_list.h"
#include "game/store/packs/booster_pack_details_screen.h"
#include "game/store/shop/offer_sales.h"
#include "game/store/shop/shop_confirm_popup.h"
#include "game/store/shop_master_lists.h"

namespace korvanta {

// --- one offer ---

PrizeBasicUIData ShownPrize(const WeeklyOffersEntry& offer) {
    auto prize = RewardsViewManager::GetPrizeBasicUIData(offer.RewardType, offer.RewardId, false);
    prize.name = CountedName(offer.RewardType, offer.Amount, prize.name);
    return prize;
}

void WeeklyOfferItem::Describe(Fields<WeeklyOfferItem>& f) {
    using W = WeeklyOfferItem;
    f("nameText", &W::nameText).Required(), f("cardCount", &W::cardCount).Required(), f("price", &W::price).Required();
    f("iconImage", &W::iconImage).Required(), f("cardFrame", &W::cardFrame).Required(), f("shirt", &W::shirt).Required();
    f("iconLayout", &W::iconLayout).Required(), f("starsLayout", &W::starsLayout).Required();
    f.Operation("OnBuyClicked", &W::OnBuyClicked);
}

void WeeklyOfferItem::Init(const std::shared_ptr<WeeklyOffersEntry>& offer, BuyCallback buyCallback) {
    entry = offer, OnBuyCallback = std::move(buyCallback);
    Owner().SetName(Format("Offer{0}", entry->OfferId));   // by which scripts know it
    // TakeAway shrinks a card to 0 before it goes back to the pool, so a card used again must be
    // set to full size.
    Owner().SetLocalScale(Vec3(1));
    const bool isPlayer = entry->RewardType == PrizeItemType::PLAYER;
    const auto prize = ShownPrize(*entry);
    nameText->SetText(prize.name);
    cardCount->SetText(BoosterPacksMasterList::Instance().ShownCardCount(prize.boosterPackType));
    iconLayout->LoadFromLayout(isPlayer ? "Player" : "Other");
    if (isPlayer) {
        starsLayout->Show(prize.playerQuality);
        cardFrame->SetSprite(Resources::Load<Sprite>(Format("Sprites/Cards/L_{0}", EnumName(prize.playerQuality))));
        shirt->SetSprite(UserDataManager::Instance().portraitShirt);
    }
    // A player's picture is asked for once more with true as last argument; other kinds use the
    // icon already got.
    iconImage->SetSprite(isPlayer ? RewardsViewManager::GetPrizeBasicUIData(entry->RewardType, entry->RewardId, true).iconSprite
                                  : prize.iconSprite);
    price->Show(entry->CurrencyType, entry->Price);
}

void WeeklyOfferItem::OnBuyClicked() {
    // Nothing is bought at the click. Both ways out receive the same callback: the details screen
    // for packs, the plain popup for the rest.
    const Callback<> buy(this, [this] { OnBuyCallback(entry); });
    if (!RewardsDataManager::IsBoosterPack(entry->RewardType)) return ShopConfirmPopup::Show(buy, *entry);
    BoosterPackDetailsScreen::ShowWithBuyLayout(RewardsDataManager::ConvertPrizeItemTypeToBoosterPackType(entry->RewardType), buy,
                                                entry->CurrencyType, entry->Price);
}

// --- all of them ---

void WeeklyOfferSection::Describe(Fields<WeeklyOfferSection>& f) {
    f("itemsParent", &WeeklyOfferSection::itemsParent).Required();
    f("timeLeftText", &WeeklyOfferSection::timeLeftText).Required();
}

void WeeklyOfferSection::OnStart() {
    const auto offers = WeeklyOffersMasterList::Instance().GetCurrentOffers();
    // week stays null when there are no offers; then the loop does not run, items is empty and
    // UpdateTime, which needs week, is not reached.
    if (!offers.empty()) week = offers.front();
    for (const auto& offer : offers) {
        if (offer == week || !IsForSale(*week, *offer)) continue;
        PooledObject* taken = TakeFromPool("WeeklyOfferItem", *itemsParent);
        if (!taken) break;
        items.push_back(*taken);
        taken->Owner().Get<WeeklyOfferItem>()->Init(offer, {this, &WeeklyOfferSection::OnBuyItem});
    }
    if (items.empty()) return Owner().SetActive(false);
    UpdateTime();
}

void WeeklyOfferSection::OnFrame() {
    if (week && pace.IsDue()) UpdateTime();
}

void WeeklyOfferSection::UpdateTime() {
    const double left = (week->EndDate - GameNow()).TotalSeconds();
    // Past the end the text stays at 00:00; no card is removed here.
    timeLeftText->SetTags({left > 0 ? DateUtil::FormatTimeToSmallDHMS(static_cast<std::int32_t>(left)) : "00:00"});
}

void WeeklyOfferSection::MarkNextStep(bool isNext) {
    // Goes through all cards, so the mark is also taken off those behind the first. When the first
    // is sold, the next one gets it on the following call.
    for (std::size_t i = 0; i < items.size(); ++i) items[i]->Owner().Get<WeeklyOfferItem>()->price->SetNextStep(isNext && i == 0);
}

void WeeklyOfferSection::OnBuyItem(const std::shared_ptr<WeeklyOffersEntry>& entry) {
    const bool isBought = BuyWeeklyOffer(*week, *entry);
    // Asked after the purchase, so an offer that can be sold again stays. It comes before the test
    // of isBought, so one that is no longer for sale goes even if nothing was bought.
    if (!IsForSale(*week, *entry)) TakeAway(*entry);
    if (!isBought) return;
    RewardsViewManager::Instance().ShowPrizeScreen(RewardType::PURCHASE, entry->RewardType, entry->RewardId, entry->Amount, 0);
    const std::string kind(EnumName(entry->RewardType));
    // An offer without a RewardId is reported under the name of its type.
    KrvAnalytics::StoreTransactionWeeklyOffer(entry->RewardId.empty() ? kind : entry->RewardId, entry->CurrencyType,
                                              static_cast<float>(Profile().hardCurrency), kind);
}

void WeeklyOfferSection::TakeAway(const WeeklyOffersEntry& entry) {
    constexpr float kShrinking = 0.133f;
    // Compared by address, which works because the card holds the very entry that OnBuyItem was
    // given.
    const auto sold = std::ranges::find_if(
        items, [&](const auto& item) { return item->Owner().template Get<WeeklyOfferItem>()->Entry().get() == &entry; });
    if (sold == items.end()) return;
    PooledObject& item = **sold;
    // Out of the list before the shrinking starts, so MarkNextStep turns to the next card at once
    // and a second call finds nothing.
    items.erase(sold);
    // At a share of 0.25 the card has 0.75 of its size, at 1 none, and only then is it returned.
    // The last card takes the section with it.
    StartTween(item, kShrinking, engine::Ease::InQuad, [this, place = Ref<PooledObject>(item)](float share) {
        place->Owner().SetLocalScale(Vec3(1 - share));
        if (share < 1) return;
        place->Return();
        if (items.empty()) Owner().SetActive(false);
    });
}

}   // namespace korvanta
