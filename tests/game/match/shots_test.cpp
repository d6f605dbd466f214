#include "engine/base/clock.h"
#include "engine/motion/animator.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/players/actions/keeper_actions.h"
#include "game/match/players/actions/run_action.h"
#include "game/match/players/player_mover.h"
#include "game/match/players/special_actions_master_list.h"
#include "tests/game/match/match_test.h"

using namespace korvanta;

namespace {

// Players with cards, legs and the movements of the shipped toys' controller.
class ActingTest : public MatchTest {
protected:
    PlayerLogic& Somebody(TeamSide side, Vec3 at, float skill, bool keepsGoal = false) {
        PlayerLogic& player = MakePlayer(side, at, keepsGoal);
        player.Owner().GetOrAdd<PlayerMover>();
        player.Owner().GetOrAdd<Animator>();
        player.SetPlayerData(Card(skill, 20), *teams->GetTeam(side), keepsGoal);
        return player;
    }
};

struct Goals final : Component {
    void On(const EvnGoal& goal) { sides.push_back(goal.teamSide); }
    std::vector<TeamSide> sides;
};

}   // namespace

TEST_F(ActingTest, APassReachesItsReceiver) {
    PlayerLogic &from = Somebody(TeamSide::Team1, {0, 0, 0}, 0.5f), &to = Somebody(TeamSide::Team1, {3, 0, -10}, 0.5f);
    Ball& ball = MakeBall();
    for (const PassType type : {PassType::Ground, PassType::Air}) {
        from.SetPosition({0, 0, 0});
        to.CancelAllActions(true);
        to.SetPosition({3, 0, -10});
        ball.SetPlayerOwner(&from, true);
        Frames();
        from.StartAction_PassBall(&to, type, true);
        for (int i = 0; i < 90 && !to.HasBall(); ++i) Frames();
        EXPECT_TRUE(to.HasBall()) << static_cast<int>(type);
        Seconds(1);
    }
}

TEST_F(ActingTest, AShotWithoutAKeeperIsAGoal) {
    auto& goals = Object::Create("Ear").Add<Goals>();
    Listen<&Goals::On>(goals);
    PlayerLogic& shooter = Somebody(TeamSide::Team1, {0, 0, -20}, 1);
    MakeBall().SetPlayerOwner(&shooter, true);
    Frames();
    shooter.StartAction_KickToGoal({.targetPos = {0, 1, -30}, .forceNorm = 0.3f});
    Seconds(0.2f);
    EXPECT_TRUE(shooter.HasBall()) << "the foot has not met it yet";
    Post(EvnKickNow::notifier);
    EXPECT_FALSE(shooter.HasBall());
    Seconds(2);
    EXPECT_TRUE(shooter.IsActionFinished());
    EXPECT_TRUE(Ball::Instance()->Position().z < -29) << Ball::Instance()->Position().z;
}

TEST_F(ActingTest, ASuperKickBeatsAKeeperWhoStopsAllOthers) {
    SpecialActionsMasterList::Instance().ReadMasterList(nullptr, true, {});
    PlayerLogic &shooter = Somebody(TeamSide::Team1, {0, 0, -16}, 0), &keeper = Somebody(TeamSide::Team2, {0, 0, -28}, 0.8f, true);
    Ball& ball = MakeBall();
    const auto goalsOf = [&](auto&& kick) {
        int goals = 0;
        for (int i = 0; i < 20; ++i) {
            for (PlayerLogic* player : {&shooter, &keeper}) player->CancelAllActions(true);
            shooter.SetPosition({0, 0, -16}), keeper.SetPosition({0, 0, -28});
            ball.SetPlayerOwner(&shooter, true);
            Frames();
            kick();
            const auto* save = dynamic_cast<const KeeperSave*>(keeper.GetCurrentAction());
            EXPECT_TRUE(save) << "the ball has been struck";
            goals += save && save->GetCatchType() == CatchRes::Goal;
        }
        return goals;
    };
    EXPECT_EQ(goalsOf([&] {
                  shooter.StartAction_KickToGoal({.targetPos = {0, 1, -30}, .forceNorm = 0.35f});
                  Post(EvnKickNow::notifier);
              }),
              0);
    EXPECT_GT(goalsOf([&] {
                  shooter.StartAction_SpecialAction_KickToGoal(*SpecialActionsMasterList::Find(SpecialActionType::KillerShoot), {0, 1, -30},
                                                               0.35f, true);
                  Seconds(1.75f);
              }),
              0);
}

TEST_F(ActingTest, AGoalPassesBesideTheKeeperNotThroughHim) {
    PlayerLogic &shooter = Somebody(TeamSide::Team1, {2, 0, -16}, 1), &keeper = Somebody(TeamSide::Team2, {0, 0, -28}, 0, true);
    Ball& ball = MakeBall();
    for (const float spin : {0.0f, 0.4f})
        for (const Vec3 at : {Vec3(-0.5f, 0, -28), Vec3(0, 0, -28), Vec3(0.3f, 0, -26), Vec3(1.2f, 0, -24)}) {
            for (PlayerLogic* player : {&shooter, &keeper}) player->CancelAllActions(true);
            shooter.SetPosition({2, 0, -16}), keeper.SetPosition(at);
            ball.SetPlayerOwner(&shooter, true);
            Frames();
            shooter.StartAction_KickToGoal({.targetPos = {0, 1, -30}, .forceNorm = 0.2f, .magnusSpeedNorm = spin});
            Post(EvnKickNow::notifier);
            BallInfo flies = ball.GetBallInfo();
            const auto passes = [&](float z) {
                while (flies.Position().z > z) flies = ball.UpdateBallInfoFree(flies, Clock::kStep);
                return flies.Position().x;
            };
            EXPECT_GT(std::abs(passes(at.z) - at.x), 0.55f) << at.x << ", with spin " << spin;
            EXPECT_LT(std::abs(passes(-30)), 3.5f) << "it is a goal";
        }
}

