#include "game/progress/result_screen.h"

#include "game/career/energy_required_button.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/career/tournament_master_lists.h"
#include "game/data/save/profile_records.h"
#include "game/match/flow/start_match_info.h"
#include "game/progress/missions/mission_master_lists.h"
#include "game/progress/result_panels.h"
#include "game/progress/rewards/prize_screen.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/squad/cards/team_data.h"
#include "game/ui/widgets/norl_ui_button.h"
#include "tests/game/progress/club_screens_test.h"

using namespace korvanta;

// After the only match of a cup, with three missions: one counts over several matches, one is for higher levels.
class Result : public ClubScreensTest {
protected:
    Result() {
        Fill<TournamentMasterList>(R"([{"Id":"A"}])");
        Fill<TournamentsTeamsMasterList>(R"([{"MatchId":"m1","TournamentId":"A","TeamId":"t1","Difficulty":1}])");
        Fill<MatchMissionsMasterList>(R"([{"Id":"goals","CupId":"A","MatchId":"t1"},{"Id":"passes","CupId":"A","MatchId":"t1","Accum":true},
            {"Id":"later","CupId":"A","MatchId":"t1","UserLevelRequired":3}])");
        StartMatchInfo::tournamentSelected = TournamentMasterList::Instance().Entries().front();
        map.Load();
    }
    ResultScreen& Show() { return Screen<ResultScreen>(ResultScreen::GUIName); }
    // One letter a row: D(one), F(ailed), A(ccumulative), and - for one that is not shown
    static std::string Rows(const ResultScreen& screen) {
        std::string rows;
        for (const auto& item : screen.missionsPanel->missionsItems)
            rows += item->Owner().IsActiveSelf() ? item->marks->ActiveLayoutId()[0] : '-';
        return rows;
    }
    static int Stars(const ResultScreen& screen) {
        return static_cast<int>(std::ranges::count_if(screen.missionsPanel->missionStarTransition, [](const auto& star) {
            return star->Owner().IsActiveSelf() && !star->Owner().isVeiled;
        }));
    }
    NodesMapManager& map = Object::Create("Map").Add<NodesMapManager>();
};

TEST_F(Result, StarsOfThisMatchJoinThoseOfBefore) {
    const struct {
        bool wonBefore;
        std::vector<std::string> doneBefore, doneNow;
        int goals;
        const char* rows;
        int starsBefore, starsThen;
    } cases[] = {{false, {}, {}, 0, "FFA-", 0, 0},
                 {false, {}, {"goals"}, 1, "DDA-", 0, 2},
                 {true, {}, {"goals", "passes"}, 0, "DDD-", 1, 3},
                 {true, {"goals"}, {}, 1, "DDA-", 2, 2}};
    const auto passes = std::make_shared<MissionProgressData>(*MatchMissionsMasterList::Instance().GetEntryById("passes"));
    passes->previusProgress = 3, passes->progressRequired = 10;
    profile->missionsData.push_back(passes);
    for (const auto& one : cases) {
        profile->matchMissionsCompleted = one.doneBefore;
        map.Load();
        if (one.wonBefore) map.GetMapModel().GetMainNode()->Complete();
        map.PlayNext();
        for (const auto& id : one.doneNow) profile->matchMissionsCompleted.push_back(id);
        StartMatchInfo::goalsTeam1 = one.goals, StartMatchInfo::goalsTeam2 = 0;
        ResultScreen& screen = Show();
        EXPECT_EQ(Rows(screen), one.rows) << &one - cases;
        EXPECT_EQ(Stars(screen), one.starsBefore) << &one - cases;
        if (one.rows[2] == 'A') {
            EXPECT_EQ(screen.missionsPanel->missionsItems[2]->missionsAccumText->GetText(), "3/10");
        }
        Seconds(2);
        EXPECT_EQ(Stars(screen), one.starsThen) << &one - cases;
        NorlUIManager::Instance()->DeactivateGUI(ResultScreen::GUIName);
        Frames(2);
    }
}

TEST_F(Result, EachStepCanBeTappedAwayAndPrizesComeOneByOne) {
    using enum ResultScreen::States;
    const auto steps = [this](std::vector<RecentMatchRewards> rewards) {
        RewardsDataManager::Instance().recentMatchRewards = std::move(rewards);
        ResultScreen& screen = Show();
        std::string told;
        for (int i = 0; i < 6 && screen.CurrentState() != SHOWING_MENU; ++i) {
            screen.OnContinueButton();
            Frames(2);
            if (screen.CurrentState() == SHOWING_REWARDS) told += NorlUIManager::Instance()->IsActive("PrizeScreen") ? 'P' : 'R';
            NorlUIManager::Instance()->DeactivateGUI("PrizeScreen");
        }
        EXPECT_EQ(screen.CurrentState(), SHOWING_MENU);
        NorlUIManager::Instance()->DeactivateGUI(ResultScreen::GUIName);
        Frames(2);
        return told;
    };
    EXPECT_EQ(steps({}), "");
    EXPECT_EQ(steps({{PrizeItemType::SKULLIES, "20"}}), "R");
    EXPECT_EQ(steps({{PrizeItemType::BOOSTER_PACK_GOLD, ""}, {PrizeItemType::GEMS, "5", true}}), "RPP");
}

