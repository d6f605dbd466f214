#include "game/app/tutorials/menu_lessons.h"

#include "engine/base/seam.h"
#include "game/app/tutorials/tutorial_step.h"

namespace korvanta {

std::shared_ptr<ITutorialStep> MakeMenuLesson(TutorialType) {
    SEAM("the lessons of the menus");
    return nullptr;
}

}   // namespace korvanta
