#pragma once
#include "game/core/engine.h"
#include "game/store/vocabulary.h"

// What the player has to spend: skullies, gems and energy drinks, and the cans that train cards. Whoever shows them listens
// to EvnCurrencyValueUpdate.
namespace korvanta {

class UserDataInfo;

// Pay(profile, {.gems = 3})
struct Price {
    int skullies = 0, gems = 0, energyDrinks = 0;
};

inline Price PriceIn(CurrencyType currency, int amount) {   // in skullies, or in gems
    return currency == CurrencyType::SOFT_CASH ? Price{.skullies = amount} : Price{.gems = amount};
}

bool CanPay(const UserDataInfo& profile, const Price& price);
bool Pay(UserDataInfo& profile, const Price& price);   // all of it, or false and nothing was taken

// For what is given, and for what may put the player into debt. The top bar counts up once icons have flown to it:
// Post(EvnShowFlyingObjects{.flyingObjectType = FlyingObjectTypes::SKULLIES}).
void ChangeSoftCurrency(UserDataInfo& profile, int change);
void ChangeHardCurrency(UserDataInfo& profile, int change);
void ChangeSoftAndHardCurrency(UserDataInfo& profile, int softCurrencyChange, int hardCurrencyChange);
void ResetCash(UserDataInfo& profile);

int GetXpCanAmount(const UserDataInfo& profile, int index);
void ChangeXPCan(UserDataInfo& profile, int index, int change);

}   // namespace korvanta
