#pragma once
#include "game/match/players/player_action.h"

namespace korvanta {

// Knocked over by a tackle, a steal or a keeper.
class PA_FallDown final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::FallDown;
    explicit PA_FallDown(PlayerLogic& player) : PlayerAction(player, kKind, false) {}
    void SetStartParams(float angleDegDif, FallDownType fallDownType);   // between the two players' ways

    std::string GetName() const override { return "FallDown"; }
    void OnStart() override;
    void OnUpdate() override;
    void OnFinish() override;
    void OnCancel() override;
};

}   // namespace korvanta
