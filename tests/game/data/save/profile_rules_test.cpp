/*
 * Checks the rules that a profile and a squad keep in memory: starting values, the daily reward
 * calendar, doubles and reserves, and the repair of values out of range. The tests replace
 * catalogs through Fill and set global constants, then call a rule and compare the fields it
 * changed. Time is simulated, so days pass by skipping the clock. Much of the order matters:
 * maxima of the level table are recorded before the table changes, and a session is begun before
 * the next reward is asked for.
 */
#include "game/progress/rewards/daily_rewards_master_list.h"
#include "game/progress/user_level.h"
#include "game/squad/cards/team_data.h"
#include "game/store/pack_offers.h"
#include "tests/game/data/save/profile_test.h"

using namespace korvanta;

using ProfileRules = CurrentProfileTest;

// Several starting values are not zero. A session number of -1 lets the first OnNewSession count
// up to 0, and a slotActive of -1 is also what MendLimits puts in place of a slot out of range.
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

TEST_F(ProfileRules, TheRewardCalendarFollowsTheDays) {
    Fill<DailyRewardsMasterList>(R"([{"Id":"1","CalendarId":0,"Amount":1},{"Id":"2","CalendarId":0,"Amount":2},
                                     {"Id":"3","CalendarId":1,"Amount":3},{"Id":"4","CalendarId":1,"Amount":4}])");
    // A reward needs a new day, at least 12 hours and at most 48 since the session that last
    // counted.
    GameConstants::minTimeBetweenRewards = 12, GameConstants::maxTimeBetweenRewards = 48, GameConstants::maxRewardsNumber = 7;
    SetTime(DateTime(2026, 6, 1, 20));
    UserSessionData& session = *profile->userSessionData;
    // Clears the flag before the session begins, so that a true left over from the step before
    // cannot pass for a new reward.
    const auto next = [&](double hours) {
        Clock::Skip(hours * 3600);
        session.mustShowDailyRewards = false;
        session.OnNewSession();
        return session.mustShowDailyRewards;
    };
    // The clock starts at 20:00 on 1 June. The steps lead to 23:00, then 2:00 on the 2nd, 22:00 on
    // the 2nd, which is still the same day, and 18:00 on the 3rd, which is a new day after 20
    // hours and gives the first reward.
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
    // 72 hours are more than the 48 allowed, so the count starts again at 1. A new calendar is
    // taken as well, and with two of them that is the first one again.
    EXPECT_TRUE(next(72));   // too long a pause
    EXPECT_EQ(session.currentCalendar, calendar);
    EXPECT_EQ(session.currentRewardIndex, 1);
    Clock::Skip(72 * 3600);
    EXPECT_TRUE(session.IsTimeForAReward());   // whoever asks before changes nothing
    EXPECT_TRUE(next(0));
    EXPECT_NE(session.currentCalendar, calendar);
    // The clock was set back. Whoever never ends the game is only asked.
    for (const int hours : {-100, 24}) {
        // After 100 hours back and 24 forward the clock is still 76 hours behind the last session,
        // yet the reward is due: a player need not wait until the old time is reached again.
        Clock::Skip(hours * 3600);
        EXPECT_EQ(session.IsTimeForAReward(), hours > 0);
    }
    // It was a year ahead once, at another start.
    session.lastSessionTicks += 365 * TimeSpan::kPerDay;
    // The same holds for a stored time that lies a year ahead: nothing at once, but a reward one
    // day later.
    for (const int hours : {0, 24}) {
        Clock::Skip(hours * 3600);
        EXPECT_EQ(session.IsTimeForAReward(), hours > 0);
    }
    // No rewards in the catalog
    Fill<DailyRewardsMasterList>("[]");
    EXPECT_FALSE(next(24));
}

