#pragma once
#include <string>

#include "engine/base/ref.h"
#include "game/core/engine.h"

namespace korvanta {

// One lesson. The manager tells it what happens and asks what the player may do; it answers by dialogs and hints, and
// says when it is over. Nothing need be overridden that does not concern it.
class ITutorialStep : public Tracked {
public:
    virtual void Prepare() {}   // also when it begins anew
    virtual void Destroy() {}   // leaves nothing behind; also called when there is nothing
    virtual void Update() {}    // each frame in which the player performs
    virtual void Start() {}     // with its first dialog
    virtual void ResetTutorial() {}
    virtual void OnGoal() {}
    virtual void OnBallChangeOwner() {}
    virtual void OnSpecialActionStart() {}
    virtual void OnSpecialActionEnd() {}
    virtual void OnDialogEnd(const std::string& /*dialogId*/) {}       // the name that its lines share
    virtual void OnNewDialogText(const std::string& /*dialogId*/) {}   // one line, in menus alone
    virtual void OnOutOfBounds() {}
    virtual void ShootToGoal() {}   // a shot will reach the goal
    virtual void OnTimeOut() {}     // ten seconds without progress
    virtual bool AllowMove() const { return false; }
    virtual bool AllowPass() const { return false; }
    virtual bool AllowShoot() const { return false; }
    virtual void OnUIAction() {}                            // the player has done what a screen waited for
    virtual bool IsAwaitingMore() const { return false; }   // from the player, though nobody speaks
};

}   // namespace korvanta
