/*
 * Formats and parses numbers, fills text patterns, and converts, compares and cuts UTF-8 text.
 * FormatText copies a pattern and hands each brace item to FillItem, which asks the FormatValue
 * for its text; a numeric pattern leads on through Decimal to FillNumberPattern. Work on Unicode
 * text goes through NextCodePoint for reading and, where UTF-8 is written, CodePoint, so broken
 * input turns into U+FFFD instead of failing. Parsers answer an empty optional for text they
 * cannot read in full.
 */
#include "engine/base/text.h"

#include <locale.h>
#include <wctype.h>

#include <algorithm>
#include <charconv>
#include <cmath>

namespace engine {

namespace {

constexpr char32_t kBroken = 0xFFFD;
constexpr std::string_view kWhite = " \t\r\n\v\f";

template <class N> std::string NumberToText(N value) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
    const N size = std::abs(value);
    // Between these bounds numbers are written out in full, outside them with an exponent, which
    // also keeps the text well within the buffer. to_chars picks the fewest digits that read back
    // as the same value.
    const bool plain = size == 0 || (size >= N(1e-5) && size < N(1e15));
    char buffer[64];
    const auto end = std::to_chars(buffer, std::end(buffer), value, plain ? std::chars_format::fixed : std::chars_format::scientific).ptr;
    return {buffer, end};
}

// The digits of a number, as 0.digits x 10^point, without zeros in front.
struct Decimal {
    bool negative = false;
    std::string digits;
    int point = 0;

    explicit Decimal(std::int64_t value) : negative(value < 0) {
        // Negated as unsigned, because the lowest 64-bit integer has no positive counterpart.
        const auto size = negative ? 0 - static_cast<std::uint64_t>(value) : static_cast<std::uint64_t>(value);
        // Zero has no digits and point 0; the other constructor leaves it the same way, and Digit
        // then reads '0' everywhere.
        if (size) digits = std::to_string(size);
        point = static_cast<int>(digits.size());
    }

    // Digits beyond the type's precision are noise: 0.35f is 0.34999999403953552, yet rounds to 0.4.
    Decimal(double value, int precision) : negative(value < 0) {
        value = std::abs(value);
        if (value == 0) return;
        char buffer[64];
        const auto last = std::end(buffer);
        const bool whole = value == std::floor(value);
        // Whole numbers keep the digits they need, others are cut to the precision: 12.5f is
        // written 1.250000e+01, which gives the digits 1250000 and point 2.
        const auto written = whole ? std::to_chars(buffer, last, value, std::chars_format::scientific)
                                   : std::to_chars(buffer, last, value, std::chars_format::scientific, precision - 1);
        const auto exponent = std::find(buffer, written.ptr, 'e');
        std::copy_if(buffer, exponent, std::back_inserter(digits), [](char c) { return c != '.'; });
        // from_chars takes a minus but no plus, so the plus is skipped.
        std::from_chars(exponent + (exponent[1] == '+' ? 2 : 1), written.ptr, point);
        // From d.ddd to 0.dddd the point moves by one place.
        ++point;
    }

    // Halves go away from zero. What rounds to zero has no sign.
    void Round(int places) {
        // The count of digits that stay. For 0.35f to one place it is 1; the next digit is 5, so 3
        // becomes 4. At 0 the first digit alone decides, and 0.5 becomes 1; below 0 nothing is
        // left.
        const int keep = point + places;
        if (keep < static_cast<int>(digits.size())) {
            const bool up = keep >= 0 && digits[keep] >= '5';
            digits.resize(static_cast<std::size_t>(std::max(keep, 0)));
            if (up) Increment();
        }
        while (!digits.empty() && digits.back() == '0') digits.pop_back();
        // So -0.3 without places is written "0", not "-0".
        if (digits.empty()) point = 0, negative = false;
    }

