#include "game/match/players/actions/waits.h"

#include "engine/base/clock.h"
#include "engine/motion/animator.h"
#include "engine/scene/template.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/world/ball.h"
#include "game/match/world/game_camera.h"

namespace korvanta {

void PA_WaitTime::OnUpdate() {
    if (lookAtBall) player.FaceAtBall();
    accumTime += Clock::Delta();
    if (accumTime > timeToWait) SetActionFinished();
}

void PA_Exhausted::OnStart() {
    accumTime = 0;
    Anim().SetBool("exhausted", true);
}

void PA_Exhausted::OnUpdate() {
    accumTime += Clock::Delta();
    if (accumTime > maxTime) SetActionFinished();
}

void PA_Exhausted::OnFinish() { Anim().SetBool("exhausted", false); }

void PA_Stunned::OnStart() {
    accumTime = 0;
    if (const auto& stars = player.GetTeam()->GetStunnedEffectTemplateRef()) {
        currentEffect = Clone(*stars, &player.Owner());
        currentEffect->SetLocalPosition({0, 1.8f, 0});
    }
    player.LookAtBall(false);
    Anim().SetBool("stunned", true);
}

void PA_Stunned::OnUpdate() {
    accumTime += Clock::Delta();
    if (accumTime > maxTime) SetActionFinished();
}

void PA_Stunned::OnFinish() {
    if (currentEffect) Destroy(*currentEffect);
    Anim().SetBool("stunned", false);
    player.LookAtBall(true);
}

void PA_Injured::OnStart() {
    player.StopMove();
    Anim().SetTrigger("injury");
    Ball::Instance()->SetPlayerOwner(nullptr, true);
    Tell(&GameCamera::SwitchToInjure, player.Owner(), false);
}

void PA_Injured::OnFinish() {
    Anim().SetTrigger("finishAnim");
    Tell(&GameCamera::SwitchToNormal, false);
}

}   // namespace korvanta
