#include "game/match/flow/match_manager.h"

#include "engine/base/clock.h"
#include "engine/base/seam.h"
#include "engine/scene/value_types.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/players/player_logic.h"
#include "game/match/world/ball.h"

namespace korvanta {

void MatchManager::Describe(Fields<MatchManager>& f) { f("currentStateType", &MatchManager::currentStateType); }

void MatchManager::OnFrame() {
    if (Ball::IsReady()) Ball::Instance()->UpdateRecorder(Clock::Delta());
}

void MatchManager::OnFixedStep() {
    if (Ball::IsReady()) Ball::Instance()->UpdateLogic();
}

void MatchManager::SetShootToGoal(PlayerLogic&, const Shot&) { SEAM("rolls precision and save, and launches the ball"); }

void MatchManager::SetPenaltyForTeam(FoulSentence foulSentence, PlayerLogic* shooter, PlayerLogic* sourcePlayer) {
    if (shooter) Post(EvnPenalty(foulSentence, shooter, sourcePlayer), this);
}

void MatchManager::SetGoalForTeam(TeamSide ts, PlayerLogic* scorer) {
    SEAM("counts the goal and begins its celebration");
    Post(EvnGoal(ts, scorer), this);
}

void MatchManager::SetPenaltyGoalForTeam(TeamSide ts, PlayerLogic* scorer) {
    SEAM("counts the penalty and begins its celebration");
    Post(EvnPenaltyGoal(ts, scorer), this);
}

}   // namespace korvanta
