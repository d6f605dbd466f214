/*
 * Enters a clip in its rect's parts while it is enabled, and gives a rect mask its shape.
 */
#include "engine/canvas/mask.h"

#include "engine/scene/value_types.h"

namespace engine {

void Clip::OnEnable() { Owner().GetOrAdd<Rect>().parts.clip = this; }
void Clip::OnDisable() { Owner().GetOrAdd<Rect>().parts.clip = nullptr; }

void RectMask::Describe(Fields<RectMask>& f) { f("padding", &RectMask::padding); }

// With a padding of 10 on every side, a rect of 200 by 100 leaves 180 by 80.
Area RectMask::Shape(const Rect& rect) const {
    const Area all = rect.Local();
    return {all.x + padding.left, all.y + padding.bottom, all.width - padding.left - padding.right,
            all.height - padding.bottom - padding.top};
}

void Mask::Describe(Fields<Mask>& f) { f("showsGraphic", &Mask::showsGraphic); }

}   // namespace engine
