/*
 * Turns elapsed time into changes of the profile by comparing tick stamps kept in it with the
 * local time from DateTimeManager. Energy drinks come back one by one while the game runs and in
 * bulk at the start. Both ways go by lastEnergyDrinksCharge, which holds the start of the running
 * period or kNoRecharge. The pack on offer ends by its start time, and the gifts of bought packs
 * pay at most once per calendar day.
 */
#include <algorithm>

#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/store/shop_master_lists.h"
#include "game/tools/cheats.h"
#include "game/tools/cheats_main_menu_screen.h"

// What happens to the profile with time: energy drinks come back, offers run out, bought packs pay their gems.
namespace korvanta {

constexpr std::int64_t kNoRecharge = -1;
constexpr double kShortPeriod = 10;   // seconds, for developers

static DateTime Now() { return DateTimeManager::Instance()->GetLocalDateTime(); }

// --- energy drinks ---

void UserDataInfo::ChangeEnergyDrinkAmount(int change, bool dispatchEvent, bool) {
    // Has to look at energyDrinks before the change is added. A gain that stays below the maximum
    // starts a new period now, one that reaches it stops the clock. A loss starts the clock only
    // if it stood still: with a maximum of 5, going from 5 to 4 starts it, from 4 to 3 leaves it
    // running.
    if (change >= 0) lastEnergyDrinksCharge = energyDrinks + change >= GetEnergyMaxForLevelUp() ? kNoRecharge : Now().Ticks();
    else if (lastEnergyDrinksCharge == kNoRecharge) lastEnergyDrinksCharge = Now().Ticks();
    energyDrinks += change;
    if (dispatchEvent) Post(EvnCurrencyValueUpdate::notifier, this);
}

int UserDataInfo::GetEnergyDrinksRest() const { return std::max(GetEnergyMaxForLevelUp() - energyDrinks, 0); }

double UserDataInfo::GetEnergyDrinkChargeRemainingTime() {
    const double period =
        Cheats::IsCheatsOn() && CheatsMainMenuScreen::cheatXpBoostTime ? kShortPeriod : GameConstants::energyDrinksChargeTime;
    const DateTime now = Now();
    // Asking also starts a stopped clock, so the first answer is then a whole period.
    if (lastEnergyDrinksCharge == kNoRecharge) lastEnergyDrinksCharge = now.Ticks();
    return std::max(period - TimeSpan{now.Ticks() - lastEnergyDrinksCharge}.TotalSeconds(), 0.0);
}

bool UserDataInfo::CheckEnergyDrinksCharge(bool dispatchEvent) {
    // The amount is compared first, because asking for the time would start the clock although
    // nothing is to come back.
    if (energyDrinks >= GetEnergyMaxForLevelUp() || GetEnergyDrinkChargeRemainingTime() > 0) return false;
    ChangeEnergyDrinkAmount(1, dispatchEvent);
    return true;
}

void UserDataInfo::CheckEnergyDrinksAtStart(bool dispatchEvent) {
    if (lastEnergyDrinksCharge == kNoRecharge) return;
    // With a period of 600 seconds and 1500 gone, two drinks come back and the clock moves on by
    // 1200, which leaves 300 seconds credited.
    const std::int64_t elapsed = Now().Ticks() - lastEnergyDrinksCharge;
    const std::int64_t period = GameConstants::energyDrinksChargeTime * TimeSpan::kPerSecond;
    const int maximum = GetEnergyMaxForLevelUp();
    // Without a period all come back at once.
    const std::int64_t periods = period > 0 ? elapsed / period : maximum;
    if (periods > 0) {
        if (energyDrinks < maximum) energyDrinks = static_cast<std::int32_t>(std::min<std::int64_t>(energyDrinks + periods, maximum));
        // What has passed of the running period counts on.
        lastEnergyDrinksCharge = energyDrinks < maximum ? lastEnergyDrinksCharge + periods * period : kNoRecharge;
    }
    if (dispatchEvent) Post(EvnCurrencyValueUpdate::notifier, this);
}

// --- the pack on offer ---

void UserDataInfo::LoadCurrentPackOffer() {
    const DateTime now = Now();
    if (currentPackOffer != PackOfferType::NONE) {
        const auto row = PacksOffersMasterList::Instance().GetEntryByPackType(currentPackOffer);
        // An offer without a row in the list ends too. A starter pack not yet acquired is offered
        // again at the next call, not in this one.
        if (!row || now >= DateTime(currentPackOfferStartTime).AddDays(row->offerDuration)) currentPackOffer = PackOfferType::NONE;
    } else if (!IsPackAcquired(PackOfferType::STARTER_PACK)) {
        currentPackOffer = PackOfferType::STARTER_PACK;
        currentPackOfferStartTime = now.Ticks();
    }
}

void UserDataInfo::AddPackAcquired(PackOfferType packOfferType) {
    packsAcquired |= Bit(static_cast<int>(packOfferType));
    currentPackOffer = PackOfferType::NONE;
}

void UserDataInfo::RemovePackAdquired(PackOfferType packOfferType) {
    if (Cheats::IsCheatsOn()) packsAcquired ^= Bit(static_cast<int>(packOfferType));
}

void UserDataInfo::RemoveAllPacksAdquired() {
    if (!Cheats::IsCheatsOn()) return;
    packsAcquired = 0;
    packsDailyGifts.clear();
    currentPackOffer = PackOfferType::STARTER_PACK;
}

// --- daily gems ---

int UserDataInfo::CheckAcquiredDailyGifts() {
    if (packsDailyGifts.IsAbsent()) return 0;
    const DateTime now = Now();
    int total = 0;
    for (auto gift = packsDailyGifts.begin(); gift != packsDailyGifts.end();) {
        // Dates are compared, not hours: a gift paid at 23:50 is due again at 00:10. Several
        // missed days pay once and take one from daysLeft.
        const bool due = now.Date() > DateTime(gift->lastGiftTime).Date();
        if (due) {
            total += gift->dailyAmount;
            gift->lastGiftTime = now.Ticks();
            --gift->daysLeft;
        }
        gift = due && gift->daysLeft < 1 ? packsDailyGifts.erase(gift) : gift + 1;
    }
    ChangeHardCurrency(total);
    UserDataManager::Instance().Save(false);
    return total;
}

}   // namespace korvanta
