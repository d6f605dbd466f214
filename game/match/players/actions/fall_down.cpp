#include "game/match/players/actions/fall_down.h"

#include "engine/base/seam.h"
#include "game/match/players/player_logic.h"

namespace korvanta {

void PA_FallDown::SetStartParams(float, FallDownType) {}

void PA_FallDown::OnStart() {
    SEAM("PA_FallDown");
    SetActionFinished();
}

void PA_FallDown::OnUpdate() {}

void PA_FallDown::OnFinish() {}

void PA_FallDown::OnCancel() {}

}   // namespace korvanta
