#include "game/progress/rewards/start_rewards_checker.h"

#include <utility>

#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_session_data.h"
#include "game/progress/rewards/start_up_gifts_manager.h"
#include "game/store/pack_offers.h"

namespace korvanta {

void StartRewardsChecker::CheckAndAddRewards() {
    auto& users = UserDataManager::Instance();
    if (!std::exchange(isChecked, true)) {
        UserDataInfo& profile = *users.UserDataInfo();
        if (unseenPacks > 0) rewardsToShow.push_back(StartAnouncementsTypes::UNSEEN_PACKS);
        if (profile.userSessionData->mustShowDailyRewards) rewardsToShow.push_back(StartAnouncementsTypes::DAILY_REWARD);
        starterPackGems = CheckAcquiredDailyGifts(profile);
        if (starterPackGems > 0) rewardsToShow.push_back(StartAnouncementsTypes::STARTER_PACK_REWARD);
        if (StartUpGiftsManager::Instance()->HasGifts()) rewardsToShow.push_back(StartAnouncementsTypes::START_UP_GIFT);
    }
    users.Save();
}

StartAnouncementsTypes StartRewardsChecker::GetNextRewardScreen() {
    if (rewardsToShow.empty()) return StartAnouncementsTypes::NONE;
    const auto next = rewardsToShow.front();
    rewardsToShow.pop_front();
    return next;
}

}   // namespace korvanta
