#include "bench/soccer/match_record.h"
#include "engine/base/living.h"
#include "engine/loop/frame.h"
#include "engine/render/renderers.h"
#include "engine/scene/scenes.h"
#include "game/core/game_event_dispatcher.h"
#include "tests/support/engine_test.h"

namespace korvanta {
namespace {

// Matches of the computer against itself, undrawn, from the kick-off to the last whistle.
class SlowWholeMatchTest : public EngineTest {
protected:
    void TearDown() override {
        // The interface also reads screens of rooms that a match does without.
        std::erase_if(log.lines, [](const LogLine& line) { return line.text.find("NorlUI") != line.text.npos; });
        EngineTest::TearDown();
    }
    static void Leave() {
        Scenes::Read("<Scene/>", "Test", "Empty");
        for (Scene* scene : Scenes::All())
            if (scene->Name() != "Empty") Scenes::Unload(*scene);
        RunFrames(3);
        Resources::ReleaseUnused();
    }
    static void RunFrames(int count) {
        for (int i = 0; i < count; ++i) RunEngineFrame(1.0 / 60);
    }

    MatchRunner runner;
};

TEST_F(SlowWholeMatchTest, TheSameSeedGivesTheSameMatch) {
    const auto first = runner.Play(MatchRunner::Fixture{.seed = 3}).events;
    runner.Play(MatchRunner::Fixture{.seed = 4});
    const auto again = runner.Play(MatchRunner::Fixture{.seed = 3}).events;
    EXPECT_GT(first.size(), 30u);
    for (std::size_t i = 0; i < std::min(first.size(), again.size()); ++i) ASSERT_EQ(first[i], again[i]) << "event " << i;
    EXPECT_EQ(first.size(), again.size());
}

TEST_F(SlowWholeMatchTest, NothingIsLeftOfAMatch) {
    const auto play = [this](int seed) {
        runner.Play(MatchRunner::Fixture{.seed = seed});
        std::vector<std::weak_ptr<Texture>> textures;
        for (const Renderer* renderer : Renderer::All()) textures.push_back(renderer->ShownMaterial().texture);
        Leave();
        for (const auto& texture : textures)
            if (const auto left = texture.lock()) ADD_FAILURE() << "left: a texture of " << left->Width() << " pixels, " << left->path;
        return std::pair(CountLiving(), GameEventDispatcher::Instance()->CountListeners());
    };
    const auto once = play(1);
    EXPECT_EQ(play(2), once);
}

}   // namespace
}   // namespace korvanta
