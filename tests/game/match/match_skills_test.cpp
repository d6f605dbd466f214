/*
 * Checks how a card's base value, level and perks turn into speeds, costs and chances, and how
 * players then move on the pitch. The first tests read PlayerProps or MatchActionSolver directly;
 * those about chance repeat a roll many times and compare the share with the expected one. The
 * movement tests start a mover or an action, let frames run and look at where the players end up
 * and how near they came to each other.
 */
#include "engine/loop/frame.h"
#include "engine/motion/animator.h"
#include "game/core/random_table.h"
#include "game/data/catalog/game_constants.h"
#include "game/match/players/match_action_solver.h"
#include "game/match/players/player_mover.h"
#include "game/match/players/player_props.h"
#include "tests/game/match/match_test.h"

using namespace korvanta;

namespace {

class MatchSkills : public MatchTest {
protected:
    // Gives skills without putting a player on the pitch, for what depends on the card alone.
    PlayerProps Skills(float base, int level, PlayerPerks perk = PlayerPerks::None, PlayerType type = PlayerType::Fwd) {
        return PlayerProps(Card(base, level, perk, type));
    }
};

}   // namespace

TEST_F(MatchSkills, GrowWithLevelAndPerks) {
    // With a base of 0.5, level 1 gives 0.25 and level 54, asked for further down, gives 0.75, so
    // the level adds up to half of the scale. Level 0 gives nothing, even with a base of 0.9.
    EXPECT_FLOAT_EQ(Skills(0.5f, 1).GetSpeedN(), 0.25f);
    EXPECT_NEAR(Skills(1, 54).GetSpeedN(), 1, 1e-6);
    EXPECT_EQ(Skills(0.9f, 0).GetSpeedN(), 0);
    EXPECT_FLOAT_EQ(Skills(0.5f, 1).GetSpeed(), 5);
    // 5 becomes 5.1 when he runs free, while with the ball he keeps 3.75, three quarters of 5.
    EXPECT_FLOAT_EQ(Skills(0.5f, 1, PlayerPerks::Speeder).GetSpeed(), 5.1f);
    EXPECT_FLOAT_EQ(Skills(0.5f, 1, PlayerPerks::Speeder).GetSpeedWithBall(), 3.75f) << "only without the ball";
    EXPECT_FLOAT_EQ(Skills(0.5f, 1, PlayerPerks::PossessionSprinter).GetSpeedWithBall(), 5);
    EXPECT_FLOAT_EQ(Skills(1, 40, PlayerPerks::Dribbler).GetDribblingSkillN(), 1) << "never above 1";
    EXPECT_FLOAT_EQ(Skills(0, 1).GetAttemptStealRecoverTime(), 1.2f);
    EXPECT_FLOAT_EQ(Skills(0.5f, 1).GetSpeedN(54), 0.75f) << "what he could become";
    EXPECT_EQ(Skills(0, 1, PlayerPerks::gkPenaltySpecialist).GetGoalKeeperPenaltyIntuitionLevel(), 1) << "he keeps no goal";
    EXPECT_EQ(Skills(0, 1, PlayerPerks::gkPenaltySpecialist, PlayerType::Gk).GetGoalKeeperPenaltyIntuitionLevel(), 3);
}

TEST_F(MatchSkills, WhatSprintsCostDoesNotAllComeBack) {
    // Equal minimum and maximum make the rates the same whatever the card's skills are.
    GameConstants::MinStaminaSprintDecPerSecond = GameConstants::MaxStaminaSprintDecPerSecond = 0.4f;
    GameConstants::MinStaminaMatchDecPerSecond = GameConstants::MaxStaminaMatchDecPerSecond = 0.1f;
    GameConstants::MinStaminaIncPerSecond = GameConstants::MaxStaminaIncPerSecond = 0.5f;
    const auto card = Card(0.5f, 1);
    PlayerProps props(card);
    props.InitStamina();
    const auto frames = [&](int count, bool sprints) {
        for (int i = 0; i < count; ++i) {
            Frames();
            props.UpdateStaminaDuringMatch(sprints, sprints);
        }
    };
    // 180 frames are 3 s: 1 - 3 * 0.4 = -0.2.
    frames(180, true);
    EXPECT_NEAR(card->matchStamina, -0.2f, 0.001f) << "it may fall below nothing";
    EXPECT_FALSE(props.HasEnoughStaminaToDribble());
    // Ten seconds at 0.5 would refill far more than is missing, but the 3 s of sprinting have also
    // lowered the ceiling by 0.1 a second: 1 - 3 * 0.1 = 0.7. Resting does not lower it.
    frames(600, false);
    EXPECT_NEAR(card->matchStamina, 0.7f, 0.001f);
}

TEST_F(MatchSkills, DistanceSpoilsTheAim) {
    // Nothing up to 13 m, 0.75 from 33 m on and a straight line between: at 23 m it is 10 / 20 *
    // 0.75 = 0.375.
    for (const auto& [metres, malus] : {std::pair(12.9f, 0.0f), {13, 0}, {23, 0.375f}, {33, 0.75f}, {40, 0.75f}})
        EXPECT_FLOAT_EQ(MatchActionSolver::GetPrecisionMalusByDistanceToGoal(metres), malus) << metres;
}

