#include "game/progress/rewards/start_rewards_checker.h"

#include "game/data/storage/local_storage.h"
#include "game/progress/rewards/daily_rewards_master_list.h"
#include "game/progress/rewards/start_up_gifts_manager.h"
#include "game/progress/user_level.h"
#include "game/progress/user_unlocks_data.h"
#include "tests/game/progress/club_test.h"

using namespace korvanta;

class StartRewards : public ClubTest {
protected:
    static StartupGiftInfo Gift(std::int64_t id, std::vector<Prize> prizes) {
        StartupGiftInfo gift;
        gift.id = id, gift.gifts = std::move(prizes);
        return gift;
    }
    static constexpr auto GEMS = PrizeItemType::GEMS, SKULLIES = PrizeItemType::SKULLIES;

    StartUpGiftsManager& gifts = Object::Create("Gifts").Add<StartUpGiftsManager>();
};

TEST_F(StartRewards, AGiftIsGivenOnceAndShownOnce) {
    gifts.SetStartupGiftInfo({Gift(1, {{GEMS, "", 5}, {SKULLIES, "200", 0}}), Gift(2, {{GEMS, "", 1}})});
    EXPECT_EQ(profile->hardCurrency, 6);
    EXPECT_EQ(profile->softCurrency, 200);
    Settings::Close();
    EXPECT_EQ(UserDataInfo::ReadFromLocal()->hardCurrency, 6) << "the mark and the prizes reach the disk together";

    gifts.SetStartupGiftInfo({Gift(1, {{GEMS, "", 5}}), Gift(3, {{GEMS, "", 2}})});   // the server repeats one
    EXPECT_EQ(profile->hardCurrency, 8);
    for (int i = 0; i < 2; ++i) EXPECT_TRUE(gifts.ShowNextGift());
    EXPECT_FALSE(gifts.ShowNextGift());

    gifts.SetStartupGiftInfo({Gift(1, {{GEMS, "", 5}}), Gift(3, {{GEMS, "", 2}})});
    EXPECT_TRUE(gifts.ShowNextGift());
    EXPECT_FALSE(gifts.HasGifts());
}

TEST_F(StartRewards, ABrokenGiftCostsNoOther) {
    const auto reply = StartupGiftsResponse::FromJson(*Json::Parse(
        R"({"startupGiftsInfo":[{"id":1,"giftStrings":"soon"},{"id":2,"giftStrings":"{\"content\":[{\"type\":2,\"amount\":5}]}"}]})"));
    ExpectLogged("The gift 1 holds no prizes that can be read: soon");
    ASSERT_EQ(reply.startupGiftsInfo.size(), 1u);
    EXPECT_EQ(reply.startupGiftsInfo[0].gifts[0].amount, 5);
}

// Nothing is lost, or comes without a word, when the game ends before the main menu has spoken.
TEST_F(StartRewards, EachIsGivenOnceAndWhenItIsTold) {
    using enum StartAnouncementsTypes;
    Fill<DailyRewardsMasterList>(
        R"([{"Id":"1","CalendarId":0,"RewardType":1,"Amount":200},{"Id":"2","CalendarId":0,"RewardType":1,"Amount":250}])");
    GameConstants::minTimeBetweenRewards = 12, GameConstants::maxTimeBetweenRewards = 48, GameConstants::maxRewardsNumber = 2;
    manager.SetUserDataEmblem(UserDataEmblem::CreateForNewUser(kUser));
    manager.SetUserDataTeamKit(UserDataTeamKit::CreateForNewUser(kUser));
    profile->packsDailyGifts = std::vector{PackDailyGift(2, 20)};
    for (const bool hasBeenTaught : {false, false, true, true}) {   // starts in the middle of the first lessons bring nothing
        profile->uiTutorialDone = hasBeenTaught;
        manager.OnNewSession();
        EXPECT_EQ(profile->softCurrency, 0);
        Clock::Skip(14 * 3600);
    }
    gifts.SetStartupGiftInfo({Gift(1, {})});
    const struct {
        StartAnouncementsTypes news;
        int coins, gems;
    } told[] = {{DAILY_REWARD, 200, 0}, {STARTER_PACK_REWARD, 200, 20}, {START_UP_GIFT, 200, 20}, {NONE, 200, 20}};
    for (const auto& [news, coins, gems] : told) {
        EXPECT_EQ(StartRewardsChecker::Instance().GetNextRewardScreen(), news);
        const auto saved = UserDataInfo::ReadFromLocal();
        EXPECT_EQ(saved->softCurrency, coins) << static_cast<int>(news);
        EXPECT_EQ(saved->hardCurrency, gems) << static_cast<int>(news);
        profile->userSessionData->mustShowDailyRewards = false;   // the calendar has been seen
        if (news == START_UP_GIFT) gifts.ShowNextGift();
    }
}

