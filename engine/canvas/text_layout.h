#pragma once
#include <string>
#include <vector>

#include "engine/canvas/font.h"

namespace engine {

enum class TextAlign { UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight };
enum class TextOverflow { Overflow, Wrap, Ellipsis };   // sideways
enum class FontStyle { Normal, Bold, Italic, BoldItalic };

struct TextSettings {
    std::shared_ptr<Font> font;
    float size = 28;
    FontStyle style = FontStyle::Normal;
    TextAlign align = TextAlign::MiddleCenter;
    TextOverflow overflow = TextOverflow::Wrap;
    bool cutsBelow = false;            // lines that do not fit the height are left out
    float lineSpacing = 1;             // times the font's line height
    bool hasMarkup = true;             // <b> <i> <color=#rrggbb> <size=20> <sprite=name>; "<" alone is a letter
    bool fits = false;                 // shrinks from `size` to `fitMinimum` to fit its area
    float fitMinimum = 10;
    bool tabularDigits = false;        // digits in cells of one width, for clocks and counters
    Color color;
};

// Where each character came to stand. Indexes and lengths count 16-bit text units, as the game's texts do.
struct TextLayout {
    struct Character {
        char32_t code = 0;
        int unit = 0;                  // index in the text
        Vec2 pen{0};                   // on the baseline, from the area's lower left
        float width = 0, size = 0;
        Color color;
        bool bold = false, italic = false, isVisible = true;
        int line = 0;
    };
    struct Line {
        int firstCharacter = 0, firstUnit = 0;
        float baseline = 0, width = 0, top = 0, height = 0;
    };
    std::vector<Character> characters;
    std::vector<Line> lines;
    Vec2 size{0};                      // that the text takes
    float usedSize = 0;                // the font size after fitting
    bool isCut = false;
};
TextLayout LayOutText(std::string_view text, const TextSettings& settings, Vec2 area);
Vec2 MeasureText(std::string_view text, const TextSettings& settings, float maximumWidth = 1e9f);

}   // namespace engine
