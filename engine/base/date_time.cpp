/*
 * Turns calendar dates into tick counts and back, reads and writes them as text, and converts
 * between UTC and the device's local time. CountTicks checks the fields for both the constructor,
 * which throws on a bad date, and Parse, which returns none. For the way back, DayOf shifts a
 * count to the 1970 epoch of std::chrono, which does the calendar work. Parse drives a DateReader
 * over the text, and LocalOffset supplies the time zone for ToLocal and ToUtc.
 */
#include "engine/base/date_time.h"

#include <time.h>

#include <chrono>
#include <cmath>
#include <limits>
#include <stdexcept>

#include "engine/base/text.h"

namespace engine {

namespace {

constexpr std::int64_t kUnixDay = 719'162;   // 1 January 1970, counted from the first day of year 1
constexpr std::int64_t kUnixTicks = kUnixDay * TimeSpan::kPerDay;

// The division rounds down only for counts from 0 up, which DateTime's clamping ensures. Count 0
// becomes day -719162, 1 January of year 1.
std::chrono::sys_days DayOf(std::int64_t ticks) { return std::chrono::sys_days(std::chrono::days(ticks / TimeSpan::kPerDay - kUnixDay)); }
std::chrono::year_month_day CalendarDay(std::int64_t ticks) { return DayOf(ticks); }

// None for a date or time that does not exist.
std::optional<std::int64_t> CountTicks(int year, int month, int day, int hour, int minute, int second) {
    // These ranges come first because std::chrono keeps no reliable value for a month or day far
    // outside them.
    if (year < 1 || year > 9999 || month < 1 || month > 12 || day < 1 || day > 31) return std::nullopt;
    if (hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 59) return std::nullopt;
    const std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
                                           std::chrono::day(static_cast<unsigned>(day))};
    // Catches days that the month lacks, such as 30 February, or 29 February outside a leap year.
    if (!date.ok()) return std::nullopt;
    const std::int64_t days = std::chrono::sys_days(date).time_since_epoch().count() + kUnixDay;
    return days * TimeSpan::kPerDay + hour * TimeSpan::kPerHour + minute * TimeSpan::kPerMinute + second * TimeSpan::kPerSecond;
}

// How far the device's clock is ahead of UTC at a moment of UTC.
std::int64_t LocalOffset(std::int64_t utcTicks) {
    const std::int64_t sinceUnix = utcTicks - kUnixTicks;
    // Rounds down before 1970 too: half a second earlier is -5'000'000 ticks, which division alone
    // would turn into second 0 instead of -1.
    const time_t seconds = sinceUnix / TimeSpan::kPerSecond - (sinceUnix % TimeSpan::kPerSecond < 0);
    tm local{};
    // tm_gmtoff is in seconds, positive east of Greenwich. If the conversion fails, local time is
    // taken as UTC.
    return localtime_r(&seconds, &local) ? local.tm_gmtoff * TimeSpan::kPerSecond : 0;
}

// Takes a date's pieces from the front of a text; each says whether it stood there.
struct DateReader {
    // Must stay the first field, as Parse initializes it by position. A failed read may already
    // have consumed part of it, so a reader is of no use after a failure.
    std::string_view rest;

    bool Take(char c) {
        if (!rest.starts_with(c)) return false;
        rest.remove_prefix(1);
        return true;
    }
    bool TakeBlanks() {
        const auto blanks = std::min(rest.find_first_not_of(' '), rest.size());
        rest.remove_prefix(blanks);
        return blanks > 0;
    }
    std::string_view TakeDigits() {
        const auto digits = rest.substr(0, rest.find_first_not_of("0123456789"));
        rest.remove_prefix(digits.size());
        return digits;
    }
    // Takes the whole run of digits before judging its length, so "123" fails where two are
    // allowed instead of leaving a "3" behind. Callers allow four at most, which fits an int.
    bool Number(std::size_t least, std::size_t most, int& value) {
        const auto digits = TakeDigits();
        if (digits.size() < least || digits.size() > most) return false;
        value = static_cast<int>(*ParseInteger(digits));
        return true;
    }

    int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0;
    std::int64_t fraction = 0;   // of the second, in ticks
    std::int64_t ahead = 0;      // of UTC, in ticks
    DateTime::Kind kind = DateTime::Kind::Unspecified;

