/*
 * Checks how a string becomes lines of placed characters: where lines break, what is cut, how a
 * text shrinks to fit, what markup does and where the lines stand in their area. The tests share
 * one set of settings, change it as they go and pass it to LayOutText or MeasureText, so a change
 * holds for the rest of its test. Widths are mostly given as a text that would just fit, which
 * keeps the cases free of the font's real measures.
 */
#include "engine/canvas/text_layout.h"

#include "tests/support/engine_test.h"

namespace engine {
namespace {

class TextLayoutTest : public EngineTest {
protected:
    TextLayoutTest() {
        UseShippedContent();
        settings.font = Resources::Load<Font>("Fonts/LeagueSpartan-Black");
        settings.align = TextAlign::UpperLeft;
        // Digits of equal width let a room like "123" stand for any three digits.
        settings.tabularDigits = true;
    }

    // The text as it is shown, its lines parted by "|".
    static std::string Shown(const TextLayout& layout) {
        std::string shown;
        // The index next runs on from line to line, since characters are stored in line order.
        // Line ends are characters too and are left out; an empty line shows as two bars in a row.
        for (std::size_t i = 0, next = 0; i < layout.lines.size(); ++i) {
            if (i > 0) shown += "|";
            for (; next < layout.characters.size() && layout.characters[next].line == static_cast<int>(i); ++next)
                if (layout.characters[next].code != '\n') shown += CodePoint(layout.characters[next].code);
        }
        return shown;
    }
    // As wide as this text, and as high as so many lines.
    Vec2 Room(std::string_view text, int lines = 100) const {
        // Measured with the settings of the moment, so it has to be called after they are changed.
        // A hundred lines by default means that height plays no part.
        return {MeasureText(text, settings).x, settings.size * settings.font->lineHeight * static_cast<float>(lines)};
    }

