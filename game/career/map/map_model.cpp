#include "game/career/map/map_model.h"

#include <algorithm>

#include "game/career/map/nodes_map_manager.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/string_util.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/modes/mini_games_master_list.h"
#include "game/progress/missions/mission_master_lists.h"

namespace korvanta {

using Node = NodeMapBase::Node;

// Of a match, with its missions and the mini-game beside it
static int MostStarsOf(const Node& match) {
    return 1 + static_cast<int>(match->GetMissions().size()) + (match->GetNextNodeByType(NodeMapType::Minigame) != nullptr);
}

static Node NextMatch(const Node& node) { return node ? node->GetNextNodeByType(NodeMapType::Match) : nullptr; }

// --- a node ---

NodeMapBase::NodeMapBase(NodeMapType type, std::string cupId, std::int32_t index, std::string_view missions)
    : nodeMapType(type), cupId(std::move(cupId)), index(index), missions(StringUtil::SplitStringArray(missions, ',')) {}

void NodeMapBase::AddNode(const Node& to, const Node& follower) {
    to->nextNodes.push_back(follower);
    follower->previousNode = to;
}

Node NodeMapBase::GetNextNodeByType(NodeMapType type) const {
    const auto found = std::ranges::find(nextNodes, type, [](const Node& node) { return node->nodeMapType; });
    return found == nextNodes.end() ? nullptr : *found;
}

void NodeMapBase::EnableNextNodes() {
    for (const auto& node : nextNodes)
        if (node->nodeMapStatus == NodeMapStatus::Disabled) node->Unlock();
}

int NodeMapBase::GetStars() const {
    if (nodeMapType == NodeMapType::Scene || nodeMapType == NodeMapType::Dialog) return 0;
    const auto& done = Profile().matchMissionsCompleted;
    return IsCompleted() +
           static_cast<int>(std::ranges::count_if(missions, [&](const auto& id) { return std::ranges::count(done, id) > 0; }));
}

bool MapMinigameNode::WasPlayed() const { return entry && entry->GetHighScore(Profile()) > entry->starScore; }

// --- a sector ---

MapSectorModel::MapSectorModel(std::shared_ptr<TournamentEntry> entry, Node mainMatchNode)
    : entry(std::move(entry)), mainMatchNode(std::move(mainMatchNode)) {
    for (Node node = this->mainMatchNode; node && !lastMatchNode; node = NextMatch(node))
        if (const auto next = NextMatch(node); next && next->CupId() != CupId()) lastMatchNode = node;
}

void MapSectorModel::SetProgress() {
    unlock = false;
    completed = lastMatchNode && lastMatchNode->IsCompleted();
}

const std::string& MapSectorModel::CupId() const { return entry->Id; }
int MapSectorModel::GetStarsRequired() const { return entry->Stars; }

void MapSectorModel::Unlock() {
    unlock = true;
    if (mainMatchNode && mainMatchNode->GetNodeMapStatus() == NodeMapStatus::Disabled) mainMatchNode->Unlock();
}

// --- the map ---

MapModel::MapModel(std::int32_t lastNodeCompleted) {
    CreateMatchNodes();
    AddMinigameNodes();
    for (const auto& cup : TournamentMasterList::Instance().Entries())
        if (cup->Visible) mapSectors.emplace_back(cup, GetFirstNodeFromCup(cup->Id));
    SetProgress(lastNodeCompleted);
}

void MapModel::SetProgress(std::int32_t lastNodeCompleted) {
    for (Node match = mainNode; match; match = NextMatch(match)) {
        match->ResetStatus();
        if (match->Index() <= lastNodeCompleted) match->Complete();
        else if (match == mainNode) match->Unlock();
        const auto game = std::static_pointer_cast<MapMinigameNode>(match->GetNextNodeByType(NodeMapType::Minigame));
        if (!game) continue;
        game->ResetStatus();
        if (match->IsCompleted()) game->Unlock();
    }
    CompleteMinigames();
    for (auto& sector : mapSectors) sector.SetProgress();
    UpdateStars();
    if (lastNodeCompleted == -1 && !mapSectors.empty()) mapSectors.front().Unlock();
}

void MapModel::CreateMatchNodes() {
    Node last;
    for (const auto& match : TournamentsTeamsMasterList::Instance().Entries()) {
        if (match->Index <= 0 || match->Difficulty != 1) continue;
        const auto node = std::make_shared<NodeMapBase>(NodeMapType::Match, match->TournamentId, match->Index,
                                                        MatchMissionsMasterList::Instance().GetByMatch(match->TournamentId, match->TeamId));
        if (const auto cup = TournamentMasterList::Instance().GetEntryById(match->TournamentId); cup && !cup->Visible) {
            hiddenMatches.push_back(node);
            continue;
        }
        if (last) NodeMapBase::AddNode(last, node);
        else mainNode = node;
        last = node;
    }
}

void MapModel::AddMinigameNodes() {
    for (const auto& [id, index] : NodesMapManager::MINIGAMES_TO_NODES) {
        const auto entry = MiniGamesMasterList::Instance().GetEntryById(id);
        if (!entry) continue;
        const auto add = [&](const Node& match) {
            if (match->Index() == index) NodeMapBase::AddNode(match, std::make_shared<MapMinigameNode>(match->CupId(), entry));
        };
        for (Node match = mainNode; match && !match->NextNodes().empty(); match = NextMatch(match)) add(match);
        std::ranges::for_each(hiddenMatches, add);
    }
}

void MapModel::UpdateStars() {
    stars = mainNode ? mainNode->GetStars() : 0;
    for (Node match = mainNode; match; match = NextMatch(match))
        if (match->IsCompleted())
            for (const auto& node : match->NextNodes()) stars += node->GetStars();
    const Node last = GetLastNodeCompleted(), next = last ? NextMatch(last) : mainNode;
    for (const auto& match : hiddenMatches)   // nobody can earn them any more, and the cups behind ask for as many as before
        if (!next || match->Index() < next->Index()) stars += MostStarsOf(match);
}

bool MapModel::IsCupWon(std::string_view cupId) const {
    Node last;
    for (Node match = GetFirstNodeFromCup(cupId); match && match->CupId() == cupId; match = NextMatch(match)) last = match;
    return last && last->IsCompleted();
}

Node MapModel::GetMinigameNode(const MiniGamesEntry& game) const {
    for (Node match = mainNode; match; match = NextMatch(match)) {
        const auto node = std::static_pointer_cast<MapMinigameNode>(match->GetNextNodeByType(NodeMapType::Minigame));
        if (node && node->entry && node->entry->Id == game.Id) return match->IsCompleted() ? node : nullptr;
    }
    return nullptr;
}

int MapModel::MostStars() const {
    int most = 0;
    for (Node match = mainNode; match; match = NextMatch(match)) most += MostStarsOf(match);
    for (const auto& match : hiddenMatches) most += MostStarsOf(match);
    return most;
}

// The chain's last node is nobody's first: a cup needs another match.
Node MapModel::GetFirstNodeFromCup(std::string_view cupId) const {
    for (Node match = mainNode; match && !match->NextNodes().empty(); match = NextMatch(match))
        if (match->CupId() == cupId) return match;
    return nullptr;
}

MapSectorModel* MapModel::GetSectorByCupId(std::string_view cupId) {
    const auto found = std::ranges::find_if(mapSectors, [cupId](const auto& sector) { return sector.CupId() == cupId; });
    return found == mapSectors.end() ? nullptr : &*found;
}

bool MapModel::CanEnableNextNodes(const Node& node) const {
    const auto next = NextMatch(node);
    return next && next->CupId() == node->CupId() && next->GetNodeMapStatus() == NodeMapStatus::Disabled;
}

bool MapModel::EnableNextNodes(const Node& node) {
    if (!CanEnableNextNodes(node)) return false;
    node->EnableNextNodes();
    return true;
}

void MapModel::CompleteMinigames() {
    for (Node match = mainNode; match; match = NextMatch(match)) {
        const auto game = std::static_pointer_cast<MapMinigameNode>(match->GetNextNodeByType(NodeMapType::Minigame));
        if (game && game->WasPlayed()) game->Complete();
    }
}

Node MapModel::GetLastNodeCompleted() const {
    Node last;
    for (Node match = mainNode; match && match->IsCompleted(); match = NextMatch(match)) last = match;
    return last;
}

void MapModel::Reset() {
    stars = 0;
    for (auto& sector : mapSectors) sector.Reset();
    for (Node match = mainNode; match; match = NextMatch(match)) {
        match->ResetStatus();
        for (const auto& node : match->NextNodes()) node->ResetStatus();
    }
    if (!mapSectors.empty()) mapSectors.front().Unlock();
}

}   // namespace korvanta
