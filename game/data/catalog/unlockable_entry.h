#pragma once
#include <cstdint>
#include <string>

#include "game/core/string_util.h"
#include "game/data/catalog/master_list.h"

namespace korvanta {

// Something that a club wears or plays with once it has it. The digits of its id are its number, from 1, and its flag in
// the profile.
class UnlockableEntry : public MasterListEntry {
public:
    std::int32_t Index = 0;
    std::string AssetName;
    bool Visible = true;   // takes part in unlocking
    bool Default = true;   // everybody has it

protected:
    void OnInitFromJson(const CatalogRow& row) override {
        Index = GetNumbers(Id);
        AssetName = row.GetString("AssetName");
        Visible = row.GetBool("Visible", true);
        Default = row.GetBool("Default", true);
    }
};

}   // namespace korvanta
