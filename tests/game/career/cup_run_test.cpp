/*
 * Checks how match results carry a player through a cup: which match is open, which difficulty is
 * won, and what stays when the table or the profile changes in between. The table of matches is
 * filled first, because it decides which match is a cup's last. Some tests work on a cup's
 * progress directly; others report to ProgressManager, which takes the match from StartMatchInfo
 * and the run from the profile. Both are shared state and have to agree before a result counts.
 */
#include "game/career/cup_run.h"

#include "game/match/flow/match_statistics.h"
#include "game/match/flow/start_match_info.h"
#include "game/progress/missions/held_missions.h"
#include "game/progress/progress_manager.h"
#include "tests/game/data/save/profile_test.h"

using namespace korvanta;

using CupRun = CurrentProfileTest;

TEST_F(CupRun, CupsOpenMatchByMatch) {
    Fill<TournamentsTeamsMasterList>(R"([{"Id":"1","TournamentId":"cup1","TeamId":"a"},{"Id":"2","TournamentId":"cup1","TeamId":"b"},
        {"Id":"3","TournamentId":"cup1","TeamId":"c"},{"Id":"4","TournamentId":"cup1","TeamId":"d"}])");
    TournamentsProgressData cup("cup1");
    // The arguments are the match's index, own goals and the rival's. A draw opens nothing, 2 to 1
    // opens the next index.
    cup.SetMatchResult(0, 1, 1);
    EXPECT_EQ(cup.lastMatchUnlocked, 0);
    cup.SetMatchResult(0, 2, 1);
    cup.SetMatchResult(5, 2, 1);   // goes to the end, and opens nothing
    EXPECT_EQ(cup.lastMatchUnlocked, 1);
    EXPECT_EQ(cup.matchResults.size(), 2u);
    // Index 3 is the last of four matches, so winning it completes the cup and raises the highest
    // difficulty from 2 to 3, where it stops.
    cup.lastMatchUnlocked = 3, cup.currentDifficultyLevel = cup.highestDifficultyLevel = 2;
    cup.SetMatchResult(3, 1, 0);
    EXPECT_TRUE(cup.tournamentCompleted);
    EXPECT_EQ(cup.highestDifficultyLevel, 3);
    cup.currentDifficultyLevel = 3;
    cup.UnlockNextDifficultyLevel();
    EXPECT_EQ(cup.highestDifficultyLevel, 3);
    cup.currentDifficultyLevel = 0, cup.highestDifficultyLevel = 2;
    cup.UnlockNextDifficultyLevel();
    EXPECT_EQ(cup.highestDifficultyLevel, 2) << "who wins an easier one again keeps what is open";

    // Each digit is one cup, 1 for unlocked. The search ends at the first locked one: in "1101" c3
    // is open but c1 is the last in an unbroken row. With none open it is c0.
    for (const auto& [flags, last] : {std::pair{"1101", "c1"}, {"1111", "c3"}, {"0", "c0"}}) {
        profile->tournamentsProgress.clear();
        for (std::size_t i = 0; flags[i]; ++i) {
            profile->tournamentsProgress.push_back(std::make_shared<TournamentsProgressData>("c" + std::to_string(i)));
            profile->tournamentsProgress.back()->tournamentUnlocked = flags[i] == '1';
        }
        SetLastTournamentUnlocked(*profile);
        EXPECT_EQ(profile->lastTournamentUnlocked, last) << flags;
    }
}

TEST_F(CupRun, ACupIsWonOnceAtEachDifficultyAlsoAtTheLast) {
    Fill<TournamentsTeamsMasterList>(R"([{"Id":"1","TournamentId":"cup1","TeamId":"a"}])");
    auto& progress = ProgressManager::Instance();
    const auto cup = std::make_shared<TournamentsProgressData>("cup1");
    profile->tournamentsProgress.push_back(cup);
    cup->highestDifficultyLevel = 2;
    StartMatchInfo::tournamentSelected = TournamentMasterList::Instance().GetEntryById("cup1");
    StartMatchInfo::tournamentMatchIndex = 0;
    // Pairs of the difficulty won and the one reported as opened, where 0 means nothing new.
    // Winning 3 reports 4 the first time and 0 the second; 1 counts as won already, as higher ones
    // are open.
    for (const auto& [difficulty, opened] : {std::pair{2, 3}, {3, 4}, {3, 0}, {1, 0}}) {
        SetCurrentTournament(*profile, 0, difficulty);
        StartMatchInfo::selectedDifficulty = difficulty;
        EXPECT_EQ(HasWonCup(*profile, *cup, difficulty), opened == 0) << difficulty;
        progress.OnKnockoutOver(ClassicMatchResult::WON, 1, 0);
        EXPECT_EQ(progress.difficultyOpened, opened) << difficulty;
        // The name counts difficulties from 1, so 3 becomes "cup1-a-4". At the last difficulty the
        // highest level can't rise any more, so this claim has to tell that the cup is won.
        AddOneTimeRewardAsClaimed(*profile, Format("cup1-a-{0}", difficulty + 1));   // as its result does
        EXPECT_TRUE(HasWonCup(*profile, *cup, difficulty)) << difficulty;
    }
}

