/*
 * Asks for a last yes before a purchase. The three Show functions turn their kind of entry into a
 * Question, and Ask opens the popup through the message box manager and fills it in. Whether the
 * question names a player decides the layout, the picture and the word on the button. OnBuyClick
 * checks the money, closes the popup and runs the callback, which does the buying; no money is
 * taken here.
 */
#include "game/store/shop/shop_confirm_popup.h"

#include <cstdlib>

#include "engine/scene/value_types.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/icon_factory.h"
#include "game/progress/rewards/prize_basic_ui_data.h"
#include "game/squad/cards/player_properties.h"
#include "game/store/not_enough_currency.h"
#include "game/store/shop/time_limited_section.h"
#include "game/store/shop/weekly_offers.h"
#include "game/store/shop_master_lists.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/shown_number.h"

namespace korvanta {

void ShopConfirmPopup::Describe(Fields<ShopConfirmPopup>& f) {
    using S = ShopConfirmPopup;
    f.Base<NorlUIMsgBox>();
    f("itemLayout", &S::itemLayout).Required(), f("itemImage", &S::itemImage).Required();
    f("playerUI", &S::playerUI).Required(), f("priceTag", &S::priceTag).Required();
    f("buyText", &S::buyText).Required();
    f.Operation("OnBuyClick", &S::OnBuyClick);
}

static std::string NameOf(const std::string& playerId) {
    const auto player = PlayerPropertiesMasterList::Instance().GetEntryById(playerId);
    // An id the master list does not know is shown as it is, so the title is not left blank.
    return player ? player->playerName : playerId;
}

std::string ShownName(const ShopEntry& entry) {
    const bool isMoney = entry.ShopCategory == ShopCategory::COINS || entry.ShopCategory == ShopCategory::GEMS;
    // For money the reward is a number in text: "1200" becomes 1200 and is then written the way
    // the game shows numbers. Text that does not start with a number would come out as 0.
    return isMoney ? ShownNumber(std::atoi(entry.Reward.c_str())) : entry.Description;
}

void ShopConfirmPopup::Show(Callback<> onConfirm, const ShopEntry& entry) {
    const std::string kind = Text("Currencies", entry.ShopCategory == ShopCategory::GEMS ? "Gems" : "Skullies");
    // No currency is given, so the question keeps its default of hard cash. That fits ShopItem,
    // which asks only for entries priced in it.
    Ask(std::move(onConfirm),
        {.name = Format("{0} {1}", ShownName(entry), kind), .icon = IconFactory::Instance()->GetIcon(entry.Icon), .price = entry.Price});
}

void ShopConfirmPopup::Show(Callback<> onConfirm, const TimeLimitedOffersEntry& entry) {
    // The default currency holds here too, in step with BuyOfferedPlayer, which takes the price in
    // gems.
    Ask(std::move(onConfirm), {.name = NameOf(entry.RewardId), .playerId = entry.RewardId, .price = entry.Price});
}

void ShopConfirmPopup::Show(Callback<> onConfirm, const WeeklyOffersEntry& entry) {
    const auto prize = ShownPrize(entry);
    Ask(std::move(onConfirm), {.name = prize.name,
                               .playerId = entry.RewardType == PrizeItemType::PLAYER ? entry.RewardId : "",
                               .icon = prize.iconSprite,
                               .currencyType = entry.CurrencyType,
                               .price = entry.Price});
}

void ShopConfirmPopup::Ask(Callback<> onConfirm, const Question& question) {
    const bool isOwned = Squad().HasPlayer(question.playerId);
    auto* popup = dynamic_cast<ShopConfirmPopup*>(NorlUIMsgBoxManager::Instance()->ShowPopup(
        {.name = GUIName, .title = question.name, .text = isOwned ? Text("ShopScreen", "InYourClub") : ""}));
    // If no popup of this type comes back, the callback is dropped and nothing is bought.
    if (!popup) return;
    // The manager hands the popup back already shown, so whatever belongs to this question is set
    // on it afterwards, replacing what an earlier one may have left.
    popup->onConfirmCallback = std::move(onConfirm);
    popup->currencyType = question.currencyType, popup->price = question.price;
    popup->priceTag->Show(question.currencyType, question.price);
    popup->buyText->SetText(question.playerId.empty() ? Text("ShopScreen", "Buy") : WordToSign(question.playerId));
    // The text line holds only the note that the player is in the club already, so it is hidden
    // for everything else.
    popup->TextField->Owner().SetActive(isOwned);
    popup->itemLayout->LoadFromLayout(question.playerId.empty() ? "Item" : "Player");
    if (question.playerId.empty()) popup->itemImage->SetSprite(question.icon);
    else popup->playerUI->SetPlayerInfo(question.playerId);
}

void ShopConfirmPopup::CloseShown() {
    // Closing this way does not run the callback; only OnBuyClick does.
    if (auto* popup = NorlUIMsgBoxManager::Instance()->GetShowingPopup(GUIName)) popup->Close(MsgBoxResult::Cancel);
}

void ShopConfirmPopup::OnBuyClick() {
    if (!priceTag->CanPay()) return NotEnoughCurrency::ShowFor(currencyType, price);
    // The popup closes before the callback runs, so what the purchase brings up comes after this
    // question is gone.
    Close(MsgBoxResult::Yes);
    onConfirmCallback();
}

}   // namespace korvanta