TEST_F(ActingTest, WhoLosesTheBallStrikesNothing) {
    PlayerLogic& shooter = Somebody(TeamSide::Team1, {0, 0, -20}, 1);
    Ball& ball = MakeBall();
    ball.SetPlayerOwner(&shooter, true);
    Frames();
    shooter.StartAction_KickToGoal({.targetPos = {0, 1, -30}, .forceNorm = 0.3f});
    ball.SetPlayerOwner(&Somebody(TeamSide::Team2, {5, 0, -20}, 1), true);
    Post(EvnKickNow::notifier);
    EXPECT_FALSE(ball.IsLoose());
    Seconds(2.1f);
    EXPECT_TRUE(shooter.IsActionFinished());
}

TEST_F(ActingTest, AVolleyLeavesTheBallToWhoeverTookItOnItsWay) {
    enum Way { Arrives, IsTaken, IsTakenAndPlayedOn };
    for (const Way way : {Arrives, IsTaken, IsTakenAndPlayedOn}) {
        PlayerLogic &from = Somebody(TeamSide::Team1, {0, 0, 0}, 1), &to = Somebody(TeamSide::Team1, {0, 0, -16}, 1);
        PlayerLogic& rival = Somebody(TeamSide::Team2, {9, 0, -8}, 1);
        Ball& ball = MakeBall();
        ball.SetPlayerOwner(&from, true);
        Frames();
        from.StartAction_PassBall(&to, PassType::PassToKick, true);
        Seconds(0.3f);
        ASSERT_TRUE(to.IsInSpecialKick());
        if (way != Arrives) ball.SetPlayerOwner(&rival, true);
        Frames();
        if (way == IsTakenAndPlayedOn) {
            ball.SetPlayerOwner(nullptr, true);
            ball.PassWithVelocity(rival, {12, 0, 0}, true);
        }
        bool isStruck = false;
        for (int i = 0; i < 90; ++i) {
            Frames();
            isStruck |= ball.GetShooter() == &to;
        }
        EXPECT_EQ(isStruck, way == Arrives) << way;
        EXPECT_TRUE(to.IsActionFinished());
        for (PlayerLogic* player : {&from, &to, &rival}) player->HidePlayer();
        DestroyNow(ball.Owner());
    }
}

TEST_F(ActingTest, ARunTurnsSprintsAndTires) {
    MakeBall({9, 0.216f, 25});
    PlayerLogic& runner = Somebody(TeamSide::Team1, {0, 0, 20}, 0.5f);
    runner.StartAction_RunToDir({0, 0, -1}, {.sprint = true}, false);
    EXPECT_TRUE(runner.IsSprinting());
    Seconds(1);
    EXPECT_LT(runner.Position().z, 16);
    runner.StartAction_RunToDir({1, 0, 0}, {}, false);
    Frames();
    EXPECT_FALSE(runner.IsSprinting());
    Seconds(4);
    EXPECT_NEAR(runner.Position().x, 10, 0.2f) << "the touchline";

    runner.GetPlayerData()->matchStamina = 0.09f;
    runner.StartAction_RunToDir({-1, 0, 0}, {.sprint = true}, true);
    Frames();
    EXPECT_FALSE(runner.IsSprinting()) << "out of breath";

    runner.StartAction_RunToPoint(runner.Position(), {}, true);
    Frames(2);
    EXPECT_TRUE(runner.IsActionFinished()) << "he is there";

    runner.StartAction_RunToDir({-1, 0, 0}, {}, true);
    Seconds(0.3f);
    runner.StartAction_RunToPoint({0, 0, 14}, {}, false);
    Seconds(6);
    EXPECT_LT(glm::distance(runner.Position(), Vec3(0, 0, 14)), 0.2f) << "not past it";
}

TEST_F(ActingTest, TheBetterOneWinsTheBall) {
    PlayerLogic &strong = Somebody(TeamSide::Team2, {0, 0, 0}, 1), &weak = Somebody(TeamSide::Team1, {0, 0, 1.2f}, 0);
    Ball& ball = MakeBall();
    ball.SetPlayerOwner(&weak, true);
    Frames();
    strong.StartAction_AttemptSteal(true);
    Seconds(0.2f);
    EXPECT_TRUE(strong.HasBall());
    Seconds(0.5f);
    weak.CancelAllActions(true);
    weak.StartAction_AttemptSteal(true);
    Seconds(0.2f);
    EXPECT_TRUE(strong.HasBall()) << "who dribbles away";
    EXPECT_TRUE(strong.IsDribbling());

    PlayerLogic& third = Somebody(TeamSide::Team1, strong.Position() - strong.Owner().Forward() * 2.0f, 1);
    Seconds(2);
    third.SetPosition(strong.Position() + Vec3(0, 0, 2));
    third.StartAction_SpecialAction_HardTackle(false, true);
    Seconds(1);
    EXPECT_TRUE(third.HasBall());
    Seconds(1.5f);
    EXPECT_FALSE(third.Does(PlayerActionType::Tackle));
}
