/*
 * Checks that a ball saved in the profile is only taken up when the game can show it.
 */
#include "game/squad/ball_manager.h"

#include "game/squad/ball_master_list.h"
#include "tests/game/data/save/profile_test.h"

using namespace korvanta;

class BallsTest : public CurrentProfileTest {};

TEST_F(BallsTest, ABallThatOnlyANewerGameHasGivesWayToTheFirst) {
    Fill<BallMasterList>(R"([{"Id":"ball1"},{"Id":"ball2"},{"Id":"ball9"}])");
    for (const char* ball : {"ball1", "ball2"}) Content(Format("Balls/{0}.xml", ball), "<Object/>");
    auto& balls = Object::Create("Balls").Add<BallManager>();
    // Ball 9 stands in the table but has no content, so a stored 9 gives way to 1, as 0 and -1 do.
    for (const auto& [stored, chosen] : {std::pair(2, 2), {9, 1}, {0, 1}, {-1, 1}}) {
        profile->selectedBallId = stored;
        balls.SelectBallAtStart();
        EXPECT_EQ(balls.GetSelectedBallId(), chosen) << stored;
    }
}
