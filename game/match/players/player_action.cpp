/*
 * Runs an action through its hooks, where one flag sees to it that finishing and cancelling do not
 * both happen in a run.
 */
#include "game/match/players/player_action.h"

#include "engine/base/log.h"
#include "game/match/players/player_logic.h"

namespace korvanta {

void PlayerAction::Start() {
    // Cleared before the check, since otherwise SetActionFinished would return early on bad
    // parameters and OnFinish would not run.
    actionFinished = false;
    if (OnValidateParameters()) {
        OnStart();
        return;
    }
    Log::Warning("PlayerAction.ExecuteStart. OnValidateParameters: false");
    SetActionFinished();
}

void PlayerAction::Update() {
    if (!actionFinished) OnUpdate();
}

void PlayerAction::SetActionFinished() {
    if (actionFinished) return;
    actionFinished = true;
    OnFinish();
}

void PlayerAction::Cancel() {
    if (actionFinished) return;
    // Set before the hook, so a call back into Cancel or SetActionFinished from there does
    // nothing.
    actionFinished = true;
    OnCancel();
}

PlayerProps& PlayerAction::Props() const { return player.GetProps(); }

PlayerMover& PlayerAction::Mover() const { return player.GetMover(); }

Animator& PlayerAction::Anim() const { return player.GetAnimator(); }

}   // namespace korvanta
