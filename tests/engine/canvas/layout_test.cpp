/*
 * Builds small trees of layout groups, fitters and labels from XML and compares the places and
 * sizes that come out with ones worked out by hand. Many checks read a Rect right after a change,
 * without running a frame, so pending layout must be settled by the reading itself. Spans turns a
 * group into a short text of its members' extents, which makes a whole arrangement one comparison.
 */
#include "engine/canvas/layout_group.h"

#include "engine/canvas/label.h"
#include "tests/engine/canvas/canvas_stage.h"

namespace engine {
namespace {

class LayoutTest : public CanvasTest {
protected:
    // Left edge and width of each member, or top edge and height.
    static std::string Spans(const Object& group, int axis = 0) {
        std::string all;
        const Area around = AreaOf(group);
        for (const Object* child : group.Children()) {
            if (!child->IsActive()) continue;
            const Area area = AreaOf(*child);
            const float from = axis == 0 ? area.x - around.x : around.Top() - area.Top();
            all += Format("{0}{1:0}+{2:0}", all.empty() ? "" : " ", from, area.Size()[axis]);
        }
        return all;
    }
};

TEST_F(LayoutTest, ARowSharesItsRoom) {
    // 400 wide, less 10 at each end.
    struct Case {
        // The first text becomes attributes of the layout, the next two those of the members A and
        // B.
        std::string group, first, second, expected;
    };
    // Less padding and the spacing of 20, 360 are left for two members. With 100 and 60 wanted,
    // 200 stay free: centred, the row starts 100 further in, at 110. With flexible shares of 1 and
    // 3, the 160 left by two members of 100 split into 40 and 120, giving 140 and 220.
    const Case cases[] = {
        {"", R"(preferredWidth="100")", R"(preferredWidth="60")", "10+100 130+60"},
        {R"(align="center")", R"(preferredWidth="100")", R"(preferredWidth="60")", "110+100 230+60"},
        {R"(align="right")", R"(preferredWidth="100")", R"(preferredWidth="60")", "210+100 330+60"},
        // What is left goes to those who want it, in their measure.
        {"", R"(preferredWidth="100" flexibleWidth="1")", R"(preferredWidth="100" flexibleWidth="3")", "10+140 170+220"},
        {R"(expandsWidth="true")", R"(preferredWidth="100")", R"(preferredWidth="60")", "10+200 230+160"},
        // Short of room, all shrink towards their least, and no further.
        {"", R"(minWidth="100" preferredWidth="300")", R"(minWidth="200" preferredWidth="300")", "10+140 170+220"},
        {"", R"(minWidth="300")", R"(minWidth="200")", "10+300 330+200"},
        {R"(sameSizes="true")", R"(preferredWidth="300")", R"(preferredWidth="10")", "10+180 210+180"},
        {"", R"(preferredWidth="100" ignoresLayout="true")", R"(preferredWidth="60")", "200+0 10+60"},
    };
    // Shrinking example: the least sizes 100 and 200 leave 60 of the 360, while 300 more are
    // wanted, so each gets a fifth of its wish: 100 + 40 and 200 + 20. With least sizes of 300 and
    // 200 the row runs past its edge instead.
    for (const Case& one : cases) {
        Object& row = Add(Format(R"(<Object name="Row" anchor="stretch"><HorizontalLayout padding="10 0" spacing="20" {0}/>
            <Object name="A" size="0"><LayoutElement {1}/></Object><Object name="B"><LayoutElement {2}/></Object></Object>)",
                                 one.group, one.first, one.second));
        EXPECT_EQ(Spans(row), one.expected) << one.group << " | " << one.first << " | " << one.second;
    }
}

TEST_F(LayoutTest, AColumnIsAsHighAsItsContentAndFollowsIt) {
    Object& column = Add(R"(<Object name="Column" anchor="stretch top"><VerticalLayout padding="5" spacing="10" expandsWidth="true"/>
        <Object name="A" size="10 40"/>
        <Object name="Inner"><VerticalLayout/><Object name="B" size="10 30"/></Object>
        <Object name="Off" active="false" size="10 500"/></Object>)");
    Rect& rect = *column.Get<Rect>();
    // Padding 5, A 40, spacing 10, Inner 30 and padding 5 make 90; the inactive member adds
    // neither height nor spacing.
    EXPECT_EQ(rect.Size(), Vec2(400, 90));
    EXPECT_EQ(Spans(column, 1), "5+40 55+30");
    // The change has to climb two levels: Inner grows with B, and the column with Inner, from 90
    // to 120.
    column.FindDeep("B")->Get<Rect>()->SetHeight(60);
    EXPECT_EQ(rect.Size().y, 120);
    column.Child("Off")->SetActive(true);
    column.Child("A")->SetActive(false);
    column.Child("Off")->ToFirst();
    EXPECT_EQ(Spans(column, 1), "5+500 515+60");
    DestroyNow(*column.Child("Off"));
    // Only Inner is left in the layout: 5 + 60 + 5.
    EXPECT_EQ(rect.Size().y, 70);

    // Switched off, a group leaves all as it is, and takes over again later.
    auto& group = *column.Get<VerticalLayout>();
    group.SetEnabled(false);
    // Nothing may correct this while the group is off; switching it on again must put Inner back
    // without any other change.
    column.Child("Inner")->Get<Rect>()->SetAnchoredPosition({0, 0});
    column.Child("A")->SetActive(true);
    EXPECT_NE(Spans(column, 1), "5+40 55+60");
    group.SetEnabled(true);
    EXPECT_EQ(Spans(column, 1), "5+40 55+60");
}

TEST_F(LayoutTest, TextsWrapInTheWidthTheyAreGiven) {
    UseShippedContent();
    Object& sheet =
        Add(R"(<Object name="Sheet" anchor="top" size="200 0"><VerticalLayout expandsWidth="true"/><SizeFitter vertical="Preferred"/>
        <Object name="Text"><Label font="Fonts/LeagueSpartan-SemiBold" size="20" text="One short line"/></Object></Object>)");
    auto& label = *sheet.GetBelow<Label>();
    // The sheet has no padding and one member, so its height is that of the single line of text.
    const float line = sheet.Get<Rect>()->Size().y;
    EXPECT_GT(line, 15);
    label.SetText("This is by far too long for a single line of that width");
    // Width decides the wrapping and the wrapping decides the height, so a longer text must reach
    // the sheet's height through the label, the layout and the fitter. The quotient is the number
    // of lines.
    const float lines = sheet.Get<Rect>()->Size().y / line;
    EXPECT_GT(lines, 2.5f);
    EXPECT_EQ(static_cast<float>(label.Layout().lines.size()), std::round(lines));
    sheet.Get<Rect>()->SetWidth(1000);
    // Given enough width, the text goes back to one line and the sheet shrinks with it.
    EXPECT_EQ(sheet.Get<Rect>()->Size().y, line);
}

TEST_F(LayoutTest, AGridFillsItsCells) {
    struct Case {
        std::string grid, expected;   // of five members in 400 × 300
    };
    // Cells repeat every 110 across and 60 down. Three take 320 of the 400 wide, while a fourth
    // would need 430, so the free grid breaks after three. Aligned to the top middle, the 80 left
    // over are halved and the first cell starts at 40. With a fixed number of rows and a vertical
    // start, a column is filled before the next begins.
    const Case cases[] = {
        {"", "0,0 110,0 220,0 0,60 110,60"},
        {R"(constraint="FixedColumnCount" constraintCount="2")", "0,0 110,0 0,60 110,60 0,120"},
        {R"(constraint="FixedRowCount" constraintCount="2" startAxis="Vertical")", "0,0 0,60 110,0 110,60 220,0"},
        {R"(constraint="FixedRowCount" constraintCount="3" startAxis="Vertical")", "0,0 0,60 0,120 110,0 110,60"},
        {R"(constraint="FixedRowCount" constraintCount="4" startAxis="Vertical")", "0,0 0,60 0,120 0,180 110,0"},
        {R"(align="top" padding="0 0 0 7")", "40,7 150,7 260,7 40,67 150,67"},
    };
    for (const Case& one : cases) {
        const Object& grid = Add(Format(R"(<Object name="Grid" anchor="stretch"><GridLayout cellSize="100 50" spacing="10" {0}/>
            <Object name="A" size="1"/><Object name="B" size="1"/><Object name="C" size="1"/><Object name="D" size="1"/><Object name="E" size="1"/></Object>)",
                                        one.grid));
        // Written as the left edge and the distance from the top of the canvas, which is 300 high.
        std::string places;
        for (const Object* child : grid.Children())
            places += Format("{0}{1:0},{2:0}", places.empty() ? "" : " ", AreaOf(*child).x, 300 - AreaOf(*child).Top());
        EXPECT_EQ(places, one.expected) << one.grid;
    }
}

