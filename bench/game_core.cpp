/*
 * Measures two costs of the event bus: fetching the dispatcher's singleton, and sending one event
 * to ten listeners. Each benchmark holds a Bus for the length of its run; its destructor clears
 * the scenes, so that the next one builds its own dispatcher.
 */
#include <benchmark/benchmark.h>

#include "engine/loop/frame.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/register.h"

namespace korvanta {
namespace {

// The bus, and ten who listen for goals.
struct Bus : Tracked {
    Bus() {
        RegisterEngine();
        RegisterCore();
        // Registration has to come first, since the template names a component; the clone has to
        // exist before Instance() is used below.
        Clone(*Template::Parse("<Object name='Bus'><GameEventDispatcher/></Object>", "bench"));
        for (int i = 0; i < 10; ++i) {
            GameEventDispatcher::Instance()->AddListener(EvnKickNow::NAME,
                                                         OnGameEvent(this, [this, i](Tracked*, const GameEvent&) { heard += i; }));
        }
    }
    ~Bus() { Scenes::Clear(); }
    // One dispatch adds 0 + 1 + ... + 9 = 45.
    int heard = 0;
};

}   // namespace

void InstanceOfASingleton(benchmark::State& state) {
    Bus bus;
    for (auto _ : state) benchmark::DoNotOptimize(GameEventDispatcher::Instance());
}
BENCHMARK(InstanceOfASingleton);

void DispatchToTenListeners(benchmark::State& state) {
    Bus bus;
    const EvnKickNow event;
    for (auto _ : state) GameEventDispatcher::Instance()->Dispatch(nullptr, event);
    benchmark::DoNotOptimize(bus.heard);
}
BENCHMARK(DispatchToTenListeners);

}   // namespace korvanta
