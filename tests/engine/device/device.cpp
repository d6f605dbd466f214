#include "engine/device/device.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/base/clock.h"
#include "engine/base/enums.h"
#include "engine/base/log.h"
#include "engine/device/ads.h"
#include "engine/device/analytics.h"
#include "engine/device/notifications.h"
#include "engine/device/open_address.h"
#include "engine/device/platform.h"
#include "engine/device/sign_in.h"
#include "engine/store/key_store.h"
#include "engine/store/settings.h"
#include "tests/support/scratch_folder.h"

using namespace engine;

namespace {

struct DeviceTest : testing::Test {
    DeviceTest() { Clock::UseSimulated(DateTime(2024, 5, 1)); }

    static void Advance(double seconds) {
        for (const double end = Clock::RealNow() + seconds; Clock::RealNow() < end - 1e-6;) {
            Clock::BeginFrame(1.0 / 60);
            Device::Update();
        }
    }

    ScratchFolder scratch;
    std::vector<std::string> heard;
};

TEST_F(DeviceTest, sign_in_answers_late_and_knows_the_player_again) {
    const auto hear = [&](bool signedIn) { heard.push_back(signedIn ? SignIn::Id() : "no"); };
    SignIn::Authenticate(hear);   // not activated
    SignIn::Activate();
    SignIn::answering.fails = true;
    SignIn::Authenticate(hear);
    SignIn::answering = {.delay = 2};
    SignIn::Authenticate(hear);
    EXPECT_TRUE(heard.empty());
    Advance(1.9);
    EXPECT_EQ(heard, (std::vector<std::string>{"no", "no"}));
    EXPECT_EQ(SignIn::Id(), "");
    Advance(0.2);
    ASSERT_EQ(heard.size(), 3u);
    EXPECT_EQ(heard[2].size(), 32u);
    EXPECT_NE(SignIn::Name(), "");

    // The account belongs to the device, not to the game's settings.
    Settings::DeleteAll();
    Settings::Save();
    EXPECT_EQ(KeyStore(scratch.path / "device.db").GetText("account.id"), SignIn::Id());

    SignIn::answering.delay = INFINITY;
    SignIn::Authenticate(hear);
    Advance(100);
    EXPECT_EQ(heard.size(), 3u);

    SignIn::SetAccount("other", "Ana");
    EXPECT_FALSE(SignIn::IsSignedIn());
    SignIn::answering.delay = 0;
    SignIn::Authenticate(hear);
    Advance(0.1);
    EXPECT_EQ(heard.back(), "other");
}

TEST_F(DeviceTest, the_unit_network_loads_one_video_and_reports_how_it_ended) {
    UnitAds::onLoadFailed.Add([&] { heard.push_back("failed"); });
    UnitAds::onRewarded.Add([&] { heard.push_back("rewarded"); });
    UnitAds::onClosed.Add([&] { heard.push_back("closed"); });
    UnitAds::Start("app");
    UnitAds::answering.fails = true;
    UnitAds::Request("unit");
    EXPECT_TRUE(heard.empty());
    Advance(0.2);
    EXPECT_EQ(heard, (std::vector<std::string>{"failed"}));
    EXPECT_FALSE(UnitAds::IsLoaded());
    UnitAds::Show();
    EXPECT_FALSE(AdVideo::IsShowing());

    UnitAds::answering.fails = false;
    const std::pair<std::function<void()>, std::vector<std::string>> endings[] = {
        {[] { AdVideo::Skip(); }, {"closed"}},
        {[] { AdVideo::Finish(); }, {"rewarded", "closed"}},
        {[] { Advance(AdVideo::SecondsLeft()); }, {"rewarded", "closed"}},
    };
    for (const auto& [end, expected] : endings) {
        heard.clear();
        UnitAds::Request("unit");
        Advance(0.2);
        ASSERT_TRUE(UnitAds::IsLoaded());
        UnitAds::Show();
        EXPECT_FALSE(UnitAds::IsLoaded());
        EXPECT_TRUE(AdVideo::IsShowing());
        Advance(4);
        EXPECT_NEAR(AdVideo::SecondsLeft(), AdVideo::length - 4, 0.02);
        EXPECT_TRUE(heard.empty());
        end();
        Advance(0.1);
        EXPECT_FALSE(AdVideo::IsShowing());
        EXPECT_EQ(heard, expected);
    }
    Advance(30);   // the time of a video that was skipped ends no later one
    EXPECT_EQ(heard.size(), 2u);
}

TEST_F(DeviceTest, the_placement_network_answers_each_show_once) {
    const auto hear = [&](VideoResult result) { heard.push_back(std::string(EnumName(result))); };
    PlacementAds::Show("rewardedVideo", hear);   // not started
    PlacementAds::Start("app", true);
    EXPECT_FALSE(PlacementAds::IsReady("rewardedVideo"));
    Advance(0.2);
    EXPECT_TRUE(PlacementAds::IsReady("rewardedVideo"));
    PlacementAds::Show("rewardedVideo", hear);
    Advance(1);
    PlacementAds::Show("rewardedVideo", hear);   // while another runs
    Advance(1);
    AdVideo::Skip();
    AdVideo::Skip();
    Advance(1);
    PlacementAds::Show("rewardedVideo", hear);
    Advance(30);
    EXPECT_EQ(heard, (std::vector<std::string>{"Failed", "Failed", "Skipped", "Finished"}));
}

TEST_F(DeviceTest, notifications_outlive_the_game_until_due_or_cancelled) {
    Notifications::Schedule(TimeSpan::FromMinutes(30), {.title = "Energy", .message = "It is full", .tint = {1, 0.6f, 0, 1}});
    Notifications::Schedule(TimeSpan::FromDays(7), {.message = "Come back"});
    Notifications::Schedule(DateTime::Max() - Clock::UtcNow(), {.message = "Never"});
    const std::string kept = KeyStore(scratch.path / "device.db").GetText("notifications");
    EXPECT_NE(kept.find("Come back"), std::string::npos);

    auto scheduled = Notifications::Scheduled();
    ASSERT_EQ(scheduled.size(), 3u);
    EXPECT_EQ(scheduled[0].tint, (Color{1, 0.6f, 0, 1}));
    EXPECT_EQ(DateTime(scheduled[0].dueTicks), Clock::UtcNow().AddSeconds(1800));
    Clock::Skip(1801);
    EXPECT_EQ(Notifications::Scheduled().size(), 2u);
    Notifications::CancelAll();
    EXPECT_TRUE(Notifications::Scheduled().empty());
}

TEST_F(DeviceTest, analytics_keeps_the_latest_events) {
    for (std::size_t i = 0; i < Analytics::kMost + 5; ++i) Analytics::Send("event", {{"number", Format("{0}", i)}});
    ASSERT_EQ(Analytics::Sent().size(), Analytics::kMost);
    EXPECT_EQ(Analytics::Sent().front().parameters[0].second, "5");

    const auto hear = [&](const std::string& text) { heard.push_back(text); };
    const auto ignore = [](const std::string&) {};
    Analytics::AskPrivacyPage(ignore, hear);
    Advance(0.2);
    Analytics::privacyPage = "https://example.org/me";
    Analytics::AskPrivacyPage(hear, ignore);
    Advance(0.2);
    EXPECT_EQ(heard, (std::vector<std::string>{"no page is set", "https://example.org/me"}));
}

TEST_F(DeviceTest, only_harmless_addresses_are_opened_and_never_by_a_shell) {
    // Stands in for the desktop's program and writes down what it is given.
    const auto told = scratch.path / "told";
    WriteFile(scratch.path / "xdg-open", Format("#!/bin/sh\nprintf '%s|' $# \"$@\" > {0}.new && mv {0}.new {0}\n", told.string()));
    std::filesystem::permissions(scratch.path / "xdg-open", std::filesystem::perms::owner_all);
    setenv("PATH", Format("{0}:{1}", scratch.path.string(), getenv("PATH")).c_str(), 1);
    LogCapture log;

    const std::string good = "https://example.org/a?b=$(id)&c=d;e#f";
    for (const char* bad : {"", "file:///etc/passwd", "javascript:alert(1)", "-h", "/bin/sh", "example.org", "https://a b", "http://a\n-x",
                            "https://a`id`"})
        EXPECT_FALSE(OpenAddress(bad)) << bad;
    EXPECT_TRUE(OpenAddress("MAILTO:help@example.org"));
    EXPECT_TRUE(OpenAddress(good));
    EXPECT_EQ(RememberedAddresses(), (std::vector<std::string>{"MAILTO:help@example.org", good}));
    EXPECT_FALSE(std::filesystem::exists(told));

    Platform::Current().hasWindow = true;
    EXPECT_TRUE(OpenAddress(good));
    for (int i = 0; i < 10'000'000 && !std::filesystem::exists(told); ++i) {}
    EXPECT_EQ(ReadFile(told), "1|" + good + "|");

    setenv("PATH", "/nowhere", 1);
    EXPECT_FALSE(OpenAddress(good));
}

TEST(PlatformTest, facts_have_the_form_that_servers_expect) {
    setenv("LC_ALL", "es_AR.UTF-8", 1);
    const Platform& platform = Platform::Current();
    EXPECT_EQ(platform.kind, PlatformKind::Android);
    EXPECT_EQ(platform.language, "es-AR");
    const auto version = Split(platform.appVersion, ".");
    ASSERT_EQ(version.size(), 2u);
    EXPECT_TRUE(ParseInteger(version[1]));
    EXPECT_NE(platform.deviceModel, "");
    EXPECT_NE(platform.system, "");
}

}   // namespace
