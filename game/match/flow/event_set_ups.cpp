#include "engine/base/enums.h"
#include "engine/base/text.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/career/events/events_master_list.h"
#include "game/career/tournament_master_lists.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/crests/emblem_cache.h"
#include "game/identity/kits/change_kit.h"
#include "game/identity/team_catalog.h"
#include "game/match/flow/start_match_info.h"
#include "game/modes/mini_games_master_list.h"
#include "game/squad/cards/player_properties.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/cards/team_master_list.h"

// Matches and penalties of the event that the player has open, and who plays mini-games.
namespace korvanta {

namespace {

// Who plays, in the present step of a season or in an event of one match.
EventMilestone OpenStep() {
    const auto& event = *EventChallengeManager::Instance()->currentOpenedEvent;
    const auto& whole = event.definition;
    if (!event.HasMilestones())
        return {.playerId = whole.playerId, .goalkeeperId = whole.goalkeeperId, .teamA = whole.teamUser, .teamB = whole.teamRival};
    const int number = Profile().currentOpenedEventStep;
    EventMilestone step = event.Milestone(number);
    step.playerId = event.GetMilestonePlayer(number);
    return step;
}

// Events belong to no cup; one is made up that says where they are played.
void MakeUpCup(const char* id, LocationType location, MatchModeType type) {
    auto cup = std::make_shared<TournamentEntry>();
    cup->Id = id;
    cup->LocationId = location;
    cup->TournamentType = TournamentType::CUP;
    cup->CupIcon = "cup_01";
    cup->MatchType = type;
    StartMatchInfo::SetTournamentInfo(cup);
    StartMatchInfo::tournamentTeamsEntry = nullptr;
    StartMatchInfo::miniGameSelected = nullptr;
}

// The kit of that team with nobody in it but these.
std::shared_ptr<TeamData> Only(const TeamData& kit, std::vector<std::string> players, std::string goalKeeper) {
    auto team = std::make_shared<TeamData>(kit);
    team->players = std::move(players);
    team->goalKeeper = std::move(goalKeeper);
    team->alternatePlayers.clear();
    team->playerDatas.clear();
    team->emblemId.clear();
    return team;
}

// The club's crest; and whoever belongs to it plays as well as he has learned to.
void PlayForTheClub(TeamData& team) {
    const auto& users = UserDataManager::Instance();
    team.teamName = users.UserDataInfo()->teamName;
    team.emblemId = ToText(users.UserDataInfo()->userId);
    for (const auto& id : team.players)
        if (const auto card = users.UserDataTeamPlayers()->GetPlayerData(id)) team.playerDatas.push_back(card);
}

std::shared_ptr<TeamData> UserUniform() { return TeamCatalog::Instance()->GetUserTeamDataUniform(); }

}   // namespace

void StartMatchInfo::SetMatchEventChallenge(Callback<> initDone) {
    const EventMilestone step = OpenStep();
    MakeUpCup("cup_tutorialfinalmatch", step.locationId, MatchModeType::Classic7vs7Challenge);
    gameModeType = MatchModeType::Classic7vs7;
    // The club's line-up stands there, as the player has let it play.
    SetMatchTeams(step.teamA.empty() ? team1Def : CatalogTeam(step.teamA), CatalogTeam(step.teamB));
    const auto crestOf = [](const TeamData& team) { return team.emblemId.empty() ? team.teamId : team.emblemId; };
    EmblemCache::Instance()->GenerateEmblemsIfNecessary(
        {.emblemIds = {crestOf(*team1Def), crestOf(*team2Def)}, .generationDone = std::move(initDone)});
}

// Both kits take their colours from the players' own looks, which may have to be fetched. Without an answer the shooter wears
// the club's.
void StartMatchInfo::SetShooterPenaltyChallengeInfo(Callback<> initDone) {
    const EventMilestone step = OpenStep();
    const auto keeperReady = [step, initDone](bool, const std::shared_ptr<TeamData>& kit) {
        MakeUpCup("shooter_penalty_challenge", LocationType::Prison, MatchModeType::ShooterPenaltyChallenge);
        team2Def = Only(kit ? *kit : TeamData(), {}, step.goalkeeperId);
        DressApart(*team1Def, *team2Def);
        initDone();
    };
    const auto shooterReady = [step, keeperReady](bool, const std::shared_ptr<TeamData>& kit) {
        team1Def = Only(kit ? *kit : *UserUniform(), {step.playerId}, "");
        PlayForTheClub(*team1Def);
        TeamCatalog::Instance()->GetRivalTeamUniform(step.goalkeeperId, keeperReady);
    };
    const auto card = PlayerPropertiesMasterList::Instance().GetEntryById(step.playerId);
    if (card && card->collectableType != CollectableTypes::NOT_COLLECTABLE)
        TeamCatalog::Instance()->GetRivalTeamUniform(step.playerId, shooterReady);
    else shooterReady(true, nullptr);
}

void StartMatchInfo::SetGoalkeeperPenaltyInfo() {
    const EventMilestone step = OpenStep();
    team1Def = Only(*UserUniform(), {}, step.goalkeeperId);
    TeamData rivals;
    rivals.teamName = "Varetto";
    team2Def = Only(rivals, {step.playerId}, "");
    DressApart(*team1Def, *team2Def);
}

void StartMatchInfo::SetMiniGameTeams(const std::string& playerId) {
    team1Def = Only(*Squad().GetTeamData(), {playerId}, "");
    team1Def->teamId = Profile().userName;
    team1Def->defAlignment = AlignmentType::Balanced;
    team1Def->emblemDataJson.clear();
    PlayForTheClub(*team1Def);
    team2Def = std::make_shared<TeamData>();
    team2Def->teamName = EnumName(miniGameSelected->miniGameType);
}

}   // namespace korvanta
