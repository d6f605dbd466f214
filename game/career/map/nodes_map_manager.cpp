#include "game/career/map/nodes_map_manager.h"

#include <algorithm>

#include "game/career/fixture_screen.h"
#include "game/career/map/map_view.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/audio_manager.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/match/flow/start_match_info.h"
#include "game/modes/mini_game_screen.h"
#include "game/modes/mini_games_master_list.h"
#include "game/progress/missions/challenges_manager.h"
#include "game/progress/missions/daily_missions_manager.h"
#include "game/progress/missions/match_missions_manager.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

using Node = NodeMapBase::Node;

constexpr int kNoMap = -2;   // of a profile that has never seen the map

const std::vector<std::pair<std::string, std::int32_t>> NodesMapManager::MINIGAMES_TO_NODES{
    {"minigame_backyard_target", 4},    {"minigame_backyard_kickballs", 6},  {"minigame_suburbs_target", 10},
    {"minigame_suburbs_kickballs", 12}, {"minigame_riverside_target", 17},   {"minigame_riverside_kickballs", 19},
    {"minigame_prison_kickballs", 25},  {"minigame_cityclub_kickballs", 32}, {"minigame_olympic_kickballs", 38}};

static Node MatchAfter(const Node& node) { return node->GetNextNodeByType(NodeMapType::Match); }

// --- start ---

void NodesMapManager::Load() {
    mapModel = std::make_unique<MapModel>(Profile().lastNodeMapCompleted);
    OpenWayOn();
    nodeDataBeforePlay.Reset();
}

void NodesMapManager::Reload() {
    if (!mapModel) return;
    mapModel->SetProgress(Profile().lastNodeMapCompleted);
    OpenWayOn();
    if (MapViewManager::IsAvailable()) MapViewManager::Instance()->mapView->Refresh();
}

void NodesMapManager::OpenWayOn() {
    CheckNodesMapConversion();
    lastNodeCompleted = mapModel->GetLastNodeCompleted();
    if (lastNodeCompleted && !mapModel->EnableNextNodes(lastNodeCompleted)) EnableNextCup(lastNodeCompleted);
}

// Before there was a map, players went from cup to cup. What they won there is theirs on the map.
void NodesMapManager::CheckNodesMapConversion() {
    if (Profile().lastNodeMapCompleted != kNoMap || Profile().lastTournamentPlayedIndex == -1) return;
    Log::Info("---- CheckNodesMapConversion ----");
    Profile().lastNodeMapCompleted = -1;
    DailyMissionsManager::Instance().CompleteDailyMissions();
    ChallengesManager::Instance().CompleteChallenge();
    conversionUpdated = true;
    auto& sectors = mapModel->Sectors();
    int target = 0, carry = 0;   // stars that the next cup asks for: as many missions count as done
    for (std::size_t i = 0; i < Profile().tournamentsProgress.size() && i < sectors.size(); ++i) {
        const auto& cup = *Profile().tournamentsProgress[i];
        if (!cup.tournamentUnlocked || cup.tournamentId == "cup_tutorialfinalmatch") continue;
        sectors[i].Unlock();
        if (i + 1 < sectors.size()) target = sectors[i + 1].GetStarsRequired();
        if (!sectors[i].GetMainNode()) continue;
        if (cup.tournamentCompleted || cup.highestDifficultyLevel >= 1) {
            carry = target - carry;
            target = carry - TournamentsTeamsMasterList::Instance().GetRivalsCount(cup.tournamentId);
            ConvertWonCup(sectors[i], target);
        } else ConvertStartedCup(sectors[i], cup.lastMatchUnlocked);
    }
}

void NodesMapManager::ConvertWonCup(MapSectorModel& sector, int& missions) {
    for (Node node = sector.GetMainNode(); node && node->CupId() == sector.CupId(); node = MatchAfter(node)) {
        Convert(node);
        for (const auto& id : node->GetMissions())
            if (missions > 0) Profile().matchMissionsCompleted.push_back(id), --missions;
    }
}

void NodesMapManager::ConvertStartedCup(MapSectorModel& sector, int matches) {
    for (Node node = sector.GetMainNode(); matches > 0 && node && node->CupId() == sector.CupId(); node = MatchAfter(node), --matches)
        Convert(node);
}

void NodesMapManager::Convert(const Node& node) {
    node->Complete();
    node->EnableNextNodes();
    Profile().lastNodeMapCompleted = node->Index();
}

bool NodesMapManager::EnableNextCup(const Node& node) {
    const auto next = MatchAfter(node);
    auto* sector = next ? mapModel->GetSectorByCupId(next->CupId()) : nullptr;
    if (!sector || sector->IsUnlock() || mapModel->Stars() < sector->GetStarsRequired()) return false;
    sector->Unlock();
    return true;
}

