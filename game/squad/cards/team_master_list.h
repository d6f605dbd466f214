#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "game/data/catalog/master_list.h"
#include "game/identity/vocabulary.h"
#include "game/squad/vocabulary.h"

namespace korvanta {

class TeamData;

// One team that the computer plays, or the crest and kit of a new user ("default").
class TeamEntry final : public MasterListEntry {
public:
    korvanta::AlignmentType AlignmentType{};
    std::string Emblem;   // a crest's id
    std::string GoalKeeper;
    std::vector<std::string> Players, AlternatePlayers;   // on the field; on the bench
    EmblemAlignment EmblemOnShirt{};
    std::int32_t ShirtPattern = 0, ShirtColor1 = 0, ShirtColor2 = 0, ShortColor = 0, SocksColor = 0;
    std::int32_t GKShirtPattern = 0, GKShirtColor1 = 0, GKShirtColor2 = 0, GKShortColor = 0,
                 GKSocksColor = 0;   // patterns from 0, colours 0xRRGGBB

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};

class TeamMasterList final : public MasterList<TeamMasterList, TeamEntry> {
public:
    TeamMasterList() : MasterList("teams") {}

    // Made anew from the row, without cards; null when there is none.
    std::shared_ptr<TeamData> GetTeamData(std::string_view teamId) const;
    std::shared_ptr<TeamData> GetTeamData(const std::shared_ptr<TeamData>& team) const;   // one without an id stays as it is
    void ValidatePlayers() const;                                                         // names those whom no table knows, in the log
};

}   // namespace korvanta
