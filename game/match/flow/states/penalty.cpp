#include <algorithm>
#include <utility>

#include "engine/base/clock.h"
#include "engine/graph/blackboard.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/core/audio_manager.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/random_table.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/states/aimed_shot.h"
#include "game/match/flow/states/states.h"
#include "game/match/hud/controls.h"
#include "game/match/hud/notifications.h"
#include "game/match/hud/penalty_meters.h"
#include "game/match/hud/shot_meters.h"
#include "game/match/players/match_action_solver.h"
#include "game/match/players/player_props.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/field.h"
#include "game/match/world/game_camera.h"
#include "game/match/world/goal.h"
#include "game/modes/penalty_challenges_ui.h"

// A penalty. Team1's are shot by the human, against Team2's he keeps goal; the computer does either for him when it plays.
namespace korvanta {

namespace {

using Ids = SMBlackBoardIds;

enum class PenaltyRole { Shooter = 0, GoalKeeper = 1 };

class PenaltyState : public KrvActionTask {
public:
    MatchStateType GetStateType() const override { return MatchStateType::Penalty; }

protected:
    static constexpr float kSeen = 0.5f;   // seconds: who still taps the last goal's banner away means no penalty

    PlayerLogic* Shooter() const { return Board().GetRef<PlayerLogic>(Ids::targetPlayer); }
    PlayerLogic* Keeper() const { return TeamManager::Instance()->GetGoalKeeperOfTeam(OtherSide(Side())); }
    TeamSide Side() const { return static_cast<TeamSide>(Board().GetInt(Ids::teamSideInt)); }   // of the shooter

    void Kick(float power) const {
        const float aim = Ask(&ShootDirectionMeter::GetMarkerPos);
        if (PlayerLogic* shooter = Shooter())
            shooter->StartAction_PenaltyKick(
                {.targetPos = InGoalOfRivals(Side(), aim, power / Ball::MaxForceNorm), .forceNorm = Clamp(power, 0.3f, 1)}, true);
    }

