/*
 * Asks in a popup before gems are spent. AskToBuy checks the balance only once the answer is yes,
 * and leads to the popup for missing gems if it falls short; ConfirmBuy builds on it and takes the
 * price itself.
 */
#include "game/store/confirm_buy.h"

#include "engine/base/text.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/store/not_enough_currency.h"
#include "game/store/shop/price_tag.h"
#include "game/store/wallet.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"

namespace korvanta {

void AskToBuy(const GemOffer& offer, Callback<> onYes) {
    auto* popup = NorlUIMsgBoxManager::Instance()->ShowPopup(
        {.name = "ConfirmBuyItemPopup",
         .title = offer.title,
         .text = offer.text,
         .onClose = [gems = offer.gems, onYes = std::move(onYes)](NorlUIMsgBox*, MsgBoxResult result) {
             if (result != MsgBoxResult::Yes) return;
             if (Profile().hardCurrency >= gems) onYes();
             else NotEnoughCurrency::ShowForGems();
         }});
    if (popup) popup->SetOkText("<sprite=gem> " + MarkPrice(*popup->OkButton, offer.gems));
}

void ConfirmBuy(const GemOffer& offer, Callback<> onPaid) {
    // The price is copied, since the offer may be gone by the time the popup closes. If Pay
    // refuses, onPaid isn't called.
    AskToBuy(offer, [gems = offer.gems, onPaid = std::move(onPaid)] {
        if (Pay(Profile(), {.gems = gems})) onPaid();
    });
}

}   // namespace korvanta
