/*
 * Answers where things are on the screen and which labels can be seen there. Areas go from a
 * rect's own space to the screen through the canvas above it, and touches are looked up among the
 * pointers' hits.
 */
#include "engine/canvas/on_screen.h"

#include "engine/canvas/canvas.h"
#include "engine/canvas/graphic.h"
#include "engine/canvas/label.h"
#include "engine/canvas/mask.h"
#include "engine/canvas/pointer.h"

namespace engine {

Area AreaOnScreen(const Rect& rect) {
    const Canvas* canvas = Canvas::Above(rect.Owner());
    // Without a canvas there is no way to the screen, and the area is empty.
    if (!canvas) return {};
    const Area own = rect.Local();
    const Vec2 low = canvas->LocalToScreen({own.x, own.y}, rect), size = canvas->LocalToScreen({own.Right(), own.Top()}, rect) - low;
    return {low.x, low.y, size.x, size.y};
}

bool IsTouchedAt(const Object& thing, const Area& area) {
    const auto hits = Pointers::HitsAt(area.Center());
    // Only the first hit counts, so something else hit before the thing makes this false.
    return !hits.empty() && hits.front()->Owner().IsBelow(thing);
}

// Neither scrolled away nor faded out. Somebody may still stand in front of it.
static bool IsSeen(const Label& label) {
    const Canvas* canvas = label.GetCanvas();
    const Camera* camera = canvas ? canvas->ViewCamera() : nullptr;
    if (!label.IsRunning() || label.Owner().IsVeiled() || !camera) return false;
    const Vec2 middle = canvas->LocalToScreen(label.GetRect().Local().Center(), label.GetRect());
    // The label's middle stands for all of it; one that is half outside may still count as seen.
    if (!camera->PixelRect().Contains(middle)) return false;
    // Begins with the label's own object, so its own group and clip count too. Each clip tests the
    // same point of the screen, turned into its own space.
    for (const Object* object = &label.Owner(); object; object = object->Parent()) {
        const Rect* rect = Rect::Of(*object);
        if (!rect) continue;
        if (rect->parts.canvasGroup && rect->parts.canvasGroup->alpha <= 0) return false;
        if (rect->parts.clip && !rect->parts.clip->Shape(*rect).Contains(canvas->ScreenToLocal(middle, *rect))) return false;
    }
    return true;
}

std::vector<const Label*> LabelsOnScreen() {
    std::vector<const Label*> seen;
    for (const Label* label : FindComponents<Label>())
        if (IsSeen(*label)) seen.push_back(label);
    return seen;
}

}   // namespace engine
