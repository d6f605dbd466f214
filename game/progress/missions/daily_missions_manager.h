#pragma once
#include <cstddef>
#include <string_view>

#include "game/core/singleton.h"

namespace korvanta {

// The three missions of the day, and the meter that they and the challenges fill.
class DailyMissionsManager final : public Singleton<DailyMissionsManager> {
public:
    static constexpr std::size_t A_DAY = 3;                    // missions
    static constexpr int GLOBAL_POINTS = 100;                  // a full meter
    static constexpr int DAILY_MISSION_ACTIVE_TIME = 86'400;   // seconds, as counted down

    void LoadDailyMissions();    // after each login: new ones when the day is over
    void ClearDailyMissions();   // but for those that wait to be claimed
    void SetNewDailyMissions();
    bool HasRoomForNewMissions() const;   // else those that wait to be claimed would hide them
    // Three that he does not have, for gems; false, and nothing is paid, where there are none, no room or too few gems.
    bool BuyNewMissions();
    void CheckMissions();   // after each action of a match, and when it is over
    void CompleteDailyMissions();
    int GetMissionsReadyToClaim() const;

    // Also of a challenge: its points and experience, once. False for one that is not done or was claimed, and as long as
    // the meter is full: it holds no more.
    bool ClaimMission(std::string_view id);
    bool IsPackReady() const;
    bool ClaimMeter();   // a full one opens a golden pack
};

}   // namespace korvanta
