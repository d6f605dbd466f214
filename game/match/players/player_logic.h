#pragma once
#include <memory>
#include <string>

#include "engine/base/enum_array.h"
#include "engine/base/event.h"
#include "engine/base/maths.h"
#include "engine/scene/object.h"
#include "game/core/engine.h"
#include "game/match/players/player_action.h"
#include "game/match/players/player_ia_behaviour.h"
#include "game/match/vocabulary.h"
#include "game/match/world/goal.h"
#include "game/squad/vocabulary.h"

namespace engine {
class Animator;
class Material;
class Template;
}   // namespace engine

namespace korvanta {

enum class FormationStartingPositionType;
class PlayerDataProps;
class PlayerLookAt;
class PlayerMover;
class PlayerProps;
class PlayerUI;
class SpecialActionsEntry;
class Team;
struct EvnBallChangeOwner;

using PlayerActionFinished = Callback<>;
using GoalKeeperReactionFinished = Callback<CatchRes>;

// Where and how a shot is meant to go.
struct ShotAim {
    Vec3 targetPos{0};           // in the mouth of the goal
    float forceNorm = 0;         // 0 to 1; above 0.7 it strays
    float magnusSpeedNorm = 0;   // spin, -1 to 1: its sign says to which side it bends
};

// A shot as the foot has struck it.
struct Shot {
    ShotAim aim;
    Vec3 velocity{0};
    Vec3 goalPos{0};   // where it would cross the goal line
    float eta = 0;     // and when, in seconds
    std::shared_ptr<const SpecialActionsEntry> specialAction;
};

struct RunWay {
    bool sprint = false;               // as far as his stamina allows
    Object* keepLookingTo = nullptr;   // when he has arrived; none means the ball
    float speedMultiplier = 1;
};

// A player on the pitch, keepers too: ties his card to his body, and runs what he does.
class PlayerLogic final : public Component {
public:
    static constexpr float PLAYER_HEIGHT = 2;

    static void Describe(Fields<PlayerLogic>& f);
    static constexpr auto frameOrder = FrameOrder::Actions;
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;   // the ball stays on the pitch

    std::shared_ptr<Material> playerRegularMaterial, playerTransparentMaterial;

    // Set-up, in this order
    void SetPlayerData(std::shared_ptr<PlayerDataProps> card, Team& ownTeam, bool keepsGoal);
    void InitMatch();

    // Who he is
    Team* GetTeam() const;
    Team* GetOpposingTeam() const;
    TeamSide GetTeamSide() const { return teamSide; }
    TeamSide GetOpposingTeamSide() const { return OtherSide(teamSide); }
    const std::shared_ptr<PlayerDataProps>& GetPlayerData() const { return playerData; }
    PlayerProps& GetProps() const { return *playerProps; }
    const std::shared_ptr<PlayerProps>& SharedProps() const { return playerProps; }
    void SetProps(std::shared_ptr<PlayerProps> props) { playerProps = std::move(props); }   // of the body that he had before
    std::string GetPlayerId() const;                                                        // empty without a card
    std::string GetPlayerAppearanceId() const;
    std::string GetName() const;
    PlayerType GetPlayerType() const;
    SpecialActionType GetSuperKickAction() const { return superKickAction; }
    bool IsGoalKeeper() const { return isGoalKeeper; }
    void SetGoalKeeper(bool val) { isGoalKeeper = val; }
    int GetPlayerIndex() const { return playerIdx; }   // among the field players
    void SetPlayerIndex(int idx) { playerIdx = idx; }
    bool IsReadyToUse() const;
    bool IsTheControlledPlayer() const;   // steered by the human now

    // His body
    Vec3 Position() const;
    Animator* FindAnimator() const;   // null without a model
    Animator& GetAnimator() const;
    PlayerMover& GetMover() const;
    PlayerUI* UI() const;
    PlayerIABehaviour& IABehaviour() { return metrics; }
    Object* GetSkinnedMeshTransform() const;                               // where movements have carried the body
    Object* BallProxyT() const { return ballProxyBone.Get(); }             // where a carried ball is held
    Object* GetAttachProxyBone() const { return attachProxyBone.Get(); }   // the neck
    void AttachCup(const Template& cup, Vec3 localPos, Quat localRot);     // into the right hand
    bool HasBall() const;
    bool MayUseHands() const;      // a keeper in his own area
    bool HasBallInHands() const;   // nobody takes it from him then
    bool TeamHasBall() const;

