#pragma once
#include <filesystem>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/render/texture.h"
#include "engine/scene/resources.h"

namespace engine {

class GlyphMaker;

// Measures are shares of the font's size.
struct Glyph {
    float advance = 0;
    Area quad;   // from the pen on the baseline; with the margin the outline needs
    Area uv;     // in the atlas page; empty for a blank
    int page = 0;
};

// A typeface as distance fields, so that one set of glyphs serves every size, with outlines. The common letters
// are baked into "<path>.font.xml" and its picture; others are made from the font file when first shown.
//   <Font file="Spartan.otf" bold="Fonts/SpartanBlack" others="Others.ttf">
//     <Glyph letter="A" advance="0.7" rect="4 4 78 74" corner="-16 -16"/>
// The rect is the letter's place in the picture, from the top left; the corner its lower left one, in pixels from the
// pen. No letter at all is the font's box. Letters that the file does not have come from the others. art/fonts writes
// these files.
class Font final : public Asset {
public:
    // Null when it is no font file. Pages take the letters in the order they are asked for.
    static std::shared_ptr<Font> Open(const std::filesystem::path& file, int pageWidth = 512, int pageHeight = 512);

    const Glyph& GetGlyph(char32_t code);   // the font's box for what it does not have
    bool Has(char32_t code) const;
    float Kerning(char32_t left, char32_t right) const;
    const std::shared_ptr<Texture>& Page(int index) const { return pages[index]; }
    int PageCount() const { return static_cast<int>(pages.size()); }

    float ascent = 0.8f, descent = 0.2f, lineHeight = 1.15f;
    float middle = 0.33f;         // from the baseline to half the capitals
    float digitCell = 0.62f;      // the width of digits that stand in columns
    float spread = 0.1f;          // how far the distance field reaches beyond a letter's edge
    std::shared_ptr<Font> bold;   // draws bold letters; none: they look like the others
    Font& Face(bool isBold) { return isBold && bold ? *bold : *this; }
    static std::shared_ptr<Font> Default();

    ~Font() override;
    Font();

private:
    friend class FontLoader;
    const Glyph& Add(char32_t code, const struct GlyphField& field);
    void AddPage(std::shared_ptr<Texture> page);
    Area FindPlace(int width, int height);   // in the last page, from the top left; or in a new one

    std::unordered_map<char32_t, Glyph> glyphs;
    mutable std::unordered_map<std::uint64_t, float> kerning;
    std::vector<std::shared_ptr<Texture>> pages;
    GlyphMaker* MakerOf(char32_t code) const;   // null when no file has it
    std::unique_ptr<GlyphMaker> maker;
    mutable std::unique_ptr<GlyphMaker> others;
    mutable std::filesystem::path othersFile;   // until one of them is wanted
    int pageWidth = 512, pageHeight = 512;
    int shelfLeft = 0, shelfTop = pageHeight, shelfHeight = 0;   // where the next letter goes
};

// A named kind of text of the look: "title", "button", "small". Read from "Look/tokens".
struct TextStyle {
    std::shared_ptr<Font> font;
    float size = 28;
};
const TextStyle* FindTextStyle(std::string_view name);

}   // namespace engine
