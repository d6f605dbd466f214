#pragma once
#include <string>
#include <string_view>

#include "engine/render/picture.h"

namespace engine {

// Compares a picture with tests/golden/<name>.png as a viewer would: another driver's edges and roundings pass, a
// shifted or missing element fails. What was drawn instead is written into the build folder.
// With KORVANTA_UPDATE_GOLDEN=1 in the environment the picture becomes the expected one: look at it before committing.
void ExpectGolden(const Picture& drawn, std::string_view name);

// Empty when both look the same, else where they differ most.
std::string FindDifference(const Picture& expected, const Picture& drawn);

}   // namespace engine
