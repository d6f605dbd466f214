#include "game/app/tutorials/pitch_lessons.h"

#include "engine/base/seam.h"
#include "game/app/tutorials/tutorial_step.h"

namespace korvanta {

std::shared_ptr<ITutorialStep> MakePitchLesson(TutorialType) {
    SEAM("the lessons of the pitch");
    return nullptr;
}

}   // namespace korvanta
