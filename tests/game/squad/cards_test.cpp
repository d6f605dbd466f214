/*
 * Checks the rules of the cards without a screen: experience and levels, selling price, tiredness,
 * injuries and other conditions, the price of recovery, replacements and the captain. The tests
 * fill the tables they need and set the static GameConstants themselves. Conditions are worked out
 * from the clock when they are asked for, so the tests set the time and then ask. The order of
 * these steps matters, as a card remembers when its stamina was last set and how long its waits
 * last.
 */
#include "game/match/flow/injuries_master_list.h"
#include "game/progress/missions/manager_actions_tracker.h"
#include "game/squad/cards/recovery.h"
#include "game/squad/cards/team_data.h"
#include "tests/game/data/save/profile_test.h"

namespace korvanta {

class CardsTest : public ProfileTest {
protected:
    static std::shared_ptr<PlayerDataProps> Card(const char* id) { return std::make_shared<PlayerDataProps>(id, ""); }
};

TEST_F(CardsTest, OneScaleOfExperienceRunsOverAllQualities) {
    Fill<PlayerLevelProgressMasterList>(
        R"([{"Id":"1","AbsLevel":1,"QualityLevel":1,"RequiredXP":10},{"Id":"2","AbsLevel":2,"QualityLevel":2,"RequiredXP":20},
        {"Id":"3","AbsLevel":3,"QualityLevel":3,"RequiredXP":30},{"Id":"4","PlayerQuality":1,"AbsLevel":2,"QualityLevel":1,"RequiredXP":40},
        {"Id":"5","PlayerQuality":1,"AbsLevel":3,"QualityLevel":2,"RequiredXP":50}])");
    auto& levels = PlayerLevelProgressMasterList::Instance();
    levels.SetMaximumLevels();
    using enum PlayerQuality;
    // Levels are absolute and go on from one quality to the next. The common ones need 10, 20 and
    // 30, so the rare ones begin at 60, and the first of them, absolute level 2, ends at 60 + 40 =
    // 100. For a quality without rows the answer is -1.
    EXPECT_EQ(levels.GetBaseAbsXPForLevel(RARE, 2), 60);
    EXPECT_EQ(levels.GetRequiredAbsXPForLevel(RARE, 2), 100);
    EXPECT_EQ(levels.GetBaseAbsXPForLevel(COMMON, 1), 0);
    EXPECT_EQ(levels.GetBaseAbsXPForLevel(EPIC, 1), -1);
    // Rare cards begin at absolute level 2, so 3 is the second level of their quality.
    EXPECT_EQ(PlayerDataProps::GetQualityLevel(RARE, 3), 2);
    for (const auto& [quality, xp, level] : {std::tuple(RARE, 100, 3), std::tuple(RARE, 150, 3), std::tuple(COMMON, 9, 1)})
        EXPECT_EQ(levels.GetAbsLevelFromAbsXP(quality, xp), level);
    // A rare card has at least the 60 with which its quality begins, and at most the 100 with
    // which its last level begins.
    EXPECT_EQ(levels.CapAbsXPByQuality(RARE, 10), 60);
    EXPECT_EQ(levels.CapAbsXPByQuality(RARE, 500), 100);
    // Level 2 of the common ones runs from 10 to 29. What lies above or below is moved to the
    // nearer end, as 30 would already be level 3.
    EXPECT_EQ(levels.CapAbsXPByAbsLevel(COMMON, 2, 35), 29);
    EXPECT_EQ(levels.CapAbsXPByAbsLevel(COMMON, 2, 5), 10);
    EXPECT_EQ(levels.CapAbsXPByAbsLevel(RARE, 3, 150), 150);   // a full card keeps what it has
}

TEST_F(CardsTest, ACallRaisesOneLevelAndTheRestIsKept) {
    const auto card = Card("a");   // three levels of 10
    EXPECT_FALSE(card->AddXP(0));
    // Level 3 begins at 20, so 25 points would be enough for it, but one call stops at level 2.
    // The next call goes on from there, with a single point.
    EXPECT_TRUE(card->AddXP(25));
    EXPECT_EQ(card->absLevel, 2);
    EXPECT_TRUE(card->JustLeveledUp());
    EXPECT_TRUE(card->AddXP(1));
    EXPECT_EQ(card->absLevel, 3);
    EXPECT_EQ(card->absXP, 30);   // the top level is full
    // The answer tells whether anything was added, and to a full card nothing can be.
    EXPECT_FALSE(card->AddXP(5));
    EXPECT_EQ(card->GetLevelXPNorm(), 1);
    card->Evolve();
    EXPECT_EQ(card->quality, PlayerQuality::RARE);
}

