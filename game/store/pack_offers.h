#pragma once
#include "game/store/vocabulary.h"

namespace korvanta {

class UserDataInfo;

// The shop's timed offer, shown until it is bought, and the gems that a bought one pays each day.
void LoadCurrentPackOffer(UserDataInfo& profile);
bool IsPackAcquired(const UserDataInfo& profile, PackOfferType packOfferType);
void AddPackAcquired(UserDataInfo& profile, PackOfferType packOfferType);
int CheckAcquiredDailyGifts(UserDataInfo& profile);   // the gems paid

// For developers
void RemovePackAdquired(UserDataInfo& profile, PackOfferType packOfferType);
void RemoveAllPacksAdquired(UserDataInfo& profile);

}   // namespace korvanta
