#include "engine/physics/rounded_box.h"

#include <array>

namespace engine {

// From a box around the origin.
static float Distance(Vec3 point, Vec3 half) {
    const Vec3 beyond = glm::abs(point) - half;
    return glm::length(glm::max(beyond, Vec3(0))) + std::min(std::max({beyond.x, beyond.y, beyond.z}), 0.0f);
}

float RoundedBox::DistanceTo(Vec3 point) const { return Distance((point - center) * axes, half) - rounding; }

RoundedBox RoundedBox::GrownBy(const RoundedBox& other) const {
    RoundedBox grown = *this;
    for (int i = 0; i < 3; ++i) grown.half[i] += glm::dot(glm::abs(axes[i] * other.axes), other.half);
    return grown;
}

// The way out of the box at a point on or near its surface.
static Vec3 NormalAt(Vec3 point, Vec3 half) {
    const Vec3 outside = Normalized(point - glm::clamp(point, -half, half));
    if (outside != Vec3(0)) return outside;
    const Vec3 beyond = glm::abs(point) - half;
    const int axis = beyond.x >= beyond.y && beyond.x >= beyond.z ? 0 : beyond.y >= beyond.z ? 1 : 2;
    Vec3 normal(0);
    normal[axis] = point[axis] < 0 ? -1.0f : 1.0f;
    return normal;
}

// When a point on its way is first no farther than `reach` from the box. Along each axis the way comes nearer up to
// `enter`, is level with the box, and leaves it from `leave` on. So between those moments the squared distance is
// one parabola, and it never sinks again once it has risen.
static float FirstNear(Vec3 start, Vec3 direction, Vec3 half, float reach) {
    constexpr float kNever = std::numeric_limits<float>::max();
    Vec3 enter(0), leave(0), speed = direction * direction;
    float aside = 0;   // squared distance along the axes that the way keeps to
    for (int i = 0; i < 3; ++i) {
        if (std::abs(direction[i]) < 1e-8f) {
            const float beyond = std::max(std::abs(start[i]) - half[i], 0.0f);
            aside += beyond * beyond;
            speed[i] = 0;
            continue;
        }
        const float side = std::copysign(half[i], direction[i]);
        enter[i] = (-side - start[i]) / direction[i];
        leave[i] = (side - start[i]) / direction[i];
    }
    for (float now = 0;;) {
        Vec3 level(0), weight(0);   // each axis adds weight × (time - level)²
        float next = kNever;
        bool comesNearer = false;
        for (int i = 0; i < 3; ++i) {
            if (speed[i] == 0) continue;
            const bool nears = now < enter[i];
            comesNearer |= nears;
            if (now < leave[i]) next = std::min(next, nears ? enter[i] : leave[i]);
            if (!nears && now < leave[i]) continue;
            level[i] = nears ? enter[i] : leave[i];
            weight[i] = speed[i];
        }
        const float sum = weight.x + weight.y + weight.z;
        if (sum == 0) return aside <= reach * reach ? now : kNever;
        const float nearest = glm::dot(weight, level) / sum;
        const Vec3 away = level - nearest;
        const float room = reach * reach - aside - glm::dot(weight, away * away);
        if (nearest >= now && room >= 0) {
            const float time = nearest - std::sqrt(room / sum);
            if (time <= next) return std::max(time, now);
        }
        if (!comesNearer) return kNever;
        now = next;
    }
}

bool FindMeeting(const RoundedBox& body, Vec3 start, Vec3 direction, float length, float radius, Meeting& meeting) {
    const Vec3 from = (start - body.center) * body.axes, way = direction * body.axes;
    const float reach = body.rounding + radius, gap = Distance(from, body.half) - reach;
    meeting = {};
    if (gap < -kTouch) return meeting.isOverlap = true;
    if (gap > 0) meeting.distance = FirstNear(from, way, body.half, reach);
    else if (glm::dot(NormalAt(from, body.half), way) > -kTouch) return false;   // touches it, and moves along or away
    if (meeting.distance > length) return false;
    const Vec3 at = from + way * meeting.distance, normal = NormalAt(at, body.half);
    meeting.normal = body.axes * normal;
    meeting.point = body.center + body.axes * (glm::clamp(at, -body.half, body.half) + normal * body.rounding);
    return true;
}

}   // namespace engine
