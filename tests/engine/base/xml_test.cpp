#include "engine/base/xml.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Xml, KeepsOrderTextsAndLines) {
    const auto root = ParseXml("<?xml version=\"1.0\"?>\n<!-- note -->\n<a x='1' y='&lt;é&#65;'>\n  <b/>\n  text <![CDATA[<raw>]]>\n  <b n=\"2\">inner</b>\n</a>");
    ASSERT_TRUE(root);
    EXPECT_EQ(root->line, 3);
    EXPECT_EQ(*root->Attribute("y"), "<éA");
    EXPECT_EQ(root->text, "text <raw>");
    ASSERT_EQ(root->children.size(), 2u);
    EXPECT_EQ(root->children[1].line, 6);
    EXPECT_EQ(root->children[1].text, "inner");
    EXPECT_EQ(ParseXml("<a t=\"" + EscapeXml("<\"&'>") + "\"/>")->AttributeOr("t", ""), "<\"&'>");
}

TEST(Xml, NamesTheLineOfWhatItRefuses) {
    for (const char* broken : {"", "text", "<a>", "<a></b>", "<a x=1/>", "<a/><b/>"}) EXPECT_FALSE(ParseXml(broken)) << broken;
    XmlProblem problem;
    EXPECT_FALSE(ParseXml("<a>\n<b>\n</a>", &problem));
    EXPECT_EQ(problem.line, 3);
    EXPECT_EQ(ParseXml("<!DOCTYPE a [<!ENTITY e SYSTEM \"file:///etc/passwd\">]><a>&e;</a>").value_or(XmlNode{}).text.find("root:"), std::string::npos);
}
