#pragma once
#include "game/core/singleton.h"

namespace korvanta {

// The timed events: which ones run, and what the player has reached in the one he has opened.
class EventChallengeManager final : public SceneSingleton<EventChallengeManager> {
public:
    void LoadEvents();   // after each login
};

}   // namespace korvanta
