#include "game/core/events/match_events.h"

#include "game/match/players/player_logic.h"

namespace korvanta {

TeamSide EvnFreeKick::GetTeamSide() const { return playerTarget->GetTeamSide(); }
Vec3 EvnFreeKick::GetFreekickPoint() const { return playerTarget->Position(); }

EvnPenalty::EvnPenalty(FoulSentence foulSentence, Ref<PlayerLogic> playerTarget, Ref<PlayerLogic> playerSource)
    : GameEvent(NAME),
      teamSide(playerTarget->GetTeamSide()),
      foulSentence(foulSentence),
      sourcePlayer(playerSource),
      shooter(playerTarget) {}

}   // namespace korvanta
