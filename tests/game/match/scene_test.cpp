/*
 * Runs the shipped match scene with a real ball, stadium and camera, and checks that they hold
 * together. Thousands of seeded kicks must end on the pitch or in a goal, and changing the turf,
 * light or location must leave goals, nets and sky connected. Further cases check the finger's
 * trail, the crowd's joy and the boundaries' normals, and the last compares a rendered picture
 * with a stored one. The fixture loads the scene once per test and adds a ball and a kicker by
 * hand.
 */
#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/input/input.h"
#include "engine/motion/cloth_net.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/render/renderers.h"
#include "engine/scene/scenes.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/random_table.h"
#include "game/match/hud/input_manager.h"
#include "game/match/world/ball_predict.h"
#include "game/match/world/crowd.h"
#include "game/match/world/decoration_manager.h"
#include "game/match/world/force_field.h"
#include "game/match/world/game_camera.h"
#include "game/match/world/stadium.h"
#include "tests/game/match/match_test.h"
#include "tests/support/golden.h"

namespace korvanta {

// The match's own scene, as it is shipped.
class SlowMatchSceneTest : public EngineTest {
protected:
    SlowMatchSceneTest() {
        UseShippedContent();
        RegisterCore();
        RegisterMatch();
        // The dispatcher is made and kept before the scene loads, so that the scene's objects find
        // it when they start.
        Scenes::Keep(Make("<Object name=\"Bus\"><GameEventDispatcher/></Object>"));
        Scenes::Load("MatchScene");
        Frames(2);
        ball = Clone(*Resources::Load<Template>("Balls/ball1")).Get<Ball>();
        Stadium::Instance()->SetBallCollider(ball->GetCollider());
        ball->InitMatch();
        MatchManager::Instance()->currentStateType = MatchStateType::Playing;
        // Kicks need a kicker with a team, but he must not get in the ball's way, so he stands 50
        // below the pitch.
        Object& object = Make(R"(<Object name="Kicker" position="0 -50 0"><PlayerLogic/></Object>)");
        kicker = object.Get<PlayerLogic>();
        Team& team = *Make(R"(<Object name="Team1"><Team teamSide="Team1"/></Object>)").Get<Team>();
        kicker->SetPlayerData(nullptr, team, false);
    }
    Ball* ball;
    PlayerLogic* kicker;
};

TEST_F(SlowMatchSceneTest, NoKickLeavesThePitch) {
    const Field& field = *Field::Instance();
    int goals = 0;
    const auto play = [&](int shots) {
        // Both generators start over on each call, so a shorter run repeats the beginning of a
        // longer one exactly.
        Random::Seed(7);
        RandomTable::ResetSeed();
        std::vector<Vec3> ends;
        goals = 0;
        for (int i = 0; i < shots; ++i) {
            // Forgets where the last kick ended, so that its goal is not taken for one of this
            // kick.
            ball->ResetFieldLocation();
            const Vec3 from(Random::Range(-9.9f, 9.9f), 0.216f, Random::Range(-29.9f, 29.9f));
            ball->TelePort(from);
            const bool isPass = i % 3 == 0;
            const TeamSide at = Random::Value() < 0.5f ? TeamSide::Team1 : TeamSide::Team2;
            const Vec3 target =
                isPass ? Vec3(Random::Range(-9.5f, 9.5f), 0, Random::Range(-29, 29))
                       : GoalInfo::GetGoalSection(at, static_cast<GoalCol>(Random::Range(0, 5)), static_cast<GoalRow>(Random::Range(0, 4)));
            const float spin = isPass ? 0 : Random::Range(-1.0f, 1.0f);
            BallPredictInfo shot;
            // A target that cannot be reached is skipped and leaves no entry. The repeated run
            // skips the same ones, so the two lists stay in step.
            if (!BallPredict::PredictShootVelocity(from, target, Random::Range(8.0f, 60.0f), spin, 2, shot)) continue;
            if (isPass) ball->PassWithVelocity(*kicker, shot.velocity, false);
            else ball->ShootToGoal(*kicker, shot.velocity, target, shot.time, spin, false);
            bool wasGoal = false;
            // Steps the ball alone instead of whole frames. It ends after 240 steps, or once three
            // steps after the first 21 were slower than 1.
            for (int step = 0, rest = 0; step < 240 && rest < 3; ++step) {
                Clock::BeginFrame(Clock::kStep);
                Clock::BeginFixedStep();
                ball->UpdateLogic();
                Clock::EndFixedStep();
                const FieldLocation place = ball->GetFieldPosition();
                // Remembered, since a ball may come out of the goal again before the steps are
                // over.
                wasGoal |= place == FieldLocation::GoalForTeam1 || place == FieldLocation::GoalForTeam2;
                if (step > 20 && glm::length(ball->GetBallInfo().velocity) < 1) ++rest;
            }
            goals += wasGoal;
            const Vec3 end = ball->Position();
            const bool isInGoal = std::abs(end.x) < 4.1f && std::abs(end.z) > 30.2f && std::abs(end.z) < 31.95f && end.y < 3.2f;
            const bool isOnPitch = std::abs(end.x) < 11.3f && std::abs(end.z) < 31.3f;   // a ball that hardly moves creeps on a little
            EXPECT_TRUE(isInGoal || isOnPitch) << "kick " << i << " ended at " << end.x << " " << end.y << " " << end.z;
            // Against the side net, a ball may lie on either side of it.
            const bool isWellIn = isInGoal && std::abs(end.x) < 4.05f && std::abs(end.z) > 30.35f;
            EXPECT_TRUE(!isWellIn || wasGoal) << "kick " << i << " lies in the goal uncounted: " << end.x << " " << end.y << " " << end.z;
            ends.push_back(end);
        }
        return ends;
    };
    EXPECT_GT(field.GetLength(), 0);
    const auto all = play(4000);
    // Makes sure that the shots reach the goals at all. It has to come before the second run,
    // which starts the count again.
    EXPECT_GT(goals, 200);
    const auto again = play(200);
    // Compares exactly, without tolerance: the same seed must give the same flight to the last
    // bit.
    EXPECT_TRUE(std::equal(again.begin(), again.end(), all.begin()));
}

TEST_F(SlowMatchSceneTest, NoBallStaysOnTopOfAGoal) {
    for (const auto& [from, velocity] :
         {std::pair(Vec3(-8.3f, 0.2f, -18.7f), Vec3(5.9f, 18.2f, 51)), std::pair(Vec3(-7.2f, 0.22f, -27.6f), Vec3(26.9f, 28.1f, -27.2f))}) {
        ball->TelePort(from);
        ball->ShootWithVelocity(*kicker, velocity, false);
        Seconds(5);
        EXPECT_LT(ball->Position().y, 0.5f);
    }
}

TEST_F(SlowMatchSceneTest, AFingersTrailStaysUnderItHoweverTheCameraMoves) {
    Vec2 finger(200, 500);
    // The finger moves on after each touch, also after the last: it was last felt at 410 but the
    // variable ends at 440, hence the 30 taken off below.
    for (int i = 0; i < 8; ++i, finger.x += 30) {
        Input::Feed({.kind = Input::Signal::Kind::Touch, .down = true, .position = finger, .value = 1});
        Frames(2);
    }
    const LineRenderer& trail = *InputManager::Instance()->gestureLine;
    const Camera& camera = *Camera::Main();
    ASSERT_FALSE(trail.isHidden);
    // No frame runs between this and the check, so the trail has to be carried along by the
    // camera; points left in the world would now appear elsewhere on the screen.
    camera.Owner().SetPosition({5, 20, 3});
    const Vec3 end = camera.WorldToScreen(trail.Owner().ToWorld(trail.points.back()));
    EXPECT_NEAR(glm::distance(Vec2(end), finger - Vec2(30, 0)), 0, 1);
}

TEST_F(SlowMatchSceneTest, TurfAndLightAreChangedUnderTheMatch) {
    Stadium& stadium = *Stadium::Instance();
    Field& field = *Field::Instance();
    const SunLight* before = SunLight::Current();
    stadium.ChangeField(0);
    stadium.ChangeFieldLightMapsVersion(0);
    Frames(3);
    for (const TeamSide side : {TeamSide::Team1, TeamSide::Team2}) {
        ASSERT_TRUE(stadium.GetGoal(side));
        EXPECT_EQ(stadium.GetGoal(side), field.GetGoal(side));
        EXPECT_EQ(stadium.GetGoal(side)->teamSide, side);
        // The new goals bring new nets, which have to be told of the ball already in play.
        EXPECT_EQ(stadium.GetGoal(side)->Owner().GetBelow<ClothNet>()->ball, &ball->Owner());
    }
    // The old light may be gone by now, so only its address is compared.
    EXPECT_NE(SunLight::Current(), before);
    EXPECT_EQ(SunLight::Current()->Owner().GetScene(), &Scenes::Active());
}

TEST_F(SlowMatchSceneTest, EachLocationHasItsGround) {
    DecorationManager& manager = *DecorationManager::Instance();
    Stadium& stadium = *Stadium::Instance();
    const char* const names[] = {"Backyard", "Suburbs",  "Riverside",    "Prison",  "MetroStadium",
                                 "Olympic",  "CityClub", "GalacticOval", "Volcano", "Inferno"};
    for (int i = 0; i < 10; ++i) {
        manager.ChangeDecoration(i);
        EXPECT_EQ(manager.currentDecoration->Name(), std::string(names[i]) + "Decoration");
        EXPECT_EQ(stadium.currentFieldGO->Name(), std::string(names[i]) + "Field");
        EXPECT_EQ(manager.Owner().Children().size(), 1u) << "the one before is gone";
        EXPECT_TRUE(stadium.GetGoal(TeamSide::Team1) && stadium.GetGoal(TeamSide::Team2));
        EXPECT_EQ(&Sky::Current()->Owner(), manager.currentDecoration.Get());
    }
    // An unknown index is logged and shows the first ground, while currentLocId keeps the number
    // asked for.
    manager.ChangeDecoration(12);
    ExpectLogged("There is no decoration with index 12");
    EXPECT_EQ(manager.currentDecoration->Name(), "BackyardDecoration");
    EXPECT_EQ(stadium.currentFieldGO->Name(), "BackyardField");
    EXPECT_EQ(manager.currentLocId, 12);
    manager.Clear();
    EXPECT_FALSE(manager.currentDecoration);
}

TEST_F(SlowMatchSceneTest, AGoalLetsTheCrowdJumpForAWhile) {
    const auto joy = [] { return GetShaderValue("CrowdJoy").x; };
    EXPECT_EQ(joy(), 0);
    Post(EvnGoal{.teamSide = TeamSide::Team2, .playerGoalOwner = *kicker});
    Frames(1);
    EXPECT_EQ(joy(), 1);
    Seconds(Crowd::kJoySeconds);
    EXPECT_EQ(joy(), 0);
    Post(EvnGoal{.teamSide = TeamSide::Team1, .playerGoalOwner = *kicker});
    Frames(1);
    // Again no frame runs before the check, so the change itself has to end the joy.
    DecorationManager::Instance()->ChangeDecoration(1);
    EXPECT_EQ(joy(), 0) << "another ground has not seen it";
}

TEST_F(SlowMatchSceneTest, BoundariesFlashTowardsThePitch) {
    for (const Vec3 way : {kRight, -kRight, kForward, -kForward, kUp}) {
        Hit hit;
        // The rays start inside the boundaries, so the normal they hit points back towards the
        // pitch, and the force field has to store the same one.
        ASSERT_TRUE(Physics::Ray({5, 10, 0}, way, 60, Layer::FieldBoundaries, hit));
        EXPECT_NEAR(glm::distance(hit.collider->Owner().Get<ForceField>()->normal, hit.normal), 0, 1e-4) << hit.collider->Owner().Name();
    }
}

// As the human sees a kick-off, without players.
TEST_F(SlowMatchSceneTest, LooksLikeABackyard) {
    std::string problem;
    ASSERT_TRUE(Graphics::OpenOffscreen(375, 667, problem)) << problem;
    GameCamera::Instance()->SwitchToNormal(true);
    ball->SetPosition({0.5f, 0, -16}, false);
    // Gives the camera time to settle on the ball before the picture is taken.
    Seconds(1.5);
    ExpectGolden(Graphics::ReadScreen(), "match");
}

}   // namespace korvanta
