#pragma once

namespace korvanta {

// The steps of the graph that leads through the lessons of the pitch.
void RegisterTutorialStates();

}   // namespace korvanta
