/*
 * Fills the static description of the next match: mode, cup, teams and the line-up after a
 * restart. Each entry point first sets the mode and cup, directly or through SetTournamentInfo,
 * and then calls SetMatchTeams, which goes through RefreshUserTeam and ResetSubstitutions. Because
 * the fields outlive a match, each entry point also clears the selections that don't belong to it.
 */
#include "game/match/flow/start_match_info.h"

#include <algorithm>

#include "game/app/tutorials/tutorial_manager.h"
#include "game/career/map/map_model.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/career/tournament_master_lists.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/kits/change_kit.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/cards/team_master_list.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

// The entry must not be null, since its MatchType is read at once to set the mode.
void StartMatchInfo::SetTournamentInfo(std::shared_ptr<TournamentEntry> tournamentEntry, bool asKnockout) {
    tournamentSelected = std::move(tournamentEntry);
    isKnockout = asKnockout;
    gameModeType = tournamentSelected->MatchType;
}

// The first team must exist, and it is stored first because the captain and the kits are then set
// on team1Def. The second may be null, in which case the kits are left alone.
void StartMatchInfo::SetMatchTeams(std::shared_ptr<TeamData> team1, std::shared_ptr<TeamData> team2) {
    isMultiplayerMatch = false;
    RefreshUserTeam(std::move(team1));
    if (const auto squad = UserDataManager::Instance().UserDataTeamPlayers()) team1Def->SetCaptain(squad->captainId);
    team2Def = std::move(team2);
    if (team2Def) DressApart(*team1Def, *team2Def);
}

// Without matches or a squad it returns before changing anything, so the previous description
// stays. A map without a current node, or a node with no match of its own, falls back to the first
// match in the list.
void StartMatchInfo::SetCareerMatch() {
    const auto& matches = TournamentsTeamsMasterList::Instance().Entries();
    const auto squad = UserDataManager::Instance().UserDataTeamPlayers();
    if (matches.empty() || !squad) return;
    const auto* map = NodesMapManager::IfAny();
    const auto chosen =
        map && map->currentNode ? TournamentsTeamsMasterList::Instance().GetEntryByIndex(map->currentNode->Index()) : nullptr;
    tournamentTeamsEntry = chosen ? chosen : matches.front();
    miniGameSelected = nullptr;
    SetTournamentInfo(TournamentMasterList::Instance().GetEntryById(tournamentTeamsEntry->TournamentId));
    SetMatchTeams(squad->GetTeamData(), TeamMasterList::Instance().GetTeamData(tournamentTeamsEntry->TeamId));
}

// An unknown id gives an empty team instead of null, so callers can use the result without
// checking it.
std::shared_ptr<TeamData> StartMatchInfo::CatalogTeam(const std::string& id) {
    auto team = TeamMasterList::Instance().GetTeamData(id);
    if (!team) return std::make_shared<TeamData>();
    team->teamName = Text("Teams", id);
    return team;
}

static std::shared_ptr<TeamData> TeamWithCrest(const std::string& id) {
    auto team = StartMatchInfo::CatalogTeam(id);
    if (const auto row = TeamMasterList::Instance().GetEntryById(id)) team->emblemId = row->Emblem;
    return team;
}

// There is no cup here to take the mode from, so it is set directly.
void StartMatchInfo::SetTutorialInfo() {
    gameModeType = MatchModeType::TutorialAction;
    tournamentSelected = nullptr;
    tournamentTeamsEntry = nullptr;
    miniGameSelected = nullptr;
    Tell(&TutorialManager::InitTutorial);
    SetMatchTeams(TeamWithCrest("tutorialTeam1"), CatalogTeam("tutorialTeam2"));
}

// The cup is built by hand rather than looked up. Its MatchType reaches gameModeType through
// SetTournamentInfo, and isKnockout becomes false by default.
void StartMatchInfo::SetTutorialFinalMatch() {
    auto cup = std::make_shared<TournamentEntry>();
    cup->Id = "cup_tutorialfinalmatch";
    cup->LocationId = LocationType::Olympic;
    cup->TournamentType = TournamentType::CUP;
    cup->CupIcon = "cup_01";
    cup->MatchType = MatchModeType::TutorialFinalMatch;
    SetTournamentInfo(cup);
    tournamentTeamsEntry = nullptr;
    miniGameSelected = nullptr;
    SetMatchTeams(TeamWithCrest("tutorialTeam1Complete"), CatalogTeam("tutorialTeam2Complete"));
}

// The alignment must be noted before ResetSubstitutions, which copies it into
// alignmentTypeSubstitution.
void StartMatchInfo::RefreshUserTeam(std::shared_ptr<TeamData> team1) {
    team1Def = std::move(team1);
    originalTeam1AlignmentType = team1Def->defAlignment;
    ResetSubstitutions();
}

// The slots are fixed at six and three, so a longer list is cut: of seven field players the first
// six are taken. A shorter list fills only the first slots and leaves the others as they were.
void StartMatchInfo::SetSubstitutionPlayers(const std::vector<std::string>& fieldPlayers, const std::vector<std::string>& alternatePlayers,
                                            const std::string& goalKeeper) {
    std::copy_n(fieldPlayers.begin(), std::min(fieldPlayers.size(), playersSubstitution.size()), playersSubstitution.begin());
    std::copy_n(alternatePlayers.begin(), std::min(alternatePlayers.size(), alternatePlayersSubstitution.size()),
                alternatePlayersSubstitution.begin());
    goalKeeperSubstitution = goalKeeper;
}

// Drops any ordered change by copying the line-up of team1Def again, so a team must have been set
// before.
void StartMatchInfo::ResetSubstitutions() {
    SetSubstitutionPlayers(team1Def->players, team1Def->alternatePlayers, team1Def->goalKeeper);
    alignmentTypeSubstitution = originalTeam1AlignmentType;
}

bool StartMatchInfo::HasActionMeters() { return !miniGameSelected && gameModeType != MatchModeType::TutorialAction; }

bool StartMatchInfo::IsTutorialRunning() {
    const auto* lessons = TutorialManager::IfAny();
    // Between two lessons none is active, but the manager still holds a lesson type; that alone is
    // enough for a yes, whatever the mode says.
    if (lessons && !lessons->IsActive() && lessons->GetTutorialType() != TutorialType::NONE) return true;
    return gameModeType == MatchModeType::TutorialAction || gameModeType == MatchModeType::TutorialFinalMatch;
}

}   // namespace korvanta
