/*
 * Fixes the conventions of the maths helpers by example: axes and turning order, angle ranges,
 * rounding, smoothing, colors, curves and camera matrices. Rotations are compared by what they do
 * to directions, since different angles or signs can describe the same turn. Many cases sit where
 * a plain formula would divide by zero, overflow or pass its target, and they state the result
 * expected there.
 */
#include "engine/base/maths.h"

#include <gtest/gtest.h>

#include <climits>

using namespace engine;

// Two rotations are the same when they turn two different directions alike.
static void ExpectSameRotation(Quat a, Quat b, const std::string& what) {
    // One direction alone would miss a twist about itself. Comparing the four components would
    // wrongly tell q from -q, which turn alike.
    for (const Vec3 axis : {kForward, kUp}) {
        EXPECT_NEAR(glm::distance(a * axis, b * axis), 0, 1e-5f) << what;
    }
}

static void ExpectNear(Vec3 a, Vec3 b, float tolerance = 1e-5f) {
    EXPECT_NEAR(glm::distance(a, b), 0, tolerance) << a.x << ' ' << a.y << ' ' << a.z << " instead of " << b.x << ' ' << b.y << ' ' << b.z;
}

TEST(Maths, EulerAnglesTurnAboutZThenXThenY) {
    ExpectNear(FromEuler({0, 90, 0}) * kForward, kRight);
    ExpectNear(FromEuler({90, 0, 0}) * kForward, -kUp);
    ExpectNear(FromEuler({0, 0, 90}) * kRight, kUp);
    // Right goes up by z, then forward by x, then right again by y.
    ExpectNear(FromEuler({90, 90, 90}) * kRight, kRight);
    // With no turn about y, right goes up by z and then forward by x, and stays there.
    ExpectNear(FromEuler({90, 0, 90}) * kRight, kForward);
}

TEST(Maths, EulerAnglesReadBackAsTheSameRotation) {
    // Near 90 degrees of x, the turns about y and z share one axis and cannot be told apart. The
    // angles read back may therefore differ from those put in, and only the rotation is compared.
    for (const float x : {-90.0f, -89.9999f, -89.9f, -30.0f, 0.0f, 45.0f, 89.99f, 90.0f, 135.0f})
        for (const float y : {0.0f, 37.0f, 180.0f, 270.0f, 359.9f})
            for (const float z : {0.0f, 60.0f, 180.0f, -47.4f}) {
                const Quat rotation = FromEuler({x, y, z});
                const Vec3 euler = ToEuler(rotation);
                const std::string what = std::to_string(x) + " " + std::to_string(y) + " " + std::to_string(z);
                ExpectSameRotation(FromEuler(euler), rotation, what);
                for (int i = 0; i < 3; ++i) {
                    EXPECT_GE(euler[i], 0) << what;
                    EXPECT_LT(euler[i], 360) << what;
                }
            }
    ExpectNear(ToEuler(FromEuler({20, 30, 40})), {20, 30, 40}, 1e-4f);
    ExpectNear(ToEuler(FromEuler({-20, -30, -40})), {340, 330, 320}, 1e-4f);
    // Straight down, the whole turn is given to y and z reads 0. The wider tolerance allows for
    // the lost precision at this pole.
    ExpectNear(ToEuler(FromEuler({90, 37, 0})), {90, 37, 0}, 1e-2f);
}

TEST(Maths, LookRotationFacesItsDirection) {
    const Vec3 slanted = glm::normalize(Vec3{1, 2, -3});
    for (const Vec3 direction : {kForward, -kForward, kRight, kUp, -kUp, slanted}) {
        // The factors 5 and 2 show that the length of a direction does not matter.
        ExpectNear(LookRotation(direction * 5.0f) * kForward, direction);
        ExpectNear(FromTo(kForward, direction * 2.0f) * kForward, direction);
        // Between opposite directions the cross product is zero and gives no axis, so one has to
        // be chosen.
        ExpectNear(FromTo(direction, -direction) * direction, -direction);
        EXPECT_NEAR(glm::length(LookRotation(direction)), 1, 1e-6f);
    }
    EXPECT_NEAR((LookRotation(slanted) * kRight).y, 0, 1e-6f);   // no roll
    EXPECT_EQ(LookRotation(Vec3(0)), kNoRotation);
    EXPECT_EQ(FromTo(Vec3(0), kUp), kNoRotation);
    // For a half turn away from forward the chosen axis is up, so up stays where it is.
    ExpectNear(FromTo(kForward, -kForward) * kUp, kUp);
    ExpectNear(AngleAxis(90, {0, 10, 0}) * kForward, kRight);
}

