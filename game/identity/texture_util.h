#pragma once
#include <memory>
#include <span>

#include "engine/render/texture.h"
#include "game/core/engine.h"

namespace korvanta {

// Tinting and pasting. Places count from the top left; what lies outside the target is left out.
struct TextureUtil {
    // New textures from old ones; none answers none.
    using TexturePtr = std::shared_ptr<Texture>;
    static TexturePtr ColorizeMultiply(const TexturePtr& sourceTex, const Color& col);   // what is not wholly clear
    // Patterns: the first colour where alpha is a half or more, the second from a tenth on.
    static TexturePtr ColorizeMultiply(const TexturePtr& sourceTex, const Color& color1, const Color& color2);
    static TexturePtr ColorizeReplace(const TexturePtr& sourceTex, const Color& color1, const Color& color2);
    static TexturePtr ColorizeEmblem(const TexturePtr& shapeTex,
                                     const TexturePtr& emblemTex);   // the emblem shows in the shape's glassy parts
    static TexturePtr Blit(const TexturePtr& sourceTex, const TexturePtr& targetTex, int xTo, int yTo);
    static TexturePtr BlitAlpha(const TexturePtr& sourceTex, const TexturePtr& targetTex, int xTo, int yTo) {
        return Blit(sourceTex, targetTex, xTo, yTo);
    }
    // Turned: a quarter clockwise, from one row above the place on.
    static TexturePtr BlitAlphaBlend(const TexturePtr& sourceTex, const TexturePtr& targetTex, int xTo, int yTo, bool rot90);

    // The same on pixels at hand: who puts many parts together keeps one picture, and sends it once.
    static Picture Tinted(Picture source, const Color& col);
    static Picture Tinted(Picture source, const Color& color1, const Color& color2);
    static void Paste(const Picture& source, Picture& target, int xTo, int yTo);   // alpha too
    static void Blend(const Picture& source, Picture& target, int xTo, int yTo);   // glassy pixels are added
    static void BlendTurned(const Picture& source, Picture& target, int xTo, int yTo);
    // Cut-outs below each other, the last one first. Their rows count from 1, and so does yTo.
    static void BlendStacked(const Picture& source, Picture& target, int xTo, int yTo, std::span<const Area> rects);
};

}   // namespace korvanta
