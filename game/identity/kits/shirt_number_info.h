#pragma once
#include <string_view>

#include "engine/base/maths.h"
#include "game/core/engine.h"

namespace engine {
struct Picture;
}

namespace korvanta {

// The digits for shirts: one picture with all ten below each other, lying on their sides as shirts do on a body's texture.
struct ShirtNumberInfo {
    static const Area rectValues[10];   // rows count from 1

    // The first two digits of the text. Anything else is reported and leaves the back as it is.
    static void Draw(std::string_view number, const Picture& digits, Picture& body);
};

}   // namespace korvanta
