#pragma once
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/object.h"
#include "game/match/world/spline.h"

namespace engine {
class Animator;
}

// Figures and props that wander around a scene, along markers placed in it.
namespace korvanta {

// A stop on the way.
class PathNode final : public Component {
public:
    static void Describe(Fields<PathNode>& f);
    float GetWaitTime() const;   // drawn anew each time

    float minWaitTime = 0, maxWaitTime = 0;
    bool setAnims = false;
    std::string animAtEnter, animAtExit;   // triggers of the walker's animation
};

// Moves an object along the markers below itself, in their order.
class PathNodeMover : public Component {
public:
    enum class MoveState { Stopped = 0, Moving = 1, Waiting = 2 };

    static void Describe(Fields<PathNodeMover>& f);
    void OnStart() override;
    void OnFrame() override;

    virtual void UpdateMove(float) {}
    virtual void StartMove() {}
    virtual void SetObjectoToStartPosition() {}
    void GetNodes();
    void Refresh();
    void StopMove() { moveState = MoveState::Stopped; }
    bool IsFinished() const { return moveState == MoveState::Stopped; }

    Ref<Object> objectToMove;
    bool loop = true, autoStart = true, lookForward = true;
    float moveSpeed = 1;
    bool useYPosition = true;   // else the object keeps its own height

protected:
    std::vector<Ref<PathNode>> nodes;
    MoveState moveState = MoveState::Stopped;
};

// In straight legs, with waits.
class PathLineMover final : public PathNodeMover {
public:
    static void Describe(Fields<PathLineMover>& f) { f.Base<PathNodeMover>(); }
    void UpdateMove(float dt) override;
    void StartMove() override;
    void SetObjectoToStartPosition() override;
    void SetAnim(std::size_t nodeIdx, bool atEnter);

private:
    Vec3 NodePosition(std::size_t index) const { return nodes[index]->Owner().Position(); }
    void BeginLeg(std::size_t from);
    void Place(Vec3 position);
    void LookAtNode(std::size_t index);

    std::size_t curMovingPointIdx = 0;
    Vec3 curPos{0}, movDir{0};
    float distanceToNextPos = 0, waitTime = 0, accumTime = 0;
    Ref<Animator> objectAnimator;
};

// On a smooth curve, without waits.
class PathSplineMover final : public PathNodeMover {
public:
    static void Describe(Fields<PathSplineMover>& f) { f.Base<PathNodeMover>(); }
    void UpdateMove(float dt) override;
    void StartMove() override;
    void SetObjectoToStartPosition() override;
    void UpdateSplinePoints();

private:
    Spline spline;
    float spDistanceFromStart = 0;
};

// Routes that are walked together.
class PathGroup final : public Component {
public:
    static void Describe(Fields<PathGroup>& f);
    std::vector<Ref<PathNodeMover>> paths;
};

// Sends its objects along one group after another, as chance will have it.
class PathGroupManager final : public Component {
public:
    static void Describe(Fields<PathGroupManager>& f);
    void OnStart() override;
    void OnFrame() override;
    void SelectGroup();

    std::vector<Ref<PathGroup>> pathGroups;
    std::vector<Ref<Object>> objectsToMove;

private:
    Ref<PathNodeMover> nodeMover;   // the first of the group
    float accumTime = 0;
};

}   // namespace korvanta