TEST_F(LayoutTest, ProportionsAreKept) {
    // The ratio is width by height. Of 100 × 60, the width of 100 asks for a height of 50, and the
    // height of 60 for a width of 120. In a parent of 400 × 300, 400 × 200 is the largest that
    // fits and 600 × 300 the smallest that covers it.
    const std::pair<std::string, Vec2> cases[] = {{"WidthControlsHeight", {100, 50}},
                                                  {"HeightControlsWidth", {120, 60}},
                                                  {"FitInParent", {400, 200}},
                                                  {"EnvelopeParent", {600, 300}}};
    for (const auto& [mode, expected] : cases) {
        const Object& object = Add(Format(R"(<Object name="A" size="100 60"><AspectFitter mode="{0}" ratio="2"/></Object>)", mode));
        EXPECT_EQ(object.Get<Rect>()->Size(), expected) << mode;
        EXPECT_EQ(MiddleOf(object), Vec2(200, 150)) << mode;
    }
    const Object& follower = Add(R"(<Object name="A" anchor="stretch"><AspectFitter mode="FitInParent" ratio="2"/></Object>)");
    EXPECT_EQ(follower.Get<Rect>()->Size(), Vec2(400, 200));
    Graphics::SetScreenSize(200, 300);
    // The canvas takes on the new screen size in a frame; then 200 wide allows a height of 100.
    // Only sizes are compared here, as AreaOf counts on the first screen size.
    Frames();
    EXPECT_EQ(follower.Get<Rect>()->Size(), Vec2(200, 100));
}

