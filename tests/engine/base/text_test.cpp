/*
 * Runs tables of inputs and expected results through the text helpers: formatting, number parsing,
 * UTF-8 and UTF-16 conversion, letter case and list handling. The tables dwell on borders, such as
 * the largest integer, the last code point of each encoded length and empty text. Faulty input
 * must never stop the caller: it stays in the text, gives an empty optional or turns into
 * replacement characters.
 */
#include "engine/base/text.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

using namespace engine;

TEST(Text, ValuesFillPatterns) {
    // Digits fill a pattern from the right, so 1234 in 00:00 gives 34, then 12 before the colon.
    // Rounding goes by the short decimal form: the double 2.675 lies a little below that number,
    // yet must give 2.68. A minus sign goes when only zeros are left, as with -0.001 in 0.00.
    const struct {
        FormatValue value;
        // A positive width pads on the left, a negative one on the right, and neither cuts a
        // longer text. Width counts letters, not bytes: Müller takes seven bytes but six places,
        // so a width of 7 adds one space.
        const char *pattern, *expected;
    } cases[] = {
        // zeros and number signs
        {7, "{0:00}", "07"},
        {123, "{0:00}", "123"},
        {0, "{0:0}", "0"},
        {0, "{0:#}", ""},
        {-5, "{0:00}", "-05"},
        {1234, "{0:00:00}", "12:34"},
        {12, "{0:0 pts}", "12 pts"},
        {std::numeric_limits<std::int64_t>::min(), "{0:0}", "-9223372036854775808"},
        // fractions: halves go away from zero, noise beyond the type's precision is none
        {12.5, "{0:0.#}", "12.5"},
        {12.0, "{0:0.#}", "12"},
        {12.04f, "{0:0.#}", "12"},
        {0.125, "{0:0.00}", "0.13"},
        {-0.125, "{0:0.00}", "-0.13"},
        {2.5, "{0:0}", "3"},
        {0.35f, "{0:0.0}", "0.4"},
        {2.675, "{0:0.00}", "2.68"},
        {99.96, "{0:0.0}", "100.0"},
        {0.96, "{0:.0}", "1.0"},
        {0.5, "{0:#.##}", ".5"},
        {12.5, "{0:.00}", "12.50"},
        {-0.001, "{0:0.00}", "0.00"},
        {0.0004, "{0:0.###}", "0"},
        {1e-20, "{0:0.00}", "0.00"},
        {16777216.0f, "{0:0}", "16777216"},
        {1e20, "{0:0}", "100000000000000000000"},
        // groups and per cent
        {1234567, "{0:#,0}", "1,234,567"},
        {-123, "{0:#,0}", "-123"},
        {12, "{0:0,000}", "0,012"},
        {0.256, "{0:0.0%}", "25.6%"},
        {99.5f, "{0:0.00} %", "99.50 %"},
        // letters
        {1234567.891, "{0:N0}", "1,234,568"},
        {1234.5, "{0:N}", "1,234.50"},
        {1.005, "{0:F1}", "1.0"},
        {5, "{0:D2}", "05"},
        {-5, "{0:D3}", "-005"},
        {255, "{0:X4}", "00FF"},
        {255, "{0:x}", "ff"},
        {0.1234, "{0:P1}", "12.3 %"},
        // without a pattern
        {true, "{0}", "True"},
        {'x', "{0}", "x"},
        {0.1f, "{0}", "0.1"},
        {100000.0, "{0}", "100000"},
        {-0.0, "{0}", "0"},
        {"text", "{0:00}", "text"},
        {static_cast<const char*>(nullptr), "[{0}]", "[]"},
        {NAN, "{0:0.0}", "NaN"},
        {INFINITY, "{0:00}", "Infinity"},
        // width
        {42, "[{0,5}]", "[   42]"},
        {42, "[{0,-5}]", "[42   ]"},
        {7, "[{0,4:00}]", "[  07]"},
        {"Müller", "[{0,7}]", "[ Müller]"},
        {123456, "[{0,3}]", "[123456]"},
    };
    for (const auto& c : cases) EXPECT_EQ(Format(c.pattern, c.value), c.expected) << c.pattern;
}

