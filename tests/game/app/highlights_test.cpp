#include "game/app/start.h"
#include "game/app/tutorials/gestures_screen.h"
#include "game/app/tutorials/highlighted_object.h"
#include "game/app/tutorials/tutorial_blocker_screen.h"
#include "game/ui/norl_ui_manager.h"
#include "tests/support/engine_test.h"

namespace korvanta {

struct HighlightsTest : EngineTest {
    HighlightsTest() {
        UseShippedContent();
        RegisterRooms();
        Make(R"(<Object name="UI"><GameEventDispatcher/><NorlUIManager/><NorlUITransitionManager/></Object>)");
        TutorialBlockerScreen::Show();
        Frames(2);
    }
};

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

TEST_F(HighlightsTest, AGestureIsRepeatedAndGoesAtTheEndOfARound) {
    NorlUIManager::Instance()->ActivateGUI({.name = GesturesScreen::NAME});
    Frames(2);
    auto& screen = *NorlUIManager::Instance()->GetActiveGUIComponent<GesturesScreen>(GesturesScreen::NAME);
    const auto shown = [&screen] { return std::ranges::count_if(screen.gestures, [](const auto& one) { return one->IsActive(); }); };
    screen.ShowGesture(static_cast<GestureType>(7));
    EXPECT_EQ(shown(), 0);
    screen.ShowGesture(GestureType::Tap);
    screen.ShowGesture(GestureType::SwipeShoot);
    EXPECT_EQ(shown(), 1);
    Seconds(5.3);   // in the middle of the fourth round
    EXPECT_EQ(shown(), 1);
    Seconds(0.5);
    EXPECT_EQ(shown(), 0);
    screen.ShowGesture(GestureType::Tap);   // has no rounds
    Seconds(4.9);
    EXPECT_EQ(shown(), 1);
    Seconds(0.2);
    EXPECT_EQ(shown(), 0);
}

}   // namespace korvanta
