#pragma once
#include <optional>

#include "engine/base/maths.h"
#include "game/app/tutorials/tutorial_drill.h"

namespace korvanta {

// The third lesson: up to the goal, and a goal. Who misses shoots again from where he stands.
class TutorialShoots final : public TutorialDrill {
public:
    static constexpr float TIME_AFTER_SHOOT = 2;   // seconds until a shot on goal counts as missed
    enum class State { Move = 0, Shoot = 1 };
    TutorialShoots() : TutorialDrill("Tutorial/TutorialStep3") {}

    void Prepare() override;
    void Destroy() override;
    void Update() override;
    void Start() override;
    void ResetTutorial() override;
    void OnGoal() override;
    void OnBallChangeOwner() override;
    void OnDialogEnd(const std::string& dialogId) override;
    void OnOutOfBounds() override;
    void ShootToGoal() override;
    void OnTimeOut() override;
    bool AllowMove() const override { return state == State::Move; }
    bool AllowShoot() const override { return state == State::Shoot; }

    bool GoalScored() const { return goalScored; }

private:
    void Forget();   // the last shot
    void PlaceKeeper(PlayerLogic& keeper);
    void OnMovementAreaEntered();
    void SetupPlayersForShootStep();

    bool goalScored = false, alreadyShoot = false;
    float currentTime = 0;
    std::optional<Vec3> gkOriginalPosition;
    State state = State::Move;
};

}   // namespace korvanta
