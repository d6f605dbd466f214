/*
 * Finds out where shadows can fall by throwing the casters' boxes along the sunlight, without
 * looking at the shadow map. ShadedParts gives rectangles of pixels on the ground, while
 * WithShadow and IsShaded work with boxes in world space. The results may be larger than the true
 * shadows. The light's direction and offset must be set before, and its casters too for
 * ShadedParts and IsShaded.
 */
#include "engine/render/shaded_parts.h"

namespace engine {

namespace {

int Size(const gl::Pixels& part) { return part.width * part.height; }

gl::Pixels Around(const gl::Pixels& a, const gl::Pixels& b) {
    const int x = std::min(a.x, b.x), y = std::min(a.y, b.y);
    return {x, y, std::max(a.x + a.width, b.x + b.width) - x, std::max(a.y + a.height, b.y + b.height) - y};
}

// Parts that overlap much become one.
void Add(std::vector<gl::Pixels>& parts, gl::Pixels part) {
    for (std::size_t i = 0; i < parts.size();) {
        const gl::Pixels both = Around(parts[i], part);
        // Two parts of 10 by 10 pixels, shifted by 5 in x, need 150 together against 200 apart and
        // merge; shifted by 20 they need 300 and stay. After a merge the search starts anew, as
        // the grown part may now suit one already passed.
        if (Size(both) > Size(parts[i]) + Size(part)) {
            ++i;
            continue;
        }
        part = both;
        parts.erase(parts.begin() + static_cast<std::ptrdiff_t>(i));
        i = 0;
    }
    parts.push_back(part);
}

// Around all that the camera sees between these points, in clip space. Some may lie behind it.
gl::Pixels PixelsAround(std::span<const Vec4> points) {
    // Starts inside out: if no point lies in front of the camera, the width and height below come
    // to 0.
    Vec2 low(1), high(-1);
    const auto add = [&](const Vec4& point) {
        const Vec2 at = Vec2(point) / point.w;
        low = glm::min(low, at), high = glm::max(high, at);
    };
    const auto depth = [](const Vec4& point) { return point.z + point.w; };
    for (const Vec4& a : points) {
        if (depth(a) < 0) continue;
        add(a);
        // Divided by its w, a point behind the near plane would land in a wrong place. The spot
        // where the line to it crosses the plane is taken instead: depths 3 and -1 give 3/4 of the
        // way.
        for (const Vec4& b : points)
            if (depth(b) < 0) add(glm::mix(a, b, depth(a) / (depth(a) - depth(b))));
    }
    const gl::Pixels& view = gl::Viewport();
    const Vec2 size(view.width, view.height);
    const glm::ivec2 from = glm::floor((glm::max(low, -1.0f) + 1.0f) / 2.0f * size),
                     to = glm::ceil((glm::min(high, 1.0f) + 1.0f) / 2.0f * size);
    return {view.x + from.x, view.y + from.y, std::max(0, to.x - from.x), std::max(0, to.y - from.y)};
}

// So far a shadow goes for each metre down.
Vec3 Aside(const DrawList::Light& light) { return -Vec3(light.toSun.x, 0, light.toSun.z) / std::max(light.toSun.y, 0.01f); }

}   // namespace

std::span<const gl::Pixels> ShadedParts(const Mat4& viewProjection, const DrawList::Light& light, const Box3& ground) {
    static auto& parts = *new std::vector<gl::Pixels>;
    parts.clear();
    const Vec3 aside = Aside(light);
    const float edge = light.offset * 3;   // shadows are soft, and looked up beside the surface
    for (const Box3& caster : light.casters) {
        std::array<Vec4, 16> shadow;
        for (std::size_t i = 0; i < shadow.size(); ++i) {
            // Bits 1, 2 and 4 of i choose the corner, bit 8 the top or bottom of the ground, so
            // that shadows at heights between are covered too. A corner below the ground's height
            // is not moved aside.
            const Vec3 corner{i & 1 ? caster.high.x + edge : caster.low.x - edge, i & 2 ? caster.high.y + edge : caster.low.y - edge,
                              i & 4 ? caster.high.z + edge : caster.low.z - edge};
            const float height = i & 8 ? ground.high.y : ground.low.y;
            shadow[i] = viewProjection * Vec4(Vec3(corner.x, height, corner.z) + aside * std::max(0.0f, corner.y - height), 1);
        }
        const gl::Pixels part = PixelsAround(shadow);
        if (Size(part) > 0) Add(parts, part);
    }
    return parts;
}

Box3 WithShadow(const Box3& caster, const DrawList::Light& light, float ground) {
    const Vec3 fall = Aside(light) * std::max(0.0f, caster.high.y - ground), edge(light.offset * 3);
    const Vec3 low = glm::min(caster.low, caster.low + fall) - edge, high = glm::max(caster.high, caster.high + fall) + edge;
    return {{low.x, std::min(low.y, ground), low.z}, high};
}

bool IsShaded(const Box3& thing, const DrawList::Light& light) {
    return std::any_of(light.casters.begin(), light.casters.end(), [&](const Box3& caster) {
        // The shadow is followed down to the bottom of the thing. Boxes that merely touch do not
        // count.
        const Box3 shadow = WithShadow(caster, light, thing.low.y);
        return glm::all(glm::lessThan(shadow.low, thing.high)) && glm::all(glm::lessThan(thing.low, shadow.high));
    });
}

}   // namespace engine
