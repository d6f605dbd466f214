#pragma once
#include <vector>

#include "engine/render/renderers.h"

namespace engine {

// A goal's net: a sheet of knots that hangs from its edge and gives way to a ball. For the eye only. Its mesh is the
// net at rest, in pieces as large as the maker likes.
class ClothNet final : public MeshRenderer {
public:
    static void Describe(Fields<ClothNet>& f);
    void OnCreate() override;
    void OnFixedStep() override;

    Ref<Object> ball;   // what pushes it
    float ballRadius = 0.2f;
    float stiffness = 0.02f;   // how much of the way back it swings in a step
    float damping = 0.07f;     // how much of its speed it loses in a step
    bool IsCalm() const { return calm; }

protected:
    const Material& StandardMaterial() const override;

private:
    struct Thread {
        std::uint32_t from, to;
        float length;
    };
    void Tie();        // a mesh of its own, with knots and threads
    bool TakeBall();   // false when it has touched nothing
    bool PushAlong(Vec3 from, Vec3 way);
    void Swing();

    std::shared_ptr<Mesh> tied;
    std::vector<Vec3> rest, now, before;   // of the knots
    std::vector<std::uint8_t> isHeld;
    std::vector<Thread> threads;
    std::vector<std::uint32_t> knotOf;   // by vertex
    Vec3 lastBall{0}, lastWay{0};
    bool knowsBall = false, calm = true;
};

}   // namespace engine
