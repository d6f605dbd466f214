#pragma once
#include "engine/base/event.h"

namespace engine {

class Rect;

// For whoever measures a rect and lays something out by the result: a window may be pulled wider or narrower at any time.
class SizeWatch {
public:
    // Calls it now, and again as soon as the rect has another size: after the layout, before anything is drawn. What changes
    // while the rect does not run is told when it does. Who says the same again is still called once.
    static void Follow(Rect& rect, const Callback<>& fit);

    // For the canvas room.
    static void Run();    // a pass; nothing while no rect changes
    static void Wake();   // some rect may have another size, or begins to run
};

}   // namespace engine
