#pragma once
#include "engine/base/maths.h"
#include "game/match/players/player_action.h"
#include "game/match/players/player_logic.h"

namespace korvanta {

// Runs free and asks the holder for the ball.
class PA_ShortSprint final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::ShortSprint;
    explicit PA_ShortSprint(PlayerLogic& player) : PlayerAction(player, kKind, true) {}
    void SetStartParams(Vec3 dir, float distance);

    std::string GetName() const override { return "ShortSprint"; }
    void OnStart() override;
    void OnUpdate() override;
    void OnFinish() override;
    void OnCancel() override { OnFinish(); }

private:
    Vec3 targetWorldPos{0};
    Ref<PlayerLogic> playerOwner;   // of the ball, whom he asks
};

// Waits with the ball overhead until somebody says whom to throw it to.
class PA_ThrowIn final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::ThrowIn;
    explicit PA_ThrowIn(PlayerLogic& player) : PlayerAction(player, kKind, false) {}
    void SetStartParams(PlayerActionFinished onActionFinishedCb);
    void ThrowTo(PlayerLogic& targetPlayer);

    std::string GetName() const override { return "PA_ThrowIn"; }
    void OnStart() override;
    void OnUpdate() override;

private:
    enum class State { WaitForThrow, Throw, AfterThrow };
    State state = State::WaitForThrow;
    float accumTime = 0;
    Ref<PlayerLogic> targetPlayer;
    PlayerActionFinished onActionFinishedCb;
};

}   // namespace korvanta
