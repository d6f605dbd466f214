#pragma once
#include <string>

namespace korvanta {

struct StartSettings {
    bool skipTutorials = false;
    std::string server;   // the address of shared servers; without one the game brings its own
};

// Makes the game's classes known and opens its first scene.
void StartGame(const StartSettings& settings);

}   // namespace korvanta
