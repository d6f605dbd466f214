#include "game/app/tutorials/tutorial_manager.h"

#include "engine/base/seam.h"

namespace korvanta {

void TutorialManager::PrepareTutorial(TutorialType newType) {
    currentTutorialType = newType;
    SEAM("sets the lesson up");
}

void TutorialManager::OnUIAction() {
    if (IsActive()) SEAM("tells the lesson of a screen action it may wait for");
}

}   // namespace korvanta
