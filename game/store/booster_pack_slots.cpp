/*
 * Keeps the booster packs that wait in the club's slots, and works out how long the running one
 * still takes and what skipping the wait costs. The state lies in the profile: the list of packs,
 * a bit mask of ready slots, and the one slot whose time runs, with its start in ticks. A slot's
 * index ties the three together, so taking a pack out has to shift the mask and the running slot
 * as well.
 */
#include "game/store/booster_pack_slots.h"

#include <algorithm>

#include "game/core/cheats.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/store/ads_manager.h"
#include "game/store/booster_packs_master_list.h"
#include "game/tools/cheats/cheats_main_menu_screen.h"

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

std::optional<BoosterPackType> TakeReadyPack(UserDataInfo& profile, int slotIndex) {
    if (slotIndex < 0 || slotIndex > GetLastOccupiedSlotIndex(profile) || !IsSlotReadyToOpen(profile, slotIndex)) return std::nullopt;
    const BoosterPackType type = profile.boosterPackSlots[slotIndex];
    OnOpenSlot(profile, slotIndex);
    // The list has closed up, so bits above the taken slot move down by one and those below stay.
    // With slots 0, 1 and 3 ready, taking 1 leaves 1001, which becomes 0101: slots 0 and 2.
    const std::int32_t below = (1 << slotIndex) - 1, ready = profile.slotsReadyToOpen;
    profile.slotsReadyToOpen = (ready & below) | ((ready >> 1) & ~below);
    if (profile.slotActive > slotIndex) --profile.slotActive;
    return type;
}

bool AreAllSlotsOccupied(const UserDataInfo& profile) { return profile.boosterPackSlots.size() >= UserDataInfo::MAX_BOOSTER_PACK_SLOTS; }
int GetLastOccupiedSlotIndex(const UserDataInfo& profile) { return static_cast<int>(profile.boosterPackSlots.size()) - 1; }

void ResetAllBoosterPackSlots(UserDataInfo& profile) {
    profile.boosterPackSlots.clear();
    profile.slotsReadyToOpen = 0;
    ResetBoosterPackSlotActive(profile);
}

// --- time and its price ---

static int CatalogSeconds(BoosterPackType type) { return BoosterPacksMasterList::Instance().GetUnlockTimeInHoursByType(type) * 3600; }
static BoosterPackType ActivePack(const UserDataInfo& profile) {
    // No running slot is -1, which turns into a huge unsigned number, so one comparison covers
    // both that and an index past the end.
    const auto slot = static_cast<std::size_t>(profile.slotActive);
    return slot < profile.boosterPackSlots.size() ? profile.boosterPackSlots[slot] : BoosterPackType::None;
}
static int PriceOfTime(double seconds) {
    // Fractions are cut, but the price never falls below one gem. At 24 gems a day, three hours
    // cost 10800 * 24 / 86400 = 3.
    return std::max(1, static_cast<int>(seconds * GameConstantsMasterList::Instance().GetInt32("OpenBoosterPackCostInGems", 24) / 86'400));
}

int GetUnlockSeconds(BoosterPackType type) {
    constexpr int kForDevelopers = 30;
    return Cheats::IsCheatsOn() && CheatsMainMenuScreen::cheatBoosterPackTime ? kForDevelopers : CatalogSeconds(type);
}

int GetPriceToOpenNow(BoosterPackType type) { return PriceOfTime(CatalogSeconds(type)); }

int GetPriceToOpenNow(const UserDataInfo& profile) {
    const auto passed = std::max<std::int64_t>(0, GameNow().Ticks() - profile.slotActiveStartTime) / TimeSpan::kPerSecond;
    // Counts from the catalog time, so the developers' short wait doesn't lower the price.
    return PriceOfTime(std::max(0.0, static_cast<double>(CatalogSeconds(ActivePack(profile)) - passed)));
}

double GetSecondsToUnlock(UserDataInfo& profile) {
    const std::int64_t now = GameNow().Ticks();
    // While the time is still syncing the start is kept, and the clamp below merely shows the full
    // wait.
    if (now < profile.slotActiveStartTime && !DateTimeManager::Instance()->SyncingTime()) profile.slotActiveStartTime = now;
    const double passed = static_cast<double>(now - profile.slotActiveStartTime) / static_cast<double>(TimeSpan::kPerSecond);
    return GetUnlockSeconds(ActivePack(profile)) - std::max(0.0, passed);
}

void OpenSlotNow(UserDataInfo& profile, int slotIndex) {
    // Read before the reset, which sets slotActive to -1. The event comes last, when the profile
    // is already up to date.
    const int slot = profile.slotActive == -1 ? slotIndex : profile.slotActive;
    AddSlotReadyToOpen(profile, slot);
    ResetBoosterPackSlotActive(profile);
    Post(EvnBoosterPackSlotOpen{.slotIndex = slot});
}

bool IsWaitWorthAVideo(double seconds) {
    return AdsManager::IsReady() && seconds <= AdsManager::Instance()->AdMaxTimeInSecsForOpenTimedBoosterPack();
}

}   // namespace korvanta