    // Where the computer shoots. Good shooters seldom miss the goal.
    void ChooseSection() {
        const auto draw = [](std::initializer_list<std::pair<float, int>> shares, int rest) {
            const float r = RandomTable::GetRandom();
            for (const auto& [below, chosen] : shares)
                if (r < below) return chosen;
            return rest;
        };
        const PlayerLogic* shooter = Shooter();
        int col, row;
        if (shooter && MatchActionSolver::PenaltyShooterMissShoot(shooter->GetProps())) {
            col = draw({{0.3f, static_cast<int>(GoalCol::FarLeft)}, {0.6f, static_cast<int>(GoalCol::FarRight)}},
                       static_cast<int>(GoalCol::Middle));
            row = static_cast<int>(GoalRow::OverTop);
            if (col != static_cast<int>(GoalCol::Middle)) row = draw({{0.25f, row}, {0.5f, 2}, {0.75f, 1}}, 0);
        } else {
            col = draw({{0.33f, static_cast<int>(GoalCol::Left)}, {0.66f, static_cast<int>(GoalCol::Middle)}},
                       static_cast<int>(GoalCol::Right));
            row = draw({{0.33f, 2}, {0.66f, 1}}, 0);
        }
        Board().Set(Ids::selectedGoalColInt, col);
        Board().Set(Ids::selectedGoalRowInt, row);
    }
    GoalCol ShootCol() const { return static_cast<GoalCol>(Board().GetInt(Ids::selectedGoalColInt)); }
    GoalRow ShootRow() const { return static_cast<GoalRow>(Board().GetInt(Ids::selectedGoalRowInt)); }
    void KickAtSection() const {
        if (PlayerLogic* shooter = Shooter())
            shooter->StartAction_PenaltyKick(
                {.targetPos = GoalInfo::GetGoalSection(shooter->GetOpposingTeamSide(), ShootCol(), ShootRow()), .forceNorm = 0.2f}, true);
    }
};

class SM_Pen_SetState final : public PenaltyState {
public:
    static void Describe(Fields<SM_Pen_SetState>&) {}
    MatchStateType GetStateType() const override { return MatchStateType::PrePenalty; }
    void OnExecute() override {
        Register();
        for (Team* team : {TeamManager::Instance()->GetTeam1(), TeamManager::Instance()->GetTeam2()}) team->StopAll();
        MatchManager::Instance()->StopPlayback();
        EndAction();
    }
};

class SM_Pen_SetupTeams final : public PenaltyState {
public:
    static void Describe(Fields<SM_Pen_SetupTeams>&) {}
    void OnExecute() override {
        Register();
        if (PlayerLogic* shooter = Shooter()) {
            Board().Set(Ids::teamSideInt, static_cast<int>(shooter->GetTeamSide()));
            LineUp(*shooter);
        }
        const bool isOurs = Side() == TeamSide::Team1;
        Board().Set(Ids::replayCameraModeInt, isOurs ? 2 : 3);
        Board().Set(Ids::penaltyRoleInt, static_cast<int>(isOurs ? PenaltyRole::Shooter : PenaltyRole::GoalKeeper));
        MatchManager::Instance()->StartRecording();
        EndAction();
    }

private:
    void LineUp(PlayerLogic& shooter) const {
        Ball& ball = *Ball::Instance();
        ball.ResetFieldLocation();
        ball.SetPlayerOwner(nullptr, true);
        Tell(&ShootDirectionMeter::HideNow);
        Tell(&PenaltyGoalKeeperMeter::HideNow);
        Tell(&PlayerReferenceUI::Hide);
        TeamManager::Instance()->HideAllPlayerUI();
        const Vec3 spot = Field::Instance()->GetPenaltyPos(Side());
        ball.SetPosition(spot, false);
        ball.Clear();

        const bool isOurs = Side() == TeamSide::Team1;
        shooter.GetTeam()->MoveToPositions(FormationStartingPositionType::PenaltyKick, true, true);
        shooter.GetOpposingTeam()->MoveToPositions(FormationStartingPositionType::PenaltyKick, false, true);
        shooter.MoveToPos(spot + (isOurs ? kPenaltyRunUp : -kPenaltyRunUp), true, false);
        shooter.Owner().SetEuler({0, isOurs ? 180.0f : 0, 0});
        if (isOurs) Tell(&ShootDirectionMeter::Show, shooter.GetProps().GetPenaltyShootSkillLevelNorm(), 0.0f);
        ball.SetLastPlayerOwner(&shooter);
        PlaySound(SndId::WhistleShort);
        Tell(&GameCamera::SwitchTo, isOurs ? GameCameraMode::PenaltyTeam2 : GameCameraMode::PenaltyTeam1, true, GameCamera::ActivePriority);
    }
};

// --- the human shoots ---

class SM_Pen_WaitForShooting final : public AimingState<PenaltyState> {
public:
    static void Describe(Fields<SM_Pen_WaitForShooting>&) {}
    float DeafSeconds() const override { return kSeen; }
    void OnExecute() override {
        Register();
        Tell(&GoalUIEffect::Hide);   // of the kick before
        nextTaunt = DrawTaunt();
        ChooseSection();
        Board().SetRef(Ids::goalKeeper, Keeper());
        if (!AutoPlayUI::IsOn()) Tell(&ShootForceMeter::Show, 0.0f);
    }
    void OnUpdate() override {
        if (AutoPlayUI::IsOn() && Seconds() > 1.5f) {
            KickAtSection();
            return EndAction();
        }
        if (Seconds() <= nextTaunt) return;
        nextTaunt = Seconds() + DrawTaunt();
        if (PlayerLogic* keeper = Keeper(); keeper && !keeper->HasBall() && !keeper->GetCurrentAction()) keeper->StartAction_Taunt(true);
    }

private:
    static float DrawTaunt() { return 6 + 12 * RandomTable::GetRandom(); }

