/*
 * Small helpers for text, dates, curves, angles, timers, paths, checksums and stored random
 * numbers are pinned to exact results. Most tests walk a table of inputs with their expected
 * values, so that odd but relied-upon output, such as a trailing space, cannot change unnoticed.
 * The random table is the exception in needing the game's content and a fixture, because its
 * numbers are read from a stored list and depend on how many were drawn before.
 */
#include <cmath>

#include "game/core/date_util.h"
#include "game/core/file_util.h"
#include "game/core/math_utils.h"
#include "game/core/random_table.h"
#include "game/core/string_util.h"
#include "game/core/timers.h"
#include "tests/support/engine_test.h"

using namespace korvanta;

TEST(StringUtilTest, CountdownsShowTheTwoLargestUnits) {
    // 90,061 seconds are 86,400 + 3,600 + 60 + 1, and the two largest units give 1D 01H. A round
    // value keeps the space after its first unit, and for -90 just the remainder of -30 seconds is
    // shown.
    const std::pair<std::int64_t, const char*> hms[] = {{90'061, "1D 01H"}, {86'400, "1D "}, {3'661, "1H 01M"},
                                                        {3'600, "1H "},     {61, "1M 01S"},  {60, "1M "},
                                                        {59, "59S"},        {0, "0S"},       {-90, "-30S"}};
    for (const auto& [seconds, text] : hms) EXPECT_EQ(StringUtil::IntToHMS(seconds), text);
    // The limits belong to the smaller unit here: 86,400 is still 24H and 3,600 still 60M 00S, and
    // one second more moves on to the next form.
    const std::pair<int, const char*> countdown[] = {{86'400, "24H"}, {86'401, "1d"}, {90'000, "1d 01H"}, {3'600, "60M 00S"},
                                                     {3'601, "1H"},   {59, "0M 59S"}, {0, "0M 00S"},      {-5, "0M -05S"}};
    for (const auto& [seconds, text] : countdown) EXPECT_EQ(DateUtil::FormatTimeHMSCountdown(seconds), text);
    // Unlike the two formats above, this one writes a zero second unit and shows negative times as
    // 0s.
    const std::pair<int, const char*> small[] = {{90'061, "1d 1h"}, {3'661, "1h 1m"}, {61, "1m 1s"}, {5, "5s"},
                                                 {86'400, "1d 0h"}, {0, "0s"},        {-9, "0s"}};
    for (const auto& [seconds, text] : small) EXPECT_EQ(DateUtil::FormatTimeToSmallDHMS(seconds), text);
    EXPECT_EQ(DateUtil::FormatTimeToDHMS(90'061, "days"), "1 days 01:01:01");
    EXPECT_EQ(DateUtil::FormatTimeToHMS(90'061), "25:01:01");
}

TEST(StringUtilTest, NamesLargeNumbers) {
    // The three decimals are cut, not rounded: 1,234,567 becomes 1.234, where rounding would give
    // 1.235. A number below a million is written in digits, rounded to a whole one, so 0.6 becomes
    // 1.
    const std::tuple<double, const char*, const char*> cases[] = {{123'456, "123,456", "123,456"},
                                                                  {1'234'567, "1.234 Million", "1.234 M"},
                                                                  {2.5e9, "2.500 Billion", "2.500 B"},
                                                                  {999'999, "999,999", "999,999"},
                                                                  {1e36, "1.000 Undecillion", "1.000 Ud"},
                                                                  {1e63, "1.000 Vigintillion", "1.000 V"},
                                                                  {1e96, "1.000 Untrigintillion", "1.000 UT"},
                                                                  {INFINITY, "MAX", "MAX"},
                                                                  {0.6, "1", "1"}};
    for (const auto& [number, full, abbreviated] : cases) {
        EXPECT_EQ(StringUtil::DoubleToText(number, false), full);
        EXPECT_EQ(StringUtil::DoubleToText(number, true), abbreviated);
    }
    EXPECT_EQ(StringUtil::FormatNumbers(1'234'567, "."), "1.234.567");
    // Negative numbers come back without any grouping.
    EXPECT_EQ(StringUtil::FormatNumbers(-5'000, "."), "-5000");
}

TEST(StringUtilTest, ListsAndIdentifiersReadAsDataWritesThem) {
    EXPECT_EQ(StringUtil::SplitStringArray("a,,b,", ','), (std::vector<std::string>{"a", "b"}));
    EXPECT_EQ(StringUtil::SplitIntArray("1,x,3", ','), (std::vector<int>{1, 0, 3}));
    // An empty entry at the front leaves no separator behind, but one in the middle does, so
    // joining and splitting are not exact opposites.
    EXPECT_EQ(StringUtil::JoinStringArray({"", "a"}, ","), "a");
    EXPECT_EQ(StringUtil::JoinStringArray({"a", "", "b"}, ","), "a,,b");
    EXPECT_EQ(StringUtil::Compare("ABC_é", "abc_É"), 0);
    EXPECT_LT(StringUtil::Compare("ab", "ABC"), 0);
    EXPECT_NE(StringUtil::Compare("ABC", "abc", false), 0);
    EXPECT_EQ(StringUtil::DecodeFrom64("w6k="), "??");
    // The é takes two bytes in UTF-8 yet returns as a single question mark: the round trip keeps
    // ASCII and loses the rest.
    EXPECT_EQ(StringUtil::DecodeFrom64(StringUtil::EncodeTo64("aé")), "a?");
    // Digits are gathered across the letters between them, so 1 and 2 make 12. A result too large
    // for an int throws, while text without digits gives 0.
    EXPECT_EQ(GetNumbers("a1b2"), 12);
    EXPECT_EQ(GetNumbers("none"), 0);
    EXPECT_ANY_THROW(GetNumbers("99999999999"));
    EXPECT_EQ(StringUtil::FromStringToDate("5/3/2024"), DateTime(2024, 3, 5));
    // Text that is not in the form of a date gives the smallest DateTime, but a well-formed date
    // that does not exist, like 31 February, throws.
    EXPECT_EQ(StringUtil::FromStringToDate("2024"), DateTime::Min());
    EXPECT_ANY_THROW(StringUtil::FromStringToDate("31/2/2024"));
}

TEST(DateUtilTest, ConvertsDatesAndRefusesImpossibleOnes) {
    EXPECT_EQ(DateUtil::MillisecondsSinceEpoch(DateTime(1970, 1, 2)), 86'400'000);
    EXPECT_EQ(DateUtil::ConvertToDateTime(std::int64_t{0}), DateTime(1970, 1, 1));
    EXPECT_EQ(DateUtil::ConvertToDateTime("05.03.2024 13:07:09"), DateTime(2024, 3, 5, 13, 7, 9));
    // Unreadable text does not throw here; it counts as a moment far before 1970, so a caller has
    // to expect a large negative number.
    EXPECT_EQ(DateUtil::MillisecondsSinceEpoch("?"), -62'135'596'800'000);
    EXPECT_ANY_THROW(DateUtil::ConvertToDateTime("31/02/2024"));
    EXPECT_ANY_THROW(DateUtil::ConvertToDateTime("a5/03/2024"));
    EXPECT_ANY_THROW(DateUtil::ConvertToDateTime(INT64_MAX));
    const DateTime monday(2026, 12, 21, 10);
    // Asking for the weekday it already is gives the date a week later, not the same day. The 21st
    // of December 2026 is a Monday, which is day 1.
    EXPECT_EQ(DateUtil::GetNextDateOfDayOfWeek(monday, 1), monday.AddDays(7));
    EXPECT_EQ(DateUtil::GetNextDateOfDayOfWeek(monday, 2), monday.AddDays(1));
}

TEST(MathUtilsTest, CurvesBeginAndEndWhereTheyShould) {
    using Curve = float (*)(float, float, float, float);
    const Curve curves[] = {MathUtils::LinearTween,       MathUtils::QuadEaseIn,     MathUtils::QuadEaseOut,
                            MathUtils::QuadEaseInOut,     MathUtils::CubicEaseIn,    MathUtils::CubicEaseOut,
                            MathUtils::CubicEaseInOut,    MathUtils::QuartEaseIn,    MathUtils::QuartEaseOut,
                            MathUtils::QuartEaseInOut,    MathUtils::QuinticEaseIn,  MathUtils::QuinticEaseOut,
                            MathUtils::QuinticEaseInOut,  MathUtils::SinEaseIn,      MathUtils::SinEaseOut,
                            MathUtils::SinEaseInOut,      MathUtils::CircularEaseIn, MathUtils::CircularEaseOut,
                            MathUtils::CircularEaseInOut, MathUtils::EaseOutBounce,  MathUtils::EaseOutElastic};
    for (std::size_t i = 0; i < std::size(curves); ++i) {
        EXPECT_NEAR(curves[i](0, 10, 5, 2), 5, 1e-4f) << i;
        EXPECT_NEAR(curves[i](2, 10, 5, 2), 15, 1e-4f) << i;
    }
    for (const Curve curve :
         {MathUtils::QuadEaseInOut, MathUtils::QuinticEaseInOut, MathUtils::CircularEaseInOut, MathUtils::ExpEaseInOut}) {
        EXPECT_NEAR(curve(1, 10, 5, 2), 10, 1e-4f);
        EXPECT_NEAR(curve(0.5f, 10, 0, 2) + curve(1.5f, 10, 0, 2), 10, 1e-4f) << "both halves mirror each other";
    }
    // This curve does not begin at its start value but at 2^-10 of the change, 1024 / 1024 = 1,
    // which is why it is missing from the list above.
    EXPECT_NEAR(MathUtils::ExpEaseIn(0, 1024, 0, 1), 1, 1e-3f);
    // Half way through, the curve is already past its goal: 0.25 * (2.70158 * -0.5 + 1.70158) + 1
    // = 1.0876975.
    EXPECT_NEAR(MathUtils::EaseOutBack(0.5f, 1, 0, 1, 1.70158f), 1.0876975f, 1e-5f);
}

TEST(MathUtilsTest, AnglesColoursAndPoints) {
    // The normal range includes -180 and excludes 180, so a half turn comes out negative from
    // either side.
    const std::pair<float, float> angles[] = {{180, -180}, {540, -180}, {-180, -180}, {359, -1}, {90, 90}};
    for (const auto& [angle, normal] : angles) EXPECT_NEAR(AngleUtil::Normalize(angle), normal, 1e-4f);
    EXPECT_EQ(ColorEx::ConvertFromColor(ColorEx::ConvertFromInt(0x336699)), 0x336699);
    // Alpha plays no part, and 0.5 * 255 = 127.5 is rounded up to 128, or 0x80.
    EXPECT_EQ(ColorEx::ConvertFromColor({0.5f, 0.5f, 0.5f, 0}), 0x808080);
    // The height of 5 is dropped: the result lies in the ground plane.
    EXPECT_TRUE(NearlyEqual(Vector3Ex::RotateVector({1, 5, 0}, 90), {0, 0, 1}));
    EXPECT_EQ(Vector3Ex::Parse("(1, -2.5, 3)"), Vec3(1, -2.5f, 3));
    EXPECT_ANY_THROW(Vector3Ex::Parse("(1, 2)"));
    Vec3 velocity(1);
    const Quat turned = FromEuler({0, 30, 0});
    EXPECT_EQ(MathUtils::SmoothDamp(turned, kNoRotation, velocity, 1, 0.001f), turned);
    EXPECT_EQ(velocity, Vec3(1));
}

TEST(TimersTest, CountAndChaseWithinBounds) {
    CounterTimer timer(2);
    for (int i = 0; i < 3; ++i) timer.Update(0.5f);
    EXPECT_FALSE(timer.Finished());
    // Five steps of 0.5 make 2.5, but the timer stops at its limit of 2. A timer of length 0
    // counts as complete instead of dividing by zero.
    timer.Update(0.5f), timer.Update(0.5f);
    EXPECT_TRUE(timer.Finished());
    EXPECT_EQ(timer.CurrentTime(), 2);
    EXPECT_EQ(CounterTimer(0).NormalizedTime(), 1);
    // The last argument decides whether a target may lie outside the bounds. The strict one cuts
    // 12 to 10; the loose one keeps 12 as its target, though its value still settles at 10.
    SmoothFloat strict(0, 0, 10, false), loose(0, 0, 10, true);
    strict.SetTarget(12), loose.SetTarget(12);
    EXPECT_EQ(strict.Target(), 10);
    EXPECT_EQ(loose.Target(), 12);
    for (int i = 0; i < 200; ++i) loose.Update(0.1f, 0.02f);
    EXPECT_NEAR(loose.Value(), 10, 0.01f) << "past the bound it turns back";
}

TEST(FileUtilTest, CutsPathsAndSumsBytes) {
    EXPECT_EQ(FileUtil::GetFilePath("Icons/Balls/ball_01"), "Icons/Balls");
    EXPECT_EQ(FileUtil::GetFileName("Icons\\ball_01"), "ball_01");
    EXPECT_EQ(FileUtil::GetFileName("plain"), "plain");
    EXPECT_EQ(FileUtil::GetFileName("folder/"), "");
    // Despite its name, the function returns what stands before the last dot.
    EXPECT_EQ(FileUtil::ExtractFileExt("archive.tar.gz"), "archive.tar");
    EXPECT_EQ(FileUtil::ChangeFileExt("a.txt", ".png"), "a.png");
    EXPECT_EQ(FileUtil::ChangeFileExt("readme", ".png"), "readme");
    // 0xCBF43926 is the standard check value of CRC-32 for the digits 1 to 9. Feeding single bytes
    // and then a block must give the same sum as one run.
    korvanta::Crc32 sum;
    for (const char c : std::string_view("1234")) sum.Update(c);
    sum.Update(AsBytes("56789"));
    EXPECT_EQ(sum.Value(), 0xCBF43926);
    // The bare function leaves out the final inversion, so the caller has to apply it.
    std::uint32_t bare = korvanta::Crc32::CrcSeed;
    for (const char c : std::string_view("123456789")) bare = korvanta::Crc32::ComputeCrc32(bare, static_cast<std::uint8_t>(c));
    EXPECT_EQ(~bare, 0xCBF43926);
    EXPECT_EQ(ZipUnZipUtil::Unzip(ZipUnZipUtil::Zip("Fútbol")), "Fútbol");
    EXPECT_ANY_THROW(ZipUnZipUtil::Unzip(AsBytes("no")));
    EXPECT_EQ(AsText(Hasher::Hash("x")).substr(3, 3), "000");
}

class RandomTableTest : public EngineTest {};

TEST_F(RandomTableTest, ReadsTheStoredListRoundAndRound) {
    UseShippedContent();
    EXPECT_EQ(RandomTable::GetRandom(), 0.277669787f);
    // One call before the loop, 9,908 in it and one after it make 9,910 values; the next call
    // starts over with the first.
    for (int i = 1; i < 9'909; ++i) RandomTable::GetRandom();
    EXPECT_EQ(RandomTable::GetRandom(), 0.42989701f);
    EXPECT_EQ(RandomTable::GetRandom(), 0.277669787f);
    RandomTable::SetSeed(9'911);
    // A seed beyond the 9,910 values is accepted. The stored number is stretched from 0..1 to
    // -1..1, which here gives about -0.161.
    EXPECT_EQ(RandomTable::GetRandom(-1.0f, 1.0f), -1 + 2 * 0.419638306f);
    RandomTable::ResetSeed();
    // Two whole numbers as bounds give a whole result, unlike the two floats above.
    EXPECT_EQ(RandomTable::GetRandom(0, 4), 1);
    EXPECT_EQ(RandomTable::GetRandom(0, 1), 0);
}
