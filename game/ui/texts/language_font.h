#pragma once
#include <memory>
#include <string>

#include "engine/scene/fields.h"
#include "game/core/engine.h"

namespace engine {
class Font;
}

namespace korvanta {

// In this language, what was designed in one font is written in another.
struct NorlUILanguageFontConfiguration {
    static void Describe(Fields<NorlUILanguageFontConfiguration>& f);
    std::string language;   // its code
    std::shared_ptr<Font> fromFont, toFont;
};

}   // namespace korvanta
