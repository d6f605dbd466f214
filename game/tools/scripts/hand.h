#pragma once
#include "engine/base/maths.h"
#include "engine/input/input.h"
#include "game/core/engine.h"

namespace korvanta {

// What a single hand can do, for those who play by chance: one thing at a time.
class Hand {
public:
    static Vec2 Somewhere();   // on the screen
    static void Tap(Vec2 at);
    static void Press(Key key);

    void Drag(Vec2 from, Vec2 pixelsPerSecond, float seconds);
    void DragAnywhere();
    bool GoesOn(float delta);   // with a drag
    void Hold(Key key);
    void LetGo();   // of that key

private:
    Vec2 finger{0}, way{0};
    float pulls = 0;   // seconds that a drag still lasts
    Key held = Key::None;
};

}   // namespace korvanta
