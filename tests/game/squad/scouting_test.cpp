#include "game/squad/development/scouting.h"

#include <numeric>
#include <set>

#include "game/squad/scouting_master_list.h"
#include "tests/game/data/save/profile_test.h"

namespace korvanta {

class ScoutingTest : public ProfileTest {
protected:
    ScoutingTest() {
        Fill<ScoutingMasterList>(R"([{"Id":"level1","FreeQuality":0,"FreeMinXP":5,"FreeMaxXP":9,"PremiumQuality":1,"PremiumMinXP":31,
            "PremiumMaxXP":35,"FeatureQuality":3}])");
    }
    static void FillPlayers(int common) {
        std::string rows;
        const auto add = [&rows](int amount, int quality, int collectable) {
            for (int i = 0; i < amount; ++i)
                rows += Format(R"({0}{{"Id":"{1}{2}{3}","PlayerQuality":{1},"CollectablePack":{3}}})", rows.empty() ? "" : ",", quality, i,
                               collectable);
        };
        add(common, 0, 1), add(8, 1, 0), add(1, 3, 1), add(20, 0, 2);
        Fill<PlayerPropertiesMasterList>("[" + rows + "]");
    }
};

TEST_F(ScoutingTest, GoodOnesStandAroundBetterOnesAndTheStar) {
    FillPlayers(16);
    const auto offers = DrawScoutingOffers(7);   // beyond the table: its last row
    ASSERT_EQ(offers.size(), 25u);
    std::set<std::string> ids;
    for (int place = 0; place < 25; ++place) {
        const auto& offer = offers[place];
        const auto card = MakeOfferedCard(offer);
        const bool isEdge = place / 5 % 4 == 0 || place % 5 % 4 == 0;
        EXPECT_EQ(card->quality, isEdge ? PlayerQuality::COMMON : place == 12 ? PlayerQuality::LEGENDARY : PlayerQuality::RARE) << place;
        EXPECT_TRUE(ids.insert(offer.playerId).second) << "offered twice";
    }
    EXPECT_GE(offers[12].absXP, PlayerLevelProgressMasterList::Instance().GetBaseAbsXPForLevel(PlayerQuality::LEGENDARY, 5));
    FillPlayers(15);
    EXPECT_TRUE(DrawScoutingOffers(1).empty());
}

// They are known by their experience alone, which buys fewer levels where these cost more.
TEST_F(ScoutingTest, ANewTableOfLevelsBringsOthers) {
    FillPlayers(16);
    const auto profile = std::make_shared<UserDataInfo>(kUser);
    UserDataTeamPlayers squad(profile, nullptr);
    const auto start = [&squad](int firstLevel, const std::string& scouting) {
        std::string rows;
        for (int quality = 0; quality < 5; ++quality)
            rows += Format(R"(,{{"Id":"{0}","PlayerQuality":{0},"AbsLevel":{1},"QualityLevel":1,"RequiredXP":{2}}})", quality, quality + 1,
                           quality == 0 ? firstLevel : 10);
        Fill<PlayerLevelProgressMasterList>("[" + rows.substr(1) + "]");
        PlayerLevelProgressMasterList::Instance().SetMaximumLevels();
        Fill<ScoutingMasterList>("[" + scouting + "]");
        squad.RefreshPlayersLevelIfNecessary();
    };
    const std::string range = R"({{"Id":"1","FreeMaxXP":9,"PremiumQuality":1,"PremiumMinXP":{0},"PremiumMaxXP":{1},"FeatureQuality":3}})";
    start(10, Format(range, 10, 20));
    EXPECT_TRUE(profile->scoutingPrizes.empty()) << "before the first visit";
    profile->scoutingPrizes = DrawScoutingOffers(1), profile->scoutingOutItems = std::vector{7};
    start(10, Format(range, 50, 60));
    EXPECT_LT(profile->scoutingPrizes[6].absXP, 20) << "the same levels";
    start(50, Format(range, 50, 60));
    EXPECT_GE(profile->scoutingPrizes[6].absXP, 50);
    EXPECT_TRUE(profile->scoutingOutItems.empty());
    start(90, "");
    EXPECT_EQ(profile->scoutingPrizes.size(), 25u) << "no others can be found";
}

TEST_F(ScoutingTest, FreeRollsStayOnTheEdgeAndPassWhatIsTaken) {
    EXPECT_EQ(GetScoutingRound(true, {1, 2, 12}), std::vector<int>({0, 3, 4, 9, 14, 19, 24, 23, 22, 21, 20, 15, 10, 5}));
    EXPECT_EQ(GetScoutingRound(false, {0, 24}).size(), 23u);
    std::vector<std::int32_t> edge = {0, 1, 2, 3, 4, 5, 9, 10, 14, 15, 19, 20, 21, 22, 23, 24};
    EXPECT_TRUE(GetScoutingRound(true, edge).empty());
    std::vector<std::int32_t> allButTheStar;
    for (int place = 0; place < 25; ++place)
        if (place != 12) allButTheStar.push_back(place);
    EXPECT_EQ(GetScoutingRound(true, allButTheStar), std::vector<int>({12})) << "the last one is found by every roll";
    const auto steps = GetScoutingSteps(3);
    EXPECT_NEAR(steps.back(), 0.74f, 0.01f);
    EXPECT_NEAR(std::accumulate(steps.begin(), steps.end(), 0.0f), 10, 1);
}

// As much as his level's number
TEST_F(ScoutingTest, AScoutedPlayerBringsALittleExperienceOfHisOwn) {
    const struct { int offered, level, xp; } cases[] = {{5, 1, 6}, {9, 2, 10}, {19, 3, 30}, {25, 3, 25}};   // of three levels with 10 each
    for (const auto& one : cases) {
        const auto card = MakeOfferedCard(ScoutingItem("a", one.offered, one.offered + 1));
        EXPECT_EQ(card->absLevel, one.level) << one.offered;
        EXPECT_EQ(card->absXP, one.xp) << one.offered;
    }
}

}   // namespace korvanta
