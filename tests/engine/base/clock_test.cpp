#include "engine/base/clock.h"

#include <gtest/gtest.h>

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
    EXPECT_NEAR(Clock::Now(), 0.3, 1e-9);
    EXPECT_NEAR(Clock::UnscaledNow(), 0.3, 1e-9);
    EXPECT_NEAR(Clock::RealNow(), 0.3, 1e-9);
    EXPECT_EQ(Clock::Frame(), 3);
    EXPECT_GT(Clock::SmoothDelta(), 0);
    EXPECT_LT(Clock::SmoothDelta(), Clock::Delta());
}

TEST_F(ClockTest, FixedStepsSeeTheStep) {
    Clock::BeginFrame(0.1);
    Clock::BeginFixedStep();
    EXPECT_EQ(Clock::Delta(), Clock::kStep);
    EXPECT_TRUE(Clock::InFixedStep());
    Clock::EndFixedStep();
    EXPECT_FLOAT_EQ(Clock::Delta(), 0.1f);
}

TEST_F(ClockTest, LongFramesAreCutForPlayOnly) {
    Clock::UseSimulated(DateTime(2024, 1, 1));
    Clock::BeginFrame(60);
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
    Clock::Skip(3600);
    EXPECT_EQ(Clock::UtcNow(), DateTime(2024, 1, 1, 1, 1));
    EXPECT_NEAR(Clock::RealNow(), 3660, 1e-6);
    EXPECT_NEAR(Clock::UnscaledNow(), 60, 1e-6);
    EXPECT_EQ(Clock::Frame(), frames);

    Clock::Reset();
    EXPECT_FALSE(Clock::IsSimulated());
    EXPECT_EQ(Clock::Frame(), 0);
    EXPECT_GT(Clock::UtcNow(), DateTime(2025, 1, 1));
    const double before = Clock::RealNow();
    EXPECT_GE(Clock::RealNow(), before);
}
