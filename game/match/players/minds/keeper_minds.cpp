#include "game/match/players/minds/mind_task.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/field.h"

// The keeper in open play; saves begin with the shot.
namespace korvanta {

namespace {

class KeeperQuestion : public MindQuestion {
protected:
    float ToBall() const { return glm::distance(Keeper().Position(), Ball::Instance()->Position()); }
    Vec3 OwnGoal() const { return Field::Instance()->GetGoalPos(Side().GetTeamSide()); }
};

class GKHasBall final : public KeeperQuestion {
    bool OnCheck() override { return Keeper().HasBall(); }
};

class GKBallInsideMyArea final : public KeeperQuestion {
    bool OnCheck() override {
        const auto area = Side().GetTeamSide() == TeamSide::Team1 ? FieldLocation::Area1 : FieldLocation::Area2;
        return Ball::Instance()->IsLoose() && Ball::Instance()->GetFieldPosition() == area;
    }
};

class GKBallIsCloseToGK final : public KeeperQuestion {
    static constexpr float MaxDistanceToBall = 7, MaxDistanceBallToGoal = 7;

    bool OnCheck() override {
        return ToBall() < MaxDistanceToBall && glm::distance(Ball::Instance()->Position(), OwnGoal()) < MaxDistanceBallToGoal;
    }
};

// He would be there before anybody else.
class GKLooseBallIsCloseToGK final : public KeeperQuestion {
    bool OnCheck() override {
        if (!Ball::Instance()->IsLooseForMoreThanSecs(1)) return false;
        float ours = 0, theirs = 0;
        const PlayerLogic* quickest = Side().GetPlayerWithMinTimeToReachBall(&ours);
        Opponents().GetPlayerWithMinTimeToReachBall(&theirs);
        return ours < theirs && quickest == &Keeper();
    }
};

class GKIsTooFarFromGoal final : public KeeperQuestion {
    static constexpr float MaxDistanceGKToGoal = 9;

    bool OnCheck() override { return glm::distance(Keeper().Position(), OwnGoal()) > MaxDistanceGKToGoal; }
};

class GKIsNotControlledByPlayer final : public KeeperQuestion {
    bool OnCheck() override { return !Keeper().IsTheControlledPlayer(); }
};

class GKIsNotReacting final : public KeeperQuestion {
    bool OnCheck() override { return !Keeper().IsReacting() && !Keeper().IsPlayerInPassBallAction(); }
};

class GKUpdateBlackBoard final : public MindStep {
    bool Decide() override {
        Board().Set(PlayerBlackBoardIds::BallTeamOwner, Side().GetBallTeamOwner());
        return true;
    }
};

// A human's keeper waits for his orders.
class GKPassBall final : public MindStep {
    bool Decide() override {
        if (Side().GetControlledBy() != TeamControlledBy::CPU) return true;
        const PlayerAction* current = Keeper().GetCurrentAction();
        if (!current || (!Keeper().IsGoalKeeperInCatchBallAction() && current->IsCancellable()))
            Keeper().StartAction_ThrowBall(PlayerLogicHelper::GetRandomPlayer(Side()), true);
        return true;
    }
};

class GKRunToBall final : public MindStep {
    static constexpr float kInHisHands = 1.2f;   // metres

    bool Decide() override {
        const float distance = glm::distance(Keeper().Position(), Ball::Instance()->Position());
        if (!Keeper().IsGoalKeeperInCatchBallAction() && distance > kInHisHands) Keeper().StartAction_RunToBall({.sprint = true}, true);
        return true;
    }
};

class GKSprintToGoal final : public MindStep {
    bool Decide() override {
        if (Keeper().IsIdleOrPerformingBasicActions())
            Keeper().StartAction_RunToPoint(Field::Instance()->GetGoalPos(Side().GetTeamSide()), {.sprint = true}, true);
        return true;
    }
};

class GKTackleOpponent final : public MindStep {
    bool Decide() override {
        const bool isNear = glm::distance(Keeper().Position(), Ball::Instance()->Position()) < 3;
        if (isNear && !Keeper().Does(PlayerActionType::Tackle)) Keeper().StartAction_SpecialAction_HardTackle(false, true);
        else Keeper().StartAction_RunToBall({.sprint = true, .speedMultiplier = 2}, true);
        return true;
    }
};

// Sidles along an arc before his goal to stay between it and the ball. The arc's middle does not follow the pitch.
class GKWalkFollowBall final : public MindStep {
    static constexpr float kMiddle = 35, kRadius = 7, kNear = 0.5f;   // metres
    static constexpr float kWidest = 30;                              // degrees aside

    bool Decide() override {
        const Vec3 back = -Side().GetDirectionToGoal(), middle = back * kMiddle, ball = Ball::Instance()->Position();
        const Vec3 dir = Normalized(Vec3(ball.x, 0, ball.z) - middle);
        const Vec3 target = middle + dir * kRadius;
        if (Angle(dir, -back) < kWidest && glm::distance(Keeper().Position(), target) > kNear)
            Keeper().StartAction_WalkLateralToPoint(target, true);
        else Keeper().StopMove();
        return true;
    }
};

class GKWalkToCenter final : public MindStep {
    bool Decide() override {
        const Vec3 center = Field::Instance()->GetGoalPos(Side().GetTeamSide()) + Side().GetDirectionToGoal() * 1.5f;
        Keeper().FaceAtBall();
        if (glm::distance(Keeper().Position(), center) <= 0.5f) return false;
        Keeper().StartAction_RunToPoint(center, {}, false);
        return true;
    }
};

}   // namespace

void RegisterKeeperMinds() {
    RegisterTasks<GKHasBall, GKBallInsideMyArea, GKBallIsCloseToGK, GKLooseBallIsCloseToGK, GKIsTooFarFromGoal, GKIsNotControlledByPlayer,
                  GKIsNotReacting, GKUpdateBlackBoard, GKPassBall, GKRunToBall, GKSprintToGoal, GKTackleOpponent, GKWalkFollowBall,
                  GKWalkToCenter>();
}

}   // namespace korvanta
