#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/bytes.h"
#include "engine/base/date_time.h"
#include "game/core/engine.h"

namespace korvanta {

class StringUtil {
public:
    // Base64. Texts travel as ASCII: each 16-bit unit beyond it becomes "?". Malformed Base64 throws.
    static std::string EncodeTo64(ByteView bytes) { return ToBase64(bytes); }
    static std::string EncodeTo64(std::string_view text);
    static std::string DecodeFrom64(std::string_view text);
    static Bytes DecodeFrom64ToByteArray(std::string_view text);
    static std::string ASCIIGetString(ByteView bytes);
    static Bytes ASCIIGetBytes(std::string_view text);

    static int Compare(std::string_view str1, std::string_view str2, bool ignoreCase = true);

    static std::vector<std::string> SplitStringArray(std::string_view s, char separator);   // without empty pieces
    static std::vector<std::int32_t> SplitIntArray(std::string_view s, char separator);     // 0 for what is no number
    static std::string JoinIntArray(const std::vector<std::int32_t>& values, std::string_view separator);
    static std::string JoinStringArray(const std::vector<std::string>& values, std::string_view separator);
    static std::string Replace(std::string_view s, char charToFind, char charToSubstitute);
    static std::string ReplaceDirectorySeparatorChar(std::string_view dir);

    static std::string FormatNumbers(std::int32_t num, std::string_view decSep);   // 1.234.567
    static int GetZerosCount(double b);                                            // digits before the point, less one
    static std::string DoubleToTextNum(double b);                                  // the first two groups of large numbers
    static std::string DoubleToTextUnit(double b, bool abbreviation);              // Million, Billion, …
    static std::string DoubleToText(double b, bool abbreviation);
    static std::int32_t GetAppVersion();   // what follows the first point; throws when that is no number

    static std::string IntToHMS(std::int64_t seconds);   // the two largest units: "1D 01H", "1H 01M", "59S"
    static std::string GetTimeNow();
    static std::string FromDateToString(const DateTime& date);
    static DateTime FromStringToDate(std::string_view text);   // day/month/year; throws for an impossible one
};

// The number hidden in an identifier: "ball12" is 12. 0 without digits; throws when it is too large.
std::int32_t GetNumbers(std::string_view input);

// A random order, another each time: for unlocks and packs, never for what must repeat.
std::uint64_t ShuffleSeed();
template <class List> void Shuffle(List& list) {
    std::uint64_t state = ShuffleSeed();
    for (std::size_t n = list.size(); n > 1;) {
        state = state * 6364136223846793005u + 1442695040888963407u;
        const std::size_t k = static_cast<std::size_t>(state >> 33) % n;
        std::swap(list[k], list[--n]);
    }
}

// Two identifiers are the same: letter case does not count.
inline bool SameId(std::string_view one, std::string_view other) { return StringUtil::Compare(one, other) == 0; }

}   // namespace korvanta
