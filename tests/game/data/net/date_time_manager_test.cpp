/*
 * Tests how the game learns the server's time and corrects the device's clock with it. A load asks
 * through BlackNorl, tries again on failure, and after three tries shows an error popup whose
 * answer starts another try. The callback gets the date once, even if it arrives after the popup
 * has opened. The last test checks the time keeping by itself, without a server.
 */
#include "game/data/net/date_time_manager.h"

#include "engine/base/clock.h"
#include "engine/net/local_server.h"
#include "engine/net/reachability.h"
#include "game/core/cheats.h"
#include "game/data/net/black_norl.h"
#include "game/data/net/game_server.h"
#include "game/data/net/register.h"
#include "game/data/net/server_time_data.h"
#include "game/data/storage/local_storage.h"
#include "game/ui/loading_screens.h"
#include "tests/game/ui/screens_stage.h"

namespace korvanta {

class DateTimeManagerTest : public ScreensTest {
protected:
    DateTimeManagerTest() {
        RegisterNet();
        Popup(DateTimeManager::ERROR_POPUP);
        Screen(ProcessingScreen::GUI_NAME);
        Start();
        Make(R"(<Object name="Servers"><GameServer backendAddressProd="http://test"/><BlackNorl/><DateTimeManager/></Object>)");
        clock = DateTimeManager::Instance();
    }
    void TearDown() override {
        // Lifted before the base class tears down, so that a pretended network state does not
        // reach the next test.
        PretendReachability({});
        ScreensTest::TearDown();
    }
    void Load() {
        clock->LoadServerTime([this](std::int64_t ticks) { told.push_back(DateTime(ticks).ToText("HH:mm")); });
    }
    static bool Asks() { return Popups().IsShowing(DateTimeManager::ERROR_POPUP); }
    static void Answer() { Popups().GetShowingPopup(DateTimeManager::ERROR_POPUP)->Close(MsgBoxResult::No); }

    std::vector<std::string> told;
    int asked = 0;
    std::string date = "20180601130000";   // an hour ahead of the device
    // Counts the request first, then answers with whatever date holds at that moment.
    LocalServer local{"http://test", [this](const HttpCall&) { return ++asked, HttpReply{.body = "[res]" + date + "[/res]"}; }};
    DateTimeManager* clock = nullptr;
};

using Texts = std::vector<std::string>;

TEST_F(DateTimeManagerTest, TheServersDateCorrectsTheDevices) {
    EXPECT_EQ(clock->GetLocalDateTime(), Clock::LocalNow());
    Load();
    EXPECT_TRUE(clock->SyncingTime());
    Frames(10);
    EXPECT_FALSE(clock->SyncingTime());
    EXPECT_EQ(told, Texts{"13:00"});
    // The offset is the hour between the server's 13:00 and the device's noon.
    EXPECT_NEAR((clock->GetLocalDateTime() - Clock::LocalNow()).TotalMinutes(), 60, 0.1);
    Cheats::EnableCheats();
    // The stored number is added as hours, and only to the date that allows for cheats.
    LocalStorage::Instance().SetInt(DateTimeManager::CHEATS_TIME_KEY, 48);
    EXPECT_EQ((clock->GetLocalDateTime() - clock->GetLocalDateTimeNoCheats()).TotalHours(), 48);
}

TEST_F(DateTimeManagerTest, ThreeTriesThenThePlayerIsAsked) {
    date = "rubbish";
    Load();
    Seconds(1);
    EXPECT_EQ(asked, 3);
    EXPECT_TRUE(Asks());
    Answer();
    EXPECT_EQ(asked, 3) << "not inside the popup's own handler";
    Seconds(1);
    // After the player's answer a single try is made before the popup returns, not three.
    EXPECT_EQ(asked, 4);
    EXPECT_TRUE(Asks());
    date = "20180601130000";
    Answer();
    Seconds(1);
    EXPECT_FALSE(Asks());
    EXPECT_EQ(told, Texts{"13:00"});
}

TEST_F(DateTimeManagerTest, ALateDateCountsAndALateFailureDoesNot) {
    // BlackNorl sends one command at a time, so the second and third tries wait behind the first.
    // Each try is given up after 5 seconds and the popup opens at 15; the first answer comes at 17
    // and closes it without the player.
    Http::Disturb({.delay = 17});
    Load();
    Seconds(14.5);
    EXPECT_FALSE(Asks());
    Seconds(1);
    EXPECT_TRUE(Asks()) << "three times five seconds";
    Seconds(3);
    EXPECT_FALSE(Asks()) << "the date is here";
    EXPECT_EQ(told, Texts{"13:00"});
    Seconds(10);
    EXPECT_EQ(told.size(), 1u);
    EXPECT_FALSE(clock->SyncingTime());

    // Three that fail long after they were given up.
    Http::Disturb({.kind = HttpFault::Kind::Refuse, .delay = 17}, {}, 3);
    Load();
    // Longer than three delays of 17 seconds, 51 in all, so each late refusal has come in and none
    // has closed the popup.
    Seconds(60);
    EXPECT_TRUE(Asks());
    EXPECT_EQ(told.size(), 1u);
}

TEST_F(DateTimeManagerTest, WithoutANetworkNothingIsSent) {
    PretendReachability(Reachability::None);
    Load();
    // The popup is there without a single frame in between: with no network the three tries are
    // skipped.
    EXPECT_TRUE(Asks());
    Answer();
    Seconds(1);
    EXPECT_TRUE(Asks());
    EXPECT_EQ(asked, 0);
    PretendReachability({});
    Answer();
    Seconds(1);
    EXPECT_EQ(told, Texts{"13:00"});
}

TEST_F(DateTimeManagerTest, WhoIsAskedCanAnswer) {
    PretendReachability(Reachability::None);
    Popups().ShowPopup({.name = DateTimeManager::ERROR_POPUP});   // by others; the screen of those who wait comes above it
    ProcessingScreen::Show();
    Load();
    EXPECT_TRUE(Asks());
    // The waiting screen has to go, since it would cover the popup and leave the player nothing to
    // press.
    EXPECT_FALSE(NorlUIManager::Instance()->IsActive(ProcessingScreen::GUI_NAME));
}

TEST(ServerTimeData, NeverRunsBackwards) {
    Clock::UseSimulated(DateTime(2018, 6, 1, 12));
    ServerTimeData time;
    time.Init(DateTime(2018, 6, 1, 13));
    const auto before = time.GetServerTimeNow();
    EXPECT_EQ(before, DateTime(2018, 6, 1, 13).ToUnixMilliseconds());
    EXPECT_EQ(time.GetLocalTimeFromServerTime(before), Clock::LocalNow());
    // The device's clock is set back from 12 to 11. The server time must not follow it and stays
    // at the last value given out.
    Clock::UseSimulated(DateTime(2018, 6, 1, 11));
    EXPECT_EQ(time.GetServerTimeNow(), before);
}

}   // namespace korvanta
