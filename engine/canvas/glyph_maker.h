#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <vector>

namespace engine {

// A letter as the distances of its pixels from its edge: 0 kReach pixels outside, 255 as far inside. Rows go from the
// top; the corner is the lower left one, in pixels from the pen.
struct GlyphField {
    float advance = 0;   // as a share of the font's size
    int left = 0, bottom = 0, width = 0, height = 0;
    std::vector<std::uint8_t> distances;
};

// Draws the letters of a font file. Kerning is read from the file too; both are shares of the font's size.
class GlyphMaker {
public:
    static constexpr int kPixels = 64;   // to the font's size
    static constexpr int kReach = 16;
    static constexpr int kLargest = 512;   // wider or higher letters stay blank

    static std::unique_ptr<GlyphMaker> Open(const std::filesystem::path& file);   // null when it is no font
    ~GlyphMaker();

    bool Has(char32_t code) const;
    GlyphField Make(char32_t code) const;   // the font's box for what it does not have
    float Kerning(char32_t left, char32_t right) const;
    float Ascent() const;
    float Descent() const;
    float CapitalHeight() const;

    static GlyphField Box();   // where there is no font at all

private:
    struct Face;
    explicit GlyphMaker(std::unique_ptr<Face> face);
    std::unique_ptr<Face> face;
};

}   // namespace engine
