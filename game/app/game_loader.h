#pragma once
#include <string>
#include <vector>

#include "game/core/singleton.h"

namespace korvanta {

// Brings the game from its first scene to the main menu, step by step.
class GameLoader final : public Singleton<GameLoader> {
public:
    bool Finished() const;
    // The ten players of a new club, by their places in the line-up. Nobody can collect them later.
    std::vector<std::string> GetInitialPlayers() const;
};

}   // namespace korvanta
