/*
 * Exercises the small helpers around screens: notch handling, camera size, held and back buttons,
 * fades and the growing circle. The tests set a screen size, feed raw input signals or let time
 * pass, then read the resulting offsets, scales, click counts and alphas. Screen size and platform
 * are global state, so the fixture puts them back after a test.
 */
#include "game/ui/screen_helpers.h"

#include "engine/base/clock.h"
#include "engine/device/platform.h"
#include "engine/input/input.h"
#include "engine/render/graphics.h"
#include "game/ui/flow/camera_fader.h"
#include "tests/game/ui/screens_stage.h"

using namespace korvanta;

class ScreenHelpersTest : public ScreensTest {
protected:
    // Without this reset a size or platform set by one test would carry over into the next. 750 by
    // 1334 is also the reference size that Start gives the manager by default.
    void TearDown() override {
        ScreensTest::TearDown();
        Graphics::SetScreenSize(750, 1334);
        Platform::Current() = {};
    }
    // The size is held in two places, Graphics and Platform; both are set so that they agree
    // whichever one a helper reads.
    static void SetScreen(int width, int height) {
        Graphics::SetScreenSize(width, height);
        Platform::Current().screenWidth = width;
        Platform::Current().screenHeight = height;
    }
    // Down and up are fed in separate frames, so the key is seen as pressed before it is released.
    void Press(Key key) {
        for (const bool down : {true, false}) {
            Input::Feed({.kind = Input::Signal::Kind::Key, .code = static_cast<int>(key), .down = down});
            Frames();
        }
    }
};

TEST_F(ScreenHelpersTest, PanelsKeepClearOfTheNotch) {
    // The height to width ratios are 1.78, 2.16, 2.0 and 2.06. The last two bracket the point
    // where the scale drops to 0.82: exactly 2.0 keeps 1, slightly more does not. The offsets of
    // -55 and 50 are expected for 1242x2688 alone.
    for (const auto& [width, height, top, bottom, scale] : std::vector<std::tuple<int, int, float, float, float>>{
             {1080, 1920, 0, 0, 1}, {1242, 2688, -55, 50, 0.82f}, {720, 1440, 0, 0, 1}, {720, 1480, 0, 0, 0.82f}}) {
        SetScreen(width, height);
        Object& panel = Make("<Object anchor='stretch'><NorlUIPanel/><iPhoneXRescaler/></Object>");
        // With iPhoneXResizeBottom off the lower edge stays at 0 even where the other panel is
        // lifted by 50.
        Object& flat = Make("<Object anchor='stretch'><NorlUIPanel iPhoneXResizeBottom='false'/></Object>");
        // At once: screens place their things on it as soon as they come.
        EXPECT_EQ(panel.Get<Rect>()->OffsetMax().y, top) << width << "x" << height;
        EXPECT_EQ(panel.Get<Rect>()->OffsetMin().y, bottom);
        EXPECT_EQ(flat.Get<Rect>()->OffsetMin().y, 0);
        // Unlike the offsets, the scale is read after a frame has passed.
        Frames();
        EXPECT_EQ(panel.LocalScale().x, scale);
        DestroyNow(panel);
        DestroyNow(flat);
    }
}

TEST_F(ScreenHelpersTest, ACameraFollowsTheScreensShape) {
    // Made once, before the sizes change, so the second round proves that a living camera adapts.
    Object& made = Make("<Object><Camera isOrthographic='true'/><CameraSizeModifier/></Object>");
    // The size does not grow in proportion to the shape: from the first screen to the second the
    // ratio rises by about 22 percent, the camera size by about 10.
    for (const auto& [width, height, size] : std::vector<std::tuple<int, int, float>>{{1080, 1920, 10.944375f}, {1125, 2436, 11.9924f}}) {
        SetScreen(width, height);
        Frames();
        EXPECT_NEAR(made.Get<Camera>()->orthographicSize, size, 1e-4);
    }
}

