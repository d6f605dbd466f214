#include "game/match/players/teams/team_action_manager.h"

#include "engine/base/seam.h"

namespace korvanta {

void TeamActionManager::AddPoints(float) { SEAM("fills the side's meter of special actions"); }

}   // namespace korvanta
