#include "game/identity/player_at_home.h"
#include "engine/motion/animator.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "game/core/register.h"
#include "game/identity/register.h"
#include "tests/support/engine_test.h"

namespace korvanta {
namespace {

// The three of the main menu, watched for a minute.
TEST_F(EngineTest, PlayersAtHomeBlinkAndShiftTheirWeight) {
    UseShippedContent();
    RegisterCore();
    RegisterIdentity();
    Object& squad = Clone(*Resources::Load<Template>("Stadiums/Menu/Squad"));
    std::set<std::string> first;
    Frames(2);
    const auto all = squad.GetAllBelow<PlayerAtHome>();
    ASSERT_EQ(all.size(), 3u);
    for (const PlayerAtHome* player : all) first.emplace(player->animator->CurrentState());
    EXPECT_EQ(first.size(), 3u) << "each stands in his own way";

    for (PlayerAtHome* player : all) {
        int blinks = 0, shifts = 0, shutFrames = 0;
        bool wasShut = false;
        std::string state(player->animator->CurrentState());
        for (int i = 0; i < 60 * 60; ++i) {
            Frames(1);
            const bool isShut = player->eyelids->IsActive();
            blinks += isShut && !wasShut;
            shutFrames += isShut;
            wasShut = isShut;
            if (state != player->animator->CurrentState()) state = player->animator->CurrentState(), ++shifts;
        }
        EXPECT_TRUE(blinks >= 10 && blinks <= 30) << blinks;
        EXPECT_LT(shutFrames, blinks * 12);
        EXPECT_TRUE(shifts >= 5 && shifts <= 10) << shifts;
    }
}

}   // namespace
}   // namespace korvanta
