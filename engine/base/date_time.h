#pragma once
#include <algorithm>
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// A span of time in units of 100 ns.
struct TimeSpan {
    std::int64_t ticks = 0;

    static constexpr std::int64_t kPerMillisecond = 10'000, kPerSecond = 10'000'000, kPerMinute = 60 * kPerSecond,
                                  kPerHour = 60 * kPerMinute, kPerDay = 24 * kPerHour;
    static TimeSpan FromSeconds(double seconds);
    static TimeSpan FromMinutes(double minutes) { return FromSeconds(minutes * 60); }
    static TimeSpan FromHours(double hours) { return FromSeconds(hours * 3600); }
    static TimeSpan FromDays(double days) { return FromSeconds(days * 86400); }

    double TotalSeconds() const { return static_cast<double>(ticks) / kPerSecond; }
    double TotalMinutes() const { return TotalSeconds() / 60; }
    double TotalHours() const { return TotalSeconds() / 3600; }
    // The parts of the span: 1 day 2 hours 3 minutes.
    int Days() const { return static_cast<int>(ticks / kPerDay); }
    int Hours() const { return static_cast<int>(ticks / kPerHour % 24); }
    int Minutes() const { return static_cast<int>(ticks / kPerMinute % 60); }
    int Seconds() const { return static_cast<int>(ticks / kPerSecond % 60); }

    auto operator<=>(const TimeSpan&) const = default;
    TimeSpan operator+(TimeSpan other) const { return {ticks + other.ticks}; }
    TimeSpan operator-(TimeSpan other) const { return {ticks - other.ticks}; }
};

// A moment as counts of 100 ns since the first day of year 1, with the kind of clock it was read from.
// Sums and conversions stop at the first and last representable moment.
class DateTime {
public:
    enum class Kind { Unspecified, Utc, Local };

    constexpr DateTime() = default;   // the first moment of year 1
    constexpr explicit DateTime(std::int64_t ticks, Kind kind = Kind::Unspecified)
        : ticks(std::clamp(ticks, std::int64_t{0}, kMaxTicks)), kind(kind) {}
    // Throws std::out_of_range for a date or time that does not exist.
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, Kind kind = Kind::Unspecified);

    static constexpr std::int64_t kMaxTicks = 3'155'378'975'999'999'999;
    static constexpr DateTime Min() { return DateTime(0); }
    static constexpr DateTime Max() { return DateTime(kMaxTicks); }
    static DateTime FromUnixMilliseconds(std::int64_t milliseconds);   // UTC
    std::int64_t ToUnixMilliseconds() const;

    // "2018-06-01", "06/01/2018 13:05:00", "2018-06-01T13:05:00Z" and the like; month before day.
    static std::optional<DateTime> Parse(std::string_view text);
    // y M d H h m s f t and literal text, as in "yyyy-MM-dd HH:mm:ss".
    std::string ToText(std::string_view pattern = "MM/dd/yyyy HH:mm:ss") const;

    std::int64_t Ticks() const { return ticks; }
    Kind GetKind() const { return kind; }
    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const;
    int Minute() const;
    int Second() const;
    int DayOfWeek() const;   // 0 = Sunday
    int DayOfYear() const;
    DateTime Date() const;   // the day's first moment

    DateTime ToLocal() const;   // a local time stays as it is; an unspecified one is taken as UTC
    DateTime ToUtc() const;     // a UTC time stays as it is; an unspecified one is taken as local
    DateTime WithKind(Kind newKind) const { return DateTime(ticks, newKind); }

    DateTime operator+(TimeSpan span) const;
    DateTime operator-(TimeSpan span) const;
    TimeSpan operator-(DateTime other) const { return {ticks - other.ticks}; }
    DateTime AddSeconds(double seconds) const { return *this + TimeSpan::FromSeconds(seconds); }
    DateTime AddHours(double hours) const { return *this + TimeSpan::FromHours(hours); }
    DateTime AddDays(double days) const { return *this + TimeSpan::FromDays(days); }

    // Moments compare by their count alone, whatever their kind.
    bool operator==(const DateTime& other) const { return ticks == other.ticks; }
    auto operator<=>(const DateTime& other) const { return ticks <=> other.ticks; }

private:
    std::int64_t ticks = 0;
    Kind kind = Kind::Unspecified;
};

}   // namespace engine
