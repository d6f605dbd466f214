// Bakes the common letters of a font file into a picture and its list: korvanta-bake-fonts content/Fonts/*.otf
#include <stb_image_write.h>

#include <cstdio>

#include "engine/base/files.h"
#include "engine/base/text.h"
#include "engine/base/xml.h"
#include "engine/canvas/font.h"
#include "engine/canvas/glyph_maker.h"

namespace {

using namespace engine;

constexpr int kWidth = 2048, kHeight = 1024;

// Latin with its first extension, and the punctuation and signs that texts and prices use.
std::vector<char32_t> CommonLetters(const Font& font) {
    std::vector<char32_t> letters;
    const auto add = [&](char32_t first, char32_t last) {
        for (char32_t code = first; code <= last; ++code)
            if (font.Has(code)) letters.push_back(code);
    };
    add(0x20, 0x17F);
    add(0x218, 0x21B);
    add(0x2010, 0x203A);
    add(0x20A0, 0x20BF);
    add(0x2116, 0x2122);
    add(0x2212, 0x2212);
    return letters;
}

std::string Line(const Font& font, char32_t code, const Glyph& glyph) {
    std::string line = Format("  <Glyph letter=\"{0}\" advance=\"{1:0.####}\"", code ? EscapeXml(CodePoint(code)) : "", glyph.advance);
    if (glyph.uv.width > 0) {
        const auto& page = *font.Page(0);
        const auto pixels = [](float share, int all) { return RoundToInt(share * static_cast<float>(all)); };
        line +=
            Format(" rect=\"{0} {1} {2} {3}\" corner=\"{4} {5}\"", pixels(glyph.uv.x, page.Width()),
                   pixels(1 - glyph.uv.Top(), page.Height()), pixels(glyph.uv.width, page.Width()), pixels(glyph.uv.height, page.Height()),
                   pixels(glyph.quad.x, GlyphMaker::kPixels), pixels(glyph.quad.y, GlyphMaker::kPixels));
    }
    return line + "/>\n";
}

// A quarter of the bytes, for a quicker start.
bool WriteGrey(const Picture& picture, const std::string& file) {
    std::vector<std::uint8_t> grey;
    for (std::size_t i = 0; i < picture.pixels.size(); i += 4) grey.push_back(picture.pixels[i]);
    return stbi_write_png(file.c_str(), picture.width, picture.height, 1, grey.data(), picture.width) != 0;
}

// What somebody has set in the file by hand stays.
std::string SetByHand(const std::filesystem::path& list) {
    const auto old = ParseXml(ReadFile(list).value_or(""));
    std::string kept;
    for (const char* name : {"bold", "others"})
        if (const auto* value = old ? old->Attribute(name) : nullptr) kept += Format(" {0}=\"{1}\"", name, EscapeXml(*value));
    return kept;
}

bool Bake(const std::filesystem::path& file) {
    const auto measured = Font::Open(file), font = Font::Open(file, kWidth, kHeight);
    if (!font) return false;
    auto letters = CommonLetters(*font);
    letters.push_back(0);
    // Letters of one height fill a shelf best.
    std::stable_sort(letters.begin(), letters.end(),
                     [&](char32_t a, char32_t b) { return measured->GetGlyph(a).quad.height > measured->GetGlyph(b).quad.height; });
    for (const char32_t code : letters) font->GetGlyph(code);
    if (font->PageCount() != 1) return false;

    std::sort(letters.begin(), letters.end());
    const auto path = file.parent_path() / file.stem();
    std::string list = Format("<Font file=\"{0}\"{1}>\n", file.filename().string(), SetByHand(path.string() + ".font.xml"));
    for (const char32_t code : letters) list += Line(*font, code, font->GetGlyph(code));
    list += "  <Glyph letter=\"⬜\" advance=\"1\"/>\n";   // room for a picture that is laid over the text
    return WriteGrey(font->Page(0)->Pixels(), path.string() + ".png") && WriteFile(path.string() + ".font.xml", list + "</Font>\n");
}

}   // namespace

int main(int count, char** arguments) {
    for (int i = 1; i < count; ++i) {
        if (Bake(arguments[i])) continue;
        std::fprintf(stderr, "%s: no font, or its letters do not fit one picture\n", arguments[i]);
        return 1;
    }
}
