/*
 * Drives the small motion and scale components through simulated time and compares scale, position
 * and rotation at chosen moments. Each test builds its objects from templates, starts a motion,
 * steps the clock and reads the transform. Some motions must run on while the game clock stands
 * still and others must stop with it, so tests change the global time scale and the fixture puts
 * it back.
 */
#include "engine/base/clock.h"
#include "engine/canvas/button.h"
#include "engine/canvas/rect.h"
#include "game/core/register.h"
#include "game/core/transform_motions.h"
#include "game/core/ui_effects.h"
#include "tests/support/engine_test.h"

namespace korvanta {

class MotionsTest : public EngineTest {
protected:
    // Registration comes first, since the templates below name these components by their type.
    MotionsTest() { RegisterCore(); }
    ~MotionsTest() override { Clock::SetScale(1); }

    // The object starts at 1 2 3, so each axis can be told apart in the position checks.
    template <class T> T& Add(const std::string& type, const std::string& attributes = "") {
        return *Make("<Object name=\"Thing\" position=\"1 2 3\"><" + type + " " + attributes + "/></Object>").template Get<T>();
    }
    static float Scale(const Component& of) { return of.Owner().LocalScale().x; }
};

TEST_F(MotionsTest, APulseRisesFallsAndRests) {
    auto& pulse = Add<Pulse>("Pulse", "loop=\"false\"");
    Clock::SetScale(0);   // menus live on while the match is paused
    pulse.StartPulse();
    Seconds(0.21);
    EXPECT_NEAR(Scale(pulse), 1.3f, 0.02f);
    Seconds(0.3);
    // At 0.51 seconds the pulse is halfway back from 1.3 to 1, and by 0.91 it must rest at exactly
    // 1.
    EXPECT_NEAR(Scale(pulse), 1.15f, 0.02f);
    Seconds(0.4);
    EXPECT_EQ(Scale(pulse), 1);
    EXPECT_TRUE(pulse.IsNotScaling());
}

TEST_F(MotionsTest, APopGrowsShrinksAndTells) {
    auto& pop = Add<ScalePopupEffect>("ScalePopupEffect");
    int grown = 0, done = 0;
    pop.scaleUpFinished = [&] { ++grown; };
    pop.popFinished = [&] { ++done; };
    pop.Pop();
    Seconds(0.31);
    EXPECT_NEAR(Scale(pop), 1.43f, 0.03f);
    EXPECT_EQ(grown, 1);
    EXPECT_EQ(done, 0);
    Seconds(0.35);
    // A pop settles at 1.1 and not at its starting size, and the second callback belongs to this
    // end, not to the peak.
    EXPECT_NEAR(Scale(pop), 1.1f, 0.001f);
    EXPECT_EQ(done, 1);
}

TEST_F(MotionsTest, TemplatesSetAndDriveScaleEffects) {
    // The click handler refers by id to a component that stands later in the template. With a
    // modifier of 0.5, scaling up ends at half the size.
    Object& button =
        Make(R"(<Object name="Button"><Button onClick="@pop.ScaleUp"/><ScalePopupEffect id="pop" scaleModifier="0.5"/></Object>)");
    button.Get<Button>()->Click();
    Seconds(0.7);
    EXPECT_FLOAT_EQ(Scale(*button.Get<Button>()), 0.5f);
}

TEST_F(MotionsTest, ASecondScaleGoesOnFromWhereItIs) {
    auto& effect = Add<ScaleEffect>("ScaleEffect");
    effect.ScaleUp();
    Seconds(0.15);
    const float half = Scale(effect);
    EXPECT_NEAR(half, 1.15f, 0.02f);
    effect.ScaleDown();
    Frames();
    // One frame after the turn the scale must still be close to where it was. A start from either
    // end would show as a jump.
    EXPECT_NEAR(Scale(effect), half, 0.02f);
}

TEST_F(MotionsTest, PausedMatchesHoldLoopsCloudsAndArrows) {
    auto& loop = Add<LoopScaleEffect>("LoopScaleEffect");
    auto& arrow = *Make("<Object name=\"Arrow\"><Rect/><UIMoveOnSin/></Object>").Get<Rect>();
    loop.ScaleUp();
    Seconds(0.1);
    const float scale = Scale(loop), height = arrow.AnchoredPosition().y;
    EXPECT_GT(scale, 1);
    EXPECT_GT(height, 0);
    Clock::SetScale(0);
    Seconds(0.1);
    // Exact equality is right here, because with a time scale of 0 nothing may move at all.
    EXPECT_EQ(Scale(loop), scale);
    EXPECT_EQ(arrow.AnchoredPosition().y, height);
}

TEST_F(MotionsTest, AMoveCanBeMadeAgain) {
    auto& hint = Add<MoveBetweenPoints>("MoveBetweenPoints");
    for (int i = 0; i < 2; ++i) {
        hint.Move({0, 0, 0}, {10, 0, 0});
        Seconds(0.5);
        // Half of a one second move over 10 units is 5. The object switches itself off at the end,
        // so the second round also shows that Move wakes it and starts from the first point.
        EXPECT_NEAR(hint.Owner().Position().x, 5, 0.4f);
        Seconds(0.6);
        EXPECT_FALSE(hint.Owner().IsActive());
    }
}

TEST_F(MotionsTest, AShiverEndsUpright) {
    auto& shiver =
        *Make("<Object name=\"Card\"><ShiverEffect silhouette=\"@s\"/><Object name=\"Silhouette\" id=\"s\"/></Object>").Get<ShiverEffect>();
    Frames();
    EXPECT_FALSE(shiver.silhouette->IsActive());
    shiver.StartShiver();
    Seconds(0.08);
    EXPECT_TRUE(shiver.silhouette->IsActive());
    EXPECT_NE(shiver.Owner().LocalEuler().z, 0);
    shiver.StopShiver();
    // No frame runs between the stop and these checks, so StopShiver itself must restore the angle
    // and hide the silhouette.
    EXPECT_EQ(shiver.Owner().LocalEuler().z, 0);
    EXPECT_FALSE(shiver.silhouette->IsActive());
}

TEST_F(MotionsTest, ASpinComesToRestNearItsStart) {
    auto& spin = Add<RotateOverAxis>("RotateOverAxis", "velocity=\"360\"");
    Seconds(0.5);
    // The remainder folds the angle into -180 to 180, and the absolute value makes both ends
    // equal: 181 becomes -179 and then 179.
    EXPECT_NEAR(std::abs(std::remainder(spin.Owner().LocalEuler().y, 360.0f)), 180, 7);
    spin.SetFinishRotation(true);
    Seconds(1);
    EXPECT_FALSE(spin.IsEnabled());
    EXPECT_LT(Angle(spin.Owner().Forward(), kForward), 5);
}

TEST_F(MotionsTest, SwingsBobsAndLocksKeepToTheirAxes) {
    auto& bob = Add<OscillatePosition>("OscillatePosition", "axis=\"0 2 0\" amplitude=\"3\"");
    auto& still = Add<OscillatePosition>("OscillatePosition", "axis=\"0 0 0\" offset=\"0 0 1\"");
    auto& ground = Add<PreserveXZ>("PreserveXZ");
    auto& ticking = Add<DiscreteRotation>("DiscreteRotation");
    auto& locked = Add<LockRotation>("LockRotation", "lockRotationX=\"true\"");
    Frames();
    // The height is 2 + 3 = 5, so the axis gives only a direction. Its length of 2 would otherwise
    // make it 8.
    EXPECT_NEAR(bob.Owner().LocalPosition().y, 5, 0.01f);
    // A zero axis has no direction, and the result must still be the start plus the offset.
    EXPECT_EQ(still.Owner().LocalPosition(), Vec3(1, 2, 4));
    EXPECT_EQ(ground.Owner().Position(), Vec3(1, 0, 3));
    locked.Owner().SetLocalEuler({20, 30, 0});
    Seconds(0.1);
    EXPECT_NEAR(locked.Owner().LocalEuler().x, 0, 0.01f);
    EXPECT_NEAR(locked.Owner().LocalEuler().y, 30, 0.01f);
    const float angle = ticking.Owner().LocalEuler().z;
    // The angle moves in steps of 30 degrees, so it is a multiple of 30 that is no longer 0.
    EXPECT_NEAR(std::remainder(angle, 30), 0, 0.01f);
    EXPECT_NE(angle, 0);
}

}   // namespace korvanta
