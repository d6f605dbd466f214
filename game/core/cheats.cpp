/*
 * Asks Input for a developers' key last, after all that shuts it out.
 */
#include "game/core/cheats.h"

#include "engine/canvas/gui.h"
#include "engine/input/input.h"

namespace korvanta {

bool Cheats::KeyDown(Key key) { return cheatsOn && !Input::IsTextExpected() && !Gui::TakesKeys() && Input::KeyDown(key); }

}   // namespace korvanta
