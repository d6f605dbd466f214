#pragma once
#include <cstdint>

#include "game/data/catalog/master_list.h"

namespace korvanta {

// One level of the user; row i is level i + 1.
class UserLevelProgressEntry final : public MasterListEntry {
public:
    std::int32_t RequiredRelativeXP = 0;   // to complete this level
    std::int32_t RequiredAbsXP = 0;        // in all, from the first level on
    std::int32_t MaxEnergy = 0;            // energy drinks that the user can hold

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};

class UserLevelProgressMasterList final : public MasterList<UserLevelProgressMasterList, UserLevelProgressEntry> {
public:
    UserLevelProgressMasterList() : MasterList("userLevelProgress") {}
    const UserLevelProgressEntry& GetLevel(std::int32_t userLvl) const;               // beyond the table's ends the nearest row
    void CalculateRequiredAbsXP();                                                    // asked for when the profile is loaded
    std::int32_t GetRelativeXP(std::int32_t userLvl, std::int32_t absUserXP) const;   // earned since that level began
};

}   // namespace korvanta
