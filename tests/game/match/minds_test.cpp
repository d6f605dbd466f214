/*
 * Checks what players decide, by giving them small behaviour trees written as text and looking at
 * the outcome. Somebody puts a player with a card, mover and animator on the pitch; Does runs the
 * named tasks for one frame and tells whether the tree got through to its end. After that a test
 * may read the weights on the tree's board, the action he has begun, or where he and the ball are
 * some seconds later. The last test runs the shipped goalkeeper graph instead of a tree from text.
 */
#include "engine/graph/graph_owner.h"
#include "engine/motion/animator.h"
#include "engine/scene/template.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/hud/scoreboard.h"
#include "game/match/players/player_mover.h"
#include "tests/game/match/match_test.h"

namespace korvanta {
namespace {

// Players who decide when they are told to, by a tree of the test's own.
class MindsTest : public MatchTest {
protected:
    MindsTest() {
        Clone(*Resources::Load<Template>("Match/Formations"));
        ball = MakeBall();
        teams->SetEnabled(false);   // nobody else tells them to think
    }

    // MakePlayer has set him up without a card, so SetPlayerData runs a second time. InitMatch
    // comes last, when card, mover and animator are all there.
    PlayerLogic& Somebody(TeamSide side, Vec3 at, bool keepsGoal = false) {
        PlayerLogic& player = MakePlayer(side, at, keepsGoal);
        player.Owner().GetOrAdd<PlayerMover>();
        player.Owner().GetOrAdd<Animator>();
        player.SetPlayerData(Card(0.5f, 20, PlayerPerks::None, keepsGoal ? PlayerType::Gk : PlayerType::Fwd), *teams->GetTeam(side),
                             keepsGoal);
        player.InitMatch();
        return player;
    }

    // Whether all the tasks succeed, in one pass.
    bool Does(PlayerLogic& player, const std::string& tasks) {
        auto& tree = player.Owner().GetOrAdd<BehaviourTreeOwner>();
        tree.Board().SetRef("team", player.GetTeam());
        tree.Board().SetRef("currentPlayer", &player);
        // The tree owner is kept from call to call, so the flag is cleared first: an old success
        // would pass for a new one.
        tree.Board().Set("succeeded", false);
        // SetVariable stands last and is reached only if the tasks before it succeed. A failing
        // task, or one still busy after the single frame, leaves the flag at false.
        tree.SetGraph(GraphAsset::Parse("<Tree><Variable name='succeeded'/><Variable name='basicActionTime' type='float'/>" + tasks +
                                            "<SetVariable name='succeeded' value='1'/></Tree>",
                                        "Test"));
        tree.StartGraph();
        Frames();
        return tree.Board().GetBool("succeeded");
    }
    float Weight(PlayerLogic& player, const char* name) { return player.Owner().Get<BehaviourTreeOwner>()->Board().GetFloat(name); }

