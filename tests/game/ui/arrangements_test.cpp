/*
 * Builds small widgets from markup and checks how named arrangements and grid sizers place them.
 * An arrangement is applied by LoadFromLayout and recorded by SaveToLayout, and values it does not
 * mention stay as they were. The sizers work while frames run, so those tests let frames pass
 * before they read cellSize, spacing or constraintCount from the GridLayout. The expected numbers
 * follow from the width of the grid, the number of columns and the limits in the attributes.
 */
#include "engine/canvas/label.h"
#include "game/ui/texts/register_texts.h"
#include "game/ui/widgets/norl_ui_grid_sizers.h"
#include "game/ui/widgets/norl_ui_layout.h"
#include "tests/support/engine_test.h"

namespace korvanta {

class ArrangementsTest : public EngineTest {
protected:
    ArrangementsTest() { RegisterTexts(); }
};

TEST_F(ArrangementsTest, AnArrangementIsAppliedByItsName) {
    // Captain stands twice in the list, the second time without data. The checks below hold
    // because the first one is taken.
    Object& widget = Make(R"(
        <Object name="Card" size="200 200">
          <NorlUILayout objects="@badge, @name">
            <layouts>
              <item layoutId="Captain">
                <objectsData>
                  <item objectRef="@badge" anchorMin="1 1" anchorMax="1 1" pivot="1 1" anchoredPosition3D="-4 -4 0" sizeDelta="50 60" scale="2"/>
                  <item objectRef="@name"><textInfo textFontSize="30" textAlignment="LowerLeft" textColor="#FF0000"/></item>
                </objectsData>
              </item>
              <item layoutId="Plain"><objectsData><item objectRef="@badge" active="false"/></objectsData></item>
              <item layoutId="Captain"/>
            </layouts>
          </NorlUILayout>
          <Object name="Badge" id="badge" active="false" at="3 0" size="10 10"/>
          <Object name="Name" id="name" at="5 6" size="90 20"><Label size="20"/></Object>
        </Object>)");
    auto& layout = *widget.Get<NorlUILayout>();
    Object &badge = *widget.Child("Badge"), &name = *widget.Child("Name");

    layout.LoadFromLayout("Captain");
    EXPECT_TRUE(badge.IsActiveSelf());
    EXPECT_EQ(badge.Get<Rect>()->Size(), Vec2(50, 60));
    // Measured from the middle of the card: the upper right corner is at 100, 100, and the offset
    // of -4 gives 96.
    EXPECT_EQ(badge.LocalPosition(), Vec3(96, 96, 0));
    EXPECT_EQ(badge.LocalScale(), Vec3(2));
    EXPECT_EQ(name.Get<Rect>()->AnchoredPosition(), Vec2(5, 6)) << "what data leaves out stays";
    EXPECT_EQ(name.Get<Label>()->size, 30);
    EXPECT_EQ(name.Get<Label>()->align, TextAlign::LowerLeft);

    NorlUILayoutInfo recorded;
    // Records the widgets as Captain left them, with the badge active. Loading this at the end has
    // to undo what Plain does in between.
    layout.SaveToLayout(recorded);
    layout.LoadFromLayout("Plain");
    EXPECT_FALSE(badge.IsActiveSelf());
    // Plain just hides the badge, so the size set by Captain remains.
    EXPECT_EQ(badge.Get<Rect>()->Size(), Vec2(50, 60));
    // Ids are told apart by case. One that is not found is logged and leaves the active
    // arrangement unchanged.
    layout.LoadFromLayout("captain");
    ExpectLogged("Layout not found: captain");
    EXPECT_EQ(layout.ActiveLayoutId(), "Plain");

    // The recorded entries follow the order of the objects attribute, so entry 1 belongs to the
    // name and entry 0 to the badge.
    NorlUILayout::SaveObjectLayout(name.Get<Rect>(), recorded.objectsData[1]);
    DestroyNow(name);   // gone: the rest of the arrangement still counts
    NorlUILayout::LoadFromLayout(recorded);
    EXPECT_TRUE(badge.IsActiveSelf());
}

TEST_F(ArrangementsTest, AFixedNumberOfColumnsNarrowsGapsThenCells) {
    // In a width of 420 two gaps of 10 leave 400 for three cells, 133 each after rounding down.
    // With a least width of 140 the row needs 440, and cells and gaps stay at their limits
    // although that is too wide. In the last case the cells stop at 100 by 150.
    const struct {
        std::string attributes;
        Vec2 cell, spacing;
    } cases[] = {{R"(minSpacingX="10" maxSpacingX="20")", {133, 133}, {10, 0}},
                 {R"(minSpacingX="10" maxSpacingX="20" minCellWidth="140")", {140, 140}, {10, 0}},
                 {R"(maxCellWidth="100" maxCellHeight="150" maxSpacingY="90" minSpacingY="5")", {100, 150}, {0, 90}}};
    for (const auto& [attributes, cell, spacing] : cases) {
        Object& grid = Make(R"(<Object name="Grid" size="420 400"><NorlUIGridLayoutGroupAutoCellSizer fixedColumns="3" )" + attributes +
                            "/></Object>");
        // The cells are created after the sizer but before the frame in which it does its work.
        for (int i = 0; i < 7; ++i) Object::Create("Cell", &grid).Add<Rect>();
        Frames();
        EXPECT_EQ(grid.Get<GridLayout>()->cellSize, cell) << attributes;
        EXPECT_EQ(grid.Get<GridLayout>()->spacing, spacing) << attributes;
    }
}

TEST_F(ArrangementsTest, AsManyColumnsAsFitAreSpread) {
    // At 560 four cells leave 160 for three gaps, hence 160 / 3. At 500 a fourth cell would need
    // 400 + 3 * 35 = 505, so three remain, while at 250 two cells and a gap of 35 take 235 and
    // fit. A grid narrower than one cell still gets one column and not zero.
    const struct {
        int width, columns;
        float spacing;
    } cases[] = {{500, 3, 35}, {800, 5, 70}, {560, 4, 160 / 3.0f}, {250, 2, 35}, {50, 1, 35}};
    for (const auto& [width, columns, spacing] : cases) {
        Object& grid =
            Make(Format(R"(<Object name="Grid" size="{0} 400"><NorlUIGridLayoutGroupAutoWidth cellSize="100 100"/></Object>)", width));
        Frames();
        EXPECT_EQ(grid.Get<GridLayout>()->constraintCount, columns) << width;
        EXPECT_FLOAT_EQ(grid.Get<GridLayout>()->spacing.x, spacing) << width;
    }
}

TEST_F(ArrangementsTest, CellsFollowAReferenceOrAreDividedOnce) {
    Object& both = Make(R"(
        <Object name="Both" size="600 100" id="both">
          <Object name="Follow" size="10 10">
            <GridLayout cellSize="5 7" constraint="FixedColumnCount" constraintCount="3"/>
            <NorlUIGridLayoutGroupCellSizer rectReference="@both" matchWidth="true" paddingWidth="-30"/>
          </Object>
          <Object name="Once" size="1000 500">
            <NorlUIGridLayoutGroupForceColumns constraint="FixedColumnCount" constraintCount="4" minSpacing="20" minPaddingLeft="10" minPaddingRight="10" originalCellSize="200 300"/>
          </Object>
        </Object>)");
    auto &follow = *both.Child("Follow")->Get<GridLayout>(), &once = *both.Child("Once")->Get<GridLayout>();
    Frames();
    // The width comes from the reference, 600 - 30 = 570 for three columns, so 190 each. The
    // height is not matched and stays at 7.
    EXPECT_EQ(follow.cellSize, Vec2(190, 7));
    // After the first frame the width has not been divided yet, so a caller cannot count on the
    // final size this early.
    EXPECT_EQ(once.cellSize, Vec2(100));
    Frames(2);
    // Paddings of 10 and 10 and three gaps of 20 leave 920 of the 1000, so 230 for each of four
    // columns. The height keeps the ratio of 200 to 300: 230 * 1.5 = 345.
    EXPECT_EQ(once.cellSize, Vec2(230, 345));
}

}   // namespace korvanta