TEST_F(ScreenHelpersTest, AToolThatIsHeldWorksOnAndStopsWithTheFinger) {
    Screen("Home", "", "<Object size='100 100'><Button id='tool'/><Touchable/><NorlUIButtonRepeat/></Object>");
    const NorlUI* gui = Start().ActivateGUI({.name = "Home"});
    int clicks = 0;
    gui->Panels().front()->Owner().GetBelow<Button>()->onClick.Add([&clicks] { ++clicks; });
    Frames(2);
    // Presses at the middle of the 750 by 1334 screen, where the button stands, holds for the
    // given time and lets go. The count starts at 0 in each call and is read a frame after the
    // release, so a click made by letting go is included.
    const auto hold = [this, &clicks](double seconds) {
        clicks = 0;
        for (const bool down : {true, false}) {
            Input::Feed({.kind = Input::Signal::Kind::PointerMove, .position = {375, 667}});
            Input::Feed({.kind = Input::Signal::Kind::PointerButton, .down = down, .position = {375, 667}});
            down ? Seconds(seconds) : Frames();
        }
        return clicks;
    };
    EXPECT_EQ(hold(0.1), 1);
    EXPECT_EQ(hold(0.75), 5);   // after 0.3 s, then every tenth
}

TEST_F(ScreenHelpersTest, TheBackKeyPressesOnlyWhatAFingerCould) {
    Screen("Home", "", "<Object size='100 100'><Button id='back'/><Touchable/><ButtonBack/></Object>");
    Popup("Ask");
    Start().ActivateGUI({.name = "Home"});
    int pressed = 0;
    FindComponent<ButtonBack>()->Owner().Get<Button>()->onClick.Add([&pressed] { ++pressed; });
    Frames();
    Press(Key::Escape);
    EXPECT_EQ(pressed, 1);
    Popups().ShowPopup({.name = "Ask"});
    Press(Key::Escape);
    EXPECT_EQ(pressed, 1) << "behind a popup";
    Popups().CurrentPopup()->Close(MsgBoxResult::No);
    // The popup is closed first, so the platform is the one remaining reason for the key to do
    // nothing.
    Platform::Current().kind = PlatformKind::Other;
    Press(Key::Escape);
    EXPECT_EQ(pressed, 1) << "no such key there";
}

// --- fades ---

TEST_F(ScreenHelpersTest, FadesTakeTheirRealTime) {
    CameraFader& fader = Object::Create("Fader").Add<CameraFader>();
    Object::Create("Transitions").Add<TransitionManager>();
    Frames();
    fader.FadeOut(2, [] { heard += " early"; });
    // The alpha must still be 0 after these frames. The later check for exactly " covered" also
    // shows that this fade's callback has not run.
    Frames(31);
    EXPECT_EQ(fader.GetAlpha(), 0) << "begun too early";
    // Game time stands still from here on, so whatever moves below runs on real time.
    Clock::SetScale(0);
    TransitionManager::Instance()->StartTransition(TransitionType::FaderFadeOut, 0.5f, [] {
        heard += CameraFader::Instance()->IsFadeOut() ? " covered" : " early";
        // The fade back in is started from inside the callback of the fade out, so the manager
        // must accept a new transition at that moment.
        TransitionManager::Instance()->StartTransition(TransitionType::FaderFadeIn, 0.5f, [] { heard += " clear"; });
    });
    Seconds(0.25);
    EXPECT_NEAR(fader.GetAlpha(), 0.5f, 0.01f);
    // 0.25 and 0.3 make 0.55 s, just past the half second of the fade out; another 0.5 s then
    // covers the fade in.
    Seconds(0.3);
    EXPECT_EQ(heard, " covered");
    Seconds(0.5);
    EXPECT_EQ(heard, " covered clear");
    fader.FadeOut(1, [] { heard += " lost"; });
    // Setting the alpha by hand ends the running fade: after 1.5 s, longer than the fade's one
    // second, the value is still 0.3 and " lost" was never heard.
    fader.SetAlpha(0.3f);
    Seconds(1.5);
    EXPECT_EQ(fader.GetAlpha(), 0.3f);
    EXPECT_EQ(heard, " covered clear");
}

TEST_F(ScreenHelpersTest, ACircleGrowsAndStops) {
    auto& circle = *Make("<Object><CircleTransition transitionTime='2'/></Object>").Get<CircleTransition>();
    circle.Reset();
    circle.StartTransition();
    Seconds(1);
    // Half the time gives 0.35, more than half of the final 0.6, so the growth is not a straight
    // line from zero.
    EXPECT_NEAR(circle.Owner().LocalScale().x, 0.35f, 0.005f);
    // Three seconds in all, one more than the transition takes: the circle must stay at 0.6 and
    // remain active.
    Seconds(2);
    EXPECT_FLOAT_EQ(circle.Owner().LocalScale().x, 0.6f);
    EXPECT_TRUE(circle.Owner().IsActive());
}
