#include "engine/canvas/on_screen.h"

#include "engine/canvas/canvas.h"
#include "engine/canvas/graphic.h"
#include "engine/canvas/pointer.h"

namespace engine {

Area AreaOnScreen(const Rect& rect) {
    const Canvas* canvas = Canvas::Above(rect.Owner());
    if (!canvas) return {};
    const Area own = rect.Local();
    const Vec2 low = canvas->LocalToScreen({own.x, own.y}, rect), size = canvas->LocalToScreen({own.Right(), own.Top()}, rect) - low;
    return {low.x, low.y, size.x, size.y};
}

bool IsTouchedAt(const Object& thing, const Area& area) {
    const auto hits = Pointers::HitsAt(area.Center());
    return !hits.empty() && hits.front()->Owner().IsBelow(thing);
}

}   // namespace engine
