// A match as its queries see it: 16 players, the goals, the boundaries and a few triggers.
#include <benchmark/benchmark.h>

#include "engine/base/random.h"
#include "engine/physics/physics.h"
#include "engine/scene/object.h"
#include "engine/scene/scenes.h"

namespace engine {
namespace {

void BuildMatch() {
    Scenes::Clear();
    for (int i = 0; i < 16; ++i) {
        auto& player = Object::Create("Player").Add<CapsuleCollider>();
        // The centre is half the height, so the capsule stands with its foot at the owner's
        // position, on the ground.
        player.radius = 0.35f, player.height = 1.8f, player.center = {0, 0.9f, 0};
        player.Owner().SetPosition({Random::Range(-14.0f, 14.0f), 0, Random::Range(-22.0f, 22.0f)});
    }
    const auto wall = [](Vec3 at, Vec3 size, bool isTrigger = false) {
        auto& box = Object::Create("Wall").Add<BoxCollider>();
        box.size = size, box.isTrigger = isTrigger;
        box.Owner().SetPosition(at);
    };
    for (const float end : {-23.0f, 23.0f}) {
        wall({0, 1, end}, {5, 2.4f, 1.6f}, true);
        for (const float side : {-1.0f, 1.0f}) {
            wall({2.6f * side, 1.2f, end}, {0.12f, 2.4f, 0.12f});
            // The side nets lie behind the goal line at either end: copysign gives 23.8 and -23.8,
            // where a plain +0.8 would put one at -22.2, inside the pitch.
            wall({2.6f * side, 1.2f, end + std::copysign(0.8f, end)}, {0.02f, 2.4f, 1.6f});
            // Two pieces make up each long side: centred at 11.5 and -11.5 and 23 long, they meet
            // at the middle line.
            wall({15 * side, 5, end / 2}, {0.5f, 10, 23});
        }
        wall({0, 2.4f, end}, {5.2f, 0.12f, 0.12f});
        wall({0, 1.2f, end * 1.07f}, {5.2f, 2.4f, 0.02f});
        wall({0, 5, end * 1.1f}, {30, 10, 0.5f});
    }
}

// One thousand in each round.
void SphereSweeps(benchmark::State& state) {
    BuildMatch();
    struct Way {
        Vec3 from, direction;
    };
    std::vector<Way> ways;
    // Drawn before the clock starts, so that the random numbers cost nothing and each round sweeps
    // the same thousand ways. At height 0.3 a sphere of radius 0.2 stays 0.1 above the ground.
    for (int i = 0; i < 1000; ++i)
        ways.push_back({{Random::Range(-14.0f, 14.0f), 0.3f, Random::Range(-22.0f, 22.0f)},
                        {Random::Range(-1.0f, 1.0f), 0, Random::Range(-1.0f, 1.0f)}});
    int hits = 0;
    for ([[maybe_unused]] auto _ : state)
        for (const Way& way : ways) {
            Hit hit;
            hits += Physics::SweepSphere(way.from, 0.2f, way.direction, static_cast<float>(state.range(0)), 0xFFFFFFFF, hit);
        }
    // The sum is used here so that the compiler cannot drop the sweeps as work without a result.
    benchmark::DoNotOptimize(hits);
    Scenes::Clear();
}
BENCHMARK(SphereSweeps)->ArgName("metres")->Arg(1)->Arg(10)->Arg(40)->Unit(benchmark::kMicrosecond);

}   // namespace
}   // namespace engine
