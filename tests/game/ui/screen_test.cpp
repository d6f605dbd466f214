/*
 * Drives screens and transitions through the manager and compares the order in which they were
 * told things. Prefabs are written as content, Start builds the manager, and ActivateGUI runs the
 * screen's hooks, which append words to `heard`. A transition moves between waiting, coming,
 * shown, leaving and hidden, and its end is what lets the screen report that it is shown. Heard()
 * empties the record, so a check covers what happened since the previous one.
 */
#include "game/ui/flow/norl_ui_transition.h"
#include "game/ui/flow/norl_ui_transition_pro.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "tests/game/ui/screens_stage.h"

using namespace korvanta;

namespace {

class CupParameters final : public NorlUIScreenParameters {
public:
    // The default of 7 tells parameters the screen had to make itself from those handed in, which
    // carry 3.
    int cup = 7;
};

class CupScreen final : public NorlUIScreenWithParameters<CupParameters> {
public:
    static void Describe(Fields<CupScreen>&) {}

protected:
    void OnNorlUIInit(const std::shared_ptr<CupParameters>& parameters) override { heard += " cup" + std::to_string(parameters->cup); }
};

}   // namespace

class ScreenTest : public ScreensTest {};

TEST_F(ScreenTest, IsToldOnceWhenTheLastTransitionHasEnded) {
    // Needed for the name it adds to `screens`; the prefab itself is written again right below,
    // with two panels that have a transition each.
    Screen("Home", "", "", "<SlowTransition/>");
    Content("NorlUI/Prefabs/GUIs/Home.xml",
            "<Object "
            "name='Home'><NorlUI/><HearingScreen/><Object><NorlUIPanel/><SlowTransition/></Object><Object><NorlUIPanel/><SlowTransition/></"
            "Object></Object>");
    NorlUIManager& manager = Start();
    manager.ActivateGUI({.name = "Home"});
    // No " shown" yet, because both transitions are still running.
    EXPECT_EQ(Heard(), " common game");
    // Half of the tenth of a second a SlowTransition takes, so the second activation meets the
    // screen on its way in.
    Seconds(0.05);
    manager.ActivateGUI({.name = "Home"});   // anew, while it still comes
    EXPECT_EQ(Heard(), " common game");
    const auto& transitions = manager.GetActiveGUI("Home")->ChildTransitions();
    // Stopping one of the two is not enough; the screen hears " shown" when the second has ended
    // as well.
    transitions[0]->StopTransition();
    EXPECT_EQ(Heard(), "");
    transitions[1]->StopTransition();
    EXPECT_EQ(Heard(), " shown");
    // One panel leaving by itself does not concern the screen: neither " leaving" nor a second "
    // shown" may follow.
    transitions[1]->StartOutroTransition();
    Seconds(0.2);
    EXPECT_EQ(Heard(), "");
}

TEST_F(ScreenTest, TheModeDecidesTheSecondHook) {
    Screen("Home");
    // The second argument replaces the default settings as a whole, reference size included. Home
    // has no transition here, so " shown" follows within the activation, without a frame passing.
    Start("<NorlUITransitionManager/>", "norlUIMode='UI_FLOW_MODE'").ActivateGUI({.name = "Home"});
    EXPECT_EQ(Heard(), " common flow shown");
}

TEST_F(ScreenTest, ParametersAreAlwaysOfTheScreensOwnKind) {
    // The fixture registers just its own two components, so CupScreen must be made known before a
    // prefab that names it is loaded.
    ComponentType::Register<CupScreen>();
    Content("NorlUI/Prefabs/GUIs/Cup.xml", "<Object name='Cup'><NorlUI/><CupScreen/><Object><NorlUIPanel/></Object></Object>");
    screens = "Cup";
    NorlUIManager& manager = Start();
    auto own = std::make_shared<CupParameters>();
    own->cup = 3;
    // Three activations, three inits: own parameters give 3, none give a default object with 7,
    // and a foreign kind is replaced by the default and logged.
    manager.ActivateGUI({.name = "Cup", .parameters = own});
    manager.ActivateGUI({.name = "Cup"});
    manager.ActivateGUI({.name = "Cup", .parameters = std::make_shared<NorlUIMsgBoxParameters>()});
    EXPECT_EQ(Heard(), " cup3 cup7 cup7");
    ExpectLogged("Received parameters are not of the correct kind, expected CupParameters but got NorlUIMsgBoxParameters");
}

