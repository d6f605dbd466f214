#include "engine/motion/animator.h"
#include "engine/scene/scenes.h"
#include "game/core/engine.h"
#include "game/core/register.h"
#include "game/match/register.h"
#include "tests/engine/render/drawn_test.h"
#include "tests/support/golden.h"

namespace korvanta {
namespace {

class ShowcaseTest : public DrawnTest {
protected:
    ShowcaseTest() : DrawnTest(375, 667) {}
};

TEST_F(ShowcaseTest, ToysRunAndKickInTheBackyard) {
    RegisterCore();
    RegisterMatch();
    UseShippedContent();
    Scenes::Load("ToyShowcase");
    Frames();
    const auto animator = [](const char* name) { return FindObject(name)->GetBelow<Animator>(); };
    for (const char* runner : {"RunnerFront", "RunnerSide"}) {
        animator(runner)->SetBool("move", true);
        animator(runner)->SetFloat("runBTParam", 1);
        animator(runner)->Play("Run", 0.6f);
    }
    animator("KickerFront")->Play("KickFollow", 0.25f);
    animator("KickerSide")->Play("KickFollow", 0.1f);
    Frames();
    ExpectGolden(Graphics::ReadScreen(), "backyard");
}

}   // namespace
}   // namespace korvanta
