#include "game/progress/rewards/gift_console.h"

#include "game/data/catalog/daily_rewards_entry.h"
#include "game/data/save/user_data_team_players.h"
#include "game/data/save/user_session_data.h"
#include "game/data/storage/local_storage.h"
#include "game/progress/missions/daily_missions_screen.h"
#include "game/progress/missions/mission_item.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/progress/rewards/rewards_view_manager.h"
#include "game/progress/rewards/start_announcements.h"
#include "game/progress/rewards/start_up_gifts_manager.h"
#include "game/squad/cards/player_data_props.h"
#include "game/store/booster_pack_manager.h"
#include "game/store/packs/booster_pack_screen.h"
#include "game/store/packs/player_reward_popup.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "tests/game/career/in_the_menu.h"

using namespace korvanta;

class GiftConsole : public InTheMenu {
protected:
    GiftConsole() { box = dynamic_cast<GiftConsoleBox*>(NorlUIMsgBoxManager::Instance()->ShowPopup({.name = GiftConsoleBox::POPUP_NAME})); }
    void Dial(const std::string& code) {
        for (std::size_t i = 0; i < box->slots.size(); ++i)
            while (box->slots[i]->Code() != code[i] - '0') box->slots[i]->OnPrevButtonClick(), Seconds(2);
    }
    bool IsWaiting() const { return NorlUIMsgBoxManager::Instance()->IsShowing("WaitPopup"); }
    void CloseMessage() {
        if (auto* popup = NorlUIMsgBoxManager::Instance()->CurrentPopup(); popup && popup != box.Get()) popup->Close(MsgBoxResult::Yes);
        Seconds(1);
    }
    Ref<GiftConsoleBox> box;
};

TEST_F(GiftConsole, AWheelHasNoEnd) {
    auto& wheel = *box->slots[0];
    const struct { int up, shows; } cases[] = {{-1, 9}, {1, 0}, {12, 2}, {-25, 7}};
    for (const auto& [up, shows] : cases) {
        for (int i = 0; i < std::abs(up); ++i) up > 0 ? wheel.OnPrevButtonClick() : wheel.OnNextButtonClick();
        Seconds(4);
        EXPECT_EQ(wheel.Code(), shows) << up;
    }
}

TEST_F(GiftConsole, WhoGuessesHasToWait) {
    for (int guess = 1; guess <= 5; ++guess) {
        box->OnClaimButtonClick();
        EXPECT_TRUE(IsWaiting());
        Seconds(guess < 5 ? 1 : 7.5);
        EXPECT_EQ(IsWaiting(), guess == 5) << "eight seconds after the fourth refusal; guess " << guess;
        if (guess < 5) CloseMessage();
    }
}

