/*
 * Checks how the career map turns a profile into open, closed and completed matches, and how
 * playing writes back to the profile. The fixture fills small tables; a test then typically sets
 * the last completed match, loads the map and reads statuses, stars and the next match. Loading
 * takes its state from the profile, so changes there have to come first, while completing a match
 * moves the profile on. Wins, missions and mini-games give the stars that later cups ask for.
 */
#include "game/career/map/map_model.h"

#include "game/career/map/nodes_map_manager.h"
#include "game/career/tournament_master_lists.h"
#include "game/match/flow/start_match_info.h"
#include "game/modes/mini_games_master_list.h"
#include "game/progress/missions/match_missions_manager.h"
#include "game/progress/missions/mission_master_lists.h"
#include "tests/game/data/save/profile_test.h"

using namespace korvanta;

// Ten matches: four of cup A, four of cup B for 5 stars, two of cup C for 9. A mini-game hangs beside the fourth.
class CareerMap : public CurrentProfileTest {
protected:
    CareerMap() {
        Fill<TournamentMasterList>(
            R"([{"Id":"A"},{"Id":"B","Stars":5},{"Id":"cup_tutorialfinalmatch","Visible":false},{"Id":"C","Stars":9}])");
        // Each match gets a row for both difficulties, twenty in all, yet the map shows ten
        // matches. Every row begins with a comma, and substr(1) takes off the first one to make a
        // valid list.
        std::string rows;
        for (int i = 1; i <= 10; ++i)
            for (const int difficulty : {1, 2})
                rows += Format(R"(,{{"MatchId":"m{0}","TournamentId":"{1}","TeamId":"t{0}","Difficulty":{2}}})", i,
                               i < 5   ? 'A'
                               : i < 9 ? 'B'
                                       : 'C',
                               difficulty);
        Fill<TournamentsTeamsMasterList>("[" + rows.substr(1) + "]");
        // Four missions, four wins and the mini-game make 9 stars in cup A at most; cups B and C
        // have no missions.
        Fill<MatchMissionsMasterList>(
            R"([{"Id":"1a","CupId":"A","MatchId":"t1"},{"Id":"1b","CupId":"A","MatchId":"t1"},{"Id":"1c","CupId":"A","MatchId":"t1"},
            {"Id":"3a","CupId":"A","MatchId":"t3"}])");
        Fill<MiniGamesMasterList>(R"([{"Id":"minigame_backyard_target","MiniGameType":0,"Difficulty":0,"StarScore":50}])");
    }
    void Load(int lastCompleted) {
        // The profile is set first because the map reads it while loading.
        profile->lastNodeMapCompleted = lastCompleted;
        map.Load();
    }
    // One letter a match, by its status: disabled, enabled, completed.
    std::string Statuses() {
        std::string text;
        // The status is the index into the letters, so they must stay in the order of its values:
        // 0 is d, 1 is e and 2 is c.
        for (auto node = model().GetMainNode(); node; node = node->GetNextNodeByType(NodeMapType::Match))
            text += "dec"[static_cast<int>(node->GetNodeMapStatus())];
        return text;
    }
    std::string Open() {
        std::string cups;
        for (const auto& sector : model().Sectors())
            if (sector.IsUnlock()) cups += sector.CupId();
        return cups;
    }
    // Follows the matches alone, so mini-games aren't found this way; an index that isn't on the
    // map gives null.
    NodeMapBase::Node Node(int index) {
        auto node = model().GetMainNode();
        while (node && node->Index() != index) node = node->GetNextNodeByType(NodeMapType::Match);
        return node;
    }
    MapModel& model() { return map.GetMapModel(); }

    NodesMapManager& map = Object::Create("Map").Add<NodesMapManager>();
};

TEST_F(CareerMap, GoesOnWhereThePlayerStands) {
    const struct {
        // Negative values mean that no match is won: at -2 cup A isn't open yet, and at -1 it is.
        // After match 4 the four wins are one star short of cup B, so match 4 is met again;
        // mission 1a brings the fifth star and opens match 5.
        int last;
        std::vector<std::string> missionsDone;
        const char* statuses;
        const char* open;
        int next;                  // whom the play button meets
        const char* closed = "";   // the cup that waits for stars
    } cases[] = {{-2, {}, "eddddddddd", "", 1},     {-1, {}, "eddddddddd", "A", 1},    {2, {}, "cceddddddd", "", 3},
                 {4, {}, "ccccdddddd", "", 4, "B"}, {4, {"1a"}, "cccceddddd", "B", 5}, {10, {}, "cccccccccc", "", 10}};
    for (const auto& one : cases) {
        profile->matchMissionsCompleted = one.missionsDone;
        Load(one.last);
        EXPECT_EQ(Statuses(), one.statuses) << one.last;
        EXPECT_EQ(Open(), one.open) << one.last;
        EXPECT_EQ(map.GetClosedCup() ? map.GetClosedCup()->CupId() : "", one.closed) << one.last;
        EXPECT_EQ(map.IsRoadWon(), one.last == 10) << one.last;
        map.PlayNext();
        EXPECT_EQ(map.GetLastPlayed()->Index(), one.next) << one.last;
    }
}

