#pragma once
#include "engine/canvas/rect.h"

namespace engine {

Area AreaOnScreen(const Rect& rect);                       // in pixels; none without a canvas
bool IsTouchedAt(const Object& thing, const Area& area);   // by a finger in the middle: nothing else lies above it there

}   // namespace engine
