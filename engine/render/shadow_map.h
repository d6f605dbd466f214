#pragma once
#include "engine/render/camera.h"
#include "engine/render/draw_list.h"

namespace engine {

// Where a body stands in relation to what a camera sees.
class Frustum {
public:
    explicit Frustum(const Mat4& viewProjection);
    bool Sees(const Box3& box) const;

private:
    std::array<Vec4, 6> planes;   // inside is positive
};

// Draws what throws shadows into the camera's view and tells `light` where to find them; turns its shadows off when
// there are none.
void DrawShadowMap(const Camera& camera, const Mat4& viewProjection, const SunLight& sun, DrawList::Light& light);

}   // namespace engine