TEST(Maths, InterpolationStopsAtItsEnds) {
    EXPECT_EQ(Lerp(2.0f, 4.0f, 1.5f), 4);
    EXPECT_EQ(Lerp(2.0f, 4.0f, -1.0f), 2);
    EXPECT_EQ(LerpUnclamped(2, 4, 1.5f), 5);
    EXPECT_EQ(InverseLerp(2, 4, 3), 0.5f);
    // (5 - 4) / (2 - 4) is -0.5, which stops at 0; the ends may stand in falling order.
    EXPECT_EQ(InverseLerp(4, 2, 5), 0);
    EXPECT_EQ(InverseLerp(3, 3, 9), 0);
    // The short way from 350 to 10 is +20, and half of it gives 360. The result is not wrapped
    // back to 0.
    EXPECT_EQ(LerpAngle(350, 10, 0.5f), 360);
    EXPECT_EQ(Lerp(Vec3(0), Vec3(2), 2), Vec3(2));
    EXPECT_EQ(Lerp(Color{0, 0, 0, 0}, Color{1, 1, 1, 1}, 0.5f), (Color{0.5f, 0.5f, 0.5f, 0.5f}));
    EXPECT_EQ(MoveTowards(1, 5, 3), 4);
    EXPECT_EQ(MoveTowards(5, 1, 9), 1);
    ExpectNear(MoveTowards(Vec3(0), {0, 0, 10}, 4), {0, 0, 4});
    // With no distance left, dividing by it to get a direction would give NaN.
    EXPECT_EQ(MoveTowards(Vec3(1), Vec3(1), 0), Vec3(1));
    // The same rotation in its other sign is no way to go.
    const Quat turned = AngleAxis(80, kUp);
    // Half way between q and -q a plain blend adds up to zero, so one of them must have its sign
    // turned first.
    ExpectSameRotation(Lerp(turned, -turned, 0.5f), turned, "lerp");
    ExpectSameRotation(Slerp(turned, -turned, 0.5f), turned, "slerp");
    ExpectSameRotation(Slerp(kNoRotation, turned, 0.25f), AngleAxis(20, kUp), "a quarter");
}

TEST(Maths, AnglesWrap) {
    // Differences lie above -180 and up to 180 inclusive, so half a turn comes out as +180 from
    // either side.
    const struct {
        float from, to, delta;
    } cases[] = {{0, 180, 180}, {0, -180, 180}, {350, 10, 20}, {10, 350, -20}, {0, 720, 0}, {-90, 630, 0}};
    for (const auto& c : cases) EXPECT_EQ(DeltaAngle(c.from, c.to), c.delta) << c.from << " to " << c.to;
    EXPECT_EQ(Repeat(-30, 360), 330);
    EXPECT_EQ(Repeat(360, 360), 0);
    // Adding 360 to so small a negative number rounds to exactly 360 in a float, which is outside
    // the range and has to become 0.
    EXPECT_EQ(Repeat(-1e-9f, 360), 0);
    EXPECT_NEAR(Angle(kForward, {1, 0, 1}), 45, 1e-4f);
    EXPECT_EQ(Angle(kUp, -kUp), 180);
    EXPECT_EQ(Angle(kUp, Vec3(0)), 0);
    EXPECT_EQ(SignedAngle({1, 0}, {0, 1}), 90);
    EXPECT_EQ(SignedAngle({0, 1}, {1, 0}), -90);
    EXPECT_EQ(SignedAngle({1, 0}, {-1, 0}), 180);
    EXPECT_EQ(SignedAngle({-1, 0}, {1, 0}), 180);
}

