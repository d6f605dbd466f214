/*
 * Chooses which virtual camera shows the match and keeps the play well placed in its picture. The
 * switching methods point a view at its targets and lead to SwitchTo, which raises that view's
 * priority over the others and decides between a cut and a blend. OnFrame meanwhile smooths the
 * framing of the ball and carries out a delayed return to the normal view. Views share
 * targetGroup: slot 0 holds the ball or a shooter, slot 1 a player, slot 2 whatever TurnTo names.
 * OnStart must run first, since it finds the camera and the brain.
 */
#include "game/match/world/game_camera.h"

#include <cmath>

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/scene/value_types.h"
#include "game/core/layer.h"
#include "game/core/math_utils.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/field.h"

namespace korvanta {

void GameCamera::Describe(Fields<GameCamera>& f) {
    f("targetGroup", &GameCamera::targetGroup).Required();
    f("ballWithUs", &GameCamera::ballWithUs);
    f("ballWithThem", &GameCamera::ballWithThem);
    f("backFromThem", &GameCamera::backFromThem);
    f("vcams", &GameCamera::vcams);
}

void GameCamera::OnStart() {
    cam = Owner().Get<Camera>();
    brain = Owner().Get<CameraBrain>();
    if (brain) defBlend = brain->blend;
    // Kept as the scene set it, because SwitchToCelebration overwrites the view's own offset with
    // a turned one.
    if (!vcams.empty()) celebrationOffset = View(GameCameraMode::Celebration).followOffset;
    SetTargetGroup();
    camState = GameCameraState::None;
}

void GameCamera::OnFrame() {
    // In the other modes slot 1 keeps whom the switch put there, such as the player of a close-up.
    if (cameraMode == GameCameraMode::Normal || cameraMode == GameCameraMode::SpecialAction) RefreshTargetGroup();
    // Never in haste: the ball may be won and lost again within a second.
    constexpr float kCalm = 0.35f, kRise = 0.3f, kRetreat = 10;   // seconds; parts of the picture and metres a second
    const Vec2 next = Framing();
    HoldBall({SmoothDamp(held.x, next.x, shifts.x, kCalm, Clock::Delta(), kRise),
              SmoothDamp(held.y, next.y, shifts.y, kCalm, Clock::Delta(), kRetreat)});
    if (camState != GameCameraState::WaitToGoToNormal) return;
    accumTime += Clock::UnscaledDelta();
    if (accumTime <= MinTimeInCloseUp) return;
    camState = GameCameraState::None;
    SwitchTo(GameCameraMode::Normal, defImmediate, ActivePriority);
}

// Whoever attacks sees where to pass and shoot, whoever defends the goal behind him.
Vec2 GameCamera::Framing() const {
    const auto* ball = Ball::IfAny();
    if (!ball) return held;
    const float z = ball->Position().z;
    const bool isTheirs = ball->lastTeamOwner && ball->lastTeamOwner->GetTeamSide() == TeamSide::Team2;
    const float height = (isTheirs ? ballWithThem : ballWithUs).At(z);
    const bool isHighUp = ball->GetBallPlayerOwner() && ball->GetBallPlayerOwner()->IsInSpecialKick();
    return {isHighUp ? std::min(height, 0.66f) : height, isTheirs ? backFromThem.At(z) : 0};   // a super kick is seen below the score
}

// From farther back more of the pitch fits in, and a longer lens keeps the people as large.
void GameCamera::HoldBall(Vec2 framing) {
    if (vcams.empty()) return;
    const float z = Ball::IsAvailable() ? Ball::Instance()->Position().z : 0;
    for (const auto mode : {GameCameraMode::Normal, GameCameraMode::CloseUp}) {
        VirtualCamera& view = View(mode);
        // Takes off the metres that the last call added, which gives back the scene's own offset.
        // So held must match what the views carry, or the offset would creep from frame to frame.
        const Vec3 near = view.followOffset - Vec3(0, 0, held.y);
        view.screenPlace.y = framing.x;
        view.followOffset.z = near.z + framing.y;
        // With a reach of 60 and the ball at 40 there are 20 metres left, so an offset that wants
        // to go from 16 to 26 gets to 20.
        const float back = Clamp(view.reach.z - z, near.z, view.followOffset.z);   // as far as it gets
        const float lens = 0.3153f + 0.0035f * framing.y;                          // half the picture's height, a metre away
        // Narrows the lens as the distance grows. An offset of 12 up and 16 back, with no extra
        // metres, gives twice atan(0.3153), about 35 degrees. Ten metres more give 0.3503 times 20
        // / 28.6, and about 27.5 degrees.
        view.fieldOfView = 2 * glm::degrees(std::atan(lens * std::hypot(near.y, near.z) / std::hypot(near.y, back)));
    }
    held = framing;
}

// Nobody wants to be swung round or carried across the pitch: then the picture is cut.
static bool IsFarAway(const Object& from, const VirtualCamera& next) {
    // The place of a view that is led by its targets is worked out from target, sway, offset and
    // reach. Other views are taken where they stand.
    const bool isLed = next.follow && next.lookAt && !next.staysInPlace;
    const auto* group = isLed ? next.follow->Get<TargetGroup>() : nullptr;
    const Vec3 led = isLed ? (group ? group->Middle() : next.follow->Position()) * next.sway + next.followOffset : Vec3(0);
    const Vec3 place = isLed ? glm::clamp(led, -next.reach, next.reach) : next.Owner().Position();
    const Vec3 before = from.Forward(), after = isLed ? -next.followOffset : next.Owner().Forward();
    // Headings are compared flat, without their tilt. From (0, 12, 16) to (0, 12, 30) is 14
    // metres, so it is a cut even if both look the same way.
    return glm::distance(from.Position(), place) > 12 || Angle({before.x, 0, before.z}, {after.x, 0, after.z}) > 70;
}

void GameCamera::SwitchTo(GameCameraMode camMode, bool immediate, int activePriority) {
    if (!brain) Log::Info("GameCamera.SwitchTo called without Start being called first");
    cameraMode = camMode;
    camState = GameCameraState::None;   // who waited for the normal view waits no more
    const int inTheWay = camMode == GameCameraMode::PenaltyTeam1 ? Layer::StadiumDecorations : 0;   // near goal and what is behind it
    // Set on every switch, so leaving that penalty view brings the hidden layer back.
    if (cam) cam->layers = ~static_cast<std::uint32_t>(inTheWay);
    const auto next = static_cast<std::size_t>(camMode);
    // Must be asked before the priorities change below, while the old view is still on top. A mode
    // without a camera skips the comparison.
    const VirtualCamera* shown = brain && next < vcams.size() && vcams[next] ? brain->Shown() : nullptr;
    const bool isCut = immediate || (shown && IsFarAway(shown->Owner(), *vcams[next]));
    defBlend.style = isCut ? CameraBlend::Style::Cut : CameraBlend::Style::EaseInOut;
    if (brain) brain->blend = defBlend;
    if (isCut) {
        // A cut has nothing to glide from, so the framing jumps to its goal and the smoothing
        // starts again from rest.
        shifts = Vec2(0);
        HoldBall(Framing());
    }
    for (std::size_t i = 0; i < vcams.size(); ++i)
        if (vcams[i]) vcams[i]->priority = i == static_cast<std::size_t>(camMode) ? activePriority : BackgroundPriority;
}

VirtualCamera& GameCamera::View(GameCameraMode mode) const { return *vcams.at(static_cast<std::size_t>(mode)); }

void GameCamera::Aim(GameCameraMode mode, Object* follow, Object* lookAt, bool immediate, int activePriority) {
    View(mode).follow = follow;
    View(mode).lookAt = lookAt;
    SwitchTo(mode, immediate, activePriority);
}

// --- what the views hold between them ---

void GameCamera::SetMember(std::size_t slot, Object* target, float weight) {
    auto& members = targetGroup->members;
    if (members.size() <= slot) members.resize(slot + 1);
    members[slot] = {target, weight, 1};
}

void GameCamera::SetTargetGroup() {
    if (Ball::IsAvailable()) SetMember(0, &Ball::Instance()->Owner(), 1);
    RefreshTargetGroup();
}

void GameCamera::RefreshTargetGroup() {
    const auto* teams = TeamManager::IfAny();
    const auto* player = teams ? teams->GetControlledPlayer() : nullptr;
    SetMember(1, player ? &player->Owner() : nullptr, 0.1f);   // with nobody to steer, the ball alone
}

void GameCamera::SetTargetGroupForReplay(Object& gk, Object&) {
    SetMember(0, &Ball::Instance()->Owner(), 1);
    SetMember(1, &gk, 1);
}

void GameCamera::TurnTo(Object* other, float share) {
    // Beside the ball's weight of 1, share / (1 - share) is the weight that makes up this share of
    // both: 0.75 gives 3, which is 3 parts of 4. A share of 1 would divide by zero; the cap stops
    // at a weight of 49.
    share = std::min(share, 0.98f);
    SetMember(2, share > 0 ? other : nullptr, share / (1 - share));
}

// --- views ---

void GameCamera::SwitchToNormal(bool immediate) {
    SetTargetGroup();
    View(GameCameraMode::Normal).follow = targetGroup->Owner();
    View(GameCameraMode::Normal).lookAt = targetGroup->Owner();
    const bool justClose = cameraMode == GameCameraMode::CloseUp &&
                           (Clock::LocalNow() - closeUpStartTime).TotalSeconds() <= static_cast<double>(MinTimeInCloseUp);
    if (!justClose) {
        SwitchTo(GameCameraMode::Normal, immediate, ActivePriority);
        return;
    }
    // The wait counts from this call: asked 1 second into a close-up, the normal view comes about
    // 2.5 seconds after the close-up began. Any SwitchTo in between calls it off.
    defImmediate = immediate;
    camState = GameCameraState::WaitToGoToNormal;
    accumTime = 0;
}

void GameCamera::SwitchToFreeKick(Object& kicker, bool immediate) {
    // Moves the camera out to the side where the ball lies: with the ball at x = 15 it stands
    // about 10 metres to that side of the kicker.
    View(GameCameraMode::FreeKick).followOffset.x = 0.67f * Ball::Instance()->Position().x;
    Aim(GameCameraMode::FreeKick, &kicker, Field::Instance()->GetGoalTransform(TeamSide::Team2), immediate);
}

void GameCamera::SwitchToCloseUp(Object& targetPlayer, bool immediate) {
    closeUpStartTime = Clock::LocalNow();
    // A slot that exists already gets just a new target and keeps the weight it had.
    if (targetGroup->members.size() < 2) SetMember(1, &targetPlayer, 0.1f);
    else targetGroup->members[1].target = targetPlayer;
    SwitchTo(GameCameraMode::CloseUp, immediate, ActivePriority);
}

void GameCamera::SwitchToInjure(Object& targetPlayer, bool immediate) {
    closeUpStartTime = Clock::LocalNow();
    Aim(GameCameraMode::Injure, &targetPlayer, &targetPlayer, immediate);
}

void GameCamera::SwitchToReplay(bool immediate) {
    Object& ball = Ball::Instance()->Owner();
    Aim(GameCameraMode::Replay, &ball, &ball, immediate);
}

// From where he looks now, however he turns and dances.
void GameCamera::SwitchToCelebration(Object& scorer, bool immediate) {
    // Turned once, from the scene's offset. Turning the view's current offset instead would add up
    // from one celebration to the next.
    View(GameCameraMode::Celebration).followOffset = scorer.Rotation() * celebrationOffset;
    Aim(GameCameraMode::Celebration, &scorer, &scorer, immediate);
}

void GameCamera::SwitchToSpecialActionCam(Object& targetPlayer, bool immediate) {
    Aim(GameCameraMode::SpecialAction, &targetPlayer, &Ball::Instance()->Owner(), immediate, MostActivePriority);
}

void GameCamera::SwitchToCupCelebration(bool immediate) {
    camState = GameCameraState::None;
    Aim(GameCameraMode::CupCelebration, nullptr, nullptr, immediate);
}

void GameCamera::SwitchToKickToTargets(Object& refPoint, Object& goal, bool immediate) {
    Aim(GameCameraMode::KickToTargets, &refPoint, &goal, immediate);
}

// Its own camera keeps the targets that the scene gave it.
void GameCamera::SwitchToKickBalls(Object& refPoint, bool immediate) {
    View(GameCameraMode::KickToTargets).follow = refPoint;
    View(GameCameraMode::KickToTargets).lookAt = refPoint;
    SwitchTo(GameCameraMode::KickBalls, immediate, ActivePriority);
}

void GameCamera::SwitchToTeam1PenaltyReplay(Object& shooter, Object& gk, bool immediate) {
    // The shooter takes the ball's slot, so the group lies between him and the keeper until
    // SetTargetGroup puts the ball back.
    SetMember(0, &shooter, 1);
    SetMember(1, &gk, 1);
    SwitchTo(GameCameraMode::Team1PenaltyReplay, immediate, ActivePriority);
}

void GameCamera::SwitchToTeam2PenaltyReplay(Object& shooter, Object& gk, bool immediate) {
    SetMember(0, &shooter, 1);
    SetMember(1, &gk, 1);
    SwitchTo(GameCameraMode::Team2PenaltyReplay, immediate, ActivePriority);
}

void GameCamera::SwitchToReplayAngle(GameCameraMode mode, Object& gk, Object& shooter, bool immediate) {
    // The group is filled before the switch, because IsFarAway measures the distance by the
    // group's middle.
    SetTargetGroupForReplay(gk, shooter);
    Aim(mode, &targetGroup->Owner(), &Ball::Instance()->Owner(), immediate);
}

// --- the human's hand on it ---

bool GameCamera::CanMoveCtrlPlayer() const {
    return cameraMode == GameCameraMode::Normal || cameraMode == GameCameraMode::CloseUp || cameraMode == GameCameraMode::Replay;
}

void GameCamera::ChangeCamPosAndRot(float dx, float dy) {
    const float dt = Clock::Delta();
    const Vec3 ball = Ball::Instance()->Position(), place = Owner().Position();
    // The turn supplies just x and z. Height comes from dy, where 1 held for 0.02 seconds lifts
    // the camera by 0.2 metres, between MinPosY and MaxPosY.
    const Vec3 turned = Vector3Ex::RotateVector(place - ball, dt * dx * 50);
    View(GameCameraMode::Replay)
        .Owner()
        .SetPosition({ball.x + turned.x, Clamp(place.y + dt * dy * 10, MinPosY, MaxPosY), ball.z + turned.z});
}

void GameCamera::ChangeCamDistance(float deltaDistance) {
    Object& view = View(GameCameraMode::Replay).Owner();
    const float distance = glm::distance(view.Position(), Ball::Instance()->Position()) + deltaDistance;
    // A step that would leave the range is dropped whole: at 68 metres, 5 more would make 73, so
    // nothing moves.
    if (distance >= MinDistance && distance <= MaxDistance) view.SetPosition(view.Position() - Owner().Forward() * deltaDistance);
}

Camera* GameCamera::GetCamera() const { return cam.Get(); }

Object* GameCamera::GetCelebrationCamTransform() const { return &View(GameCameraMode::Celebration).Owner(); }

}   // namespace korvanta
