#include "game/progress/missions/held_missions.h"

#include <algorithm>

#include "game/core/string_util.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/missions/challenges_manager.h"
#include "game/progress/missions/manager_actions_tracker.h"
#include "game/progress/missions/mission_checker.h"
#include "game/progress/missions/mission_master_lists.h"
#include "game/progress/progress_manager.h"

namespace korvanta {

static auto IsCalled(std::string_view id) {
    return [id](const auto& text) { return SameId(text, id); };
}

void AddMissionPoint(UserDataInfo& profile, int amount) {
    const int before = profile.missionGlobalProgress;
    profile.missionGlobalProgress = Clamp(before + amount, 0, 100);
    ProgressManager::Instance().SetMissionPointProgress(before, profile.missionGlobalProgress);
    if (profile.missionGlobalProgress > 99) ManagerActionsTracker::Instance().TrackFillMissionBar();
}

// Whoever has done already what is asked now is done.
static void FollowTarget(MissionProgressData& mission, const MissionEntry& entry) {
    const int before = mission.progressRequired;
    mission.CalculateTotalProgress(entry.restrictions[0]);
    mission.completed =
        mission.progressRequired != before && mission.previusProgress > 0 && MissionChecker::IsTargetMet(entry, mission.previusProgress);
}

void FollowMissionTables(UserDataInfo& profile) {
    const bool hasDaily = !DailyMissionsMasterList::Instance().Entries().empty();
    const bool hasChallenges = !ChallengesMasterList::Instance().Entries().empty();
    std::erase_if(profile.missionsData, [&](const auto& mission) {
        const bool isTableRead = mission->missionType == MissionType::DAILY_MISSION ? hasDaily
                                 : mission->missionType == MissionType::CHALLENGE   ? hasChallenges
                                                                                    : false;
        if (!isTableRead) return false;
        const auto entry = MissionChecker::FindEntry(*mission);
        if (entry && !mission->completed) FollowTarget(*mission, *entry);
        return !entry;
    });
}

static auto CountMissions(const UserDataInfo& profile, MissionType type) {
    return std::ranges::count(profile.missionsData, type, [](const auto& mission) { return mission->missionType; });
}
bool HasDailyMissions(const UserDataInfo& profile) { return CountMissions(profile, MissionType::DAILY_MISSION) > 0; }
bool HasChallenge(const UserDataInfo& profile) { return CountMissions(profile, MissionType::CHALLENGE) > 0; }

void CheckNewChallenge(const UserDataInfo& profile) {
    if (!HasChallenge(profile)) ChallengesManager::Instance().SetNewChallenge();
}

void TryDeleteDailyMission(UserDataInfo& profile, int index) {
    if (CountMissions(profile, MissionType::DAILY_MISSION) > 3) profile.missionsData.erase(profile.missionsData.begin() + index);
}

void SaveDailyMissionsAndChallengesProgress(UserDataInfo& profile) {
    for (const auto& mission : profile.missionsData)
        if (mission->missionType != MissionType::MATCH_MISSION) mission->previusProgress = mission->progress;
}

std::shared_ptr<MissionProgressData> GetMissionProgressData(const UserDataInfo& profile, std::string_view id) {
    const auto found = std::ranges::find_if(profile.missionsData, IsCalled(id), [](const auto& mission) { return mission->entryId; });
    return found == profile.missionsData.end() ? nullptr : *found;
}

bool IsChallengeCompleted(const UserDataInfo& profile, std::string_view id) {
    return std::ranges::any_of(profile.challengesCompleted, IsCalled(id));
}

bool WasOneTimeRewardClaimed(const UserDataInfo& profile, std::string_view matchId) {
    return std::ranges::count(profile.oneTimeRewardsClaimed, matchId) > 0;
}
void AddOneTimeRewardAsClaimed(UserDataInfo& profile, std::string_view matchId) { profile.oneTimeRewardsClaimed.emplace_back(matchId); }

}   // namespace korvanta
