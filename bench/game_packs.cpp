#include <benchmark/benchmark.h>

#include "bench/game_stage.h"
#include "engine/loop/frame.h"
#include "engine/render/graphics.h"
#include "game/store/booster_pack_manager.h"
#include "game/store/packs/booster_pack_screen.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {
namespace {

// A frame of the main menu, and one of a pack that is being opened over it.
void DrawPack(benchmark::State& state) {
    if (!OpenGame()) return state.SkipWithError("nothing can be drawn here");
    Graphics::SetScreenDrawn(true);
    if (state.range(0) > 0) {
        BoosterPackManager::Instance()->OpenPack(BoosterPackType::Gold);
        NorlUIManager::Instance()->ActivateGUI({.name = BoosterPackScreen::GUIName});
    }
    for (int i = 0; i < 75; ++i) RunEngineFrame(1.0 / 30);
    Graphics::Screen().Read(0, 0, 1, 1);
    for ([[maybe_unused]] auto _ : state) {
        RunEngineFrame(1.0 / 30);
        Graphics::Screen().Read(0, 0, 1, 1);   // waits until all is drawn
    }
}
BENCHMARK(DrawPack)->ArgName("opened")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->UseRealTime();

}   // namespace
}   // namespace korvanta
