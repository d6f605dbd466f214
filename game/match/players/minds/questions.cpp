/*
 * Answers yes or no for a field player's graph, about the ball, the pitch, himself and the match.
 * The checks start no action and write nothing to the blackboard; they read the state of the
 * moment. Two can answer differently when asked twice in a row: ChanceToPassToKick draws at
 * random, and IsPlayerExhausted keeps the time of its last look. Distances are in metres or,
 * through WayToGoal, a share of the pitch's length, so those limits grow with the pitch.
 */
#include <cmath>
#include <limits>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/core/math_utils.h"
#include "game/match/flow/match_manager.h"
#include "game/match/players/minds/mind_task.h"
#include "game/match/players/player_constants.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/teams/team_action_manager.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/field.h"
#include "game/squad/cards/player_data_props.h"

// What field players ask before they decide.
namespace korvanta {

namespace {

constexpr float kReach = 2;   // metres from which a ball can be poked at

// Along the pitch more than across it: 5 m by 20.
bool IsBeside(const PlayerLogic& player, Vec3 ball) {
    // Both limits must hold: 4 m along and 15 m across is beside, 6 m along and 0 across is not.
    return std::abs(player.Position().z - ball.z) < 5 && std::abs(player.Position().x - ball.x) < 20;
}

// How far he is from the goal that he attacks, as a share of the pitch's length
float WayToGoal(const PlayerLogic& player) { return PlayerLogicHelper::GetDistanceToOpponentGoal(player) / Field::Instance()->GetLength(); }

// The ball

class PlayerHasTheBall final : public MindQuestion {
    bool OnCheck() override { return Me().HasBall(); }
};

class TeamHasBall final : public MindQuestion {
    bool OnCheck() override { return Side().HasBall(); }
};

class AmIClosestPlayerToBall final : public MindQuestion {
    // Closest in time to reach the ball, not in metres: a faster player farther off can be the
    // one.
    bool OnCheck() override { return Side().GetPlayerWithMinTimeToReachBall() == &Me(); }
};

class DistanceToBallLessThan5 final : public MindQuestion {
    bool OnCheck() override { return DistanceToBall() < 5; }
};

class AmIInMinDistanceForStealing final : public MindQuestion {
    bool OnCheck() override { return DistanceToBall() < kReach; }
};

// The same test as AmIInMinDistanceForStealing. They share kReach, so a change to it moves both.
class SelectTryToSteal final : public MindQuestion {
    bool OnCheck() override { return DistanceToBall() < kReach; }
};

// Looks at where the ball is, not at who has it, so a loose ball nearby gives a yes too.
class AmICloseToBallOwner final : public MindQuestion {
    bool OnCheck() override {
        if (Me().HasBall() || !IsBeside(Me(), Ball::Instance()->Position())) return false;
        Log::Info("Close to player with ball: {0}", Me().GetName());
        return true;
    }
};

// May he run free and ask for the ball?
class AmISecondPlayerClosestToBall final : public MindQuestion {
    static constexpr float ActionCooldown = 5;   // seconds

    bool OnCheck() override {
        // PSM_ShortSprintForward sets this time back to 0 when it starts a sprint, which is what
        // keeps two sprints more than 5 s apart.
        return Board().GetFloat(PlayerBlackBoardIds::ShortSprintActionTime) > ActionCooldown && !Me().HasBall() &&
               Side().GetSecondClosestPlayerToBall() == &Me() && IsBeside(Me(), Ball::Instance()->Position());
    }
};

// The pitch and the goal

class AmIInAttackField final : public MindQuestion {
    bool OnCheck() override {
        // The product is positive in the half that his side attacks, whichever way it plays; on
        // the halfway line it is 0, which is a no. A team-mate in front within 30 m is needed as
        // well.
        const bool isThere = Me().Position().z * Side().GetDirectionToGoal().z > 0;
        return isThere && PlayerLogicHelper::GetClosestTeamPlayerInFrontOfMe(Me(), {.maxDistance = 30});
    }
};

class AmIInsideMyArea final : public MindQuestion {
    bool OnCheck() override {
        const Field& field = *Field::Instance();
        // Measured along the pitch alone, so the area here is a strip over the whole width, out to
        // the corners.
        return std::abs(field.GetGoalPos(Side().GetTeamSide()).z - Me().Position().z) < field.GetLength() * field.areaLengthPerc;
    }
};

class IsCloseToOppGoal final : public MindQuestion {
    bool OnCheck() override {
        const bool isLesson = Ask(&TutorialManager::IsActive);
        // On a pitch of 100 m this is 40 m from the goal in a match, 30 m in a lesson.
        return WayToGoal(Me()) < (isLesson ? 0.3f : 0.4f);
    }
};

// From afar every goal counts as kept.
class GoalKeeperIsOnGoal final : public MindQuestion {
    bool OnCheck() override {
        // On 100 m, a player 45 m away gives 1 - 0.45 = 0.55 and gets a yes without a look at the
        // keeper. From 30 m it is 0.7, and the keeper decides.
        if (1 - WayToGoal(Me()) <= 0.6f) return true;
        const PlayerLogic* keeper = Opponents().GetGoalKeeper();
        // Without a keeper the goal counts as open, as it does when he is already reacting or
        // stands 4 m or more to the side.
        return keeper && !keeper->IsReacting() && std::abs(keeper->Position().x) < 4;
    }
};

// True when somebody stands in the view: graphs ask for the opposite.
class HasFreeViewToOppGoal final : public MindQuestion {
    static constexpr float MaxSphereCastDistance = 100;

