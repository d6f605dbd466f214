#include "game/match/players/actions/shot_actions.h"

#include "engine/base/seam.h"
#include "game/match/players/player_logic.h"

namespace korvanta {

void PA_KickToGoal::SetStartParams(const ShotAim&, std::shared_ptr<const SpecialActionsEntry>) {}

void PA_KickToGoal::OnStart() {
    SEAM("PA_KickToGoal");
    SetActionFinished();
}

void PA_KickToGoal::OnUpdate() {}

void PA_KickToGoal::OnFinish() {}

void PA_KickToGoal::OnCancel() {}

void PA_SpecialKick::SetStartParams(const ShotAim&, SuperKickType, std::shared_ptr<const SpecialActionsEntry>) {}

void PA_SpecialKick::OnStart() {
    SEAM("PA_SpecialKick");
    SetActionFinished();
}

void PA_SpecialKick::OnUpdate() {}

void PA_PenaltyKick::SetStartParams(const ShotAim&) {}

void PA_PenaltyKick::OnStart() {
    SEAM("PA_PenaltyKick");
    SetActionFinished();
}

void PA_PenaltyKick::OnUpdate() {}

void PA_PenaltyKick::OnFinish() {}

void PA_PenaltyKick::OnCancel() {}

}   // namespace korvanta
