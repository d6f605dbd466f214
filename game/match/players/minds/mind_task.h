#pragma once
#include <string>

#include "engine/graph/graph_owner.h"
#include "engine/graph/task.h"
#include "game/app/vocabulary.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/formation.h"
#include "game/match/players/teams/team.h"
#include "game/match/world/ball.h"

namespace korvanta {

// What the trees and the code call the same.
struct TeamBlackBoardIds {
    static constexpr auto Team = "team";
};
struct PlayerBlackBoardIds : TeamBlackBoardIds {
    static constexpr auto CurrentPlayer = "currentPlayer";
    static constexpr auto BallTeamOwner = "ballTeamOwnerInt";    // 0 nobody has it, 1 his side, 2 the opponents
    static constexpr auto BasicActionTime = "basicActionTime";   // seconds since his last one
    static constexpr auto ShortSprintActionTime = "shortSprintActionTime";
    static constexpr auto ProbToKickToGoal = "probToKickToGoal";   // these are weights of one choice
    static constexpr auto ProbToPassToKick = "probToPassToKick";
    static constexpr auto ProbToPass = "probToPass";
    static constexpr auto ProbToRunToGoal = "probToRunToGoal";
};

// A step or a question in the tree of a side, a field player or a keeper. Whoever may be replaced during a match, and
// places that a new line-up changes, are asked for each time.
template <class Task> class MindTask : public Task {
public:
    std::string OnInit() override {
        team = this->Board().template GetRef<Team>(PlayerBlackBoardIds::Team);
        currentPlayer = this->Board().template GetRef<PlayerLogic>(PlayerBlackBoardIds::CurrentPlayer);
        if (!team) return "its blackboard names no team";
        Begin();
        return {};
    }

protected:
    virtual void Begin() {}

    Team& Side() const { return *team; }
    Team& Opponents() const { return *Ref<Team>(team->GetOpposingTeam()); }
    PlayerLogic& Me() const { return *currentPlayer; }
    PlayerLogic& Keeper() const { return *Ref<PlayerLogic>(team->GetGoalKeeper()); }
    float DistanceToBall() const { return glm::distance(Me().Position(), Ball::Instance()->Position()); }

private:
    Ref<Team> team;
    Ref<PlayerLogic> currentPlayer;
};

using MindQuestion = MindTask<ConditionTask>;

// Decides at once, and starts one action of a player at most: it is the action that lasts.
class MindStep : public MindTask<ActionTask> {
public:
    void OnExecute() final { EndAction(Decide()); }

protected:
    virtual bool Decide() = 0;
};

// What several minds ask
bool IsInLesson(TutorialType lesson);
bool IsFieldPlayerInTheWay(Vec3 from, Vec3 goal, float length);   // of a ball along the ground
const FormationPlayerStartingPositions& KickOffLayout(Team& team);

// Every source of minds makes its own known.
template <class... Tasks> void RegisterTasks() { (GraphTasks::Register<Tasks>(), ...); }
void RegisterTactics();
void RegisterQuestions();
void RegisterBookkeeping();
void RegisterMoves();
void RegisterBallMoves();
void RegisterKeeperMinds();
void RegisterMinds();   // all of them

}   // namespace korvanta
