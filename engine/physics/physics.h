#pragma once
#include <cstdint>
#include <limits>
#include <span>

#include "engine/physics/collider.h"

namespace engine {

struct Hit {
    Collider* collider = nullptr;
    Vec3 point{0};
    Vec3 normal{0};
    float distance = 0;
};

// What a sweep that begins inside a body makes of it: leave it out, or report it at distance 0 with the
// contact point (0, 0, 0).
enum class StartOverlap { Ignored, Reported };
enum class Triggers { Included, Ignored, Only };

// Exact queries against boxes, capsules and spheres. They see places as they are at the moment of the call,
// allocate nothing, and give the same answer for the same scene. Of bodies that are equally near the older comes
// first. A body that is only touched is hit when the way leads into it.
class Physics {
public:
    static constexpr std::uint32_t Mask(int layer) { return 1u << layer; }

    // The nearest body along the way. A body that contains the start of a ray is not hit.
    static bool Ray(Vec3 origin, Vec3 direction, float length, std::uint32_t layers, Hit& hit, Triggers triggers = Triggers::Included);
    static bool SweepSphere(Vec3 origin, float radius, Vec3 direction, float length, std::uint32_t layers, Hit& hit,
                            StartOverlap atStart = StartOverlap::Ignored, Triggers triggers = Triggers::Included);
    // Fills the buffer, nearest first, and answers how many there are in it.
    static int SweepSphereAll(Vec3 origin, float radius, Vec3 direction, float length, std::uint32_t layers, std::span<Hit> hits,
                              StartOverlap atStart = StartOverlap::Ignored, Triggers triggers = Triggers::Included);
    static int OverlapSphere(Vec3 center, float radius, std::uint32_t layers, std::span<Collider*> found,
                             Triggers triggers = Triggers::Included);
    static constexpr float kUnlimited = std::numeric_limits<float>::max();

private:
    friend class TriggerSweep;
    // The same for any body that moves on from where it stands, without the points that it touches.
    static int SweepBodyAll(const RoundedBox& mover, Vec3 direction, float length, std::uint32_t layers, std::span<Hit> hits,
                            StartOverlap atStart, Triggers triggers);
};

}   // namespace engine
