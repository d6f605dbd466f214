/*
 * Animates an object's scale by speed and acceleration instead of a fixed duration.
 * OnStartTransition picks the direction and Begin sets up the motion; each OnUpdate then takes one
 * step through Move, and PopIn or PopOut judges from the remaining distance whether the aim was
 * passed. Both finish through StopTransition, which comes back to OnStopTransition for the exact
 * final scale and state.
 */
#include "game/ui/flow/norl_ui_pop_front_transition.h"

#include "engine/scene/object.h"
#include "engine/scene/value_types.h"

namespace korvanta {

constexpr int kFramesAtRest = 5;

static float SquaredLength(Vec3 v) { return glm::dot(v, v); }
static Vec3 Normalized(Vec3 v) {
    const float length = glm::length(v);
    // A vector too short to give a direction becomes zero and is not divided by almost nothing.
    return length > 1e-5f ? v / length : Vec3(0);
}

void NorlUIPopFrontTransition::Describe(Fields<NorlUIPopFrontTransition>& f) {
    f.Base<NorlUITransition>();
    f("StartScale", &NorlUIPopFrontTransition::StartScale);
    f("EndScale", &NorlUIPopFrontTransition::EndScale);
    f("MaxScaleSpeed", &NorlUIPopFrontTransition::MaxScaleSpeed);
    f("MaxAcceleration", &NorlUIPopFrontTransition::MaxAcceleration);
    f("BounceFactor", &NorlUIPopFrontTransition::BounceFactor);
}

void NorlUIPopFrontTransition::Apply() { Owner().SetLocalScale(scale); }

void NorlUIPopFrontTransition::OnResetTransition() {
    // Whatever was under way counts as hidden after a reset.
    if (CurrentState != States::Show) CurrentState = States::Hide;
    scale = CurrentState == States::Show ? EndScale : StartScale;
    Apply();
}

void NorlUIPopFrontTransition::OnStartTransition() {
    const bool goes = CurrentState == States::Intro || CurrentState == States::Show || CurrentState == States::WaitingOutro;
    // An intro broken off midway shrinks from EndScale, not from the scale it had reached, because
    // Begin sets the scale anew.
    if (goes) Begin(States::Outro, EndScale, StartScale);
    else Begin(States::Intro, StartScale, EndScale);
}

void NorlUIPopFrontTransition::Begin(States state, Vec3 from, Vec3 to) {
    CurrentState = state;
    scale = from;
    difference = lastDifference = to - from;
    direction = Normalized(difference);
    // It starts at top speed, so the acceleration only shows after a bounce has turned it round.
    speed = direction * MaxScaleSpeed;
    samePositionFrames = 0;
    Apply();
}

void NorlUIPopFrontTransition::OnStopTransition() {
    const bool comes = CurrentState == States::Intro || CurrentState == States::WaitingIntro;
    const bool goes = CurrentState == States::Outro || CurrentState == States::WaitingOutro;
    // In Show or Hide neither line applies, and both state and scale stay as they are.
    if (comes) scale = EndScale, CurrentState = States::Show;
    if (goes) scale = StartScale, CurrentState = States::Hide;
    samePositionFrames = 0;
    Apply();
}

void NorlUIPopFrontTransition::OnUpdate(float) {
    if (CurrentState == States::Intro) PopIn();
    else if (CurrentState == States::Outro) PopOut();
}

void NorlUIPopFrontTransition::Move(Vec3 target) {
    speed += direction * MaxAcceleration * deltaTime;
    if (SquaredLength(speed) > MaxScaleSpeed * MaxScaleSpeed) speed = Normalized(speed) * MaxScaleSpeed;
    scale += speed * deltaTime;
    difference = target - scale;
}

void NorlUIPopFrontTransition::PopIn() {
    Move(EndScale);
    // False while it swings back after a bounce. The distance grows then too, but that is no
    // arrival.
    const bool movesOn = SquaredLength(Normalized(speed) - direction) < 1e-10f;
    // If it passes the aim by less than the distance it had left, that is noticed a frame later,
    // when the distance grows.
    if (SquaredLength(difference) >= SquaredLength(lastDifference) && movesOn) {   // past its aim
        scale = EndScale;
        // Arriving at a speed of 15 with a factor of 0.2, it turns back at 3.
        speed *= -BounceFactor;
        difference = Vec3(0);
    }
    lastDifference = difference;
    Apply();
    // Once a bounce is so weak that one frame's acceleration turns it round again, the scale is
    // put on its aim frame after frame. Five such frames in a row end the intro.
    samePositionFrames = SquaredLength(difference) <= 0 ? samePositionFrames + 1 : 0;
    if (samePositionFrames >= kFramesAtRest) StopTransition();
}

void NorlUIPopFrontTransition::PopOut() {
    Move(StartScale);
    // Without a way to go it would never pass its aim.
    if (SquaredLength(difference) > SquaredLength(lastDifference) || direction == Vec3(0)) return StopTransition();
    lastDifference = difference;
    Apply();
}

}   // namespace korvanta