    Ref<Ball> ball;
};

constexpr auto kOne = TeamSide::Team1, kTwo = TeamSide::Team2;

}   // namespace

TEST_F(MindsTest, QuestionsAboutPlaces) {
    PlayerLogic &me = Somebody(kOne, {0, 0, 0}), &mate = Somebody(kOne, {0, 0, -15}), &opponent = Somebody(kTwo, {9, 0, -15});
    PlayerLogic& keeper = Somebody(kTwo, {0, 0, -29}, true);
    // A row names only what matters to its question; the rest keeps the defaults. Without a holder
    // the ball lies free at ballPlace.
    struct Case {
        const char* question;
        Vec3 me{0}, ballPlace{0}, opponentAt{9, 0, -15};
        float keeperX = 0;
        PlayerLogic* holder = nullptr;
        bool answer = true;
    };
    // The rows sit close to the limits. Nearness to the ball is judged along the pitch: 9.9 m
    // aside and 4.9 m along counts, 5 m straight along does not. The reach for stealing ends
    // between 1.9 and 2.1 m, and the opponents' goal is close from about z -6 on. Seen from z -20,
    // a keeper 4 m off the middle has left his goal, one 3.9 m off has not.
    const Case cases[] = {
        {.question = "AmICloseToBallOwner", .ballPlace = {9.9f, 0, 4.9f}, .answer = true},
        {.question = "AmICloseToBallOwner", .ballPlace = {0, 0, 5}, .answer = false},
        {.question = "AmICloseToBallOwner", .holder = &me, .answer = false},
        {.question = "AmIInMinDistanceForStealing", .ballPlace = {0, 0, 1.9f}, .answer = true},
        {.question = "SelectTryToSteal", .ballPlace = {0, 0, 2.1f}, .answer = false},
        {.question = "PlayerHasTheBall", .holder = &mate, .answer = false},
        {.question = "TeamHasBall", .holder = &mate, .answer = true},
        {.question = "TeamHasBall", .holder = &opponent, .answer = false},
        {.question = "AmIInAttackField", .me = {0, 0, -5}, .answer = true},
        {.question = "AmIInAttackField", .me = {0, 0, 5}, .answer = false},
        {.question = "AmIInAttackField", .me = {0, 0, -20}, .answer = false},   // nobody is ahead of him
        {.question = "AmIInsideMyArea", .me = {9, 0, 13}, .answer = true},
        {.question = "AmIInsideMyArea", .me = {0, 0, 11}, .answer = false},
        {.question = "IsCloseToOppGoal", .me = {9, 0, -6.1f}, .answer = true},
        {.question = "IsCloseToOppGoal", .me = {0, 0, -5.9f}, .answer = false},
        {.question = "HasAngleToOppGoal", .me = {0, 0, -8}, .answer = true},
        {.question = "HasAngleToOppGoal", .me = {8, 0, -29}, .answer = false},
        {.question = "GoalKeeperIsOnGoal", .me = {0, 0, 0}, .keeperX = 9, .answer = true},   // from afar
        {.question = "GoalKeeperIsOnGoal", .me = {0, 0, -20}, .keeperX = 4, .answer = false},
        {.question = "GoalKeeperIsOnGoal", .me = {0, 0, -20}, .keeperX = 3.9f, .answer = true},
        {.question = "HasFreeViewToOppGoal",
         .me = {9, 0, 0},
         .ballPlace = {5, 0, 0},
         .opponentAt = {2.5f, 0, -15},
         .answer = true},   // when he has not
        {.question = "HasFreeViewToOppGoal", .me = {9, 0, 0}, .ballPlace = {5, 0, 0}, .keeperX = 9, .answer = false},
    };
    for (const Case& row : cases) {
        me.SetPosition(row.me);
        mate.SetPosition({0, 0, -15});
        opponent.SetPosition(row.opponentAt);
        keeper.SetPosition({row.keeperX, 0, -29});
        // A holder from the row before has to let go first, or the ball would not lie free for
        // this one.
        ball->SetPlayerOwner(nullptr, true);
        ball->TelePort(row.ballPlace + Vec3(0, 0.216f, 0));
        if (row.holder) ball->SetPlayerOwner(row.holder, true);
        EXPECT_EQ(Does(me, std::string("<") + row.question + "/>"), row.answer) << row.question << " at " << row.me.z;
    }
}

TEST_F(MindsTest, ADrawIsAVictoryForWhoDefends) {
    PlayerLogic &one = Somebody(kOne, {0, 0, 5}), &two = Somebody(kTwo, {0, 0, -5});
    auto& board = *Make("<Object><Scoreboard/></Object>").Get<Scoreboard>();
    // At 1:1 both sides hold that they are winning; at the other two scores just one does.
    for (const auto& [goals1, goals2] : {std::pair(1, 1), {2, 1}, {0, 1}}) {
        board.SetScore(goals1, goals2);
        EXPECT_EQ(Does(one, "<WinningMatch/>"), goals1 >= goals2);
        EXPECT_EQ(Does(two, "<WinningMatch/>"), goals2 >= goals1);
    }
}

TEST_F(MindsTest, OneOfASideGoesAfterTheHolder) {
    PlayerLogic &near = Somebody(kOne, {0, 0, 4}), &far = Somebody(kOne, {5, 0, 12}), &holder = Somebody(kTwo, {0, 0, -3});
    EXPECT_FALSE(Does(near, "<ShouldApplyPressing/>")) << "nobody has it";
    ball->SetPlayerOwner(&holder, true);
    // The metrics come first in the same pass: near is 7 m from the holder and becomes his side's
    // chaser.
    EXPECT_TRUE(Does(near, "<PSM_CalculateMetrics/><ShouldApplyPressing/>"));
    EXPECT_EQ(near.GetTeam()->GetChaserToOpponent(), &near);
    // far is asked after near has taken the part, and under the normal strategy one chaser is
    // enough.
    EXPECT_FALSE(Does(far, "<PSM_CalculateMetrics/><ShouldApplyPressing/>"));
    near.GetTeam()->SetStrategy(TeamStrategy::Pressing);
    EXPECT_TRUE(Does(far, "<ShouldApplyPressing/>"));
    // Back to normal, so that the next yes cannot come from the strategy.
    near.GetTeam()->SetStrategy(TeamStrategy::Normal);
    near.HidePlayer();
    far.SetPosition({0, 0, 6});
    EXPECT_TRUE(Does(far, "<PSM_CalculateMetrics/><ShouldApplyPressing/>")) << "whoever went after him has left the pitch";
    near.ShowPlayer();

    PlayerLogic& keeper = Somebody(kTwo, {0, 0, -25}, true);
    // He is only 5 m from the holder, so distance is not what holds him back.
    near.SetPosition({0, 0, -20});
    ball->SetPlayerOwner(&keeper, true);
    EXPECT_FALSE(Does(near, "<ShouldApplyPressing/>")) << "a keeper in his area is left alone";
}

TEST_F(MindsTest, TheNearerTheGoalTheMoreHeFeelsLikeShooting) {
    PlayerLogic& me = Somebody(kTwo, {0, 0, 0});
    struct Case {
        TeamStrategy strategy;
        float z;
        int level;
        bool isBlocked;
        float kick, passToKick, pass, run;
    };
    constexpr auto kNormal = TeamStrategy::Normal, kKick = TeamStrategy::KickToGoal;
    // He plays for Team2 and shoots at z 30, so a higher z is nearer. At z 18 a player of level 4
    // loses the 0.1 of passToKick that level 20 gets; at z 0 a blocked way halves the run from 0.5
    // to 0.25.
    const Case cases[] = {{kNormal, 27, 20, false, 1, 0, 0, 0},          {kNormal, 18, 20, false, 1, 0.1f, 0.05f, 0.1f},
                          {kNormal, 18, 4, false, 1, 0, 0.05f, 0.1f},    {kNormal, 6, 20, false, 0.6f, 0.6f, 0.05f, 0.4f},
                          {kNormal, 0, 20, false, 0, 0, 0.05f, 0.5f},    {kNormal, 0, 20, true, 0, 0, 0.05f, 0.25f},
                          {kKick, 20, 20, false, 1, 0.1f, 0.05f, 0.05f}, {kKick, 6, 20, true, 0.36f, 0.24f, 0.05f, 0.25f},
                          {kKick, -6, 20, true, 0, 0, 0.05f, 1}};
    PlayerLogic& opponent = Somebody(kOne, {9, 0, 0});
    for (const Case& row : cases) {
        me.SetPosition({0, 0, row.z});
        opponent.SetPosition({row.isBlocked ? 0.0f : 9.0f, 0, row.z + 4});
        me.GetPlayerData()->absLevel = row.level;
        me.GetTeam()->SetStrategy(row.strategy);
        // Stops the test on failure, since the weights read next would not be those of this row.
        ASSERT_TRUE(Does(me, "<PSM_SetAttackChances/>"));
        EXPECT_NEAR(Weight(me, "probToKickToGoal"), row.kick, 1e-5) << row.z;
        EXPECT_NEAR(Weight(me, "probToPassToKick"), row.passToKick, 1e-5) << row.z;
        EXPECT_NEAR(Weight(me, "probToPass"), row.pass, 1e-5) << row.z;
        EXPECT_NEAR(Weight(me, "probToRunToGoal"), row.run, 1e-5) << row.z;
    }
    // A mate 8 m ahead and 5 m aside lifts the pass to 0.5, where z 0 gave 0.05 before. The
    // opponent of the last row stands at z -2, behind him by now.
    Somebody(kTwo, {5, 0, 8});
    me.SetPosition({0, 0, 0});
    Seconds(3.1);
    EXPECT_TRUE(Does(me, "<PSM_SetAttackChances/>"));
    EXPECT_NEAR(Weight(me, "probToPass"), 0.5f, 1e-5) << "somebody is ahead";
}

TEST_F(MindsTest, WaitsKeepHimFromChangingHisMind) {
    PlayerLogic& me = Somebody(kOne, {0, 0, 10});
    EXPECT_TRUE(Does(me, "<PSM_UpdateBlackBoard/><PSM_RunToBall/>")) << "nothing to wait for at first";
    EXPECT_TRUE(me.Does(PlayerActionType::RunToDir));
    EXPECT_FALSE(me.IABehaviour().IsTimeToMoveDecision());
    // Exactly one second is still too early, 1.01 is enough.
    EXPECT_FALSE(Does(me, "<SetVariable name='basicActionTime' value='1'/><PSM_RunToBall/>"));
    EXPECT_TRUE(Does(me, "<SetVariable name='basicActionTime' value='1.01'/><PSM_RunToBall/>"));
    EXPECT_EQ(Weight(me, "basicActionTime"), 0);
    EXPECT_FALSE(Does(me, "<PSM_RestForAWhile/>"));
    me.LockUntilReceiveBall();
    // 9 is far beyond the limit, so it is the lock and not the waiting time that refuses.
    for (const char* task : {"<PSM_RunToBall/>", "<PSM_ShortSprintForward/>", "<PSM_MoveAlong/>", "<PSM_Exhausted/>"})
        EXPECT_FALSE(Does(me, std::string("<SetVariable name='basicActionTime' value='9'/>") + task)) << task << ": a pass is on its way";
}

TEST_F(MindsTest, TheSideKeepsItsShapeAroundTheBall) {
    PlayerLogic &first = Somebody(kOne, {0, 0, 0}), &second = Somebody(kOne, {0, 0, 0});
    first.SetPlayerIndex(0);
    second.SetPlayerIndex(1);
    // One pass gives the order to walk, and 8 s leave time to get there.
    const auto settle = [&](const char* task, Vec3 ballPlace) {
        ball->TelePort(ballPlace);
        for (PlayerLogic* player : {&first, &second}) EXPECT_TRUE(Does(*player, task));
        Seconds(8);
    };
    settle("<PSM_KeepDistanceInFormation/>", {0, 0.216f, -10});
    EXPECT_LT(glm::distance(first.Position(), {4.5f, 0, 5.9f}), 2) << "his place lies to his left, behind the ball";
    EXPECT_LT(glm::distance(second.Position(), {-4.5f, 0, 5.9f}), 2);
    settle("<PSM_MoveAlong/>", {0, 0.216f, 0});
    EXPECT_GT(first.Position().x, 2);
    EXPECT_LT(second.Position().x, -2);
    // Ahead means towards -z for Team1: 14.4 - 7.5 = 6.9.
    EXPECT_NEAR(first.Position().z, 14.4f - 7.5f, 3) << "ahead of his place when his side has the ball";
}

TEST_F(MindsTest, ShotsGoPastAKeeperWhoStandsAside) {
    PlayerLogic &me = Somebody(kOne, {0, 0, -20}), &keeper = Somebody(kTwo, {2, 0, -28}, true);
    EXPECT_FALSE(Does(me, "<PSM_KickToGoal/>")) << "he has no ball";
    for (const float aside : {2.0f, -2.0f}) {
        keeper.SetPosition({aside, 0, -28});
        me.CancelAllActions(true);
        ball->SetPlayerOwner(&me, true);
        EXPECT_TRUE(Does(me, "<PSM_KickToGoal/>"));
        Post(EvnKickNow::notifier);
        // With the keeper at x 2 the ball must fly towards -x, and the other way round, so the
        // product of the two is negative.
        EXPECT_LT(ball->GetBallInfo().velocity.x * aside, 0);
        ball->SetPlayerOwner(nullptr, true);
    }
}

TEST_F(MindsTest, PassesGoToWhoAsksAndSeldomTwiceToTheSame) {
    PlayerLogic &me = Somebody(kOne, {0, 0, 0}), &ahead = Somebody(kOne, {3, 0, -8}), &behind = Somebody(kOne, {-3, 0, 8});
    ball->TelePort({9, 0.216f, 20});
    // Plays the pass once more and tells which mate is locked, the sign that it is meant for him;
    // null means nobody within 60 frames. It restarts the tree that Does has left on the passer,
    // so Does must have run with the pass task before.
    const auto receiver = [&] {
        me.CancelAllActions(true);
        // A lock left from the last pass would be taken for a new one.
        for (PlayerLogic* mate : {&ahead, &behind}) mate->ClearPassLock(), mate->CancelAllActions(true);
        ball->SetPlayerOwner(&me, true);
        auto& tree = *me.Owner().Get<BehaviourTreeOwner>();   // the same task again, which remembers
        tree.StartGraph();
        for (int i = 0; i < 60 && !ahead.IsLocked() && !behind.IsLocked(); ++i) Frames();
        return ahead.IsLocked() ? &ahead : behind.IsLocked() ? &behind : nullptr;
    };
    EXPECT_FALSE(Does(me, "<PSM_PassTheBall/>")) << "he has no ball";
    EXPECT_EQ(receiver(), &ahead);
    EXPECT_EQ(receiver(), &behind);
    // behind got the last pass, yet asking for the ball brings him the next one too.
    me.AskForBall(&behind);
    EXPECT_EQ(receiver(), &behind);
}

TEST_F(MindsTest, TheKeeperStaysBetweenBallAndGoal) {
    PlayerLogic& keeper = Somebody(kOne, {0, 0, 25}, true);
    Somebody(kTwo, {0, 0, -20});
    const auto walk = [&](Vec3 ballPlace) {
        ball->TelePort(ballPlace);
        EXPECT_TRUE(Does(keeper, "<GKWalkFollowBall/>"));
        Seconds(3);
        return keeper.Position();
    };
    EXPECT_LT(glm::distance(walk({0, 0.216f, 10}), {0, 0, 28}), 0.1f);
    EXPECT_GT(walk({9, 0.216f, 15}).x, 2);
    const Vec3 before = keeper.Position();
    EXPECT_EQ(walk({9, 0.216f, 28}), before) << "too far aside";

    // With the ball 1 m in front of him the task succeeds without a run; at 2.9 m the other task
    // starts a tackle.
    ball->TelePort({before.x, 0.216f, before.z - 1});
    EXPECT_TRUE(Does(keeper, "<GKRunToBall/>"));
    EXPECT_TRUE(keeper.Does(PlayerActionType::Idle)) << "it lies at his hands";
    ball->TelePort({before.x, 0.216f, before.z - 2.9f});
    EXPECT_TRUE(Does(keeper, "<GKTackleOpponent/>"));
    EXPECT_TRUE(keeper.Does(PlayerActionType::Tackle));
}

TEST_F(MindsTest, TheKeeperIsWhereALobComesDown) {
    PlayerLogic &keeper = Toy(kOne, {0, 0, 28}, true), &passer = Somebody(kTwo, {0, 0, -25});
    // Toy has taken the prefab's own tree away, so a new owner is added for the shipped graph. It
    // gets the same two references that Does sets.
    auto& tree = keeper.Owner().Add<BehaviourTreeOwner>();
    tree.SetGraph(Resources::Load<GraphAsset>("Graphs/GoalKeeper"));
    tree.Board().SetRef("team", keeper.GetTeam());
    tree.Board().SetRef("currentPlayer", &keeper);
    keeper.InitMatch();
    const auto comesTo = [&](Vec3 from, Vec3 to) {
        keeper.CancelAllActions(true);
        keeper.ResetAnimator();
        keeper.SetPosition({0, 0, 28});
        ball->SetPlayerOwner(nullptr, true);
        ball->TelePort(from + Vec3(0, 0.216f, 0));
        const Vec3 way = to - from;
        // Upward and forward speed are equal, so the ball leaves at 45 degrees. A way of 7 m is
        // raised to 10 m/s and one of 34 m cut to 20.
        const float speed = Clamp(glm::length(way), 10.0f, 20.0f);
        ball->PassWithVelocity(passer, Normalized(way) * speed + Vec3(0, speed, 0), false);
        // Ends after 3 s, when the keeper has the ball, or once it is half a metre past a goal
        // line.
        for (int i = 0; i < 180 && !keeper.HasBall() && std::abs(ball->Position().z) < 30.5f; ++i) {
            // The team manager is switched off, so the test makes him think, every seventh frame.
            if (i % 7 == 0) keeper.Think();
            Frames();
        }
        return ball->Position();
    };
    for (const float from : {0.0f, 5.0f, 10.0f, 15.0f})
        for (const float aside : {-2.5f, 0.0f, 2.5f})
            for (const float to : {22.0f, 28.0f, 34.0f}) {
                const Vec3 end = comesTo({-2 * aside, 0, from}, {aside, 0, to});
                // The three together mean a goal: past the line, between the posts and under the
                // bar.
                EXPECT_FALSE(end.z > 30 && std::abs(end.x) < 3.6f && end.y < 2.8f) << "from " << from << " to " << aside << " " << to;
            }
}

}   // namespace korvanta
