#include "game/match/hud/penalty_meters.h"

#include "engine/base/seam.h"

namespace korvanta {

void PenaltyGoalKeeperMeter::Describe(Fields<PenaltyGoalKeeperMeter>&) {}
void PenaltyGoalKeeperMeter::HideNow() { SEAM("PenaltyGoalKeeperMeter.HideNow"); }

}   // namespace korvanta
