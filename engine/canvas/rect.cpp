/*
 * Reads and writes anchors and edges as text, and works out where a rectangle lies from its
 * anchors, pivot, offset and size within its parent's area. Changes only mark it and what depends
 * on it; Local computes when somebody asks, which resolves the parents first. What a layout gives
 * through GivePlace and GiveSize goes before the rectangle's own values until a setter drops it.
 * The layout pass has to run before a result is read, as it may still give such values.
 */
#include "engine/canvas/rect.h"

#include "engine/base/clock.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/layout_group.h"
#include "engine/canvas/layout_pass.h"
#include "engine/canvas/size_watch.h"
#include "engine/scene/value_types.h"

namespace engine {

namespace {

// One part that is not a number makes the whole text invalid.
std::optional<std::vector<float>> ReadNumberList(std::string_view text) {
    std::vector<float> numbers;
    for (const auto& part : Split(text, " ", false)) {
        const auto number = ParseMeasure(part);
        if (!number) return std::nullopt;
        numbers.push_back(*number);
    }
    return numbers;
}

// Four numbers are min x, min y, max x, max y. With words, "top stretch" gives y from 1 to 1 and x
// from 0 to 1.
std::optional<Anchor> ReadAnchor(std::string_view text) {
    const auto words = Split(text, " ", false);
    if (const auto n = ReadNumberList(text); n && n->size() == 4) return Anchor{{(*n)[0], (*n)[1]}, {(*n)[2], (*n)[3]}};
    if (words.empty() || words.size() > 2) return std::nullopt;
    Anchor anchor;
    std::array<bool, 2> named{};
    // Axis 0 is across, 1 is up. False means the axis was set before, which rejects "left right".
    const auto hold = [&](int axis, float min, float max) {
        anchor.min[axis] = min, anchor.max[axis] = max;
        return !std::exchange(named[axis], true);
    };
    // First those that name their axis; "center" and "stretch" are for what is left.
    for (const auto& word : words) {
        const bool low = word == "left" || word == "bottom", high = word == "right" || word == "top";
        // The tests serve as numbers: "top" sets axis 1 to 1 and 1, "left" sets axis 0 to 0 and 0.
        if ((low || high) && !hold(word == "bottom" || word == "top", high, high)) return std::nullopt;
    }
    for (const auto& word : words) {
        if (word == "left" || word == "right" || word == "top" || word == "bottom") continue;
        if (word != "center" && word != "stretch") return std::nullopt;
        const float min = word == "center" ? 0.5f : 0, max = word == "center" ? 0.5f : 1;
        const bool isAlone = words.size() == 1;
        // The first flag picks the free axis: across if that is not yet named, else up. So "top
        // center" centres across and "left center" centres upwards. A word that stands alone sets
        // both.
        if (!hold(named[0], min, max) || (isAlone && !hold(1, min, max))) return std::nullopt;
    }
    return anchor;
}

// Written as four numbers, which ReadAnchor takes back, even if it was read from words.
std::string WriteAnchor(const Anchor& a) { return Format("{0} {1} {2} {3}", a.min.x, a.min.y, a.max.x, a.max.y); }

std::optional<Edges> ReadEdges(std::string_view text) {
    const auto n = ReadNumberList(text);
    if (!n) return std::nullopt;
    // One number is for all sides. Two are across and up: "8 4" gives left 8, bottom 4, right 8,
    // top 4.
    if (n->size() == 1) return Edges{(*n)[0], (*n)[0], (*n)[0], (*n)[0]};
    if (n->size() == 2) return Edges{(*n)[0], (*n)[1], (*n)[0], (*n)[1]};
    if (n->size() == 4) return Edges{(*n)[0], (*n)[1], (*n)[2], (*n)[3]};
    return std::nullopt;
}

std::string WriteEdges(const Edges& e) { return Format("{0} {1} {2} {3}", e.left, e.bottom, e.right, e.top); }

// On such an axis the size follows the parent, and the rectangle's own size is what is added to
// the span.
bool IsSpanned(const Anchor& anchor, int axis) { return anchor.min[axis] != anchor.max[axis]; }

}   // namespace

template <> const ValueType& TypeOfValue<Anchor>() {
    static const PlainType<Anchor, ReadAnchor, WriteAnchor> type(
        "left, right, top, bottom, center or stretch, up to two of them, or four numbers");
    return type;
}
template <> const ValueType& TypeOfValue<Edges>() {
    static const PlainType<Edges, ReadEdges, WriteEdges> type("one, two or four numbers: left, bottom, right, top");
    return type;
}

// Setting any of these fields goes through Changed, which drops what a layout gave.
void Rect::Describe(Fields<Rect>& f) {
    f("anchor", &Rect::anchor, &Rect::Changed);
    f("pivot", &Rect::pivot, &Rect::Changed);
    f("at", &Rect::at, &Rect::Changed);
    f("size", &Rect::size, &Rect::Changed);
    f("margins", &Rect::margins, &Rect::Changed);
    f("depth", &Rect::depth, &Rect::Changed);
}

void Rect::OnCreate() {
    // From here on Of finds this rectangle and changes around it are passed on, so Compute may
    // begin to keep its results.
    Owner().SetPlacementSource(this);
    isAttached = true;
    Owner().Moved();
}

void Rect::OnEnable() {
    SizeWatch::Wake();
    // The parent's group has to lay out anew with one more child; OnDisable does the same for one
    // less.
    if (Rect* above = ParentRect()) above->ChildrenChanged();
}
void Rect::OnDisable() {
    if (Rect* above = ParentRect()) above->ChildrenChanged();
}

void Rect::OnDestroy() { Owner().SetPlacementSource(nullptr); }

// The cast is valid as long as nothing but a Rect registers as a placement source.
Rect* Rect::Of(const Object& object) { return static_cast<Rect*>(object.GetPlacementSource()); }

Rect* Rect::ParentRect() const {
    const Object* parent = Owner().Parent();
    if (!parent) return nullptr;
    Rect* above = Of(*parent);
    // A parent that is not active may not have registered its rectangle yet, so it is looked up
    // among its components.
    return above || parent->IsActive() ? above : parent->Get<Rect>();
}

// --- how it is laid out ---

// Where the anchors span something the margins decide; where they hold on to an edge, its margin is the distance.
void Rect::FoldMargins() const {
    // Margins are a way to enter place and size. They are turned into these once, and a left
    // margin without a number marks that as done.
    if (std::isnan(margins.left)) return;
    const Vec2 low = margins.Low(), high = margins.High(), share = Pivot();
    for (int axis = 0; axis < 2; ++axis) {
        if (IsSpanned(anchor, axis)) {
            // With margins 10 and 30 and the pivot at 0.5 the size becomes −40 and the place −10.
            // In a parent 200 wide this gives a width of 160 that starts 10 from the low edge.
            size[axis] = -low[axis] - high[axis];
            at[axis] = low[axis] + share[axis] * size[axis];
        } else if (anchor.min[axis] == 0 && low[axis] != 0) {
            // A margin of 0 leaves the place as it was given. Between the edges, as with centred
            // anchors, margins have no effect.
            at[axis] = low[axis];
        } else if (anchor.min[axis] == 1 && high[axis] != 0) {
            at[axis] = -high[axis];
        }
    }
    margins.left = kNone;
}

// Without a size of its own a spanned axis just fills the span, any other gets 100.
float Rect::Delta(int axis) const { return !std::isnan(size[axis]) ? size[axis] : IsSpanned(anchor, axis) ? 0.0f : 100.0f; }

// Without a pivot of its own it is the middle of the anchors: 0 for left, 1 for right, 0.5 for
// stretch.
Vec2 Rect::Pivot() const { return std::isnan(pivot.x) ? (anchor.min + anchor.max) / 2.0f : pivot; }

Area Rect::Around() const {
    const Rect* above = ParentRect();
    // Local brings the parent up to date first. Without a parent the area is empty and the anchors
    // have no effect.
    return above ? above->Local() : Area{};
}

// The point from which the place is measured. For a parent from −100 to 100, full span and a pivot
// of 0.5 it is 0.
Vec2 Rect::Reference() const {
    const Area around = Around();
    return Vec2(around.x, around.y) + around.Size() * (anchor.min + (anchor.max - anchor.min) * Pivot());
}

void Rect::SetAnchor(const Anchor& value) {
    // Has to come before the change: the margins are read by the anchors and pivot they were given
    // for.
    FoldMargins();
    if (anchor == value) return;
    anchor = value;
    givenPlace = givenSize = Vec2(kNone);
    MarkArea();
    MarkLayout();
}

void Rect::SetPivot(Vec2 value) {
    FoldMargins();
    if (pivot == value) return;
    pivot = value;
    MarkArea();
}

Vec2 Rect::AnchoredPosition() const {
    LayoutPass::Run();   // a group may still have to give it its place
    FoldMargins();
    if (std::isnan(givenPlace.x) && std::isnan(givenPlace.y)) return at;
    // A group has decided the place, so it is worked back from the object's position by taking off
    // nudge and reference point.
    return Vec2(Owner().LocalPosition()) - nudge - Reference();
}

void Rect::SetAnchoredPosition(Vec2 value) {
    FoldMargins();
    // An equal value still counts while a layout's place is in force, because setting it takes
    // that place away.
    if (at == value && std::isnan(givenPlace.x) && std::isnan(givenPlace.y)) return;
    at = value;
    givenPlace = Vec2(kNone);
    MarkPlace();
    // The group has to lay out again, since its given place has just been dropped.
    if (const Rect* above = ParentRect(); above && above->parts.layoutGroup) MarkLayout();
}

void Rect::SetAnchoredPosition3D(Vec3 value) {
    // Marked on its own, as the call below returns early when only the depth has changed.
    if (depth != value.z) depth = value.z, MarkPlace();
    SetAnchoredPosition(Vec2(value));
}

Vec2 Rect::SizeDelta() const {
    LayoutPass::Run();
    FoldMargins();
    const auto delta = [this](int axis) {
        // A given size is turned back into what it adds to the span: 150 in a fully spanned parent
        // of 200 is −50.
        return std::isnan(givenSize[axis]) ? Delta(axis) : Size()[axis] - Around().Size()[axis] * (anchor.max[axis] - anchor.min[axis]);
    };
    return {delta(0), delta(1)};
}

void Rect::SetSizeDelta(Vec2 value) {
    SetDelta(0, value.x);
    SetDelta(1, value.y);
}

void Rect::SetDelta(int axis, float value) {
    FoldMargins();
    if (size[axis] == value && std::isnan(givenSize[axis])) return;
    size[axis] = value;
    givenSize[axis] = kNone;
    MarkArea();
    MarkLayout();
}

// The offsets are the low and high corners measured from the anchors. Size 100, pivot 0.5 and
// place 20 give −30 and 70, and SetOffsets turns these back into 100 and 20.
Vec2 Rect::OffsetMin() const { return AnchoredPosition() - SizeDelta() * Pivot(); }
Vec2 Rect::OffsetMax() const { return AnchoredPosition() + SizeDelta() * (1.0f - Pivot()); }

void Rect::SetOffsets(Vec2 min, Vec2 max) {
    SetSizeDelta(max - min);
    SetAnchoredPosition(min + (max - min) * Pivot());
}

// The span's part is taken off: a width of 150 over a full span of 200 is stored as −50. Without a
// span it is stored as it is.
void Rect::SetWidth(float width) { SetDelta(0, width - Around().width * (anchor.max.x - anchor.min.x)); }
void Rect::SetHeight(float height) { SetDelta(1, height - Around().height * (anchor.max.y - anchor.min.y)); }

// Measured from the parent's low corner to this rectangle's low edge, not to the pivot. It asks
// for no new layout, or the pass that gives places would set off the next one.
void Rect::GivePlace(int axis, float value) {
    if (givenPlace[axis] == value) return;
    givenPlace[axis] = value;
    MarkPlace();
}

void Rect::GiveSize(int axis, float value) {
    if (givenSize[axis] == value) return;
    givenSize[axis] = value;
    // Children that span this one must follow the new size, so the area is marked and not just the
    // place.
    MarkArea();
}

float Rect::OwnSize(int axis) const {
    FoldMargins();
    return IsSpanned(anchor, axis) ? kNone : size[axis];
}

// True when nobody has set a size on this axis. A size kept after a change of parent and a canvas
// that fills the view rule it out.
bool Rect::WantsFit(int axis) const {
    return !keepsSize && !IsSpanned(anchor, axis) && std::isnan(OwnSize(axis)) && !(parts.canvas && parts.canvas->FillsView());
}

// An extra shift on top of the result. Place and layout do not know of it, and AnchoredPosition
// takes it off again.
void Rect::SetNudge(Vec2 value) {
    if (nudge == value) return;
    nudge = value;
    MarkPlace();
}

// --- what came out ---

void Rect::Compute() {
    FoldMargins();
    // Before it first wakes nobody tells it of changes around it, so nothing is kept.
    placePending = areaPending = !isAttached;
    const Vec2 share = Pivot();
    // A canvas that fills the view has no anchors to follow, so its place is used as it is; Placed
    // leaves out the reference point in the same case.
    Vec2 place = at, extent(0);
    if (parts.canvas && parts.canvas->FillsView()) {
        extent = parts.canvas->Size();
    } else {
        const Area around = Around();
        const Vec2 corner{around.x, around.y};
        for (int axis = 0; axis < 2; ++axis) {
            const float low = corner[axis] + anchor.min[axis] * around.Size()[axis];
            const float span = (anchor.max[axis] - anchor.min[axis]) * around.Size()[axis];
            // The extent comes before the place, because a given place needs it. With a parent
            // from −100 to 100, a given place of 10, size 100 and pivot 0.5, the pivot lands at
            // −100 + 10 + 50 = −40 and the low edge at −90.
            extent[axis] = std::isnan(givenSize[axis]) ? span + Delta(axis) : givenSize[axis];
            place[axis] = std::isnan(givenPlace[axis]) ? low + span * share[axis] + at[axis]
                                                       : corner[axis] + givenPlace[axis] + share[axis] * extent[axis];
        }
    }
    // The origin is the pivot: 100 by 40 with a pivot of 0 and 1 gives x 0, y −40.
    local = {-share.x * extent.x, -share.y * extent.y, extent.x, extent.y};
    Put(Owner(), Vec3(place + nudge, depth));
}

void Rect::Resolve() {
    // Comes first, as the pass may give a new place or size and so set the marks tested next.
    LayoutPass::Run();
    if (placePending || areaPending) Compute();
}

Area Rect::Local() const {
    const_cast<Rect*>(this)->Resolve();
    return local;
}

// Bottom left, top left, top right, bottom right.
std::array<Vec3, 4> Rect::WorldCorners() const {
    const Area area = Local();
    const Object& owner = Owner();
    return {owner.ToWorld({area.x, area.y, 0}), owner.ToWorld({area.x, area.Top(), 0}), owner.ToWorld({area.Right(), area.Top(), 0}),
            owner.ToWorld({area.Right(), area.y, 0})};
}

void Rect::ResolveAll() {
    // Canvases get their size before the pass, because everything below is measured from it.
    Canvas::FitAll();
    LayoutPass::Run();
}

// --- what changes it ---

void Rect::Placed(Vec3 position) {
    // The reverse of Compute: somebody has set the object's position, and it is turned back into a
    // place. With the reference point at 50, position 70 is stored as 20.
    FoldMargins();
    depth = position.z;
    givenPlace = Vec2(kNone);
    at = Vec2(position) - nudge;
    if (!parts.canvas || !parts.canvas->FillsView()) at -= Reference();
    // Who puts a thing into a group and then at its origin leaves the place to the group.
    if (joinedIn != Clock::Frame()) return;
    if (const Rect* above = ParentRect(); above && above->parts.layoutGroup) MarkLayout();
}

void Rect::Relinked(bool keepsPlace) {
    // The sum has a number only if both sizes were given. WantsFit then leaves them alone until
    // MarkLayout lifts this.
    keepsSize = keepsPlace && !std::isnan(givenSize.x + givenSize.y);
    joinedIn = Clock::Frame();
    MarkArea();
}

void Rect::ChildrenChanged() {
    // Without a group the children have no say in how this one is laid out.
    if (parts.layoutGroup) MarkLayout();
}

void Rect::Changed() {
    givenPlace = givenSize = Vec2(kNone);
    MarkArea();
    MarkLayout();
}

void Rect::MarkPlace() {
    placePending = true;
    Owner().Moved();
}

void Rect::MarkArea() {
    // Stands before the early return, so a rectangle that is already marked still asks for its
    // layout.
    if (parts.layoutGroup || parts.fitter || WantsFit(1)) LayoutPass::Request(*this);   // texts wrap anew
    if (areaPending) return;
    // Set before the walk down. A marked rectangle has marked its children already, so repeated
    // changes do not go through the whole tree again.
    areaPending = true;
    SizeWatch::Wake();
    MarkPlace();
    for (const Object* child : Owner().Children()) {
        Rect* below = Of(*child);
        if (!below) continue;
        // A child that spans the parent changes its size too, unless a layout gave it one. The
        // others keep their size and just move with the anchors.
        const auto follows = [below](int axis) { return IsSpanned(below->anchor, axis) && std::isnan(below->givenSize[axis]); };
        if (follows(0) || follows(1)) below->MarkArea();
        else below->MarkPlace();
        if (below->parts.fitter && below->parts.fitter->FollowsParent()) LayoutPass::Request(*below);
    }
}

// Climbs as long as the parents are groups and asks for the topmost, since a new size deep inside
// can change every group around it. For a text in a row in a column, the column is laid out.
void Rect::MarkLayout() {
    Rect* top = this;
    keepsSize = false;
    // Forgets what the group has measured, or it would lay out with old sizes.
    if (parts.layoutGroup) parts.layoutGroup->Forget();
    for (Rect* above = ParentRect(); above && above->parts.layoutGroup; above = above->ParentRect()) {
        above->parts.layoutGroup->Forget();
        above->keepsSize = false;
        top = above;
    }
    // Nobody here arranges or fits anything, so the marks on place and area are enough.
    if (!top->parts.layoutGroup && !top->parts.fitter && !top->WantsFit(0) && !top->WantsFit(1)) return;
    LayoutPass::Request(*top);
    top->Owner().Moved();   // whoever reads a place below must find the outcome
}

}   // namespace engine