// --- transitions ---

class TransitionTest : public ScreensTest {
protected:
    // Fields are given as attributes of the SlowTransition. The listener adds " end" for each end
    // event, so the number of words counts the events. The reference is good for as long as the
    // made object lives.
    SlowTransition& Transition(const std::string& fields) {
        auto& made = *Make("<Object><Image/><SlowTransition " + fields + "/></Object>").Get<SlowTransition>();
        made.TransitionEndEvent.Add([](const NorlUIOnTransitionEndEvent&) { heard += " end"; });
        return made;
    }
    using States = NorlUITransition::States;
};

TEST_F(TransitionTest, ANewThingComesByItselfAndOneAskedToGoTwiceGoesOnce) {
    SlowTransition& one = Transition("");
    // Until the first frame the object waits and is veiled, so it cannot flash up in its final
    // place before the intro begins.
    EXPECT_EQ(one.CurrentState, States::WaitingIntro);
    EXPECT_TRUE(one.Owner().IsVeiled());
    Frames();
    EXPECT_EQ(one.CurrentState, States::Intro);
    EXPECT_FALSE(one.Owner().IsVeiled());
    // Set to 0 so that the next Update can be measured alone. Of the 0.2 s passed in, 0.025
    // arrive; in full they would exceed the 0.1 s limit and end the intro at once.
    one.seconds = 0;
    one.Update(0.2f);
    EXPECT_FLOAT_EQ(one.seconds, 0.025f) << "a hitch does not carry it along";
    Seconds(0.2);
    EXPECT_EQ(one.CurrentState, States::Show);
    // Asking a shown thing to come changes nothing and sends no second end event, as the single "
    // end" below confirms.
    one.StartIntroTransition();
    EXPECT_EQ(one.CurrentState, States::Show);
    EXPECT_EQ(Heard(), " end");

    one.StartOutroTransition();
    // The second request falls into the running outro and must neither restart it nor turn it
    // round, so one " end" follows.
    one.StartOutroTransition();
    Seconds(0.2);
    EXPECT_EQ(Heard(), " end");
    EXPECT_TRUE(one.CurrentState == States::Hide && one.Owner().IsVeiled());
    one.StartOutroTransition();
    EXPECT_EQ(Heard(), " end") << "gone already: it says so at once";
    // Disabled, it ignores both requests: the outro no longer answers with an immediate " end",
    // and the intro does not start even with true passed.
    one.Enabled = false;
    one.StartOutroTransition();
    one.StartIntroTransition(true);
    EXPECT_EQ(Heard(), "");
}

TEST_F(TransitionTest, WhereThePlayerComesFromDecidesWhetherItAnimates) {
    for (const auto& [filter, from, animates] : std::vector<std::tuple<std::string, std::string, bool>>{
             {"StartOnEnableOnlyFromStates='MainMenu'", "MainMenu", true},
             {"StartOnEnableOnlyFromStates='MainMenu'", "Shop", false},
             {"StartOnEnableNeverFromStates='MainMenu'", "MainMenu", false},
             {"StartOnEnableNeverFromStates='MainMenu'", "Shop", true},
         }) {
        // The manager is built in the first round and shared by the others; "UI" is the object
        // Start makes for it.
        if (!FindObject("UI")) Start();
        // Two steps, because the filters look at the state before the current one: after the
        // second call `from` is the previous state and "Here" the current one.
        Flow().SetCurrentState(from);
        Flow().SetCurrentState("Here");
        Object& made = Make("<Object><NorlUIPanel/><SlowTransition " + filter + "/></Object>");
        // Being in Show straight away, without a frame passing, is what not animating means here.
        EXPECT_EQ(made.Get<SlowTransition>()->CurrentState, animates ? States::WaitingIntro : States::Show) << filter << " from " << from;
        DestroyNow(made);
    }
}

