/*
 * Plays out what match players do, from dives, tackles and falls to celebrations and injuries, and
 * checks where player and ball end up, what the animator shows and which events are sent. The
 * fixture adds a component that counts events for the tests to read. A typical test places toy
 * players and a ball, starts an action, lets time pass and looks at the outcome. Where chance
 * plays a part the action is repeated, and the players are put back in place between rounds.
 */
#include "engine/base/clock.h"
#include "engine/canvas/label.h"
#include "engine/canvas/slider.h"
#include "engine/loop/frame.h"
#include "engine/motion/animator.h"
#include "engine/render/renderers.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/net/date_time_manager.h"
#include "game/match/flow/injuries_master_list.h"
#include "game/match/flow/match_statistics.h"
#include "game/match/players/player_mover.h"
#include "game/match/players/player_ui.h"
#include "game/ui/register.h"
#include "tests/game/match/match_test.h"

namespace korvanta {
namespace {

// Counts the events of a match. Misses are counted only when they are reported for Team1, the side
// that shoots in these tests.
struct Ear final : Component {
    void OnGoal(const EvnGoal&) { ++goals; }
    void OnMiss(const EvnPenaltyMiss& miss) { misses += miss.teamSide == TeamSide::Team1; }
    void OnCelebrated(const EvnGoalCelebrationIsOver&) { ++celebrations; }
    void OnParry(const EvnGoalKeeperBallParried&) { ++parries; }
    int goals = 0, misses = 0, celebrations = 0, parries = 0;
};

// Players as the match has them, who move as they will be seen.
class ActionsTest : public MatchTest {
protected:
    ActionsTest() {
        RegisterUI();
        ear = Object::Create("Ear").Add<Ear>();
        Listen<&Ear::OnGoal>(*ear);
        Listen<&Ear::OnMiss>(*ear);
        Listen<&Ear::OnCelebrated>(*ear);
        Listen<&Ear::OnParry>(*ear);
    }

    // He stands two metres in front of his goal line, which is at z -30.
    PlayerLogic& Keeper() { return Toy(TeamSide::Team2, {0, 0, -28}, true); }

    // 18 m in 0.9 s, to `aside` of the keeper.
    void Shoot(PlayerLogic& shooter, float aside) {
        Ball& ball = *Ball::Instance();
        // The shooter gets the ball and lets go of it again, so that a ball still held by the
        // keeper from the round before is loose when it flies.
        ball.SetPlayerOwner(&shooter, true);
        ball.SetPlayerOwner(nullptr, true);
        ball.TelePort({aside, 1, -10});
        ball.ShootWithVelocity(shooter, {0, 13.5f, -20}, false);
    }

