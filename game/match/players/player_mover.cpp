/*
 * Carries its owner over the ground one step a frame. A start call stores how to move, and Head
 * fixes start, direction and distance; UpdateMove then counts that distance down, changes the
 * speed, lets Steer turn it into a velocity and takes the step. Somebody in the way of an evading
 * run causes a short detour, after which Head takes up the real target again. The next step begins
 * at curPos, so whatever else shifts the owner has to shift curPos too.
 */
#include "game/match/players/player_mover.h"

#include "engine/base/clock.h"
#include "engine/motion/animator.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/scene/object.h"
#include "game/core/layer.h"
#include "game/core/math_utils.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/world/ball.h"
#include "game/match/world/field.h"

namespace korvanta {

static constexpr float kGrip = 25;   // metres a second that a way may change within one

static Vec3 OnGround(Vec3 place) { return {place.x, 0, place.z}; }

void PlayerMover::Describe(Fields<PlayerMover>&) {}

PlayerLogic& PlayerMover::Player() {
    if (!player) player = Owner().Get<PlayerLogic>();
    return *player;
}

void PlayerMover::OnFrame() {
    if (state != State::Stopped) UpdateMove(Clock::Delta());
}

void PlayerMover::StartMoveEvade(const Move& move) {
    if (!move.accelerates) movSpeed = maxSpeed;
    evade = true;
    applyFriction = false;
    Begin(move);
}

void PlayerMover::StartMoveNoEvade(const Move& move) {
    // Set ahead of Begin, because Head clamps it to the new top speed. A move that accelerates
    // keeps the speed he already had, within that limit.
    if (!move.accelerates) movSpeed = move.speed;
    evade = false;
    applyFriction = move.applyFriction;
    Begin(move);
}

void PlayerMover::Begin(const Move& move) {
    lookAtTarget = move.looksAhead;
    minDistanceToReachGoal = 0;
    if (move.targetIsBall)
        if (const auto* ball = Ball::Instance()) minDistanceToReachGoal = ball->GetScaledRadius() * ball->Owner().WorldScale().x * 1.25f;
    Head(move.target, move.speed);
}

void PlayerMover::Head(Vec3 target, float speed) {
    startPoint = curPos = OnGround(Owner().Position());
    targetPoint = OnGround(target);
    maxSpeed = speed;
    movSpeed = Clamp(movSpeed, MinMoveSpeed, speed);
    // Unless the ball is the target the minimum is 0, so only the test for exactly 0 catches a run
    // to his own place, before a way without direction is normalized.
    distanceToTarget = glm::distance(curPos, targetPoint);
    // A run to one's own place ends at once.
    if (distanceToTarget < minDistanceToReachGoal || distanceToTarget == 0) {
        state = State::Stopped;
        curPos = targetPoint;
        return;
    }
    state = State::Moving;
    movDir = Normalized(targetPoint - startPoint);
}

void PlayerMover::UpdateTargetPoint(Vec3 newTarget, bool moveEvading) {
    targetPoint = OnGround(newTarget);
    evade = moveEvading;
    // During a detour the new target is only stored; Head aims at it once the detour ends.
    if (state == State::Moving) Reaim();
}

// Curves and others may have led him astray.
void PlayerMover::Reaim() {
    const Vec3 way = targetPoint - OnGround(Owner().Position());
    movDir = Normalized(way);
    distanceToTarget = glm::length(way);
}

void PlayerMover::ChangeMaxSpeed(float speed) {
    maxSpeed = speed;
    movSpeed = Clamp(movSpeed, MinMoveSpeed, speed);
}

void PlayerMover::StopMove() {
    movSpeed = 0;
    // Steer changes this velocity bit by bit, so a leftover would drift into the next evading run.
    velocity = Vec3(0);
    state = State::Stopped;
}

void PlayerMover::GiveWay(Vec3 way) {
    way = WithinNets(way);
    curPos = OnGround(Owner().Position() + way);
    Owner().SetPosition(Owner().Position() + way);
}

// Whoever has run into a goal leaves it by its mouth.
Vec3 PlayerMover::WithinNets(Vec3 way) const {
    constexpr float kBody = 0.3f;
    const Field& field = *Field::Instance();
    const Vec3 place = Owner().Position();
    // With a goal 8 wide, half is 4 and most is 3.7: from x 3.5 a step of 0.5 is cut to 0.2.
    // Whoever is already beyond 3.7 keeps his x as the limit, so he isn't jerked inwards.
    const float half = field.GetGoalWidth() / 2, most = std::max(half - kBody, std::abs(place.x));
    if (std::abs(place.z) > field.GetLength() / 2 && std::abs(place.x) < half) way.x = Clamp(place.x + way.x, -most, most) - place.x;
    if (player && player->IsGoalKeeper() && player->HasBall()) {   // he does not carry it into his own goal
        constexpr float kReach = 0.8f;
        // Multiplying by home makes his own end positive, whichever it is. With home at 1 and a
        // pitch 100 long, last is 49.2, so a step of 0.5 from 49 becomes 0.2.
        const float home = -player->GetTeam()->GetDirectionToGoal().z, last = std::max(field.GetLength() / 2 - kReach, home * place.z);
        way.z = home * std::min(home * (place.z + way.z), last) - place.z;
    }
    return way;
}

float PlayerMover::GetDistance() const { return glm::distance(Owner().Position(), startPoint); }

void PlayerMover::UpdateMove(float dt) {
    if (dt <= 0 || state == State::Stopped) return;
    // Not during a detour, whose direction and distance this would overwrite with those of the
    // real target.
    if (evade && state == State::Moving) Reaim();
    distanceToTarget -= movSpeed * dt;
    if (distanceToTarget <= minDistanceToReachGoal) {
        if (state == State::Moving) {
            state = State::Stopped;
            curPos = targetPoint;
        } else if (state == State::MovingToSubTarget) {
            Head(targetPoint, movSpeed);
        }
    } else if (state != State::Wait) {
        // While Moving, friction takes 5 and acceleration gives 10 a second: in 0.1 s a speed of 4
        // falls to 3.5, then rises to 4.5, if the top speed allows.
        if (applyFriction)
            movSpeed = state == State::Moving ? Clamp(movSpeed - Friction * dt, MinMoveSpeed, maxSpeed) : movSpeed * Friction;
        movSpeed = Clamp(movSpeed + Acceleration * dt, MinMoveSpeed, maxSpeed);
        Steer(dt);
        const Vec3 way = WithinNets(velocity * dt);
        if (evade || state == State::MovingToSubTarget) CheckCollisionAndMove(way);
        else StepTo(Field::Instance()->ClampPositionToBeInsideField(curPos + way, 0));
    }
    // A run knows better how fast he could be.
    if (auto* animator = Player().FindAnimator(); animator && !Player().Does(PlayerActionType::RunToDir)) {
        animator->SetFloat("runBTParam", Lerp(0.0f, 2.0f, maxSpeed > 0 ? movSpeed / maxSpeed : 0));
        // Legs go at 1.5 times their pace at 4 m/s, and at twice at 8.
        animator->SetFloat("speedMultiplier", Lerp(1.0f, 2.0f, movSpeed * 0.125f));
    }
}

// Who steers himself can't turn on the spot at a run; a thumb wants it at once.
void PlayerMover::Steer(float dt) {
    const Vec3 wanted = OnGround(movDir) * movSpeed, change = wanted - velocity;
    // At 0.02 s a frame this is 0.5 m/s, so turning right round at 5 m/s, a change of 10, takes 20
    // frames.
    const float most = kGrip * dt, length = glm::length(change);
    velocity = evade && length > most ? velocity + change * (most / length) : wanted;
}

void PlayerMover::StepTo(Vec3 place) {
    curPos = place;
    if (lookAtTarget) Player().FaceAt(curPos + movDir * 2.0f);
    Owner().SetPosition(curPos);
}

void PlayerMover::CheckCollisionAndMove(Vec3 way) {
    Hit hit;
    const Vec3 chest(curPos.x, 1.5f, curPos.z);
    if (Physics::SweepSphere(chest, 0.3f, Normalized(way), 1, Layer::PlayerTeam1 | Layer::PlayerTeam2, hit)) {
        const auto* other = hit.collider->Owner().GetAbove<PlayerLogic>();
        // Who lies, pokes at the ball or dribbles past is not in the way.
        if (other && !other->Does(PlayerActionType::FallDown) && !other->Does(PlayerActionType::AttemptSteal) &&
            !other->Does(PlayerActionType::Dribble))
            return StartMoveDeviation(-45, 1);
    }
    StepTo(curPos + way);
}

void PlayerMover::StartMoveDeviation(float degrees, float distance) {
    const Vec3 here = Owner().Position();
    // The turn is from the present direction, so a second block during a detour adds another 45
    // degrees. targetPoint stays untouched for the way back.
    subTargetPoint = here + Normalized(Vector2Ex::RotateXZ(OnGround(movDir), degrees)) * distance;
    if (glm::distance(subTargetPoint, curPos) < minDistanceToReachGoal) return Head(targetPoint, movSpeed);
    state = State::MovingToSubTarget;
    movDir = Normalized(subTargetPoint - here);
    distanceToTarget = glm::distance(subTargetPoint, here);
}

}   // namespace korvanta
