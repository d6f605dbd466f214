/*
 * Checks the brace format and the key and value format, both for what they accept and for how they
 * fail. A listener turns the parser's callbacks into one line of text, so a table of inputs can be
 * compared with the exact order of groups, assignments and errors. A second test sends parsed data
 * through a file and back, and the last reads key and value strings and lists of integers.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/base/files.h"
#include "engine/base/text.h"
#include "game/core/generic_parser.h"
#include "game/core/key_value_collection.h"

using namespace korvanta;

namespace {

// What a parse tells, as one line.
class Listener final : public ParserBase {
public:
    std::string told;

protected:
    void OnOpenGroup(const std::string& group) override { told += group + "{ "; }
    void OnCloseGroup(const std::string& group) override { told += "}" + group + " "; }
    void OnAssign(const std::string& name, bool value) override { told += name + (value ? "=true " : "=false "); }
    void OnAssign(const std::string& name, const std::string& value) override { told += name + "='" + value + "' "; }
    void OnAssign(const std::string& name, float value) override { told += name + "=" + engine::ToText(value) + " "; }
    // The error ends the line without a trailing space, unlike the other entries.
    void OnError(const std::string& error) override { told += "! " + error; }
};

}   // namespace

TEST(BraceParser, TellsWhatStandsInATextAndWhatIsWrong) {
    // What was read before an error has already been told, so a missing semicolon still reports
    // its assignment. An assignment without a name reuses the last one, a group may stay open at
    // the end, an empty group is an error, and a line break can be part of a name.
    const struct {
        const char *text, *told;
        bool good;
    } cases[] = {
        {"", "", true},
        {" \t\n ", "", true},
        {"a = 1;", "a=1 ", true},
        {"Speed = -2.5e1; on = TRUE; off=false;", "speed=-25 on=true off=false ", true},
        {"t = \"\"; title = \"Main Menu\";", "t='' title='Main Menu' ", true},
        {"a-b/c.d = 1;", "a-b/c.d=1 ", true},
        {"Out { in { a = 1; } b = 2; } c = 3;", "out{ in{ a=1 }in b=2 }out c=3 ", true},
        {"g { a = 1; = 2;", "g{ a=1 a=2 ", true},
        {"name\nb = 1;", "name\nb=1 ", true},
        {"g { }", "g{ ! Parser error: Identifier expected!", false},
        {"a = 1; }", "a=1 ! Parser error: Closing a non existent block!", false},
        {"g { a = 1; } }", "g{ a=1 }g ! Parser error: Closing a non existent block!", false},
        {"a = x;", "! Parser error: a number or a string was expected.", false},
        {"a = inf;", "! Parser error: a number or a string was expected.", false},
        {"a = \"x\"", "a='x' ! Parser error: Semicolon expected!", false},
        {"a = \"x;", "! Parser error: a number or a string was expected.", false},
        {"a = 1; \"", "a=1 ! Tokenizer error: invalid token!", false},
        {"a b;", "! Parser error: Open bracket or assignment expected!", false},
    };
    for (const auto& one : cases) {
        // The text only grows, so each case needs a listener of its own.
        Listener listener;
        EXPECT_EQ(listener.Parse(one.text), one.good) << one.text;
        EXPECT_EQ(listener.told, one.told) << one.text;
        EXPECT_EQ(listener.IsReady(), one.good) << one.text;
    }
}

TEST(BraceParser, ReadsBackWhatItWrote) {
    const auto file = std::filesystem::temp_directory_path() / "korvanta-brace-test.txt";
    GenericParser parser;
    ASSERT_TRUE(parser.Parse("menu { speed = 2.5; title = \"Main Menu\"; inner { on = true; } } top = 4; menu { speed = 3; on = true; }"));
    EXPECT_TRUE(ParserBase::Write(file.string(), parser.GetData()));
    // The second menu group replaces the first whole, so title and inner are gone. True is written
    // with a capital, which the parser reads back because it ignores case there.
    EXPECT_EQ(engine::ReadFile(file), "menu\n{\n\tspeed = 3;\n\ton = True;\n}\ntop = 4;\n\n");
    GenericParser again;
    ASSERT_TRUE(again.Parse(*engine::ReadFile(file)));
    EXPECT_EQ(again.GetValueAsFloat("menu", "speed"), 3) << "the last of two groups of one name";
    EXPECT_TRUE(again.GetValueAsBool("menu", "on"));
    EXPECT_EQ(again.GetValueAsString("menu", "title"), "");
    // A top level value is not a group, and a number is not a bool. Both throw, while the missing
    // title above gives empty text.
    EXPECT_ANY_THROW(again.GetValueAsDictionary("top"));
    EXPECT_ANY_THROW(again.GetValueAsBool("menu", "speed"));
    // A file that cannot be created is reported by the return value, not by an exception.
    EXPECT_FALSE(ParserBase::Write("/proc/nowhere/x", parser.GetData()));
    std::filesystem::remove(file);
}

TEST(KeyValueCollection, ReadsItsTextForm) {
    EXPECT_EQ(KeyValueCollection::FromString(" a : 1 ;b:2;").ToString(), "a:1;b:2;");
    // An entry with too many parts is dropped and the rest is kept, but a value that is no number,
    // is empty, negative or too large throws.
    EXPECT_EQ(KeyValueCollection::FromString("a:1:2;b:3").ToString(), "b:3;");
    for (const char* broken : {"a:x;", "a:;", "a:-1;", "a:99999999999;"})
        EXPECT_ANY_THROW(KeyValueCollection::FromString(broken)) << broken;
    EXPECT_EQ(ParametersUtil::GetIntArray({{"list", "1,2,3"}}, "list"), (std::vector<int>{1, 2, 3}));
    // An empty list text is an error and does not give an empty array.
    EXPECT_ANY_THROW(ParametersUtil::GetIntArray({{"list", ""}}, "list"));
}
