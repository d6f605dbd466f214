#pragma once
#include <array>

#include "engine/base/maths.h"
#include "game/core/engine.h"
#include "game/match/vocabulary.h"

namespace korvanta {

class PlayerLogic;

// Plays Team1 as a beginner would: runs at the goal, shoots when near, passes when stopped, presses when defending. It
// touches the screen and knows nothing but what is to be seen there.
class Thumb {
public:
    explicit Thumb(InputType way) : way(way) {}
    void Frame();
    void Rest();              // both thumbs leave the screen
    void RunTo(Vec3 place);   // with whom he steers

private:
    enum Finger { Steering, Acting };
    bool MayAct() const { return rest <= 0; }
    void Attack(const PlayerLogic& me);
    void Defend(const PlayerLogic& me);
    void Steer(Vec3 towards, const PlayerLogic& me);
    void Press(const char* button, float seconds);
    void Swipe(Vec3 towards, const PlayerLogic& me, float pixels);
    void Touch(Finger finger, bool down, Vec2 at);
    void Lift(Finger finger);

    const InputType way;
    std::array<bool, 2> isDown{};
    std::array<Vec2, 2> places{};
    float holding = 0;   // seconds until the acting thumb lets go
    float rest = 0;      // nobody presses faster
    float aiming = 0;    // seconds at a team-mate
    Vec2 swipe{0};       // each frame, while one goes on
    int swipeFrames = 0;
};

}   // namespace korvanta
