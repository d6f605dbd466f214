#include <cmath>
#include <limits>

#include "engine/base/clock.h"
#include "game/match/players/minds/mind_task.h"
#include "game/match/players/player_constants.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/teams/special_kick_manager.h"
#include "game/match/world/field.h"
#include "game/squad/cards/player_data_props.h"

// What a field player's tree knows, and the steps that hold him back. Times are of the real clock.
namespace korvanta {

namespace {

using Ids = PlayerBlackBoardIds;

// Whose ball it is, and how long ago he did what. All waits are over when the match begins.
class PSM_UpdateBlackBoard final : public MindStep {
    void Begin() override {
        for (const char* time : {Ids::BasicActionTime, Ids::ShortSprintActionTime}) Board().Set(time, std::numeric_limits<float>::max());
        lastTimeStamp = Clock::RealNow();
    }
    bool Decide() override {
        const double now = Clock::RealNow();
        const auto passed = static_cast<float>(now - lastTimeStamp);
        lastTimeStamp = now;
        Board().Set(Ids::BallTeamOwner, Side().GetBallTeamOwner());
        for (const char* time : {Ids::BasicActionTime, Ids::ShortSprintActionTime}) Board().Set(time, Board().GetFloat(time) + passed);
        return true;
    }

    double lastTimeStamp = 0;
};

// How soon he can have the ball; keepers count too, or they would always be the first.
class PSM_CalculateMetrics final : public MindStep {
    static constexpr double TimeBetweenMesures = 1;   // seconds of the match

    void Begin() override { Measure(); }
    bool Decide() override {
        const double period = Clock::Scale() > 0 ? TimeBetweenMesures / static_cast<double>(Clock::Scale()) : TimeBetweenMesures;
        if (Clock::RealNow() - lastMeasureTimeStamp > period) Measure();
        return true;
    }
    void Measure() {
        lastMeasureTimeStamp = Clock::RealNow();
        Me().IABehaviour().CalculateMetrics();
    }

    double lastMeasureTimeStamp = 0;
};

// How much whoever has the ball feels like shooting, passing or running on.
class PSM_SetAttackChances final : public MindStep {
    struct Chances {
        float kick = 0, passToKick = 0, pass = 0, run = 0;
    };
    static constexpr double kPassPause = 3;   // seconds until the side likes to pass again

    void Begin() override {
        if (IsInLesson(TutorialType::DEFENSE)) Write({.pass = 0.1f, .run = 0.9f});
        else Write({.kick = 0.5f, .passToKick = 0.5f, .pass = 0.1f, .run = 1});
    }
    bool Decide() override {
        if (!Me().IABehaviour().IsTimeToMoveDecision()) return false;
        Write(IsInLesson(TutorialType::DEFENSE) ? Chances{.run = 1} : Weigh());
        return true;
    }

    Chances Weigh() const {
        const float way = PlayerLogicHelper::GetDistanceToOpponentGoal(Me());
        const float closeness = 1 - way / Field::Instance()->GetLength();
        const bool canPass =
            PlayerLogicHelper::GetClosestTeamPlayerInFrontOfMe(Me(), {.maxDistance = 100}) && Side().SecondsSinceLastPass() > kPassPause;
        const bool isBlocked = IsFieldPlayerInTheWay(Me().Position(), Field::Instance()->GetGoalPos(Me().GetOpposingTeamSide()), way);
        const bool isSkilled = Me().GetPlayerData()->absLevel >= PlayerConstants::MinAbsLevelToPerformPassToKick;
        const auto ifSkilled = [&](float chance) { return isSkilled ? chance : 0; };

        if (Side().GetTeamStrategy() == TeamStrategy::KickToGoal) {
            const float pass = canPass ? 0.5f : 0.05f;
            if (closeness > 0.8f) return {1, ifSkilled(0.1f), pass, 0.05f};
            if (closeness > 0.5f) return {0.6f * closeness, ifSkilled(0.4f * closeness), pass, isBlocked ? 0.25f : 0.75f};
            return {0, 0, pass, 1};
        }
        const float pass = canPass ? 0.25f : 0.05f;
        if (closeness > 0.9f) return {.kick = 1};
        if (closeness > 0.75f) return {1, ifSkilled(0.1f), pass, 0.1f};
        if (closeness > 0.5f) return {closeness, ifSkilled(closeness), pass, 1 - closeness};
        return {0, 0, pass, isBlocked ? 0.25f : 0.5f};
    }
    void Write(const Chances& chances) {
        Board().Set(Ids::ProbToKickToGoal, chances.kick);
        Board().Set(Ids::ProbToPassToKick, chances.passToKick);
        Board().Set(Ids::ProbToPass, chances.pass);
        Board().Set(Ids::ProbToRunToGoal, chances.run);
    }
};

// Fails while the other side's super kick is shown, and in the lesson that lets the human take the ball.
class PSM_OppNotInActionMode final : public MindStep {
    bool Decide() override {
        const bool isInActionMode = Ask(&SpecialKickManager::IsInActionMode);
        return !isInActionMode && !IsInLesson(TutorialType::DEFENSE);
    }
};

class PSM_RestForAWhile final : public MindStep {
    static constexpr float ActionCooldown = 0.5f;   // seconds

    bool Decide() override {
        if (Board().GetFloat(Ids::BasicActionTime) <= ActionCooldown || !Me().IsIdleOrPerformingBasicActions()) return false;
        Board().Set(Ids::BasicActionTime, 0.0f);
        Me().StopMove();
        return true;
    }
};

class PSM_Exhausted final : public MindStep {
    bool Decide() override {
        if (Me().IsLocked()) return false;
        Me().StartAction_Exhausted(2, true);
        return true;
    }
};

}   // namespace

void RegisterBookkeeping() {
    RegisterTasks<PSM_UpdateBlackBoard, PSM_CalculateMetrics, PSM_SetAttackChances, PSM_OppNotInActionMode, PSM_RestForAWhile,
                  PSM_Exhausted>();
}

}   // namespace korvanta
