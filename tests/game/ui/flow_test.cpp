/*
 * Checks how the flow moves between screens: leaving, waiting, going back, crossfading and reading
 * transitions from files. Tests set up screens first, call Start, add transitions and enter a
 * first state with Begin; Go then runs a transition by name. Two kinds of evidence are compared:
 * Shown lists the active screens, and Heard gives the events since it was last asked and empties
 * the log. A bare Heard call therefore clears away what the setup caused. Waits of 0.3 seconds
 * give the slow transitions time to finish.
 */
#include "engine/base/clock.h"
#include "tests/game/ui/screens_stage.h"

using namespace korvanta;

class FlowTest : public ScreensTest {
protected:
    // Lists active screens in the manager's order. A star marks one that does not check events at
    // the moment, so "Home* " is visible but deaf.
    static std::string Shown() {
        std::string names;
        for (const auto& [name, gui] : NorlUIManager::Instance()->GetActiveGUIs())
            if (gui && gui->Active()) names += name + (gui->CheckEvents() ? " " : "* ");
        return names;
    }
    static void Go(std::string_view transition, bool enqueue = false) {
        // Copied into a string because the callback keeps it, and a queued or slow transition can
        // end long after the view's text is gone.
        const std::string name(transition);
        // The callback adds the name when the transition ends, with a question mark if it could
        // not be carried out, so " back?" means a failed way back.
        Flow().ExecuteTransition(
            {.name = name, .enqueue = enqueue, .onEnd = [name](bool found) { heard += " " + name + (found ? "" : "?"); }});
    }
    void Begin(const std::string& state) {
        NorlUIManager::Instance()->ActivateGUI({.name = state});
        // Showing a screen by hand does not tell the flow where it is, so the state is set as
        // well. Transitions are looked up from this state.
        Flow().SetCurrentState(state);
        Heard();
    }
};

TEST_F(FlowTest, BackBringsTheScreensAsTheyWere) {
    for (const char* name : {"Home", "Side", "Shop"}) Screen(name);
    Popup("Ask");
    Start();
    Flow().AddTransition({.Name = "Shop", .FromGUI = "Home", .SwitchToGUI = "Shop", .SaveCurrentState = true});
    Flow().AddTransition({.Name = "back", .FromGUI = "Shop", .RestoreLastGUIState = true});
    Begin("Home");
    // Side's events are switched off by the test itself, so that must be kept in the saved state.
    // What the popup switches off just after must not be, which is why Home returns without a star
    // and Side with one.
    NorlUIManager::Instance()->ActivateGUI({.name = "Side"})->SetCheckEvents(false);
    Popups().ShowPopup({.name = "Ask"});   // whatever a popup switches off belongs to the screen again
    Heard();
    // Transition names match in any case, but state names do not, as the last check of this test
    // shows with home and Home.
    Go("SHOP");
    EXPECT_EQ(Shown(), "Shop ");
    EXPECT_EQ(Heard(), " leaving common game shown SHOP");
    EXPECT_EQ(Flow().GetLastStateName(), "Home");
    Go("Back");
    EXPECT_EQ(Shown(), "Home Side* ");
    EXPECT_EQ(Flow().CurrentState(), "Home");
    // The flow is in Home again, and back leads only from Shop, so this one fails and is logged.
    Go("back");
    EXPECT_NE(Heard().find("back?"), std::string::npos);
    ExpectLogged("Transition back from Home doesn't exist.");
    EXPECT_TRUE(Flow().HasTransition("Home", "SHOP") && !Flow().HasTransition("home", "shop"));
}

