/*
 * Keeps two shuffled lists of the visible shirt patterns, one for outfield players and one for
 * keepers, while flags in the profile say which of them are owned. UpdateDefaultsToUserData has to
 * run first: until then both lists are empty, so nothing counts as locked and a pack gets no
 * pattern. Drawing a pattern for a pack doesn't set its flag.
 */
#include "game/identity/kits/shirt_pattern_manager.h"

#include <algorithm>

#include "engine/base/random.h"
#include "game/core/string_util.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/identity/kits/shirt_pattern_master_list.h"
#include "game/store/booster_pack_content.h"

namespace korvanta {

static BitShiftStorage& OwnedOf(const ShirtPatternEntry& pattern) {
    UserDataInfo& profile = Profile();
    return pattern.shirtPatternType == ShirtPatternType::PLAYER ? profile.playerShirtPatterns : profile.gkShirtPatterns;
}
static bool IsLocked(const std::shared_ptr<ShirtPatternEntry>& pattern) { return !OwnedOf(*pattern).Has(pattern->Index); }

void ShirtPatternManager::UpdateDefaultsToUserData() {
    // Cleared first, so that a second call doesn't list a pattern twice.
    playerEntries.clear();
    gkEntries.clear();
    for (const auto& pattern : ShirtPatternMasterList::Instance().Entries()) {
        if (!pattern->Visible) continue;
        if (pattern->Default) OwnedOf(*pattern).Add(pattern->Index);
        (pattern->shirtPatternType == ShirtPatternType::PLAYER ? playerEntries : gkEntries).push_back(pattern);
    }
    Shuffle(playerEntries);
    Shuffle(gkEntries);
}

bool ShirtPatternManager::GetRandomNotAvailableItem(BoosterPackContent& packContent) {
    const bool forKeeper = Random::Range(1, 10) > 5;
    const auto& patterns = forKeeper ? gkEntries : playerEntries;
    const auto found = std::ranges::find_if(patterns, IsLocked);
    // False says only that the drawn kind has nothing locked; the other may still have some.
    if (found == patterns.end()) return false;
    (forKeeper ? packContent.gkShirtPattern : packContent.playerShirtPattern) = (*found)->Index;
    return true;
}

int ShirtPatternManager::GetNumberLockedItems() const {
    return static_cast<int>(std::ranges::count_if(playerEntries, IsLocked) + std::ranges::count_if(gkEntries, IsLocked));
}

void ShirtPatternManager::ResetAll() {
    UserDataInfo& profile = Profile();
    profile.playerShirtPatterns.Reset();
    profile.gkShirtPatterns.Reset();
    // The update only adds flags, so the old ones have to be gone before it.
    UpdateDefaultsToUserData();
}

void ShirtPatternManager::EnableAll() {
    // Hidden patterns stay as they are, since the lists leave them out.
    for (const auto* patterns : {&playerEntries, &gkEntries})
        for (const auto& pattern : *patterns) OwnedOf(*pattern).Add(pattern->Index);
}

}   // namespace korvanta