    // Starting actions. With `cancelPreviousAction` whatever he does ends now; without, one that cannot be interrupted
    // goes on and the new one waits, in the place of any other that waited. Kicks at the goal and tackles always wait.
    void StartAction(PlayerAction* pa, bool forceCancel);
    void CancelAction(bool force);
    void CancelAllActions(bool force);
    void StartAction_RunToDir(Vec3 dir, const RunWay& way, bool cancelPreviousAction);
    void StartAction_RunToPoint(Vec3 targetWorldPos, const RunWay& way, bool cancelPreviousAction);
    void StartAction_RunToBall(const RunWay& way, bool cancelPreviousAction);
    void StartAction_ShortSprint(Vec3 dir, float distance, bool cancelPreviousAction);
    void StartAction_KickToGoal(const ShotAim& aim, std::shared_ptr<const SpecialActionsEntry> selectedSpecialAction = nullptr);
    void StartAction_SpecialKick(const ShotAim& aim, SuperKickType kickType, bool cancelPreviousAction);
    void StartAction_SpecialAction_KickToGoal(const SpecialActionsEntry& selected, Vec3 targetPos, float forceNorm,
                                              bool cancelPreviousAction);
    void StartAction_PenaltyKick(const ShotAim& aim, bool cancelPreviousAction);
    void StartAction_PassBall(PlayerLogic* targetPlayer, PassType passType, bool cancelPreviousAction);   // none: straight ahead
    void StartAction_PassBallGlobe(PlayerLogic* targetPlayer, bool cancelPreviousAction);
    void StartAction_WaitPassBall(bool cancelPreviousAction);
    void StartAction_Tackle();
    void StartAction_SpecialAction_HardTackle(bool fakeTackle, bool alwaysSuccesful);
    void StartAction_AttemptSteal(bool cancelPreviousAction);
    void StartAction_Dribble(DribbleType dribbleVariation, bool cancelPreviousAction);
    void StartAction_ThrowIn(PlayerActionFinished onActionFinishedCb, bool cancelPreviousAction);
    void StartAction_WaitTime(float seconds, bool lookBall, bool cancelPreviousAction);
    void StartAction_Exhausted(float time, bool cancelPreviousAction);
    void StartAction_Stunned(float time, bool cancelPreviousAction);
    void StartAction_Injured(int injuryType, bool cancelPreviousAction);
    void StartAction_FallDown(float angleDegDif, FallDownType fallDownType, bool cancelPreviousAction);
    struct Celebration {
        PlayerLogic* followThisPlayer = nullptr;   // none: he is the scorer
        bool onTheSpot = false;
        int variation = -1;   // any
        bool loop = false;
    };
    void StartAction_Celebrate(const Celebration& how, bool cancelPreviousAction);
    void StartAction_CupCelebrate(bool cancelPreviousAction);
    void StartAction_Defeat(bool staticDefeat, float waitTime, bool cancelPreviousAction);
    struct Save {
        bool willBeGoal = false;
        GoalCol col = GoalCol::Middle;
        GoalRow row = GoalRow::Middle;
        float eta = 0;   // seconds until the ball arrives
        GoalKeeperReactionFinished whenDone;
    };
    void StartAction_Reaction(const Save& save, bool cancelPreviousAction);
    // The human has dived to save.col and save.row; the ball comes to the others.
    void StartAction_ReactionHumanOnPenalty(const Save& save, GoalCol shootCol, GoalRow shootRow, bool cancelPreviousAction);
    void StartAction_GoalKeeperMoveToCenter(bool cancelPreviousAction);
    void StartAction_GoalKeeperCatchBall(bool cancelPreviousAction);
    void StartAction_ThrowBall(PlayerLogic* targetPlayer, bool cancelPreviousAction);
    void StartAction_Taunt(bool cancelPreviousAction);
    void StartAction_WalkLateralToPoint(Vec3 targetPoint, bool cancelPreviousAction);