TEST_F(FlowTest, TheNextScreenWaitsForTheLastToGo) {
    Screen("Home", "", "", "<SlowTransition/>");
    Screen("Shop");
    Screen("Last");
    Start();
    Flow().AddTransition({.Name = "shop", .FromGUI = "Home", .SwitchToGUI = "Shop"});
    Flow().AddTransition({.Name = "last", .FromGUI = "Shop", .SwitchToGUI = "Last"});
    Begin("Home");
    Seconds(0.3);
    Heard();
    Go("shop");
    // Home is still on its way out. A plain request is dropped in that time, while a queued one is
    // kept; asking for the same one twice leaves a single entry.
    Go("last");
    Go("last", true);
    Go("last", true);
    EXPECT_EQ(Shown(), "Home* ");
    EXPECT_EQ(Heard(), " leaving") << "one was lost, two became one";
    // Within this time Home finishes leaving, Shop comes, and the queued transition starts from
    // Shop. It would not be found from Home.
    Seconds(0.3);
    EXPECT_EQ(Heard(), " common game shown shop leaving common game shown last");
    EXPECT_EQ(Shown(), "Last ");
}

TEST_F(FlowTest, WhatEndsOnItsWayOutHoldsNobodyUp) {
    // The screen object must outlive its hiding, because the second half shows it again and works
    // on its transition directly.
    Screen("Home", "DestroyOnHide='false'", "", "<SlowTransition/>");
    Screen("Shop");
    Start();
    Flow().AddTransition({.Name = "shop", .FromGUI = "Home", .SwitchToGUI = "Shop"});
    Begin("Home");
    Seconds(0.3);
    Go("shop");
    // Home is taken away in the middle of its outro, so the end the flow waits for never comes in
    // the usual way. The switch must still take place.
    NorlUIManager::Instance()->DeactivateGUI("Home");
    Frames(2);
    EXPECT_EQ(Shown(), "Shop ");
    // All that could go has gone already: the switch happens at once, and once.
    NorlUIManager::Instance()->ActivateGUI({.name = "Home"});
    Flow().SetCurrentState("Home");
    auto& panel = *NorlUIManager::Instance()->GetActiveGUI("Home")->ChildTransitions().front();
    // Stopping the intro, starting the outro and stopping that too leaves the panel already gone
    // before the flow asks it to leave.
    panel.StopTransition();
    panel.StartOutroTransition();
    panel.StopTransition();
    Heard();
    Go("shop");
    EXPECT_EQ(Heard(), " leaving common game shown shop");
}

TEST_F(FlowTest, ACrossfadeShowsBothUntilTheLastHasGone) {
    Screen("Home", "", "", "<SlowTransition/>");
    Screen("Shop", "", "", "<SlowTransition/>");
    Start();
    Flow().AddTransition({.Name = "shop", .FromGUI = "Home", .SwitchToGUI = "Shop", .SaveCurrentState = true, .Crossfade = true});
    Flow().AddTransition({.Name = "back", .FromGUI = "Shop", .RestoreLastGUIState = true, .Crossfade = true});
    Begin("Home");
    Seconds(0.3);
    Go("shop");
    // On the way there neither screen takes events until Home has gone. On the way back Home is
    // restored with its events on at once, while Shop fades.
    EXPECT_EQ(Shown(), "Home* Shop* ");
    Seconds(0.3);
    EXPECT_EQ(Shown(), "Shop ");
    EXPECT_TRUE(TakesInput("Shop"));
    Go("back");
    EXPECT_EQ(Shown(), "Shop* Home ");
    Seconds(0.3);
    EXPECT_EQ(Shown(), "Home ");
    EXPECT_EQ(Flow().CurrentState(), "Home");
    // Going back uses up the saved state, so no last state is left.
    EXPECT_EQ(Flow().GetLastStateName(), "");
}

// Greets the player with a popup whenever it is made.
class GreetingScreen final : public NorlUIScreen {
public:
    static void Describe(Fields<GreetingScreen>&) {}

protected:
    void InitCommon() override {
        // This runs while the screen is being made, which can be in the middle of a transition.
        // The popup then opens just when the flow is clearing away what belongs to the old screen.
        NorlUIMsgBoxManager::Instance()->ShowPopup({.name = "News", .onClose = [](NorlUIMsgBox*, MsgBoxResult) { heard += " read"; }});
    }
};

