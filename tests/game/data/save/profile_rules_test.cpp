#include "game/progress/daily_rewards_master_list.h"
#include "game/progress/mission_master_lists.h"
#include "game/progress/progress_manager.h"
#include "game/squad/cards/team_data.h"
#include "game/store/shop_master_lists.h"
#include "tests/game/data/save/profile_test.h"

using namespace korvanta;

class ProfileRules : public ProfileTest {
protected:
    std::shared_ptr<UserDataInfo> profile = std::make_shared<UserDataInfo>(kUser);
    ProfileRules() { manager.SetUserDataInfo(profile); }
};

TEST_F(ProfileRules, ANewProfileStartsAsStoredOnesExpect) {
    EXPECT_EQ(profile->energyDrinks, 5);
    EXPECT_EQ(profile->slotActive, -1);
    EXPECT_EQ(profile->currentTournamentPlayedIndex, 0);
    EXPECT_EQ(profile->lastTournamentPlayedIndex, -1);
    EXPECT_EQ(profile->selectedBallId, 1);
    EXPECT_EQ(profile->currentOpenedEventStepCount, 1);
    EXPECT_EQ(profile->lastNodeMapCompleted, -2);
    EXPECT_EQ(profile->lastEnergyDrinksCharge, 0);
    EXPECT_EQ(profile->userSessionData->sessionNumber, -1);
}

TEST_F(ProfileRules, ExperienceRaisesOneLevelAtATime) {
    profile->AddXP(60);
    EXPECT_EQ(profile->userLevel, 1);
    profile->AddXP(1000);
    EXPECT_EQ(profile->userLevel, 2);
    const auto& progress = ProgressManager::Instance();
    EXPECT_FLOAT_EQ(progress.PreviousUserXpPercentage(), 0.6f);
    EXPECT_FLOAT_EQ(progress.NewUserXpPercentage(), 960.0f / 150);
    EXPECT_TRUE(progress.UserJustLevelUp());
    profile->userLevel = 4;
    profile->AddXP(1);
    EXPECT_EQ(profile->absUserXP, 1060);
    profile->userLevel = 9;
    profile->CheckLevelCap();
    EXPECT_EQ(profile->userLevel, 4);
    EXPECT_EQ(profile->absUserXP, 700);
}

TEST_F(ProfileRules, PacksAndCansKeepTheirSlots) {
    profile->ChangeXPCan(1, -5);
    EXPECT_EQ(profile->xpCans, (std::vector<std::int32_t>{0, 0, 0}));
    profile->ChangeXPCan(3, 1);
    ExpectLogged("No XP CAN for index 3");
    EXPECT_EQ(profile->GetXpCanAmount(3), 0);

    profile->boosterPackSlots = std::vector{BoosterPackType::Gold, BoosterPackType::Silver};
    profile->AddSlotReadyToOpen(0), profile->AddSlotReadyToOpen(1);
    profile->OnOpenSlot(0);
    EXPECT_EQ(profile->boosterPackSlots, std::vector{BoosterPackType::Silver});
    EXPECT_EQ(profile->slotsReadyToOpen, 2);
    profile->RemoveSlotReadyToOpen(2);
    EXPECT_TRUE(profile->IsSlotReadyToOpen(2));
}

