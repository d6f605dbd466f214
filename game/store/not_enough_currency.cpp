/*
 * Tells the player that gems or skullies are lacking and offers a way out. Show decides between
 * two forms of one popup: swapping gems for the missing skullies, or going to the shop. The number
 * of gems to swap also records that choice, and OnAnswer reads it when the popup closes.
 */
#include "game/store/not_enough_currency.h"

#include "engine/scene/resources.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/store/shop/shop_screen.h"
#include "game/store/topbar/amount_increase_effect.h"
#include "game/store/wallet.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

void NotEnoughCurrencyScreen::Describe(Fields<NotEnoughCurrencyScreen>& f) {
    using N = NotEnoughCurrencyScreen;
    f.Base<NorlUIMsgBox>();
    f("noEnoughPopup", &N::noEnoughPopup).Required(), f("buySkulliesPopup", &N::buySkulliesPopup).Required();
    f("descText", &N::descText).Required();
    f("skulliesAmountText", &N::skulliesAmountText).Required(), f("gemsAmountText", &N::gemsAmountText).Required();
    f("missingIcon", &N::missingIcon).Required();
}

void NotEnoughCurrencyScreen::ShowForGems() {
    // The price needs no value here, as Show uses the missing amount for skullies only.
    currencyType = CurrencyType::HARD_CASH;
    Show();
}

void NotEnoughCurrencyScreen::ShowForSkullies(int fullPrice) {
    currencyType = CurrencyType::SOFT_CASH;
    price = fullPrice;
    Show();
}

void NotEnoughCurrencyScreen::Show() {
    const bool isCoins = currencyType == CurrencyType::SOFT_CASH;
    auto* popup = dynamic_cast<NotEnoughCurrencyScreen*>(NorlUIMsgBoxManager::Instance()->ShowPopup(
        {.name = POPUP_NAME,
         .title = Text("Currencies", isCoins ? "NotEnoughSkullies" : "NotEnoughGems"),
         .icon = engine::Resources::Load<engine::Sprite>(isCoins ? "Sprites/Icons/coin" : "Sprites/Icons/gem")}));
    // Null as well when the popup that comes up is of another class.
    if (!popup) return;
    popup->PopupCloseEvent.Add(popup, [popup](NorlUIMsgBox*, MsgBoxResult result) { popup->OnAnswer(result); });
    const UserDataInfo& profile = Profile();
    const int rate = GameConstantsMasterList::Instance().GetInt32("GemsToSkullies", 0);
    // Widened before the subtraction, so that it can't overflow an int.
    const std::int64_t missing = std::int64_t{price} - profile.softCurrency;
    // Rounded up to whole gems: 250 missing at a rate of 100 gives 349 / 100 = 3. Without a rate,
    // or when nothing is missing, the result isn't positive and no swap is offered.
    const std::int64_t gems = isCoins && rate > 0 ? (missing + rate - 1) / rate : 0;
    const bool canSwap = gems > 0 && profile.hardCurrency > gems;
    popup->buySkulliesGemsReq = canSwap ? static_cast<int>(gems) : 0;
    // Whole gems are swapped, so the player may get more than was missing: 3 gems at 100 bring 300
    // skullies for a gap of 250.
    popup->buySkulliesSkulliesToBuy = popup->buySkulliesGemsReq * rate;
    popup->buySkulliesPopup->SetActive(canSwap);
    popup->noEnoughPopup->SetActive(!canSwap);
    popup->CancelButton->Owner().SetActive(canSwap);
    if (canSwap) popup->ShowExchange();
    else popup->ShowWayToShop();
}

void NotEnoughCurrencyScreen::ShowExchange() {
    gemsAmountText->SetTags({ShownAmount(buySkulliesGemsReq)});
    skulliesAmountText->SetTags({ShownAmount(buySkulliesSkulliesToBuy)});
    SetOkText(Text("Currencies", "Swap"));
}

void NotEnoughCurrencyScreen::ShowWayToShop() {
    const bool isCoins = currencyType == CurrencyType::SOFT_CASH;
    missingIcon->SetSprite(engine::Resources::Load<engine::Sprite>(isCoins ? "Sprites/Icons/coinBig" : "Sprites/Icons/gemBig"));
    descText->SetTags({Text("Currencies", isCoins ? "MissingSkullies" : "MissingGems")});
    SetOkText(Text("Currencies", "ToShop"));
}

void NotEnoughCurrencyScreen::OnAnswer(MsgBoxResult result) {
    if (result != MsgBoxResult::Yes) return;
    // Zero gems means that the popup showed the way to the shop, so a yes opens the section of the
    // currency that was lacking.
    if (buySkulliesGemsReq > 0) BuySkullies();
    else ShopScreen::Open(currencyType == CurrencyType::SOFT_CASH ? ShopScreenSection::Skullies : ShopScreenSection::Gems);
}

void NotEnoughCurrencyScreen::BuySkullies() {
    auto& user = UserDataManager::Instance();
    // The balance may have changed while the popup was open, so nothing is given unless the
    // payment succeeds. Saving follows both steps, which keeps the price and the skullies together
    // in one save.
    if (!Pay(*user.UserDataInfo(), {.gems = buySkulliesGemsReq})) return;
    RewardsDataManager::Instance().AddReward(PrizeItemType::SKULLIES, buySkulliesSkulliesToBuy, RewardType::GENERIC);
    user.Save();
    Post(EvnShowFlyingObjects{.flyingObjectType = FlyingObjectTypes::SKULLIES});
    PlaySound(SndId::Purchase);
}

}   // namespace korvanta
