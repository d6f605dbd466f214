#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace korvanta {

struct KeyValue {
    std::string Key;
    int Value = 0;
    bool operator==(const KeyValue&) const = default;
};

// Names with whole numbers from 0, written as "a:1;b:2;".
class KeyValueCollection {
public:
    void Add(const KeyValue& value) { Add(value.Key, value.Value); }
    void Add(std::string key, int value);       // throws below 0
    int GetValue(std::string_view key) const;   // the first of that name; 0 when there is none
    KeyValueCollection Clone() const { return *this; }
    const std::vector<KeyValue>& Values() const { return values; }

    std::string ToString() const;
    static KeyValueCollection FromString(std::string_view str);   // throws for what is no number

private:
    std::vector<KeyValue> values;
};

// Lists in command parameters, written as texts with commas.
class ParametersUtil {
public:
    using Parameters = std::map<std::string, std::string, std::less<>>;
    static std::string EncodeIntArray(const std::vector<int>& values);
    static std::string EncodeStringArray(const std::vector<std::string>& values);
    static std::vector<std::string> DecodeStringArray(std::string_view text);
    static std::string GetString(const Parameters& parameters, std::string_view name);
    static std::optional<std::vector<int>> GetIntArray(const Parameters& parameters, std::string_view name);
};

}   // namespace korvanta
