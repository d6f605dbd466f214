#include "game/data/catalog/project_config_constants.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/match_statistics.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/scoreboard.h"
#include "game/progress/missions/challenges_manager.h"
#include "game/progress/missions/daily_missions_manager.h"
#include "game/progress/missions/held_missions.h"
#include "game/progress/missions/manager_actions_tracker.h"
#include "game/progress/missions/match_missions_manager.h"
#include "game/progress/missions/mission_checker.h"
#include "game/progress/missions/mission_master_lists.h"
#include "game/progress/missions/missions_localization_manager.h"
#include "game/progress/missions/missions_notifications_manager.h"
#include "game/squad/cards/team_data.h"
#include "game/store/wallet.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "tests/game/progress/club_test.h"

using namespace korvanta;

using Did = MatchActionTypes;
using enum TeamSide;

class Missions : public ClubTest {
protected:
    Missions() {
        Fill<MatchMissionsMasterList>("[]"), Fill<DailyMissionsMasterList>("[]"), Fill<ChallengesMasterList>("[]");
        FillPlayers(Players("abc", PlayerQuality::COMMON) + Players("e", PlayerQuality::EPIC));
        for (const char* id : {"a", "b", "e"}) squad->AddPlayer(id);
        StartMatchInfo::team1Def = std::make_shared<TeamData>();
        for (const auto& card : squad->players) StartMatchInfo::team1Def->playerDatas.push_back(card);
    }
    void Do(Did action, TeamSide side, int times = 1, const char* who = "a") {
        for (int i = 0; i < times; ++i) MatchStatistics::RegisterMatchAction(action, side, who);
    }
    void Goal(TeamSide side, int minute) {
        board.SetScore(board.GetTeam1Score() + (side == Team1), board.GetTeam2Score() + (side == Team2));
        while (board.MatchMinutes() < minute) Frames();
        Do(Did::GOAL, side);
    }
    // The daily mission of these columns, held since now.
    std::shared_ptr<MissionProgressData> Hold(const std::string& columns) {
        Fill<DailyMissionsMasterList>(Format(R"([{{"Id":"m",{0}}}])", columns));
        profile->missionsData.clear();
        return profile->missionsData.emplace_back(std::make_shared<MissionProgressData>(*DailyMissionsMasterList::Instance().Entries()[0]));
    }

    void StartMatch() {
        Object::Create("Match").Add<MatchManager>().initMatch = false;
        Frames();
        board.ShowScoreboard();
        Post(EvnStartMatch{});
        MatchStatistics::Instance().Reset();
    }

    Scoreboard& board = Object::Create("Board").Add<Scoreboard>();
};

// Restrictions: 1 amount, 2 minute, 3 passes, 4 quality, 5 win, 7 players, 8 bench, 9 romance, 12 goals.
// Operators: 1 all, 2 any, 4 specific, 5 =, 6 <, 8 >, 9 >=.
static std::string Columns(int action, std::initializer_list<std::tuple<int, int, const char*>> restrictions) {
    std::string text = Format(R"("Action":{0})", action);
    int number = 0;
    for (const auto& [type, op, value] : restrictions) {
        ++number;
        text += Format(R"(,"Restriction{0}Type":{1},"Op{0}":{2},"Param{0}":"{3}")", number, type, op, value);
    }
    return text;
}

