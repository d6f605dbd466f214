#pragma once
#include "engine/base/maths.h"
#include "game/match/players/player_action.h"

namespace korvanta {

struct EvnBallChangeOwner;

// The ball to a team-mate's feet, over heads, or into his shot.
class PA_PassBall final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::PassBall;
    explicit PA_PassBall(PlayerLogic& player) : PlayerAction(player, kKind, true) {}
    void SetStartParams(PlayerLogic* targetPlayer, PassType passType);

    std::string GetName() const override { return "PlayerPassBall"; }
    void OnStart() override;
    void OnUpdate() override;

private:
    enum class State { None, KickAnim, Pass, AfterPass };
    void Pass();
    void TargetPlayerKickToGoal();

    Ref<PlayerLogic> targetPlayer;   // none: straight ahead
    PassType passType = PassType::Ground;
    State state = State::None;
    float accumTime = 0;
};

// A high lob.
class PA_PassBallGlobe final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::PassBallGlobe;
    explicit PA_PassBallGlobe(PlayerLogic& player) : PlayerAction(player, kKind, true) {}
    void SetStartParams(PlayerLogic* targetPlayer);

    std::string GetName() const override { return "PA_PassBallGlobe"; }
    void OnStart() override;
    void OnUpdate() override;

private:
    enum class State { None, KickAnim, AfterPass };
    Ref<PlayerLogic> targetPlayer;
    State state = State::None;
    float accumTime = 0;
};

// Waits for the ball and takes it when it lies near or passes him.
class PA_WaitPassBall final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::WaitPassBall;
    explicit PA_WaitPassBall(PlayerLogic& player) : PlayerAction(player, kKind, true) {}

    std::string GetName() const override { return "WaitPassBall"; }
    void OnStart() override;
    void OnUpdate() override;
    void OnFinish() override;
    void OnCancel() override { OnFinish(); }

private:
    void OnBallChangeOwner(const EvnBallChangeOwner& event);
    void TakeBall();

    Vec3 lastBallPos{0};
    float lastDistanceToMe = 0;
};

}   // namespace korvanta
