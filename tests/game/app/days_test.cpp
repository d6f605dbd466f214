#include "engine/loop/loop.h"
#include "engine/scene/world.h"
#include "game/app/game_app_manager.h"
#include "game/data/login/profile_history.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/user_session_data.h"
#include "game/match/flow/start_match_info.h"
#include "game/progress/missions/daily_missions_screen.h"
#include "game/progress/rewards/start_announcements.h"
#include "game/progress/rewards/start_rewards_checker.h"
#include "game/store/booster_pack_manager.h"
#include "game/store/energy_drinks.h"
#include "game/store/packs/booster_pack_screen.h"
#include "game/store/topbar/amount_increase_effect.h"
#include "game/store/topbar/top_bar_counter.h"
#include "game/store/topbar/top_bar_screen.h"
#include "game/ui/norl_ui_manager.h"
#include "tests/game/career/in_the_menu.h"

using namespace korvanta;

class SlowDays : public InTheMenu {
protected:
    void MinimiseFor(int hours) {
        World::RunAppPause(true);
        Clock::Skip(hours * 3600);
        World::RunAppPause(false);
        World::RunAppFocus(true);
        Seconds(2);
    }
    // Or he was in other windows
    void SleepFor(int hours) {
        Clock::Skip(hours * 3600);
        LookAway();
        Seconds(2);
    }
    void Close(const char* gui) {
        auto& ui = *NorlUIManager::Instance();
        if (auto* pack = ui.GetActiveGUIComponent<BoosterPackScreen>(gui)) pack->CloseAndContinueToMainMenu();
        else ui.DeactivateGUI(gui);
        Seconds(1);
    }
    void StartAgain() {
        NorlUIManager::Instance()->DeactivateGUI("NewEventPopup");
        StartRewardsChecker::Instance() = {};
        StartAnnouncementsManager::Instance() = {};
        GameAppManager::Instance()->StartLoadingGame();
        Seconds(4);
        ASSERT_TRUE(GameLoader::Instance().Finished());
    }
    void CloseNews() {
        for (const char* news : {"DailyRewards", BoosterPackScreen::GUIName, "NewEventPopup"}) Close(news);
    }
};

// Else another device's game would not come without a question.
TEST_F(SlowDays, WhoOnlyOpensTheGameHasNotPlayed) {
    for (int start = 0; start < 4; ++start, Clock::Skip(9 * 3600)) {   // the last brings a reward
        StartAgain();
        EXPECT_TRUE(ProfileHistory::IsUnplayed(UserDataManager::Instance().Sections())) << start;
    }
}

TEST_F(SlowDays, WhoLooksInBeforeMidnightMissesNoReward) {
    const struct { int minutes, rewards; } starts[] = {{705, 0}, {25, 1}, {600, 1}};   // from noon on: 23:45, 0:10, 10:10
    for (const auto& [minutes, rewards] : starts) {
        Clock::Skip(minutes * 60);
        StartAgain();
        EXPECT_EQ(Profile().userSessionData->currentRewardIndex, rewards) << GameNow().ToText();
        CloseNews();
    }
}

TEST_F(SlowDays, WhoNeverQuitsTheGameGetsEachDaysReward) {
    StartMatchInfo::gameModeType = MatchModeType::TutorialFinalMatch;   // whoever has played the lessons again, too
    const struct {
        int hours, rewards;
        bool sleeps;
    } pauses[] = {{2, 0}, {14, 1}, {3, 1}, {24, 2}, {3, 2, true}, {24, 3, true}};   // from noon on
    for (int before = 0; const auto& [hours, rewards, sleeps] : pauses) {
        sleeps ? SleepFor(hours) : MinimiseFor(hours);
        EXPECT_EQ(Profile().userSessionData->currentRewardIndex, rewards) << hours;
        EXPECT_EQ(NorlUIManager::Instance()->IsActive("DailyRewards"), rewards > std::exchange(before, rewards)) << hours;
        CloseNews();
    }
}

TEST_F(SlowDays, WhoComesBackSeesHisDrinks) {
    ChangeEnergyDrinkAmount(Profile(), -3, true);
    const int left = Profile().energyDrinks;
    MinimiseFor(2);
    EXPECT_EQ(Profile().energyDrinks, left + 3);
    const auto* bar = NorlUIManager::Instance()->GetActiveGUIComponent<TopBarScreen>(TopBarScreen::GUIName);
    EXPECT_EQ(bar->xpBoostCounter->amountIncreaseEffect->CurrentValue(), left + 3);
}

// It is not even given before: the game may end meanwhile, and its pack would open in place of another.
TEST_F(SlowDays, ANewDayBeginsWhenNothingLiesAboveTheMenu) {
    const auto& ui = *NorlUIManager::Instance();
    MinimiseFor(2);
    CloseNews();
    for (int rewards = 0; const char* open : {BoosterPackScreen::GUIName, DailyMissionsScreen::GUIName}) {
        BoosterPackManager::Instance()->OpenPack(BoosterPackType::Gold);
        NorlUIManager::Instance()->ActivateGUI({.name = open});
        for (int day = 0; day < 3; ++day) MinimiseFor(24);   // his calendar goes on
        EXPECT_FALSE(ui.IsActive("DailyRewards")) << open;
        EXPECT_EQ(Profile().userSessionData->currentRewardIndex, rewards++) << open;
        Close(open);
        EXPECT_TRUE(ui.IsActive("DailyRewards")) << open;
        EXPECT_EQ(Profile().userSessionData->currentRewardIndex, rewards) << open;
        CloseNews();
    }
}
