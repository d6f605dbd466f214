#pragma once
#include "game/match/world/goal.h"

namespace korvanta {

class PlayerLogic;
class PlayerProps;

// Rolls the outcome of every contest by the skills of the two who fight it.
class MatchActionSolver {
public:
    static float GetPrecisionMalusByDistanceToGoal(float distanceToGoal);   // 0 to 0.75
    static bool CanStealBall(const PlayerLogic& playerStealer, const PlayerLogic& targetPlayer);
    static bool CanTacklePlayer(const PlayerLogic& playerStealer, const PlayerLogic& targetPlayer);
    static bool GetTackleFoul(const PlayerProps& tackler);
    static bool GoalKeeperCanCatchOrBounce(const PlayerProps& goalKeeper, const PlayerProps& shooter, float shootForceNorm,
                                           float shootSkillBonus);
    static bool GoalKeeperCatchBall(const PlayerProps& goalKeeper);   // holds it, or only stops it
    static bool PenaltyShooterMissShoot(const PlayerProps& shooter);
    static bool GoalKeeperCanCatchOrBouncePenalty(const PlayerProps& goalKeeper, const PlayerProps& shooter, GoalCol col, GoalRow row,
                                                  float force);
};

}   // namespace korvanta
