/*
 * Plays short scenes with a ball, players, walls and a goal, and checks where the ball goes and
 * who ends up with it. The flight tests call the step and aiming functions directly, without
 * running frames. Other tests set the ball going with a shot, pass or teleport and let Frames or
 * Seconds advance the world before they look. Where a loop makes a new ball for a round, the round
 * ends with DestroyNow, so that no collider or player left over can touch the next ball.
 */
#include "engine/base/random.h"
#include "engine/render/camera.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/flow/match_statistics.h"
#include "game/match/world/ball_predict.h"
#include "tests/game/match/match_test.h"

namespace korvanta {

// Adds a record of ownership changes and a ready-made wall to the match fixture. Nothing is
// recorded until Listen has been called, so a test must call it before the first change it wants
// to see.
class BallTest : public MatchTest, public Tracked {
protected:
    // Notes who is told to hold the ball.
    void Listen() { GameEventDispatcher::Instance()->AddListener(EvnBallChangeOwner::NAME, {this, &BallTest::OnOwner}); }
    // The downcast holds because this listener is registered under the name of that one event.
    void OnOwner(Tracked*, const GameEvent& event) {
        const auto& owner = static_cast<const EvnBallChangeOwner&>(event).playerBallOwner;
        // A change to nobody is noted as 0, which keeps letting go apart from a change between
        // players.
        owners.push_back(owner ? owner->Owner().Id() : 0);
    }
    std::vector<int> owners;

