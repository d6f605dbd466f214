#include "game/ui/countdown_pace.h"

#include <cmath>

#include "engine/base/clock.h"
#include "game/data/net/date_time_manager.h"

namespace korvanta {

bool CountdownPace::IsDue() {
    const std::int64_t now = std::llround(Clock::UnscaledNow() * 60);   // in frames of full speed, however long these are
    if (now - last < FRAMES_TO_UPDATE || Ask(&DateTimeManager::SyncingTime)) return false;
    last = now;
    return true;
}

}   // namespace korvanta
