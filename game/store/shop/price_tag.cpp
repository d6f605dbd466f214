/*
 * Paints prices by whether the club can pay them. A PriceTag keeps its currency and price, and
 * Refresh works out the colours again after Show, after a changed next step and on each currency
 * update. MarkPrice does the like for a button without a tag, but keeps nothing and listens to
 * nothing, so its caller has to call it again when the balance changes.
 */
#include "game/store/shop/price_tag.h"

#include "engine/canvas/look.h"
#include "engine/scene/resources.h"
#include "engine/scene/value_types.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/user_data_manager.h"
#include "game/store/topbar/amount_increase_effect.h"
#include "game/store/wallet.h"

namespace korvanta {

void PriceTag::Describe(Fields<PriceTag>& f) {
    f("face", &PriceTag::face).Required(), f("icon", &PriceTag::icon).Required();
    f("amount", &PriceTag::amount).Required();
}

void PriceTag::OnCreate() { Listen<EvnCurrencyValueUpdate, &PriceTag::Refresh>(*this); }

void PriceTag::Show(CurrencyType shownCurrency, int shownPrice) {
    currency = shownCurrency, price = shownPrice;
    icon->SetSprite(Resources::Load<Sprite>(currency == CurrencyType::SOFT_CASH ? "Sprites/Icons/coin" : "Sprites/Icons/gem"));
    amount->SetText(ShownAmount(price));
    Refresh();
}

void PriceTag::SetNextStep(bool isNext) {
    // The exchange stores the new value and yields the old one, so the tag is repainted only on a
    // real change.
    if (std::exchange(isNextStep, isNext) != isNext) Refresh();
}

bool PriceTag::CanPay() const { return korvanta::CanPay(Profile(), PriceIn(currency, price)); }

void PriceTag::Refresh() {
    const bool canPay = CanPay();
    // Being unable to pay comes first: even the next step of its screen loses its colour then.
    face->SetColor(LookColor(!canPay ? "paperIn" : isNextStep ? "primary" : "buy"));
    amount->SetColor(LookColor(canPay ? "ink" : "badText"));
}

std::string MarkPrice(Selectable& button, int gems) {
    const bool canPay = korvanta::CanPay(Profile(), {.gems = gems});
    button.face->SetColor(LookColor(canPay ? "buy" : "paperIn"));
    return Format(canPay ? "{0}" : "<color=badText>{0}</color>", gems);
}

}   // namespace korvanta