// Whoever has played in it keeps its stars, and needs no more of them than before.
TEST_F(CareerMap, LeadsPastAHiddenCup) {
    Fill<TournamentMasterList>(R"([{"Id":"A"},{"Id":"B","Stars":5,"Visible":false},{"Id":"C","Stars":9}])");
    const struct {
        int last;
        std::vector<std::string> missionsDone;
        const char* statuses;
        int stars;
        int next;
    } cases[] = {{3, {}, "cccedd", 3, 4},
                 {4, {}, "ccccdd", 8, 4},
                 {4, {"1a"}, "cccced", 9, 9},
                 {6, {"1a"}, "cccced", 9, 9},
                 {9, {}, "ccccce", 9, 10}};
    for (const auto& one : cases) {
        profile->matchMissionsCompleted = one.missionsDone;
        Load(one.last);
        EXPECT_EQ(Statuses(), one.statuses) << one.last;
        EXPECT_EQ(model().Stars(), one.stars) << one.last;
        map.PlayNext();
        EXPECT_EQ(map.GetLastPlayed()->Index(), one.next) << one.last;
    }
    // The last case has left match 10 as the one being played, so this completes the road.
    map.CompleteMatch();
    model().UpdateStars();
    EXPECT_TRUE(map.IsRoadWon());
    EXPECT_EQ(model().MostStars() - model().Stars(), 4 + 1) << "missions of the first cup, and its mini-game";

    // With the first cup hidden, the six letters stand for cups B and C.
    Fill<TournamentMasterList>(R"([{"Id":"A","Visible":false},{"Id":"B","Stars":5},{"Id":"C","Stars":9}])");
    Load(-2);
    EXPECT_EQ(Statuses(), "eddddd") << "a new club begins in the next one";
    Load(8);
    EXPECT_EQ(map.GetNextNode()->Index(), 9) << "it needs no stars that it cannot win";

    Fill<TournamentMasterList>(R"([{"Id":"A","Visible":false},{"Id":"B","Visible":false},{"Id":"C","Visible":false}])");
    Load(-2);
    map.PlayNext();
    EXPECT_EQ(map.GetLastPlayed()->Index(), 1) << "one stays open";
}

TEST_F(CareerMap, AHiddenCupKeepsItsMiniGamesStar) {
    Fill<MiniGamesMasterList>(R"([{"Id":"minigame_backyard_kickballs","MiniGameType":3,"Difficulty":0,"StarScore":50}])");
    profile->kickBallsHighScore.assign(UserDataInfo::MINI_GAME_DIFFICULTIES, 60);
    // This score has no game in the table any more and must not add a star: the 9 expected below
    // are eight wins and one mini-game.
    profile->kickToTargetsHighScore.assign(UserDataInfo::MINI_GAME_DIFFICULTIES, 60);
    for (const char* visible : {"true", "false"}) {
        // Cup B asks for 4 stars here, which the wins of cup A provide, and cup C for 9, so match
        // 9 opens only if the mini-game counts.
        Fill<TournamentMasterList>(Format(R"([{"Id":"A"},{"Id":"B","Stars":4,"Visible":{0}},{"Id":"C","Stars":9}])", visible));
        Load(8);
        EXPECT_EQ(model().Stars(), 9) << visible;
        EXPECT_EQ(map.GetNextNode()->Index(), 9) << visible;
    }
}

TEST_F(CareerMap, FollowsTheProfileOfAnotherDevice) {
    Load(2);
    map.PlayMatch(Node(3));
    const auto played = map.currentNode;
    // The other device may be further on or further back. Both times the map follows the profile,
    // while the match being played stays the same node.
    for (const auto& [last, statuses, open] : {std::tuple{5, "ccccceddd", "B"}, {1, "cedddddd", ""}}) {
        profile->lastNodeMapCompleted = last;
        profile->matchMissionsCompleted = std::vector<std::string>{"1a"};
        map.Reload();
        // Finding the text at position 0 compares just the beginning, as the expected strings are
        // shorter than the ten matches.
        EXPECT_EQ(Statuses().find(statuses), 0u) << Statuses();
        EXPECT_EQ(map.currentNode, played);
    }
    // Match 3 completes although the profile stood at 1 after the last reload, and the profile
    // moves up to 3.
    map.CompleteMatch();
    EXPECT_TRUE(Node(3)->IsCompleted()) << "what is being played is on the map";
    EXPECT_EQ(profile->lastNodeMapCompleted, 3);
}

