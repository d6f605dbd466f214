#include "game/match/players/actions/sprint_and_throw_in.h"

#include "engine/base/seam.h"
#include "game/match/players/player_logic.h"

namespace korvanta {

void PA_ShortSprint::SetStartParams(Vec3, float) {}

void PA_ShortSprint::OnStart() {
    SEAM("PA_ShortSprint");
    SetActionFinished();
}

void PA_ShortSprint::OnUpdate() {}

void PA_ShortSprint::OnFinish() {}

void PA_ShortSprint::OnCancel() {}

void PA_ThrowIn::SetStartParams(PlayerActionFinished) {}

void PA_ThrowIn::ThrowTo(PlayerLogic&) {}

void PA_ThrowIn::OnStart() {
    SEAM("PA_ThrowIn");
    SetActionFinished();
}

void PA_ThrowIn::OnUpdate() {}

}   // namespace korvanta