TEST_F(ProfileRules, ADoubleGivesExperienceAndReservesMoveUp) {
    GameConstants::repeatedXPBonusDict[PlayerQuality::COMMON] = 4;
    const auto kit = std::make_shared<UserDataTeamKit>(kUser);
    UserDataTeamPlayers squad(profile, kit);
    // "nobody" is not in the catalog and is left out, so six ids give five cards.
    for (const char* id : {"k", "a", "b", "c", "s", "nobody"}) squad.AddPlayer(id);
    ASSERT_EQ(squad.players.size(), 5u);
    EXPECT_EQ(profile->playersCards, std::vector<std::string>{"s"});   // the only one for the album
    EXPECT_TRUE(squad.players[0]->justAdded);
    // The upper-case "A" is found as "a": no sixth card appears, and the card already there gains
    // the 4 points set for a common double.
    squad.AddPlayer(std::make_shared<PlayerDataProps>("A", ""));
    EXPECT_EQ(squad.players.size(), 5u);
    EXPECT_EQ(squad.GetPlayerData("a")->absXP, 4);
    EXPECT_FALSE(squad.GetPlayerData("a")->justAdded) << "whoever comes twice is no news";
    EXPECT_EQ(squad.GetGoalkeepersAmount(), 1);
    EXPECT_EQ(squad.GetPlayerIds(), "k, a, b, c, s");

    squad.SaveTeam(std::vector<std::string>{"k", "a", "s"}, AlignmentType::Offensive);
    squad.captainId = std::string("a");
    // The gap is filled where it arises: "b", the first reserve, takes index 1 and "s" stays at
    // index 2.
    squad.RemovePlayer(squad.players[1]);   // "a"
    EXPECT_TRUE(squad.IsCaptain("k")) << "the keeper takes over";
    EXPECT_EQ(squad.teamPlayerIds, (std::vector<std::string>{"k", "b", "s"}));
    const auto team = squad.GetTeamData();
    EXPECT_EQ(team->teamId, "640000000000000001");
    EXPECT_EQ(team->goalKeeper, "k");
    // The keeper has a field of his own, and the ids of the others are filled up to six with empty
    // ones. In playerDatas the keeper comes first, so "s" is at index 2 there but at index 1 here.
    EXPECT_EQ(team->players, (std::vector<std::string>{"b", "s", "", "", "", ""}));
    EXPECT_EQ(team->playerDatas.size(), 10u);
    EXPECT_EQ(team->playerDatas[2], squad.GetPlayerData("s"));
    EXPECT_EQ(team->playerDatas[3], nullptr);
}

TEST_F(ProfileRules, CardsFollowTheCatalogsLevels) {
    UserDataTeamPlayers squad(kUser);
    squad.players.push_back(std::make_shared<PlayerDataProps>("a", ""));
    const auto& card = *squad.players[0];
    // Records the maxima of the present table. As long as they match, a refresh leaves the cards
    // alone, even one with 500 points at level 1.
    squad.SetMaxPlayerAbsXPQuality();
    squad.players[0]->absXP = 500;
    squad.RefreshPlayersLevelIfNecessary();
    EXPECT_EQ(card.absXP, 500);
    // Without recorded maxima the refresh goes through the cards again. Level 1 costs 10 points,
    // so a card at that level may hold 9 at most; the maxima are then recorded anew, one for each
    // of the five qualities.
    squad.maxPlayerAbsXpByQuality = SavedList<std::int32_t>::Absent();
    squad.RefreshPlayersLevelIfNecessary();
    EXPECT_EQ(card.absXP, 9);   // the last of level 1
    EXPECT_EQ(squad.maxPlayerAbsXpByQuality.size(), 5u);
}

