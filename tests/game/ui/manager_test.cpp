/*
 * Checks how NorlUIManager opens, hides and destroys screens, and how it spreads their panels over
 * canvases and cameras. A test writes its screens as prefabs, calls Start and then sends requests
 * by name; flags on the prefabs and in the request decide what becomes of the other screens. Heard
 * returns the callbacks noted since it was last called and empties the note, so each check sees
 * just its own step. The last two tests turn to canvas depths and to a camera that keeps its shape
 * when the window changes.
 */
#include "engine/render/graphics.h"
#include "game/ui/norl_ui_camera.h"
#include "game/ui/norl_ui_canvas.h"
#include "tests/game/ui/screens_stage.h"

using namespace korvanta;

class ManagerTest : public ScreensTest {};

TEST_F(ManagerTest, ShowingBeginsAnewOrOnlyRefreshes) {
    Screen("Home");
    Screen("Kept", "DestroyOnHide='false'");
    NorlUIManager& manager = Start();
    const auto parameters = std::make_shared<NorlUIScreenParameters>();

    Ref<NorlUI> kept = manager.ActivateGUI({.name = "Kept", .parameters = parameters});
    EXPECT_EQ(Heard(), " common+ game shown") << "new";
    // A screen that is already on is initialised again, this time without parameters, which is why
    // the plus after common is gone. Only the return from hiding makes do with a refresh, even
    // though that request carries parameters.
    manager.ActivateGUI({.name = "Kept"});
    EXPECT_EQ(Heard(), " common game shown") << "shown already";
    manager.DeactivateGUI("Kept");
    EXPECT_FALSE(manager.IsActive("Kept"));
    EXPECT_EQ(manager.ActivateGUI({.name = "Kept", .parameters = parameters}), kept.Get());
    EXPECT_EQ(Heard(), " refresh shownAgain") << "hidden meanwhile";

    Ref<NorlUI> home = manager.ActivateGUI({.name = "Home"});
    EXPECT_TRUE(manager.IsActive("Home") && !manager.IsTheOnlyGUIActive("Home") && !manager.IsActive("home"));
    manager.HideOthers("Home");
    EXPECT_TRUE(manager.IsTheOnlyGUIActive("Home"));
    manager.DeactivateGUI("Home");
    EXPECT_EQ(manager.GetActiveGUI("Home"), nullptr);
    // Home is not kept when hidden. The manager forgets it at once, but the object goes with the
    // frame, and only then does the Ref turn empty.
    Frames();
    EXPECT_FALSE(home);
    EXPECT_EQ(FindObject("Panel"), nullptr) << "nothing of it is left on the canvases";

    EXPECT_EQ(manager.ActivateGUI({.name = "Nowhere"}), nullptr);
    ExpectLogged("GUI prefab not found:  Nowhere");
}

TEST_F(ManagerTest, OthersAreHiddenAndDisabledAsTheirFlagsAllow) {
    Screen("Target");
    Screen("Plain", "DestroyOnHide='false'");
    Screen("Top", "AlwaysVisible='true'");
    Screen("Pad", "AlwaysVisible='true' AlwaysCheckEvents='true'");
    Popup("Ask");
    NorlUIManager& manager = Start();
    for (const char* name : {"Plain", "Top", "Pad", "Ask"}) manager.ActivateGUI({.name = name});

    manager.ActivateGUI({.name = "Target", .disableOthers = true});
    // AlwaysVisible alone doesn't save a screen's input: Top loses it, while Pad keeps it through
    // AlwaysCheckEvents.
    EXPECT_TRUE(TakesInput("Target") && TakesInput("Pad") && !TakesInput("Plain") && !TakesInput("Top") && !TakesInput("Ask"));
    // Called directly, HideOthers spares popups; the hideOthers flag of a request, used next,
    // takes them along. Top stays on both times because it is AlwaysVisible.
    manager.HideOthers("Target");
    EXPECT_TRUE(manager.IsActive("Ask") && manager.IsActive("Top") && !manager.IsActive("Plain")) << "popups stay";
    manager.ActivateGUI({.name = "Target", .hideOthers = true, .init = GUIRequest::Init::IfNew});
    EXPECT_TRUE(!manager.IsActive("Ask") && manager.IsActive("Top")) << "popups go too";
    // Plain is hidden but kept, and GetActiveGUI still returns it. A result that isn't null
    // therefore doesn't mean that the screen can be seen; IsActive tells that.
    EXPECT_FALSE(manager.GetActiveGUI("Plain")->Active());
}

TEST_F(ManagerTest, ListsNameTheTemplatesAndSomeAreMadeAtTheStart) {
    Screen("Early", "Precreate='true' DestroyOnHide='false'");
    Screen("First");
    // This adds empty entries, line breaks and a name without a prefab. Blanks are dropped from
    // the list, while Lost stays in it and is only reported.
    screens += ";\nLost;\n";
    Content("NorlUI/Transitions/flow.txt", "start { initstate = true; name = \"First\"; }");
    bool told = false;
    Make("<Object name='Start'/>");
    NorlUIManager& manager = Start("<NorlUITransitionManager LoadTransitions='flow'/>");
    // The manager has started already, so the callback has to run within this call; otherwise it
    // would wait for a start that is over.
    manager.AddLateUpdateInitCallback([&told] { told = true; });
    EXPECT_TRUE(told);
    ExpectLogged("Prefab: Lost doesn't exist...");
    EXPECT_EQ(manager.GetNorlUIPrefabs(), (std::vector<std::string>{"Early", "First", "Lost"}));
    // Early is made in advance but stays hidden until asked for. First is on because the flow
    // names it as its initial state.
    EXPECT_TRUE(manager.GetActiveGUI("Early") && !manager.IsActive("Early") && manager.IsActive("First"));
    EXPECT_EQ(Flow().CurrentState(), "First");
}

