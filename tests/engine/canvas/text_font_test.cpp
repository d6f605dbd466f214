/*
 * Checks letters by looking into the pictures they are drawn from, and how fonts and text styles
 * are found by name. Baked fonts are compared with ones opened fresh from their file, damaged ones
 * have to be logged and still give a box, and a style has to lead to the font its data names. Most
 * tests write or copy their own content first, as fonts are loaded from there.
 */
#include "engine/canvas/font.h"
#include "engine/canvas/text_layout.h"
#include "tests/support/engine_test.h"

namespace engine {
namespace {

using FontTest = EngineTest;

// Whether the middle of a glyph's field at this height over the baseline lies inside the letter.
bool IsInside(const Font& font, const Glyph& glyph, float height) {
    // Letters can lie on different pages, so the glyph itself says which one to read.
    const Texture& page = *font.Page(glyph.page);
    // Turns a height over the baseline into a place on the page. With a quad from -0.1 and 0.8
    // high, a height of 0.3 lies halfway up the uv. The quad must have a height, as it is divided
    // by.
    const float x = glyph.uv.Center().x, y = glyph.uv.y + glyph.uv.height * (height - glyph.quad.y) / glyph.quad.height;
    return page.GetPixel(static_cast<int>(x * static_cast<float>(page.Width())), static_cast<int>(y * static_cast<float>(page.Height())))
               .r > 0.5f;
}

TEST_F(FontTest, BakedAndNewLettersAreAlike) {
    UseShippedContent();
    const auto baked = Resources::Load<Font>("Fonts/LeagueSpartan-Black");
    const auto fresh = Font::Open(kShippedContent / "Fonts/LeagueSpartan-Black.otf");
    for (const char32_t code : {U'I', U'g', U'ñ', U'4'}) {
        const Glyph &a = baked->GetGlyph(code), &b = fresh->GetGlyph(code);
        EXPECT_EQ(a.page, 0);
        EXPECT_NEAR(a.advance, b.advance, 1e-3f);
        EXPECT_EQ(a.quad, b.quad);
        // Only inside and outside are compared, since the two pictures need not agree pixel by
        // pixel.
        for (float height = -0.2f; height < 0.8f; height += 0.05f)
            EXPECT_EQ(IsInside(*baked, a, height), IsInside(*fresh, b, height)) << height;
    }
    // Two empty pictures would be alike as well, so this makes sure that there is a letter, and
    // that it ends where it should.
    EXPECT_TRUE(IsInside(*baked, baked->GetGlyph('I'), 0.3f));
    EXPECT_FALSE(IsInside(*baked, baked->GetGlyph('I'), 0.7f));

    const Glyph late = baked->GetGlyph(U'Ạ');
    EXPECT_EQ(late.page, 1);   // the baked picture stays as it is
    // The dot of this letter lies below the baseline.
    EXPECT_TRUE(IsInside(*baked, late, -0.15f));
    EXPECT_TRUE(IsInside(*baked, baked->GetGlyph(U'Ж'), 0.3f));       // from the other alphabets' file
    EXPECT_EQ(baked->GetGlyph(U'球').uv, baked->GetGlyph(U'☃').uv);   // the box
    EXPECT_GT(baked->GetGlyph(U'球').uv.width, 0);
    // A narrow space is known to be blank and must not show the box.
    EXPECT_EQ(baked->GetGlyph(U'\u202F').uv.width, 0);
    EXPECT_LT(baked->Kerning('A', 'V'), -0.05f);
    EXPECT_EQ(baked->Kerning('H', 'H'), 0);
}

TEST_F(FontTest, ADamagedFontIsReportedAndStillShowsBoxes) {
    // Three kinds of damage: a file that is no font, a description whose font is missing, and XML
    // that breaks off.
    Content("Fonts/Broken.otf", "OTTO no font");
    Content("Fonts/Lonely.font.xml", "<Font file=\"Gone.otf\"><Glyph letter=\"A\" advance=\"0.7\"/></Font>");
    Content("Fonts/Torn.font.xml", "<Font");
    const std::pair<const char*, const char*> cases[] = {
        {"Fonts/Broken", "Broken.otf"}, {"Fonts/Lonely", "Gone.otf"}, {"Fonts/Torn", "Torn.font.xml"}};
    for (const auto& [path, reported] : cases) {
        const auto font = Resources::Load<Font>(path);
        ExpectLogged(reported);
        ASSERT_TRUE(font) << path;
        // Just above the baseline the middle of the glyph meets the lower edge of the box.
        EXPECT_TRUE(IsInside(*font, font->GetGlyph('A'), 0.03f));
        EXPECT_GT(MeasureText("Any text", {.font = font}).x, 50);
    }
    log.lines.clear();   // the lonely one has no picture either
}

TEST_F(FontTest, StylesComeFromTheLook) {
    Content("Look/tokens.json", R"({"text": {"loud": {"font": "Spartan", "size": 84}}})");
    // Makes one level only, which is enough because writing the tokens above has made the content
    // folder.
    std::filesystem::create_directory(folder / "content/Fonts");
    std::filesystem::copy(kShippedContent / "Fonts/LeagueSpartan-SemiBold.otf", folder / "content/Fonts/Spartan.otf");
    // Ends the test if the style is missing, as the lines below look into it.
    ASSERT_TRUE(FindTextStyle("loud"));
    EXPECT_EQ(FindTextStyle("loud")->size, 84);
    // The style holds the very font that loading by path gives, not a second one.
    EXPECT_EQ(FindTextStyle("loud")->font, Resources::Load<Font>("Fonts/Spartan"));
    EXPECT_FALSE(FindTextStyle("meek"));
    ExpectLogged("meek");
}

}   // namespace
}   // namespace engine
