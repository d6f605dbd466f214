#include "game/store/energy_drinks.h"

#include <algorithm>

#include "game/core/cheats.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/catalog/user_level_progress.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/tools/cheats/cheats_main_menu_screen.h"

namespace korvanta {

constexpr std::int64_t kNoRecharge = -1;
constexpr double kShortPeriod = 10;   // seconds, for developers

int GetEnergyMaxForLevelUp(const UserDataInfo& profile) {
    return UserLevelProgressMasterList::Instance().GetLevel(profile.userLevel).MaxEnergy;
}

// The whole periods that have passed since the recharge began. What has passed of the running one counts on.
static void CountRecharge(UserDataInfo& profile) {
    if (profile.lastEnergyDrinksCharge == kNoRecharge) return;
    const std::int64_t elapsed = GameNow().Ticks() - profile.lastEnergyDrinksCharge;
    const std::int64_t period = GameConstants::energyDrinksChargeTime * TimeSpan::kPerSecond;
    const int maximum = GetEnergyMaxForLevelUp(profile);
    // Without a period all come back at once.
    const std::int64_t periods = period > 0 ? elapsed / period : maximum;
    if (periods <= 0 || maximum <= 0) return;   // without levels nothing is full
    if (profile.energyDrinks < maximum)
        profile.energyDrinks = static_cast<std::int32_t>(std::min<std::int64_t>(profile.energyDrinks + periods, maximum));
    profile.lastEnergyDrinksCharge = profile.energyDrinks < maximum ? profile.lastEnergyDrinksCharge + periods * period : kNoRecharge;
}

void ChangeEnergyDrinkAmount(UserDataInfo& profile, int change, bool dispatchEvent) {
    if (change >= 0) {
        CountRecharge(profile);   // a gift begins a new period: what a night has brought is counted before
        profile.lastEnergyDrinksCharge = profile.energyDrinks + change >= GetEnergyMaxForLevelUp(profile) ? kNoRecharge : GameNow().Ticks();
    } else if (profile.lastEnergyDrinksCharge == kNoRecharge) profile.lastEnergyDrinksCharge = GameNow().Ticks();
    profile.energyDrinks += change;
    if (dispatchEvent) Post(EvnCurrencyValueUpdate::notifier, &profile);
}

int GetEnergyDrinksRest(const UserDataInfo& profile) { return std::max(GetEnergyMaxForLevelUp(profile) - profile.energyDrinks, 0); }

double GetEnergyDrinkChargeRemainingTime(UserDataInfo& profile) {
    const double period =
        Cheats::IsCheatsOn() && CheatsMainMenuScreen::cheatXpBoostTime ? kShortPeriod : GameConstants::energyDrinksChargeTime;
    if (profile.lastEnergyDrinksCharge == kNoRecharge) profile.lastEnergyDrinksCharge = GameNow().Ticks();
    return std::max(period - static_cast<double>(DateTimeManager::Instance()->SecondsSince(profile.lastEnergyDrinksCharge)), 0.0);
}

bool CheckEnergyDrinksCharge(UserDataInfo& profile, bool dispatchEvent) {
    if (profile.energyDrinks >= GetEnergyMaxForLevelUp(profile) || GetEnergyDrinkChargeRemainingTime(profile) > 0) return false;
    const int before = profile.energyDrinks;
    CheckEnergyDrinksAtStart(profile, dispatchEvent);   // nobody may have asked for long: during a match, or while the computer slept
    if (profile.energyDrinks == before) ChangeEnergyDrinkAmount(profile, 1, dispatchEvent);   // by the developers' short period
    return true;
}

void CheckEnergyDrinksAtStart(UserDataInfo& profile, bool dispatchEvent) {
    if (profile.lastEnergyDrinksCharge == kNoRecharge) return;
    CountRecharge(profile);
    if (dispatchEvent) Post(EvnCurrencyValueUpdate::notifier, &profile);
}

void ResetEnergyDrinks(UserDataInfo& profile) { ChangeEnergyDrinkAmount(profile, -profile.energyDrinks, true); }

}   // namespace korvanta
