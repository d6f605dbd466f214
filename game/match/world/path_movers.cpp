/*
 * Move scene objects along the PathNode markers found below a mover. PathNodeMover gathers the
 * markers and steps the move each frame until it is stopped; the two subclasses decide how the way
 * is covered, in straight legs with waits and animation triggers or along a spline.
 * PathGroupManager hands its objects to the paths of a randomly picked group and picks again once
 * that group's first path has stopped. Markers have to be gathered before a start, because with
 * fewer than two of them StartMove leaves the mover as it is.
 */
#include "game/match/world/path_movers.h"

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/motion/animator.h"
#include "engine/scene/value_types.h"

namespace korvanta {

// --- PathNode ---

void PathNode::Describe(Fields<PathNode>& f) {
    f("minWaitTime", &PathNode::minWaitTime);
    f("maxWaitTime", &PathNode::maxWaitTime);
    f("setAnims", &PathNode::setAnims);
    f("animAtEnter", &PathNode::animAtEnter);
    f("animAtExit", &PathNode::animAtExit);
}

float PathNode::GetWaitTime() const { return Random::Range(minWaitTime, maxWaitTime); }

// --- PathNodeMover ---

void PathNodeMover::Describe(Fields<PathNodeMover>& f) {
    f("objectToMove", &PathNodeMover::objectToMove);
    f("loop", &PathNodeMover::loop);
    f("moveSpeed", &PathNodeMover::moveSpeed);
    f("autoStart", &PathNodeMover::autoStart);
    f("lookForward", &PathNodeMover::lookForward);
    f("useYPosition", &PathNodeMover::useYPosition);
}

void PathNodeMover::OnStart() {
    GetNodes();
    if (autoStart) StartMove();
}

void PathNodeMover::OnFrame() {
    // Walking uses the scaled delta and so slows down with the match, while waits are counted in
    // unscaled time.
    if (moveState != MoveState::Stopped) UpdateMove(Clock::Delta());
}

void PathNodeMover::GetNodes() {
    nodes.clear();
    for (PathNode* node : Owner().GetAllBelow<PathNode>()) {
        // The size before the insertion is the marker's index, so the names run node-0, node-1 and
        // so on.
        node->Owner().SetName(Format("node-{0}", nodes.size()));
        nodes.emplace_back(*node);
    }
}

// Leaves the mover stopped at its start; setting off again takes another StartMove.
void PathNodeMover::Refresh() {
    StopMove();
    GetNodes();
    SetObjectoToStartPosition();
}

// --- PathLineMover ---

void PathLineMover::BeginLeg(std::size_t from) {
    // Needs a marker after `from`. Positions are read here, so a marker moved during a leg counts
    // only from the next leg that uses it.
    curMovingPointIdx = from;
    const Vec3 way = NodePosition(from + 1) - NodePosition(from);
    distanceToNextPos = glm::length(way);
    movDir = Normalized(way);
}

void PathLineMover::Place(Vec3 position) {
    // Only the copy is levelled; curPos keeps the height of the markers. objectToMove has to be
    // set by now.
    if (!useYPosition) position.y = objectToMove->Position().y;
    objectToMove->SetPosition(position);
}

void PathLineMover::LookAtNode(std::size_t index) {
    Vec3 target = NodePosition(index);
    if (!useYPosition) target.y = objectToMove->Position().y;
    // From the very same spot there is no direction to look in, so the object keeps its rotation.
    if (!NearlyEqual(target, objectToMove->Position())) objectToMove->LookAt(target);
}

void PathLineMover::StartMove() {
    if (nodes.size() < 2) return;
    moveState = MoveState::Moving;
    SetAnim(0, false);
    BeginLeg(0);
    curPos = NodePosition(0);
    Place(curPos);
    if (lookForward) LookAtNode(1);
}

void PathLineMover::UpdateMove(float dt) {
    if (moveState == MoveState::Waiting) {
        // The wait ignores dt. When it is over, the exit trigger fires and walking resumes on the
        // next frame.
        accumTime += Clock::UnscaledDelta();
        if (accumTime < waitTime) return;
        moveState = MoveState::Moving;
        SetAnim(curMovingPointIdx, false);
        return;
    }
    const float step = moveSpeed * dt;
    distanceToNextPos -= step;
    if (distanceToNextPos > 0) {
        curPos += movDir * step;
    } else if (curMovingPointIdx + 2 < nodes.size()) {
        // With 4 markers, legs begin at 0, 1 and 2: from leg 1 this is 3 < 4 and leg 2 follows,
        // from leg 2 it is 4 < 4 and the way ends. What the step overshot is dropped.
        BeginLeg(curMovingPointIdx + 1);
        curPos = NodePosition(curMovingPointIdx);
        waitTime = nodes[curMovingPointIdx]->GetWaitTime();
        if (waitTime > 0) {
            accumTime = 0;
            moveState = MoveState::Waiting;
        }
        // A stop with a wait fires the enter trigger now and the exit trigger after the wait;
        // without a wait only the exit trigger fires.
        SetAnim(curMovingPointIdx, waitTime > 0);
    } else if (loop) {
        // The object jumps back to the first marker instead of walking there, and that marker's
        // wait and triggers are passed over.
        BeginLeg(0);
        curPos = NodePosition(0);
    } else {
        curPos = NodePosition(nodes.size() - 1);
        moveState = MoveState::Stopped;
    }
    Place(curPos);
    // The index is valid even after the last leg, where it names the final marker and LookAtNode
    // does nothing.
    if (lookForward) LookAtNode(curMovingPointIdx + 1);
}

void PathLineMover::SetAnim(std::size_t nodeIdx, bool atEnter) {
    const PathNode& node = *nodes[nodeIdx];
    const std::string& trigger = atEnter ? node.animAtEnter : node.animAtExit;
    if (!node.setAnims || trigger.empty()) return;
    if (!objectAnimator) objectAnimator = objectToMove->GetBelow<Animator>();
    if (objectAnimator) objectAnimator->SetTrigger(trigger);
}

void PathLineMover::SetObjectoToStartPosition() {
    if (nodes.empty()) return;
    curMovingPointIdx = 0;
    Place(NodePosition(0));
    if (lookForward && nodes.size() > 1) LookAtNode(1);
}

// --- PathSplineMover ---

void PathSplineMover::UpdateSplinePoints() {
    std::vector<Vec3> points;
    for (const auto& node : nodes) points.push_back(node->Owner().Position());
    // Giving the end markers twice draws the curve's ends nearer to them: A, B, C becomes A, A, B,
    // C, C. Needs at least one marker, which StartMove has checked.
    points.insert(points.begin(), points.front());
    points.push_back(points.back());
    spline.Update(std::move(points));
}

void PathSplineMover::StartMove() {
    if (nodes.size() < 2) return;
    UpdateSplinePoints();
    moveState = MoveState::Moving;
    spDistanceFromStart = 0;
}

void PathSplineMover::UpdateMove(float dt) {
    spDistanceFromStart += moveSpeed * dt;
    if (spDistanceFromStart < spline.lengthTotal) {
        const Vec3 place = spline.GetPointAtDistance(spDistanceFromStart);
        // Turning comes before moving: seen from the old place, the new one lies in the direction
        // of travel.
        if (lookForward && !NearlyEqual(place, objectToMove->Position())) objectToMove->LookAt(place);
        objectToMove->SetPosition(place);
    } else if (loop) {
        spDistanceFromStart = 0;
    } else {
        moveState = MoveState::Stopped;
    }
}

void PathSplineMover::SetObjectoToStartPosition() {
    // The spline has no length until StartMove has built it, so before the first start this does
    // nothing.
    if (!objectToMove || spline.lengthTotal == 0) return;
    objectToMove->SetPosition(spline.GetPointAtDistance(0));
    // Nothing has moved yet, so a point slightly further along the curve gives the direction.
    if (lookForward) objectToMove->LookAt(spline.GetPointAtDistance(0.05f));
}

// --- groups ---

void PathGroup::Describe(Fields<PathGroup>& f) { f("paths", &PathGroup::paths); }

void PathGroupManager::Describe(Fields<PathGroupManager>& f) {
    f("pathGroups", &PathGroupManager::pathGroups);
    f("objectsToMove", &PathGroupManager::objectsToMove);
}

void PathGroupManager::OnStart() {
    accumTime = 0;
    SelectGroup();
}

void PathGroupManager::OnFrame() {
    constexpr float kPeriod = 0.1f;
    accumTime += Clock::UnscaledDelta();
    if (accumTime <= kPeriod) return;
    accumTime = 0;
    // The other paths of the group are not waited for. If the first one loops, it does not stop by
    // itself and the group stays.
    if (nodeMover && nodeMover->IsFinished()) SelectGroup();
}

void PathGroupManager::SelectGroup() {
    if (pathGroups.empty()) return;
    const PathGroup& group = *Random::Pick(pathGroups);
    nodeMover = group.paths.empty() ? nullptr : group.paths.front().Get();
    // Paths and objects are paired by index; with 3 paths and 2 objects the third path is left
    // alone.
    for (std::size_t i = 0; i < group.paths.size() && i < objectsToMove.size(); ++i) {
        PathNodeMover& path = *group.paths[i];
        // The object comes first and the markers before the last two calls, since those read both
        // to place it.
        path.objectToMove = objectsToMove[i];
        path.StopMove();
        path.GetNodes();
        path.SetObjectoToStartPosition();
        path.StartMove();
    }
}

}   // namespace korvanta
