#pragma once

namespace korvanta {

class UserDataInfo;

// Matches and mini-games cost energy drinks. They come back one by one while there are fewer than the level allows.
int GetEnergyMaxForLevelUp(const UserDataInfo& profile);
int GetEnergyDrinksRest(const UserDataInfo& profile);   // missing to the maximum

void ChangeEnergyDrinkAmount(UserDataInfo& profile, int change, bool dispatchEvent);
void ResetEnergyDrinks(UserDataInfo& profile);

double GetEnergyDrinkChargeRemainingTime(UserDataInfo& profile);            // seconds; starts the timer when none runs
bool CheckEnergyDrinksCharge(UserDataInfo& profile, bool dispatchEvent);    // once a second
void CheckEnergyDrinksAtStart(UserDataInfo& profile, bool dispatchEvent);   // for the time the game was away

}   // namespace korvanta
