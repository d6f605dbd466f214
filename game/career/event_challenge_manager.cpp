/*
 * Gives LoadEvents its body, which is a single SEAM statement.
 */
#include "game/career/event_challenge_manager.h"

#include "engine/base/seam.h"

namespace korvanta {

void EventChallengeManager::LoadEvents() { SEAM("finds the events that run now or soon"); }

}   // namespace korvanta
