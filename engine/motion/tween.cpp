/*
 * Runs timed movements from one shared list. StartTween appends an entry, RunTweens advances the
 * entries by the clock and passes eased shares to their step callbacks, and finished, stopped or
 * ownerless ones are erased after the pass. StopTween only marks an entry, so callbacks may call
 * it while the list is being walked.
 */
#include "engine/motion/tween.h"

#include <deque>

#include "engine/base/clock.h"
#include "engine/scene/world.h"

namespace engine {

// Steeper than a parabola the way back overshoots by a tenth.
static float Back(float t) { return t * t * (2.70158f * t - 1.70158f); }

static float Bounce(float t) {
    // kRate is kPart squared, so the first fall reaches exactly 1 at t = 1 / 2.75.
    constexpr float kRate = 7.5625f, kPart = 2.75f;
    if (t < 1 / kPart) return kRate * t * t;
    // Each hop is half as long as the one before, and a quarter as high.
    const float middle = (t < 2 / kPart ? 1.5f : t < 2.5f / kPart ? 2.25f : 2.625f) / kPart;
    const float top = t < 2 / kPart ? 0.75f : t < 2.5f / kPart ? 0.9375f : 0.984375f;
    return kRate * (t - middle) * (t - middle) + top;
}

// The second half is the first one turned around: with a square, t = 0.75 gives 1 - 0.25 / 2 =
// 0.875.
static float Both(float t, float (*in)(float)) { return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2; }

float Apply(Ease ease, float t) {
    const auto square = [](float x) { return x * x; };
    const auto cube = [](float x) { return x * x * x; };
    switch (ease) {
        case Ease::Linear: return t;
        case Ease::InQuad: return square(t);
        case Ease::OutQuad: return 1 - square(1 - t);
        case Ease::InOutQuad: return Both(t, square);
        case Ease::InCubic: return cube(t);
        case Ease::OutCubic: return 1 - cube(1 - t);
        case Ease::InOutCubic: return Both(t, cube);
        case Ease::InBack: return Back(t);
        case Ease::OutBack: return 1 - Back(1 - t);
        // The end is set by hand because the formula would stop at about 1.0005.
        case Ease::OutElastic: return t <= 0 ? 0 : t >= 1 ? 1 : 1 + std::exp2(-10 * t) * std::sin((t * 10 - 0.75f) * 2 * kPi / 3);
        case Ease::OutBounce: return Bounce(t);
        case Ease::InSine: return 1 - std::cos(t * kPi / 2);
        case Ease::OutSine: return std::sin(t * kPi / 2);
        case Ease::InOutSine: return (1 - std::cos(t * kPi)) / 2;
    }
    return t;
}

namespace {

struct Tween {
    int id;
    Ref<Component> owner;
    float seconds, clock;   // the clock is below 0 until the first call
    Ease ease;
    std::function<void(float)> step;
    Callback<> done;
    bool unscaledTime, isOver = false;
};

// Stays in place while new ones are added, so that a step may start others.
std::deque<Tween>& Tweens() {
    static std::deque<Tween> tweens;
    return tweens;
}

void Advance(Tween& tween) {
    const float delta = tween.unscaledTime ? Clock::UnscaledDelta() : Clock::Delta();
    // The first call shows the start, whatever the frame's delta. A tween of 0 seconds arrives on
    // that call, before the division by seconds could matter.
    tween.clock = tween.clock < 0 ? 0 : tween.clock + delta;
    // Sums of frames end when they should.
    const bool arrives = tween.clock >= tween.seconds - 1e-4f;
    World::Guard(*tween.owner, "a tween", [&] { tween.step(arrives ? 1 : Apply(tween.ease, tween.clock / tween.seconds)); });
    // The step itself may have stopped this tween, and then done is not called. It may also have
    // ended the owner, hence the second look at it below.
    if (!arrives || tween.isOver) return;
    tween.isOver = true;
    if (tween.owner) World::Guard(*tween.owner, "the end of a tween", tween.done);
}

}   // namespace

int StartTween(Component& owner, float seconds, Ease ease, std::function<void(float)> step, Callback<> done, bool unscaledTime) {
    static int lastId = 0;
    Tweens().push_back({++lastId, owner, seconds, -1, ease, std::move(step), std::move(done), unscaledTime});
    return lastId;
}

void StopTween(int id) {
    for (Tween& tween : Tweens())
        if (tween.id == id) tween.isOver = true;
}

void RunTweens() {
    auto& tweens = Tweens();
    // By index and with the size read anew, since adding to a deque invalidates iterators; a tween
    // started by a callback gets its first call in this same pass.
    for (std::size_t i = 0; i < tweens.size(); ++i) {
        if (tweens[i].isOver || !tweens[i].owner) tweens[i].isOver = true;
        else Advance(tweens[i]);
    }
    std::erase_if(tweens, [](const Tween& tween) { return tween.isOver; });
}

}   // namespace engine
