#include "game/store/booster_pack_slots.h"

#include "game/data/save/user_data_info.h"

namespace korvanta {

void SetBoosterPackSlotActive(UserDataInfo& profile, int slotIndex, std::int64_t dateTimeTicks) {
    profile.slotActive = slotIndex;
    profile.slotActiveStartTime = dateTimeTicks;
}

void ResetBoosterPackSlotActive(UserDataInfo& profile) { SetBoosterPackSlotActive(profile, -1, 0); }

void AddSlotReadyToOpen(UserDataInfo& profile, int slotIndex) { profile.slotsReadyToOpen |= Flag32(slotIndex); }
bool IsSlotReadyToOpen(const UserDataInfo& profile, int slotIndex) { return (profile.slotsReadyToOpen & Flag32(slotIndex)) != 0; }
void RemoveSlotReadyToOpen(UserDataInfo& profile, int slotIndex) { profile.slotsReadyToOpen ^= Flag32(slotIndex); }

void OnOpenSlot(UserDataInfo& profile, int slotIndex) {
    profile.boosterPackSlots.erase(profile.boosterPackSlots.begin() + slotIndex);
    RemoveSlotReadyToOpen(profile, slotIndex);
}

bool AreAllSlotsOccupied(const UserDataInfo& profile) { return profile.boosterPackSlots.size() >= UserDataInfo::MAX_BOOSTER_PACK_SLOTS; }
int GetLastOccupiedSlotIndex(const UserDataInfo& profile) { return static_cast<int>(profile.boosterPackSlots.size()) - 1; }

void ResetAllBoosterPackSlots(UserDataInfo& profile) {
    profile.boosterPackSlots.clear();
    profile.slotsReadyToOpen = 0;
    ResetBoosterPackSlotActive(profile);
}

}   // namespace korvanta
