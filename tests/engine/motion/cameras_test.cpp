#include "engine/motion/virtual_camera.h"

#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "tests/support/engine_test.h"

namespace engine {
namespace {

class CamerasTest : public EngineTest {
protected:
    CamerasTest() {
        Graphics::SetScreenSize(750, 1334);
        real = Make("<Object><Camera/><CameraBrain><blend time='1' style='Linear'/></CameraBrain></Object>");
        brain = real->Get<CameraBrain>();
    }
    VirtualCamera& At(float x, int priority = 10) {
        auto& camera = Object::Create("View").Add<VirtualCamera>();
        camera.priority = priority;
        camera.Owner().SetPosition({x, 0, 0});
        return camera;
    }
    float X() const { return real->Position().x; }

    Ref<Object> real;
    Ref<CameraBrain> brain;
};

TEST_F(CamerasTest, TheHighestPriorityIsShownAndAmongEqualsTheLatest) {
    auto& first = At(1);
    auto& second = At(2);
    Frames();
    EXPECT_EQ(X(), 2);
    brain->blend.style = CameraBlend::Style::Cut;
    first.priority = 11;
    Frames();
    EXPECT_EQ(X(), 1);
    second.priority = 11;
    second.SetEnabled(false);
    Frames();
    EXPECT_EQ(X(), 1);
    second.SetEnabled(true);
    Frames();
    EXPECT_EQ(X(), 2);
    Destroy(second.Owner());
    Frames(2);
    EXPECT_EQ(X(), 1);
}

TEST_F(CamerasTest, ABlendThatIsInterruptedGoesOnFromWhereItIs) {
    At(0);
    Frames();
    auto& second = At(10, 11);
    Frames(30);
    EXPECT_NEAR(X(), 5, 0.2f);
    EXPECT_TRUE(brain->IsBlending());
    auto& third = At(-10, 12);
    float last = X();
    for (int i = 0; i < 60; ++i) {
        Frames();
        EXPECT_LT(std::abs(X() - last), 0.4f);
        last = X();
    }
    EXPECT_NEAR(X(), -10, 0.3f);
    EXPECT_FALSE(brain->IsBlending());
    third.priority = 0;   // back again, by a curve of its own
    brain->blend.style = CameraBlend::Style::Custom;
    brain->blend.curve = Curve({{0, 0}, {0.5f, 1.2f}, {1, 1}});
    Frames(30);
    EXPECT_NEAR(X(), 14, 0.1f);
    EXPECT_EQ(brain->Shown(), &second);
}

TEST_F(CamerasTest, ItNeverTiltsOnItsWay) {
    At(0).Owner().SetEuler({35, 180, 0});
    Frames();
    At(1, 11).Owner().SetEuler({10, 20, 0});
    for (int i = 0; i < 60; ++i) {
        Frames();
        EXPECT_NEAR(real->Right().y, 0, 1e-3f);
    }
}

TEST_F(CamerasTest, DampingDoesNotDependOnTheFrameRate) {
    Object& ball = Object::Create("Ball");
    const auto chase = [&](int framesPerSecond) {
        auto& camera = At(0, 20);
        camera.follow = ball;
        camera.followOffset = {0, 0, -5};
        camera.followDamping = 1;
        ball.SetPosition(Vec3(0));
        brain->blend.style = CameraBlend::Style::Cut;
        brain->Step(1.0f / 60);
        EXPECT_EQ(real->Position(), Vec3(0, 0, -5)) << "begins in its place";
        for (int i = 1; i <= framesPerSecond; ++i) {
            ball.SetPosition({6.0f * static_cast<float>(i) / static_cast<float>(framesPerSecond), 0, 0});
            brain->Step(1.0f / static_cast<float>(framesPerSecond));
        }
        const float x = X();
        DestroyNow(camera.Owner());
        return x;
    };
    const float smooth = chase(240);
    EXPECT_NEAR(smooth, 6 - 6 / std::log(100.0f), 0.02f);
    EXPECT_NEAR(chase(60), smooth, 1e-3f);
    EXPECT_NEAR(chase(12), smooth, 1e-3f);
}

TEST_F(CamerasTest, TheTargetIsHeldWhereTheScreenWantsIt) {
    Object& one = Object::Create("One");
    one.SetPosition({-1, 0, 30});
    Object& other = Object::Create("Other");
    other.SetPosition({3, 4, 30});
    auto& group = Object::Create("Group").Add<TargetGroup>();
    group.members = {{one, 3}, {other, 1}, {nullptr, 9}};
    auto& view = At(0);
    view.lookAt = group.Owner();
    for (const Vec2 place : {Vec2(0.5f, 0.5f), Vec2(0.2f, 0.8f), Vec2(0.9f, 0.1f)})
        for (const Vec3 from : {Vec3(0, 14, 10), Vec3(20, 5, 60), Vec3(0, -3, 28)}) {
            view.screenPlace = place;
            view.Owner().SetPosition(from);
            Frames();
            const Vec3 seen = real->Get<Camera>()->WorldToViewport({0, 1, 30});
            EXPECT_LT(glm::distance(Vec2(seen), place), 0.002f) << seen.x << " " << seen.y;
            EXPECT_NEAR(real->Right().y, 0, 1e-4f) << "never rolls";
        }
}

}   // namespace
}   // namespace engine
