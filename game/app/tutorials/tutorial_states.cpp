/*
 * Defines the tasks from which a graph runs the lessons on the pitch, and registers them. The
 * early tasks cover the screen, choose a lesson, start it and then end themselves. The performing
 * tasks turn swipes, taps and buttons into actions of the controlled player, as far as
 * TutorialManager allows them. What the tasks share lies in the manager's state and on the
 * blackboard, which carries the retry flag, the lesson type and the side that owns the ball.
 */
#include "game/app/tutorials/tutorial_states.h"

#include <cmath>
#include <limits>

#include "engine/graph/blackboard.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/data/login/krv_analytics.h"
#include "game/match/flow/match_manager.h"
#include "game/match/players/actions/run_action.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/decoration_manager.h"
#include "game/match/world/field.h"
#include "game/ui/flow/camera_fader.h"
#include "game/ui/popups/dialog_manager.h"

namespace korvanta {

namespace {

using Ids = SMBlackBoardIds;

// Base of the tasks that come before play: they report the Tutorial match state, whereas the later
// ones report Playing.
class TutorialState : public KrvActionTask {
public:
    MatchStateType GetStateType() const override { return MatchStateType::Tutorial; }
};

// Covers the screen until the coach speaks, and gives the scene two frames to settle.
class SM_SetTutorialState final : public TutorialState {
public:
    static constexpr int kTrainingGround = 2;

    static void Describe(Fields<SM_SetTutorialState>&) {}
    void OnExecute() override {
        Register();
        TutorialManager::Instance()->SetState(TutorialManagerStates::PREPARING_PLAYERS);
        // A flag left standing would make the setup task repeat a lesson instead of moving on.
        Board().Set(Ids::retryTutorial, false);
        Tell(&CameraFader::SetAlpha, 1.0f);
        KrvAnalytics::TutorialStart();
        Tell(&DecorationManager::ChangeDecoration, kTrainingGround);
        // Reset on entry rather than only at construction, so that executing the same object again
        // waits anew.
        frameCounter = 0;
    }
    void OnUpdate() override {
        if (++frameCounter == 2) EndAction();
    }

private:
    int frameCounter = 0;
};

// Chooses the next lesson, or the same again, and sets it up.
class SM_TutorialSetup final : public TutorialState {
public:
    static void Describe(Fields<SM_TutorialSetup>&) {}
    void OnExecute() override {
        Register();
        TutorialManager& lessons = *TutorialManager::Instance();
        lessons.SetState(TutorialManagerStates::PREPARING_PLAYERS);
        TutorialType type = lessons.GetTutorialType();
        // A retry keeps the type. Otherwise the old lesson is cleaned up and the type grows by
        // one: NONE (-1) becomes MOVEMENT (0), and DEFENSE (3) becomes GOTO_MATCH (4). From
        // GOTO_MATCH on it stays, so that counting does not run on into the UI types.
        if (!Board().GetBool(Ids::retryTutorial) && type < TutorialType::GOTO_MATCH) {
            lessons.UnInitCurrentTutorial();
            type = static_cast<TutorialType>(static_cast<int>(type) + 1);
        }
        // Read and cleared in one step, so the request works once. It comes after the counting and
        // therefore overrides whatever lesson was chosen there.
        if (std::exchange(lessons.loadTutorialFinalMatch, false)) type = TutorialType::GOTO_MATCH;
        Board().Set(Ids::tutorialType, static_cast<int>(type));
        lessons.PrepareTutorial(type);
        EndAction();
    }
};

class SM_TutorialStart final : public TutorialState {
public:
    static void Describe(Fields<SM_TutorialStart>&) {}
    void OnExecute() override {
        TutorialManager::Instance()->StartTutorial();
        EndAction();
    }
};

// The first dialog may still be open: it ends in this state, too.
class SM_TutorialActions final : public KrvActionTask {
public:
    static void Describe(Fields<SM_TutorialActions>&) {}
    MatchStateType GetStateType() const override { return MatchStateType::Playing; }
    void OnExecute() override {
        TutorialManager::Instance()->SetState(TutorialManagerStates::RUNNING_ON_MATCH);
        Register();
        // Done only the first time this object executes; later entries leave the ball's team and
        // the animation parameters as they are.
        if (!std::exchange(matchStarted, true)) {
            auto& teams = *TeamManager::Instance();
            Ball::Instance()->SetTeamOwner(teams.GetTeam(static_cast<TeamSide>(Board().GetInt(Ids::teamSideInt))));
            for (Team* team : {teams.GetTeam1(), teams.GetTeam2()})
                if (team) team->ResetAnimParameters();
        }
        EndAction();
    }

private:
    bool matchStarted = false;
};

// The player performs, as far as the lesson allows. It never ends by itself.
class SM_TutorialMatchActions : public KrvActionTask {
public:
    static void Describe(Fields<SM_TutorialMatchActions>&) {}
    MatchStateType GetStateType() const override { return MatchStateType::Playing; }
    void OnExecute() override {
        Register();
        controlledPlayer = TeamManager::Instance()->GetControlledPlayer();
        if (Lessons().GetTutorialType() == TutorialType::DEFENSE) return;   // which has chosen him
        // Swipes and buttons for passing and shooting act only for the player with the ball, so
        // its holder takes control. With a loose ball this is null, and the handlers do nothing
        // until OnUpdate finds somebody.
        controlledPlayer = Ball::Instance()->GetBallPlayerOwner();
        TeamManager::Instance()->SetControlledPlayer(controlledPlayer.Get(), true);
    }
    // Read again each frame, since control can change hands while the task runs and the handlers
    // below rely on this member.
    void OnUpdate() override { controlledPlayer = TeamManager::Instance()->GetControlledPlayer(); }

