#pragma once
#include <string>

#include "engine/scene/component.h"
#include "game/tools/scripts/hand.h"

namespace korvanta {

// Somebody who presses anything, anywhere, as long as a match lasts, and calls for all that may interrupt one. Reports
// as errors what may not happen: a match that stands still, goes on elsewhere after a pause, or ends twice.
class RandomHands final : public Component {
public:
    static void Describe(Fields<RandomHands>&) {}
    static constexpr auto frameOrder = FrameOrder::Hud;   // after the match's own
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void Act();
    void PressKey();
    void Interrupt();
    void Leave();   // the window, or to the pause screen
    void Watch();
    void OnPauseEnter() { pausedFrames = 0; }
    void OnPauseExit();
    void OnTimeOver() { ++ends; }

    std::string state;           // of the match
    float since = 0, rest = 0;   // seconds in this state of moving time; until the next deed
    Hand hand;
    int ends = 0;
    std::size_t players = 0;   // of both sides
    std::string atPause;       // how all stood, as soon as the frame in which it began was over
    int pausedFrames = 0;
};

}   // namespace korvanta
