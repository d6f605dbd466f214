#pragma once
#include <memory>

#include "game/match/players/player_action.h"
#include "game/match/players/player_logic.h"

namespace korvanta {

struct EvnKickNow;

// A shot in play or from a free kick. The foot meets the ball when its movement says so.
class PA_KickToGoal final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::KickToGoal;
    explicit PA_KickToGoal(PlayerLogic& player) : PlayerAction(player, kKind, false) {}
    void SetStartParams(const ShotAim& aim, std::shared_ptr<const SpecialActionsEntry> specialAction);

    std::string GetName() const override { return "PlayerKickToGoal"; }
    void OnStart() override;
    void OnUpdate() override;
    void OnFinish() override;
    void OnCancel() override;

private:
    enum class State { None, WaitForKick, Kick };
    void OnKickNow(const EvnKickNow& event);

    Shot shot;
    State state = State::None;
    float accumTime = 0;
    bool beganWithBall = false;
};

// A super kick, high above the ground.
class PA_SpecialKick final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::SpecialKick;
    explicit PA_SpecialKick(PlayerLogic& player) : PlayerAction(player, kKind, false) {}
    void SetStartParams(const ShotAim& aim, SuperKickType kickType, std::shared_ptr<const SpecialActionsEntry> specialAction);

    std::string GetName() const override { return "PlayerSpecialKick"; }
    void OnStart() override;
    void OnUpdate() override;
    void OnFinish() override { player.DeactivateFX(); }
    void OnCancel() override { OnFinish(); }

private:
    void SetValuesFromKickType(SuperKickType kickType);

    Shot shot;
    bool hasKicked = false;
    float accumTime = 0, timeToKick = 0;
};

class PA_PenaltyKick final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::PenaltyKick;
    explicit PA_PenaltyKick(PlayerLogic& player) : PlayerAction(player, kKind, false) {}
    void SetStartParams(const ShotAim& aim);

    std::string GetName() const override { return "PenaltyKick"; }
    void OnStart() override;
    void OnUpdate() override;
    void OnFinish() override;
    void OnCancel() override { OnFinish(); }

private:
    void OnKickNow(const EvnKickNow& event);

    Shot shot;
    bool hasKicked = false;
};

}   // namespace korvanta
