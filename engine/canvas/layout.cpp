/*
 * Turns what the components on an object ask for into sizes for its rect, one axis at a time.
 * WishOf gathers the opinions, and FitSize asks the rect's fitter first and falls back on those
 * wishes. A fitter stands in its rect's parts while it is enabled. Changes to fields only mark the
 * rect's layout here; the sizes are given when FitSize is called.
 */
#include "engine/canvas/layout.h"

#include "engine/scene/value_types.h"

namespace engine {

LayoutSize WishOf(const Rect& rect, int axis, bool withOwnSize) {
    const float own = withOwnSize ? rect.OwnSize(axis) : NAN;
    LayoutSize wish;
    // NaN stands for no own size. A rect that has one starts with it as both least and preferred.
    if (!std::isnan(own)) wish.least = wish.preferred = own;
    struct Ranks {
        int least = -1, preferred = -1, flexible = -1;   // of those whose opinion stands
    } ranks;
    for (Component* component : rect.Owner().Components()) {
        auto* one = dynamic_cast<LayoutWish*>(component);
        if (!one || !(component->IsRunning() || one->StandsWhenOff())) continue;
        const int rank = one->LayoutPriority();
        const auto hear = [rank](int& stands, float& value, float opinion) {
            // A negative opinion is none. A higher rank replaces what stands, even with a smaller
            // value, and equal ranks keep the larger: 80 and 120 at rank 0 give 120, then 50 at
            // rank 1 gives 50.
            if (opinion < 0 || rank < stands) return;
            value = rank > stands ? opinion : std::max(value, opinion);
            stands = rank;
        };
        // Only ranks above 0 may overrule an own size. Flexible shares are heard from every rank,
        // as an own size says nothing of them.
        if (std::isnan(own) || rank > 0) {
            hear(ranks.least, wish.least, axis == 0 ? one->MinWidth() : one->MinHeight());
            hear(ranks.preferred, wish.preferred, axis == 0 ? one->PreferredWidth() : one->PreferredHeight());
        }
        hear(ranks.flexible, wish.flexible, axis == 0 ? one->FlexibleWidth() : one->FlexibleHeight());
    }
    wish.preferred = std::max(wish.least, wish.preferred);
    return wish;
}

void FitSize(Rect& rect, int axis) {
    if ((rect.parts.fitter && rect.parts.fitter->Fit(rect, axis)) || !rect.WantsFit(axis)) return;
    const float wish = WishOf(rect, axis, false).preferred;
    // The own size is left out of this wish because it is what is being decided. With nothing to
    // go by, the rect gets 100.
    rect.GiveSize(axis, wish > 0 ? wish : 100);
}

void LayoutElement::Describe(Fields<LayoutElement>& f) {
    f("minWidth", &LayoutElement::minWidth, &LayoutElement::Changed);
    f("minHeight", &LayoutElement::minHeight, &LayoutElement::Changed);
    f("preferredWidth", &LayoutElement::preferredWidth, &LayoutElement::Changed);
    f("preferredHeight", &LayoutElement::preferredHeight, &LayoutElement::Changed);
    f("flexibleWidth", &LayoutElement::flexibleWidth, &LayoutElement::Changed);
    f("flexibleHeight", &LayoutElement::flexibleHeight, &LayoutElement::Changed);
    f("ignoresLayout", &LayoutElement::ignoresLayout, &LayoutElement::Changed);
}

void LayoutElement::Changed() { Owner().GetOrAdd<Rect>().MarkLayout(); }

void LayoutFitter::OnEnable() {
    Owner().GetOrAdd<Rect>().parts.fitter = this;
    Changed();
}
void LayoutFitter::OnDisable() { Owner().GetOrAdd<Rect>().parts.fitter = nullptr; }
void LayoutFitter::Changed() { Owner().GetOrAdd<Rect>().MarkLayout(); }

void SizeFitter::Describe(Fields<SizeFitter>& f) {
    f("horizontal", &SizeFitter::horizontal);
    f("vertical", &SizeFitter::vertical);
}

bool SizeFitter::Fit(Rect& rect, int axis) {
    const Mode fit = axis == 0 ? horizontal : vertical;
    if (fit == Mode::Unconstrained) return false;
    const LayoutSize wish = WishOf(rect, axis, false);
    rect.GiveSize(axis, fit == Mode::Minimum ? wish.least : wish.preferred);
    return true;
}

void AspectFitter::Describe(Fields<AspectFitter>& f) {
    f("mode", &AspectFitter::mode);
    f("ratio", &AspectFitter::ratio).Range(0.001, 1000);
}

bool AspectFitter::Fit(Rect& rect, int axis) {
    if (mode == Mode::WidthControlsHeight || mode == Mode::HeightControlsWidth) {
        const int driven = mode == Mode::WidthControlsHeight ? 1 : 0;
        if (axis != driven) return false;
        // At ratio 2 a width of 200 gives a height of 100.
        rect.GiveSize(axis, driven == 1 ? rect.Size().x / ratio : rect.Size().y * ratio);
        return true;
    }
    const Rect* above = rect.ParentRect();
    const Vec2 room = above ? above->Size() : Vec2(0);
    // Fitting takes the tighter side, enveloping the other. In a room of 200 by 100 at ratio 1,
    // fitting gives 100 by 100, while enveloping gives 200 by 200 and a place of −50 upwards, so
    // it stands out equally at both ends.
    const bool byWidth = (room.x < room.y * ratio) == (mode == Mode::FitInParent);
    const Vec2 size = byWidth ? Vec2(room.x, room.x / ratio) : Vec2(room.y * ratio, room.y);
    rect.GiveSize(axis, size[axis]);
    rect.GivePlace(axis, (room[axis] - size[axis]) / 2);
    return true;
}

}   // namespace engine
