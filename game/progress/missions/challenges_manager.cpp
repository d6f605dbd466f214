#include "game/progress/missions/challenges_manager.h"

#include <algorithm>

#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/missions/held_missions.h"
#include "game/progress/missions/mission_checker.h"
#include "game/progress/missions/mission_master_lists.h"

namespace korvanta {

void ChallengesManager::LoadChallenges() {
    UserDataInfo& profile = Profile();
    FollowMissionTables(profile);
    if (!HasChallenge(profile)) SetNewChallenge();
}

std::shared_ptr<MissionProgressData> ChallengesManager::SetNewChallenge() {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    for (const auto& row : ChallengesMasterList::Instance().GetChallengesForLevel(profile->userLevel))
        if (!IsChallengeCompleted(*profile, row->Id))
            return profile->missionsData.emplace_back(std::make_shared<MissionProgressData>(*row));
    return nullptr;
}

static auto Challenges() {
    std::vector<std::shared_ptr<MissionProgressData>> held;
    std::ranges::copy_if(Profile().missionsData, std::back_inserter(held),
                         [](const auto& mission) { return mission->missionType == MissionType::CHALLENGE; });
    return held;
}

void ChallengesManager::CheckChallenge() {
    for (const auto& challenge : Challenges())
        if (!challenge->completed) MissionChecker::CheckMissionOnMatch(*challenge);
}

void ChallengesManager::CompleteChallenge() {
    for (const auto& challenge : Challenges()) challenge->completed = true, challenge->claimed = false;
}

int ChallengesManager::GetChallengeToClaim() const {
    return static_cast<int>(std::ranges::count_if(Challenges(), [](const auto& one) { return one->completed && !one->claimed; }));
}

}   // namespace korvanta
