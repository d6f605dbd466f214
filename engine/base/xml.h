#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

// An element of an XML file, read whole. Comments, processing instructions and entities of its own are left out.
struct XmlNode {
    std::string name;
    std::string text;   // of its own, trimmed
    int line = 0;
    std::vector<std::pair<std::string, std::string>> attributes;
    std::vector<XmlNode> children;

    const std::string* Attribute(std::string_view key) const;   // null when missing
    std::string_view AttributeOr(std::string_view key, std::string_view otherwise) const;
    const XmlNode* Child(std::string_view childName) const;   // the first
};

struct XmlProblem {
    int line = 0;
    std::string text;
};
std::optional<XmlNode> ParseXml(std::string_view text, XmlProblem* problem = nullptr);
std::string EscapeXml(std::string_view text);

}   // namespace engine
