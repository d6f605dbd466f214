#pragma once
#include "game/match/players/player_action.h"
#include "game/match/players/player_logic.h"

namespace korvanta {

// The scorer runs to a place where he shows himself, the others to him.
class PA_Celebrate final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::Celebrate;
    explicit PA_Celebrate(PlayerLogic& player) : PlayerAction(player, kKind, true) {}
    void SetStartParams(const PlayerLogic::Celebration& how);

    std::string GetName() const override { return "PA_Celebrate"; }
    void OnStart() override;
    void OnUpdate() override;
    void OnFinish() override;
    void OnCancel() override;
};

class PA_CupCelebrate final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::CupCelebration;
    explicit PA_CupCelebrate(PlayerLogic& player) : PlayerAction(player, kKind, true) {}

    std::string GetName() const override { return "PA_CupCelebrate"; }
    void OnStart() override;
};

class PA_Defeat final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::Defeat;
    explicit PA_Defeat(PlayerLogic& player) : PlayerAction(player, kKind, true) {}
    void SetStartParams(bool staticDefeat, float waitTime);

    std::string GetName() const override { return "PA_Defeat"; }
    void OnStart() override;
    void OnUpdate() override;
    void OnFinish() override;
    void OnCancel() override;
};

}   // namespace korvanta
