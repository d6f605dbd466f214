#include "game/career/map/nodes_map_manager.h"
#include "game/career/tournament_master_lists.h"
#include "game/match/flow/match_statistics.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/scoreboard.h"
#include "game/progress/missions/match_missions_manager.h"
#include "game/progress/missions/mission_master_lists.h"
#include "game/progress/progress_manager.h"
#include "game/progress/rewards/daily_rewards_master_list.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/squad/cards/team_data.h"
#include "tests/game/progress/club_test.h"

using namespace korvanta;

using Prizes = PrizeItemType;

class Rewards : public ClubTest {
protected:
    Rewards() {
        FillPlayers(Players("abcdefgh", PlayerQuality::COMMON));
        FillPacks(R"("CardCount":2,"MinPlayerCards":1,"MaxPlayerCards":1,"Common":1000,"MaxCommon":1)");
    }
    RewardsDataManager& rewards = RewardsDataManager::Instance();
};

TEST_F(Rewards, EveryKindGoesWhereItBelongs) {
    const struct {
        Prizes type;
        const char* text;
        std::function<bool()> given;
    } cases[] = {
        {Prizes::PLAYER, "a", [&] { return squad->HasPlayer("a"); }},
        {Prizes::SKULLIES, "250", [&] { return profile->softCurrency == 250; }},
        {Prizes::GEMS, "5", [&] { return profile->hardCurrency == 5; }},
        {Prizes::BALL, "ball12", [&] { return profile->balls.Has(12); }},
        {Prizes::XP_BOOST, "2", [&, before = profile->energyDrinks] { return profile->energyDrinks == before + 2; }},
        {Prizes::LABEL_EMBLEM, "label7", [&] { return profile->labelEmblems.Has(7); }},
        {Prizes::SHAPE_EMBLEM, "3", [&] { return profile->shapeEmblems.Has(3); }},
        {Prizes::DECORATION_EMBLEM, "decoration9", [&] { return profile->decorationEmblems.Has(9); }},
        {Prizes::PATTERN_EMBLEM, "pattern4", [&] { return profile->patternEmblems.Has(4); }},
        {Prizes::PLAYER_SHIRT_PATTERN, "6", [&] { return profile->playerShirtPatterns.Has(6); }},
        {Prizes::GK_SHIRT_PATTERN, "6", [&] { return profile->gkShirtPatterns.Has(6); }},
        {Prizes::XP_CAN_3, "2", [&] { return profile->xpCans.size() == 3 && profile->xpCans[2] == 2; }},
        {Prizes::BOOSTER_PACK_GOLD, "1", [&] { return profile->openedPacks.size() == 1; }},
    };
    for (const auto& [type, text, given] : cases) {
        EXPECT_FALSE(given()) << text;
        rewards.AddReward(type, text, 1);
        EXPECT_TRUE(given()) << text;
    }
    rewards.AddReward(Prizes::SKULLIES, "many", 1);
    ExpectLogged("cannot be \"many\"");
    rewards.AddReward(Prizes::DROP_BAG, "", 3);
    EXPECT_EQ(profile->softCurrency, 250);

    // A dialog's pack waits in a slot, as long as there is one.
    for (int i = 0; i < 6; ++i) rewards.AddReward(Prizes::BOOSTER_PACK_GOLD, 1, RewardType::DIALOG_REWARD);
    EXPECT_EQ(profile->boosterPackSlots, std::vector(4, BoosterPackType::Gold));
    EXPECT_EQ(profile->openedPacks.size(), 1u);
}

TEST_F(Rewards, AllThatADoubleBringsCountsAtOnce) {
    GameConstants::repeatedXPBonusDict[PlayerQuality::COMMON] = 22;   // two levels of 10, and some more
    for (int i = 0; i < 2; ++i) rewards.AddReward(Prizes::PLAYER, "a", 1);
    EXPECT_EQ(squad->GetPlayerData("a")->absLevel, 3);
}

