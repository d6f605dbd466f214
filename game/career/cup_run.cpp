/*
 * Keeps a profile's record of its cups: which one is being played and how hard, which match comes
 * next, and which cups are open or won. Cups are referred to by their position in
 * tournamentsProgress, and -1 means that none is being played. The functions change the profile
 * passed in, but several also consult the singletons for progress, the map and the tables of
 * teams. Only SetCurrentTournament saves; the others leave that to their callers.
 */
#include "game/career/cup_run.h"

#include <algorithm>
#include <utility>

#include "game/career/map/nodes_map_manager.h"
#include "game/career/tournament_master_lists.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/missions/held_missions.h"
#include "game/progress/progress_manager.h"

namespace korvanta {

bool IsPlayingATournament(const UserDataInfo& profile) { return profile.currentTournamentPlayedIndex != -1; }

// The cup is compared by address, so it must be the very object that the profile holds, not an
// equal copy. The test for a running tournament comes first because -1 as an index would make at()
// throw.
bool IsComingNext(const UserDataInfo& profile, const TournamentsProgressData& cup, int match, int difficulty) {
    return IsPlayingATournament(profile) && profile.currentTournamentPlayedDifficulty == difficulty && cup.lastMatchUnlocked == match &&
           profile.tournamentsProgress.at(static_cast<std::size_t>(profile.currentTournamentPlayedIndex)).get() == &cup;
}

int TournamentIndex(const UserDataInfo& profile, std::string_view id) {
    const auto& cups = profile.tournamentsProgress;
    const auto found = std::ranges::find(cups, UserDataManager::Instance().GetTournamentProgress(id));
    return found == cups.end() ? -1 : static_cast<int>(found - cups.begin());
}

void SetCurrentTournament(UserDataInfo& profile, int tournamentIndex, int difficultyLevel) {
    const auto cup = profile.tournamentsProgress.at(static_cast<std::size_t>(tournamentIndex));
    cup->currentDifficultyLevel = difficultyLevel;
    // Choosing the cup and difficulty already in play keeps the matches won so far; a change of
    // either starts the cup from its beginning.
    if (profile.currentTournamentPlayedIndex != tournamentIndex || profile.currentTournamentPlayedDifficulty != difficultyLevel) {
        profile.currentTournamentPlayedIndex = profile.lastTournamentPlayedIndex = tournamentIndex;
        profile.currentTournamentPlayedDifficulty = difficultyLevel;
        cup->ResetAllMatchs();
    }
    // A newer table may have fewer matches: then the last one is still to be won. One without any is damaged, and takes nothing.
    if (const int matches = TournamentsTeamsMasterList::Instance().GetRivalsCount(cup->tournamentId); matches > 0)
        cup->lastMatchUnlocked = std::min(cup->lastMatchUnlocked, matches - 1);
    UserDataManager::Instance().Save();
}

void LeaveCurrentTournament(UserDataInfo& profile) {
    if (!IsPlayingATournament(profile)) return;
    profile.tournamentsProgress.at(static_cast<std::size_t>(profile.currentTournamentPlayedIndex))->ResetAllMatchs();
    // Cleared last, since the line before still needs the index.
    profile.currentTournamentPlayedIndex = -1;
}

void OpenCupsWonOnMap(UserDataInfo& profile) {
    const auto* map = NodesMapManager::IfAny();
    // Without a loaded map nothing can be said about wins, so nothing is changed.
    if (!map || !map->IsLoaded()) return;
    for (const auto& row : TournamentMasterList::Instance().Entries()) {
        const auto cup = ProgressManager::Instance().GetTournamentProgress(row->Id);
        if (!map->GetMapModel().IsCupWon(row->Id)) continue;
        cup->highestDifficultyLevel = std::max(cup->highestDifficultyLevel, 1);
        // The exchange tells whether the cup was closed until now, so the last open one is worked
        // out again only after a real change.
        if (!std::exchange(cup->tournamentUnlocked, true)) SetLastTournamentUnlocked(profile);
    }
}

void SetLastTournamentUnlocked(UserDataInfo& profile) {
    const auto& cups = profile.tournamentsProgress;
    // Needed because the search starts at begin() + 1, which does not exist in an empty list.
    if (cups.empty()) return;
    // The first is open whatever its flag says.
    const auto locked = std::find_if(cups.begin() + 1, cups.end(), [](const auto& cup) { return !cup->tournamentUnlocked; });
    // Takes the cup before the first closed one: with open, open, closed, open that is the second.
    // If none is closed, the search ends at end() and this is the last cup.
    profile.lastTournamentUnlocked = (*std::prev(locked))->tournamentId;
}

// Behind the last difficulty none opens, but the first win of each final is paid once.
bool HasWonCup(const UserDataInfo& profile, const TournamentsProgressData& cup, int difficulty) {
    // With 2 as the highest level, difficulties 0 and 1 count as won without a look at the
    // rewards.
    if (difficulty < cup.highestDifficultyLevel) return true;
    const auto& rivals = TournamentsTeamsMasterList::Instance().GetRivals(cup.tournamentId);
    // The last rival stands for the final, and the key counts difficulties from 1, so difficulty 2
    // ends in "-3". Without rivals there is no final, and the cup is not won.
    return !rivals.empty() && WasOneTimeRewardClaimed(profile, Format("{0}-{1}-{2}", cup.tournamentId, rivals.back(), difficulty + 1));
}

}   // namespace korvanta