TEST(Text, TranslatorsMistakesStayInTheText) {
    // Each pattern gets the single value 7, so {1} has nothing to show and stays as written.
    // Doubled braces stand for one: {{{0}}} reads as a brace, the value and a brace. An enormous
    // width or an index too large for an integer also stays text instead of filling memory or
    // overflowing.
    const struct {
        const char *pattern, *expected;
    } cases[] = {
        {"{0} of {1}", "7 of {1}"},
        {"{{0}} {{{0}}}", "{0} {7}"},
        {"{0", "{0"},
        {"0} {", "0} {"},
        {"{} {x} {-1}", "{} {x} {-1}"},
        {"{ {0} }", "{ 7 }"},
        {"{0,x}", "{0,x}"},
        {"{0,999999999}", "{0,999999999}"},
        {"{99999999999999999999}", "{99999999999999999999}"},
        {"100 %s %n {0}", "100 %s %n 7"},
        {"", ""},
    };
    for (const auto& c : cases) EXPECT_EQ(Format(c.pattern, 7), c.expected) << c.pattern;
    // Doubled braces are folded even when no value is passed.
    EXPECT_EQ(Format("{0} {{"), "{0} {");
}

TEST(Text, NumbersReadBackTheSame) {
    for (const double value : {0.0, -0.0, 0.1, 1.0 / 3, 100000.0, 123456789012345.0, 1e15, 1e300, 5e-324, -2.5e-7, 0.00001}) {
        const auto read = ParseNumber(ToText(value));
        ASSERT_TRUE(read) << ToText(value);
        EXPECT_EQ(*read, value);
        // Zero and minus zero compare equal, so only the sign bit shows whether ToText kept the
        // minus, which Format drops.
        EXPECT_EQ(std::signbit(*read), std::signbit(value));
    }
    // The float must be written with its own precision; widened to double first, it would show
    // digits such as 0.10000000149.
    EXPECT_EQ(ToText(0.1f), "0.1");
    EXPECT_EQ(ToText(250000.0), "250000");
    EXPECT_EQ(ToText(0.0001), "0.0001");
}

TEST(Text, OnlyWholeNumbersAreRead) {
    const struct {
        const char* text;
        // Empty means refused. One past the largest 64-bit integer is still a number but no
        // integer, and 1e3 is not taken as an integer although its value is whole.
        std::optional<std::int64_t> integer;
        std::optional<double> number;
    } cases[] = {
        {"12", 12, 12.0},
        {" \t-7\n", -7, -7.0},
        {"+3", 3, 3.0},
        {"2.5", {}, 2.5},
        {"1e3", {}, 1000.0},
        {"9223372036854775807", INT64_MAX, 9223372036854775807.0},
        {"9223372036854775808", {}, 9223372036854775808.0},
        {"", {}, {}},
        {"+", {}, {}},
        {"+-3", {}, {}},
        {"12x", {}, {}},
        {"1,5", {}, {}},
        {"1 2", {}, {}},
        {"nan", {}, {}},
        {"inf", {}, {}},
        {"1e999", {}, {}},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(ParseInteger(c.text), c.integer) << c.text;
        EXPECT_EQ(ParseNumber(c.text), c.number) << c.text;
    }
}

TEST(Text, CodePointsPassBothEncodingsAtTheirBorders) {
    // The encoded length in UTF-8 grows after 0x7F, 0x7FF and 0xFFFF; 0xD7FF and 0xE000 enclose
    // the surrogates, which are no characters of their own.
    for (const char32_t code : {0x0u, 0x7Fu, 0x80u, 0x7FFu, 0x800u, 0xD7FFu, 0xE000u, 0xFFFFu, 0x10000u, 0x10FFFFu}) {
        const std::string text = CodePoint(code);
        std::size_t position = 0;
        EXPECT_EQ(NextCodePoint(text, position), code);
        EXPECT_EQ(position, text.size());
        EXPECT_EQ(ToUtf8(ToUtf16(text)), text);
        // From 0x10000 on, UTF-16 needs a pair of units.
        EXPECT_EQ(ToUtf16(text).size(), code < 0x10000 ? 1u : 2u);
    }
}

