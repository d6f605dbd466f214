/*
 * Offers a refill for gems or a single play for a video, and tells the caller through a callback
 * which one it was. Show opens the popup and hands over the callback; Refresh works out price and
 * bar, and runs again whenever a currency changes. Both clicks copy the callback, close the popup
 * and then call it, the video only after it has been watched to the end.
 */
#include "game/career/recharge_or_video_ad_screen.h"

#include <algorithm>

#include "engine/base/text.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/core/date_util.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/store/ads_manager.h"
#include "game/store/energy_drinks.h"
#include "game/store/not_enough_currency.h"
#include "game/store/shop/price_tag.h"
#include "game/store/wallet.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"

namespace korvanta {

void RechargeOrVideoAdScreen::Describe(Fields<RechargeOrVideoAdScreen>& f) {
    using R = RechargeOrVideoAdScreen;
    f.Base<NorlUIMsgBox>();
    f("rechargeButton", &R::rechargeButton).Required();
    f("videoButton", &R::videoButton).Required();
    f("amountText", &R::amountText).Required();
    f("priceText", &R::priceText).Required();
    f("nextText", &R::nextText).Required();
    f("bar", &R::bar).Required();
    f.Operation("OnRechargeClicked", &R::OnRechargeClicked);
    f.Operation("OnVideoClicked", &R::OnVideoClicked);
}

void RechargeOrVideoAdScreen::Show(const Callback<bool>& onClickCallback) {
    auto* shown = NorlUIMsgBoxManager::Instance()->ShowPopup({.name = GUIName});
    // The cast gives null if no such popup came up, and then the callback is dropped.
    if (auto* screen = dynamic_cast<RechargeOrVideoAdScreen*>(shown)) screen->SetPlayCallback(onClickCallback);
}

void RechargeOrVideoAdScreen::OnAwake() { Listen<&RechargeOrVideoAdScreen::OnCurrencyChanged>(*this); }

void RechargeOrVideoAdScreen::Refresh() {
    const int missing = GetEnergyDrinksRest(Profile()), maximum = GetEnergyMaxForLevelUp(Profile());
    // 3 missing drinks at 5 gems each would cost 15.
    rechargePrice = missing * GameConstants::energyDrinksRechargePrice;
    rechargeButton->SetInteractable(missing > 0);
    priceText->SetText(MarkPrice(*rechargeButton, rechargePrice));
    videoButton->SetInteractable(Ask(&AdsManager::IsRewardedVideoReady));
    amountText->SetTags({Profile().energyDrinks, maximum});
    // The max keeps a maximum of 0 from dividing by zero.
    bar->SetValue(static_cast<float>(Profile().energyDrinks) / static_cast<float>(std::max(maximum, 1)));
    nextText->Owner().SetActive(missing > 0);
    // No countdown has this value, so the next frame writes the text anew.
    shownSeconds = -1;
}

void RechargeOrVideoAdScreen::OnFrame() {
    if (!nextText->Owner().IsActive()) return;
    const int seconds = static_cast<int>(GetEnergyDrinkChargeRemainingTime(Profile()));
    // Sets the text once a second instead of every frame.
    if (seconds == shownSeconds) return;
    shownSeconds = seconds;
    nextText->SetTags({DateUtil::FormatTimeHMSCountdown(seconds)});
}

void RechargeOrVideoAdScreen::OnRechargeClicked() {
    // When the gems do not suffice, nothing is given and the popup stays open.
    if (!Pay(Profile(), {.gems = rechargePrice})) return NotEnoughCurrency::ShowForGems();
    PlaySound(SndId::EnergyRecharge);
    ChangeEnergyDrinkAmount(Profile(), GetEnergyDrinksRest(Profile()), true);
    UserDataManager::Instance().Save();
    if (!onClickCallback) return;
    // Copied first, so that the call does not depend on this popup after Close.
    const auto play = onClickCallback;
    Close(MsgBoxResult::Yes, true);   // it must not lie over the match
    play(true);
}

void RechargeOrVideoAdScreen::OnVideoClicked() {
    const auto play = onClickCallback;
    Close(MsgBoxResult::No, true);
    // Captures the callback alone and not this, because the popup is closed before the video ends.
    AdsManager::Instance()->ShowRewardedVideoAd([play](AdResult result) {
        if (result == AdResult::Finished) play(false);
    });
}

}   // namespace korvanta
