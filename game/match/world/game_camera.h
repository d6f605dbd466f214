#pragma once
#include <array>

#include "engine/base/date_time.h"
#include "engine/motion/virtual_camera.h"
#include "game/core/singleton.h"

namespace engine {
class Camera;
}

namespace korvanta {

class PlayerLogic;

// Ways to look at a match, each with a virtual camera of its own.
enum class GameCameraMode {
    Intro = 0,
    Top = 1,
    Normal = 2,
    PenaltyTeam1 = 3,   // from the goal of Team1
    PenaltyTeam2 = 4,
    SpecialAction = 5,
    CloseUp = 6,
    Sprint = 7,
    Replay = 8,
    Celebration = 9,
    Injure = 10,
    FreeKick = 11,
    Team1PenaltyReplay = 12,
    Team2PenaltyReplay = 13,
    ReplayTeam1 = 14,
    ReplayTeam1Side = 15,
    ReplayTeam1Back = 16,
    ReplayTeam2 = 17,
    ReplayTeam2Side = 18,
    ReplayTeam2Back = 19,
    CupCelebration = 20,
    KickToTargets = 21,
    KickBalls = 22,
    Off = 23
};

// Chooses how the match is seen. The scene frames the cameras; this one raises one above the others and points it.
class GameCamera final : public SceneSingleton<GameCamera> {
public:
    static constexpr int MostActivePriority = 12, ActivePriority = 11, BackgroundPriority = 10;
    static constexpr float MinTimeInCloseUp = 1.5f;                                          // seconds
    static constexpr float MinPosY = 10, MaxPosY = 50, MinDistance = 20, MaxDistance = 70;   // of the free replay camera

    static void Describe(Fields<GameCamera>& f);
    void OnStart() override;
    void OnFrame() override;

    void SwitchTo(GameCameraMode camMode, bool immediate, int activePriority);
    void SetToCurrent() { SwitchTo(cameraMode, false, ActivePriority); }
    void SwitchToNormal(bool immediate);   // after a close-up that has just begun: a little later
    void SwitchToIntro(bool immediate) { SwitchTo(GameCameraMode::Intro, immediate, ActivePriority); }
    void SwitchToTop(bool immediate) { SwitchTo(GameCameraMode::Top, immediate, ActivePriority); }
    // A penalty is seen from the other side's goal.
    void SwitchToPenaltyForTeam1(bool immediate) { SwitchTo(GameCameraMode::PenaltyTeam2, immediate, ActivePriority); }
    void SwitchToPenaltyForTeam2(bool immediate) { SwitchTo(GameCameraMode::PenaltyTeam1, immediate, ActivePriority); }
    void SwitchToFreeKick(Object& kicker, bool immediate);
    void SwitchToCloseUp(Object& targetPlayer, bool immediate);
    void SwitchToInjure(Object& targetPlayer, bool immediate);
    void SwitchToReplay(bool immediate);
    void SwitchToCelebration(Object& scorer, bool immediate);
    void SwitchToSpecialActionCam(Object& targetPlayer, bool immediate);
    void SwitchToCupCelebration(bool immediate);
    void SwitchToKickToTargets(Object& refPoint, Object& goal, bool immediate);
    void SwitchToKickBalls(Object& refPoint, bool immediate);
    void SwitchToTeam1PenaltyReplay(Object& shooter, Object& gk, bool immediate);
    void SwitchToTeam2PenaltyReplay(Object& shooter, Object& gk, bool immediate);
    // clang-format off
    void SwitchToReplayTeam1(Object& gk, Object& shooter, bool immediate) { SwitchToReplayAngle(GameCameraMode::ReplayTeam1, gk, shooter, immediate); }
    void SwitchToReplayTeam1Side(Object& gk, Object& shooter, bool immediate) { SwitchToReplayAngle(GameCameraMode::ReplayTeam1Side, gk, shooter, immediate); }
    void SwitchToReplayTeam1Back(Object& gk, Object& shooter, bool immediate) { SwitchToReplayAngle(GameCameraMode::ReplayTeam1Back, gk, shooter, immediate); }
    void SwitchToReplayTeam2(Object& gk, Object& shooter, bool immediate) { SwitchToReplayAngle(GameCameraMode::ReplayTeam2, gk, shooter, immediate); }
    void SwitchToReplayTeam2Side(Object& gk, Object& shooter, bool immediate) { SwitchToReplayAngle(GameCameraMode::ReplayTeam2Side, gk, shooter, immediate); }
    void SwitchToReplayTeam2Back(Object& gk, Object& shooter, bool immediate) { SwitchToReplayAngle(GameCameraMode::ReplayTeam2Back, gk, shooter, immediate); }
    // clang-format on

    // Between which things the views that need two hold the middle
    void SetTargetGroup();   // the ball, and a little the controlled player
    void RefreshTargetGroup();
    void SetTargetGroupForReplay(Object& gk, Object& shooter);
    void TurnTo(Object* other, float share);   // from the ball; 0 is back

    bool CanMoveCtrlPlayer() const;                // whether the view lets the human steer
    void ChangeCamPosAndRot(float dx, float dy);   // turns and lifts the replay camera
    void ChangeCamDistance(float deltaDistance);

    GameCameraMode GetCameraMode() const { return cameraMode; }
    Camera* GetCamera() const;
    Vec3 GetPosition() const { return Owner().Position(); }
    Object* GetCelebrationCamTransform() const;

    GameCameraMode cameraMode = GameCameraMode::Intro;   // set from outside, it is shown by SetToCurrent
    Ref<TargetGroup> targetGroup;
    Curve ballWithUs, ballWithThem;          // how high in the picture it is held in play, by its place along the pitch
    Curve backFromThem;                      // how many metres farther away it is then seen from
    std::vector<Ref<VirtualCamera>> vcams;   // one for each mode, in their order

private:
    enum class GameCameraState { None = 0, WaitToGoToNormal = 1 };
    VirtualCamera& View(GameCameraMode mode) const;
    void Aim(GameCameraMode mode, Object* follow, Object* lookAt, bool immediate, int activePriority = ActivePriority);
    void SwitchToReplayAngle(GameCameraMode mode, Object& gk, Object& shooter, bool immediate);
    Vec2 Framing() const;   // its height in the picture, and metres farther away
    void HoldBall(Vec2 framing);
    void SetMember(std::size_t slot, Object* target, float weight);

    Ref<Camera> cam;
    Ref<CameraBrain> brain;
    CameraBlend defBlend;
    Vec2 held{0.5f, 0}, shifts{0};   // as framed now, and how fast that changes
    Vec3 celebrationOffset{0};       // before whoever looks along +z
    GameCameraState camState = GameCameraState::None;
    DateTime closeUpStartTime;
    float accumTime = 0;   // unscaled, since a wait for the normal view began
    bool defImmediate = false;
};

}   // namespace korvanta
