#include "game/core/random_table.h"
#include "game/match/players/minds/mind_task.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/player_props.h"
#include "game/match/players/special_actions_master_list.h"
#include "game/match/players/teams/team_action_manager.h"

// What a field player does with the ball, and to get it.
namespace korvanta {

namespace {

bool IsReadyWithBall(const PlayerLogic& player) { return player.HasBall() && player.IsIdleOrPerformingBasicActions(); }

// Away from a keeper who has left the middle. Who keeps Team1's goal has +x on his left.
GoalCol FreeSideOf(const Team& team) {
    const PlayerLogic* keeper = team.GetGoalKeeper();
    const float x = keeper ? keeper->Position().x : 0, toLeft = team.GetTeamSide() == TeamSide::Team1 ? x : -x;
    if (toLeft > 0.5f) return GoalCol::Right;
    if (toLeft < -0.5f) return GoalCol::Left;
    const float drawn = RandomTable::GetRandom();
    return drawn < 0.33f ? GoalCol::Right : drawn < 0.67f ? GoalCol::Middle : GoalCol::Left;
}

Vec3 PlaceToShootAt(const Team& opponents) {
    const GoalCol col = FreeSideOf(opponents);
    const float drawn = RandomTable::GetRandom();
    const GoalRow row = drawn < 0.33f ? GoalRow::Top : drawn < 0.67f ? GoalRow::Middle : GoalRow::Bottom;
    return GoalInfo::GetGoalSection(opponents.GetTeamSide(), col, row);
}

class PSM_KickToGoal final : public MindStep {
    bool Decide() override {
        if (!IsReadyWithBall(Me())) return false;
        const float force = Lerp(0.2f, 0.7f, Me().GetProps().GetShootForceN());
        Me().StartAction_KickToGoal({.targetPos = PlaceToShootAt(Opponents()), .forceNorm = force, .magnusSpeedNorm = 0.1f});
        return true;
    }
};

// His super kick. The meter is spent in any case.
class PSM_TriggerSpecialAction final : public MindStep {
    bool Decide() override {
        if (!IsReadyWithBall(Me())) return false;
        const Vec3 target = PlaceToShootAt(Opponents());
        if (const auto special = SpecialActionsMasterList::Find(Me().GetSuperKickAction()))
            Me().StartAction_SpecialAction_KickToGoal(*special, target, 0.35f, true);
        if (auto* meter = Side().GetTeamActionManager()) meter->Reset();
        return true;
    }
};

// To whoever asks for it, else ahead, else to anybody; not to the same man twice if there is another.
class PSM_PassTheBall final : public MindStep {
    bool Decide() override {
        if (!IsReadyWithBall(Me()) || Me().IsDribbling()) return false;
        PlayerLogic* target = FindReceiver();
        if (!target) return false;
        lastPlayerSelected = target;
        Me().StartAction_PassBall(target, PassType::Ground, true);
        Side().UpdatePassTimeStamp();
        return true;
    }
    PlayerLogic* FindReceiver() const {
        if (PlayerLogic* asking = Me().GetPlayerAskingForBall()) return asking;
        PlayerLogicHelper::Wanted wanted{
            .maxDistance = 100, .checkIfCanReceivePass = true, .checkClearLineOfPass = true, .excludePlayer = lastPlayerSelected.Get()};
        if (PlayerLogic* ahead = PlayerLogicHelper::GetClosestTeamPlayerInFrontOfMe(Me(), wanted)) return ahead;
        if (PlayerLogic* near = PlayerLogicHelper::GetClosestTeamPlayer(Me(), wanted)) return near;
        wanted.excludePlayer = nullptr;
        return PlayerLogicHelper::GetClosestTeamPlayer(Me(), wanted);
    }

    Ref<PlayerLogic> lastPlayerSelected;
};

// A team-mate ahead shoots it as it comes.
class PSM_PassToKick final : public MindStep {
    bool Decide() override {
        PlayerLogic* target = PlayerLogicHelper::GetClosestTeamPlayerInFrontOfMe(Me(), {.maxDistance = 30});
        if (!target) return false;
        Me().StartAction_PassBall(target, PassType::PassToKick, true);
        return true;
    }
};

// Duels are for one man of a side, and not with a keeper who has the ball in his hands.
bool IsHisDuel(const PlayerLogic& player) {
    const PlayerLogic* holder = Ball::Instance()->GetBallPlayerOwner();
    if (holder && holder->HasBallInHands()) return false;
    return player.IsIdleOrPerformingBasicActions() && PlayerLogicHelper::GetClosestPlayerToBall(*player.GetTeam()) == &player;
}

class PSM_TryToSteal final : public MindStep {
    bool Decide() override {
        if (!IsHisDuel(Me())) return false;
        Me().StartAction_AttemptSteal(true);
        return true;
    }
};

class PSM_TryToTackle final : public MindStep {
    bool Decide() override {
        if (!IsHisDuel(Me())) return false;
        Me().StartAction_Tackle();
        return true;
    }
};

}   // namespace

void RegisterBallMoves() {
    RegisterTasks<PSM_KickToGoal, PSM_TriggerSpecialAction, PSM_PassTheBall, PSM_PassToKick, PSM_TryToSteal, PSM_TryToTackle>();
}

}   // namespace korvanta
