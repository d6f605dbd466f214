#pragma once

namespace engine {

// Gives data the names of "Look/tokens": colours, distances ("gap") and times in seconds ("press"). Where there is no
// such file nothing gets a name.
void ReadLook();

}   // namespace engine
