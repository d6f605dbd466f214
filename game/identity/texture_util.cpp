/*
 * Recolours and combines RGBA pictures pixel by pixel and wraps the results as textures. The
 * functions on pixels do the work: the tinting ones take their picture by value and hand it back
 * changed, the pasting ones write into the target they are given. The texture functions check for
 * null, copy the old pixels, work on that copy and build a new texture with the old filter and
 * wrap. So the textures passed in keep their pixels, and a chain of such calls copies the picture
 * at each step.
 */
#include "game/identity/texture_util.h"

#include <cstring>
#include <utility>

namespace korvanta {

namespace {

using TexturePtr = TextureUtil::TexturePtr;
constexpr float ALPHA_1_THRESHOLD = 0.5f, ALPHA_2_THRESHOLD = 0.1f;

// Callers test for null first, as the pointer is dereferenced here.
const Picture& PixelsOf(const TexturePtr& texture) { return std::as_const(*texture).Pixels(); }

// As the old one is shown, with other pixels.
TexturePtr Like(const TexturePtr& old, Picture pixels) { return std::make_shared<Texture>(std::move(pixels), old->filter, old->wrap); }

// Rows follow one another without gaps, four bytes to a pixel: in a picture 10 wide, (3, 2) starts
// at byte (2 * 10 + 3) * 4 = 92. The place is not checked, so it must lie inside.
std::uint8_t* At(Picture& picture, int x, int y) {
    return &picture.pixels[(static_cast<std::size_t>(y) * static_cast<std::size_t>(picture.width) + static_cast<std::size_t>(x)) * 4];
}
const std::uint8_t* At(const Picture& picture, int x, int y) { return At(const_cast<Picture&>(picture), x, y); }
bool IsInside(const Picture& picture, int x, int y) { return x >= 0 && y >= 0 && x < picture.width && y < picture.height; }
float Alpha(const std::uint8_t* pixel) { return static_cast<float>(pixel[3]) / 255; }
// Adding a half before the cut rounds to the nearest: 50.5 becomes 51. Clamping comes first,
// because a float beyond the range of a byte has no defined conversion.
std::uint8_t ToByte(float value) { return static_cast<std::uint8_t>(Clamp(value, 0, 255) + 0.5f); }

// What each value of each channel becomes under a colour.
class Tint {
public:
    // The 1024 products are worked out once, so a pixel costs four look-ups. Shares above 1 stop
    // at 255.
    explicit Tint(const Color& color) {
        const float shares[] = {color.r, color.g, color.b, color.a};
        for (std::size_t channel = 0; channel < 4; ++channel)
            for (std::size_t value = 0; value < 256; ++value) table[channel][value] = ToByte(static_cast<float>(value) * shares[channel]);
    }
    void Apply(std::uint8_t* pixel) const {
        for (std::size_t channel = 0; channel < 4; ++channel) pixel[channel] = table[channel][pixel[channel]];
    }

private:
    std::array<std::array<std::uint8_t, 256>, 4> table;
};

template <class F> void ForEachPixel(Picture& picture, F&& change) {
    for (std::size_t i = 0; i < picture.pixels.size(); i += 4) change(&picture.pixels[i]);
}

// Nearly solid pixels replace the target and nearly clear ones leave it. In between, the source is
// added by its alpha and the target is not dimmed: 100 under 200 with an alpha byte of 128 gives
// 100 + 200 * 0.502, so 200. Alpha adds up the same way.
void BlendPixel(const std::uint8_t* source, std::uint8_t* target) {
    const float alpha = Alpha(source);
    if (alpha > 0.95f) std::memcpy(target, source, 4);
    else if (alpha > 0.05f)
        for (int i = 0; i < 4; ++i) target[i] = ToByte(static_cast<float>(target[i]) + static_cast<float>(source[i]) * alpha);
}

}   // namespace

// --- on pixels ---

Picture TextureUtil::Tinted(Picture source, const Color& col) {
    ForEachPixel(source, [tint = Tint(col)](std::uint8_t* pixel) {
        if (pixel[3]) tint.Apply(pixel);
    });
    return source;
}

Picture TextureUtil::Tinted(Picture source, const Color& color1, const Color& color2) {
    ForEachPixel(source, [first = Tint(color1), second = Tint(color2)](std::uint8_t* pixel) {
        // Alpha bytes from 128 up take the first colour, 26 to 127 the second, lower ones stay.
        // The else matters: the first tint can lower alpha, and the pixel would then be tinted
        // twice.
        if (Alpha(pixel) >= ALPHA_1_THRESHOLD) first.Apply(pixel);
        else if (Alpha(pixel) >= ALPHA_2_THRESHOLD) second.Apply(pixel);
    });
    return source;
}

void TextureUtil::Paste(const Picture& source, Picture& target, int xTo, int yTo) {
    // Cuts the row to what both pictures share. A source 10 wide put at -3 on a target 8 wide
    // starts at its column 3 and is min(10, 11) - 3 = 7 wide. Without an overlap the width is zero
    // or less and nothing is copied.
    const int from = std::max(0, -xTo), width = std::min(source.width, target.width - xTo) - from;
    for (int y = std::max(0, -yTo); width > 0 && y < std::min(source.height, target.height - yTo); ++y)
        std::memcpy(At(target, xTo + from, yTo + y), At(source, from, y), static_cast<std::size_t>(width) * 4);
}

void TextureUtil::Blend(const Picture& source, Picture& target, int xTo, int yTo) {
    // One cut-out that covers the whole source. Its rows count from 1, hence the 1 here and the
    // yTo + 1 below; BlendStacked takes both off again.
    const Area whole{0, 1, static_cast<float>(source.width), static_cast<float>(source.height)};
    BlendStacked(source, target, xTo, yTo + 1, {&whole, 1});
}

void TextureUtil::BlendTurned(const Picture& source, Picture& target, int xTo, int yTo) {
    for (int y = 0; y < source.height; ++y)
        for (int x = 0; x < source.width; ++x) {
            // The source's top row becomes the right-hand column. With a source 3 wide and 2 high
            // at (10, 10), pixel (0, 0) lands on (11, 9) and (2, 0) on (11, 11).
            const int toX = xTo + source.height - 1 - y, toY = yTo - 1 + x;
            if (IsInside(target, toX, toY)) BlendPixel(At(source, x, y), At(target, toX, toY));
        }
}

void TextureUtil::BlendStacked(const Picture& source, Picture& target, int xTo, int yTo, std::span<const Area> rects) {
    int row = yTo - 1;
    for (std::size_t i = rects.size(); i-- > 0;) {
        const int left = ToInt(rects[i].x), top = ToInt(rects[i].y) - 1, width = ToInt(rects[i].width), height = ToInt(rects[i].height);
        // The row moves on even where pixels fall outside, so that later cut-outs keep their
        // places.
        for (int y = 0; y < height; ++y, ++row)
            for (int x = 0; x < width; ++x)
                if (IsInside(source, left + x, top + y) && IsInside(target, xTo + x, row))
                    BlendPixel(At(source, left + x, top + y), At(target, xTo + x, row));
    }
}

// --- on textures ---

TexturePtr TextureUtil::ColorizeMultiply(const TexturePtr& sourceTex, const Color& col) {
    return sourceTex ? Like(sourceTex, Tinted(PixelsOf(sourceTex), col)) : nullptr;
}

TexturePtr TextureUtil::ColorizeMultiply(const TexturePtr& sourceTex, const Color& color1, const Color& color2) {
    return sourceTex ? Like(sourceTex, Tinted(PixelsOf(sourceTex), color1, color2)) : nullptr;
}

TexturePtr TextureUtil::ColorizeReplace(const TexturePtr& sourceTex, const Color& color1, const Color& color2) {
    if (!sourceTex) return nullptr;
    Picture pixels = PixelsOf(sourceTex);
    const Picture colors = [&] {
        Picture both(2, 1, color1);
        both.Set(1, 0, color2);
        return both;
    }();
    ForEachPixel(pixels, [&colors](std::uint8_t* pixel) {
        // The colour's own alpha is copied too, so the old alpha merely chooses between the two
        // colours.
        if (Alpha(pixel) >= ALPHA_2_THRESHOLD) std::memcpy(pixel, At(colors, Alpha(pixel) >= ALPHA_1_THRESHOLD ? 0 : 1, 0), 4);
    });
    return Like(sourceTex, std::move(pixels));
}

TexturePtr TextureUtil::ColorizeEmblem(const TexturePtr& shapeTex, const TexturePtr& emblemTex) {
    if (!shapeTex || !emblemTex) return nullptr;
    Picture pixels = PixelsOf(shapeTex);
    const Picture& emblem = PixelsOf(emblemTex);
    for (int y = 0; y < pixels.height; ++y)
        for (int x = 0; x < pixels.width; ++x) {
            std::uint8_t* pixel = At(pixels, x, y);
            // Solid parts of the shape, from alpha byte 230 up, stay as they are. From 26 to 229
            // the emblem's pixel at the same place is taken, unscaled; where the emblem does not
            // reach, or below 26, the pixel becomes wholly clear.
            if (Alpha(pixel) >= 0.9f) continue;
            if (Alpha(pixel) >= 0.1f && IsInside(emblem, x, y)) std::memcpy(pixel, At(emblem, x, y), 4);
            else std::memset(pixel, 0, 4);
        }
    return Like(shapeTex, std::move(pixels));
}

TexturePtr TextureUtil::Blit(const TexturePtr& sourceTex, const TexturePtr& targetTex, int xTo, int yTo) {
    // Without a source the target itself comes back, not a copy.
    if (!sourceTex || !targetTex) return targetTex;
    Picture pixels = PixelsOf(targetTex);
    Paste(PixelsOf(sourceTex), pixels, xTo, yTo);
    return Like(targetTex, std::move(pixels));
}

TexturePtr TextureUtil::BlitAlphaBlend(const TexturePtr& sourceTex, const TexturePtr& targetTex, int xTo, int yTo, bool rot90) {
    if (!sourceTex || !targetTex) return targetTex;
    Picture pixels = PixelsOf(targetTex);
    (rot90 ? BlendTurned : Blend)(PixelsOf(sourceTex), pixels, xTo, yTo);
    return Like(targetTex, std::move(pixels));
}

}   // namespace korvanta
