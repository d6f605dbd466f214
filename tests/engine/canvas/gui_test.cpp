/*
 * Draws with the immediate Gui and with ImGui tools over a small screen, then reads pixels back
 * and counts clicks to see who was on top and who got the pointer. Drawer hands the OnGui hook to
 * a lambda, so each test writes its drawing in place. Positions on the screen count from the upper
 * left.
 */
#include "engine/canvas/gui.h"

#include <imgui.h>

#include "engine/canvas/button.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/input/input.h"
#include "tests/engine/render/drawn_test.h"

namespace engine {
namespace {

struct Drawer final : Component {
    static void Describe(Fields<Drawer>&) {}
    void OnGui() override { draw(); }
    std::function<void()> draw;
};

// The screen has 200 × 100 pixels.
class GuiTest : public DrawnTest {
protected:
    GuiTest() : DrawnTest(200, 100) {}
    Object& AddDrawer(std::function<void()> draw) {
        Object& object = Object::Create("Drawer");
        // The function is set before any frame runs, since OnGui calls it unchecked and an empty
        // one would throw.
        object.Add<Drawer>().draw = std::move(draw);
        return object;
    }
    std::uint32_t At(int x, int y) { return Graphics::ReadScreen().At(x, y).ToHex(); }
};

TEST_F(GuiTest, PicturesCoverWhatCamerasShowInTheOrderOfTheirDepth) {
    AddCamera().background = Color::FromHex(0x0000FF);
    const auto picture = std::make_shared<Texture>(Picture(2, 2, Color::FromHex(0xFF0000)));
    picture->filter = Texture::Filter::Nearest;
    picture->SetPixel(0, 1, Color::FromHex(0x00FF00));   // the upper left one
    // Made first but drawn last, because a lower depth lies further in front. Without a texture
    // the rectangle is filled with the plain colour, here black at 0.4, which leaves 0.6 of what
    // is below: 255 becomes 153, or 0x99.
    Object& front = AddDrawer([] {
        Gui::depth = -1000;
        Gui::color = {0, 0, 0, 0.4f};
        Gui::DrawTexture({0, 0, Gui::ScreenSize().x, 50}, nullptr);
    });
    AddDrawer([&] { Gui::DrawTexture({100, 0, 100, 100}, picture); });   // neither dimmed nor in front
    Frames();
    EXPECT_EQ(At(10, 10), 0x000099u);
    // Each of the four texture pixels covers 50 × 50 on the screen. The upper two lie under the
    // dark band, the lower ones keep their full colour.
    EXPECT_EQ(At(110, 10), 0x009900u);
    EXPECT_EQ(At(190, 10), 0x990000u);
    EXPECT_EQ(At(110, 90), 0xFF0000u);
    EXPECT_EQ(At(10, 90), 0x0000FFu);
    front.SetActive(false);
    Frames();
    EXPECT_EQ(At(10, 10), 0x0000FFu);
}

TEST_F(GuiTest, ToolsAreDrawnAndKeepThePointerFromTheCanvas) {
    Object& camera = AddCamera().Owner();
    Object& canvas = Object::Create("Canvas");
    canvas.Add<Canvas>().camera = camera.Get<Camera>();
    canvas.Get<Canvas>()->scalesWithScreen = false;
    Object& object = Make(R"(<Object name="Play" anchor="stretch"><Image color="#00FF00"/><Button/></Object>)", &canvas);
    int taps = 0, presses = 0;
    object.Get<Button>()->onClick.Add([&] { ++taps; });
    bool isBroken = false;
    Object& tool = AddDrawer([&] {
        Gui::OpenTools();
        ImGui::SetNextWindowPos({0, 0});
        ImGui::SetNextWindowSize({100, 100});
        ImGui::Begin("Tool", nullptr, ImGuiWindowFlags_NoDecoration);
        // Thrown between Begin and End, so the window is still open when the drawer is left; the
        // next frames must work all the same.
        if (isBroken) throw std::runtime_error("broken tool");
        if (ImGui::Button("Press", {84, 80})) ++presses;
        ImGui::End();
    });
    const auto tap = [&](Vec2 at) {
        Input::Feed({.kind = Input::Signal::Kind::PointerMove, .position = at});
        // The pointer has to rest on its target for a moment before the button goes down, so that
        // ImGui knows what it is over.
        Frames(2);
        for (const bool down : {true, false}) Input::Feed({.kind = Input::Signal::Kind::PointerButton, .down = down, .position = at});
        // ImGui may spread a press and a release that arrive together over several frames, and its
        // button reports on release.
        Frames(4);
    };
    Frames(3);
    EXPECT_NE(At(50, 50), 0x00FF00u);
    EXPECT_EQ(At(150, 50), 0x00FF00u);
    tap({50, 50});
    EXPECT_EQ(presses, 1);
    EXPECT_EQ(taps, 0);
    tap({150, 50});
    EXPECT_EQ(taps, 1);

    // One that throws ends neither the frame nor the other tools.
    isBroken = true;
    Frames();
    ExpectLogged("broken tool");
    isBroken = false;
    tap({50, 50});
    EXPECT_EQ(presses, 2);
    tool.SetActive(false);
    Frames();
    // With the tool gone, the same spot reaches the canvas button below.
    tap({50, 50});
    EXPECT_EQ(taps, 2);
    EXPECT_EQ(At(50, 50), 0x00FF00u);
}

}   // namespace
}   // namespace engine