TEST_F(CareerMap, StarsCountUpToTheFirstOpenMatch) {
    profile->matchMissionsCompleted = std::vector<std::string>{"1a", "1c", "3a"};
    Load(2);
    // Match 1 has its win and two missions, and match 2 its win. The last star is mission 3a,
    // which counts although match 3 is open and not yet won.
    EXPECT_EQ(model().Stars(), 3 + 1 + 1);
    profile->kickToTargetsHighScore[0] = 51;
    Load(3);
    const auto game = Node(4)->GetNextNodeByType(NodeMapType::Minigame);
    ASSERT_TRUE(game);
    EXPECT_TRUE(game->IsCompleted());
    // Match 3 now gives two stars. The mini-game is completed but stands beside match 4, so its
    // star waits until that one is won.
    EXPECT_EQ(model().Stars(), 3 + 1 + 2) << "the mini-game lies behind an open match";
    Load(4);
    EXPECT_EQ(model().Stars(), 3 + 1 + 2 + 1 + 1);
    EXPECT_TRUE(model().Sectors()[0].IsCompleted());
    EXPECT_EQ(model().Sectors()[0].GetLastNode(), Node(4));
    EXPECT_EQ(model().Sectors()[2].GetLastNode(), nullptr) << "the last cup runs to the end";
}

// Cups open by level, so it may have been played before the career comes by.
TEST_F(CareerMap, AMinigameWonByWayOfTheCupsHasItsStarWithItsMatch) {
    Load(3);
    // One point above the 50 that the star asks for, set after loading so that the map has to
    // notice it while it is in use.
    profile->kickToTargetsHighScore[0] = 51;
    map.CompleteMatch();
    map.PlayMatch(Node(4));
    map.CompleteMatch();
    model().UpdateStars();
    const int stars = model().Stars();
    Load(4);
    // Four wins and the mini-game. A fresh load must come to the same sum, or stars would change
    // with a restart.
    EXPECT_EQ(stars, 5);
    EXPECT_EQ(model().Stars(), stars) << "as after the next start";
}

TEST_F(CareerMap, AWinIsRememberedAndAReplayChangesNothing) {
    Load(-1);
    map.PlayNext();
    EXPECT_EQ(StartMatchInfo::miniGameSelected, nullptr);
    // A reference, so the checks below see what completing the match changes. HasToUpdate turns
    // true with the win and stays so until UpdateCompleted acknowledges it.
    auto& before = map.GetNodeDataBeforePlay();
    EXPECT_FALSE(before.HasToUpdate());
    map.CompleteMatch();
    EXPECT_TRUE(before.HasToUpdate());
    before.UpdateCompleted();
    EXPECT_FALSE(before.HasToUpdate());
    EXPECT_EQ(profile->lastNodeMapCompleted, 1);
    EXPECT_FALSE(map.IsLastMatchInTournament());

    Load(4);
    // Match 2 lies behind the last completed one, and winning it again must not set the profile
    // back from 4.
    map.PlayMatch(Node(2));
    map.CompleteMatch();
    EXPECT_EQ(profile->lastNodeMapCompleted, 4);
    map.RestartLastPlayedNode();
    EXPECT_EQ(map.currentNode, Node(2));
    EXPECT_TRUE(before.wasWon);
    for (const int last : {4, 10}) {
        map.PlayMatch(Node(last));
        EXPECT_TRUE(map.IsLastMatchInTournament()) << last;
    }
    // A mini-game sets its own game mode and, once completed, leaves the profile's last match
    // alone.
    map.PlayMinigame(Node(4)->GetNextNodeByType(NodeMapType::Minigame));
    EXPECT_EQ(StartMatchInfo::gameModeType, MatchModeType::KickToTargets);
    map.CompleteMatch();
    EXPECT_EQ(profile->lastNodeMapCompleted, 4);

    // Afterwards the map looks as it does for a profile at -1: the first match enabled, cup A open
    // and no stars.
    map.Reset();
    EXPECT_EQ(Statuses(), "eddddddddd");
    EXPECT_EQ(Open(), "A");
    EXPECT_EQ(model().Stars(), 0);
}

// Before there was a map, players went from cup to cup.
TEST_F(CareerMap, CupsOfOlderProfilesStandOnTheMap) {
    const auto cup = [](const char* id, bool unlocked, int matches, bool won) {
        auto progress = std::make_shared<TournamentsProgressData>(id);
        progress->tournamentUnlocked = unlocked, progress->lastMatchUnlocked = matches, progress->tournamentCompleted = won;
        return progress;
    };
    profile->lastTournamentPlayedIndex = 1;
    // Cup A counts all its four matches because it is completed, whatever its last unlocked one
    // says, and cup B counts the two before the unlocked one. That makes 6; the tutorial cup
    // between them adds nothing.
    profile->tournamentsProgress = std::vector{cup("A", true, 0, true), cup("B", true, 2, false),
                                               cup("cup_tutorialfinalmatch", true, 1, true), cup("C", false, 0, false)};
    Load(-2);
    EXPECT_EQ(Statuses(), "cccccceddd");
    EXPECT_EQ(Open(), "AB");
    EXPECT_EQ(profile->lastNodeMapCompleted, 6);
    EXPECT_TRUE(map.conversionUpdated);
    EXPECT_EQ(profile->matchMissionsCompleted, std::vector<std::string>{"1a"}) << "5 stars of the next cup less 4 matches";
    // Loading with the converted value must give the same map, so that a second start doesn't move
    // the club again.
    Load(profile->lastNodeMapCompleted);
    EXPECT_EQ(Statuses(), "cccccceddd");
}
