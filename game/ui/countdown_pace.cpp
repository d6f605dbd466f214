#include "game/ui/countdown_pace.h"

#include "engine/base/clock.h"
#include "game/data/net/date_time_manager.h"

namespace korvanta {

bool CountdownPace::IsDue() {
    if (Clock::Frame() - last < FRAMES_TO_UPDATE || Ask(&DateTimeManager::SyncingTime)) return false;
    last = Clock::Frame();
    return true;
}

}   // namespace korvanta
