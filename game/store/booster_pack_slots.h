#pragma once
#include <cstdint>
#include <optional>

#include "game/store/vocabulary.h"

namespace korvanta {

class UserDataInfo;

// Packs that wait to be opened. Of those behind an opened one only the packs move up: TakeReadyPack moves the rest, too.
void SetBoosterPackSlotActive(UserDataInfo& profile, int slotIndex, std::int64_t dateTimeTicks);   // its time begins to run
void ResetBoosterPackSlotActive(UserDataInfo& profile);
void AddSlotReadyToOpen(UserDataInfo& profile, int slotIndex);
bool IsSlotReadyToOpen(const UserDataInfo& profile, int slotIndex);
void RemoveSlotReadyToOpen(UserDataInfo& profile, int slotIndex);   // flips it: only for one that is ready
void OnOpenSlot(UserDataInfo& profile, int slotIndex);
std::optional<BoosterPackType> TakeReadyPack(UserDataInfo& profile, int slotIndex);   // none when it is not ready
bool AreAllSlotsOccupied(const UserDataInfo& profile);
int GetLastOccupiedSlotIndex(const UserDataInfo& profile);   // -1 for none
void ResetAllBoosterPackSlots(UserDataInfo& profile);

// How long a pack takes, and what it costs in gems not to wait.
int GetUnlockSeconds(BoosterPackType type);
int GetPriceToOpenNow(BoosterPackType type);
// Of the slot whose time runs. A clock that is put back behind its start lets it begin anew.
double GetSecondsToUnlock(UserDataInfo& profile);
int GetPriceToOpenNow(const UserDataInfo& profile);
void OpenSlotNow(UserDataInfo& profile, int slotIndex);   // the one whose time runs, else this one: ready, and tells it
bool IsWaitWorthAVideo(double seconds);

}   // namespace korvanta
