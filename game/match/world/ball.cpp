/*
 * Keeps two records of the ball in step: the scene object that is seen, and ballInfo, from which
 * the flight is reckoned. A change of holder goes through SetPlayerOwner, which hangs the ball on
 * the player's bone or lets it go. SwitchToMovementMode does what a new mode needs on entry and
 * relies on the owner being set by then. After the steps OnLateFrame corrects what is shown.
 * Replay calls go to a recorder that exists only once StartRecording has made it.
 */
#include "game/match/world/ball.h"

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"
#include "game/app/quality_manager.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/match_statistics.h"
#include "game/match/players/player_action.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball_trail.h"
#include "game/match/world/field.h"

// The ball's state: who holds it, where it is put, what it shows. How it flies, what it meets and how it is kicked
// stand in ball_flight.cpp, ball_collisions.cpp and ball_launches.cpp.
namespace korvanta {

void Ball::Describe(Fields<Ball>& f) {
    f("radius", &Ball::radius).Range(0.01, 5);
    // Above 1 the ball would rise from the ground faster than it came down.
    f("bounciness", &Ball::bounciness).Range(0, 1);
    f("ballGoalMarker", &Ball::ballGoalMarker);
    f("drawPredictionLine", &Ball::drawPredictionLine);
}

void Ball::OnCreate() {
    // The order is that of BallFX, since ActivateFX takes the enum's value as the index:
    // Electricty, 0, is the first and BlueHit, 5, the last.
    constexpr std::array kEffects{"Particles/CFXM_ElectricityBall", "Particles/CFXM4_Plasma Ball Bigger", "Particles/CFXM3_IceBall_A",
                                  "Particles/CFXM3_Fireball_B",     "Particles/CFXM3_SuperShoot",         "Particles/CFXM3_Hit_Fire_B_Air"};
    SceneSingleton::OnCreate();
    for (std::size_t i = 0; i < kEffects.size(); ++i) particlesEffect[i] = Resources::Load<Template>(kEffects[i]);
}

void Ball::OnDestroy() {
    // The marker is made beside the ball, not beneath it, and so would not go with it.
    engine::Destroy(ballMarker);
    SceneSingleton::OnDestroy();
}

void Ball::OnTriggerEnter(Collider&) { StopTrail(); }

void Ball::OnLateFrame() {
    Object& self = Owner();
    // On a scaled bone it keeps its size.
    if (const Object* parent = self.Parent()) self.SetLocalScale(Vec3(BallScale) / parent->LocalScale());
    if (MatchManager::IsReady() && IsGrounded()) {
        const Vec3 place = self.Position();
        self.SetPosition({place.x, GetScaledRadius(), place.z});
    }
    const bool isMeantForOne = playerOwner || movementMode == BallMovementMode::MagneticPass;
    if (isMeantForOne && Ask(&MatchManager::IsCurrentStatePlaying)) ComeToFoot();
    // Taken after the correction, so that the next frame goes on from where the ball was seen, not
    // from where the step had put it.
    shownAt = self.Position();
    // Where nothing casts a shadow, the mark tells how high it flies.
    if (engine::Quality().shadows != ShadowQuality::Off || playerOwner) return ShowPosMarker(false, {});
    if (!ballMarker) CreateBallMarker();
    UpdateBallMarker();
}

// Whoever takes it is seen to get it. From farther away somebody has placed it.
void Ball::ComeToFoot() {
    // At 60 frames a second a step is 1 metre: a ball 3 metres off comes over several frames, one
    // 8 metres off jumps at once, unless its holder is reacting. ballInfo is left alone.
    constexpr float kFastest = 60, kReach = 5;   // metres a second, metres
    const Vec3 way = Position() - shownAt;
    const float distance = glm::length(way), step = kFastest * Clock::Delta();
    const bool isSaved = playerOwner && playerOwner->IsReacting();
    if (distance > step && (distance < kReach || isSaved)) Owner().SetPosition(shownAt + way * (step / distance));
}

// --- questions ---

PlayerLogic* Ball::GetBallPlayerOwner() const { return playerOwner.Get(); }

PlayerLogic* Ball::GetLastPlayerOwner() const { return lastPlayerOwner ? lastPlayerOwner.Get() : playerOwner.Get(); }

void Ball::SetLastPlayerOwner(PlayerLogic* player) { lastPlayerOwner = player; }

PlayerLogic* Ball::GetShooter() const { return playerShooter.Get(); }

Team* Ball::GetTeamOwner() const { return playerOwner ? playerOwner->GetTeam() : nullptr; }

void Ball::SetTeamOwner(Team* team) { lastTeamOwner = team; }

bool Ball::IsLooseForMoreThanSecs(float secs) const {
    // The stamp is set on entering Free and stays when somebody takes the ball, so this alone does
    // not say that it is loose now.
    return (Clock::LocalNow() - looseTimeStamp).TotalSeconds() > static_cast<double>(secs);
}

// Counts on the out-of-bounds values standing together in FieldLocation, from OOBRight to OOBUp.
bool Ball::IsOutOfField() const { return fieldPosition >= FieldLocation::OOBRight && fieldPosition <= FieldLocation::OOBUp; }

SphereCollider* Ball::GetCollider() const { return Owner().Get<SphereCollider>(); }

const Field& Ball::Pitch() const { return *Field::Instance(); }

// --- placing ---

void Ball::InitMatch() {
    trail = BallTrail::Instance();
    ballInfo = BallInfo(Position());
    SwitchToMovementMode(BallMovementMode::Stopped);
}

void Ball::ResetBallToKickOff() {
    ResetFieldLocation();
    // Has to come before lastPlayerOwner is cleared, because letting go of a holder records him
    // there.
    SetPlayerOwner(nullptr, true);
    lastPlayerOwner = nullptr;   // nobody has passed to who kicks off
    Owner().SetPosition({0, GetScaledRadius(), 0});
    ballInfo = BallInfo(Position());
    ForgetWay();
}

void Ball::ResetFieldLocation() {
    DeactivateFX();
    // ReportGoal is silent while this is set, so the next goal counts only once it is cleared.
    goalNotified = false;
}

// A ball that is put somewhere else has met nothing on the way there.
void Ball::ForgetWay() {
    // Two records of the way must go: ballInfo's, which CheckCollisions searches, and the sweep's.
    // With one left, the ball could still meet something between the old place and the new.
    ballInfo.ResetPrevPosition();
    if (auto* sweep = Owner().Get<TriggerSweep>()) sweep->Jump();
}

void Ball::SetPosition(Vec3 pos, bool checkCollisions) {
    // Comes first, because entering Stopped sets the ball down where it was; the lines below then
    // overrule that.
    SwitchToMovementMode(BallMovementMode::Stopped);
    pos.y = GetScaledRadius();
    Owner().SetPosition(pos);
    ballInfo.SetPosition(pos);
    ballInfo.velocity = Vec3(0);
    if (!checkCollisions) ForgetWay();
    StopTrail();
}

// Leaves the ball Free where SetPosition leaves it Stopped, and keeps a height above the ground:
// from y = 3 it falls in the next steps, while y = 0 becomes 0.216.
void Ball::TelePort(Vec3 pos) {
    SwitchToMovementMode(BallMovementMode::Free);
    pos.y = std::max(pos.y, GetScaledRadius());
    Owner().SetPosition(pos);
    ballInfo.SetPosition(pos);
    ballInfo.velocity = Vec3(0);
    ForgetWay();
    // Entering Free may have begun a trail, so this has to come after it.
    StopTrail();
}

void Ball::Stop() {
    SwitchToMovementMode(BallMovementMode::Free);
    ballInfo.velocity = Vec3(0);
}

// --- modes and ownership ---

void Ball::Release() {
    // Asked first, so that a second call does not replace the remembered holder with nobody.
    if (playerOwner) lastPlayerOwner = playerOwner;
    playerOwner = nullptr;
    if (Owner().Parent()) {
        Owner().SetParent(nullptr, true);
        // Under a bone the local scale was divided by the bone's; without a parent the plain value
        // is right again.
        Owner().SetLocalScale(Vec3(BallScale));
    }
}

void Ball::TakePlaceOfObject() {
    const Vec3 place = Position();
    // The opposite way to UpdateFromBallInfo: here the object's place wins, since a held ball
    // follows a bone and its flight must start from there. One held at 0.1 starts at 0.216.
    ballInfo.SetPosition({place.x, std::max(place.y, GetScaledRadius()), place.z});
}

void Ball::BeginTrail() {
    if (!drawTrail || !trail) return;
    trail->Initialize(Owner());
    trail->StartTrail();
    trail->speed = 1000;
}

void Ball::StopTrail() {
    if (trail) trail->activeTrail = false;
}

// The owner in the event is null when nobody holds the ball. One change may post it twice: on
// entering Free, and again at the end of SetPlayerOwner.
void Ball::DispatchOwner() { Post(EvnBallChangeOwner{.playerBallOwner = playerOwner}, this); }

void Ball::SwitchToMovementMode(BallMovementMode mode) {
    // For the mode it already has, the loose time is not restarted, the trail not begun anew and
    // the parent not touched.
    if (mode == movementMode) return;
    movementMode = mode;
    switch (mode) {
        case BallMovementMode::Stopped: {
            Release();
            TakePlaceOfObject();
            Owner().SetPosition(ballInfo.Position());
            // Nobody is barred from a stopped ball. Free keeps the shooter, so that he does not
            // take back his own shot at once.
            playerShooter = nullptr;
            break;
        }
        case BallMovementMode::Free:
            Release();
            TakePlaceOfObject();
            BeginTrail();
            looseTimeStamp = Clock::LocalNow();
            DispatchOwner();
            break;
        case BallMovementMode::AttachedToPlayer:
            StopTrail();
            if (!playerOwner || !playerOwner->BallProxyT()) break;
            Owner().SetPosition(playerOwner->BallProxyT()->Position());
            ballInfo.SetPosition(Position());
            break;
        // Like Free, but it posts no event and does not start the loose time.
        case BallMovementMode::MagneticPass:
            Release();
            TakePlaceOfObject();
            BeginTrail();
            break;
    }
}

void Ball::SetPlayerOwner(PlayerLogic* player, bool attachBall) {
    // For the same player nothing happens, even when attachBall differs from the call before.
    if (playerOwner == player) return;
    if (Owner().Parent() && !playerOwner) Log::Error("Ball attached but owner is null");
    if (playerOwner) lastPlayerOwner = playerOwner;
    playerShooter = nullptr;
    // Set before anything is attached or released: entering AttachedToPlayer reads it, and
    // Release, finding nobody, leaves lastPlayerOwner as it was just set.
    playerOwner = player;
    if (player) player->ClearPassLock();

    if (attachBall && player) {
        Attach(*player);
    } else if (attachBall) {
        // Called by itself, because with the mode already Free the switch returns at once and
        // would leave the ball on the bone.
        Release();
        SwitchToMovementMode(BallMovementMode::Free);
    }

    Team* team = player ? player->GetTeam() : nullptr;
    if (team) lastTeamOwner = team;
    if (team && team->GetControlledBy() == TeamControlledBy::Human && Ask(&MatchManager::IsCurrentStatePlaying)) {
        TeamManager::Instance()->SetControlledPlayer(player, true);
        if (!player->IsGoalKeeper()) player->StartAction_RunToDir(team->GetDirectionToGoal(), {}, true);
    }
    // Last, so that listeners find owner, mode and parent already changed.
    DispatchOwner();
}

void Ball::Attach(PlayerLogic& player) {
    if (player.BallProxyT()) Owner().SetParent(player.BallProxyT(), true);
    if (player.GetCurrentActionType() == PlayerActionType::KickToGoal) {
        Log::Info("New ball owner: {0} was kicking. Action cancelled frm: {1}", player.GetName(), Clock::Frame());
        player.CancelAllActions(true);
        player.ResetAnimator();
    }
    player.Think();
    // Of a pass in flight, the passer is the last who held the ball.
    if (lastPlayerOwner && lastPlayerOwner->IsPlayerInPassBallAction() && player.GetTeamSide() == TeamSide::Team1 &&
        lastPlayerOwner->GetTeamSide() == TeamSide::Team2)
        MatchStatistics::RegisterMatchAction(MatchActionTypes::PASS_INTERCEPTED, TeamSide::Team1, player.GetPlayerId());
    // Straight from one holder to the next the mode is the same and this does nothing;
    // MoveWithOwner then brings the ball to the new bone.
    SwitchToMovementMode(BallMovementMode::AttachedToPlayer);
    // Otherwise the old speed would be there again when the ball is let go.
    ballInfo.velocity = Vec3(0);
}

// --- effects and markers ---

void Ball::ActivateFX(BallFX fx) {
    DeactivateFX();
    // None just clears the effect before. It must leave here, since -1 is no index.
    if (fx == BallFX::None) return;
    const auto& effect = particlesEffect[fx];
    if (!effect) return;
    Object& shown = Clone(*effect, &Owner());
    shown.SetLocalPosition(Vec3(0));
    shown.SetLocalRotation(kNoRotation);
    currentEffect = shown;
}

void Ball::DeactivateFX() {
    engine::Destroy(currentEffect);
    currentEffect = nullptr;
}

namespace {
constexpr float kMarkerHeight = 0.02f;
}

void Ball::CreateBallMarker() {
    const auto marker = Resources::Load<Template>("Prefabs/BallMarker");
    // ballMarker stays empty then, and OnLateFrame tries again when the mark is next wanted.
    if (!marker) return;
    const Vec3 place = Position();
    ballMarker = Clone(*marker, Owner().Parent());
    ballMarker->SetName("BallMarker");
    ballMarker->SetPosition({place.x, kMarkerHeight, place.z});
}

// The mark appears above 1.5 radii, 0.324 by default, and goes when the ball is grounded. In
// between it stays as it was, so low bounces do not make it flicker.
void Ball::UpdateBallMarker() {
    const Vec3 place = Position();
    if (ballInfo.grounded) ShowPosMarker(false, place);
    else if (place.y > 1.5f * GetScaledRadius()) ShowPosMarker(true, {place.x, kMarkerHeight, place.z});
}

void Ball::ShowPosMarker(bool show, Vec3 pos) {
    if (!ballMarker) return;
    if (ballMarker->IsActiveSelf() != show) ballMarker->SetActive(show);
    if (!show) return;
    ballMarker->SetRotation(kNoRotation);
    ballMarker->SetPosition(pos);
}

// --- replay ---

void Ball::StartRecording(int frameCount) {
    if (!QualityManager::Instance().HasReplays()) return;
    // Kept from one recording to the next. Where none was made, the playback calls below leave the
    // recorder out.
    if (!transfRecorder) transfRecorder.emplace();
    transfRecorder->StartRecording(Owner(), frameCount);
}

void Ball::StopRecording() {
    if (transfRecorder && QualityManager::Instance().HasReplays()) transfRecorder->StopRecording();
}

void Ball::UpdateRecorder(float dt) {
    if (transfRecorder) transfRecorder->Update(dt);
}

void Ball::StartPlayback(RecorderReplayEnd replayEnd) {
    // Takes the ball off its holder's bone, which would otherwise carry it along during the
    // replay.
    SwitchToMovementMode(BallMovementMode::Free);
    if (transfRecorder) transfRecorder->StartPlayback(std::move(replayEnd));
}

void Ball::PausePlayback() {
    if (transfRecorder) transfRecorder->PausePlayback();
}

void Ball::StopPlayback() {
    if (transfRecorder) transfRecorder->StopPlayback();
}

void Ball::SetPlayBackSpeed(float playbackSpeed) {
    if (transfRecorder) transfRecorder->SetPlayBackSpeed(playbackSpeed);
}

void Ball::FirstFrame() {
    // Before the recorder's call: entering Stopped sets the object down at ballInfo's place and
    // would undo the frame shown.
    SwitchToMovementMode(BallMovementMode::Stopped);
    if (transfRecorder) transfRecorder->FirstFrame();
}

void Ball::LastFrame() {
    if (transfRecorder) transfRecorder->LastFrame();
}

void Ball::NextFrame() {
    if (transfRecorder) transfRecorder->NextFrame();
}

void Ball::PrevFrame() {
    if (transfRecorder) transfRecorder->PrevFrame();
}

void Ball::MoveCursorToNormalizedTime(float t) {
    if (transfRecorder) transfRecorder->MoveCursorToNormalizedTime(t);
}

float Ball::GetPlaybackNormalizedTime() const { return transfRecorder ? transfRecorder->GetPlaybackNormalizedTime() : 0; }

}   // namespace korvanta