// --- canvases ---

static std::string Stack(const NorlUIManager& manager) {
    // Gives the canvases in order as name@depth, followed by their panels and, in brackets, the
    // depths of their extra cameras, so that one string shows the whole stack.
    std::string text;
    for (const auto& canvas : manager.Canvases()) {
        text += canvas->Owner().Name() + "@" + ToText(canvas->cam->depth);
        for (const auto& panel : canvas->panels) text += " " + panel->Owner().Name();
        for (const auto& camera : canvas->extraCameras) text += " (" + ToText(camera->Cam()->depth) + ")";
        text += "; ";
    }
    return text;
}

TEST_F(ManagerTest, PanelsAndCamerasStackByDepth) {
    const auto panels = [this](const std::string& name, const std::string& root, const std::string& inside) {
        Content("NorlUI/Prefabs/GUIs/" + name + ".xml", "<Object name='" + name + "'><NorlUI " + root + "/>" + inside + "</Object>");
        screens += name + ";";
    };
    panels("Player", "extraCameras='@eye'",
           "<Object name='Above'><NorlUIPanel sortOrder='Plus2'/></Object><Object "
           "name='Below'><NorlUIPanel/></Object><Object><Camera/><NorlUICamera id='eye'/></Object>");
    for (const char* order : {"1", "3", "2"})
        panels("Over" + std::string(order), "",
               "<Object name='O" + std::string(order) + "'><NorlUIPanel overlay='true' sortOrder='Plus" + order + "'/></Object>");
    panels("Plain", "", "<Object name='A'><NorlUIPanel/></Object><Object name='B'><NorlUIPanel/></Object>");
    NorlUIManager& manager = Start();
    EXPECT_EQ(Stack(manager), "_Canvas0@1; ");
    EXPECT_EQ(manager.CanvasesPool().size(), 10u);

    manager.ActivateGUI({.name = "Player"});
    // Canvases and extra cameras share one count of depths: _Canvas1 has 2, its camera 3, so the
    // next canvas gets 4. Below is drawn under the camera and Above over it, whatever their order
    // in the prefab.
    EXPECT_EQ(Stack(manager), "_Canvas0@1 Below; _Canvas1@2 (3); _Canvas2@4 Above; ");
    for (const char* name : {"Over1", "Over3", "Over2", "Plain"}) manager.ActivateGUI({.name = name});
    // A and B join the topmost ordinary canvas instead of opening a new one. Overlays get a canvas
    // each, numbered as they were opened but stacked by sortOrder: O2 came last, on number 5, and
    // still lies between O1 and O3.
    EXPECT_EQ(Stack(manager),
              "_Canvas0@1 Below; _Canvas1@2 (3); _Canvas2@4 Above A B; _CanvasOverlay3@5 O1; _CanvasOverlay5@6 O2; _CanvasOverlay4@7 O3; ");
    manager.DeactivateGUI("Player");
    manager.DeactivateGUI("Over1");
    // With the camera gone _Canvas1 has no purpose left, and _Canvas2 moves down to depth 2 with
    // its panels. _Canvas0 stays even when empty.
    EXPECT_EQ(Stack(manager), "_Canvas0@1; _Canvas2@2 A B; _CanvasOverlay5@3 O2; _CanvasOverlay4@4 O3; ");
    // Five canvases had been taken from the 10 in the pool, and two came back: 10 - 5 + 2 = 7.
    EXPECT_EQ(manager.CanvasesPool().size(), 7u);
    EXPECT_EQ(manager.GetParentCanvasCamera(FindObject("O2")), manager.Canvases()[2]->cam.Get());
}

TEST_F(ManagerTest, ACameraBetweenPanelsFollowsTheScreen) {
    Content("NorlUI/Prefabs/GUIs/Player.xml",
            "<Object name='Player'><NorlUI extraCameras='@eye'/><Object name='Panel' anchor='stretch'><NorlUIPanel/></Object>"
            "<Object name='Eye' position='75 0 0'><Camera isOrthographic='true' viewport='0.25 0 0.5 1'/><NorlUICamera "
            "id='eye'/></Object></Object>");
    screens = "Player";
    NorlUIManager& manager = Start();
    manager.ActivateGUI({.name = "Player"});
    const auto* eye = FindComponent<NorlUICamera>();
    for (const Vec2 screen : {Vec2(750, 1334), Vec2(572, 1334), Vec2(1500, 2668)}) {
        Graphics::SetScreenSize(static_cast<int>(screen.x), static_cast<int>(screen.y));
        Frames();
        const Area pixels = eye->Cam()->PixelRect();
        // The viewport is half of the designed 750 by 1334, so 375 wide at that height. At 572 by
        // 1334 it stays 375 and starts at (572 - 375) / 2 = 98.5; at twice the height it is 750.
        EXPECT_NEAR(pixels.width, 375 * screen.y / 1334, 0.1f) << "as wide for its height as designed";
        EXPECT_NEAR(pixels.x, (screen.x - pixels.width) / 2, 0.1f);
        // The position follows the width: 75 becomes 57.2 at 572 and 150 at 1500. Scaling the last
        // position instead of the designed one would add up errors from step to step.
        EXPECT_NEAR(eye->Owner().LocalPosition().x, 75 * screen.x / 750, 0.01f) << "from where it was designed, every time";
    }
    // The screen size is global, so it is put back for the tests that follow.
    Graphics::SetScreenSize(750, 1334);
}
