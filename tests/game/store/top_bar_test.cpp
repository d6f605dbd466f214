/*
 * Checks what the counters of the top bar show while the profile behind them has already changed.
 * A gain is held back until an event announces it, then objects fly in and the counter catches up;
 * a payment shows at once. The tests change the profile through the wallet or progress functions,
 * post the announcing events themselves where needed, and let frames or seconds pass before they
 * compare the texts. Experience and energy drinks are followed in the same way.
 */
#include "game/store/topbar/top_bar_screen.h"

#include "game/core/events/club_events.h"
#include "game/data/save/user_session_data.h"
#include "game/progress/level_up_screen.h"
#include "game/progress/progress_manager.h"
#include "game/progress/rewards/daily_rewards_master_list.h"
#include "game/progress/user_level.h"
#include "game/store/energy_drinks.h"
#include "game/store/wallet.h"
#include "tests/game/progress/club_screens_test.h"

using namespace korvanta;

class TopBar : public ClubScreensTest {
protected:
    // The screen with the flying objects need not be there, which counts as none flying. Sky()
    // itself may be called only while that screen is active.
    int Flying() { return static_cast<int>(NorlUIManager::Instance()->GetActiveGUI("FlyingObjectsGUI") ? Sky()->Children().size() : 0); }
    static Object* Sky() { return &NorlUIManager::Instance()->GetActiveGUI("FlyingObjectsGUI")->Panels().front()->Owner(); }
    static std::string Shown(const Ref<TopBarCounter>& counter) { return counter->amountIncreaseEffect->text->GetText(); }

    TopBarScreen& bar = Screen<TopBarScreen>("TopBarScreen");
};

TEST_F(TopBar, OnlyGainsThatCanBeSeenFlyIn) {
    Frames(2);
    ChangeHardCurrency(*profile, 30);
    EXPECT_EQ(Shown(bar.gemsCounter), "30") << "no screen has room for the bar";

    Object& screen = MakeRoomForTheBar();
    ChangeHardCurrency(*profile, 40);
    Frames(2);
    EXPECT_EQ(Shown(bar.gemsCounter), "30") << "until whoever gave them says so, also on a screen that has just come";
    // The waiting gain is in gems, so an announcement for skullies sets nothing in motion. The
    // unspecified one releases it.
    Post(EvnShowFlyingObjects{.flyingObjectType = FlyingObjectTypes::SKULLIES});
    EXPECT_EQ(Flying(), 0);
    Post(EvnShowFlyingObjects{.flyingObjectType = FlyingObjectTypes::UNSPECIFIED});
    EXPECT_EQ(Flying(), 12);
    Seconds(6);
    EXPECT_EQ(Shown(bar.gemsCounter), "70");
    EXPECT_EQ(Flying(), 0);

    ChangeHardCurrency(*profile, -50);
    EXPECT_EQ(Shown(bar.gemsCounter), "20") << "what is paid goes at once";

    // Nobody shows this gain: the next screen tells the truth all the same.
    ChangeHardCurrency(*profile, 5);
    // Destroying the screen drops the unannounced gain of 5, and the next one starts from the true
    // amount, 20 + 5.
    engine::DestroyNow(screen);
    MakeRoomForTheBar();
    Frames(2);
    EXPECT_EQ(Shown(bar.gemsCounter), "25");
}

TEST_F(TopBar, TheRewardOfADayFliesInWhenItsScreenCloses) {
    Fill<DailyRewardsMasterList>(R"([{"Id":"a","CalendarId":0,"RewardIndex":0,"RewardType":1,"Amount":50}])");
    profile->softCurrency = 100;
    profile->userSessionData->GiveDailyReward();   // before there is a menu
    MakeRoomForTheBar();
    Frames(2);
    EXPECT_EQ(Shown(bar.skulliesCounter), "150");
    // The bar already shows 150. The first closing sets it back to 100 so that the 50 can fly in;
    // the second finds nothing left to show, and the counter must stay.
    for (int i = 0; i < 2; ++i) {
        Post(EvnPrizeScreenClose::notifier);
        EXPECT_EQ(Flying(), i == 0 ? 12 : 0);
        EXPECT_EQ(Shown(bar.skulliesCounter), i == 0 ? "100" : "150");
        Seconds(6);
        EXPECT_EQ(Shown(bar.skulliesCounter), "150");
    }
}

TEST_F(TopBar, ANewLevelIsCelebratedOnceWhateverComesMeanwhile) {
    int levelUps = 0;
    GameEventDispatcher::Instance()->AddListener(EvnUserLevelUp::NAME, [&levelUps](Tracked*, const GameEvent&) { ++levelUps; });
    MakeRoomForTheBar();
    Frames(2);
    // The three gains make 120: 100 complete the first level, and 20 of the 150 for the next
    // remain. They arrive before, during and after the flight, yet must cause one celebration.
    AddXP(*profile, 110);
    AddXP(*profile, 5);   // claimed while the first flies
    Seconds(2);
    AddXP(*profile, 5);
    Seconds(12);
    EXPECT_EQ(levelUps, 1);
    EXPECT_TRUE(NorlUIManager::Instance()->IsActive("LevelUpPopup"));
    EXPECT_FALSE(ProgressManager::Instance().UserJustLevelUp());
    EXPECT_EQ(bar.xpLevelBar->levelText->GetText(), "2");
    EXPECT_FLOAT_EQ(bar.xpLevelBar->CurrentPercentage(), 20.0f / 150);

    // 20 + 140 passes 150, so a second level is reached while the popup is still open. Closing
    // once must be enough to leave no popup behind.
    AddXP(*profile, 140);   // and the next one, while this one is celebrated
    Seconds(12);
    EXPECT_EQ(levelUps, 2);
    NorlUIManager::Instance()->GetActiveGUIComponent<LevelUpScreen>("LevelUpPopup")->Close();
    EXPECT_FALSE(NorlUIManager::Instance()->IsActive("LevelUpPopup"));
}

TEST_F(TopBar, EnergyDrinksComeBackWhileTheGameRuns) {
    profile->energyDrinks = 5, profile->lastEnergyDrinksCharge = -1;   // full
    MakeRoomForTheBar();
    ChangeEnergyDrinkAmount(*profile, -2, true);
    Seconds(2);
    EXPECT_EQ(profile->energyDrinks, 3);
    // One period brings one drink, 3 to 4, with nobody asking for it but the running game. The
    // second skip brings the fifth.
    Clock::Skip(600);
    Seconds(2);
    EXPECT_EQ(profile->energyDrinks, 4);
    Seconds(6);
    Clock::Skip(600);
    CheckEnergyDrinksAtStart(*profile, false);   // the player had been in another app
    Seconds(8);
    EXPECT_EQ(Shown(bar.xpBoostCounter), "5/5");
}
