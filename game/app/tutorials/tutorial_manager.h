#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/enum_array.h"
#include "game/app/tutorials/tutorial_step.h"
#include "game/app/vocabulary.h"
#include "game/core/singleton.h"

namespace korvanta {

struct EvnDialogEnded;
struct EvnNewDialogText;

// Runs the game's first lessons: on the pitch, then in the menus. The rest of the game asks it what the lesson allows,
// and tells it what the player has done.
class TutorialManager final : public SceneSingleton<TutorialManager> {
public:
    static constexpr float TimeOutLength = 10;   // seconds of play without progress until the coach insists

    void OnFrame() override;

    // Setting up and clearing away
    void InitTutorial();      // the lessons of the pitch
    void InitUITutorials();   // those of the menus; then prepare and start the first
    void UninitTutorial();
    void UninitUITutorial();
    void UnInitCurrentTutorial();

    // Leading through
    void PrepareTutorial(TutorialType newType);
    void StartTutorial();
    void StartDialog(const std::string& dialogId, float delay);   // all lessons speak through this: the wait begins anew
    void NextTutorial();
    void StartTutorialFinalMatch();
    void SkipStep();
    void SkipToMatch();
    void StopAllActions();
    void OnUIAction();   // the player has done something on a screen that a lesson may wait for
    void SetState(TutorialManagerStates newState);
    void ResetTimer();

    // Questions
    TutorialManagerStates GetState() const { return tutorialManagerState; }
    bool IsActive() const { return tutorialManagerState != TutorialManagerStates::STOPPED; }
    TutorialType GetTutorialType() const { return currentTutorialType; }
    std::shared_ptr<ITutorialStep> GetCurrentStep() const;   // null between lessons
    template <class Step> std::shared_ptr<Step> CurrentStepAs() const { return std::dynamic_pointer_cast<Step>(GetCurrentStep()); }
    bool AllowsGoal() const { return currentTutorialType == TutorialType::SHOOT || currentTutorialType == TutorialType::DEFENSE; }
    bool AllowMove() const;
    bool AllowPass() const;
    bool AllowShoot() const;

    // For those who ask in scenes without one.
    static bool IsAnyActive() { return IsReady() && Instance()->IsActive(); }
    static bool Teaches(TutorialType type) { return IsAnyActive() && Instance()->GetTutorialType() == type; }

    bool loadTutorialFinalMatch = false;   // the next lesson is the last

protected:
    void Initialize() override;

private:
    template <void (ITutorialStep::*what)()> void Forward();
    template <class E, auto method> void Hear(bool on);
    void HearMatch(bool on);
    void HearMenus(bool on);
    void MakeSteps(std::shared_ptr<ITutorialStep> (*make)(TutorialType));
    template <class... Wanted, class... Given> void Teach(void (ITutorialStep::*what)(Wanted...), const Given&... given);
    void ClearAway();
    void LoseWay(std::string_view why);
    void WatchMenus();
    void OnDialogStarted();
    void OnDialogEnded(const EvnDialogEnded& event);
    void OnNewDialogText(const EvnNewDialogText& event);

    EnumArray<std::shared_ptr<ITutorialStep>, TutorialType::TOTAL_AMOUNT> tutorialSteps;   // by TutorialType
    TutorialType currentTutorialType = TutorialType::NONE;
    TutorialManagerStates tutorialManagerState = TutorialManagerStates::STOPPED;
    float accumTime = 0;
    bool timeOut = false;
};

}   // namespace korvanta
