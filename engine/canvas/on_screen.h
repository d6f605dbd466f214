#pragma once
#include <vector>

#include "engine/canvas/rect.h"

namespace engine {

class Label;

Area AreaOnScreen(const Rect& rect);                       // in pixels; none without a canvas
bool IsTouchedAt(const Object& thing, const Area& area);   // by a finger in the middle: nothing else lies above it there
std::vector<const Label*> LabelsOnScreen();                // that somebody who looks at it could read

}   // namespace engine
