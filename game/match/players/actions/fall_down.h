#pragma once
#include "game/match/players/player_action.h"

namespace korvanta {

enum class TackleAngle { Front = 0, Side = 1, Back = 2 };   // from where he was hit

struct FallDownAnimInfo {
    int varNum = 0;                                  // "variation" of his controller
    float fallDownAnimLen = 0, standUpAnimLen = 0;   // seconds
    float fallDownForce = 0, fallDistance = 0;       // he slides so fast, and no farther
    bool goToFloor = true;
};

class FallDownAnims {
public:
    static const FallDownAnimInfo& GetRandomAnimInfo(TackleAngle tackleAngle, FallDownType fallDownType);
};

// Knocked over by a tackle, a steal or a keeper.
class PA_FallDown final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::FallDown;
    explicit PA_FallDown(PlayerLogic& player) : PlayerAction(player, kKind, false) {}
    void SetStartParams(float angleDegDif, FallDownType type);   // between the two players' ways

    bool LiesStill() const { return state == State::InFloor; }

    std::string GetName() const override { return "FallDown"; }
    void OnStart() override;
    void OnUpdate() override;
    void OnFinish() override;
    void OnCancel() override { OnFinish(); }

private:
    enum class State { FallDown = 0, InFloor = 1, StandingUp = 2 };
    void PassControlOn();
    void Slide();

    State state = State::FallDown;
    float accumTime = 0;
    FallDownType fallDownType = FallDownType::Stumble;
    TackleAngle tackleFromPosition = TackleAngle::Front;
    FallDownAnimInfo animInfo;
};

}   // namespace korvanta
