#pragma once
#include <memory>
#include <optional>
#include <span>

#include "engine/base/date_time.h"
#include "engine/base/enum_array.h"
#include "engine/physics/physics.h"
#include "game/core/singleton.h"
#include "game/match/vocabulary.h"
#include "game/match/world/ball_info.h"
#include "game/match/world/goal.h"
#include "game/match/world/transform_recorder.h"

namespace engine {
class Template;
}

namespace korvanta {

class BallTrail;
class Field;
class PlayerLogic;
class Team;

enum class BallMovementMode { Stopped = 0, Free = 1, AttachedToPlayer = 2, MagneticPass = 3 };   // the last is guided to its receiver
enum class BallCollidedWith { Nothing = 0, Player = 1, GoalNet = 2, GoalInside = 3, GoalPost = 4, FieldBoundaries = 5 };
enum class BallFX { None = -1, Electricty = 0, Plasma = 1, Ice = 2, FireBall = 3, BlueFire = 4, BlueHit = 5, TotalNum = 6 };

// What the ball's last way led into. All but the first field are left from the contact before.
struct BallCollisionInfo {
    BallCollidedWith collidedWith = BallCollidedWith::Nothing;
    Vec3 colPoint{0}, colNormal{0};
    PostMaterial postMaterial = PostMaterial::None;
    float att = 0;   // share of its speed that the surface gives back
    Ref<PlayerLogic> playerCollision;
};

// The match ball. It moves by rules of its own, step by step, and asks the scene's colliders what is in its way.
class Ball final : public SceneSingleton<Ball> {
public:
    static constexpr float Gravity = -30;
    static constexpr float MinMagnusForce = 0, MaxMagnusForce = 40;
    static constexpr float MaxForceNorm = 0.7f;   // harder shots stray
    static constexpr float BallScale = 1.2f;

    static void Describe(Fields<Ball>& f);
    void OnCreate() override;
    void OnLateFrame() override;
    void OnDestroy() override;
    void OnTriggerEnter(Collider&) override;

    float radius = 0.18f;   // before the scale
    float bounciness = 0.5f;
    Ref<Object> ballGoalMarker;   // shown where a shot will reach the goal
    bool drawPredictionLine = true;

    Ref<PlayerLogic> sourcePassPlayer;   // who made the pass in flight
    Ref<Team> lastTeamOwner;             // whose ball it is while it is loose

    // Questions
    PlayerLogic* GetBallPlayerOwner() const;
    PlayerLogic* GetLastPlayerOwner() const;   // the present one when there was no other
    void SetLastPlayerOwner(PlayerLogic* player);
    Team* GetTeamOwner() const;
    void SetTeamOwner(Team* team);
    bool IsLoose() const { return !GetBallPlayerOwner(); }
    bool IsLooseForMoreThanSecs(float secs) const;   // of the device's clock
    FieldLocation GetFieldPosition() const { return fieldPosition; }
    bool IsOutOfField() const;
    bool IsShootingToGoal() const { return shootingToGoal; }
    TeamSide GetShootingToGoalTeamSide() const { return shootingToGoalTeamSide; }
    bool IsGrounded() const { return Position().y < GetScaledRadius(); }
    Vec3 Position() const { return Owner().Position(); }
    const BallInfo& GetBallInfo() const { return ballInfo; }
    float GetSpeed() const { return speed; }                       // in the last step
    float GetScaledRadius() const { return radius * BallScale; }   // also its height when it lies
    SphereCollider* GetCollider() const;
    BallMovementMode MovementMode() const { return movementMode; }
    bool IsFree() const { return movementMode == BallMovementMode::Free; }
    PlayerLogic* GetShooter() const;
    void ClearShooter() { playerShooter = nullptr; }
    void MarkGoalAsNotified(bool notified = true) { goalNotified = notified; }
    void Clear() { ballInfo.Clear(); }

    // Set-up and placing
    void InitMatch();
    void ResetBallToKickOff();
    void ResetFieldLocation();
    void SetPosition(Vec3 pos, bool checkCollisions);   // lays it on the ground
    void TelePort(Vec3 pos);
    void ForgetWay();   // it was put here, and has met nothing on the way
    void Stop();

