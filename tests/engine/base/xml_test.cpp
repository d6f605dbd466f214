/*
 * Feeds ParseXml sound and broken documents and checks the resulting tree, or the line that a
 * problem reports. Names are matched by exact case, text is trimmed, and a failed parse gives an
 * empty result.
 */
#include "engine/base/xml.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Xml, ElementsKeepTheirOrderTextAndLines) {
    const auto root = ParseXml(
        "\xEF\xBB\xBF<?xml version=\"1.0\"?>\r\n"
        "<!-- a menu -->\r\n"
        "<Menu name='a &lt; &quot;b&quot; &#233;'>\n"
        "  first <Item id=\"1\"/>\n"
        "  <!-- left out -->\n"
        "  <Item\n    id=\"2\"><![CDATA[ <raw> ]]></Item> last\n"
        "</Menu>\n");
    ASSERT_TRUE(root);
    EXPECT_EQ(root->name, "Menu");
    EXPECT_EQ(root->line, 3);
    EXPECT_EQ(*root->Attribute("name"), "a < \"b\" é");
    EXPECT_EQ(root->AttributeOr("size", "big"), "big");
    // The two spaces are the one after "first" and the one before "last"; the blank stretches
    // around the children add nothing.
    EXPECT_EQ(root->text, "first  last");
    ASSERT_EQ(root->children.size(), 2u);
    EXPECT_EQ(root->children[0].line, 4);
    // An element that runs over several lines counts from its opening bracket.
    EXPECT_EQ(root->children[1].line, 6);
    EXPECT_EQ(root->children[1].text, "<raw>");
    EXPECT_EQ(root->Child("Item"), &root->children[0]);
    EXPECT_FALSE(root->Child("item"));
    EXPECT_FALSE(root->Attribute("Name"));
}

TEST(Xml, ProblemsNameTheirLine) {
    const struct {
        // A std::string with a given length keeps the null character inside the last case, where a
        // plain literal would end early.
        std::string text;
        int line;
    } cases[] = {
        {"", 1},    {"just text", 1}, {"<a>\n<b>\n</a>", 3}, {"<a>\n<b x=1/></a>", 2},         {"<a>\n<b x='1' x='2'/></a>", 2},
        {"<a>", 1}, {"<a/><b/>", 1},  {"<a/>\ntrailing", 1}, {std::string("<a>\0</a>", 8), 1},
    };
    for (const auto& c : cases) {
        XmlProblem problem;
        EXPECT_FALSE(ParseXml(c.text, &problem)) << c.text;
        EXPECT_EQ(problem.line, c.line) << c.text << ": " << problem.text;
        EXPECT_FALSE(problem.text.empty()) << c.text;
    }
    // Nesting this deep must be refused in good order, not end in an exhausted stack.
    std::string deep;
    for (int i = 0; i < 100'000; ++i) deep += "<a>";
    for (int i = 0; i < 100'000; ++i) deep += "</a>";
    EXPECT_FALSE(ParseXml(deep));
}

TEST(Xml, EntitiesOfAFileAreNotExpanded) {
    const auto root = ParseXml("<!DOCTYPE a [<!ENTITY b SYSTEM \"file:///etc/passwd\"><!ENTITY c \"ccc\">]>\n<a>&b;&c;</a>");
    ASSERT_TRUE(root);
    EXPECT_EQ(root->text, "&b;&c;");
}

TEST(Xml, EscapedTextsReadBack) {
    // Both ends are visible characters, since the trimming of element text would take blanks away.
    const std::string text = "a<b>&\"c\"\n\td 'e'";
    EXPECT_EQ(*ParseXml("<a x=\"" + EscapeXml(text) + "\"/>")->Attribute("x"), text);
    EXPECT_EQ(ParseXml("<a>" + EscapeXml(text) + "</a>")->text, text);
}
