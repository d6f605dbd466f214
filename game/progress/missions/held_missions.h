#pragma once
#include <memory>
#include <string_view>

namespace korvanta {

class MissionProgressData;
class UserDataInfo;

// The missions and challenges that the player holds or has done, and his mission bar.
void AddMissionPoint(UserDataInfo& profile, int amount);
void FollowMissionTables(UserDataInfo& profile);   // drops what they no longer have, and takes over changed targets
bool HasDailyMissions(const UserDataInfo& profile);
bool HasChallenge(const UserDataInfo& profile);
void CheckNewChallenge(const UserDataInfo& profile);            // asks for one when there is none
void TryDeleteDailyMission(UserDataInfo& profile, int index);   // never one of the last three
void SaveDailyMissionsAndChallengesProgress(UserDataInfo& profile);
std::shared_ptr<MissionProgressData> GetMissionProgressData(const UserDataInfo& profile, std::string_view id);
bool IsChallengeCompleted(const UserDataInfo& profile, std::string_view id);

// Rewards that a match gives once.
bool WasOneTimeRewardClaimed(const UserDataInfo& profile, std::string_view matchId);
void AddOneTimeRewardAsClaimed(UserDataInfo& profile, std::string_view matchId);

}   // namespace korvanta
