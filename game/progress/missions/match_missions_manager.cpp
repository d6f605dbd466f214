#include "game/progress/missions/match_missions_manager.h"

#include <algorithm>

#include "game/career/map/map_model.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/missions/mission_checker.h"
#include "game/progress/missions/mission_master_lists.h"

namespace korvanta {

static bool IsDone(std::string_view id) { return std::ranges::count(Profile().matchMissionsCompleted, id) > 0; }
static auto Find(auto& missions, std::string_view id) {
    return std::ranges::find_if(missions, [id](const auto& mission) { return mission->entryId == id; });
}

void MatchMissionsManager::LoadMatchMissions() {
    currentMatchMissions.clear();
    const auto* map = NodesMapManager::IfAny();
    if (!map || !map->currentNode) return;
    for (const auto& id : map->currentNode->GetMissions()) {
        const auto row = MatchMissionsMasterList::Instance().GetEntryById(id);
        if (!row || IsDone(id) || Profile().userLevel < row->userLevelRequired) continue;
        auto& saved = Profile().missionsData;
        const auto known = Find(saved, id);
        if (row->isAccumulative && known != saved.end()) {
            (*known)->lastMilestone = -1;   // its steps are announced again
            currentMatchMissions.push_back(*known);
        } else currentMatchMissions.push_back(std::make_shared<MissionProgressData>(*row));
    }
}

void MatchMissionsManager::CheckMissions() {
    for (const auto& mission : currentMatchMissions) {
        if (mission->completed) continue;
        MissionChecker::CheckMissionOnMatch(*mission);
        if (mission->completed) Profile().matchMissionsCompleted.push_back(mission->entryId);
    }
}

void MatchMissionsManager::SaveMatchMissionsToUserData() {
    for (const auto& mission : currentMatchMissions) {
        const auto row = MatchMissionsMasterList::Instance().GetEntryById(mission->entryId);
        if (!mission->completed && !(row && row->isAccumulative)) continue;
        mission->previusProgress = mission->progress;
        auto& saved = Profile().missionsData;
        const auto known = Find(saved, mission->entryId);
        if (known == saved.end()) saved.push_back(mission);
        else *known = mission;
    }
}

std::shared_ptr<MissionProgressData> MatchMissionsManager::GetMissionProgressData(std::string_view id) const {
    const auto found = Find(currentMatchMissions, id);
    return found == currentMatchMissions.end() ? nullptr : *found;
}

void MatchMissionsManager::ResetMatchMissions() {
    std::erase_if(Profile().missionsData, [](const auto& mission) { return mission->missionType == MissionType::MATCH_MISSION; });
    Profile().matchMissionsCompleted.clear();
    currentMatchMissions.clear();
}

}   // namespace korvanta
