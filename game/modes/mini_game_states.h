#pragma once

namespace korvanta {

// The steps of their graphs
void RegisterMiniGameStates();   // what both games have
void RegisterKickBallsStates();
void RegisterKickToTargetsStates();
void RegisterShootOutStates();

}   // namespace korvanta