TEST_F(ProfileRules, AChangedTableOfLevelsTakesNobodysExperience) {
    const auto fill = [](const std::vector<std::pair<PlayerQuality, int>>& costs) {   // from level 1 on
        std::string rows;
        int level = 0;
        for (std::size_t i = 0; i < costs.size(); ++i) {
            // The level counts up within a quality and starts at 1 again with the next one, so
            // rows of one quality must stand together.
            level = i > 0 && costs[i].first == costs[i - 1].first ? level + 1 : 1;
            rows += Format(R"(,{{"Id":"{0}","PlayerQuality":{1},"AbsLevel":{2},"QualityLevel":{2},"RequiredXP":{3}}})", i,
                           static_cast<int>(costs[i].first), level, costs[i].second);
        }
        // Cuts off the comma before the first row, so at least one cost has to be given.
        Fill<PlayerLevelProgressMasterList>("[" + rows.substr(1) + "]");
        PlayerLevelProgressMasterList::Instance().SetMaximumLevels();
    };
    using enum PlayerQuality;
    // A card keeps its distance from the start of its level. Rare level 3 began at 30 + 20 = 50
    // and begins at 32 + 30 = 62 in the new table, so 55 becomes 67. Epic level 1 moves from 70 to
    // 82, so 75 becomes 87. The other two shift by the 2 points that common level 1 costs more.
    const struct {
        const char* who;
        PlayerQuality quality;
        int level, before, after;
    } cards[] = {{"halfway through a level behind the one that costs more", RARE, 3, 55, 67},
                 {"halfway through a level of another quality", EPIC, 1, 75, 87},
                 {"with levels to come", RARE, 1, 65, 67},
                 {"at his last level", COMMON, 3, 30, 32}};
    fill({{COMMON, 10}, {COMMON, 10}, {COMMON, 10}, {RARE, 10}, {RARE, 10}, {RARE, 10}, {RARE, 10}, {EPIC, 10}, {EPIC, 10}});
    UserDataTeamPlayers squad(kUser);
    // Has to come before the second table is filled in, or the refresh would find nothing changed.
    squad.SetMaxPlayerAbsXPQuality();
    for (const auto& card : cards) {
        // The description serves as the id by which the card is found later. It is in no catalog,
        // so the card goes straight into the list instead of through AddPlayer.
        squad.players.push_back(std::make_shared<PlayerDataProps>(card.who, ""));
        squad.players.back()->quality = card.quality;
        squad.players.back()->absLevel = card.level, squad.players.back()->absXP = card.before;
    }
    fill({{COMMON, 12}, {COMMON, 10}, {COMMON, 10}, {RARE, 20}, {RARE, 10}, {RARE, 10}, {RARE, 10}, {EPIC, 10}, {EPIC, 10}});
    squad.RefreshPlayersLevelIfNecessary();
    for (const auto& card : cards) {
        const auto& now = *squad.GetPlayerData(card.who);
        EXPECT_EQ(std::pair(now.absLevel, now.absXP), std::pair(card.level, card.after)) << card.who;
    }
}