    bool OnCheck() override {
        return IsFieldPlayerInTheWay(Ball::Instance()->Position(), Field::Instance()->GetGoalPos(Me().GetOpposingTeamSide()),
                                     MaxSphereCastDistance);
    }
};

// From beside the goal he sees next to nothing of it.
class HasAngleToOppGoal final : public MindQuestion {
    static constexpr float kLeast = 12;   // degrees between the posts

    bool OnCheck() override {
        const Vec3 goal = Field::Instance()->GetGoalPos(Me().GetOpposingTeamSide()), here = Me().Position();
        const Vec3 post(Field::Instance()->GetGoalWidth() / 2, 0, 0);
        // Distance narrows the angle too. With a goal 7 m wide, seen from straight ahead, 30 m
        // gives about 13 degrees and a yes, 35 m about 11 and a no.
        return Vector3Ex::Angle(Normalized(goal + post - here), Normalized(goal - post - here)) > kLeast;
    }
};

// Himself

class CanReceiveNewActions final : public MindQuestion {
    bool OnCheck() override { return Me().IsIdleOrPerformingBasicActions(); }
};

class ChanceToPassToKick final : public MindQuestion {
    bool OnCheck() override {
        if (Me().GetPlayerData()->absLevel < PlayerConstants::MinAbsLevelToPerformPassToKick) return false;
        // Drawn anew at each call, so a graph that asks more often gets more yeses.
        const float drawn = Random::Inclusive();
        Log::Info("Pass to kick: {0} < 0.5: {1}", drawn, drawn < 0.5f);
        return drawn < 0.5f;
    }
};

class HaveSpecialActionAvailable final : public MindQuestion {
    bool OnCheck() override {
        const auto* meter = Side().GetTeamActionManager();
        return meter && meter->IsCompleteAndSuperKick();
    }
};

// He stops for breath now and then, not each time he is asked.
class IsPlayerExhausted final : public MindQuestion {
    static constexpr double ActionCooldown = 10;   // seconds of the real clock

    // The look itself starts the 10 s, whatever it finds: a player who tires 1 s after a no is
    // noticed 9 s later at the earliest. While he is busy the stamp stays as it is, so that look
    // is not used up.
    bool OnCheck() override {
        if (Clock::RealNow() - lastAsked <= ActionCooldown || !Me().IsIdleOrPerformingBasicActions()) return false;
        lastAsked = Clock::RealNow();
        return Me().GetPlayerData()->GetMatchStamina() < 0.1f;
    }

    // The lowest value lets the very first look through.
    double lastAsked = std::numeric_limits<double>::lowest();
};

// The match

class IsPlaying final : public MindQuestion {
    bool OnCheck() override {
        const MatchManager& match = *MatchManager::Instance();
        // The lessons for moving and passing count as not playing, even while the match state says
        // otherwise.
        return !IsInLesson(TutorialType::MOVEMENT) && !IsInLesson(TutorialType::PASS) && match.IsCurrentStatePlaying() &&
               !match.IsControlledByReplay();
    }
};

class IsTeamControlledByCPU final : public MindQuestion {
    bool OnCheck() override { return Side().GetControlledBy() == TeamControlledBy::CPU; }
};

class IsTeamControlledByCPUOrNotHaveBall final : public MindQuestion {
    bool OnCheck() override {
        // The ball is not looked at: on a human's side this is a yes for those he does not steer
        // at the moment. A locked player gets a no on either side.
        return (Side().GetControlledBy() == TeamControlledBy::CPU || !Me().IsTheControlledPlayer()) && !Me().IsLocked();
    }
};

}   // namespace

// Like the other groups, this one is registered through RegisterMinds.
void RegisterQuestions() {
    RegisterTasks<PlayerHasTheBall, TeamHasBall, AmIClosestPlayerToBall, DistanceToBallLessThan5, AmIInMinDistanceForStealing,
                  SelectTryToSteal, AmICloseToBallOwner, AmISecondPlayerClosestToBall, AmIInAttackField, AmIInsideMyArea, IsCloseToOppGoal,
                  GoalKeeperIsOnGoal, HasFreeViewToOppGoal, HasAngleToOppGoal, CanReceiveNewActions, ChanceToPassToKick,
                  HaveSpecialActionAvailable, IsPlayerExhausted, IsPlaying, IsTeamControlledByCPU, IsTeamControlledByCPUOrNotHaveBall>();
}

}   // namespace korvanta
