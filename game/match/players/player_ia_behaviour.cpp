#include "game/match/players/player_ia_behaviour.h"

#include "engine/base/seam.h"
#include "game/match/players/player_logic.h"

namespace korvanta {

void PlayerIABehaviour::Init(PlayerLogic& ofPlayer) {
    player = ofPlayer;
    SEAM("measures opponents and the way to the ball");
}

void PlayerIABehaviour::ResetMoveDecisionTime() { lastMoveDecision = 0; }

}   // namespace korvanta