TEST_F(ProfileRules, MissionsCountWithinTheirBar) {
    profile->AddMissionPoint(150);
    EXPECT_EQ(profile->missionGlobalProgress, 100);
    profile->missionGlobalProgress = 5;
    profile->AddMissionPoint(-10);
    EXPECT_EQ(profile->missionGlobalProgress, 0);

    for (const char* id : {"ABC", "d2", "d3"}) {
        profile->missionsData.push_back(std::make_shared<MissionProgressData>());
        profile->missionsData.back()->missionType = MissionType::DAILY_MISSION;
        profile->missionsData.back()->entryId = id;
    }
    EXPECT_EQ(profile->GetMissionProgressData("abc"), profile->missionsData[0]);
    profile->TryDeleteDailyMission(0);
    EXPECT_EQ(profile->missionsData.size(), 3u);
    profile->missionsData.push_back(profile->missionsData[1]);
    profile->TryDeleteDailyMission(0);
    EXPECT_EQ(profile->missionsData.size(), 3u);
    profile->playersCards.push_back("ABC");
    EXPECT_FALSE(profile->HasCard("abc"));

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

TEST_F(ProfileRules, CupsOpenMatchByMatch) {
    Fill<TournamentsTeamsMasterList>(R"([{"Id":"1","TournamentId":"cup1","TeamId":"a"},{"Id":"2","TournamentId":"cup1","TeamId":"b"},
        {"Id":"3","TournamentId":"cup1","TeamId":"c"},{"Id":"4","TournamentId":"cup1","TeamId":"d"}])");
    TournamentsProgressData cup("cup1");
    cup.SetMatchResult(0, 1, 1);
    EXPECT_EQ(cup.lastMatchUnlocked, 0);
    cup.SetMatchResult(0, 2, 1);
    cup.SetMatchResult(5, 2, 1);   // goes to the end, and opens nothing
    EXPECT_EQ(cup.lastMatchUnlocked, 1);
    EXPECT_EQ(cup.matchResults.size(), 2u);
    cup.lastMatchUnlocked = 3, cup.currentDifficultyLevel = cup.highestDifficultyLevel = 2;
    cup.SetMatchResult(3, 1, 0);
    EXPECT_TRUE(cup.tournamentCompleted);
    EXPECT_EQ(cup.highestDifficultyLevel, 3);
    cup.currentDifficultyLevel = 3;
    cup.UnlockNextDifficultyLevel();
    EXPECT_EQ(cup.highestDifficultyLevel, 3);

    for (const auto& [flags, last] : {std::pair{"1101", "c1"}, {"1111", "c3"}, {"0", "c0"}}) {
        profile->tournamentsProgress.clear();
        for (std::size_t i = 0; flags[i]; ++i) {
            profile->tournamentsProgress.push_back(std::make_shared<TournamentsProgressData>("c" + std::to_string(i)));
            profile->tournamentsProgress.back()->tournamentUnlocked = flags[i] == '1';
        }
        profile->SetLastTournamentUnlocked();
        EXPECT_EQ(profile->lastTournamentUnlocked, last) << flags;
    }
}

TEST_F(ProfileRules, EnergyDrinksComeBackOneByOne) {
    GameConstants::energyDrinksChargeTime = 600;
    SetTime(DateTime(2026, 6, 1, 12));
    const std::int64_t now = DateTimeManager::Instance()->GetLocalDateTime().Ticks();
    const auto ago = [&](int seconds) { return now - seconds * TimeSpan::kPerSecond; };

    const struct {
        int drinks;
        std::int64_t timer;
        int drinksAfter;
        std::int64_t timerAfter;
    } starts[] = {{1, ago(1450), 3, ago(250)}, {1, ago(3000), 5, -1}, {6, ago(700), 6, -1},
                  {1, ago(-50), 1, ago(-50)},  {2, 0, 5, -1},         {2, -1, 2, -1}};
    for (const auto& c : starts) {
        profile->energyDrinks = c.drinks, profile->lastEnergyDrinksCharge = c.timer;
        profile->CheckEnergyDrinksAtStart(true);
        EXPECT_EQ(profile->energyDrinks, c.drinksAfter) << c.timer;
        EXPECT_EQ(profile->lastEnergyDrinksCharge, c.timerAfter) << c.timer;
    }
    // Without a period all are there at once.
    GameConstants::energyDrinksChargeTime = 0;
    profile->energyDrinks = 1, profile->lastEnergyDrinksCharge = ago(1);
    profile->CheckEnergyDrinksAtStart(false);
    EXPECT_EQ(profile->energyDrinks, 5);
    GameConstants::energyDrinksChargeTime = 600;

    profile->energyDrinks = 2, profile->lastEnergyDrinksCharge = 5;
    profile->ChangeEnergyDrinkAmount(3, true);
    EXPECT_EQ(profile->lastEnergyDrinksCharge, -1);
    profile->ChangeEnergyDrinkAmount(-1, true);
    EXPECT_EQ(profile->lastEnergyDrinksCharge, now);
    EXPECT_EQ(profile->GetEnergyDrinkChargeRemainingTime(), 600);
    EXPECT_FALSE(profile->CheckEnergyDrinksCharge(true));
    Clock::Skip(600);
    EXPECT_TRUE(profile->CheckEnergyDrinksCharge(true));
    EXPECT_EQ(profile->energyDrinks, 5);
}

