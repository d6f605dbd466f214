/*
 * Feeds touches, presses, keys and sticks to the pointers and checks who hears of them, in which
 * order, and where the selection goes. Listener and Dragger are components that the XML of a test
 * can name; they write what they are told into one shared string, which Heard hands out and
 * empties. So each expectation covers just what happened since the one before. The later tests
 * leave that string alone and look at the selected button, or ask Selectable directly for the
 * neighbour in some direction. Positions count from the lower left corner of a screen of 400 ×
 * 300, whose middle is 200, 150.
 */
#include "engine/canvas/pointer.h"

#include "engine/canvas/button.h"
#include "engine/canvas/graphic.h"
#include "tests/engine/canvas/canvas_stage.h"

namespace engine {
namespace {

std::string heard;   // what all listeners of a test were told, in order

// Hears of all that pointers do.
struct Listener final : Component,
                        PointerDownHandler,
                        PointerUpHandler,
                        PointerClickHandler,
                        PointerEnterHandler,
                        PointerExitHandler,
                        DropHandler,
                        SubmitHandler {
    static void Describe(Fields<Listener>&) {}
    // Entries are parted by a comma only if something was heard before, so a list reads "Panel
    // enter, Panel down".
    void Say(std::string_view what) { heard += Format("{0}{1} {2}", heard.empty() ? "" : ", ", Owner().Name(), what); }
    void OnPointerDown(PointerEvent&) override {
        // Has to come before onDown, which may destroy this very object or throw.
        Say("down");
        if (onDown) onDown();
    }
    void OnPointerUp(PointerEvent&) override { Say("up"); }
    void OnPointerClick(PointerEvent&) override { Say("click"); }
    void OnPointerEnter(PointerEvent&) override { Say("enter"); }
    void OnPointerExit(PointerEvent&) override { Say("exit"); }
    void OnDrop(PointerEvent& event) override { Say("got " + event.dragged->Name()); }
    void OnSubmit() override { Say("submit"); }
    // What a test wants to happen in the middle of a press; empty means nothing.
    std::function<void()> onDown;
};

// Takes drags and adds up how far they went. It is no Listener, so a press on it alone leaves no
// words of its own.
struct Dragger final : Component, DragHandler {
    static void Describe(Fields<Dragger>& f) { f("onlyAcross", &Dragger::onlyAcross); }
    // With onlyAcross it compares the whole way since the press, not the last step. A way of 30, 0
    // is taken and 0, 30 is refused, as is an exact diagonal, because the comparison is strict.
    bool TakesDrag(const PointerEvent& event) const override {
        return !onlyAcross || std::abs(event.position.x - event.pressedAt.x) > std::abs(event.position.y - event.pressedAt.y);
    }
    bool onlyAcross = false;
    // Starts with a comma without asking, since in these tests the press that leads to a drag has
    // been heard of already.
    void OnDragBegin(PointerEvent& event) override { heard += ", begins with " + event.pressed->Name(); }
    void OnDrag(PointerEvent& event) override { moved += event.delta; }
    // A drag may end where nothing lies, and then event.over is null.
    void OnDragEnd(PointerEvent& event) override { heard += ", ends over " + (event.over ? event.over->Name() : "nothing"); }
    // The sum of all deltas, which leaves out any way made before the drag began.
    Vec2 moved{0};
};

class PointerTest : public CanvasTest {
protected:
    PointerTest() {
        // Both have to be known by name before a test's XML can contain them.
        ComponentType::Register<Listener>();
        ComponentType::Register<Dragger>();
        // The string outlives a single test, so words left by the one before must go.
        heard.clear();
    }
    // Taking the words also empties the string, so calling this twice in a row gives nothing the
    // second time.
    static std::string Heard() { return std::exchange(heard, ""); }
    // Runs frames after each event, so that one finger's touch is dealt with before the next one
    // is fed.
    void Touch(int finger, bool down, Vec2 at) {
        Input::Feed({.kind = Kind::Touch, .code = finger, .down = down, .position = at, .value = 1});
        Frames();
    }
};

TEST_F(PointerTest, APressGoesToTheNearestListenerAndIsAClickOnlyWhereItBegan) {
    // Icon can be touched but has no Listener, so the press climbs to Panel, which is told as if
    // it had been touched itself.
    const Object& panel = Add(R"(<Object name="Panel" size="200 100"><Listener/><Touchable/>
        <Object name="Icon" size="40 40"><Touchable/></Object></Object>)");
    Tap(*panel.Child("Icon"));
    EXPECT_EQ(Heard(), "Panel enter, Panel down, Panel up, Panel click");
    // Panel covers 100 to 300 across and 100 to 200 upwards, so this point is outside it.
    MovePointer({5, 5});
    EXPECT_EQ(Heard(), "Panel exit");
    // Pressed inside and let go outside: Panel still hears "up", so that it can end its pressed
    // look, but no click.
    Press({200, 150});
    Release({5, 5});
    EXPECT_EQ(Heard(), "Panel enter, Panel down, Panel exit, Panel up");
    // The other way round, Panel sees the pointer arrive but hears neither "up" nor "click", as
    // the press was not its own.
    Press({5, 5});
    Release({200, 150});
    EXPECT_EQ(Heard(), "Panel enter");
}

TEST_F(PointerTest, DraggingTakesThePressAwayFromWhatLiesOnTheList) {
    // The list reaches from 50 to 350 across, which puts the middles of Card and Slot at 100 and
    // 300, both at a height of 150.
    Object& list = Add(R"(<Object name="List" size="300 200"><Touchable/><Dragger/>
        <Object name="Card" anchor="left" size="100 100"><Touchable/><Listener/></Object>
        <Object name="Slot" anchor="right" size="100 100"><Touchable/><Listener/></Object></Object>)");
    const Vec2 card = MiddleOf(*list.Child("Card")), slot = MiddleOf(*list.Child("Slot"));
    Press(card);
    MovePointer(card + Vec2(6, 0));   // a finger is never quite still
    EXPECT_EQ(Heard(), "Card enter, Card down");
    // Now far enough for a drag. Card gets its "up" without a click before the drag begins, so it
    // does not stay pressed while the list moves.
    MovePointer(card + Vec2(15, 0));
    EXPECT_EQ(Heard(), "Card up, begins with Card");
    // What Slot gets is the list, the owner of the Dragger, and not the card under the finger. The
    // drop comes before the end of the drag.
    Release(slot);
    EXPECT_EQ(Heard(), "Card exit, Slot enter, Slot got List, ends over Slot");
    // The first 6 were made before the drag began and are not counted: 200 - 6 = 194.
    EXPECT_EQ(list.Get<Dragger>()->moved, slot - card - Vec2(6, 0));

    // The pointer still rests over Slot from before, which is why its exit is heard first. A way
    // of 6 is no drag here either, so the press ends as a click.
    Press(card);
    Release(card + Vec2(6, 0));
    EXPECT_EQ(Heard(), "Slot exit, Card enter, Card down, Card up, Card click");
}

TEST_F(PointerTest, ADragGoesToTheNearestThatTakesIt) {
    // Two Draggers lie above Card: Strip, the nearer one, takes only ways across, and List takes
    // whatever is left.
    const Object& list = Add(R"(<Object name="List" size="300 200"><Touchable/><Dragger/>
        <Object name="Strip" size="300 100"><Touchable/><Dragger onlyAcross="true"/>
          <Object name="Card" size="100 100"><Touchable/><Listener/></Object></Object></Object>)");
    const Object& strip = *list.Child("Strip");
    const Vec2 card = MiddleOf(*strip.Child("Card"));
    // The first way goes up and is refused by Strip, the second goes across and is taken by it.
    for (const Vec2 way : {Vec2(0, 30), Vec2(30, 0)}) {
        Press(card);
        Release(card + way);
    }
    // Each has moved by its own way alone, so a drag is never shared between the two.
    EXPECT_EQ(list.Get<Dragger>()->moved, Vec2(0, 30));
    EXPECT_EQ(strip.Get<Dragger>()->moved, Vec2(30, 0));
    EXPECT_EQ(Heard().find("click"), std::string::npos);

    // Where nobody takes it, nothing is dropped and nobody is clicked.
    DestroyNow(*list.Get<Dragger>());
    // Strip is still there, but refuses a way that goes straight up.
    Press(card);
    // Card reaches 50 from its middle, so the pointer is still over it when it lets go. It is the
    // distance alone that rules out a click.
    Release(card + Vec2(0, 30));
    const std::string left = Heard();
    EXPECT_TRUE(left.find("click") == left.npos && left.find("got") == left.npos) << left;
}

TEST_F(PointerTest, OnlyWhatIsSeenInFrontIsTouched) {
    // What lies in front, and who should be hit first at 200, 150. At "54 0" a width of 100 begins
    // at 204, so the point misses it by 4 and a reach of 8 closes the gap. A square of 10 turned
    // by 45 degrees reaches 7.07 to the side, so from 7 to the left its corner just covers the
    // point. A RectMask at "60 0" begins at 210 and cuts Part off there; a padding of -20 widens
    // it to 190.
    struct Case {
        std::string front, name;
    };
    // In front of "Back" at the middle of the screen.
    const Case cases[] = {
        {R"(<Object name="Front" size="100 100"><Touchable/></Object>)", "Front"},
        {R"(<Object name="Front" size="100 100"><Image raycastTarget="false"/></Object>)", "Back"},
        {R"(<Object name="Front" size="100 100"><Touchable enabled="false"/></Object>)", "Back"},
        {R"(<Object name="Front" at="54 0" size="100 100"><Touchable/></Object>)", "Back"},
        {R"(<Object name="Front" at="54 0" size="100 100"><Touchable reach="8"/></Object>)", "Front"},
        {R"(<Object name="Front" size="100 100" rotation="0 0 45" scale="0.1" at="-7 0"><Touchable/></Object>)", "Front"},
        {R"(<Object name="Front" size="100 100"><CanvasGroup blocksRaycasts="false"/><Touchable/></Object>)", "Back"},
        {R"(<Object name="Front" size="100 100"><CanvasGroup blocksRaycasts="false"/>
             <Object name="Part"><CanvasGroup ignoresParentGroups="true"/><Touchable/></Object></Object>)",
         "Part"},
        {R"(<Object name="Front" size="100 100" at="60 0"><RectMask/><Object name="Part" size="300 300"><Touchable/></Object></Object>)",
         "Back"},
        {R"(<Object name="Front" size="100 100" at="60 0"><RectMask padding="-20"/><Object name="Part" size="300 300"><Touchable/></Object></Object>)",
         "Part"},
        {R"(<Object name="Front"><Canvas/><Object name="Part"><Touchable/></Object></Object>)", "Part"},
    };
    // Added first, so that the fronts lie over it. It stays for all cases, so there is something
    // to hit even where the front lets the touch through.
    Add(R"(<Object name="Back" anchor="stretch"><Touchable/></Object>)");
    for (const Case& one : cases) {
        Object& front = Add(one.front);
        // Sorted with the foremost first, which is why only the first hit is compared.
        const auto hits = Pointers::HitsAt({200, 150});
        // Ends the test here, because the next line reads the first element.
        ASSERT_FALSE(hits.empty());
        EXPECT_EQ(hits[0]->Owner().Name(), one.name) << one.front;
        // A front left standing would cover "Back" in the cases that follow.
        DestroyNow(front);
    }
}

TEST_F(PointerTest, TwoThumbsPressTwoThingsBesideAPalm) {
    Add(R"(<Object name="A" at="-100 0"><Touchable/><Listener/></Object>)");
    Add(R"(<Object name="B" at="100 0"><Touchable/><Listener/></Object>)");
    Frames();   // what has not started yet hears nothing
    // Three touches near the left edge that hit nothing and stay down. The two fingers after them
    // must count all the same.
    for (int finger : {0, 1, 2}) Touch(finger, true, {5, 5.0f * finger});
    Touch(3, true, {100, 150});
    Touch(4, true, {300, 150});
    EXPECT_EQ(Heard(), "A enter, A down, B enter, B down");
    // Only A hears of this, as each finger keeps its own press. Unlike a mouse, a lifted finger no
    // longer hovers, so an exit follows the click.
    Touch(3, false, {100, 150});
    EXPECT_EQ(Heard(), "A up, A click, A exit");
    Touch(4, false, {300, 150});
    EXPECT_EQ(Heard(), "B up, B click, B exit");
}

TEST_F(PointerTest, WhoeverHearsOfAPressMayEndItself) {
    Object& object = Add(R"(<Object name="A"><Touchable/><Listener/><Listener/></Object>)");
    // Only the first of the two Listeners gets this, and it takes the whole object away while the
    // press is still being told.
    object.Get<Listener>()->onDown = [&] { DestroyNow(object); };
    Tap(object);
    // Both heard "enter", but after the first "down" the object is gone: the second Listener hears
    // no more, and there is neither "up" nor "click".
    EXPECT_EQ(Heard(), "A enter, A enter, A down");
    const Object& other = Add(R"(<Object name="B"><Touchable/><Listener/></Object>)");
    // An error in a listener is logged, and the press goes on as usual: B still gets its "up" and
    // "exit" below.
    other.Get<Listener>()->onDown = [] { throw std::runtime_error("clumsy"); };
    Press({200, 150});
    ExpectLogged("clumsy");
    // Losing the window lifts the finger; nobody meant a click.
    Pointers::enabled = false;
    Frames();
    EXPECT_EQ(Heard(), "B enter, B down, B up, B exit");
    // This switch is shared by all tests, so it has to be turned on again.
    Pointers::enabled = true;
    // Lets go of the press from before and takes the pointer off B, so that the next press starts
    // with an "enter" again.
    Release({5, 5});
    Press({200, 150});
    ExpectLogged("clumsy");
    // The second way of losing a press, by the input itself, has to end with the same words as the
    // first.
    Input::Feed({.kind = Kind::LoseAll});
    Frames();
    EXPECT_EQ(Heard(), "B enter, B down, B up, B exit");
}

// Three buttons in a row above one, and one that rests.
constexpr auto kMenu = R"(<Object name="Menu">
    <Object name="A" at="-100 50" size="80 40"><Touchable/><Button/></Object>
    <Object name="B" at="0 50" size="80 40"><Touchable/><Button/></Object>
    <Object name="C" at="100 50" size="80 40"><Touchable/><Button/></Object>
    <Object name="Off" at="0 0" size="80 40"><Touchable/><Button interactable="false"/></Object>
    <Object name="D" at="0 -50" size="80 40"><Touchable/><Button/></Object></Object>)";

