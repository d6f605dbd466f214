#pragma once

namespace engine {
// Logs once, on first reach, what is still to be built at this place.
void ReachSeam(const char* file, int line, const char* duty);
}   // namespace engine

// Marks a call into a room that is not built yet: the body does the least that is safe.
#define SEAM(duty) ::engine::ReachSeam(__FILE__, __LINE__, duty)
