/*
 * Checks what picture, sheet and material files turn into, sound or damaged. Each test writes its
 * files into the content folder, loads them by a path without extension, and compares pixels,
 * sprites or settings with values worked out by hand. Where a file is at fault, ExpectLogged then
 * looks for the message that names it.
 */
#include "engine/render/material.h"
#include "tests/support/engine_test.h"

namespace engine {
namespace {

class Pictures : public EngineTest {
protected:
    void Write(const char* path, const Picture& picture) { Content(path, AsText(picture.ToPng())); }
};

TEST_F(Pictures, TexturesCountTheirRowsFromTheBottom) {
    Picture picture(3, 2, Color::FromHex(0x102030));
    picture.Set(2, 0, {1, 0.5f, 0, 0.25f});
    Texture texture(picture);
    EXPECT_EQ(texture.GetPixel(2, 1).ToHex(), 0xFF8000u);
    // The default wrap holds a place outside to the nearest edge, so (9, 9) reads (2, 1). Repeat
    // counts on instead: -1 becomes 2 of 3 columns, and 3 becomes 1 of 2 rows.
    EXPECT_EQ(texture.GetPixel(9, 9), texture.GetPixel(2, 1));
    texture.wrap = Texture::Wrap::Repeat;
    EXPECT_EQ(texture.GetPixel(-1, 3), texture.GetPixel(2, 1));
    // Stored colours are cut to 0..1, so 2 and -1 become FF and 00. The write to column 3 is
    // dropped even under Repeat, or it would land on the green pixel.
    texture.SetPixel(0, 0, {0, 2, -1, 1});
    texture.SetPixel(3, 0, {});
    EXPECT_EQ(texture.Pixels().At(0, 1).ToHex(), 0x00FF00u);

    const auto again = Picture::Decode(texture.Pixels().ToPng());
    ASSERT_TRUE(again);
    EXPECT_EQ(again->pixels, texture.Pixels().pixels);
}

TEST_F(Pictures, DamagedOnesAreNamedOnceAndShownCheckered) {
    const std::string png(AsText(Picture(40, 40, {1, 0, 0, 1}).ToPng()));
    std::string huge = png;
    // Width and height follow 8 bytes of signature and 8 of chunk length and type. Both now claim
    // 0x7FFFFFFF pixels.
    huge.replace(16, 8, "\x7F\xFF\xFF\xFF\x7F\xFF\xFF\xFF");
    Content("Text.png", "no picture");
    // The signature and the header chunk take 33 bytes, so this ends within the header.
    Content("Cut.png", png.substr(0, 30));
    Content("Huge.png", huge);
    for (const char* path : {"Text", "Cut", "Huge"}) {
        for (int i = 0; i < 2; ++i) {
            const auto texture = Resources::Load<Texture>(path);
            ASSERT_TRUE(texture) << path;
            EXPECT_EQ(texture->Pixels().pixels, Texture::Missing()->Pixels().pixels);
        }
        ExpectLogged(std::string(path) + ".png");
    }
    EXPECT_FALSE(Resources::Load<Texture>("Nowhere"));
    // What the end of a file does not show is found out when the picture is first looked at.
    std::string dented = png;
    // Two zeros wipe out the header of the compressed data, so unpacking has to fail.
    dented.replace(41, 2, 2, '\0');   // where its pixels begin
    Content("Dented.png", dented);
    EXPECT_EQ(Resources::Load<Texture>("Dented")->GetPixel(0, 39).ToHex(), 0xFF00FFu);
    ExpectLogged("Dented.png");
}

TEST_F(Pictures, SpritesAreFoundInTheirSheet) {
    Write("Kit.png", Picture(64, 32));
    Content("Kit.sheet.xml", R"(<Sheet pixelsPerUnit="2">
        <Sprite name="coin" rect="16 4 8 12" border="1 2 3 4" pivot="0 1"/>
        <Sprite name="odd" rect="16 four 8 12"/>
        <Sprite name="beside" rect="60 4 8 12"/>
    </Sheet>)");
    const auto coin = Resources::Load<Sprite>("Kit/coin");
    ASSERT_TRUE(coin);
    EXPECT_EQ(coin->rect, (Area{16, 16, 8, 12}));   // it counts from the top left in the file
    // Fractions of the 64 by 32 pixels: 16/64, 16/32, 8/64 and 12/32. Size divides 8 by 12 pixels
    // by the 2 of pixelsPerUnit.
    EXPECT_EQ(coin->Uv(), (Area{0.25f, 0.5f, 0.125f, 0.375f}));
    EXPECT_EQ(coin->Size(), Vec2(4, 6));
    EXPECT_EQ(coin->border, Vec4(1, 2, 3, 4));
    EXPECT_EQ(coin->pivot, Vec2(0, 1));
    EXPECT_EQ(coin->path, "Kit/coin");
    EXPECT_EQ(Resources::Load<Sprite>("Kit/coin"), coin);
    EXPECT_FALSE(Resources::Load<Sprite>("Kit/gem"));
    // Sprites with a bad rect still count. "four" is no number, and 60 + 8 goes past the width of
    // 64.
    EXPECT_EQ(Resources::Load<SpriteSheet>("Kit")->sprites.size(), 3u);
    EXPECT_EQ(Resources::Load<Sprite>("Kit")->rect, (Area{0, 0, 64, 32}));   // the whole picture
    ExpectLogged("Kit.sheet.xml:3");
    ExpectLogged("Kit.sheet.xml:4: the rect lies outside the picture");
}

TEST_F(Pictures, MaterialsComeFromFiles) {
    Write("Ground.png", Picture(4, 4));
    Content("Locked.material.xml", R"(<Material shader="Greyscale" texture="Ground" color="#FF000080" _EffectAmount="0.5"/>)");
    Content("Odd.material.xml", R"(<Material shade="Toy"/>)");
    const auto locked = Resources::Load<Material>("Locked");
    ASSERT_TRUE(locked);
    EXPECT_EQ(locked->texture, Resources::Load<Texture>("Ground"));
    EXPECT_EQ(locked->GetNumber("_EffectAmount"), 0.5f);
    EXPECT_TRUE(locked->Blends());
    const auto copy = locked->Copy();
    copy->SetColor("_TintColor", {});
    EXPECT_EQ(locked->GetColor("_Color").ToHex(), 0xFF0000u);
    // An attribute nobody knows is logged, and the material loads all the same.
    EXPECT_TRUE(Resources::Load<Material>("Odd"));
    ExpectLogged("shade");
    Content("Dull.material.xml", "<Material shader='Velvet'/>");
    EXPECT_EQ(Resources::Load<Material>("Dull")->shader, "Unlit");
    ExpectLogged("Dull.material.xml:1: there is no shader \"Velvet\"");
}

}   // namespace
}   // namespace engine
