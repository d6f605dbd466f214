/*
 * Measures one fixed step of the ball's logic in the match scene. The clock is simulated and moved
 * by hand around UpdateLogic, so that the rest of an engine frame stays out of the timing. Every
 * 300 steps the ball is moved and kicked anew with the timing paused, so that a long run does not
 * end up measuring a ball at rest.
 */
#include <benchmark/benchmark.h>

#include "engine/base/clock.h"
#include "engine/loop/frame.h"
#include "engine/scene/resources.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "game/core/register.h"
#include "game/match/register.h"
#include "game/match/world/ball.h"

namespace korvanta {

// A ball that flies about in the match's own ground.
void OneStepOfTheBall(benchmark::State& state) {
    Resources::SetRoot(KORVANTA_SOURCE "/content");
    RegisterEngine();
    RegisterCore();
    RegisterMatch();
    Clock::UseSimulated(DateTime(2026, 1, 1));
    Object& bus = Clone(*Template::Parse("<Object name='Bus'><GameEventDispatcher/></Object>", "bench"));
    // Kept so that the dispatcher outlasts the loading of the scene below.
    Scenes::Keep(bus);
    Scenes::Load("MatchScene");
    Scenes::RunChanges();
    auto& ball = *Clone(*Resources::Load<Template>("Balls/ball1")).Get<Ball>();
    ball.InitMatch();
    int step = 0;
    for (auto _ : state) {
        if (step++ % 300 == 0) {
            state.PauseTiming();
            for (int i = 0; i < 3; ++i) RunEngineFrame(1);   // the effects of the last kick end
            // The step has already been counted up: the first kick starts at x = 1 - 8 = -7, the
            // second, with 301, at x = 12 - 8 = 4 and z = 36 - 26 = 10.
            ball.TelePort({static_cast<float>(step % 17) - 8, 1, static_cast<float>(step % 53) - 26});
            ball.BounceWithVelocity(nullptr, {static_cast<float>(step % 29) - 14, 9, static_cast<float>(step % 41) - 20}, false);
            state.ResumeTiming();
        }
        Clock::BeginFrame(1.0 / 60);
        Clock::BeginFixedStep();
        ball.UpdateLogic();
        Clock::EndFixedStep();
    }
    Scenes::Clear();
}
BENCHMARK(OneStepOfTheBall)->Unit(benchmark::kMicrosecond);

}   // namespace korvanta
