#pragma once
#include <cstdint>

#include "engine/base/maths.h"
#include "game/core/engine.h"

namespace korvanta {

// How the ball moves at one moment. A copy of it can be run ahead in time.
class BallInfo {
public:
    BallInfo() = default;
    explicit BallInfo(Vec3 at) : startPos(at), position(at), prevPosition(at) {}

    Vec3 Position() const { return position; }
    void SetPosition(Vec3 value);
    Vec3 PrevPosition() const { return prevPosition; }   // at the end of the frame before, whatever steps run in this one
    void ResetPrevPosition() { prevPosition = position; }
    void Clear();   // the places stay
    void Log() const;

    Vec3 startPos{0};     // of the shot
    float totalLen = 0;   // from there to its target
    Vec3 velocity{0};
    Vec3 eulerAngles{0};   // turned by in the next step, for the eye
    bool grounded = false;
    float magnusN = 0;   // spin, -1 to 1

private:
    Vec3 position{0}, prevPosition{0};
    std::int64_t frameNumPositionUpdate = -1;
};

}   // namespace korvanta
