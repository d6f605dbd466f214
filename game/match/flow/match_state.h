#pragma once
#include "engine/graph/task.h"
#include "game/core/engine.h"
#include "game/match/vocabulary.h"

namespace korvanta {

// A state of the match. While it is the current one it hears what the human does; it overrides what it answers.
class KrvActionTask : public ActionTask {
public:
    virtual bool IsHumanKeeping() const { return false; }   // at a penalty; then he has guessed where the ball comes
    virtual void GoalKeeperFlyToBall(bool /*willBeGoal*/, Vec3 /*collisionPointWithGoal*/, float /*eta*/) {}
    virtual MatchStateType GetStateType() const { return MatchStateType::Unknown; }
    // So long after it began, presses were meant for what stood here before: they are dropped, with their ends. Hands steer on.
    virtual float DeafSeconds() const { return 0; }
    virtual void OnMove(Vec2 /*deltaPos*/) {}                                // towards x and z of the pitch
    virtual void OnSwipe(Vec2 /*swipeDir*/, Vec3 /*wp1*/, Vec3 /*wp2*/) {}   // and the pitch below its ends
    virtual void OnDualTap() {}
    virtual void OnTapDown(Vec2 /*screenPos*/) {}
    virtual void OnSprintKeyDown() {}
    virtual void OnSprintKeyUp() {}
    virtual void OnActionPassDown() {}
    virtual void OnActionPassUp() {}
    virtual void OnActionEnterActionModeDown() {}
    virtual void OnActionShootDown() {}
    virtual void OnActionShootUp() {}
    virtual void OnDribbleDown() {}
    virtual void OnDribbleUp() {}
    virtual void OnTackleDown() {}
    virtual void OnTackleUp() {}
    virtual void OnCancel() {}

protected:
    void Register();   // the first thing a state does: from now on it is the current one
};

// Passes through in the same frame.
class DoNothing final : public ActionTask {
public:
    static void Describe(Fields<DoNothing>&) {}
    void OnExecute() override { EndAction(); }
};

}   // namespace korvanta
