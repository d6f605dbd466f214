#pragma once
#include <memory>

#include "game/app/vocabulary.h"
#include "game/core/engine.h"

namespace korvanta {

class ITutorialStep;

// A new lesson of the pitch; null for those of the menus.
std::shared_ptr<ITutorialStep> MakePitchLesson(TutorialType type);

}   // namespace korvanta