TEST_F(FlowTest, WhatAScreenOpensWhenItComesStaysWithIt) {
    // The type must be known before a template that names it can be built.
    ComponentType::Register<GreetingScreen>();
    Screen("Home");
    // Replaces the file for Home with one that holds the greeting screen; the call above has
    // already made the name known.
    Content("NorlUI/Prefabs/GUIs/Home.xml",
            "<Object name='Home'><NorlUI/><GreetingScreen/><Object name='Panel' anchor='stretch'><NorlUIPanel/></Object></Object>");
    Screen("Shop", "", "", "<SlowTransition/>");
    // Coach always stays visible and is kept out of the saved state, so neither a switch nor a
    // restore may take it away.
    Screen("Coach", "AlwaysVisible='true' SaveStateOnTransition='false'");
    Popup("News");
    Start();
    // Four rounds in all: with and without crossfade, and each time back to Home once by restoring
    // the saved state and once by a plain switch.
    for (const bool crossfades : {false, true}) {
        const std::string there = crossfades ? "crossthere" : "there", back = crossfades ? "crossback" : "back";
        Flow().AddTransition({.Name = there, .FromGUI = "Home", .SwitchToGUI = "Shop", .SaveCurrentState = true, .Crossfade = crossfades});
        Flow().AddTransition({.Name = back, .FromGUI = "Shop", .RestoreLastGUIState = true, .Crossfade = crossfades});
        Flow().AddTransition({.Name = back + "forward", .FromGUI = "Shop", .SwitchToGUI = "Home", .Crossfade = crossfades});
        for (const std::string& way : {back, back + "forward"}) {
            Begin("Home");
            // Begin has already made Home and so opened News. It is closed here, so any News found
            // later must come from the return to Home.
            Popups().CurrentPopup()->Close(MsgBoxResult::Yes);
            Go(there);
            Seconds(0.5);
            NorlUIManager::Instance()->ActivateGUI({.name = "Coach"});
            Heard();
            Go(way);
            Seconds(0.5);
            EXPECT_TRUE(Popups().IsShowing("News") && NorlUIManager::Instance()->IsActive("Coach")) << way;
            // The new popup has the input and the screen beneath it does not, until the popup is
            // closed below.
            EXPECT_TRUE(TakesInput("News") && !TakesInput("Home")) << way;
            EXPECT_FALSE(NorlUIManager::Instance()->IsActive("Shop")) << way;
            Popups().CurrentPopup()->Close(MsgBoxResult::Yes);
            EXPECT_TRUE(TakesInput("Home") && Heard().ends_with("read")) << way;
            // Clears Home away so that Begin in the next round makes it again, greeting included.
            NorlUIManager::Instance()->DeactivateGUI("Home");
        }
    }
}

TEST_F(FlowTest, AScreenThatLeadsToItselfComesAgain) {
    Screen("Home", "", "<Object name='Title' id='title' size='10'><Image/></Object>", "<SlowTransition/>");
    Start();
    Flow().AddTransition({.Name = "home", .FromGUI = "Home", .SwitchToGUI = "Home"});
    Begin("Home");
    // The second round leaves a screen that itself came through this transition, so anything left
    // over from the first, such as a veil on the title, would show.
    for (int i = 0; i < 2; ++i) {
        Seconds(0.3);
        Go("home");
        Seconds(0.5);
        EXPECT_FALSE(FindObject("Title")->IsVeiled());
        EXPECT_TRUE(TakesInput("Home"));
    }
}

TEST_F(FlowTest, WhoeverLeavesWhileItComesHearsNoMoreOfThat) {
    Screen("Home", "", "", "<SlowTransition/>");
    Screen("Shop");
    Start();
    Flow().AddTransition({.Name = "shop", .FromGUI = "Home", .SwitchToGUI = "Shop"});
    Begin("Home");
    // Two frames leave the intro of Home unfinished. Its "shown" must then never be heard; the one
    // in the result below belongs to Shop.
    Frames(2);
    Go("shop");
    Seconds(0.3);
    EXPECT_EQ(Heard(), " leaving common game shown shop");
}

