// A screen of 500 buttons, each a block with a text on it, in 25 rows. Drawn offscreen; the driver may draw on while the
// next frame is prepared, as in a game.
#include <benchmark/benchmark.h>

#include "engine/canvas/canvas.h"
#include "engine/canvas/look.h"
#include "engine/loop/frame.h"
#include "engine/render/drawing.h"
#include "engine/render/graphics.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "game/core/register.h"
#include "game/ui/register.h"

namespace engine {
namespace {

// Writes the whole page as template text, parses and clones it, and keeps the column whose width
// the benchmarks change. It opens the graphics when made and closes them when destroyed, and it
// clears all scenes, so only one may live at a time.
class Screen {
public:
    Screen() {
        RegisterEngine();
        korvanta::RegisterCore();
        korvanta::RegisterUI();
        Resources::SetRoot(KORVANTA_SOURCE "/content");
        ReadLook();
        std::string problem;
        // Thrown because the constructor has no benchmark state through which it could skip.
        if (!Graphics::OpenOffscreen(750, 1334, problem)) throw std::runtime_error(problem);
        std::string rows;
        for (int row = 0; row < 25; ++row) {
            // 25 rows of at least 50 with 24 gaps of 2 make 25 * 50 + 24 * 2 = 1298, just under
            // the screen's height of 1334.
            rows += R"(<Object name="Row"><HorizontalLayout spacing="2" sameSizes="true"/><LayoutElement minHeight="50"/>)";
            for (int i = 0; i < 20; ++i)
                rows += R"(<Use template="Kit/ButtonSmall" layout.minHeight="50" row.padding="2 6 2 0" label.text="7"/>)";
            rows += "</Object>";
        }
        const auto page = Template::Parse(R"(<Object name="Page"><Canvas camera="@camera"/>
            <Object name="Camera" position="0 0 -100"><Camera id="camera" isOrthographic="true" background="plum"/></Object>
            <Object name="Column" anchor="stretch"><VerticalLayout spacing="2" expandsWidth="true"/>)" +
                                              rows + "</Object></Object>",
                                          "bench");
        column = Clone(*page).Child("Column")->Get<Rect>();
        // The first layout and the first drawing happen here, before any timing.
        for (int i = 0; i < 3; ++i) RunEngineFrame(1.0 / 60);
    }
    ~Screen() {
        Scenes::Clear();
        Graphics::Close();
    }
    // Everything in it gets another width.
    void Change() { column->SetOffsets(Vec2(0), Vec2(isWide ? 0.0f : -20.0f, 0)), isWide = !isWide; }

    Ref<Rect> column;
    // While false, the next Change sets the right offset to -20, while true back to 0, so two
    // calls in a row never ask for the same width.
    bool isWide = false;
};

// The whole price of a change of width: layout, then drawing. Less WidgetsLaidOut, it shows the
// share of the drawing.
void WidgetsLaidOutAndDrawn(benchmark::State& state) {
    Screen screen;
    for (auto _ : state) {
        screen.Change();
        Rect::ResolveAll();
        DrawFrame();
    }
}
BENCHMARK(WidgetsLaidOutAndDrawn)->Unit(benchmark::kMillisecond);

void WidgetsLaidOut(benchmark::State& state) {
    Screen screen;
    for (auto _ : state) {
        screen.Change();
        Rect::ResolveAll();
    }
}
BENCHMARK(WidgetsLaidOut)->Unit(benchmark::kMillisecond);

// Nothing changes between the frames, so the layout made by the constructor is drawn again each
// time.
void WidgetsDrawn(benchmark::State& state) {
    Screen screen;
    for (auto _ : state) DrawFrame();
}
BENCHMARK(WidgetsDrawn)->Unit(benchmark::kMillisecond);

// No Change here: what remains is the cost of ResolveAll when no width has been touched.
void WidgetsAtRest(benchmark::State& state) {
    Screen screen;
    for (auto _ : state) Rect::ResolveAll();
}
BENCHMARK(WidgetsAtRest)->Unit(benchmark::kMillisecond);

// All else that a frame does for widgets that nobody touches.
void WidgetsInAFrame(benchmark::State& state) {
    Screen screen;
    Graphics::SetScreenDrawn(false);
    for (auto _ : state) RunEngineFrame(1.0 / 60);
    // The switch is global and outlives the Screen, so it is put back for whatever runs next.
    Graphics::SetScreenDrawn(true);
}
BENCHMARK(WidgetsInAFrame)->Unit(benchmark::kMillisecond);

}   // namespace
}   // namespace engine
