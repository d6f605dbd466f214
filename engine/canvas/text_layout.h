#pragma once
#include <string>
#include <vector>

#include "engine/canvas/font.h"

namespace engine {

enum class TextAlign { UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight };
// Sideways. Ellipsis wraps as far as the height allows and ends in "…" where something is left.
enum class TextOverflow { Overflow, Wrap, Ellipsis };
enum class FontStyle { Normal, Bold, Italic, BoldItalic };

struct TextSettings {
    std::shared_ptr<Font> font;
    float size = 28;
    FontStyle style = FontStyle::Normal;
    TextAlign align = TextAlign::MiddleCenter;
    TextOverflow overflow = TextOverflow::Wrap;
    bool cutsBelow = false;   // lines that do not fit the height are left out, but for the first
    float lineSpacing = 1;    // times the font's line height
    // <b> <i> <color=#rrggbb> <size=20> <sprite=name>, of the icons or by path; they end with </b> or the text. What is
    // none of these shows as it stands.
    bool hasMarkup = true;
    // Shrinks from `size` to `fitMinimum` to fit its area: to 80 % at most to keep a line whole, further only when the
    // wrapped text is too high.
    bool fits = false;
    float fitMinimum = 10;
    bool tabularDigits = false;   // digits in cells of one width, for clocks and counters
    Color color;
    bool operator==(const TextSettings&) const = default;
};

// Where each character came to stand. Indexes and lengths count 16-bit text units, as the game's texts do.
struct TextLayout {
    static constexpr float kSpriteHeight = 1.1f;   // times the letters' size, around the middle of the capitals

    struct Character {
        char32_t code = 0;   // 0 for a sprite, which has a place like a letter
        int unit = 0;        // index in the text
        Vec2 pen{0};         // on the baseline, from the area's lower left
        float width = 0, size = 0;
        Color color;
        bool bold = false, italic = false, isVisible = true;   // blanks are not
        int line = 0;
        int sprite = -1;   // in `sprites`
    };
    struct Line {
        int firstCharacter = 0, firstUnit = 0;
        float baseline = 0, width = 0, top = 0, height = 0;   // without the blanks at its end
    };
    std::vector<Character> characters;   // what was cut is not among them
    std::vector<Line> lines;             // one at least
    std::vector<std::shared_ptr<Sprite>> sprites;
    Vec2 size{0};         // that the text takes
    float usedSize = 0;   // the font size after fitting
    bool isCut = false;
};
TextLayout LayOutText(std::string_view text, const TextSettings& settings, Vec2 area);
Vec2 MeasureText(std::string_view text, const TextSettings& settings, float maximumWidth = 1e9f);   // at full size

// For what other people typed, before it becomes part of a text with markup. The result looks the same with and
// without markup.
std::string EscapeMarkup(std::string_view text);

}   // namespace engine