// --- playing ---

void NodesMapManager::LoadNode(const Node& node) {
    currentNode = lastPlayed = node;
    nodeDataBeforePlay = {};
    nodeDataBeforePlay.node = node;
    nodeDataBeforePlay.wasWon = node->IsCompleted();
    nodeDataBeforePlay.starsWon = node->GetStars();
    const auto& done = Profile().matchMissionsCompleted;
    std::ranges::copy_if(node->GetMissions(), std::back_inserter(nodeDataBeforePlay.missionsDone),
                         [&](const auto& id) { return std::ranges::count(done, id) > 0; });
}

void NodesMapManager::PlayMatch(const Node& node) {
    StartMatchInfo::miniGameSelected = nullptr;
    LoadNode(node);
    PlaySound(SndId::UiClick);
    FixtureScreen::showTransition = true;
    if (auto* ui = NorlUIManager::IfAny())
        ui->ExecuteTransition({.name = FixtureScreen::GUIName, .parameters = std::make_shared<NodeMapParameter>(node)});
}

void NodesMapManager::PlayMinigame(const Node& node) {
    LoadNode(node);
    const auto game = static_cast<const MapMinigameNode&>(*node).entry;
    StartMatchInfo::tournamentSelected = nullptr;
    StartMatchInfo::miniGameSelected = game;
    StartMatchInfo::tournamentMatchIndex = 0;
    StartMatchInfo::isMultiplayerMatch = false;
    if (game && game->miniGameType == MiniGameType::KickBalls) StartMatchInfo::gameModeType = MatchModeType::KickBalls;
    if (game && game->miniGameType == MiniGameType::KickToTargets) StartMatchInfo::gameModeType = MatchModeType::KickToTargets;
    PlaySound(SndId::UiClick);
    if (NorlUIManager::IsReady()) MiniGameScreen::ShowWithTransition();
}

Node NodesMapManager::GetNextNode() const {
    const auto last = mapModel->GetLastNodeCompleted();
    const auto next = last ? MatchAfter(last) : mapModel->GetMainNode();
    return !last || (next && next->GetNodeMapStatus() == NodeMapStatus::Enabled) ? next : last;
}

bool NodesMapManager::IsRoadWon() const {
    const auto last = mapModel->GetLastNodeCompleted();
    return last && !MatchAfter(last);
}

const MapSectorModel* NodesMapManager::GetClosedCup() const {
    const auto last = mapModel->GetLastNodeCompleted(), next = last ? MatchAfter(last) : nullptr;
    if (!next || next->CupId() == last->CupId() || next->GetNodeMapStatus() != NodeMapStatus::Disabled) return nullptr;
    const auto* cup = mapModel->GetSectorByCupId(next->CupId());
    return cup && mapModel->Stars() < cup->GetStarsRequired() ? cup : nullptr;
}

void NodesMapManager::PlayNext() { PlayMatch(GetNextNode()); }

void NodesMapManager::CompleteMatch() {
    if (mapModel) mapModel->CompleteMinigames();   // also one that was played by way of the cups
    if (!currentNode) return;
    currentNode->Complete();
    if (currentNode->GetNodeMapType() == NodeMapType::Match && (!lastNodeCompleted || lastNodeCompleted->Index() < currentNode->Index())) {
        auto& last = Profile().lastNodeMapCompleted;   // another device may have gone further
        last = std::max(last, static_cast<std::int32_t>(currentNode->Index()));
        lastNodeCompleted = currentNode;
    }
    nodeDataBeforePlay.completed = true;
    currentNode = nullptr;
}

void NodesMapManager::RestartLastPlayedNode() {
    currentNode = lastPlayed;
    nodeDataBeforePlay.wasWon = lastPlayed && lastPlayed->IsCompleted();
}

void NodesMapManager::LeaveMap() {
    currentNode = lastPlayed = nullptr;
    nodeDataBeforePlay.Reset();
}

bool NodesMapManager::IsLastMatchInTournament() const {
    if (!lastPlayed) return false;
    const auto next = MatchAfter(lastPlayed);
    return !next || next->CupId() != lastPlayed->CupId();
}

bool NodesMapManager::IsLastMatchOfAll() const { return lastPlayed && !MatchAfter(lastPlayed); }

void NodesMapManager::Reset() {
    lastNodeCompleted = nullptr;
    Profile().lastNodeMapCompleted = kNoMap;
    MatchMissionsManager::Instance().ResetMatchMissions();
    Profile().kickToTargetsHighScore.assign(UserDataInfo::MINI_GAME_DIFFICULTIES, 0);
    Profile().kickBallsHighScore.assign(UserDataInfo::MINI_GAME_DIFFICULTIES, 0);
    mapModel->Reset();
}

}   // namespace korvanta
