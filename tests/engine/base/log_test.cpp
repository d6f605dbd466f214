/*
 * Checks who hears a log line: standard error, captures and listeners, also from several threads.
 * A LogCapture collects lines for as long as it lives, and by default keeps them off standard
 * error. Quiet mode and the threshold outlive a test, so the tests put them back at the end.
 */
#include "engine/base/log.h"

#include <gtest/gtest.h>

#include <thread>

using namespace engine;

TEST(Log, CapturesWhatIsLoggedWhileItLives) {
    Log::SetQuiet(true);
    Log::Info("before");
    {
        LogCapture capture;
        Log::Warning("{0} of {1}", 3, "cards");
        // Without arguments the text is not treated as a pattern, so braces need no escaping.
        Log::Info("a lone text keeps its {braces}");
        EXPECT_EQ(capture.lines.size(), 2u);
        EXPECT_TRUE(capture.Has("3 of cards"));
        EXPECT_TRUE(capture.Has("{braces}"));
        EXPECT_FALSE(capture.Has("before"));
        EXPECT_EQ(capture.Count(LogLevel::Warning), 1);
    }
    Log::Info("after");
    Log::SetQuiet(false);
}

TEST(Log, StandardErrorHearsWhatItShould) {
    testing::internal::CaptureStderr();
    Log::SetThreshold(LogLevel::Warning);
    Log::Info("too low");
    Log::Error("loud");
    {
        const LogCapture capture;
        Log::Error("captured");
    }
    {
        const LogCapture capture(false);
        Log::Warning("both");
    }
    Log::SetThreshold(LogLevel::Info);
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "error: loud\nwarning: both\n");
}

TEST(Log, ListenersMayLeaveAndLogWhileCalled) {
    LogCapture capture;
    // The lambda refers to id because the number is known only once Listen has returned.
    int calls = 0, id = 0;
    id = Log::Listen([&](const LogLine&) {
        ++calls;
        Log::StopListening(id);
        Log::Info("from within");
    });
    int later = 0;
    const int last = Log::Listen([&](const LogLine&) { ++later; });
    Log::Info("first");
    Log::Info("second");
    Log::StopListening(last);
    EXPECT_EQ(calls, 1);
    // "first" and "from within" each reach this listener, then "second", which makes 3. The other
    // one leaves before logging and is not called again.
    EXPECT_EQ(later, 3);
    EXPECT_EQ(capture.lines.size(), 3u);
}

TEST(Log, ThreadsLoseNoLine) {
    LogCapture capture;
    std::vector<std::thread> threads;
    for (int t = 0; t < 4; ++t)
        threads.emplace_back([] {
            for (int i = 0; i < 500; ++i) Log::Info("{0}", i);
        });
    for (auto& thread : threads) thread.join();
    EXPECT_EQ(capture.lines.size(), 2000u);
}

TEST(Log, ContentProblemsNameTheirPlaceAndCount) {
    LogCapture capture;
    // The count runs on for the whole process, so only the difference means anything.
    const int before = ContentProblems();
    ReportContent("Menu.xml", 12, "there is no field \"{0}\"");
    EXPECT_EQ(ContentProblems(), before + 1);
    ASSERT_EQ(capture.Count(LogLevel::Error), 1);
    EXPECT_EQ(capture.lines[0].text, "Menu.xml:12: there is no field \"{0}\"");
}
