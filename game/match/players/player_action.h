#pragma once
#include <string>

#include "engine/base/ref.h"
#include "game/core/engine.h"
#include "game/match/vocabulary.h"

namespace engine {
class Animator;
}

namespace korvanta {

class PlayerLogic;
class PlayerMover;
class PlayerProps;

// What a player can do, and the place of each action in his list.
enum class PlayerActionType {
    Idle = 0,
    Exhausted = 1,
    Stunned = 2,
    KickToGoal = 3,
    PassBall = 4,
    PassBallGlobe = 5,
    Tackle = 6,
    Dribble = 7,
    Celebrate = 8,
    AttemptSteal = 9,
    RunToDir = 10,
    ShortSprint = 11,
    WaitPassBall = 12,
    WaitTime = 13,
    Defeat = 14,
    ThrowIn = 15,
    FallDown = 16,
    PenaltyKick = 17,
    Injured = 18,
    CupCelebration = 19,
    SpecialKick = 20,
    GoalKeeperReaction = 21,
    GoalKeeperManualReaction = 22,
    GoalKeeperMoveToCenter = 23,
    GoalKeeperThrowBall = 24,
    GoalKeeperTaunt = 25,
    GoalKeeperCatchBall = 26,
    GoalKeeperWalkLateralToPoint = 27,
    TotalNum = 28
};
enum class PassType { Ground = 0, Air = 1, PassToKick = 2 };
enum class SuperKickType {
    IceShootChilena = 0,
    FireShootScorpion = 1,
    Tornado = 2,
    KillerShootKarateKid = 3,
    PoisonShootScissor = 4,
    ThunderSuperHead = 5,
    TotalNum = 6
};
enum class DribbleType { Random = 0, Roulette = 1, JumpDribble = 2, Bicycle = 3, ManySteps = 4, RollJump = 5, BallHead = 6, Vertical = 7 };
enum class FallDownType { Stumble = 0, FallDown = 1, FallDownHard = 2 };
enum class CatchRes { Miss = 0, Catch = 1, Bounce = 2, Goal = 3 };   // what came of a keeper's save

// Effects on a player
enum class PlayerFX {
    None = -1,
    CircularLight = 0,
    Tornado = 1,
    Poison = 2,
    IceAreaEffect = 3,
    FireAreaEffect = 4,
    CircularAura = 5,
    SmokeTrail = 6,
    TotalNum = 7
};

// Something that a player does over a number of frames. Each player has one of every kind and runs one at a time.
// Whoever starts it sets its parameters first. A run ends by itself (OnFinish), by an interruption (OnCancel) or
// silently (Reset): never by two of them.
class PlayerAction : public Tracked {
public:
    // `reports` is the kind it calls itself; others interrupt it without force only when it is cancellable.
    PlayerAction(PlayerLogic& player, PlayerActionType reports, bool cancellable)
        : player(player), actionType(reports), isCancellable(cancellable) {}

    virtual std::string GetName() const = 0;
    virtual void OnStart() {}
    virtual void OnFinish() {}
    virtual bool OnValidateParameters() { return true; }
    virtual void OnUpdate() {}
    virtual void OnCancel() {}

    PlayerActionType GetActionType() const { return actionType; }
    bool IsCancellable() const { return isCancellable; }
    bool IsActionFinished() const { return actionFinished; }
    void Start();
    void Update();
    void SetActionFinished();
    void Cancel();
    void Reset() { actionFinished = true; }

protected:
    PlayerProps& Props() const;   // his match skills
    PlayerMover& Mover() const;
    Animator& Anim() const;

    PlayerLogic& player;

private:
    const PlayerActionType actionType;
    const bool isCancellable;
    bool actionFinished = true;
};

}   // namespace korvanta
