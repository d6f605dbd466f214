/*
 * Decides what a keeper does in open play: questions answer yes or no in OnCheck, and steps start
 * or stop an action in Decide, whose result ends the step. The tasks hold no changing fields of
 * their own, so they read the ball, the field and the side's present keeper afresh at each call,
 * and a step can be run again and again. Several steps therefore look at his current action first,
 * so as not to break it off. The longest reckoning is in GKMeetBall, which plays the flight of a
 * free ball ahead to find where he can meet it.
 */
#include <cmath>
#include <limits>
#include <optional>

#include "game/match/players/minds/mind_task.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/player_props.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/field.h"

// The keeper in open play; saves begin with the shot.
namespace korvanta {

namespace {

class KeeperQuestion : public MindQuestion {
protected:
    // Measured in space, not along the ground: a ball 8 m overhead is 8 m away though he stands
    // right under it.
    float ToBall() const { return glm::distance(Keeper().Position(), Ball::Instance()->Position()); }
    Vec3 OwnGoal() const { return Field::Instance()->GetGoalPos(Side().GetTeamSide()); }
};

class GKHasBall final : public KeeperQuestion {
    bool OnCheck() override { return Keeper().HasBall(); }
};

// A ball that does not count as loose gives no, even inside the area. Area1 goes with Team1, Area2
// with the other side.
class GKBallInsideMyArea final : public KeeperQuestion {
    bool OnCheck() override {
        const auto area = Side().GetTeamSide() == TeamSide::Team1 ? FieldLocation::Area1 : FieldLocation::Area2;
        return Ball::Instance()->IsLoose() && Ball::Instance()->GetFieldPosition() == area;
    }
};

// Both limits must hold. With the keeper 12 m out and the ball 3 m from him, the ball is at least
// 9 m from the goal, so the answer is no.
class GKBallIsCloseToGK final : public KeeperQuestion {
    static constexpr float MaxDistanceToBall = 7, MaxDistanceBallToGoal = 7;