    Ref<Ear> ear;
};

}   // namespace

TEST_F(ActionsTest, WhatAKeeperMakesOfAShotIsToldWhenHeIsUpAgain) {
    PlayerLogic &keeper = Keeper(), &shooter = Toy(TeamSide::Team1, {5, 0, -5});
    MakeBall();
    struct Case {
        const char* what;
        MatchStateType state;
        PlayerLogic::Save shot;
        CatchRes result;
        int misses;
    };
    // The ball flies the same way in each case; the expected result follows from the fields of the
    // Save alone. A miss is reported for penalties that are caught or go wide, but not for a shot
    // in open play or for a goal.
    for (const Case& c : std::initializer_list<Case>{
             {"saved penalty", MatchStateType::Penalty, {.col = GoalCol::Right, .row = GoalRow::Middle}, CatchRes::Catch, 1},
             {"penalty beside the goal", MatchStateType::Penalty, {.col = GoalCol::FarRight}, CatchRes::Miss, 1},
             {"shot over the goal", MatchStateType::Playing, {.row = GoalRow::OverTop}, CatchRes::Miss, 0},
             {"penalty goal", MatchStateType::Penalty, {.willBeGoal = true, .col = GoalCol::Left}, CatchRes::Goal, 0}}) {
        SCOPED_TRACE(c.what);
        MatchManager::Instance()->currentStateType = c.state;
        ear->misses = 0;
        keeper.SetPosition({0, 0, -28});
        std::optional<CatchRes> result;
        PlayerLogic::Save shot = c.shot;
        shot.eta = 0.9f;
        shot.whenDone = [&](CatchRes came) { result = came; };
        Shoot(shooter, 2.25f);
        keeper.StartAction_Reaction(shot, true);
        // Half of the 0.9 s until the ball arrives has passed, and he must not have moved yet.
        Seconds(0.45f);
        EXPECT_NEAR(keeper.Position().x, 0, 0.01f) << "too early";
        Seconds(1);
        // After 1.45 s the ball has arrived and, if caught, is in his hands, but whenDone has not
        // been called; that comes once he is on his feet, within the next 1.5 s.
        EXPECT_FALSE(result);
        EXPECT_EQ(keeper.HasBall(), c.result == CatchRes::Catch);
        Seconds(1.5f);
        EXPECT_EQ(result, c.result);
        EXPECT_EQ(ear->misses, c.misses);
        EXPECT_TRUE(keeper.IsActionFinished());
        EXPECT_EQ(keeper.GetAnimator().GetBool("catch"), keeper.HasBall());
    }
}

TEST_F(ActionsTest, AHumansDiveDecidesWithWhatWasRolled) {
    PlayerLogic &keeper = Keeper(), &shooter = Toy(TeamSide::Team1, {5, 0, -5});
    MakeBall();
    MatchManager::Instance()->currentStateType = MatchStateType::Penalty;
    for (const bool saves : {true, false}) {
        keeper.SetPosition({0, 0, -28});
        Shoot(shooter, 2.25f);
        // The human picks the right corner both times, so the dive is the same and willBeGoal
        // alone settles whether he holds the ball.
        keeper.StartAction_ReactionHumanOnPenalty({.willBeGoal = !saves, .col = GoalCol::Right, .eta = 0.9f}, GoalCol::Right,
                                                  GoalRow::Middle, true);
        Seconds(3);
        EXPECT_EQ(keeper.HasBall(), saves);
        // The count is not reset between the rounds: the save adds one miss and the goal adds
        // none, so it is 1 after both.
        EXPECT_EQ(ear->misses, 1);
    }
}

TEST_F(ActionsTest, AKeeperWhoCannotHoldAShotPunchesItAway) {
    PlayerLogic &keeper = Keeper(), &shooter = Toy(TeamSide::Team1, {5, 0, -5});
    Ball& ball = MakeBall();
    bool bounced = false;
    // Whether he holds the shot or punches it is left to chance, so he gets up to 20 shots; the
    // loop ends with the first punch, which is why one parry is expected.
    for (int i = 0; i < 20 && !bounced; ++i) {
        keeper.SetPosition({0, 0, -28});
        Shoot(shooter, 0);
        keeper.StartAction_Reaction({.eta = 0.9f, .whenDone = [&](CatchRes came) { bounced = came == CatchRes::Bounce; }}, true);
        Seconds(1.1f);
        if (ball.IsLoose()) {
            // A positive z leads away from his goal, so a punched ball must come back into the
            // field.
            EXPECT_GT(ball.GetBallInfo().velocity.z, 2);
        }
        Seconds(1.5f);
    }
    EXPECT_TRUE(bounced);
    EXPECT_EQ(ear->parries, 1);
}

TEST_F(ActionsTest, AKeeperDivesForNoBallThatSomebodyHasStopped) {
    PlayerLogic &keeper = Keeper(), &shooter = Toy(TeamSide::Team1, {5, 0, -5}), &defender = Toy(TeamSide::Team2, {8, 0, -15});
    Ball& ball = MakeBall();
    // The shot is interfered with after 0.2 s, well before it arrives at 0.9 s, and his place is
    // measured at 1.2 s. Half a metre to the side counts as a dive. Cancelling first keeps the
    // dive of one call out of the next.
    const auto dives = [&](auto stop) {
        keeper.CancelAllActions(true);
        keeper.SetPosition({0, 0, -28});
        Shoot(shooter, 2);
        keeper.StartAction_Reaction({.willBeGoal = true, .col = GoalCol::Left, .eta = 0.9f}, true);
        Seconds(0.2f);
        stop();
        Seconds(1);
        return std::abs(keeper.Position().x) > 0.5f;
    };
    EXPECT_TRUE(dives([] {}));
    EXPECT_FALSE(dives([&] { ball.SetPlayerOwner(&defender, true); }));
    EXPECT_FALSE(dives([&] { ball.BounceWithVelocity(&defender, {0, 0, 2}, false); })) << "off his back";
    EXPECT_FALSE(keeper.IsReacting());
}

// The hardest shots fly past his hands and into the net between two frames of a slow machine.
TEST_F(ActionsTest, APunchedShotLeavesTheGoalAtAnyFrameRate) {
    Make(R"(<Object name="Net" layer="GoalNet" position="0 1.5 -31.9"><BoxCollider size="8 4 0.02"/></Object>)");
    PlayerLogic &keeper = Keeper(), &shooter = Toy(TeamSide::Team1, {5, 0, -5});
    Ball& ball = MakeBall();
    for (const int framesPerSecond : {60, 30, 15}) {
        int punches = 0;
        for (int i = 0; i < 60; ++i) {
            keeper.SetPosition({0, 0, -29.5f});
            Shoot(shooter, 0);
            // The start moves back by 0.1 m with each shot, from z -10 to -15.9, so that the ball
            // meets the keeper at different points within a frame. At 58 m/s it covers almost 4 m
            // in a frame of a fifteenth of a second.
            ball.TelePort({0, 1, -10 - 0.1f * static_cast<float>(i)});
            ball.ShootWithVelocity(shooter, {0, 4, -58}, false);
            ball.MarkGoalAsNotified();
            std::optional<CatchRes> result;
            keeper.StartAction_Reaction({.eta = 0.3f, .whenDone = [&](CatchRes came) { result = came; }}, true);
            // One second is played in steps of the chosen length, so the number of frames differs
            // but the time does not.
            for (int frame = 0; frame < framesPerSecond; ++frame) RunEngineFrame(1.0 / framesPerSecond);
            // This has to be read now, before the wait for whenDone, in which the ball would move
            // on. Held or in front of z -29 both count as out.
            const bool isOut = !ball.IsLoose() || ball.Position().z > -29;
            Seconds(2);
            if (result != CatchRes::Bounce) continue;
            ++punches;
            EXPECT_TRUE(isOut) << framesPerSecond << " frames a second, shot " << i;
        }
        // Shots he catches are skipped above, so this makes sure that enough punches were really
        // looked at.
        EXPECT_GT(punches, 5);
    }
}

TEST_F(ActionsTest, NobodyLeavesAGoalThroughItsNet) {
    PlayerLogic& player = Toy(TeamSide::Team1, {0, 0, 0});
    MakeBall();
    for (const bool evades : {true, false}) {
        // He starts inside the goal. The straight way to the target crosses x 4 at about z 30.3,
        // still behind the line and so through the side net; he has to come out at the front
        // first.
        player.SetPosition({3, 0, 31});
        const PlayerMover::Move move{.target = {9, 0, 27}, .speed = 5};
        if (evades) player.GetMover().StartMoveEvade(move);
        else player.GetMover().StartMoveNoEvade(move);
        for (int frame = 0; frame < 180; ++frame) {
            const Vec3 before = player.Position();
            Frames();
            const Vec3 at = player.Position();
            // A longer step than this would mean he was put outside the net rather than running
            // there.
            EXPECT_LT(glm::distance(before, at), 0.2f) << "he runs all the way";
            EXPECT_TRUE(std::abs(at.x) < 4 || at.z <= 30) << at.x << ' ' << at.z;
        }
        EXPECT_LT(player.Position().z, 30);
    }
}

TEST_F(ActionsTest, AKeeperCarriesTheBallIntoTheRivalsGoalAlone) {
    Make(R"(<Object name="Inside" layer="GoalInside" position="0 1.3 31.5"><BoxCollider size="7 2.6 1.7"/></Object>)");
    PlayerLogic& keeper = Keeper();
    MakeBall().SetPlayerOwner(&keeper, true);
    // His own goal comes first, at -1, where he must stop before the line. At the other end 7.5 m
    // of running is more than the 6 m to the target, and carrying the ball in gives the one goal.
    for (const float end : {-1.0f, 1.0f}) {
        keeper.SetPosition({0, 0, 27 * end});
        keeper.GetMover().StartMoveNoEvade({.target = {0, 0, 33 * end}, .speed = 5});
        Seconds(1.5f);
        EXPECT_EQ(std::abs(keeper.Position().z) > 30, end > 0);
        EXPECT_EQ(ear->goals, end > 0);
    }
}

// What marks a ball as in keeps its distance from posts and nets.
TEST_F(ActionsTest, ABallCarriedInBesideThePostCountsOnceItIsOverTheLine) {
    PlayerLogic& striker = Toy(TeamSide::Team1, {3.7f, 0, -30.3f});
    Ball& ball = MakeBall();
    ball.SetPlayerOwner(&striker, true);
    // The ball lies before his feet, so with his back to the net he stands behind the line while
    // the ball is still in front of it.
    striker.FaceAt(Vec3(3.7f, 0, 0));   // he came out of the goal with it
    Frames(3);
    EXPECT_GT(ball.Position().z, -30);
    EXPECT_EQ(ear->goals, 0);
    // Moving him 1.2 m further back takes the ball over the line with him.
    striker.SetPosition({3.7f, 0, -31.5f});
    Frames(3);
    EXPECT_EQ(ear->goals, 1);
}

TEST_F(ActionsTest, AGoalRightAfterASaveCounts) {
    Make(R"(<Object name="Inside" layer="GoalInside" position="0 1.3 -31.5"><BoxCollider size="7 2.6 1.7"/></Object>)");
    PlayerLogic &keeper = Keeper(), &shooter = Toy(TeamSide::Team1, {5, 0, -5});
    Ball& ball = MakeBall();
    // The mark left by an earlier goal must not silence the one that follows from the new shot.
    ball.MarkGoalAsNotified();
    // This save would take 5 s and is still going on when the next one begins, which has to take
    // its place.
    keeper.StartAction_Reaction({.eta = 5}, true);
    Shoot(shooter, 3);
    keeper.StartAction_Reaction({.willBeGoal = true, .col = GoalCol::Left, .eta = 1}, true);
    Seconds(1.2f);
    EXPECT_EQ(ear->goals, 1);
}

TEST_F(ActionsTest, AKeeperTakesTheBallOffAnOpponentAndThrowsItToAFriend) {
    PlayerLogic &keeper = Keeper(), &opponent = Toy(TeamSide::Team1, {0, 0, -25});
    PlayerLogic& friendly = Toy(TeamSide::Team2, {6, 0, -20});
    MakeBall().SetPlayerOwner(&opponent, true);
    Frames();
    // The opponent is 3 m away, so the catch ends at once and nothing changes; from 1 m it works.
    keeper.StartAction_GoalKeeperCatchBall(true);
    EXPECT_TRUE(keeper.IsActionFinished()) << "too far away";
    opponent.SetPosition({0, 0, -27});
    opponent.FaceAt(keeper);
    Frames(3);   // and the ball after him
    keeper.StartAction_GoalKeeperCatchBall(true);
    Seconds(0.5f);
    EXPECT_TRUE(keeper.HasBall());
    EXPECT_TRUE(opponent.IsFallDown());
    Seconds(1.1f);
    // He is moved out of the way so that he cannot disturb the throw. No receiver is named in the
    // call below, and the ball has to find the free teammate.
    opponent.SetPosition({-8, 0, 0});
    keeper.StartAction_ThrowBall(nullptr, true);
    Seconds(0.8f);
    // The throwing movement has begun, but the ball does not leave his hands before its later
    // part.
    EXPECT_TRUE(keeper.HasBall());
    Seconds(2);
    EXPECT_TRUE(friendly.HasBall());
}

TEST_F(ActionsTest, AKeeperHasNoBallThatIsGoneAsHeBendsForIt) {
    PlayerLogic &keeper = Keeper(), &striker = Toy(TeamSide::Team1, {5, 0, -20});
    Ball& ball = MakeBall({0, 0.216f, -27});
    keeper.StartAction_GoalKeeperCatchBall(true);
    // The catch is under way but his hands are not yet on the ball, so the action must look again
    // at the ball before it gives it to him.
    Seconds(0.2f);
    ball.ShootWithVelocity(striker, {20, 0, 0}, false);
    Seconds(1);
    EXPECT_FALSE(keeper.HasBall());
    EXPECT_FALSE(keeper.GetAnimator().GetBool("catch"));
}

TEST_F(ActionsTest, AKeeperMissesNoBallThatLiesStill) {
    PlayerLogic& keeper = Keeper();
    Ball& ball = MakeBall();
    // The ball lies 0.3 m before him, 0.7 m to his side or 1 m behind him, and each place is tried
    // eight times because the movement he picks varies.
    for (const Vec3 way : {Vec3(0, 0, 0.3f), Vec3(0.7f, 0, 0), Vec3(0, 0, -1)})
        for (int i = 0; i < 8; ++i) {   // he bends or leaps
            // He held the ball at the end of the round before and has to let go of it before it
            // can be laid down.
            ball.SetPlayerOwner(nullptr, true);
            keeper.SetPosition({0, 0, -27});
            ball.SetPosition(keeper.Position() + way, false);
            keeper.StartAction_GoalKeeperCatchBall(true);
            Seconds(1.5f);
            EXPECT_TRUE(keeper.HasBall()) << way.x << ' ' << way.z;
        }
}

TEST_F(ActionsTest, NobodyTakesTheBallOutOfAKeepersHands) {
    PlayerLogic &keeper = Keeper(), &striker = Toy(TeamSide::Team1, {0, 0, 0});
    Ball& ball = MakeBall();
    const auto isRobbed = [&](bool runs, auto attack, float at = -27) {
        // An attack may fail by chance, so it is repeated up to 20 times and stops once the ball
        // is lost. A result of false therefore means that he kept it through all 20.
        for (int i = 0; i < 20 && (i == 0 || keeper.HasBall()); ++i) {
            // Both drop what they were doing, or a fall or tackle from the last attempt would
            // reach into this one.
            for (PlayerLogic* player : {&keeper, &striker}) player->CancelAllActions(true);
            keeper.SetPosition({0, 0, at});
            striker.SetPosition({0, 0, at + 1.2f});
            striker.FaceAt(keeper);
            ball.SetPlayerOwner(&keeper, true);
            // A running keeper has the ball at his feet, where it can be won; a standing one in
            // his area holds it in his hands.
            if (runs) keeper.StartAction_RunToDir({0.1f, 0, 0}, {}, true);
            attack();
            Seconds(1.1f);
        }
        return !keeper.HasBall();
    };
    const auto pokes = [&] { striker.StartAction_AttemptSteal(true); };
    const auto tackles = [&] { striker.StartAction_SpecialAction_HardTackle(false, true); };
    EXPECT_FALSE(isRobbed(false, pokes));
    EXPECT_FALSE(isRobbed(false, tackles));
    EXPECT_TRUE(isRobbed(true, pokes)) << "at his feet";
    EXPECT_TRUE(isRobbed(true, tackles));
    EXPECT_FALSE(isRobbed(false, tackles, -30.3f)) << "on his line";
    // At z 0 and 20 he is outside his area, so a standing keeper loses his protection as well.
    EXPECT_TRUE(isRobbed(false, pokes, 0)) << "they end with his area";
    EXPECT_TRUE(isRobbed(false, tackles, 20));
}

TEST_F(ActionsTest, AKeeperStopsWithTheBallThatHeHasWon) {
    PlayerLogic &keeper = Keeper(), &striker = Toy(TeamSide::Team1, {0, 0, 0});
    Ball& ball = MakeBall();
    for (int i = 0; i < 10; ++i) {   // kinds of tackles
        keeper.SetPosition({0, 0, -28});
        striker.CancelAllActions(true);
        striker.SetPosition({0, 0, -25});
        ball.SetPlayerOwner(&striker, true);
        Frames();
        // He runs for the ball before he tackles; once he has won it, that run must not go on.
        keeper.StartAction_RunToBall({}, true);
        Seconds(0.3f);
        keeper.StartAction_SpecialAction_HardTackle(false, true);
        Seconds(1.5f);
        ASSERT_TRUE(keeper.HasBall());
        const Vec3 there = keeper.Position();
        Seconds(1);
        // The places are compared exactly: after the tackle he may not drift at all for a whole
        // second.
        EXPECT_EQ(keeper.Position(), there);
    }
}

TEST_F(ActionsTest, AKeeperStopsWhereHeWalksTo) {
    MakeBall();
    PlayerLogic& keeper = Keeper();
    keeper.StartAction_WalkLateralToPoint(keeper.Position(), true);
    EXPECT_TRUE(keeper.IsActionFinished()) << "he is there";
    keeper.StartAction_WalkLateralToPoint({3, 0, -28}, true);
    Seconds(1.5f);
    EXPECT_NEAR(keeper.Position().x, 3, 0.1f);
    EXPECT_TRUE(keeper.IsActionFinished());
    // With steps this long he would pass the middle between two frames, so he has to stop on the
    // target and not run to and fro around it.
    Clock::SetScale(20);   // steps of two thirds of a metre
    keeper.StartAction_GoalKeeperMoveToCenter(true);
    Frames(10);
    EXPECT_NEAR(keeper.Position().x, 0, 0.1f);
    EXPECT_TRUE(keeper.IsActionFinished());
}

TEST_F(ActionsTest, AFallFitsTheHit) {
    PlayerLogic& player = Toy(TeamSide::Team1, {0, 0, 0});
    struct Case {
        float angle;
        FallDownType type;
        std::initializer_list<int> variations;
    };
    // The angle picks a group of falls and the type narrows it down; where several fit, one of
    // them is drawn. 44.9 and 45 lie on both sides of a limit, and a negative angle stands for the
    // other side.
    for (const Case& c : std::initializer_list<Case>{{10, FallDownType::Stumble, {12}},
                                                     {44.9f, FallDownType::FallDownHard, {6}},
                                                     {45, FallDownType::FallDown, {0, 1}},
                                                     {90, FallDownType::FallDown, {8}},
                                                     {-100, FallDownType::FallDownHard, {10, 11}},
                                                     {180, FallDownType::FallDownHard, {2, 3}}}) {
        player.StartAction_FallDown(c.angle, c.type, true);
        const int variation = player.GetAnimator().GetInt("variation");
        EXPECT_NE(std::find(c.variations.begin(), c.variations.end(), variation), c.variations.end()) << c.angle << ": " << variation;
    }
    player.StartAction_FallDown(10, FallDownType::FallDownHard, true);
    // The three parts add up to 5.14 s, so he is still down at 5.1 s and done at 5.2 s.
    Seconds(5.1f);   // 1.3 falling, 3 on the ground, 0.84 getting up
    EXPECT_TRUE(player.IsFallDown());
    Seconds(0.1f);
    EXPECT_TRUE(player.IsActionFinished());
    Seconds(0.5f);
    EXPECT_EQ(player.GetAnimator().CurrentState(), "Idle");
}

TEST_F(ActionsTest, WhoFallsHandsControlOn) {
    MakeBall();
    // Control is handed on within a team that a human plays.
    teams->team1->controlledBy = TeamControlledBy::Human;
    PlayerLogic &falling = Toy(TeamSide::Team1, {0, 0, 1}), &near = Toy(TeamSide::Team1, {0, 0, 4});
    Toy(TeamSide::Team1, {0, 0, 12});
    Frames();
    teams->SetControlledPlayer(&falling, true);
    falling.StartAction_FallDown(0, FallDownType::Stumble, true);
    // The nearest teammate takes over: he is 3 m away, the other one 11 m.
    EXPECT_EQ(teams->GetControlledPlayer(), &near);
}

TEST_F(ActionsTest, ACelebrationIsTheOneAskedForAndEnds) {
    Make(
        R"(<Object name="Points"><CelebrationPointManager team1CelebrationMainPoint="8 0 -20, -8 0 -20" team2CelebrationMainPoint="0 0 0"/></Object>)");
    MakeBall();
    PlayerLogic &scorer = Toy(TeamSide::Team1, {4, 0, -20}), &follower = Toy(TeamSide::Team1, {-8, 0, -12});
    const auto variation = [](const PlayerLogic& player) { return player.GetAnimator().GetInt("variation"); };
    // The number asked for is not the animator's number: on the spot 3 becomes 23 and 9 becomes
    // 25, while 7 on the run becomes 14 for the scorer and 4 for the one who follows him.
    scorer.StartAction_Celebrate({.onTheSpot = true, .variation = 3}, true);
    EXPECT_EQ(variation(scorer), 23);
    scorer.StartAction_Celebrate({.onTheSpot = true, .variation = 9, .loop = true}, true);
    EXPECT_EQ(variation(scorer), 25);
    Seconds(5);
    EXPECT_TRUE(scorer.Does(PlayerActionType::Celebrate)) << "on and on";

    scorer.StartAction_Celebrate({.variation = 7}, true);
    follower.StartAction_Celebrate({.followThisPlayer = &scorer, .variation = 7}, true);
    EXPECT_EQ(variation(scorer), 14);
    EXPECT_EQ(variation(follower), 4);
    // A celebration replaced by another one sends no event. Of the two that run to their end
    // below, only one event comes, although two players celebrate.
    EXPECT_EQ(ear->celebrations, 0) << "it was cut short";
    Seconds(8);
    EXPECT_EQ(ear->celebrations, 1);
    EXPECT_TRUE(scorer.IsActionFinished());
    EXPECT_TRUE(follower.IsActionFinished());
    EXPECT_LT(glm::distance(follower.Position(), scorer.Position()), 8);
}

TEST_F(ActionsTest, TheBeatenWalkOffButForTheKeeper) {
    Make(R"(<Object name="Points"><DefeatPointManager celebrationPoints="2 0 0"/></Object>)");
    PlayerLogic &keeper = Keeper(), &first = Toy(TeamSide::Team2, {0, 0, 0}), &second = Toy(TeamSide::Team2, {0, 0, 2});
    keeper.StartAction_RunToPoint({0, 0, -31}, {}, true);   // after the ball in his net
    // His run towards the net has to end here, for he is expected exactly where he started.
    keeper.StartAction_Defeat(true, 0, false);
    first.StartAction_Defeat(true, 0.5f, true);
    second.StartAction_Defeat(false, 0.6f, true);
    Seconds(4);
    EXPECT_EQ(keeper.Position(), Vec3(0, 0, -28));
    EXPECT_LT(glm::distance(first.Position(), Vec3(2, 0, 0)), 0.1f);
    // There is a single point and the first player has it, so the second goes to the middle of the
    // field, 2 m from where he stood.
    EXPECT_LT(glm::distance(second.Position(), Vec3(0)), 0.1f) << "all places are taken";
    EXPECT_EQ(first.GetAnimator().CurrentState(), "DefeatStand");
    Seconds(10);
    for (const PlayerLogic* player : {&keeper, &first, &second}) EXPECT_TRUE(player->IsActionFinished());
}

TEST_F(ActionsTest, WhoIsOutOfTheGameComesBackInTime) {
    PlayerLogic& player = Toy(TeamSide::Team1, {0, 0, 0});
    MakeBall().SetPlayerOwner(&player, true);
    const auto isIn = [&](std::string_view state) { return player.GetAnimator().CurrentState() == state; };
    player.StartAction_Exhausted(2, true);
    Seconds(1.9f);
    EXPECT_TRUE(isIn("Exhausted"));
    // The false at the end makes the action wait for the running one. Exhausted lasts 2 s, so he
    // is dazed at 2.1 s; with true it would have started at once.
    player.StartAction_Stunned(1, false);
    Seconds(0.2f);
    EXPECT_TRUE(isIn("Dazed")) << "he had to wait for it";
    Seconds(2);
    EXPECT_TRUE(isIn("Idle"));
    ComponentType::Register<DateTimeManager>();
    Make("<Object name=\"Clock\"><DateTimeManager/></Object>");
    InjuriesMasterList::Instance().ReadMasterList(nullptr, true, {});
    player.StartAction_Injured(1, true);
    // Whoever is injured loses the ball at that moment.
    EXPECT_TRUE(Ball::Instance()->IsLoose());
    Seconds(20);
    EXPECT_TRUE(player.Does(PlayerActionType::Injured));
    EXPECT_TRUE(isIn("Injured"));
    // The injury was still going on after 20 s; cancelling it lets him get up and return to Idle.
    player.CancelAllActions(true);
    Seconds(3);
    EXPECT_TRUE(isIn("Idle"));
}

TEST_F(ActionsTest, WhoGetsOverItAtOnceDoesNotCountAsInjured) {
    ComponentType::Register<DateTimeManager>();
    Make("<Object><DateTimeManager/></Object>");
    InjuriesMasterList::Instance().ReadMasterList(nullptr, true, {});
    // Full probability takes chance out of it, so that the quality of the player alone decides
    // whether the hit counts as an injury.
    GameConstants::PlayerIsInjuredProbability = 100;
    PlayerLogic &victim = Toy(TeamSide::Team1, {0, 0, 0}), &rival = Toy(TeamSide::Team2, {0, 0, -1.2f});
    MakeBall();
    // This refers to the live list, so its size can be read again after each tackle.
    const auto& injuries = MatchStatistics::Instance().GetMatchActions(MatchActionTypes::INJURY);
    for (const auto& [quality, count] : {std::pair(PlayerQuality::MYTHICAL, 0u), {PlayerQuality::COMMON, 1u}}) {
        // The first victim gets over the hit and the list stays empty; the common one is added to
        // it.
        victim.GetPlayerData()->quality = quality;
        victim.CancelAllActions(true);
        victim.SetPosition({0, 0, 0});
        rival.SetPosition({0, 0, -1.2f});
        rival.FaceAt(victim);
        Ball::Instance()->SetPlayerOwner(&victim, true);
        rival.StartAction_SpecialAction_HardTackle(false, true);
        Seconds(1.1f);
        // Having the ball shows that the tackle struck, so an empty list cannot come from a miss.
        EXPECT_TRUE(rival.HasBall()) << "he was hit";
        EXPECT_EQ(injuries.size(), count);
    }
}

TEST_F(ActionsTest, OnlyTheHumansOwnPlayerIsNamed) {
    Make(R"(<Object name="Eye"><Camera/><CameraBrain/><TargetGroup id="group"/><GameCamera targetGroup="@group"/></Object>)");
    MakeBall();
    teams->team1->controlledBy = TeamControlledBy::Human;
    PlayerLogic &first = Toy(TeamSide::Team1, {0, 0, 1}), &second = Toy(TeamSide::Team1, {0, 0, 4}),
                &rival = Toy(TeamSide::Team2, {0, 0, -4});
    Frames();
    const auto shown = [](const PlayerLogic& player) {
        // A player without a ring gives 0, which is what the rival must show. The player under
        // control has a ring of 2.6 and his teammate one of 1.4.
        const Object* ring = player.Owner().Child("Selector");
        return std::pair(player.UI()->playerName->Owner().IsActive(), ring ? ring->LocalScale().x : 0);
    };
    for (PlayerLogic* own : {&first, &second}) {
        teams->SetControlledPlayer(own, true);
        Frames(2);
        for (const PlayerLogic* player : {&first, &second})
            EXPECT_EQ(shown(*player), player == own ? std::pair(true, 2.6f) : std::pair(false, 1.4f));
        EXPECT_EQ(shown(rival), std::pair(false, 0.0f));
    }
}

TEST_F(ActionsTest, WhoDribblesInASprintStillShowsHisStamina) {
    MakeBall();
    PlayerLogic& player = Toy(TeamSide::Team1, {0, 0, 20});
    Frames();
    const auto isShown = [&] { return player.UI()->staminaBar->Owner().IsActiveSelf(); };
    player.StartAction_RunToDir({0, 0, -1}, {}, true);
    player.UI()->ShowStamina();   // as a sprint does where there are meters
    // The bar was already shown when the dribble began, so the dribble must not hide it after its
    // own second.
    player.StartAction_Dribble(DribbleType::ManySteps, true);
    Seconds(1.5f);
    EXPECT_TRUE(isShown());
    player.CancelAllActions(true);
    EXPECT_FALSE(isShown());
    // Now he starts from a stand with the bar hidden, so the dribble shows it and takes it away
    // again.
    player.StartAction_Dribble(DribbleType::ManySteps, true);
    EXPECT_TRUE(isShown());
    Seconds(1.5f);
    EXPECT_FALSE(isShown()) << "from a stand it is shown for a second";
}

TEST_F(ActionsTest, WhoStandsInTheWayCanBeSeenThrough) {
    PlayerLogic& player = Toy(TeamSide::Team1, {0, 0, 0});
    const auto* body = player.Owner().GetBelow<SkinnedMeshRenderer>();
    const auto opacity = [&] { return body->ShownMaterial().color.a; };
    // The texture is kept for comparison, because the change to a transparent material must not
    // alter what he wears.
    const auto picture = body->ShownMaterial().texture;
    player.SwitchMaterialToTransparent();
    EXPECT_EQ(opacity(), 1);
    // If the fade followed game time, only a tenth of it would have passed after each second.
    Clock::SetScale(0.1f);   // it takes real time
    Seconds(1);
    // The fade from 1 to 0.25 takes 2 s, so half of it is done after one: 1 - 0.75 / 2 = 0.625.
    EXPECT_NEAR(opacity(), 0.625f, 0.01f);
    Seconds(1.1f);
    EXPECT_FLOAT_EQ(opacity(), 0.25f);
    EXPECT_EQ(body->ShownMaterial().texture, picture);
    player.SwitchMaterialToRegular();
    // The way back is not faded; he is opaque at once.
    EXPECT_EQ(opacity(), 1);
}

}   // namespace korvanta
