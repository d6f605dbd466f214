/*
 * Plays shipped clips on single objects and checks where they leave them: targets have to rise
 * into the goal and sink again, and a flash of lightning has to give the light back as it found
 * it.
 */
#include "engine/motion/animator.h"
#include "engine/motion/clips.h"
#include "engine/render/camera.h"
#include "game/core/engine.h"
#include "tests/support/engine_test.h"

namespace korvanta {
namespace {

class FieldClipsTest : public EngineTest {
protected:
    FieldClipsTest() { UseShippedContent(); }
};

TEST_F(FieldClipsTest, TargetsRiseIntoTheGoalAndLeaveWhenHit) {
    Object& target = Make("<Object position='2 0 -30'><Animator controller='Controllers/Target'/></Object>");
    auto& animator = *target.Get<Animator>();
    EXPECT_LT(target.Position().y, -1);
    float last = 0;
    // The heights go upwards, and each must stand at least 0.5 above the one before. Every round
    // ends with a hit that sinks the target, so the next raise starts from below the ground.
    for (const char* height : {"Low", "Med", "High"}) {
        animator.SetTrigger(std::string("raise") + height);
        Seconds(1);
        EXPECT_GT(target.Position().y, last + 0.5f);
        EXPECT_LT(target.Position().y, 3.05f - 0.3f) << "under the bar";
        EXPECT_NEAR(target.Euler().x, 0, 0.1f);
        last = target.Position().y;
        animator.SetTrigger(std::string("hit") + height);
        Seconds(1);
        EXPECT_LT(target.Position().y, -1);
    }
    EXPECT_EQ(target.Position().x, 2);
}

TEST_F(FieldClipsTest, LightningLeavesTheSunAsRainHasIt) {
    Object& sun = Make("<Object><SunLight light='#C3AFD6'/><ClipPlayer clip='Stadiums/MatchLightingAnim'/></Object>");
    // Read before any frame has run, since the clip changes the light from its start.
    const Color before = sun.Get<SunLight>()->light;
    Frames(2);
    EXPECT_GT(sun.Get<SunLight>()->light.b, before.b + 0.3f);
    Seconds(1);
    EXPECT_FALSE(sun.Get<ClipPlayer>()->IsPlaying());
    EXPECT_NEAR(sun.Get<SunLight>()->light.r, before.r, 5e-3f);
    EXPECT_NEAR(sun.Get<SunLight>()->light.b, before.b, 5e-3f);
}

}   // namespace
}   // namespace korvanta
