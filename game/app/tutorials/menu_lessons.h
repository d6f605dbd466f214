#pragma once
#include <memory>

#include "game/app/vocabulary.h"
#include "game/core/engine.h"

namespace korvanta {

class ITutorialStep;

// A new lesson of the menus; null for those of the pitch.
std::shared_ptr<ITutorialStep> MakeMenuLesson(TutorialType type);

}   // namespace korvanta
