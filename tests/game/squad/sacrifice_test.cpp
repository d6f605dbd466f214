/*
 * Checks what a card gains and costs when other cards and cans of experience are given up for it.
 * First the result is worked out without changing anything, then it is asked whether the club
 * still has what is offered, and in the end Upgrade or Evolve takes it away and saves. The fixture
 * sets the prices and the contents of the three kinds of cans.
 */
#include "game/squad/development/sacrifice.h"

#include "tests/game/data/save/profile_test.h"

namespace korvanta {

class SacrificeTest : public ProfileTest {
protected:
    SacrificeTest() {
        Fill<GameConstantsMasterList>(R"([{"Id":"SacrificeCost","Value":"50"},{"Id":"SacrificeXpPercentage","Value":"20"},
            {"Id":"SacrificeMinimumXp","Value":"3"},{"Id":"TwoStarsEvolve","Value":"4000"}])");
        GameConstants::xpCanContent = {5, 11, 1000};
    }
    static std::shared_ptr<PlayerDataProps> Card(const char* id, int xp = 0) {
        auto card = std::make_shared<PlayerDataProps>(id, "");
        card->absXP = xp;
        return card;
    }
    // The club holds the very cards of the test, not copies, which matters to those who ask
    // whether a card is still there. Of the cans, only the first kind is filled.
    void SetClub(std::vector<std::shared_ptr<PlayerDataProps>> cards, std::int32_t cans) {
        auto profile = std::make_shared<UserDataInfo>(1, "", "");
        profile->xpCans = {cans, 0, 0};
        auto squad = std::make_shared<UserDataTeamPlayers>(profile, nullptr);
        squad->players = std::move(cards);
        manager.SetUserDataInfo(profile);
        manager.SetUserDataTeamPlayers(squad);
    }
};

TEST_F(SacrificeTest, OfferedExperienceIsPaidEvenBeyondTheHighestLevel) {
    const auto target = Card("a");   // three levels of 10
    const struct {
        const char* name;
        Sacrifice sacrifice;
        int level, xp, price;
        bool isMaxed;
    } cases[] = {{"nothing", {}, 1, 0, 0, false},
                 {"a poor card gives the least", {{Card("b", 5)}}, 1, 3, 1, false},
                 {"a good one gives its share", {{Card("b", 50)}}, 2, 10, 5, false},
                 {"cans count in full", {{Card("b")}, {0, 1, 0}}, 2, 14, 7, false},
                 {"the rest is lost", {{}, {0, 0, 1}}, 3, 30, 500, true}};
    for (const auto& one : cases) {
        const UpgradeResult result = GetUpgradeResult(*target, one.sacrifice);
        EXPECT_EQ(result.absLevel, one.level) << one.name;
        EXPECT_EQ(result.absXP, one.xp) << one.name;
        EXPECT_EQ(result.price, one.price) << one.name;
        EXPECT_EQ(result.willBeMaxed, one.isMaxed) << one.name;
    }
}

TEST_F(SacrificeTest, OnlyWhatTheClubStillHasIsGivenUp) {
    const auto target = Card("a"), helper = Card("b");
    SetClub({target, helper}, 1);
    EXPECT_TRUE(IsStillThere(*target, {{helper}, {1, 0, 0}}));
    EXPECT_FALSE(IsStillThere(*target, {{}, {2, 0, 0}}));
    // Another card with the same id does not count, neither as helper nor, in the next line, as
    // the one to be improved.
    EXPECT_FALSE(IsStillThere(*target, {{Card("b")}}));
    EXPECT_FALSE(IsStillThere(*Card("a"), {{helper}}));
}

TEST_F(SacrificeTest, WhatIsGivenUpIsGoneForGood) {
    for (const auto grow : {Upgrade, Evolve}) {
        const auto target = Card("a"), helper = Card("b");
        SetClub({target, helper}, 2);
        grow(*target, {{helper}, {1, 0, 0}});
        // Read back from the save, so it is not enough that the helper and the can are gone from
        // memory.
        EXPECT_EQ(UserDataTeamPlayers::ReadFromLocal()->players.size(), 1u);
        EXPECT_EQ(UserDataInfo::ReadFromLocal()->xpCans[0], 1);
    }
}

TEST_F(SacrificeTest, OnlyFullGrownPlayersAsGoodAsHeHelpHimEvolve) {
    const auto target = Card("r"), equal = Card("r"), lower = Card("a");
    EXPECT_FALSE(HelpsToEvolve(*target, *equal));
    // Now both are at the top of their quality. The common card still cannot help the rare one,
    // though it is good enough for one of its own kind.
    equal->absLevel = 4, lower->absLevel = 3;
    EXPECT_TRUE(HelpsToEvolve(*target, *equal));
    EXPECT_FALSE(HelpsToEvolve(*target, *lower));
    EXPECT_TRUE(HelpsToEvolve(*lower, *lower));
    EXPECT_EQ(GetEvolutionSlots(PlayerQuality::RARE), 3);
    EXPECT_EQ(GetEvolutionPrice(PlayerQuality::RARE), 4000);
    // Nothing lies above this quality, so it has no places to fill.
    EXPECT_EQ(GetEvolutionSlots(PlayerQuality::MYTHICAL), 0);
}

}   // namespace korvanta