    void OnMove(Vec2 deltaPos) override {
        if (!Lessons().AllowMove() || !controlledPlayer) return;
        // The y of the input becomes z on the pitch, with no height: (0.5, 1) turns into (0.5, 0,
        // 1).
        const Vec3 dir(deltaPos.x, 0, deltaPos.y);
        // A run that is still going is merely turned, since starting a new one for every movement
        // of the stick would begin it afresh. A new run needs an idle player or one in basic
        // actions, so that other actions are not cut short.
        if (auto* running = controlledPlayer->CurrentActionAs<PA_RunToDir>(); running && !running->IsActionFinished())
            running->ChangeDir(dir, false, nullptr);
        else if (controlledPlayer->IsIdleOrPerformingBasicActions()) controlledPlayer->StartAction_RunToDir(dir, {}, true);
    }
    void OnSwipe(Vec2 swipeDir, Vec3, Vec3) override {
        if (!controlledPlayer || !controlledPlayer->HasBall()) return;
        const FieldLocation place = Ball::Instance()->GetFieldPosition();
        const bool isAtGoal = place == FieldLocation::Side2 || place == FieldLocation::Area2;
        // Measures the angle away from straight up: (0, 1) gives 0 degrees, (1, 1) gives -45 and
        // (1, 0) gives -90. Near the goal the first two are shots, as they lie within 60 degrees
        // to either side; the third is at most a pass.
        const float tilt = glm::degrees(std::atan2(-swipeDir.x, swipeDir.y));
        if (Lessons().AllowShoot() && isAtGoal && std::abs(tilt) < 60) KickToGoal();
        else if (Lessons().AllowPass()) PassToMate();
    }
    void OnActionPassDown() override {
        if (!controlledPlayer || !controlledPlayer->HasBall() || !Lessons().AllowPass()) return;
        // He stops only if there was a mate to pass to; otherwise he keeps running.
        if (PassToMate()) controlledPlayer->StopMove();
    }
    // Unlike the swipe, the button does not ask where the ball is. KickToGoal itself checks the
    // permission, the player and the ball.
    void OnActionShootUp() override { KickToGoal(); }

protected:
    static TutorialManager& Lessons() { return *TutorialManager::Instance(); }