TEST_F(CupRun, ACupThatHasLostMatchesIsWonWithItsLast) {
    const auto fill = [](const char* rivals) {
        std::string rows;
        for (const char* id = rivals; *id; ++id) rows += Format(R"(,{{"Id":"{0}","TournamentId":"cup1","TeamId":"{0}"}})", *id);
        // Each row begins with a comma, and the first one is cut off. With no rivals there is
        // nothing to cut, and substr(1) on an empty string would throw.
        Fill<TournamentsTeamsMasterList>("[" + rows.substr(std::min<std::size_t>(rows.size(), 1)) + "]");
    };
    fill("abcd");
    const auto cup = profile->tournamentsProgress.emplace_back(std::make_shared<TournamentsProgressData>("cup1"));
    SetCurrentTournament(*profile, 0, 1);
    cup->lastMatchUnlocked = 3;
    // Progress stands at index 3 of four matches. An empty table and a longer one leave it there;
    // with two matches it falls to 1, the new last index, whose win then completes the cup.
    for (const auto& [rivals, next] : {std::pair{"", 3}, {"abcde", 3}, {"ab", 1}}) {   // a damaged table takes nothing
        fill(rivals);
        SetCurrentTournament(*profile, 0, 1);
        EXPECT_EQ(cup->lastMatchUnlocked, next) << rivals;
    }
    cup->SetMatchResult(1, 1, 0);
    EXPECT_TRUE(cup->tournamentCompleted);
}

// As when another device's game arrives while a match is played here
TEST_F(CupRun, AMatchCountsForNoOtherRunThanItsOwn) {
    Fill<TournamentsTeamsMasterList>(R"([{"Id":"1","TournamentId":"cup1","TeamId":"a"},{"Id":"2","TournamentId":"cup1","TeamId":"b"},
        {"Id":"3","TournamentId":"cup2","TeamId":"c"},{"Id":"4","TournamentId":"cup2","TeamId":"d"}])");
    auto& progress = ProgressManager::Instance();
    for (const char* id : {"cup1", "cup2"}) profile->tournamentsProgress.push_back(std::make_shared<TournamentsProgressData>(id));
    const auto here = profile->tournamentsProgress[0], there = profile->tournamentsProgress[1];
    StartMatchInfo::tournamentSelected = TournamentMasterList::Instance().GetEntryById("cup1");
    StartMatchInfo::tournamentMatchIndex = 0, StartMatchInfo::selectedDifficulty = 1;
    SetCurrentTournament(*profile, 0, 1);
    progress.OnKnockoutOver(ClassicMatchResult::WON, 1, 0);
    EXPECT_EQ(here->lastMatchUnlocked, 1);

    // The profile now runs cup2 while the match still belongs to cup1, so its loss must neither
    // end that run nor move it.
    SetCurrentTournament(*profile, 1, 1);
    there->lastMatchUnlocked = 1;
    StartMatchInfo::tournamentMatchIndex = 1;
    progress.OnKnockoutOver(ClassicMatchResult::LOSE, 0, 1);
    EXPECT_FALSE(progress.eliminatedFromCup);
    EXPECT_EQ(profile->currentTournamentPlayedIndex, 1);
    EXPECT_EQ(there->lastMatchUnlocked, 1);

    SetCurrentTournament(*profile, 0, 2);   // the same cup, but harder
    // Index 1 is the cup's last match, so a win counted at difficulty 2 would open 3. The match
    // was begun at 1, and the highest stays 2.
    here->lastMatchUnlocked = 1, here->highestDifficultyLevel = 2;
    progress.OnKnockoutOver(ClassicMatchResult::WON, 1, 0);
    EXPECT_EQ(here->highestDifficultyLevel, 2);
}
