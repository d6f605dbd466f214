/*
 * Advances a timer up to its length, and eases numbers, vectors and rotations towards their
 * targets. A smoother hands its own velocity to SmoothDamp on each update, so one object must
 * serve one motion.
 */
#include "game/core/timers.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "game/core/math_utils.h"

namespace korvanta {

void CounterTimer::Update(float delta) {
    const float t = time + delta;
    // Reaching the length exactly counts as finished, and the time then stays at the length.
    finished = t >= length;
    time = finished ? length : t;
}

SmoothFloat::SmoothFloat(float value, float min, float max, bool overshoot)
    : value(value), target(value), min(min), max(max), overshoot(overshoot) {
    Bound();
}

void SmoothFloat::Bound() {
    if (!clamp) return;
    if (!overshoot) {
        value = engine::Clamp(value, min, max);
        target = engine::Clamp(target, min, max);
        return;
    }
    const float p = OvershootPercent;
    target = engine::Clamp(target, min - 5 * p * min, max + 5 * p * max);
    // With p = 0.1 and max = 10 the target may reach 15, but once the value passes 11 the target
    // is pulled back to 10.
    if (value > max + p * max || value < min - p * min) target = engine::Clamp(target, min, max);
}

static float UsableDelta(float delta) {
    if (delta != 0) return delta;
    Log::Error("Delta can't be 0 in SmoothDamp");
    return Clock::UnscaledDelta();
}

float SmoothFloat::Update(float smoothTime, float delta) {
    value = SmoothDamp(value, target, velocity, smoothTime, UsableDelta(delta));
    // The step may have left the range, so the limits are applied again.
    Bound();
    return value;
}

Vec3 SmoothVector3::Update(float smoothTime, float delta) {
    return value = SmoothDamp(value, target, velocity, smoothTime, UsableDelta(delta));
}
Quat SmoothQuaternion::Update(float smoothTime, float delta) {
    return value = MathUtils::SmoothDamp(value, target, velocity, smoothTime, delta);
}

}   // namespace korvanta