TEST_F(FlowTest, WaysToScreensThatDoNotExistLeadNowhere) {
    Screen("Home", "", "", "<SlowTransition/>");
    Start();
    // It asks for the state to be saved, but since there is no such screen nothing may be saved.
    // The back transition below would otherwise find something to restore.
    Flow().AddTransition({.Name = "moon", .FromGUI = "Home", .SwitchToGUI = "Moon", .SaveCurrentState = true});
    Begin("Home");
    Seconds(0.3);
    Heard();
    Go("moon");
    ExpectLogged("to Moon, which there is not");
    Flow().AddTransition({.Name = "back", .FromGUI = "Home", .RestoreLastGUIState = true});
    Go("back");
    Seconds(0.3);
    EXPECT_EQ(Heard(), " moon? back?") << "nothing was left that could come back";
    EXPECT_TRUE(TakesInput("Home"));
    // No star: the failed attempts must not leave Home without its events.
    EXPECT_EQ(Shown(), "Home ");
    EXPECT_EQ(Flow().CurrentState(), "Home");
    EXPECT_EQ(Flow().GetLastStateName(), "");
}

TEST_F(FlowTest, StatesBringTheirExtraScreens) {
    for (const char* name : {"Home", "Shop", "Bar"}) Screen(name);
    Screen("Top", "AlwaysVisible='true'");
    Start();
    Flow().AddActiveGUIOnState("Shop", {"Bar"});
    Flow().AddActiveGUIOnState("Match", {"Bar"});
    Flow().AddTransition({.Name = "shop", .FromGUI = "Home", .SwitchToGUI = "Shop"});
    // This names only a state and no screen. Shop goes, and what shows is the extra screen listed
    // for Match.
    Flow().AddTransition({.Name = "play", .FromGUI = "Shop", .State = "Match"});
    Flow().AddTransition({.Name = "home", .FromGUI = "Match", .SwitchToGUI = "Home"});
    Begin("Home");
    NorlUIManager::Instance()->ActivateGUI({.name = "Top"});
    Go("shop");
    EXPECT_TRUE(NorlUIManager::Instance()->IsActive("Bar"));
    Go("play");
    EXPECT_EQ(Shown(), "Top* Bar ");
    // Home has no extra screens, so Bar goes. Top stays in both cases, as it is always visible.
    Go("home");
    EXPECT_EQ(Shown(), "Top* Home ");
}

TEST_F(FlowTest, SceneTransitionsOnlySaySo) {
    Screen("Home");
    Start();
    Flow().AddTransition(
        {.Name = "play", .FromGUI = "Home", .SwitchToGUI = "Home", .HideOthers = false, .LoadScene = "Match", .Fade = true});
    Begin("Home");
    Flow().OnChangeState.Add([](const std::string& state) { heard += " " + state; });
    // The clock is stopped on purpose: the transition has to set the scale back to 1.
    Clock::SetScale(0);
    Go("play");
    // The state passes through Loading_Match before it becomes Home. HideOthers is off, so no
    // leaving is heard.
    EXPECT_EQ(Heard(), " Loading_Match Home play");
    EXPECT_EQ(Clock::Scale(), 1);
    ExpectLogged("Fade not implemented!");
    ExpectLogged("Scenes are not loaded");
}

