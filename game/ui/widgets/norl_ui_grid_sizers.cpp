/*
 * Fits the cells, gaps or column counts of grids to the room at hand. Three of the types are grids
 * and write their own fields; NorlUIGridLayoutGroupCellSizer is a separate component that writes
 * into the GridLayout on its own object. They differ in when they work: at the start, whenever the
 * size changes, every frame, or once after a short wait. New values are followed by Changed, which
 * has to come after the last of them.
 */
#include "game/ui/widgets/norl_ui_grid_sizers.h"

#include "engine/base/clock.h"
#include "engine/canvas/size_watch.h"
#include "engine/scene/value_types.h"

namespace korvanta {

// --- a fixed number of columns ---

void NorlUIGridLayoutGroupAutoCellSizer::Describe(Fields<NorlUIGridLayoutGroupAutoCellSizer>& f) {
    f.Base<GridLayout>();
    f("minCellWidth", &NorlUIGridLayoutGroupAutoCellSizer::minCellWidth);
    f("maxCellWidth", &NorlUIGridLayoutGroupAutoCellSizer::maxCellWidth);
    // Both maxCellHeight and fixedColumns are divisors in UpdateCellSize, so neither may be 0.
    f("maxCellHeight", &NorlUIGridLayoutGroupAutoCellSizer::maxCellHeight).Range(1, 10000);
    f("minSpacingX", &NorlUIGridLayoutGroupAutoCellSizer::minSpacingX);
    f("maxSpacingX", &NorlUIGridLayoutGroupAutoCellSizer::maxSpacingX);
    f("minSpacingY", &NorlUIGridLayoutGroupAutoCellSizer::minSpacingY);
    f("maxSpacingY", &NorlUIGridLayoutGroupAutoCellSizer::maxSpacingY);
    f("fixedColumns", &NorlUIGridLayoutGroupAutoCellSizer::fixedColumns).Range(1, 100);
}

// Starts from the largest cell and gaps each time, so a grid that has gained room grows again.
// Height never shrinks the cells: it follows from the width, and only the vertical gap gives way.
void NorlUIGridLayoutGroupAutoCellSizer::UpdateCellSize() {
    constraint = Constraint::FixedColumnCount;
    constraintCount = fixedColumns;
    const float aspect = maxCellWidth / maxCellHeight, columns = static_cast<float>(fixedColumns);
    const Vec2 room = GetRect().Size() - padding.Low() - padding.High();

    float cell = maxCellWidth, spacingX = maxSpacingX;
    // With 3 columns, cells of 150, gaps from 20 down to 10 and 460 of room, the gap first falls
    // to 10 (470 is still too wide), then the cell falls to 146, as 3 * 146 + 2 * 10 = 458. At
    // minCellWidth the loop gives up, even if the row is still too wide.
    while (cell * columns + spacingX * (columns - 1) > room.x) {
        if (spacingX > minSpacingX) {
            spacingX = std::max(spacingX - REDUCE_UNIT, minSpacingX);
        } else {
            cell = std::max(cell - REDUCE_UNIT, minCellWidth);
            if (cell == minCellWidth) break;
        }
    }
    // A last row that is not full may hang over.
    const float rows = static_cast<float>(static_cast<int>(Owner().Children().size()) / fixedColumns), height = cell / aspect;
    float spacingY = maxSpacingY;
    while (height * rows + (rows - 1) * spacingY > room.y) {
        spacingY = std::max(spacingY - REDUCE_UNIT, minSpacingY);
        if (spacingY == minSpacingY) break;
    }
    cellSize = {cell, height};
    spacing = {spacingX, spacingY};
    Changed();
}

// --- as many columns as fit ---

void NorlUIGridLayoutGroupAutoWidth::Describe(Fields<NorlUIGridLayoutGroupAutoWidth>& f) {
    f.Base<GridLayout>();
    f("minSpacing", &NorlUIGridLayoutGroupAutoWidth::minSpacing);
    f("maxSpacing", &NorlUIGridLayoutGroupAutoWidth::maxSpacing);
    f("minColumns", &NorlUIGridLayoutGroupAutoWidth::minColumns).Range(1, 100);
    f("maxColumns", &NorlUIGridLayoutGroupAutoWidth::maxColumns).Range(1, 100);
}

// AutoWidth sets only the count, so the kind of constraint has to be fixed here; minColumns serves
// until AutoWidth first runs.
void NorlUIGridLayoutGroupAutoWidth::OnStart() {
    constraint = Constraint::FixedColumnCount;
    constraintCount = minColumns;
    SizeWatch::Follow(GetRect(), {this, &NorlUIGridLayoutGroupAutoWidth::AutoWidth});
}

void NorlUIGridLayoutGroupAutoWidth::SetXSpacing(float value) {
    // The lower bound is applied last, so minSpacing wins if the two bounds cross.
    spacing.x = std::max(std::min(value, maxSpacing), minSpacing);
    Changed();
}

float NorlUIGridLayoutGroupAutoWidth::SpaceBetweenCells(int amount, float availableWidth) const {
    const float left = availableWidth - static_cast<float>(amount) * cellSize.x;
    // A single column has no gap, which also avoids a division by 0.
    return left > 0 && amount > 1 ? left / static_cast<float>(amount - 1) : 0;
}

void NorlUIGridLayoutGroupAutoWidth::AutoWidth() {
    width = GetRect().Size().x;
    const float available = width - padding.left - padding.right;
    const int fit = static_cast<int>(std::floor(available / cellSize.x));
    int columns = std::min(fit, maxColumns);
    float space = fit > maxColumns ? SpaceBetweenCells(columns, available) : 0;
    // Too many columns fit: 1000 of room and cells of 150 would hold 6, so 5 remain with gaps of
    // 250 / 4 = 62.5. Otherwise columns are dropped until the gap is wide enough: 720 gives 4
    // columns with gaps of 40, but 700 would leave only 33.3 and ends at 3 columns, where
    // SetXSpacing lifts the gap to the minimum of 35.
    if (fit <= maxColumns) {
        for (; columns > minColumns; --columns)
            if ((space = SpaceBetweenCells(columns, available)) >= minSpacing) break;
    }
    constraintCount = std::max(1, columns);   // a rect narrower than a cell still has a column
    SetXSpacing(space);
    OnAutoWidth();
}

// --- as large as a share of another rect ---

void NorlUIGridLayoutGroupCellSizer::Describe(Fields<NorlUIGridLayoutGroupCellSizer>& f) {
    f("rectReference", &NorlUIGridLayoutGroupCellSizer::rectReference);
    f("matchWidth", &NorlUIGridLayoutGroupCellSizer::matchWidth);
    f("paddingWidth", &NorlUIGridLayoutGroupCellSizer::paddingWidth);
    f("matchHeight", &NorlUIGridLayoutGroupCellSizer::matchHeight);
    f("paddingHeight", &NorlUIGridLayoutGroupCellSizer::paddingHeight);
}

void NorlUIGridLayoutGroupCellSizer::UpdateCellSize() {
    auto* grid = Owner().Get<GridLayout>();
    if (!(matchWidth || matchHeight) || !rectReference || !grid) return;
    // A grid that is not fixed in this direction counts as 1, so its cell takes the whole length
    // of the reference.
    const auto count = [grid](GridLayout::Constraint kind) {
        return grid->constraint == kind ? static_cast<float>(grid->constraintCount) : 1;
    };
    const Vec2 reference = rectReference->Size();
    Vec2 cell = grid->cellSize;
    // Gaps are not subtracted, so the padding has to allow for them: 600 wide with a padding of
    // -30 and 3 columns gives cells of 190.
    if (matchWidth) cell.x = (reference.x + paddingWidth) / count(GridLayout::Constraint::FixedColumnCount);
    if (matchHeight) cell.y = (reference.y + paddingHeight) / count(GridLayout::Constraint::FixedRowCount);
    // Runs every frame, so without this test the grid would be marked as changed every frame.
    if (glm::distance(cell, grid->cellSize) < 1e-4f) return;
    grid->cellSize = cell;
    grid->Changed();
}

// --- the width divided once ---

void NorlUIGridLayoutGroupForceColumns::Describe(Fields<NorlUIGridLayoutGroupForceColumns>& f) {
    f.Base<GridLayout>();
    f("minPaddingLeft", &NorlUIGridLayoutGroupForceColumns::minPaddingLeft);
    f("minPaddingRight", &NorlUIGridLayoutGroupForceColumns::minPaddingRight);
    f("minSpacing", &NorlUIGridLayoutGroupForceColumns::minSpacing);
    f("originalCellSize", &NorlUIGridLayoutGroupForceColumns::originalCellSize);
}

void NorlUIGridLayoutGroupForceColumns::OnStart() { frameCount = Clock::Frame(); }

void NorlUIGridLayoutGroupForceColumns::OnFrame() {
    if (sizeUpdated || Clock::Frame() - frameCount < FRAMES_TO_UPDATE) return;
    sizeUpdated = true;
    UpdateCellSize();
}

void NorlUIGridLayoutGroupForceColumns::UpdateCellSize() {
    const float columns = static_cast<float>(constraintCount), left = static_cast<float>(minPaddingLeft),
                right = static_cast<float>(minPaddingRight);
    // A width of 660 with 3 columns, gaps of 10 and 20 of padding on either side leaves 600, so
    // 200 for each cell. A design of 100 by 50 then becomes 200 by 100.
    const float cell = (GetRect().SizeDelta().x - minSpacing * (columns - 1) - left - right) / columns;
    cellSize = {cell, originalCellSize.y * cell / originalCellSize.x};
    padding.left = left, padding.right = right;
    spacing.x = minSpacing;
    Changed();
}

// Keeps its own height. The cells are not worked out again here, and OnFrame does that only once,
// so a later call needs UpdateCellSize after it.
void NorlUIGridLayoutGroupForceColumns::UpdateWith() {
    if (const Rect* parent = GetRect().ParentRect()) GetRect().SetSizeDelta({parent->SizeDelta().x, GetRect().SizeDelta().y});
}

}   // namespace korvanta
