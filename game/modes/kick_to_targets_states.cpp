/*
 * Holds the steps of target practice as tasks for a state graph: ready the mini-game, place ball
 * and shooter, raise a target, aim, charge the shot and wait for a hit. They share the shooter and
 * the timeIsOver flag through the blackboard, and the target itself through KickToTargetsManager.
 * The setup of teams has to run first, because it makes sure that the manager exists and gives it
 * the mini-game. RegisterKickToTargetsStates makes the tasks known to the graph.
 */
#include "engine/graph/blackboard.h"
#include "engine/scene/template.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/flow/states/aimed_shot.h"
#include "game/match/flow/states/states.h"
#include "game/match/hud/shot_meters.h"
#include "game/match/players/player_props.h"
#include "game/match/world/ball.h"
#include "game/match/world/field.h"
#include "game/match/world/game_camera.h"
#include "game/modes/kick_to_targets_manager.h"
#include "game/modes/mini_game_scoreboard.h"
#include "game/modes/mini_game_states.h"
#include "game/modes/mini_games_master_list.h"
#include "game/ui/texts/norl_ui_localization.h"

// Target practice: one shot after another until time is up.
namespace korvanta {

namespace {

using Ids = SMBlackBoardIds;

// Common ground of the steps, also for those built on AimingState and ChargingState. Game()
// dereferences the manager unchecked, so it may be used only once there is one.
class TargetsState : public KrvActionTask {
public:
    MatchStateType GetStateType() const override { return MatchStateType::KickToTargets; }

protected:
    static KickToTargetsManager& Game() { return *KickToTargetsManager::Instance(); }
    static bool IsTimeOver() { return Ask(&MiniGameScoreboard::IsTimeOver); }
    PlayerLogic* Shooter() const { return Board().GetRef<PlayerLogic>(Ids::sourcePlayer); }

    // As at a penalty: where the marker stands, as high as the shot is hard.
    void Kick(float power) const {
        const float aim = Ask(&ShootDirectionMeter::GetMarkerPos);
        // Only the force has a floor: a power of 0.2 kicks with 0.3, yet the height is still
        // worked out from 0.2.
        Shooter()->StartAction_PenaltyKick(
            {.targetPos = InGoalOfRivals(TeamSide::Team1, aim, power / Ball::MaxForceNorm), .forceNorm = Clamp(power, 0.3f, 1)}, true);
    }
};

class SM_KtT_SetupTeams final : public TargetsState {
public:
    static void Describe(Fields<SM_KtT_SetupTeams>&) {}
    void OnExecute() override {
        Register();
        // A manager already in the scene is kept, and one is cloned only if there is none. This
        // has to stand before the first use of Game() below.
        if (!KickToTargetsManager::IsAvailable()) Clone(*Resources::Load<Template>("MiniGames/KickToTargets")).SetName("KickToTargets");
        Board().Set(Ids::targetTime, 0.5f);
        Tell(&MiniGameScoreboard::Reset);
        Tell(&MiniGameScoreboard::Show);
        // Also hides the targets and sets the gem count to zero, so none stands in the goal before
        // the first round.
        Game().SetMiniGame(StartMatchInfo::miniGameSelected);
        EndAction();
    }
};

class SM_KtT_SetupRound final : public TargetsState {
public:
    static void Describe(Fields<SM_KtT_SetupRound>&) {}
    void OnExecute() override {
        Register();
        PlayerLogic& shooter = *Shooter();
        Ball& ball = *Ball::Instance();
        const Vec3 spot = Game().spawnPoint->Position();
        ball.ResetFieldLocation();
        ball.SetPosition(spot, false);
        ball.Clear();
        ball.SetLastPlayerOwner(&shooter);
        // What he was still doing from the last shot is dropped before he is sent to the new spot.
        shooter.CancelAllActions(true);
        // The height of the spot is replaced by 0, so he stands on the ground even if the ball's
        // marker is higher.
        shooter.MoveToPos(Vec3(spot.x, 0, spot.z) + kPenaltyRunUp, true, false);
        shooter.Owner().SetEuler({0, 180, 0});
        Tell(&ShootDirectionMeter::Show, shooter.GetProps().GetPenaltyShootSkillLevelNorm(), 0.0f);
        Board().SetRef(Ids::targetPlayer, &shooter);
        // The camera gets the goal of Team2, the same one that Kick aims at as the goal of Team1's
        // rivals.
        Tell(&GameCamera::SwitchToKickToTargets, *Game().refPoint, *Field::Instance()->GetGoalTransform(TeamSide::Team2), true);
        Board().Set(Ids::timeIsOver, false);
        EndAction();
    }
};

class SM_KtT_StartRound final : public TargetsState {
public:
    static void Describe(Fields<SM_KtT_StartRound>&) {}
    void OnExecute() override {
        Register();
        Game().StartRound();
        EndAction();
    }
};

// Running out of time doesn't end the aiming: it only calls out the last shot, and the round is
// played to its end.
class SM_KtT_WaitForShooting final : public AimingState<TargetsState> {
public:
    static void Describe(Fields<SM_KtT_WaitForShooting>&) {}
    void OnExecute() override {
        Register();
        // Cleared on each entry, so the call can come once in each round that needs it.
        lastShootNotified = false;
        Tell(&ShootForceMeter::Show, 0.0f);
    }
    void OnUpdate() override {
        if (lastShootNotified || !IsTimeOver()) return;
        lastShootNotified = true;
        Tell(&MiniGameScoreboard::Shout, Text("MiniGames", "LastShoot"));
    }

private:
    bool lastShootNotified = false;
};

class SM_KtT_Shooting final : public ChargingState<TargetsState> {
public:
    static void Describe(Fields<SM_KtT_Shooting>&) {}
};

class SM_KtT_WaitingForEvent final : public TargetsState {
public:
    static void Describe(Fields<SM_KtT_WaitingForEvent>&) {}
    std::string OnInit() override {
        Listen<EvnTargetHit, &SM_KtT_WaitingForEvent::OnTargetHit>(*this);
        return {};
    }
    void OnExecute() override {
        Register();
        // A hit in an earlier round may have moved it, so each wait begins from 3 again.
        end = 3;
    }
    void OnUpdate() override {
        if (Seconds() <= end) return;
        // Asked only now, so time that runs out while the ball is in flight still lets this shot
        // count.
        Board().Set(Ids::timeIsOver, IsTimeOver());
        EndAction();
    }

private:
    void OnTargetHit() {
        // The listener is set up once in OnInit and hears hits during the other steps too; those
        // must not pay.
        if (!IsRunning()) return;
        end = Seconds() + 2;
        Game().HitTarget();
    }

    float end = 3;
};

}   // namespace

// The tasks sit in an unnamed namespace, so code elsewhere can't name them and this function is
// the way to them.
void RegisterKickToTargetsStates() {
    GraphTasks::Register<SM_KtT_SetupTeams>();
    GraphTasks::Register<SM_KtT_SetupRound>();
    GraphTasks::Register<SM_KtT_StartRound>();
    GraphTasks::Register<SM_KtT_WaitForShooting>();
    GraphTasks::Register<SM_KtT_Shooting>();
    GraphTasks::Register<SM_KtT_WaitingForEvent>();
}

}   // namespace korvanta