    TextSettings settings;
};

TEST_F(TextLayoutTest, LinesEndAtBlanksAndHyphens) {
    // The room is the text whose width the lines get. Blanks at a line's end may hang over the
    // edge. A hyphen ends a line between letters, but not before a digit, and a no-break space
    // holds its number together. Even in a room of no width a line takes one letter with its
    // marks.
    const struct {
        const char *text, *room, *lines;
    } cases[] = {
        {"Lantern Town United", "Lantern Town United", "Lantern Town United"},
        {"Lantern Town United", "Lantern Town Unite", "Lantern Town |United"},
        {"Lantern  Town   ", "Lantern", "Lantern  |Town   "},
        {"Stoke-on-Trent", "Stoke-on-T", "Stoke-on-|Trent"},
        {"won 3-1 now", "won 3-", "won |3-1 |now"},
        {"now at -12", "now at -", "now at |-12"},
        {"One\n\nTwo\n", "Lantern", "One||Two|"},
        {"all 5\u00A0000 coins", "all 5\u00A000", "all |5\u00A0000 |coins"},
        {"12345678", "123", "123|456|78"},                             // no place to break
        {"1\u0301\u03022\u030134", "12", "1\u0301\u03022\u0301|34"},   // marks stay with their letter
        {"1\u0301\u03022\u0301", "", "1\u0301\u0302|2\u0301"},
        {"", "Lantern", ""},
    };
    for (const auto& c : cases) EXPECT_EQ(Shown(LayOutText(c.text, settings, Room(c.room))), c.lines) << c.text << " in " << c.room;
    // Lines now end only where the text says so, however narrow the room.
    settings.overflow = TextOverflow::Overflow;
    EXPECT_EQ(Shown(LayOutText("Lantern Town\nUnited", settings, Room("L"))), "Lantern Town|United");
}

TEST_F(TextLayoutTest, WhatDoesNotFitIsCut) {
    // Here the height counts as well, in lines. The sign for the cut needs room itself, so letters
    // give way to it, with their marks; a blank before it goes too. "One, Two, Three" in two lines
    // ends in "Two…" although "Two" fits, because a line is missing. With no room at all the sign
    // still stands.
    const struct {
        const char *text, *room;
        int lines;
        const char* shown;
    } cases[] = {
        {"Lantern Town United", "Lantern Town United", 1, "Lantern Town United"},
        {"Lantern Town United", "Lantern Town U…", 1, "Lantern Town U…"},
        {"Lantern Town United", "Lantern Town …", 1, "Lantern Town…"},
        {"Lantern Town United Reserves", "Lantern Town", 2, "Lantern Town |United Res…"},
        {"One\nTwo\nThree", "Lantern", 2, "One|Two…"},
        {"12\u0301\u030234", "12…", 1, "12\u0301\u0302…"},
        {"12\u0301\u030234", "1…", 1, "1…"},
        {"Lantern", "", 1, "…"},
    };
    settings.overflow = TextOverflow::Ellipsis;
    for (const auto& c : cases) {
        const TextLayout layout = LayOutText(c.text, settings, Room(c.room, c.lines));
        EXPECT_EQ(Shown(layout), c.shown) << c.text << " in " << c.room;
        EXPECT_EQ(layout.isCut, Shown(layout).ends_with("…"));
    }
    // Wrapping with cutsBelow drops the lines that find no room, without a sign for it.
    settings.overflow = TextOverflow::Wrap;
    settings.cutsBelow = true;
    EXPECT_EQ(Shown(LayOutText("One\nTwo\nThree", settings, Room("Lantern", 2))), "One|Two");
}

TEST_F(TextLayoutTest, ATextShrinksThenWrapsThenIsCut) {
    settings.fits = true;
    settings.overflow = TextOverflow::Ellipsis;
    // A fifth is the most the text may shrink before it wraps or is cut.
    settings.fitMinimum = settings.size * 0.8f;
    const Vec2 whole = Room("Lantern Town United", 1);
    // Width and height are multiples of the whole text on one line at full size; from and to bound
    // the size used, as a share of the full one.
    const auto shrunk = [&](float width, float height, float from, float to, const char* shown) {
        const TextLayout layout = LayOutText("Lantern Town United", settings, whole * Vec2(width, height));
        EXPECT_EQ(Shown(layout), shown) << width;
        EXPECT_GE(layout.usedSize / settings.size, from) << width;
        EXPECT_LE(layout.usedSize / settings.size, to) << width;
        EXPECT_LE(layout.size.x, whole.x * width + 0.1f);
    };
    shrunk(1, 1, 1, 1, "Lantern Town United");
    // Two lines would fit at full size, but shrinking to 0.9 keeps the text on one, and that comes
    // first.
    shrunk(0.9f, 2, 0.89f, 0.91f, "Lantern Town United");
    // One line would need 0.7, below the minimum of 0.8, so it wraps, and then has no need to
    // shrink.
    shrunk(0.7f, 2, 1, 1, "Lantern Town |United");
    // Two lines at full size need a height of 2. With 1.65 they have to shrink, to about 1.65 / 2
    // = 0.825.
    shrunk(0.7f, 1.65f, 0.8f, 0.95f, "Lantern Town |United");
    // Even at 0.8 two lines need 1.6, so one line is left, at the smallest size and cut.
    shrunk(0.7f, 1, 0.8f, 0.8f, "Lantern Town U…");
    // "Lantern" alone is too wide at 0.8, so here the size goes below the minimum.
    shrunk(0.3f, 4, 0.6f, 0.8f, "Lantern |Town |United");   // before a word is torn
    settings.fitMinimum = 5;
    // With hardly a minimum, two lines at about 0.5 beat one line at 0.4: the larger letters win.
    shrunk(0.4f, 1, 0.5f, 0.6f, "Lantern Town |United");
}

TEST_F(TextLayoutTest, MarkupNestsAndAllElseStays) {
    // For each letter: b bold, i italic, c coloured, s of another size, . plain.
    const auto look = [&](std::string_view text) {
        std::string shown, looks;
        // The room is wide enough that no case wraps. The first look that applies is the one
        // noted, so a bold letter in colour would show as b.
        for (const auto& letter : LayOutText(text, settings, {1e4f, 100}).characters) {
            shown += letter.sprite >= 0 ? "*" : CodePoint(letter.code);
            looks += letter.bold && letter.italic     ? "B"
                     : letter.bold                    ? "b"
                     : letter.italic                  ? "i"
                     : letter.color != settings.color ? "c"
                     : letter.size != settings.size   ? "s"
                                                      : ".";
        }
        return shown + " " + looks;
    };
    // Tags may overlap, and each closes its own kind; one left open lasts to the end. After an
    // inner colour closes, the outer one holds again. A tag with an unknown name or value stays in
    // the text letter by letter, which is why it has a dot for each of its signs.
    const std::pair<const char*, const char*> cases[] = {
        {"a<b>b<i>c</i>d</b>e", "abcde .bBb."},
        {"a<b>b<i>c</b>d</i>e", "abcde .bBi."},
        {"<color=#ff0000>a<color=\"#00ff00\">b</color>c</color>d", "abcd ccc."},
        {"<size=20>a</size>b<i>c", "abc s.i"},
        {"1<2 <x>y</x> <b", "1<2 <x>y</x> <b ..............."},
        {"<color=pale>a <size=big>b <b=1>c", "<color=pale>a <size=big>b <b=1>c ................................"},
        {"a<sprite=coin>b<sprite=nothing>", "a*b<sprite=nothing> ..................."},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(look(text), expected);
    settings.hasMarkup = false;
    EXPECT_EQ(look("<b>a"), "<b>a ....");
}

TEST_F(TextLayoutTest, NamesOfOthersShowAsTyped) {
    for (const char* name : {"<b>Bob</b>", "<sprite=coin>", "I <3 you", "<", "Zoë"}) {
        // The tags around the name are real and must work, while those inside it must not.
        const std::string text = "<b>" + EscapeMarkup(name) + "</b>";
        std::string shown;
        // Escaping may add characters that do not show, and these are skipped. Blanks do not show
        // either but belong to the name, so they are let through.
        for (const auto& letter : LayOutText(text, settings, {1e4f, 100}).characters)
            if (letter.isVisible || letter.code == ' ') shown += CodePoint(letter.code);
        EXPECT_EQ(shown, name);
        settings.hasMarkup = false;
        // What escaping adds takes no width, even in a label that reads no markup.
        EXPECT_FLOAT_EQ(MeasureText(EscapeMarkup(name), settings).x, MeasureText(name, settings).x);
        settings.hasMarkup = true;
    }
}

TEST_F(TextLayoutTest, IndexesCountSixteenBitUnits) {
    const TextLayout layout = LayOutText("é😀<b>x</b>\ny", settings, {1e4f, 100});
    std::vector<int> units;
    for (const auto& letter : layout.characters) units.push_back(letter.unit);
    // Units count the source with its tags: é is 0, the face takes 1 and 2, the opening tag 3 to
    // 5, x is 6, the closing tag 7 to 10, the line end 11 and y 12. The tags themselves are no
    // characters, so y has index 4 among these.
    EXPECT_EQ(units, (std::vector{0, 1, 6, 11, 12}));
    EXPECT_EQ(layout.lines[1].firstUnit, 12);
    EXPECT_EQ(layout.lines[1].firstCharacter, 4);
}

TEST_F(TextLayoutTest, CapitalsStandInTheMiddle) {
    const Vec2 area{400, 200};
    for (const char* text : {"Ay", "Ay\nAy", "Ay\n<size=60>Ay</size>"})
        for (int i = 0; i < 9; ++i) {
            settings.align = static_cast<TextAlign>(i);
            const TextLayout layout = LayOutText(text, settings, area);
            // What is free stands above and below, left and right, as the alignment says.
            const auto& last = layout.lines.back();
            // Heights count upwards from the bottom of the area, so the free room above is what
            // lies over the first line's top.
            const float below = last.top - last.height, above = area.y - layout.lines.front().top;
            const float left = layout.characters.front().pen.x, right = area.x - left - layout.lines.front().width;
            // The row is i / 3 and the column i % 3. At an edge the free room on that side is 0;
            // in the middle both sides are equal, so their difference is 0.
            EXPECT_NEAR(i / 3 == 0 ? above : i / 3 == 1 ? above - below : below, 0, 0.01f) << text << i;
            EXPECT_NEAR(i % 3 == 0 ? left : i % 3 == 1 ? left - right : right, 0, 0.01f) << text << i;
        }
    settings.align = TextAlign::MiddleCenter;
    // The baseline lies a third of the size below the middle of 200, so that capitals, not whole
    // lines, look centred. For a size of 28 that is 100 - 9.24.
    EXPECT_NEAR(LayOutText("Ay", settings, area).lines[0].baseline, 100 - 0.33f * settings.size, 0.01f);
}

TEST_F(TextLayoutTest, ClocksDoNotJump) {
    EXPECT_FLOAT_EQ(MeasureText("11:11", settings).x, MeasureText("00:48", settings).x);
    settings.tabularDigits = false;
    // With its own width a 1 is narrower than the other digits, so a running clock would shift.
    EXPECT_LT(MeasureText("11:11", settings).x, MeasureText("00:48", settings).x);
}

}   // namespace
}   // namespace engine
