/*
 * Reads typed values out of a JSON object by key and writes them back into one. The getters look
 * up the key, and most pass what they find through two shared converters, one to text and one to
 * whole numbers. The whole-number converter throws on what it cannot turn into a number: the
 * single-number getters catch that, log it and fall back to the default, while the flag, the
 * number list and the map let it reach the caller. The writers share one helper that refuses a key
 * already present, except for the map.
 */
#include "game/core/mini_json_utils.h"

#include <cmath>
#include <limits>
#include <stdexcept>

#include "engine/base/log.h"
#include "engine/base/text.h"

namespace korvanta {

namespace {

// Gives text for a value of whatever kind. Null becomes an empty text, flags become "True" or
// "False" with a capital, and lists and objects become their JSON text.
std::string AsString(const Json& value) {
    switch (value.GetKind()) {
        case Json::Kind::Null: return {};
        case Json::Kind::Text: return value.AsText();
        case Json::Kind::Bool: return value.AsBool() ? "True" : "False";
        case Json::Kind::Integer: return ToText(value.AsInteger());
        case Json::Kind::Number: return ToText(value.AsNumber());
        default: return value.ToText();
    }
}

// Turns a value into a whole number of type I, or throws. Null counts as 0 and a flag as 0 or 1;
// numbers and texts first go into 64 bits and are then checked against the range of I.
template <class I> I AsWhole(const Json& value) {
    std::int64_t whole = 0;
    switch (value.GetKind()) {
        case Json::Kind::Null: return 0;
        case Json::Kind::Bool: return value.AsBool();
        case Json::Kind::Integer: whole = value.AsInteger(); break;
        case Json::Kind::Number: {
            // Under the default rounding mode halves go to the even neighbour: 2.5 gives 2 and 3.5
            // gives 4.
            const double number = std::nearbyint(value.AsNumber());
            // The test is written as a negated "less than" so that NaN, for which each comparison
            // is false, is refused too. The limit lies just below 2^63, since casting a double
            // beyond the 64-bit range is undefined.
            if (!(std::fabs(number) < 9.2e18)) throw std::overflow_error("too large for a whole number: " + value.ToText());
            whole = static_cast<std::int64_t>(number);
            break;
        }
        case Json::Kind::Text: {
            const auto parsed = ParseInteger(value.AsText());
            if (!parsed) throw std::invalid_argument("not a whole number: \"" + value.AsText() + "\"");
            whole = *parsed;
            break;
        }
        default: throw std::invalid_argument("a list or object is no number");
    }
    // Stops a narrowing cast from changing the number: 3000000000 fits into 64 bits but not into
    // an int32, so it throws here.
    if (!std::in_range<I>(whole)) throw std::overflow_error("too large for a whole number: " + value.ToText());
    return static_cast<I>(whole);
}

// Looks the key up and converts it to the type of the default. A missing key is silent; a failed
// conversion is caught here, logged and answered with the default, so one bad cell does not stop
// the reading of a table.
template <class I> I WholeOr(I defaultValue, const Json& ht, std::string_view key, std::string_view table) {
    const Json* value = ht.Find(key);
    if (!value) return defaultValue;
    try {
        return AsWhole<I>(*value);
    } catch (const std::exception& failure) {
        // The first member of the object serves as the name of the row. There is one for certain,
        // because the key was found in this same object.
        const std::string row = table.empty() ? "" : Format("{0}, {1}: ", table, AsString(ht.Members().front().second));
        Log::Error("{0}JSON value \"{1}\": {2}", row, key, failure.what());
        return defaultValue;
    }
}

// Converts a list item by item. No value, or one that is no list, gives the default, but an empty
// list gives an empty result. If one item throws, the whole call throws and no partial list comes
// back.
template <class V, class F> std::vector<V> Converted(const Json* value, const std::vector<V>& defaultValue, F convert) {
    if (!value || !value->IsList()) return defaultValue;
    std::vector<V> items;
    for (const Json& item : value->Items()) items.push_back(convert(item));
    return items;
}

}   // namespace

// The default stands in only for a missing key. A null that is present gives an empty text
// instead.
std::string MiniJSONUtils::GetString(const Json& ht, std::string_view key, std::string_view defaultValue) {
    const Json* value = ht.Find(key);
    return value ? AsString(*value) : std::string(defaultValue);
}

// The type of the default picks the range to check, here 32 bits and 64 in the next getter.
std::int32_t MiniJSONUtils::GetInt32(const Json& ht, std::string_view key, std::int32_t defaultValue, std::string_view table) {
    return WholeOr(defaultValue, ht, key, table);
}
std::int64_t MiniJSONUtils::GetInt64(const Json& ht, std::string_view key, std::int64_t defaultValue, std::string_view table) {
    return WholeOr(defaultValue, ht, key, table);
}

// A value that is no text gives the default silently; only a text that fails to decode is logged.
Bytes MiniJSONUtils::GetBytes(const Json& ht, std::string_view key, const Bytes& defaultValue) {
    const Json* value = ht.Find(key);
    if (!value || !value->IsText()) return defaultValue;
    if (auto bytes = FromBase64(value->AsText())) return *bytes;
    Log::Error("JSON value \"{0}\": not Base64", key);
    return defaultValue;
}

Json MiniJSONUtils::GetJson(const Json& ht, std::string_view key, const Json& defaultValue) {
    const Json* value = ht.Find(key);
    return value && value->IsObject() ? *value : defaultValue;
}

// Null and empty text count as not set and give the default. Anything else that is no flag goes
// through the whole-number conversion, so 2 is true, 0.4 rounds to 0 and is false, and a list
// throws.
bool MiniJSONUtils::GetBool(const Json& ht, std::string_view key, bool defaultValue) {
    const Json* value = ht.Find(key);
    if (!value || value->IsNull()) return defaultValue;
    if (value->GetKind() == Json::Kind::Bool) return value->AsBool();
    return AsString(*value).empty() ? defaultValue : AsWhole<std::int32_t>(*value) != 0;
}

JsonList MiniJSONUtils::GetArrayList(const Json& ht, std::string_view key, const JsonList& defaultValue) {
    const Json* value = ht.Find(key);
    return value && value->IsList() ? value->Items() : defaultValue;
}

std::vector<std::int32_t> MiniJSONUtils::GetListInt32(const Json& ht, std::string_view key, const std::vector<std::int32_t>& defaultValue) {
    return Converted(ht.Find(key), defaultValue, AsWhole<std::int32_t>);
}

std::vector<std::string> MiniJSONUtils::GetListString(const Json& ht, std::string_view key, const std::vector<std::string>& defaultValue) {
    return Converted(ht.Find(key), defaultValue, AsString);
}

// JSON names are texts, so each name is converted to a number just as its value is. A null value
// is stored as 0, and one bad name or value makes the whole call throw.
std::map<std::int32_t, std::int32_t> MiniJSONUtils::GetDictionaryInt32Int32(const Json& ht, std::string_view key,
                                                                            const std::map<std::int32_t, std::int32_t>& defaultValue) {
    const Json* value = ht.Find(key);
    if (!value || !value->IsObject()) return defaultValue;
    std::map<std::int32_t, std::int32_t> numbers;
    for (const auto& [name, item] : value->Members())
        if (!numbers.emplace(AsWhole<std::int32_t>(name), AsWhole<std::int32_t>(item)).second)
            throw std::invalid_argument("the key " + name + " stands twice");
    return numbers;
}

// Refuses a key that is there already, so two writers cannot use the same key unnoticed. The
// object is unchanged when this throws.
void MiniJSONUtils::Add(Json& ht, std::string_view key, Json value) {
    if (ht.Find(key)) throw std::invalid_argument("the key \"" + std::string(key) + "\" is there already");
    ht.Set(key, std::move(value));
}

void MiniJSONUtils::SetListInt32(Json& ht, std::string_view key, const std::vector<std::int32_t>& values) {
    Add(ht, key, Json::List({values.begin(), values.end()}));
}
void MiniJSONUtils::SetListString(Json& ht, std::string_view key, const std::vector<std::string>& values) {
    Add(ht, key, Json::List({values.begin(), values.end()}));
}

// Names are written as decimal text, so {5: 7} becomes "5": 7 and the matching getter can read it
// back. The map is set directly, past the check for a key already there.
void MiniJSONUtils::SetDictionaryInt32Int32(Json& ht, std::string_view key, const std::map<std::int32_t, std::int32_t>& values) {
    Json object = Json::Object();
    for (const auto& [name, value] : values) object.Set(ToText(static_cast<std::int64_t>(name)), value);
    ht.Set(key, std::move(object));
}

}   // namespace korvanta
