#include "game/match/flow/match_manager.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/seam.h"
#include "engine/scene/value_types.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/random_table.h"
#include "game/match/players/match_action_solver.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/player_props.h"
#include "game/match/players/special_actions_master_list.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/ball_predict.h"

namespace korvanta {

void MatchManager::Describe(Fields<MatchManager>& f) { f("currentStateType", &MatchManager::currentStateType); }

void MatchManager::OnFrame() {
    if (Ball::IsReady()) Ball::Instance()->UpdateRecorder(Clock::Delta());
}

void MatchManager::OnFixedStep() {
    if (Ball::IsReady()) Ball::Instance()->UpdateLogic();
}

namespace {

constexpr float kKeeperReach = 11;   // metres a second, along his line

// Where the shot really goes: far and hard shots stray.
Vec3 RollPrecision(const PlayerProps& shooter, const Shot& shot, float bonus) {
    const float malus = MatchActionSolver::GetPrecisionMalusByDistanceToGoal(glm::distance(shot.goalPos, Ball::Instance()->Position()));
    const float softShot = 0.175f - 0.25f * shot.aim.forceNorm, precision = shooter.GetShootPrecision();
    const float total = Clamp01(bonus + softShot + precision - malus);
    Log::Info("Player shoot prec: {0} malus per distance: {1} precBonusLowForce: {2} precBonusSpecialAct: {3} Total: {4}", precision, malus,
              softShot, bonus, total);
    if (total > RandomTable::GetRandom()) return shot.goalPos;
    const float off = (1 - total) * 5;
    return shot.goalPos + Vec3(RandomTable::GetRandom() < 0.5f ? off : -off, off, 0);
}

// Into the keeper's hands.
Vec3 AtKeeper(const PlayerLogic& keeper, GoalCol col, GoalRow row) {
    const Vec3 at = keeper.Position();
    const float side = keeper.GetTeamSide() == TeamSide::Team1 ? 1.0f : -1.0f;
    const float aside = col == GoalCol::Left ? 2.25f : col == GoalCol::Right ? -2.25f : 0;
    return {at.x + side * aside, row == GoalRow::Top ? 2.25f : row == GoalRow::Middle ? 0.67f : 0.25f, at.z};
}

}   // namespace

bool MatchManager::WillBeGoal(const PlayerLogic& shooter, const PlayerLogic* keeper, const Shot& shot, Vec3 target, GoalCol col,
                              GoalRow row) const {
    if (!keeper) return true;
    const float needed = std::abs(target.x - keeper->Position().x) / std::max(shot.eta, 0.001f);
    if (needed > kKeeperReach) {
        Log::Info("ShootOnGoal. Ball too far from GK. WillBeGoal: {0} (maxSpd: {1} reqSpd: {2})", true, kKeeperReach, needed);
        return true;
    }
    switch (currentStateType) {
        case MatchStateType::Playing:
        case MatchStateType::FreeKick:
            return !MatchActionSolver::GoalKeeperCanCatchOrBounce(keeper->GetProps(), shooter.GetProps(), shot.aim.forceNorm,
                                                                  shot.specialAction ? shot.specialAction->shootSkillBonus : 0);
        case MatchStateType::Penalty:
            return !MatchActionSolver::GoalKeeperCanCatchOrBouncePenalty(keeper->GetProps(), shooter.GetProps(), col, row,
                                                                         shot.aim.forceNorm);
        default: return true;
    }
}

void MatchManager::SetShootToGoal(PlayerLogic& shooter, const Shot& shot) {
    const bool isExact = currentStateType == MatchStateType::Penalty || currentStateType == MatchStateType::KickToTargets;
    PlayerLogic* keeper = TeamManager::Instance()->GetGoalKeeperOfTeam(shooter.GetOpposingTeamSide());
    Vec3 target =
        isExact ? shot.goalPos : RollPrecision(shooter.GetProps(), shot, shot.specialAction ? shot.specialAction->precisionBonus : 0);
    GoalCol col{};
    GoalRow row{};
    GoalInfo::ClassifyGoalPoint(target, col, row);
    const bool isOnTarget = col != GoalCol::FarLeft && col != GoalCol::FarRight && row != GoalRow::OverTop;
    const bool willBeGoal = isOnTarget && WillBeGoal(shooter, keeper, shot, target, col, row);
    Ball& ball = *Ball::Instance();
    const bool isSaved = isOnTarget && !willBeGoal;
    if (isSaved) target = AtKeeper(*keeper, col, row);
    BallPredictInfo way{.velocity = shot.velocity, .time = shot.eta}, better;
    const float force = shooter.GetProps().GetShootForce(shot.aim.forceNorm);
    if (BallPredict::PredictShootVelocity(ball.Position(), target, force, shot.aim.magnusSpeedNorm, 5, better)) way = better;
    ball.ShootToGoal(shooter, way.velocity, target, way.time, shot.aim.magnusSpeedNorm, true);
    if (isSaved) ball.MarkGoalAsNotified();   // it does not count on its way to his hands
    if (!keeper) return;
    const auto reacts = currentStateType;
    if (reacts == MatchStateType::Playing || reacts == MatchStateType::FreeKick || reacts == MatchStateType::Penalty)
        keeper->StartAction_Reaction({.willBeGoal = willBeGoal, .col = col, .row = row, .eta = way.time}, true);
}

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
