/*
 * Feeds made-up touches and keys into the input, as a player's hand would give them. Taps and
 * presses are complete at once, while a drag is only begun by Drag and has to be carried on by
 * calling GoesOn with the time of each frame.
 */
#include "game/tools/scripts/hand.h"

#include "engine/base/random.h"
#include "engine/render/graphics.h"

namespace korvanta {

using Kind = Input::Signal::Kind;

static void Touch(Kind kind, Vec2 at, bool down = true) { Input::Feed({.kind = kind, .down = down, .position = at}); }
static void Turn(Key key, bool down) { Input::Feed({.kind = Kind::Key, .code = static_cast<int>(key), .down = down}); }

Vec2 Hand::Somewhere() {
    const Vec2 size = Graphics::ScreenSize();
    return {Random::Range(0.0f, size.x), Random::Range(0.0f, size.y)};
}

void Hand::Tap(Vec2 at) {
    Touch(Kind::PointerMove, at);
    // Down and up follow at the same place, so no finger is left on the screen.
    for (const bool down : {true, false}) Touch(Kind::PointerButton, at, down);
}

void Hand::Press(Key key) {
    for (const bool down : {true, false}) Turn(key, down);
}

void Hand::Drag(Vec2 from, Vec2 pixelsPerSecond, float seconds) {
    finger = from, way = pixelsPerSecond, pulls = seconds;
    Touch(Kind::PointerMove, finger);
    Touch(Kind::PointerButton, finger);
}

void Hand::DragAnywhere() {
    const Vec2 from = Somewhere(), pixelsPerSecond(Random::Range(-900.0f, 900.0f), Random::Range(-900.0f, 900.0f));
    Drag(from, pixelsPerSecond, Random::Range(0.05f, 1.2f));
}

// Returns false if no drag is under way. The last step is made in full before the finger is
// lifted: a drag of 0.05 seconds in frames of 0.02 takes three calls and covers 0.06 seconds of
// way.
bool Hand::GoesOn(float delta) {
    if (pulls <= 0) return false;
    pulls -= delta;
    finger += way * delta;
    Touch(Kind::PointerMove, finger);
    if (pulls <= 0) Touch(Kind::PointerButton, finger, false);
    return true;
}

void Hand::Hold(Key key) { Turn(held = key, true); }

void Hand::LetGo() {
    // The key is forgotten as it is released, so a second call does nothing.
    if (held != Key::None) Turn(std::exchange(held, Key::None), false);
}

}   // namespace korvanta
