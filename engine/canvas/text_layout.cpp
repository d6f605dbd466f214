/*
 * Breaks a text into lines and gives each character its place in an area. Typesetter first reads
 * the text and its tags into letters measured at full size. Run then settles one scale for them
 * all, breaks the lines, cuts what is too high where the settings ask for it, and places the rest.
 * Lines are ranges of indexes into the letters, so whoever removes letters must mend the lines
 * too. MeasureText goes the same way with an area of nearly endless height.
 */
#include "engine/canvas/text_layout.h"

#include "engine/base/text.h"
#include "engine/canvas/markup.h"

namespace engine {

namespace {

constexpr float kGentleShrink = 0.8f;   // what a fitted line bears before it is wrapped
constexpr float kReadable = 16;         // units, of letters that keep a word whole
constexpr float kTolerance = 0.05f;     // so that a text fits an area of its own size
constexpr char32_t kEllipsis = 0x2026;

bool IsIn(char32_t code, std::initializer_list<std::pair<char32_t, char32_t>> ranges) {
    return std::any_of(ranges.begin(), ranges.end(), [code](const auto& range) { return code >= range.first && code <= range.second; });
}

bool IsBlank(char32_t code) {
    // The no-break space U+00A0 is not among these, so it is measured like a letter and offers no
    // place to end a line.
    return code == ' ' || code == '\n' || code == '\t' || IsIn(code, {{0x2000, 0x200A}, {0x205F, 0x205F}, {0x3000, 0x3000}});
}

// Marks over a letter, and what only changes how its neighbours look.
bool IsMark(char32_t code) {
    // The first comparison spares plain Latin text the walk through the ranges.
    return code >= 0x300 && IsIn(code, {{0x300, 0x36F},
                                        {0x1AB0, 0x1AFF},
                                        {0x1DC0, 0x1DFF},
                                        {0x20D0, 0x20FF},
                                        {0xFE00, 0xFE0F},
                                        {0xFE20, 0xFE2F},
                                        {0x1F3FB, 0x1F3FF},
                                        {0xE0100, 0xE01EF}});
}
bool IsJoiner(char32_t code) { return code == 0x200D; }
bool IsInvisible(char32_t code) {
    return code < ' ' || (code >= 0x7F && IsIn(code, {{0x7F, 0x9F},
                                                      {0xAD, 0xAD},
                                                      {0x200B, 0x200F},
                                                      {0x2028, 0x202E},
                                                      {0x2060, 0x206F},
                                                      {0xFE00, 0xFE0F},
                                                      {0xFEFF, 0xFEFF},
                                                      {0xE0100, 0xE01EF}}));
}
bool IsDigit(char32_t code) { return code >= '0' && code <= '9'; }

// A character with all that decides where lines end. Lengths are those of the full size.
struct Letter {
    TextLayout::Character character;
    // `step` includes `before`, so the steps of a line add up to its width.
    float before = 0, step = 0;             // from where the last one ended to this one's pen, and to its own end
    bool isBlank = false, goesOn = false;   // goesOn: it cannot be parted from the one before
    bool mayEndLine = false;
};

// One line, as letters from `first` to before `end`.
struct Span {
    std::size_t first = 0, end = 0;
    float width = 0;
};

class Typesetter {
public:
    Typesetter(std::string_view text, const TextSettings& settings, Vec2 area)
        : settings(settings), area(area), wraps(settings.overflow != TextOverflow::Overflow) {
        ReadLetters(text);
    }

    TextLayout Run() {
        scale = settings.fits ? FittingScale() : 1;
        // Fitting leaves the lines of the last scale it tried, which need not be the chosen one,
        // so they are broken once more.
        Break(wraps);
        if (settings.overflow == TextOverflow::Ellipsis || settings.cutsBelow) Cut();
        Place();
        return std::move(layout);
    }

private:
    void ReadLetters(std::string_view text);
    void AddLetter(char32_t code, int unit, const MarkupStyle& style);
    bool AddSprite(std::string_view name, int unit, const MarkupStyle& style);
    void PutOver(const Letter& base, Letter& mark, const Glyph& glyph);

    bool Break(bool wrapping);   // false when a word had to be torn
    std::size_t LineEnd(std::size_t first, float available) const;
    float SizeOf(const Span& line) const;    // of its largest letter
    float Height(std::size_t count) const;   // of the first lines, as far as there are letters
    float FittingScale();
    float WholeWordScale(float lowest);
    void Cut();
    void Place();

