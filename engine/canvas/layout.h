#pragma once
#include "engine/canvas/rect.h"

namespace engine {

// What a rect asks for along one axis (0 across, 1 up).
struct LayoutSize {
    float least = 0, preferred = 0;
    float flexible = 0;   // its share of what is left over
};
// Of what stands on the rect; its own size, where it has one, counts before texts and pictures.
LayoutSize WishOf(const Rect& rect, int axis, bool withOwnSize = true);
// Gives a rect the size that its fitter decides, or its content where it names none.
void FitSize(Rect& rect, int axis);

// Says what its object wishes for, whatever else stands on it. −1: no opinion.
class LayoutElement final : public Component, public LayoutWish {
public:
    static void Describe(Fields<LayoutElement>& f);
    void OnEnable() override { Changed(); }
    void OnDisable() override { Changed(); }
    void Changed();   // after code has set fields

    float MinWidth() override { return minWidth; }
    float PreferredWidth() override { return preferredWidth; }
    float FlexibleWidth() override { return flexibleWidth; }
    float MinHeight() override { return minHeight; }
    float PreferredHeight() override { return preferredHeight; }
    float FlexibleHeight() override { return flexibleHeight; }
    int LayoutPriority() override { return 1; }

    float minWidth = -1, minHeight = -1, preferredWidth = -1, preferredHeight = -1, flexibleWidth = -1, flexibleHeight = -1;
    bool ignoresLayout = false;   // its own rect holds, also in a group
};

// Decides the size of its own rect. Rests on an axis that a layout group above decides.
class LayoutFitter : public Component {
public:
    static void Describe(Fields<LayoutFitter>&) {}
    void OnEnable() override;
    void OnDisable() override;
    void Changed();   // after code has set fields

    virtual bool Fit(Rect& rect, int axis) = 0;            // false: not its business
    virtual bool FollowsParent() const { return false; }   // whatever the rect holds on to
};

// Makes its rect as large as what stands on it wishes.
class SizeFitter final : public LayoutFitter {
public:
    static void Describe(Fields<SizeFitter>& f);
    enum class Mode { Unconstrained, Minimum, Preferred };
    Mode horizontal = Mode::Unconstrained, vertical = Mode::Unconstrained;

    bool Fit(Rect& rect, int axis) override;
};

// Keeps its rect's proportions.
class AspectFitter final : public LayoutFitter {
public:
    static void Describe(Fields<AspectFitter>& f);
    enum class Mode { WidthControlsHeight, HeightControlsWidth, FitInParent, EnvelopeParent };
    Mode mode = Mode::WidthControlsHeight;
    float ratio = 1;   // width / height

    bool Fit(Rect& rect, int axis) override;
    bool FollowsParent() const override { return mode == Mode::FitInParent || mode == Mode::EnvelopeParent; }
};

}   // namespace engine
