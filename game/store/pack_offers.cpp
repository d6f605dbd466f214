/*
 * Keeps a profile's packs: the flags of the acquired ones, one timed offer, and the bought packs
 * that still pay gems by the day. LoadCurrentPackOffer ends an offer that has run out or puts up
 * the starter pack; AddPackAcquired sets the flag and takes the offer down.
 * CheckAcquiredDailyGifts pays what is due and saves the profile, while the other functions leave
 * saving to their callers.
 */
#include "game/store/pack_offers.h"

#include "game/core/cheats.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/store/shop_master_lists.h"
#include "game/store/wallet.h"

namespace korvanta {

bool IsPackAcquired(const UserDataInfo& profile, PackOfferType packOfferType) {
    return (profile.packsAcquired & Flag32(static_cast<int>(packOfferType))) != 0;
}

// --- the pack on offer ---

void LoadCurrentPackOffer(UserDataInfo& profile) {
    // With an empty list no row would be found, and a running offer would end for that alone.
    if (PacksOffersMasterList::Instance().Entries().empty()) return;
    const DateTime now = GameNow();
    if (profile.currentPackOffer != PackOfferType::NONE) {
        const auto row = PacksOffersMasterList::Instance().GetEntryByPackType(profile.currentPackOffer);
        // With a duration of 3, an offer begun on Monday at 10:00 ends on Thursday at 10:00 sharp.
        // The starter pack can follow at the next call at the earliest.
        if (!row || now >= DateTime(profile.currentPackOfferStartTime).AddDays(row->offerDuration))
            profile.currentPackOffer = PackOfferType::NONE;
    } else if (!IsPackAcquired(profile, PackOfferType::STARTER_PACK)) {
        profile.currentPackOffer = PackOfferType::STARTER_PACK;
        profile.currentPackOfferStartTime = now.Ticks();
    }
}

void AddPackAcquired(UserDataInfo& profile, PackOfferType packOfferType) {
    profile.packsAcquired |= Flag32(static_cast<int>(packOfferType));
    profile.currentPackOffer = PackOfferType::NONE;
}

void RemovePackAdquired(UserDataInfo& profile, PackOfferType packOfferType) {
    if (Cheats::IsCheatsOn()) profile.packsAcquired ^= Flag32(static_cast<int>(packOfferType));
}

void RemoveAllPacksAdquired(UserDataInfo& profile) {
    if (!Cheats::IsCheatsOn()) return;
    profile.packsAcquired = 0;
    profile.packsDailyGifts.clear();
    profile.currentPackOffer = PackOfferType::STARTER_PACK;
}

// --- daily gems ---

int CheckAcquiredDailyGifts(UserDataInfo& profile) {
    if (profile.packsDailyGifts.IsAbsent()) return 0;
    const DateTime now = GameNow();
    int total = 0;
    for (auto gift = profile.packsDailyGifts.begin(); gift != profile.packsDailyGifts.end();) {
        // Paid under a clock that was ahead: it goes on from today. A flight westwards alone does not pay a day twice.
        if (DateTime(gift->lastGiftTime) > now.AddDays(1)) gift->lastGiftTime = now.Ticks();
        // Dates count, not 24 hours: paid at 23:50, a gift is due again at 00:10. Three missed
        // days still pay once.
        const bool due = now.Date() > DateTime(gift->lastGiftTime).Date();
        if (due) {
            total += gift->dailyAmount;
            gift->lastGiftTime = now.Ticks();
            --gift->daysLeft;
        }
        // erase already gives the next gift, so the loop steps on only when nothing was erased.
        gift = due && gift->daysLeft < 1 ? profile.packsDailyGifts.erase(gift) : gift + 1;
    }
    ChangeHardCurrency(profile, total);
    UserDataManager::Instance().Save();
    return total;
}

}   // namespace korvanta
