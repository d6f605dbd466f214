#pragma once
#include "game/core/singleton.h"
#include "game/core/timers.h"

namespace korvanta {

// The presentation before a match: two cameras travel along both line-ups.
class MatchIntroScene final : public SceneSingleton<MatchIntroScene> {
public:
    static void Describe(Fields<MatchIntroScene>& f);
    void OnStart() override;
    void OnFrame() override;

    void StartMatchIntro();
    void CancelIntro() { currentState = IntroState::NONE; }
    void DisableCameras();
    bool IsActive() const { return currentState != IntroState::NONE; }

    Ref<Object> cameraFromLeft, cameraFromRight;
    Ref<Object> TeamAFirstPlayer, TeamBFirstPlayer;      // of the side that kicks off, and of the other
    float playersADistance = -2, playersBDistance = 2;   // along the pitch, from one to the next
    float panningTime = 10, waitTime = 1, panningDelta = 12;

private:
    enum class IntroState { NONE, WAITING_TO_START, WAITING_TO_FINISH, PANNING };
    void Pan() const;

    IntroState currentState = IntroState::NONE;
    CounterTimer timer;
    float cameraFromLeftStartZ = 0, cameraFromRightStartZ = 0;
};

}   // namespace korvanta
