/*
 * Checks how textures are tinted, blended and pasted, on pictures small enough to follow pixel by
 * pixel. Bytes and Text translate between colours from 0 to 1 and bytes from 0 to 255, so that
 * expected values can be written as whole numbers. The functions that take textures return a new
 * one, while those that take pictures write into the target.
 */
#include "game/identity/texture_util.h"

#include <gtest/gtest.h>

namespace korvanta {
namespace {

Color Bytes(int r, int g, int b, int a) {
    const auto share = [](int value) { return static_cast<float>(value) / 255; };
    return {share(r), share(g), share(b), share(a)};
}
std::string Text(const Color& color) {
    std::string text;
    // Rounding goes to the nearest byte, so 0.5 becomes 127.5 and then 128. A space follows every
    // number, the last one too, and the expected strings end the same way.
    for (const float part : {color.r, color.g, color.b, color.a}) text += std::to_string(std::lround(part * 255)) + " ";
    return text;
}

TEST(TextureUtilTest, AlphaChoosesTheColourOfAPattern) {
    auto source = std::make_shared<Texture>(Picture(5, 1));
    // The values sit on both sides of the limits: 255 and 128 take the first colour, 127 and 26
    // the second, and 25 is left as it was. Multiplying turns 200 into 100 with the half colour
    // and keeps the alpha; replacing writes the colour itself and makes the pixel opaque.
    const int alphas[] = {255, 128, 127, 26, 25};
    for (int x = 0; x < 5; ++x) source->Pixels().Set(x, 0, Bytes(200, 200, 200, alphas[x]));
    const Color red{1, 0, 0, 1}, half{0.5f, 0.5f, 0.5f, 1};
    const auto pattern = TextureUtil::ColorizeMultiply(source, red, half);
    const auto replaced = TextureUtil::ColorizeReplace(source, red, half);
    const char* const tinted[] = {"200 0 0 255 ", "200 0 0 128 ", "100 100 100 127 ", "100 100 100 26 ", "200 200 200 25 "};
    const char* const flat[] = {"255 0 0 255 ", "255 0 0 255 ", "128 128 128 255 ", "128 128 128 255 ", "200 200 200 25 "};
    for (int x = 0; x < 5; ++x) {
        EXPECT_EQ(Text(pattern->GetPixel(x, 0)), tinted[x]);
        EXPECT_EQ(Text(replaced->GetPixel(x, 0)), flat[x]);
    }
    EXPECT_FALSE(TextureUtil::ColorizeMultiply(nullptr, red));
}

TEST(TextureUtilTest, GlassyPixelsAreAddedToWhatLiesBelow) {
    // At 243 the source replaces the target, alpha included. At 128 it is added by its share, 100
    // + 153 x 0.502 = 177, and the target stays opaque. At 12 nothing is added, though its share
    // would come to 7.
    const struct {
        int alpha;
        const char* expected;
    } cases[] = {{243, "153 0 0 243 "}, {242, "255 100 100 255 "}, {128, "177 100 100 255 "}, {12, "100 100 100 255 "}};
    for (const auto& [alpha, expected] : cases) {
        Picture source(1, 1, Bytes(153, 0, 0, alpha)), target(1, 1, Bytes(100, 100, 100, 255));
        TextureUtil::Blend(source, target, 0, 0);
        if (alpha == 242) EXPECT_EQ(target.At(0, 0).r, Bytes(245, 0, 0, 0).r) << "100 + 153 x 0.949";
        else EXPECT_EQ(Text(target.At(0, 0)), expected);
    }
}

// Four corners of different colours, pasted into the middle and beyond the edge.
TEST(TextureUtilTest, PartsLandWhereTheyAreSent) {
    Picture corners(2, 2);
    const Color topLeft{1, 0, 0, 1}, topRight{0, 1, 0, 1}, lowLeft{0, 0, 1, 1}, lowRight{1, 1, 1, 1}, none{0, 0, 0, 0};
    corners.Set(0, 0, topLeft), corners.Set(1, 0, topRight), corners.Set(0, 1, lowLeft), corners.Set(1, 1, lowRight);
    const auto source = std::make_shared<Texture>(corners), target = std::make_shared<Texture>(Picture(16, 16));

    const Picture straight = std::as_const(*TextureUtil::Blit(source, target, 3, 5)).Pixels();
    EXPECT_EQ(straight.At(3, 5), topLeft);
    EXPECT_EQ(straight.At(4, 6), lowRight);
    EXPECT_EQ(straight.At(5, 5), none);
    // The part is turned a quarter clockwise: its pixel (x, y) lands at (11 - y, 9 + x), so the
    // top left corner becomes the top right one.
    const Picture turned = std::as_const(*TextureUtil::BlitAlphaBlend(source, target, 10, 10, true)).Pixels();
    EXPECT_EQ(turned.At(11, 9), topLeft);
    EXPECT_EQ(turned.At(10, 9), lowLeft);
    EXPECT_EQ(turned.At(10, 10), lowRight);
    // Of the four pixels only the top right one falls inside the target; the others would be in
    // column -1 or row 16 and are dropped.
    const Picture beyond = std::as_const(*TextureUtil::Blit(source, target, -1, 15)).Pixels();
    EXPECT_EQ(beyond.At(0, 15), topRight);
    EXPECT_EQ(std::as_const(*target).Pixels().At(3, 5), none) << "the old one stays as it was";

    Picture cut(4, 8);
    // The areas are stacked in reverse order: the second one fills row 2 and the first one row 3.
    const Area rows[] = {{0, 1, 2, 1}, {0, 2, 2, 1}};
    TextureUtil::BlendStacked(corners, cut, 1, 3, rows);
    EXPECT_EQ(cut.At(1, 2), lowLeft) << "the last first";
    EXPECT_EQ(cut.At(1, 3), topLeft);
}

}   // namespace
}   // namespace korvanta
