/*
 * Starts tweens on owners, lets a counted number of frames pass and checks which shares their
 * callbacks got and whether their ends were told. The eases are tested alone, through Apply.
 * Callbacks write to locals of the test, so these have to outlive the frames that are run.
 */
#include "engine/motion/tween.h"

#include "engine/base/clock.h"
#include "tests/support/engine_test.h"

namespace engine {
namespace {

class TweenTest : public EngineTest {};
class Owner : public Component {};

TEST_F(TweenTest, EveryEaseGoesFromStartToEnd) {
    // Goes by number up to InOutSine, so an ease declared behind it would not be tried.
    for (int i = 0; i <= static_cast<int>(Ease::InOutSine); ++i) {
        const Ease ease = static_cast<Ease>(i);
        EXPECT_NEAR(Apply(ease, 0), 0, 1e-5f) << i;
        EXPECT_NEAR(Apply(ease, 1), 1, 1e-5f) << i;
        for (float t = 0; t < 1; t += 0.001f)
            ASSERT_LT(std::abs(Apply(ease, t + 0.001f) - Apply(ease, t)), 0.03f) << i << " jumps at " << t;
    }
    EXPECT_NEAR(Apply(Ease::OutBack, 0.6f), 1.08f, 0.03f);
    // 0.5 cubed is 0.125, and so is 2 * 0.25 * 0.25 in the first half of InOutQuad.
    EXPECT_NEAR(Apply(Ease::InCubic, 0.5f), 0.125f, 1e-5f);
    EXPECT_NEAR(Apply(Ease::InOutQuad, 0.25f), 0.125f, 1e-5f);
}

TEST_F(TweenTest, RunsFromNowToTheEndThenTellsOnce) {
    auto& owner = Object::Create("Owner").Add<Owner>();
    std::vector<float> shares;
    int ends = 0;
    Clock::SetScale(0);
    StartTween(
        owner, 0.1f, Ease::Linear, [&](float share) { shares.push_back(share); }, [&] { ++ends; });
    StartTween(
        owner, 0.1f, Ease::Linear, [&](float share) { EXPECT_EQ(share, 0); }, {}, false);   // stands still with the match
    Frames(20);
    // A tenth of a second is six frames, and the share of 0 at the start makes seven calls. The
    // fourth is at 3 / 6.
    ASSERT_EQ(shares.size(), 7u);
    EXPECT_EQ(shares.front(), 0);
    EXPECT_NEAR(shares[3], 0.5f, 1e-3f);
    EXPECT_EQ(shares.back(), 1);
    EXPECT_EQ(ends, 1);
}

TEST_F(TweenTest, EndsWithItsOwnerOrWhenToldTo) {
    auto& owner = Object::Create("Owner").Add<Owner>();
    int steps = 0, innerSteps = 0, ends = 0, id = 0;
    id = StartTween(
        owner, 1, Ease::Linear, [&](float) { ++steps == 3 ? StopTween(id) : void(); }, [&] { ++ends; });
    StartTween(owner, 0, Ease::Linear, [&](float share) {
        EXPECT_EQ(share, 1);
        StartTween(
            owner, 1, Ease::Linear, [&](float) { ++innerSteps; }, [&] { ++ends; });
    });
    Frames(4);
    EXPECT_EQ(steps, 3);
    EXPECT_EQ(innerSteps, 4);
    DestroyNow(owner);
    // Long enough for the inner tween to reach its end, had its owner lived.
    Seconds(2);
    EXPECT_EQ(innerSteps, 4);
    EXPECT_EQ(ends, 0);
}

}   // namespace
}   // namespace engine
