#pragma once
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/render/texture.h"
#include "engine/scene/resources.h"

namespace engine {

// Measures are shares of the font's size.
struct Glyph {
    float advance = 0;
    Area quad;                 // from the pen on the baseline; with the margin the outline needs
    Area uv;                   // in the atlas page; empty for a blank
    int page = 0;
};

// A typeface as distance fields, so that one set of glyphs serves every size, with outlines. The common letters
// are baked into "<path>.font.xml" and its picture; others are made from the font file when first shown.
class Font final : public Asset {
public:
    const Glyph& GetGlyph(char32_t code);      // the font's box for what it does not have
    bool Has(char32_t code);
    float Kerning(char32_t left, char32_t right) const;
    const std::shared_ptr<Texture>& Page(int index) const { return pages[static_cast<std::size_t>(index)]; }

    float ascent = 0.8f, descent = 0.2f, lineHeight = 1.15f, middle = 0.33f;   // middle: from the baseline to half the capitals
    float spread = 0.1f;       // how far the distance field reaches beyond a letter's edge
    static std::shared_ptr<Font> Default();

    ~Font() override;
    Font();

private:
    friend class FontLoader;
    std::unordered_map<char32_t, Glyph> glyphs;
    std::unordered_map<std::uint64_t, float> kerning;
    std::vector<std::shared_ptr<Texture>> pages;
    std::unique_ptr<class GlyphMaker> maker;
};

// A named kind of text of the look: "title", "button", "small". Read from "Look/tokens".
struct TextStyle {
    std::shared_ptr<Font> font;
    float size = 28;
};
const TextStyle* FindTextStyle(std::string_view name);

}   // namespace engine
