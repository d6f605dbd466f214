/*
 * Pins down how values of one JSON type are read as another, when the fallback is used, and which
 * setters refuse, replace or leave out a key.
 */
#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "game/core/mini_json_utils.h"

using namespace korvanta;

TEST(MiniJSONUtils, ConvertsWhatMakesSenseAndFallsBackOnTheRest) {
    const Json row = *Json::Parse(
        R"({"half":2.5,"more":3.5,"text":"12","word":"x","big":3000000000,"seven":7,"yes":true,"null":null,"one":1,"no":0,"empty":""})");
    LogCapture log;
    // Halves go to the even neighbour, so 2.5 gives 2 and 3.5 gives 4. Null reads as 0, and only a
    // missing key takes the fallback without an error. 3000000000 is above 2147483647, so it is
    // logged and falls back.
    const std::pair<const char*, int> numbers[] = {{"half", 2}, {"more", 4}, {"text", 12}, {"word", -1},
                                                   {"big", -1}, {"yes", 1},  {"null", 0},  {"missing", -1}};
    for (const auto& [key, expected] : numbers) EXPECT_EQ(MiniJSONUtils::GetInt32(row, key, -1), expected) << key;
    EXPECT_EQ(log.Count(LogLevel::Error), 2) << "a word and what does not fit";
    EXPECT_EQ(MiniJSONUtils::GetInt64(row, "big", -1), 3000000000);
    const std::pair<const char*, const char*> texts[] = {
        {"seven", "7"}, {"half", "2.5"}, {"yes", "True"}, {"null", ""}, {"missing", "none"}};
    for (const auto& [key, expected] : texts) EXPECT_EQ(MiniJSONUtils::GetString(row, key, "none"), expected) << key;
    EXPECT_TRUE(MiniJSONUtils::GetBool(row, "one", false));
    EXPECT_FALSE(MiniJSONUtils::GetBool(row, "no", true));
    // For a bool, null and empty text take the fallback, unlike null read as a number.
    for (const char* key : {"null", "empty", "missing"}) EXPECT_TRUE(MiniJSONUtils::GetBool(row, key, true)) << key;
    EXPECT_ANY_THROW(MiniJSONUtils::GetBool(row, "word", false));
}

TEST(MiniJSONUtils, AddsAKeyOnceAndLeavesDefaultsOut) {
    Json row;
    MiniJSONUtils::SetInt32(row, "a", 1);
    EXPECT_ANY_THROW(MiniJSONUtils::SetInt32(row, "a", 2));
    MiniJSONUtils::SetBoolAsIntIfNotDefault(row, "b", true, false);
    MiniJSONUtils::SetBoolAsIntIfNotDefault(row, "c", false, false);
    MiniJSONUtils::SetDictionaryInt32Int32(row, "d", {{1, 2}});
    MiniJSONUtils::SetDictionaryInt32Int32(row, "d", {{3, 4}});
    MiniJSONUtils::SetListString(row, "e", {"x", "y"});
    // The refused second write left a at 1, c equals its default and is absent, and the second
    // dictionary replaced the first instead of merging with it.
    EXPECT_EQ(row.ToText(), R"({"a":1,"b":1,"d":{"3":4},"e":["x","y"]})");
    EXPECT_EQ(MiniJSONUtils::GetDictionaryInt32Int32(row, "d", {}), (std::map<int, int>{{3, 4}}));
}
