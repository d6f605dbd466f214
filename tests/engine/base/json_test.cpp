/*
 * Tests the JSON value type from text to value and back, then its limits and its editing.
 * Comparing written text checks order, number form and escapes at once. Parsing gives an empty
 * result on failure and can fill in a Problem with line and reason, while reading a value as the
 * wrong kind gives a fallback instead of failing.
 */
#include "engine/base/json.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace engine;

TEST(Json, TextsReadAndWriteTheSame) {
    // These texts must come back byte for byte. 640000000000000001 lies beyond 2^53 and would
    // change if held as a double, and 8.0 must not shrink to 8, which is another kind.
    const char* same[] = {
        "null",
        "true",
        "0",
        "-7",
        "9223372036854775807",
        "-9223372036854775808",
        "640000000000000001",
        "1.5",
        "0.0",
        "8.0",
        "-2.5e-07",
        "1e+300",
        "0.9992509484291077",
        R"("")",
        R"("a\"b\\c\n\r\t\u0001/é😀")",
        "[]",
        "{}",
        R"([1,[2,{}],"3"])",
        R"({"b":1,"a":{"c":[null,false]},"":2})",
    };
    for (const char* text : same) {
        const auto json = Json::Parse(text);
        ASSERT_TRUE(json) << text;
        EXPECT_EQ(json->ToText(), text);
        EXPECT_EQ(Json::Parse(json->ToText(Json::Style::Indented)), json);
        EXPECT_EQ(Json::Parse(json->ToText(Json::Style::Ascii)), json);
    }
    EXPECT_EQ(Json::Parse(R"( [1.0 , 1e2, "\u00e9\ud83d\ude00\/"] )")->ToText(), R"([1.0,100.0,"é😀/"])");
    EXPECT_EQ(Json("é😀\x7F").ToText(Json::Style::Ascii), R"("\u00e9\ud83d\ude00\u007f")");
    // A byte that is not UTF-8 is replaced by U+FFFD, so the output remains valid text.
    EXPECT_EQ(Json("a\xFFz").ToText(), "\"a\uFFFDz\"");
    // JSON has no notation for NaN or infinity; both are written as null.
    EXPECT_EQ(Json::List({NAN, INFINITY, 0.1}).ToText(), "[null,null,0.1]");
    EXPECT_EQ(Json::Object({{"a", Json::List({1, 2})}, {"b", Json::List()}}).ToText(Json::Style::Indented),
              "{\n  \"a\": [\n    1,\n    2\n  ],\n  \"b\": []\n}");
}

TEST(Json, NumbersKeepTheirKind) {
    // The first number is 2^53 + 1: exact as an integer, rounded down to 2^53 as a double. One
    // past either end of the 64-bit range turns into a Number, and AsInteger then stops at the
    // nearest limit. Fractions are cut toward zero, so -2.9 gives -2.
    const struct {
        const char* text;
        Json::Kind kind;
        std::int64_t integer;
        double number;
    } cases[] = {
        {"9007199254740993", Json::Kind::Integer, 9007199254740993, 9007199254740992.0},
        {"9223372036854775808", Json::Kind::Number, INT64_MAX, 9223372036854775808.0},
        {"-9223372036854775809", Json::Kind::Number, INT64_MIN, -9223372036854775808.0},
        {"-2.9", Json::Kind::Number, -2, -2.9},
        {"3.0", Json::Kind::Number, 3, 3},
        {"1e300", Json::Kind::Number, INT64_MAX, 1e300},
    };
    for (const auto& c : cases) {
        const auto json = Json::Parse(c.text);
        ASSERT_TRUE(json) << c.text;
        EXPECT_EQ(json->GetKind(), c.kind) << c.text;
        EXPECT_EQ(json->AsInteger(), c.integer) << c.text;
        EXPECT_EQ(json->AsNumber(), c.number) << c.text;
    }
    EXPECT_EQ(Json(NAN).AsInteger(5), 5);
    // Text is not converted even when it spells a number; the fallback 5 comes back.
    EXPECT_EQ(Json("7").AsInteger(5), 5);
    EXPECT_EQ(Json(7).AsText(), "");
    EXPECT_TRUE(Json(7).AsBool(true));
}

