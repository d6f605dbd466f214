#pragma once

namespace korvanta {

// The developers' mode: off at every start, switched on by a reward of its own, never stored.
class Cheats {
public:
    static bool IsCheatsOn() { return cheatsOn; }
    static void EnableCheats() { cheatsOn = true; }

private:
    static inline bool cheatsOn = false;
};

}   // namespace korvanta