    // Place 1 is the units, 0 the tenths.
    char Digit(int place) const {
        // For 12.5 with point 2, place 2 is the 1 and place 0 the 5. Places outside the digits
        // read as '0'.
        const int index = point - place;
        return index < 0 || index >= static_cast<int>(digits.size()) ? '0' : digits[index];
    }

private:
    void Increment() {
        for (auto digit = digits.rbegin(); digit != digits.rend(); ++digit) {
            if (*digit != '9') {
                ++*digit;
                return;
            }
            *digit = '0';
        }
        // All digits were nines, or there were none: 999 has become 000 and now gets its 1 in
        // front, with the point one further.
        digits.insert(digits.begin(), '1');
        ++point;
    }
};

std::string FillNumberPattern(Decimal number, std::string_view pattern) {
    int wholePlaces = 0, leastWhole = 0, partPlaces = 0, leastPart = 0;
    bool afterPoint = false, grouped = false;
    // The first pass only measures. From the first '0' before the point on, each whole place must
    // be shown; after the point, each one up to the last '0'. A comma groups only when it follows
    // a whole place. A percent sign multiplies by 100 by moving the point.
    for (const char c : pattern) {
        if (c == '.') afterPoint = true;
        else if (c == ',') grouped |= wholePlaces > 0 && !afterPoint;
        else if (c == '%') number.point += 2;
        else if (c != '0' && c != '#') continue;
        else if (!afterPoint) ++wholePlaces, leastWhole += c == '0' || leastWhole > 0;
        else if (++partPlaces; c == '0') leastPart = partPlaces;
    }
    // Must wait for the whole first pass, since percent signs move the point: 0.126 with "0%" is
    // rounded as 12.6 and gives "13%".
    number.Round(partPlaces);
    // Rounding took off the zeros at the end, so what is left beyond the point is worth showing:
    // 1.5 with "0.0##" shows one place.
    const int shownPart = std::max(leastPart, static_cast<int>(number.digits.size()) - number.point);

    std::string text = number.negative ? "-" : "";
    int place = std::max(wholePlaces, number.point);   // of the next digit
    const auto writeWhole = [&](int downTo) {
        for (; place >= downTo; --place) {
            // Skips places above the number's own digits unless the pattern demands them.
            if (place > number.point && place > leastWhole) continue;
            text += number.Digit(place);
            // A comma follows places 4, 7 and so on: 1234567 with "#,0" gives "1,234,567".
            if (grouped && place > 1 && place % 3 == 1) text += ',';
        }
    };
    afterPoint = false;
    // The second pass writes. Each mark writes its own place, so other characters keep their
    // position among the digits: 1234 with "00-00" gives "12-34".
    for (const char c : pattern) {
        if (c == '0' || c == '#') {
            if (!afterPoint) writeWhole(wholePlaces--);   // the first also takes all digits before it
            else if (-place < shownPart) text += number.Digit(place--);
        } else if (c == '.') {
            if (afterPoint) continue;
            afterPoint = true;
            // Writes whole digits for which the pattern had no mark: 12.5 with ".00" gives
            // "12.50".
            writeWhole(1);
            if (shownPart > 0) text += '.';
        } else if (c != ',') {
            text += c;
        }
    }
    return text;
}

std::string ToHexText(std::int64_t value, int places, bool capitals) {
    char buffer[16];
    // A negative value shows its two's complement, so -1 is sixteen f's, which is just what the
    // buffer holds.
    const auto end = std::to_chars(buffer, std::end(buffer), static_cast<std::uint64_t>(value), 16).ptr;
    std::string text(buffer, end);
    text.insert(0, static_cast<std::size_t>(std::max(0, places - static_cast<int>(text.size()))), '0');
    return capitals ? ToUpper(text) : text;
}

// "{index,width:pattern}" at the start of the text: adds the value and answers the item's length, or 0 when it is none.
std::size_t FillItem(std::string_view text, std::span<const FormatValue> values, std::string& result) {
    const auto close = text.find('}');
    // With 0 nothing has been added, and FormatText copies the brace as ordinary text.
    if (close == text.npos) return 0;
    std::string_view item = text.substr(1, close - 1), pattern;
    // The pattern is split off first, so the comma in "{0:#,0}" is not taken for a width.
    if (const auto colon = item.find(':'); colon != item.npos) pattern = item.substr(colon + 1), item = item.substr(0, colon);
    std::int64_t width = 0;
    if (const auto comma = item.find(','); comma != item.npos) {
        const auto wanted = ParseInteger(item.substr(comma + 1));
        // The limit keeps a pattern from asking for huge padding.
        if (!wanted || std::abs(*wanted) > 999) return 0;
        width = *wanted;
        item = item.substr(0, comma);
    }
    const auto index = ParseInteger(item);
    if (!index || *index < 0 || *index >= static_cast<std::int64_t>(values.size())) return 0;

    const std::string value = values[*index].ToText(pattern);
    std::int64_t length = 0;
    // Width counts code points, not bytes, so an accented letter stored in two bytes fills one
    // column.
    for (std::size_t i = 0; i < value.size(); ++length) NextCodePoint(value, i);
    const auto padding = static_cast<std::size_t>(std::max<std::int64_t>(0, std::abs(width) - length));
    // A positive width pads in front, a negative one behind: 42 in "{0,5}" gets three spaces
    // before it.
    if (width > 0) result.append(padding, ' ');
    result += value;
    if (width < 0) result.append(padding, ' ');
    return close + 1;
}

// Unicode's simple case rules, the same on every device whatever its language.
locale_t CaseRules() {
    // Made once and kept for good. If the system lacks this locale it is null, and Lower and Upper
    // then leave letters beyond ASCII as they are.
    static const locale_t rules = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return rules;
}

char32_t Lower(char32_t c) {
    if (c < 0x80) return c >= 'A' && c <= 'Z' ? c + 32 : c;
    return CaseRules() ? static_cast<char32_t>(towlower_l(static_cast<wint_t>(c), CaseRules())) : c;
}

char32_t Upper(char32_t c) {
    if (c < 0x80) return c >= 'a' && c <= 'z' ? c - 32 : c;
    return CaseRules() ? static_cast<char32_t>(towupper_l(static_cast<wint_t>(c), CaseRules())) : c;
}

template <class F> std::string MapCodePoints(std::string_view text, F map) {
    std::string result;
    result.reserve(text.size());
    // The result may differ in byte length from the input, as a letter's other case can need more
    // or fewer bytes.
    for (std::size_t i = 0; i < text.size();) result += CodePoint(map(NextCodePoint(text, i)));
    return result;
}

}   // namespace

