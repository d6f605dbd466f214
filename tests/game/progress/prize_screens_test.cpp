#include "game/progress/rewards/prize_screen.h"

#include "game/core/events/club_events.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/progress/rewards/untold_rewards.h"
#include "game/store/booster_pack_slots.h"
#include "game/store/booster_packs_master_list.h"
#include "game/store/not_enough_currency.h"
#include "game/store/topbar/xp_boost_screen.h"
#include "game/ui/widgets/norl_ui_button.h"
#include "tests/game/progress/club_screens_test.h"

using namespace korvanta;

class PrizeScreens : public ClubScreensTest {
protected:
    PrizeScreens() { Fill<BoosterPacksMasterList>(R"([{"Id":"x","PackType":5,"UnlockTime":8},{"Id":"y","PackType":7}])"); }
    static bool IsOpen() { return NorlUIManager::Instance()->IsActive(PrizeScreen::GUIName); }
    static PrizeScreen& Prize() { return *NorlUIManager::Instance()->GetActiveGUIComponent<PrizeScreen>(PrizeScreen::GUIName); }
};

TEST_F(PrizeScreens, APackOfACoachOffersToStartItsTime) {
    using enum BoosterPackType;
    const struct {
        RewardType from;
        PrizeItemType pack;
        std::vector<BoosterPackType> slots;
        int active;
        bool offers, wasDropped;
    } cases[] = {{RewardType::DIALOG_REWARD, PrizeItemType::BOOSTER_PACK_GOLD, {Gold}, -1, true, false},
                 {RewardType::DIALOG_REWARD, PrizeItemType::BOOSTER_PACK_GOLD, {Free, Gold}, 0, false, false},
                 {RewardType::DIALOG_REWARD, PrizeItemType::BOOSTER_PACK_INITIAL, {Initial}, -1, false, false},
                 {RewardType::DIALOG_REWARD, PrizeItemType::BOOSTER_PACK_GOLD, {Free, Free, Free, Free}, -1, false, true},
                 {RewardType::EVENT_PRIZE, PrizeItemType::BOOSTER_PACK_GOLD, {Gold}, -1, false, false},
                 {RewardType::DIALOG_REWARD, PrizeItemType::GEMS, {Gold}, -1, false, false}};
    for (const auto& one : cases) {
        profile->boosterPackSlots.assign(one.slots.begin(), one.slots.end());
        SetBoosterPackSlotActive(*profile, one.active, 0);
        PrizeScreen::Show(one.from, one.pack, "", 1, 0);
        EXPECT_EQ(Prize().unlockArea->IsActiveSelf(), one.offers) << &one - cases;
        EXPECT_EQ(Prize().noSlotArea->IsActiveSelf(), one.wasDropped) << &one - cases;
        NorlUIManager::Instance()->DeactivateGUI(PrizeScreen::GUIName);
        Frames(2);
    }
}

TEST_F(PrizeScreens, OnlyAPackBearsTheNumberOfItsCards) {
    Fill<BoosterPacksMasterList>(R"([{"Id":"x","PackType":5,"CardCount":7},{"Id":"y","PackType":1,"CardCount":3}])");
    const std::tuple<PrizeItemType, const char*, const char*> cases[] = {{PrizeItemType::BOOSTER_PACK_GOLD, "7", ""},
                                                                         {PrizeItemType::SKULLIES, "", "500 coins"},
                                                                         {PrizeItemType::XP_CAN_3, "", "500 × Large XP can"}};
    for (const auto& [prize, cards, name] : cases) {
        PrizeScreen::Show(RewardType::DIALOG_REWARD, prize, "", 500, 0);
        EXPECT_EQ(Prize().cardCount->GetText(), cards);
        if (*name) {
            EXPECT_EQ(Prize().description->GetText(), name);
        }
        NorlUIManager::Instance()->DeactivateGUI(PrizeScreen::GUIName);
        Frames(2);
    }
}

