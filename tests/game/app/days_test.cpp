#include "game/app/game_app_manager.h"
#include "game/data/login/profile_history.h"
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
