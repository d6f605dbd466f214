#pragma once
#include <cstdint>
#include <string>

#include "game/core/string_util.h"
#include "game/data/catalog/master_list.h"

namespace korvanta {

// A ball to play with. Its number, from 1, is also its flag in the profile.
class BallEntry final : public MasterListEntry {
public:
    std::int32_t Index = 0;
    std::string AssetName;
    bool Visible = true;
    bool Default = true;   // everybody has it

protected:
    void OnInitFromJson(const CatalogRow& row) override {
        Index = GetNumbers(Id);
        AssetName = row.GetString("AssetName");
        Visible = row.GetBool("Visible", true);
        Default = row.GetBool("Default", true);
    }
};

class BallMasterList final : public MasterList<BallMasterList, BallEntry> {
public:
    BallMasterList() : MasterList("balls") {}
};

}   // namespace korvanta
