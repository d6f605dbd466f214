#include "game/match/players/actions/sprint_and_throw_in.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/motion/animator.h"
#include "game/match/players/player_mover.h"
#include "game/match/players/player_props.h"
#include "game/match/world/ball.h"
#include "game/match/world/field.h"
#include "game/squad/cards/player_data_props.h"

namespace korvanta {

void PA_ShortSprint::SetStartParams(Vec3 dir, float distance) {
    targetWorldPos = Field::Instance()->ClampPositionToBeInsideField(player.Position() + dir * distance, 0.05f);
}

void PA_ShortSprint::OnStart() {
    playerOwner = Ball::Instance()->GetBallPlayerOwner();
    if (playerOwner == &player) Log::Warning("A player with ball cannot start SprintShort action");
    if (playerOwner && playerOwner->GetTeam() == player.GetTeam()) playerOwner->AskForBall(&player);
    const bool sprints = player.GetPlayerData()->GetMatchStamina() > 0.1f;
    const float speed = Props().GetSpeed() * (sprints ? Props().GetSprintSpeedMultiplier() : 1);
    Mover().StartMoveEvade({.target = targetWorldPos, .speed = speed});
    player.ActivateFX(PlayerFX::CircularAura);
    if (Mover().IsFinished()) return SetActionFinished();
    Anim().SetBool("move", true);
    Anim().SetBool("raiseHand", true);
}

void PA_ShortSprint::OnUpdate() {
    if (!Mover().IsFinished()) return;
    player.FaceAtBall();
    SetActionFinished();
}

void PA_ShortSprint::OnFinish() {
    player.StopMove();
    if (playerOwner) playerOwner->AskForBall(nullptr);
    Anim().SetBool("raiseHand", false);
    Anim().SetFloat("speedMultiplier", 1);
    player.DeactivateFX();
}

void PA_ThrowIn::SetStartParams(PlayerActionFinished whenDone) { onActionFinishedCb = std::move(whenDone); }

void PA_ThrowIn::OnStart() {
    accumTime = 0;
    state = State::WaitForThrow;
    Anim().SetInt("throwin", 1);
}

void PA_ThrowIn::ThrowTo(PlayerLogic& target) {
    targetPlayer = target;
    state = State::Throw;
    accumTime = 0;
    Anim().SetInt("throwin", 2);
}

void PA_ThrowIn::OnUpdate() {
    if (state == State::WaitForThrow) return;
    accumTime += Clock::Delta();
    if (accumTime <= 0.2f) return;
    accumTime = 0;
    if (state == State::Throw) {
        if (targetPlayer) Ball::Instance()->PassWithVelocity(player, (targetPlayer->Position() - player.Position()) * 1.5f, true);
        state = State::AfterThrow;
        return;
    }
    Anim().SetInt("throwin", 0);
    onActionFinishedCb();
    Ball::Instance()->ClearShooter();
    SetActionFinished();
}

}   // namespace korvanta