// A prize is never nothing, and neither is a card of a pack.
TEST_F(Rewards, APlayerBringsHimselfThenExperienceThenCoins) {
    GameConstants::repeatedXPBonusDict[PlayerQuality::COMMON] = 4;
    Fill<GameConstantsMasterList>(R"([{"Id":"SellValueCommonInitial","Value":"100"},{"Id":"SellValueCommon","Value":"10"}])");
    const struct { int absXP, coins; } after[] = {{0, 0}, {4, 0}, {30, 110}};
    for (const auto& [absXP, coins] : after) {
        if (coins > 0) squad->GetPlayerData("a")->SetUpgradeData(3, 30);
        rewards.AddReward(Prizes::PLAYER, "a", 1);
        EXPECT_EQ(squad->players.size(), 1u);
        EXPECT_EQ(squad->GetPlayerData("a")->absXP, absXP);
        EXPECT_EQ(profile->softCurrency, coins);
    }
    BoosterPackContent pack;
    pack.playerDatas = {std::make_shared<PlayerDataProps>("a", "")};
    rewards.AssignBoosterPackContentToUser(pack);
    EXPECT_EQ(profile->softCurrency, 220);
}

// The calendar shows beforehand what it will bring.
TEST_F(Rewards, ABallBringsItselfThenCoins) {
    GameConstants::maxRewardsNumber = 7;
    Fill<GameConstantsMasterList>(R"([{"Id":"DoubleBallWorth","Value":"800"}])");
    Fill<DailyRewardsMasterList>(R"([{"Id":"1","CalendarId":0,"RewardIndex":0,"RewardType":9,"Amount":1,"PrizeId":"ball4"}])");
    UserSessionData& session = *profile->userSessionData;
    for (const int coins : {0, 800, 1600}) {
        session.ResetCalendar();
        EXPECT_EQ(session.rewards[0]->rewardType, coins ? Prizes::SKULLIES : Prizes::BALL);
        session.GiveDailyReward();
        EXPECT_TRUE(profile->balls.Has(4));
        EXPECT_EQ(profile->softCurrency, coins);
    }
    session.OnNewSession();
    EXPECT_EQ(session.rewards[0]->rewardType, Prizes::SKULLIES) << "it stays as it was given";
    rewards.AddReward(Prizes::BALL, "ball4", 1);
    EXPECT_EQ(profile->softCurrency, 2400);
}

// A cup of three matches against a, b and c, with another behind it.
class AfterAMatch : public Rewards {
protected:
    AfterAMatch() {
        Fill<TournamentMasterList>(R"([{"Id":"cup"},{"Id":"next","Stars":4}])");
        Fill<TournamentsTeamsMasterList>(
            R"([{"MatchId":"m1","TournamentId":"cup","TeamId":"a","Difficulty":1,"WinXP":3,"TieXp":2,"LoseXP":1,
            "OneTimeReward":2,"OneTimeRewardAmountOrId":"9","Reward1Type":1,"Reward1Chance":1000,"Reward1AmountOrId":"20,25",
            "Reward2Type":24,"Reward2Chance":1000,"Reward2AmountOrId":"bag","Reward3Type":10,"Reward3AmountOrId":"1"},
            {"MatchId":"m2","TournamentId":"cup","TeamId":"b","Difficulty":1},{"MatchId":"m3","TournamentId":"cup","TeamId":"c","Difficulty":1},
            {"MatchId":"m4","TournamentId":"next","TeamId":"d","Difficulty":1}])");
        Fill<PackBagsMasterList>(R"([{"Id":"bag","GoldBoosterChance":1000}])");
        Fill<MatchMissionsMasterList>(
            R"([{"Id":"goals","CupId":"cup","MatchId":"a","Accum":true,"Action":3,"Restriction1Type":1,"Op1":9,"Param1":"3"},
            {"Id":"run","CupId":"cup","MatchId":"a","Action":3,"Restriction1Type":1,"Op1":9,"Param1":"2"},
            {"Id":"late","CupId":"cup","MatchId":"a","UserLevelRequired":2,"Action":3}])");
        Fill<DailyMissionsMasterList>(R"([{"Id":"daily","Action":3,"Restriction1Type":1,"Op1":9,"Param1":"9"}])");
        profile->missionsData.emplace_back(std::make_shared<MissionProgressData>(*DailyMissionsMasterList::Instance().Entries()[0]));
        GameConstants::energyDrinksModifier = 2;
        map.Load();
        squad->AddPlayer("a");
    }
    void Play(int own, int rivals) {
        map.PlayMatch(map.GetMapModel().GetMainNode());
        StartMatchInfo::tournamentSelected = TournamentMasterList::Instance().GetEntryById("cup");
        StartMatchInfo::tournamentTeamsEntry = TournamentsTeamsMasterList::Instance().GetEntryById("cup-a-1");
        StartMatchInfo::team1Def = std::make_shared<TeamData>(), StartMatchInfo::team2Def = std::make_shared<TeamData>();
        StartMatchInfo::team1Def->playerDatas = {squad->players[0]};
        StartMatchInfo::team2Def->teamId = "a";
        MatchStatistics::Instance().Reset();
        MatchMissionsManager::Instance().LoadMatchMissions();
        board.SetScore(own, rivals);
        for (int i = 0; i < own; ++i) MatchStatistics::RegisterMatchAction(MatchActionTypes::GOAL, TeamSide::Team1, "a");
        ProgressManager::Instance().OnMatchOver();
        if (own > rivals) rewards.AddMatchRewards();
    }

    Scoreboard& board = Object::Create("Board").Add<Scoreboard>();
    NodesMapManager& map = Object::Create("Map").Add<NodesMapManager>();
};