TEST(Text, BrokenSequencesBecomeReplacements) {
    // A start that could have become a character gives one replacement for all its bytes, as E2 82
    // does. Where the second byte already rules the sequence out, as 80 after E0, each byte gives
    // its own, hence three for E0 80 80.
    const struct {
        const char* why;
        std::string_view text;
        std::u16string_view expected;
    } cases[] = {
        {"lone tail", "a\x80z", u"a\uFFFDz"},
        {"overlong slash", "\xC0\xAF", u"\uFFFD\uFFFD"},
        {"overlong in three", "\xE0\x80\x80", u"\uFFFD\uFFFD\uFFFD"},
        {"surrogate", "\xED\xA0\x80", u"\uFFFD\uFFFD\uFFFD"},
        {"beyond Unicode", "\xF4\x90\x80\x80", u"\uFFFD\uFFFD\uFFFD\uFFFD"},
        {"cut short by a letter", "\xE2\x82z", u"\uFFFDz"},
        {"cut short by the end", "\xF0\x9F\x98", u"\uFFFD"},
    };
    for (const auto& c : cases) EXPECT_EQ(ToUtf16(c.text), c.expected) << c.why;

    // In order: a low half with no high one before it, a high half followed by a letter, and a
    // high half at the end.
    const char16_t halves[] = {0xDE00, 'a', 0xD83D, 'b', 0xD83D};
    EXPECT_EQ(ToUtf8({halves, 5}), "\uFFFDa\uFFFDb\uFFFD");
    EXPECT_EQ(CodePoint(0xD800), "\uFFFD");
}

// The é is one UTF-16 unit and gives one question mark; the emoji is a pair and gives two.
TEST(Text, AsciiCountsSixteenBitUnits) { EXPECT_EQ(ToAscii("né 😀"), "n? ??"); }

TEST(Text, LetterCaseKnowsTheAlphabetsOfPlayers) {
    const struct {
        const char *lower, *upper;
    } cases[] = {{"abc xyz 09", "ABC XYZ 09"}, {"éñøžșą", "ÉÑØŽȘĄ"}, {"ελλάδα", "ΕΛΛΆΔΑ"}, {"привет ёж", "ПРИВЕТ ЁЖ"}};
    for (const auto& c : cases) {
        EXPECT_EQ(ToUpper(c.lower), c.upper);
        EXPECT_EQ(ToLower(c.upper), c.lower);
        EXPECT_TRUE(EqualIgnoringCase(c.lower, c.upper));
    }
    // The ß stays as it is instead of growing into two letters.
    EXPECT_EQ(ToUpper("ß"), "ß");
    EXPECT_FALSE(EqualIgnoringCase("card", "cards"));
    EXPECT_FALSE(EqualIgnoringCase("cards", "card"));
    // These two differ by the same bit as a capital and its small letter, so ignoring that bit for
    // all characters would wrongly match them.
    EXPECT_FALSE(EqualIgnoringCase("[", "{"));
}

TEST(Text, ListsAreCutAndJoined) {
    using List = std::vector<std::string>;
    EXPECT_EQ(Split("a,b;;c", ",;"), (List{"a", "b", "", "c"}));
    EXPECT_EQ(Split(",a, b,", " ,", false), (List{"a", "b"}));
    // Empty text is one empty piece, and none at all once empty pieces are dropped.
    EXPECT_EQ(Split("", ","), List{""});
    EXPECT_EQ(Split("", ",", false), List{});
    EXPECT_EQ(Join(List{"a", "", "c"}, ", "), "a, , c");
    EXPECT_EQ(Trim(" \r\n a b\t"), "a b");
    EXPECT_EQ(Trim(" \t "), "");
    // The search goes from left to right without overlap: the first two letters become b and the
    // third is left.
    EXPECT_EQ(Replace("aaa", "aa", "b"), "ba");
    // What was put in is not searched again, or this would never end.
    EXPECT_EQ(Replace("a-b-", "-", "--"), "a--b--");
    EXPECT_EQ(Replace("abc", "", "x"), "abc");
}