TEST_F(Missions, AMatchCountsWhatItsLogHolds) {
    StartMatch();
    Do(Did::PASS, Team1, 5);
    Do(Did::PASS, Team2);
    Do(Did::PASS, Team1, 2, "b");
    Goal(Team1, 10), Goal(Team1, 80), Goal(Team1, 81), Goal(Team2, 82);
    Do(Did::TACKLE, Team1), Do(Did::SWEEP, Team1), Do(Did::STEAL_BALL, Team2), Do(Did::PLAYER_KNOCK_DOWN, Team1, 2);

    const struct {
        std::string columns;
        int progress;
        bool done;   // while the match runs
        int progressAfter;
        bool doneAfter;   // it was won 3 to 1
    } cases[] = {
        {Columns(3, {{1, 9, "3"}}), 3, true, 3, true},
        {Columns(3, {{1, 9, "2"}, {2, 8, "80"}}), 1, false, 1, false},
        {Columns(3, {{1, 9, "3"}, {5, 0, ""}}), 3, false, 3, true},
        {Columns(3, {{1, 9, "1"}, {5, 5, "3,1"}}), 3, false, 3, true},
        {Columns(3, {{1, 9, "1"}, {5, 5, "2,1"}}), 3, false, 3, false},
        {Columns(3, {{1, 9, "1"}, {8, 0, ""}}), 3, false, 3, false},
        {Columns(3, {{1, 9, "1"}, {9, 0, ""}}), 0, false, 0, false},
        {Columns(7, {{1, 9, "7"}}), 7, true, 7, true},
        {Columns(7, {{1, 9, "3"}, {3, 9, "3"}}), 3, true, 3, true},
        {Columns(7, {{1, 9, "1"}, {7, 4, "c,b"}}), 2, true, 2, true},
        {Columns(7, {{1, 9, "1"}, {4, 2, "EPIC"}}), 0, false, 0, false},
        {Columns(8, {{1, 9, "6"}}), 5, false, 5, false},
        {Columns(12, {{5, 0, ""}}), 0, false, 1, true},
        {Columns(12, {{1, 9, "1"}}), 1, true, 1, true},
        {Columns(13, {{1, 9, "1"}}), 0, false, 0, false},
        {Columns(4, {{1, 9, "1"}, {12, 9, "2"}}), 0, false, 1, true},
        {Columns(4, {{1, 9, "1"}, {12, 9, "3"}}), 0, false, 0, false},
        {Columns(16, {{4, 2, "EPIC"}}), 0, false, 1, true},
        {Columns(16, {{4, 5, "EPIC"}}), 0, false, 0, false},
        {Columns(16, {{4, 1, "COMMON"}}), 0, false, 0, false},
        {Columns(16, {{1, 9, "1"}, {3, 9, "7"}}), 0, false, 1, true},
        {Columns(16, {{1, 9, "1"}, {3, 9, "8"}}), 0, false, 0, false},
        {Columns(19, {{1, 9, "2"}}), 2, true, 2, true},
        {Columns(21, {{1, 9, "2"}}), 2, true, 2, true},
        {Columns(22, {{1, 9, "1"}}), 0, false, 0, false},
        {Columns(26, {{1, 9, "1"}}), 0, false, 0, false},
    };
    for (const auto& one : cases) {
        const auto mission = Hold(one.columns);
        MatchStatistics::Instance().currentMatchResult = ClassicMatchResult::IN_PROGRESS;
        for (int again = 0; again < 2; ++again) MissionChecker::CheckMissionOnMatch(*mission);
        EXPECT_EQ(mission->progress, one.progress) << one.columns;
        EXPECT_EQ(mission->completed, one.done) << one.columns;
        MatchStatistics::Instance().currentMatchResult = ClassicMatchResult::WON;
        MissionChecker::CheckMissionOnMatch(*mission);
        EXPECT_EQ(mission->progress, one.progressAfter) << one.columns;
        EXPECT_EQ(mission->completed, one.doneAfter) << one.columns;
    }
}

