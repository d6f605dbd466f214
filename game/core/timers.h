/*
 * Holds state for things that change over frames: a counter of elapsed time and three values that
 * follow a target. The owner drives each of them by calling Update with the frame's time, and the
 * getters only read what is there. The followers keep their velocity from one Update to the next,
 * so a target can be changed midway and the speed carries over.
 */
#pragma once
#include <limits>

#include "engine/base/maths.h"
#include "game/core/engine.h"

namespace korvanta {

// Counts up to its length, by whatever time its owner gives it.
class CounterTimer {
public:
    explicit CounterTimer(float length = 1) : length(length) {}
    void Update(float delta);
    void Reset() { time = 0, finished = false; }
    void Reset(float newLength) { length = newLength, Reset(); }

    bool Finished() const { return finished; }
    float CurrentTime() const { return time; }
    float Length() const { return length; }
    // A timer of length 0 counts as complete, which also keeps the division off zero. Otherwise 1
    // s into a length of 4 gives 0.25.
    float NormalizedTime() const { return length == 0 ? 1 : Clamp01(time / length); }

private:
    float time = 0, length;
    bool finished = false;
};

// A value that chases its target. With overshoot the target may lie a little past the bounds, until the value is there.
class SmoothFloat {
public:
    explicit SmoothFloat(float value) : value(value), target(value) {}
    SmoothFloat(float value, float min, float max, bool overshoot);
    float Update(float smoothTime, float delta);
    void ClearVelocity() { velocity = 0; }

    float Value() const { return value; }
    float Target() const { return target; }
    float Min() const { return min; }
    float Max() const { return max; }
    bool Clamp() const { return clamp; }
    float Velocity() const { return velocity; }
    // Jumps and drops the speed, so that no old motion carries on from the new place. The target
    // stays, so the next Update heads for it again unless SetTarget is called too.
    void SetValue(float newValue) { value = newValue, velocity = 0, Bound(); }
    void SetTarget(float newTarget) { target = newTarget, Bound(); }
    void SetVelocity(float newVelocity) { velocity = newVelocity; }

    static constexpr float OvershootPercent = 0.05f;

private:
    void Bound();
    float value, velocity = 0, target;
    float min = std::numeric_limits<float>::lowest(), max = std::numeric_limits<float>::max();
    bool overshoot = false, clamp = true;
};

class SmoothVector3 {
public:
    explicit SmoothVector3(Vec3 value) : value(value), target(value) {}
    Vec3 Update(float smoothTime, float delta);
    Vec3 Value() const { return value; }
    Vec3 Target() const { return target; }
    void SetValue(Vec3 newValue) { value = newValue, velocity = Vec3(0); }
    void SetTarget(Vec3 newTarget) { target = newTarget; }

private:
    Vec3 value, velocity{0}, target;
};

class SmoothQuaternion {
public:
    explicit SmoothQuaternion(Quat value) : value(value), target(value) {}
    Quat Update(float smoothTime, float delta);
    Quat Value() const { return value; }
    Quat Target() const { return target; }
    void SetValue(Quat newValue) { value = newValue, velocity = Vec3(0); }
    void SetTarget(Quat newTarget) { target = newTarget; }

private:
    Quat value;
    Vec3 velocity{0};   // degrees a second about each axis
    Quat target;
};

}   // namespace korvanta
