/*
 * Loads the palette of crest and kit colours from a JSON resource and answers lookups in both
 * directions, from index to colour and back. Initialize fills the list, and the other methods only
 * read it, so an index stays valid until the palette is loaded again.
 */
#include "game/identity/color_palette_manager.h"

#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/scene/resources.h"

namespace korvanta {

static constexpr const char* COLORS_JSON_PATH = "Emblems/Config/colors";

// Hexadecimal digits as in web pages: "F80" is "FF8800". Wholly clear for anything else.
static Color ParseWebColor(std::string digits) {
    if (digits.size() == 3 || digits.size() == 4) {
        std::string doubled;
        for (const char digit : digits) doubled.append(2, digit);
        digits = doubled;
    }
    return ParseColor("#" + digits).value_or(Color{0, 0, 0, 0});
}

void ColorPaletteManager::Initialize() {
    patternColors.clear();
    const auto palette = Json::Parse(Resources::ReadText(COLORS_JSON_PATH, ".json"));
    if (!palette || !palette->IsObject()) return Log::Error("{0} does not exists or can't be decoded as a json", COLORS_JSON_PATH);
    // The keys have to run from color0 without gaps, because the number of members sets the range:
    // three members are read as color0, color1 and color2, whatever their order in the text.
    for (std::size_t i = 0; i < palette->Size(); ++i) patternColors.push_back(ParseWebColor((*palette)[Format("color{0}", i)].AsText()));
}

int ColorPaletteManager::GetIndexFromColor(const Color& color) const {
    for (std::size_t i = 0; i < patternColors.size(); ++i) {
        const Color& one = patternColors[i];
        const Vec4 difference(one.r - color.r, one.g - color.g, one.b - color.b, one.a - color.a);
        // The squared distance allows a gap of about 0.00001 for rounding, while a single step of
        // 1/255 squares to about 0.000015 and counts as another colour. Alpha is compared too, and
        // the first of two equal entries wins.
        if (glm::dot(difference, difference) < 9.999999e-11f) return static_cast<int>(i);
    }
    return 0;
}

Color ColorPaletteManager::GetColorRandom() const { return patternColors.empty() ? Color{0, 0, 0, 1} : Random::Pick(patternColors); }

}   // namespace korvanta
