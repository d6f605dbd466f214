#include <array>

#include "engine/base/log.h"
#include "engine/graph/blackboard.h"
#include "engine/motion/animator.h"
#include "game/core/audio_manager.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/states/states.h"
#include "game/match/hud/notifications.h"
#include "game/match/players/actions/sprint_and_throw_in.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/field.h"
#include "game/match/world/game_camera.h"
#include "game/ui/texts/norl_ui_localization.h"

// Goal kicks and throw-ins.
namespace korvanta {

namespace {

using Ids = SMBlackBoardIds;

constexpr float kAnywhere = 1000;

// --- goal kick: the keeper passes by himself, for the human's side too ---

class GoalKickState : public KrvActionTask {
public:
    MatchStateType GetStateType() const override { return MatchStateType::GoalKick; }
};

class SM_GKi_SetState final : public GoalKickState {
public:
    static void Describe(Fields<SM_GKi_SetState>&) {}
    void OnExecute() override {
        Register();
        SetNotice(Board(), Text("MatchEvents", "GoalKick"));
        EndAction();
    }
};

class SM_GKi_SetupTeams final : public GoalKickState {
public:
    static void Describe(Fields<SM_GKi_SetupTeams>&) {}
    void OnExecute() override {
        Register();
        const auto side = static_cast<TeamSide>(Board().GetInt(Ids::TeamGoalKickSideInt));
        Tell(&PlayerReferenceUI::Show);
        TeamManager::Instance()->ShowAllPlayerUI();   // a penalty has hidden it
        PlaySound(SndId::WhistleShort);
        Ball& ball = *Ball::Instance();
        ball.ResetFieldLocation();
        ball.SetPosition(Field::Instance()->GetGoalKickPos(side), false);
        Tell(&GameCamera::SwitchToNormal, true);
        for (Team* team : {TeamManager::Instance()->GetTeam1(), TeamManager::Instance()->GetTeam2()})
            team->MoveToPositions(FormationStartingPositionType::GoalKick, team->GetTeamSide() == side, true);
        if (PlayerLogic* keeper = TeamManager::Instance()->GetGoalKeeperOfTeam(side)) {
            const float behind = side == TeamSide::Team1 ? 1.2f : -1.2f;
            keeper->SetPosition({ball.Position().x, 0, ball.Position().z + behind});
            keeper->FaceAtBall();
            if (Animator* model = keeper->FindAnimator()) model->SetBool("guard", false);
        }
        EndAction();
    }
};

class SM_GKi_PassBallToPlayer final : public GoalKickState {
public:
    static void Describe(Fields<SM_GKi_PassBallToPlayer>&) {}
    void OnExecute() override {
        Register();
        MatchManager::Instance()->StartRecording();
        const auto side = static_cast<TeamSide>(Board().GetInt(Ids::teamSideInt));
        if (PlayerLogic* keeper = TeamManager::Instance()->GetGoalKeeperOfTeam(side))
            keeper->StartAction_PassBall(PlayerLogicHelper::GetClosestTeamPlayer(*keeper, {.maxDistance = kAnywhere}), PassType::Ground,
                                         true);
        EndAction();
    }
};

// --- throw-in ---

class ThrowInState : public KrvActionTask {
public:
    MatchStateType GetStateType() const override { return MatchStateType::ThrowIn; }

protected:
    // 1 where x is positive, which the thrower has at his left.
    float Aside() const { return Board().GetBool(Ids::isLeftSide) ? 1.0f : -1.0f; }
};

class SM_Thr_SetState final : public OnlySetState<ThrowInState> {
public:
    static void Describe(Fields<SM_Thr_SetState>&) {}
};

class SM_Thr_SetupTeams final : public ThrowInState {
public:
    static void Describe(Fields<SM_Thr_SetupTeams>&) {}
    void OnExecute() override {
        Register();
        auto& teams = *TeamManager::Instance();
        teams.GetTeam1()->ForceCancelAllActions();
        teams.GetTeam2()->ForceCancelAllActions();
        Team& team = *teams.GetTeam(static_cast<TeamSide>(Board().GetInt(Ids::teamSideInt)));
        PlayerLogic* thrower = FindThrower(team);
        Board().SetRef(Ids::targetPlayer, thrower);
        if (thrower) LineUp(team, *thrower);
        EndAction();
    }

private:
    // The first of the line-up on one side, the second on the other; whoever follows him when he has been sent off.
    PlayerLogic* FindThrower(const Team& team) const {
        const auto& players = team.GetPlayers();
        const std::size_t first = Board().GetBool(Ids::isLeftSide) ? 0 : 1;
        for (std::size_t i = 0; i < players.size(); ++i) {
            const auto& player = players[(first + i) % players.size()];
            if (player && player->IsPlayingInField()) return player.Get();
        }
        Log::Error("throwInPlayer is null");
        return nullptr;
    }

