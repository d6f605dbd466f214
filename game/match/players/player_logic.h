#pragma once
#include <memory>
#include <string>

#include "engine/base/date_time.h"
#include "engine/base/maths.h"
#include "engine/scene/object.h"
#include "game/core/engine.h"
#include "game/match/vocabulary.h"

namespace korvanta {

class PlayerAction;
class PlayerDataProps;
class Team;

// A player on the pitch, keepers too: ties his card to his body, and runs what he does.
class PlayerLogic final : public Component {
public:
    static void Describe(Fields<PlayerLogic>& f);
    static constexpr auto frameOrder = FrameOrder::Actions;
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;   // the ball stays on the pitch

    // Who he is
    void SetPlayerData(std::shared_ptr<PlayerDataProps> card, Team& ownTeam, bool keepsGoal);
    Team* GetTeam() const;
    TeamSide GetTeamSide() const { return teamSide; }
    TeamSide GetOpposingTeamSide() const { return OtherSide(teamSide); }
    const std::shared_ptr<PlayerDataProps>& GetPlayerData() const { return playerData; }
    std::string GetPlayerId() const;   // empty without a card
    std::string GetName() const;
    bool IsGoalKeeper() const { return isGoalKeeper; }
    void SetGoalKeeper(bool val) { isGoalKeeper = val; }
    int GetPlayerIndex() const { return playerIdx; }
    void SetPlayerIndex(int idx) { playerIdx = idx; }
    bool IsPlayingInField() const { return !expulsed; }
    Vec3 Position() const;
    Object* BallProxyT() const { return ballProxyBone.Get(); }   // where a carried ball is held
    bool HasBall() const;

    // What he does. One action may wait for one that cannot be interrupted; force clears both.
    void StartAction(PlayerAction* pa, bool forceCancel);
    void CancelAction(bool force);
    void CancelAllActions(bool force);
    PlayerAction* GetCurrentAction() const;
    PlayerActionType GetCurrentActionType() const;   // Idle when there is none
    bool IsIdleOrPerformingBasicActions() const;
    bool IsGoalKeeperInCatchBallAction() const { return GetCurrentActionType() == PlayerActionType::GoalKeeperCatchBall; }
    bool IsPlayerInPassBallAction() const { return GetCurrentActionType() == PlayerActionType::PassBall; }
    bool IsStunned() const { return GetCurrentActionType() == PlayerActionType::Stunned; }
    bool IsReacting() const { return GetCurrentActionType() == PlayerActionType::GoalKeeperReaction; }
    bool IsFallDown() const { return GetCurrentActionType() == PlayerActionType::FallDown; }
    void StartAction_RunToDir(Vec3 dir, bool tryToSprint, Object* keepLookingTo, bool cancelPreviousAction);
    void StartAction_PassBall(PlayerLogic& targetPlayer, PassType passType, bool cancelPreviousAction);
    void StartAction_GoalKeeperCatchBall(bool cancelPreviousAction);
    void StopMove();
    void ResetAnimator();
    void Think();   // one pass of his behaviour tree

    // The pass lock: a ball is on its way to him.
    void LockUntilReceiveBall();
    void ClearPassLock() { lockUntilReceiveBall = false; }
    bool IsLocked() const { return lockUntilReceiveBall; }

    void SetControlledPlayer(bool isControlledByPlayer, bool isAttacking);

private:
    std::shared_ptr<PlayerDataProps> playerData;
    Ref<Team> team;
    TeamSide teamSide = TeamSide::Team1;
    int playerIdx = 0;
    bool isGoalKeeper = false, expulsed = false;
    Ref<Object> ballProxyBone;
    Ref<PlayerAction> currentAction, nextAction;
    bool lockUntilReceiveBall = false;
    DateTime lockStartTime;
};

}   // namespace korvanta
