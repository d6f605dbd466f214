#include "engine/motion/cloth_net.h"

#include "engine/scene/object.h"
#include "tests/support/engine_test.h"

namespace engine {
namespace {

class ClothNetTest : public EngineTest {
protected:
    ClothNetTest() {
        UseShippedContent();
        goal = Make("<Object position='0 0 30'><ClothNet mesh='Stadiums/Goals/Goal/Net'/></Object>");
        net = goal->Get<ClothNet>();
        ball = Object::Create("Ball");
        net->ball = ball;
        atRest = net->mesh->vertices;
    }
    float Bulge() const {
        float most = 0;
        for (std::size_t i = 0; i < atRest.size(); ++i) most = std::max(most, net->mesh->vertices[i].position.z - atRest[i].position.z);
        return most;
    }

    std::vector<Vertex> atRest;

    Ref<Object> goal, ball;
    Ref<ClothNet> net;
};

TEST_F(ClothNetTest, ABallBulgesItAndItComesToRest) {
    ball->SetPosition({1, 1, 20});
    Frames(2);
    EXPECT_TRUE(net->IsCalm());
    EXPECT_GT(atRest.size(), 200u) << "enough knots to bend";

    // A hard shot, stopped where the net hangs.
    float most = 0;
    for (float z = 20; z < 31.8f; z += 0.4f) ball->SetPosition({1, 1, z}), Frames(), most = std::max(most, Bulge());
    for (int i = 0; i < 20; ++i) Frames(), most = std::max(most, Bulge());
    EXPECT_FALSE(net->IsCalm());
    EXPECT_GT(most, 0.3f);
    EXPECT_LT(most, 0.7f);
    Seconds(4);
    EXPECT_TRUE(net->IsCalm());
    for (std::size_t i = 0; i < atRest.size(); ++i) ASSERT_EQ(net->mesh->vertices[i].position, atRest[i].position);
}

// To the next kick-off, or to where a replay begins.
TEST_F(ClothNetTest, ABallThatIsPutElsewhereDoesNotTakeItAlong) {
    ball->SetPosition({2, 0.3f, 31});
    Frames(3);
    ASSERT_TRUE(net->IsCalm());
    for (const Vec3 place : {Vec3(15, 0.3f, 27), Vec3(2, 0.3f, 31), Vec3(0, 0.3f, 0), Vec3(0, 0.3f, 16)}) {
        ball->SetPosition(place);
        Frames(3);
        EXPECT_TRUE(net->IsCalm()) << place.x;
    }
}

TEST_F(ClothNetTest, ABallThatPassesByLeavesItAlone) {
    for (float z = 20; z < 40; z += 0.4f) {
        ball->SetPosition({6, 1, z});
        Frames();
        ASSERT_TRUE(net->IsCalm());
    }
    EXPECT_LE(CountAllocations([this] { Frames(10); }), 0);
}

}   // namespace
}   // namespace engine