    float nextTaunt = 6;
};

class SM_Pen_Shooting final : public ChargingState<PenaltyState> {
public:
    static void Describe(Fields<SM_Pen_Shooting>&) {}
};

// --- the human keeps: his press stops the glove on one of the balls that may come, and only then the run-up begins ---

class SM_Pen_WaitForGoalkeeping final : public PenaltyState {
public:
    static void Describe(Fields<SM_Pen_WaitForGoalkeeping>&) {}
    float DeafSeconds() const override { return kSeen; }
    void OnExecute() override {
        Register();
        ChooseSection();
        Board().SetRef(Ids::goalKeeper, Keeper());
        if (!PenaltyGoalKeeperMeter::IsAvailable() || !Shooter() || !Keeper()) return;
        PenaltyGoalKeeperMeter::Instance()->Show(Shooter()->GetProps(), Keeper()->GetProps(), ShootCol());
    }
    void OnUpdate() override {
        if (AutoPlayUI::IsOn() && Seconds() > 1.5f) OnActionShootDown();
    }
    void OnActionShootDown() override {
        Board().Set(Ids::willCatch, Ask(&PenaltyGoalKeeperMeter::Stop));
        KickAtSection();
        EndAction();
    }
};

class SM_Pen_Goalkeeping final : public PenaltyState {
public:
    static void Describe(Fields<SM_Pen_Goalkeeping>&) {}
    void OnExecute() override {
        Register();
        MatchManager::Instance()->StartRecording();
        if (AutoPlayUI::IsOn() || !Shooter()) EndAction();
    }
    bool IsHumanKeeping() const override { return true; }
    // The ball is struck. Whoever guessed wrong dives as well, inside his goal.
    void GoalKeeperFlyToBall(bool, Vec3, float eta) override {
        const bool isInFrame = ShootCol() != GoalCol::FarLeft && ShootCol() != GoalCol::FarRight && ShootRow() != GoalRow::OverTop;
        const bool guessed = Board().GetBool(Ids::willCatch), catches = guessed && isInFrame;
        GoalCol col = ShootCol();
        GoalRow row = ShootRow();
        if (!guessed && PenaltyGoalKeeperMeter::IsAvailable())
            GoalInfo::ClassifyGoalPoint(InGoalOfRivals(Side(), PenaltyGoalKeeperMeter::Instance()->GetMarkerPos(), 1), col, row);
        col = std::clamp(col, GoalCol::Left, GoalCol::Right);
        row = std::min(row, GoalRow::Top);
        if (PlayerLogic* keeper = Keeper())
            keeper->StartAction_ReactionHumanOnPenalty({.willBeGoal = !catches, .col = col, .row = row, .eta = eta}, ShootCol(), ShootRow(),
                                                       true);
        EndAction();
    }
};

// --- what came of it ---

class SM_Pen_WaitingForEvent final : public PenaltyState {
public:
    static void Describe(Fields<SM_Pen_WaitingForEvent>&) {}
    std::string OnInit() override {
        Listen<EvnOutOfBounds, &SM_Pen_WaitingForEvent::OnOutOfBounds>(*this);
        return {};
    }
    void OnExecute() override {
        Register();
        accumTime = 0;
    }
    void OnUpdate() override {
        const PlayerLogic* shooter = Shooter();
        if (shooter && shooter->Does(PlayerActionType::PenaltyKick)) return;   // he still runs up
        accumTime += Clock::Delta();
        if (accumTime > 3) PostMiss();
    }

private:
    void OnOutOfBounds() {
        if (IsRunning()) PostMiss();
    }
    void PostMiss() { Post(EvnPenaltyMiss{.teamSide = OtherSide(Side())}, this); }

    float accumTime = 0;
};

class PenaltyOutcome : public PenaltyState {
public:
    MatchStateType GetStateType() const override { return MatchStateType::PenaltyGoal; }
    void OnExecute() override {
        Register();
        accumTime = 0;
        Tell(&ShootDirectionMeter::HideNow);
        Tell(&ShootForceMeter::HideNow);
        Tell(&PenaltyGoalKeeperMeter::HideNow);
        React();
    }
    void OnUpdate() override {
        accumTime += Clock::Delta();
        if (accumTime > (IsEvent() ? 1 : seconds)) EndAction();
    }

protected:
    explicit PenaltyOutcome(float seconds) : seconds(seconds) {}
    virtual void React() = 0;

