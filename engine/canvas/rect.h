#pragma once
#include <array>
#include <limits>

#include "engine/scene/component.h"
#include "engine/scene/object.h"

namespace engine {

class Canvas;
class CanvasGroup;
class Clip;
class Graphic;
class LayoutFitter;
class LayoutGroup;

// Where a rect holds on to its parent, as shares of the parent's width and height from the lower left. In data:
// "center", "top left", "bottom", "stretch", "stretch top", "left stretch", … or four numbers.
struct Anchor {
    Vec2 min{0.5f}, max{0.5f};
    bool operator==(const Anchor&) const = default;
};
template <> const ValueType& TypeOfValue<Anchor>();

// Distances inwards from the edges of something. In data one number for all, two for the sides and for below and
// above, or "left bottom right top".
struct Edges {
    float left = 0, bottom = 0, right = 0, top = 0;
    Vec2 Low() const { return {left, bottom}; }
    Vec2 High() const { return {right, top}; }
    bool operator==(const Edges&) const = default;
};
template <> const ValueType& TypeOfValue<Edges>();

// The place and size of a thing on a canvas, in canvas units. Its fields may stand as attributes of the object:
//   <Object name="Title" anchor="top left" at="24 -24" size="400 52"/>
//   <Object name="Panel" anchor="stretch" margins="24 24 24 112"/>
// Without a size it is as large as what stands on it wishes, else 100. Sizes and places are computed when somebody reads them or at the end
// of the frame.
class Rect final : public Component, private PlacementSource {
public:
    static void Describe(Fields<Rect>& f);
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

    // How it is laid out. Setters mark what follows from it.
    const Anchor& GetAnchor() const { return anchor; }
    void SetAnchor(const Anchor& value);
    Vec2 Pivot() const;   // if never set, the middle of the anchors
    void SetPivot(Vec2 value);
    Vec2 AnchoredPosition() const;   // the pivot's distance from the anchors
    void SetAnchoredPosition(Vec2 value);
    Vec3 AnchoredPosition3D() const { return Vec3(AnchoredPosition(), depth); }
    void SetAnchoredPosition3D(Vec3 value);
    Vec2 SizeDelta() const;   // the size beyond what the anchors span
    void SetSizeDelta(Vec2 value);
    Vec2 OffsetMin() const;   // from the lower left anchor to the lower left corner
    Vec2 OffsetMax() const;
    void SetOffsets(Vec2 min, Vec2 max);
    void SetWidth(float width);   // keeps the anchors
    void SetHeight(float height);

    // What came out.
    Area Local() const;   // relative to the pivot
    Vec2 Size() const { return Local().Size(); }
    std::array<Vec3, 4> WorldCorners() const;   // bottom left, top left, top right, bottom right
    Rect* ParentRect() const;

    // Shifted for the eye only, as a pressed button's content is: layout and all of the above know nothing of it.
    void SetNudge(Vec2 value);

    void MarkLayout();          // something that its size depends on has changed
    static void ResolveAll();   // the layout pass; also for code that needs all sizes now

    // For the canvas room: what else stands on the object, while it runs.
    struct Parts {
        Canvas* canvas = nullptr;
        CanvasGroup* canvasGroup = nullptr;
        Clip* clip = nullptr;
        Graphic* graphic = nullptr;
        LayoutGroup* layoutGroup = nullptr;
        LayoutFitter* fitter = nullptr;
    };
    Parts parts;
    static Rect* Of(const Object& object);   // null when it has none that was ever active

    // For layout groups and fitters, by axis (0 across, 1 up). What they give rules until somebody sets the same
    // himself; the rect's own values rest meanwhile.
    void GivePlace(int axis, float fromParentsLowerLeft);
    void GiveSize(int axis, float value);
    float OwnSize(int axis) const;   // NaN when it has none
    bool WantsFit(int axis) const;   // it names no size and hangs on one point: it is as large as its content

private:
    friend class Canvas;
    friend class LayoutPass;
    static constexpr float kNone = std::numeric_limits<float>::quiet_NaN();

    void Resolve() override;
    void Placed(Vec3 position) override;
    void Relinked(bool keepsPlace) override;
    void ChildrenChanged() override;

    void FoldMargins() const;
    void Compute();
    Area Around() const;      // what the anchors divide, relative to the parent's pivot
    Vec2 Reference() const;   // the pivot's place when it lies on the anchors
    float Delta(int axis) const;
    void SetDelta(int axis, float value);
    void MarkPlace();
    void MarkArea();   // its size too, and with it whatever holds on to it
    void Changed();    // by a clip or the debug view

    Anchor anchor;
    mutable Vec2 at{0}, size{kNone};
    Vec2 pivot{kNone};
    mutable Edges margins{kNone, kNone, kNone, kNone};   // in data only: a way to write the two above
    float depth = 0;

    Vec2 givenPlace{kNone}, givenSize{kNone}, nudge{0};
    Area local;
    bool isAttached = false, placePending = true, areaPending = true, layoutPending = false;
    std::int64_t joinedIn = -1;   // the frame in which it came to its parent
    bool keepsSize = false;       // lifted out of a group as it was, until its content changes
};

// Sizes that a thing would like to have, when its rect names none. Images, texts and layout groups answer;
// LayoutElement overrules.
class LayoutWish {
public:
    virtual ~LayoutWish() = default;
    virtual float MinWidth() { return 0; }
    virtual float PreferredWidth() { return 0; }
    virtual float FlexibleWidth() { return -1; }   // −1: no opinion
    virtual float MinHeight() { return 0; }
    virtual float PreferredHeight() { return 0; }   // asked after widths are settled
    virtual float FlexibleHeight() { return -1; }
    virtual int LayoutPriority() { return 0; }
    virtual bool StandsWhenOff() const { return false; }
};

}   // namespace engine
