/*
 * Checks the lessons' manager without a match or a menu around it: what is allowed while no lesson
 * runs, how a lesson that nobody begins is given up, and how a highlighted object moves onto the
 * blocker and back. The fixture builds the managers as components of one object and runs two
 * frames before a test begins.
 */
#include "engine/canvas/rect.h"
#include "engine/store/settings.h"
#include "game/app/start.h"
#include "game/app/tutorials/highlighted_object.h"
#include "game/app/tutorials/tutorial_blocker_screen.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/core/events/match_events.h"
#include "game/core/events/tutorial_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/ui/norl_ui_manager.h"
#include "tests/support/engine_test.h"

namespace korvanta {

class LessonsTest : public EngineTest {
protected:
    LessonsTest() {
        // Folder, content and rooms are set up before Make, so the managers find them when they
        // are created.
        SetDataFolder(folder / "data");
        UseShippedContent();
        RegisterRooms();
        Make(
            R"(<Object name="Managers"><GameEventDispatcher/><NorlUIManager ReferenceScreenWidth="750" ReferenceScreenHeight="1334"/><NorlUITransitionManager/>
            <NorlUIMsgBoxManager/><DialogManager/><AudioManager/><SoundListGame/><TutorialManager/></Object>)");
        Frames(2);
    }
    ~LessonsTest() override { Settings::Close(); }
    TutorialManager& Lessons() { return *TutorialManager::Instance(); }
};

TEST_F(LessonsTest, BetweenLessonsNothingIsAllowed) {
    Lessons().InitTutorial();
    Lessons().SetState(TutorialManagerStates::PREPARING_PLAYERS);
    // Any single permission makes this fail.
    EXPECT_FALSE(Lessons().AllowMove() || Lessons().AllowPass() || Lessons().AllowShoot() || Lessons().AllowsGoal());
    // A goal without a scorer between lessons must be borne without harm.
    Post(EvnGoal{.teamSide = TeamSide::Team1, .playerGoalOwner = nullptr});
    Lessons().PrepareTutorial(TutorialType::UI_EDIT_TEAM);   // not among these
    EXPECT_EQ(Lessons().GetTutorialType(), TutorialType::NONE);
    Lessons().UninitTutorial();
    // The second call finds nothing to end and must be harmless.
    Lessons().UninitTutorial();
    EXPECT_FALSE(Lessons().IsActive());
}

TEST_F(LessonsTest, OneOfTheMenuThatHasLostItsWayFreesThePlayer) {
    Lessons().InitUITutorials();
    Lessons().PrepareTutorial(TutorialType::UI_TEAM_MANAGEMENT);   // and nobody begins it
    // The blocker must still lie there after 4.5 seconds and be gone after 5.5, so the manager's
    // patience has to end between the two.
    Seconds(4.5);
    EXPECT_TRUE(NorlUIManager::Instance()->IsActive(TutorialBlockerScreen::GUIName));
    Seconds(1);
    ExpectLogged("UI_TEAM_MANAGEMENT has come to nothing");
    EXPECT_FALSE(Lessons().IsActive());
    EXPECT_FALSE(NorlUIManager::Instance()->IsActive(TutorialBlockerScreen::GUIName));
}

// Where it was on the screen, and then where it was among its neighbours.
TEST_F(LessonsTest, WhatIsLiftedAboveTheBlockerComesBack) {
    // Half scale and a wider middle child make errors visible: an object that changes its parent
    // without regard to scale would be drawn in another size or place.
    const char* scaled =
        R"(<Object name="Canvas"><Canvas/><Object name="Row" anchor="center" size="400 100" scale="0.5"><HorizontalLayout spacing="10"/>
        <Object name="A" size="80 60"/><Object name="B" size="90 60"/><Object name="C" size="80 60"/></Object></Object>)";
    const Object& canvas = Make(scaled);
    Object &b = *canvas.FindDeep("B"), &c = *canvas.FindDeep("C"), &parent = *b.Parent();
    Frames(2);
    TutorialBlockerScreen::Show();
    Frames(2);
    // The neighbour is watched as well, since a row closes up when a child leaves it.
    const Vec3 before = b.Position(), neighbour = c.Position();
    auto& lifted = b.Add<HighlightedObject>();
    lifted.Highlight();
    // Lifted twice on purpose: the second call must not take the blocker for the place to return
    // to.
    lifted.Highlight();
    Frames(2);
    EXPECT_EQ(b.Parent(), TutorialBlockerScreen::Instance()->blockerTransform.Get());
    EXPECT_NEAR(glm::distance(b.Position(), before), 0, 0.01f);
    EXPECT_NEAR(glm::distance(c.Position(), neighbour), 0, 0.01f);
    lifted.Restore();
    Frames(2);
    EXPECT_EQ(b.Parent(), &parent);
    // Between A at 0 and C at 2, and not appended at the end.
    EXPECT_EQ(b.SiblingIndex(), 1);
    EXPECT_NEAR(glm::distance(b.Position(), before), 0, 0.01f);
    EXPECT_NEAR(glm::distance(c.Position(), neighbour), 0, 0.01f);
}

}   // namespace korvanta
