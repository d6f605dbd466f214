#pragma once
#include <vector>

#include "engine/base/maths.h"
#include "game/match/world/spline.h"

// Move a point over the ground; their owner steps them and reads where it is.
namespace korvanta {

// Straight to a target, or round by way of another point.
class LineMover {
public:
    void StartMoveToPoint(Vec3 startPoint, Vec3 target, float speed);
    void StartMoveToBall(Vec3 startPoint, Vec3 target, float speed);   // and stops beside it
    void StartMoveDeviation(Vec3 subTargetPoint);                      // bends the present way
    void UpdateFinalPos(Vec3 target);
    void UpdateMove(float dt);
    void StopMove() { isFinished = true; }
    bool IsFinished() const { return isFinished; }
    float GetSpeed() const { return movSpeed; }
    Vec3 Position() const { return curPos; }
    Vec3 GetDirection() const { return movDir; }

    float MinDistanceToReachGoal = 0.1f;

private:
    void StartMove(Vec3 startPoint, Vec3 target, float speed);
    bool Head(Vec3 from, Vec3 target);   // false when the target is within reach

    Vec3 targetPoint{0}, curPos{0}, movDir{0};
    float distanceToTarget = 0, movSpeed = 0;
    bool isFinished = false, deviation = false;
    Spline spPath;
    float walked = 0;   // along the bend
};

// Along a row of points.
class PathMover {
public:
    void StartMove(std::vector<Vec3>& path, float speed);   // flattens the caller's path, and uses it
    void ChangeSpeed(float speed, bool truncate);           // a slower one may shorten the path alike, to whole legs
    void UpdateMove(float dt);
    bool IsFinished() const { return isFinished; }
    float Speed() const { return movSpeed; }
    Vec3 Position() const { return curPos; }
    Vec3 Direction() const { return movDir; }

private:
    void BeginLeg(std::size_t from);

    std::vector<Vec3>* movingPath = nullptr;
    Vec3 curPos{0}, movDir{0}, nextImmediatePos{0};
    float distanceToNextPos = 0, movSpeed = 0;
    std::size_t curMovingPointIdx = 0;
    bool isFinished = true;
};

}   // namespace korvanta
