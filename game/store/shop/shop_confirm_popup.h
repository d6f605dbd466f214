#pragma once
#include <memory>
#include <string>

#include "game/store/shop/price_tag.h"
#include "game/store/shop/time_limited_section.h"
#include "game/ui/popups/norl_ui_msg_box.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

class ShopEntry;
class WeeklyOffersEntry;

std::string ShownName(const ShopEntry& entry);   // coins by their number

// Asks before anything is bought: what it is, and what it costs. Whoever cannot pay is told where to get more and finds the
// question still open.
class ShopConfirmPopup final : public NorlUIMsgBox {
public:
    static constexpr const char* GUIName = "ShopConfirmPopup";
    static void Describe(Fields<ShopConfirmPopup>& f);

    // The callback hears once, only when there is enough. It takes the price itself.
    static void Show(Callback<> onConfirm, const ShopEntry& entry);
    static void Show(Callback<> onConfirm, const TimeLimitedOffersEntry& entry);
    static void Show(Callback<> onConfirm, const WeeklyOffersEntry& entry);
    static void CloseShown();

    void OnBuyClick();

    Ref<NorlUILayout> itemLayout;
    Ref<Image> itemImage;
    Ref<PlayerLimitedOfferUI> playerUI;
    Ref<PriceTag> priceTag;
    Ref<NorlUIMeshText> buyText;

private:
    struct Question {
        std::string name, playerId;   // the latter of players only
        std::shared_ptr<Sprite> icon;
        CurrencyType currencyType = CurrencyType::HARD_CASH;
        int price = 0;
    };
    static void Ask(Callback<> onConfirm, const Question& question);

    Callback<> onConfirmCallback;
    CurrencyType currencyType = CurrencyType::HARD_CASH;
    int price = 0;
};

}   // namespace korvanta
