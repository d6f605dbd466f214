/*
 * Shows a scrolling list of pooled rows and moves its grid so that a chosen row comes into view.
 * SetUp finds the scroll view, the layout group and the size fitter, gives the derived class its
 * turn to get the pool, and then checks the arrangement; it has to succeed before rows are added
 * or scrolled. Show, Refresh and OnDisable take rows from the derived class and give them back.
 * Scroll and ScrollTo work out a target for the grid, which is set at once or approached by
 * OnFrame.
 */
#include "game/ui/widgets/norl_ui_scroll.h"

#include "engine/base/clock.h"
#include "engine/scene/value_types.h"
#include "game/core/frame_norl.h"

namespace korvanta {

void NorlUIScrollBase::Describe(Fields<NorlUIScrollBase>& f) {
    f("maskObject", &NorlUIScrollBase::maskObject);
    f("viewObject", &NorlUIScrollBase::viewObject);
    f("gridObject", &NorlUIScrollBase::gridObject);
    f("noItemsFeedbackContainer", &NorlUIScrollBase::noItemsFeedbackContainer);
    f("scrollAmount", &NorlUIScrollBase::scrollAmount);
}

// --- set-up ---

bool NorlUIScrollBase::SetUp() {
    // Reports a missing part and passes the result on. The tests are chained with ||, so only the
    // first missing part of each group is reported.
    const auto has = [this](bool found, std::string_view what) {
        if (!found) Report("Missing " + std::string(what), *this);
        return found;
    };
    if (!has(static_cast<bool>(maskObject), "mask object") || !has(static_cast<bool>(viewObject), "view object") ||
        !has(static_cast<bool>(gridObject), "grid object"))
        return false;
    scrollRect = maskObject->Get<ScrollView>();
    layoutGroup = gridObject->Get<LayoutGroup>();
    contentSizeFitter = gridObject->Get<SizeFitter>();
    if (!has(static_cast<bool>(scrollRect), "ScrollView on the mask object") ||
        !has(static_cast<bool>(layoutGroup), "layout group on the grid object") ||
        !has(static_cast<bool>(contentSizeFitter), "SizeFitter on the grid object"))
        return false;
    FoundParts();
    Check();
    return true;
}

// Only reports: a badly arranged list still runs. It also sets vertical, which PlaceOf needs for
// grids, so it cannot be left out.
void NorlUIScrollBase::Check() {
    const auto expect = [this](bool holds, const char* text, const Component& about) {
        if (!holds) Report(text, about);
    };
    expect(scrollRect->content == gridObject->Get<Rect>(), "The scrolled content must be the grid object", *scrollRect);
    expect(!(scrollRect->vertical && scrollRect->horizontal), "The list must scroll in one direction only", *scrollRect);
    expect(scrollRect->vertical || scrollRect->horizontal, "The list must scroll in one direction", *scrollRect);
    vertical = scrollRect->vertical;
    if (const auto* grid = dynamic_cast<const GridLayout*>(layoutGroup.Get()); grid && grid->constraintCount == 1) {
        expect(!vertical || grid->constraint != GridLayout::Constraint::FixedColumnCount || grid->startAxis == GridLayout::Axis::Vertical,
               "A grid of one column must be filled vertically", *grid);
        expect(vertical || grid->constraint != GridLayout::Constraint::FixedRowCount || grid->startAxis == GridLayout::Axis::Horizontal,
               "A grid of one row must be filled horizontally", *grid);
    }
    // Without this the content would not get longer with its rows, and there would be nothing to
    // scroll.
    expect((vertical ? contentSizeFitter->vertical : contentSizeFitter->horizontal) != SizeFitter::Mode::Unconstrained,
           "The grid object must grow with its rows in the direction that scrolls", *contentSizeFitter);
    expect(gridObject->Parent() == viewObject.Get(), "The grid object must lie directly below the view object", *this);
    expect(viewObject->Parent() == maskObject.Get(), "The view object must lie directly below the mask object", *this);
}

// --- rows ---

void NorlUIScrollBase::OnDisable() {
    // Hide calls this directly and then switches the object off; a further call finds visible
    // false and returns no row twice.
    if (visible) ReturnItems();
    visible = false;
    smoothScrollTo = false;
}

// Rows are given back first, so that none added while hidden stays in the list twice. A list that
// is already visible is left alone; use Refresh for new contents.
void NorlUIScrollBase::Show() {
    if (visible) return;
    ReturnItems();
    Owner().SetActive(true);
    AddItems();
    SetActive(noItemsFeedbackContainer, RowObjects().empty());
    visible = true;
    smoothScrollTo = false;
}

void NorlUIScrollBase::Hide() {
    OnDisable();
    Owner().SetActive(false);
}

void NorlUIScrollBase::Refresh() {
    if (!visible) return;
    ReturnItems();
    AddItems();
}

void NorlUIScrollBase::LoadPool(const Template& itemTemplate) {
    // Pools are looked up by the name of the template's root object, so the two names must agree.
    // Without a pool, SetUp still succeeds and GetItem gives null.
    const std::string& name = itemTemplate.Root().Name();
    PoolManager* pools = PoolManager::Instance();
    pool = pools ? pools->GetPool(name) : nullptr;
    if (!pool) Report("No pool with item " + name + " found", *this);
}

void NorlUIScrollBase::TakeIn(Object& row) {
    // The parent is set first, because the local place counts from it.
    row.SetParent(gridObject.Get());
    row.SetLocalPlace(Vec3(1), kNoRotation, Vec3(1));
}

// False means that the row has no PooledObject and was left where it is; the caller reports that.
bool NorlUIScrollBase::GiveBack(Object& row) {
    auto* pooled = row.Get<PooledObject>();
    if (pooled) pooled->Return();
    return pooled;
}

// --- scrolling ---

void NorlUIScrollBase::SetHorizontalScrollNormalizedPosition(float h) {
    if (scrollRect) scrollRect->SetNormalizedPosition({h, scrollRect->NormalizedPosition().y});
}

void NorlUIScrollBase::SetScrollNormalizedPosition(Vec2 pos) {
    if (scrollRect) scrollRect->SetNormalizedPosition(pos);
}

void NorlUIScrollBase::ResetScroll() { gridObject->Get<Rect>()->SetAnchoredPosition(Vec2(0)); }

// Replaces a glide under way, and its clock starts again at 0.
void NorlUIScrollBase::Glide(Vec2 target, float seconds) {
    smoothScrollTo = true;
    smoothScrollToPosition = target;
    smoothScrollToTime = 0;
    smoothScrollToDuration = seconds;
}

// A positive amount moves the grid to the right, back towards the first row at 0. Only a
// HorizontalLayout gets a new target; with other layouts the target is where the grid stands now.
void NorlUIScrollBase::Scroll(float amount) {
    Vec2 target = gridObject->Get<Rect>()->AnchoredPosition();
    if (dynamic_cast<HorizontalLayout*>(layoutGroup.Get())) {
        const Rows rows = RowObjects();
        const float last = rows.empty() ? 0 : -rows.back()->LocalPosition().x;
        target = {Clamp(target.x + amount, last - viewObject->Get<Rect>()->Size().x / 2, 0), 0};
    }
    Glide(target, 0.25f);
}

// Where the grid must stand for a row to lie in the middle of the view, without a gap at either end.
Vec2 NorlUIScrollBase::PlaceOf(const Rows& rows, std::size_t index) const {
    const Vec2 view = viewObject->Get<Rect>()->Size();
    const Object &row = *rows[index], &last = *rows.back();
    const Area own = row.Get<Rect>()->Local();
    if (const auto* grid = dynamic_cast<const GridLayout*>(layoutGroup.Get())) {
        const auto count = static_cast<std::size_t>(std::max(1, grid->constraintCount));
        const auto line = static_cast<float>(index / count), lines = static_cast<float>((rows.size() + count - 1) / count);
        const Vec2 step = grid->cellSize + grid->spacing, content = lines * step - grid->spacing;
        if (vertical) return {0, Clamp(line * step.y - view.y / 2 + grid->cellSize.y / 2, 0, content.y - view.y)};
        return {Clamp(-(line * step.x - view.x / 2 + grid->cellSize.x / 2), view.x - content.x, 0), 0};
    }
    if (dynamic_cast<const VerticalLayout*>(layoutGroup.Get())) {
        // Uses the chosen row's own upper half in place of the last row's lower half, so rows are
        // taken to be alike, with the pivot in the middle. Rows 100 high with the last at -950
        // give 50 + 950 = 1000; in a view of 300, a row at -550 then needs 550 - 150 = 400.
        const float content = own.Top() - last.LocalPosition().y;
        return {0, Clamp(-view.y / 2 - row.LocalPosition().y, 0, content - view.y)};
    }
    if (dynamic_cast<const HorizontalLayout*>(layoutGroup.Get())) {
        // The same sideways, with the signs turned: the left edge at -50 and the last row at 950
        // give 1000, and a row at 550 in a view of 300 needs -400.
        const float content = last.LocalPosition().x - own.x;
        return {Clamp(view.x / 2 - row.LocalPosition().x, view.x - content, 0), 0};
    }
    FrameNorl::LogError("Don't know how to scroll " + TypeOf(*layoutGroup).name + " containers");
    // The present place as target means that the grid stays where it is.
    return gridObject->Get<Rect>()->AnchoredPosition();
}

void NorlUIScrollBase::ScrollTo(const Object* item, bool smooth, float smoothDuration) {
    const Rows rows = RowObjects();
    const auto found = std::ranges::find(rows, item);
    // An object that is not among the rows changes nothing, not even a glide under way.
    if (found == rows.end()) return;
    const Vec2 target = PlaceOf(rows, static_cast<std::size_t>(found - rows.begin()));
    // Ends an earlier glide, which would otherwise pull the grid away again after a direct jump.
    smoothScrollTo = false;
    if (smooth) Glide(target, smoothDuration);
    else gridObject->Get<Rect>()->SetAnchoredPosition(target);
}

void NorlUIScrollBase::OnFrame() {
    if (!smoothScrollTo) return;
    smoothScrollToTime += Clock::UnscaledDelta();
    // A duration of 0 counts as finished at once, which avoids dividing by it.
    const float share = smoothScrollToDuration > 0 ? smoothScrollToTime / smoothScrollToDuration : 1;
    Rect& grid = *gridObject->Get<Rect>();
    // The share grows while the start is always the present place, so the grid closes in faster
    // than evenly. In five steps with shares from 0.2 to 1, a distance of 100 shrinks to 80, 48,
    // 19.2, 3.84 and 0.
    grid.SetAnchoredPosition(Lerp(grid.AnchoredPosition(), smoothScrollToPosition, share));
    if (share >= 1) smoothScrollTo = false;
}

// --- a list of plain objects ---

void NorlUIScroll::Describe(Fields<NorlUIScroll>& f) {
    f.Base<NorlUIScrollBase>();
    f("itemTemplate", &NorlUIScroll::itemTemplate);
}

void NorlUIScroll::OnCreate() {
    // Without all its parts the list is never shown from here, so AddItems can count on the grid
    // and the layout group.
    if (SetUp()) Show();
}

void NorlUIScroll::FoundParts() {
    if (itemTemplate) LoadPool(*itemTemplate);
}

// Each row that AddItems makes must pass through here: ReturnItems and RowObjects know only what
// is in items.
void NorlUIScroll::AddItem(Object& item) {
    TakeIn(item);
    items.push_back(item);
}

// The number is ignored here, as every row comes from the same pool; an override can choose by it.
// The caller must expect null.
Object* NorlUIScroll::GetItem(int) {
    PooledObject* row = pool ? pool->Retrieve() : nullptr;
    return row ? &row->Owner() : nullptr;
}

void NorlUIScroll::ReturnItems() {
    for (const auto& item : items)
        if (item) ReturnItem(*item);
    items.clear();
}

void NorlUIScroll::ReturnItem(Object& item) {
    if (!GiveBack(item)) FrameNorl::LogError("Item " + item.ToText() + " has no PooledObject and cannot be returned", item.ToText());
}

// Leaves out rows that are gone, so an index into the result need not match one into items.
// PlaceOf counts lines by this list.
NorlUIScrollBase::Rows NorlUIScroll::RowObjects() const {
    Rows rows;
    for (const auto& item : items)
        if (item) rows.push_back(item.Get());
    return rows;
}

void NorlUIScroll::Report(const std::string& text, const Component& about) const { FrameNorl::LogError(text, about.ToText()); }

}   // namespace korvanta