TEST(Json, ProblemsNameTheirLine) {
    const struct {
        const char* text;
        int line;
    } cases[] = {{"", 1},       {"{\n\"a\": 1,\n}", 3}, {"[1,\n2", 2},      {"1 2", 1},   {"{}\n\nx", 3}, {"[01]", 1},
                 {"\"\n\"", 1}, {"\"\xFF\"", 1},        {"\"\\ud800\"", 1}, {"{a:1}", 1}, {"[1e999]", 1}, {"// no", 1}};
    for (const auto& c : cases) {
        Json::Problem problem;
        EXPECT_FALSE(Json::Parse(c.text, &problem)) << c.text;
        EXPECT_EQ(problem.line, c.line) << c.text << ": " << problem.text;
        EXPECT_FALSE(problem.text.empty());
        EXPECT_EQ(problem.text.find("json.exception"), std::string::npos) << problem.text;
    }
}

TEST(Json, DepthHasAnEnd) {
    const auto nested = [](std::size_t depth) { return std::string(depth, '[') + std::string(depth, ']'); };
    EXPECT_EQ(Json::Parse(nested(512))->ToText(), nested(512));
    Json::Problem problem;
    EXPECT_FALSE(Json::Parse(nested(513), &problem));
    EXPECT_NE(problem.text.find("512"), std::string::npos);
    // Recursion without a limit could exhaust the stack here, so the depth has to be refused on
    // the way down.
    EXPECT_FALSE(Json::Parse(std::string(1'000'000, '[')));
}

TEST(Json, ARepeatedKeyKeepsItsFirstPlaceAndLastValue) {
    EXPECT_EQ(Json::Parse(R"({"a":1,"b":2,"a":3,"c":4,"b":5,"a":6})")->ToText(), R"({"a":6,"b":5,"c":4})");
    std::string many = "{";
    // Keys 0 to 9999 appear twice. Key 7 comes first with 7 and again with 40007, and must keep
    // index 7. Searching the earlier members one by one for each key would make this input very
    // slow.
    for (int i = 0; i < 50000; ++i) many += "\"" + std::to_string(i % 40000) + "\":" + std::to_string(i) + ",";
    many.back() = '}';
    const auto json = Json::Parse(many);
    ASSERT_EQ(json->Size(), 40000u);
    EXPECT_EQ(json->Members()[7].second.AsInteger(), 40007);
}

TEST(Json, MembersAreSetInPlace) {
    Json json;
    json.Set("b", 1);
    json.Set("a", "x");
    json.Set("b", 2);
    EXPECT_EQ(json.ToText(), R"({"b":2,"a":"x"})");
    EXPECT_TRUE(json.Remove("b"));
    EXPECT_FALSE(json.Remove("b"));
    EXPECT_TRUE(json["b"].IsNull());
    // Looking up a missing member yields null, which can be looked into further, so a chain ends
    // at the fallback. Nothing is inserted on the way, as the next line confirms.
    EXPECT_EQ(json["b"]["deeper"][3].AsInteger(9), 9);
    EXPECT_FALSE(json.Find("b"));

    Json list;
    list.Add(json);
    // The argument is the list being changed, so its old value must be taken before the new
    // element goes in.
    list.Add(list);   // itself, as it was
    EXPECT_EQ(list.ToText(), R"([{"a":"x"},[{"a":"x"}]])");
}

TEST(Json, CopiesDoNotSeeLaterChanges) {
    Json original = *Json::Parse(R"({"list":[1]})");
    const Json copy = original;
    original.Set("list", 2);
    EXPECT_EQ(copy.ToText(), R"({"list":[1]})");
    EXPECT_NE(copy, original);
    EXPECT_EQ(Json::List({1, "a"}), Json::List({1, "a"}));
    // The kinds differ, Integer and Number, so equal amounts are not equal values.
    EXPECT_NE(Json(1), Json(1.0));
    const Json moved = std::move(original);
    EXPECT_EQ(original.Size(), 0u);   // NOLINT: a moved-from value stays usable
    EXPECT_EQ(moved["list"].AsInteger(), 2);
}
