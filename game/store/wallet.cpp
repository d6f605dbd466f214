/*
 * Changes what a profile holds and tells listeners about it. Pay refuses what is not covered,
 * while the functions that change skullies and gems add without a check and so can lead below
 * zero. They post a currency event, and changes of skullies are also reported to
 * ManagerActionsTracker. Changes of cans post no event, and no function here calls Save.
 */
#include "game/store/wallet.h"

#include <algorithm>

#include "engine/base/log.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/missions/manager_actions_tracker.h"
#include "game/store/energy_drinks.h"

namespace korvanta {

static void TellCurrencyChanged(UserDataInfo& profile) { Post(EvnCurrencyValueUpdate::notifier, &profile); }

// --- paying ---

bool CanPay(const UserDataInfo& profile, const Price& price) {
    // Held -5 counts as 0, which covers 0 but not 1. Without this a debt in skullies would also
    // block a price in gems alone, since all three are checked.
    const auto covers = [](int held, int asked) { return std::max(held, 0) >= asked; };   // who is in debt still gets what is free
    return covers(profile.softCurrency, price.skullies) && covers(profile.hardCurrency, price.gems) &&
           covers(profile.energyDrinks, price.energyDrinks);
}

bool Pay(UserDataInfo& profile, const Price& price) {
    if (!CanPay(profile, price)) return false;
    profile.softCurrency -= price.skullies;
    profile.hardCurrency -= price.gems;
    if (price.energyDrinks != 0) ChangeEnergyDrinkAmount(profile, -price.energyDrinks, false);
    // Comes after all three amounts have changed, so that listeners to this event read the
    // finished payment.
    TellCurrencyChanged(profile);
    if (price.skullies != 0) ManagerActionsTracker::Instance().TrackSoftCurrency(-price.skullies);
    return true;
}

// --- currencies ---

void ChangeSoftCurrency(UserDataInfo& profile, int change) { ChangeSoftAndHardCurrency(profile, change, 0); }

void ChangeHardCurrency(UserDataInfo& profile, int change) {
    profile.hardCurrency += change;
    TellCurrencyChanged(profile);
}

void ChangeSoftAndHardCurrency(UserDataInfo& profile, int softCurrencyChange, int hardCurrencyChange) {
    profile.softCurrency += softCurrencyChange;
    profile.hardCurrency += hardCurrencyChange;
    TellCurrencyChanged(profile);
    ManagerActionsTracker::Instance().TrackSoftCurrency(softCurrencyChange);
}

void ResetCash(UserDataInfo& profile) { ChangeSoftAndHardCurrency(profile, -profile.softCurrency, -profile.hardCurrency); }

// --- cans ---

int GetXpCanAmount(const UserDataInfo& profile, int index) {
    // A negative index turns into a huge number in this cast, so one comparison catches both ends:
    // -1 gives 0, like an index past the end.
    return static_cast<std::size_t>(index) < profile.xpCans.size() ? profile.xpCans[index] : 0;
}

void ChangeXPCan(UserDataInfo& profile, int index, int change) {
    auto& cans = profile.xpCans;
    if (cans.empty()) cans.resize(UserDataInfo::MAX_XP_CANS);
    if (static_cast<std::size_t>(index) >= cans.size()) return Log::Error("No XP CAN for index {0}", index);
    auto& amount = cans[index];
    amount += change;
    // Taking 5 from 2 leaves 0.
    if (change < 0) amount = std::max(amount, 0);
}

}   // namespace korvanta
