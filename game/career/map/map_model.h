#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/ui/norl_ui.h"

namespace korvanta {

class MiniGamesEntry;
class TournamentEntry;

enum class NodeMapType { Match = 0, Minigame = 1, Scene = 2, Dialog = 3 };
enum class NodeMapStatus { Disabled = 0, Enabled = 1, Completed = 2 };

// One stop on the career map: a match, with the next match first among its followers, or something beside the way.
class NodeMapBase {
public:
    using Node = std::shared_ptr<NodeMapBase>;
    NodeMapBase(NodeMapType type, std::string cupId, std::int32_t index = -1, std::string_view missions = {});
    virtual ~NodeMapBase() = default;

    NodeMapType GetNodeMapType() const { return nodeMapType; }
    const std::string& CupId() const { return cupId; }
    std::int32_t Index() const { return index; }   // the match's number on the map; -1 beside the way
    const std::vector<std::string>& GetMissions() const { return missions; }
    const std::vector<Node>& NextNodes() const { return nextNodes; }
    Node GetPreviousNode() const { return previousNode.lock(); }
    Node GetNextNodeByType(NodeMapType type) const;
    static void AddNode(const Node& to, const Node& follower);

    NodeMapStatus GetNodeMapStatus() const { return nodeMapStatus; }
    bool IsCompleted() const { return nodeMapStatus == NodeMapStatus::Completed; }
    void ResetStatus() { nodeMapStatus = NodeMapStatus::Disabled; }
    void Unlock() { nodeMapStatus = NodeMapStatus::Enabled; }
    void Complete() { nodeMapStatus = NodeMapStatus::Completed; }
    void EnableNextNodes();   // those that were disabled
    int GetStars() const;     // one for itself, one for each mission, also of a node that is not completed yet

private:
    NodeMapType nodeMapType;
    NodeMapStatus nodeMapStatus = NodeMapStatus::Disabled;
    std::string cupId;
    std::int32_t index;
    std::vector<std::string> missions;   // ids
    std::vector<Node> nextNodes;
    std::weak_ptr<NodeMapBase> previousNode;
};

class MapMinigameNode final : public NodeMapBase {
public:
    MapMinigameNode(std::string cupId, std::shared_ptr<MiniGamesEntry> entry)
        : NodeMapBase(NodeMapType::Minigame, std::move(cupId)), entry(std::move(entry)) {}
    bool WasPlayed() const;   // and won: the high score beats what its star asks for

    const std::shared_ptr<MiniGamesEntry> entry;
};

// The part of the map that belongs to one cup.
class MapSectorModel {
public:
    using Node = NodeMapBase::Node;
    MapSectorModel(std::shared_ptr<TournamentEntry> entry, Node mainMatchNode);

    const std::string& CupId() const;
    int GetStarsRequired() const;
    bool IsUnlock() const { return unlock; }
    bool IsCompleted() const { return completed; }   // never the last one
    const Node& GetMainNode() const { return mainMatchNode; }
    const Node& GetLastNode() const { return lastMatchNode; }   // none when the cup ends the map
    void Unlock();
    void SetProgress();   // from its matches
    void Reset() { unlock = completed = false; }

    const std::shared_ptr<TournamentEntry> entry;

private:
    Node mainMatchNode, lastMatchNode;
    bool unlock = false, completed = false;
};

// The career: a chain of all matches of the first difficulty in the catalog's order, cut into cups, with mini-games beside it.
class MapModel {
public:
    using Node = NodeMapBase::Node;
    explicit MapModel(std::int32_t lastNodeCompleted);
    void SetProgress(std::int32_t lastNodeCompleted);   // as the profile has it; all nodes stay the same objects

    std::vector<MapSectorModel>& Sectors() { return mapSectors; }
    const Node& GetMainNode() const { return mainNode; }
    int Stars() const { return stars; }
    int MostStars() const;   // when all is done
    void UpdateStars();      // counts those of completed matches and what lies behind these
    Node GetFirstNodeFromCup(std::string_view cupId) const;
    bool IsCupWon(std::string_view cupId) const;              // up to its last match
    Node GetMinigameNode(const MiniGamesEntry& game) const;   // none where it is not open yet
    MapSectorModel* GetSectorByCupId(std::string_view cupId);
    bool CanEnableNextNodes(const Node& node) const;
    bool EnableNextNodes(const Node& node);   // within a cup
    void CompleteMinigames();                 // that were won, wherever they were played
    Node GetLastNodeCompleted() const;        // before the first one that is not
    void Reset();                             // for developers

private:
    void CreateMatchNodes();
    void AddMinigameNodes();

    std::vector<MapSectorModel> mapSectors;
    int stars = 0;
    Node mainNode;
    std::vector<Node> hiddenMatches;   // of hidden cups: the way leads past them, and they count as won behind it
};

// The node whose match the fixture screen is to show.
struct NodeMapParameter final : NorlUIScreenParameters {
    explicit NodeMapParameter(NodeMapBase::Node node = nullptr) : node(std::move(node)) {}
    NodeMapBase::Node node;
};

}   // namespace korvanta
