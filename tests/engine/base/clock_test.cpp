/*
 * Feeds the engine's clock with frames of chosen length and checks what each kind of time makes of
 * them: play time, which scale and a cap change, unscaled, real and calendar time, and the fixed
 * steps. The clock is static and shared by all tests, so each starts with a reset. Where a
 * calendar time is compared exactly, the clock is simulated first.
 */
#include "engine/base/clock.h"

#include <gtest/gtest.h>

#include <random>

using namespace engine;

class ClockTest : public testing::Test {
    void SetUp() override { Clock::Reset(); }
};

TEST_F(ClockTest, ScaleStopsPlayButNotTheRest) {
    Clock::UseSimulated(DateTime(2024, 1, 1));
    Clock::BeginFrame(0.1);
    EXPECT_FLOAT_EQ(Clock::Delta(), 0.1f);
    Clock::SetScale(0);
    Clock::BeginFrame(0.1);
    EXPECT_EQ(Clock::Delta(), 0);
    EXPECT_FLOAT_EQ(Clock::UnscaledDelta(), 0.1f);
    Clock::SetScale(2);
    Clock::BeginFrame(0.1);
    // Play time is 0.1 * 1 + 0.1 * 0 + 0.1 * 2, which happens to equal the three unscaled frames
    // of 0.1.
    EXPECT_NEAR(Clock::Now(), 0.3, 1e-9);
    EXPECT_NEAR(Clock::UnscaledNow(), 0.3, 1e-9);
    EXPECT_NEAR(Clock::RealNow(), 0.3, 1e-9);
    EXPECT_EQ(Clock::Frame(), 3);
    // The smoothed value trails behind the jump from 0 to 0.2, so it lies strictly between them.
    EXPECT_GT(Clock::SmoothDelta(), 0);
    EXPECT_LT(Clock::SmoothDelta(), Clock::Delta());
}

TEST_F(ClockTest, FixedStepsSeeTheStep) {
    Clock::BeginFrame(0.1);
    Clock::BeginFixedStep();
    // Inside a step Delta gives the step's length; the frame's own length has to return once the
    // step ends.
    EXPECT_EQ(Clock::Delta(), Clock::kStep);
    EXPECT_TRUE(Clock::InFixedStep());
    Clock::EndFixedStep();
    EXPECT_FLOAT_EQ(Clock::Delta(), 0.1f);
}

// Else what happens after a second would sometimes happen a frame later.
TEST_F(ClockTest, ASpanIsAsLongWheneverItBegan) {
    Clock::UseSimulated(DateTime(2024, 1, 1));
    std::vector<double> times;
    for (int i = 0; i < 100000; ++i) Clock::BeginFrame(1.0 / 60), times.push_back(Clock::RealNow());
    // Compared without tolerance: simply adding up 1/60 would round differently as the sum grows,
    // and some spans of 60 frames would come out a hair shorter than others.
    for (std::size_t i = 60; i < times.size(); ++i) ASSERT_EQ(times[i] - times[i - 60], times[60] - times[0]) << i;
}

// What a screen's frames bring, though their measured moments tremble by up to a millisecond.
TEST_F(ClockTest, StepsKeepPaceWithThePicture) {
    // At 60 steps a second a rate of 30 needs 2 in each frame, and 48 needs 1.25, so 1 or 2. At
    // 59.94 it would be 1.001, yet an occasional second step is not allowed.
    const struct {
        double rate;
        int fewest, most;   // steps in one frame
    } cases[] = {{60, 1, 1}, {59.94, 1, 1}, {30, 2, 2}, {20, 3, 3}, {48, 1, 2}, {75, 0, 1}, {120, 0, 1}, {144, 0, 1}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.rate);
        Clock::Reset();
        // Uneven frames first, so that the pace has to be found from an arbitrary start.
        for (const double load : {1.0 / 3, 0.037, 0.21}) Clock::BeginFrame(load);
        std::mt19937 chance(1);
        std::uniform_real_distribution<double> tremor(-0.001, 0.001);
        double last = 0, shown = 0, covered = 0;
        const int frames = static_cast<int>(600 * one.rate);
        for (int i = 1; i <= frames; ++i) {
            // The tremor is added to the ideal moment and does not pile up, but one frame's length
            // can be off by two of them, 2 ms.
            const double at = i / one.rate + tremor(chance), before = shown;
            Clock::BeginFrame(at - last);
            last = at;
            ASSERT_GE(Clock::Steps(), one.fewest) << i;
            ASSERT_LE(Clock::Steps(), one.most) << i;
            covered += Clock::Steps();
            // The picture stands between the last two steps, at the share the clock gives.
            shown = covered - 1 + static_cast<double>(Clock::StepShare());
            // The first 200 frames are left for the clock to settle.
            if (i > 200) {
                ASSERT_NEAR(shown - before, 60 / one.rate, 0.13) << i;   // in steps: the tremor of two moments
            }
        }
        // 600 seconds of 60 steps. At 59.94 one step a frame makes 35964, which is 36 short and
        // within the 40.
        EXPECT_NEAR(covered, 36000, 40) << "real time is kept";
    }
    Clock::SetScale(0);
    Clock::BeginFrame(1);
    EXPECT_EQ(Clock::Steps(), 0);
}

TEST_F(ClockTest, LongFramesAreCutForPlayOnly) {
    Clock::UseSimulated(DateTime(2024, 1, 1));
    Clock::BeginFrame(60);
    // Play gets a third of a second at most, while unscaled and calendar time take the whole
    // minute. A negative frame, below, counts as 0.
    EXPECT_FLOAT_EQ(Clock::Delta(), 1.0f / 3);
    EXPECT_EQ(Clock::UnscaledDelta(), 60);
    EXPECT_EQ(Clock::UtcNow(), DateTime(2024, 1, 1, 0, 1));
    Clock::BeginFrame(-5);
    EXPECT_EQ(Clock::UnscaledDelta(), 0);
}

TEST_F(ClockTest, SimulatedTimeFollowsFramesAlone) {
    Clock::UseSimulated(DateTime(2024, 1, 1));
    for (int i = 0; i < 60 * 60; ++i) Clock::BeginFrame(1.0 / 60);
    EXPECT_EQ(Clock::UtcNow(), DateTime(2024, 1, 1, 0, 1));
    const auto frames = Clock::Frame();
    // A skip moves calendar and real time, 60 + 3600 seconds, but neither unscaled time nor the
    // frame count.
    Clock::Skip(3600);
    EXPECT_EQ(Clock::UtcNow(), DateTime(2024, 1, 1, 1, 1));
    EXPECT_NEAR(Clock::RealNow(), 3660, 1e-6);
    EXPECT_NEAR(Clock::UnscaledNow(), 60, 1e-6);
    EXPECT_EQ(Clock::Frame(), frames);

    Clock::Reset();
    EXPECT_FALSE(Clock::IsSimulated());
    EXPECT_EQ(Clock::Frame(), 0);
    // After the reset the time comes from the machine, so its date has to be set later than this.
    EXPECT_GT(Clock::UtcNow(), DateTime(2025, 1, 1));
    const double before = Clock::RealNow();
    EXPECT_GE(Clock::RealNow(), before);
}
