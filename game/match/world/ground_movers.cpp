/*
 * Advance a point over the ground by speed times elapsed time. An owner starts a move, calls
 * UpdateMove with the seconds passed, and reads position and finished flag. LineMover counts down
 * the distance to a single target; a deviation makes it follow a spline until that distance runs
 * out, then go on straight. PathMover walks leg by leg through the caller's own vector, which must
 * stay alive and unmoved until the move is over.
 */
#include "game/match/world/ground_movers.h"

#include "engine/base/log.h"
#include "engine/physics/physics.h"
#include "game/core/layer.h"
#include "game/match/world/ball.h"

namespace korvanta {

namespace {
Vec3 OnGround(Vec3 point) { return {point.x, 0, point.z}; }
}   // namespace

// --- LineMover ---

bool LineMover::Head(Vec3 from, Vec3 target) {
    const Vec3 way = target - from;
    // Reach is measured from curPos, so callers set curPos first. The zero test matters when the
    // reach is 0: a distance is never below 0, and a zero vector must not get to Normalized.
    if (glm::distance(target, curPos) < MinDistanceToReachGoal || way == Vec3(0)) {
        curPos = target;
        return false;
    }
    distanceToTarget = glm::length(way);
    movDir = Normalized(way);
    isFinished = false;
    return true;
}

void LineMover::StartMove(Vec3 startPoint, Vec3 target, float speed) {
    movSpeed = speed;
    targetPoint = OnGround(target);
    curPos = OnGround(startPoint);
    if (!Head(startPoint, target)) isFinished = true;
}

void LineMover::StartMoveToPoint(Vec3 startPoint, Vec3 target, float speed) {
    MinDistanceToReachGoal = 0;
    StartMove(startPoint, target, speed);
}

void LineMover::StartMoveToBall(Vec3 startPoint, Vec3 target, float speed) {
    const Ball& ball = *Ball::Instance();
    MinDistanceToReachGoal = ball.GetScaledRadius() * ball.Owner().LocalScale().x * 1.25f;
    StartMove(startPoint, target, speed);
}

void LineMover::StartMoveDeviation(Vec3 subTargetPoint) {
    spPath.Update({curPos, curPos, subTargetPoint, targetPoint, targetPoint});
    deviation = true;
    walked = 0;
    if (!Head(curPos, subTargetPoint)) StartMove(subTargetPoint, targetPoint, movSpeed);
}

// Speed and reach stay as they were. A mover that had finished sets off again, because Head clears
// isFinished.
void LineMover::UpdateFinalPos(Vec3 target) {
    targetPoint = target;
    if (!Head(curPos, target)) isFinished = true;
}

void LineMover::UpdateMove(float dt) {
    if (dt <= 0 || movSpeed <= 0 || isFinished) return;
    const float step = movSpeed * dt;
    distanceToTarget -= step;
    if (distanceToTarget <= MinDistanceToReachGoal) {
        if (deviation) {
            deviation = false;
            // The extra point was only passed by; with a reach of 0 the straight rest of the way
            // runs right up to targetPoint.
            MinDistanceToReachGoal = 0;
            StartMove(curPos, targetPoint, movSpeed);
        } else {
            curPos = targetPoint;
            isFinished = true;
        }
        return;
    }
    if (deviation) {
        walked += step;
        curPos = OnGround(spPath.GetPointAtDistance(walked));
        return;
    }
    const Vec3 move = OnGround(movDir) * step;
    Hit hit;
    // The ray only feeds the log; the step below is taken whether or not it hits.
    if (Physics::Ray(curPos, Normalized(move), 1.5f, Layer::PlayerTeam2, hit)) Log::Info("hit: {0}", hit.collider->Owner().Name());
    curPos += move;
}

// --- PathMover ---

void PathMover::BeginLeg(std::size_t from) {
    // Needs a point after `from`. curPos is left to the callers, which put it on the leg's first
    // point.
    curMovingPointIdx = from;
    nextImmediatePos = (*movingPath)[from + 1];
    const Vec3 way = OnGround(nextImmediatePos - (*movingPath)[from]);
    distanceToNextPos = glm::length(way);
    movDir = Normalized(way);
}

void PathMover::StartMove(std::vector<Vec3>& path, float speed) {
    movingPath = &path;
    movSpeed = speed;
    curMovingPointIdx = 0;
    // An empty path or a single point has no leg, so the move is over before it begins.
    isFinished = path.size() <= 1;
    if (isFinished) return;
    for (Vec3& point : path) point.y = 0;
    curPos = path.front();
    BeginLeg(0);
}

void PathMover::UpdateMove(float dt) {
    constexpr float kShortest = 0.01f;   // seconds worth carrying into the next leg
    while (dt > 0 && movSpeed > 0 && !isFinished) {
        distanceToNextPos -= movSpeed * dt;
        if (distanceToNextPos > 0) {
            curPos += movDir * (movSpeed * dt);
            return;
        }
        // Must be worked out before BeginLeg overwrites the distance. At speed 5 with 0.3 to go, a
        // dt of 0.1 leaves -0.2, so 0.04 seconds pass on to the next leg.
        const float left = -distanceToNextPos / movSpeed;
        curPos = nextImmediatePos;
        if (curMovingPointIdx + 2 >= movingPath->size()) {
            isFinished = true;
            return;
        }
        BeginLeg(curMovingPointIdx + 1);
        dt = left > kShortest ? left : 0;
    }
}

void PathMover::ChangeSpeed(float speed, bool truncate) {
    const float before = movSpeed;
    movSpeed = speed;
    // isFinished also guards movingPath, which is null until the first StartMove.
    if (!truncate || isFinished || !(speed < before)) return;
    auto& path = *movingPath;
    float budget = 0;
    for (std::size_t i = curMovingPointIdx; i + 1 < path.size(); ++i) budget += glm::distance(path[i], path[i + 1]);
    budget *= speed / before;
    // With legs of 4, 4 and 4 to go, halving the speed gives a budget of 6. It falls to 2, then to
    // -2, so the path is cut after the second leg. The point now headed for is kept in any case.
    for (std::size_t i = curMovingPointIdx + 1; i < path.size(); ++i) {
        budget -= glm::distance(path[i - 1], path[i]);
        if (budget > 0) continue;
        path.resize(i + 1);
        return;
    }
}

}   // namespace korvanta
