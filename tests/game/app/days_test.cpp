#include "game/app/game_app_manager.h"
#include "game/data/login/profile_history.h"
#include "game/data/save/user_session_data.h"
#include "game/progress/rewards/start_announcements.h"
#include "game/progress/rewards/start_rewards_checker.h"
#include "game/ui/norl_ui_manager.h"
#include "tests/game/career/in_the_menu.h"

using namespace korvanta;

class SlowDays : public InTheMenu {};

// Else another device's game would not come without a question.
TEST_F(SlowDays, WhoOnlyOpensTheGameHasNotPlayed) {
    for (int start = 0; start < 4; ++start, Clock::Skip(9 * 3600)) {   // the last brings a reward
        NorlUIManager::Instance()->DeactivateGUI("NewEventPopup");
        StartRewardsChecker::Instance() = {};
        StartAnnouncementsManager::Instance() = {};
        GameAppManager::Instance()->StartLoadingGame();
        Seconds(4);
        ASSERT_TRUE(GameLoader::Instance().Finished());
        EXPECT_TRUE(ProfileHistory::IsUnplayed(UserDataManager::Instance().Sections())) << start;
    }
}

TEST_F(SlowDays, WhoOnlyMinimisesTheGameGetsEachDaysReward) {
    const struct { int hours, rewards; } pauses[] = {{2, 0}, {14, 1}, {3, 1}, {24, 2}};   // from noon on
    for (const auto& [hours, rewards] : pauses) {
        GameAppManager::Instance()->OnAppPause(true);
        Clock::Skip(hours * 3600);
        GameAppManager::Instance()->OnAppPause(false);
        Seconds(2);
        EXPECT_EQ(Profile().userSessionData->currentRewardIndex, rewards) << hours;
        EXPECT_EQ(NorlUIManager::Instance()->IsActive("DailyRewards"), rewards > 0) << hours;
    }
}
