#pragma once
#include "engine/canvas/image.h"
#include "game/store/vocabulary.h"
#include "game/ui/popups/norl_ui_msg_box.h"

namespace korvanta {

// Says that something is too dear. Missing skullies can be had at once for gems, if there are enough; then the player
// buys again. Else the way leads to the shop.
class NotEnoughCurrencyScreen final : public NorlUIMsgBox {
public:
    static constexpr const char* POPUP_NAME = "NotEnoughCurrency";
    static void Describe(Fields<NotEnoughCurrencyScreen>& f);

    static void ShowForSkullies(int price);   // all that the thing costs
    static void ShowForGems();
    static void ShowFor(CurrencyType currency, int price) { currency == CurrencyType::SOFT_CASH ? ShowForSkullies(price) : ShowForGems(); }

    Ref<Object> noEnoughPopup, buySkulliesPopup;
    Ref<NorlUIMeshText> descText, skulliesAmountText, gemsAmountText;
    Ref<Image> missingIcon;

private:
    static void Show();
    void ShowExchange();
    void ShowWayToShop();
    void OnAnswer(MsgBoxResult result);
    void BuySkullies();

    static inline CurrencyType currencyType = CurrencyType::NONE;
    static inline int price = 0;
    int buySkulliesGemsReq = 0, buySkulliesSkulliesToBuy = 0;
};
using NotEnoughCurrency = NotEnoughCurrencyScreen;

}   // namespace korvanta
