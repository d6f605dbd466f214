#include "game/match/players/match_action_solver.h"

#include "engine/base/log.h"
#include "engine/base/random.h"
#include "game/core/random_table.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/player_props.h"
#include "game/squad/cards/player_data_props.h"

namespace korvanta {

namespace {

constexpr float DistanceToGoalMinMalus = 13, DistanceToGoalMaxMalus = 33, MaxPrecisionMalus = 0.75f;

// Equal skills leave it to luck; 0.3 more are certain.
float Chance(float skill, float against) { return Clamp01((skill - against) / 0.6f + 0.5f); }

bool WinsDuel(const char* what, const PlayerLogic& attacker, const PlayerLogic& holder) {
    const bool isDribbling = holder.IsDribbling();
    float dribble = holder.GetProps().GetDribblingSkillN();
    if (isDribbling) dribble = Clamp01(dribble * 1.2f);
    const float defense = attacker.GetProps().GetDefenseSkillN();
    const float chance = Chance(defense, dribble), roll = RandomTable::GetRandom();
    Log::Info("{0}. defenseSkill: {1} dribblingSkill: {2} p: {3} chances: {4} won: {5} IsDribbling: {6}", what, defense, dribble, roll,
              chance, roll < chance, isDribbling);
    return roll < chance;
}

}   // namespace

float MatchActionSolver::GetPrecisionMalusByDistanceToGoal(float distanceToGoal) {
    return MaxPrecisionMalus * Clamp01((distanceToGoal - DistanceToGoalMinMalus) / (DistanceToGoalMaxMalus - DistanceToGoalMinMalus));
}

bool MatchActionSolver::CanStealBall(const PlayerLogic& playerStealer, const PlayerLogic& targetPlayer) {
    return WinsDuel("CanStealBall", playerStealer, targetPlayer);
}

bool MatchActionSolver::CanTacklePlayer(const PlayerLogic& playerStealer, const PlayerLogic& targetPlayer) {
    if (targetPlayer.GetPlayerData()->IsInjured()) return true;
    return WinsDuel("CanTacklePlayer", playerStealer, targetPlayer);
}

bool MatchActionSolver::GetTackleFoul(const PlayerProps& tackler) { return RandomTable::GetRandom() >= tackler.GetDefenseSkillN(); }

bool MatchActionSolver::GoalKeeperCanCatchOrBounce(const PlayerProps& goalKeeper, const PlayerProps& shooter, float shootForceNorm,
                                                   float shootSkillBonus) {
    const float shot = Clamp01(shootForceNorm * 0.1f + shooter.GetShootForceN() + shootSkillBonus);
    const float keeper = goalKeeper.GetGoalKeeperSkillNorm();
    const float chance = Chance(keeper, shot), roll = Random::Inclusive();
    Log::Info("GoalKeeperCanCatchOrBounce. shootSkill: {0} gkSkill: {1} p: {2} chances: {3} CatchOrBounce: {4}", shot, keeper, roll, chance,
              roll < chance);
    return roll < chance;
}

bool MatchActionSolver::GoalKeeperCatchBall(const PlayerProps& goalKeeper) {
    return 1 - goalKeeper.GetGoalKeeperCatchBallProb() < RandomTable::GetRandom();
}

bool MatchActionSolver::PenaltyShooterMissShoot(const PlayerProps& shooter) {
    const float missChance = 0.5f - 0.5f * shooter.GetPenaltyShootSkillLevelNorm(), roll = RandomTable::GetRandom();
    Log::Info("prob: {0} missPenaltyProb: {1} Miss: {2}", roll, missChance, roll < missChance);
    return roll < missChance;
}

// The corners are hard to reach, a strong shot too.
static float SectionFactor(GoalCol col, GoalRow row) {
    switch (col) {
        case GoalCol::Left:
        case GoalCol::Right: return row == GoalRow::Top ? 0.8f : row == GoalRow::Middle ? 0.9f : 0.85f;
        case GoalCol::Middle: return row == GoalRow::Top ? 0.95f : 1;
        default: return 1;
    }
}

bool MatchActionSolver::GoalKeeperCanCatchOrBouncePenalty(const PlayerProps& goalKeeper, const PlayerProps& shooter, GoalCol col,
                                                          GoalRow row, float force) {
    const float skill = (goalKeeper.GetGoalKeeperPenaltySkillNorm() - shooter.GetPenaltyShootSkillLevelNorm()) * 0.5f + 0.5f;
    const float forceFactor = force < 0.25f ? 1 : force < 0.5f ? 0.95f : force < 0.6f ? 0.9f : 0.8f;
    return RandomTable::GetRandom() < skill * SectionFactor(col, row) * forceFactor;
}

}   // namespace korvanta
