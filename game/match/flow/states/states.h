#pragma once
#include "game/match/flow/match_state.h"

namespace korvanta {

// The steps and conditions of match graphs, one function for each file of them.
void RegisterKickOffStates();
void RegisterOpenPlay();
void RegisterPlayStates();
void RegisterMatchConditions();

}   // namespace korvanta
