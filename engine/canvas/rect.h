#pragma once
#include <array>

#include "engine/scene/component.h"
#include "engine/scene/object.h"

namespace engine {

// Where a rect holds on to its parent, as shares of the parent's width and height from the lower left. In data:
// "center", "top left", "bottom", "stretch", "stretch top", "left stretch", … or four numbers.
struct Anchor {
    Vec2 min{0.5f}, max{0.5f};
    bool operator==(const Anchor&) const = default;
};
template <> const ValueType& TypeOfValue<Anchor>();

// The place and size of a thing on a canvas, in canvas units. Its fields may stand as attributes of the object:
//   <Object name="Title" anchor="top left" at="24 -24" size="400 52"/>
// Sizes and places are computed when somebody reads them or at the end of the frame.
class Rect final : public Component, private PlacementSource {
public:
    static void Describe(Fields<Rect>& f);
    void OnCreate() override;
    void OnDestroy() override;

    // How it is laid out. Setters mark what follows from it.
    const Anchor& GetAnchor() const { return anchor; }
    void SetAnchor(const Anchor& value);
    Vec2 Pivot() const;                          // if never set, the middle of the anchors
    void SetPivot(Vec2 value);
    Vec2 AnchoredPosition() const;               // the pivot's distance from the anchors
    void SetAnchoredPosition(Vec2 value);
    Vec3 AnchoredPosition3D() const { return Vec3(AnchoredPosition(), depth); }
    void SetAnchoredPosition3D(Vec3 value);
    Vec2 SizeDelta() const;                      // the size beyond what the anchors span
    void SetSizeDelta(Vec2 value);
    Vec2 OffsetMin() const;                      // from the lower left anchor to the lower left corner
    Vec2 OffsetMax() const;
    void SetOffsets(Vec2 min, Vec2 max);
    void SetWidth(float width);                  // keeps the anchors
    void SetHeight(float height);

    // What came out.
    Area Local() const;                          // relative to the pivot
    Vec2 Size() const { return Local().Size(); }
    std::array<Vec3, 4> WorldCorners() const;    // bottom left, top left, top right, bottom right
    Rect* ParentRect() const;

    // A layout group or fitter above or on it decides its size and place; its own values then rest.
    void DriveBy(Component* driver, Vec2 position, Vec2 size);

    void MarkLayout();                           // something that its size depends on has changed
    static void ResolveAll();                    // the layout pass; also for code that needs all sizes now

    Vec2 at{0};                                  // the data fields behind the functions above
    Vec2 size{100};
    float depth = 0;

private:
    friend class LayoutEngine;
    void Resolve() override;
    Anchor anchor;
    Vec2 pivot{-1};
    Area local;
    bool pending = true;
};

// Sizes that a thing would like to have. Images, texts and layout groups answer; LayoutElement overrules.
class LayoutWish {
public:
    virtual ~LayoutWish() = default;
    virtual float MinWidth() { return 0; }
    virtual float PreferredWidth() { return 0; }
    virtual float FlexibleWidth() { return -1; }     // −1: no opinion
    virtual float MinHeight() { return 0; }
    virtual float PreferredHeight() { return 0; }    // asked after widths are settled
    virtual float FlexibleHeight() { return -1; }
    virtual int LayoutPriority() { return 0; }
};

}   // namespace engine
