/*
 * Measures what a group of rects needs and then places its members, in a line or in cells. Total
 * keeps one measured size per axis, padding included, until Forget or ForgetWishes drops it;
 * Measure and Place are what each kind of group brings along. Widths have to be settled before
 * heights, because a grid's rows and a text's height depend on them. Put is the one way in which
 * members get their sizes and places.
 */
#include "engine/canvas/layout_group.h"

#include "engine/canvas/layout_pass.h"
#include "engine/scene/value_types.h"

namespace engine {

void LayoutGroup::Describe(Fields<LayoutGroup>& f) {
    f("padding", &LayoutGroup::padding, &LayoutGroup::Changed);
    f("align", &LayoutGroup::align, &LayoutGroup::Changed);
}

void LayoutGroup::OnEnable() {
    rect = &Owner().GetOrAdd<Rect>();
    rect->parts.layoutGroup = this;
    rests = false;
    Changed();
}

void LayoutGroup::OnDisable() {
    if (Owner().IsActive()) {
        // Both totals are brought up to date while the group still counts as on. Once rests is
        // set, Total hands out the stored numbers and measures no more.
        for (const int axis : {0, 1}) Total(axis);   // after what was asked of it before
        rests = true;
    }
    rect->parts.layoutGroup = nullptr;
    rect->MarkLayout();
}

void LayoutGroup::Changed() {
    // Fields may be set before the group was ever enabled, when there is no rect yet to mark.
    if (rect) rect->MarkLayout();
}

void LayoutGroup::Forget() {
    known = {};
    knowsMembers = false;
}

// Lists the members in the order of the children, once until Forget. Children that are inactive or
// have no rect are left out, and ignoresLayout counts only while its element is running.
const std::vector<Rect*>& LayoutGroup::Members() {
    if (knowsMembers) return members;
    knowsMembers = true;
    members.clear();
    for (const Object* child : Owner().Children()) {
        Rect* member = child->IsActive() ? Rect::Of(*child) : nullptr;
        const LayoutElement* element = member ? child->Get<LayoutElement>() : nullptr;
        if (member && !(element && element->IsRunning() && element->ignoresLayout)) members.push_back(member);
    }
    return members;
}

const LayoutSize& LayoutGroup::Total(int axis) {
    static const LayoutSize none;
    if (!rect) return none;   // it has never been active
    const auto at = static_cast<std::size_t>(axis);
    if (rests) return totals[at];
    // During a pass this returns at once, so groups can ask each other for totals while they are
    // being arranged.
    LayoutPass::Run();   // heights are asked after widths are settled
    // The axis is marked as known before it is measured, so a question that comes back here
    // meanwhile gets the stored total instead of measuring without end.
    if (!std::exchange(known[at], true)) {
        totals[at] = Measure(axis);
        const float around = axis == 0 ? padding.left + padding.right : padding.bottom + padding.top;
        totals[at].least += around;
        totals[at].preferred += around;
    }
    return totals[at];
}

float LayoutGroup::Inner(int axis) const { return (rect->Size() - padding.Low() - padding.High())[axis]; }

void LayoutGroup::Put(Rect& member, int axis, float fromStart, float size) {
    member.GiveSize(axis, size);
    // Rects count upwards but groups downwards: in a rect 300 high, a member of 50 that begins 20
    // from the top is placed at 230.
    member.GivePlace(axis, axis == 0 ? fromStart : rect->Size().y - fromStart - size);
}

// --- in a line ---

void LinearLayout::Describe(Fields<LinearLayout>& f) {
    f.Base<LayoutGroup>();
    // Changed belongs to the base class, so its pointer is converted to the type that goes with
    // this class's fields.
    const auto changed = static_cast<void (LinearLayout::*)()>(&LayoutGroup::Changed);
    f("spacing", &LinearLayout::spacing, changed);
    f("controlsWidth", &LinearLayout::controlsWidth, changed);
    f("controlsHeight", &LinearLayout::controlsHeight, changed);
    f("expandsWidth", &LinearLayout::expandsWidth, changed);
    f("expandsHeight", &LinearLayout::expandsHeight, changed);
    f("sameSizes", &LinearLayout::sameSizes, changed);
}

// Fills the wishes in the order of Members, which Place relies on when it pairs the two by index.
LayoutSize LinearLayout::Measure(int axis) {
    LayoutSize sum, largest;
    auto& all = wishes[axis];
    all.clear();
    for (Rect* member : Members()) {
        LayoutSize& wish = all.emplace_back();
        if (Controls(axis)) {
            wish = WishOf(*member, axis);
        } else {
            // A member that keeps its own size is fitted first, so that its present size is what
            // counts, as least and preferred alike.
            FitSize(*member, axis);
            wish.least = wish.preferred = member->Size()[axis];
        }
        sum = {sum.least + wish.least, sum.preferred + wish.preferred, sum.flexible + wish.flexible};
        largest = {std::max(largest.least, wish.least), std::max(largest.preferred, wish.preferred),
                   std::max(largest.flexible, wish.flexible)};
    }
    // Across the line the largest member decides. An empty group returns here too, before the gaps
    // would come out as −1 times the spacing.
    if (axis != along || Members().empty()) return largest;
    const auto count = static_cast<float>(Members().size());
    const float gaps = spacing * (count - 1);
    // Three members whose largest prefers 50, with a spacing of 10, ask for 3 × 50 + 20 = 170.
    if (sameSizes) return {largest.least * count + gaps, largest.preferred * count + gaps, sum.flexible};
    return {sum.least + gaps, sum.preferred + gaps, sum.flexible};
}

void LinearLayout::Place(int axis) {
    if (!Controls(axis)) ForgetWishes(axis);   // members may have grown with it
    // Total comes before the wishes are read, since it is what measures them anew after they were
    // forgotten.
    const LayoutSize& total = Total(axis);
    const auto& all = wishes[axis];
    const float room = Inner(axis), start = PaddingBefore(axis), share = AlignShare(axis);
    // How a group spreads its members says nothing of its own size, so this is no part of their wishes.
    const float leastFlexible = (axis == 0 ? expandsWidth : expandsHeight) ? 1 : 0;
    const auto flexible = [leastFlexible](const LayoutSize& wish) { return std::max(wish.flexible, leastFlexible); };
    const auto put = [&](Rect& member, float from, float size) {
        const float own = Controls(axis) ? size : member.Size()[axis];
        // A member that keeps its size is aligned within its slot: 60 in a slot of 100, centred,
        // begins 20 further on.
        Put(member, axis, from + (size - own) * share, own);
    };
    if (axis != along) {
        for (std::size_t i = 0; i < all.size(); ++i) {
            // A flexible member fills the room, another stops at what it prefers, and neither goes
            // below its least. With least 50 and preferred 120, a room of 200 gives 200 or 120,
            // and a room of 30 gives 50.
            const float size = Clamp(room, all[i].least, flexible(all[i]) > 0 ? std::max(room, all[i].least) : all[i].preferred);
            put(*Members()[i], start + (room - size) * share, size);
        }
        return;
    }
    if (sameSizes) {
        const auto count = static_cast<float>(Members().size());
        // There is one gap fewer than members, hence the added spacing: a room of 320 with gaps of
        // 10 gives three members (320 + 10) / 3 − 10 = 100 each.
        const float size = (room + spacing) / std::max(1.0f, count) - spacing;
        for (std::size_t i = 0; i < Members().size(); ++i) put(*Members()[i], start + static_cast<float>(i) * (size + spacing), size);
        return;
    }
    float allFlexible = 0;
    for (const LayoutSize& wish : all) allFlexible += flexible(wish);
    // The total includes the padding, so it is compared with the whole size and not with the inner
    // one.
    const float left = GetRect().Size()[axis] - total.preferred;
    // Short of room, all shrink from what they prefer towards the least they need.
    const float shrink = total.preferred > total.least ? Clamp01(-left / (total.preferred - total.least)) : 0;
    // Alignment matters only when room is left that nobody takes; otherwise the line begins at its
    // start and, when even the least does not fit, runs over the end.
    float from = start + (allFlexible > 0 || left < 0 ? 0 : left * share);
    for (std::size_t i = 0; i < all.size(); ++i) {
        // If 300 is preferred, 200 least and 250 there, each goes halfway to its least. If 90 is
        // left over, flexible shares of 1 and 2 add 30 and 60.
        const float size =
            Lerp(all[i].preferred, all[i].least, shrink) + (left > 0 && allFlexible > 0 ? left * flexible(all[i]) / allFlexible : 0);
        put(*Members()[i], from, size);
        from += size + spacing;
    }
}

// --- in cells ---

void GridLayout::Describe(Fields<GridLayout>& f) {
    f.Base<LayoutGroup>();
    const auto changed = static_cast<void (GridLayout::*)()>(&LayoutGroup::Changed);
    f("cellSize", &GridLayout::cellSize, changed);
    f("spacing", &GridLayout::spacing, changed);
    f("constraint", &GridLayout::constraint, changed);
    f("constraintCount", &GridLayout::constraintCount, changed).Range(1, 1000);
    f("startAxis", &GridLayout::startAxis, changed);
    f("fillsWidth", &GridLayout::fillsWidth, changed);
}

// Rounds up: 7 cells at 3 per line take 3 lines.
static int LinesFor(std::size_t cells, int perLine) { return (static_cast<int>(cells) + perLine - 1) / perLine; }

int GridLayout::Columns() {
    const int count = std::max(1, constraintCount);
    if (constraint == Constraint::FixedColumnCount) return count;
    if (constraint == Constraint::FixedRowCount) return std::max(1, LinesFor(Members().size(), count));
    const float step = cellSize.x + spacing.x;
    // The last column needs no gap after it: a width of 320 holds three cells of 100 with gaps of
    // 10. The small addition keeps rounding from losing a column that just fits, and a step of
    // zero or less gives one column.
    return step > 0 ? std::max(1, ToInt((Inner(0) + spacing.x + 0.001f) / step)) : 1;
}

int GridLayout::Rows() {
    const int rows = LinesFor(Members().size(), Columns());
    // Filled downwards, each column but the last takes all the rows there may be.
    const bool fillsRows = constraint == Constraint::FixedRowCount && startAxis == Axis::Vertical;
    // At least one row, even without members, as Place divides by this number.
    return std::max(1, fillsRows ? std::min(std::max(1, constraintCount), static_cast<int>(Members().size())) : rows);
}

float GridLayout::CellSize(int axis) {
    return axis == 0 && fillsWidth ? (Inner(0) + spacing.x) / static_cast<float>(Columns()) - spacing.x : cellSize[axis];
}

// Heights depend on the number of columns, which in a flexible grid comes from the present width.
LayoutSize GridLayout::Measure(int axis) {
    const auto cells = [&](int count) {
        return static_cast<float>(count) * (cellSize[axis] + spacing[axis]) - (count > 0 ? spacing[axis] : 0);
    };
    const std::size_t count = Members().size();
    if (axis == 1) {
        const float height = cells(count ? Rows() : 0);
        return {height, height, 0};
    }
    if (constraint != Constraint::Flexible) return {cells(Columns()), cells(Columns()), 0};
    // A flexible grid can do with one column but prefers to be about square: 10 cells ask for 4
    // columns.
    return {cells(count ? 1 : 0), cells(static_cast<int>(std::ceil(std::sqrt(static_cast<float>(count))))), 0};
}

void GridLayout::Place(int axis) {
    const int count = static_cast<int>(Members().size()), columns = Columns(), rows = Rows();
    // A last line that is not full still begins where the others do.
    const int used = axis == 0 ? std::min(columns, std::max(1, count)) : rows;
    const float size = CellSize(axis), step = size + spacing[axis], all = static_cast<float>(used) * step - spacing[axis];
    const float start = PaddingBefore(axis) + (Inner(axis) - all) * AlignShare(axis);
    const bool acrossFirst = startAxis == Axis::Horizontal;
    for (int i = 0; i < count; ++i) {
        // With three columns filled across, member 5 stands in column 2, row 1; with three rows
        // filled downwards, in column 1, row 2. All count from 0.
        const int column = acrossFirst ? i % columns : i / rows, row = acrossFirst ? i / columns : i % rows;
        const int cell = axis == 0 ? column : row;
        Put(*Members()[i], axis, start + static_cast<float>(cell) * step, size);
    }
}

}   // namespace engine
