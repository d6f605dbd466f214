#include <limits>

#include "engine/base/clock.h"
#include "engine/base/seam.h"
#include "engine/graph/blackboard.h"
#include "game/core/audio_manager.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/states/states.h"
#include "game/match/hud/scoreboard.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/player_ui.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/game_camera.h"

// Lining up for a kick-off, and waiting for it.
namespace korvanta {

namespace {

class KickOffState : public KrvActionTask {
public:
    MatchStateType GetStateType() const override { return MatchStateType::KickOff; }

protected:
    // The ball rolls: whose it is, and everybody free to move.
    void BeginPlay(SndId whistle) {
        const auto side = static_cast<TeamSide>(Board().GetInt(SMBlackBoardIds::teamSideInt));
        AudioManager::Instance()->PlaySound(whistle);
        auto& teams = *TeamManager::Instance();
        Ball::Instance()->SetTeamOwner(teams.GetTeam(side));
        teams.GetTeam1()->ResetAnimParameters();
        teams.GetTeam2()->ResetAnimParameters();
        SEAM("records the play for the next replay");
    }
};

class SM_Kic_SetState final : public KickOffState {
public:
    static void Describe(Fields<SM_Kic_SetState>&) {}
    void OnExecute() override {
        Register();
        EndAction();
    }
};

class SM_Kic_SetupTeams final : public KickOffState {
public:
    static void Describe(Fields<SM_Kic_SetupTeams>&) {}
    void OnExecute() override {
        Register();
        auto& teams = *TeamManager::Instance();
        if (teams.GetTeam1()->GetControlledBy() == TeamControlledBy::Human) MatchManager::Instance()->SetTimeScale(1);
        Post(EvnReplayModeExit::notifier, this);
        const auto attacker = static_cast<TeamSide>(Board().GetInt(SMBlackBoardIds::kickOffTeamSideInt));
        Board().Set(SMBlackBoardIds::wasPenaltyGoalOrMiss, false);
        Ball::Instance()->ResetBallToKickOff();
        teams.InitFormation(attacker);
        SEAM("clears the screen of the last goal, and shows the match's buttons");
        Tell(&Scoreboard::ShowScoreboard);
        GiveBall(attacker);
        Tell(&GameCamera::SwitchToNormal, false);
        for (const Team* team : {teams.GetTeam1(), teams.GetTeam2()})
            for (const auto& player : team->GetPlayers())
                if (player && player->UI()) player->UI()->ShowMarker();
        EndAction();
    }

private:
    static void GiveBall(TeamSide attacker) {
        auto& teams = *TeamManager::Instance();
        PlayerLogic* kicker = PlayerLogicHelper::GetClosestPlayerToBall(*teams.GetTeam(attacker));
        if (kicker) {
            kicker->SetPosition(Ball::Instance()->Position());
            Ball::Instance()->SetPlayerOwner(kicker, true);
        }
        const bool isOurs = attacker == TeamSide::Team1;
        teams.SetControlledPlayer(isOurs ? kicker : PlayerLogicHelper::GetClosestPlayerToBall(*teams.GetTeam1()), isOurs);
    }
};

class SM_Kic_WaitInputToStart final : public KickOffState {
public:
    static void Describe(Fields<SM_Kic_WaitInputToStart>&) {}
    void OnExecute() override {
        matchStarted = false;
        Register();
        SEAM("asks the human to tap");
        OnUpdate();
    }
    void OnUpdate() override {
        if (TeamManager::Instance()->GetTeam1()->GetControlledBy() == TeamControlledBy::CPU) StartMatch();
    }
    void OnMove(Vec2) override { StartMatch(); }
    void OnSwipe(Vec2, Vec3, Vec3) override { StartMatch(); }
    void OnActionPassDown() override { StartMatch(); }
    void OnActionShootDown() override { StartMatch(); }

private:
    void StartMatch() {
        if (matchStarted) return;
        matchStarted = true;
        Tell(&GameCamera::SwitchToNormal, false);
        BeginPlay(SndId::WhistleLong);
        Post(EvnStartMatch(), this);
        EndAction();
    }

    bool matchStarted = false;
};

class SM_ReKic_WaitInputToStart final : public KickOffState {
public:
    static void Describe(Fields<SM_ReKic_WaitInputToStart>&) {}
    void OnExecute() override { Register(); }
    void OnMove(Vec2) override { Start(); }
    void OnActionPassDown() override { Start(); }
    void OnActionShootDown() override { Start(); }

private:
    void Start() {
        BeginPlay(SndId::WhistleMedium);
        EndAction();
    }
};

class SM_ReKic_AutoKickOff final : public KickOffState {
public:
    static void Describe(Fields<SM_ReKic_AutoKickOff>&) {}
    void OnExecute() override {
        Register();
        accumTime = 0;
    }
    void OnUpdate() override {
        accumTime += Clock::Delta();
        if (accumTime <= 1) return;
        BeginPlay(SndId::WhistleLong);
        if (PlayerLogic* kicker = Ball::Instance()->GetBallPlayerOwner())
            kicker->StartAction_PassBall(
                PlayerLogicHelper::GetClosestTeamPlayer(*kicker, {.maxDistance = std::numeric_limits<float>::max(), .mustBeIdle = true}),
                PassType::Ground, true);
        EndAction();
    }

private:
    float accumTime = 0;
};

}   // namespace

void RegisterKickOffStates() {
    GraphTasks::Register<SM_Kic_SetState>();
    GraphTasks::Register<SM_Kic_SetupTeams>();
    GraphTasks::Register<SM_Kic_WaitInputToStart>();
    GraphTasks::Register<SM_ReKic_WaitInputToStart>();
    GraphTasks::Register<SM_ReKic_AutoKickOff>();
}

}   // namespace korvanta
