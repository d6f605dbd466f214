/*
 * Grants what is due when the main menu asks, saves the profile, and names the one screen to show
 * now.
 */
#include "game/progress/rewards/start_rewards_checker.h"

#include "game/data/login/profile_history.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_session_data.h"
#include "game/progress/rewards/start_up_gifts_manager.h"
#include "game/store/pack_offers.h"

namespace korvanta {

StartAnouncementsTypes StartRewardsChecker::GetNextRewardScreen() {
    using enum StartAnouncementsTypes;
    auto& users = UserDataManager::Instance();
    UserDataInfo& profile = *users.UserDataInfo();
    UserSessionData& session = *profile.userSessionData;
    // Read before the grants, which can change the answer; the mark is set again before the save.
    const bool isUnplayed = ProfileHistory::IsUnplayed(users.Sections());
    if (session.IsTimeForAReward()) session.OnNewSession();
    // While a daily reward waits, bought packs are not checked and the amount is reset to 0; their
    // turn comes in a later call.
    starterPackGems = session.mustShowDailyRewards ? 0 : CheckAcquiredDailyGifts(profile);
    if (isUnplayed) ProfileHistory::SetUnplayed(users.Sections());   // whoever is given something has not played
    users.Save();
    if (session.mustShowDailyRewards) return DAILY_REWARD;
    if (starterPackGems > 0) return STARTER_PACK_REWARD;
    if (StartUpGiftsManager::Instance()->HasGifts()) return START_UP_GIFT;
    return profile.openedPacks.empty() ? NONE : UNSEEN_PACKS;
}

}   // namespace korvanta
