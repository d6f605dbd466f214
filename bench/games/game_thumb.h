#pragma once
#include <map>
#include <optional>

#include "engine/base/maths.h"
#include "game/modes/kick_balls_parts.h"

namespace korvanta {

// The skill is that of somebody who has played a few rounds.
class GameThumb {
public:
    static constexpr float kReaction = 0.25f;      // seconds from seeing a ball to having decided on it
    static constexpr float kSwipeError = 0.055f;   // seconds, of two swipes in three
    static constexpr float kPressError = 0.045f;   // of two presses in three
    static constexpr float kLook = 0.6f;           // seconds before it aims at a new target
    static constexpr float kAstray = 0.04f;        // share of swipes that go to a wrong side
    void Frame();

private:
    void WatchBalls();
    void Aim();
    void Touch(bool down, Vec2 at);
    static float Error(float size);

    struct Plan {
        Direction direction = Direction::None;
        double time = 0;
    };
    std::map<const MiniGameBall*, Plan> plans;
    int swipeFrames = 0;
    Vec2 swipe{0}, place{0};
    bool isDown = false;
    double rests = 0;
    std::optional<double> press, release;
    float markerBefore = 0;
};

}   // namespace korvanta
