/*
 * Checks that a screen whose window changes width ends up laid out like one opened at that width.
 * Open shows a screen, changes the width and collects the corners of the active rectangles under
 * its panels. The test compares a run in which the width stays the same with one in which it
 * changes, path by path.
 */
#include <map>

#include "engine/canvas/rect.h"
#include "engine/render/graphics.h"
#include "game/ui/norl_ui_manager.h"
#include "tests/game/career/in_the_menu.h"

namespace korvanta {
namespace {

class Narrowing : public InTheMenu {
protected:
    using Areas = std::map<std::string, std::array<Vec3, 4>>;

    // Siblings can share a name, so their index is part of the key; without it one would overwrite
    // the other in the map. An inactive object gets no entry.
    static void Collect(const Object& object, const std::string& path, Areas& areas) {
        if (const Rect* rect = object.Get<Rect>(); rect && object.IsActive()) areas[path] = rect->WorldCorners();
        for (const Object* child : object.Children())
            Collect(*child, Format("{0}/{1}{2}", path, child->Name(), child->SiblingIndex()), areas);
    }
    Areas Open(const std::string& screen, int width, int thenWidth) {
        Graphics::SetScreenSize(width, 1334);
        const NorlUI& gui = *NorlUIManager::Instance()->ActivateGUI({.name = screen});
        // The screen gets a second to settle before the width changes, so that it is an open
        // screen that has to adapt; the two frames after the change let the layout follow.
        Seconds(1);
        Graphics::SetScreenSize(thenWidth, 1334);
        Frames(2);
        Areas areas;
        for (const auto& panel : gui.Panels()) Collect(panel->Owner(), "", areas);
        NorlUIManager::Instance()->DeactivateGUI(screen);
        Seconds(1);
        return areas;
    }
};

// Whoever pulls the window narrower or wider sees what he would if he had just opened the screen.
TEST_F(Narrowing, ScreensFollowTheWindow) {
    constexpr float kBreath = 8;   // yellow buttons swell and shrink by so much
    for (const char* screen : {"TeamScreen", "ScoutingScreen", "EmblemEditor", "KitEditor", "TrainingScreen", "PlayersScreen"})
        for (const auto& [from, to] : {std::pair(750, 572), {572, 750}}) {
            // The first run uses the target width from the start and so gives the layout to
            // expect.
            const Areas opened = Open(screen, to, to), pulled = Open(screen, from, to);
            ASSERT_EQ(opened.size(), pulled.size()) << screen;
            for (const auto& [path, corners] : opened)
                for (const int corner : {0, 2})
                    EXPECT_LT(glm::distance(corners[corner], pulled.at(path)[corner]), kBreath) << screen << path << ", pulled to " << to;
        }
}

}   // namespace
}   // namespace korvanta
