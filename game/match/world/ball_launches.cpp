/*
 * Starts the ball's flight. Plain shots, passes and bounces note what kind of kick it is and share
 * Launch, while ShootToGoal and MagneticPass set the ball up themselves. Velocity and spin go into
 * ballInfo after the mode switch and before PerformBallPrediction, which flies on from what stands
 * there. MagneticPass stores the way between two players and predicts nothing.
 */
#include "engine/physics/physics.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/layer.h"
#include "game/data/catalog/game_constants.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_action_manager.h"
#include "game/match/world/ball.h"

// How the ball leaves a player.
namespace korvanta {

namespace {
constexpr float kSecondsAhead = 3;
}

void Ball::FaceAlong(Vec3 velocity) {
    // A ball without speed has no direction to turn to, so it keeps its facing.
    if (velocity != Vec3(0)) Owner().LookAt(Position() + velocity);
}

void Ball::ShootToGoal(PlayerLogic& shooter, Vec3 velocity, Vec3 targetPos, float, float magnusSpeedNormalized, bool) {
    shootingToGoal = true;
    shootingToGoalTeamSide = shooter.GetTeamSide();
    SwitchToMovementMode(BallMovementMode::Free);
    playerShooter = shooter;
    ballInfo.velocity = velocity;
    ballInfo.magnusN = magnusSpeedNormalized;
    ballInfo.startPos = Position();
    ballInfo.totalLen = glm::distance(Position(), targetPos);
    FaceAlong(velocity);
    ActivateFX(BallFX::BlueFire);
    PerformBallPrediction(nullptr, kSecondsAhead);
}

void Ball::Launch(PlayerLogic* shooter, Vec3 velocity, bool shouldDrawTrail) {
    drawTrail = shouldDrawTrail;
    SwitchToMovementMode(BallMovementMode::Free);
    // Null keeps the shooter already stored, which is why BounceWithVelocity empties playerShooter
    // before it calls this.
    if (shooter) playerShooter = shooter;
    // Without this the spin of an earlier ShootToGoal would stay in ballInfo and count for the new
    // flight.
    ballInfo.magnusN = 0;
    ballInfo.velocity = velocity;
    FaceAlong(velocity);
    PerformBallPrediction(nullptr, kSecondsAhead);
}

void Ball::ShootWithVelocity(PlayerLogic& shooter, Vec3 velocity, bool shouldDrawTrail) {
    shootIsPass = false;
    Launch(&shooter, velocity, shouldDrawTrail);
}

void Ball::PassWithVelocity(PlayerLogic& passer, Vec3 velocity, bool shouldDrawTrail) {
    if (const Team* team = passer.GetTeam(); team && team->GetTeamActionManager())
        team->GetTeamActionManager()->AddPoints(GameConstants::actionPointsPerPass);
    sourcePassPlayer = passer;
    shootIsPass = true;
    passTeam = passer.GetTeamSide();
    Launch(&passer, velocity, shouldDrawTrail);
}

void Ball::BounceWithVelocity(PlayerLogic*, Vec3 velocity, bool shouldDrawTrail) {
    shootIsPass = false;
    playerShooter = nullptr;
    ActivateFX(BallFX::BlueHit);
    Launch(nullptr, velocity, shouldDrawTrail);
}

void Ball::MagneticPass(PlayerLogic& from, PlayerLogic& to, float spd, float highest) {
    maxPosY = highest;
    SwitchToMovementMode(BallMovementMode::MagneticPass);
    passTeam = from.GetTeamSide();
    const Vec3 way = to.Position() - from.Position();
    // Measured from player to player, not from where the ball is now.
    passDistance = glm::length(way);
    passSpeed = spd;
    sourcePassPlayer = from;
    targetPassPlayer = to;
    ballInfo.velocity = Normalized(way) * spd;
    ballInfo.magnusN = 0;
    prevPosValue = 0;
}

// Flies ahead and tells where and when the ball will come to a goal.
void Ball::PerformBallPrediction(PlayerLogic*, float secsToFuture) {
    constexpr float kStep = 0.05f;
    const float steps = secsToFuture / kStep;
    BallInfo now = ballInfo;
    for (int i = 0; static_cast<float>(i) < steps; ++i) {
        const BallInfo next = UpdateBallInfoFree(now, kStep);
        const Vec3 way = next.Position() - now.Position();
        Hit hit;
        // Sweeps the whole way of the step instead of testing its end, so a fast ball cannot jump
        // over the trigger: at 30 m/s one step is 1.5 m.
        if (Physics::SweepSphere(now.Position(), GetScaledRadius(), Normalized(way), glm::length(way), Layer::GoalAndSurroundsTrigger,
                                 hit)) {
            if (drawPredictionLine && ballGoalMarker) {
                ballGoalMarker->SetPosition(hit.point);
                ballGoalMarker->SetActive(true);
            }
            // Team1's goal stands at +z, so a hit at z = -30 belongs to Team2.
            const TeamSide side = hit.point.z < 0 ? TeamSide::Team2 : TeamSide::Team1;
            // The time is that of the step's start: a hit in step 10 gives 0.5 s, though the
            // contact may come up to 0.05 s later.
            Post(
                EvnShootToGoal{
                    .collisionPointWithGoal = hit.point, .collisionPointWithGoalTeamSide = side, .ballETA = static_cast<float>(i) * kStep},
                this);
        }
        now = next;
    }
}

}   // namespace korvanta
