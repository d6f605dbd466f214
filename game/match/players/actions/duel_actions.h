/*
 * Declares the lunge, the poke and the trick as actions bound to one player each. Start parameters
 * are set before OnStart, then OnUpdate runs until the action finishes itself or is cancelled. The
 * objects keep their fields between runs, so what OnStart does not set anew carries over.
 */
#pragma once
#include <optional>

#include "game/match/players/player_action.h"

namespace korvanta {

// A lunge at the holder of the ball or at whoever stands in front.
class PA_Tackle final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::Tackle;
    explicit PA_Tackle(PlayerLogic& player) : PlayerAction(player, kKind, false) {}
    void SetStartParams(bool fakeTackle, bool alwaysSuccesful);   // stays for later tackles

    std::string GetName() const override { return "PlayerTackle"; }
    void OnStart() override;
    void OnUpdate() override;
    void OnFinish() override;
    void OnCancel() override;

private:
    // The two middle states last equally long; only Tackling still looks for contact.
    enum class State { StartTackle, Tackling, TacklingNoStealCheck, EndingTackle };
    struct Type;
    static const Type kTypes[];

    bool RollsSuccess() const;
    void LetEscape();
    void Home();
    void Hit(PlayerLogic& victim);
    void MayInjure(PlayerLogic& victim);
    void End();

    // Null for a lunge at the ball or into the air.
    Ref<PlayerLogic> targetPlayer;
    // Points into kTypes once OnStart has run; its offset there is the number of the animation.
    const Type* type = nullptr;
    State state = State::StartTackle;
    float accumTime = 0, startSpeed = 0;
    // The first two come from the caller, willSucceed is rolled anew in each OnStart.
    bool fakeTackle = false, alwaysSuccesful = false, willSucceed = false;
};

// A short poke at the ball.
class PA_AttemptSteal final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::AttemptSteal;
    explicit PA_AttemptSteal(PlayerLogic& player) : PlayerAction(player, kKind, false) {}
    static void StealBallToPlayer(PlayerLogic& playerSrc, PlayerLogic& playerTarget);

    std::string GetName() const override { return "AttemptSteal"; }
    void OnStart() override;
    void OnUpdate() override;
    void OnFinish() override;
    void OnCancel() override { OnFinish(); }

private:
    enum class State { Wait, WithFinishAnim, StoppedForAWhile };
    // True means that the ball is already his.
    bool CheckCanGetBall();

    Ref<PlayerLogic> targetPlayer;
    State state = State::Wait;
    float accumTime = 0;
    // Empty until the first roll against a holder. OnStart leaves it alone, so the cooldown
    // reaches from one attempt to the next.
    std::optional<double> lastTimeSteal;   // of the real clock
};

// The holder's trick to get past.
class PA_Dribble final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::Dribble;
    explicit PA_Dribble(PlayerLogic& player) : PlayerAction(player, kKind, false) {}
    void SetStartParams(DribbleType dribbleVariation);
    // Must be given the same variation that is played, as the trick's end is timed by it.
    static float GetAnimLen(DribbleType dt);   // seconds

    std::string GetName() const override { return "Dribble"; }
    void OnStart() override;
    void OnUpdate() override;
    void OnFinish() override;
    void OnCancel() override { OnFinish(); }

private:
    DribbleType dribbleVariation = DribbleType::ManySteps;
    float accumTime = 0;
};

}   // namespace korvanta
