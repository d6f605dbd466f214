#include "game/match/world/ball_predict.h"

#include <algorithm>
#include <cmath>

#include "game/match/world/ball.h"

namespace korvanta {

bool BallPredict::PredictShootVelocity(Vec3 posStart, Vec3 posEnd, float force, float magnusN, float maxTime,
                                       BallPredictInfo& predictInfo) {
    constexpr float kSumStep = 1.0f / 30;
    predictInfo = {};
    if (!(force > 0)) return false;
    const Vec3 way = posEnd - posStart;
    const Vec3 flat(way.x, 0, way.z);
    // A steep way takes longer: the ball is no faster upwards than it is ahead.
    const float flight = flat == Vec3(0) ? 0 : std::max(glm::length(flat), std::abs(way.y)) / force;

    // The spin's push grows with the way already flown.
    const float push = Ball::GetMagnusForce(magnusN);
    float drift = 0;
    for (float t = 0; t < flight; t += kSumStep) drift += push * (t / flight) * kSumStep;

    const float time = std::min(maxTime, flight);
    if (time <= 0) return false;
    const float height = flight <= maxTime ? posEnd.y : 0;
    const float up = (height - posStart.y - 0.5f * Ball::Gravity * time * time) / time;
    predictInfo.time = time;
    predictInfo.startPosition = posStart;
    predictInfo.endPosition = posStart + flat * (time / flight) + Vec3(0, up + 0.5f * Ball::Gravity * time, 0) * time;
    predictInfo.velocity = {(way.x + drift) / flight, up, way.z / flight};
    return true;
}

}   // namespace korvanta
