#include "game/progress/challenges_manager.h"

#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/held_missions.h"
#include "game/progress/mission_master_lists.h"

namespace korvanta {

void ChallengesManager::LoadChallenges() {
    if (!HasChallenge(*UserDataManager::Instance().UserDataInfo())) SetNewChallenge();
}

std::shared_ptr<MissionProgressData> ChallengesManager::SetNewChallenge() {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    for (const auto& row : ChallengesMasterList::Instance().GetChallengesForLevel(profile->userLevel))
        if (!IsChallengeCompleted(*profile, row->Id))
            return profile->missionsData.emplace_back(std::make_shared<MissionProgressData>(*row));
    return nullptr;
}

}   // namespace korvanta