TEST_F(LayoutTest, AMemberIsLiftedOutAndPutBack) {
    Object& front = Add(R"(<Object name="Front" anchor="stretch"/>)");
    // As high as its members, by itself or by its fitter, or with a size of its own.
    for (const std::string_view column :
         {R"(anchor="stretch top"><VerticalLayout expandsWidth="true"/>)",
          R"(anchor="top" size="300 0"><SizeFitter vertical="Preferred"/><VerticalLayout expandsWidth="true"/>)",
          R"(anchor="top" size="300 200"><VerticalLayout expandsWidth="true"/>)"}) {
        // The inserted text closes the opening tag itself and adds the components, so each variant
        // can bring its own anchor and size.
        Object& group = Add(Format(R"(<Object name="Column" {0}<Object name="A" size="10 40"/>
            <Object name="B"><LayoutElement preferredHeight="30"/></Object><Object name="C" size="10 50"/></Object>)",
                                   column));
        Object& lifted = *group.Child("B");
        const std::string before = Spans(group) + " | " + Spans(group, 1);
        const Area place = AreaOf(lifted), last = AreaOf(*group.Child("C"));
        // Must come before the member leaves, or the group would close the gap and C would move
        // up.
        group.Get<LayoutGroup>()->SetEnabled(false);
        // Keeps the place on the canvas under the new parent, so the lifted member does not jump.
        lifted.SetParent(&front, true);
        lifted.SetLocalScale(Vec3(1));
        Frames(2);
        EXPECT_EQ(AreaOf(lifted), place) << column;
        EXPECT_EQ(AreaOf(*group.Child("C")), last) << column;
        lifted.SetParent(&group, true);
        // Order among the children decides the place in a column, so B has to be second again
        // before the group is switched on.
        lifted.SetSiblingIndex(1);
        group.Get<LayoutGroup>()->SetEnabled(true);
        EXPECT_EQ(Spans(group) + " | " + Spans(group, 1), before) << column;
        DestroyNow(group);
    }
}

TEST_F(LayoutTest, ANewMemberIsPlacedHoweverItWasPutIn) {
    Object& column = Add(
        R"(<Object name="Column" anchor="stretch"><VerticalLayout/><Object name="A" size="10 40"/><Object name="B" size="10 30"/></Object>)");
    Object& late = Add(R"(<Object name="C" size="10 20"/>)");
    // C starts outside the column and joins as its last member, so it belongs below A and B, at 40
    // + 30 = 70.
    late.SetParent(&column);
    late.SetLocalScale(Vec3(1));
    // Set before the group has placed the new member, this position must not win over the layout.
    late.SetLocalPosition(Vec3(0));   // as rows from a pool are
    EXPECT_EQ(Spans(column, 1), "0+40 40+30 70+20");
    Frames();
    EXPECT_EQ(Spans(column, 1), "0+40 40+30 70+20");
    // By now the member has its place and nothing in the group has changed, so the next frame
    // leaves the shift of 5 alone.
    late.SetLocalPosition(late.LocalPosition() + Vec3(5, 0, 0));
    Frames();
    EXPECT_EQ(Spans(column), "0+10 0+10 5+10") << "later it may be moved: to shiver, to be dragged";
}

TEST_F(LayoutTest, IsDoneBeforeTheFirstStartHookAndCostsNothingAtRest) {
    Object& row = Add(
        R"(<Object name="Row" anchor="stretch"><HorizontalLayout expandsWidth="true"/><Object name="A" size="1"/><Object name="B" size="1"/></Object>)");
    EXPECT_EQ(row.Child("A")->Get<Rect>()->SizeDelta().x, 200);   // whoever reads a place or size gets the outcome
    // B covers 200 to 400, so its middle at 300 lies 100 to the right of the row's own middle.
    EXPECT_EQ(row.Child("B")->LocalPosition().x, 100);
    // Settles what is still pending, so that the count below sees only resolving at rest.
    Frames();
    const int allocations = CountAllocations([] {
        for (int i = 0; i < 10; ++i) Rect::ResolveAll();
    });
    EXPECT_LE(allocations, 0);
}

}   // namespace
}   // namespace engine
