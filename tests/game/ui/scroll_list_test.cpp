/*
 * Builds scrolling lists from markup and checks where they scroll, how they share rows with the
 * pool and how records are tied to rows. MakeList assembles view, grid and list. PlainList fills
 * itself with a set number of rows, while ClubList makes a row for each record it is given. Row
 * prefab and pool manager come first, because the lists take their rows from there.
 */
#include "engine/scene/value_types.h"
#include "game/core/register.h"
#include "game/ui/texts/register_texts.h"
#include "game/ui/widgets/norl_ui_scroll_list.h"
#include "tests/support/engine_test.h"

namespace korvanta {

struct Club {
    std::string name;
};

class ClubRow final : public NorlUIScrollListItem<Club> {
public:
    static void Describe(Fields<ClubRow>& f) { f.Base<NorlUIScrollListItem<Club>>(); }
    // The record's name becomes the object's name, which lets a test see which record a row stands
    // for.
    void OnInit() override { Owner().SetName(DataItem()->name); }
};
class ClubList final : public NorlUIScrollListData<ClubRow, Club> {
public:
    static void Describe(Fields<ClubList>& f) { f.Base<NorlUIScrollListData<ClubRow, Club>>(); }
};

// Takes as many rows as it is told.
class PlainList final : public NorlUIScroll {
public:
    static void Describe(Fields<PlainList>& f) {
        f.Base<NorlUIScroll>();
        f("count", &PlainList::count);
    }
    // Uses at(), so an index beyond the rows throws instead of returning a stray pointer.
    Object* Row(std::size_t index) const { return items.at(index).Get(); }
    std::size_t Count() const { return items.size(); }
    int count = 10;

protected:
    void AddItems() override {
        // GetItem may return nothing; such a row is left out, and Count then falls short of
        // `count`.
        for (int i = 0; i < count; ++i)
            if (Object* row = GetItem(i)) AddItem(*row);
    }
};

class ScrollListTest : public EngineTest {
protected:
    ScrollListTest() {
        RegisterCore();
        ComponentType::Register<ClubRow>();
        ComponentType::Register<ClubList>();
        ComponentType::Register<PlainList>();
        Content("PoolableObjects/Row.xml",
                R"(<Object name="Row" size="100 100"><ClubRow button="@button"/><Button id="button"/></Object>)");
        Make(R"(<Object name="Pools"><PoolManager/></Object>)");
    }
    // A view of 300 by 300.
    Object& MakeList(std::string_view list, std::string_view grid, bool vertical = true) {
        // The direction decides several settings together: the axis that scrolls, the edge the
        // grid hangs from and the axis it grows along. Vertical gives a top anchor with pivot 0.5
        // 1, horizontal a left one with 0 0.5, so the grid rests at position 0 when scrolled to
        // its start.
        return Make(Format(R"(
            <Object name="List" id="list" size="300 300">
              {0}
              <ScrollView content="@grid" horizontal="{2}" vertical="{3}"/>
              <RectMask/>
              <Object name="View" id="view" size="300 300">
                <Object name="Grid" id="grid" anchor="{4}" pivot="{5}">{1}<SizeFitter {6}="Preferred"/></Object>
              </Object>
              <Object name="Nothing" id="nothing" active="false"/>
            </Object>)",
                           list, grid, vertical ? "false" : "true", vertical ? "true" : "false", vertical ? "top" : "left",
                           vertical ? "0.5 1" : "0 0.5", vertical ? "vertical" : "horizontal"));
    }
    // The ids are those given in MakeList. The test of a faulty set-up writes its own attributes
    // to leave one out.
    static constexpr const char* kParts = R"(maskObject="@list" viewObject="@view" gridObject="@grid" noItemsFeedbackContainer="@nothing")";
    std::string Plain(std::string_view attributes = {}) {
        return Format(R"(<PlainList itemTemplate="PoolableObjects/Row" {0} {1}/>)", kParts, attributes);
    }
    // The grid moves inside the fixed view, so its position is the scroll position: y grows
    // scrolling down, x falls scrolling right.
    static Vec2 GridAt(Object& list) { return list.FindDeep("Grid")->Get<Rect>()->AnchoredPosition(); }
};

TEST_F(ScrollListTest, ARowIsBroughtToTheMiddleOfTheView) {
    const struct {
        const char* grid;
        bool vertical;
        std::size_t row;
        Vec2 expected;
    } cases[] = {
        {R"(<GridLayout cellSize="100 100" spacing="10 10" constraint="FixedColumnCount" constraintCount="2"/>)", true, 7, {0, 230}},
        {R"(<GridLayout cellSize="100 100" spacing="10 10" constraint="FixedColumnCount" constraintCount="2"/>)", true, 0, {0, 0}},
        {R"(<GridLayout cellSize="100 100" spacing="10 10" constraint="FixedRowCount" constraintCount="2" startAxis="Vertical"/>)",
         false,
         7,
         {-230, 0}},
        {R"(<VerticalLayout spacing="10"/>)", true, 5, {0, 450}},
        {R"(<VerticalLayout spacing="10"/>)", true, 9, {0, 790}},
        {R"(<HorizontalLayout spacing="10"/>)", false, 5, {-450, 0}}};
    for (const auto& [grid, vertical, row, expected] : cases) {
        Object& object = MakeList(Plain(), grid, vertical);
        auto& list = *object.Get<PlainList>();
        ASSERT_EQ(list.Count(), 10u);
        list.ScrollTo(list.Row(row), false, 0);
        EXPECT_EQ(GridAt(object), expected) << grid << " row " << row;
        // The list's own object is not one of its rows, so the request must leave the grid where
        // it was.
        list.ScrollTo(&object, false, 0);
        EXPECT_EQ(GridAt(object), expected) << "no row of this list";
        DestroyNow(object);
    }
}

