// Sixteen toys at play, without drawing them: the motion pass of a match.
#include <benchmark/benchmark.h>

#include "engine/loop/frame.h"
#include "engine/motion/animator.h"
#include "engine/motion/cloth_net.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "game/match/players/state_notices.h"

namespace engine {
namespace {

// The benchmarks below call this first, since the paths they load are relative to the root set
// here. The scene is emptied so that objects left by an earlier benchmark are not timed along with
// the new ones.
void UseContent() {
    Resources::SetRoot(KORVANTA_SOURCE "/content");
    RegisterEngine();
    korvanta::RegisterStateNotices();
    Scenes::Clear();
}

void SixteenAnimatedPlayers(benchmark::State& state) {
    UseContent();
    const auto toy = Resources::Load<Template>("PlayerParts/Characters/Prefabs/ToyShowcase");
    std::vector<Animator*> animators;
    for (int i = 0; i < 16; ++i) animators.push_back(Clone(*toy).GetBelow<Animator>());
    int frame = 0;
    for ([[maybe_unused]] auto _ : state) {
        ++frame;
        for (std::size_t i = 0; i < animators.size(); ++i) {
            // Toys 0, 4, 8 and 12 stand still and the other twelve move, with blend values from
            // 0.4 for the first to 1.9 for the last.
            animators[i]->SetBool("move", i % 4 != 0);
            animators[i]->SetFloat("runBTParam", 0.4f + 0.1f * static_cast<float>(i));
            animators[i]->SetLookAt({0, 0, 30});
            // Each toy kicks every 200 frames, ten frames apart from its neighbour: toy 15 first
            // in frame 50, toy 0 in frame 200.
            if ((frame + static_cast<int>(i) * 10) % 200 == 0) animators[i]->SetTrigger("kick");
        }
        RunEngineFrame(1.0 / 60);
    }
    Scenes::Clear();
}
BENCHMARK(SixteenAnimatedPlayers)->Unit(benchmark::kMicrosecond);

void SwingingNet(benchmark::State& state) {
    UseContent();
    auto& net = Object::Create("Goal").Add<ClothNet>();
    net.mesh = Resources::Load<Mesh>("Stadiums/Goals/Goal/Net");
    net.ball = Object::Create("Ball");
    float z = 0;
    for ([[maybe_unused]] auto _ : state) {
        // Past 1.3 the ball goes back to 0.9, not to its start, so after the first frames it keeps
        // moving near the net.
        net.ball->SetPosition({1, 1, z = z > 1.3f ? 0.9f : z + 0.2f});
        RunEngineFrame(1.0 / 60);
    }
    Scenes::Clear();
}
BENCHMARK(SwingingNet)->Unit(benchmark::kMicrosecond);

void LoadingAToy(benchmark::State& state) {
    UseContent();
    for ([[maybe_unused]] auto _ : state) {
        const auto model = Resources::Load<Model>("PlayerParts/Characters/Models/Toy");
        // Without this the next round could be handed the model that is already loaded. The
        // measured time includes the forgetting.
        Resources::Forget(*model);
    }
}
BENCHMARK(LoadingAToy)->Unit(benchmark::kMillisecond);

}   // namespace
}   // namespace engine
