#pragma once
#include <vector>

#include "engine/base/event.h"
#include "engine/base/maths.h"
#include "engine/scene/component.h"
#include "game/core/singleton.h"

namespace engine {
class Animator;
class MeshRenderer;
class Rect;
}   // namespace engine

// Small components that bring menus to life: pulses, pops, shivers, moves. Most run in unscaled time and so go on
// while a match is paused.
namespace korvanta {

// Bounces up and falls back.
class Pulse final : public Component {
public:
    static void Describe(Fields<Pulse>& f);
    void OnCreate() override;
    void OnFrame() override;
    void StartPulse() { Enter(PulseState::PULSE_UP); }
    void EndPulse();
    bool IsNotScaling() const { return pulseState == PulseState::NONE; }

    enum class PulseState { NONE, PULSE_UP, PULSE_DOWN };
    float scaleTo = 1.3f, scaleUpDuration = 0.2f, scaleDownDuration = 0.6f;
    bool loop = true, startOnAwake = false;

private:
    void Enter(PulseState state) { pulseState = state, currentTime = 0; }
    float currentTime = 0, initialScale = 1;
    PulseState pulseState = PulseState::NONE;
};

// What the three scale effects share: from the scale at hand to another in 0.3 s.
class ScaleStepper : public Component {
public:
    static constexpr float MAX_SCALE = 1.3f, SCALE_TIME = 0.3f;
    static void Describe(Fields<ScaleStepper>& f);
    void OnFrame() override;
    virtual void ScaleUp() { Begin(scaleModifier * MAX_SCALE); }
    virtual void ScaleDown() { Begin(scaleModifier); }
    void SetScaleModifier(float modifier) { scaleModifier = modifier; }

protected:
    explicit ScaleStepper(bool scaledTime = false, float modifier = 1) : scaleModifier(modifier), scaledTime(scaledTime) {}
    void Begin(float to) { scaleFrom = currentScale, scaleTo = to, currentTime = 0, mustScale = true; }
    virtual void ScaleAnimationEnded() {}
    float scaleModifier;

private:
    float currentTime = 0, scaleFrom = 1, scaleTo = 1, currentScale = 1;
    bool mustScale = false, scaledTime;
};

class ScaleEffect : public ScaleStepper {
public:
    static void Describe(Fields<ScaleEffect>& f) { f.Base<ScaleStepper>(); }
};

// Grows, then shrinks back.
class ScalePopupEffect final : public ScaleStepper {
public:
    static void Describe(Fields<ScalePopupEffect>& f);
    ScalePopupEffect() : ScaleStepper(false, 1.1f) {}
    void Pop() { ScaleUp(); }
    void ScaleUp() override;
    void ScaleDown() override;
    Callback<> scaleUpFinished, popFinished;

private:
    void ScaleAnimationEnded() override;
    bool isScalingUp = false;
};

// Up and down for ever; stands still with the match.
class LoopScaleEffect final : public ScaleStepper {
public:
    static void Describe(Fields<LoopScaleEffect>& f) { f.Base<ScaleStepper>(); }
    LoopScaleEffect() : ScaleStepper(true) {}
    void ScaleUp() override;
    void ScaleDown() override;

private:
    void ScaleAnimationEnded() override;
    bool scalingup = false;
};

class ShiverEffect final : public Component {
public:
    static void Describe(Fields<ShiverEffect>& f);
    void OnStart() override;
    void OnFrame() override;
    void StartShiver();
    void StopShiver();

    static inline float zRotationOffset = 0.3f, rotationTime = 0.1f;   // degrees, seconds
    Ref<Object> silhouette;

private:
    bool shiver = false;
    float currentTime = 0, rotationDuration = 0, intialZRotation = 0, endZRotation = 0;
};

class TranslateEffect final : public Component {
public:
    static constexpr float MOVEMENT_TIME = 0.5f, MOVEMENT_SPEED = 1.5f;
    void OnFrame() override;
    void MoveToPosition(Vec3 position);
    void PutAt(Vec3 position);   // at once, also on its way

private:
    Vec3 destinationPos{0}, originPos{0};
    float currentTime = 0;
    bool moving = false;
};

// Bobs up and down on its canvas, as arrows do.
class UIMoveOnSin final : public Component {
public:
    static void Describe(Fields<UIMoveOnSin>& f);
    void OnEnable() override;
    void OnFrame() override;
    float speed = 20;   // canvas units each way

private:
    Ref<Rect> rt;
    float accumTime = 0, posy = 0;
};

// Turns like a wheel as it is moved sideways on its canvas.
class RollEffect final : public Component {
public:
    static void Describe(Fields<RollEffect>&) {}
    void OnLateFrame() override;

private:
    float rolledTo = 0;
};

class MoveBetweenPoints final : public Component {
public:
    static void Describe(Fields<MoveBetweenPoints>& f);
    void OnFrame() override;
    void Move(Vec3 from, Vec3 to);
    void Stop();

    bool loop = false;
    float movementDuration = 1;
    Vec3 localPosOffset{0};

private:
    void Place(Vec3 worldPosition);
    bool moving = false;
    Vec3 initialPos{0}, finalPos{0};
    float currentTime = 0;
};

class ClockAnim final : public Component {
public:
    static void Describe(Fields<ClockAnim>& f);
    void OnStart() override;
    void OnFrame() override;

    enum class State { Waiting, Rotating };
    Ref<Object> needle1, needle2;
    float needle1Waiting = 1, needle1RotatingTime = 0.5f, needle2Speed = 10;

private:
    State state = State::Waiting;
    float accumTime = 0, startAngle = 0;
};

// Clouds over the pitch; the four lists go together.
class CloudMover final : public SceneSingleton<CloudMover> {
public:
    static void Describe(Fields<CloudMover>& f);
    void OnStart() override;
    void OnFrame() override;
    void Show() { SetVisible(true); }
    void Hide() { SetVisible(false); }

    std::vector<Ref<Object>> clouds;
    std::vector<Vec3> startPoint, endPoint;
    std::vector<float> movSpeed;

private:
    void SetVisible(bool on);
    std::vector<float> accumTimes;
    bool visible = false;
};

class TreadmillAnim final : public Component {
public:
    static void Describe(Fields<TreadmillAnim>& f);
    void OnFrame() override;
    void StartAnim() { animating = true; }
    void StopAnim() { animating = false; }

    Ref<MeshRenderer> bandMeshRnd;
    std::vector<Ref<Object>> wheels;
    float speedBand = 1, speedWheel = 1000;

private:
    float accumTime = 0;
    bool animating = false;
};

class AnimatorHelper {
public:
    static void ResetParameters(Animator& animator);   // to their first values, triggers too
};

}   // namespace korvanta
