#pragma once
#include "engine/base/event.h"
#include "engine/canvas/layout_group.h"
#include "game/core/engine.h"

// Grids that follow the width of the screen.
namespace korvanta {

// A fixed number of columns: narrows first the gaps, then the cells, until a row fits.
class NorlUIGridLayoutGroupAutoCellSizer final : public GridLayout {
public:
    static constexpr float REDUCE_UNIT = 1;
    static void Describe(Fields<NorlUIGridLayoutGroupAutoCellSizer>& f);
    void OnStart() override { UpdateCellSize(); }
    void UpdateCellSize();   // also after the cells or the screen have changed

    float minCellWidth = 100, maxCellWidth = 150, maxCellHeight = 150;
    float minSpacingX = 0, maxSpacingX = 0, minSpacingY = 0, maxSpacingY = 0;
    int fixedColumns = 1;
};

// As many columns as fit between two bounds, spread over the width.
class NorlUIGridLayoutGroupAutoWidth final : public GridLayout {
public:
    static void Describe(Fields<NorlUIGridLayoutGroupAutoWidth>& f);
    void OnStart() override;
    void AutoWidth();
    void SetXSpacing(float value);
    float SpaceBetweenCells(int amount, float availableWidth) const;

    float minSpacing = 35, maxSpacing = 70;
    int minColumns = 3, maxColumns = 5;
    Callback<> OnAutoWidth;

private:
    float width = 0;
};

// Makes the cells of the grid beside it as large as a share of another rect, all the time.
class NorlUIGridLayoutGroupCellSizer final : public Component {
public:
    static void Describe(Fields<NorlUIGridLayoutGroupCellSizer>& f);
    void OnStart() override { UpdateCellSize(); }
    void OnFrame() override { UpdateCellSize(); }
    void UpdateCellSize();

    Ref<Rect> rectReference;
    bool matchWidth = false, matchHeight = false;
    float paddingWidth = 0, paddingHeight = 0;
};

// Divides its width among its columns, once: two frames after its start, when all above it has its final size.
class NorlUIGridLayoutGroupForceColumns final : public GridLayout {
public:
    static constexpr int FRAMES_TO_UPDATE = 2;
    static void Describe(Fields<NorlUIGridLayoutGroupForceColumns>& f);
    void OnStart() override;
    void OnFrame() override;
    void UpdateCellSize();
    void UpdateWith();   // as wide as its parent

    int minPaddingLeft = 0, minPaddingRight = 0;
    float minSpacing = 0;
    Vec2 originalCellSize{0};   // as designed: gives the proportions

private:
    std::int64_t frameCount = 0;
    bool sizeUpdated = false;
};

}   // namespace korvanta
