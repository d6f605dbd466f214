#pragma once
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// Texts are UTF-8. Numbers are read and written with a point, whatever the device's language.
namespace engine {

// One value for Format. Booleans show as True and False.
class FormatValue {
public:
    FormatValue(bool value) : kind(Kind::Text), text(value ? "True" : "False") {}
    FormatValue(char value) : kind(Kind::Text), text(1, value) {}
    template <class T>
    requires std::is_integral_v<T> FormatValue(T value) : kind(Kind::Integer), integer(static_cast<std::int64_t>(value)) {}
    FormatValue(float value) : kind(Kind::Float), number(value) {}
    FormatValue(double value) : kind(Kind::Double), number(value) {}
    FormatValue(const char* value) : kind(Kind::Text), text(value ? value : "") {}
    FormatValue(std::string_view value) : kind(Kind::Text), text(value) {}
    FormatValue(const std::string& value) : kind(Kind::Text), text(value) {}

    // With a pattern as in "{0:00}", "{0:0.##}", "{0:N0}", "{0:X4}", "{0:0.00} %".
    std::string ToText(std::string_view pattern) const;

private:
    enum class Kind { Text, Integer, Float, Double };
    Kind kind;
    std::int64_t integer = 0;
    double number = 0;
    std::string text;
};

// Fills "{0}", "{1:00}" and "{0,5}"; "{{" is a brace. Patterns come from translators: a stray brace or a
// missing value stays in the text as it stands.
std::string FormatText(std::string_view pattern, std::span<const FormatValue> values);
template <class... Values> std::string Format(std::string_view pattern, const Values&... values) {
    if constexpr (sizeof...(values) == 0) return FormatText(pattern, {});
    else {
        const FormatValue list[] = {FormatValue(values)...};
        return FormatText(pattern, list);
    }
}

std::string ToText(double value);   // shortest that reads back the same
std::string ToText(float value);
std::string ToText(std::int64_t value);
std::optional<std::int64_t> ParseInteger(std::string_view text);   // white space around it is allowed
std::optional<double> ParseNumber(std::string_view text);

std::u16string ToUtf16(std::string_view text);   // broken sequences become U+FFFD
std::string ToUtf8(std::u16string_view text);
std::string ToAscii(std::string_view text);                             // one '?' for each 16-bit unit beyond 7 bits
char32_t NextCodePoint(std::string_view text, std::size_t& position);   // moves on; U+FFFD for a broken sequence
std::string CodePoint(char32_t code);

// Letter case by the simple rules of Unicode's Latin, Greek and Cyrillic blocks.
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
bool EqualIgnoringCase(std::string_view a, std::string_view b);

std::string_view Trim(std::string_view text);
std::vector<std::string> Split(std::string_view text, std::string_view separators, bool keepEmpty = true);
std::string Join(std::span<const std::string> parts, std::string_view separator);
std::string Replace(std::string_view text, std::string_view from, std::string_view to);

}   // namespace engine
