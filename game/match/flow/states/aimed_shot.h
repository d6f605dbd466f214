#pragma once
#include "engine/base/clock.h"
#include "engine/graph/blackboard.h"
#include "game/match/flow/match_manager.h"
#include "game/match/players/player_logic.h"

namespace korvanta {

// From where a penalty's movement carries the shooter to his ball, when he shoots towards -z.
inline constexpr Vec3 kPenaltyRunUp{2.4f, 0, 2.1f};

// The finger that presses begins a shot, and the same one ends it: others may rest where they like.
void NotePress(Blackboard& board);
bool IsPressOver(const Blackboard& board);

// What the meters show of it
void ShowShotStopped();
void ShowShotReleased();

// Grows while the button is held. A pause drops it, since nobody could say afterwards when the button was let go: the aim
// stays, and the next press charges anew.
class ShotCharge {
public:
    void Begin();
    void BeginAgain(Blackboard& board);             // at any press: it counts when the charge was dropped
    bool Grow(const Blackboard& board, float by);   // each frame; true when it is time to kick
    bool IsHeld() const { return isHeld; }

    float power = 0;

private:
    bool isHeld = false;
};

// The human shoots in two steps: a press stops the aim and charges, its release kicks. `State` knows the Shooter(), and
// how to Kick(power).
template <class State> class AimingState : public State {
public:
    void OnActionShootDown() override {
        ShowShotStopped();
        NotePress(this->Board());
        this->EndAction();
    }
};

template <class State> class ChargingState : public State {
public:
    void OnExecute() override {
        this->Register();
        charge.Begin();
        if (!this->Shooter() || this->Shooter()->Does(PlayerActionType::PenaltyKick)) this->EndAction();
    }
    void OnUpdate() override {
        if (charge.Grow(this->Board(), Clock::Delta())) OnActionShootUp();
    }
    void OnActionShootDown() override { charge.BeginAgain(this->Board()); }
    void OnActionShootUp() override {
        if (!charge.IsHeld()) return;
        ShowShotReleased();
        this->Kick(charge.power);
        this->EndAction();
    }

private:
    ShotCharge charge;
};

}   // namespace korvanta