TEST_F(MatchSkills, DuelsFollowTheDifferenceOfSkills) {
    // MakePlayer leaves him without a card, so he gets one here before anything asks for his
    // skills.
    const auto somebody = [this](TeamSide side, float base) -> PlayerLogic& {
        PlayerLogic& player = MakePlayer(side, {0, 0, 0});
        player.SetPlayerData(Card(base, 1), *teams->GetTeam(side), false);
        return player;
    };
    PlayerLogic &weak = somebody(TeamSide::Team1, 0.1f), &even = somebody(TeamSide::Team1, 0.4f), &strong = somebody(TeamSide::Team2, 1);
    int wins = 0;
    // A gap of 0.9 in the base decides the duel each time, while equals win about half. 1000 even
    // rolls scatter by about 16, so 60 leaves room for chance.
    for (int i = 0; i < 1000; ++i) {
        EXPECT_TRUE(MatchActionSolver::CanStealBall(strong, weak));
        EXPECT_FALSE(MatchActionSolver::CanStealBall(weak, strong));
        wins += MatchActionSolver::CanStealBall(even, even);
    }
    EXPECT_NEAR(wins, 500, 60);
}

TEST_F(MatchSkills, RollsComeOutAsOftenAsTheyShould) {
    const auto somebody = [this](float base, int level, PlayerPerks perk = PlayerPerks::None) -> PlayerLogic& {
        PlayerLogic& player = MakePlayer(TeamSide::Team1, {0, 0, 0});
        player.SetPlayerData(Card(base, level, perk), *teams->GetTeam1(), false);
        return player;
    };
    using Solver = MatchActionSolver;
    PlayerLogic &half = somebody(1, 1), &best = somebody(1, 54), &dribbling = somebody(1, 1),
                &catcher = somebody(0, 1, PlayerPerks::gkCatcher);
    // The dribbler's card equals that of half, so it is the running action that brings the poke
    // down to one in three, where equals otherwise win one in two.
    Do(dribbling, PlayerActionType::Dribble);
    const PlayerProps &even = half.GetProps(), &master = best.GetProps(), shooter = Skills(0.8f, 1);
    struct Case {
        const char* what;
        std::function<bool()> roll;
        double share;
    };
    for (const Case& c : std::initializer_list<Case>{
             {"poke at a dribbler", [&] { return Solver::CanStealBall(half, dribbling); }, 1.0 / 3},
             {"foul", [&] { return Solver::GetTackleFoul(even); }, 0.5},
             {"save of an equal, hard shot", [&] { return Solver::GoalKeeperCanCatchOrBounce(even, shooter, 1, 0); }, 0.5},
             {"save of a super kick", [&] { return Solver::GoalKeeperCanCatchOrBounce(even, shooter, 1, 0.3f); }, 0},
             {"held ball", [&] { return Solver::GoalKeeperCatchBall(even); }, 0.25},
             {"held ball of a catcher", [&] { return Solver::GoalKeeperCatchBall(catcher.GetProps()); }, 1},
             {"missed penalty", [&] { return Solver::PenaltyShooterMissShoot(even); }, 0.25},
             {"missed penalty of a master", [&] { return Solver::PenaltyShooterMissShoot(master); }, 0},
             {"saved penalty", [&] { return Solver::GoalKeeperCanCatchOrBouncePenalty(even, even, GoalCol::Right, GoalRow::Top, 0.7f); },
              0.32}}) {
        int times = 0;
        for (int i = 0; i < 4000; ++i) times += c.roll();
        // With 4000 rolls a share of 0.5 scatters by about 0.008, so 0.04 is wide enough. Shares
        // of 0 and 1 are certain and get hardly any slack.
        EXPECT_NEAR(times / 4000.0, c.share, c.share > 0 && c.share < 1 ? 0.04 : 0.001) << c.what;
    }
}

TEST_F(MatchSkills, MoversSpeedUpKeepToThePitchAndStopAtTheirPlace) {
    PlayerLogic& player = MakePlayer(TeamSide::Team1, {0, 0, 0});
    auto& mover = player.Owner().GetOrAdd<PlayerMover>();
    mover.StartMoveNoEvade({.target = {0, 0, 5}, .speed = 5});
    Seconds(0.25f);
    EXPECT_NEAR(mover.GetCurrentSpeed(), 2.5f, 0.2f);
    Seconds(2);
    EXPECT_TRUE(mover.IsFinished());
    EXPECT_NEAR(player.Position().z, 5, 0.1f);

    mover.StartMoveNoEvade({.target = player.Position(), .speed = 5});
    EXPECT_TRUE(mover.IsFinished()) << "he is there";

    // At 8 m/s for 3 s he would get 24 m along, so it is the edge that stops him at 10.
    mover.StartMoveNoEvade({.target = {90, 0, 5}, .speed = 8, .accelerates = false});
    Seconds(3);
    EXPECT_NEAR(player.Position().x, 10, 0.01f) << "the touchline holds him";
}

