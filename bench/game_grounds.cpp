#include <benchmark/benchmark.h>

#include "engine/loop/frame.h"
#include "engine/render/camera.h"
#include "engine/render/drawing.h"
#include "engine/render/graphics.h"
#include "engine/render/texture.h"
#include "engine/scene/resources.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "game/core/register.h"
#include "game/match/register.h"
#include "game/match/world/decoration_manager.h"

namespace korvanta {

// A match frame at low quality on each ground: with the ball before the far goal, where most of it is seen.
void DrawGround(benchmark::State& state) {
    static const bool isOpen = [] {
        Resources::SetRoot(KORVANTA_SOURCE "/content");
        RegisterEngine();
        RegisterCore();
        RegisterMatch();
        std::string problem;
        return Graphics::OpenOffscreen(750, 1334, problem);
    }();
    if (!isOpen) return state.SkipWithError("nothing can be drawn here");
    Scenes::Load("GroundShowcase");
    Scenes::RunChanges();
    engine::Quality() = {.shadows = ShadowQuality::Off, .samples = 1};
    DecorationManager::Instance()->ChangeDecoration(static_cast<int>(state.range(0)));
    Camera::Main()->Owner().SetPosition({0, 14, -6});
    for (int i = 0; i < 5; ++i) DrawFrame();   // shaders are compiled at first use
    Graphics::Screen().Read(0, 0, 1, 1);
    for ([[maybe_unused]] auto _ : state) {
        DrawFrame();
        Graphics::Screen().Read(0, 0, 1, 1);   // waits until all is drawn
    }
    Scenes::Clear();
}
BENCHMARK(DrawGround)->ArgName("location")->DenseRange(0, 9)->Unit(benchmark::kMillisecond)->UseRealTime();

}   // namespace korvanta
