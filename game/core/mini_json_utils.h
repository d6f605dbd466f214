#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/bytes.h"
#include "engine/base/json.h"
#include "game/core/engine.h"

namespace korvanta {

// Typed values out of JSON objects and into them. A missing key gives the default, silently; null gives an empty
// text, 0, or the default of the other getters. What is of another kind is converted where that makes sense.
class MiniJSONUtils {
public:
    // What does not convert is logged and gives the default. Of a table's row the log names both.
    static std::string GetString(const Json& ht, std::string_view key, std::string_view defaultValue);
    static std::int32_t GetInt32(const Json& ht, std::string_view key, std::int32_t defaultValue,
                                 std::string_view table = {});   // halves to even
    static std::int64_t GetInt64(const Json& ht, std::string_view key, std::int64_t defaultValue, std::string_view table = {});
    static Bytes GetBytes(const Json& ht, std::string_view key, const Bytes& defaultValue);   // from Base64
    static Json GetJson(const Json& ht, std::string_view key, const Json& defaultValue);

    // What does not convert is thrown to the caller.
    static bool GetBool(const Json& ht, std::string_view key, bool defaultValue);
    static JsonList GetArrayList(const Json& ht, std::string_view key, const JsonList& defaultValue);
    static std::vector<std::int32_t> GetListInt32(const Json& ht, std::string_view key, const std::vector<std::int32_t>& defaultValue);
    static std::vector<std::string> GetListString(const Json& ht, std::string_view key, const std::vector<std::string>& defaultValue);
    static std::map<std::int32_t, std::int32_t> GetDictionaryInt32Int32(const Json& ht, std::string_view key,
                                                                        const std::map<std::int32_t, std::int32_t>& defaultValue);

    // Throw when the key is there already, but for the map. The IfNotDefault forms leave defaults out.
    static void SetString(Json& ht, std::string_view key, std::string_view value) { Add(ht, key, value); }
    static void SetInt32(Json& ht, std::string_view key, std::int32_t value) { Add(ht, key, value); }
    static void SetInt64(Json& ht, std::string_view key, std::int64_t value) { Add(ht, key, value); }
    static void SetBool(Json& ht, std::string_view key, bool value) { Add(ht, key, value); }
    static void SetBoolAsInt(Json& ht, std::string_view key, bool value) { Add(ht, key, value ? 1 : 0); }
    static void SetArrayList(Json& ht, std::string_view key, JsonList value) { Add(ht, key, Json::List(std::move(value))); }
    static void SetListInt32(Json& ht, std::string_view key, const std::vector<std::int32_t>& values);
    static void SetListString(Json& ht, std::string_view key, const std::vector<std::string>& values);
    static void SetDictionaryInt32Int32(Json& ht, std::string_view key, const std::map<std::int32_t, std::int32_t>& values);
    static void SetBytes(Json& ht, std::string_view key, ByteView value) { Add(ht, key, ToBase64(value)); }
    static void SetJson(Json& ht, std::string_view key, Json value) { Add(ht, key, std::move(value)); }

    static void SetStringIfNotDefault(Json& ht, std::string_view key, std::string_view value, std::string_view defaultValue) {
        if (value != defaultValue) SetString(ht, key, value);
    }
    static void SetInt32IfNotDefault(Json& ht, std::string_view key, std::int32_t value, std::int32_t defaultValue) {
        if (value != defaultValue) SetInt32(ht, key, value);
    }
    static void SetInt64IfNotDefault(Json& ht, std::string_view key, std::int64_t value, std::int32_t defaultValue) {
        if (value != defaultValue) SetInt64(ht, key, value);
    }
    static void SetBoolIfNotDefault(Json& ht, std::string_view key, bool value, bool defaultValue) {
        if (value != defaultValue) SetBool(ht, key, value);
    }
    static void SetBoolAsIntIfNotDefault(Json& ht, std::string_view key, bool value, bool defaultValue) {
        if (value != defaultValue) SetBoolAsInt(ht, key, value);
    }

private:
    static void Add(Json& ht, std::string_view key, Json value);
};

}   // namespace korvanta
