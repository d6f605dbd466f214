#include "game/match/players/actions/waits.h"

#include "engine/base/seam.h"
#include "game/match/players/player_logic.h"

namespace korvanta {

void PA_WaitTime::OnUpdate() {}

void PA_Exhausted::OnStart() {
    SEAM("PA_Exhausted");
    SetActionFinished();
}

void PA_Exhausted::OnUpdate() {}

void PA_Exhausted::OnFinish() {}

void PA_Stunned::OnStart() {
    SEAM("PA_Stunned");
    SetActionFinished();
}

void PA_Stunned::OnUpdate() {}

void PA_Stunned::OnFinish() {}

void PA_Injured::OnStart() {
    SEAM("PA_Injured");
    SetActionFinished();
}

void PA_Injured::OnFinish() {}

}   // namespace korvanta
