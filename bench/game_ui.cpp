#include <benchmark/benchmark.h>

#include "engine/loop/frame.h"
#include "engine/scene/scenes.h"
#include "game/core/register.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/register.h"
#include "game/ui/register_texts.h"

namespace korvanta {
namespace {

NorlUIManager& Game() {
    static const bool once = [] {
        Log::SetThreshold(LogLevel::Error);
        Resources::SetRoot(KORVANTA_SOURCE "/content");
        RegisterEngine();
        RegisterCore();
        RegisterTexts();
        RegisterUI();
        Scenes::Load("Start");
        for (int i = 0; i < 10; ++i) RunEngineFrame(1.0 / 60);
        return true;
    }();
    benchmark::DoNotOptimize(once);
    return *NorlUIManager::Instance();
}

// From the call to the end of its first frame.
void OpenScreen(benchmark::State& state, const std::string& name) {
    NorlUIManager& manager = Game();
    for (auto _ : state) {
        manager.ActivateGUI(name);
        RunEngineFrame(1.0 / 60);
        state.PauseTiming();
        manager.DeactivateGUI(name);
        RunEngineFrame(1.0 / 60);
        state.ResumeTiming();
    }
}

void IdleScreen(benchmark::State& state, const std::string& name) {
    NorlUIManager& manager = Game();
    manager.ActivateGUI(name);
    for (int i = 0; i < 60; ++i) RunEngineFrame(1.0 / 60);
    for (auto _ : state) RunEngineFrame(1.0 / 60);
    manager.DeactivateGUI(name);
    RunEngineFrame(1.0 / 60);
}

BENCHMARK_CAPTURE(OpenScreen, ConfirmPopup, "ConfirmPopup")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(OpenScreen, GenericLoadingScreen, "GenericLoadingScreen")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(IdleScreen, ConfirmPopup, "ConfirmPopup")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(IdleScreen, GenericLoadingScreen, "GenericLoadingScreen")->Unit(benchmark::kMillisecond);

}   // namespace
}   // namespace korvanta
