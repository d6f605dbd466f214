#pragma once
#include <string>

#include "engine/base/maths.h"
#include "engine/base/text.h"
#include "engine/scene/object.h"
#include "game/core/engine.h"

namespace korvanta {

// A developers' window, as large as what is drawn in it while this lives. It can be moved by its title; closing it ends the
// tool's object.
class ToolWindow {
public:
    ToolWindow(Component& tool, const char* name, Vec2 firstPlace);
    ~ToolWindow();
    ToolWindow(const ToolWindow&) = delete;
    ToolWindow& operator=(const ToolWindow&) = delete;

    template <class... Values> static void Say(std::string_view pattern, const Values&... values) { SayText(Format(pattern, values...)); }
    static void Ask(const char* what, std::string& typed);

private:
    static void SayText(const std::string& text);
};

}   // namespace korvanta
