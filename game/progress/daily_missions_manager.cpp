#include "game/progress/daily_missions_manager.h"

#include "engine/base/seam.h"

namespace korvanta {

void DailyMissionsManager::LoadDailyMissions() { SEAM("draws three missions when the old ones are a day old"); }

}   // namespace korvanta