TEST_F(AfterAMatch, ItsMissionsExperienceAndNodeAreSettledOnce) {
    auto& missions = MatchMissionsManager::Instance();
    const auto& daily = *profile->missionsData[0];
    const auto& card = *squad->players[0];
    Play(1, 1);
    EXPECT_EQ(card.absXP, 4);
    EXPECT_EQ(profile->lastNodeMapCompleted, -2);
    EXPECT_EQ(missions.currentMatchMissions.size(), 2u) << "one is for a higher level";
    ASSERT_EQ(profile->missionsData.size(), 2u) << "a mission over several matches is kept, one for a single match is not";
    EXPECT_EQ(profile->missionsData[1]->previusProgress, 1);

    // The card's new level is an action that banks all missions: the match must not count twice.
    Play(2, 1);
    EXPECT_EQ(card.absLevel, 2);
    EXPECT_EQ(daily.progress, 3);
    EXPECT_EQ(profile->lastNodeMapCompleted, 1);
    EXPECT_EQ(profile->matchMissionsCompleted, (std::vector<std::string>{"goals", "run"}));
    EXPECT_FALSE(ProgressManager::Instance().userXpChange);

    ProgressManager::Instance().matchAbandoned = true;
    for (const auto& [result, xp] : {std::pair{ClassicMatchResult::LOSE, 0}, {ClassicMatchResult::TIE, 4}}) {
        const int before = card.absXP;
        Play(0, 0);
        EXPECT_TRUE(missions.currentMatchMissions.empty());
        EXPECT_EQ(MatchStatistics::Instance().currentMatchResult, result);
        EXPECT_EQ(card.absXP, before + xp);
    }
    missions.ResetMatchMissions();
    EXPECT_EQ(profile->missionsData.size(), 1u);
}

TEST_F(AfterAMatch, AWinPaysItsRewardsAndOneOfThemOnce) {
    Play(1, 0);
    const auto& recent = rewards.recentMatchRewards;
    ASSERT_EQ(recent.size(), 3u) << "the drinks have no chance";
    EXPECT_EQ(recent[0].amountOrId, std::to_string(profile->softCurrency));
    EXPECT_TRUE(profile->softCurrency >= 20 && profile->softCurrency <= 25);
    EXPECT_EQ(recent[1].prizeType, Prizes::BOOSTER_PACK_GOLD);
    EXPECT_EQ(profile->boosterPackSlots.size(), 1u);
    EXPECT_TRUE(recent[2].oneTime);
    EXPECT_EQ(profile->hardCurrency, 9);

    profile->boosterPackSlots = std::vector(4, BoosterPackType::Free);
    Play(1, 0);
    EXPECT_EQ(recent.size(), 1u) << "no slot, no pack; and the gems were there before";
    EXPECT_EQ(profile->hardCurrency, 9);
}