    Ref<PlayerLogic> controlledPlayer;

private:
    // Callers must have made sure that there is a controlled player, since he is dereferenced
    // here. The largest float as limit keeps distance from ruling out a mate. The result says
    // whether one was found, not whether the pass arrived.
    bool PassToMate() {
        PlayerLogic* mate = PlayerLogicHelper::GetClosestTeamPlayer(*controlledPlayer, {.maxDistance = std::numeric_limits<float>::max()});
        if (mate) controlledPlayer->StartAction_PassBall(mate, PassType::Ground, true);
        return mate;
    }
    // High into the corner that he looks away from least; softly, so that everybody sees it.
    void KickToGoal() {
        if (!Lessons().AllowShoot() || !controlledPlayer || !controlledPlayer->HasBall()) return;
        Tell(&DialogManager::DropWaiting);   // who shoots need not be told how
        // Adding 360 before taking the remainder brings angles down to -360 into the range from 0
        // up to 360: -30 becomes 330, and 390 becomes 30. Below 160 the right column is chosen,
        // otherwise the left.
        const float yaw = std::fmod(controlledPlayer->Owner().Euler().y + 360, 360.0f);
        const Goal* goal = Field::Instance()->GetGoal(TeamSide::Team2);
        controlledPlayer->StartAction_KickToGoal({goal->GetGoalSection(yaw < 160 ? GoalCol::Right : GoalCol::Left, GoalRow::Top), 0.2f});
    }
};

// Adds nothing to the shared handling, like the two classes after it, but gives its lesson a
// registered task of its own.
class SM_TutorialMovementActions final : public SM_TutorialMatchActions {
public:
    static void Describe(Fields<SM_TutorialMovementActions>&) {}
};

class SM_TutorialPassesActions final : public SM_TutorialMatchActions {
public:
    static void Describe(Fields<SM_TutorialPassesActions>&) {}
};

class SM_TutorialShootActions final : public SM_TutorialMatchActions {
public:
    static void Describe(Fields<SM_TutorialShootActions>&) {}
};

class SM_TutorialDefenseActions final : public SM_TutorialMatchActions {
public:
    static void Describe(Fields<SM_TutorialDefenseActions>&) {}
    // Without the ball the button chooses who runs after it.
    void OnActionPassDown() override {
        // With the ball, the button passes as in the other lessons, under the same permission.
        if (controlledPlayer && controlledPlayer->HasBall()) return SM_TutorialMatchActions::OnActionPassDown();
        const Team& ours = *TeamManager::Instance()->GetTeam1();
        if (PlayerLogic* next = PlayerLogicHelper::GetClosestPlayerToBallInDefense(ours, controlledPlayer.Get()))
            TeamManager::Instance()->SetControlledPlayer(next, false);
    }
    // As in matches
    void OnTapDown(Vec2) override {
        // A tap stands in for the button only while he is without the ball, so it never starts a
        // pass.
        if (!controlledPlayer || !controlledPlayer->HasBall()) OnActionPassDown();
    }
    // The button says so.
    void OnTackleDown() override {
        if (controlledPlayer && !controlledPlayer->HasBall() && controlledPlayer->IsIdleOrPerformingBasicActions())
            controlledPlayer->StartAction_Tackle();
    }
};

// The next match is on its way.
class SM_TutorialEndActions final : public KrvActionTask {
public:
    static void Describe(Fields<SM_TutorialEndActions>&) {}
    MatchStateType GetStateType() const override { return MatchStateType::Playing; }
};

}   // namespace

// The two shared base classes are left out, since they serve only to be derived from here.
void RegisterTutorialStates() {
    GraphTasks::Register<SM_SetTutorialState>();
    GraphTasks::Register<SM_TutorialSetup>();
    GraphTasks::Register<SM_TutorialStart>();
    GraphTasks::Register<SM_TutorialActions>();
    GraphTasks::Register<SM_TutorialMovementActions>();
    GraphTasks::Register<SM_TutorialPassesActions>();
    GraphTasks::Register<SM_TutorialShootActions>();
    GraphTasks::Register<SM_TutorialDefenseActions>();
    GraphTasks::Register<SM_TutorialEndActions>();
}

}   // namespace korvanta
