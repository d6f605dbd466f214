#pragma once
#include "engine/render/draw_list.h"
#include "engine/render/gl/device.h"

namespace engine {

// The parts of the present viewport that hold all shadows on this ground. Valid until the next call.
std::span<const gl::Pixels> ShadedParts(const Mat4& viewProjection, const DrawList::Light& light, const Box3& ground);
// Around a caster and all of its shadow, down to the ground.
Box3 WithShadow(const Box3& caster, const DrawList::Light& light, float ground);
bool IsShaded(const Box3& thing, const DrawList::Light& light);   // by any caster, perhaps

}   // namespace engine
