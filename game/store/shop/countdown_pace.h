#pragma once
#include <cstdint>

#include "engine/base/clock.h"
#include "game/data/net/date_time_manager.h"

namespace korvanta {

// Countdowns are written anew now and then, and rest while the server is asked for the date.
class CountdownPace {
public:
    static constexpr int FRAMES_TO_UPDATE = 30;

    bool IsDue() {
        if (Clock::Frame() - last < FRAMES_TO_UPDATE || DateTimeManager::Instance()->SyncingTime()) return false;
        last = Clock::Frame();
        return true;
    }

private:
    std::int64_t last = 0;
};

}   // namespace korvanta
