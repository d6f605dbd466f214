#include "game/match/players/actions/duel_actions.h"

#include "engine/base/seam.h"
#include "game/match/players/player_logic.h"

namespace korvanta {

void PA_Tackle::SetStartParams(bool, bool) {}

void PA_Tackle::OnStart() {
    SEAM("PA_Tackle");
    SetActionFinished();
}

void PA_Tackle::OnUpdate() {}

void PA_Tackle::OnFinish() {}

void PA_Tackle::OnCancel() {}

void PA_AttemptSteal::StealBallToPlayer(PlayerLogic&, PlayerLogic&) {}

void PA_AttemptSteal::OnStart() {
    SEAM("PA_AttemptSteal");
    SetActionFinished();
}

void PA_AttemptSteal::OnUpdate() {}

void PA_AttemptSteal::OnFinish() {}

void PA_AttemptSteal::OnCancel() {}

void PA_Dribble::SetStartParams(DribbleType) {}

float PA_Dribble::GetAnimLen(DribbleType) { return 0; }

void PA_Dribble::OnStart() {
    SEAM("PA_Dribble");
    SetActionFinished();
}

void PA_Dribble::OnUpdate() {}

void PA_Dribble::OnFinish() {}

void PA_Dribble::OnCancel() {}

}   // namespace korvanta
