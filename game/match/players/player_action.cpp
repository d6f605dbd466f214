#include "game/match/players/player_action.h"

#include "engine/base/log.h"

namespace korvanta {

void PlayerAction::Start() {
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
    actionFinished = true;
    OnCancel();
}

}   // namespace korvanta
