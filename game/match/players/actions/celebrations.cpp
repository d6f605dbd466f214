#include "game/match/players/actions/celebrations.h"

#include "engine/base/seam.h"
#include "game/match/players/player_logic.h"

namespace korvanta {

void PA_Celebrate::SetStartParams(const PlayerLogic::Celebration&) {}

void PA_Celebrate::OnStart() {
    SEAM("PA_Celebrate");
    SetActionFinished();
}

void PA_Celebrate::OnUpdate() {}

void PA_Celebrate::OnFinish() {}

void PA_Celebrate::OnCancel() {}

void PA_CupCelebrate::OnStart() {
    SEAM("PA_CupCelebrate");
    SetActionFinished();
}

void PA_Defeat::SetStartParams(bool, float) {}

void PA_Defeat::OnStart() {
    SEAM("PA_Defeat");
    SetActionFinished();
}

void PA_Defeat::OnUpdate() {}

void PA_Defeat::OnFinish() {}

void PA_Defeat::OnCancel() {}

}   // namespace korvanta
