#pragma once
#include "engine/base/maths.h"
#include "engine/scene/component.h"
#include "game/core/engine.h"

// Small components that keep the object they sit on turning, swinging or bobbing.
namespace korvanta {

// Spins about an axis; its length scales the speed.
class RotateOverAxis final : public Component {
public:
    static void Describe(Fields<RotateOverAxis>& f);
    void OnStart() override;
    void OnFrame() override;
    void SetFinishRotation(bool value) { finishRotationSmooth = value; }   // rests once it is near its start

    Vec3 axis = kUp;
    float velocity = 10;   // degrees a second
    bool preserveOriginalRotation = false, local = false, realtime = false;

private:
    Quat originalRotation = kNoRotation;
    float time = 0;
    bool finishRotationSmooth = false;
};

class OscillatePosition final : public Component {
public:
    static void Describe(Fields<OscillatePosition>& f);
    void OnStart() override;
    void OnFrame() override;

    Vec3 axis = kUp, offset{0};
    float amplitude = 1, frequency = 1;   // radians a second
    bool guiTime = false, randomTimeOffset = false;

private:
    Vec3 originalPosition{0};
    float timeCounter = 0;
};

class OscillateRotation final : public Component {
public:
    static void Describe(Fields<OscillateRotation>& f);
    void OnStart() override;
    void OnFrame() override;

    Vec3 axis = kUp;
    float amplitudeEuler = 10, rotationVelocity = 1;   // degrees; radians a second
    bool preserveOriginalRotation = false, local = false, realtime = false, randomTimeOffset = false;

private:
    Quat originalRotation = kNoRotation;
    float timeCounter = 0;
};

// Ticks round like a clock's hand.
class DiscreteRotation final : public Component {
public:
    static void Describe(Fields<DiscreteRotation>& f);
    void OnCreate() override;
    void OnFrame() override;

    int discreteRotations = 12;   // steps to a turn
    float cyclesPerSecond = 2;

private:
    Quat startingRotation = kNoRotation;
    float time = 0;
};

class AutoRotator final : public Component {
public:
    static void Describe(Fields<AutoRotator>& f);
    void OnFrame() override;
    float speed = 500;   // degrees a second

private:
    float accumAngle = 0;
};

// Holds some axes of the local rotation, whatever others do in the frame.
class LockRotation final : public Component {
public:
    static void Describe(Fields<LockRotation>& f);
    void OnStart() override;
    void OnLateFrame() override;
    bool lockRotationX = false, lockRotationY = false, lockRotationZ = false;

private:
    Vec3 eulerAtStart{0};
};

// Bobs about height 0 and keeps its place on the ground.
class PreserveXZ final : public Component {
public:
    static void Describe(Fields<PreserveXZ>& f);
    void OnCreate() override;
    void OnFrame() override;
    float verticalSpeed = 0, amplitude = 0;

private:
    Vec3 tempPosition{0};
};

}   // namespace korvanta