TEST_F(PointerTest, ArrowsAndGamepadsWalkThroughAMenu) {
    // Brings its own bindings, so that the test does not hang on those of the game. Keys, the
    // pad's buttons and its stick all lead to the same few names.
    Content("Input/Bindings.xml",
            R"(<Bindings><Button name="SelectLeft" keys="Left" pad="Left"/><Button name="SelectRight" keys="Right" pad="Right"/>
        <Button name="SelectUp" keys="Up" pad="Up"/><Button name="SelectDown" keys="Down" pad="Down"/><Button name="Submit" keys="Enter" pad="A"/>
        <Axis name="SelectAcross" pad="LeftX"/><Axis name="SelectAlong" pad="LeftY"/><Axis name="Scroll"/></Bindings>)");
    Object& menu = Add(kMenu);
    std::string pressed;
    // The child is captured by value because the loop's variable is gone when a button is pressed,
    // while pressed is captured by reference and lives as long as the test.
    for (const Object* child : menu.Children()) child->Get<Button>()->onClick.Add([&, child] { pressed += child->Name(); });
    const auto selected = [] { return Pointers::Selected() ? Pointers::Selected()->Name() : ""; };
    // Down and up are fed together before a frame runs, so even a press this short has to count.
    const auto pad = [&](PadButton button) {
        for (const bool down : {true, false}) Input::Feed({.kind = Kind::PadButton, .code = static_cast<int>(button), .down = down});
        Frames(2);
    };
    // Nothing is selected yet, so Enter only selects the first button and presses none.
    Strike(Key::Enter);
    EXPECT_EQ(selected(), "A");
    EXPECT_EQ(pressed, "") << "what Enter presses has been seen before";
    // The key goes from A to B and the pad from B to C: both move one and the same selection.
    Strike(Key::Right);
    pad(PadButton::Right);
    EXPECT_EQ(selected(), "C");
    Strike(Key::Right);
    EXPECT_EQ(selected(), "C") << "there is nothing beyond";
    // Back to B, from where the way down leads over "Off" to D.
    pad(PadButton::Left);
    Strike(Key::Down);
    EXPECT_EQ(selected(), "D") << "what is off is passed over";
    EXPECT_TRUE(Pointers::SelectsByKeys());
    // Once by the pad and once by the key, hence two letters.
    pad(PadButton::A);
    Strike(Key::Enter);
    EXPECT_EQ(pressed, "DD");

    // The stick counts once when it is tilted, and again while it is held.
    Input::Feed({.kind = Kind::PadAxis, .code = static_cast<int>(PadAxis::LeftY), .value = -1});
    // On this axis -1 leads up, from D past "Off" to B.
    Frames(3);
    EXPECT_EQ(selected(), "B");
    // The stick goes back to the middle upwards before it is tilted sideways, or both directions
    // would be held at once.
    Input::Feed({.kind = Kind::PadAxis, .code = static_cast<int>(PadAxis::LeftY), .value = 0});
    Input::Feed({.kind = Kind::PadAxis, .code = static_cast<int>(PadAxis::LeftX), .value = -1});
    Frames(3);
    EXPECT_EQ(selected(), "A");
    Input::Feed({.kind = Kind::PadAxis, .code = static_cast<int>(PadAxis::LeftX), .value = 1});
    // Held for a second, the stick repeats: it takes two steps from A to C, and further ones find
    // nothing beyond.
    Seconds(1);
    EXPECT_EQ(selected(), "C");
    // A stick left tilted would go on moving the selection in the steps below.
    Input::Feed({.kind = Kind::PadAxis, .code = static_cast<int>(PadAxis::LeftX), .value = 0});

    // What a popup covers is out of reach.
    Object& popup = Add(
        R"(<Object name="Popup" anchor="stretch"><Touchable/>
            <Object name="Close" at="0 100" size="40 40"><Touchable/><Button/></Object>
            <Object name="Yes" at="50 -100" size="40 40"><Touchable/><Button breathes="true"/></Object>
            <Object name="No" at="-50 -100" size="40 40"><Touchable/><Button isFirstChoice="true"/></Object></Object>)");
    // C is still selected but covered, so Enter does not press it. It selects within the popup
    // instead, and isFirstChoice wins over "Close", which stands higher.
    Strike(Key::Enter);
    EXPECT_EQ(pressed, "DD");
    EXPECT_EQ(selected(), "No") << "the way begins at the safe answer";
    DestroyNow(popup);
    Frames();
    // The selection went with the popup and does not jump back to the menu by itself.
    EXPECT_EQ(selected(), "");
    // In a match the keys belong to the players.
    Pointers::takesKeys = false;
    Strike(Key::Down);
    EXPECT_EQ(selected(), "");
    // Tilted while the keys are not taken, and held on after they are again.
    Input::Feed({.kind = Kind::PadAxis, .code = static_cast<int>(PadAxis::LeftY), .value = -1});
    Frames();
    Pointers::takesKeys = true;
    Seconds(1);
    EXPECT_EQ(selected(), "") << "by a stick that still steers a player";
    Input::Feed({.kind = Kind::PadAxis, .code = static_cast<int>(PadAxis::LeftY), .value = 0});
    // With the stick at rest and nothing selected, an arrow does what Enter did at the start and
    // selects the first button.
    Strike(Key::Down);
    EXPECT_EQ(selected(), "A");
}