TEST_F(MatchSkills, MoversWalkAroundOthers) {
    PlayerLogic &player = MakePlayer(TeamSide::Team1, {0, 0, 0}), &other = MakePlayer(TeamSide::Team2, {0, 0, 3});
    auto& mover = player.Owner().GetOrAdd<PlayerMover>();
    mover.StartMoveEvade({.target = {0, 0, 8}, .speed = 4});
    float nearest = 9;
    for (int i = 0; i < 300 && !mover.IsFinished(); ++i) {
        Frames();
        nearest = std::min(nearest, glm::distance(player.Position(), other.Position()));
    }
    EXPECT_TRUE(mover.IsFinished());
    EXPECT_NEAR(player.Position().z, 8, 0.1f);
    // Two capsules of radius 0.3 touch at 0.6, so this allows a slight brush but no running
    // through.
    EXPECT_GT(nearest, 0.55f);
}

TEST_F(MatchSkills, WhoRunsIntoSomebodySlidesPastHim) {
    Make("<Object><ElbowRoom/></Object>");
    PlayerLogic &one = MakePlayer(TeamSide::Team1, {0, 0, 0}), &two = MakePlayer(TeamSide::Team2, {0, 0, 6});
    for (auto* player : {&one, &two}) player->Owner().GetOrAdd<PlayerMover>();
    // The rate is in frames per second. At 20 each runner covers 0.25 m in a frame, so the two
    // close by 0.5 m at a step and could easily jump through each other.
    for (const auto& [how, rate] :
         {std::pair(PlayerActionType::RunToDir, 60), {PlayerActionType::Tackle, 60}, {PlayerActionType::Tackle, 20}}) {
        one.SetPosition({0, 0, 0}), two.SetPosition({0, 0, 6});
        Do(one, how);
        one.GetMover().StartMoveNoEvade({.target = {0, 0, 6}, .speed = 5});
        two.GetMover().StartMoveNoEvade({.target = {0, 0, 0}, .speed = 5});
        float nearest = 9;
        for (int i = 0; i < 2 * rate; ++i) {
            engine::RunEngineFrame(1.0 / rate);
            nearest = std::min(nearest, glm::distance(one.Position(), two.Position()));
        }
        EXPECT_GT(nearest, 0.45f) << rate;
        EXPECT_GT(one.Position().z, 5);
        EXPECT_LT(two.Position().z, 1);
        EXPECT_NEAR(one.Position().x, -two.Position().x, 0.01f) << "both have yielded alike";
    }
}

TEST_F(MatchSkills, WhoIsKnockedOverDoesNotFallIntoTheOther) {
    Make("<Object><ElbowRoom/></Object>");
    PlayerLogic &keeper = Toy(TeamSide::Team1, {0, 0, 25}, true), &rival = Toy(TeamSide::Team2, {0, 0, 20});
    MakeBall().SetPlayerOwner(&rival, true);
    rival.StartAction_RunToDir({0, 0, 1}, {}, true);
    Seconds(0.3f);
    // The tackle is given no target, so the keeper has to look at his rival first.
    keeper.FaceAt(rival);
    keeper.StartAction_SpecialAction_HardTackle(false, true);
    float nearest = 9;
    for (int i = 0; i < 120; ++i) {
        Frames();
        nearest = std::min(nearest, glm::distance(keeper.Position(), rival.Position()));
    }
    EXPECT_TRUE(keeper.HasBall());
    EXPECT_GT(nearest, 0.45f);
}

TEST_F(MatchSkills, ABodyFollowsTheTurnAndLeansIntoTheCurve) {
    MakeBall({9, 0.216f, -25});
    PlayerLogic& player = Toy(TeamSide::Team1, {0, 0, 0});
    // The body is the animator's object, apart from the player's own: the player faces the new way
    // within four frames, while the body is still on its way round.
    const Object& body = player.GetAnimator().Owner();
    player.StartAction_RunToDir({0, 0, 1}, {}, true);
    Seconds(2);
    EXPECT_GT(body.Up().y, 0.999f) << "upright as he runs on";
    player.StartAction_RunToDir({1, 0, 0}, {}, false);
    Frames(4);
    EXPECT_GT(player.Owner().Forward().x, 0.99f);
    EXPECT_GT(body.Forward().x, 0.1f);
    EXPECT_LT(body.Forward().x, 0.95f);
    // His up axis tips towards +x, the inside of the curve.
    EXPECT_GT(body.Up().x, 0.05f);
    Seconds(1);
    EXPECT_GT(body.Forward().x, 0.99f);
    EXPECT_GT(body.Up().y, 0.999f);
}

TEST_F(MatchSkills, APlayerIsPutWhereNobodyStands) {
    MakePlayer(TeamSide::Team2, {2, 0, 2});
    Frames();
    // A free spot comes back unchanged, its height included; a taken one is swapped for a place
    // more than 0.9 m off.
    EXPECT_EQ(PlayerLogic::GetFreePosition({-3, 0.5f, 2}), Vec3(-3, 0.5f, 2));
    const Vec3 spot = PlayerLogic::GetFreePosition({2, 0, 2});
    EXPECT_GT(glm::distance(spot, Vec3(2, 0, 2)), 0.9f);
}
