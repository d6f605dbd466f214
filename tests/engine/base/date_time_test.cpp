/*
 * Pins down date arithmetic, parsing, formatting and zone conversion, chiefly through tables of
 * cases that are run in a loop. Whole dates are compared as values, while tests that care about
 * fractions go through ToText(kFull), which spells out the seven digits of a tick. The recurring
 * rule is that arithmetic and conversion stop at Min and Max, whereas impossible calendar fields
 * throw and unreadable text gives an empty result. The zone tests change TZ for the whole process,
 * so their fixture removes it again after each one.
 */
#include "engine/base/date_time.h"

#include <gtest/gtest.h>
#include <time.h>

#include <cmath>
#include <cstdlib>

using namespace engine;

static constexpr const char* kFull = "yyyy-MM-dd HH:mm:ss.fffffff";

TEST(DateTime, KnowsTheCalendar) {
    // A tick is 100 ns counted from 0001-01-01: 719162 days of 864000000000 ticks each lead up to
    // 1970.
    EXPECT_EQ(DateTime(1970, 1, 1).Ticks(), 621355968000000000);
    // The last whole second starts 9999999 ticks before the last tick, so Max includes the full
    // fraction .9999999.
    EXPECT_EQ(DateTime(9999, 12, 31, 23, 59, 59).Ticks(), DateTime::kMaxTicks - 9999999);
    // Sunday counts as 0 and January 1 as day 1. February 29 is therefore day 31 + 29 = 60, and
    // only a leap year reaches 366.
    const struct {
        DateTime date;
        int dayOfWeek, dayOfYear;
    } cases[] = {{DateTime::Min(), 1, 1},
                 {DateTime(2000, 2, 29), 2, 60},
                 {DateTime(2023, 12, 31), 0, 365},
                 {DateTime(2024, 12, 31), 2, 366},
                 {DateTime::Max(), 5, 365}};
    for (const auto& c : cases) {
        EXPECT_EQ(c.date.DayOfWeek(), c.dayOfWeek) << c.date.ToText();
        EXPECT_EQ(c.date.DayOfYear(), c.dayOfYear) << c.date.ToText();
        EXPECT_EQ(DateTime(c.date.Year(), c.date.Month(), c.date.Day()), c.date.Date());
    }
    EXPECT_THROW(DateTime(2023, 2, 29), std::out_of_range);
    // Divisible by 100 but not by 400, so 1900 is no leap year, unlike 2000 above.
    EXPECT_THROW(DateTime(1900, 2, 29), std::out_of_range);
    // 257 would turn into 1 if it were squeezed into a byte before the check, and pass for
    // January.
    EXPECT_THROW(DateTime(2023, 257, 1), std::out_of_range);
    EXPECT_THROW(DateTime(0, 1, 1), std::out_of_range);
    EXPECT_THROW(DateTime(2023, 1, 1, 24), std::out_of_range);
}

TEST(DateTime, SumsStopAtTheFirstAndLastMoment) {
    const TimeSpan endless = TimeSpan::FromSeconds(1e300);
    EXPECT_EQ(DateTime(2020, 1, 1) + endless, DateTime::Max());
    EXPECT_EQ(DateTime(2020, 1, 1) - endless, DateTime::Min());
    // Taking away a negative span moves forward. Negating the lowest 64-bit count would overflow,
    // so this end needs its own case.
    EXPECT_EQ(DateTime::Max() - TimeSpan::FromSeconds(-1e300), DateTime::Max());
    EXPECT_EQ(DateTime::Min().AddSeconds(-1), DateTime::Min());
    EXPECT_EQ(DateTime(-5).Ticks(), 0);
    EXPECT_EQ(DateTime::FromUnixMilliseconds(INT64_MIN), DateTime::Min());
    EXPECT_EQ(DateTime::FromUnixMilliseconds(INT64_MAX).Year(), 9999);
    EXPECT_EQ(TimeSpan::FromSeconds(NAN).ticks, 0);

    EXPECT_EQ(DateTime(2024, 2, 28).AddDays(2), DateTime(2024, 3, 1));
    EXPECT_EQ(DateTime::FromUnixMilliseconds(86'400'000), DateTime(1970, 1, 2));
    // The ticks of 1970 divided by 10000 ticks per millisecond, with the sign turned.
    EXPECT_EQ(DateTime::Min().ToUnixMilliseconds(), -62135596800000);
    const TimeSpan span = DateTime(2024, 1, 2, 3, 4, 5) - DateTime(2024, 1, 1);
    // Packs the parts into one number: 1 day, 3 hours, 4 minutes and 5 seconds give 1030405.
    // Hours() must be the 3 left over after whole days, not 27 in total.
    EXPECT_EQ(span.Days() * 1000000 + span.Hours() * 10000 + span.Minutes() * 100 + span.Seconds(), 1030405);
}