TEST_F(PointerTest, ArrowsLeadToTheNeighbourInTheSameRowOrColumn) {
    // Place and size are kept as text because they go into the XML as they are.
    struct Block {
        std::string name, at, size;
    };
    // An empty "to" means that nothing lies that way.
    struct Step {
        std::string from;
        Vec2 way;
        std::string to;
    };
    // Here up is +1, as on the canvas, and not -1 as on the stick.
    constexpr Vec2 left{-1, 0}, right{1, 0}, up{0, 1}, down{0, -1};
    // Some choices are close. Below "LineUp", "Leave" wins because its centre is 30 off to the
    // side and that of "PlayOn" 81, though "PlayOn" overlaps it a little more. From "Sun" the way
    // left leads to "Crown", 150 away in the same row, and not to "Moon", which is nearer but
    // higher. Left of "Play", "Node" ends only 2 away and "Cups" 6, yet "Cups" shares the row.
    const struct {
        std::string screen;
        std::vector<Block> blocks;
        std::vector<Step> steps;
    } cases[] = {
        {"a pause",
         {{"Controls", "37 78", "130 26"},
          {"LineUp", "-52 45", "100 26"},
          {"Missions", "53 45", "100 26"},
          {"Leave", "-82 0", "52 34"},
          {"PlayOn", "29 0", "165 34"}},
         {{"Missions", left, "LineUp"},
          {"LineUp", right, "Missions"},
          {"LineUp", up, "Controls"},
          {"PlayOn", up, "Missions"},
          {"LineUp", down, "Leave"},
          {"PlayOn", right, ""}}},
        {"a list whose rows have their buttons at the right",
         {{"Cup", "80 70", "40 26"},
          {"Easier", "-92 40", "20 20"},
          {"Harder", "94 40", "20 20"},
          {"Targets", "80 -7", "40 26"},
          {"Passes", "80 -70", "40 26"}},
         {{"Easier", down, "Targets"}, {"Targets", down, "Passes"}, {"Easier", right, "Harder"}, {"Cup", down, "Harder"}}},
        {"a wide block between small ones, and a button upon another",
         {{"Pack", "-82 70", "56 74"},
          {"Open", "-82 44", "50 20"},
          {"Slot", "-22 48", "52 26"},
          {"Play", "0 -20", "200 32"},
          {"Team", "-92 -70", "40 40"},
          {"Cards", "-46 -70", "40 40"}},
         {{"Pack", down, "Open"},
          {"Open", down, "Play"},
          {"Open", up, "Pack"},
          {"Play", down, "Cards"},
          {"Team", up, "Play"},
          {"Team", right, "Cards"}}},
        {"tiles with a gap in a row",
         {{"Star", "-50 50", "40 40"}, {"Moon", "0 50", "40 40"}, {"Crown", "-100 0", "40 40"}, {"Sun", "50 0", "40 40"}},
         {{"Sun", left, "Crown"}, {"Crown", right, "Sun"}, {"Sun", up, "Moon"}}},
        {"a sheet over a map",
         {{"Cups", "-72 0", "76 36"}, {"Play", "42 0", "140 36"}, {"Node", "-40 -34", "20 20"}},
         {{"Play", left, "Cups"}, {"Cups", right, "Play"}}},
    };
    for (const auto& [screen, blocks, steps] : cases) {
        std::string all = R"(<Object name="Screen">)";
        for (const Block& block : blocks)
            all += Format(R"(<Object name="{0}" at="{1}" size="{2}"><Touchable/><Button/></Object>)", block.name, block.at, block.size);
        Object& object = Add(all + "</Object>");
        // The new buttons need a frame before they are asked for their neighbours.
        Frames();
        for (const Step& step : steps) {
            // Asks directly, without keys or a selection, so a step does not depend on the one
            // before. The answer is null where there is no neighbour.
            const Selectable* next = Selectable::FindNext(object.Child(step.from)->Get<Selectable>(), step.way);
            EXPECT_EQ(next ? next->Owner().Name() : "", step.to) << screen << ", from " << step.from;
        }
        // Buttons of this screen would otherwise be neighbours to those of the next.
        DestroyNow(object);
    }
}

TEST_F(PointerTest, KeysBeginAtTheScreensOwnMatter) {
    // Coins stands highest and is there first, yet it has to give way to whatever comes later in
    // this test.
    Add(R"(<Object name="Bar" at="0 90"><LateChoice turn="2"/><Object name="Coins" size="80 20"><Touchable/><Button/></Object></Object>)");
    // With no button to start from and no direction, FindNext gives the one where keys begin. The
    // result is used unasked, so there has to be at least one button.
    const auto first = [this] {
        Frames();
        return Selectable::FindNext(nullptr, {})->Owner().Name();
    };
    EXPECT_EQ(first(), "Coins") << "there is nothing else";
    // A LateChoice without a turn comes before one with turn 2, so Back goes ahead of Coins.
    Add(R"(<Object name="Header" at="0 60"><LateChoice/><Object name="Back" size="80 20"><Touchable/><Button/></Object></Object>)");
    EXPECT_EQ(first(), "Back");
    // Under no LateChoice at all, Card goes first although it stands lowest.
    Add(R"(<Object name="Card" at="0 -50" size="80 40"><Touchable/><Button/></Object>)");
    EXPECT_EQ(first(), "Card");
}

}   // namespace
}   // namespace engine
