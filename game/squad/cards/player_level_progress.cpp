/*
 * Lays the level rows on one running scale of experience and translates between experience,
 * absolute level and level within a quality. SetMaximumLevels has to run once the rows are there:
 * until then the running totals and the highest levels are zero. The lookups take the first row
 * that matches, so the order of the rows decides their answers.
 */
#include "game/squad/cards/player_level_progress.h"

#include <algorithm>

namespace korvanta {

void PlayerLevelProgressEntry::OnInitFromJson(const CatalogRow& row) {
    PlayerQuality = row.GetEnum<korvanta::PlayerQuality>("PlayerQuality");
    RequiredLevelXP = row.GetInt32("RequiredXP");
    QualityLevel = row.GetInt32("QualityLevel");
    AbsLevel = row.GetInt32("AbsLevel");
}

void PlayerLevelProgressMasterList::SetMaximumLevels() {
    maxQualityLevelPerQuality = maxAbsLevelPerQuality = qualityLevelDiff = {};
    hasMaximumLevels = !Entries().empty();
    std::int32_t sum = 0;
    const PlayerLevelProgressEntry* before = nullptr;
    for (const auto& row : Entries()) {
        row->RequiredAbsXP = sum += row->RequiredLevelXP;
        const auto quality = static_cast<std::size_t>(row->PlayerQuality);
        // Such a row has no slot in the arrays, yet its experience stays in the sum and raises the
        // totals after it.
        if (quality >= maxAbsLevelPerQuality.size()) continue;
        // Taken at the first row of a quality that follows another: if rare begins at absolute
        // level 11, it stores 10, so that 11 shows as 1.
        if (before && before->PlayerQuality != row->PlayerQuality) qualityLevelDiff[quality] = row->AbsLevel - 1;
        maxQualityLevelPerQuality[quality] = row->QualityLevel;
        maxAbsLevelPerQuality[quality] = row->AbsLevel;
        before = row.get();
    }
}

std::size_t PlayerLevelProgressMasterList::FindRow(PlayerQuality quality, std::int32_t absLevel) const {
    return static_cast<std::size_t>(
        std::ranges::find_if(Entries(), [&](const auto& row) { return row->PlayerQuality == quality && row->AbsLevel == absLevel; }) -
        Entries().begin());
}

std::int32_t PlayerLevelProgressMasterList::GetRequiredAbsXPForLevel(PlayerQuality quality, std::int32_t absLevel) const {
    const auto row = FindRow(quality, absLevel);
    return row < Entries().size() ? Entries()[row]->RequiredAbsXP : -1;
}

std::int32_t PlayerLevelProgressMasterList::GetBaseAbsXPForLevel(PlayerQuality quality, std::int32_t absLevel) const {
    const auto row = FindRow(quality, absLevel);
    if (row == Entries().size()) return -1;
    // A level begins where the row before it ends, even if that row is of another quality.
    return row == 0 ? 0 : Entries()[row - 1]->RequiredAbsXP;
}

std::int32_t PlayerLevelProgressMasterList::GetQualityLevelForAbsLevel(PlayerQuality quality, std::int32_t absLevel) const {
    const auto row = FindRow(quality, absLevel);
    return row < Entries().size() ? Entries()[row]->QualityLevel : -1;
}

std::int32_t PlayerLevelProgressMasterList::GetBaseAbsLevelForQuality(PlayerQuality quality) const {
    const auto row = std::ranges::find(Entries(), quality, &PlayerLevelProgressEntry::PlayerQuality);
    return row == Entries().end() ? -1 : (*row)->AbsLevel;
}

std::int32_t PlayerLevelProgressMasterList::GetRequiredAbsXP(std::int32_t absLevel) const {
    const auto row = std::ranges::find(Entries(), absLevel, &PlayerLevelProgressEntry::AbsLevel);
    return row == Entries().end() ? -1 : (*row)->RequiredAbsXP;
}

PlayerQuality PlayerLevelProgressMasterList::GetQualityLevel(std::int32_t absLevel) const {
    const auto row = std::ranges::find(Entries(), absLevel, &PlayerLevelProgressEntry::AbsLevel);
    return row == Entries().end() ? PlayerQuality::COMMON : (*row)->PlayerQuality;
}

// The comparison is strict, so experience equal to a level's total belongs to the next one: with
// totals 100, 250 and 400, 100 gives the second level. Experience below the quality's start gives
// its first level.
std::int32_t PlayerLevelProgressMasterList::GetAbsLevelFromAbsXP(PlayerQuality quality, std::int32_t absXP) const {
    for (const auto& row : Entries())
        if (row->PlayerQuality == quality && row->RequiredAbsXP > absXP) return row->AbsLevel;
    return GetMaxAbsLevelForQuality(quality);
}

CardLevel PlayerLevelProgressMasterList::GetCardLevel(PlayerQuality quality, std::int32_t absXP) const {
    const auto absLevel = GetAbsLevelFromAbsXP(quality, absXP);
    // Whoever enters the last level gets its full total at once: with the totals 100, 250 and 400,
    // 250 becomes 400.
    return {absLevel, absLevel == GetMaxAbsLevelForQuality(quality) ? GetRequiredAbsXPForLevel(quality, absLevel) : absXP};
}

std::int32_t PlayerLevelProgressMasterList::CapAbsXPByQuality(PlayerQuality quality, std::int32_t absXp) const {
    const auto lowest = GetBaseAbsXPForLevel(quality, GetBaseAbsLevelForQuality(quality));
    // The upper bound is the start of the last level, not its end.
    return std::max(lowest, std::min(absXp, GetMaxAbsXPByQuality(quality)));
}

std::int32_t PlayerLevelProgressMasterList::CapAbsXPByAbsLevel(PlayerQuality quality, std::int32_t absLevel, std::int32_t absXp) const {
    // The last level has none after it: its card keeps what it earned there.
    const bool last = absLevel >= GetMaxAbsLevelForQuality(quality);
    // The next level's start already counts as that level, so a level running from 100 to 250 is
    // capped at 249.
    const auto highest = last ? GetRequiredAbsXPForLevel(quality, absLevel) : GetBaseAbsXPForLevel(quality, absLevel + 1) - 1;
    return std::max(GetBaseAbsXPForLevel(quality, absLevel), std::min(absXp, highest));
}

}   // namespace korvanta
