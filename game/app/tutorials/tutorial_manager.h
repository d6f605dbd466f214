#pragma once
#include "game/app/vocabulary.h"
#include "game/core/singleton.h"

namespace korvanta {

// Runs the game's first lessons. The rest of the game asks it what the lesson allows.
class TutorialManager final : public SceneSingleton<TutorialManager> {
public:
    void SetState(TutorialManagerStates newState) { tutorialManagerState = newState; }
    TutorialManagerStates GetState() const { return tutorialManagerState; }
    bool IsActive() const { return tutorialManagerState != TutorialManagerStates::STOPPED; }
    TutorialType GetTutorialType() const { return currentTutorialType; }
    bool AllowsGoal() const { return currentTutorialType == TutorialType::SHOOT || currentTutorialType == TutorialType::DEFENSE; }
    void PrepareTutorial(TutorialType newType);
    void OnUIAction();   // the player has done something on a screen that a lesson may wait for

    // For those who ask in scenes without one.
    static bool IsAnyActive() { return IsReady() && Instance()->IsActive(); }
    static bool Teaches(TutorialType type) { return IsAnyActive() && Instance()->GetTutorialType() == type; }

private:
    TutorialType currentTutorialType = TutorialType::NONE;
    TutorialManagerStates tutorialManagerState = TutorialManagerStates::STOPPED;
};

}   // namespace korvanta
