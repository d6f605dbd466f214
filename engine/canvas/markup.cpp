/*
 * Reads tags such as "<b>" or "<size=20>" out of a text and keeps track of the style they add up
 * to. ReadTag recognises one tag at the very start of what it is given and says how long it is.
 * MarkupState takes such tags in the order of the text and works out the style that holds after
 * each.
 */
#include "engine/canvas/markup.h"

#include <algorithm>

#include "engine/base/text.h"

namespace engine {

static std::optional<MarkupTag> ReadStart(std::string_view name, std::string_view value) {
    using enum MarkupTag::Kind;
    if (name == "b" && value.empty()) return MarkupTag{Bold};
    if (name == "i" && value.empty()) return MarkupTag{Italic};
    if (name == "sprite" && !value.empty()) return MarkupTag{.kind = Sprite, .name = value};
    if (name == "color")
        if (const auto color = ParseColor(value)) return MarkupTag{.kind = Color, .color = *color};
    if (name == "size")
        if (const auto size = ParseNumber(value); size && *size >= 1 && *size <= 1000)
            return MarkupTag{.kind = Size, .size = static_cast<float>(*size)};
    return std::nullopt;
}

static std::optional<MarkupTag> ReadEnd(std::string_view name) {
    using enum MarkupTag::Kind;
    // A sprite is not among these, as it stands alone and encloses nothing.
    for (const auto& [known, kind] : {std::pair{"b", Bold}, {"i", Italic}, {"color", Color}, {"size", Size}})
        if (name == known) return MarkupTag{.kind = kind, .isEnd = true};
    return std::nullopt;
}

// A sprite's name is a view into this text, so the text must outlive the tag.
std::optional<MarkupTag> ReadTag(std::string_view text) {
    const auto end = text.find('>');
    if (!text.starts_with('<') || end == text.npos) return std::nullopt;
    const std::string_view inner = text.substr(1, end - 1);
    const auto equals = std::min(inner.find('='), inner.size());
    // Without "=" the value is empty, which is what "b" and "i" require.
    std::string_view value = inner.substr(std::min(equals + 1, inner.size()));
    if (value.size() > 1 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
    auto tag = inner.starts_with('/') ? ReadEnd(inner.substr(1)) : ReadStart(inner.substr(0, equals), value);
    if (tag) tag->length = end + 1;
    return tag;
}

void MarkupState::Take(const MarkupTag& tag) {
    if (tag.isEnd) {
        const auto last = std::find_if(open.rbegin(), open.rend(), [&tag](const MarkupTag& other) { return other.kind == tag.kind; });
        // Ends the innermost open tag of this kind, wherever it stands; an end without a start
        // changes nothing.
        if (last != open.rend()) open.erase(std::next(last).base());
    } else {
        open.push_back(tag);
    }
    // The style is built anew from the plain one, so that older tags show again: when 40 ends
    // inside size 20, the size is 20.
    now = plain;
    for (const MarkupTag& one : open) switch (one.kind) {
            case MarkupTag::Kind::Bold: now.bold = true; break;
            case MarkupTag::Kind::Italic: now.italic = true; break;
            case MarkupTag::Kind::Color: now.color = one.color; break;
            case MarkupTag::Kind::Size: now.size = one.size; break;
            case MarkupTag::Kind::Sprite: break;
        }
}

}   // namespace engine
