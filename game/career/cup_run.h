#pragma once
#include <string_view>

namespace korvanta {

class TournamentsProgressData;
class UserDataInfo;

// The cup that the player is in the middle of.
bool IsPlayingATournament(const UserDataInfo& profile);
bool IsComingNext(const UserDataInfo& profile, const TournamentsProgressData& cup, int match, int difficulty);
int TournamentIndex(const UserDataInfo& profile, std::string_view id);                        // hidden cups have their places, too
void SetCurrentTournament(UserDataInfo& profile, int tournamentIndex, int difficultyLevel);   // another one begins from its first match
void LeaveCurrentTournament(UserDataInfo& profile);
void SetLastTournamentUnlocked(UserDataInfo& profile);
bool HasWonCup(const UserDataInfo& profile, const TournamentsProgressData& cup, int difficulty);
void OpenCupsWonOnMap(UserDataInfo& profile);   // and count them as won at the first difficulty

}   // namespace korvanta
