/*
 * Drives the services a game asks of its device: sign-in, video ads, notifications, analytics,
 * opening addresses and platform facts. Answers come through callbacks, which the tests collect in
 * the fixture's heard list while Seconds and Clock::Skip move time on. The exact order of that
 * list is what most checks rest on, so each wait between a request and its check matters. Where a
 * desktop program would be started, a small script placed first in PATH takes its place and
 * records its arguments.
 */
#include "engine/device/device.h"

#include <gtest/gtest.h>

#include <sys/wait.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/base/clock.h"
#include "engine/base/enums.h"
#include "engine/base/files.h"
#include "engine/device/ads.h"
#include "engine/device/analytics.h"
#include "engine/device/notifications.h"
#include "engine/device/open_address.h"
#include "engine/device/platform.h"
#include "engine/device/sign_in.h"
#include "engine/store/key_store.h"
#include "engine/store/settings.h"
#include "tests/support/engine_test.h"

using namespace engine;

namespace {

struct DeviceServices : EngineTest {
    std::vector<std::string> heard;
};

TEST_F(DeviceServices, SignInAnswersLateAndKnowsThePlayerAgain) {
    // SignIn::Id() is read when the answer arrives, not when Authenticate is called, so a late
    // answer reports the account of that moment.
    const auto hear = [&](bool signedIn) { heard.push_back(signedIn ? SignIn::Id() : "no"); };
    SignIn::Authenticate(hear);   // not activated
    SignIn::Activate();
    SignIn::answering.fails = true;
    SignIn::Authenticate(hear);
    // Replacing the whole struct also puts fails back to its default, so only the delay of 2
    // seconds remains for this request.
    SignIn::answering = {.delay = 2};
    SignIn::Authenticate(hear);
    // Even a refusal is not delivered inside Authenticate; the callers hear it only once time
    // moves.
    EXPECT_TRUE(heard.empty());
    // At 1.9 seconds the two refusals are in and the third answer is not; 0.2 more makes 2.1 and
    // passes its delay of 2.
    Seconds(1.9);
    EXPECT_EQ(heard, (std::vector<std::string>{"no", "no"}));
    EXPECT_EQ(SignIn::Id(), "");
    Seconds(0.2);
    ASSERT_EQ(heard.size(), 3u);
    EXPECT_EQ(heard[2].size(), 32u);
    EXPECT_NE(SignIn::Name(), "");

    // The account belongs to the device, not to the game's settings.
    Settings::DeleteAll();
    Settings::Save();
    // The id is looked up through a KeyStore opened on the device's own file, which the wiping of
    // the settings has left alone.
    EXPECT_EQ(KeyStore(DataFolder() / "device.db").GetText("account.id"), SignIn::Id());

    // An infinite delay means a request that is never answered, so the list still holds 3 entries
    // after 100 seconds.
    SignIn::answering.delay = INFINITY;
    SignIn::Authenticate(hear);
    Seconds(100);
    EXPECT_EQ(heard.size(), 3u);

    // Changing the account signs the present player out; the new id is heard only after another
    // Authenticate.
    SignIn::SetAccount("other", "Ana");
    EXPECT_FALSE(SignIn::IsSignedIn());
    SignIn::answering.delay = 0;
    SignIn::Authenticate(hear);
    Seconds(0.1);
    EXPECT_EQ(heard.back(), "other");
}

TEST_F(DeviceServices, TheUnitNetworkLoadsOneVideoAndReportsHowItEnded) {
    UnitAds::onLoadFailed.Add([&] { heard.push_back("failed"); });
    UnitAds::onRewarded.Add([&] { heard.push_back("rewarded"); });
    UnitAds::onClosed.Add([&] { heard.push_back("closed"); });
    UnitAds::Start("app");
    UnitAds::answering.fails = true;
    UnitAds::Request("unit");
    EXPECT_TRUE(heard.empty());
    Seconds(0.2);
    EXPECT_EQ(heard, (std::vector<std::string>{"failed"}));
    EXPECT_FALSE(UnitAds::IsLoaded());
    // Show without a loaded video starts nothing, so the failed request leaves no video behind.
    UnitAds::Show();
    EXPECT_FALSE(AdVideo::IsShowing());

    UnitAds::answering.fails = false;
    // Each row pairs a way to end a video with the events it must cause. Skipping gives no reward,
    // while finishing early or letting the time run out gives the reward first and then the
    // closing.
    const std::pair<std::function<void()>, std::vector<std::string>> endings[] = {
        {[] { AdVideo::Skip(); }, {"closed"}},
        {[] { AdVideo::Finish(); }, {"rewarded", "closed"}},
        {[this] { Seconds(AdVideo::SecondsLeft()); }, {"rewarded", "closed"}},
    };
    for (const auto& [end, expected] : endings) {
        heard.clear();
        // Show uses up the loaded video, so every round has to request its own.
        UnitAds::Request("unit");
        Seconds(0.2);
        ASSERT_TRUE(UnitAds::IsLoaded());
        UnitAds::Show();
        EXPECT_FALSE(UnitAds::IsLoaded());
        EXPECT_TRUE(AdVideo::IsShowing());
        Seconds(4);
        EXPECT_NEAR(AdVideo::SecondsLeft(), AdVideo::length - 4, 0.02);
        EXPECT_TRUE(heard.empty());
        end();
        // The short wait lets the events arrive and carries the third ending past the video's last
        // moment.
        Seconds(0.1);
        EXPECT_FALSE(AdVideo::IsShowing());
        EXPECT_EQ(heard, expected);
    }
    Seconds(30);   // the time of a video that was skipped ends no later one
    // These two are the rewarded and closed of the last round, as the list is cleared at the start
    // of each.
    EXPECT_EQ(heard.size(), 2u);
}

TEST_F(DeviceServices, ThePlacementNetworkAnswersEachShowOnce) {
    const auto hear = [&](VideoResult result) { heard.push_back(std::string(EnumName(result))); };
    PlacementAds::Show("rewardedVideo", hear);   // not started
    PlacementAds::Start("app", true);
    EXPECT_FALSE(PlacementAds::IsReady("rewardedVideo"));
    Seconds(0.2);
    EXPECT_TRUE(PlacementAds::IsReady("rewardedVideo"));
    PlacementAds::Show("rewardedVideo", hear);
    Seconds(1);
    PlacementAds::Show("rewardedVideo", hear);   // while another runs
    Seconds(1);
    AdVideo::Skip();
    // The second Skip finds no video running and must not produce a second answer for the same
    // show.
    AdVideo::Skip();
    Seconds(1);
    PlacementAds::Show("rewardedVideo", hear);
    Seconds(30);
    // The first Failed is the show before Start, the second the one that met a running video. That
    // refusal precedes Skipped, because the running video is answered only when it ends. The last
    // show plays through within its 30 seconds.
    EXPECT_EQ(heard, (std::vector<std::string>{"Failed", "Failed", "Skipped", "Finished"}));
}

TEST_F(DeviceServices, NotificationsOutliveTheGameUntilDueOrCancelled) {
    Notifications::Schedule(TimeSpan::FromMinutes(30), {.title = "Energy", .message = "It is full", .tint = {1, 0.6f, 0, 1}});
    Notifications::Schedule(TimeSpan::FromDays(7), {.message = "Come back"});
    // The delay is the whole distance from now to the largest DateTime, so the due time falls on
    // the very end of the range.
    Notifications::Schedule(DateTime::Max() - Clock::UtcNow(), {.message = "Never"});
    const std::string kept = KeyStore(DataFolder() / "device.db").GetText("notifications");
    EXPECT_NE(kept.find("Come back"), std::string::npos);

    auto scheduled = Notifications::Scheduled();
    ASSERT_EQ(scheduled.size(), 3u);
    EXPECT_EQ(scheduled[0].tint, (Color{1, 0.6f, 0, 1}));
    // Exact equality needs the clock to stand still between scheduling and this check; 30 minutes
    // are 1800 seconds.
    EXPECT_EQ(DateTime(scheduled[0].dueTicks), Clock::UtcNow().AddSeconds(1800));
    // One second past the 1800 drops the first notification and leaves the other two.
    Clock::Skip(1801);
    EXPECT_EQ(Notifications::Scheduled().size(), 2u);
    Notifications::CancelAll();
    EXPECT_TRUE(Notifications::Scheduled().empty());
}

TEST_F(DeviceServices, TheDesktopShowsEachNotificationOnceWhenItIsDue) {
    const auto folder = DataFolder() / "programs", shown = folder / "shown";
    std::filesystem::create_directories(folder);
    // The script appends each argument on a line of its own, which shows where one argument ends
    // and the next begins.
    std::ofstream(folder / "notify-send") << "#!/bin/sh\nfor word; do echo \"$word\"; done >> '" << shown.string() << "'\n";
    std::filesystem::permissions(folder / "notify-send", std::filesystem::perms::owner_all);
    const std::string path = std::getenv("PATH");
    setenv("PATH", (folder.string() + ":" + path).c_str(), 1);
    // The message looks like an option and holds a shell command, yet it must come through as
    // plain text. The "--" in the expected output ends the options before it.
    Notifications::Schedule(TimeSpan::FromMinutes(30), {.title = "Korvanta", .message = "--full; $(ls)"});
    Notifications::Schedule(TimeSpan::FromDays(7), {.message = "Come back"});
    // The clock stands at 1700, 1900 and 1910 seconds after the steps. The first is before the
    // 1800 of the notification, the second shows it, and the third must not show it again.
    for (const double seconds : {1700.0, 200.0, 10.0}) {
        Clock::Skip(seconds);
        Notifications::ShowDue();
    }
    // wait returns -1 once no child process is left, so the file is complete before it is read.
    while (wait(nullptr) > 0) {
    }
    std::stringstream text;
    text << std::ifstream(shown).rdbuf();
    EXPECT_EQ(text.str(), "--app-name=Korvanta\n--\nKorvanta\n--full; $(ls)\n");
    EXPECT_EQ(Notifications::Scheduled().size(), 1u);
}

TEST_F(DeviceServices, AnalyticsKeepsTheLatestEvents) {
    // Numbers start at 0 and five more events are sent than are kept, so 0 to 4 drop out and the
    // oldest left is 5.
    for (std::size_t i = 0; i < Analytics::kMost + 5; ++i) Analytics::Send("event", {{"number", Format("{0}", i)}});
    ASSERT_EQ(Analytics::Sent().size(), Analytics::kMost);
    EXPECT_EQ(Analytics::Sent().front().parameters[0].second, "5");

    const auto hear = [&](const std::string& text) { heard.push_back(text); };
    const auto ignore = [](const std::string&) {};
    // The first callback takes the page and the second the problem. The two calls swap hear and
    // ignore, so an answer by the wrong way would be missing from the list.
    Analytics::AskPrivacyPage(ignore, hear);
    Seconds(0.2);
    Analytics::privacyPage = "https://example.org/me";
    Analytics::AskPrivacyPage(hear, ignore);
    Seconds(0.2);
    EXPECT_EQ(heard, (std::vector<std::string>{"no page is set", "https://example.org/me"}));
}

TEST_F(DeviceServices, OnlyHarmlessAddressesAreOpenedAndNeverByAShell) {
    // Stands in for the desktop's program and writes down what it is given.
    const auto told = folder / "told";
    // The script writes the number of arguments and then each of them, closed by a bar. It fills a
    // second file and renames it, so the loop below cannot find a half-written one.
    WriteFile(folder / "xdg-open", Format("#!/bin/sh\nprintf '%s|' $# \"$@\" > {0}.new && mv {0}.new {0}\n", told.string()));
    std::filesystem::permissions(folder / "xdg-open", std::filesystem::perms::owner_all);
    setenv("PATH", Format("{0}:{1}", folder.string(), getenv("PATH")).c_str(), 1);

    // A shell would act on the $(id), & and ; in this address; it has to arrive whole, as one
    // argument.
    const std::string good = "https://example.org/a?b=$(id)&c=d;e#f";
    // Refused are a missing scheme, schemes such as file and javascript, options, paths, and web
    // addresses holding blanks, line breaks or backquotes.
    for (const char* bad :
         {"", "file:///etc/passwd", "javascript:alert(1)", "-h", "/bin/sh", "example.org", "https://a b", "http://a\n-x", "https://a`id`"})
        EXPECT_FALSE(OpenAddress(bad)) << bad;
    EXPECT_TRUE(OpenAddress("MAILTO:help@example.org"));
    EXPECT_TRUE(OpenAddress(good));
    EXPECT_EQ(RememberedAddresses(), (std::vector<std::string>{"MAILTO:help@example.org", good}));
    // Without a window an accepted address is remembered but no program is started.
    EXPECT_FALSE(std::filesystem::exists(told));

    Platform::Current().hasWindow = true;
    EXPECT_TRUE(OpenAddress(good));
    // The program runs on its own, so its file is polled for. The limit on the looks lets the test
    // fail instead of hanging when nothing is written.
    for (int i = 0; i < 10'000'000 && !std::filesystem::exists(told); ++i) {
    }
    EXPECT_EQ(ReadFile(told), "1|" + good + "|");

    // With no program to be found in PATH, even a well-formed address gives false.
    setenv("PATH", "/nowhere", 1);
    EXPECT_FALSE(OpenAddress(good));
}

TEST(PlatformFacts, HaveTheFormThatServersExpect) {
    // The locale is set before the platform is asked: es_AR.UTF-8 is to become es-AR, with a
    // hyphen and without the encoding.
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
