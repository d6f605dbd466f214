#pragma once
#include "engine/base/maths.h"
#include "engine/scene/object.h"
#include "game/match/players/player_action.h"

namespace korvanta {

// Every kind of run: after the stick, in a direction, to a point or after the ball. Decides each frame whether he sprints.
class PA_RunToDir final : public PlayerAction {
public:
    explicit PA_RunToDir(PlayerLogic& player) : PlayerAction(player, PlayerActionType::RunToDir, true) {}

    void SetStartParams(Vec3 dir, bool tryToSprint, Object* keepLookingTo, bool persuitBall, float npcSpeedMultiplier);
    void SetStartParamsPoint(Vec3 targetWorldPos, bool tryToSprint, Object* keepLookingTo);
    void ChangeDir(Vec3 dir, bool tryToSprint, Object* keepLookingTo);
    void Dribble(DribbleType dribbleVariation);   // a flourish as he runs
    void SprintKey(bool sprint);
    void ChangeSprint(bool wants) { tryToSprint = wants; }
    bool IsSprinting() const { return isSprinting; }
    bool IsDribbling() const { return isDribbling; }

    std::string GetName() const override { return "PlayerRunToDir"; }
    void OnStart() override;
    void OnUpdate() override;
    void OnFinish() override;
    void OnCancel() override;

private:
    bool tryToSprint = false, isSprinting = false, isDribbling = false;
};

}   // namespace korvanta
