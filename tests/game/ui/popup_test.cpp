/*
 * Checks how popups stack above a screen: which of them takes input, what its asker hears, and
 * what happens when one is closed out of order, twice, or by something other than itself. The
 * fixture prepares the popups, Show opens one with a handler that notes name and result in the
 * shared heard string, and Popups() tells what is on the stack. Popups with a SlowTransition end
 * only after a wait, so those tests let time pass with Seconds between a close and its check.
 */
#include "tests/game/ui/screens_stage.h"

using namespace korvanta;

class PopupTest : public ScreensTest {
protected:
    PopupTest() {
        Screen("Home", "DestroyOnHide='false'");
        for (const char* name : {"One", "Two", "Three"}) Popup(name);
        Popup("Slow", "<SlowTransition/>");
        Popup("Kept", "<SlowTransition/>", "DestroyOnHide='false'");
        Popup("Gone", "<SlowTransition DeactivateOnHide='true'/>");
    }
    // The name is copied into the handler, which is called long after this function has returned.
    // An exclamation mark is added when no popup comes with the result, as in " Bare:Error!".
    static OnMsgBoxCloseHandler Hear(std::string name) {
        return [name](NorlUIMsgBox* popup, MsgBoxResult result) {
            heard += " " + name + ":" + std::string(EnumName(result)) + (popup ? "" : "!");
        };
    }
    NorlUIMsgBox& Show(const std::string& name) { return *Popups().ShowPopup({.name = name, .onClose = Hear(name)}); }
    static bool IsBlocking(const NorlUIMsgBox& popup) { return popup.blocker->IsEnabled(); }
};

TEST_F(PopupTest, StackUpAndGiveTheInputBackOneByOne) {
    NorlUIManager& manager = Start();
    manager.ActivateGUI({.name = "Home"});
    NorlUIMsgBox& one = Show("One");
    NorlUIMsgBox& two = Show("Two");
    // Only the topmost popup blocks and takes input. When it closes, both pass to the one below,
    // and to the screen after the last.
    EXPECT_TRUE(!IsBlocking(one) && IsBlocking(two) && !TakesInput("Home") && !TakesInput("One") && TakesInput("Two"));
    EXPECT_EQ(Popups().CurrentPopupName(), "Two");
    Heard();
    two.OkButton->Click();
    EXPECT_EQ(Heard(), " Two:Yes");
    EXPECT_TRUE(IsBlocking(one) && TakesInput("One") && !TakesInput("Home"));
    one.Close(MsgBoxResult::Yes);
    EXPECT_TRUE(TakesInput("Home"));
    EXPECT_EQ(Popups().CurrentPopupName(), "");
}

// "One moment", whose end comes while something else is said above it
TEST_F(PopupTest, OneClosedBelowAnotherGoesWithIt) {
    Start().ActivateGUI({.name = "Home"});
    for (const char* name : {"One", "Two", "Three"}) Show(name);
    Heard();
    Popups().GetShowingPopup("Two")->Close(MsgBoxResult::No);
    ExpectLogged("Closing popups out of order is not supported");
    EXPECT_EQ(Heard(), " Two:No") << "told, but open";
    EXPECT_TRUE(Popups().IsShowing("Two"));
    // When Three goes, the closed Two goes with it. Two has already answered, so only Three is
    // heard, and One is on top again.
    Popups().CurrentPopup()->Close(MsgBoxResult::Yes);
    EXPECT_EQ(Heard(), " Three:Yes");
    EXPECT_TRUE(Popups().CurrentPopupName() == "One" && TakesInput("One") && !TakesInput("Home"));
    Popups().CurrentPopup()->Close(MsgBoxResult::Yes);
    EXPECT_TRUE(TakesInput("Home"));
}

// Asks at once whether the player really wants it.
class AskingPopup final : public NorlUIMsgBox {
public:
    static void Describe(Fields<AskingPopup>& f) { f.Base<NorlUIMsgBox>(); }

protected:
    // Runs while Asking is itself still being shown. Asking must have its place in the stack by
    // then, or One would end up below it.
    void OnMsgBoxInit(const std::shared_ptr<NorlUIMsgBoxParameters>&) override {
        NorlUIMsgBoxManager::Instance()->ShowPopup({.name = "One"});
    }
};

TEST_F(PopupTest, WhatAPopupOpensItselfLiesAboveIt) {
    ComponentType::Register<AskingPopup>();
    Content("NorlUI/Prefabs/Popups/Asking.xml",
            "<Object name='Asking'><NorlUI/><AskingPopup blocker='@blocker'/><Object anchor='stretch'><NorlUIPanel/><Image "
            "id='blocker'/></Object></Object>");
    popups += "Asking";
    Start().ActivateGUI({.name = "Home"});
    NorlUIMsgBox& asking = Show("Asking");
    EXPECT_EQ(Popups().CurrentPopupName(), "One");
    EXPECT_FALSE(IsBlocking(asking));
    Popups().CurrentPopup()->Close(MsgBoxResult::Yes);
    EXPECT_TRUE(IsBlocking(asking) && TakesInput("Asking") && !TakesInput("Home"));
    asking.Close(MsgBoxResult::Yes);
    EXPECT_TRUE(TakesInput("Home"));
}

