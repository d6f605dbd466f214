#pragma once
#include <string_view>

#include "engine/base/maths.h"

namespace engine {

// Gives data the names of "Look/tokens": colours, distances ("gap") and times in seconds ("press"). Where there is no
// such file nothing gets a name.
void ReadLook();

// A colour of the look: "paper", "night 0.8". One that it lacks is reported, and white.
Color LookColor(std::string_view name);

}   // namespace engine
