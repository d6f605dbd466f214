#include <benchmark/benchmark.h>

#include "bench/game_stage.h"
#include "engine/loop/frame.h"
#include "engine/render/graphics.h"
#include "game/app/scene_loader.h"
#include "game/career/map/map_view.h"
#include "game/career/map/nodes_map_screen.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {
namespace {

// Each frame moves the camera on: from one end of the map to the other, or not at all.
void DrawCareerMap(benchmark::State& state) {
    static const bool isOpen = [] {
        if (!OpenGame()) return false;
        SceneLoader::Instance().LoadNodesMap();
        RunUntilShown(NodesMapScreen::GUIName);
        Graphics::SetScreenDrawn(true);
        for (int i = 0; i < 60; ++i) RunEngineFrame(1.0 / 30);
        return true;
    }();
    if (!isOpen || !MapViewManager::IsAvailable()) return state.SkipWithError("the map cannot be drawn here");
    ScrollMap& scroll = *MapViewManager::Instance()->mapView->scrollMap;
    float height = scroll.bottomLimitY;
    Graphics::Screen().Read(0, 0, 1, 1);
    for ([[maybe_unused]] auto _ : state) {
        if (state.range(0) > 0) scroll.ScrollTo(height = height < scroll.topLimit ? height + 0.5f : scroll.bottomLimitY);
        RunEngineFrame(1.0 / 30);
        Graphics::Screen().Read(0, 0, 1, 1);   // waits until all is drawn
    }
}
BENCHMARK(DrawCareerMap)->ArgName("scrolls")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->UseRealTime();

}   // namespace
}   // namespace korvanta
