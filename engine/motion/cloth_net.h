#pragma once
#include <vector>

#include "engine/render/renderers.h"

namespace engine {

// A goal's net: a sheet of knots that hangs from its edge and gives way to a ball. For the eye only.
class ClothNet final : public MeshRenderer {
public:
    static void Describe(Fields<ClothNet>& f);
    void OnCreate() override;
    void OnFixedStep() override;

    Ref<Object> ball;            // what pushes it
    float ballRadius = 0.2f;
    float stiffness = 0.4f, damping = 0.03f, gravity = 4;

private:
    std::vector<Vec3> rest, now, before;
    std::vector<std::uint8_t> isHeld;
    std::vector<std::pair<std::uint32_t, std::uint32_t>> threads;
    bool calm = true;
};

}   // namespace engine
