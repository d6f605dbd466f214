#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "game/core/singleton.h"

namespace korvanta {

class MissionProgressData;

// The missions of the match that is played, or about to be: those of its place on the career map.
class MatchMissionsManager final : public Singleton<MatchMissionsManager> {
public:
    void LoadMatchMissions();             // before the match; none without a place on the map
    void CheckMissions();                 // after each action, and when the match is over
    void SaveMatchMissionsToUserData();   // after it: what is done, and what counts on over several matches
    std::shared_ptr<MissionProgressData> GetMissionProgressData(std::string_view id) const;
    void ResetMatchMissions();   // with the career map

    std::vector<std::shared_ptr<MissionProgressData>> currentMatchMissions;   // accumulative ones are the profile's own records
};

}   // namespace korvanta