TEST_F(ProfileRules, OffersEndAndGiftsPayOnceADay) {
    Fill<PacksOffersMasterList>(R"([{"Id":"1","PackOfferType":1,"OfferDuration":3}])");
    SetTime(DateTime(2026, 6, 1, 23, 50));
    profile->LoadCurrentPackOffer();
    EXPECT_EQ(profile->currentPackOffer, PackOfferType::STARTER_PACK);
    profile->packsDailyGifts = std::vector{PackDailyGift(1, 20), PackDailyGift(3, 5), PackDailyGift(1, 1)};
    Clock::Skip(9 * 60);
    EXPECT_EQ(profile->CheckAcquiredDailyGifts(), 0);
    Clock::Skip(6 * 60);
    EXPECT_EQ(profile->CheckAcquiredDailyGifts(), 26);
    ASSERT_EQ(profile->packsDailyGifts.size(), 1u);
    Clock::Skip(3 * 86400);
    EXPECT_EQ(profile->CheckAcquiredDailyGifts(), 5);
    EXPECT_EQ(profile->hardCurrency, 31);

    profile->LoadCurrentPackOffer();
    EXPECT_EQ(profile->currentPackOffer, PackOfferType::NONE);
    profile->LoadCurrentPackOffer();
    EXPECT_EQ(profile->currentPackOffer, PackOfferType::STARTER_PACK);
    profile->AddPackAcquired(PackOfferType::STARTER_PACK);
    EXPECT_EQ(profile->packsAcquired, 2);
    profile->LoadCurrentPackOffer();
    EXPECT_EQ(profile->currentPackOffer, PackOfferType::NONE);
}

TEST_F(ProfileRules, TheRewardCalendarFollowsTheDays) {
    Fill<DailyRewardsMasterList>(R"([{"Id":"1","CalendarId":0,"Amount":1},{"Id":"2","CalendarId":0,"Amount":2},
                                     {"Id":"3","CalendarId":1,"Amount":3},{"Id":"4","CalendarId":1,"Amount":4}])");
    GameConstants::minTimeBetweenRewards = 12, GameConstants::maxTimeBetweenRewards = 48, GameConstants::maxRewardsNumber = 7;
    SetTime(DateTime(2026, 6, 1, 20));
    UserSessionData& session = *profile->userSessionData;
    const auto next = [&](double hours) {
        Clock::Skip(hours * 3600);
        session.mustShowDailyRewards = false;
        session.OnNewSession();
        return session.mustShowDailyRewards;
    };
    EXPECT_FALSE(next(0));   // the very first
    EXPECT_EQ(session.sessionNumber, 0);
    EXPECT_FALSE(next(3));   // the same day
    EXPECT_FALSE(next(3));   // the next one, but too soon; 2 o'clock now counts
    EXPECT_FALSE(next(20));
    EXPECT_TRUE(next(20));
    EXPECT_EQ(session.currentRewardIndex, 1);
    const int calendar = session.currentCalendar;
    EXPECT_TRUE(next(24));
    EXPECT_EQ(session.currentRewardIndex, 2);
    // This calendar has only two days: another begins.
    EXPECT_TRUE(next(24));
    EXPECT_EQ(session.currentRewardIndex, 1);
    EXPECT_NE(session.currentCalendar, calendar);
    EXPECT_TRUE(next(72));   // too long a pause
    EXPECT_EQ(session.currentCalendar, calendar);
    EXPECT_EQ(session.currentRewardIndex, 1);
    EXPECT_FALSE(next(-100));   // the clock was set back
    // No rewards in the catalog
    Fill<DailyRewardsMasterList>("[]");
    EXPECT_FALSE(next(24));
}

