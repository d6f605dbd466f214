#include "game/progress/missions/held_missions.h"
#include "game/progress/missions/mission_master_lists.h"
#include "game/progress/progress_manager.h"
#include "game/progress/user_level.h"
#include "game/squad/album.h"
#include "tests/game/data/save/profile_test.h"

using namespace korvanta;

using UserProgress = CurrentProfileTest;

TEST_F(UserProgress, ExperienceRaisesOneLevelAtATime) {
    AddXP(*profile, 60);
    EXPECT_EQ(profile->userLevel, 1);
    AddXP(*profile, 1000);
    EXPECT_EQ(profile->userLevel, 2);
    const auto& progress = ProgressManager::Instance();
    EXPECT_FLOAT_EQ(progress.PreviousUserXpPercentage(), 0.6f);
    EXPECT_FLOAT_EQ(progress.NewUserXpPercentage(), 960.0f / 150);
    EXPECT_TRUE(progress.UserJustLevelUp());
    profile->userLevel = 4;
    AddXP(*profile, 1);
    EXPECT_EQ(profile->absUserXP, 1060);
    profile->userLevel = 9;
    CheckLevelCap(*profile);
    EXPECT_EQ(profile->userLevel, 4);
    EXPECT_EQ(profile->absUserXP, 700);
}

TEST_F(UserProgress, MissionsCountWithinTheirBar) {
    AddMissionPoint(*profile, 150);
    EXPECT_EQ(profile->missionGlobalProgress, 100);
    profile->missionGlobalProgress = 5;
    AddMissionPoint(*profile, -10);
    EXPECT_EQ(profile->missionGlobalProgress, 0);

    for (const char* id : {"ABC", "d2", "d3"}) {
        profile->missionsData.push_back(std::make_shared<MissionProgressData>());
        profile->missionsData.back()->missionType = MissionType::DAILY_MISSION;
        profile->missionsData.back()->entryId = id;
    }
    EXPECT_EQ(GetMissionProgressData(*profile, "abc"), profile->missionsData[0]);
    TryDeleteDailyMission(*profile, 0);
    EXPECT_EQ(profile->missionsData.size(), 3u);
    profile->missionsData.push_back(profile->missionsData[1]);
    TryDeleteDailyMission(*profile, 0);
    EXPECT_EQ(profile->missionsData.size(), 3u);
    profile->playersCards.push_back("ABC");
    EXPECT_FALSE(HasCard(*profile, "abc"));

    const struct {
        MissionRestrictionTypes type;
        const char* value;
        int required;
    } cases[] = {{MissionRestrictionTypes::AMOUNT, "15", 15},
                 {MissionRestrictionTypes::AMOUNT, "many", 0},
                 {MissionRestrictionTypes::WIN, "2,1", 1}};
    for (const auto& c : cases) {
        MissionProgressData mission;
        mission.CalculateTotalProgress({c.type, {}, c.value});
        EXPECT_EQ(mission.progressRequired, c.required) << c.value;
    }
}
