/*
 * Answers for a free kick through its fouled player, which must be set: neither function checks
 * the Ref.
 */
#include "game/core/events/match_events.h"

#include "game/match/players/player_logic.h"

namespace korvanta {

TeamSide EvnFreeKick::GetTeamSide() const { return playerTarget->GetTeamSide(); }
Vec3 EvnFreeKick::GetFreekickPoint() const { return playerTarget->Position(); }

}   // namespace korvanta
