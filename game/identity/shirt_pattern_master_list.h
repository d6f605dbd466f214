#pragma once
#include <cstdint>
#include <string>

#include "game/core/string_util.h"
#include "game/data/catalog/master_list.h"

namespace korvanta {

enum class ShirtPatternType { PLAYER = 0, GOALKEEPER = 1 };

// A shirt's pattern. Number n of a kind, from 1, is pattern n - 1 of a kit and flag n in the profile.
class ShirtPatternEntry final : public MasterListEntry {
public:
    korvanta::ShirtPatternType shirtPatternType{};
    std::int32_t Index = 0;
    std::string AssetName;
    bool Visible = true;
    bool Default = true;   // everybody has it

protected:
    void OnInitFromJson(const CatalogRow& row) override {
        shirtPatternType = row.GetEnum<ShirtPatternType>("ShirtPatternType");
        Index = GetNumbers(Id);
        AssetName = row.GetString("AssetName");
        Visible = row.GetBool("Visible", true);
        Default = row.GetBool("Default", true);
    }
};

class ShirtPatternMasterList final : public MasterList<ShirtPatternMasterList, ShirtPatternEntry> {
public:
    ShirtPatternMasterList() : MasterList("shirtpatterns") {}
};

}   // namespace korvanta
