#include "engine/canvas/rect.h"
#include "game/app/start.h"
#include "game/app/tutorials/highlighted_areas.h"
#include "game/app/tutorials/tutorial_blocker_screen.h"
#include "tests/support/engine_test.h"

namespace korvanta {

struct HighlightsTest : EngineTest {
    HighlightsTest() {
        UseShippedContent();
        RegisterRooms();
        Make(R"(<Object name="UI"><GameEventDispatcher/><NorlUIManager/></Object>)");
        TutorialBlockerScreen::Show();
        Frames(2);
    }
    static std::vector<Vec3> Places(const Object& row) {
        std::vector<Vec3> places;
        for (const Object* child : row.Children()) places.push_back(child->Position());
        return places;
    }
};

TEST_F(HighlightsTest, AThingIsLiftedWhereItStandsAndPutBackAmongItsNeighbours) {
    Object& screen = Make(R"(<Object name="Screen"><Canvas/><Object name="Row" anchor="center" size="600 100" scale="0.5">
        <HorizontalLayout spacing="10"/><Object name="A" size="100 80"/><Object name="B" size="120 80"/><Object name="C" size="140 80"/></Object></Object>)");
    Frames();
    Object &row = *screen.Child("Row"), &middle = *row.Child("B");
    const auto before = Places(row);
    auto& highlight = middle.Add<HighlightedArea>();
    highlight.Highlight();
    highlight.Highlight();   // twice is once
    Frames(2);
    auto& blocker = *TutorialBlockerScreen::Instance();
    EXPECT_EQ(middle.Parent(), blocker.blockerTransform.Get());
    EXPECT_EQ(middle.LocalScale(), Vec3(1));
    EXPECT_EQ(Rect::Of(middle)->Size(), Vec2(120, 80));
    EXPECT_EQ(Places(row), (std::vector{before[0], before[2]}));
    EXPECT_EQ(blocker.highlightArea->Owner().Parent(), &middle);

    highlight.Restore();
    Frames(2);
    EXPECT_EQ(middle.SiblingIndex(), 1);
    EXPECT_EQ(Places(row), before);
    EXPECT_FALSE(blocker.highlightArea->Owner().IsActive());
}

TEST_F(HighlightsTest, WhatHasLostItsScreenDoesNotStayBehind) {
    Object& screen = Make(R"(<Object name="Screen"><Canvas/><Object name="Button" anchor="center" size="100 80"/></Object>)");
    const Ref<Object> button = screen.Child("Button");
    auto& highlight = button->Add<HighlightedObject>();
    highlight.Highlight();
    Destroy(screen);
    Frames();
    highlight.Restore();
    Frames();
    EXPECT_FALSE(button);
}

}   // namespace korvanta