TEST_F(ProfileRules, ADoubleGivesExperienceAndReservesMoveUp) {
    GameConstants::repeatedXPBonusDict[PlayerQuality::COMMON] = 4;
    const auto kit = std::make_shared<UserDataTeamKit>(kUser);
    UserDataTeamPlayers squad(profile, kit);
    for (const char* id : {"k", "a", "b", "c", "s", "nobody"}) squad.AddPlayer(id);
    ASSERT_EQ(squad.players.size(), 5u);
    EXPECT_EQ(profile->playersCards, std::vector<std::string>{"s"});   // the only one for the album
    EXPECT_TRUE(squad.players[0]->justAdded);
    squad.AddPlayer(std::make_shared<PlayerDataProps>("A", ""));
    EXPECT_EQ(squad.players.size(), 5u);
    EXPECT_EQ(squad.GetPlayerData("a")->absXP, 4);
    EXPECT_EQ(squad.GetGoalkeepersAmount(), 1);
    EXPECT_EQ(squad.GetPlayerIds(), "k, a, b, c, s");

    squad.SaveTeam(std::vector<std::string>{"k", "a", "s"}, 1);
    squad.RemovePlayer(squad.players[1]);   // "a"
    EXPECT_EQ(squad.teamPlayerIds, (std::vector<std::string>{"k", "b", "s"}));
    const auto team = squad.GetTeamData();
    EXPECT_EQ(team->teamId, "640000000000000001");
    EXPECT_EQ(team->goalKeeper, "k");
    EXPECT_EQ(team->players, (std::vector<std::string>{"b", "s", "", "", "", ""}));
    EXPECT_EQ(team->playerDatas.size(), 10u);
    EXPECT_EQ(team->playerDatas[2], squad.GetPlayerData("s"));
    EXPECT_EQ(team->playerDatas[3], nullptr);
}

TEST_F(ProfileRules, CardsFollowTheCatalogsLevels) {
    UserDataTeamPlayers squad(kUser);
    squad.players.push_back(std::make_shared<PlayerDataProps>("a", ""));
    const auto& card = *squad.players[0];
    squad.SetMaxPlayerAbsXPQuality();
    squad.players[0]->absXP = 500;
    squad.RefreshPlayersLevelIfNecessary();
    EXPECT_EQ(card.absXP, 500);
    squad.maxPlayerAbsXpByQuality = SavedList<std::int32_t>::Absent();
    squad.RefreshPlayersLevelIfNecessary();
    EXPECT_EQ(card.absXP, 9);   // the last of level 1
    EXPECT_EQ(squad.maxPlayerAbsXpByQuality.size(), 5u);
}

TEST_F(ProfileRules, WhatComesFromOutsideIsBroughtWithinTheGamesLimits) {
    profile->userLevel = 99, profile->slotActive = 7, profile->currentTournamentPlayedIndex = 3, profile->missionGlobalProgress = -4;
    profile->kickBallsHighScore = SavedList<std::int32_t>::Absent(), profile->workingOutSlots.resize(1);
    profile->userSessionData->currentRewardIndex = -3;
    profile->MendLimits();
    EXPECT_EQ(profile->userLevel, 4);
    EXPECT_EQ(profile->slotActive, -1);
    EXPECT_EQ(profile->currentTournamentPlayedIndex, -1);
    EXPECT_EQ(profile->missionGlobalProgress, 0);
    EXPECT_EQ(profile->kickBallsHighScore.size(), 6u);
    EXPECT_EQ(profile->workingOutSlots.size(), 3u);
    EXPECT_EQ(profile->userSessionData->currentRewardIndex, 0);
    Fill<UserLevelProgressMasterList>("[]");
    profile->MendLimits();
    EXPECT_EQ(profile->userLevel, 4);

    UserDataTeamPlayers squad(kUser);
    for (const char* id : {"k", "a", "b"}) squad.players.push_back(std::make_shared<PlayerDataProps>(id, ""));
    squad.players[1]->quality = static_cast<PlayerQuality>(77), squad.players[1]->absLevel = -5;
    squad.defFormation = 9, squad.teamPlayerIds = std::vector<std::string>{"gone", "a"};
    squad.MendLimits();
    EXPECT_EQ(squad.players[1]->quality, PlayerQuality::MYTHICAL);
    EXPECT_EQ(squad.players[1]->absLevel, 6);
    EXPECT_EQ(squad.defFormation, 2);
    ASSERT_EQ(squad.teamPlayerIds.size(), 10u);
    EXPECT_EQ(squad.teamPlayerIds[0], "k");
    EXPECT_EQ(squad.teamPlayerIds[2], "b");
}
