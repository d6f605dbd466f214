#pragma once
#include <cstdint>
#include <memory>

#include "game/data/catalog/master_list.h"
#include "game/squad/vocabulary.h"

namespace korvanta {

// An injury that a tackle may cause.
class InjuriesEntry final : public MasterListEntry {
public:
    std::int32_t index = 0;                                                                           // from 1, as the rows stand
    std::int32_t durationCommon = 24, durationRare = 24, durationEpic = 24, durationLegendary = 24;   // minutes
    float chance = 0, chanceAccum = 0;                                                                // with those before it

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};

class InjuriesMasterList final : public MasterList<InjuriesMasterList, InjuriesEntry> {
public:
    InjuriesMasterList() : MasterList("injuries") {}
    void PopulateChanceAccum();
    std::shared_ptr<InjuriesEntry> GetRandomInjury() const;                        // null when the table is empty
    std::shared_ptr<InjuriesEntry> GetInjuriesEntryBy(std::int32_t index) const;   // from 0; throws when there is none
    std::int32_t GetDurationByPlayerQuality(std::int32_t injuryType, PlayerQuality playerQuality) const;   // minutes

protected:
    void OnInit() override { PopulateChanceAccum(); }
};

}   // namespace korvanta
