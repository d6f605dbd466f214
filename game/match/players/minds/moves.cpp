#include <cmath>
#include <limits>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "game/core/random_table.h"
#include "game/match/players/minds/mind_task.h"
#include "game/match/world/field.h"
#include "game/squad/cards/player_data_props.h"

// Where a field player runs.
namespace korvanta {

namespace {

using Ids = PlayerBlackBoardIds;

Vec3 HisPlace(Team& team, const PlayerLogic& player, bool hasBall) {
    return KickOffLayout(team).GetPlayerPosition(player.GetPlayerIndex(), hasBall).GetWorldPosition(team.GetTeamSide());
}

// Who stands does not set out for a step or two: the next decision would send him back.
void GoTo(PlayerLogic& player, Vec3 place) {
    constexpr float kNear = 1.8f;   // metres
    if (player.Does(PlayerActionType::Idle) && glm::distance(player.Position(), place) < kNear) return player.FaceAtBall();
    player.StartAction_RunToPoint(place, {}, false);
}

// With his side's ball: keeps his place around it, a little ahead.
class PSM_MoveAlong final : public MindStep {
    static constexpr float PosXNoise = 2, kLeastAhead = 5, kMostAhead = 10;   // metres

    bool Decide() override {
        if (!Me().IsIdleOrPerformingBasicActions() || Me().IsLocked()) return false;
        if (const float stamina = Me().GetPlayerData()->GetMatchStamina(); stamina < 0.1f) {
            Log::Info("Player {0} is exhausted. Stamina: {1}", Me().GetName(), stamina);
            Me().StartAction_Exhausted(2, true);
            return true;
        }
        const Field& field = *Field::Instance();
        const Vec3 ball = Ball::Instance()->Position(), place = HisPlace(Side(), Me(), true);
        const float halfWidth = 0.95f * field.GetWidth() / 2, forward = Side().GetDirectionToGoal().z;
        const float x = Clamp(ball.x + place.x + RandomTable::GetRandom(-PosXNoise, PosXNoise), -halfWidth, halfWidth);
        const float z = WithinPitch(ball.z + place.z + forward * RandomTable::GetRandom(kLeastAhead, kMostAhead));
        if (std::abs(x - place.x) < 0.4f * field.GetWidth() && std::abs(z - place.z) < 0.7f * field.GetLength()) GoTo(Me(), {x, 0, z});
        return true;
    }

    // Short of the goal lines, unless he is already nearer to one.
    float WithinPitch(float z) const {
        const float half = Field::Instance()->GetLength() / 2, soft = 0.9f * half, mine = Me().Position().z;
        if (z > soft && z > mine) z = soft;
        else if (z < -soft && z < mine) z = -soft;
        return Clamp(z, -half, half);
    }
};

// Without it: keeps his place around the ball while that is about the middle, else goes back to where he belongs.
class PSM_KeepDistanceInFormation final : public MindStep {
    bool Decide() override {
        if (!Me().IsIdleOrPerformingBasicActions()) return true;
        const Field& field = *Field::Instance();
        const Vec3 ball = Ball::Instance()->Position(), place = HisPlace(Side(), Me(), false);
        const float halfWidth = 0.475f * field.GetWidth();
        const auto about = [](float value) { return value + RandomTable::GetRandom(-1.0f, 1.0f); };
        Vec3 target(0, 0, about(ball.z + place.z));
        const float ahead = target.z * Side().GetDirectionToGoal().z;   // of the middle
        const bool follows = ahead > -0.4f * field.GetLength() && ahead < 0.2f * field.GetLength();
        target.x = Clamp(about(follows ? ball.x + place.x : place.x), -halfWidth, halfWidth);
        if (!follows) target.z = about(place.z);
        GoTo(Me(), field.ClampPositionToBeInsideField(target, 0.05f));
        return true;
    }
};

// Stands in the holder's way to the goal.
class PSM_KeepInLineBetweenOppAndGoal final : public MindStep {
    static constexpr float kDistance = 4;   // metres from the holder

    bool Decide() override {
        const PlayerLogic* holder = Ball::Instance()->GetBallPlayerOwner();
        if (!holder) return false;
        const Vec3 goal = Field::Instance()->GetGoalPos(Side().GetTeamSide());
        const Vec3 target = holder->Position() + Normalized(goal - holder->Position()) * kDistance;
        Me().StartAction_RunToDir(target - Me().Position(), {}, true);
        return true;
    }
};

class PSM_RunToBall final : public MindStep {
    static constexpr float ActionCooldown = 1;   // seconds

    bool Decide() override {
        if (Me().IsLocked() || Board().GetFloat(Ids::BasicActionTime) <= ActionCooldown || !Me().IsIdleOrPerformingBasicActions())
            return false;
        Board().Set(Ids::BasicActionTime, 0.0f);
        Me().StartAction_RunToBall({}, true);
        Me().IABehaviour().TakeDecision(IABehaviourType::RunToBall);
        return true;
    }
};

class PSM_SprintToBall final : public MindStep {
    bool Decide() override {
        Me().StartAction_RunToBall({.sprint = true}, true);
        return true;
    }
};

// With the ball. Now and then he sprints, for a second at least.
class PSM_RunToGoal final : public MindStep {
    bool Decide() override {
        const Vec3 goal = Field::Instance()->GetGoalPos(Me().GetOpposingTeamSide()), here = Me().Position();
        if (Clock::RealNow() - sprintTimeStamp > 1) {
            sprintTimeStamp = Clock::RealNow();
            isSprinting = Random::Value() < 0.2f;
        }
        Me().StartAction_RunToDir(Normalized(goal - Vec3(here.x, 0.5f, here.z)), {.sprint = isSprinting}, true);
        return true;
    }

    double sprintTimeStamp = std::numeric_limits<double>::lowest();   // of the real clock
    bool isSprinting = false;
};

// Runs free and asks for the ball.
class PSM_ShortSprintForward final : public MindStep {
    static constexpr float kDistance = 6;   // metres

    bool Decide() override {
        if (Me().IsLocked() || !Me().IsIdleOrPerformingBasicActions()) return false;
        Board().Set(Ids::BasicActionTime, 0.0f);
        Board().Set(Ids::ShortSprintActionTime, 0.0f);
        Me().StartAction_ShortSprint(Side().GetDirectionToGoal(), kDistance, true);
        return true;
    }
};

}   // namespace

void RegisterMoves() {
    RegisterTasks<PSM_MoveAlong, PSM_KeepDistanceInFormation, PSM_KeepInLineBetweenOppAndGoal, PSM_RunToBall, PSM_SprintToBall,
                  PSM_RunToGoal, PSM_ShortSprintForward>();
}

}   // namespace korvanta
