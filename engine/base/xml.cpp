#include "engine/base/xml.h"

#include <algorithm>
#include <pugixml.hpp>

#include "engine/base/text.h"

namespace engine {

namespace {

// Turns offsets in a text into line numbers.
class Lines {
public:
    explicit Lines(std::string_view text) {
        for (std::size_t i = 0; i < text.size(); ++i)
            if (text[i] == '\n') ends.push_back(static_cast<std::ptrdiff_t>(i));
    }
    int At(std::ptrdiff_t offset) const { return static_cast<int>(std::lower_bound(ends.begin(), ends.end(), offset) - ends.begin()) + 1; }

private:
    std::vector<std::ptrdiff_t> ends;
};

XmlNode Convert(const pugi::xml_node& source, const Lines& lines) {
    XmlNode node;
    node.name = source.name();
    node.line = lines.At(source.offset_debug());
    for (const auto& attribute : source.attributes()) node.attributes.emplace_back(attribute.name(), attribute.value());
    for (const auto& child : source.children()) {
        if (child.type() == pugi::node_element) node.children.push_back(Convert(child, lines));
        else if (child.type() == pugi::node_pcdata || child.type() == pugi::node_cdata) node.text += child.value();
    }
    node.text = std::string(Trim(node.text));
    return node;
}

}   // namespace

const std::string* XmlNode::Attribute(std::string_view key) const {
    for (const auto& [name, value] : attributes)
        if (name == key) return &value;
    return nullptr;
}

std::string_view XmlNode::AttributeOr(std::string_view key, std::string_view otherwise) const {
    const std::string* value = Attribute(key);
    return value ? *value : otherwise;
}

const XmlNode* XmlNode::Child(std::string_view childName) const {
    for (const XmlNode& child : children)
        if (child.name == childName) return &child;
    return nullptr;
}

std::optional<XmlNode> ParseXml(std::string_view text, XmlProblem* problem) {
    const Lines lines(text);
    const auto fail = [&](int line, std::string what) -> std::optional<XmlNode> {
        if (problem) *problem = {line, std::move(what)};
        return std::nullopt;
    };
    pugi::xml_document document;
    const auto result = document.load_buffer(text.data(), text.size(), pugi::parse_default, pugi::encoding_utf8);
    if (!result) return fail(lines.At(result.offset), std::string("not well-formed: ") + result.description());
    const auto root = document.document_element();
    if (!root) return fail(1, "there is no element");
    if (root.next_sibling()) return fail(lines.At(root.next_sibling().offset_debug()), "only one element may stand outside");
    return Convert(root, lines);
}

std::string EscapeXml(std::string_view text) {
    std::string escaped;
    for (const char c : text) {
        switch (c) {
            case '<': escaped += "&lt;"; break;
            case '>': escaped += "&gt;"; break;
            case '&': escaped += "&amp;"; break;
            case '"': escaped += "&quot;"; break;
            default: escaped += c;
        }
    }
    return escaped;
}

}   // namespace engine
