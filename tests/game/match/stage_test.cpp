#include "engine/base/random.h"
#include "engine/motion/clips.h"
#include "engine/render/camera.h"
#include "game/match/flow/celebration_points.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/world/stadium_cameras.h"
#include "game/match/world/weather_manager.h"
#include "tests/game/match/match_test.h"

namespace korvanta {
namespace {

class StageTest : public MatchTest {
protected:
    // As it turns out on one evening
    WeatherType Evening(const char* planned = "Random") {
        Object& object =
            Make(std::string("<Object><SunLight id='sun'/><ClipPlayer clip='Stadiums/MatchLightingAnim' playsOnEnable='false'/>"
                             "<WeatherManager sceneDirLight='@sun' weatherType='") +
                 planned + "'/></Object>");
        Frames();
        weather = object.Get<WeatherManager>();
        return weather->weatherType;
    }
    void NextEvening() {
        DestroyNow(weather->Owner());
        Frames();
    }

    Ref<WeatherManager> weather;
};

TEST_F(StageTest, ItRainsInOneMatchOfTenAndOnlyWhereItMay) {
    Random::Seed(5);
    int rains = 0;
    for (int i = 0; i < 300; ++i, NextEvening()) rains += Evening() == WeatherType::Rain;
    EXPECT_GT(rains, 15);
    EXPECT_LT(rains, 50);
    for (int i = 0; i < 60; ++i, NextEvening()) ASSERT_EQ(Evening("Snow"), WeatherType::Sunny);
    StartMatchInfo::gameModeType = MatchModeType::TutorialFinalMatch;
    for (int i = 0; i < 60; ++i, NextEvening()) ASSERT_EQ(Evening(), WeatherType::Sunny);
}

TEST_F(StageTest, LightningStrikesEveryTenToThirtySecondsOfRain) {
    Evening();
    const SunLight& sun = *weather->sceneDirLight;
    const Color fine = sun.light;
    weather->SetWeather(WeatherType::Rain);
    const Color dull = sun.light;
    EXPECT_LT(dull.g, fine.g - 0.2f);
    int strikes = 0;
    for (float since = 0; strikes < 5; since += 0.1f) {
        Seconds(0.1);
        ASSERT_LT(since, 30.5f);
        if (!weather->Owner().Get<ClipPlayer>()->IsPlaying()) continue;
        EXPECT_GT(since, 9);
        ++strikes;
        Seconds(1);
        since = 1;
        EXPECT_NEAR(sun.light.g, dull.g, 0.01f);
    }
    weather->SetWeather(WeatherType::Sunny);
    EXPECT_EQ(sun.light.g, fine.g);
}

TEST_F(StageTest, WhoeverIsSentOffFindsTheNearestPlaceOnTheGround) {
    auto& manager = *Make(
                         "<Object><ExpulsionPointManager/><Object position='9 30 0'><ExpulsionPoint/></Object>"
                         "<Object position='-9 0 2'><ExpulsionPoint/></Object></Object>")
                         .Get<ExpulsionPointManager>();
    Frames();
    EXPECT_EQ(manager.GetClosestPoint({2, 0, 0}), Vec3(9, 1, 0));
    EXPECT_EQ(manager.GetClosestPoint({-2, 0, 0}), Vec3(-9, 1, 2));
}

TEST_F(StageTest, StadiumCamerasKeepTheStadiumInSight) {
    Make("<Object tag='Stadium' position='0 0 -20'/>");
    Object& swaying = Make("<Object position='3 5 10'><StadiumCamera/></Object>");
    Object& flying = Make(
        "<Object><Object id='from' position='-9 4 10'/><Object id='to' position='9 4 10'/>"
        "<Object name='Eye'><StadiumSequenceCamera startPointGO='@from' endPointGO='@to' active='true'/></Object></Object>");
    const Object& eye = *flying.FindDeep("Eye");
    const std::array<const Object*, 2> cameras{&swaying, &eye};
    bool hasReturned = false, hasArrived = false;
    for (int i = 0; i < 100; ++i) {
        Seconds(0.1);
        for (const Object* camera : cameras) ASSERT_LT(Angle(camera->Forward(), Vec3(0, 2, -20) - camera->Position()), 0.1f);
        EXPECT_NEAR(swaying.Position().x, 3, 0.11f);
        hasArrived |= eye.Position().x > 8.9f;
        hasReturned |= hasArrived && eye.Position().x < 0;
    }
    EXPECT_TRUE(hasReturned);
}

TEST_F(StageTest, WhoIsToComeOnLaterTakesNobodysPlace) {
    for (const char* id : {"one", "two", "three"})
        MakePlayer(TeamSide::Team1, {0, 0, 0}).SetPlayerData(std::make_shared<PlayerDataProps>(id, ""), *teams->team1, false);
    teams->team1->ChangeFieldPlayersIndexes({"three", "bench", "one"}, teams->team1->GetAlignmentType());
    std::string order;
    for (const auto& player : teams->team1->players) order += player->GetPlayerId() + " ";
    EXPECT_EQ(order, "three two one ");
}

}   // namespace
}   // namespace korvanta
