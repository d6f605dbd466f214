#include "engine/motion/step_smoother.h"

#include "engine/loop/frame.h"
#include "tests/support/engine_test.h"

namespace engine {
namespace {

// Rolls a metre a step, and notes where each kind of hook finds it.
class Roller : public Component {
public:
    void OnFixedStep() override { Owner().SetPosition({place += std::exchange(stride, 1.0f), 0, 0}); }
    void OnFrame() override { EXPECT_EQ(Owner().Position().x, place); }
    void OnLateFrame() override { seen = Owner().Position().x; }
    float place = 0, stride = 1, seen = 0;
};

TEST_F(EngineTest, WhatMovesInStepsIsShownEvenlyAtAnyFrameRate) {
    for (const float rate : {48.0f, 60.0f, 75.0f, 144.0f}) {
        SCOPED_TRACE(rate);
        auto& roller = Object::Create("Ball").Add<Roller>();
        roller.Owner().Add<StepSmoother>();
        for (int i = 0; i < 300; ++i) {
            const float before = roller.seen;
            RunEngineFrame(1 / static_cast<double>(rate));
            if (i > 5) {
                ASSERT_NEAR(roller.seen - before, 60 / rate, 0.011f) << i;   // it may glide to rest on a step
            }
        }
        // A jump is none that anybody may see on its way.
        roller.stride = 500;
        while (roller.stride > 1) RunEngineFrame(1 / static_cast<double>(rate));
        EXPECT_GE(roller.seen, 500);
        DestroyNow(roller.Owner());
    }
}

}   // namespace
}   // namespace engine
