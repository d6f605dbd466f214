#pragma once
#include <string>

namespace korvanta {

struct StartSettings {
    bool skipTutorials = false;
    std::string server;            // the address of shared servers; without one the game brings its own
    std::string scene = "Start";   // the first one
};

void RegisterRooms();   // makes the classes of all rooms known to data

// Does so, and opens the first scene.
void StartGame(const StartSettings& settings);

}   // namespace korvanta