    void Note(bool wasGoal) {
        Board().Set(Ids::shootWasGoal, wasGoal);
        Board().Set(Ids::TeamGoalKickSideInt, static_cast<int>(OtherSide(Side())));
    }
    // Who celebrates here need not do so again.
    void NoteReactions() { Board().Set(Ids::wasPenaltyGoalOrMiss, true); }
    static bool IsEvent() { return Ask(&EventChallengeManager::isPlaying); }
    static void NoteForEvent(PenaltyShootResult result) {
        if (!IsEvent()) return;
        EventChallengeManager::Instance()->currentOpenedEvent->result.UpdateResult(result);
        Tell(&PenaltyChallengesUI::SetGoalOrMiss, result == PenaltyShootResult::Goal);
    }

private:
    const float seconds;
    float accumTime = 0;
};

class SM_Pen_PlayerCelebrates final : public PenaltyOutcome {
public:
    SM_Pen_PlayerCelebrates() : PenaltyOutcome(2) {}
    static void Describe(Fields<SM_Pen_PlayerCelebrates>&) {}

private:
    void React() override {
        Note(true);
        NoteReactions();
        NoteForEvent(PenaltyShootResult::Goal);
        PlaySound(SndId::Goal);
        Tell(&GoalUIEffect::ActivateGoalNotification, 2.0f);
        if (Shooter()) Shooter()->StartAction_Celebrate({}, true);
        if (Keeper()) Keeper()->StartAction_Defeat(true, 0, false);
    }
};

class SM_Pen_PlayerDefeat final : public PenaltyOutcome {
public:
    SM_Pen_PlayerDefeat() : PenaltyOutcome(3) {}
    static void Describe(Fields<SM_Pen_PlayerDefeat>&) {}

private:
    void React() override {
        Note(false);
        NoteReactions();
        NoteForEvent(PenaltyShootResult::Miss);
        PlaySound(SndId::CrowdMiss);
        if (Shooter()) Shooter()->StartAction_Defeat(true, 0, false);
    }
};

class SM_Pen_GoalKeeperCelebrates final : public PenaltyOutcome {
public:
    SM_Pen_GoalKeeperCelebrates() : PenaltyOutcome(3) {}
    static void Describe(Fields<SM_Pen_GoalKeeperCelebrates>&) {}
    MatchStateType GetStateType() const override { return MatchStateType::Penalty; }
    void OnUpdate() override {
        PlayerLogic* keeper = Keeper();
        if (keeper && keeper->IsReacting()) return;   // he finishes his dive first
        if (keeper && !std::exchange(cheers, true)) {
            if (keeper->HasBall()) ThrowDown(*keeper);
            keeper->StartAction_Celebrate({.onTheSpot = true}, true);
        }
        PenaltyOutcome::OnUpdate();
    }

private:
    void React() override {
        Note(false);
        NoteReactions();
        PlaySound(SndId::Goal);
        cheers = false;
        if (Shooter()) Shooter()->StartAction_Defeat(true, 1, true);
    }
    // He needs his hands to celebrate.
    static void ThrowDown(PlayerLogic& keeper) {
        Ball& ball = *Ball::Instance();
        ball.MarkGoalAsNotified();   // wherever it rolls, the penalty is saved
        ball.ShootWithVelocity(keeper, keeper.Owner().Forward() * 4.0f + Vec3(0, 2, 0), false);
    }

    bool cheers = false;
};

// The celebration of any goal follows.
class SM_Pen_GoalKeeperDefeat final : public PenaltyOutcome {
public:
    SM_Pen_GoalKeeperDefeat() : PenaltyOutcome(0) {}
    static void Describe(Fields<SM_Pen_GoalKeeperDefeat>&) {}

private:
    void React() override {
        Note(true);
        EndAction();
    }
};

}   // namespace

void RegisterPenaltyStates() {
    GraphTasks::Register<SM_Pen_SetState>();
    GraphTasks::Register<SM_Pen_SetupTeams>();
    GraphTasks::Register<SM_Pen_WaitForShooting>();
    GraphTasks::Register<SM_Pen_Shooting>();
    GraphTasks::Register<SM_Pen_WaitForGoalkeeping>();
    GraphTasks::Register<SM_Pen_Goalkeeping>();
    GraphTasks::Register<SM_Pen_WaitingForEvent>();
    GraphTasks::Register<SM_Pen_PlayerCelebrates>();
    GraphTasks::Register<SM_Pen_PlayerDefeat>();
    GraphTasks::Register<SM_Pen_GoalKeeperCelebrates>();
    GraphTasks::Register<SM_Pen_GoalKeeperDefeat>();
}

}   // namespace korvanta
