/*
 * Declares the passing lesson, whose only permission depends on how many passes have arrived.
 */
#pragma once
#include "game/app/tutorials/tutorial_drill.h"

namespace korvanta {

// The second lesson: three passes between two players.
class TutorialPasses final : public TutorialDrill {
public:
    static constexpr int TOTAL_NUM_OF_PASSES = 3;
    TutorialPasses() : TutorialDrill("Tutorial/TutorialStep2") {}

    void Prepare() override;
    void Destroy() override;
    void Start() override;
    void OnBallChangeOwner() override;
    void OnDialogEnd(const std::string& dialogId) override;
    void OnTimeOut() override;
    // With 0, 1 or 2 arrivals a pass is allowed; at 3 it is refused, which covers the closing
    // dialog.
    bool AllowPass() const override { return currentPassIndex < TOTAL_NUM_OF_PASSES; }

private:
    Ref<PlayerLogic> lastPlayerWithTheBall;
    int currentPassIndex = 0;   // that have arrived
    bool started = false;
};

}   // namespace korvanta