// Before it takes a drink, or shows a video for one
TEST_F(Result, WhoPlaysAgainIsAskedWhereItsPackWouldFindNoRoom) {
    Fill<TournamentsTeamsMasterList>(
        R"([{"MatchId":"m1","TournamentId":"A","TeamId":"t1","Difficulty":1,"EnergyDrinkRequired":1,"Reward1Type":24}])");
    StartMatchInfo::tournamentTeamsEntry = TournamentsTeamsMasterList::Instance().Entries().front();
    StartMatchInfo::team1Def = std::make_shared<TeamData>();
    profile->energyDrinks = 0;
    auto& popups = *NorlUIMsgBoxManager::Instance();
    ResultScreen& screen = Show();
    while (screen.CurrentState() != ResultScreen::States::SHOWING_MENU) screen.OnContinueButton();
    for (const std::size_t packs : {3, 4}) {
        profile->boosterPackSlots = std::vector(packs, BoosterPackType::Bronze);
        screen.restartButton->Owner().Get<NorlUIButton>()->Click();
        if (packs == UserDataInfo::MAX_BOOSTER_PACK_SLOTS) {
            EXPECT_EQ(popups.CurrentPopupName(), "FullSlotsPopup");
            popups.CurrentPopup()->Close(MsgBoxResult::Yes, true);
        }
        EXPECT_EQ(popups.CurrentPopupName(), "RechargeOrVideoAdScreen");
        popups.CurrentPopup()->Close(MsgBoxResult::No, true);
        Frames(2);
    }
}

TEST_F(Result, BehindTheLastPrizeTheWaysOnStandByThemselves) {
    RewardsDataManager::Instance().recentMatchRewards = {{PrizeItemType::GEMS, "5", true}};
    ResultScreen& screen = Show();
    for (int i = 0; i < 2; ++i) screen.OnContinueButton();
    Seconds(4);
    ASSERT_TRUE(NorlUIManager::Instance()->IsActive("PrizeScreen"));
    EXPECT_EQ(screen.CurrentState(), ResultScreen::States::SHOWING_REWARDS);
    NorlUIManager::Instance()->GetActiveGUIComponent<PrizeScreen>("PrizeScreen")->Close();
    EXPECT_EQ(screen.CurrentState(), ResultScreen::States::SHOWING_MENU);
}

// A thumb that taps one time too many costs nothing: no match begins, and no drink is gone.
TEST_F(Result, WhereContinueStoodTheWayOnIsFree) {
    Fill<TournamentsTeamsMasterList>(R"([{"MatchId":"m1","TournamentId":"A","TeamId":"t1","Difficulty":1,"EnergyDrinkRequired":1},
        {"MatchId":"m2","TournamentId":"A","TeamId":"t2","Difficulty":1,"EnergyDrinkRequired":1}])");
    const auto areaOf = [](const Object& thing) { return NorlUIRectUtils::GetWorldCornersRect(*thing.Get<Rect>()); };
    const struct {
        int before, ours, theirs;
        const char* ways;
    } cases[] = {{0, 1, 0, "Map Next "}, {0, 1, 1, "Map "}, {0, 0, 1, "Map "}, {1, 1, 0, "Map "}};
    for (const auto& one : cases) {
        profile->lastNodeMapCompleted = one.before;
        map.Load();
        map.PlayNext();
        if (one.ours > one.theirs) map.CompleteMatch();
        StartMatchInfo::goalsTeam1 = one.ours, StartMatchInfo::goalsTeam2 = one.theirs;
        ResultScreen& screen = Show();
        Frames(2);
        const Area stood = areaOf(*screen.continueButton);
        while (screen.CurrentState() != ResultScreen::States::SHOWING_MENU) screen.OnContinueButton();
        Frames(2);
        std::string ways;
        for (const auto* button : screen.menuGroup->GetAllBelow<NorlUIButton>())
            if (button->IsRunning() && areaOf(button->Owner()).Overlaps(stood)) ways += button->Owner().Name() + " ";
        EXPECT_EQ(ways, one.ways) << &one - cases;
        NorlUIManager::Instance()->DeactivateGUI(ResultScreen::GUIName);
        Frames(2);
    }
}