TEST_F(CardsTest, WhatHeHasLearnedIsPaidWhenHeIsSold) {
    Fill<GameConstantsMasterList>(R"([{"Id":"SellValueCommonInitial","Value":"100"},{"Id":"SellValueCommon","Value":"7"}])");
    const auto card = Card("a");
    // 100 to begin with and 7 for each level: 107 at level 1. Ten points bring level 2 and so 114.
    EXPECT_EQ(card->GetSellingPrice(), 107);
    card->AddXP(10);
    EXPECT_EQ(card->GetSellingPrice(), 114);
}

TEST_F(CardsTest, ConditionsHealWithTheClock) {
    const DateTime noon(2026, 3, 1, 12);
    SetTime(noon);
    const auto card = Card("a");
    GameConstants::recoverFullStaminaInSeconds = 3600;
    card->UpdateStaminaValue(0.1f);
    EXPECT_TRUE(card->IsLowOnStamina());
    EXPECT_FALSE(card->IsReadyToUse());
    SetTime(noon + TimeSpan::FromSeconds(1800));
    // Half of the 3600 seconds give back half of the stamina: 0.1 + 0.5. The 0.4 still missing
    // takes 1440 seconds.
    EXPECT_NEAR(card->GetStamina(), 0.6f, 1e-4);
    EXPECT_NEAR(card->GetStaminaRecoveryTimeInSecs(), 1440, 1);
    // Stamina set 30 hours in the future is what a clock that was set back looks like. The stored
    // 0.1 stands, and healing counts from now on, so 1800 seconds later it is 0.6 again.
    card->staminaUpdateTimeStampTicks += 30 * TimeSpan::kPerHour;
    EXPECT_NEAR(card->GetStamina(), 0.1f, 1e-4) << "a clock that was set back tires nobody";
    SetTime(noon + TimeSpan::FromSeconds(3600));
    EXPECT_NEAR(card->GetStamina(), 0.6f, 1e-4) << "and lengthens no wait";
    SetTime(noon + TimeSpan::FromSeconds(1800));
    // With no time to recover there is nothing to divide by, and the card counts as rested.
    GameConstants::recoverFullStaminaInSeconds = 0;   // before the table is read
    EXPECT_EQ(card->GetStamina(), 1);

    Fill<InjuriesMasterList>(R"([{"Id":"injury1","DurationCommon":1}])");
    Fill<GameConstantsMasterList>(R"([{"Id":"RecoverInjuryCostInGems","Value":"14400"}])");   // for a day
    card->SetInjury(1);
    // The injury lasts one minute, and 14400 for the 1440 minutes of a day make 10.
    EXPECT_EQ(GetRecoveryPrice(*card, PlayerConditionState::Injured), 10);
    card->SetWorkingOut(30);
    // The injury began 1800 seconds after noon, so it still holds at 1859 and is over at 1860. The
    // workout of 30 seconds has ended before that.
    SetTime(noon + TimeSpan::FromSeconds(1859));
    EXPECT_TRUE(card->IsInjured());
    SetTime(noon + TimeSpan::FromSeconds(1860));
    EXPECT_FALSE(card->IsInjured());
    EXPECT_TRUE(card->IsTrainingTimeFinished());
    EXPECT_EQ(GetRecoveryPrice(*card, PlayerConditionState::WorkingOut), 0);
    // A workout that has run its time still keeps him busy until it is cleared.
    EXPECT_FALSE(card->IsReadyToUse());   // still in the gym
    card->ClearWorkingOut();
    EXPECT_TRUE(card->IsReadyToUse());
}

TEST_F(CardsTest, ALittleTirednessCostsOneAGemAndATeamNothing) {
    Fill<GameConstantsMasterList>(R"([{"Id":"RecoverStaminaCostInGems","Value":"8"}])");
    GameConstants::recoverFullStaminaInSeconds = 3600;
    TeamData team;
    team.playerDatas = {Card("a"), Card("b")};
    for (const auto& card : team.playerDatas) card->UpdateStaminaValue(0.94f);
    // 0.06 of the stamina is missing, which at 8 for all of it makes 0.48. A single card pays 1
    // for that, while the two together, with 0.96, pay nothing.
    EXPECT_EQ(GetRecoveryPrice(*team.playerDatas[0], PlayerConditionState::LowStamina), 1);
    EXPECT_EQ(GetRecoveryPrice(team), 0);
}

