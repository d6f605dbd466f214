#pragma once
#include "engine/base/event.h"
#include "engine/base/maths.h"
#include "game/core/singleton.h"

// Ease something over real time, however fast the match runs.
namespace korvanta {

using InterpolationFinished = Callback<>;

// Glides one object from a place to another.
class PosAndRotInterpolator final : public SceneSingleton<PosAndRotInterpolator> {
public:
    enum class State { Idle = 0, Wait = 1, Running = 2 };

    void OnFrame() override;
    // A run under way ends at once, at its end and without its callback. With lookAt the object faces that all the time.
    void Init(Object& t, float time, Vec3 startPos, Vec3 endPos, Quat startQ, Quat endQ, float initialDelay, Object* lookAt,
              InterpolationFinished cb);
    void Init(Object& t, float time, Vec3 startPos, Vec3 endPos, Vec3 startRot, Vec3 endRot, float initialDelay, Object* lookAt,
              InterpolationFinished cb) {
        Init(t, time, startPos, endPos, FromEuler(startRot), FromEuler(endRot), initialDelay, lookAt, std::move(cb));
    }
    bool IsFinished() const { return state == State::Idle; }
    void UpdateEndPos(Vec3 newEndPos) { endPos = newEndPos; }

private:
    void Place(Vec3 position, Quat rotation);

    Vec3 startPos{0}, endPos{0};
    Quat startQ = kNoRotation, endQ = kNoRotation;
    float accumTime = 0;   // seconds while it waits, then the share of the way
    Ref<Object> objT, lookAtT;
    float initialDelay = 0, interpTime = 0;
    InterpolationFinished cb;
    State state = State::Idle;
};

// Slows the match down and brings it back.
class TimeInterpolator final : public SceneSingleton<TimeInterpolator> {
public:
    static constexpr float DefaultSpeed = 2;
    enum class State { Normal = 0, WaitingToSloMo = 1, ToSloMo = 2, WaitingToNormal = 3, ToNormal = 4, SloMo = 5 };

    void OnFrame() override;
    void SetTargetTime(float newTargetTimeScale, float newSpeed, float delay);   // speed: share of the way a second
    void BackToNormal(float newSpeed, float delay);
    State GetState() const { return state; }

private:
    void Begin(float newSpeed, float delay, State waiting, State easing);
    float accumTime = 0, targetTimeScale = 1, speed = DefaultSpeed, initialDelay = 0;
    State state = State::Normal;
};

}   // namespace korvanta
