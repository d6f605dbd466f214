#pragma once
#include "game/match/players/player_action.h"
#include "game/match/players/player_logic.h"

namespace korvanta {

// The keeper dives for a shot.
class PA_GoalKeeperReaction final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::GoalKeeperReaction;
    explicit PA_GoalKeeperReaction(PlayerLogic& player) : PlayerAction(player, kKind, false) {}
    void SetStartParams(const PlayerLogic::Save& save);

    std::string GetName() const override { return "PlayerGoalKeeperReaction"; }
    void OnStart() override;
    void OnUpdate() override;
    void OnFinish() override;
    void OnCancel() override;
};

// The human has chosen where to dive.
class PA_GoalKeeperReactionHumanOnPenalty final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::GoalKeeperManualReaction;
    explicit PA_GoalKeeperReactionHumanOnPenalty(PlayerLogic& player) : PlayerAction(player, kKind, false) {}
    void SetStartParams(const PlayerLogic::Save& save, GoalCol shootCol, GoalRow shootRow);

    std::string GetName() const override { return "PA_GoalKeeperReactionHumanOnPenalty"; }
    void OnStart() override;
    void OnUpdate() override;
    void OnFinish() override;
    void OnCancel() override;
};

class PA_GoalKeeperMoveToCenter final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::GoalKeeperMoveToCenter;
    explicit PA_GoalKeeperMoveToCenter(PlayerLogic& player) : PlayerAction(player, kKind, true) {}

    std::string GetName() const override { return "GoalKeeperMoveToCenter"; }
    void OnStart() override;
    void OnUpdate() override;
};

class PA_GoalKeeperThrowBall final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::GoalKeeperThrowBall;
    explicit PA_GoalKeeperThrowBall(PlayerLogic& player) : PlayerAction(player, kKind, false) {}
    void SetStartParams(PlayerLogic* targetPlayer);   // none: whoever is nearest

    std::string GetName() const override { return "GoalKeeperThrowBall"; }
    void OnStart() override;
    void OnUpdate() override;
};

class PA_GoalKeeperTaunt final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::GoalKeeperTaunt;
    explicit PA_GoalKeeperTaunt(PlayerLogic& player) : PlayerAction(player, kKind, true) {}

    std::string GetName() const override { return "GoalKeeperTaunt"; }
    void OnStart() override;
    void OnUpdate() override;
};

// Takes up a ball that has come to him.
class PA_GoalKeeperCatchBall final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::GoalKeeperCatchBall;
    explicit PA_GoalKeeperCatchBall(PlayerLogic& player) : PlayerAction(player, kKind, false) {}

    std::string GetName() const override { return "PA_GoalKeeperCatchBall"; }
    void OnStart() override;
    void OnUpdate() override;
    void OnFinish() override;
    void OnCancel() override;
};

class PA_GoalKeeperWalkLateralToPoint final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::GoalKeeperWalkLateralToPoint;
    explicit PA_GoalKeeperWalkLateralToPoint(PlayerLogic& player) : PlayerAction(player, kKind, true) {}
    void SetStartParams(Vec3 point);
    void ChangePoint(Vec3 point);

    std::string GetName() const override { return "GoalKeeperWalkLateralToPoint"; }
    void OnStart() override;
    void OnUpdate() override;
    void OnFinish() override;
    void OnCancel() override;
};

}   // namespace korvanta
