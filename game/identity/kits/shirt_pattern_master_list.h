#pragma once
#include "game/data/catalog/unlockable_entry.h"

namespace korvanta {

enum class ShirtPatternType { PLAYER = 0, GOALKEEPER = 1 };

// A shirt's pattern. Number n of a kind, from 1, is pattern n - 1 of a kit and flag n in the profile.
class ShirtPatternEntry final : public UnlockableEntry {
public:
    korvanta::ShirtPatternType shirtPatternType{};

protected:
    void OnInitFromJson(const CatalogRow& row) override {
        UnlockableEntry::OnInitFromJson(row);
        shirtPatternType = row.GetEnum<ShirtPatternType>("ShirtPatternType");
    }
};

class ShirtPatternMasterList final : public MasterList<ShirtPatternMasterList, ShirtPatternEntry> {
public:
    ShirtPatternMasterList() : MasterList("shirtpatterns") {}
};

}   // namespace korvanta
