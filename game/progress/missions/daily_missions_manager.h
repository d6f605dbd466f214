#pragma once
#include <string_view>

#include "game/core/singleton.h"

namespace korvanta {

// The three missions of the day, and the meter that they and the challenges fill.
class DailyMissionsManager final : public Singleton<DailyMissionsManager> {
public:
    static constexpr int GLOBAL_POINTS = 100;                  // a full meter
    static constexpr int DAILY_MISSION_ACTIVE_TIME = 86'400;   // seconds, as counted down

    void LoadDailyMissions();    // after each login: new ones when the day is over
    void ClearDailyMissions();   // but for those that wait to be claimed
    void SetNewDailyMissions();
    bool BuyNewMissions();   // for gems; false, and nothing is paid, where there are no others or too few gems
    void CheckMissions();    // after each action of a match, and when it is over
    void CompleteDailyMissions();
    int GetMissionsReadyToClaim() const;

    // Also of a challenge: its points and experience, once. False for one that is not done or was claimed, and as long as
    // the meter is full: it holds no more.
    bool ClaimMission(std::string_view id);
    bool IsPackReady() const;
    bool ClaimMeter();   // a full one opens a golden pack
};

}   // namespace korvanta
