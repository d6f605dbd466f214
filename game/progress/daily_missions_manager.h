#pragma once
#include "game/core/singleton.h"

namespace korvanta {

// The three missions of the day.
class DailyMissionsManager final : public Singleton<DailyMissionsManager> {
public:
    void LoadDailyMissions();   // after each login: new ones when the day is over
};

}   // namespace korvanta