TEST(DateTime, ReadsTheFormsOfCatalogs) {
    // An offset is taken off to reach UTC: 01:05 at +02:30 becomes 22:35 on the day before. Digits
    // past the seventh are cut, not rounded. Text without a year in front is read month first,
    // which is why 13/01/2018 fails.
    const struct {
        const char *text, *expected;   // null where it is no date
    } cases[] = {
        {"2018-06-01", "2018-06-01 00:00:00.0000000"},
        {"2018/6/1", "2018-06-01 00:00:00.0000000"},
        {"06/01/2018 13:05:00", "2018-06-01 13:05:00.0000000"},
        {"6/1/2018 1:05 PM", "2018-06-01 13:05:00.0000000"},
        {"06/01/2018 12:00:01 am", "2018-06-01 00:00:01.0000000"},
        {"  06/01/2018 ", "2018-06-01 00:00:00.0000000"},
        {"06/01/2018   07:30", "2018-06-01 07:30:00.0000000"},
        {"2018-06-01T13:05:00Z", "2018-06-01 13:05:00.0000000"},
        {"2018-06-01T13:05:00.25Z", "2018-06-01 13:05:00.2500000"},
        {"2018-06-01T13:05:00.123456789Z", "2018-06-01 13:05:00.1234567"},
        {"2018-06-01T01:05:00+02:30", "2018-05-31 22:35:00.0000000"},
        {"2018-06-01 23:05 -01:00", "2018-06-02 00:05:00.0000000"},
        {"", nullptr},
        {"soon", nullptr},
        {"13/01/2018", nullptr},
        {"02/29/2018", nullptr},
        {"2018-06/01", nullptr},
        {"2018-06", nullptr},
        {"06/01/18", nullptr},
        {"20180-06-01", nullptr},
        {"0000-01-01", nullptr},
        {"2018-06-01T", nullptr},
        {"2018-06-01 24:00", nullptr},
        {"2018-06-01 13:60", nullptr},
        {"2018-06-01 13", nullptr},
        {"2018-06-01 13:05:00.", nullptr},
        {"2018-06-01 13:05 PM", nullptr},
        {"2018-06-01 13:05:00 later", nullptr},
        {"2018-06-01 13:05:00Z+01:00", nullptr},
        {"2018-06-01x", nullptr},
        {"2018-06--1", nullptr},
    };
    for (const auto& c : cases) {
        const auto date = DateTime::Parse(c.text);
        // The word "none" stands in for an empty result, so a refused text shows up as a mismatch
        // instead of a dereferenced empty optional.
        if (c.expected) EXPECT_EQ(date ? date->ToText(kFull) : "none", c.expected) << c.text;
        else EXPECT_FALSE(date) << c.text;
    }
    EXPECT_EQ(DateTime::Parse("2018-06-01 13:05")->GetKind(), DateTime::Kind::Unspecified);
    EXPECT_EQ(DateTime::Parse("2018-06-01T13:05Z")->GetKind(), DateTime::Kind::Utc);
    // Five hours before the first moment lies out of range; the text still parses, and the result
    // stops at Min.
    EXPECT_EQ(DateTime::Parse("0001-01-01 00:00+05:00"), DateTime::Min());
}

