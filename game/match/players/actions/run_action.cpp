#include "game/match/players/actions/run_action.h"

#include "engine/base/seam.h"
#include "game/match/players/player_logic.h"

namespace korvanta {

void PA_RunToDir::SetStartParams(Vec3, bool, Object*, bool, float) {}

void PA_RunToDir::SetStartParamsPoint(Vec3, bool, Object*) {}

void PA_RunToDir::ChangeDir(Vec3, bool, Object*) {}

void PA_RunToDir::Dribble(DribbleType) {}

void PA_RunToDir::SprintKey(bool) {}

void PA_RunToDir::OnStart() {
    SEAM("PA_RunToDir");
    SetActionFinished();
}

void PA_RunToDir::OnUpdate() {}

void PA_RunToDir::OnFinish() {}

void PA_RunToDir::OnCancel() {}

}   // namespace korvanta
