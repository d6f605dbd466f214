#pragma once
#include "game/core/singleton.h"

namespace korvanta {

// The sign that falls over the main menu on the first visits.
class IntroSignManager final : public SceneSingleton<IntroSignManager> {
public:
    bool GetShowIntroSign();   // on this visit
    bool IsActive() const { return isActive; }

private:
    bool isActive = false;   // its sequence runs
};

}   // namespace korvanta