TEST(DateTime, WritesPatterns) {
    const DateTime date(2024, 3, 5, 13, 7, 9);
    const struct {
        const char *pattern, *expected;
    } cases[] = {{"MM/dd/yyyy HH:mm:ss", "03/05/2024 13:07:09"},
                 {"d.M.yy h:mm tt", "5.3.24 1:07 PM"},
                 {"yyyyMMddTHHmmss", "20240305T130709"},
                 {"", ""}};
    for (const auto& c : cases) EXPECT_EQ(date.ToText(c.pattern), c.expected);
    // Holds only while the default pattern keeps the seconds and stays among the forms that Parse
    // reads.
    EXPECT_EQ(DateTime::Parse(date.ToText()), date);
    // On the twelve-hour clock the hour after midnight is 12, and a single t writes just the first
    // letter of AM or PM.
    EXPECT_EQ(DateTime(2024, 1, 1, 0, 30).ToText("hh:mm t"), "12:30 A");
}

class DateTimeZones : public testing::Test {
protected:
    static void Use(const char* zone) {
        setenv("TZ", zone, 1);
        // The C library takes up a changed TZ for certain only after tzset, so the two calls
        // belong together.
        tzset();
    }
    void TearDown() override {
        unsetenv("TZ");
        tzset();
    }
};

TEST_F(DateTimeZones, LocalTimesConvertBothWays) {
    // POSIX counts offsets westward, so CET-1 is one hour ahead of UTC. Summer time runs from the
    // last Sunday of March at 02:00 to the last Sunday of October at 03:00.
    Use("CET-1CEST,M3.5.0,M10.5.0/3");
    const struct {
        const char *utc, *local;
    } cases[] = {
        {"2024-01-15 23:30:00", "2024-01-16 00:30:00"},
        {"2024-03-31 00:59:59", "2024-03-31 01:59:59"},   // the last second of winter time
        {"2024-03-31 01:00:00", "2024-03-31 03:00:00"},
        {"2024-07-01 12:00:00", "2024-07-01 14:00:00"},
        {"2024-10-26 23:59:59", "2024-10-27 01:59:59"},
        {"2024-10-27 01:30:00", "2024-10-27 02:30:00"},   // the second half past two of that night
        {"2024-10-27 02:00:00", "2024-10-27 03:00:00"},
        {"1950-01-01 00:00:00", "1950-01-01 01:00:00"},
    };
    for (const auto& c : cases) {
        const DateTime utc = DateTime::Parse(c.utc)->WithKind(DateTime::Kind::Utc), local = *DateTime::Parse(c.local);
        EXPECT_EQ(utc.ToLocal().ToText(kFull), local.ToText(kFull)) << c.utc;
        EXPECT_EQ(local.ToUtc().ToText(kFull), utc.ToText(kFull)) << c.local;
        // Parsed dates are Unspecified, which ToLocal reads as UTC and ToUtc as local time. A
        // converted date carries its new kind, so converting again changes nothing, and equality
        // here disregards the kind.
        EXPECT_EQ(utc.ToLocal().ToLocal(), local);
        EXPECT_EQ(utc.ToUtc(), utc);
    }
    // Checked one way only: 02:30 occurs twice that night, and the table above shows it reading
    // back as the second, 01:30 UTC.
    EXPECT_EQ(DateTime(2024, 10, 27, 0, 30, 0, DateTime::Kind::Utc).ToLocal(), DateTime(2024, 10, 27, 2, 30));   // the first one
    // The clock jumps from 02:00 to 03:00, so the missing 02:30 is taken with the winter offset of
    // one hour.
    EXPECT_EQ(DateTime(2024, 3, 31, 2, 30).ToUtc(), DateTime(2024, 3, 31, 1, 30));   // an hour that does not exist
    EXPECT_EQ(DateTime::Min().ToUtc(), DateTime::Min());
    EXPECT_EQ(DateTime::Max().ToLocal(), DateTime::Max());
}

TEST_F(DateTimeZones, TheFirstMomentStaysInRangeWestOfGreenwich) {
    Use("XYZ+8");
    EXPECT_EQ(DateTime::Min().ToLocal(), DateTime::Min());
    EXPECT_EQ(DateTime::Max().ToUtc(), DateTime::Max());
    EXPECT_EQ(DateTime(2024, 1, 1).ToLocal(), DateTime(2023, 12, 31, 16));
}
