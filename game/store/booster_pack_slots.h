#pragma once
#include <cstdint>

namespace korvanta {

class UserDataInfo;

// Packs that wait to be opened. Of those behind an opened one only the packs move up: whoever opens it moves the rest.
void SetBoosterPackSlotActive(UserDataInfo& profile, int slotIndex, std::int64_t dateTimeTicks);   // its time begins to run
void ResetBoosterPackSlotActive(UserDataInfo& profile);
void AddSlotReadyToOpen(UserDataInfo& profile, int slotIndex);
bool IsSlotReadyToOpen(const UserDataInfo& profile, int slotIndex);
void RemoveSlotReadyToOpen(UserDataInfo& profile, int slotIndex);   // flips it: only for one that is ready
void OnOpenSlot(UserDataInfo& profile, int slotIndex);
bool AreAllSlotsOccupied(const UserDataInfo& profile);
int GetLastOccupiedSlotIndex(const UserDataInfo& profile);   // -1 for none
void ResetAllBoosterPackSlots(UserDataInfo& profile);

}   // namespace korvanta