TEST(Maths, RoundingAndLimits) {
    // Halves go to the even neighbour: 0.5 gives 0, while 1.5 and 2.5 both give 2. Converting a
    // float that does not fit an int is undefined in C++, so large values stop at the limits and
    // NaN becomes 0.
    const struct {
        float value;
        int nearest, truncated;
    } cases[] = {{0.5f, 0, 0},
                 {1.5f, 2, 1},
                 {2.5f, 2, 2},
                 {-1.5f, -2, -1},
                 {-2.7f, -3, -2},
                 {127.5f, 128, 127},
                 {1e20f, INT_MAX, INT_MAX},
                 {-INFINITY, INT_MIN, INT_MIN},
                 {NAN, 0, 0}};
    for (const auto& c : cases) {
        EXPECT_EQ(RoundToInt(c.value), c.nearest) << c.value;
        EXPECT_EQ(ToInt(c.value), c.truncated) << c.value;
    }
    EXPECT_EQ(Clamp(5, 0, 3), 3);
    EXPECT_EQ(Clamp(-1.0f, 0, -3), 0);   // limits the wrong way round
    EXPECT_EQ(Clamp(1.0f, 0, -3), -3);
    EXPECT_EQ(Normalized(Vec3(0)), Vec3(0));
    EXPECT_EQ(Normalized(Vec2{0, -7}), (Vec2{0, -1}));
    // A cut-off for short vectors would wrongly treat this one as zero.
    EXPECT_NEAR(glm::length(Normalized(Vec3{1e-9f, 1e-9f, 0})), 1, 1e-6f);
    EXPECT_TRUE(NearlyEqual({1, 2, 3}, {1, 2, 3.000005f}));
    EXPECT_FALSE(NearlyEqual({1, 2, 3}, {1, 2, 3.0001f}));
}

TEST(Maths, SmoothingReachesItsTargetAndNeverPassesIt) {
    for (const float step : {1.0f / 240, 1.0f / 30, 0.5f, 10.0f}) {
        float value = 0, velocity = 0, before = 0;
        for (float time = 0; time < 3; time += step) {
            // The velocity is passed by reference and carries the motion from one call to the
            // next, so each moving value needs its own.
            value = SmoothDamp(value, 10, velocity, 0.25f, step);
            EXPECT_GE(value, before);
            EXPECT_LE(value, 10);
            before = value;
        }
        EXPECT_NEAR(value, 10, 0.01f) << step;
    }
    // After the smooth time most of the way is done, whatever the frame rate.
    for (const int frames : {15, 60, 240}) {
        float value = 0, velocity = 0;
        for (int i = 0; i < frames; ++i) value = SmoothDamp(value, 1, velocity, 1, 1.0f / static_cast<float>(frames));
        // 0.594 is 1 - 3e^-2, the share a critically damped spring of rate 2 covers in one second
        // from rest. The tolerance leaves room for differing step sizes.
        EXPECT_NEAR(value, 0.594f, 0.03f) << frames;
    }
}

TEST(Maths, SmoothingBearsOddSteps) {
    float velocity = 3;
    // A step of no time must leave both value and velocity untouched, as in a paused frame.
    EXPECT_EQ(SmoothDamp(1, 5, velocity, 0.3f, 0), 1);
    EXPECT_EQ(velocity, 3);
    EXPECT_EQ(SmoothDamp(1, 5, velocity, 0, 1), 5);
    EXPECT_TRUE(std::isfinite(velocity));
    velocity = 0;
    float value = 0;
    // Ten steps of 0.1 s at no more than 20 a second cover at most 20, however far off the target
    // is.
    for (int i = 0; i < 10; ++i) value = SmoothDamp(value, 1000, velocity, 0.1f, 0.1f, 20);
    EXPECT_LE(value, 20.001f);   // 1 s at the highest speed

    velocity = 0;
    // From 10 to 350 the short way is 20 degrees down through 0, so the value has to fall.
    EXPECT_LT(SmoothDampAngle(10, 350, velocity, 0.2f, 0.1f), 10);
    Vec3 velocities(0);
    const Vec3 moved = SmoothDamp(Vec3(0), {3, 0, 4}, velocities, 0.2f, 0.1f);
    EXPECT_NEAR(moved.x / moved.z, 0.75f, 1e-5f);
}

TEST(Maths, ColorsAreReadFromTokens) {
    NameColor("night", Color::FromHex(0x102040));
    // An eight-digit color ends in its alpha: 0x33 is 51, and 51 / 255 is 0.2. The entries with a
    // blank or minus sign have the right length and would pass a lenient number reader. An alpha
    // above 1 is refused, not limited.
    const struct {
        const char* text;
        std::optional<Color> expected;
    } cases[] = {
        {"#FF8000", Color{1, 128 / 255.0f, 0, 1}},
        {" #ff800033 ", Color{1, 128 / 255.0f, 0, 0.2f}},
        {"night", Color::FromHex(0x102040)},
        {"night 0.5", Color::FromHex(0x102040).WithAlpha(0.5f)},
        {"#FF80", {}},
        {"#GG8000", {}},
        {"# 12345", {}},
        {"#-12345", {}},
        {"nigh", {}},
        {"night x", {}},
        {"night 2", {}},
        {"", {}},
    };
    for (const auto& c : cases) EXPECT_EQ(ParseColor(c.text), c.expected) << c.text;
    // 0.5 * 255 is 127.5 and rounds to 128, or 0x80. The alpha is left out of the number.
    EXPECT_EQ((Color{0.5f, 0, 1, 0.3f}.ToHex()), 0x8000FFu);
    EXPECT_EQ((Color{2, -1, 0, 1}.ToHex()), 0xFF0000u);
    for (const std::uint32_t rgb : {0x000000u, 0x123456u, 0xFEDCBAu}) EXPECT_EQ(Color::FromHex(rgb).ToHex(), rgb);
}