TEST_F(Missions, WhatTheManagerDoesCountsAtOnceAndAddsUp) {
    auto& tracker = ManagerActionsTracker::Instance();
    const auto score = [&](MiniGameType game, int points) {
        return [&tracker, game, points] { tracker.TrackMiniGameScore(game, points); };
    };
    const auto open = [&](BoosterPackType type) { return [&tracker, type] { tracker.TrackOpenBoosterPack(type); }; };
    const struct {
        std::string columns;
        std::function<void()> action;
        int progress;   // after doing it twice
        bool done;
    } cases[] = {
        {Columns(23, {{1, 9, "1"}}), [&] { tracker.TrackTeamSubstitution(); }, 0, false},
        {Columns(23, {}), [&] { tracker.TrackTeamSubstitution(); }, 0, true},
        {Columns(27, {{1, 9, "50"}, {11, 0, "KickBalls"}}), score(MiniGameType::KickBalls, 60), 120, true},
        {Columns(27, {{1, 9, "50"}, {11, 0, "KickBalls"}}), score(MiniGameType::KickBalls, 40), 0, false},
        {Columns(27, {{1, 9, "50"}, {11, 0, "KickBalls"}}), score(MiniGameType::KickToTargets, 60), 0, false},
        {Columns(26, {{1, 9, "2"}, {10, 0, "Gold"}}), open(BoosterPackType::Gold), 2, true},
        {Columns(26, {{1, 9, "2"}, {10, 0, "Gold"}}), open(BoosterPackType::Common), 0, false},
        {Columns(26, {{1, 9, "2"}, {10, 0, "golden"}}), open(BoosterPackType::Common), 2, true},
        {Columns(37, {{1, 9, "300"}}), [&] { ChangeSoftCurrency(*profile, 150); }, 300, true},
        {Columns(38, {{1, 9, "81"}}), [&] { Pay(*profile, {.skullies = 40}); }, 80, false},
        {Columns(30, {{1, 9, "1"}, {1, 9, "2"}}),
         [&] { tracker.TrackPlayerMission(MissionActionTypes::REACH_PLAYER_LEVEL, *squad->players[0]); }, 0, false},
        {Columns(31, {{1, 9, "6"}}), [&] { tracker.TrackSacrificePlayerMission(3); }, 6, true},
        {Columns(3, {{1, 9, "1"}}), [&] { tracker.TrackTeamSubstitution(); }, 0, false},
    };
    profile->softCurrency = 1000;
    for (const auto& one : cases) {
        const auto mission = Hold(one.columns);
        one.action(), one.action();
        EXPECT_EQ(mission->progress, one.progress) << one.columns;
        EXPECT_EQ(mission->completed, one.done) << one.columns;
    }
}

