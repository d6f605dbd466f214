/*
 * Measures a frame of an editor screen, either left alone or with one of its buttons clicked
 * before each frame. PressInEditor opens the game and the editor, lets it settle for 30 frames,
 * turns to a tab, lets it settle again, and only then starts timing. The editor is closed at the
 * end, so that the next case does not run on top of it.
 */
#include <benchmark/benchmark.h>

#include "bench/game_stage.h"
#include "engine/canvas/button.h"
#include "engine/canvas/toggle.h"
#include "engine/loop/frame.h"
#include "engine/render/graphics.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {
namespace {

void Frames(int count) {
    for (int i = 0; i < count; ++i) RunEngineFrame(1.0 / 60);
}

// A block of an editor that is pressed in every frame; none: the editor at rest.
void PressInEditor(benchmark::State& state, const std::string& editor, const std::string& tab, const std::string& block) {
    if (!OpenGame()) return state.SkipWithError("nothing can be drawn here");
    NorlUIManager& manager = *NorlUIManager::Instance();
    NorlUI* screen = manager.ActivateGUI({.name = editor, .hideOthers = true});
    Frames(30);
    // Searches the panels in their order and returns the first match, or null when none has the
    // name.
    const auto find = [&](const std::string& name) -> Object* {
        for (const auto& panel : screen->Panels())
            if (Object* found = panel->Owner().FindDeep(name)) return found;
        return nullptr;
    };
    if (Object* toggle = find(tab)) toggle->Get<Toggle>()->Turn();
    // An empty block leaves this null, and the loop then times bare frames, against which the
    // pressed cases can be compared.
    Button* button = block.empty() ? nullptr : find(block)->Get<Button>();
    Frames(30);
    for (auto _ : state) {
        if (button) button->Click();
        Frames(1);
    }
    manager.DeactivateGUI(editor);
    // Outside the timing, so that the closing is not charged to any case.
    Frames(2);
}

BENCHMARK_CAPTURE(PressInEditor, Team, "TeamScreen", "", "")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(PressInEditor, CrestAtRest, "EmblemEditor", "PatternTab", "")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(PressInEditor, CrestMoved, "EmblemEditor", "PatternTab", "Turn")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(PressInEditor, CrestPainted, "EmblemEditor", "PatternTab", "Swap")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(PressInEditor, KitAtRest, "KitEditor", "PlayersTab", "")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(PressInEditor, KitPainted, "KitEditor", "PlayersTab", "Swap")->Unit(benchmark::kMillisecond);

}   // namespace
}   // namespace korvanta