TEST_F(ProfileRules, TheRewardCalendarWaitsForWholeTables) {
    const std::string whole = R"([{"Id":"1","CalendarId":0,"Amount":1},{"Id":"2","CalendarId":0,"Amount":2}])";
    UserSessionData& session = *profile->userSessionData;
    session.sessionNumber = 5, session.currentCalendar = 0, session.currentRewardIndex = 1;
    session.lastSessionTicks = Clock::LocalNow().Ticks();
    const auto setTables = [&](int hours, const std::string& days) {
        GameConstants::maxTimeBetweenRewards = hours, GameConstants::maxRewardsNumber = hours / 24;
        Fill<DailyRewardsMasterList>(days);
    };
    // First the constants are missing and the days are there, then the other way round. Sessions
    // begun on these four days must not use up the reward or break the row.
    for (const auto& [hours, days] : {std::pair{0, whole}, {48, "[]"}}) {
        setTables(hours, days);
        for (int day = 0; day < 2; ++day) {
            Clock::Skip(86'400);
            EXPECT_FALSE(session.IsTimeForAReward());
            session.OnNewSession();
        }
    }
    setTables(48, whole);
    EXPECT_TRUE(session.IsTimeForAReward()) << "today's has waited, too";
    for (int day = 0; day < 3; ++day) {   // back in the game, but not in its menu
        session.LeaveRewardForLater();
        // Three times 47 hours make 141, far beyond the limit of 48, but each pause counts from
        // the last call of LeaveRewardForLater and stays below it.
        Clock::Skip(47 * 3600);
        EXPECT_TRUE(session.IsTimeForAReward());
    }
    EXPECT_EQ(session.currentRewardIndex, 1);
}

// A table that cannot be read is empty until somebody has mended it.
TEST_F(ProfileRules, ADamagedTableTakesNothingFromAClub) {
    UserDataTeamPlayers squad(kUser);
    squad.players.push_back(std::make_shared<PlayerDataProps>("a", ""));
    PlayerDataProps& card = *squad.players[0];
    // With 10 points for each level, 15 lies inside level 2. From an empty table a level cannot be
    // worked out, so the stored one has to survive while experience is still added: 15 + 1 = 16.
    card.absLevel = 2, card.absXP = 15;
    squad.SetMaxPlayerAbsXPQuality();
    profile->userLevel = 2, profile->absUserXP = 120;
    profile->userSessionData->currentCalendar = 1, profile->userSessionData->currentRewardIndex = 3;
    profile->currentPackOffer = PackOfferType::STARTER_PACK;

    Fill<PlayerLevelProgressMasterList>("[]");
    Fill<UserLevelProgressMasterList>("[]");
    Fill<DailyRewardsMasterList>(R"([{"Id":"1","CalendarId":1}])");
    PlayerLevelProgressMasterList::Instance().SetMaximumLevels();
    squad.RefreshPlayersLevelIfNecessary();
    squad.MendLimits();
    card.AddXP(1);
    AddXP(*profile, 1);
    profile->userSessionData->OnNewSession();   // without the constants
    GameConstants::maxRewardsNumber = 3;
    Fill<DailyRewardsMasterList>("[]");
    profile->userSessionData->OnNewSession();   // without the days
    LoadCurrentPackOffer(*profile);
    EXPECT_EQ(card.absLevel, 2);
    EXPECT_EQ(card.absXP, 16);
    EXPECT_EQ(profile->userLevel, 2);
    EXPECT_EQ(profile->absUserXP, 121);
    EXPECT_EQ(profile->userSessionData->currentRewardIndex, 3);
    EXPECT_EQ(profile->currentPackOffer, PackOfferType::STARTER_PACK);
}

TEST_F(ProfileRules, WhatComesFromOutsideIsBroughtWithinTheGamesLimits) {
    // Bad values fall back in different ways: a level of -2 rises to 1 and a progress of -4 to 0,
    // while indexes out of range become -1.
    profile->userLevel = -2, profile->slotActive = 7, profile->currentTournamentPlayedIndex = 3, profile->missionGlobalProgress = -4;
    profile->kickBallsHighScore = SavedList<std::int32_t>::Absent(), profile->workingOutSlots.resize(1);
    profile->userSessionData->currentRewardIndex = -3;
    profile->MendLimits();
    EXPECT_EQ(profile->userLevel, 1);
    EXPECT_EQ(profile->slotActive, -1);
    EXPECT_EQ(profile->currentTournamentPlayedIndex, -1);
    EXPECT_EQ(profile->missionGlobalProgress, 0);
    EXPECT_EQ(profile->kickBallsHighScore.size(), 6u);
    EXPECT_EQ(profile->workingOutSlots.size(), 3u);
    EXPECT_EQ(profile->userSessionData->currentRewardIndex, 0);

    UserDataTeamPlayers squad(kUser);
    for (const char* id : {"k", "a", "b"}) squad.players.push_back(std::make_shared<PlayerDataProps>(id, ""));
    // The quality is mended before the level: 77 becomes the highest quality, and the level then
    // follows the table, where that quality has level 6 alone.
    squad.players[1]->quality = static_cast<PlayerQuality>(77), squad.players[1]->absLevel = -5;
    // "gone" is not in the squad and "a" stands there twice. The team is rebuilt with the keeper
    // in front, the double gives way to "b", and the list is filled up to ten places.
    squad.defFormation = static_cast<AlignmentType>(9), squad.teamPlayerIds = std::vector<std::string>{"gone", "a", "a"};
    squad.MendLimits();
    EXPECT_EQ(squad.players[1]->quality, PlayerQuality::MYTHICAL);
    EXPECT_EQ(squad.players[1]->absLevel, 6);
    EXPECT_EQ(squad.defFormation, AlignmentType::Defensive);
    ASSERT_EQ(squad.teamPlayerIds.size(), 10u);
    EXPECT_TRUE(squad.IsCaptain("k"));
    EXPECT_EQ(squad.teamPlayerIds[0], "k");
    EXPECT_EQ(squad.teamPlayerIds[2], "b");
}
