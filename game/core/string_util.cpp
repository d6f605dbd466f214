/*
 * Converts text to and from Base64, ASCII bytes, lists, dates and durations, shortens large
 * numbers, and makes seeds for shuffling. A large number is put together from digits and a unit
 * word, both chosen by GetZerosCount so that they agree on the size. Bad input is treated in two
 * ways: the Base64, date and version readers throw on malformed parts, while SplitIntArray puts in
 * a 0.
 */
#include "game/core/string_util.h"

#include <chrono>
#include <cmath>
#include <stdexcept>

#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "engine/device/platform.h"

namespace korvanta {

namespace {

// The first ten entries stand for n = 1 to 10 in DoubleToTextUnit; after "Dec" each step is ten
// more, so "Vigint" is 20 and "Cent" is 100. The abbreviations below hold one letter for each
// entry in the same order, and must change along with it.
const char* const kPrefix[] = {"M",        "B",          "Tr",       "Quadr",    "Quint",   "Sext",       "Sept",
                               "Oct",      "Non",        "Dec",      "Vigint",   "Trigint", "Quadragint", "Quinquagint",
                               "Sexagint", "Septuagint", "Octogint", "Nonagint", "Cent"};
const char* const kPreprefix[] = {"Un", "Duo", "Tre", "Quattuor", "Quin", "Sex", "Septen", "Octo", "Novem"};
constexpr std::string_view kPrefixAbbreviation = "MBtqQsSondVTqQsSONC";
constexpr std::string_view kPrePrefixAbbreviation = "UDTqQsSON";

std::int32_t ParseInt(std::string_view text) {
    const auto number = ParseInteger(text);
    // The range is checked before the cast, so a number too large for 32 bits throws instead of
    // wrapping.
    if (!number || !std::in_range<std::int32_t>(*number)) throw std::invalid_argument("not a whole number: \"" + std::string(text) + "\"");
    return static_cast<std::int32_t>(*number);
}

}   // namespace

std::string StringUtil::EncodeTo64(std::string_view text) { return ToBase64(AsBytes(ToAscii(text))); }
std::string StringUtil::DecodeFrom64(std::string_view text) { return ASCIIGetString(DecodeFrom64ToByteArray(text)); }

Bytes StringUtil::DecodeFrom64ToByteArray(std::string_view text) {
    auto bytes = FromBase64(text);
    if (!bytes) throw std::invalid_argument("not a Base64 text");
    return std::move(*bytes);
}

std::string StringUtil::ASCIIGetString(ByteView bytes) {
    std::string text;
    for (const std::uint8_t byte : bytes) text += byte > 127 ? '?' : static_cast<char>(byte);
    return text;
}

Bytes StringUtil::ASCIIGetBytes(std::string_view text) {
    const std::string ascii = ToAscii(text);
    return {ascii.begin(), ascii.end()};
}

int StringUtil::Compare(std::string_view str1, std::string_view str2, bool ignoreCase) {
    // Nearly all identifiers are ASCII: no copies for those.
    const auto fold = [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; };
    std::size_t i = 0;
    for (; i < str1.size() && i < str2.size(); ++i) {
        // Everything before this byte was equal, so the tails alone decide. Their comparison may
        // give other values than -1 and 1: test only the sign.
        if (((str1[i] | str2[i]) & 0x80) && ignoreCase) return ToLower(str1.substr(i)).compare(ToLower(str2.substr(i)));
        const char a = ignoreCase ? fold(str1[i]) : str1[i], b = ignoreCase ? fold(str2[i]) : str2[i];
        // Compared as unsigned, because a signed char would sort bytes above 127 before the ASCII
        // ones.
        if (a != b) return static_cast<unsigned char>(a) < static_cast<unsigned char>(b) ? -1 : 1;
    }
    return str1.size() == str2.size() ? 0 : str1.size() < str2.size() ? -1 : 1;
}

std::vector<std::string> StringUtil::SplitStringArray(std::string_view s, char separator) {
    return Split(s, std::string_view(&separator, 1), false);
}

std::vector<std::int32_t> StringUtil::SplitIntArray(std::string_view s, char separator) {
    std::vector<std::int32_t> values;
    for (const auto& piece : SplitStringArray(s, separator)) {
        const auto number = ParseInteger(piece);
        // "1,x,3" gives 1, 0, 3, but "1,,3" gives only 1, 3, since empty pieces are gone before
        // this loop.
        values.push_back(number && std::in_range<std::int32_t>(*number) ? static_cast<std::int32_t>(*number) : 0);
    }
    return values;
}

std::string StringUtil::JoinIntArray(const std::vector<std::int32_t>& values, std::string_view separator) {
    std::vector<std::string> texts;
    for (const std::int32_t value : values) texts.push_back(ToText(static_cast<std::int64_t>(value)));
    return JoinStringArray(texts, separator);
}

// Leading empty elements leave no separator behind.
std::string StringUtil::JoinStringArray(const std::vector<std::string>& values, std::string_view separator) {
    std::string text;
    for (const auto& value : values) {
        // An empty element after the first text still gets its separator: "", "a", "", "b" joined
        // by "," is "a,,b".
        if (!text.empty()) text += separator;
        text += value;
    }
    return text;
}

std::string StringUtil::Replace(std::string_view s, char charToFind, char charToSubstitute) {
    return engine::Replace(s, std::string_view(&charToFind, 1), std::string_view(&charToSubstitute, 1));
}
std::string StringUtil::ReplaceDirectorySeparatorChar(std::string_view dir) { return std::string(dir); }   // it is "/" here

std::string StringUtil::FormatNumbers(std::int32_t num, std::string_view decSep) {
    if (num < 1'000) return Format("{0}", num);
    // The padding to three digits keeps inner zeros: 1005 becomes "1.005" and not "1.5".
    if (num < 1'000'000) return Format("{0}{1}{2:000}", num / 1'000, decSep, num % 1'000);
    return Format("{0}{1}{2:000}{3}{4:000}", num / 1'000'000, decSep, num / 1'000 % 1'000, decSep, num % 1'000);
}

int StringUtil::GetZerosCount(double b) {
    b = std::fabs(b);
    // Written as a negation so that NaN also ends here, and never reaches the logarithm.
    if (!(b > 1)) return 0;
    // 1,234,567 has a logarithm of about 6.09, so the result is 6. Infinity gets 309, one above
    // what the largest finite double can reach, and the callers use that to tell it apart.
    return std::isinf(b) ? 309 : static_cast<int>(std::floor(std::log10(b) + 1)) - 1;
}

std::string StringUtil::DoubleToTextNum(double b) {
    if (std::fabs(b) <= 1) return Format("{0:0}", b);
    const int zeros = GetZerosCount(b);
    if (zeros > 308) return "MAX";
    const std::string text = Format("{0:#,##0}", b);
    if (zeros < 6) return text;
    // Six zeros or more mean at least three groups, so the second one exists: "1,234,567" becomes
    // "1.234", to be followed by "Million".
    const auto groups = Split(text, ",");
    return groups[0] + "." + groups[1];
}

std::string StringUtil::DoubleToTextUnit(double b, bool abbreviation) {
    const int zeros = GetZerosCount(b);
    if (zeros < 6 || zeros > 308) return "";
    // Three zeros make a group: 6 to 8 give n = 1, Million, and 9 to 11 give n = 2, Billion.
    const int n = zeros / 3 - 1;
    if (n <= 10) return abbreviation ? std::string(1, kPrefixAbbreviation[n - 1]) : std::string(kPrefix[n - 1]) + "illion";
    // For 72 zeros n is 23, so tens is 10 and units is 3: "Tre" + "vigint" + "illion", or "TV" for
    // short. The largest double has 308 zeros and n = 101, which lands on the last entry, "Cent".
    const int tens = n / 10 + 8, units = n % 10;
    const std::string abbreviatedTens(1, kPrefixAbbreviation[tens]);
    if (units == 0) return abbreviation ? abbreviatedTens : std::string(kPrefix[tens]) + "illion";
    if (abbreviation) return kPrePrefixAbbreviation[units - 1] + abbreviatedTens;
    return kPreprefix[units - 1] + ToLower(kPrefix[tens]) + "illion";
}

std::string StringUtil::DoubleToText(double b, bool abbreviation) {
    const std::string unit = DoubleToTextUnit(b, abbreviation);
    return DoubleToTextNum(b) + (unit.empty() ? "" : " " + unit);
}

std::int32_t StringUtil::GetAppVersion() {
    const std::string& version = Platform::Current().appVersion;
    const auto point = version.find('.');
    // "1.27" gives 27. Without a point the whole text is parsed, and "1.2.3" throws, because "2.3"
    // is no whole number.
    return ParseInt(std::string_view(version).substr(point == version.npos ? 0 : point + 1));
}

std::string StringUtil::IntToHMS(std::int64_t seconds) {
    // Hours wrap at 24 because whole days are counted apart: 90,000 seconds are 1 day and 1 hour,
    // "1D 01H".
    const std::int64_t s = seconds % 60, m = seconds / 60 % 60, h = seconds / 3600 % 24;
    const auto pair = [](std::int64_t large, const char* largeUnit, std::int64_t small, const char* smallUnit) {
        return Format("{0}{1} ", large, largeUnit) + (small > 0 ? Format("{0:00}{1}", small, smallUnit) : "");
    };
    if (seconds >= 86'400) return pair(seconds / 86'400, "D", h, "H");
    if (h > 0) return pair(h, "H", m, "M");
    if (m > 0) return pair(m, "M", s, "S");
    return Format("{0}S", s);
}

std::string StringUtil::GetTimeNow() { return FromDateToString(Clock::LocalNow()); }
std::string StringUtil::FromDateToString(const DateTime& date) { return Format("{0}/{1}/{2}", date.Day(), date.Month(), date.Year()); }

DateTime StringUtil::FromStringToDate(std::string_view text) {
    const auto pieces = Split(text, "/");
    // A wrong number of pieces gives the minimum date, not an exception; three pieces that are no
    // numbers do throw.
    if (pieces.size() != 3) return DateTime::Min();
    const std::int32_t day = ParseInt(pieces[0]), month = ParseInt(pieces[1]), year = ParseInt(pieces[2]);
    const DateTime date(year, month, day);
    // Reading the parts back catches a date that the constructor turned into another one.
    if (date.Year() != year || date.Month() != month || date.Day() != day) throw std::out_of_range("there is no date " + std::string(text));
    return date;
}

std::int32_t GetNumbers(std::string_view input) {
    std::string digits;
    // Digits are joined from all over the text, so "a1b2" is 12, and a minus sign is ignored.
    for (const char c : input)
        if (c >= '0' && c <= '9') digits += c;
    return digits.empty() ? 0 : ParseInt(digits);
}

std::uint64_t ShuffleSeed() {
    static std::uint64_t calls = 0;
    const auto now = Clock::IsSimulated() ? Clock::UtcNow().Ticks() : std::chrono::system_clock::now().time_since_epoch().count();
    // The counter keeps two calls within the same clock tick from getting the same seed. Under a
    // simulated clock the time part repeats along with the simulation.
    return static_cast<std::uint64_t>(now) * 0x9E3779B97F4A7C15u + ++calls;
}

}   // namespace korvanta
