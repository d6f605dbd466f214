#include "game/identity/texture_util.h"

namespace korvanta {

template <class F> static TextureUtil::TexturePtr Changed(const TextureUtil::TexturePtr& source, F change) {
    if (!source) return nullptr;
    auto made = std::make_shared<Texture>(source->Pixels(), source->filter, source->wrap);
    for (int y = 0; y < made->Height(); ++y)
        for (int x = 0; x < made->Width(); ++x) made->SetPixel(x, y, change(made->GetPixel(x, y)));
    made->Apply();
    return made;
}

TextureUtil::TexturePtr TextureUtil::ColorizeMultiply(const TexturePtr& sourceTex, const Color& col) {
    return Changed(sourceTex, [&col](const Color& pixel) { return pixel.a > 0 ? pixel * col : pixel; });
}

TextureUtil::TexturePtr TextureUtil::ColorizeMultiply(const TexturePtr& sourceTex, const Color& color1, const Color& color2) {
    return Changed(sourceTex, [&](const Color& pixel) {
        return pixel.a >= 0.5f ? pixel * color1 : pixel.a >= 0.1f ? pixel * color2 : pixel;
    });
}

}   // namespace korvanta