TEST_F(GiftConsole, ACodeIsWorthItsGemsOnceInThirtyDays) {
    const struct {
        int daysAgo;
        bool isGiven;
    } cases[] = {{29, false}, {30, true}};
    Dial("2007");
    for (const auto& [days, isGiven] : cases) {
        const int gems = Profile().hardCurrency;
        LocalStorage::Instance().SetDate("GiftCode_2007", Clock::LocalNow() - TimeSpan::FromSeconds(days * 86'400.0));
        box->OnClaimButtonClick();
        Seconds(3);
        EXPECT_EQ(Profile().hardCurrency, gems + (isGiven ? 10 : 0)) << days;
        if (!isGiven) CloseMessage();
    }
}

TEST_F(GiftConsole, ACodeThatWasSentIsWorthItsGemsAlsoToTheImpatient) {
    Dial("2007");
    const int gems = Profile().hardCurrency;
    box->OnClaimButtonClick();
    Frames(2);
    while (auto* popup = NorlUIMsgBoxManager::Instance()->CurrentPopup()) popup->Close(MsgBoxResult::No, true);
    Frames(2);
    EXPECT_FALSE(box);
    EXPECT_EQ(Profile().hardCurrency, gems) << "the answer is still on its way";
    Seconds(3);
    EXPECT_EQ(Profile().hardCurrency, gems + 10);
}

// Each comes when the prize before it was closed, and never two at once.
TEST_F(InTheMenu, NewsComeOneAfterAnother) {
    const auto& ui = *NorlUIManager::Instance();
    const auto closePrize = [this] {
        Seconds(2);
        NorlUIManager::Instance()->GetActiveGUIComponent<BackKeyTarget>("PrizeScreen")->OnBackKey();
        Seconds(1);
    };
    UserDataManager::Instance().isANewUser = false;
    Profile().uiTutorialDone = true;
    StartupGiftInfo gift, seen;
    gift.id = 7, gift.msg = "Sorry!", gift.gifts = {{PrizeItemType::GEMS, "", 5}, {PrizeItemType::SKULLIES, "", 100}};
    seen.id = 8;
    LocalStorage::Instance().SetInt("ShowedStartupGift_8", 1);
    StartUpGiftsManager::Instance()->SetStartupGiftInfo({gift, seen});
    Profile().userSessionData->mustShowDailyRewards = true;
    Profile().userSessionData->currentRewardIndex = 1;
    Seconds(1);
    ASSERT_TRUE(ui.IsActive("DailyRewards"));
    ui.GetActiveGUIComponent<BackKeyTarget>("DailyRewards")->OnBackKey();
    closePrize();
    ASSERT_TRUE(NorlUIMsgBoxManager::Instance()->IsShowing("StartupGiftMessage"));
    NorlUIMsgBoxManager::Instance()->CurrentPopup()->Close(MsgBoxResult::Yes);
    for (int prize = 0; prize < 2; ++prize) {
        Seconds(1);
        EXPECT_FALSE(NorlUIMsgBoxManager::Instance()->IsShowing("NewEventPopup"));
        ASSERT_TRUE(ui.IsActive("PrizeScreen")) << prize;
        closePrize();
    }
    EXPECT_TRUE(NorlUIMsgBoxManager::Instance()->IsShowing("NewEventPopup"));
}

// Also when the game has ended before another one's cards were shown: that is the last news.
TEST_F(InTheMenu, ThePackOfTheDayIsTheOneThatOpens) {
    auto& ui = *NorlUIManager::Instance();
    auto& session = *Profile().userSessionData;
    BoosterPackManager::Instance()->OpenPack(BoosterPackType::Gold);
    const auto today = std::make_shared<DailyRewardsEntry>();
    today->rewardType = PrizeItemType::BOOSTER_PACK_COMMON;
    session.rewards = std::vector{today};
    session.GiveDailyReward();
    UserDataManager::Instance().isANewUser = false;
    Seconds(1);
    ASSERT_TRUE(ui.IsActive("DailyRewards"));
    ui.GetActiveGUIComponent<BackKeyTarget>("DailyRewards")->OnBackKey();
    for (const std::size_t left : {1u, 0u}) {
        Seconds(1);
        auto* pack = ui.GetActiveGUIComponent<BoosterPackScreen>(BoosterPackScreen::GUIName);
        ASSERT_TRUE(pack) << left;
        pack->CloseAndContinueToMainMenu();
        EXPECT_FALSE(BoosterPackManager::Instance()->GetNextOpenedPack(BoosterPackType::Common));
        EXPECT_EQ(Profile().openedPacks.size(), left);
    }
}

TEST_F(InTheMenu, APlayersCardSaysWhatHeHasBrought) {
    for (const char* brings : {"new face", "XP", "sprite=coin"}) {
        if (std::string_view(brings) == "sprite=coin") Squad().GetPlayerData("spoonash")->SetUpgradeData(44, 0);   // his last level
        RewardsDataManager::Instance().AddReward(PrizeItemType::PLAYER, "spoonash");
        RewardsViewManager::Instance().ShowPrizeScreen(RewardType::EVENT_PRIZE, PrizeItemType::PLAYER, "spoonash", 1, 0);
        auto& popup = *NorlUIManager::Instance()->GetActiveGUIComponent<PlayerRewardPopup>(PlayerRewardPopup::GUIName);
        EXPECT_TRUE(popup.gainText->GetText().find(brings) != std::string::npos) << popup.gainText->GetText();
        Seconds(2);
        popup.Close();
        Seconds(1);
    }
}

// Whoever has entered another event is not told of the season after each of his matches.
TEST_F(InTheMenu, AnEventIsNewsOnceAStart) {
    UserDataManager::Instance().isANewUser = false;
    Profile().uiTutorialDone = true;
    Open("duel1");
    StartAnnouncementsManager::Instance() = {};
    for (const bool isTold : {true, false}) {
        StartAnnouncementsManager::Instance().isDue = true;
        Seconds(1);
        auto* popup = NorlUIMsgBoxManager::Instance()->GetShowingPopup("NewEventPopup");
        EXPECT_EQ(popup != nullptr, isTold);
        if (popup) popup->Close(MsgBoxResult::Cancel);
        Seconds(1);
    }
}

// Thirty points on top of eighty: twelve corners fly, and the last one fills the meter.
TEST_F(InTheMenu, TheMissionsMeterCountsWhatHasLanded) {
    auto& mission = *Profile().missionsData.front();
    mission.completed = true;
    Profile().missionGlobalProgress = 90;
    auto& screen = *NorlUIManager::Instance()->ActivateGUI({.name = DailyMissionsScreen::GUIName})->Owner().Get<DailyMissionsScreen>();
    Seconds(1);
    FindComponent<MissionItem>()->OnClaimButtonDown();
    Frames(2);
    EXPECT_FALSE(screen.FlyingObjectsFinished());
    EXPECT_TRUE(screen.OnBackKey()) << "it stays meanwhile";
    EXPECT_EQ(screen.rewardLayout->ActiveLayoutId(), "FillingBar");
    Seconds(4);
    EXPECT_TRUE(screen.FlyingObjectsFinished());
    EXPECT_EQ(screen.rewardLayout->ActiveLayoutId(), "Collect");
    for (int i = 0; i < 2; ++i) screen.ClaimGlobalReward();
    EXPECT_EQ(Profile().openedPacks.size(), 1u);
    EXPECT_EQ(UserDataInfo::ReadFromLocal()->openedPacks.size(), 1u) << "and is saved";
    EXPECT_EQ(Profile().missionGlobalProgress, 0);
}
