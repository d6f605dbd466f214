#pragma once

namespace engine {

class Rect;

// Runs the layout groups and fitters whose input has changed. Any reading of a rect does so first.
class LayoutPass {
public:
    static void Request(Rect& rect);
    static void Run();   // nothing when nobody waits, and within itself

private:
    static void Arrange(Rect& rect, int axis);
};

}   // namespace engine