TEST_F(StartRewards, CalendarsWithoutDaysAreNeverDrawn) {
    auto& days = DailyRewardsMasterList::Instance();
    const struct {
        const char* calendars;
        int skip;
        std::set<int> drawn;
    } cases[] = {{"0", 0, {0}}, {"0", -1, {0}}, {"00110", 0, {1}}, {"00110", -1, {0, 1}}, {"012", 1, {0, 2}}, {"57", -1, {5, 7}}};
    for (const auto& [calendars, skip, drawn] : cases) {
        std::string rows;
        for (const char* id = calendars; *id; ++id) rows += Format(R"(,{{"Id":"{0}","CalendarId":{1}}})", id - calendars, *id);
        Fill<DailyRewardsMasterList>("[" + rows.substr(1) + "]");
        std::set<int> seen;
        for (int i = 0; i < 50; ++i) seen.insert(days.GetRandomCalendar(skip));
        EXPECT_EQ(seen, drawn) << calendars << " without " << skip;
    }
    // Nothing to give, and the game starts.
    Fill<DailyRewardsMasterList>("[]");
    for (int i = 0; i < 3; ++i, Clock::Skip(86'400)) profile->userSessionData->OnNewSession();
    EXPECT_FALSE(profile->userSessionData->mustShowDailyRewards);
}

TEST_F(StartRewards, ACalendarWithAnotherNumberGoesOnFromTheSameDay) {
    GameConstants::minTimeBetweenRewards = 0, GameConstants::maxTimeBetweenRewards = 48, GameConstants::maxRewardsNumber = 3;
    for (const char* calendar : {"0", "0", "0", "4"}) {
        std::string days;
        for (const int coins : {1, 10, 100})
            days += Format(R"(,{{"Id":"{1}","CalendarId":{0},"RewardType":1,"Amount":{1}}})", calendar, coins);
        Fill<DailyRewardsMasterList>("[" + days.substr(1) + "]");
        profile->userSessionData->OnNewSession();
        Clock::Skip(86'400);
    }
    EXPECT_EQ(profile->softCurrency, 111);
}

TEST_F(StartRewards, LevelsOpenRoomsAndCups) {
    Fill<TournamentMasterList>(R"([{"Id":"cup1","UnlockLevel":1},{"Id":"cup2","UnlockLevel":2},{"Id":"cup3","UnlockLevel":2}])");
    auto& unlocks = UserUnlocksData::Instance();
    EXPECT_EQ(unlocks.GetLevelUnlocks(1).size(), 1u);
    const auto second = unlocks.GetLevelUnlocks(2);
    ASSERT_EQ(second.size(), 2u);
    EXPECT_EQ(second[0].id, "Energy drink capacity 6");
    EXPECT_EQ(second[1].id, "TRAINING CENTER");
    EXPECT_TRUE(unlocks.GetLevelUnlocks(5).empty());

    EXPECT_FALSE(unlocks.IsTrainingRoomUnlocked());
    AddXP(*profile, 100);
    EXPECT_TRUE(unlocks.IsTrainingRoomUnlocked());
    EXPECT_FALSE(unlocks.IsScoutingRoomUnlocked());
    std::vector<std::string> cups;
    for (const auto& cup : profile->tournamentsProgress)
        if (cup->tournamentUnlocked) cups.push_back(cup->tournamentId);
    EXPECT_EQ(cups, (std::vector<std::string>{"cup2", "cup3"}));
    profile->tournamentsProgress[0]->lastMatchUnlocked = 2;
    unlocks.UnlockFeaturesByLevel(2);
    EXPECT_EQ(profile->tournamentsProgress[0]->lastMatchUnlocked, 2) << "a cup that is open keeps its progress";
}
