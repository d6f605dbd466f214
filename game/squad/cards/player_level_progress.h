#pragma once
#include <array>
#include <cstdint>

#include "game/data/catalog/master_list.h"
#include "game/squad/vocabulary.h"

namespace korvanta {

// One level that a card of a quality can hold.
class PlayerLevelProgressEntry final : public MasterListEntry {
public:
    korvanta::PlayerQuality PlayerQuality{};
    std::int32_t RequiredLevelXP = 0;   // to complete this level
    std::int32_t QualityLevel = 0;      // within the quality
    std::int32_t AbsLevel = 0;
    std::int32_t RequiredAbsXP = 0;   // the same over all rows up to this one

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};

struct CardLevel {
    std::int32_t absLevel, absXP;
};

// The levels of cards. Experience runs on one scale over all rows: a rare card begins with what all common levels
// cost. Rows of a quality stand together in ascending order, common ones first.
class PlayerLevelProgressMasterList final : public MasterList<PlayerLevelProgressMasterList, PlayerLevelProgressEntry> {
public:
    PlayerLevelProgressMasterList() : MasterList("playerLevelProgress") {}

    // Fills each row's RequiredAbsXP and the arrays below; they are empty before.
    void SetMaximumLevels();
    bool HasMaximumLevels() const { return hasMaximumLevels; }
    std::array<std::int32_t, 5> maxQualityLevelPerQuality{}, maxAbsLevelPerQuality{};
    std::array<std::int32_t, 5> qualityLevelDiff{};   // from an absolute level to the one shown on the card

    // -1 for a level that the quality does not have
    std::int32_t GetRequiredAbsXPForLevel(PlayerQuality quality, std::int32_t absLevel) const;   // ends the level
    std::int32_t GetBaseAbsXPForLevel(PlayerQuality quality, std::int32_t absLevel) const;       // begins it
    std::int32_t GetQualityLevelForAbsLevel(PlayerQuality quality, std::int32_t absLevel) const;
    std::int32_t GetBaseAbsLevelForQuality(PlayerQuality quality) const;
    std::int32_t GetRequiredAbsXP(std::int32_t absLevel) const;   // of the lowest quality that has the level

    std::int32_t GetMaxQualityLevelForQuality(PlayerQuality quality) const {
        return maxQualityLevelPerQuality.at(static_cast<std::size_t>(quality));
    }
    std::int32_t GetMaxAbsLevelForQuality(PlayerQuality quality) const {
        return maxAbsLevelPerQuality.at(static_cast<std::size_t>(quality));
    }
    std::int32_t GetAbsLevelFromAbsXP(PlayerQuality quality, std::int32_t absXP) const;
    CardLevel GetCardLevel(PlayerQuality quality, std::int32_t absXP) const;   // what is beyond the last level is lost
    PlayerQuality GetQualityLevel(std::int32_t absLevel) const;                // the lowest that has the level
    std::int32_t GetMaxAbsXPByQuality(PlayerQuality quality) const {
        return GetBaseAbsXPForLevel(quality, GetMaxAbsLevelForQuality(quality));
    }

    std::int32_t CapAbsXPByQuality(PlayerQuality quality, std::int32_t absXp) const;
    std::int32_t CapAbsXPByAbsLevel(PlayerQuality quality, std::int32_t absLevel,
                                    std::int32_t absXp) const;   // so that it stays in the level

private:
    std::size_t FindRow(PlayerQuality quality, std::int32_t absLevel) const;   // the number of rows when there is none

    bool hasMaximumLevels = false;
};

}   // namespace korvanta