TEST_F(FlowTest, FilesNameStatesAndTransitions) {
    const auto file = [&](const std::string& text) { Content("NorlUI/Transitions/flow.txt", text); };
    // The entries try the reader's limits: keys in mixed case, a type of 1.9 on a way back without
    // a target, and an unknown screen name. Both blocks claim the first state. The entry broken
    // lacks its target and is logged, and lost, which follows it, is not taken in either.
    file(
        "A { InitState = True; name = \"Home\"; Shop { FromGUI = \"Home\"; togui = \"Shop\"; savestate = true; } "
        "other { fromgui = \"Home\"; togui = \"\"; type = 4; } } "
        "B { initstate = true; name = \"Last\"; back { fromgui = \"Shop\"; type = 1.9; } "
        "leave { fromgui = \"Shop\"; togui = \"Match\"; type = 3; } broken { fromgui = \"Shop\"; type = 0; } "
        "lost { fromgui = \"Shop\"; togui = \"X\"; type = 0; } }");
    Screen("Home");
    Screen("Last");
    Start("<NorlUITransitionManager LoadTransitions='flow'/>");
    ExpectLogged("Transition file flow, b.broken: togui is missing");
    EXPECT_EQ(Flow().CurrentState(), "Last") << "the last to name it";
    EXPECT_TRUE(Flow().HasTransition("Home", "shop") && Flow().HasTransition("Shop", "back") && Flow().HasTransition("Shop", "leave"));
    EXPECT_FALSE(Flow().HasTransition("Home", "other") || Flow().HasTransition("Shop", "lost") || Flow().HasTransition("home", "shop"));
    Flow().SetCurrentState("Shop");
    Go("leave");
    // The type 3 entry changes the state to Match although there is no screen of that name.
    EXPECT_EQ(Flow().CurrentState(), "Match");

    // What is written reads back the same.
    NorlUIStateMachineIO io;
    // A reference into the reader, so io has to live until the copy is written. A second reader
    // loads that copy, so nothing is compared with itself.
    const BraceTable& read = io.LoadTransitions("flow");
    ASSERT_TRUE(NorlUIStateMachineIO::WriteTransitions((folder / "content/NorlUI/Transitions").string(), "copy", read));
    NorlUIStateMachineIO again;
    EXPECT_EQ(again.LoadTransitions("copy").entries.size(), 2u);
    // Keys come back in lower case, such as a, shop and fromgui, while the value keeps its capital
    // as Home. State names are matched by case, so values must not be changed.
    EXPECT_EQ(std::get<std::string>(
                  *std::get<std::shared_ptr<BraceTable>>(*std::get<std::shared_ptr<BraceTable>>(*again.GetData().Find("a"))->Find("shop"))
                       ->Find("fromgui")),
              "Home");
    again.LoadTransitions("missing");
    ExpectLogged("Error opening file: NorlUI/Transitions/missing");
    Content("NorlUI/Transitions/slip.txt", "\na {\n\tb {\n\t\thide = true\n\t}\n}");
    again.LoadTransitions("slip");
    ExpectLogged("NorlUI/Transitions/slip.txt:4: Parser error: Semicolon expected!");
}

// Its first use of a missing part throws.
class BrokenScreen final : public NorlUIScreen {
public:
    static void Describe(Fields<BrokenScreen>&) {}

protected:
    // The reference is never set, so making the screen fails halfway.
    void InitCommon() override { part->SetActive(true); }
    Ref<Object> part;
};

TEST_F(FlowTest, ABrokenScreenCanBeLeft) {
    ComponentType::Register<BrokenScreen>();
    Screen("Home");
    Content("NorlUI/Prefabs/GUIs/Broken.xml", "<Object name='Broken'><NorlUI/><BrokenScreen/><Object><NorlUIPanel/></Object></Object>");
    // The file is written directly and not through the helper, so the name has to be added to the
    // list by hand.
    screens += "Broken";
    Start();
    Flow().AddTransition({.Name = "on", .FromGUI = "Home", .SwitchToGUI = "Broken", .SaveCurrentState = true});
    Flow().AddTransition({.Name = "back", .FromGUI = "Broken", .RestoreLastGUIState = true});
    Begin("Home");
    Go("on");
    // The failure is logged and goes no further. The flow still counts Broken as its state, or the
    // way back from it would not be found.
    ExpectLogged("Broken failed");
    Go("back");
    EXPECT_EQ(Shown(), "Home ");
    EXPECT_EQ(Flow().CurrentState(), "Home");
}