TEST_F(PrizeScreens, ATapThatCameTooEarlyClosesNothing) {
    std::string told;
    auto& bus = *GameEventDispatcher::Instance();
    bus.AddListener(EvnShowFlyingObjects::NAME, [&told](Tracked*, const GameEvent&) { told += "fly "; });
    bus.AddListener(EvnPrizeScreenClose::NAME, [&told](Tracked*, const GameEvent&) { told += "closed "; });
    profile->boosterPackSlots.assign(1, BoosterPackType::Gold);
    PrizeScreen::Show(RewardType::DIALOG_REWARD, PrizeItemType::BOOSTER_PACK_GOLD, "", 1, 0);
    Seconds(0.5);
    Prize().Close();
    Prize().OnStartUnlockClicked();   // its time runs, the prize stays to be seen
    EXPECT_EQ(profile->slotActive, 0);
    EXPECT_TRUE(IsOpen());
    Seconds(0.6);
    Prize().Close();
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(told, "fly closed ");
}

TEST_F(PrizeScreens, WhatAMatchHasGivenIsToldOnceWhenTheResultWasNotSeen) {
    auto& popups = *NorlUIMsgBoxManager::Instance();
    const auto next = [&] {   // start of the game
        UntoldRewards::Tell();
        const bool isTold = popups.IsShowing(MatchNewsPopup::POPUP_NAME);
        if (isTold) popups.CurrentPopup()->Close(MsgBoxResult::Yes, true);
        Frames(2);
        return isTold;
    };
    EXPECT_FALSE(next());
    RewardsDataManager::Instance().recentMatchRewards = {{PrizeItemType::SKULLIES, "120"}, {PrizeItemType::GEMS, "3", true}};
    UntoldRewards::Remember();
    manager.SaveUserLocal();
    Settings::Close();
    EXPECT_TRUE(next());
    EXPECT_FALSE(next());
    UntoldRewards::Remember();
    UntoldRewards::Forget();   // the result screen has shown them
    EXPECT_FALSE(next());
}

TEST_F(PrizeScreens, GemsBecomeJustTheCoinsThatAreMissing) {
    Fill<GameConstantsMasterList>(R"([{"Id":"GemsToSkullies","Value":"100"}])");
    const struct {
        int gems, coins, price, gemsLeft, coinsThen;
    } cases[] = {{9, 250, 1000, 1, 1050}, {8, 250, 1000, 8, 250}, {9, 200, 1000, 1, 1000}};
    for (const auto& [gems, coins, price, gemsLeft, coinsThen] : cases) {
        profile->hardCurrency = gems, profile->softCurrency = coins;
        NotEnoughCurrency::ShowForSkullies(price);
        auto& popup = *NorlUIMsgBoxManager::Instance()->CurrentPopup();
        if (gemsLeft < gems) popup.Close(MsgBoxResult::Yes, true);
        else popup.Close(MsgBoxResult::No, true);
        EXPECT_EQ(profile->hardCurrency, gemsLeft);
        EXPECT_EQ(profile->softCurrency, coinsThen);
        Frames(2);
    }
}

TEST_F(PrizeScreens, AllMissingDrinksComeAtOnceForTheirPrice) {
    GameConstants::energyDrinksRechargePrice = 5;
    profile->energyDrinks = 3, profile->hardCurrency = 9;
    profile->lastEnergyDrinksCharge = GameNow().Ticks();
    auto& popups = *NorlUIMsgBoxManager::Instance();
    auto& fridge = dynamic_cast<XpBoostScreen&>(*popups.ShowPopup({.name = XpBoostScreen::POPUP_NAME}));
    fridge.Recharge();
    EXPECT_EQ(popups.CurrentPopupName(), "NotEnoughCurrency");
    popups.CurrentPopup()->Close(MsgBoxResult::No, true);
    EXPECT_EQ(profile->energyDrinks, 3);
    profile->hardCurrency = 11;
    for (int i = 0; i < 2; ++i) fridge.Recharge();
    EXPECT_EQ(profile->energyDrinks, 5);
    EXPECT_EQ(profile->hardCurrency, 1);
    EXPECT_FALSE(fridge.rechargeButton->IsInteractable());
}
