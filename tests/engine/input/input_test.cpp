#include "engine/input/input.h"

#include "engine/input/bindings.h"
#include "tests/support/engine_test.h"

using namespace engine;
using Kind = Input::Signal::Kind;

class InputTest : public EngineTest {
protected:
    void Press(Key key, bool down) { Input::Feed({.kind = Kind::Key, .code = static_cast<int>(key), .down = down}); }
    void Click(Vec2 place, bool down) { Input::Feed({.kind = Kind::PointerButton, .down = down, .position = place}); }
};

TEST_F(InputTest, AQuickTapIsSeenInTwoFrames) {
    Press(Key::A, true), Press(Key::A, false), Press(Key::A, true);
    Click({3, 4}, true), Click({5, 6}, false);
    Frames();
    EXPECT_TRUE(Input::KeyDown(Key::A) && Input::KeyHeld(Key::A));
    EXPECT_FALSE(Input::KeyUp(Key::A) || Input::PointerDown());
    Frames();
    EXPECT_TRUE(Input::KeyUp(Key::A));
    EXPECT_FALSE(Input::KeyHeld(Key::A));
    Frames();
    EXPECT_TRUE(Input::KeyDown(Key::A) && Input::PointerDown());
    EXPECT_EQ(Input::PointerPosition(), Vec2(3, 4));
    Frames();
    EXPECT_TRUE(Input::PointerUp() && Input::KeyHeld(Key::A));
    Frames();
    EXPECT_FALSE(Input::PointerUp() || Input::PointerHeld() || Input::KeyDown(Key::A));

    // A hand that moves on at once has still clicked where it did.
    Click({5, 6}, true), Click({5, 6}, false);
    Input::Feed({.kind = Kind::PointerMove, .position = {90, 90}});
    Frames(2);
    EXPECT_TRUE(Input::PointerUp());
    EXPECT_EQ(Input::PointerPosition(), Vec2(5, 6));

    // Letters and the keys that change them keep their order.
    Input::Feed({.kind = Kind::Text, .text = "ab"});
    Press(Key::Backspace, true);
    Input::Feed({.kind = Kind::Text, .text = "c"});
    Frames();
    EXPECT_TRUE(Input::Typed() == "ab" && !Input::KeyDown(Key::Backspace));
    Frames();
    EXPECT_TRUE(Input::Typed().empty() && Input::KeyDown(Key::Backspace));
    Frames();
    EXPECT_EQ(Input::Typed(), "c");
}

TEST_F(InputTest, TheFirstFingerIsThePointer) {
    const auto touch = [](int finger, bool down, Vec2 place) {
        Input::Feed({.kind = Kind::Touch, .code = finger, .down = down, .position = place, .value = 1});
    };
    touch(7, true, {10, 10}), touch(9, true, {50, 50}), touch(7, true, {12, 10}), touch(7, false, {12, 10});
    Frames();
    ASSERT_EQ(Input::Touches().size(), 2u);
    EXPECT_EQ(Input::Touches()[0].phase, Touch::Phase::Began);
    EXPECT_TRUE(Input::PointerDown() && Input::PointerHeld());
    EXPECT_EQ(Input::PointerPosition(), Vec2(10, 10)) << "a press counts where it was made";
    Frames();
    EXPECT_EQ(Input::PointerPosition(), Vec2(12, 10));
    EXPECT_TRUE(Input::PointerUp());
    Frames();
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].finger, 9);
    Input::Feed({.kind = Kind::LoseAll});
    Frames(2);
    EXPECT_TRUE(Input::Touches().empty());
}

// The match turns what the axes say by 180° less its camera's yaw, which is 180° for the player's own side.
TEST_F(InputTest, TheShippedKeysRunWhereTheyPoint) {
    UseShippedContent();
    const std::tuple<Key, float, float> cases[] = {{Key::Right, -1, 0}, {Key::Left, 1, 0}, {Key::Up, 0, -1}, {Key::Down, 0, 1}};
    for (const auto& [key, across, along] : cases) {
        Press(key, true);
        Frames();
        EXPECT_EQ(Input::Axis("HorizontalKeyb"), across);
        EXPECT_EQ(Input::Axis("VerticalKeyb"), along);
        Press(key, false);
        Frames();
    }
    // These two mean something of their own there.
    Press(Key::A, true), Press(Key::Space, true);
    Frames();
    for (const char* name : {"Pass", "Shoot", "Dribble"}) EXPECT_FALSE(Input::ButtonDown(name)) << name;
}

TEST_F(InputTest, OnlyTheGamepadThatIsPlayedWithIsMissed) {
    const auto feed = [this](Kind kind, int pad) {
        Input::Feed({.kind = kind, .down = kind != Kind::PadGone, .pad = pad});
        Frames();
        return Input::HasLostPad();
    };
    feed(Kind::PadButton, 0), feed(Kind::PadButton, 2);
    EXPECT_FALSE(feed(Kind::PadGone, 0));
    EXPECT_FALSE(feed(Kind::PadGone, 0));
    EXPECT_TRUE(feed(Kind::PadGone, 0)) << "those behind one that is gone move up";
    Frames();
    EXPECT_FALSE(Input::HasLostPad()) << "it is told once";
    EXPECT_TRUE(Input::IsWithoutPad());
    feed(Kind::PadButton, 0);
    EXPECT_FALSE(Input::IsWithoutPad()) << "he has it again";
    Press(Key::Left, true);
    Frames();
    EXPECT_FALSE(feed(Kind::PadGone, 0)) << "he has gone on with the keys";
}

TEST_F(InputTest, NamesStandForKeysAndGamepads) {
    Content(
        "Input/Bindings.xml",
        R"(<Bindings><Axis name="X" negative="Left" positive="Right D" pad="LeftX"/><Button name="Pass" keys="A" pad="B"/><Button name="Odd" keys="Nose"/>
        <!-- Menus ask for these in each frame. -->
        <Button name="SelectLeft"/><Button name="SelectRight"/><Button name="SelectUp"/><Button name="SelectDown"/><Button name="Submit"/>
        <Axis name="SelectAcross"/><Axis name="SelectAlong"/><Axis name="Scroll"/></Bindings>)");
    Press(Key::Left, true);
    Input::Feed({.kind = Kind::PadButton, .code = static_cast<int>(PadButton::B), .down = true});
    Frames();
    EXPECT_EQ(Input::Axis("X"), -1);
    EXPECT_TRUE(Input::ButtonDown("Pass"));
    Press(Key::Left, false);
    Input::Feed({.kind = Kind::PadAxis, .code = 0, .value = 0.1f});
    Frames();
    EXPECT_EQ(Input::Axis("X"), 0) << "a stick at rest trembles";
    Input::Feed({.kind = Kind::PadAxis, .code = 0, .value = 1});
    Frames();
    EXPECT_EQ(Input::Axis("X"), 1);
    EXPECT_TRUE(Input::ButtonHeld("Pass"));
    Input::Feed({.kind = Kind::PadGone});
    Frames();
    EXPECT_EQ(Input::Axis("X"), 0) << "a gamepad that is gone holds nothing";
    EXPECT_FALSE(Input::ButtonHeld("Pass"));
    ExpectLogged("there is no \"Nose\"");
    for (int frame = 0; frame < 2; ++frame) EXPECT_FALSE(Input::Axis("Unknown") != 0 || Input::ButtonDown("Pas"));
    ExpectLogged("lacks \"Unknown\""), ExpectLogged("lacks \"Pas\"");   // once each
}
