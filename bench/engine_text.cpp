/*
 * Measures how long it takes to lay out a short label in a box of 300 by 80: plain, with fitting
 * on, and with markup in it. The font is loaded before the loop, so the timing holds LayOutText
 * alone.
 */
#include <benchmark/benchmark.h>

#include "engine/canvas/text_layout.h"
#include "engine/loop/frame.h"

namespace engine {
namespace {

void LayOut(benchmark::State& state, std::string_view text, const TextSettings& changes) {
    RegisterEngine();
    Resources::SetRoot(KORVANTA_SOURCE "/content");
    TextSettings settings = changes;
    // Set after the copy, so a font given in the changes would be replaced.
    settings.font = Resources::Load<Font>("Fonts/LeagueSpartan-Black");
    for (auto _ : state) benchmark::DoNotOptimize(LayOutText(text, settings, {300, 80}));
}

constexpr auto kLabel = "Lantern Town United won 4-1 at home, yes";   // 40 letters
BENCHMARK_CAPTURE(LayOut, Label, kLabel, {})->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(LayOut, FittedLabel, kLabel, {.fits = true, .fitMinimum = 10})->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(LayOut, LabelWithMarkup, "<b>Lantern</b> Town <color=#FFC933>United</color> won 4-1 at home, yes", {})
    ->Unit(benchmark::kMicrosecond);

}   // namespace
}   // namespace engine