    void LineUp(const Team& team, PlayerLogic& thrower) const {
        const Field& field = *Field::Instance();
        const float aside = Aside(), reach = 0.8f * field.GetLength() / 2;
        const Vec3 place(aside * (field.GetWidth() / 2 + 1), 0, Clamp(Board().GetVec3(Ids::targetPoint).z, -reach, reach));
        const auto formation = aside > 0 ? FormationStartingPositionType::LeftThrowIn : FormationStartingPositionType::RightThrowIn;
        thrower.SetPosition(place);
        Ball::Instance()->SetPosition(place, true);
        for (const auto& mate : team.GetPlayers())
            if (mate && mate.Get() != &thrower) mate->SetPositionFormation(formation, true, place.z);
        PlayerLogic* receiver = PlayerLogicHelper::GetClosestTeamPlayer(thrower, {.maxDistance = kAnywhere});
        if (receiver) receiver->SetPosition(place - Vec3(aside * 6, 0, 0));
        for (const auto& opponent : team.GetOpposingTeam()->GetPlayers())
            if (opponent) opponent->SetPositionFormation(formation, false, place.z / 2);
        Ball::Instance()->ResetFieldLocation();
        Ball::Instance()->SetPlayerOwner(&thrower, true);
        if (receiver) thrower.FaceAt(*receiver);
    }
};

// The thrower waits with the ball overhead; half a second after his throw play goes on.
class ThrowingState : public ThrowInState {
public:
    void OnExecute() override {
        Register();
        thrower = Board().GetRef<PlayerLogic>(Ids::targetPlayer);
        hasThrown = false;
        if (thrower && thrower->HasBall()) thrower->StartAction_ThrowIn({}, true);
        else EndAction();
    }
    void OnUpdate() override {
        if (hasThrown && Seconds() > thrownAt + 0.5f) EndAction();
    }

protected:
    void Throw() {
        PlayerLogic* receiver = thrower && !hasThrown ? PlayerLogicHelper::GetCloserLookingAtPlayer(*thrower, false) : nullptr;
        if (!receiver) return;
        thrower->FaceAt(*receiver);
        if (auto* action = thrower->CurrentActionAs<PA_ThrowIn>()) action->ThrowTo(*receiver);
        hasThrown = true;
        thrownAt = Seconds();
    }

    Ref<PlayerLogic> thrower;
    bool hasThrown = false;
    float thrownAt = 0;
};

class SM_Thr_WaitPlayerInput final : public ThrowingState {
public:
    static void Describe(Fields<SM_Thr_WaitPlayerInput>&) {}
    void OnUpdate() override {
        ThrowingState::OnUpdate();
        if (!hasThrown && thrower->GetTeam()->GetControlledBy() == TeamControlledBy::CPU) EndAction();   // who throws by itself
    }
    void OnMove(Vec2 deltaPos) override {
        if (thrower) thrower->Owner().SetEuler({0, AimAngle(deltaPos, Aside()), 0});
    }
    void OnSwipe(Vec2, Vec3, Vec3) override { Throw(); }
    void OnActionPassDown() override { Throw(); }

private:
    // From straight back to straight ahead, always into the pitch.
    static float AimAngle(Vec2 move, float aside) {
        const float inward = -move.x * aside;
        if (inward < 0 || (move.x == 0 && move.y == 0)) return 0;
        const float angle = inward == 0 ? (move.y < 0 ? 150.0f : 30.0f) : move.y < 0 ? 120.0f : move.y > 0 ? 60.0f : 90.0f;
        return -aside * angle;
    }
};

class SM_Thr_ThrowInCPU final : public ThrowingState {
public:
    static void Describe(Fields<SM_Thr_ThrowInCPU>&) {}
    void OnUpdate() override {
        ThrowingState::OnUpdate();
        if (!hasThrown && Seconds() > 2) Throw();
        if (!hasThrown && Seconds() > 4) EndAction();   // there is nobody to throw to
    }
};

}   // namespace

void RegisterRestartStates() {
    GraphTasks::Register<SM_GKi_SetState>();
    GraphTasks::Register<SM_GKi_SetupTeams>();
    GraphTasks::Register<SM_GKi_PassBallToPlayer>();
    GraphTasks::Register<SM_Thr_SetState>();
    GraphTasks::Register<SM_Thr_SetupTeams>();
    GraphTasks::Register<SM_Thr_WaitPlayerInput>();
    GraphTasks::Register<SM_Thr_ThrowInCPU>();
}

}   // namespace korvanta
