/*
 * Plays a home player for 3600 frames and counts from outside how often the eyelids object is
 * switched on and how often the animator changes its state; both counts have to fall within bounds
 * rather than match one number.
 */
#include "game/identity/players/player_at_home.h"
#include "engine/motion/animator.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "game/core/register.h"
#include "game/identity/register.h"
#include "tests/support/engine_test.h"

namespace korvanta {
namespace {

TEST_F(EngineTest, PlayersAtHomeBlinkAndShiftTheirWeight) {
    UseShippedContent();
    RegisterCore();
    RegisterIdentity();
    Object& player = Make(
        R"(<Object name="Player"><PlayerAtHome animator="@body.animator" eyelids="@lids" attitudes="attitude2, attitude14, attitude11"/>
        <Use template="PlayerParts/Characters/Prefabs/Body" id="body"/><Object name="Eyelids" id="lids" active="false"/></Object>)");
    const PlayerAtHome& life = *player.Get<PlayerAtHome>();
    int blinks = 0, shifts = 0, shutFrames = 0;
    bool wasShut = false;
    std::string state(life.animator->CurrentState());
    for (int i = 0; i < 60 * 60; ++i) {
        Frames(1);
        const bool isShut = life.eyelids->IsActive();
        // A blink is the step from open to shut, so lids that stay shut for five frames add one
        // blink and five shut frames.
        blinks += isShut && !wasShut;
        shutFrames += isShut;
        wasShut = isShut;
        if (state != life.animator->CurrentState()) state = life.animator->CurrentState(), ++shifts;
    }
    EXPECT_TRUE(blinks >= 10 && blinks <= 30) << blinks;
    EXPECT_LT(shutFrames, blinks * 12);
    EXPECT_TRUE(shifts >= 5 && shifts <= 11) << shifts;
}

}   // namespace
}   // namespace korvanta