TEST_F(ScrollListTest, AGlideEndsAtItsAim) {
    Object& object = MakeList(Plain(), R"(<HorizontalLayout spacing="10"/>)", false);
    auto& list = *object.Get<PlainList>();
    list.ScrollLeft();
    Seconds(0.3);
    EXPECT_EQ(GridAt(object), Vec2(0)) << "there is nothing to the left";
    list.ScrollRight();
    // Three frames in, the grid must be between start and aim, which rules out a jump; 0.3 s later
    // it must stand exactly at the aim.
    Frames(3);
    EXPECT_LT(GridAt(object).x, 0);
    EXPECT_GT(GridAt(object).x, -50);
    Seconds(0.3);
    EXPECT_EQ(GridAt(object), Vec2(-50, 0));
}

TEST_F(ScrollListTest, HiddenListsGiveTheirRowsBack) {
    Object& object = MakeList(Plain(R"(count="3")"), "<VerticalLayout/>");
    auto& list = *object.Get<PlainList>();
    // The pool goes by the last part of the template's path, Row.
    auto& pool = PoolManager::Instance()->GetPool("Row")->Internal();
    // Read while the list still has its rows out. Hiding it must therefore leave three more
    // available than now, even after another Show.
    const int idle = pool.AvailableElements();
    list.Show();
    EXPECT_EQ(list.Count(), 3u);
    list.Hide();
    EXPECT_EQ(pool.AvailableElements(), idle + 3);
    // A refresh must not fetch rows for a list that is hidden.
    list.Refresh();
    EXPECT_EQ(list.Count(), 0u);
    // With no rows to show, the object given as noItemsFeedbackContainer is switched on instead.
    list.count = 0;
    list.Show();
    EXPECT_TRUE(object.Child("Nothing")->IsActiveSelf());
}

TEST_F(ScrollListTest, MistakesInTheSetUpAreNamed) {
    // Leaves out gridObject, which the list cannot do without.
    MakeList(R"(<PlainList maskObject="@list" viewObject="@view"/>)", "<VerticalLayout/>");
    ExpectLogged("Missing grid object");
    // One column without startAxis='Vertical' is the combination refused here.
    MakeList(Format("<PlainList {0}/>", kParts), R"(<GridLayout constraint="FixedColumnCount" constraintCount="1"/>)");
    ExpectLogged("A grid of one column must be filled vertically");
}

TEST_F(ScrollListTest, ARowForEachRecordReportsItsClicks) {
    Object& object = MakeList(Format(R"(<ClubList poolItemTemplate="PoolableObjects/Row" {0}/>)", kParts), "<VerticalLayout/>");
    auto& list = *object.Get<ClubList>();
    std::vector<std::string> clicked;
    // Makes a new object on each call, so two records with the same name are still different
    // records.
    const auto record = [](const char* name) { return std::make_shared<Club>(Club{name}); };
    const auto second = record("Second");
    // Rows follow the order of the records, so index 1 below is "Second". The callback receives
    // the record itself, not the row.
    list.Init({record("First"), second, record("Third")},
              Callback<const std::shared_ptr<Club>&>([&clicked](const auto& club) { clicked.push_back(club->name); }));
    ASSERT_EQ(list.Items().size(), 3u);
    list.Items()[1]->Owner().Get<Button>()->Click();
    EXPECT_EQ(clicked, std::vector<std::string>{"Second"});
    // The search compares pointers and not names: the same record is found, an equal one made anew
    // is not.
    EXPECT_EQ(list.GetItemFromDataItem(second), list.Items()[1].Get());
    EXPECT_EQ(list.GetItemFromDataItem(record("Second")), nullptr) << "alike, but another";

    // Kept to show that adding and replacing leave row 0 the same object and do not rebuild the
    // whole list.
    const auto first = list.Items()[0];
    list.AddItem(record("Fourth"));
    // Replaces the record at index 1, and the row's new name shows that OnInit ran for it.
    list.SetDataItem(1, record("New"));
    EXPECT_EQ(list.Items()[0], first) << "the others stay";
    EXPECT_EQ(list.Items()[3]->Owner().Name(), "Fourth");
    EXPECT_EQ(list.Items()[1]->Owner().Name(), "New");
    // Starting again with no records brings up the same feedback object as an empty PlainList.
    list.Init({}, {});
    EXPECT_TRUE(object.Child("Nothing")->IsActiveSelf());
}

}   // namespace korvanta
