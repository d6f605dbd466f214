#pragma once
#include <string>

namespace engine {

// The desktop's clipboard; without a window one of the game's own.
class Clipboard {
public:
    static void SetText(const std::string& text);
    static std::string Text();
};

}   // namespace engine
