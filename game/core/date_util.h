#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/date_time.h"
#include "game/core/engine.h"

namespace korvanta {

// Epoch milliseconds, date texts, and the countdown texts beside timers.
class DateUtil {
public:
    static std::int64_t MillisecondsSinceEpoch(const DateTime& date);   // its fields count as UTC
    static std::int64_t MillisecondsSinceEpoch(std::string_view date) { return MillisecondsSinceEpoch(ConvertToDateTime(date)); }
    static DateTime ConvertToDateTime(std::int64_t milliseconds);   // UTC; throws beyond the years 1 to 9999
    static DateTime ConvertToDateTime(std::string_view date);       // "dd/MM/yyyy" or with " HH:mm:ss"; year 1 for other lengths
    static DateTime GetNextDateOfDayOfWeek(const DateTime& from, int dayOfWeek);   // 0 is Sunday; always later than `from`

    static std::string ConvertToString(const DateTime& date) { return date.ToText("dd/MM/yyyy"); }
    static std::string ConvertToString(std::int32_t milliseconds) { return ConvertToString(ConvertToDateTime(std::int64_t{milliseconds})); }
    static std::string ConvertToStringWithSeconds(const DateTime& date) { return date.ToText("dd/MM/yyyy HH:mm:ss"); }
    static std::string ConvertToStringWithSeconds(std::int32_t milliseconds) {
        return ConvertToStringWithSeconds(ConvertToDateTime(std::int64_t{milliseconds}));
    }

    // A whole day shows as "24H", a whole hour as "60M 00S": the larger unit begins a second later.
    static std::string FormatTimeHMSCountdown(std::int32_t totalSeconds);
    static std::string FormatTimeToSmallDHMS(std::int32_t seconds);   // "1d 1h"
    static std::string FormatTimeToHMS(std::int32_t seconds);         // "25:01:01"
    static std::string FormatTimeToMS(std::int32_t seconds);          // "61:01"
    static std::string FormatTimeToDHMS(std::int32_t seconds, std::string_view daysLbl);
};

}   // namespace korvanta
