#include "game/career/cup_run.h"

#include "tests/game/data/save/profile_test.h"

using namespace korvanta;

using CupRun = CurrentProfileTest;

TEST_F(CupRun, CupsOpenMatchByMatch) {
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
        SetLastTournamentUnlocked(*profile);
        EXPECT_EQ(profile->lastTournamentUnlocked, last) << flags;
    }
}
