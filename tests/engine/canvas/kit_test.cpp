#include "engine/canvas/button.h"
#include "engine/canvas/look.h"
#include "engine/scene/scenes.h"
#include "tests/engine/render/drawn_test.h"
#include "tests/support/golden.h"

namespace engine {
namespace {

class GoldenKit : public DrawnTest {
protected:
    GoldenKit() : DrawnTest(750, 1334) {
        UseShippedContent();
        ReadLook();
        Scenes::Load("KitShowcase");
        Frames(2);
    }
    void Press(std::string_view name) {
        Object* object = FindObject(name);
        ASSERT_TRUE(object) << name;
        object->Get<Button>()->Click();
        Seconds(0.5);
    }
};

TEST_F(GoldenKit, EveryPartInEveryState) {
    Seconds(0.5);
    ExpectGolden(Graphics::ReadScreen(), "kit-parts");
    Press("ButtonMenu");
    ExpectGolden(Graphics::ReadScreen(), "kit-forms");
    Press("Packs");
    ExpectGolden(Graphics::ReadScreen(), "kit-popup");
}

}   // namespace
}   // namespace engine
