/*
 * Runs the popup in which missing energy drinks are bought for gems. Refresh derives what is shown
 * from the profile, on opening and at each currency event, and keeps the price that Recharge will
 * ask. In between, OnFrame only renews the remaining time. Recharge pays, fills up, saves and then
 * lets icons fly.
 */
#include "game/store/topbar/xp_boost_screen.h"

#include <algorithm>

#include "engine/base/text.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/string_util.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/store/energy_drinks.h"
#include "game/store/not_enough_currency.h"
#include "game/store/shop/price_tag.h"
#include "game/store/wallet.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

void XpBoostScreen::Describe(Fields<XpBoostScreen>& f) {
    using X = XpBoostScreen;
    f.Base<NorlUIMsgBox>();
    f("amountText", &X::amountText).Required(), f("timeText", &X::timeText).Required(), f("priceText", &X::priceText).Required();
    f("bar", &X::bar).Required();
    f("barFullText", &X::barFullText).Required();
    f("rechargeButton", &X::rechargeButton).Required();
    f.Operation("Recharge", &X::Recharge);
}

void XpBoostScreen::OnMsgBoxInit(const std::shared_ptr<NorlUIMsgBoxParameters>&) {
    Listen<&XpBoostScreen::OnCurrencyChanged>(*this);
    Refresh();
    bar->ShowAtOnce();
}

void XpBoostScreen::Refresh() {
    const UserDataInfo& profile = Profile();
    const int maximum = GetEnergyMaxForLevelUp(profile), missing = GetEnergyDrinksRest(profile);
    amountText->SetTags({profile.energyDrinks, maximum});
    // The max keeps a maximum of 0 from causing a division by zero, and the min holds the bar at
    // full when there are more drinks than the maximum: 12 of 10 gives 1, not 1.2.
    bar->SetValue(std::min(1.0f, static_cast<float>(profile.energyDrinks) / static_cast<float>(std::max(maximum, 1))));
    barFullText->SetActive(missing == 0);
    timeText->Owner().SetActive(missing > 0);
    rechargePrice = missing * GameConstants::energyDrinksRechargePrice;
    rechargeButton->SetInteractable(missing > 0);
    priceText->SetTags({MarkPrice(*rechargeButton, rechargePrice)});
    // Forgets the last second shown, so ShowTime writes its text even if the second has not
    // changed.
    shownSeconds = -1;
    if (missing > 0) ShowTime();
}

void XpBoostScreen::OnFrame() {
    if (timeText->Owner().IsActiveSelf()) ShowTime();
}

void XpBoostScreen::ShowTime() {
    const auto seconds = static_cast<std::int64_t>(GetEnergyDrinkChargeRemainingTime(Profile()));
    if (seconds == std::exchange(shownSeconds, seconds)) return;
    timeText->SetTags({StringUtil::IntToHMS(seconds)});
}

void XpBoostScreen::Recharge() {
    UserDataInfo& profile = Profile();
    const int missing = GetEnergyDrinksRest(profile);
    if (missing == 0) return;
    if (!Pay(profile, {.gems = rechargePrice})) return NotEnoughCurrency::ShowForGems();
    PlaySound(SndId::EnergyRecharge);
    ChangeEnergyDrinkAmount(profile, missing, true);
    // Comes after both changes, so that the gems taken and the drinks given are stored together.
    UserDataManager::Instance().Save();
    Post(EvnShowFlyingObjects{.flyingObjectType = FlyingObjectTypes::ENERGY_DRINK});
}

}   // namespace korvanta
