#pragma once
#include <memory>

#include "engine/render/texture.h"
#include "game/core/engine.h"

namespace korvanta {

// New textures from old ones. None answers none.
struct TextureUtil {
    using TexturePtr = std::shared_ptr<Texture>;
    static TexturePtr ColorizeMultiply(const TexturePtr& sourceTex, const Color& col);   // what is not wholly clear
    // Patterns: the first colour where alpha is a half or more, the second from a tenth on.
    static TexturePtr ColorizeMultiply(const TexturePtr& sourceTex, const Color& color1, const Color& color2);
};

}   // namespace korvanta
