/*
 * Moves and turns the owning object every frame. Except for AutoRotator and LockRotation, the
 * components note a starting pose in OnStart or OnCreate and build each frame's pose from that and
 * a time, not from the last pose, so rounding errors do not pile up in it. Each writes a whole
 * rotation or position, so two that set the same one on an object overwrite each other.
 */
#include "game/core/transform_motions.h"

#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/scene/object.h"
#include "engine/scene/value_types.h"

namespace korvanta {

namespace {

float FrameTime(bool unscaled) { return unscaled ? Clock::UnscaledDelta() : Clock::Delta(); }

// Needs the same local flag as Turn, or the start would be read in one space and written back in
// the other. Without preserving, the motion replaces the object's own rotation.
Quat StartRotation(const Object& object, bool preserves, bool local) {
    if (!preserves) return kNoRotation;
    return local ? object.LocalRotation() : object.Rotation();
}

void Turn(Object& object, Quat rotation, bool local) {
    if (local) object.SetLocalRotation(rotation);
    else object.SetRotation(rotation);
}

// The dot of two unit quaternions is the cosine of half the angle: 0.7071 gives 45, doubled 90
// degrees. The absolute value is there because q and -q are one rotation, the limit because acos
// gives NaN for a rounding error above 1.
float AngleBetween(Quat a, Quat b) { return glm::degrees(2 * std::acos(std::min(1.0f, std::fabs(glm::dot(a, b))))); }

}   // namespace

void RotateOverAxis::Describe(Fields<RotateOverAxis>& f) {
    f("axis", &RotateOverAxis::axis);
    f("velocity", &RotateOverAxis::velocity);
    f("preserveOriginalRotation", &RotateOverAxis::preserveOriginalRotation);
    f("local", &RotateOverAxis::local);
    f("realtime", &RotateOverAxis::realtime);
}

void RotateOverAxis::OnStart() {
    time = 0;
    originalRotation = StartRotation(Owner(), preserveOriginalRotation, local);
}

void RotateOverAxis::OnFrame() {
    time += FrameTime(realtime);
    // The product is in Euler degrees: an axis of (0, 1, 0) at 10 for 3 s is 30 about y.
    const Quat rotation = originalRotation * FromEuler(axis * time * velocity);
    Turn(Owner(), rotation, local);
    if (finishRotationSmooth && AngleBetween(originalRotation, rotation) < 5) SetEnabled(false);
}

void OscillatePosition::Describe(Fields<OscillatePosition>& f) {
    f("axis", &OscillatePosition::axis);
    f("amplitude", &OscillatePosition::amplitude);
    f("frequency", &OscillatePosition::frequency);
    f("guiTime", &OscillatePosition::guiTime);
    f("randomTimeOffset", &OscillatePosition::randomTimeOffset);
    f("offset", &OscillatePosition::offset);
}

void OscillatePosition::OnStart() {
    originalPosition = Owner().LocalPosition();
    // Brought to unit length, so that amplitude alone sets how far the object swings.
    axis = Normalized(axis);
    timeCounter = randomTimeOffset ? Random::Value() * 2 * kPi : 0;
    OnFrame();
}

void OscillatePosition::OnFrame() {
    timeCounter += FrameTime(guiTime);
    Owner().SetLocalPosition(originalPosition + axis * amplitude * std::cos(timeCounter * frequency) + offset);
}

void OscillateRotation::Describe(Fields<OscillateRotation>& f) {
    f("axis", &OscillateRotation::axis);
    f("amplitudeEuler", &OscillateRotation::amplitudeEuler);
    f("rotationVelocity", &OscillateRotation::rotationVelocity);
    f("preserveOriginalRotation", &OscillateRotation::preserveOriginalRotation);
    f("local", &OscillateRotation::local);
    f("realtime", &OscillateRotation::realtime);
    f("randomTimeOffset", &OscillateRotation::randomTimeOffset);
}

void OscillateRotation::OnStart() {
    originalRotation = StartRotation(Owner(), preserveOriginalRotation, local);
    timeCounter = randomTimeOffset ? Random::Value() * 2 * kPi : 0;
}

void OscillateRotation::OnFrame() {
    // The velocity goes in as time is added, so changing it midway alters the pace without a jump
    // in the angle.
    timeCounter += FrameTime(realtime) * rotationVelocity;
    const Vec3 n = Normalized(axis);
    const float sine = std::sin(timeCounter), cosine = std::cos(timeCounter);
    // y runs on the cosine, a quarter cycle from x and z, so an axis with x and y tilts the object
    // round in a loop, not to and fro.
    Turn(Owner(), originalRotation * FromEuler(Vec3(n.x * sine, n.y * cosine, n.z * sine) * amplitudeEuler), local);
}

void DiscreteRotation::Describe(Fields<DiscreteRotation>& f) {
    f("discreteRotations", &DiscreteRotation::discreteRotations).Range(1, 3600);
    f("cyclesPerSecond", &DiscreteRotation::cyclesPerSecond);
}

void DiscreteRotation::OnCreate() { startingRotation = Owner().LocalRotation(); }

void DiscreteRotation::OnFrame() {
    time = Repeat(time + Clock::UnscaledDelta(), 1);
    // Cutting to a whole number makes the ticks: with 12 steps and 2 cycles, 0.3 s gives 7.2, so
    // step 7 and 210 degrees. A whole number of cycles ends each second on a full turn, where the
    // wrap to 0 does not show.
    const int step = static_cast<int>(time * cyclesPerSecond * static_cast<float>(discreteRotations));
    Owner().SetLocalRotation(startingRotation *
                             AngleAxis(static_cast<float>(step) * 360 / static_cast<float>(discreteRotations), kForward));
}

void AutoRotator::Describe(Fields<AutoRotator>& f) { f("speed", &AutoRotator::speed); }

void AutoRotator::OnFrame() {
    accumAngle -= Clock::Delta() * speed;
    Owner().SetLocalEuler({0, 0, accumAngle});
}

void LockRotation::Describe(Fields<LockRotation>& f) {
    f("lockRotationX", &LockRotation::lockRotationX);
    f("lockRotationY", &LockRotation::lockRotationY);
    f("lockRotationZ", &LockRotation::lockRotationZ);
}

void LockRotation::OnStart() { eulerAtStart = Owner().LocalEuler(); }

// Runs late so that turns made in OnFrame are already in the angles read here; the free axes are
// written back as read.
void LockRotation::OnLateFrame() {
    Vec3 euler = Owner().LocalEuler();
    if (lockRotationX) euler.x = eulerAtStart.x;
    if (lockRotationY) euler.y = eulerAtStart.y;
    if (lockRotationZ) euler.z = eulerAtStart.z;
    Owner().SetLocalEuler(euler);
}

void PreserveXZ::Describe(Fields<PreserveXZ>& f) {
    f("verticalSpeed", &PreserveXZ::verticalSpeed);
    f("amplitude", &PreserveXZ::amplitude);
}

void PreserveXZ::OnCreate() { tempPosition = Owner().Position(); }

void PreserveXZ::OnFrame() {
    // Taken from the clock and not from a counter, so objects with the same speed bob in step.
    tempPosition.y = static_cast<float>(std::sin(Clock::RealNow() * verticalSpeed)) * amplitude;
    Owner().SetPosition(tempPosition);
}

}   // namespace korvanta
