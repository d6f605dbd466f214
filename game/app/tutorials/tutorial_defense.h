#pragma once
#include "game/app/tutorials/tutorial_drill.h"

namespace korvanta {

// The fourth lesson: taking the ball from an opponent before he scores.
class TutorialDefense final : public TutorialDrill {
public:
    TutorialDefense() : TutorialDrill("Tutorial/TutorialStep4") {}

    void Prepare() override;
    void Destroy() override;
    void Start() override;
    void OnGoal() override;
    void OnBallChangeOwner() override;
    void OnDialogEnd(const std::string& dialogId) override;
    void OnTimeOut() override;
    void Update() override;
    bool AllowMove() const override { return true; }
    bool AllowPass() const override { return true; }

    bool GoalScored() const { return goalScored; }

private:
    bool goalScored = false;   // by the opponent
    bool hasChanged = false;   // the player
};

}   // namespace korvanta