    // What he does now, finished or not
    PlayerAction* GetCurrentAction() const;
    PlayerActionType GetCurrentActionType() const;   // Idle when there is none
    template <class A> A* CurrentActionAs() const { return dynamic_cast<A*>(GetCurrentAction()); }
    bool Does(PlayerActionType type) const { return GetCurrentActionType() == type; }
    bool IsActionFinished() const;   // also without one
    bool CanReceiveNewAction() const;
    bool IsIdleOrPerformingBasicActions() const;
    bool CanReceivePass() const { return IsIdleOrPerformingBasicActions(); }
    bool IsTackleable() const;
    bool IsSprinting() const;
    bool IsDribbling() const;
    bool IsGoalKeeperInCatchBallAction() const { return Does(PlayerActionType::GoalKeeperCatchBall); }
    bool IsPlayerInPassBallAction() const { return Does(PlayerActionType::PassBall); }
    bool IsInSpecialKick() const { return Does(PlayerActionType::SpecialKick); }
    bool IsStunned() const { return Does(PlayerActionType::Stunned); }
    bool IsReacting() const { return Does(PlayerActionType::GoalKeeperReaction); }
    bool IsFallDown() const { return Does(PlayerActionType::FallDown); }

    void Think();   // one pass of his behaviour tree
    void StopMove();
    void CatchBall(bool catchBall);   // holds it in his hands
    void ResetAnimator();
    void LookAtBall(bool val);
    void LookSad(bool val);
    void SetControlledPlayer(bool isControlledByPlayer, bool isAttacking);

    // Placing him, past his mover
    void SetPosition(Vec3 pos);   // keeps his height
    void ResetYPosition();
    void MoveToPos(Vec3 newPos, bool lookAtPos, bool clampToField);
    void MoveToPosition(FormationStartingPositionType pt, bool attackTeam);                              // his place of the formation
    void SetPositionFormation(FormationStartingPositionType posType, bool isAttacking, float offsetZ);   // a free spot near it
    static Vec3 GetFreePosition(Vec3 pos);
    void FaceAt(Vec3 position);
    void FaceAt(const PlayerLogic& other) { FaceAt(other.Position()); }
    void FaceAtBall();
    Vec3 initialPosition{0};   // his place at the last line-up

    // A ball is on its way to him: he takes no other orders for a second at most.
    void LockUntilReceiveBall();
    void ClearPassLock() { lockUntilReceiveBall = false; }
    bool IsLocked() const { return lockUntilReceiveBall; }
    // A team-mate runs free and wants the ball of this one.
    void AskForBall(PlayerLogic* asking) { askingForBall = asking; }
    PlayerLogic* GetPlayerAskingForBall();   // once
    bool IsAPlayerAskingForBall() const { return static_cast<bool>(askingForBall); }

    // Cards and absence. Who was sent off is never to be seen again.
    void SetYellowCard();
    void SetRedCard();
    bool IsPlayingInField() const { return !expulsed; }
    void HidePlayer() { Owner().SetActive(false); }
    void ShowPlayer() { Owner().SetActive(true); }

    // Looks
    void ActivateFX(PlayerFX fx);
    void DeactivateFX() { ActivateFX(PlayerFX::None); }
    void DeactivateSprintFX();
    void SwitchMaterialToTransparent();   // fades in 2 s of real time
    void SwitchMaterialToRegular();

private:
    template <class A> A& ActionOf() const;
    template <class... A> void Build();
    template <class A, class... Parameters> void Start(bool cancelPreviousAction, Parameters&&... parameters);
    void BuildActions();
    void UpdateAction();
    void Wear(const std::shared_ptr<Material>& material);
    void Fade();
    void OnBallChangeOwner(const EvnBallChangeOwner& event);

    std::shared_ptr<PlayerDataProps> playerData;
    std::shared_ptr<PlayerProps> playerProps;
    Ref<Team> team;
    TeamSide teamSide = TeamSide::Team1;
    int playerIdx = 0;
    bool isGoalKeeper = false, expulsed = false;
    SpecialActionType superKickAction = SpecialActionType::None;
    Ref<Object> ballProxyBone, attachProxyBone, handProxyBone;
    PlayerIABehaviour metrics;
    mutable Ref<Animator> animator;

    EnumArray<std::unique_ptr<PlayerAction>, PlayerActionType::TotalNum> actionList;   // by PlayerActionType; there is none for Idle
    Ref<PlayerAction> currentAction, nextAction;

    bool lockUntilReceiveBall = false;
    double lockStartTime = 0;   // of the real clock
    Ref<PlayerLogic> askingForBall;
    EnumArray<Ref<Object>, PlayerFX::TotalNum> effects;   // shown before, by kind
    PlayerFX currentEffectType = PlayerFX::None;
    float fadeLeft = 0;   // seconds until he is seen through
};

}   // namespace korvanta
