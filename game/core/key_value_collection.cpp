/*
 * Turns small collections into text and back: names with whole numbers, and lists joined by
 * commas. Reading numbers goes through one strict helper that throws, while a missing parameter is
 * logged and answered with an empty result.
 */
#include "game/core/key_value_collection.h"

#include <stdexcept>

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "game/core/engine.h"

namespace korvanta {

static int ReadInt(std::string_view text) {
    const auto number = ParseInteger(text);
    // The range check comes before the cast, so 3000000000 throws instead of wrapping to another
    // int.
    if (!number || !std::in_range<int>(*number)) throw std::invalid_argument("not a whole number: \"" + std::string(text) + "\"");
    return static_cast<int>(*number);
}

// Zero is accepted. A name added twice is stored twice, and GetValue keeps answering with the
// first.
void KeyValueCollection::Add(std::string key, int value) {
    if (value < 0) throw std::out_of_range("value must be positive");
    values.push_back({std::move(key), value});
}

int KeyValueCollection::GetValue(std::string_view key) const {
    for (const KeyValue& one : values)
        if (one.Key == key) return one.Value;
    return 0;
}

std::string KeyValueCollection::ToString() const {
    std::string text;
    for (const KeyValue& one : values) text += Format("{0}:{1};", one.Key, one.Value);
    return text;
}

KeyValueCollection KeyValueCollection::FromString(std::string_view str) {
    KeyValueCollection collection;
    for (const auto& piece : Split(str, ";")) {
        const auto parts = Split(piece, ":");
        // Pieces without exactly one colon are skipped: "a:1;b;c:2" gives a and c. A bad number
        // still throws, and "a:-1" throws from Add.
        if (parts.size() == 2) collection.Add(std::string(Trim(parts[0])), ReadInt(parts[1]));
    }
    return collection;
}

std::string ParametersUtil::EncodeIntArray(const std::vector<int>& values) {
    std::vector<std::string> texts;
    for (const int value : values) texts.push_back(Format("{0}", value));
    return EncodeStringArray(texts);
}
// Nothing is escaped, so a text that holds a comma comes back as two.
std::string ParametersUtil::EncodeStringArray(const std::vector<std::string>& values) { return Join(values, ","); }
std::vector<std::string> ParametersUtil::DecodeStringArray(std::string_view text) { return Split(text, ","); }

std::string ParametersUtil::GetString(const Parameters& parameters, std::string_view name) {
    const auto found = parameters.find(name);
    if (found != parameters.end()) return found->second;
    Log::Error("Missing parameter {0}", name);
    // Callers cannot tell this from a parameter that is present but empty; the log line is the
    // only difference.
    return {};
}

// Empty optional means the parameter is missing; a piece that is not a whole number throws
// instead.
std::optional<std::vector<int>> ParametersUtil::GetIntArray(const Parameters& parameters, std::string_view name) {
    const auto found = parameters.find(name);
    if (found == parameters.end()) {
        Log::Error("Missing parameter {0}", name);
        return std::nullopt;
    }
    std::vector<int> values;
    for (const auto& piece : DecodeStringArray(found->second)) values.push_back(ReadInt(piece));
    return values;
}

}   // namespace korvanta
