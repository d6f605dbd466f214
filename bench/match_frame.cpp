#include <benchmark/benchmark.h>

#include "bench/game_stage.h"
#include "engine/base/random.h"
#include "engine/loop/frame.h"
#include "engine/render/drawing.h"
#include "engine/render/graphics.h"
#include "engine/render/texture.h"
#include "game/app/quality_manager.h"
#include "game/app/scene_loader.h"

namespace korvanta {
namespace {

// Half a minute after the kick-off of a real match, with both sides near the ball
void DrawMatchFrame(benchmark::State& state, QualitySetting quality) {
    if (!OpenGame()) return state.SkipWithError("nothing can be drawn here");
    QualityManager::Instance().SetQuality(quality);
    Random::Seed(1);
    Graphics::SetScreenDrawn(false);
    PlayLines("match mudlarks applethieves cpu\nwait IntroSequenceScreen\nadvance 2s\ntap 286 700\nadvance 1s\ntap 286 700\nadvance 12s",
              [] { RunEngineFrame(1.0 / 60); });
    Graphics::SetScreenDrawn(true);
    for (int i = 0; i < 5; ++i) DrawFrame();   // shaders are compiled at first use
    Graphics::Screen().Read(0, 0, 1, 1);
    for ([[maybe_unused]] auto _ : state) {
        DrawFrame();
        Graphics::Screen().Read(0, 0, 1, 1);   // waits until all is drawn
    }
    SceneLoader::Instance().LoadMenu("");
    RunUntilShown("MainMenu");
}
BENCHMARK_CAPTURE(DrawMatchFrame, low, QualitySetting::QualityLow)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(100);
BENCHMARK_CAPTURE(DrawMatchFrame, high, QualitySetting::QualityHigh)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(100);

}   // namespace
}   // namespace korvanta
