#pragma once
#include "engine/render/draw_list.h"
#include "engine/render/gl/device.h"

namespace engine {

// The parts of the present viewport that hold all shadows on this ground. Valid until the next call.
std::span<const gl::Pixels> ShadedParts(const Mat4& viewProjection, const DrawList::Light& light, const Box3& ground);

}   // namespace engine
