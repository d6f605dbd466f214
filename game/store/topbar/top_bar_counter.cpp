/*
 * Keeps one currency of the top bar in step with the profile and holds a gain back until its icons
 * fly. A change of currency only records the gain; the event for flying objects then launches the
 * icons, and their landing starts the count. The two events must come in this order, because
 * without a recorded gain the second one does nothing. realValue is the amount owned, while the
 * effect holds the amount on show, and the two differ as long as a gain waits or flies. The energy
 * drink counter also checks once a second for drinks that have come back.
 */
#include "game/store/topbar/top_bar_counter.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/string_util.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_session_data.h"
#include "game/progress/rewards/daily_rewards_master_list.h"
#include "game/store/energy_drinks.h"
#include "game/store/topbar/top_bar_screen.h"
#include "game/store/topbar/ui_flying_objects.h"

namespace korvanta {

void TopBarCounter::Describe(Fields<TopBarCounter>& f) {
    using C = TopBarCounter;
    f("amountIncreaseEffect", &C::amountIncreaseEffect).Required();
    f("iconTransform", &C::iconTransform).Required();
    f("iconPulse", &C::iconPulse).Required();
    f("objectType", &C::objectType);
}

void TopBarCounter::OnStart() {
    Listen<&TopBarCounter::OnCurrencyChanged>(*this);
    Listen<&TopBarCounter::OnShowFlyingObjects>(*this);
    Listen<&TopBarCounter::OnPrizeScreenClosed>(*this);
    Refresh();
}

// Mirrors OnStart: a handler added there must be dropped here too.
void TopBarCounter::OnDestroy() {
    StopListening<&TopBarCounter::OnCurrencyChanged>(*this);
    StopListening<&TopBarCounter::OnShowFlyingObjects>(*this);
    StopListening<&TopBarCounter::OnPrizeScreenClosed>(*this);
}

void TopBarCounter::Refresh() {
    // Without a profile the last known amount is shown again.
    if (const auto profile = UserDataManager::Instance().UserDataInfo()) realValue = GetRealValue(*profile);
    needUpdate = false;
    amountIncreaseEffect->StopAt(realValue);
}

void TopBarCounter::ShowUntoldGain() {
    // A gain recorded at the current place goes on waiting, since the event for it may still come.
    if (needUpdate && gainedAt != TopBarPlace::Current()) Refresh();
}

bool TopBarCounter::IsSameType(PrizeItemType prizeItemType) const {
    switch (objectType) {
        case FlyingObjectTypes::SKULLIES: return prizeItemType == PrizeItemType::SKULLIES;
        case FlyingObjectTypes::GEMS: return prizeItemType == PrizeItemType::GEMS;
        case FlyingObjectTypes::ENERGY_DRINK: return prizeItemType == PrizeItemType::XP_BOOST;
        default: return false;
    }
}

// --- gains ---

void TopBarCounter::OnCurrencyChanged(const EvnCurrencyValueUpdate&) {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    if (!profile) return;
    // The gain is measured against the number on show, not against the last event, so gains that
    // wait add up: with 100 on show, 150 and then 170 owned give gains of 50 and then 70. A loss,
    // no change or a hidden bar leaves nothing to animate.
    const int shown = amountIncreaseEffect->CurrentValue(), gain = GetRealValue(*profile) - shown;
    if (gain < 1 || !TopBarScreen::IsShown()) return Refresh();
    realValue = shown + gain;
    currentValueShow = shown;
    totalFlyingItems = std::min(gain, UIFlyingObjectsManager::MAX_FLYING_ITEMS);
    gainedAt = TopBarPlace::Current();
    needUpdate = true;
    prizesUndetected = false;
}

void TopBarCounter::OnShowFlyingObjects(const EvnShowFlyingObjects& event) {
    if (needUpdate && (event.flyingObjectType == FlyingObjectTypes::UNSPECIFIED || event.flyingObjectType == objectType)) Launch();
}

void TopBarCounter::OnPrizeScreenClosed(const EvnPrizeScreenClose&) {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    // This runs once at most for each counter, and not at all after OnCurrencyChanged has recorded
    // a gain, which would otherwise fly twice. Without a profile the flag is left as it is for the
    // next closing. With 500 owned and 50 of them just given, the number steps back to 450 and the
    // 50 fly in.
    if (!profile || !std::exchange(prizesUndetected, false)) return;
    const auto& given = profile->userSessionData->LastDailyRewardGiven();
    if (given && IsSameType(given->rewardType)) ForceFlyingObjects(GetRealValue(*profile) - given->amount);
}

void TopBarCounter::ForceFlyingObjects(int fromValue) {
    // Has to come first: it brings realValue up to date, and later it would undo the step back to
    // fromValue.
    Refresh();
    currentValueShow = fromValue;
    amountIncreaseEffect->StopAt(fromValue);
    totalFlyingItems = std::min(realValue - fromValue, UIFlyingObjectsManager::MAX_FLYING_ITEMS);
    Launch();
}

void TopBarCounter::Launch() {
    // Cleared at launch so that a second event does not send the same gain again.
    needUpdate = false;
    Tell(&UIFlyingObjectsManager::ShowFlyingObject,
         FlyingObjects{.type = objectType, .amount = totalFlyingItems, .to = iconTransform, .onLanded = {this, &TopBarCounter::OnLanded}});
}

void TopBarCounter::OnLanded() {
    PlaySound(SndId::AddCurrency);
    if (iconPulse->IsNotScaling()) iconPulse->StartPulse();
    // The first icon to land starts the count for the whole gain. Later ones find it running, or
    // find the number at realValue, and only add sound and pulse.
    if (!amountIncreaseEffect->Counting() && amountIncreaseEffect->CurrentValue() < realValue)
        amountIncreaseEffect->StartEffect(currentValueShow, realValue);
}

// --- the three currencies ---

int SkulliesCounter::GetRealValue(const UserDataInfo& profile) const { return profile.softCurrency; }
int GemsCounter::GetRealValue(const UserDataInfo& profile) const { return profile.hardCurrency; }
int XPBoostCounter::GetRealValue(const UserDataInfo& profile) const { return profile.energyDrinks; }

void XPBoostCounter::Describe(Fields<XPBoostCounter>& f) {
    f.Base<TopBarCounter>();
    f("timerCounterText", &XPBoostCounter::timerCounterText).Required();
    f("timerText", &XPBoostCounter::timerText).Required();
}

void XPBoostCounter::OnFrame() {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    // Charging depends on the time, so nothing is checked while the clock is missing or still
    // being synchronized.
    if (!profile || !DateTimeManager::IsAvailable() || DateTimeManager::Instance()->SyncingTime()) return;
    currentTime += Clock::UnscaledDelta();
    if (currentTime < CHECK_TIME) return;
    currentTime = 0;
    const bool cameBack = profile->energyDrinks > RealValue();   // while the player was in another app: nobody has told
    if (cameBack) Post(EvnCurrencyValueUpdate::notifier, profile.get());
    // The currency event above must be posted first, as it records the gain that this one
    // launches. It also raises realValue at once, so the next check does not report the same
    // drinks again. The charge check stands left of || because it has to run even when cameBack is
    // true.
    if (CheckEnergyDrinksCharge(*profile, true) || cameBack)
        Post(EvnShowFlyingObjects{.flyingObjectType = FlyingObjectTypes::ENERGY_DRINK});
    const bool isFull = GetEnergyDrinksRest(*profile) == 0;
    timerText->SetActive(isFull);
    timerCounterText->Owner().SetActive(!isFull);
    if (!isFull) timerCounterText->SetTags({StringUtil::IntToHMS(static_cast<std::int64_t>(GetEnergyDrinkChargeRemainingTime(*profile)))});
}

}   // namespace korvanta