    bool Date() {
        // The place of the first mark decides the order: after four characters the year leads, as
        // in "2018-06-01", otherwise the month, as in "6/1/2018". The second mark must equal the
        // first.
        const auto firstEnd = rest.find_first_of("-/");
        if (firstEnd == rest.npos) return false;
        const char mark = rest[firstEnd];
        if (firstEnd == 4) return Number(4, 4, year) && Take(mark) && Number(1, 2, month) && Take(mark) && Number(1, 2, day);
        return Number(1, 2, month) && Take(mark) && Number(1, 2, day) && Take(mark) && Number(4, 4, year);
    }
    bool Time() {
        if (!Number(1, 2, hour) || !Take(':') || !Number(2, 2, minute)) return false;
        // Seconds may be missing, and a fraction can follow only them; but once a ':' or '.' is
        // taken, its digits must come.
        if (Take(':') && (!Number(2, 2, second) || (Take('.') && !Fraction()))) return false;
        TakeBlanks();
        return HalfOfDay() && Zone();
    }
    bool Fraction() {
        const auto digits = TakeDigits();
        std::int64_t unit = TimeSpan::kPerSecond;
        // The unit shrinks before each use: "25" gives 2 * 1'000'000 + 5 * 100'000 = 2'500'000
        // ticks. From the eighth digit on it is 0, so finer digits are dropped.
        for (const char digit : digits) fraction += (digit - '0') * (unit /= 10);
        return !digits.empty();
    }
    bool HalfOfDay() {
        const bool afternoon = EqualIgnoringCase(rest.substr(0, 2), "PM");
        if (!afternoon && !EqualIgnoringCase(rest.substr(0, 2), "AM")) return true;
        rest.remove_prefix(2);
        if (hour < 1 || hour > 12) return false;
        // 12 AM becomes 0, 12 PM stays 12 and 1 PM becomes 13.
        hour = hour % 12 + (afternoon ? 12 : 0);
        TakeBlanks();
        return true;
    }
    // Without a zone the kind stays unspecified. With one the result is UTC, as Parse subtracts
    // `ahead`: 13:05 at +02:00 becomes 11:05.
    bool Zone() {
        if (rest.empty()) return true;
        kind = DateTime::Kind::Utc;
        if (Take('Z')) return true;
        const int sign = Take('+') ? 1 : Take('-') ? -1 : 0;
        int hours = 0, minutes = 0;
        if (!sign || !Number(2, 2, hours) || !Take(':') || !Number(2, 2, minutes) || hours > 14 || minutes > 59) return false;
        ahead = sign * (hours * TimeSpan::kPerHour + minutes * TimeSpan::kPerMinute);
        return true;
    }
};

}   // namespace

TimeSpan TimeSpan::FromSeconds(double seconds) {
    constexpr std::int64_t low = std::numeric_limits<std::int64_t>::min(), high = std::numeric_limits<std::int64_t>::max();
    const double ticks = std::round(seconds * kPerSecond);
    if (std::isnan(ticks)) return {0};
    // Casting a double outside the range is undefined, so the ends are handled first. As a double,
    // `high` rounds up to 2^63, hence >= and not >.
    return {ticks <= static_cast<double>(low) ? low : ticks >= static_cast<double>(high) ? high : static_cast<std::int64_t>(ticks)};
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, Kind kind) : kind(kind) {
    const auto count = CountTicks(year, month, day, hour, minute, second);
    if (!count)
        throw std::out_of_range(Format("There is no {0}-{1:00}-{2:00} {3:00}:{4:00}:{5:00}", year, month, day, hour, minute, second));
    ticks = *count;
}

DateTime DateTime::FromUnixMilliseconds(std::int64_t milliseconds) {
    // Clamped before the multiplication, which could otherwise overflow.
    constexpr std::int64_t first = -kUnixTicks / TimeSpan::kPerMillisecond, last = (kMaxTicks - kUnixTicks) / TimeSpan::kPerMillisecond;
    return DateTime(kUnixTicks + std::clamp(milliseconds, first, last) * TimeSpan::kPerMillisecond, Kind::Utc);
}

std::int64_t DateTime::ToUnixMilliseconds() const { return (ticks - kUnixTicks) / TimeSpan::kPerMillisecond; }

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    DateReader reader{Trim(text)};
    if (!reader.Date()) return std::nullopt;
    // A 'T' or blank promises a time, so "2018-06-01T" is refused. Blanks at the end were trimmed
    // before.
    const bool hasTime = reader.Take('T') || reader.TakeBlanks();
    if ((hasTime && !reader.Time()) || !reader.rest.empty()) return std::nullopt;
    const auto count = CountTicks(reader.year, reader.month, reader.day, reader.hour, reader.minute, reader.second);
    if (!count) return std::nullopt;
    // The constructor clamps the sum, so a zone cannot push a date before year 1 or past year
    // 9999.
    return DateTime(*count + reader.fraction - reader.ahead, reader.kind);
}

