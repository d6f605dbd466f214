#include "game/app/game_app_manager.h"
#include "game/data/login/profile_history.h"
#include "game/data/save/user_session_data.h"
#include "game/progress/missions/daily_missions_screen.h"
#include "game/progress/rewards/start_announcements.h"
#include "game/progress/rewards/start_rewards_checker.h"
#include "game/store/booster_pack_manager.h"
#include "game/store/packs/booster_pack_screen.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "tests/game/career/in_the_menu.h"

using namespace korvanta;

class SlowDays : public InTheMenu {
protected:
    void MinimiseFor(int hours) {
        GameAppManager::Instance()->OnAppPause(true);
        Clock::Skip(hours * 3600);
        GameAppManager::Instance()->OnAppPause(false);
        Seconds(2);
    }
};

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
        MinimiseFor(hours);
        EXPECT_EQ(Profile().userSessionData->currentRewardIndex, rewards) << hours;
        EXPECT_EQ(NorlUIManager::Instance()->IsActive("DailyRewards"), rewards > 0) << hours;
    }
}

// Neither two at once, nor a pack that is never seen.
TEST_F(SlowDays, ANewDayIsToldOfAfterWhatIsOpenAndThePacksBeforeIt) {
    auto& ui = *NorlUIManager::Instance();
    for (const char* open : {BoosterPackScreen::GUIName, DailyMissionsScreen::GUIName}) {
        BoosterPackManager::Instance()->OpenPack(BoosterPackType::Gold);
        ui.ActivateGUI({.name = open});
        MinimiseFor(24);
        EXPECT_FALSE(ui.IsActive("DailyRewards")) << open;
        if (open == DailyMissionsScreen::GUIName) ui.DeactivateGUI(open), Seconds(2);
        auto* pack = ui.GetActiveGUIComponent<BoosterPackScreen>(BoosterPackScreen::GUIName);
        ASSERT_TRUE(pack) << open;
        pack->CloseAndContinueToMainMenu();
        Seconds(2);
        EXPECT_FALSE(ui.IsActive(BoosterPackScreen::GUIName)) << open;
        EXPECT_TRUE(ui.IsActive("DailyRewards")) << open;
        EXPECT_FALSE(NorlUIMsgBoxManager::Instance()->CurrentPopup()) << open;
        ui.DeactivateGUI("DailyRewards");
    }
}
