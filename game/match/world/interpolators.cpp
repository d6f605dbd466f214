/*
 * Ease values over unscaled frame time, so that a changed clock scale, which TimeInterpolator
 * itself sets, does not stretch the easing. Both classes are small state machines: an optional
 * wait, then a run in which accumTime grows from 0 to 1 as the share of the way.
 * PosAndRotInterpolator places its object each running frame and calls back at the end;
 * TimeInterpolator writes the clock's scale and then rests.
 */
#include "game/match/world/interpolators.h"

#include "engine/base/clock.h"

namespace korvanta {

// --- PosAndRotInterpolator ---

void PosAndRotInterpolator::Place(Vec3 position, Quat rotation) {
    if (!objT) return;
    objT->SetPosition(position);
    // The position has to be set first, since the direction to lookAtT depends on where the object
    // stands.
    if (lookAtT) objT->LookAt(lookAtT->Position());
    else objT->SetRotation(rotation);
}

void PosAndRotInterpolator::Init(Object& t, float time, Vec3 newStartPos, Vec3 newEndPos, Quat newStartQ, Quat newEndQ, float delay,
                                 Object* lookAt, InterpolationFinished newCb) {
    // Has to come before the members are overwritten, as it still needs the old object and its old
    // end.
    if (state != State::Idle) Place(endPos, endQ);
    interpTime = time;
    objT = t;
    lookAtT = lookAt;
    startPos = newStartPos;
    endPos = newEndPos;
    startQ = newStartQ;
    endQ = newEndQ;
    cb = std::move(newCb);
    initialDelay = delay;
    accumTime = 0;
    Place(startPos, startQ);
    state = delay > 0 ? State::Wait : State::Running;
}

void PosAndRotInterpolator::OnFrame() {
    if (state == State::Wait) {
        accumTime += Clock::UnscaledDelta();
        // Time beyond the delay is dropped: the run starts at share 0 and first moves on the next
        // frame.
        if (accumTime < initialDelay) return;
        state = State::Running;
        accumTime = 0;
    } else if (state == State::Running) {
        // With interpTime 2, a frame of 0.02 seconds adds 0.01. A time of 0 or less finishes in
        // this frame.
        accumTime = interpTime > 0 ? accumTime + Clock::UnscaledDelta() / interpTime : 1;
        Place(Lerp(startPos, endPos, accumTime), Slerp(startQ, endQ, Clamp01(accumTime)));
        if (accumTime < 1) return;
        // Idle must be set before the callback; set afterwards, it would cancel a run that the
        // callback had just begun.
        state = State::Idle;
        const InterpolationFinished finished = cb;   // it may begin the next run
        finished();
    }
}

// --- TimeInterpolator ---

void TimeInterpolator::Begin(float newSpeed, float delay, State waiting, State easing) {
    accumTime = 0;
    speed = newSpeed;
    initialDelay = delay;
    state = delay > 0 ? waiting : easing;
}

void TimeInterpolator::SetTargetTime(float newTargetTimeScale, float newSpeed, float delay) {
    targetTimeScale = newTargetTimeScale;
    Begin(newSpeed, delay, State::WaitingToSloMo, State::ToSloMo);
}

void TimeInterpolator::BackToNormal(float newSpeed, float delay) {
    // A repeated call during the way back is ignored, so it can't restart the easing.
    if (state != State::Normal && state != State::ToNormal) Begin(newSpeed, delay, State::WaitingToNormal, State::ToNormal);
}

void TimeInterpolator::OnFrame() {
    switch (state) {
        case State::Normal:
        case State::SloMo: return;
        case State::WaitingToSloMo:
        case State::WaitingToNormal:
            accumTime += Clock::UnscaledDelta();
            if (accumTime < initialDelay) return;
            accumTime = 0;
            state = state == State::WaitingToSloMo ? State::ToSloMo : State::ToNormal;
            return;
        case State::ToSloMo:
            // At speed 2 a frame of 0.02 seconds adds 0.04, so the whole way takes half a second.
            accumTime += Clock::UnscaledDelta() * speed;
            Clock::SetScale(Lerp(1, targetTimeScale, accumTime));
            if (accumTime >= 1) state = State::SloMo;
            return;
        case State::ToNormal:
            accumTime += Clock::UnscaledDelta() * speed;
            Clock::SetScale(Lerp(targetTimeScale, 1, accumTime));
            if (accumTime >= 1) state = State::Normal;
            return;
    }
}

}   // namespace korvanta