    // Who holds it
    void SetPlayerOwner(PlayerLogic* player, bool attachBall);
    void SwitchToMovementMode(BallMovementMode mode);

    // Launches
    void ShootToGoal(PlayerLogic& shooter, Vec3 velocity, Vec3 targetPos, float timeToTarget, float magnusSpeedNormalized,
                     bool shouldDrawTrail);
    void ShootWithVelocity(PlayerLogic& shooter, Vec3 velocity, bool shouldDrawTrail);
    void PassWithVelocity(PlayerLogic& passer, Vec3 velocity, bool shouldDrawTrail);
    void BounceWithVelocity(PlayerLogic* keeper, Vec3 velocity, bool shouldDrawTrail);   // nobody counts as its shooter
    void MagneticPass(PlayerLogic& from, PlayerLogic& to, float spd, float highest);
    void PerformBallPrediction(PlayerLogic* shooter, float secsToFuture);
    void SetMagnusForce(float magnusNormalized) { ballInfo.magnusN = magnusNormalized; }
    static float GetMagnusForce(float magnusNormalized);

    // One step of its movement, and the same for a copy that meets nothing
    void UpdateLogic();
    BallInfo UpdateBallInfoFree(BallInfo info, float dt) const;

    // Effects and markers
    void ActivateFX(BallFX fx);
    void DeactivateFX();
    void CreateBallMarker();
    void UpdateBallMarker();
    void ShowPosMarker(bool show, Vec3 pos);

    // Replay
    void StartRecording(int frameCount);
    void StopRecording();
    void UpdateRecorder(float dt);
    void StartPlayback(RecorderReplayEnd replayEnd);
    void PausePlayback();
    void StopPlayback();
    void SetPlayBackSpeed(float playbackSpeed);
    void FirstFrame();
    void LastFrame();
    void NextFrame();
    void PrevFrame();
    void MoveCursorToNormalizedTime(float t);
    float GetPlaybackNormalizedTime() const;

private:
    // Modes and ownership
    void Release();
    void TakePlaceOfObject();
    void ComeToFoot();
    void BeginTrail();
    void StopTrail();
    void Attach(PlayerLogic& player);
    void DispatchOwner();
    void Launch(PlayerLogic* shooter, Vec3 velocity, bool shouldDrawTrail);
    void FaceAlong(Vec3 velocity);

    // The step
    void UpdateFieldLocation();
    void MoveFree(float dt);
    void MoveWithOwner();
    bool MayCarryIn() const;
    void MoveGuided(float dt);
    void UpdateFromBallInfo();
    void ReportGoal();
    const Field& Pitch() const;

    // What is in its way
    void CheckCollisions();
    void TakeSurroundings(const Hit& hit);
    void TakeGoalInside(const Hit& hit, Vec3 from, Vec3 way, float length);
    void TakePlayer(std::span<const Hit> bodies, Vec3 from);
    FieldLocation GoalByPlace() const;
    bool CheckGoalCollision();
    bool CheckPlayerCollision();
    void GiveToKeeper(PlayerLogic& keeper);
    void Bounce(Vec3 pos, Vec3 normal, float att, PostMaterial postMat);

    BallInfo ballInfo;
    BallMovementMode movementMode = BallMovementMode::Stopped;
    FieldLocation fieldPosition = FieldLocation::Center;
    BallCollisionInfo collisionInfo;
    Ref<BallTrail> trail;
    float speed = 0;
    Vec3 shownAt{0};   // in the last frame
    bool drawTrail = false;

    Ref<PlayerLogic> playerOwner, lastPlayerOwner, playerShooter;
    DateTime looseTimeStamp;
    bool shootingToGoal = false, shootIsPass = false;
    TeamSide shootingToGoalTeamSide = TeamSide::Team1, passTeam = TeamSide::Team1;
    bool goalNotified = false, justBounced = false;

    // Guided passes
    Ref<PlayerLogic> targetPassPlayer;
    float passSpeed = 0, passDistance = 0, prevPosValue = 0, maxPosY = 0;

    EnumArray<std::shared_ptr<Template>, BallFX::TotalNum> particlesEffect;
    Ref<Object> currentEffect, ballMarker;
    std::optional<TransformRecorder> transfRecorder;
};

}   // namespace korvanta
