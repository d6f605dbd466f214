/*
 * Drives buttons, tabs, sliders, lists, input fields, progress bars and drop-downs with fingers,
 * keys and the wheel, as a player would. Each test builds its widgets from the kit's templates,
 * feeds input, lets frames pass and checks positions, values and the strings or counts its
 * listeners have gathered. Those records show the order of events and also their absence. Steps
 * depend on the ones before them, since selection, focus, scrolling and the gathered text carry on
 * through a test.
 */
#include "engine/canvas/button.h"
#include "engine/canvas/dropdown.h"
#include "engine/canvas/input_field.h"
#include "engine/canvas/layout_group.h"
#include "engine/canvas/look.h"
#include "engine/canvas/scroll_view.h"
#include "engine/canvas/slider.h"
#include "engine/canvas/toggle.h"
#include "engine/device/clipboard.h"
#include "engine/scene/template.h"
#include "tests/engine/canvas/canvas_stage.h"

namespace engine {
namespace {

// With the shipped kit, in its own sizes.
class WidgetTest : public CanvasTest {
protected:
    WidgetTest() {
        UseShippedContent();
        ReadLook();
    }
    // The attributes name the template, which has to hold a T at its root or below, because the
    // result is used unchecked.
    template <class T> T& AddWidget(std::string_view attributes) { return *Add(Format("<Use {0}/>", attributes)).template GetBelow<T>(); }
};

TEST_F(WidgetTest, AButtonIsPressedOnlyWhileItMayBe) {
    // The second button sits on the panel itself. A's click is passed on to it by the markup, so
    // it tells whether that binding outlives the listeners set in code.
    Object& panel = Add(R"(<Object name="Panel" anchor="stretch"><CanvasGroup id="group"/>
        <Use template="Kit/Button" name="A" size="200 88" button.onClick="@other.Click"/><Button id="other"/></Object>)");
    auto& button = *panel.Child("A")->Get<Button>();
    int clicks = 0, passedOn = 0;
    panel.Get<Button>()->onClick.Add([&] { ++passedOn; });                                 // as data has bound it
    // SetListener takes the place of the listener set before, so three rounds still give one click
    // for each tap.
    for (int showing = 0; showing < 3; ++showing) button.SetListener([&] { ++clicks; });   // a screen sets itself up anew each time
    Tap(button.Owner());
    EXPECT_EQ(clicks, 1);
    button.SetInteractable(false);
    Tap(button.Owner());
    // A button that is switched off refuses a click from code as well as from a finger.
    button.Click();
    button.SetInteractable(true);
    // The button itself is on again; now the group around it holds it back.
    panel.Get<CanvasGroup>()->interactable = false;
    Tap(button.Owner());
    EXPECT_EQ(clicks, 1);
    panel.Get<CanvasGroup>()->interactable = true;

    // Its content goes down with it, and comes up again.
    const Object& content = *button.Owner().FindDeep("Content");
    // Lets the movement of the earlier taps end, or the resting height would be read too early.
    Seconds(0.3);
    const float rest = content.LocalPosition().y;
    Press(MiddleOf(button.Owner()));
    Seconds(0.2);
    EXPECT_FLOAT_EQ(content.LocalPosition().y, rest - 6);
    // The finger is lifted away from the button: the content rises, but this is no click.
    Release({5, 5});
    Seconds(0.3);
    EXPECT_FLOAT_EQ(content.LocalPosition().y, rest);
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(passedOn, 1);

    button.ClearListeners();
    // The first listener destroys the button whose click is being told. The second must still be
    // called, so the telling may not rest on the button. Nothing below may use the panel or what
    // was in it.
    button.onClick.Add([&] { DestroyNow(panel); });
    button.onClick.Add([&] { ++clicks; });   // who was to hear of it still does
    button.Click();
    EXPECT_EQ(clicks, 2);
}

TEST_F(WidgetTest, OfATabRowOneIsAlwaysOn) {
    Object& tabs = Add(
        R"(<Use template="Kit/Tabs" size="390 72"><Use template="Kit/Tab" name="A"/><Use template="Kit/Tab" name="B" toggle.isOn="true"/>
        <Use template="Kit/Tab" name="C" toggle.isOn="true"/></Use>)");
    std::string changes;
    // The listener takes the pointer tab by value, since the loop changes it; the string is shared
    // by all of them.
    for (const Object* tab : tabs.Children())
        tab->Get<Toggle>()->onValueChanged.Add([&, tab](bool on) { changes += Format("{0}{1} ", on ? "+" : "-", tab->Name()); });
    const auto& group = *tabs.Get<ToggleGroup>();
    // B and C both ask to be on, and the first of them wins.
    EXPECT_EQ(group.Chosen()->Owner().Name(), "B");
    Tap(*tabs.Child("C"));
    Tap(*tabs.Child("C"));
    // The second tap on C does nothing, as the chosen tab cannot be switched off. The old tab is
    // told before the new one.
    EXPECT_EQ(changes, "-B +C ");
    tabs.Child("A")->Get<Toggle>()->SetIsOn(true);   // code counts as well as a finger
    tabs.Child("A")->Get<Toggle>()->SetIsOn(true);
    EXPECT_EQ(changes, "-B +C -C +A ");
    // Quiet means that no listener hears of it, neither B's nor that of A, which still has to go
    // off.
    tabs.Child("B")->Get<Toggle>()->SetQuietly(true);
    EXPECT_EQ(changes, "-B +C -C +A ");
    EXPECT_FALSE(tabs.Child("A")->Get<Toggle>()->IsOn());

    // A screen chooses its tab before it shows.
    tabs.SetActive(false);
    // The row is hidden here, yet the choice must hold, and B must be off, once it shows.
    tabs.Child("C")->Get<Toggle>()->SetIsOn(true);
    tabs.SetActive(true);
    EXPECT_EQ(group.Chosen()->Owner().Name(), "C");
    EXPECT_FALSE(tabs.Child("B")->Get<Toggle>()->IsOn());

    // One from a pool belongs to the row it is put into.
    Object& late = Add(R"(<Use template="Kit/Tab" name="D" toggle.isOn="true"/>)");
    late.SetParent(&tabs);
    // The tab was made outside the row and already on; from here on the row's rule binds it, so
    // the tap below cannot switch it off.
    late.Get<Toggle>()->SetIsOn(true);
    EXPECT_EQ(group.Chosen(), late.Get<Toggle>());
    Frames();
    Tap(late);
    EXPECT_TRUE(late.Get<Toggle>()->IsOn());
}

TEST_F(WidgetTest, ASliderFollowsTheFinger) {
    auto& slider = AddWidget<Slider>(
        R"(template="Kit/Slider" size="356 72" slider.minimum="0" slider.maximum="10" slider.wholeNumbers="true" slider.value="40")");
    std::string told;
    slider.onValueChanged.Add([&](float value) { told += Format("{0} ", value); });
    // The markup asks for 40, which is held to the maximum of 10.
    EXPECT_EQ(slider.Value(), 10);
    // Shares are measured along the knob's parent, the stretch in which it moves.
    const Area track = AreaOf(*slider.knob->Owner().Parent());
    const auto at = [&](float share) { return Vec2(track.x + share * track.width, track.Center().y); };
    Press(at(0.31f));
    MovePointer(at(0.5f));
    MovePointer(at(0.52f));
    Release({399, 10});   // far off
    // A share of 0.31 is 3.1 and becomes 3, and 0.5 gives 5. At 0.52 the value is still 5, so
    // nothing is told. The release past the right end counts as a last move, to 10.
    EXPECT_EQ(told, "3 5 10 ");
    slider.SetQuietly(7);
    // Setting it quietly still moves the knob.
    EXPECT_EQ(MiddleOf(slider.knob->Owner()).x, at(0.7f).x);
    slider.SetValue(-3);
    Pointers::Select(&slider.Owner());
    for (const Key key : {Key::Right, Key::Right, Key::Left, Key::Down}) Strike(key);
    // -3 is held to 0 and told. Then right, right and left give 1, 2 and 1; down lies across the
    // slider and changes nothing.
    EXPECT_EQ(told, "3 5 10 0 1 2 1 ");
}

TEST_F(WidgetTest, AListIsDraggedThrownAndSpringsBack) {
    Object& box = Add(R"(<Object name="Box" size="300 200"><Use template="Kit/ScrollList"/></Object>)");
    auto& scroll = *box.GetBelow<ScrollView>();
    // Ten rows of 88 with nine gaps of 12 make 988, so in a box of 200 the list can travel 788.
    for (int i = 0; i < 10; ++i)
        Make(Format(R"(<Object name="Row{0}"><LayoutElement minHeight="88"/><Touchable/></Object>)", i), &scroll.content->Owner());
    Frames(2);
    // 1 is the top of the list and 0 its end.
    EXPECT_EQ(scroll.NormalizedPosition().y, 1);
    const float top = AreaOf(scroll.content->Owner()).Top();
    // How far the content has moved up since the start; below 0 it is pulled down past its top.
    const auto shift = [&] { return AreaOf(scroll.content->Owner()).Top() - top; };

    // Pulled over its end it gives way, less and less, and comes back.
    Press({200, 200});
    MovePointer({200, 150});
    MovePointer({200, 100});
    // The finger went 100 down, and the content follows by clearly less.
    EXPECT_LT(shift(), -20);
    EXPECT_GT(shift(), -80);
    Release({200, 100});
    Seconds(1.5);
    EXPECT_NEAR(shift(), 0, 0.01f);

    // The content stays under the finger; thrown, it goes on and comes to rest.
    Press({200, 100});
    for (float y = 105; y <= 200; y += 5) MovePointer({200, y});
    EXPECT_NEAR(shift(), 90, 1);   // from where the drag was noticed
    Release({200, 200});
    EXPECT_GT(scroll.Velocity().y, 50);
    Frames(10);
    EXPECT_GT(shift(), 100);
    // A press with no movement catches the flying list, and letting go does not set it off again.
    Press({200, 100});
    Release({200, 100});
    const float caught = shift();
    Frames(10);
    EXPECT_EQ(shift(), caught);

    Input::Feed({.kind = Kind::Wheel, .value = -100});
    Frames(2);
    // The wheel asks for more than is left, and the list stops at its end.
    EXPECT_NEAR(scroll.NormalizedPosition().y, 0, 1e-5f);
    scroll.SetNormalizedPosition({0, 0.5f});
    // Half of the way of 788 is 394.
    EXPECT_NEAR(shift(), (10 * 88 + 9 * 12 - 200) / 2.0f, 0.01f);
    const Object& row = *scroll.content->Owner().Child("Row9");
    scroll.Reveal(*row.Get<Rect>());
    // Row9 lay below the box, so the list moves just until the row's bottom meets the box's.
    EXPECT_NEAR(AreaOf(row).y, AreaOf(box).y, 0.01f);
    const Object& before = *scroll.content->Owner().Child("Row5");
    scroll.Reveal(*before.Get<Rect>());
    // Row5 lies above the box by now. Revealing it leaves more than 50 free over its top, so that
    // part of the row before it shows.
    EXPECT_GT(AreaOf(box).Top() - AreaOf(before).Top(), 50) << "its frame is seen, too";

    // Three rows less than fill it rest at the top.
    while (scroll.content->Owner().Children().size() > 1) DestroyNow(*scroll.content->Owner().Children().back());
    // One row of 88 is left in the box of 200. There is nothing to scroll, so the content goes
    // back to the top and the thumb is hidden.
    Seconds(2);
    EXPECT_NEAR(shift(), 0, 0.01f);
    EXPECT_FALSE(scroll.thumb->Owner().IsActive());
}

TEST_F(WidgetTest, APressStopsAFlyingListAndIsNoClick) {
    Object& box = Add(R"(<Object name="Box" size="300 200"><Use template="Kit/ScrollList"/></Object>)");
    auto& scroll = *box.GetBelow<ScrollView>();
    int clicks = 0;
    for (int i = 0; i < 20; ++i)
        Make(R"(<Object name="Row"><LayoutElement minHeight="88"/><Touchable/><Button/></Object>)", &scroll.content->Owner())
            .Get<Button>()
            ->onClick.Add([&] { ++clicks; });
    Frames(2);
    Press({200, 100});
    for (float y = 105; y <= 200; y += 15) MovePointer({200, y});
    Release({200, 200});
    EXPECT_GT(scroll.Velocity().y, 100);
    // The list is still flying, so this press catches it. Its release is no click, although it
    // ends on a row; the same press and release on the resting list is one.
    Press({200, 100});
    const float caught = scroll.content->AnchoredPosition().y;
    Frames(10);
    EXPECT_EQ(scroll.content->AnchoredPosition().y, caught);
    Release({200, 100});
    EXPECT_EQ(clicks, 0);
    Press({200, 100});
    Release({200, 100});
    EXPECT_EQ(clicks, 1);

    // Hidden under the finger, it has forgotten the drag when it shows again.
    scroll.SetNormalizedPosition({0, 1});
    Press({200, 150});
    MovePointer({200, 100});
    MovePointer({200, 50});
    box.SetActive(false);
    // The release comes while the list is hidden. If the list still held the drag, the content
    // would stay pulled down instead of springing back to the top.
    Release({200, 50});
    box.SetActive(true);
    Seconds(2);
    EXPECT_NEAR(scroll.NormalizedPosition().y, 1, 0.001f);
    EXPECT_NEAR(scroll.content->AnchoredPosition().y, 0, 0.01f);
}

// A list between two buttons, with something to choose at both ends and much to read between.
TEST_F(WidgetTest, ArrowsShowAllOfAListBeforeTheyLeaveIt) {
    Add(R"(<Object name="Above" anchor="top" size="300 40"><Touchable/><Button/></Object>)");
    Add(R"(<Object name="Below" anchor="bottom" size="300 40"><Touchable/><Button/></Object>)");
    auto& list = *Add(R"(<Object name="Box" size="300 200"><Use template="Kit/ScrollList"/></Object>)").GetBelow<ScrollView>();
    // Row0, Row1 and Row9 have buttons; the rows from 2 to 8 can only be scrolled past.
    for (int i = 0; i < 10; ++i)
        Make(Format(R"(<Object name="Row{0}"><LayoutElement minHeight="88"/><Touchable/>{1}</Object>)", i,
                    i < 2 || i == 9 ? "<Button/>" : ""),
             &list.content->Owner());
    Frames(2);
    const auto walk = [&](Key key) {
        std::string way;
        // Forty strikes are the limit, so that a selection that gets stuck fails the test rather
        // than hanging it. A name is noted when it changes, as many strikes only scroll.
        for (int i = 0; i < 40 && Pointers::Selected()->Name() != (key == Key::Down ? "Below" : "Above"); ++i) {
            const float before = list.NormalizedPosition().y;
            Strike(key);
            if (!way.ends_with(Pointers::Selected()->Name())) way += " " + Pointers::Selected()->Name();
            // The share moved times the way of 788 is the distance, which may not be more than the
            // 200 that the box shows.
            EXPECT_LE(std::abs(list.NormalizedPosition().y - before) * (10 * 88 + 9 * 12 - 200), 200) << "nothing is passed over unseen";
        }
        return way;
    };
    // With nothing selected yet, the first key picks the button above the list; walk needs a
    // selection to start from.
    Strike(Key::Enter);
    EXPECT_EQ(walk(Key::Down), " Row0 Row1 Row9 Below");
    EXPECT_EQ(walk(Key::Up), " Row9 Row1 Row0 Above");
    EXPECT_NEAR(list.NormalizedPosition().y, 1, 0.001f);
}

// As a lesson lifts it, wider than its words.
TEST_F(WidgetTest, WhatIsChosenKeepsItsSize) {
    Object& front = Add(R"(<Object name="Front" anchor="stretch"/>)");
    Object& column = Add(
        R"(<Object name="Column" anchor="stretch"><VerticalLayout expandsWidth="true"/><Use template="Kit/Button" name="Play"/></Object>)");
    Object& button = *column.Child("Play");
    const Area before = AreaOf(button);
    // The column has stretched the button beyond what its words need. With the layout off and the
    // button under another parent, that width has to hold by itself, also once the button is
    // selected.
    column.Get<LayoutGroup>()->SetEnabled(false);
    button.SetParent(&front, true);
    button.SetLocalScale(Vec3(1));
    Frames(2);
    Strike(Key::Enter);
    ASSERT_EQ(Pointers::Selected(), &button);
    EXPECT_EQ(AreaOf(button), before);
}

TEST_F(WidgetTest, ALineIsTypedAndMended) {
    auto& field = AddWidget<InputField>(R"(template="Kit/Input" size="300 80" input.characterLimit="12" input.text="Lantern")");
    std::string ended;
    int changes = 0;
    field.onValueChanged.Add([&](const std::string&) { ++changes; });
    field.onEndEdit.Add([&](const std::string& text) { ended += "[" + text + "]"; });
    Type("x");
    EXPECT_EQ(field.GetText(), "Lantern") << "nobody has asked it to listen";

    // As the whole text is marked, what is typed next replaces it.
    Tap(field.Owner());   // marks all
    Type("Łódź");
    EXPECT_EQ(field.GetText(), "Łódź");
    // The limit is 12: four letters are there, and eight more go in, up to the blank after
    // "United". The line end is neither taken into the text nor does it end the typing.
    Type(" United FC\n");
    EXPECT_EQ(field.GetText(), "Łódź United ") << "as long as it may be";
    // Holds one key down while another is struck, for shortcuts and for marking.
    const auto with = [&](Key holding, Key key) {
        Input::Feed({.kind = Kind::Key, .code = static_cast<int>(holding), .down = true});
        Strike(key);
        Input::Feed({.kind = Kind::Key, .code = static_cast<int>(holding), .down = false});
        Frames();
    };
    // Takes away the blank at the end, so that the next step marks and cuts exactly "United".
    Strike(Key::Backspace);
    with(Key::LeftControl, Key::Left);   // to the last word
    with(Key::LeftShift, Key::End);
    with(Key::LeftControl, Key::X);
    EXPECT_EQ(field.GetText(), "Łódź ");
    EXPECT_EQ(Clipboard::Text(), "United");
    Strike(Key::Home);
    // The caret stands behind what was pasted, so Delete takes the Ł that now follows it.
    with(Key::LeftControl, Key::V);
    Strike(Key::Delete);
    EXPECT_EQ(field.GetText(), "Unitedódź ");
    Strike(Key::Enter);
    EXPECT_EQ(ended, "[Unitedódź ]");

    // Escape takes back, a press elsewhere keeps.
    Tap(field.Owner());
    Type("Other");
    // Escape ends the typing too, and the listener is told the old text. That is why the same text
    // appears twice in the record below.
    Strike(Key::Escape);
    EXPECT_EQ(field.GetText(), "Unitedódź ");
    Tap(field.Owner());
    Type("\U0001F3C6");
    Strike(Key::Left);
    // Half of the sign would be left if the caret or Delete went by single units.
    Strike(Key::Delete);   // one sign, two units
    Type("Moon");
    Press({5, 5});
    EXPECT_EQ(ended, "[Unitedódź ][Unitedódź ][Moon]");
    EXPECT_FALSE(field.IsFocused());
    changes = 0;
    field.SetText("Moon");
    field.SetText("Sun");
    field.SetQuietly("Star");
    // Setting the same text is no change, and the quiet call is not told, so "Sun" alone counts.
    EXPECT_EQ(changes, 1);

    // All within one frame.
    Release({5, 5});
    Tap(field.Owner());
    ended.clear();
    // The text and the key arrive together, and the text must be in the field before Enter ends
    // the typing.
    Input::Feed({.kind = Kind::Text, .text = "Sirius"});
    Strike(Key::Enter);
    Frames();
    EXPECT_EQ(ended, "[Sirius]");

    // Its screen closes while somebody types.
    Tap(field.Owner());
    Type("Comet");
    ended.clear();
    // Hiding the field ends the typing and keeps what was typed. Shown again, it does not listen
    // until it is tapped.
    field.Owner().SetActive(false);
    EXPECT_EQ(ended, "[Comet]");
    field.Owner().SetActive(true);
    Type("x");
    EXPECT_EQ(field.GetText(), "Comet");

    // The search has to include inactive objects, as this field starts hidden.
    auto& late = *Add(R"(<Use template="Kit/Input" active="false" input.text="Lantern"/>)").GetBelow<InputField>(true);
    EXPECT_EQ(late.GetText(), "Lantern");
    late.SetText("Moon");
    late.Owner().SetActive(true);
    EXPECT_EQ(late.GetText(), "Moon") << "what code has set before the first showing holds";
    EXPECT_EQ(Clone(late).GetText(), "Moon");
}

TEST_F(WidgetTest, ALongLineMovesOnlyWhenItsCaretWouldLeave) {
    auto& field = AddWidget<InputField>(R"(template="Kit/Input" size="200 80")");
    // The label's parent is what is moved sideways, so its position tells how far the line has
    // scrolled.
    const Rect& line = *field.label->GetRect().ParentRect();
    Tap(field.Owner());
    Type("a long line that never fits");
    // The caret is at the end of the text, so the line has moved left to keep it in view.
    EXPECT_LT(line.AnchoredPosition().x, -50);
    Strike(Key::Home);
    for (int i = 0; i < 3; ++i) Strike(Key::Right);
    // Home brings the line back to its start, and three steps to the right stay within the field,
    // so it does not move.
    EXPECT_EQ(line.AnchoredPosition().x, 0);
    // Scrolls the line away once more, so that ending the typing has something to take back.
    Strike(Key::End);
    field.EndEdit();
    EXPECT_EQ(line.AnchoredPosition().x, 0) << "at rest it shows its beginning";
}

TEST_F(WidgetTest, ABarKeepsItsRoundEndsInAnyWidth) {
    const Object& row =
        Add(R"(<Object name="Row" anchor="stretch bottom" size="0 40"><HorizontalLayout expandsWidth="true" expandsHeight="true"/>
        <Use template="Kit/ProgressBar" bar.value="0.1"/><Object name="Rest" size="200 10"/></Object>)");
    // At 0.1 the fill should be a tenth of its parent's width, but not narrower than it is high,
    // or its round ends would be squeezed. With a parent 200 wide and a fill 40 high, it is 40 and
    // not 20.
    const Rect& fill = row.GetBelow<ProgressBar>()->fill->GetRect();
    for (const int width : {400, 1600, 300}) {
        Graphics::SetScreenSize(width, 300);
        Frames(2);
        EXPECT_NEAR(fill.Size().x, std::max(fill.Size().y, fill.ParentRect()->Size().x / 10), 0.1f) << width;
    }
}

// As the game's own back key does.
struct BackKey final : Component {
    // It has no fields for markup to set.
    static void Describe(Fields<BackKey>&) {}
    // Adds one for each frame in which the key still counts as struck, so it shows which strikes
    // the widgets have kept to themselves.
    void OnFrame() override { seen += Input::KeyDown(Key::Escape); }
    int seen = 0;
};

TEST_F(WidgetTest, EscapeEndsTypingAndClosesAListBeforeItLeavesTheScreen) {
    // Must come before the markup that uses the component by name.
    ComponentType::Register<BackKey>();
    const auto& screen = *Add(R"(<Object name="Screen"><BackKey/></Object>)").Get<BackKey>();
    auto& field = AddWidget<InputField>(R"(template="Kit/Input" anchor="top" size="300 80")");
    auto& dropDown = AddWidget<Dropdown>(R"(template="Kit/DropDown" anchor="bottom" size="300 80" dropDown.options="One, Two")");
    Tap(field.Owner());
    Strike(Key::Escape);
    EXPECT_FALSE(field.IsFocused());
    Tap(dropDown.Owner());
    Strike(Key::Escape);
    EXPECT_FALSE(dropDown.IsOpen());
    // The field took the first Escape and the open list the second, so neither went further. With
    // both closed, the third one gets through.
    EXPECT_EQ(screen.seen, 0);
    Strike(Key::Escape);
    EXPECT_EQ(screen.seen, 1);
}

TEST_F(WidgetTest, ADropDownOpensInFrontOfEverything) {
    auto& dropDown = AddWidget<Dropdown>(
        R"(template="Kit/DropDown" anchor="top" size="300 80" dropDown.options="English, Español, Deutsch" dropDown.value="1")");
    // Added after the drop-down and spread over the area its list opens into, so the button would
    // catch the taps if the list did not lie in front.
    auto& behind = AddWidget<Button>(R"(template="Kit/Button" anchor="stretch" margins="0 0 0 90")");
    std::string told;
    behind.onClick.Add([&] { told += "button "; });
    dropDown.onValueChanged.Add([&](int value) { told += Format("{0} ", value); });
    // Values count from 0, so 1 is the second option.
    EXPECT_EQ(dropDown.label->GetText(), "Español");
    Tap(dropDown.Owner());
    ASSERT_TRUE(dropDown.IsOpen());
    // A press beside the list closes it and chooses nothing. The record below has no "button", so
    // it does not reach what lies behind either.
    Press({5, 5});   // beside it
    Release({5, 5});
    EXPECT_FALSE(dropDown.IsOpen());
    Tap(dropDown.Owner());
    Frames();
    for (const Label* label : FindComponents<Label>())
        if (label->GetText() == "Deutsch") {
            // The label's parent is the entry that takes the tap. The tap closes the list, so the
            // loop must stop here and not go on through labels that may be gone.
            Tap(*label->Owner().Parent());
            break;
        }
    EXPECT_EQ(told, "2 ");
    EXPECT_FALSE(dropDown.IsOpen());
    EXPECT_EQ(dropDown.label->GetText(), "Deutsch");
    Tap(dropDown.Owner());
    Strike(Key::Escape);
    EXPECT_FALSE(dropDown.IsOpen());
    // The value was 2, which the shorter list no longer has, so it falls back to 0.
    dropDown.SetOptions({"One"});
    EXPECT_EQ(dropDown.Value(), 0);
}

}   // namespace
}   // namespace engine
