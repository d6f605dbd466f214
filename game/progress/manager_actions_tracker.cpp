#include "game/progress/manager_actions_tracker.h"

#include "engine/base/seam.h"

namespace korvanta {

void ManagerActionsTracker::TrackPlayerMission(MissionActionTypes, const PlayerDataProps&) {
    SEAM("counts what happens to cards for missions and challenges");
}
void ManagerActionsTracker::TrackSoftCurrency(int) { SEAM("counts gained and spent coins for missions and challenges"); }
void ManagerActionsTracker::TrackFillMissionBar() { SEAM("counts a full mission bar for missions and challenges"); }

}   // namespace korvanta