    // Held by reference: the settings must live until Run is done.
    const TextSettings& settings;
    const Vec2 area;
    const bool wraps;
    std::vector<Letter> letters;
    std::vector<Span> lines;
    // Break, Height, Cut and Place all read this, so it has to be set before they are called.
    float scale = 1;
    TextLayout layout;
};

void Typesetter::ReadLetters(std::string_view text) {
    // A letter takes at least one byte of the text, so this is enough for all of them.
    letters.reserve(text.size());
    const bool isBold = settings.style == FontStyle::Bold || settings.style == FontStyle::BoldItalic;
    const bool isItalic = settings.style == FontStyle::Italic || settings.style == FontStyle::BoldItalic;
    MarkupState markup({isBold, isItalic, settings.color, settings.size});
    int unit = 0;
    for (std::size_t position = 0; position < text.size();) {
        if (settings.hasMarkup && text[position] == '<') {
            const auto tag = ReadTag(text.substr(position));
            // A sprite's tag counts only when the sprite could be added. Otherwise its "<" and
            // what follows are read as ordinary letters.
            if (tag && (tag->kind != MarkupTag::Kind::Sprite || AddSprite(tag->name, unit, markup.Now()))) {
                markup.Take(*tag);
                // Tags take up indexes though they do not show: after "<b>" the next letter is at
                // 3, as in the text that was passed in.
                unit += static_cast<int>(ToUtf16(text.substr(position, tag->length)).size());
                position += tag->length;
                continue;
            }
        }
        const char32_t code = NextCodePoint(text, position);
        AddLetter(code, unit, markup.Now());
        // Beyond 0xFFFF a character is a pair of 16-bit units, as most emoji are.
        unit += code > 0xFFFF ? 2 : 1;
    }
}

// Measures one character against the one before it and appends it. Cut uses it too, for the
// ellipsis, so it relies on nothing but the letters already there.
void Typesetter::AddLetter(char32_t code, int unit, const MarkupStyle& style) {
    const Letter* const last = letters.empty() ? nullptr : &letters.back();
    Letter letter;
    auto& character = letter.character;
    character = {.code = code, .unit = unit, .size = style.size, .color = style.color, .bold = style.bold, .italic = style.italic};
    letter.isBlank = IsBlank(code);
    // A joiner holds on to the letter before it and to the one after, so an emoji made of several
    // is not torn. After a blank, or at the start, there is nothing to hold on to.
    letter.goesOn = last && !last->isBlank && (IsMark(code) || IsJoiner(code) || IsJoiner(last->character.code));
    // U+200B is the zero width space: it shows nothing, but a line may end there.
    letter.mayEndLine = letter.isBlank || code == 0x200B;
    // These stay in the list with no step of their own: LineEnd has to find the line feeds, and
    // the indexes of the text keep an entry for each character.
    if (code == '\n' || IsInvisible(code)) {
        character.isVisible = false;
        letters.push_back(letter);
        return;
    }
    Font& face = settings.font->Face(style.bold);
    const Glyph& glyph = face.GetGlyph(code == '\t' ? ' ' : code);
    character.isVisible = glyph.uv.width > 0;
    character.width = glyph.advance * style.size;
    // Such a mark keeps a step of 0, so it makes the line no wider. A mark with an advance of its
    // own is set like a letter.
    if (letter.goesOn && glyph.advance == 0) {
        PutOver(*last, letter, glyph);
    } else if (settings.tabularDigits && IsDigit(code)) {
        // With cells of 0.6 and a "1" that is 0.4 wide, size 20 gives a step of 12 and a width of
        // 8, and so 2 free on the left.
        letter.step = face.digitCell * style.size;
        letter.before = (letter.step - character.width) / 2;
    } else {
        // Kerning is for two neighbours of one size and weight. After a digit in a cell it would
        // spoil the even distances.
        const bool isPair = last && !last->isBlank && !letter.isBlank && last->character.size == style.size &&
                            last->character.bold == style.bold && !(settings.tabularDigits && IsDigit(last->character.code));
        if (isPair) letter.before = face.Kerning(last->character.code, code) * style.size;
        letter.step = letter.before + character.width;
    }
    // A hyphen ends a line only between letters: a score or a minus stays whole.
    if (last && IsIn(last->character.code, {{'-', '-'}, {0x2010, 0x2010}, {0x2013, 0x2014}}) && letters.size() > 1 && !letter.isBlank &&
        !IsDigit(code))
        letters.back().mayEndLine = !letters[letters.size() - 2].isBlank && !IsDigit(letters[letters.size() - 2].character.code);
    letters.push_back(letter);
}

// Fonts draw marks for small letters of usual width.
void Typesetter::PutOver(const Letter& base, Letter& mark, const Glyph& glyph) {
    const Font& face = settings.font->Face(mark.character.bold);
    const Glyph& below = settings.font->Face(base.character.bold).GetGlyph(base.character.code);
    // The pen stands at the end of the base: back by its advance, forward by half of it, then less
    // the mark's own centre. With an advance of 0.6 and a centre at -0.1 that is -0.2, or -4 at
    // size 20, which puts the mark's centre at 6 of the base's 12.
    mark.before = (below.advance / 2 - below.advance - glyph.quad.Center().x) * mark.character.size;
    const float top = below.quad.Top() - face.spread;
    // Only marks that begin above the middle of the capitals are raised, and only over tall
    // letters; those below a letter stay. A top of 0.7 raises the mark by 0.27 of its size. Until
    // Place adds the baseline, `pen.y` holds just this lift.
    if (glyph.quad.y + face.spread > face.middle && top > 0.55f) mark.character.pen.y = (top - 0.43f) * mark.character.size;
}

bool Typesetter::AddSprite(std::string_view name, int unit, const MarkupStyle& style) {
    auto sprite = Resources::Load<Sprite>(name.find('/') == name.npos ? "Sprites/Icons/" + std::string(name) : std::string(name));
    // The height is a divisor below. After false, ReadLetters shows the tag as text.
    if (!sprite || sprite->rect.height <= 0) return false;
    Letter letter;
    // The index is the count before the sprite is added, so it has to be taken ahead of the push
    // below. The code stays 0.
    letter.character = {.unit = unit, .size = style.size, .color = style.color, .sprite = static_cast<int>(layout.sprites.size())};
    // A sprite of 64 by 32 at size 20 is 20 * 1.1 * 2 = 44 wide.
    letter.step = letter.character.width = style.size * TextLayout::kSpriteHeight * sprite->rect.width / sprite->rect.height;
    letters.push_back(letter);
    layout.sprites.push_back(std::move(sprite));
    return true;
}

// Returns the index behind the last letter of the line that begins at `first`. It goes on until a
// letter is too wide, then back to the last place where a line may end. With letters and blanks of
// 10 and 35 available, "ab cd" reaches 40 at "c" and ends behind the blank, at 3. While letters
// are left, the result is greater than `first`, or Break would not come to an end.
std::size_t Typesetter::LineEnd(std::size_t first, float available) const {
    float width = 0;
    std::size_t rest = first;
    for (std::size_t i = first; i < letters.size(); ++i) {
        const Letter& letter = letters[i];
        if (letter.character.code == '\n') return i + 1;
        width += letter.step;
        // Blanks may reach beyond the edge, and the first letter is taken however wide it is.
        if (!letter.isBlank && width > available && i > first) {
            if (rest > first) return rest;
            // No place to end: the word is torn before this letter, or further back where letters
            // hang together.
            std::size_t end = i;
            while (end > first && letters[end].goesOn) --end;
            if (end > first) return end;
            while (i < letters.size() && letters[i].goesOn) ++i;   // one letter with its marks is too wide alone
            return i;
        }
        if (letter.mayEndLine) rest = i + 1;
    }
    return letters.size();
}

bool Typesetter::Break(bool wrapping) {
    // Steps stay at full size, so the area grows instead: 200 units at a scale of 0.5 hold about
    // 400. Without wrapping, only line feeds end a line.
    const float available = wrapping ? (area.x + kTolerance) / scale : 1e9f;
    bool isWhole = true;
    lines.clear();
    std::size_t first = 0;
    // Runs once even without letters: Place needs a first line.
    do {
        Span line{first, LineEnd(first, available)};
        float width = 0;
        for (std::size_t i = line.first; i < line.end; ++i) {
            width += letters[i].step;
            // Blanks at the end are left out, or they would push centred and right-aligned lines
            // aside.
            if (!letters[i].isBlank) line.width = width;
        }
        isWhole &= line.end == letters.size() || letters[line.end - 1].mayEndLine;
        lines.push_back(line);
        first = line.end;
    } while (first < letters.size());
    // The loop ends with the last letter, so the empty line behind a final line feed is added
    // here.
    if (!letters.empty() && letters.back().character.code == '\n') lines.push_back({first, first});
    return isWhole;
}

float Typesetter::SizeOf(const Span& line) const {
    float size = 0;
    for (std::size_t i = line.first; i < line.end; ++i) size = std::max(size, letters[i].character.size);
    // A line without letters is as high as the settings' size.
    return size > 0 ? size : settings.size;
}

float Typesetter::Height(std::size_t count) const {
    const float lineHeight = settings.font->lineHeight;
    float height = 0;
    // The first line counts with its letters' size alone. Two lines of size 20 with a line height
    // of 1.2 take 20 + 24 = 44.
    for (std::size_t i = 0; i < count; ++i) height += SizeOf(lines[i]) * (i > 0 ? lineHeight * settings.lineSpacing : 1);
    return height * scale;
}

// Tries the text without wrapping first and accepts a gentle shrink; otherwise it wraps and looks
// for a scale at which the height fits too and no word is torn. In an area of 200, a line of 250
// is kept whole at 0.8, while one of 300 would need 0.67 and is wrapped.
float Typesetter::FittingScale() {
    // A minimum above the size itself must not enlarge the text.
    const float lowest = std::min(1.0f, settings.fitMinimum / settings.size);
    Break(false);
    float widest = 0;
    for (const Span& line : lines) widest = std::max(widest, line.width);
    // The 0.01 keeps an empty text from dividing by zero. `scale` is still 1 here, so Height gives
    // the full height.
    const float whole = std::min({1.0f, (area.x + kTolerance) / std::max(widest, 0.01f), (area.y + kTolerance) / Height(lines.size())});
    if (!wraps || whole >= std::max(lowest, kGentleShrink)) return std::max(whole, lowest);

    const auto fitsAt = [this](float candidate) {
        scale = candidate;
        return Break(true) && Height(lines.size()) <= area.y + kTolerance;
    };
    if (fitsAt(1)) return 1;
    float fitting = WholeWordScale(lowest), tooLarge = 1;
    for (int i = 0; i < 7; ++i) (fitsAt((fitting + tooLarge) / 2) ? fitting : tooLarge) = scale;
    // Where no candidate fitted, this is still the scale from WholeWordScale, and the text may be
    // higher than its area.
    return fitting;
}

// A torn word reads worse than a small one, so a fitted text may fall below its minimum to keep each whole.
float Typesetter::WholeWordScale(float lowest) {
    // With size 60 and a minimum of 30 it tries from 0.5 down to 0.3, letters of 18 units. With
    // size 28 and a minimum of 10, the readable limit of 0.57 lies above the start of 0.36, so
    // nothing is tried and the minimum stands.
    const float least = std::max(lowest * 0.6f, kReadable / settings.size);
    for (scale = lowest; scale >= least; scale *= 0.95f)
        if (Break(true)) return scale;
    return lowest;
}

void Typesetter::Cut() {
    // The first line stays, even if it alone is too high.
    std::size_t count = lines.size();
    while (count > 1 && Height(count) > area.y + kTolerance) --count;
    if (count == lines.size()) return;
    layout.isCut = true;
    Span& last = lines[count - 1];
    if (settings.overflow == TextOverflow::Ellipsis) {
        // The ellipsis gets its room before any letter is counted.
        const float available = (area.x + kTolerance) / scale - settings.font->GetGlyph(kEllipsis).advance * settings.size;
        std::size_t end = last.first;
        // Fills the line anew from its start, past the place where wrapping ended it. No check for
        // the end of the letters is needed: as another line follows, there is a line feed ahead or
        // more than the width can take. With 40 left and letters of 10, "abc def" stops at "d",
        // goes back over the blank and becomes "abc…".
        for (float width = 0; letters[end].character.code != '\n'; ++end)
            if ((width += letters[end].step) > available) break;
        while (end > last.first && (letters[end].goesOn || letters[end - 1].isBlank)) --end;
        // A copy, as the letter is about to be erased. The ellipsis takes over its index, style,
        // colour and size.
        const auto cut = letters[end].character;
        letters.erase(letters.begin() + static_cast<std::ptrdiff_t>(end), letters.end());
        AddLetter(kEllipsis, cut.unit, {cut.bold, cut.italic, cut.color, cut.size});
        last.end = letters.size();
        last.width = 0;
        for (std::size_t i = last.first; i < last.end; ++i) last.width += letters[i].step;
    } else {
        letters.erase(letters.begin() + static_cast<std::ptrdiff_t>(last.end), letters.end());
    }
    // The lines behind would point at letters that are gone.
    lines.resize(count);
}

// Sets the lines downwards from a first baseline at 0, where y grows upwards, and then lifts them
// all to where the alignment wants them. Only here do the full-size lengths get the scale.
void Typesetter::Place() {
    const Font& font = *settings.font;
    // A line is as high around the middle of its capitals; with more spacing only the distance of lines grows.
    const float above = font.middle + font.lineHeight / 2, below = font.lineHeight / 2 - font.middle;
    float baseline = 0;
    layout.usedSize = settings.size * scale;
    layout.characters.reserve(letters.size());
    layout.lines.reserve(lines.size());
    for (const Span& from : lines) {
        const float size = SizeOf(from) * scale;
        if (!layout.lines.empty()) {
            const auto& last = layout.lines.back();
            // For two lines of size 20, a line height of 1.2 and a spacing of 1, this is 24. With
            // mixed sizes, each line brings its own part.
            baseline -= (last.height / font.lineHeight * below + size * above) * settings.lineSpacing;
        }
        // The index of a line's first letter is also that of its first character in the layout,
        // since the lines follow one another without gaps.
        layout.lines.push_back(
            {static_cast<int>(from.first), 0, baseline, from.width * scale, baseline + size * above, size * font.lineHeight});
        layout.size.x = std::max(layout.size.x, from.width * scale);
    }
    const float top = layout.lines.front().top, bottom = layout.lines.back().top - layout.lines.back().height;
    layout.size.y = top - bottom;

    const int align = static_cast<int>(settings.align);
    // Relies on the order of TextAlign, three to a row from the top: LowerRight is 8, so `right`
    // is 1 and `up` is 0; MiddleCenter is 4, and both are 0.5.
    const float right = static_cast<float>(align % 3) / 2, up = static_cast<float>(2 - align / 3) / 2;
    // In an area 100 high, a text of 40 whose bottom is at -30 is lifted by 60 + 30 = 90 to touch
    // the top.
    const float lift = (area.y - layout.size.y) * up - bottom;
    for (std::size_t i = 0; i < lines.size(); ++i) {
        auto& line = layout.lines[i];
        line.baseline += lift;
        line.top += lift;
        // Negative for a line wider than the area: centred, it then sticks out equally on both
        // sides.
        float x = (area.x - line.width) * right;
        for (std::size_t k = lines[i].first; k < lines[i].end; ++k) {
            auto& character = layout.characters.emplace_back(letters[k].character);
            character.pen = {x + letters[k].before * scale, line.baseline + character.pen.y * scale};
            character.width *= scale;
            character.size *= scale;
            character.line = static_cast<int>(i);
            x += letters[k].step * scale;
        }
        // An empty last line begins where the text ends.
        if (lines[i].first < letters.size()) line.firstUnit = letters[lines[i].first].character.unit;
        else if (!letters.empty()) line.firstUnit = letters.back().character.unit + 1;
    }
}

}   // namespace

TextLayout LayOutText(std::string_view text, const TextSettings& settings, Vec2 area) {
    if (settings.font) return Typesetter(text, settings, area).Run();
    // A named copy, because the Typesetter keeps a reference to its settings.
    TextSettings withFont = settings;
    withFont.font = Font::Default();
    return Typesetter(text, withFont, area).Run();
}

Vec2 MeasureText(std::string_view text, const TextSettings& settings, float maximumWidth) {
    TextSettings whole = settings;
    whole.fits = false;
    if (settings.fits) {
        // What shrinks a little to stay on its line needs no room for a second one.
        const Vec2 unbroken = LayOutText(text, whole, Vec2(1e9f)).size;
        // The same limit as in FittingScale. At a maximum of 200, a text of 240 needs only 192
        // after shrinking to 0.8, so it is given 200 and the height of its unbroken lines.
        const float least = std::max(settings.fitMinimum / settings.size, kGentleShrink);
        if (unbroken.x * least <= maximumWidth + kTolerance) return {std::min(unbroken.x, maximumWidth), unbroken.y};
    }
    return LayOutText(text, whole, {maximumWidth, 1e9f}).size;
}

std::string EscapeMarkup(std::string_view text) {
    // A word joiner has no width, and no tag begins with it.
    return Replace(text, "<", "<\u2060");
}

}   // namespace engine
