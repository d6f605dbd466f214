/*
 * Reads XML text into a tree of XmlNode, and escapes text for writing. pugixml parses into a
 * document that lives only inside ParseXml's lambda; Reader copies it from there, parent before
 * children, into strings of its own. The first failure ends the walk by returning false at each
 * level, and its line and text reach the caller through Reader's problem.
 */
#include "engine/base/xml.h"

#include <algorithm>
#include <pugixml.hpp>

#include "engine/base/text.h"

namespace engine {

namespace {

// The root counts as 1, so an element at depth 256 is read and one at 257 is refused. Read calls
// itself once a level, so this also bounds its use of the stack.
constexpr int kDeepestElement = 256;

// Counts lines while places are asked for from front to back.
class LineCounter {
public:
    explicit LineCounter(std::string_view text) : text(text) {}

    int At(std::ptrdiff_t offset) {
        const auto end = std::min(static_cast<std::size_t>(std::max<std::ptrdiff_t>(offset, 0)), text.size());
        if (end > counted) line += static_cast<int>(std::count(text.begin() + counted, text.begin() + end, '\n')), counted = end;
        return line;
    }

private:
    std::string_view text;
    std::size_t counted = 0;
    int line = 1;
};

struct Reader {
    LineCounter lines;
    XmlProblem problem;

    bool Fail(int line, std::string text) {
        problem = {line, std::move(text)};
        return false;
    }

    bool Read(const pugi::xml_node& from, XmlNode& to, int depth) {
        to.name = from.name();
        to.line = lines.At(from.offset_debug());
        if (depth > kDeepestElement) return Fail(to.line, "elements lie in one another too deep");
        for (const auto& attribute : from.attributes()) {
            if (to.Attribute(attribute.name())) return Fail(to.line, Format("<{0}> has \"{1}\" twice", to.name, attribute.name()));
            to.attributes.emplace_back(attribute.name(), attribute.value());
        }
        for (const auto& child : from.children()) {
            // Pieces of text around child elements are joined with nothing between: "a", a child,
            // then "c" gives "ac".
            if (child.type() != pugi::node_element) to.text += child.value();
            else if (!Read(child, to.children.emplace_back(), depth + 1)) return false;
        }
        to.text = Trim(to.text);
        return true;
    }
};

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
    for (const auto& child : children)
        if (child.name == childName) return &child;
    return nullptr;
}

std::optional<XmlNode> ParseXml(std::string_view text, XmlProblem* problem) {
    Reader reader{LineCounter(text), {}};
    XmlNode root;
    const bool read = [&] {
        pugi::xml_document document;
        // As a fragment, so that text and elements beside the root are seen and refused here.
        const auto result = document.load_buffer(text.data(), text.size(), pugi::parse_default | pugi::parse_fragment, pugi::encoding_utf8);
        if (!result) return reader.Fail(reader.lines.At(result.offset), result.description());
        // Empty input has no first child; the null node that comes back is no element, so it is
        // refused here too.
        const auto first = document.first_child();
        if (first.type() != pugi::node_element) return reader.Fail(1, "expected one element");
        if (!reader.Read(first, root, 1)) return false;
        return !first.next_sibling() || reader.Fail(root.line, Format("expected nothing beside <{0}>", root.name));
    }();
    if (read) return root;
    if (problem) *problem = std::move(reader.problem);
    return std::nullopt;
}

std::string EscapeXml(std::string_view text) {
    std::string result;
    // Goes through the input only, so an inserted ampersand is not escaped again, but one that
    // already began an escape is. Apostrophes stay, so attribute values need double quotes around
    // them.
    for (const char c : text) {
        switch (c) {
            case '&': result += "&amp;"; break;
            case '<': result += "&lt;"; break;
            case '>': result += "&gt;"; break;
            case '"': result += "&quot;"; break;
            // Readers turn these into blanks where they stand in an attribute.
            case '\n': result += "&#10;"; break;
            case '\r': result += "&#13;"; break;
            case '\t': result += "&#9;"; break;
            default: result += c;
        }
    }
    return result;
}

}   // namespace engine
