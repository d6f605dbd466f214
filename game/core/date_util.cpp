/*
 * Converts between epoch milliseconds, DateTime and fixed-position date texts, and turns second
 * counts into timer texts. The conversions go through ticks counted from kEpoch, and text is
 * checked by building the date and reading its fields back. The formatters share no state and
 * differ in where they switch units, whether they pad with zeros and what they show for zero or
 * less.
 */
#include "game/core/date_util.h"

#include <cmath>
#include <stdexcept>

#include "engine/base/text.h"

namespace korvanta {

static const DateTime kEpoch(1970, 1, 1);

// Whole milliseconds only: the division drops the rest. Dates before 1970 give negative numbers.
std::int64_t DateUtil::MillisecondsSinceEpoch(const DateTime& date) { return (date - kEpoch).ticks / TimeSpan::kPerMillisecond; }

DateTime DateUtil::ConvertToDateTime(std::int64_t milliseconds) {
    // The range is worked out in milliseconds first, so the multiplication below can neither
    // overflow nor leave the ticks a DateTime can hold.
    const std::int64_t first = -kEpoch.Ticks() / TimeSpan::kPerMillisecond,
                       last = (DateTime::kMaxTicks - kEpoch.Ticks()) / TimeSpan::kPerMillisecond;
    if (milliseconds < first || milliseconds > last) throw std::out_of_range("no date has so many milliseconds");
    return DateTime(kEpoch.Ticks() + milliseconds * TimeSpan::kPerMillisecond, DateTime::Kind::Utc);
}

DateTime DateUtil::ConvertToDateTime(std::string_view date) {
    if (date.size() != 10 && date.size() != 19) return DateTime::Min();
    // Reads digits at a fixed place and throws if they are no integer. The characters between the
    // fields are not looked at.
    const auto number = [date](std::size_t at, std::size_t digits) {
        const auto value = ParseInteger(date.substr(at, digits));
        if (!value) throw std::invalid_argument("not a date: \"" + std::string(date) + "\"");
        return static_cast<int>(*value);
    };
    const bool hasTime = date.size() == 19;
    const int day = number(0, 2), month = number(3, 2), year = number(6, 4);
    const int hour = hasTime ? number(11, 2) : 0, minute = hasTime ? number(14, 2) : 0, second = hasTime ? number(17, 2) : 0;
    const DateTime made(year, month, day, hour, minute, second);
    // No valid date has 31 as its day and 2 as its month, so for 31/02 at least one field would
    // come back different.
    if (made.Day() != day || made.Month() != month || made.Year() != year || made.Hour() != hour || made.Minute() != minute ||
        made.Second() != second)
        throw std::out_of_range("there is no date " + std::string(date));
    return made;
}

DateTime DateUtil::GetNextDateOfDayOfWeek(const DateTime& from, int dayOfWeek) {
    // Adding 7 keeps the remainder from going negative: from Wednesday (3) to Monday (1) is (1 - 3
    // + 7) % 7 = 5 days. The same weekday gives 0, which becomes a full week.
    const int days = (dayOfWeek - from.DayOfWeek() + 7) % 7;
    return from.AddDays(days == 0 ? 7 : days);
}

std::string DateUtil::FormatTimeHMSCountdown(std::int32_t totalSeconds) {
    const auto t = static_cast<float>(totalSeconds);
    // 86,401 seconds show as "1d", since the hours are left out while they are 0; 90,000 show as
    // "1d 01H".
    if (totalSeconds >= 86'401) {
        const int days = static_cast<int>(t / 86'400), hours = static_cast<int>(std::fmod(t, 86'400.0f) / 3'600);
        return hours < 1 ? Format("{0:0}d", days) : Format("{0:0}d {1:00}H", days, hours);
    }
    if (totalSeconds >= 3'601) {
        const int hours = static_cast<int>(t / 3'600), minutes = static_cast<int>(std::fmod(t, 3'600.0f) / 60);
        return minutes < 1 ? Format("{0:0}H", hours) : Format("{0:0}H {1:00}M", hours, minutes);
    }
    return Format("{0:0}M {1:00}S", static_cast<int>(t / 60), static_cast<int>(std::fmod(t, 60.0f)));
}

std::string DateUtil::FormatTimeToSmallDHMS(std::int32_t seconds) {
    if (seconds < 1) return "0s";
    // Each unit is what remains within the next larger one: 90,000 seconds are 25 hours, so h is 1
    // and the text is "1d 1h".
    const int h = seconds / 3'600 % 24, m = seconds / 60 % 60, s = seconds % 60;
    if (seconds >= 86'400) return Format("{0}d {1}h", seconds / 86'400, h);
    if (h >= 1) return Format("{0}h {1}m", h, m);
    return m >= 1 ? Format("{0}m {1}s", m, s) : Format("{0}s", s);
}

std::string DateUtil::FormatTimeToHMS(std::int32_t seconds) {
    // Negative time shows as zero. The hours are not wrapped at 24, as there is no field for days.
    seconds = std::max(seconds, 0);
    return Format("{0:00}:{1:00}:{2:00}", seconds / 3'600, seconds / 60 % 60, seconds % 60);
}

std::string DateUtil::FormatTimeToMS(std::int32_t seconds) {
    seconds = std::max(seconds, 0);
    return Format("{0:00}:{1:00}", seconds / 60, seconds % 60);
}

std::string DateUtil::FormatTimeToDHMS(std::int32_t seconds, std::string_view daysLbl) {
    // The text grows with the time: 9 gives "9", 75 gives "01:15", and 90,061 with the label
    // "days" gives "1 days 01:01:01".
    if (seconds < 1) return "0";
    const int h = seconds / 3'600 % 24, m = seconds / 60 % 60, s = seconds % 60;
    if (seconds >= 86'400) return Format("{0} {1} {2:00}:{3:00}:{4:00}", seconds / 86'400, daysLbl, h, m, s);
    if (h >= 1) return Format("{0:00}:{1:00}:{2:00}", h, m, s);
    return m >= 1 ? Format("{0:00}:{1:00}", m, s) : Format("{0}", s);
}

}   // namespace korvanta
