#include "game/match/players/actions/shot_actions.h"

#include "engine/base/clock.h"
#include "engine/base/enums.h"
#include "engine/base/log.h"
#include "engine/motion/animator.h"
#include "game/core/audio_manager.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/random_table.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/match_statistics.h"
#include "game/match/players/player_mover.h"
#include "game/match/players/player_props.h"
#include "game/match/players/special_actions_master_list.h"
#include "game/match/world/ball.h"
#include "game/match/world/ball_predict.h"

namespace korvanta {

namespace {

constexpr float kSuperKickHeight = 4.37f;

// Where the ball would fly from `start`. A strong shot strays.
Shot Aimed(const PlayerLogic& player, ShotAim aim, Vec3 start, Vec3 startWithoutWay, const char* complaint) {
    if (aim.forceNorm > 0.7f) {
        aim.targetPos.x += RandomTable::GetRandom(-1.0f, 1.0f);
        aim.targetPos.y += RandomTable::GetRandom(0.0f, 5.0f);
    }
    BallPredictInfo way;
    const auto& props = player.GetProps();
    if (!BallPredict::PredictShootVelocity(start, aim.targetPos, props.GetShootForce(aim.forceNorm), aim.magnusSpeedNorm, 5, way)) {
        Log::Info("{0}", complaint);
        way.velocity = Normalized(aim.targetPos - startWithoutWay) * props.GetShootForce(0.1f);
    }
    return {.aim = aim, .velocity = way.velocity, .goalPos = aim.targetPos, .eta = way.time};
}

void RunUp(PlayerLogic& player, PlayerMover& mover) {
    const Vec3 here = player.Position(), ball = Ball::Instance()->Position();
    mover.StartMoveNoEvade({.target = here + (ball - here) * 0.75f, .speed = 5});
}

void NoteShot(MatchActionTypes type, const PlayerLogic& player) {
    MatchStatistics::RegisterMatchAction(type, player.GetTeamSide(), player.GetPlayerId());
}

}   // namespace

// An ordinary shot

void PA_KickToGoal::SetStartParams(const ShotAim& aim, std::shared_ptr<const SpecialActionsEntry> specialAction) {
    Reset();
    NoteShot(MatchActionTypes::GOAL_SHOT, player);
    const Vec3 ball = Ball::Instance()->Position();
    shot = Aimed(player, aim, ball, ball, "KickToGoal Prediction fail");
    shot.specialAction = std::move(specialAction);
    state = State::None;
}

void PA_KickToGoal::OnStart() {
    Listen<&PA_KickToGoal::OnKickNow>(*this);
    beganWithBall = player.HasBall();
    Anim().SetInt("variation", 3);
    Anim().SetTrigger(beganWithBall ? "kick" : "penaltyKick");
    if (beganWithBall) Mover().StopMove();
    else RunUp(player, Mover());
    state = State::WaitForKick;
    accumTime = 0;
    player.FaceAt(player.Position() + shot.velocity);
}

// Of anybody's foot: whoever has lost the ball meanwhile strikes nothing. A free kick begins beside it.
void PA_KickToGoal::OnKickNow(const EvnKickNow&) {
    Ball& ball = *Ball::Instance();
    if (!player.HasBall() && (beganWithBall || !ball.IsLoose())) {
        Log::Warning("I don't have the ball anymore");
        StopListening<&PA_KickToGoal::OnKickNow>(*this);
        return;
    }
    Mover().StopMove();
    PlaySound(SndId::BallKick);
    ball.SetPlayerOwner(nullptr, true);
    MatchManager::Instance()->SetShootToGoal(player, shot);
    state = State::Kick;
    accumTime = 0;
}

void PA_KickToGoal::OnUpdate() {
    accumTime += Clock::Delta();
    if (state == State::WaitForKick && accumTime > 2) {
        Log::Info("PA_KickToGoal timeout for player {0}", player.GetName());
        SetActionFinished();
    } else if (state == State::Kick && accumTime > 1) {
        SetActionFinished();
    }
}

void PA_KickToGoal::OnFinish() { StopListening<&PA_KickToGoal::OnKickNow>(*this); }

void PA_KickToGoal::OnCancel() {
    player.ResetAnimator();
    OnFinish();
}

// A super kick

void PA_SpecialKick::SetStartParams(const ShotAim& aim, SuperKickType kickType, std::shared_ptr<const SpecialActionsEntry> specialAction) {
    Reset();
    NoteShot(MatchActionTypes::GOAL_SHOT, player);
    NoteShot(MatchActionTypes::SKILL_SHOT, player);
    SetValuesFromKickType(kickType);
    const Vec3 here = player.Position();
    shot = Aimed(player, aim, {here.x, kSuperKickHeight, here.z}, here, "prediction failed");
    shot.specialAction = std::move(specialAction);
}

void PA_SpecialKick::SetValuesFromKickType(SuperKickType kickType) {
    struct Kind {
        BallFX ball;
        PlayerFX body;
        int variation;
        float seconds;
    };
    static constexpr Kind kKinds[] = {
        {BallFX::Ice, PlayerFX::IceAreaEffect, 1, 1.3f},  {BallFX::FireBall, PlayerFX::FireAreaEffect, 3, 1.5f},
        {BallFX::Electricty, PlayerFX::Tornado, 2, 1.4f}, {BallFX::Plasma, PlayerFX::FireAreaEffect, 4, 1.7f},
        {BallFX::BlueFire, PlayerFX::Poison, 5, 1.6f},    {BallFX::BlueFire, PlayerFX::FireAreaEffect, 6, 1.6f}};
    static_assert(std::size(kKinds) == static_cast<std::size_t>(SuperKickType::TotalNum));
    Log::Info("KickType: {0}", EnumName(kickType));
    const Kind& kind = kKinds[static_cast<std::size_t>(kickType)];
    Ball::Instance()->ActivateFX(kind.ball);
    player.ActivateFX(kind.body);
    Anim().SetInt("variation", kind.variation);
    Anim().SetTrigger("superkick");
    timeToKick = kind.seconds;
}

void PA_SpecialKick::OnStart() {
    hasKicked = false;
    accumTime = 0;
    player.FaceAt(player.Position() + shot.velocity);
}

void PA_SpecialKick::OnUpdate() {
    accumTime += Clock::Delta();
    if (!hasKicked && accumTime > timeToKick) {
        // Somebody may have taken a pass to his volley on its way, and played it on.
        if (!player.HasBall()) return SetActionFinished();
        PlaySound(SndId::BallKick);
        MatchManager::Instance()->SetShootToGoal(player, shot);
        hasKicked = true;
        accumTime = 0;
    } else if (hasKicked && accumTime > 0.1f) {
        Ball::Instance()->ClearShooter();
        SetActionFinished();
    }
}

// A penalty

void PA_PenaltyKick::SetStartParams(const ShotAim& aim) {
    Reset();
    shot = Aimed(player, aim, Ball::Instance()->Position(), player.Position(), "prediction failed");
}

void PA_PenaltyKick::OnStart() {
    hasKicked = false;
    Listen<&PA_PenaltyKick::OnKickNow>(*this);
    Anim().SetInt("variation", 1);
    Anim().SetTrigger("penaltyKick");
    player.FaceAt(player.Position() + shot.velocity);
    RunUp(player, Mover());
}

void PA_PenaltyKick::OnKickNow(const EvnKickNow&) {
    PlaySound(SndId::BallKick);
    MatchManager::Instance()->SetShootToGoal(player, shot);
    player.StopMove();
    hasKicked = true;
}

void PA_PenaltyKick::OnUpdate() {
    if (hasKicked) SetActionFinished();
}

void PA_PenaltyKick::OnFinish() { StopListening<&PA_PenaltyKick::OnKickNow>(*this); }

}   // namespace korvanta
