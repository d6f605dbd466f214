/*
 * Measures the costs of the scene itself: frames with many components, calls through an Event and
 * a Ref, and the cloning of a template. The frame benchmarks first fill an emptied scene with
 * MakeMany and then hand over to RunFrames, which lets the new objects settle before it measures
 * and clears the scene afterwards. Idle and Busy differ in the frame hook, so their results show
 * what a hook adds to a component that merely exists.
 */
#include <benchmark/benchmark.h>

#include "engine/base/clock.h"
#include "engine/loop/frame.h"
#include "engine/scene/object.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"

namespace engine {
namespace {

class Idle : public Component {};
class Busy : public Component {
public:
    void OnFrame() override { ++frames; }
    int frames = 0;
};

void MakeMany(int count, const std::function<void(Object&)>& fill) {
    Scenes::Clear();
    for (int i = 0; i < count; ++i) fill(Object::Create("One"));
}

void RunFrames(benchmark::State& state) {
    RegisterEngine();
    // Work that is due only once for new components falls into these frames, before the clock
    // starts.
    for (int i = 0; i < 3; ++i) RunEngineFrame(1.0 / 60);
    for (auto _ : state) RunEngineFrame(1.0 / 60);
    Scenes::Clear();
}

void FrameOf10000IdleComponents(benchmark::State& state) {
    MakeMany(10000, [](Object& object) { object.Add<Idle>(); });
    RunFrames(state);
}
BENCHMARK(FrameOf10000IdleComponents)->Unit(benchmark::kMicrosecond);

void FrameOf10000ComponentsSwitchedOff(benchmark::State& state) {
    // Busy rather than Idle, as it has a hook that the frame must leave out while the component is
    // off.
    MakeMany(10000, [](Object& object) { object.Add<Busy>().SetEnabled(false); });
    RunFrames(state);
}
BENCHMARK(FrameOf10000ComponentsSwitchedOff)->Unit(benchmark::kMicrosecond);

void FrameOf1000ComponentsWithAFrameHook(benchmark::State& state) {
    MakeMany(1000, [](Object& object) { object.Add<Busy>(); });
    RunFrames(state);
}
BENCHMARK(FrameOf1000ComponentsWithAFrameHook)->Unit(benchmark::kMicrosecond);

void EventTo10Listeners(benchmark::State& state) {
    Busy& busy = Object::Create("Busy").Add<Busy>();
    Event<> event;
    // One component is added ten times, so the listeners share a single target.
    for (int i = 0; i < 10; ++i) event.Add(&busy, &Busy::OnFrame);
    for (auto _ : state) event();
    benchmark::DoNotOptimize(busy.frames);
    Scenes::Clear();
}
BENCHMARK(EventTo10Listeners);

void ResolvedRef(benchmark::State& state) {
    Ref<Busy> busy = Object::Create("Busy").Add<Busy>();
    for (auto _ : state) {
        benchmark::DoNotOptimize(busy);   // or its slot would be read once only
        busy->OnFrame();
    }
    Scenes::Clear();
}
BENCHMARK(ResolvedRef);

// As a widget has them: values, a text, links and an event.
class Widget : public Component {
public:
    // The names are those of the attributes in the text that CloneOfAScreenOf300Objects builds.
    // That text sets no color and no fill, but does give the required panel.
    static void Describe(Fields<Widget>& f) {
        f("text", &Widget::text);
        f("size", &Widget::size);
        f("color", &Widget::color);
        f("fill", &Widget::fill);
        f("next", &Widget::next);
        f("panel", &Widget::panel).Required();
        f("pressed", &Widget::pressed);
        f.Operation("Press", &Widget::Press);
    }
    void OnCreate() override {}
    void Press() {}

    std::string text;
    Vec2 size{0};
    Color color;
    float fill = 1;
    Ref<Widget> next;
    Ref<Object> panel;
    Event<> pressed;
};

void CloneOfAScreenOf300Objects(benchmark::State& state) {
    RegisterEngine();
    ComponentType::Register<Widget>();
    std::string xml = "<Object name=\"Screen\" id=\"screen\">";
    // 20 panels with 14 rows each, and the screen itself, make 301 objects.
    for (int panel = 0; panel < 20; ++panel) {
        xml += Format("<Object name=\"Panel\" id=\"panel{0}\">", panel);
        // The rows of a panel link in a ring: row 0 names row 1, which comes later in the text,
        // and row 13 names row 0 again.
        for (int i = 0; i < 14; ++i)
            xml += Format(
                "<Object name=\"Row\"><Widget id=\"w{0}-{1}\" text=\"A line of text to show\" size=\"3 4\" next=\"@w{0}-{2}\" "
                "panel=\"@panel{0}\" "
                "pressed=\"@w{0}-{2}.Press\"/></Object>",
                panel, i, (i + 1) % 14);
        xml += "</Object>";
    }
    const auto screen = Template::Parse(xml + "</Object>", "bench.xml");
    for (auto _ : state) {
        Object& copy = Clone(*screen);
        // Only the cloning is timed. Each copy is destroyed and a frame run before the next round,
        // so that copies do not pile up.
        state.PauseTiming();
        Destroy(copy);
        RunEngineFrame(1.0 / 60);
        state.ResumeTiming();
    }
}
BENCHMARK(CloneOfAScreenOf300Objects)->Unit(benchmark::kMicrosecond);

}   // namespace
}   // namespace engine
