#pragma once
#include <deque>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/core/singleton.h"

namespace korvanta {

class MissionProgressData;

// Chooses which progress is worth a banner: at most one mission at a time, and the others only when they reach a new step.
class MissionsNotificationsManager final : public Singleton<MissionsNotificationsManager> {
public:
    void NewMissionProgress(std::string_view missionId) { missionsToShow.emplace_back(missionId); }
    void ShowNotifications(bool ignoreMatchMissions);   // of all that has been reported since the last time
    std::shared_ptr<MissionProgressData> CalculateMissionToShow(bool ignoreMatchMissions);
    static int GetStepToShow(int totalSteps, int currentProgress);   // 0 to 5; -1 between two steps

protected:
    void Initialize() override;

private:
    void ShowNext();   // once there is no other

    std::deque<std::shared_ptr<MissionProgressData>> notificationsQueue;   // wait for the banner before them
    std::vector<std::string> missionsToShow;
};

}   // namespace korvanta
