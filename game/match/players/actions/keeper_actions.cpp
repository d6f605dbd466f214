/*
 * Drives the goalkeeper's saves, his steps along the goal line, and his catching and throwing of
 * the ball. A save is settled beforehand: OnStart fixes the outcome, KeeperSave waits until
 * shortly before the ball arrives, dives, and lets the derived action decide what happens on
 * contact. The outcome goes to the shot's whenDone when the action finishes, and OnUp follows for
 * what is told after the dive. One derived save reacts to a shot, the other plays the dive a human
 * chose in a penalty. The remaining actions run on a timer or until a place is reached.
 */
#include "game/match/players/actions/keeper_actions.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/motion/animator.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/core/audio_manager.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/math_utils.h"
#include "game/core/random_table.h"
#include "game/core/ui_effects.h"
#include "game/data/catalog/game_constants.h"
#include "game/match/flow/match_manager.h"
#include "game/match/players/match_action_solver.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/player_mover.h"
#include "game/match/players/player_props.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_action_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/field.h"

namespace korvanta {

namespace {

// He slides at speed 5 for this long, which is about 3.1 m at most.
constexpr float kTouchFloor = 0.625f;   // seconds of a dive through the air
constexpr float kReach = 1.5f;          // metres from his neck

bool IsPenalty() { return MatchManager::Instance()->IsCurrentStatePenalty(); }

bool MissesGoal(GoalCol col, GoalRow row) { return row == GoalRow::OverTop || col == GoalCol::FarLeft || col == GoalCol::FarRight; }

// How far to the +x side of somebody the ball will pass.
float PassesBeside(Vec3 place) {
    // Extends the flight to the depth of the place. A ball at x 1, z 10 flying with 2 in x and 20
    // in z needs 2 s to z 50 and is then at x 5, so beside x 0 it passes at +5. A ball with hardly
    // any speed in z is judged where it is, which avoids dividing by almost zero.
    const Vec3 ball = Ball::Instance()->Position(), flies = Ball::Instance()->GetBallInfo().velocity;
    const float seconds = std::abs(flies.z) > 1 ? (place.z - ball.z) / flies.z : 0;
    return ball.x + flies.x * seconds - place.x;
}

}   // namespace

// Saves

void KeeperSave::Prepare(const PlayerLogic::Save& shot) {
    Reset();
    save = shot;
}

void KeeperSave::Await(CatchRes outcome, float secondsBefore) {
    catchType = outcome;
    accumTime = 0;
    timeToReact = save.eta - secondsBefore;
    state = State::WaitForReaction;
    isSliding = false;
    Anim().Play("GK Idle Guard");
    // The half turn puts the right hand of Team1's keeper towards -x, and Dive builds its signs on
    // that.
    player.Owner().SetEuler({0, player.GetTeamSide() == TeamSide::Team1 ? 180.0f : 0.0f, 0});
}

// A ball at his body takes him less time than one high up or to the side.
float KeeperSave::SecondsToReach() const {
    return save.col == GoalCol::Middle && (save.row == GoalRow::Bottom || save.row == GoalRow::Middle) ? 0.2f : 0.4f;
}

void KeeperSave::OnUpdate() {
    accumTime += Clock::Delta();
    if (state == State::WaitForReaction) {
        if (accumTime < timeToReact) return;
        // If the shot was stopped on its way he ends without a dive.
        if (StillComes()) Dive();
        else SetActionFinished();
        return;
    }
    // The meeting happens once, as the state moves on with it. If the ball never comes near, the
    // end of the slide closes this phase instead.
    if (state == State::FlyingToCatch && IsBallHere()) {
        MeetBall();
        state = State::FlyingComplete;
    }
    if (isSliding && accumTime >= kTouchFloor) {
        isSliding = false;
        Mover().StopMove();
        state = State::FlyingComplete;
    }
    if (state != State::FlyingComplete || accumTime < animTimeLen) return;
    // Copied before the action is ended, so that OnUp gets the outcome of this save whatever the
    // ending sets off.
    const CatchRes outcome = catchType;
    SetActionFinished();
    OnUp(outcome);
}

void KeeperSave::Dive() {
    const bool willTouch = catchType == CatchRes::Catch || catchType == CatchRes::Bounce;
    const bool toTheSide = save.col != GoalCol::Middle;
    const bool reaches = !toTheSide && catchType == CatchRes::Goal;                   // past his body, in vain, from where he stands
    // The size only makes the target too far to reach within the slide; the sign is his right
    // hand. For Team1 a ball passing 2 m to the +x side gives 2 * -100, below zero, so he reaches
    // to his left.
    const float right = player.GetTeamSide() == TeamSide::Team2 ? 100.0f : -100.0f;   // he looks out of his goal
    const bool toTheLeft = reaches ? PassesBeside(player.Position()) * right < 0 : save.col < GoalCol::Middle;
    // Rows numbered above 2 share the highest animation.
    int height = std::min(static_cast<int>(save.row), 2);
    if (toTheSide && !toTheLeft && save.row == GoalRow::OverTop) height = 0;
    if (catchType == CatchRes::Miss) PlaySound(SndId::CrowdMiss);
    // For a goal or a miss contact is never tested, so he cannot stop a ball that was settled to
    // pass him, however close it comes.
    state = willTouch ? State::FlyingToCatch : State::FlyingComplete;
    // The length of the animation and the end of the slide both count from the jump, not from the
    // wait.
    accumTime = 0;
    isSliding = true;
    animTimeLen = toTheSide ? 1.75f : height == 2 ? 1.6666666f : 1.0416666f;

    Animator& model = Anim();
    model.SetBool("catch", catchType == CatchRes::Catch);
    model.SetBool("isGoalKeeper", true);
    // 0 is a jump on the spot, 1 one to the side, 2 a vain reach from where he stands.
    model.SetInt("leftright", reaches ? 2 : toTheSide);
    model.SetInt("height", height);
    model.SetBool("mirror", toTheLeft);
    model.SetTrigger("jump");
    // In the middle column the way is zero and he stays in his place.
    const Vec3 way(!toTheSide ? 0 : toTheLeft ? -right : right, 0, 0);
    Mover().StartMoveNoEvade({.target = player.Position() + way, .speed = 5, .looksAhead = false});
}

bool KeeperSave::IsBallHere() const {
    const Object* neck = player.GetAttachProxyBone();
    // Measured flat, so the height of the ball does not count. Without the neck bone his own
    // position serves.
    return Vector3Ex::DistanceXZ(Ball::Instance()->Position(), neck ? neck->Position() : player.Position()) < kReach;
}

void KeeperSave::HoldBall() {
    Post(EvnGoalKeeperBallCatched{.player = player, .isPenalty = IsPenalty()}, &player);
    Ball::Instance()->SetPlayerOwner(&player, true);
}

void KeeperSave::TellPenaltyMiss(const char* note) {
    Log::Info("{0}", note);
    // The miss belongs to the side that shot, hence the opposing one.
    Post(EvnPenaltyMiss{.teamSide = player.GetOpposingTeamSide()}, &player);
}

// The catching pose stays only if he really holds the ball, since a planned catch may not have
// come about. The shot's callback is called untested, so each save must bring one.
void KeeperSave::OnFinish() {
    Mover().StopMove();
    Anim().SetBool("catch", catchType == CatchRes::Catch && player.HasBall());
    save.whenDone(catchType);
}

// A cancelled save does not report to whenDone.
void KeeperSave::OnCancel() {
    Mover().StopMove();
    AnimatorHelper::ResetParameters(Anim());
    Anim().Play("GK Idle Not Guard");
}

void PA_GoalKeeperReaction::SetStartParams(const PlayerLogic::Save& shot) {
    Prepare(shot);
    // During any tutorial each shot counts as a goal, whatever was worked out before.
    save.willBeGoal |= TutorialManager::IsAnyActive();
}

// The order decides: a promised goal comes before the aim, and a shot past the goal is never
// rolled for. A penalty that is no goal is always held, so a parry happens only in open play.
CatchRes PA_GoalKeeperReaction::Foresee() const {
    if (save.willBeGoal) return CatchRes::Goal;
    if (MissesGoal(save.col, save.row)) return CatchRes::Miss;
    return IsPenalty() || MatchActionSolver::GoalKeeperCatchBall(Props()) ? CatchRes::Catch : CatchRes::Bounce;
}

void PA_GoalKeeperReaction::OnStart() {
    // The speed at the shot is the measure by which StillComes and MeetBall later judge the ball.
    shotVelocity = Ball::Instance()->GetBallInfo().velocity;
    const CatchRes outcome = Foresee();
    // For a goal he starts only 0.2 s ahead, too late for a corner that takes him 0.4 s.
    Await(outcome, save.willBeGoal ? 0.2f : SecondsToReach());
    if (outcome != CatchRes::Goal) return;
    Ball::Instance()->MarkGoalAsNotified(false);   // by a save just before
    if (!IsPenalty()) return;
    // He dives to the wrong side.
    if (save.col == GoalCol::Left) save.col = GoalCol::Right;
    else if (save.col == GoalCol::Right) save.col = GoalCol::Left;
    else save.col = RandomTable::GetRandom() < 0.5f ? GoalCol::Right : GoalCol::Left;
}

// Somebody before him may have taken it, or stopped it with his body.
bool PA_GoalKeeperReaction::StillComes() const {
    const Ball& ball = *Ball::Instance();
    // The ball must still fly the same way with a quarter of its speed in z: from 20 it may drop
    // to 5, as 5 * 20 equals 0.25 * 20 * 20. A ball sent back gives a negative product and fails.
    return ball.IsLoose() && ball.GetBallInfo().velocity.z * shotVelocity.z >= 0.25f * shotVelocity.z * shotVelocity.z;
}

bool PA_GoalKeeperReaction::IsBallHere() const {
    // A fast ball can pass his reach between two frames, so one on or behind the goal line counts
    // as here too.
    return std::abs(Ball::Instance()->Position().z) >= Field::Instance()->GetLength() / 2 || KeeperSave::IsBallHere();
}

void PA_GoalKeeperReaction::MeetBall() {
    Ball& ball = *Ball::Instance();
    if (GetCatchType() == CatchRes::Catch) {
        // There may be no last owner, and a ball from his own side earns nobody points.
        const PlayerLogic* shooter = ball.GetLastPlayerOwner();
        if (shooter && shooter->GetTeamSide() != player.GetTeamSide()) {
            Log::Info("Catched ball from: {0}", shooter->GetName());
            if (auto* meter = shooter->GetTeam()->GetTeamActionManager()) meter->AddPoints(GameConstants::actionPointsPerCatchedBall);
        }
        HoldBall();
    } else {
        // Both are read before the ball is moved or bounced, which would change them.
        const Vec3 at = ball.Position(), flies = ball.GetBallInfo().velocity;
        // In a long frame it may have crossed the line, and have met the net: that would keep it.
        const Vec3 velocity = (flies.z * at.z > 0 ? flies : shotVelocity) * -0.5f;
        const float line = Field::Instance()->GetLength() / 2;
        // With a field 100 long, a ball at z 50.6 is put back to 50 and one at -50.6 to -50, so
        // that it bounces from the line and not from within the goal.
        if (std::abs(at.z) > line) ball.TelePort({at.x, at.y, std::copysign(line, at.z)});
        // Drawn in separate statements to fix which number goes sideways and which up; within one
        // expression the order would be left open. A sideways draw of 0.75 gives +1, on top of
        // half the shot's speed turned back.
        const float aside = RandomTable::GetRandom(), up = RandomTable::GetRandom();
        ball.BounceWithVelocity(&player, velocity + Vec3(4 * aside - 2, 0.2f * up - 0.1f, 0), false);
        Post(EvnGoalKeeperBallParried::notifier, &player);
        ball.MarkGoalAsNotified(false);   // whoever puts it in before he is up has scored
    }
    PlaySound(SndId::BallCatch);
    if (!IsPenalty()) return;
    // The saved penalty is over, so a ball that still crosses the line during this action is not
    // to be announced as a goal.
    ball.MarkGoalAsNotified();
    TellPenaltyMiss("Penalty Miss GK Reaction CATCH");
}

// A penalty he saved was told on contact, so only one shot past the goal is left to tell here.
void PA_GoalKeeperReaction::OnUp(CatchRes outcome) {
    if (outcome != CatchRes::Miss || !IsPenalty()) return;
    Ball::Instance()->MarkGoalAsNotified();
    TellPenaltyMiss("Penalty Miss GK Reaction Penalty Miss by anim finish");
}

void PA_GoalKeeperReaction::OnFinish() {
    KeeperSave::OnFinish();
    // Cleared on finish and on cancel alike, so that the mark of this save does not swallow the
    // next goal.
    Ball::Instance()->MarkGoalAsNotified(false);
}

void PA_GoalKeeperReaction::OnCancel() {
    KeeperSave::OnCancel();
    Ball::Instance()->MarkGoalAsNotified(false);
}

// The dive is where the human sends his keeper, the other two are where the ball goes. They stay
// apart because the dive rules the animation and the shot tells a miss from a goal.
void PA_GoalKeeperReactionHumanOnPenalty::SetStartParams(const PlayerLogic::Save& dive, GoalCol shotCol, GoalRow shotRow) {
    Prepare(dive);
    shootCol = shotCol;
    shootRow = shotRow;
}

void PA_GoalKeeperReactionHumanOnPenalty::OnStart() {
    const CatchRes missed = MissesGoal(shootCol, shootRow) ? CatchRes::Miss : CatchRes::Goal;
    // Here willBeGoal means only that this dive does not stop the ball; whether it goes in depends
    // on its aim. There is no parry: he holds it or does not touch it.
    Await(save.willBeGoal ? missed : CatchRes::Catch, SecondsToReach());
}

void PA_GoalKeeperReactionHumanOnPenalty::MeetBall() {
    HoldBall();
    PlaySound(SndId::BallCatch);
}

void PA_GoalKeeperReactionHumanOnPenalty::OnUp(CatchRes outcome) {
    // Catch and miss are both told here, after the dive, and not on contact as in the other save.
    if (outcome != CatchRes::Goal) TellPenaltyMiss("Penalty Miss GK Reaction Penalty");
}

// On his line

void PA_GoalKeeperMoveToCenter::OnStart() {
    Anim().SetTrigger("finishAnim");
    Anim().SetBool("isGoalKeeper", true);
    Anim().SetInt("moveSideway", player.Position().x > 0 ? -1 : 1);
}

void PA_GoalKeeperMoveToCenter::OnUpdate() {
    Vec3 place = player.Position();
    // Goes 2 m per second to the middle: from 3 m off he is within 0.1 m after about 1.5 s.
    place.x = MoveTowards(place.x, 0, 2 * Clock::Delta());
    player.MoveToPos(place, false, false);
    if (std::abs(place.x) <= 0.1f) SetActionFinished();
}

void PA_GoalKeeperMoveToCenter::OnFinish() { Anim().SetInt("moveSideway", 0); }

// Also works while he is walking, since the mover gets the new point at once.
void PA_GoalKeeperWalkLateralToPoint::ChangePoint(Vec3 point) {
    targetWorldPos = point;
    Mover().UpdateTargetPoint(point, false);
}

void PA_GoalKeeperWalkLateralToPoint::OnStart() {
    Anim().SetTrigger("finishAnim");
    Mover().StartMoveEvade({.target = targetWorldPos, .speed = Props().GetLateralWalkSpeed(), .looksAhead = false});
    Anim().SetBool("isGoalKeeper", true);
    Anim().SetBool("guard", true);
    // He may already stand there, and then the sideways step is not started.
    if (Mover().IsFinished()) SetActionFinished();
    else Anim().SetInt("moveSideway", 1);
}

void PA_GoalKeeperWalkLateralToPoint::OnUpdate() {
    player.FaceAtBall();
    if (Mover().IsFinished()) SetActionFinished();
}

void PA_GoalKeeperWalkLateralToPoint::OnFinish() { Anim().SetInt("moveSideway", 0); }

void PA_GoalKeeperTaunt::OnStart() {
    Anim().SetTrigger("finishAnim");
    Anim().SetBool("isGoalKeeper", true);
    const float r = RandomTable::GetRandom();
    // The three taunts are about equally likely.
    Anim().SetInt("variation", r < 0.33f ? 0 : r < 0.66f ? 1 : 2);
    Anim().SetTrigger("taunt");
    accumTime = 0;
}

void PA_GoalKeeperTaunt::OnUpdate() {
    accumTime += Clock::Delta();
    if (accumTime > 2) SetActionFinished();
}

// With the ball

void PA_GoalKeeperCatchBall::OnStart() {
    // The reach depends on whether the ball is loose or somebody has it.
    const float reach = Ball::Instance()->IsLoose() ? DistanceToCatchLoose : DistanceToCatch;
    const float distance = glm::distance(player.Position(), Ball::Instance()->Position());
    if (distance >= reach) {
        Log::Info("Cannot get the ball because is too far. distance: {0}", distance);
        return SetActionFinished();
    }
    Mover().StopMove();
    // He may leap, and must not do so into his goal.
    const Vec3 out = player.GetTeam()->GetDirectionToGoal(), way = Ball::Instance()->Position() - player.Position();
    // A ball behind him gives a product of zero or less, and then he faces away from his goal
    // instead.
    player.FaceAt(player.Position() + (glm::dot(way, out) > 0 ? way : out));
    Anim().SetBool("isGoalKeeper", true);
    if (Random::Inclusive() < 0.5f) {
        Anim().SetTrigger("leapforward");
    } else {
        Anim().SetInt("leftright", 0);
        Anim().SetInt("height", 0);
        Anim().SetBool("catch", true);
        Anim().SetTrigger("jump");
    }
    // IsBallGone compares with this place when his hands close.
    ballAt = Ball::Instance()->Position();
    state = State::CatchingBall;
    accumTime = 0;
}

void PA_GoalKeeperCatchBall::OnUpdate() {
    accumTime += Clock::Delta();
    if (state == State::Catch) {
        if (accumTime >= 1) SetActionFinished();
    } else if (accumTime >= 0.4f) {
        if (IsBallGone()) player.CatchBall(false);
        else Take();
        state = State::Catch;
        accumTime = 0;
    }
}

// Somebody may have been quicker. Where his hands are does not tell: he may have leapt past a ball that lay still.
bool PA_GoalKeeperCatchBall::IsBallGone() const { return glm::distance(ballAt, Ball::Instance()->Position()) > DistanceToCatch; }

void PA_GoalKeeperCatchBall::Take() {
    // An opponent who has the ball stumbles, a team mate just gives it up. The ball changes hands
    // last, so the keeper is the owner in the end.
    PlayerLogic* holder = Ball::Instance()->GetBallPlayerOwner();
    if (holder && holder->GetTeamSide() != player.GetTeamSide())
        holder->StartAction_FallDown(Vector3Ex::Angle(player.Owner().Forward(), holder->Owner().Forward()), FallDownType::Stumble, true);
    player.CatchBall(true);
    Ball::Instance()->SetPlayerOwner(&player, true);
}

void PA_GoalKeeperThrowBall::SetStartParams(PlayerLogic* target) {
    // Without a given target the nearest team mate is taken, and even he may be missing.
    targetPlayer = target ? target : PlayerLogicHelper::GetClosestPlayer(player, *player.GetTeam(), {}, false);
    if (targetPlayer) player.FaceAt(*targetPlayer);
}

void PA_GoalKeeperThrowBall::OnStart() {
    Anim().SetTrigger("finishAnim");
    Mover().StopMove();
    Anim().SetBool("isGoalKeeper", true);
    Anim().SetTrigger("throw");
    state = State::ThrowBall;
    accumTime = 0;
}

void PA_GoalKeeperThrowBall::OnUpdate() {
    accumTime += Clock::Delta();
    // He follows a running target until the ball leaves his hand at 0.9 s.
    if (state == State::ThrowBall && targetPlayer) player.FaceAt(*targetPlayer);
    if (state == State::ThrowBall && accumTime >= 0.9f) {
        Throw();
        state = State::AfterThrow;
        accumTime = 0;
    } else if (state == State::AfterThrow && accumTime >= 0.2f) {
        // The shooter is forgotten only 0.2 s after the throw, together with the end of the
        // action.
        Ball::Instance()->ClearShooter();
        SetActionFinished();
    }
}

// Straight ahead when there is nobody.
void PA_GoalKeeperThrowBall::Throw() {
    const Vec3 way = targetPlayer ? targetPlayer->Position() - player.Position() : player.Owner().Forward() * 10.0f;
    const Vec3 dir = Normalized(way);
    // Four times the distance, kept between 5 and 15: a target 1 m away gets 5, one 3 m away 12,
    // one 10 m away 15. The upward speed is 6 in each case.
    const float speed = Clamp(4 * glm::length(way), 5.0f, 15.0f);
    const Vec3 velocity(dir.x * speed, 6, dir.z * speed);
    player.FaceAt(player.Position() + velocity);
    Ball::Instance()->PassWithVelocity(player, velocity, true);
}

}   // namespace korvanta
