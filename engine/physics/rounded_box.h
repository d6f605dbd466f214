#pragma once
#include <glm/mat3x3.hpp>

#include "engine/base/maths.h"

namespace engine {

// What every collider is to a query: a box with a rounding around it. A sphere is a rounded point, a capsule a
// rounded line.
struct RoundedBox {
    Vec3 center{0};
    glm::mat3 axes{1};   // unit vectors, in the world
    Vec3 half{0};        // of the box, along its axes
    float rounding = 0;

    // From its surface; negative inside.
    float DistanceTo(Vec3 point) const;
    // Where another's centre is when their boxes touch; exact when both stand upright.
    RoundedBox GrownBy(const RoundedBox& other) const;
};

// Nearer than this a body is touched, not entered: whoever stopped at a wall still finds it in the way.
inline constexpr float kTouch = 1e-4f;

struct Meeting {
    bool isOverlap = false;   // the way begins inside; then nothing else is known
    float distance = 0;
    Vec3 point{0}, normal{0};
};

// Where a ball of that radius (0: a point) first meets the body on its way. The direction has length 1.
bool FindMeeting(const RoundedBox& body, Vec3 start, Vec3 direction, float length, float radius, Meeting& meeting);

}   // namespace engine
