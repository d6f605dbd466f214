#pragma once
#include "engine/base/maths.h"
#include "game/core/engine.h"

namespace korvanta {

struct BallPredictInfo {
    Vec3 startPosition{0};
    Vec3 endPosition{0};   // after `time`, without the drift of a spin
    Vec3 velocity{0};
    float time = 0;   // of the flight that the height is aimed for
};

class BallPredict {
public:
    // How to launch the ball so that it comes to posEnd: `force` is its speed over the ground. A target too far for
    // maxTime is not reached: the ball comes down then. False, and all zero, when there is no way.
    static bool PredictShootVelocity(Vec3 posStart, Vec3 posEnd, float force, float magnusN, float maxTime, BallPredictInfo& predictInfo);
};

}   // namespace korvanta
