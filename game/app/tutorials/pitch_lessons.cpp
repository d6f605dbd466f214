/*
 * Makes the lesson object for a pitch tutorial type, and holds the last of these lessons itself.
 * That one teaches nothing: Prepare clears away the tutorial's controls, and Start closes the
 * tutorial and loads the final match.
 */
#include "game/app/tutorials/pitch_lessons.h"

#include "engine/base/clock.h"
#include "game/app/scene_loader.h"
#include "game/app/tutorials/tutorial_defense.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/app/tutorials/tutorial_movement.h"
#include "game/app/tutorials/tutorial_passes.h"
#include "game/app/tutorials/tutorial_shoots.h"
#include "game/app/tutorials/tutorial_ui.h"

namespace korvanta {

namespace {

// The last lesson is a match of its own.
class TutorialGoToMatch final : public ITutorialStep {
public:
    void Prepare() override {
        // The time scale is global and outlasts a lesson, so it is set to normal here.
        Clock::SetScale(1);
        Tell(&TutorialUI::ToggleRetryButton, false);
        Tell(&TutorialUI::ToggleSkipButton, false);
    }
    void Start() override {
        // The tutorial is closed before the scene changes. The line after it uses no member, so it
        // does not depend on the manager still holding this lesson.
        TutorialManager::Instance()->UninitTutorial();
        SceneLoader::Instance().LoadMatchScene(MatchModeType::TutorialFinalMatch);
    }
};

}   // namespace

std::shared_ptr<ITutorialStep> MakePitchLesson(TutorialType type) {
    switch (type) {
        case TutorialType::MOVEMENT: return std::make_shared<TutorialMovement>();
        case TutorialType::PASS: return std::make_shared<TutorialPasses>();
        case TutorialType::SHOOT: return std::make_shared<TutorialShoots>();
        case TutorialType::DEFENSE: return std::make_shared<TutorialDefense>();
        case TutorialType::GOTO_MATCH: return std::make_shared<TutorialGoToMatch>();
        default: return nullptr;
    }
}

}   // namespace korvanta
