/*
 * Counts the opponents near a player, estimates his time to the ball and times his decisions. Init
 * must come first, since CalculateMetrics measures the player given there. The getters in the
 * header return what its last run found.
 */
#include "game/match/players/player_ia_behaviour.h"

#include "engine/base/clock.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/player_props.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"

namespace korvanta {

void PlayerIABehaviour::Init(PlayerLogic& ofPlayer) {
    player = ofPlayer;
    currentDecision = IABehaviourType::None;
    ResetMoveDecisionTime();
}

void PlayerIABehaviour::ResetMoveDecisionTime() { lastMoveDecision.reset(); }

void PlayerIABehaviour::TakeDecision(IABehaviourType decisionType) {
    lastMoveDecision = Clock::RealNow();
    currentDecision = decisionType;
}

bool PlayerIABehaviour::IsTimeToMoveDecision() const {
    // The two seconds run at the speed of the match: at scale 2 the real interval is 1 s. At scale
    // 0 it stays 2 s, which avoids dividing by zero.
    const double interval = Clock::Scale() > 0 ? MoveDecisionTime / static_cast<double>(Clock::Scale()) : MoveDecisionTime;
    return !lastMoveDecision || Clock::RealNow() - *lastMoveDecision > interval;
}

void PlayerIABehaviour::CalculateMetrics() {
    numOfOppPlayersThatAreClose = 0;
    // Asked for each time, so that nobody measures players who have been replaced.
    const Team* opponents = Ask(&TeamManager::GetTeam, player->GetOpposingTeamSide());
    if (opponents)
        for (const auto& other : opponents->GetPlayers())
            if (other && glm::distance(other->Position(), player->Position()) < MinDistanceToBeAlone) ++numOfOppPlayersThatAreClose;
    // Assumes a straight run; his props must exist.
    timeToReachBall = glm::distance(player->Position(), Ball::Instance()->Position()) / player->GetProps().GetSpeed();
}

}   // namespace korvanta
