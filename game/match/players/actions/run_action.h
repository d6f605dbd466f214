#pragma once
#include "engine/base/maths.h"
#include "engine/scene/object.h"
#include "game/match/players/player_action.h"

namespace korvanta {

// Every kind of run: after the stick, in a direction, to a point or after the ball. Decides each frame whether he sprints.
class PA_RunToDir final : public PlayerAction {
public:
    static constexpr auto kKind = PlayerActionType::RunToDir;
    explicit PA_RunToDir(PlayerLogic& player) : PlayerAction(player, kKind, true) {}

    void SetStartParams(Vec3 dir, bool tryToSprint, Object* keepLookingTo, bool persuitBall, float npcSpeedMultiplier);
    void SetStartParamsPoint(Vec3 targetWorldPos, bool tryToSprint, Object* keepLookingTo);
    void ChangeDir(Vec3 dir, bool tryToSprint, Object* keepLookingTo);
    void ChangePoint(Vec3 newTarget, bool wantsSprint);
    void Dribble(DribbleType dribbleVariation);       // a flourish as he runs
    void SprintKey(bool sprint) { Sprint(sprint); }   // at once; from then on the held key counts
    void ChangeSprint(bool wants) { tryToSprint = wants; }
    bool IsSprinting() const { return isSprinting; }
    bool IsDribbling() const { return dribblingLeft > 0; }

    std::string GetName() const override { return "PlayerRunToDir"; }
    void OnStart() override;
    void OnUpdate() override;
    void OnFinish() override;
    void OnCancel() override { OnFinish(); }

private:
    void Aim(Vec3 dir);
    void Reaim(Vec3 dir, bool wantsSprint, Object* lookingTo);
    bool HandWantsSprint() const;   // the human's
    bool WantSprint() const;
    float Sprint(bool wants);   // the speed that he may run then
    float BaseSpeed() const;
    void BeginTurn();
    void TurnOn();
    bool StealsOnTheWay();
    void Arrive();

    Vec3 targetWorldPos{0}, movDir{0};
    Ref<Object> keepLookingTo;   // when he has arrived; none: the ball
    bool tryToSprint = false, isSprinting = false;
    bool updateTargetPos = false;   // the target runs ahead of him
    bool persuitBall = false;
    float npcSpeedMultiplier = 1;
    float maxSpeed = 1;              // for the legs
    float dribblingLeft = 0;         // seconds of the flourish
    float turn = 1, turnSpeed = 0;   // share of the first turn
    Quat fromQuat = kNoRotation, toQuat = kNoRotation;
};

}   // namespace korvanta
