#include "engine/base/json.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Json, KeepsNumbersExactAndMembersInOrder) {
    const std::string text = R"({"z":9223372036854775807,"a":-9223372036854775808,"n":0.1,"w":1.0,"s":"é \"\\\n","l":[true,null,[],{}]})";
    const auto json = Json::Parse(text);
    ASSERT_TRUE(json);
    EXPECT_EQ((*json)["z"].AsInteger(), INT64_MAX);
    EXPECT_EQ((*json)["a"].AsInteger(), INT64_MIN);
    EXPECT_EQ((*json)["w"].GetKind(), Json::Kind::Number);
    EXPECT_EQ(json->ToText(), text);
    EXPECT_EQ(Json("é€😀").ToText(Json::Style::Ascii), R"("\u00e9\u20ac\ud83d\ude00")");
    EXPECT_EQ(Json::Parse(R"("\ud83d\ude00")"), Json("😀"));
}

TEST(Json, NamesTheLineOfWhatItRefuses) {
    for (const char* broken : {"", "{", "[1,]", "{\"a\":1,}", "nul", "1 2", "\"\x01\"", "{\"a\" 1}", "\"\xff\""}) EXPECT_FALSE(Json::Parse(broken)) << broken;
    Json::Problem problem;
    EXPECT_FALSE(Json::Parse("{\n\"a\": 1,\n\"b\": ?\n}", &problem));
    EXPECT_EQ(problem.line, 3);
    EXPECT_FALSE(problem.text.empty());
    EXPECT_TRUE(Json::Parse(std::string(512, '[') + std::string(512, ']')));
    EXPECT_FALSE(Json::Parse(std::string(100'000, '[')));
}

TEST(Json, CopiesChangeAlone) {
    Json first = Json::Object({{"list", Json::List({1, 2})}});
    Json second = first;
    second.Set("list", 5);
    second.Set("more", true);
    EXPECT_EQ(first.ToText(), R"({"list":[1,2]})");
    EXPECT_EQ(second.ToText(), R"({"list":5,"more":true})");
    EXPECT_TRUE(second.Remove("list"));
    EXPECT_EQ(Json::Parse(R"({"a":1,"b":2,"a":3})")->ToText(), R"({"a":3,"b":2})") << "the last of equal keys counts, at the first one's place";
}
