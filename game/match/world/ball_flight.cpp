#include "engine/base/clock.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/match/flow/match_manager.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/world/ball.h"
#include "game/match/world/ball_trail.h"
#include "game/match/world/field.h"

// One step of the ball: where it lies, what its last way met, where it goes on.
namespace korvanta {

static constexpr float kRollsOut = 5;   // metres a second, at which whoever shot may have it again

void Ball::UpdateLogic() {
    UpdateFieldLocation();
    CheckCollisions();
    switch (movementMode) {
        case BallMovementMode::Stopped: break;
        case BallMovementMode::Free: MoveFree(Clock::Delta()); return;
        case BallMovementMode::AttachedToPlayer: MoveWithOwner(); return;
        case BallMovementMode::MagneticPass: MoveGuided(Clock::Delta()); break;
    }
    if (Ask(&MatchManager::GetMatchStateType) == MatchStateType::Playing && CheckPlayerCollision()) StopTrail();
}

void Ball::UpdateFieldLocation() {
    const Vec3 place = Position();
    if (place.z != 0) fieldPosition = Pitch().GetHalfOrArea(place);
}

void Ball::MoveFree(float dt) {
    ballInfo = UpdateBallInfoFree(ballInfo, dt);
    const bool playing = Ask(&MatchManager::GetMatchStateType) == MatchStateType::Playing;
    if (CheckGoalCollision() || (playing && CheckPlayerCollision())) StopTrail();
    if (ballInfo.grounded && glm::length(ballInfo.velocity) < kRollsOut) playerShooter = nullptr;
    UpdateFromBallInfo();
    ReportGoal();
}

// A keeper on his line may swing it behind; and nobody carries it in through a post.
bool Ball::MayCarryIn() const {
    if (!playerOwner) return true;
    const Vec3 place = playerOwner->Position();
    const bool isAtHome = place.z * playerOwner->GetTeam()->GetDirectionToGoal().z < 0;
    return !(playerOwner->IsGoalKeeper() && isAtHome) && std::abs(place.x) <= Pitch().GetGoalWidth() / 2;
}

void Ball::MoveWithOwner() {
    if (playerOwner) {
        DeactivateFX();
        if (const Object* bone = playerOwner->BallProxyT()) Owner().SetPosition(bone->Position());
    }
    ballInfo.SetPosition(Position());
    if (TutorialManager::IsAnyActive() || !MayCarryIn()) return;
    // Once he stands in the goal it is in, even if at his foot it hangs beyond the net.
    if (playerOwner && std::abs(Position().z) > Pitch().GetLength() / 2 + GetScaledRadius()) {
        const FieldLocation place = Pitch().GetPlayerFieldLocation(playerOwner->Position());
        if (place >= FieldLocation::GoalForTeam1) fieldPosition = place;
    }
    ReportGoal();
}

void Ball::MoveGuided(float dt) {
    constexpr float kSlowest = 10;
    passSpeed = std::max(kSlowest, passSpeed - Pitch().grassFriction * dt);
    prevPosValue += passSpeed * dt;
    if (!sourcePassPlayer || !targetPassPlayer) {   // sent off or replaced meanwhile
        SwitchToMovementMode(BallMovementMode::Free);
        return;
    }
    const float covered = passDistance > 0 ? prevPosValue / passDistance : 2;
    const Object* foot = targetPassPlayer->BallProxyT();
    Vec3 place = Lerp(sourcePassPlayer->Position(), foot ? foot->Position() : targetPassPlayer->Position(), covered);
    // Up and down again: a short pass cannot rise as high.
    if (maxPosY > 0) place.y = std::max(place.y, std::min(maxPosY, passDistance / 4) * std::sin(covered * kPi));
    ballInfo.SetPosition(place);
    ballInfo.eulerAngles = {glm::length(Vec2(ballInfo.velocity.x, ballInfo.velocity.z)) * dt * 200, 0, 0};
    if (covered > 1) {
        SetPlayerOwner(targetPassPlayer.Get(), true);
        SwitchToMovementMode(BallMovementMode::AttachedToPlayer);
    }
    UpdateFromBallInfo();
}

void Ball::UpdateFromBallInfo() {
    const float dt = Clock::Delta();
    if (dt > 0) speed = glm::distance(ballInfo.Position(), Position()) / dt;
    if (trail) trail->speed = speed * 0.25f;
    Owner().SetPosition(ballInfo.Position());
    Owner().SetRotation(Owner().Rotation() * FromEuler(ballInfo.eulerAngles));
}

void Ball::ReportGoal() {
    if (goalNotified || !MatchManager::IsReady()) return;
    MatchManager& match = *MatchManager::Instance();
    const MatchStateType state = match.GetMatchStateType();
    if (state != MatchStateType::Playing && state != MatchStateType::Penalty) return;
    if (fieldPosition != FieldLocation::GoalForTeam1 && fieldPosition != FieldLocation::GoalForTeam2) return;

    goalNotified = true;
    SetPlayerOwner(nullptr, true);
    const TeamSide scoringSide = fieldPosition == FieldLocation::GoalForTeam1 ? TeamSide::Team1 : TeamSide::Team2;
    if (state == MatchStateType::Penalty) match.SetPenaltyGoalForTeam(scoringSide, lastPlayerOwner.Get());
    else match.SetGoalForTeam(scoringSide, lastPlayerOwner.Get());
}

float Ball::GetMagnusForce(float magnusNormalized) {
    const float force = Lerp(MinMagnusForce, MaxMagnusForce, std::abs(magnusNormalized));
    return magnusNormalized < 0 ? force : -force;
}

BallInfo Ball::UpdateBallInfoFree(BallInfo info, float dt) const {
    Vec3& velocity = info.velocity;
    velocity.y += Gravity * dt;

    // Grass slows a rolling ball by the step, whatever its length.
    float turn = 100;
    if (velocity.y > 0) {
        info.grounded = false;
    } else if (info.grounded) {
        const float slowing = Pitch().grassFriction * 1.05f;
        velocity.x *= slowing;
        velocity.z *= slowing;
        turn = 200;
    }
    info.eulerAngles = {glm::length(Vec2(velocity.x, velocity.z)) * dt * turn, 0, 0};

    // Spin shifts the ball along x, the more of its way it has flown; it never becomes part of the speed.
    Vec3 place = info.Position() + velocity * dt;
    if (std::abs(info.magnusN) >= 0.001f && info.totalLen > 0)
        place.x -= GetMagnusForce(info.magnusN) * (glm::distance(info.startPos, info.Position()) / info.totalLen) * dt;

    const float floor = GetScaledRadius();
    if (place.y > floor) {
        info.grounded = false;
    } else {
        if (info.grounded) {
            velocity.y = 0;
        } else {
            const float rebound = velocity.y * bounciness;
            velocity = {0.75f * velocity.x, rebound < -0.001f ? -rebound : 0, 0.75f * velocity.z};
        }
        place.y = floor;
        info.grounded = true;
    }
    info.SetPosition(place);
    return info;
}

}   // namespace korvanta
