#pragma once
#include <memory>

#include "engine/base/maths.h"

namespace engine {

class Texture;

// What components draw in OnGui: flat pictures over everything that cameras show, in pixels from the top left.
//
//   void Shade::OnGui() {
//       Gui::color.a = 0.5f;
//       Gui::DrawTexture({{}, Gui::ScreenSize()}, picture);
//   }
//
// Makers' tools use Dear ImGui after a call of OpenTools(): there is nothing to set up, to begin or to end.
class Gui {
public:
    // Both are as here whenever a component begins.
    static inline Color color{1, 1, 1, 1};
    static inline int depth = 0;   // the lower lies in front, the later of equals too

    static Vec2 ScreenSize();
    static void DrawTexture(const Area& area, const std::shared_ptr<Texture>& texture);   // stretched; none: plain colour

    // Tools lie in front of all else. The pointer and the keys that they use do not reach the canvas.
    static void OpenTools();
    static bool TakesPointer();
    static bool TakesKeys();

    static void Run();   // all components' hooks, once a frame
};

}   // namespace engine
