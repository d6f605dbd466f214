/*
 * Checks the engine's random draws by range, average and repeatability rather than by fixed
 * values. Random keeps one state behind its static calls: Seed sets it and draws move it on. The
 * tests with averages seed first, so they see the same draws on each run, while the range and
 * shuffle tests must hold from whatever state they find.
 */
#include "engine/base/random.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <climits>
#include <numeric>

using namespace engine;

TEST(Random, TheSameSeedGivesTheSameDraws) {
    const auto draw = [](std::uint64_t seed) {
        Random::Seed(seed);
        std::array<float, 8> values;
        for (auto& value : values) value = Random::Value();
        return values;
    };
    EXPECT_EQ(draw(7), draw(7));
    EXPECT_NE(draw(7), draw(8));
    // A seed of zero must not leave the generator stuck on one value.
    EXPECT_NE(draw(0)[0], draw(0)[1]);
}

TEST(Random, DrawsFillTheirRangeEvenly) {
    Random::Seed(1);
    std::array<int, 6> dice{};
    float low = 1, high = 0, sum = 0;
    for (int i = 0; i < 60000; ++i) {
        // The upper end is left out, so sides run from -2 to 3; adding 2 gives the indices 0 to 5,
        // each expected 60000 / 6 = 10000 times.
        const int side = Random::Range(-2, 4);
        ASSERT_TRUE(side >= -2 && side < 4);
        ++dice[side + 2];
        const float value = Random::Value();
        low = std::min(low, value);
        high = std::max(high, value);
        sum += value;
    }
    for (const int count : dice) EXPECT_NEAR(count, 10000, 500);
    EXPECT_GE(low, 0);
    EXPECT_LT(low, 0.001f);
    EXPECT_LT(high, 1);
    EXPECT_GT(high, 0.999f);
    EXPECT_NEAR(sum / 60000, 0.5f, 0.01f);
}

TEST(Random, OddRangesHold) {
    EXPECT_EQ(Random::Range(5, 5), 5);
    EXPECT_EQ(Random::Range(5, 1), 5);
    EXPECT_EQ(Random::Range(2.5f, 2.5f), 2.5f);
    bool below = false, above = false;
    for (int i = 0; i < 100; ++i) {
        // The width of this range does not fit an int, so a plain subtraction would overflow.
        const int wide = Random::Range(INT_MIN, INT_MAX);
        below |= wide < -1'000'000'000;
        above |= wide > 1'000'000'000;
        const float backwards = Random::Range(3.0f, 1.0f);
        EXPECT_TRUE(backwards >= 1 && backwards <= 3);
    }
    EXPECT_TRUE(below && above);
}

TEST(Random, DirectionsHaveNoPreference) {
    Random::Seed(2);
    Vec3 points(0), turned(0);
    for (int i = 0; i < 20000; ++i) {
        const Vec3 point = Random::InUnitSphere();
        ASSERT_LE(glm::length(point), 1);
        points += point;
        const Quat rotation = Random::Rotation();
        ASSERT_NEAR(glm::length(rotation), 1, 1e-5f);
        turned += rotation * kForward;
    }
    // Evenly spread directions cancel out, so the mean of 20000 must lie close to the origin.
    EXPECT_LT(glm::length(points) / 20000, 0.02f);
    EXPECT_LT(glm::length(turned) / 20000, 0.02f);
}

TEST(Random, AShuffleKeepsEveryItem) {
    std::array<int, 52> cards;
    std::iota(cards.begin(), cards.end(), 0);
    const auto sorted = cards;
    Random::Shuffle(std::span<int>(cards));
    EXPECT_NE(cards, sorted);
    std::sort(cards.begin(), cards.end());
    EXPECT_EQ(cards, sorted);
    Random::Shuffle(std::span<int>());
}
