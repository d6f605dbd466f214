#pragma once

namespace korvanta {

struct StartSettings {
    bool skipTutorials = false;
};

// Makes the game's classes known and opens its first scene.
void StartGame(const StartSettings& settings);

}   // namespace korvanta
