#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "game/career/map/map_model.h"
#include "game/core/singleton.h"

namespace korvanta {

// The way into each node of the career map and out of it again. The screens after a match ask it what the play has brought.
class NodesMapManager final : public SceneSingleton<NodesMapManager> {
public:
    using Node = NodeMapBase::Node;
    static const std::vector<std::pair<std::string, std::int32_t>> MINIGAMES_TO_NODES;   // beside which match

    // What a node was before it was played.
    struct NodeDataBeforePlay {
        bool HasToUpdate() const { return node && starsWon < Stars(); }   // the map shows what is new
        void UpdateCompleted() { starsWon = Stars(); }
        void Reset() { *this = {}; }

        Node node;
        std::vector<std::string> missionsDone;
        bool wasWon = false;
        bool completed = false;   // by this play
        int starsWon = 0;

    private:
        int Stars() const { return node ? node->GetStars() + (!wasWon && completed) : 0; }
    };

    void Load();     // once the profile is ready
    void Reload();   // when another device's profile has taken its place; what is being played goes on
    void PlayMatch(const Node& node);
    void PlayMinigame(const Node& node);
    void PlayNext();
    Node GetNextNode() const;                     // the match that comes next; the last one again as long as the way on is closed
    bool IsRoadWon() const;                       // up to its last match
    const MapSectorModel* GetClosedCup() const;   // it keeps the way on closed until there are more stars; null when none does
    void CompleteMatch();                         // after a won match or mini-game
    void RestartLastPlayedNode();
    void LeaveMap();   // what comes next is played elsewhere, and wins nothing here
    bool IsLastMatchInTournament() const;
    bool IsLastMatchOfAll() const;
    bool EnableNextCup(const Node& node);   // when the stars suffice
    void Reset();                           // for developers

    MapModel& GetMapModel() const { return *mapModel; }
    bool IsLoaded() const { return mapModel != nullptr; }
    NodeDataBeforePlay& GetNodeDataBeforePlay() { return nodeDataBeforePlay; }
    const Node& GetLastPlayed() const { return lastPlayed; }

    Node currentNode;                 // is being played
    bool updateStatus = false;        // a play has ended
    bool conversionUpdated = false;   // an older profile has come to the map: the menu rewards it once

private:
    void OpenWayOn();
    void CheckNodesMapConversion();
    void ConvertWonCup(MapSectorModel& sector, int& missions);
    void ConvertStartedCup(MapSectorModel& sector, int matches);
    void Convert(const Node& node);
    void LoadNode(const Node& node);

    std::unique_ptr<MapModel> mapModel;
    Node lastNodeCompleted;   // the match farthest on
    NodeDataBeforePlay nodeDataBeforePlay;
    Node lastPlayed;
};

}   // namespace korvanta