TEST_F(CardsTest, AFlightWestwardsTiresNobodyAndNoWaitGrows) {
    SetTime(DateTime(2026, 3, 1, 12));
    GameConstants::recoverFullStaminaInSeconds = 3600;
    const auto card = Card("a");
    card->UpdateStaminaValue(0.8f);
    card->SetSuspension(60), card->SetWorkingOut(30);
    // The clock goes back nine hours. What was left of each wait stays as it was and runs on from
    // the new time, so one minute later both are over and the stamina has grown by 60 / 3600, to
    // about 0.817.
    SetTime(DateTime(2026, 3, 1, 3));
    EXPECT_NEAR(card->GetStamina(), 0.8f, 1e-4);
    EXPECT_EQ(card->GetSuspensionRecoveryTimeInSecs(), 60);
    EXPECT_EQ(card->GetWorkingOutRecoveryTimeInSecs(), 30);
    SetTime(DateTime(2026, 3, 1, 3, 1));
    EXPECT_GT(card->GetStamina(), 0.81f);
    EXPECT_FALSE(card->IsSuspended());
    EXPECT_TRUE(card->IsTrainingTimeFinished());
}

TEST_F(CardsTest, DisabledStartersAreReplacedByTheLikeliest) {
    using enum PlayerType;
    // Slots 0 to 6 are the starters and 7 to 9 the bench. Each case says who cannot play and who
    // is then expected in the slots listed as disabled.
    struct Case {
        const char* what;
        std::vector<int> disabled;
        std::vector<PlayerType> bench;
        std::vector<int> benchDisabled;
        bool replaced;
        std::vector<int> expected;   // who stands in the disabled slots, by his first slot
    };
    const std::vector<PlayerType> starters{Gk, Def, Def, Mid, Mid, Fwd, Fwd};
    // For the midfielder in slot 3 the bench has a defender, a forward and a midfielder: 9 is
    // taken, and if he is busy too, the forward 8 before the defender. With two defenders out,
    // slot 1 chooses first and gets defender 7, which leaves midfielder 8 for slot 2. With four
    // out nobody is moved at all.
    for (const auto& test :
         {Case{"type goes before order", {3}, {Def, Fwd, Mid}, {}, true, {9}}, Case{"the next best", {3}, {Def, Fwd, Mid}, {9}, true, {8}},
          Case{"the first one chooses", {1, 2}, {Def, Mid, Fwd}, {}, true, {7, 8}},
          Case{"one too many", {1, 2, 3, 4}, {Def, Mid, Fwd}, {}, false, {1, 2, 3, 4}}}) {
        TeamData team;
        for (std::size_t slot = 0; slot < 10; ++slot) {
            auto card = Card("a");
            // The id is the slot where he began, so that later it tells who has moved where.
            card->playerId = std::to_string(slot);
            card->playerType = slot < 7 ? starters[slot] : test.bench[slot - 7];
            team.playerDatas.push_back(card);
        }
        for (const auto& slots : {test.disabled, test.benchDisabled})
            for (const int slot : slots) team.playerDatas[slot]->SetWorkingOut(100);
        // Seven of the ten must be fit, whether they start or sit on the bench.
        EXPECT_EQ(team.HasEnoughReadyPlayers(), test.disabled.size() + test.benchDisabled.size() <= 3);
        EXPECT_EQ(team.ReplaceDisabledPlayers(), test.replaced) << test.what;
        std::vector<int> now;
        for (const int slot : test.disabled) now.push_back(std::stoi(team.playerDatas[slot]->playerId));
        EXPECT_EQ(now, test.expected) << test.what;
        if (test.replaced) {
            // The list of players leaves out the keeper, so it lags one behind the slots. No case
            // disables slot 0, for which there would be no place in it.
            EXPECT_EQ(team.players.at(static_cast<std::size_t>(test.disabled[0]) - 1), std::to_string(test.expected[0]));
        }
    }
}

TEST_F(CardsTest, TheSquadsCaptainLeadsUntilAnotherIsChosen) {
    auto squad = std::make_shared<UserDataTeamPlayers>(kUser);
    squad->captainId = std::string("Ann");
    manager.SetUserDataTeamPlayers(squad);
    TeamData team;
    // The team has no captain of its own yet and asks the squad. Capitals make no difference: Ann
    // is also ann.
    EXPECT_TRUE(team.IsCaptain("ann"));
    team.SetCaptain("bob");
    EXPECT_FALSE(team.IsCaptain("ann"));
}

}   // namespace korvanta
