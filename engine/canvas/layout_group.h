#pragma once
#include "engine/canvas/layout.h"

namespace engine {

// Decides the places, and mostly the sizes, of the active rects directly below its object.
class LayoutGroup : public Component, public LayoutWish {
public:
    static void Describe(Fields<LayoutGroup>& f);
    void OnEnable() override;
    void OnDisable() override;   // all stay where they are, and its rect as large as it is
    void Changed();              // after code has set fields

    float MinWidth() override { return Total(0).least; }
    float PreferredWidth() override { return Total(0).preferred; }
    float FlexibleWidth() override { return Total(0).flexible; }
    float MinHeight() override { return Total(1).least; }
    float PreferredHeight() override { return Total(1).preferred; }
    float FlexibleHeight() override { return Total(1).flexible; }
    bool StandsWhenOff() const override { return rests; }

    Edges padding;
    Anchor align{{0, 1}, {0, 1}};   // where they gather when there is room left

    // For the layout pass.
    void Forget();   // who its members are and what they wish
    void ForgetWishes(int axis) { known[axis] = false; }
    virtual void Place(int axis) = 0;
    virtual bool Controls(int axis) const = 0;   // the members' sizes, too
    const std::vector<Rect*>& Members();

protected:
    virtual LayoutSize Measure(int axis) = 0;   // without the padding
    Rect& GetRect() const { return *rect; }
    float Inner(int axis) const;   // its rect's size without the padding
    float PaddingBefore(int axis) const { return axis == 0 ? padding.left : padding.top; }
    float AlignShare(int axis) const { return axis == 0 ? align.min.x : 1 - align.min.y; }
    void Put(Rect& member, int axis, float fromStart, float size);   // counted from the left or from the top
    const LayoutSize& Total(int axis);                               // with the padding; measured once, until something changes

private:
    Rect* rect = nullptr;
    std::vector<Rect*> members;
    std::array<LayoutSize, 2> totals;
    std::array<bool, 2> known{};
    bool rests = false;   // switched off, though its object is not
    bool knowsMembers = false;
};

// In a row or a column.
class LinearLayout : public LayoutGroup {
public:
    static void Describe(Fields<LinearLayout>& f);
    float spacing = 0;
    bool controlsWidth = true, controlsHeight = true;   // off: members keep their sizes
    bool expandsWidth = false, expandsHeight = false;   // every member takes its share of the room left
    bool sameSizes = false;                             // along the line, whatever they wish

    void Place(int axis) override;
    bool Controls(int axis) const override { return axis == 0 ? controlsWidth : controlsHeight; }

protected:
    explicit LinearLayout(int along) : along(along) {}
    LayoutSize Measure(int axis) override;

private:
    const int along;
    std::array<std::vector<LayoutSize>, 2> wishes;   // of its members, as measured last
};

class HorizontalLayout final : public LinearLayout {
public:
    static void Describe(Fields<HorizontalLayout>& f) { f.Base<LinearLayout>(); }
    HorizontalLayout() : LinearLayout(0) {}
};

class VerticalLayout final : public LinearLayout {
public:
    static void Describe(Fields<VerticalLayout>& f) { f.Base<LinearLayout>(); }
    VerticalLayout() : LinearLayout(1) {}
};

// In cells of one size, from the top left.
class GridLayout : public LayoutGroup {
public:
    static void Describe(Fields<GridLayout>& f);
    enum class Constraint { Flexible, FixedColumnCount, FixedRowCount };   // flexible: as many columns as fit
    enum class Axis { Horizontal, Vertical };
    Vec2 cellSize{100}, spacing{0};
    Constraint constraint = Constraint::Flexible;
    int constraintCount = 2;
    Axis startAxis = Axis::Horizontal;   // filled first
    bool fillsWidth = false;             // cells are as wide as the columns leave them

    void Place(int axis) override;
    bool Controls(int) const override { return true; }

protected:
    LayoutSize Measure(int axis) override;

private:
    int Columns();
    int Rows();
    float CellSize(int axis);
};

}   // namespace engine
