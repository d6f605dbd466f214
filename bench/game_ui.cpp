#include <benchmark/benchmark.h>

#include "bench/game_stage.h"
#include "engine/loop/frame.h"
#include "engine/render/graphics.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {
namespace {

NorlUIManager& Game() {
    OpenGame();
    return *NorlUIManager::Instance();
}

// From the call to the end of its first frame.
void OpenScreen(benchmark::State& state, const std::string& name) {
    NorlUIManager& manager = Game();
    for (auto _ : state) {
        manager.ActivateGUI({.name = name});
        RunEngineFrame(1.0 / 60);
        state.PauseTiming();
        manager.DeactivateGUI(name);
        RunEngineFrame(1.0 / 60);
        state.ResumeTiming();
    }
}

void IdleScreen(benchmark::State& state, const std::string& name, bool drawn) {
    NorlUIManager& manager = Game();
    Graphics::SetScreenDrawn(drawn);
    manager.ActivateGUI({.name = name});
    for (int i = 0; i < 60; ++i) RunEngineFrame(1.0 / 60);
    for (auto _ : state) RunEngineFrame(1.0 / 60);
    manager.DeactivateGUI(name);
    RunEngineFrame(1.0 / 60);
    Graphics::SetScreenDrawn(false);
}

BENCHMARK_CAPTURE(OpenScreen, Popup, "ConfirmPopup")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(OpenScreen, Menu, "ShowcaseMenu")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(OpenScreen, Dialog, "DialogPopup")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(IdleScreen, Menu, "ShowcaseMenu", false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(IdleScreen, MenuDrawn, "ShowcaseMenu", true)->Unit(benchmark::kMillisecond);

}   // namespace
}   // namespace korvanta
