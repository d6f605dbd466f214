#pragma once
#include "game/core/engine.h"

namespace engine {
enum class Key;
}

namespace korvanta {

// The developers' mode: off at every start, switched on by a reward of its own, never stored.
class Cheats {
public:
    static bool IsCheatsOn() { return cheatsOn; }
    static void EnableCheats() { cheatsOn = true; }

    // The one door for developers' keys: shut outside their mode, and while somebody types.
    static bool KeyDown(Key key);

    // Their menus have buttons on the screen. Scripts that take pictures of the game do without.
    static bool ShowsMenus() { return cheatsOn && !hidesMenus; }
    static inline bool hidesMenus = false;
    static bool CloseMenu();   // the one that is open; false when none is

private:
    static inline bool cheatsOn = false;
};

}   // namespace korvanta
