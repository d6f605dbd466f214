#pragma once
#include "game/match/flow/match_state.h"

namespace korvanta {

// The steps and conditions of match graphs, one function for each file of them.
void RegisterPresentationStates();
void RegisterKickOffStates();
void RegisterOpenPlay();
void RegisterGoalStates();
void RegisterReplayStates();
void RegisterRestartStates();
void RegisterFreeKickStates();
void RegisterPenaltyStates();
void RegisterSubstitutionStates();
void RegisterMatchConditions();

}   // namespace korvanta