    bool OnCheck() override {
        return ToBall() < MaxDistanceToBall && glm::distance(Ball::Instance()->Position(), OwnGoal()) < MaxDistanceBallToGoal;
    }
};

// He would be there before anybody else.
class GKLooseBallIsCloseToGK final : public KeeperQuestion {
    bool OnCheck() override {
        // A ball that has just left somebody's feet does not draw him out: it must have been loose
        // for more than a second.
        if (!Ball::Instance()->IsLooseForMoreThanSecs(1)) return false;
        float ours = 0, theirs = 0;
        const PlayerLogic* quickest = Side().GetPlayerWithMinTimeToReachBall(&ours);
        Opponents().GetPlayerWithMinTimeToReachBall(&theirs);
        // A tie is a no: 1.2 s against 1.2 s leaves the ball to the others. He must also be the
        // quickest of his own side.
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

// A pass in progress gives a no as well, not just a save.
class GKIsNotReacting final : public KeeperQuestion {
    bool OnCheck() override { return !Keeper().IsReacting() && !Keeper().IsPlayerInPassBallAction(); }
};

class GKUpdateBlackBoard final : public MindStep {
    bool Decide() override {
        // A copy of the moment: when the ball changes sides it is out of date until this step runs
        // again.
        Board().Set(PlayerBlackBoardIds::BallTeamOwner, Side().GetBallTeamOwner());
        return true;
    }
};

// A human's keeper waits for his orders.
class GKPassBall final : public MindStep {
    bool Decide() override {
        // Counts as done, not as failed, on a side that the CPU does not lead.
        if (Side().GetControlledBy() != TeamControlledBy::CPU) return true;
        const PlayerAction* current = Keeper().GetCurrentAction();
        // The null test comes first because IsCancellable is asked of the action itself. During a
        // catch, or an action that is not cancellable, no throw starts, yet the step still reports
        // success.
        if (!current || (!Keeper().IsGoalKeeperInCatchBallAction() && current->IsCancellable()))
            Keeper().StartAction_ThrowBall(PlayerLogicHelper::GetRandomPlayer(Side()), true);
        return true;
    }
};

// Goes where he can meet a ball that comes to his goal, and waits for it there: not under a lob that comes down behind him.
class GKMeetBall final : public MindStep {
    static constexpr float kStep = 1.0f / 60, kSecondsAhead = 2.5f, kReserve = 0.15f, kLeap = 0.6f;   // seconds
    static constexpr float kHands = 1.9f, kFromLine = 8, kNear = 0.3f;                                // metres

    struct Meeting {
        Vec3 place{0};
        float time = 0;        // seconds from now
        bool isHigh = false;   // he must leap
    };

    // Run, leap or wait, tested in that order: he leaps only from the spot itself, within 0.3 m,
    // and with the ball less than 0.6 s away. If he is there and a high ball is still 1 s off, he
    // stops and faces it, and a later decision makes the leap. False when the ball is not free or
    // no meeting is found.
    bool Decide() override {
        Ball& ball = *Ball::Instance();
        const auto meeting = ball.IsFree() ? FindMeeting(ball) : std::nullopt;
        if (!meeting) return false;
        if (glm::distance(meeting->place, Keeper().Position()) > kNear) {
            Keeper().StartAction_RunToPoint(meeting->place, {.sprint = true}, true);
        } else if (meeting->isHigh && meeting->time < kLeap) {
            ball.MarkGoalAsNotified();   // it does not count on its way to his hands
            Keeper().StartAction_Reaction({.row = GoalRow::Top, .eta = meeting->time}, true);
        } else {
            Keeper().CancelAllActions(false);   // whoever walks catches nothing
            Keeper().FaceAtBall();
        }
        return true;
    }

    // The first on its way that he reaches in time, else the one for which he is the least late. None when it misses the goal.
    std::optional<Meeting> FindMeeting(const Ball& ball) const {
        const Field& field = *Field::Instance();
        const PlayerProps& props = Keeper().GetProps();
        // His sprinting speed, because Decide sends him to the place with sprint on.
        const float speed = props.GetSpeed() * props.GetSprintSpeedMultiplier();
        // The sign of his own end of the pitch: z times `back` grows towards his goal line for
        // either side, so one comparison with `line` serves both.
        const float back = -Side().GetDirectionToGoal().z, line = field.GetLength() / 2;
        std::optional<Meeting> best;
        float late = std::numeric_limits<float>::max();
        BallInfo way = ball.GetBallInfo();
        for (float time = 0; time < kSecondsAhead; time += kStep) {
            // The flight is played ahead on a copy, so the ball itself does not move.
            way = ball.UpdateBallInfoFree(way, kStep);
            const Vec3 at = way.Position(), ground(at.x, 0, at.z);
            // Over the line. Wide of the posts or above the bar there is nothing to save, and a
            // place found earlier is dropped too. If the ball stayed above 1.9 m all the way in,
            // there is no such place, and he gets a spot 0.3 m before the line from which to leap.
            if (at.z * back > line) {
                if (std::abs(at.x) > field.GetGoalWidth() / 2 || at.y > field.GetGoalHeight()) return std::nullopt;
                return best ? best : Meeting{ground - Vec3(0, 0, back * kNear), time, true};
            }
            // Seconds by which he comes too late, negative when he is early. At 6 m/s, a place 3 m
            // off that the ball reaches at 0.4 s gives 0.1; one 2.4 m off at 0.6 s gives -0.2.
            const float missing = glm::distance(ground, Keeper().Position()) / speed - time;
            // In that example the second place replaces the first, and since it leaves him more
            // than 0.15 s to spare, later ones are passed over. The loop still goes on, because
            // the flight has yet to show whether it ends in the goal.
            if (at.y > kHands || at.z * back < line - kFromLine || missing >= late || late <= -kReserve) continue;
            late = missing;
            best = {ground, time};
        }
        // The ball does not cross the line in the time looked at, so even a place already found
        // does not count.
        return std::nullopt;
    }
};

class GKRunToBall final : public MindStep {
    static constexpr float kInHisHands = 1.2f;   // metres

    bool Decide() override {
        const float distance = glm::distance(Keeper().Position(), Ball::Instance()->Position());
        // No new run during a catch, nor within 1.2 m, where the ball is as good as in his hands.
        if (!Keeper().IsGoalKeeperInCatchBallAction() && distance > kInHisHands) Keeper().StartAction_RunToBall({.sprint = true}, true);
        return true;
    }
};

class GKSprintToGoal final : public MindStep {
    bool Decide() override {
        // Anything beyond idling and basic actions is left to go on, and the step succeeds all the
        // same.
        if (Keeper().IsIdleOrPerformingBasicActions())
            Keeper().StartAction_RunToPoint(Field::Instance()->GetGoalPos(Side().GetTeamSide()), {.sprint = true}, true);
        return true;
    }
};

class GKTackleOpponent final : public MindStep {
    bool Decide() override {
        // From 3 m outwards he runs at the ball with a speed multiplier of 2; the tackle waits
        // until he is nearer.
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
        // Flattened to the ground, so a high ball does not lift the target. With his goal towards
        // +z and the ball at x 10, z 5, the middle is at z 35, the line to the ball leans 18
        // degrees, and the target is about x 2.2, z 28.4.
        const Vec3 dir = Normalized(Vec3(ball.x, 0, ball.z) - middle);
        const Vec3 target = middle + dir * kRadius;
        // Beyond 30 degrees the arc would lead him too far aside, and within half a metre a new
        // walk would make him fidget: in both cases he stands.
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
        // False means that he has arrived, true that he is still on his way.
        if (glm::distance(Keeper().Position(), center) <= 0.5f) return false;
        Keeper().StartAction_RunToPoint(center, {}, false);
        return true;
    }
};

}   // namespace

// The list is kept by hand: a new task has to be added here, or this call does not register it.
void RegisterKeeperMinds() {
    RegisterTasks<GKMeetBall, GKHasBall, GKBallInsideMyArea, GKBallIsCloseToGK, GKLooseBallIsCloseToGK, GKIsTooFarFromGoal,
                  GKIsNotControlledByPlayer, GKIsNotReacting, GKUpdateBlackBoard, GKPassBall, GKRunToBall, GKSprintToGoal, GKTackleOpponent,
                  GKWalkFollowBall, GKWalkToCenter>();
}

}   // namespace korvanta