std::string FormatValue::ToText(std::string_view pattern) const {
    if (kind == Kind::Text) return text;
    // Infinity and not-a-number must leave here, since Decimal has no digits for them.
    if (kind != Kind::Integer && !std::isfinite(number)) return engine::ToText(number);
    if (pattern.empty()) {
        if (kind == Kind::Integer) return engine::ToText(integer);
        // Adding zero takes the sign off a negative zero.
        return kind == Kind::Float ? engine::ToText(static_cast<float>(number) + 0.0f) : engine::ToText(number + 0.0);
    }
    // A float is good for about 7 digits and a double for 15; what lies beyond would disturb the
    // rounding.
    const Decimal decimal = kind == Kind::Integer ? Decimal(integer) : Decimal(number, kind == Kind::Float ? 7 : 15);

    // A letter with up to two digits stands for a whole pattern.
    const auto digits = pattern.substr(1);
    // "F2" goes on to the letters, "0.00" is a pattern of its own. Short patterns such as "00"
    // pass this test and reach the default case below.
    if (digits.size() > 2 || digits.find_first_not_of("0123456789") != digits.npos) return FillNumberPattern(decimal, pattern);
    // -1 stands for no digits given: fractions then get 2 places, whole numbers at least 1 digit,
    // and hex no padding.
    const int places = digits.empty() ? -1 : static_cast<int>(*ParseInteger(digits));
    const auto fraction = [places] { return places == 0 ? "" : "." + std::string(places < 0 ? 2 : static_cast<std::size_t>(places), '0'); };
    switch (pattern[0] | 0x20) {   // letters of either case
        case 'd': return FillNumberPattern(decimal, std::string(static_cast<std::size_t>(std::max(1, places)), '0'));
        case 'f': return FillNumberPattern(decimal, "0" + fraction());
        // For example "N1" writes 1234.56 as "1,234.6", and "P0" writes 0.256 as "26 %".
        case 'n': return FillNumberPattern(decimal, "#,0" + fraction());
        case 'p': return FillNumberPattern(decimal, "#,0" + fraction() + " %");
        case 'x':
            // The clamp keeps llround within 64 bits. The case of the pattern's letter chooses the
            // case of the digits.
            return ToHexText(kind == Kind::Integer ? integer : std::llround(std::clamp(number, -9e18, 9e18)), places, pattern[0] == 'X');
        default: return FillNumberPattern(decimal, pattern);
    }
}

