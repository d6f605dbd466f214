#pragma once

namespace engine {

class Painter;

// Dear ImGui in this engine: fed by Input, drawn by the painter, untouched until somebody opens it.
class GuiTools {
public:
    static void Open();     // begins the library's frame at the first call of a frame
    static void Finish();   // what it has drawn may be painted until Close()
    static void Close();
    static bool AreOpen();
    static void Paint(Painter& painter);   // in pixels from the top left

    // While they are shown and used.
    static bool TakePointer();
    static bool TakeKeys();
};

}   // namespace engine