TEST_F(Missions, TheDaysThreeAreRenewedAndClaimedOnce) {
    std::string rows;
    for (int i = 1; i <= 6; ++i) rows += Format(R"(,{{"Id":"d{0}","UserLevelRequired":1,"Action":3,"MissionPoints":20,"XP":40}})", i);
    Fill<DailyMissionsMasterList>("[" + rows.substr(1) + "]");
    Fill<ChallengesMasterList>(R"([{"Id":"c1","UserLevelRequired":1,"Action":3},{"Id":"c2","UserLevelRequired":1,"Action":3}])");
    auto& daily = DailyMissionsManager::Instance();
    const auto ids = [&] {
        std::vector<std::string> held;
        for (const auto& mission : profile->missionsData) held.push_back(mission->entryId);
        return held;
    };
    daily.LoadDailyMissions();
    const auto first = ids();
    ASSERT_EQ(first.size(), 3u);
    Clock::Skip(86'400);
    daily.LoadDailyMissions();
    EXPECT_EQ(ids(), first);
    profile->missionsData[1]->completed = true;
    EXPECT_EQ(daily.GetMissionsReadyToClaim(), 1);
    Clock::Skip(1);
    daily.LoadDailyMissions();
    ASSERT_EQ(profile->missionsData.size(), 4u) << "what was done can still be claimed";

    EXPECT_TRUE(daily.ClaimMission(first[1]));
    EXPECT_EQ(profile->missionsData.size(), 3u);
    EXPECT_FALSE(daily.ClaimMission(first[1]));
    profile->missionsData[0]->completed = true;
    const std::string kept = ids()[0];
    EXPECT_TRUE(daily.ClaimMission(kept));
    EXPECT_FALSE(daily.ClaimMission(kept)) << "it keeps its place, and gives nothing more";
    EXPECT_EQ(ids()[0], kept);
    EXPECT_EQ(profile->missionGlobalProgress, 40);
    EXPECT_EQ(profile->absUserXP, 80);

    auto& challenges = ChallengesManager::Instance();
    challenges.LoadChallenges(), challenges.LoadChallenges();
    for (const char* id : {"c1", "c2"}) {
        EXPECT_FALSE(daily.ClaimMission(id));
        challenges.CompleteChallenge();
        EXPECT_EQ(challenges.GetChallengeToClaim(), 1);
        EXPECT_TRUE(daily.ClaimMission(id));
    }
    EXPECT_FALSE(HasChallenge(*profile)) << "the level has no more";
    EXPECT_EQ(profile->missionGlobalProgress, 42);
}

TEST_F(Missions, AHeldMissionAsksWhatItsRowAsksNow) {
    const struct {
        int op;
        const char *before, *now;
        int done;
        bool wasCompleted, isCompleted;
    } cases[] = {{9, "1", "5", 0, false, false}, {9, "5", "4", 3, false, false}, {9, "5", "3", 3, false, true},
                 {8, "5", "3", 3, false, false}, {8, "5", "2", 3, false, true},  {7, "1", "2", 0, false, false},
                 {9, "3", "5", 3, true, true}};
    for (const auto& one : cases) {
        const auto mission = Hold(Columns(3, {{1, one.op, one.before}}));
        mission->previusProgress = mission->progress = one.done, mission->completed = one.wasCompleted;
        Fill<DailyMissionsMasterList>(Format(R"([{{"Id":"m",{0}}}])", Columns(3, {{1, one.op, one.now}})));
        for (int i = 0; i < 2; ++i) FollowMissionTables(*profile);   // as each start does
        EXPECT_EQ(mission->completed, one.isCompleted) << one.done << ": " << one.before << " before, now " << one.now;
        EXPECT_EQ(mission->progressRequired, *ParseInteger(one.wasCompleted ? one.before : one.now));
    }
}

TEST_F(Missions, WhatTheTablesNoLongerHaveMakesRoom) {
    const auto hold = [&](const char* id, MissionType type, bool done) {
        const auto& mission = profile->missionsData.emplace_back(std::make_shared<MissionProgressData>());
        mission->entryId = id, mission->missionType = type, mission->completed = done;
    };
    const auto ids = [&] {
        std::set<std::string> held;
        for (const auto& mission : profile->missionsData) held.insert(mission->entryId);
        return held;
    };
    auto& daily = DailyMissionsManager::Instance();
    auto& challenges = ChallengesManager::Instance();
    hold("gone", MissionType::DAILY_MISSION, true), hold("lost", MissionType::CHALLENGE, false);
    profile->missionAssignTimestamp = GameNow().Ticks();
    daily.LoadDailyMissions(), challenges.LoadChallenges();
    EXPECT_EQ(ids(), (std::set<std::string>{"gone", "lost"})) << "the tables have not come";
    Fill<DailyMissionsMasterList>(
        R"([{"Id":"a","UserLevelRequired":1},{"Id":"b","UserLevelRequired":1},{"Id":"c","UserLevelRequired":1},{"Id":"d","UserLevelRequired":1}])");
    Fill<ChallengesMasterList>(R"([{"Id":"new","UserLevelRequired":1}])");
    daily.LoadDailyMissions(), challenges.LoadChallenges();
    EXPECT_EQ(profile->missionsData.size(), 4u);
    EXPECT_EQ(ids().count("gone") + ids().count("lost"), 0u);
    EXPECT_EQ(ids().count("new"), 1u);

    // One that waits to be claimed is not given again.
    profile->missionsData[0]->completed = true;
    for (int day = 0; day < 10; ++day) {
        Clock::Skip(86'401);
        daily.LoadDailyMissions();
        EXPECT_EQ(ids().size(), 5u);
        EXPECT_EQ(profile->missionsData.size(), 5u);
    }
}

TEST_F(Missions, OthersAreBoughtOnlyWhereThereAreSome) {
    GameConstants::refreshMissionsCost = 15;
    profile->hardCurrency = 20;
    auto& daily = DailyMissionsManager::Instance();
    EXPECT_FALSE(daily.BuyNewMissions());
    ExpectLogged("There is no enough missions for level 1");
    EXPECT_EQ(profile->hardCurrency, 20);
    Fill<DailyMissionsMasterList>(
        R"([{"Id":"a","UserLevelRequired":1},{"Id":"b","UserLevelRequired":1},{"Id":"c","UserLevelRequired":1}])");
    EXPECT_TRUE(daily.BuyNewMissions());
    EXPECT_EQ(profile->hardCurrency, 5);
    EXPECT_FALSE(daily.BuyNewMissions());
    EXPECT_EQ(profile->missionsData.size(), 3u);

    // A full meter opens a golden pack, once.
    FillPacks(R"("CardCount":2,"MinPlayerCards":1,"MaxPlayerCards":1,"Common":1000,"MaxCommon":1)");
    EXPECT_FALSE(daily.ClaimMeter());
    profile->missionGlobalProgress = 100;
    profile->missionsData[0]->completed = true;
    const std::string done = profile->missionsData[0]->entryId;
    EXPECT_FALSE(daily.ClaimMission(done)) << "its points would be lost";
    EXPECT_TRUE(daily.ClaimMeter());
    EXPECT_TRUE(daily.ClaimMission(done));
    EXPECT_FALSE(daily.ClaimMeter());
    EXPECT_EQ(profile->openedPacks.size(), 1u);
}

TEST_F(Missions, WhatIsBoughtIsNewAndCanBeSeen) {
    std::string rows;
    for (int i = 1; i <= 9; ++i) rows += Format(R"(,{{"Id":"d{0}","UserLevelRequired":1}})", i);
    Fill<DailyMissionsMasterList>("[" + rows.substr(1) + "]");
    GameConstants::refreshMissionsCost = 15;
    profile->hardCurrency = 1000;
    auto& daily = DailyMissionsManager::Instance();
    const auto ids = [&] {
        std::set<std::string> held;
        for (const auto& mission : profile->missionsData) held.insert(mission->entryId);
        return held;
    };
    daily.LoadDailyMissions();
    for (int i = 0; i < 20; ++i) {
        auto all = ids();
        ASSERT_TRUE(daily.BuyNewMissions());
        all.merge(ids());
        EXPECT_EQ(all.size(), 6u) << "three others";
    }
    daily.CompleteDailyMissions();
    EXPECT_FALSE(daily.BuyNewMissions()) << "those that wait to be claimed would hide them";
    profile->missionsData[0]->claimed = true;
    EXPECT_FALSE(daily.BuyNewMissions()) << "two still do";
    for (const auto& mission : profile->missionsData) mission->claimed = true;
    EXPECT_TRUE(daily.BuyNewMissions());
    EXPECT_EQ(ids().size(), 3u);
}

TEST_F(Missions, TheirSentencesSayWhatCounts) {
    UseShippedContent();
    NorlUILocalization::Instance().SetCurrentLanguage("en-US");
    const std::pair<std::string, const char*> cases[] = {
        {Columns(3, {{1, 9, "3"}, {2, 8, "80"}}), "Score 3 goals after minute 80"},
        {Columns(7, {{1, 6, "10"}}), "Make fewer than 10 passes"},
        {Columns(3, {{1, 6, "3"}}), "Score fewer than 3 goals"},
        {Columns(7, {{1, 9, "10"}, {7, 4, "a"}}), "Make 10 passes"},
        {Columns(13, {{1, 9, "2"}, {5, 0, ""}}), "Concede nothing in 2 wins"},
        {Columns(13, {{1, 9, "1"}, {5, 5, "1,0"}}), "Win without conceding"},
        {Columns(3, {{6, 0, ""}}), "Win without losing the ball to a tackle"},
        {Columns(30, {{1, 9, "1"}, {1, 9, "15"}}), "Bring a player to level 15"},
        {Columns(16, {{1, 9, "2"}}), "Play 2 matches"},
        {Columns(16, {{1, 9, "2"}, {5, 0, ""}}), "Win 2 matches"},
        {Columns(3, {{1, 9, "1"}, {5, 5, "2,1"}}), "Win 2 to 1"},
        {Columns(18, {{1, 9, "4"}}), "Steal the ball 4 times"},
        {Columns(21, {{1, 9, "16"}}), "Tackle 16 rivals"},
        {Columns(12, {{5, 0, ""}}), "Avoid injuries and win"},
        {Columns(16, {{4, 2, "EPIC"}}), "Play a match with any EPIC player"},
        {Columns(26, {{1, 9, "2"}, {10, 0, "Gold"}}), "Open 2 packs: Gold pack"},
    };
    for (const auto& [columns, text] : cases) {
        Hold(columns);
        EXPECT_EQ(MissionsLocalizationManager::GetMissionDescription(*DailyMissionsMasterList::Instance().Entries()[0]), text) << columns;
    }
}

TEST_F(Missions, WhateverTheTablesAskForIsCountedAndToldInAWholeSentence) {
    UseShippedContent();
    StartMatch();
    for (const int minute : {10, 80}) {
        Goal(Team1, minute);
        for (const Did deed : {Did::GOAL_SHOT, Did::PASS, Did::PASS_INTERCEPTED, Did::STEAL_BALL, Did::TACKLE, Did::SKILL_SHOT})
            Do(deed, Team1);
    }
    MatchStatistics::Instance().currentMatchResult = ClassicMatchResult::WON;
    for (MasterListBase* table : ProjectConfigConstants::MasterLists()) {   // matches speak of cups, cups of teams, teams of players
        table->ReadLocalData();
        ASSERT_TRUE(table->InitWithLocalData()) << table->MasterListId();
    }
    const auto check = [this](auto& table) {
        ASSERT_FALSE(table.Entries().empty());
        for (const auto& row : table.Entries()) {
            MissionProgressData mission(*row);
            MissionChecker::CheckMissionOnMatch(mission);
            if (mission.progress == 0)
                MissionChecker::CheckMissionOnManager(
                    mission, *row, {.amount = 1, .boosterPackType = BoosterPackType::Common, .playerData = squad->players[0].get()});
            EXPECT_GT(mission.progress, 0) << row->Id << ": nobody counts it";
            const std::string sentence = MissionsLocalizationManager::GetMissionDescription(*row);
            EXPECT_TRUE(sentence.find('{') == sentence.npos && sentence.find("BAD TEXT") == sentence.npos) << row->Id << ": " << sentence;
        }
    };
    check(MatchMissionsMasterList::Instance()), check(DailyMissionsMasterList::Instance()), check(ChallengesMasterList::Instance());
}

TEST_F(Missions, OnlyTheNextStepOfTheSmallestIsAnnounced) {
    const struct {
        int target;
        std::vector<int> steps;   // at each count from 1 on
    } cases[] = {{5, {0, -1, 1, -1}}, {10, {0, -1, 1, 1, -1, 2, 2, -1, -1}}};
    for (const auto& [target, steps] : cases)
        for (std::size_t i = 0; i < steps.size(); ++i)
            EXPECT_EQ(MissionsNotificationsManager::GetStepToShow(target, static_cast<int>(i) + 1), steps[i]) << i + 1 << " of " << target;

    auto& news = MissionsNotificationsManager::Instance();
    struct One {
        const char* id;
        int progress, target;
        bool done = false;
    };
    const std::pair<std::vector<One>, const char*> picks[] = {
        {{{"big", 6, 20}, {"small", 4, 8}}, "small"},
        {{{"small", 4, 8}, {"big", 6, 20}}, "small"},
        {{{"big", 6, 20}, {"done", 15, 15, true}, {"small", 4, 8}}, "small"},
        {{{"big", 6, 20}, {"done", 5, 5, true}, {"small", 4, 8}}, "done"},
        {{{"reached", 8, 8}}, "reached"},
        {{{"between", 8, 20}}, "between"},
        {{{"between", 10, 20}}, ""},
    };
    for (const auto& [reported, picked] : picks) {
        profile->missionsData.clear();
        for (const auto& one : reported) {
            const auto& mission = profile->missionsData.emplace_back(std::make_shared<MissionProgressData>());
            mission->missionType = MissionType::DAILY_MISSION;
            mission->entryId = one.id, mission->progress = one.progress, mission->progressRequired = one.target,
            mission->completed = one.done;
            news.NewMissionProgress(one.id);
        }
        const auto shown = news.CalculateMissionToShow(false);
        EXPECT_EQ(shown ? std::string(shown->entryId) : "", picked);
        news.ShowNotifications(false);   // forgets what was reported
    }
}