// Each run of one letter is a field, and its length sets the number of places. There is no escape:
// a pattern letter within literal text is replaced too.
std::string DateTime::ToText(std::string_view pattern) const {
    std::string text;
    const auto number = [&text](int value, std::size_t places) { text += FormatValue(value).ToText(std::string(places, '0')); };
    for (std::size_t i = 0, next = 0; i < pattern.size(); i = next) {
        const char letter = pattern[i];
        next = std::min(pattern.find_first_not_of(letter, i), pattern.size());
        const std::size_t count = next - i;
        switch (letter) {
            // 2018 gives "2018" for yyyy but 18 for yy.
            case 'y': number(count > 2 ? Year() : Year() % 100, count); break;
            case 'M': number(Month(), count); break;
            case 'd': number(Day(), count); break;
            case 'H': number(Hour(), count); break;
            // Hour 0 and hour 12 both show as 12, and 13 as 1.
            case 'h': number((Hour() + 11) % 12 + 1, count); break;
            case 'm': number(Minute(), count); break;
            case 's': number(Second(), count); break;
            // Cuts the seven digits without rounding: fff shows whole milliseconds.
            case 'f': text += FormatValue(ticks % TimeSpan::kPerSecond).ToText("0000000").substr(0, count); break;
            case 't': text += std::string_view(Hour() < 12 ? "AM" : "PM").substr(0, count); break;
            default: text += pattern.substr(i, count);
        }
    }
    return text;
}

int DateTime::Year() const { return static_cast<int>(CalendarDay(ticks).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(CalendarDay(ticks).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(CalendarDay(ticks).day())); }
// Tick 0 is a midnight, so the remainders alone give the time of day.
int DateTime::Hour() const { return static_cast<int>(ticks / TimeSpan::kPerHour % 24); }
int DateTime::Minute() const { return static_cast<int>(ticks / TimeSpan::kPerMinute % 60); }
int DateTime::Second() const { return static_cast<int>(ticks / TimeSpan::kPerSecond % 60); }
int DateTime::DayOfWeek() const { return static_cast<int>(std::chrono::weekday(DayOf(ticks)).c_encoding()); }

int DateTime::DayOfYear() const {
    const std::chrono::sys_days newYear = CalendarDay(ticks).year() / 1 / 1;
    // 1 January counts as 1, so 1 February is 32.
    return static_cast<int>((DayOf(ticks) - newYear).count()) + 1;
}

DateTime DateTime::Date() const { return DateTime(ticks - ticks % TimeSpan::kPerDay, kind); }

DateTime DateTime::ToLocal() const { return kind == Kind::Local ? *this : DateTime(ticks + LocalOffset(ticks), Kind::Local); }

DateTime DateTime::ToUtc() const {
    if (kind == Kind::Utc) return *this;
    // The offset depends on the UTC moment still being sought, so those of about a day before and
    // after serve as candidates, and one holds if it applies at the moment it leads to. When +2 h
    // turns to +1 h at 01:00 UTC, local 02:30 tries +1 h first and gives 01:30 UTC.
    const std::int64_t before = LocalOffset(ticks - TimeSpan::kPerDay), after = LocalOffset(ticks + TimeSpan::kPerDay);
    // Where the clock is put back an hour comes twice, and its second, in winter time, is meant. An hour that
    // the clock leaves out counts on from the time before it.
    for (const std::int64_t offset : {std::min(before, after), std::max(before, after)})
        if (LocalOffset(ticks - offset) == offset) return DateTime(ticks - offset, Kind::Utc);
    // Reached for a left-out hour: when +1 h turns to +2 h at 01:00 UTC, local 02:30 becomes 01:30
    // UTC, which the clock shows as 03:30.
    return DateTime(ticks - before, Kind::Utc);
}

DateTime DateTime::operator+(TimeSpan span) const {
    // Compares against the room left, since adding first could overflow. A sum below 0 cannot
    // overflow, and the constructor raises it to 0.
    return DateTime(span.ticks > kMaxTicks - ticks ? kMaxTicks : ticks + span.ticks, kind);
}
DateTime DateTime::operator-(TimeSpan span) const {
    // The same test for a negative span, whose subtraction moves the date forward.
    return DateTime(span.ticks < ticks - kMaxTicks ? kMaxTicks : ticks - span.ticks, kind);
}

}   // namespace engine
