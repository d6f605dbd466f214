/*
 * Sets up a ball and the match cameras, switches modes through GameCamera and checks what the
 * picture shows. Results are read from the view that CameraBrain shows, from the camera's own
 * place and direction, or by projecting world points into the picture, where 0 to 1 is the visible
 * range. A switch is followed by frames before the picture is judged, since the views move as the
 * world advances.
 */
#include "engine/render/camera.h"
#include "engine/base/enums.h"
#include "game/match/world/game_camera.h"
#include "tests/game/match/match_test.h"

namespace korvanta {

class GameCameraTest : public MatchTest {
protected:
    // The camera pointer can be fetched only after the template has made the cameras. The ball is
    // there before them and serves as the point many tests measure from.
    GameCameraTest() {
        ball = &MakeBall();
        Make(R"(<Use template="Match/Cameras"/>)");
        Frames(2);
        camera = GameCamera::Instance();
    }
    // The brain sits on the same object as GameCamera. The result is dereferenced unchecked, so
    // some view must already be shown.
    VirtualCamera& Shown() { return *camera->Owner().Get<CameraBrain>()->Shown(); }
    Ball* ball;
    GameCamera* camera;
};

TEST_F(GameCameraTest, EachModeShowsItsOwnView) {
    Object& player = MakePlayer(TeamSide::Team1, {2, 0, 3}).Owner();
    camera->SwitchToSpecialActionCam(player, true);
    Frames();
    EXPECT_EQ(Shown().Owner().Name(), "vcamSpecialAction");
    EXPECT_FALSE(camera->CanMoveCtrlPlayer());
    camera->SwitchToPenaltyForTeam1(true);
    Frames();
    EXPECT_EQ(Shown().Owner().Name(), "vcamPenaltyTeam2");   // from the other side's goal
    // Counts through the modes by number up to Off, and builds each view's name from the mode's
    // name. A new mode before Off therefore needs a view called "vcam" plus that name.
    for (int mode = 0; mode < static_cast<int>(GameCameraMode::Off); ++mode) {
        camera->SwitchTo(static_cast<GameCameraMode>(mode), true, GameCamera::ActivePriority);
        Frames();
        EXPECT_EQ(Shown().Owner().Name(), "vcam" + std::string(EnumName(static_cast<GameCameraMode>(mode))));
    }
}

TEST_F(GameCameraTest, ACloseUpIsNotCutOffAtOnce) {
    Object& player = MakePlayer(TeamSide::Team1, {2, 0, 3}).Owner();
    camera->SwitchToCloseUp(player, true);
    Seconds(0.5);
    camera->SwitchToNormal(true);
    Seconds(1.4);
    // The close-up has run 0.5 + 1.4 = 1.9 s and still holds. The wish for the normal view is
    // kept, and at 2.1 s it has been granted without a second call.
    EXPECT_EQ(camera->GetCameraMode(), GameCameraMode::CloseUp);
    Seconds(0.2);
    EXPECT_EQ(camera->GetCameraMode(), GameCameraMode::Normal);
    camera->SwitchToCloseUp(player, true);
    Seconds(2);
    camera->SwitchToNormal(true);
    // After its full 2 s a close-up gives way at once. The injury view below has no such hold and
    // can be left in the same frame.
    EXPECT_EQ(camera->GetCameraMode(), GameCameraMode::Normal);
    camera->SwitchToInjure(player, true);
    camera->SwitchToNormal(true);
    EXPECT_EQ(camera->GetCameraMode(), GameCameraMode::Normal);
}

TEST_F(GameCameraTest, AScorerIsSeenFromWithinTheBoards) {
    // He stands 4.4 m from the side limit and 5.4 m from the end limit used below, so a camera set
    // further off than that on the wrong side would be outside.
    Object& scorer = MakePlayer(TeamSide::Team1, {8, 0, -27}).Owner();
    for (const float heading : {0, 90, 150, 270}) {
        scorer.SetEuler({0, heading, 0});
        camera->SwitchToCelebration(scorer, true);
        Frames(2);
        const Vec3 at = camera->GetPosition();
        EXPECT_LT(std::abs(at.x), 12.4f) << heading;
        EXPECT_LT(std::abs(at.z), 32.4f) << heading;
        // Aims at a point 1 m above his feet; up to 25 degrees off still counts as looking at him.
        EXPECT_LT(Angle(camera->Owner().Forward(), scorer.Position() + Vec3(0, 1, 0) - at), 25) << heading;
    }
}

TEST_F(GameCameraTest, WhoDefendsSeesHisGoalAndWhoAttacksWhomToPassTo) {
    ball->SetPosition({5, 0, 18}, false);
    camera->SwitchToNormal(true);
    Frames(2);
    const auto sees = [&](Vec3 point) {
        const Vec3 at = camera->GetCamera()->WorldToViewport(point);
        return at.x > 0 && at.x < 1 && at.y > 0 && at.y < 1;
    };
    const Vec3 ownGoal(0, 1, 30), ahead(2, 1, -2);
    // While Team2 has the ball, the goal at z = 30 is the one to defend and must be in view. Then
    // Team1 has it, and the point 20 m ahead of the ball must be seen instead.
    for (const TeamSide side : {TeamSide::Team2, TeamSide::Team1}) {
        ball->SetTeamOwner(teams->GetTeam(side));
        for (int frame = 0; frame < 90; ++frame) {
            const Vec3 before = camera->Owner().Forward();
            Frames();
            // 0.75 degrees a frame is 45 degrees a second at 60 frames, and it applies from the
            // first frame after the change.
            EXPECT_LT(Angle(before, camera->Owner().Forward()), 0.75f) << "it leans over calmly";
        }
        EXPECT_EQ(sees(ownGoal), side == TeamSide::Team2);
        EXPECT_EQ(sees(ahead), side == TeamSide::Team1);
    }
}

TEST_F(GameCameraTest, AsTheBallIsWonOrLostThePictureSlidesCalmly) {
    PlayerLogic& winner = MakePlayer(TeamSide::Team1, {0, 0, 0});
    for (const float z : {8.0f, 12.0f, 18.0f, 26.0f}) {
        winner.SetPosition({4, 0, z});
        ball->SetPosition({1, 0, z}, false);
        ball->SetTeamOwner(teams->GetTeam(TeamSide::Team2));
        camera->SwitchToNormal(true);
        // Lets the picture settle, so that movement left from placing the ball is not measured as
        // part of the slide.
        Seconds(1);
        for (const TeamSide side : {TeamSide::Team1, TeamSide::Team2}) {
            ball->SetTeamOwner(teams->GetTeam(side));
            if (side == TeamSide::Team1) camera->SwitchToCloseUp(winner.Owner(), false);
            else camera->SwitchToNormal(false);
            std::vector<float> heights;   // of the ball in the picture
            // 120 frames are 2 s, about as long as a close-up is held, so the later switch back to
            // normal is not kept waiting.
            for (int frame = 0; frame < 120; ++frame) {
                heights.push_back(camera->GetCamera()->WorldToViewport(ball->Position()).y);
                Frames();
            }
            float most = 0;
            // Compares frames 12 apart, which is 0.2 s, so a quick jump counts and a slow drift
            // over the whole 2 s does not.
            for (std::size_t i = 12; i < heights.size(); ++i) most = std::max(most, std::abs(heights[i] - heights[i - 12]));
            EXPECT_LT(most, 0.08f) << "in 0.2 s, " << z << " m before the middle";
        }
    }
}

TEST_F(GameCameraTest, WhoDefendsSeesHisKeeperAndWhoChasesTheBall) {
    ball->SetTeamOwner(teams->GetTeam(TeamSide::Team2));
    for (const float z : {12.5f, 14.0f, 16.0f}) {
        ball->SetPosition({0, 0, z}, false);
        camera->SwitchToNormal(true);
        Frames(2);
        // The keeper stands at 29 and the chaser 6 m behind the ball. With the ball at 12.5 that
        // is a stretch from 6.5 to 29, and both ends must fit, with the top 8% of the picture kept
        // free.
        for (const float other : {29.0f, z - 6}) {
            const Vec3 at = camera->GetCamera()->WorldToViewport({0, 1, other});
            EXPECT_TRUE(at.y > 0 && at.y < 0.92f) << "the ball at " << z << ", somebody at " << other << ": " << at.y;
        }
    }
}

TEST_F(GameCameraTest, WithNobodyToSteerTheBallIsInTheMiddle) {
    PlayerLogic& keeper = MakePlayer(TeamSide::Team2, {0, 0, -29}, true);
    // The replay is aimed at the keeper first, so the return to normal has to drop him again: were
    // he still a target, the middle would lie between him and the ball.
    camera->SwitchToReplayTeam1(keeper.Owner(), keeper.Owner(), true);
    Frames(2);
    camera->SwitchToNormal(true);
    Frames(2);
    EXPECT_NEAR(glm::distance(camera->targetGroup->Middle(), ball->Position()), 0, 1e-3);
}

TEST_F(GameCameraTest, TheReplayIsTurnedWithinLimits) {
    camera->SwitchToReplay(true);
    Frames(2);
    // The views are indexed by the number of their mode, so their order must follow the enum.
    Object& view = camera->vcams[static_cast<std::size_t>(GameCameraMode::Replay)]->Owner();
    const auto distance = [&] { return glm::distance(view.Position(), ball->Position()); };
    for (int i = 0; i < 200; ++i) {
        camera->ChangeCamPosAndRot(0.3f, i < 100 ? 9 : -9);
        // Steps of 5 and -4 in turn add 1 m every two frames, about 100 m in all, which pushes the
        // view against its greatest distance. The tilt presses 100 frames one way and 100 the
        // other.
        camera->ChangeCamDistance(i % 2 ? 5 : -4);
        Frames();
        EXPECT_GE(view.Position().y, GameCamera::MinPosY - 5);
        EXPECT_LE(distance(), GameCamera::MaxDistance + 1);
    }
    view.SetPosition(ball->Position() + Vec3(0, 0, 68));
    Frames();
    camera->ChangeCamDistance(5);
    // A step of 5 from 68 would lead to 73 and changes nothing, while from 60 it is taken in full,
    // to 65.
    EXPECT_NEAR(distance(), 68, 0.1f);
    view.SetPosition(ball->Position() + Vec3(0, 0, 60));
    Frames();
    camera->ChangeCamDistance(5);
    EXPECT_NEAR(distance(), 65, 0.1f);
}

}   // namespace korvanta
