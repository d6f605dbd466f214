/*
 * Reads the teams of the catalog and makes sides for a match out of them. OnInitFromJson fills an
 * entry once per row, and GetTeamData copies it into a new TeamData that holds ids but no cards.
 * ValidatePlayers follows those ids to the lists of players and looks and only logs what it cannot
 * find.
 */
#include "game/squad/cards/team_master_list.h"

#include "engine/base/log.h"
#include "game/identity/players/player_appearance.h"
#include "game/squad/cards/player_properties.h"
#include "game/squad/cards/team_data.h"

namespace korvanta {

void TeamEntry::OnInitFromJson(const CatalogRow& row) {
    // The member AlignmentType hides the enum of the same name inside this class, so the enum
    // needs its namespace.
    AlignmentType = row.GetEnum<korvanta::AlignmentType>("AlignmentType");
    Emblem = row.GetString("Emblem", " ");
    // The order in the row counts: the first id here is for slot 1, and the first of
    // AlternatePlayers for slot 7.
    Players = row.GetParts("Players", ";");
    GoalKeeper = row.GetString("GoalKeeper");
    AlternatePlayers = row.GetParts("AlternatePlayers", ";");
    EmblemOnShirt = row.GetEnum<EmblemAlignment>("EmblemOnShirt");
    ShirtPattern = row.GetInt32("ShirtPattern");
    ShirtColor1 = row.GetColor("ShirtColor1");
    ShirtColor2 = row.GetColor("ShirtColor2");
    GKShirtPattern = row.GetInt32("GKShirtPattern");
    GKShirtColor1 = row.GetColor("GKShirtColor1");
    GKShirtColor2 = row.GetColor("GKShirtColor2");
    ShortColor = row.GetColor("ShortColor");
    SocksColor = row.GetColor("SocksColor");
    GKShortColor = row.GetColor("GKShortColor");
    GKSocksColor = row.GetColor("GKSocksColor");
}

std::shared_ptr<TeamData> TeamMasterList::GetTeamData(std::string_view teamId) const {
    const auto row = GetEntryById(teamId);
    if (!row) return nullptr;
    // Made anew at each call, so a captain or change kit set for one match does not reach the
    // catalog or another side.
    auto team = std::make_shared<TeamData>();
    // The id serves as the name too. As changeKit stays empty, ShirtsId also answers with this id.
    team->teamId = team->teamName = row->Id;
    team->defAlignment = row->AlignmentType;
    team->shirtPattern = row->ShirtPattern;
    team->shirtColor1 = row->ShirtColor1;
    team->shirtColor2 = row->ShirtColor2;
    team->gkShirtPattern = row->GKShirtPattern;
    team->gkShirtColor1 = row->GKShirtColor1;
    team->gkShirtColor2 = row->GKShirtColor2;
    team->shortColor = row->ShortColor;
    team->socksColor = row->SocksColor;
    team->gkShortColor = row->GKShortColor;
    team->gkSocksColor = row->GKSocksColor;
    team->emblemId = row->Emblem;
    team->emblemAlignment = row->EmblemOnShirt;
    team->players = row->Players;
    team->goalKeeper = row->GoalKeeper;
    team->alternatePlayers = row->AlternatePlayers;
    return team;
}

// A team without an id comes back as the same object. Any other is replaced by a fresh one from
// the catalog, without the captain, change kit or cards of the one passed in, or by null when the
// catalog does not know the id.
std::shared_ptr<TeamData> TeamMasterList::GetTeamData(const std::shared_ptr<TeamData>& team) const {
    return team->teamId.empty() ? team : GetTeamData(team->teamId);
}

void TeamMasterList::ValidatePlayers() const {
    // The look is checked only for a player that exists, so an id gets at most one warning at each
    // place. The lists of players and looks must be loaded before, or the ids here would be
    // reported as unknown.
    const auto check = [](const TeamEntry& team, const std::string& id) {
        const auto player = PlayerPropertiesMasterList::Instance().GetEntryById(id);
        if (!player) Log::Warning("Team {0}: there is no player {1}", team.Id, id);
        else if (!PlayerAppearanceMasterList::Instance().GetPlayerAppearanceDefinitionFromId(player->appearanceId))
            Log::Warning("Team {0}: player {1} has no look", team.Id, id);
    };
    for (const auto& team : Entries()) {
        for (const auto& id : team->Players) check(*team, id);
        check(*team, team->GoalKeeper);
        for (const auto& id : team->AlternatePlayers) check(*team, id);
    }
}

}   // namespace korvanta
