#include "engine/physics/physics.h"

#include "engine/scene/object.h"

namespace engine {

static bool IsAsked(const Collider& collider, std::uint32_t layers, Triggers triggers) {
    if (!(layers >> collider.Owner().layer & 1)) return false;
    return triggers == Triggers::Included || collider.isTrigger == (triggers == Triggers::Only);
}

// Whether the ball around all of the body lies anywhere near the way.
static bool IsNear(const RoundedBox& body, Vec3 origin, float radius, Vec3 direction, float length) {
    const Vec3 towards = body.center - origin;
    const float along = Clamp(glm::dot(towards, direction), 0, length);
    const float reach = glm::length(body.half) + body.rounding + radius + kTouch;
    const Vec3 aside = towards - direction * along;
    return glm::dot(aside, aside) <= reach * reach;
}

bool Physics::Ray(Vec3 origin, Vec3 direction, float length, std::uint32_t layers, Hit& hit, Triggers triggers) {
    return SweepSphereAll(origin, 0, direction, length, layers, std::span(&hit, 1), StartOverlap::Ignored, triggers) > 0;
}

bool Physics::SweepSphere(Vec3 origin, float radius, Vec3 direction, float length, std::uint32_t layers, Hit& hit, StartOverlap atStart,
                          Triggers triggers) {
    return SweepSphereAll(origin, radius, direction, length, layers, std::span(&hit, 1), atStart, triggers) > 0;
}

int Physics::SweepSphereAll(Vec3 origin, float radius, Vec3 direction, float length, std::uint32_t layers, std::span<Hit> hits,
                            StartOverlap atStart, Triggers triggers) {
    return SweepBodyAll({.center = origin, .rounding = radius}, direction, length, layers, hits, atStart, triggers);
}

int Physics::SweepBodyAll(const RoundedBox& mover, Vec3 direction, float length, std::uint32_t layers, std::span<Hit> hits,
                          StartOverlap atStart, Triggers triggers) {
    const Vec3 origin = mover.center;
    const float radius = mover.rounding;
    const bool isBall = mover.half == Vec3(0);
    RoundedBox grown;
    direction = Normalized(direction);
    if (direction == Vec3(0)) length = 0;   // then only what is there at the start counts
    std::size_t count = 0;
    for (Collider* collider : Collider::All()) {
        if (!IsAsked(*collider, layers, triggers)) continue;
        const RoundedBox& body = isBall ? collider->Body() : (grown = collider->Body().GrownBy(mover));
        if (!IsNear(body, origin, radius, direction, length)) continue;
        Meeting meeting;
        if (!FindMeeting(body, origin, direction, length, radius, meeting)) continue;
        if (meeting.isOverlap) {
            if (atStart == StartOverlap::Ignored) continue;
            meeting.normal = -direction;
        }
        std::size_t place = count;
        while (place > 0 && hits[place - 1].distance > meeting.distance) --place;
        if (place == hits.size()) continue;
        if (count < hits.size()) ++count;
        std::move_backward(hits.begin() + static_cast<std::ptrdiff_t>(place), hits.begin() + static_cast<std::ptrdiff_t>(count) - 1,
                           hits.begin() + static_cast<std::ptrdiff_t>(count));
        hits[place] = {collider, meeting.point, meeting.normal, meeting.distance};
        if (hits.size() == 1) length = meeting.distance;   // what lies behind it cannot come first
    }
    return static_cast<int>(count);
}

int Physics::OverlapSphere(Vec3 center, float radius, std::uint32_t layers, std::span<Collider*> found, Triggers triggers) {
    std::size_t count = 0;
    for (Collider* collider : Collider::All()) {
        if (count == found.size()) break;
        if (IsAsked(*collider, layers, triggers) && collider->Body().DistanceTo(center) < radius) found[count++] = collider;
    }
    return static_cast<int>(count);
}

}   // namespace engine
