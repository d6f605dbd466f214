#include "game/match/players/actions/run_action.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/motion/animator.h"
#include "game/match/hud/controls.h"
#include "game/match/hud/input_manager.h"
#include "game/match/players/actions/duel_actions.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/player_mover.h"
#include "game/match/players/player_props.h"
#include "game/match/players/player_ui.h"
#include "game/match/players/teams/special_kick_manager.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_action_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/field.h"
#include "game/squad/cards/player_data_props.h"

namespace korvanta {

namespace {

constexpr float kExhausted = 0.1f, kVeryExhausted = 0.05f, ExhaustedMultiplier = 0.5f;

TeamActionManager* Meter(const PlayerLogic& player) { return player.GetTeam() ? player.GetTeam()->GetTeamActionManager() : nullptr; }

bool HasSuperSpeed(const PlayerLogic& player) {
    const auto* meter = Meter(player);
    return meter && meter->IsActionActive(SpecialActionType::SuperSpeed);
}

// Under the thumb that steers him
void ShowStick(const PlayerLogic& player) {
    if (player.IsTheControlledPlayer() && Ask(&InputManager::showVirtualGamePad))
        Tell(&GamepadUI::ShowAtScreenPos, InputManager::Instance()->GetTapDownPos());
}

}   // namespace

void PA_RunToDir::SetStartParams(Vec3 dir, bool wantsSprint, Object* lookingTo, bool afterBall, float speedMultiplier) {
    tryToSprint = wantsSprint;
    keepLookingTo = lookingTo;
    persuitBall = afterBall;
    npcSpeedMultiplier = speedMultiplier;
    updateTargetPos = true;
    isSprinting = false;
    Aim(dir);
}

void PA_RunToDir::SetStartParamsPoint(Vec3 target, bool wantsSprint, Object* lookingTo) {
    SetStartParams(Vec3(0), wantsSprint, lookingTo, false, 1);
    updateTargetPos = false;
    targetWorldPos = Field::Instance()->ClampPositionToBeInsideField(target, 0);
}

// Four times as far ahead as the way is long, on the pitch.
void PA_RunToDir::Aim(Vec3 dir) {
    movDir = dir;
    targetWorldPos = Field::Instance()->ClampPositionToBeInsideField(player.Position() + dir * 4.0f, 0);
}

void PA_RunToDir::ChangeDir(Vec3 dir, bool wantsSprint, Object* lookingTo) {
    persuitBall = false;
    Reaim(dir, wantsSprint, lookingTo);
    ShowStick(player);   // he may have begun by himself
}

void PA_RunToDir::ChangePoint(Vec3 newTarget, bool wantsSprint) {
    const bool wasSprinting = isSprinting;
    SetStartParamsPoint(newTarget, wantsSprint, nullptr);
    isSprinting = wasSprinting;   // goes on, or ends as it should
    Mover().UpdateTargetPoint(targetWorldPos, !player.IsTheControlledPlayer());
}

void PA_RunToDir::Reaim(Vec3 dir, bool wantsSprint, Object* lookingTo) {
    keepLookingTo = lookingTo;
    tryToSprint = wantsSprint;
    updateTargetPos = true;
    Aim(dir);
    Mover().UpdateTargetPoint(targetWorldPos, !player.IsTheControlledPlayer());
}

// Whether he sprints

// A hard press or a long pull of the thumb, a key or the gamepad's trigger
bool PA_RunToDir::HandWantsSprint() const {
    if (GamePad::GetButtonSprint()) return true;
    const auto& touches = Input::Touches();
    if (Input::HasTouchPressure() && !touches.empty() && touches.front().pressure > 2) return true;
    const auto* hands = InputManager::IfAny();
    return hands && (hands->GetSprintKeyDown() || hands->GetMoveDeltaPos() > GamepadUI::GamepadBkgDiv2);
}

bool PA_RunToDir::WantSprint() const {
    return tryToSprint || (player.IsTheControlledPlayer() && HandWantsSprint()) || HasSuperSpeed(player);
}

float PA_RunToDir::BaseSpeed() const { return player.HasBall() ? Props().GetSpeedWithBall() : Props().GetSpeed(); }

float PA_RunToDir::Sprint(bool wants) {
    const float stamina = player.GetPlayerData()->GetMatchStamina();
    const bool isExhausted = stamina < kExhausted, hasSuperSpeed = HasSuperSpeed(player);
    if (wants && !isSprinting && (hasSuperSpeed || (!isExhausted && !player.GetPlayerData()->IsInjured()))) {
        isSprinting = true;
        if (player.UI() && Meter(player) && !hasSuperSpeed) player.UI()->ShowStamina();
        player.ActivateFX(PlayerFX::CircularAura);
    } else if (isSprinting && (!wants || (stamina < kVeryExhausted && !hasSuperSpeed))) {
        isSprinting = false;
        if (player.UI()) player.UI()->HideStamina();
        player.DeactivateSprintFX();
    }
    const float speed =
        npcSpeedMultiplier * BaseSpeed() * (isSprinting ? Props().GetSprintSpeedMultiplier() : 1) * (isExhausted ? ExhaustedMultiplier : 1);
    Mover().ChangeMaxSpeed(speed);
    return speed;
}

// The run

void PA_RunToDir::OnStart() {
    dribblingLeft = 0;
    const bool isControlled = player.IsTheControlledPlayer();
    PlayerMover& mover = Mover();
    const float speed = Sprint(WantSprint());
    BeginTurn();
    const PlayerMover::Move move{.target = targetWorldPos, .speed = speed};
    if (isControlled) mover.StartMoveNoEvade(move);
    else mover.StartMoveEvade(move);
    ShowStick(player);
    Anim().SetBool("injured", player.GetPlayerData()->IsInjured());
    maxSpeed = BaseSpeed() * Props().GetSprintSpeedMultiplier();
    if (mover.IsFinished()) SetActionFinished();
    else Anim().SetBool("move", true);
}

// A sharp first turn takes its time and costs speed; a slight one is done at once.
void PA_RunToDir::BeginTurn() {
    const Vec3 way = targetWorldPos - player.Position();
    turn = 1;
    if (way.x == 0 && way.z == 0) return;
    const float heading = glm::degrees(std::atan2(way.x, way.z));
    const Vec3 forward = player.Owner().Forward();
    const float angle = std::abs(DeltaAngle(glm::degrees(std::atan2(forward.x, forward.z)), heading));
    toQuat = FromEuler({0, heading, 0});
    if (angle <= 30) return player.Owner().SetRotation(toQuat);
    Mover().DecSpeed(1 - angle / 360);
    fromQuat = player.Owner().Rotation();
    turn = 0;
    turnSpeed = 360 / angle;
}

void PA_RunToDir::TurnOn() {
    turn = std::min(turn + Clock::Delta() * turnSpeed, 1.0f);
    player.Owner().SetRotation(Slerp(fromQuat, toQuat, turn));
}

void PA_RunToDir::OnUpdate() {
    const bool isControlled = player.IsTheControlledPlayer();
    if (persuitBall) Reaim(Normalized(Ball::Instance()->Position() - player.Position()), false, nullptr);
    if (turn < 1) {
        TurnOn();
    } else if (updateTargetPos) {
        Aim(movDir);
        Mover().UpdateTargetPoint(targetWorldPos, !isControlled);
    }
    Sprint(WantSprint());
    dribblingLeft = std::max(dribblingLeft - Clock::Delta(), 0.0f);
    if (Meter(player) && !HasSuperSpeed(player)) Props().UpdateStaminaDuringMatch(true, isSprinting);
    if (isControlled && StealsOnTheWay()) return;
    const float speed = Mover().GetCurrentSpeed();
    Anim().SetFloat("runBTParam", Lerp(0.0f, 2.0f, speed / maxSpeed));
    Anim().SetFloat("speedMultiplier", Lerp(1.0f, 2.0f, speed * 0.125f));
    if (Mover().IsFinished()) Arrive();
}

// The human's player who runs into an opponent's ball pokes at it.
bool PA_RunToDir::StealsOnTheWay() {
    const auto* film = SpecialKickManager::IfAny();
    const Ball& ball = *Ball::Instance();
    const PlayerLogic* holder = ball.GetBallPlayerOwner();
    if ((film && film->IsInActionMode()) || !holder || holder->GetOpposingTeamSide() != player.GetTeamSide()) return false;
    if (holder->HasBallInHands()) return false;
    if (glm::distance(player.Position(), ball.Position()) >= 2) return false;
    Anim().SetBool("move", false);
    SetActionFinished();
    player.StartAction_AttemptSteal(true);
    return true;
}

void PA_RunToDir::Arrive() {
    const Vec3 seen = keepLookingTo ? keepLookingTo->Position() : Ball::Instance()->Position();
    player.FaceAt({seen.x, 0, seen.z});
    player.StopMove();
    SetActionFinished();
}

void PA_RunToDir::Dribble(DribbleType dribbleVariation) {
    if (IsDribbling()) return;
    Anim().SetInt("variation", static_cast<int>(dribbleVariation));
    Anim().SetTrigger("dribble");
    if (player.UI()) player.UI()->ShowStaminaFor(1);
    dribblingLeft = PA_Dribble::GetAnimLen(dribbleVariation);
}

void PA_RunToDir::OnFinish() {
    isSprinting = false;
    turn = 1;
    const bool isExhausted = player.GetPlayerData()->GetMatchStamina() < kExhausted;
    Mover().ChangeMaxSpeed(BaseSpeed() * (isExhausted ? ExhaustedMultiplier : 1));
    if (player.UI()) player.UI()->HideStamina();
    player.DeactivateSprintFX();
    if (player.IsGoalKeeper() && !player.MayUseHands()) player.CatchBall(false);   // he does not pick it up again
}

}   // namespace korvanta
