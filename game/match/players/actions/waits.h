#pragma once
#include "engine/scene/object.h"
#include "game/match/players/player_action.h"

namespace korvanta {

// What takes a player out of the game for a while.

class PA_WaitTime final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::WaitTime;
    explicit PA_WaitTime(PlayerLogic& player) : PlayerAction(player, kKind, true) {}
    void SetStartParams(float seconds, bool lookBall) { timeToWait = seconds, lookAtBall = lookBall; }

    std::string GetName() const override { return "WaitTime"; }
    void OnStart() override { accumTime = 0; }
    void OnUpdate() override;

private:
    float timeToWait = 0, accumTime = 0;
    bool lookAtBall = false;
};

class PA_Exhausted final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::Exhausted;
    explicit PA_Exhausted(PlayerLogic& player) : PlayerAction(player, kKind, false) {}
    void SetStartParams(float time) { maxTime = time; }

    std::string GetName() const override { return "Exhausted"; }
    void OnStart() override;
    void OnUpdate() override;
    void OnFinish() override;
    void OnCancel() override { OnFinish(); }

private:
    float accumTime = 0, maxTime = 0;
};

class PA_Stunned final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::Stunned;
    explicit PA_Stunned(PlayerLogic& player) : PlayerAction(player, kKind, false) {}
    void SetStartParams(float time) { maxTime = time; }

    std::string GetName() const override { return "Stunned"; }
    void OnStart() override;
    void OnUpdate() override;
    void OnFinish() override;
    void OnCancel() override { OnFinish(); }

private:
    float accumTime = 0, maxTime = 0;
    Ref<Object> currentEffect;
};

// Lies hurt until the match calls him off.
class PA_Injured final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::Injured;
    explicit PA_Injured(PlayerLogic& player) : PlayerAction(player, kKind, false) {}

    std::string GetName() const override { return "Injured"; }
    void OnStart() override;
    void OnFinish() override;
    void OnCancel() override { OnFinish(); }
};

}   // namespace korvanta
