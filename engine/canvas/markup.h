#pragma once
#include <optional>
#include <string_view>
#include <vector>

#include "engine/base/maths.h"

namespace engine {

struct MarkupTag {
    enum class Kind { Bold, Italic, Color, Size, Sprite };
    Kind kind;
    bool isEnd = false;
    Color color;
    float size = 0;
    std::string_view name;    // of a sprite
    std::size_t length = 0;   // from "<" to ">"
};

// The tag at the start of a text; none when it is anything else, which then shows as it stands.
std::optional<MarkupTag> ReadTag(std::string_view text);

// How letters look at one place in a text with markup.
struct MarkupStyle {
    bool bold = false, italic = false;
    Color color;
    float size = 0;
};

// The tags that are open. They may end in any order.
class MarkupState {
public:
    explicit MarkupState(const MarkupStyle& plain) : plain(plain), now(plain) {}
    void Take(const MarkupTag& tag);
    const MarkupStyle& Now() const { return now; }

private:
    MarkupStyle plain, now;
    std::vector<MarkupTag> open;
};

}   // namespace engine