std::string FormatText(std::string_view pattern, std::span<const FormatValue> values) {
    std::string result;
    result.reserve(pattern.size() + 8 * values.size());
    for (std::size_t i = 0; i < pattern.size();) {
        const char c = pattern[i];
        // A doubled brace stands for one: "{{0}}" gives "{0}". At the last character the first
        // substr is empty and matches nothing.
        if ((c == '{' || c == '}') && pattern.substr(i + 1, 1) == pattern.substr(i, 1)) {
            result += c;
            i += 2;
        } else if (const auto length = c == '{' ? FillItem(pattern.substr(i), values, result) : 0) {
            // Goes on behind the item in the pattern; the inserted value is not scanned, so braces
            // in it stay.
            i += length;
        } else {
            result += c;
            ++i;
        }
    }
    return result;
}

std::string ToText(double value) { return NumberToText(value); }
std::string ToText(float value) { return NumberToText(value); }
std::string ToText(std::int64_t value) { return std::to_string(value); }

template <class N> static std::optional<N> ParseWhole(std::string_view text) {
    text = Trim(text);
    // from_chars refuses a leading plus, so it is taken off here. "+-5" keeps it and fails.
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    N value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // Fails on overflow, on empty text and on anything left over, as in "12px".
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return value;
}

std::optional<std::int64_t> ParseInteger(std::string_view text) { return ParseWhole<std::int64_t>(text); }

std::optional<double> ParseNumber(std::string_view text) {
    const auto value = ParseWhole<double>(text);
    // from_chars also reads "inf" and "nan", which do not count as numbers here.
    return value && std::isfinite(*value) ? value : std::nullopt;
}

char32_t NextCodePoint(std::string_view text, std::size_t& position) {
    if (position >= text.size()) return kBroken;
    // Before the end of the text each call moves on by at least one byte, which is what lets the
    // loops over text finish.
    const auto lead = static_cast<unsigned char>(text[position++]);
    if (lead < 0x80) return lead;
    // The bounds of the second byte leave out overlong forms, surrogates and what lies beyond Unicode.
    int more = 0;
    unsigned char low = 0x80, high = 0xBF;
    if (lead >= 0xC2 && lead <= 0xDF) {
        more = 1;
    } else if (lead >= 0xE0 && lead <= 0xEF) {
        more = 2;
        if (lead == 0xE0) low = 0xA0;
        if (lead == 0xED) high = 0x9F;
    } else if (lead >= 0xF0 && lead <= 0xF4) {
        more = 3;
        if (lead == 0xF0) low = 0x90;
        if (lead == 0xF4) high = 0x8F;
    } else {
        return kBroken;
    }
    // Keeps the payload of the lead byte: 5, 4 or 3 bits for 1, 2 or 3 bytes to follow. E2 82 AC
    // gives 2, then 0x82, then 0x20AC.
    char32_t code = lead & (0x3F >> more);
    for (; more > 0; --more) {
        const auto next = position < text.size() ? static_cast<unsigned char>(text[position]) : 0;
        // The offending byte is not consumed and starts the next code point: E2 82 41 gives U+FFFD
        // and then "A". The end of the text counts as 0 and fails here too.
        if (next < low || next > high) return kBroken;
        code = code << 6 | (next & 0x3F);
        ++position;
        // The narrower bounds hold for the second byte alone.
        low = 0x80;
        high = 0xBF;
    }
    return code;
}

