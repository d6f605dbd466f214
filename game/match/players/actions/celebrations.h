/*
 * Defines the actions with which players celebrate or mourn, built on the callbacks of
 * PlayerAction. PA_Celebrate and PA_Defeat are small state machines that take their choices
 * through SetStartParams and advance in OnUpdate, while PA_CupCelebrate merely starts and ends an
 * animation. Cancelling equals finishing for the cup and for defeat; PA_Celebrate keeps the two
 * apart because finishing also posts an event.
 */
#pragma once
#include "engine/base/maths.h"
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

private:
    enum class State { RunningToCelebrationPoint = 1, RunningToPlayer = 2, CelebPointReached = 3, CelebrationWithMovement = 4 };
    void FollowPlayer();
    void Arrive();

    State state = State::CelebPointReached;
    // Its meaning depends on the state: time since the target was last renewed while following,
    // and time since arrival afterwards.
    float accumTime = 0;
    // Empty for the scorer. It is tested before each use, as the player may be missing.
    Ref<PlayerLogic> followThisPlayer;
    bool playerIsScorer = false, staticCelebrate = false, loop = false;
    int celebVariation = 0;   // of his controller
    // Set only for a scorer who runs; minDistanceToReachPlayer is set only for a follower who
    // runs.
    Vec3 celebrationPoint{0};
    float minDistanceToReachPlayer = 0;
};

class PA_CupCelebrate final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::CupCelebration;
    explicit PA_CupCelebrate(PlayerLogic& player) : PlayerAction(player, kKind, true) {}

    std::string GetName() const override { return "PA_CupCelebrate"; }
    void OnStart() override;
    void OnFinish() override;
    void OnCancel() override { OnFinish(); }
};

// Of the beaten, field players trudge off to a place of their own; a keeper may stay where he is.
class PA_Defeat final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::Defeat;
    explicit PA_Defeat(PlayerLogic& player) : PlayerAction(player, kKind, true) {}
    // The seconds are the delay before the animation starts; 0 or less means at once.
    void SetStartParams(bool staticDefeat, float seconds) { staticAnim = staticDefeat, waitTime = seconds; }

    std::string GetName() const override { return "PA_Defeat"; }
    void OnStart() override;
    void OnUpdate() override;
    void OnFinish() override;
    void OnCancel() override { OnFinish(); }

private:
    enum class State { WaitForDefeat = 1, RunningToDefeatPoint = 2, DefeatPointReached = 3 };
    void StartDefeatAnim();

    State state = State::WaitForDefeat;
    float accumTime = 0, waitTime = 0;
    bool staticAnim = false;
};

}   // namespace korvanta
