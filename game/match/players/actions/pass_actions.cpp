#include "game/match/players/actions/pass_actions.h"

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/motion/animator.h"
#include "game/core/audio_manager.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/random_table.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/player_props.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"

namespace korvanta {

namespace {

constexpr float kSwing = 0.1f, kFollowThrough = 0.5f;   // seconds

void FollowControl(PlayerLogic* receiver) {
    if (receiver && receiver->GetTeam()->GetControlledBy() == TeamControlledBy::Human)
        TeamManager::Instance()->SetControlledPlayer(receiver, true);
}

void LetGo() {
    PlaySound(SndId::BallPass);
    Ball::Instance()->SetPlayerOwner(nullptr, true);
}

Vec3 Lob(Vec3 dir, float speed) { return {speed * dir.x, speed, speed * dir.z}; }

}   // namespace

void PA_PassBall::SetStartParams(PlayerLogic* target, PassType type) {
    targetPlayer = target;
    passType = type;
    state = State::None;
}

void PA_PassBall::OnStart() {
    accumTime = 0;
    if (targetPlayer) player.FaceAt(*targetPlayer);
    Anim().SetBool("move", false);
    Anim().SetTrigger("pass");
    state = State::KickAnim;
}

void PA_PassBall::OnUpdate() {
    accumTime += Clock::Delta();
    if (state == State::KickAnim && accumTime >= kSwing) {
        state = State::Pass;
    } else if (state == State::Pass) {
        Pass();
        state = State::AfterPass;
        accumTime = 0;
    } else if (state == State::AfterPass && accumTime > kFollowThrough) {
        Ball::Instance()->ClearShooter();
        state = State::None;
        SetActionFinished();
    }
}

void PA_PassBall::Pass() {
    PlayerLogic* receiver = targetPlayer.Get();
    Vec3 start = player.Position();
    if (const Vec3 ball = Ball::Instance()->Position(); !player.HasBall())
        start = {ball.x, start.y, ball.z};   // a free kick's lies before him
    const Vec3 way = receiver ? receiver->Position() - start : player.Owner().Forward() * 10.0f;
    const Vec3 dir = Normalized(way);
    const float distance = glm::length(way);
    if (receiver) receiver->LockUntilReceiveBall();
    LetGo();
    Ball& ball = *Ball::Instance();
    if (passType == PassType::Ground) {
        ball.PassWithVelocity(player, dir * Clamp(3 * distance, 30.0f, 50.0f), true);
    } else if (!receiver) {
        ball.PassWithVelocity(player, Lob(dir, Clamp(4 * distance, 5.0f, 15.0f)), true);
    } else if (passType == PassType::Air) {
        ball.MagneticPass(player, *receiver, Clamp(4 * distance, 30.0f, 50.0f), 1);
    } else {
        TargetPlayerKickToGoal();
        ball.MagneticPass(player, *receiver, 40, 8);
    }
    FollowControl(receiver);
    if (player.IsGoalKeeper()) Anim().SetBool("guard", true);
}

// He begins his volley while the ball is on its way, away from where the keeper stands.
void PA_PassBall::TargetPlayerKickToGoal() {
    Team* defenders = targetPlayer->GetOpposingTeam();
    const PlayerLogic* keeper = defenders->GetGoalKeeper();
    const float side = keeper ? keeper->Position().x * (targetPlayer->GetTeamSide() == TeamSide::Team2 ? 1.0f : -1.0f) : 0;
    const auto third = [](auto low, auto middle, auto high) {
        const float r = RandomTable::GetRandom();
        return r < 0.33f ? low : r < 0.67f ? middle : high;
    };
    const GoalCol col = side > 0.5f ? GoalCol::Right : side < -0.5f ? GoalCol::Left : third(GoalCol::Right, GoalCol::Middle, GoalCol::Left);
    const GoalRow row = third(GoalRow::Top, GoalRow::Middle, GoalRow::Bottom);
    const float force = Random::Range(0.35f, targetPlayer->GetProps().HasPerk(PlayerPerks::SharpShooter) ? 0.7f : 0.8f);
    targetPlayer->StartAction_SpecialKick({defenders->GetGoal()->GetGoalSection(col, row), force, 0}, SuperKickType::IceShootChilena, true);
}

void PA_PassBallGlobe::SetStartParams(PlayerLogic* target) { targetPlayer = target; }

void PA_PassBallGlobe::OnStart() {
    accumTime = 0;
    if (targetPlayer) player.FaceAt(*targetPlayer);
    Anim().SetTrigger("pass");
    state = State::KickAnim;
}

void PA_PassBallGlobe::OnUpdate() {
    accumTime += Clock::Delta();
    if (state == State::KickAnim && accumTime >= kSwing) {
        PlayerLogic* receiver = targetPlayer.Get();
        const Vec3 way = receiver ? receiver->Position() - player.Position() : player.Owner().Forward() * 50.0f;
        LetGo();
        Ball::Instance()->PassWithVelocity(player, Lob(Normalized(way), Clamp(glm::length(way), 10.0f, 20.0f)), true);
        FollowControl(receiver);
        state = State::AfterPass;
        accumTime = 0;
    } else if (state == State::AfterPass && accumTime > kFollowThrough) {
        Ball::Instance()->ClearShooter();
        SetActionFinished();
    }
}

void PA_WaitPassBall::OnStart() {
    lastBallPos = Ball::Instance()->Position();
    lastDistanceToMe = glm::distance(lastBallPos, player.Position());
    Listen<&PA_WaitPassBall::OnBallChangeOwner>(*this);
}

void PA_WaitPassBall::OnUpdate() {
    player.FaceAtBall();
    const Vec3 ball = Ball::Instance()->Position();
    const float distance = glm::distance(ball, player.Position()), moved = glm::distance(ball, lastBallPos);
    lastBallPos = ball;
    if (distance > lastDistanceToMe || (distance < 2 && moved < 0.1f)) TakeBall();
}

void PA_WaitPassBall::TakeBall() {
    Ball& ball = *Ball::Instance();
    ball.SetPosition(player.Position(), false);
    ball.SetPlayerOwner(&player, true);
    SetActionFinished();
}

void PA_WaitPassBall::OnBallChangeOwner(const EvnBallChangeOwner& event) {
    if (event.playerBallOwner) SetActionFinished();
}

void PA_WaitPassBall::OnFinish() { StopListening<&PA_WaitPassBall::OnBallChangeOwner>(*this); }

}   // namespace korvanta
