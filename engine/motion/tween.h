#pragma once
#include "engine/base/event.h"
#include "engine/base/maths.h"
#include "engine/scene/component.h"

namespace engine {

// How a movement gathers and loses speed.
enum class Ease {
    Linear,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    OutBack,
    InBack,
    OutElastic,
    OutBounce,
    InSine,
    OutSine,
    InOutSine
};
float Apply(Ease ease, float t);   // t 0..1

// Calls `step` with the eased share of the way, each frame from now until 1; then `done`. Dropped with its owner.
int StartTween(Component& owner, float seconds, Ease ease, std::function<void(float)> step, Callback<> done = {}, bool unscaledTime = true);
void StopTween(int id);

}   // namespace engine
