/*
 * Answers questions about user levels from a table whose rows are in level order.
 * CalculateRequiredAbsXP must run after the table is read and before GetRelativeXP, because the
 * totals are 0 until then.
 */
#include "game/data/catalog/user_level_progress.h"

#include <algorithm>

#include "game/core/frame_norl.h"

namespace korvanta {

void UserLevelProgressEntry::OnInitFromJson(const CatalogRow& row) {
    RequiredRelativeXP = row.GetInt32("RequiredXP");
    MaxEnergy = row.GetInt32("MaxEnergy");
}

// A profile may be older than the table.
const UserLevelProgressEntry& UserLevelProgressMasterList::GetLevel(std::int32_t userLvl) const {
    static const UserLevelProgressEntry none;
    // Needed before the clamp, whose upper bound must not be below 1.
    if (Entries().empty()) return none;
    return *Entries()[std::clamp(userLvl, 1, static_cast<std::int32_t>(Entries().size())) - 1];
}

// Running totals: levels that need 100, 150 and 200 get 100, 250 and 450. The sum starts from 0
// each time, so a second run gives the same result.
void UserLevelProgressMasterList::CalculateRequiredAbsXP() {
    std::int32_t sum = 0;
    for (const auto& level : Entries()) level->RequiredAbsXP = sum += level->RequiredRelativeXP;
}

std::int32_t UserLevelProgressMasterList::GetRelativeXP(std::int32_t userLvl, std::int32_t absUserXP) const {
    if (userLvl == 0) FrameNorl::LogError("userLvl cannot be 0");
    if (userLvl <= 0) return 0;
    // Level 1 has no row before it: 1 - 2 would wrap round in an unsigned type, and min would then
    // pick the last row.
    if (userLvl == 1 || Entries().empty()) return absUserXP;
    // A stored level may lie beyond a table that has grown shorter.
    const auto before = std::min<std::size_t>(static_cast<std::size_t>(userLvl) - 2, Entries().size() - 1);
    // With those totals, level 3 and 300 XP use row 1 and give 300 - 250 = 50. Less XP than the
    // level's start gives 0.
    return std::max(absUserXP - Entries()[before]->RequiredAbsXP, 0);
}

}   // namespace korvanta