TEST_F(PopupTest, WhatCannotBeShownAnswersWithAnError) {
    popups += "Bare";
    Content("NorlUI/Prefabs/Popups/Bare.xml", "<Object name='Bare'><NorlUI/><Object><NorlUIPanel/></Object></Object>");
    Start().ActivateGUI({.name = "Home"});
    Show("One");
    Heard();
    // Three ways to fail: a name that isn't known, a popup that is already open, and a prefab
    // without a popup component. In each case the asker is still told, so nobody waits for an
    // answer that never comes, and One keeps its input.
    for (const auto& [name, why] :
         std::vector<std::pair<std::string, std::string>>{{"Nobody", "Invalid popup id Nobody"},
                                                          {"One", "Can't show the same popup more than once: One"},
                                                          {"Bare", "Missing NorlUIPopup component in Bare"}}) {
        EXPECT_EQ(Popups().ShowPopup({.name = name, .onClose = Hear(name)}), nullptr);
        EXPECT_EQ(Heard(), " " + name + ":Error!");
        ExpectLogged(why);
        EXPECT_TRUE(TakesInput("One"));
    }
}

TEST_F(PopupTest, ASecondTapOnItsWayOutDoesNothing) {
    Start().ActivateGUI({.name = "Home"});
    NorlUIMsgBox& slow = Show("Slow");
    Seconds(0.2);
    slow.Close(MsgBoxResult::Yes);
    // The popup is on its way out with Yes, so this No is ignored and the first result is the one
    // reported.
    slow.Close(MsgBoxResult::No);
    EXPECT_TRUE(slow.IsClosing() && Popups().IsShowing("Slow"));
    Seconds(0.2);
    // The words before Slow:Yes come from opening Home. One blank is left in the string, which is
    // why the next expected text starts with two.
    EXPECT_EQ(std::exchange(heard, " "), " common game shown Slow:Yes");

    NorlUIMsgBox& again = Show("Slow");
    Seconds(0.2);
    again.Close(MsgBoxResult::Yes);
    // With true the close doesn't wait for the transition. It overrides the Yes still under way,
    // and the handler is called just once.
    again.Close(MsgBoxResult::Cancel, true);
    EXPECT_EQ(heard, "  Slow:Cancel") << "at once, with the new result";
}

TEST_F(PopupTest, OneOnItsWayOutEndsBelowANewOne) {
    NorlUIManager& manager = Start();
    manager.ActivateGUI({.name = "Home"});
    NorlUIMsgBox& slow = Show("Slow");
    Seconds(0.2);
    slow.Close(MsgBoxResult::Yes);
    // Slow is still in the stack, but closing. Unlike a popup closed below another, it ends when
    // its own time is up and doesn't wait for Two.
    NorlUIMsgBox& two = Show("Two");
    Seconds(0.2);
    EXPECT_TRUE(!Popups().IsShowing("Slow") && TakesInput("Two") && !TakesInput("Home"));
    two.Close(MsgBoxResult::Yes);
    // Had Slow left anything behind in the stack, the input would not get back to Home.
    EXPECT_TRUE(TakesInput("Home"));
}

TEST_F(PopupTest, OneThatIsKeptForgetsWhoAskedBefore) {
    Start();
    Show("Kept").Close(MsgBoxResult::Yes, true);
    Show("Kept");
    Seconds(0.2);
    Popups().CurrentPopup()->Close(MsgBoxResult::Yes);
    NorlUIManager::Instance()->DeactivateGUI("Kept");   // by others, on its way out
    EXPECT_FALSE(Popups().IsShowing("Kept"));
    NorlUIMsgBox& third = Show("Kept");
    // Time enough for the second closing to finish, had it survived; it would then take the third
    // showing away.
    Seconds(0.2);
    EXPECT_TRUE(Popups().IsShowing("Kept")) << "its old way out is forgotten";
    third.Close(MsgBoxResult::No, true);
    // Three showings, two answers: the Yes of the second is lost because the popup was hidden
    // before its transition ended, and the third must not deliver it late.
    EXPECT_EQ(heard, " Kept:Yes Kept:No");
}

TEST_F(PopupTest, OnesHiddenByAScreenLeaveTheStack) {
    Screen("Next");
    NorlUIManager& manager = Start();
    manager.ActivateGUI({.name = "Home"});
    Show("One");
    Show("Two");
    manager.ActivateGUI({.name = "Next", .hideOthers = true});
    EXPECT_EQ(Popups().CurrentPopup(), nullptr);
    manager.ActivateGUI({.name = "Home"});
    EXPECT_TRUE(TakesInput("Home"));
    // A popup left in the stack would be refused here as already shown, so this also proves that
    // One is gone from it.
    Show("One");
}

TEST_F(PopupTest, OneWhoseWayOutTakesItAlongStillAnswers) {
    Start().ActivateGUI({.name = "Home"});
    Show("Gone");
    Seconds(0.2);
    Heard();
    // The transition itself switches the popup off at its end. The answer must still arrive,
    // exactly once, and the input must return to Home.
    Popups().CurrentPopup()->Close(MsgBoxResult::Yes);
    Seconds(0.2);
    EXPECT_EQ(Heard(), " Gone:Yes");
    EXPECT_TRUE(!Popups().IsShowing("Gone") && TakesInput("Home"));
}
