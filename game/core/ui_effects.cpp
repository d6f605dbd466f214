/*
 * Animates menu objects by stepping small state machines once a frame. As a rule a start call
 * notes where the motion begins and ends and sets a flag or state; OnFrame returns early without
 * it, otherwise adds the frame's time, writes the scale, place or angle, and at the end of the
 * duration stops, turns round or starts over. The scale effects share ScaleStepper for this and
 * choose what follows in ScaleAnimationEnded. UIMoveOnSin, RollEffect and ClockAnim have no start
 * call and simply run.
 */
#include "game/core/ui_effects.h"

#include <cmath>

#include "engine/base/clock.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/rect.h"
#include "engine/motion/animator.h"
#include "engine/render/renderers.h"
#include "engine/scene/value_types.h"
#include "game/core/math_utils.h"

namespace korvanta {

static void SetScale(Object& object, float scale) { object.SetLocalScale(Vec3(scale)); }

// --- Pulse ---

void Pulse::Describe(Fields<Pulse>& f) {
    f("scaleTo", &Pulse::scaleTo);
    f("scaleUpDuration", &Pulse::scaleUpDuration).Range(0.01, 60);
    f("scaleDownDuration", &Pulse::scaleDownDuration).Range(0.01, 60);
    f("loop", &Pulse::loop);
    f("startOnAwake", &Pulse::startOnAwake);
    f.Operation("StartPulse", &Pulse::StartPulse);
}

void Pulse::OnCreate() {
    if (startOnAwake) StartPulse();
    // StartPulse only sets state and time, so the scale read here is still the object's own. One
    // axis stands for all three, as SetScale writes them alike.
    initialScale = Owner().LocalScale().x;
}

void Pulse::EndPulse() {
    Enter(PulseState::NONE);
    SetScale(Owner(), 1);
}

void Pulse::OnFrame() {
    if (pulseState == PulseState::NONE) return;
    currentTime += Clock::UnscaledDelta();
    if (pulseState == PulseState::PULSE_UP) {
        const bool ends = currentTime >= scaleUpDuration;
        // The easings are given the change and the start, not the target: from 1 to 1.3 that is
        // 0.3 and 1. The last frame writes the exact end instead, as the time may lie past the
        // duration.
        SetScale(Owner(), ends ? scaleTo : MathUtils::EaseOutBounce(currentTime, scaleTo - initialScale, initialScale, scaleUpDuration));
        if (ends) Enter(PulseState::PULSE_DOWN);
    } else {
        const bool ends = currentTime >= scaleDownDuration;
        SetScale(Owner(), ends ? initialScale : MathUtils::LinearTween(currentTime, initialScale - scaleTo, scaleTo, scaleDownDuration));
        if (ends) Enter(loop ? PulseState::PULSE_UP : PulseState::NONE);
    }
}

// --- scale effects ---

void ScaleStepper::Describe(Fields<ScaleStepper>& f) {
    f("scaleModifier", &ScaleStepper::scaleModifier).Range(0, 100);
    // These point at virtual methods, so a derived effect's own ScaleUp or ScaleDown runs.
    f.Operation("ScaleUp", &ScaleStepper::ScaleUp);
    f.Operation("ScaleDown", &ScaleStepper::ScaleDown);
}

void ScaleStepper::OnFrame() {
    if (!mustScale) return;
    currentTime += scaledTime ? Clock::Delta() : Clock::UnscaledDelta();
    currentScale = Lerp(scaleFrom, scaleTo, currentTime / SCALE_TIME);
    SetScale(Owner(), currentScale);
    if (currentTime < SCALE_TIME) return;
    // Cleared before the call, since an override may begin the next step there, and clearing it
    // afterwards would cancel that step.
    mustScale = false;
    ScaleAnimationEnded();
}

void ScalePopupEffect::Describe(Fields<ScalePopupEffect>& f) {
    f.Base<ScaleStepper>();
    f.Operation("Pop", &ScalePopupEffect::Pop);
}

void ScalePopupEffect::ScaleUp() {
    isScalingUp = true;
    ScaleStepper::ScaleUp();
}

void ScalePopupEffect::ScaleDown() {
    isScalingUp = false;
    ScaleStepper::ScaleDown();
}

// Runs at the end of either half, and isScalingUp tells which. With the modifier at 1.1 the scale
// goes to 1.43, then back to 1.1. A Pop during the shrink turns it round from the scale at hand,
// so popFinished comes once for both.
void ScalePopupEffect::ScaleAnimationEnded() {
    if (!isScalingUp) {
        popFinished();
        return;
    }
    scaleUpFinished();
    ScaleDown();
}

void LoopScaleEffect::ScaleUp() {
    scalingup = true;
    ScaleStepper::ScaleUp();
}

void LoopScaleEffect::ScaleDown() {
    scalingup = false;
    ScaleStepper::ScaleDown();
}

void LoopScaleEffect::ScaleAnimationEnded() {
    // Each end begins the other half, so it does not stop by itself; the first ScaleUp or
    // ScaleDown must come from outside.
    if (scalingup) ScaleDown();
    else ScaleUp();
}

// --- ShiverEffect ---

void ShiverEffect::Describe(Fields<ShiverEffect>& f) { f("silhouette", &ShiverEffect::silhouette); }

void ShiverEffect::OnStart() {
    // StartShiver may have come before OnStart, and its silhouette must then stay on.
    if (!shiver) SetActive(silhouette, false);
}

void ShiverEffect::StartShiver() {
    shiver = true;
    currentTime = 0;
    intialZRotation = 0;
    endZRotation = zRotationOffset;
    // The first swing covers half the way, 0 to 0.3, so it gets half the time, 0.05 s; later ones
    // cross from 0.3 to -0.3 in 0.1 s.
    rotationDuration = rotationTime * 0.5f;
    SetActive(silhouette, true);
}

void ShiverEffect::StopShiver() {
    shiver = false;
    Owner().SetRotation(kNoRotation);
    SetActive(silhouette, false);
}

void ShiverEffect::OnFrame() {
    if (!shiver) return;
    currentTime += Clock::UnscaledDelta();
    const float z = MathUtils::EaseOutElastic(currentTime, endZRotation - intialZRotation, intialZRotation, rotationDuration);
    Owner().SetLocalEuler({0, 0, z});
    if (currentTime < rotationDuration) return;
    intialZRotation = std::exchange(endZRotation, -endZRotation);
    currentTime = 0;
    rotationDuration = rotationTime;
}

// --- moves ---

void TranslateEffect::MoveToPosition(Vec3 position) {
    originPos = Owner().Position();
    destinationPos = position;
    moving = true;
    currentTime = 0;
}

void TranslateEffect::PutAt(Vec3 position) {
    // Otherwise the next frame would pull the object back onto its path.
    moving = false;
    Owner().SetPosition(position);
}

void TranslateEffect::OnFrame() {
    if (!moving) return;
    // Time runs at 1.5 times its pace here, so the 0.5 of MOVEMENT_TIME is over in a third of a
    // second.
    currentTime += Clock::UnscaledDelta() * MOVEMENT_SPEED;
    Owner().SetPosition(Lerp(originPos, destinationPos, currentTime / MOVEMENT_TIME));
    moving = currentTime < MOVEMENT_TIME;
}

void UIMoveOnSin::Describe(Fields<UIMoveOnSin>& f) { f("speed", &UIMoveOnSin::speed); }

void UIMoveOnSin::OnEnable() {
    rt = Owner().Get<Rect>();
    // The height at this moment becomes the middle of the bobbing, so the object must be in place
    // before it is enabled.
    if (rt) posy = rt->AnchoredPosition().y;
}

void UIMoveOnSin::OnFrame() {
    accumTime += Clock::Delta() * 10;
    if (rt) rt->SetAnchoredPosition({rt->AnchoredPosition().x, posy + std::sin(accumTime) * speed});
}

void RollEffect::OnLateFrame() {
    const Rect& rect = *Owner().Get<Rect>();
    const float at = Canvas::Above(Owner()) ? Canvas::Above(Owner())->Owner().ToLocal(Owner().Position()).x : 0;
    if (at == std::exchange(rolledTo, at)) return;
    // Distance over radius is the angle in radians: 50 units along with a width of 100 is 1
    // radian, so -57.3 degrees. As it comes from the place and not from steps, no error adds up.
    Owner().SetLocalEuler({0, 0, -glm::degrees(at / (rect.Size().x / 2))});
}

void MoveBetweenPoints::Describe(Fields<MoveBetweenPoints>& f) {
    f("loop", &MoveBetweenPoints::loop);
    f("movementDuration", &MoveBetweenPoints::movementDuration).Range(0.01, 600);
    f("localPosOffset", &MoveBetweenPoints::localPosOffset);
}

void MoveBetweenPoints::Place(Vec3 worldPosition) {
    Owner().SetPosition(worldPosition);
    // The offset counts in the parent's space. The world position has to be set anew before it, or
    // the offset would add up frame by frame.
    Owner().SetLocalPosition(Owner().LocalPosition() + localPosOffset);
}

void MoveBetweenPoints::Move(Vec3 from, Vec3 to) {
    initialPos = from, finalPos = to;
    currentTime = 0;
    moving = true;
    // Placed before it is switched on, so that it does not show at its old place first.
    Place(from);
    Owner().SetActive(true);
}

void MoveBetweenPoints::Stop() {
    moving = false;
    Owner().SetActive(false);
}

void MoveBetweenPoints::OnFrame() {
    if (!moving) return;
    currentTime += Clock::UnscaledDelta();
    Place(Lerp(initialPos, finalPos, currentTime / movementDuration));
    if (currentTime < movementDuration) return;
    if (loop) currentTime = 0;
    else Stop();
}

// --- clock, clouds, treadmill ---

void ClockAnim::Describe(Fields<ClockAnim>& f) {
    f("needle1", &ClockAnim::needle1).Required();
    f("needle2", &ClockAnim::needle2).Required();
    f("needle1Waiting", &ClockAnim::needle1Waiting).Range(0.01, 600);
    f("needle1RotatingTime", &ClockAnim::needle1RotatingTime).Range(0.01, 600);
    f("needle2Speed", &ClockAnim::needle2Speed);
}

void ClockAnim::OnStart() { state = State::Waiting, startAngle = 0; }

void ClockAnim::OnFrame() {
    const float frame = Clock::UnscaledDelta();
    needle2->SetLocalRotation(needle2->LocalRotation() * AngleAxis(-frame * needle2Speed, kForward));
    if (state == State::Waiting) {
        // Holds a share of the phase, not seconds, so both phases end past 1: a frame of 0.02 s
        // adds 0.04 to a turn of 0.5 s.
        accumTime += frame / needle1Waiting;
        if (accumTime > 1) state = State::Rotating, accumTime = 0;
        return;
    }
    accumTime += frame / needle1RotatingTime;
    needle1->SetLocalEuler({0, 0, -Lerp(startAngle, startAngle + 90, accumTime)});
    if (accumTime > 1) state = State::Waiting, accumTime = 0, startAngle += 90;
}

void CloudMover::Describe(Fields<CloudMover>& f) {
    f("clouds", &CloudMover::clouds);
    f("startPoint", &CloudMover::startPoint);
    f("endPoint", &CloudMover::endPoint);
    f("movSpeed", &CloudMover::movSpeed);
}

// The shortest list sets the count, since OnFrame uses one index for all four; surplus clouds are
// shown and hidden but do not move.
void CloudMover::OnStart() { accumTimes.assign(std::min({clouds.size(), startPoint.size(), endPoint.size(), movSpeed.size()}), 0.0f); }

void CloudMover::OnFrame() {
    if (!visible) return;
    for (std::size_t i = 0; i < accumTimes.size(); ++i) {
        // Speeds are crossings a second, so 0.1 takes a cloud over in 10 s.
        accumTimes[i] += Clock::Delta() * movSpeed[i];
        clouds[i]->SetPosition(Lerp(startPoint[i], endPoint[i], accumTimes[i]));
        if (accumTimes[i] >= 1) accumTimes[i] = 0;
    }
}

void CloudMover::SetVisible(bool on) {
    visible = on;
    for (const auto& cloud : clouds) cloud->SetActive(on);
}

void TreadmillAnim::Describe(Fields<TreadmillAnim>& f) {
    f("bandMeshRnd", &TreadmillAnim::bandMeshRnd).Required();
    f("wheels", &TreadmillAnim::wheels);
    f("speedBand", &TreadmillAnim::speedBand);
    f("speedWheel", &TreadmillAnim::speedWheel);
}

void TreadmillAnim::OnFrame() {
    if (!animating) return;
    // Kept while stopped, so StartAnim goes on without a jump in band or wheels.
    accumTime += Clock::Delta();
    bandMeshRnd->OwnMaterial().textureOffset = {accumTime * speedBand, 1};
    for (const auto& wheel : wheels) wheel->SetLocalEuler({-accumTime * speedWheel, 0, 0});
}

void AnimatorHelper::ResetParameters(Animator& animator) {
    for (const auto& parameter : animator.Parameters()) {
        // One number holds the first value whatever the kind: cut to a whole one for an int, true
        // for a bool unless 0. A trigger takes no value and is only cleared.
        switch (parameter.kind) {
            case ParameterKind::Float: animator.SetFloat(parameter.name, parameter.initial); break;
            case ParameterKind::Int: animator.SetInt(parameter.name, static_cast<int>(parameter.initial)); break;
            case ParameterKind::Bool: animator.SetBool(parameter.name, parameter.initial != 0); break;
            case ParameterKind::Trigger: animator.ResetTrigger(parameter.name); break;
        }
    }
}

}   // namespace korvanta
