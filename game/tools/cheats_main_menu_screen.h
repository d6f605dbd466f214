#pragma once

namespace korvanta {

// The developers' main menu. Its toggles matter only while Cheats are on.
class CheatsMainMenuScreen {
public:
    static inline bool cheatBoosterPackTime = false;   // packs open after seconds
    static inline bool cheatXpBoostTime = false;       // energy drinks come back after seconds
};

}   // namespace korvanta
