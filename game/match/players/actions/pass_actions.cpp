#include "game/match/players/actions/pass_actions.h"

#include "engine/base/seam.h"
#include "game/match/players/player_logic.h"

namespace korvanta {

void PA_PassBall::SetStartParams(PlayerLogic*, PassType) {}

void PA_PassBall::OnStart() {
    SEAM("PA_PassBall");
    SetActionFinished();
}

void PA_PassBall::OnUpdate() {}

void PA_PassBallGlobe::SetStartParams(PlayerLogic*) {}

void PA_PassBallGlobe::OnStart() {
    SEAM("PA_PassBallGlobe");
    SetActionFinished();
}

void PA_PassBallGlobe::OnUpdate() {}

void PA_WaitPassBall::OnStart() {
    SEAM("PA_WaitPassBall");
    SetActionFinished();
}

void PA_WaitPassBall::OnUpdate() {}

void PA_WaitPassBall::OnFinish() {}

void PA_WaitPassBall::OnCancel() {}

}   // namespace korvanta