TEST_F(TransitionTest, ARootThatHasGoneTakesItsScreenAlong) {
    // The transition sits on the root beside NorlUI, not on a panel, so with DeactivateOnHide its
    // end concerns the whole screen.
    Content("NorlUI/Prefabs/GUIs/Home.xml",
            "<Object name='Home'><NorlUI/><Object><NorlUIPanel/></Object><SlowTransition DeactivateOnHide='true'/></Object>");
    screens = "Home";
    NorlUIManager& manager = Start();
    NorlUI* home = manager.ActivateGUI({.name = "Home"});
    // Leaves time for the intro to finish, so that the request below starts an outro from the
    // shown state.
    Seconds(0.3);
    home->ChildTransitions().front()->StartOutroTransition();
    Seconds(0.3);
    EXPECT_EQ(manager.GetActiveGUI("Home"), nullptr);
}

TEST_F(ScreenTest, OneThatComesWithoutItsWayInStandsAtTheEndOfIt) {
    // Coming from Home the slide skips its intro, which would start at x 96 and fade in.
    // DestroyOnHide='false' keeps the screen after it is closed, so the second round meets what
    // the first outro left behind.
    Screen("Shop", "DestroyOnHide='false'", "<Object name='Goods' id='goods' size='10'><Image/><FadeGroup transition='@slide'/></Object>",
           "<NorlUITransitionPro id='slide' introTime='0.1' outroTime='0.1' StartOnEnableNeverFromStates='Home'><transitions><item "
           "targetObject='@goods'><introTransition><item FromToTime='0 1' StartPos='96 0'/><item Type='CustomTween' FromToTime='0 1'/>"
           "</introTransition><outroTransition><item Type='CustomTween' FromToTime='0 "
           "1'/></outroTransition></item></transitions></NorlUITransitionPro>");
    Screen("Home");
    Start();
    Flow().SetCurrentState("Home");
    Flow().SetCurrentState("Shop");
    // The first round checks a fresh screen, the second one whose goods have been faded out. Both
    // must stand where the intro would have ended: position 0 and alpha 1.
    for (int i = 0; i < 2; ++i) {
        NorlUIManager::Instance()->ActivateGUI({.name = "Shop"});
        Seconds(0.3);
        const Object& goods = *FindObject("Goods");
        EXPECT_EQ(goods.Get<Rect>()->AnchoredPosition(), Vec2(0));
        EXPECT_EQ(goods.Get<CanvasGroup>()->alpha, 1);
        NorlUIManager::Instance()->GetActiveGUI("Shop")->ChildTransitions().front()->StartOutroTransition();
        Seconds(0.3);
        NorlUIManager::Instance()->DeactivateGUI("Shop");
    }
}

TEST_F(ScreenTest, TextsFindTheirTableOnTheScreenOrSayThatThereIsNone) {
    Content("Localization/en-US/Cup.xml",
            "<localization xml='Cup'><locales><locale id='Goals' text='{0} goals'/></locales></localization>");
    // The text gives an id but no table; that has to come from a NorlUITextRoot on the screen it
    // stands on.
    const std::string text = "<Object name='Text' size='9'><NorlUIMeshText uniqueId='Goals'/></Object>";
    Screen("Bare", "", text);
    Content("NorlUI/Prefabs/GUIs/Cup.xml",
            "<Object name='Cup'><NorlUI/><NorlUITextRoot/><Object name='Panel'><NorlUIPanel/></Object></Object>");
    Content("NorlUI/Prefabs/GUIs/Blank.xml", "<Object name='Blank'><NorlUI/></Object>");
    // Appended, because Screen has already put "Bare;" there; the list becomes "Bare;Cup;Blank".
    screens += "Cup;Blank";
    // As pools make rows: outside any screen, and filled before they stand on one.
    Object& row = Make(text);
    // The tag is set before there is a table to fill. It must be kept until the row stands on Cup,
    // where '{0} goals' becomes "3 goals".
    row.Get<NorlUIMeshText>()->SetTags({3});
    NorlUIManager& manager = Start();
    row.SetParent(&manager.ActivateGUI({.name = "Cup"})->Panels().front()->Owner());
    Frames();
    EXPECT_EQ(row.Get<NorlUIMeshText>()->GetText(), "3 goals");

    manager.ActivateGUI({.name = "Bare"});
    ExpectLogged("its screen has no NorlUITextRoot");
    manager.ActivateGUI({.name = "Blank"});
    ExpectLogged("has no NorlUIPanel");
}
