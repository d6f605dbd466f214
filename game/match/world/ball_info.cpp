/*
 * Moves the ball's state on: the first SetPosition of a frame saves the old place, and later ones
 * in that frame leave the saved one alone.
 */
#include "game/match/world/ball_info.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/text.h"

namespace korvanta {

void BallInfo::SetPosition(Vec3 value) {
    if (frameNumPositionUpdate != Clock::Frame()) {
        prevPosition = position;
        frameNumPositionUpdate = Clock::Frame();
    }
    position = value;
}

void BallInfo::Clear() {
    // Makes the next SetPosition save prevPosition again, even within the same frame.
    frameNumPositionUpdate = -1;
    velocity = eulerAngles = Vec3(0);
    grounded = false;
    magnusN = 0;
}

void BallInfo::Log() const {
    const auto text = [](Vec3 v) { return Format("({0}, {1}, {2})", v.x, v.y, v.z); };
    engine::Log::Info("pos: {0} velocity: {1} angle: {2} grounded: {3}", text(position), text(velocity), text(eulerAngles), grounded);
}

}   // namespace korvanta
