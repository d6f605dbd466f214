/*
 * Loads the showcase scene with the shipped content and compares each of its pages with a stored
 * picture. Pages are reached by clicking the scene's own buttons, so the order of the steps
 * matters: each comparison relies on the clicks before it.
 */
#include "engine/canvas/button.h"
#include "engine/canvas/look.h"
#include "engine/scene/scenes.h"
#include "game/core/register.h"
#include "game/match/register.h"
#include "game/ui/register.h"
#include "tests/engine/render/drawn_test.h"
#include "tests/support/golden.h"

namespace engine {
namespace {

class GoldenKit : public DrawnTest {
protected:
    GoldenKit() : DrawnTest(750, 1334) {
        UseShippedContent();
        korvanta::RegisterCore(), korvanta::RegisterUI();   // the kit's texts and buttons are the game's
        korvanta::RegisterMatch();
        ReadLook();
        Scenes::Load("KitShowcase");
        Frames(2);
    }
    void Press(std::string_view name) {
        Object* object = FindObject(name);
        ASSERT_TRUE(object) << name;
        object->Get<Button>()->Click();
        // Gives whatever the click sets in motion half a second to settle before a picture is
        // taken.
        Seconds(0.5);
    }
};

TEST_F(GoldenKit, EveryPartInEveryState) {
    Seconds(0.5);
    ExpectGolden(Graphics::ReadScreen(), "kit-Parts");
    Press("ButtonMenu");
    ExpectGolden(Graphics::ReadScreen(), "kit-Forms");
    // The first name opens a page and the second leads back, so that the next button can be found.
    const std::pair<std::string, std::string> pages[] = {{"Cards", "Back"}, {"Packs", "Close"}, {"Career", "HudPause"}};
    for (const auto& [name, back] : pages) {
        Press(name);
        ExpectGolden(Graphics::ReadScreen(), "kit-" + name);
        Press(back);
    }
}

}   // namespace
}   // namespace engine