TEST(Maths, NeighbouringAreasShareNoPoint) {
    // The left and top-most start of an area belongs to it and its far edge does not, so x = 2
    // lies in the right one only.
    const Area left{0, 0, 2, 2}, right{2, 0, 2, 2};
    EXPECT_TRUE(right.Contains({2, 0}));
    EXPECT_FALSE(left.Contains({2, 0}));
    EXPECT_FALSE(left.Overlaps(right));
    EXPECT_TRUE(left.Overlaps({1, 1, 5, 5}));
}

TEST(Maths, CurvesPassTheirKeysWithTheirTangents) {
    EXPECT_EQ(Curve().At(3), 0);
    const Curve line = Curve::Line(1, 10, 3, 20);
    // Before the first key and after the last one the curve holds their values, 10 and 20.
    for (const auto& [time, value] : {std::pair{0.0f, 10.0f}, {1, 10}, {1.5f, 12.5f}, {3, 20}, {9, 20}})
        EXPECT_NEAR(line.At(time), value, 1e-5f);
    const Curve eased({{1, 1, 0, 0}, {0, 0, 0, 0}});   // sorted by time
    // With flat tangents the curve is 3t^2 - 2t^3: at 0.25 that is 0.1875 - 0.03125 = 0.15625.
    EXPECT_NEAR(eased.At(0.25f), 0.15625f, 1e-6f);
    EXPECT_EQ(eased.At(0.5f), 0.5f);
    const Curve steep({{0, 0, 0, 4}, {2, 0, 0, 0}});   // leaves at 4 a second
    EXPECT_NEAR(steep.At(0.001f) / 0.001f, 4, 0.01f);
    // Two keys at time 1 make a step: just before it the earlier key counts, at the moment itself
    // the later one.
    const Curve jump({{0, 1, 0, 0}, {1, 1, 0, 0}, {1, 5, 0, 0}, {2, 5, 0, 0}});
    EXPECT_EQ(jump.At(0.999f), 1);
    EXPECT_EQ(jump.At(1), 5);
    EXPECT_EQ(Curve::Line(1, 2, 1, 3).At(1), 3);
}

// Where a point lands on the screen: -1..1 across, and -1 nearest to 1 farthest.
static Vec3 Project(const Mat4& matrix, Vec3 point) {
    const Vec4 clip = matrix * Vec4(point, 1);
    return Vec3(clip) / clip.w;
}

TEST(Maths, CamerasLookAlongForward) {
    const Mat4 perspective = Perspective(90, 2, 1, 100);
    ExpectNear(Project(perspective, {0, 0, 1}), {0, 0, -1});
    ExpectNear(Project(perspective, {0, 0, 100}), {0, 0, 1});
    // At 90 degrees the view is as high above the centre as it is deep, 10 at depth 10, and twice
    // as wide at aspect 2. Depth is not linear here, so z is taken from a point on the axis.
    ExpectNear(Project(perspective, {20, 10, 10}), {1, 1, Project(perspective, {0, 0, 10}).z});
    const Mat4 orthographic = Orthographic(5, 2, 0, 10);
    // The size 5 is half the height, and aspect 2 makes half the width 10.
    ExpectNear(Project(orthographic, {10, -5, 10}), {1, -1, 1});
    ExpectNear(Project(orthographic, {0, 0, 0}), {0, 0, -1});

    const Mat4 placement = Placement({1, 2, 3}, AngleAxis(90, kUp), {1, 1, 2});
    // Scale comes first, then the turn, then the move: (0, 0, 1) becomes (0, 0, 2), then (2, 0,
    // 0), then (3, 2, 3).
    ExpectNear(Vec3(placement * Vec4(0, 0, 1, 1)), {3, 2, 3});
}
