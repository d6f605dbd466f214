#pragma once
#include <cstdint>

#include "game/data/catalog/master_list.h"
#include "game/squad/vocabulary.h"

namespace korvanta {

// What scouts offer at one level of the user; row i is level i + 1. Experience is that of the offered cards, the upper
// bounds excluded.
class ScoutingEntry final : public MasterListEntry {
public:
    PlayerQuality freeQuality{}, premiumQuality{}, featureQuality{};
    std::int32_t freeMinXP = 0, freeMaxXP = 0, premiumMinXP = 0, premiumMaxXP = 0;

protected:
    void OnInitFromJson(const CatalogRow& row) override {
        freeQuality = row.GetEnum<PlayerQuality>("FreeQuality");
        freeMinXP = row.GetInt32("FreeMinXP");
        freeMaxXP = row.GetInt32("FreeMaxXP");
        premiumQuality = row.GetEnum<PlayerQuality>("PremiumQuality");
        premiumMinXP = row.GetInt32("PremiumMinXP");
        premiumMaxXP = row.GetInt32("PremiumMaxXP");
        featureQuality = row.GetEnum<PlayerQuality>("FeatureQuality");
    }
};

class ScoutingMasterList final : public MasterList<ScoutingMasterList, ScoutingEntry> {
public:
    ScoutingMasterList() : MasterList("scouting") {}
};

}   // namespace korvanta
