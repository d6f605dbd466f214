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
void ShowShotCharged(float power);
void ShowShotReleased();

// The human shoots in two steps: a press stops the aim and charges, its release kicks. `State` knows the Shooter(), and
// how to Kick(power).
template <class State> class AimingState : public State {
public:
    void OnActionShootDown() override {
        ShowShotStopped();
        NotePress(this->Board());
        this->EndAction();
    }
    // The press came before its time.
    void OnActionShootUp() override {
        ShowShotReleased();
        this->Kick(0.1f);
        this->EndAction();
    }
};

template <class State> class ChargingState : public State {
public:
    void OnExecute() override {
        this->Register();
        power = 0;
        if (!this->Shooter() || this->Shooter()->Does(PlayerActionType::PenaltyKick)) this->EndAction();
    }
    void OnUpdate() override {
        power += Clock::Delta();
        ShowShotCharged(power);
        if (power >= 1 || IsPressOver(this->Board())) OnActionShootUp();
    }
    void OnActionShootUp() override {
        ShowShotReleased();
        this->Kick(power);
        this->EndAction();
    }

private:
    float power = 0;
};

}   // namespace korvanta
