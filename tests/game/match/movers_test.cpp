/*
 * Checks what moves things over time: splines, movers along lines and paths, glides, slow motion,
 * the ball's trail and recordings. The first two tests need no scene and hand over distances or
 * time steps themselves. Those on MoversTest build objects in the match scene and let frames pass,
 * except for the recorder, which is also fed its steps by hand.
 */
#include "engine/base/clock.h"
#include "engine/render/renderers.h"
#include "game/match/world/ball_trail.h"
#include "game/match/world/ground_movers.h"
#include "game/match/world/interpolators.h"
#include "game/match/world/path_movers.h"
#include "game/match/world/transform_recorder.h"
#include "tests/game/match/match_test.h"

namespace korvanta {

TEST(SplineTest, IsWalkedByDistance) {
    Spline spline;
    // The curve does not run through its control points: it begins at z 1 and ends at z 5, as a
    // uniform cubic B-spline does with (0 + 4 * 0 + 6) / 6 and (0 + 4 * 6 + 6) / 6. That makes the
    // length 4.
    spline.Update({{0, 0, 0}, {0, 0, 0}, {0, 0, 6}, {0, 0, 6}});
    EXPECT_NEAR(spline.lengthTotal, 4, 1e-3);
    // 7 is none of the answers, so the first call has to write its own: 0 before the start, 1 past
    // the end, -1 between.
    int end = 7;
    EXPECT_NEAR(spline.GetPointAtDistance(-1, &end).z, 1, 1e-4);
    EXPECT_EQ(end, 0);
    EXPECT_NEAR(spline.GetPointAtDistance(2, &end).z, 3, 0.05f);
    EXPECT_EQ(end, -1);
    EXPECT_NEAR(spline.GetPointAtDistance(9, &end).z, 5, 1e-4);
    EXPECT_EQ(end, 1);
    EXPECT_EQ(spline.GetForward(1, 4), kForward);
    spline.Update({{0, 0, 0}, {0, 0, 1}, {0, 0, 2}});
    EXPECT_EQ(spline.GetPoint(2, 0.5f), Vec3(0));
}

TEST(GroundMoversTest, ReachTheirTargetsWithTheTimeLeftOver) {
    LineMover line;
    line.StartMoveToPoint({0, 0, 0}, {0, 0, 10}, 5);
    // 19 steps are 1.9 of the 2 s; the next, slightly longer one must land on the target and not
    // beyond it.
    for (int i = 0; i < 19; ++i) line.UpdateMove(0.1f);
    EXPECT_FALSE(line.IsFinished());
    line.UpdateMove(0.11f);
    EXPECT_TRUE(line.IsFinished());
    EXPECT_EQ(line.Position(), Vec3(0, 0, 10));
    line.StartMoveToPoint({0, 0, 0}, {0, 0, 10}, 5);
    line.StartMoveDeviation({4, 0, 5});
    float widest = 0;
    for (int i = 0; i < 60 && !line.IsFinished(); ++i) {
        line.UpdateMove(0.1f);
        widest = std::max(widest, line.Position().x);
    }
    EXPECT_GT(widest, 1.5f);
    EXPECT_EQ(line.Position(), Vec3(0, 0, 10));
    line.StartMoveToPoint({0, 1, 0}, {0, 1, 10}, 5);   // both as high above the ground
    EXPECT_EQ(line.GetDirection(), kForward);

    std::vector<Vec3> way{{0, 0, 0}, {3, 2, 0}, {3, 0, 4}};
    PathMover path;
    path.StartMove(way, 1);
    // Only ground distance counts: 3 m and 2 of the next 4 make the 5 m, whatever the height of
    // the middle point.
    path.UpdateMove(5);
    EXPECT_NEAR(glm::distance(path.Position(), Vec3(3, 0, 2)), 0, 1e-4);
    way = {{0, 0, 0}, {3, 0, 0}, {3, 0, 4}, {8, 0, 4}};
    path.StartMove(way, 2);
    // Half the speed leaves half the way. The legs are 3, 4 and 5 m, so the cut comes after the
    // second, at 7 m. The mover shortens the caller's own vector, which has to stay alive while it
    // moves.
    path.ChangeSpeed(1, true);
    EXPECT_EQ(way.size(), 3u);   // 6 of 12 m, to whole legs
}

class MoversTest : public MatchTest {};

TEST_F(MoversTest, WalkersWaitAtTheirMarkersAndStopAtTheLast) {
    Object& walker = Make("<Object name='Walker'/>");
    auto& route = *Make(R"(<Object name="Route"><PathLineMover loop="false" autoStart="false" moveSpeed="2"/>
        <Object><PathNode/></Object><Object position="0 0 2"><PathNode minWaitTime="1" maxWaitTime="1"/></Object><Object position="2 0 2"><PathNode/></Object></Object>)")
                       .Get<PathLineMover>();
    route.objectToMove = walker;
    Frames();
    // At 2 m/s he reaches the middle marker after 1 s, waits there until 2 and arrives at 3; the
    // checks fall at 1.5 and 3.2 s.
    route.StartMove();
    Seconds(1.5);
    EXPECT_EQ(walker.Position(), Vec3(0, 0, 2));
    EXPECT_FALSE(route.IsFinished());
    Seconds(1.7);
    EXPECT_EQ(walker.Position(), Vec3(2, 0, 2));
    EXPECT_TRUE(route.IsFinished());
}

TEST_F(MoversTest, GlidesInRealTimeAndCallsBackOnce) {
    Object &first = Make("<Object/>"), &second = Make("<Object/>");
    auto& glide = *Make("<Object><PosAndRotInterpolator/></Object>").Get<PosAndRotInterpolator>();
    struct Count : Tracked {
        int calls = 0;
        void On() { ++calls; }
    } count;
    // The scaled clock stands still, so the glides can only run on real time.
    Clock::SetScale(0);
    glide.Init(first, 2, Vec3(0), Vec3(4, 0, 0), Vec3(0), Vec3(0, 90, 0), 0, nullptr, {&count, &Count::On});
    Seconds(1);
    EXPECT_NEAR(first.Position().x, 2, 0.1f);
    // The new glide waits 1 s and takes another, so it is still at its start after 0.9 s and done
    // after 2.2.
    glide.Init(second, 1, Vec3(0), Vec3(8, 0, 0), Vec3(0), Vec3(0), 1, nullptr, {&count, &Count::On});
    EXPECT_EQ(first.Position(), Vec3(4, 0, 0));   // at its end, without its callback
    EXPECT_NEAR(first.Euler().y, 90, 0.01f);
    Seconds(0.9);
    EXPECT_EQ(second.Position(), Vec3(0));
    Seconds(1.3);
    EXPECT_EQ(second.Position(), Vec3(8, 0, 0));
    EXPECT_EQ(count.calls, 1);
    Clock::SetScale(1);
}

TEST_F(MoversTest, SlowsTheMatchAndBringsItBack) {
    auto& time = *Make("<Object><TimeInterpolator/></Object>").Get<TimeInterpolator>();
    // The rate is a share of the change per second: 2 takes half a second, whatever the distance.
    // On the way back from 0.2, a quarter of a second gives 0.2 + 0.8 * 0.5 = 0.6.
    time.SetTargetTime(0.2f, 2, 0);
    Seconds(0.55);
    EXPECT_NEAR(Clock::Scale(), 0.2f, 1e-4);
    time.BackToNormal(2, 0);
    Seconds(0.25);
    EXPECT_NEAR(Clock::Scale(), 0.6f, 0.05f);
    // This call must not start anew: from 0.6 the remaining 0.3 s would reach only 0.84.
    time.BackToNormal(2, 0);   // already on its way
    Seconds(0.3);
    EXPECT_EQ(Clock::Scale(), 1);
    EXPECT_EQ(time.GetState(), TimeInterpolator::State::Normal);
}

TEST_F(MoversTest, TheTrailIsAsLongAsItsKindAllows) {
    Object& ball = Make("<Object/>");
    BallTrail& trail = *BallTrail::Instance();
    for (const auto& [kind, longest] : {std::pair(BallTrailType::Normal, 3.0f), std::pair(BallTrailType::Fire, 9.0f)}) {
        trail.SetTrailType(kind);
        trail.Initialize(ball);
        trail.StartTrail();
        // The ball covers 60 m, far more than either trail may hold, so the length found is the
        // limit.
        for (int i = 0; i < 120; ++i) {
            ball.SetPosition(ball.Position() + Vec3(0, 0, 0.5f));
            Frames();
        }
        EXPECT_NEAR(glm::distance(trail.Points().front(), trail.Points().back()), longest, 0.01f);
    }
    trail.SetTrailType(BallTrailType::Normal);
    trail.StartTrail();
    trail.StopTrail();
    Seconds(0.9);
    EXPECT_TRUE(trail.Owner().Get<MeshRenderer>()->IsEnabled());
    Seconds(0.2);
    EXPECT_FALSE(trail.Owner().Get<MeshRenderer>()->IsEnabled());
}

TEST_F(MoversTest, ARecordingHoldsTheLastMomentsAndPlaysThemBack) {
    Object& thing = Make("<Object/>");
    TransformRecorder recorder;
    // With the place at the start six are taken, 0 to 5, and four are kept, so playback begins at
    // x 2.
    recorder.StartRecording(thing, 4);
    for (int i = 1; i <= 5; ++i) {   // two more than fit
        thing.SetPosition({static_cast<float>(i), 0, 0});
        recorder.Update(0.1f);
    }
    recorder.StopRecording();
    struct Count : Tracked {
        int calls = 0;
        void On() { ++calls; }
    } count;
    recorder.SetPlayBackSpeed(0.05f);
    recorder.StartPlayback({&count, &Count::On});
    EXPECT_NEAR(thing.Position().x, 2, 1e-4);
    std::vector<float> places;
    for (int i = 0; i < 12 && recorder.GetState() == TransformRecorder::State::Playback; ++i) {
        // Each step plays 0.05 s of a recording 0.3 s long, so it moves half a metre at a time and
        // is over well before the twelve steps are used up.
        recorder.Update(1);
        places.push_back(thing.Position().x);
    }
    EXPECT_NEAR(places.back(), 5, 0.51f);
    EXPECT_TRUE(std::ranges::is_sorted(places));
    EXPECT_EQ(count.calls, 1);
    EXPECT_TRUE(recorder.MoveCursorToNormalizedTime(1));
    EXPECT_NEAR(thing.Position().x, 5, 1e-3);
}

}   // namespace korvanta
