#pragma once
#include "game/match/players/player_action.h"
#include "game/match/players/player_logic.h"

namespace korvanta {

// A keeper awaits a shot, dives when it is time, and gets up again. What comes of it is known before he moves.
class KeeperSave : public PlayerAction {
public:
    CatchRes GetCatchType() const { return catchType; }

    void OnUpdate() final;
    void OnFinish() override;
    void OnCancel() override;

protected:
    using PlayerAction::PlayerAction;
    void Prepare(const PlayerLogic::Save& shot);
    void Await(CatchRes outcome, float secondsBefore);
    float SecondsToReach() const;                      // where he dives
    virtual bool StillComes() const { return true; }   // the ball
    virtual bool IsBallHere() const;                   // within his reach
    virtual void MeetBall() = 0;                       // to catch or to stop it
    virtual void OnUp(CatchRes) = 0;                   // the dive is over
    void HoldBall();
    void TellPenaltyMiss(const char* note);

    PlayerLogic::Save save;

private:
    enum class State { WaitForReaction = 1, FlyingToCatch = 2, FlyingComplete = 3 };
    void Dive();

    State state = State::WaitForReaction;
    CatchRes catchType = CatchRes::Miss;
    float timeToReact = 0, accumTime = 0, animTimeLen = 0;
    bool isSliding = false;
};

// The computer's keeper, to every shot.
class PA_GoalKeeperReaction final : public KeeperSave {
public:
    static constexpr auto kKind = PlayerActionType::GoalKeeperReaction;
    explicit PA_GoalKeeperReaction(PlayerLogic& player) : KeeperSave(player, kKind, false) {}
    void SetStartParams(const PlayerLogic::Save& shot);

    std::string GetName() const override { return "PlayerGoalKeeperReaction"; }
    void OnStart() override;
    void OnFinish() override;
    void OnCancel() override;

private:
    CatchRes Foresee() const;
    bool StillComes() const override;
    bool IsBallHere() const override;
    void MeetBall() override;
    void OnUp(CatchRes outcome) override;

    Vec3 shotVelocity{0};
};

// The human has chosen where to dive for a penalty.
class PA_GoalKeeperReactionHumanOnPenalty final : public KeeperSave {
public:
    static constexpr auto kKind = PlayerActionType::GoalKeeperManualReaction;
    explicit PA_GoalKeeperReactionHumanOnPenalty(PlayerLogic& player) : KeeperSave(player, kKind, false) {}
    void SetStartParams(const PlayerLogic::Save& dive, GoalCol shotCol, GoalRow shotRow);

    std::string GetName() const override { return "PA_GoalKeeperReactionHumanOnPenalty"; }
    void OnStart() override;

private:
    void MeetBall() override;
    void OnUp(CatchRes outcome) override;

    GoalCol shootCol = GoalCol::Middle;
    GoalRow shootRow = GoalRow::Middle;
};

class PA_GoalKeeperMoveToCenter final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::GoalKeeperMoveToCenter;
    explicit PA_GoalKeeperMoveToCenter(PlayerLogic& player) : PlayerAction(player, kKind, true) {}

    std::string GetName() const override { return "GoalKeeperMoveToCenter"; }
    void OnStart() override;
    void OnUpdate() override;
    void OnFinish() override;
    void OnCancel() override { OnFinish(); }
};

class PA_GoalKeeperThrowBall final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::GoalKeeperThrowBall;
    explicit PA_GoalKeeperThrowBall(PlayerLogic& player) : PlayerAction(player, kKind, false) {}
    void SetStartParams(PlayerLogic* target);   // none: whoever is nearest

    std::string GetName() const override { return "GoalKeeperThrowBall"; }
    void OnStart() override;
    void OnUpdate() override;

private:
    enum class State { ThrowBall = 1, AfterThrow = 2 };
    void Throw();

    State state = State::ThrowBall;
    float accumTime = 0;
    Ref<PlayerLogic> targetPlayer;
};

class PA_GoalKeeperTaunt final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::GoalKeeperTaunt;
    explicit PA_GoalKeeperTaunt(PlayerLogic& player) : PlayerAction(player, kKind, true) {}

    std::string GetName() const override { return "GoalKeeperTaunt"; }
    void OnStart() override;
    void OnUpdate() override;

private:
    float accumTime = 0;
};

// Takes up a ball that has come to him.
class PA_GoalKeeperCatchBall final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::GoalKeeperCatchBall;
    static constexpr float DistanceToCatchLoose = 2, DistanceToCatch = 1.2f;   // metres
    explicit PA_GoalKeeperCatchBall(PlayerLogic& player) : PlayerAction(player, kKind, false) {}

    std::string GetName() const override { return "PA_GoalKeeperCatchBall"; }
    void OnStart() override;
    void OnUpdate() override;

private:
    enum class State { CatchingBall = 1, Catch = 2 };
    bool IsBallGone() const;
    void Take();

    State state = State::CatchingBall;
    Vec3 ballAt{0};   // as he bent for it
    float accumTime = 0;
};

class PA_GoalKeeperWalkLateralToPoint final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::GoalKeeperWalkLateralToPoint;
    explicit PA_GoalKeeperWalkLateralToPoint(PlayerLogic& player) : PlayerAction(player, kKind, true) {}
    void SetStartParams(Vec3 point) { targetWorldPos = point; }
    void ChangePoint(Vec3 point);

    std::string GetName() const override { return "GoalKeeperWalkLateralToPoint"; }
    void OnStart() override;
    void OnUpdate() override;
    void OnFinish() override;
    void OnCancel() override { OnFinish(); }

private:
    Vec3 targetWorldPos{0};
};

}   // namespace korvanta