std::string CodePoint(char32_t code) {
    // Surrogates and values beyond Unicode are replaced, so that the bytes are valid UTF-8 for
    // whatever code comes in.
    if (code > 0x10FFFF || (code >= 0xD800 && code <= 0xDFFF)) code = kBroken;
    const auto tail = [code](int shift) { return static_cast<char>(0x80 | (code >> shift & 0x3F)); };
    if (code < 0x80) return {static_cast<char>(code)};
    if (code < 0x800) return {static_cast<char>(0xC0 | code >> 6), tail(0)};
    if (code < 0x10000) return {static_cast<char>(0xE0 | code >> 12), tail(6), tail(0)};
    return {static_cast<char>(0xF0 | code >> 18), tail(12), tail(6), tail(0)};
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string result;
    result.reserve(text.size());
    for (std::size_t i = 0; i < text.size();) {
        const char32_t code = NextCodePoint(text, i);
        if (code < 0x10000) {
            result += static_cast<char16_t>(code);
        } else {
            // 0xD7C0 is 0xD800 less the 0x10000 that a pair leaves out, shifted by ten. U+1F600
            // gives 0xD83D and 0xDE00.
            result += static_cast<char16_t>(0xD7C0 + (code >> 10));
            result += static_cast<char16_t>(0xDC00 + (code & 0x3FF));
        }
    }
    return result;
}

std::string ToUtf8(std::u16string_view text) {
    std::string result;
    result.reserve(text.size());
    for (std::size_t i = 0; i < text.size(); ++i) {
        char32_t code = text[i];
        const bool first = code >= 0xD800 && code < 0xDC00;
        // Joins the halves only when the second really follows, and then steps over it; the
        // offsets undo those of ToUtf16.
        if (first && i + 1 < text.size() && text[i + 1] >= 0xDC00 && text[i + 1] < 0xE000)
            code = ((code - 0xD7C0) << 10) + (text[++i] - 0xDC00);
        result += CodePoint(code);   // a lone half becomes U+FFFD there
    }
    return result;
}

std::string ToAscii(std::string_view text) {
    std::string result;
    // A character beyond U+FFFF is two units and so gives two question marks.
    for (const char16_t unit : ToUtf16(text)) result += unit < 0x80 ? static_cast<char>(unit) : '?';
    return result;
}

std::string ToLower(std::string_view text) { return MapCodePoints(text, Lower); }
std::string ToUpper(std::string_view text) { return MapCodePoints(text, Upper); }

bool EqualIgnoringCase(std::string_view a, std::string_view b) {
    std::size_t i = 0, j = 0;
    // Goes by code points, so letters that differ in byte length between their cases still match.
    while (i < a.size() && j < b.size())
        if (Upper(NextCodePoint(a, i)) != Upper(NextCodePoint(b, j))) return false;
    return i == a.size() && j == b.size();
}

std::string_view Trim(std::string_view text) {
    // The result is a view into the caller's text and lives no longer than that. Blank text gives
    // an empty view.
    const auto first = text.find_first_not_of(kWhite);
    return first == text.npos ? std::string_view{} : text.substr(first, text.find_last_not_of(kWhite) - first + 1);
}

std::vector<std::string> Split(std::string_view text, std::string_view separators, bool keepEmpty) {
    std::vector<std::string> parts;
    // The "<=" allows for an empty last part: "a," gives "a" and "" when empty parts are kept, and
    // empty text gives one empty part.
    for (std::size_t begin = 0; begin <= text.size();) {
        const auto end = std::min(text.find_first_of(separators, begin), text.size());
        if (keepEmpty || end > begin) parts.emplace_back(text.substr(begin, end - begin));
        begin = end + 1;
    }
    return parts;
}

std::string Join(std::span<const std::string> parts, std::string_view separator) {
    std::string result;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        if (i) result += separator;
        result += parts[i];
    }
    return result;
}

std::string Replace(std::string_view text, std::string_view from, std::string_view to) {
    std::string result;
    for (std::size_t begin = 0;;) {
        // An empty search text would be found everywhere without moving on, so the text is copied
        // unchanged.
        const auto found = from.empty() ? text.npos : text.find(from, begin);
        // After the last match the count is huge, and substr cuts it to what remains.
        result += text.substr(begin, found - begin);
        if (found == text.npos) return result;
        result += to;
        // Continues behind the match in the source, so replacements are not searched: "a" to "aa"
        // ends.
        begin = found + from.size();
    }
}

}   // namespace engine