    // The box is centred at z = 10 and 0.2 deep, so a ball coming from the origin meets its face
    // at z = 9.9. The info text goes inside the Object element and may be empty, which gives a
    // wall without surface data.
    Object& MakeWall(int layer, std::string_view info) {
        Object& wall = Make("<Object name='Wall' position='0 1 10'><BoxCollider size='20 4 0.2'/>" + std::string(info) + "</Object>");
        wall.layer = layer;
        return wall;
    }
};

// --- flight ---

TEST_F(BallTest, BouncesLowerEachTimeAndThenRolls) {
    // The step function takes a state and returns the next one, so the test carries the state
    // along itself: 600 steps of 1/60 are ten seconds of flight.
    Ball& ball = MakeBall();
    BallInfo info(Vec3(0, 3, 0));
    info.velocity = {8, 0, 0};
    std::vector<float> landings;   // speeds down
    float before = 0;
    for (int i = 0; i < 600; ++i) {
        const BallInfo next = ball.UpdateBallInfoFree(info, 1.0f / 60);
        // A landing is the step in which grounded turns from false to true. The speed down is
        // taken from the state before it, as the step has already turned the velocity round.
        if (next.grounded && !info.grounded) {
            landings.push_back(-info.velocity.y);
            if (landings.size() == 1) {
                EXPECT_NEAR(next.velocity.x, 6, 1e-4);   // a quarter is lost
            } else if (next.velocity.y > 0) {
                // A landing that leaves no upward speed is the change to rolling and is not
                // compared. The first landing only sets the height of the bar for the second.
                EXPECT_LT(next.velocity.y, before);
            }
            before = next.velocity.y;
        }
        info = next;
        // 0.216 is the height at which the ball rests, and no step may put it lower, however fast
        // it falls.
        EXPECT_GE(info.Position().y, 0.216f - 1e-5f);
    }
    EXPECT_GE(landings.size(), 4u);
    EXPECT_TRUE(info.grounded);

    info.velocity = {10, 0, 0};
    EXPECT_NEAR(ball.UpdateBallInfoFree(info, 1.0f / 60).velocity.x, 9.87f, 1e-3);
}

TEST_F(BallTest, SpinShiftsTheBallTheMoreOfItsWayItHasFlown) {
    Ball& ball = MakeBall();
    BallInfo info(Vec3(0, 2, 0));
    // The ball has come 10 of its 20 metres, so the shift is measured half way. It shows in the
    // position alone: the sideways speed stays 0 and does not build up from step to step.
    info.totalLen = 20;
    info.magnusN = 0.5f;
    info.SetPosition({0, 2, 10});
    const BallInfo next = ball.UpdateBallInfoFree(info, 0.1f);
    EXPECT_NEAR(next.Position().x, 1, 1e-4);
    EXPECT_EQ(next.velocity.x, 0);
}

TEST_F(BallTest, AimsSoThatTheTargetIsReached) {
    MakeBall();
    const Vec3 start(0, 0.216f, 0), goal(0, 1, 20);
    BallPredictInfo shot;
    ASSERT_TRUE(BallPredict::PredictShootVelocity(start, goal, 20, 0, 2, shot));
    // 20 m at 20 m/s take 1 s. Rising by 0.784 m in that time against a gravity of 30 needs 0.784
    // + 15 = 15.784 upwards.
    EXPECT_NEAR(glm::distance(shot.velocity, Vec3(0, 15.784f, 20)), 0, 1e-3);
    EXPECT_NEAR(glm::distance(shot.endPosition, goal), 0, 1e-3);
    ASSERT_TRUE(BallPredict::PredictShootVelocity(start, goal, 20, 0, 0.5f, shot));   // comes down half way
    // Half a second is too short for the 20 m, so the ball is aimed to reach height 0 at that
    // moment, after 10 m: 7.068 * 0.5 - 15 * 0.25 = -0.216, the height it started from.
    EXPECT_NEAR(shot.velocity.y, 7.068f, 1e-3);
    ASSERT_TRUE(BallPredict::PredictShootVelocity(start, goal, 20, 1, 2, shot));
    EXPECT_NEAR(shot.velocity.x, -19.333f, 0.01f);
    // The target is 0.02 m away but nearly 2 m up. At 20 m/s over the ground the flight would last
    // 0.001 s and need almost 2000 m/s upwards, hence the bound on the total speed.
    const Vec3 hands(0.02f, 2.2f, 0);   // of a keeper who stands in front of the shooter
    ASSERT_TRUE(BallPredict::PredictShootVelocity(start, hands, 20, 0, 2, shot));
    EXPECT_LT(glm::length(shot.velocity), 25);
    EXPECT_NEAR(glm::distance(shot.endPosition, hands), 0, 1e-3);

    // No force, a negative force, no time, and a target straight above, with no direction over the
    // ground. The result still holds the last good shot at this point, so the zero velocity proves
    // that a refusal clears it.
    for (const auto& [end, force, time] : {std::tuple(goal, 0.0f, 2.0f), std::tuple(goal, -1.0f, 2.0f), std::tuple(goal, 20.0f, 0.0f),
                                           std::tuple(Vec3(0, 9, 0), 20.0f, 2.0f)}) {
        EXPECT_FALSE(BallPredict::PredictShootVelocity(start, end, force, 0, time, shot));
        EXPECT_EQ(shot.velocity, Vec3(0));
    }
}

// --- who holds it ---

TEST_F(BallTest, ChangesHandsWithAllWhoWait) {
    Ball& ball = MakeBall();
    PlayerLogic& mine = MakePlayer(TeamSide::Team1, {3, 0, 3});
    PlayerLogic& his = MakePlayer(TeamSide::Team2, {-3, 0, -3});
    Listen();
    mine.LockUntilReceiveBall();
    ball.SetPlayerOwner(&mine, true);
    ball.SetPlayerOwner(&mine, true);   // no change
    EXPECT_FALSE(mine.IsLocked());
    EXPECT_EQ(ball.Owner().Parent(), mine.BallProxyT());
    EXPECT_EQ(ball.MovementMode(), BallMovementMode::AttachedToPlayer);
    ball.SetPlayerOwner(&his, true);
    EXPECT_EQ(ball.GetLastPlayerOwner(), &mine);
    ball.SetPlayerOwner(nullptr, true);
    EXPECT_TRUE(ball.IsFree());
    EXPECT_FALSE(ball.Owner().Parent());
    // The repeated call for the same player adds no entry, or his id would stand here twice.
    EXPECT_EQ(owners, (std::vector<int>{mine.Owner().Id(), his.Owner().Id(), 0, 0}));   // letting go is told twice
}

TEST_F(BallTest, StaysOnThePitchWhenItsHolderGoes) {
    Ball& ball = MakeBall();
    // The ball hangs below its holder's BallProxyT, so hiding or destroying him would take it
    // along unless it is let go in time. The same ball goes through both rounds.
    for (const bool isHidden : {true, false}) {
        PlayerLogic& player = MakePlayer(TeamSide::Team1, {0, 0, 5});
        ball.SetPlayerOwner(&player, true);
        Frames();
        if (isHidden) player.Owner().SetActive(false);
        else Destroy(player.Owner());
        Frames(3);
        ASSERT_EQ(Ball::Instance(), &ball);
        EXPECT_TRUE(ball.IsFree() && ball.IsLoose() && ball.Owner().IsActive());
        // The holder stands at z = 5, so the ball is left about half a metre in front of him.
        EXPECT_NEAR(ball.Position().z, 5.5f, 0.1f);
        // There is room for two hits although one is expected, so that a second collider on the
        // ball would be counted.
        std::array<Collider*, 2> found{};
        EXPECT_EQ(Physics::OverlapSphere(ball.Position(), 0.1f, Layer::Ball, found), 1);
    }
}

TEST_F(BallTest, APassTakenOnItsWayIsAnInterception) {
    Ball& ball = MakeBall();
    PlayerLogic& passer = MakePlayer(TeamSide::Team2, {0, 0, 0});
    PlayerLogic& thief = MakePlayer(TeamSide::Team1, {0, 0, 9});
    ball.SetPlayerOwner(&passer, true);
    Do(passer, PlayerActionType::PassBall);
    ball.SetPlayerOwner(nullptr, true);
    // At 15 m/s the ball needs well under the second that follows to reach the opponent 9 m away.
    ball.PassWithVelocity(passer, {0, 0, 15}, false);
    Seconds(1);
    EXPECT_EQ(ball.GetBallPlayerOwner(), &thief);
    EXPECT_EQ(MatchStatistics::Instance().GetMatchActions(MatchActionTypes::PASS_INTERCEPTED).size(), 1u);
}

TEST_F(BallTest, KeepsItsSizeOnAScaledBone) {
    Ball& ball = MakeBall();
    PlayerLogic& player = MakePlayer(TeamSide::Team1, {0, 0, 5});
    player.Owner().SetLocalScale(Vec3(1.1f));   // a tall one
    player.BallProxyT()->SetLocalScale(Vec3(0.5f));
    ball.SetPlayerOwner(&player, true);
    Frames(2);
    // 1.2 / 0.5 = 2.4: the scale of the bone itself is undone, while the 1.1 of the whole player
    // is not. Once let go, the ball is back at 1.2 in the world.
    EXPECT_NEAR(ball.Owner().LocalScale().x, 2.4f, 1e-4);
    ball.SetPlayerOwner(nullptr, true);
    EXPECT_NEAR(ball.Owner().WorldScale().x, 1.2f, 1e-4);
}

TEST_F(BallTest, IsLaidOnTheGroundOrDroppedFromAHeight) {
    Ball& ball = MakeBall();
    ball.TelePort({1, 5, 2});
    EXPECT_EQ(ball.Position().y, 5);
    // TelePort keeps a height above the ground and lifts one below it to 0.216. SetPosition,
    // called with false further down, puts even a height of 5 on the ground.
    ball.TelePort({1, -5, 2});
    EXPECT_NEAR(ball.Position().y, 0.216f, 1e-5);
    ball.SetPosition({4, 5, 6}, false);
    EXPECT_NEAR(glm::distance(ball.Position(), Vec3(4, 0.216f, 6)), 0, 1e-5);
    EXPECT_EQ(ball.MovementMode(), BallMovementMode::Stopped);
}

TEST_F(BallTest, WithoutShadowsAMarkTellsWhereItWillFall) {
    Ball& ball = MakeBall();
    // A mark that was never made counts the same as one that is switched off.
    const auto isMarked = [] {
        const Object* mark = FindObject("BallMarker");
        return mark && mark->IsActive();
    };
    // Hard comes twice to show that the mark goes away again, and this also leaves the shared
    // quality setting on Hard.
    for (const ShadowQuality shadows : {ShadowQuality::Hard, ShadowQuality::Off, ShadowQuality::Hard}) {
        engine::Quality().shadows = shadows;
        ball.TelePort({1, 3, 2});
        Frames();
        EXPECT_EQ(isMarked(), shadows == ShadowQuality::Off);
    }
}

// --- what it meets ---

TEST_F(BallTest, LeavesSurfacesAlongTheirNormal) {
    struct Case {
        int layer;
        const char* info;
        float speedAfter;   // of 30
    };
    // Half the speed times the attenuation comes back: 30 * 0.1 * 0.5 = 1.5 and 30 * 0.8 * 0.5 =
    // 12. A post without surface data leaves 0.15.
    for (const auto& [layer, info, speedAfter] :
         {Case{Layer::GoalPostNum, "<PhysicsTriggerInfo triggerType='PostLeft' attenuation='0.1' postMaterial='Metal'/>", 1.5f},
          Case{Layer::GoalPostNum, "", 0.15f},
          Case{Layer::FieldBoundariesNum, "<PhysicsTriggerInfo triggerType='ExternalBoundary' attenuation='0.8'/>", 12.0f}}) {
        Object& wall = MakeWall(layer, info);
        PlayerLogic& shooter = MakePlayer(TeamSide::Team1, {0, 0, -5});
        Ball& ball = MakeBall({0, 1, 0});
        ball.ShootWithVelocity(shooter, {3, 5, 30}, false);
        float speed = 0;
        for (int i = 0; i < 60 && speed == 0; ++i) {
            Frames();
            // Taken in the first frame in which the ball flies back, before the ground or the air
            // can change it. If it never turns, the speed stays 0 and the check fails.
            if (ball.GetBallInfo().velocity.z < 0) speed = -ball.GetBallInfo().velocity.z;
        }
        EXPECT_NEAR(speed, speedAfter, 0.05f * speedAfter) << layer;
        // The shot came with 3 m/s sideways. That part is gone, as the ball leaves along the
        // normal and not at a mirrored angle.
        EXPECT_NEAR(ball.GetBallInfo().velocity.x, 0, 0.01f);
        Seconds(1);
        EXPECT_LT(ball.Position().z, 10);
        DestroyNow(wall);
        DestroyNow(ball.Owner());
        DestroyNow(shooter.Owner());
    }
}

TEST_F(BallTest, IsStoppedByPlayersUnlessItIsTooFast) {
    struct Case {
        const char* what;
        float speed;
        bool isPass;
        TeamSide receiver;
        PlayerActionType doing;
        bool taken;
    };
    using enum PlayerActionType;
    // The limit for a shot lies between 15 and 28 m/s. A team-mate takes a pass even at 28, a foe
    // does not.
    for (const auto& test :
         {Case{"a slow shot", 15, false, TeamSide::Team2, Idle, true}, Case{"a hard shot", 28, false, TeamSide::Team2, Idle, false},
          Case{"a hard pass to a friend", 28, true, TeamSide::Team1, Idle, true},
          Case{"a hard pass to a foe", 28, true, TeamSide::Team2, Idle, false}, Case{"stunned", 15, false, TeamSide::Team2, Stunned, false},
          Case{"fallen", 15, false, TeamSide::Team2, FallDown, false}}) {
        PlayerLogic& kicker = MakePlayer(TeamSide::Team1, {0, 0, 0});
        PlayerLogic& other = MakePlayer(test.receiver, {0, 0, 6});
        if (test.doing != Idle) Do(other, test.doing);
        // Turned round to face the kicker.
        other.Owner().SetEuler({0, 180, 0});
        Ball& ball = MakeBall({0, 0.216f, 0.6f});
        if (test.isPass) ball.PassWithVelocity(kicker, {0, 3, test.speed}, false);
        else ball.ShootWithVelocity(kicker, {0, 3, test.speed}, false);
        bool bouncedOff = false;
        for (int i = 0; i < 36 && ball.GetBallPlayerOwner() != &other; ++i) {
            Frames();
            bouncedOff |= ball.GetBallInfo().velocity.z < -1;
        }
        EXPECT_EQ(ball.GetBallPlayerOwner() == &other && !bouncedOff, test.taken) << test.what;
        // There are three outcomes: taken, bounced off, or passed by. A slow ball at a stunned or
        // fallen player is neither taken nor thrown back.
        EXPECT_EQ(bouncedOff, test.speed > 20 && !test.taken) << test.what;
        // Emptied before the players are destroyed, so that the lists carry nobody from this case
        // into the next.
        teams->team1->players.clear();
        teams->team2->players.clear();
        for (Object* object : {&ball.Owner(), &kicker.Owner(), &other.Owner()}) DestroyNow(*object);
    }
}

TEST_F(BallTest, LeavesTheBarAfterOneBounce) {
    Make(R"(<Object name="Bar" layer="GoalPost" position="0 3.13 -30" rotation="0 0 90"><CapsuleCollider radius="0.28" height="8.72"/>
        <PhysicsTriggerInfo triggerType="PostUpper" attenuation="0.8" postMaterial="Metal"/></Object>)");
    Ball& ball = MakeBall();
    ball.TelePort({0.5f, 3.3f, -28});
    ball.ShootWithVelocity(MakePlayer(TeamSide::Team1, {0, 0, 0}), {0, 0.5f, -24}, false);
    Frames(30);
    EXPECT_GT(ball.Position().z, -27);
    // One bounce at attenuation 0.8 leaves roughly 24 * 0.8 * 0.5 = 9.6. A second loss of that
    // kind would leave under 4, below this bound.
    EXPECT_GT(ball.GetBallInfo().velocity.z, 5);
}

// Two who reach a loose ball in the same step, in both orders of their making.
TEST_F(BallTest, ALooseBallIsWonByTheNearestAndADeadHeatByChance) {
    Random::Seed(1);
    // The player made first is the older one. Both arguments are places on the x axis, so the
    // distance to the ball is their absolute value.
    const auto wonByTheOlder = [&](float older, float younger) {
        PlayerLogic& first = MakePlayer(TeamSide::Team1, {older, 0, 0});
        PlayerLogic& second = MakePlayer(TeamSide::Team2, {younger, 0, 0});
        Ball& ball = MakeBall();
        ball.TelePort({0, 0, 0});
        Frames();
        const PlayerLogic* winner = ball.GetBallPlayerOwner();
        EXPECT_TRUE(winner == &first || winner == &second);
        const bool won = winner == &first;
        for (Object* object : {&ball.Owner(), &first.Owner(), &second.Owner()}) DestroyNow(*object);
        return won;
    };
    EXPECT_TRUE(wonByTheOlder(0.6f, -0.61f));
    EXPECT_FALSE(wonByTheOlder(0.61f, -0.6f));
    int won = 0;
    // The two swap sides every round, so a preference for one side cannot pass for chance. Of 200
    // even draws 100 are expected with a deviation of about 7, which makes 30 a wide margin, and
    // the seed makes the run repeatable.
    for (int i = 0; i < 200; ++i) won += wonByTheOlder(i % 2 ? 0.6f : -0.6f, i % 2 ? -0.6f : 0.6f);
    EXPECT_NEAR(won, 100, 30);
}

TEST_F(BallTest, WhoCannotPlayItHidesNobodyElse) {
    enum Bystander { Stunned, Fallen, Shooter };
    // The bystander at 0.3 m is nearer than the taker at 0.55 m but may not play the ball. Both
    // orders of making are tried, as a search that stops at the first player found could pass in
    // one of them by luck.
    for (const auto bystander : {Stunned, Fallen, Shooter})
        for (const bool isOlder : {true, false}) {
            const auto makeTaker = [&] { return &MakePlayer(TeamSide::Team2, {0.55f, 0, 0}); };
            PlayerLogic* taker = isOlder ? nullptr : makeTaker();
            PlayerLogic& other = MakePlayer(TeamSide::Team1, {-0.3f, 0, 0});
            if (!taker) taker = makeTaker();
            Ball& ball = MakeBall();
            ball.TelePort({0, 0, 0});
            // A shot this slow hardly moves the ball; it serves to make the bystander the one who
            // shot last.
            if (bystander == Shooter) ball.ShootWithVelocity(other, {0, 0, 0.1f}, false);
            else Do(other, bystander == Stunned ? PlayerActionType::Stunned : PlayerActionType::FallDown);
            Frames(3);
            EXPECT_EQ(ball.GetBallPlayerOwner(), taker) << bystander << (isOlder ? " is older" : " is younger");
            for (Object* object : {&ball.Owner(), &other.Owner(), &taker->Owner()}) DestroyNow(*object);
        }
}

TEST_F(BallTest, WhoeverShotMayHaveItAgainOnceItRollsOut) {
    PlayerLogic& shooter = MakePlayer(TeamSide::Team1, {0, 0, 0});
    Ball& ball = MakeBall({0, 0.216f, -0.6f});
    ball.ShootToGoal(shooter, {0, 0, -12}, {0, 0, -30}, 0, 0, true);
    for (int i = 0; i < 300 && !shooter.HasBall(); ++i) {
        // He is put on the ball in every frame, so distance never keeps him from it. As long as it
        // is loose it must be faster than 4, which means he gets it when it has slowed to about
        // that.
        shooter.SetPosition(ball.Position());
        Frames();
        if (ball.IsLoose()) {
            EXPECT_GT(ball.GetSpeed(), 4);
        }
    }
    EXPECT_TRUE(shooter.HasBall());
}

TEST_F(BallTest, AShotIsBlockedFromTheFrontNotFromBehind) {
    for (const float foeAt : {-0.6f, 0.6f}) {
        PlayerLogic& shooter = MakePlayer(TeamSide::Team1, {0.3f, 0, -0.3f});
        PlayerLogic& foe = MakePlayer(TeamSide::Team2, {0, 0, foeAt});
        Ball& ball = MakeBall();
        ball.ShootWithVelocity(shooter, {0, 3, 28}, false);
        Frames(10);
        // Ten frames at 28 m/s are about 4.7 m, so an unhindered ball is past 4. The foe at -0.6
        // is behind it and must not stop it.
        EXPECT_EQ(ball.Position().z > 4, foeAt < 0);
        for (Object* object : {&ball.Owner(), &shooter.Owner(), &foe.Owner()}) DestroyNow(*object);
    }
}

TEST_F(BallTest, GuidedPassesArriveWhereverTheReceiverRuns) {
    Ball& ball = MakeBall();
    PlayerLogic& from = MakePlayer(TeamSide::Team1, {0, 0, 0});
    PlayerLogic& to = MakePlayer(TeamSide::Team1, {0, 0, 12});
    ball.SetPlayerOwner(&from, true);
    ball.MagneticPass(from, to, 8, 2);
    float highest = 0;
    // At the requested 8 m/s the 12 m would take all 90 frames; at 10 they take about 72. The
    // receiver meanwhile runs sideways at 3 m/s, so the ball has to follow him.
    for (int i = 0; i < 90 && ball.GetBallPlayerOwner() != &to; ++i) {
        to.Owner().SetPosition(to.Position() + Vec3(0.05f, 0, 0));
        Frames();
        highest = std::max(highest, ball.GetBallInfo().Position().y);
    }
    EXPECT_EQ(ball.GetBallPlayerOwner(), &to);   // 12 m at 10 m/s, the least speed
    EXPECT_NEAR(highest, 2, 0.1f);

    ball.MagneticPass(to, from, 10, 0);
    Frames(3);
    // The receiver vanishes while the pass is on its way. The guidance must end and leave the ball
    // free.
    DestroyNow(from.Owner());
    Frames(3);
    EXPECT_TRUE(ball.IsFree());
}

TEST_F(BallTest, AGoalCountsOnceForTheLastWhoHeldIt) {
    Make(
        R"(<Object name="Inside" layer="GoalInside" position="0 1.25 -31"><BoxCollider size="7 2.5 0.6" isTrigger="true"/><PhysicsTriggerInfo triggerType="InsideGoal"/></Object>)");
    struct Goals : Tracked {
        std::vector<std::pair<TeamSide, PlayerLogic*>> seen;
        void On(Tracked*, const GameEvent& event) {
            const auto& goal = static_cast<const EvnGoal&>(event);
            seen.emplace_back(goal.teamSide, goal.playerGoalOwner.Get());
        }
    } goals;
    GameEventDispatcher::Instance()->AddListener(EvnGoal::NAME, {&goals, &Goals::On});
    PlayerLogic& striker = MakePlayer(TeamSide::Team1, {0, 0, -20});
    Ball& ball = MakeBall({0, 0.216f, -21});
    ball.SetPlayerOwner(&striker, true);
    ball.ShootToGoal(striker, {0, 4, -25}, {0, 1, -30}, 0, 0, true);
    EXPECT_TRUE(ball.IsShootingToGoal());
    // Long enough for the ball to spend many frames inside the trigger, which must still give a
    // single goal.
    Seconds(1);
    ASSERT_EQ(goals.seen.size(), 1u);
    EXPECT_EQ(goals.seen[0], std::pair(TeamSide::Team1, &striker));
}

}   // namespace korvanta
