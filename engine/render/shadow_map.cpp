/*
 * Draws what throws shadows, as seen from the sun, into a depth map, and fills in the light with
 * what surfaces need to look it up. DrawShadowMap first joins the boxes of the casters near the
 * camera and cuts them with the space the camera sees, to spread the map over as little as
 * possible. Then it draws the casters whose shadows may be in view. light.toSun must be set
 * before. If there is nothing to draw, it returns early and light.shadows stays Off.
 */
#include "engine/render/shadow_map.h"

#include "engine/render/gl/device.h"
#include "engine/render/shaded_parts.h"

namespace engine {

namespace {

constexpr int kRim = 2;               // pixels around the map that stay lit, for all that lies outside it
constexpr float kFinePixel = 0.02f;   // metres: where the map is this fine, one sees each fold of a shadow

struct ShadowMap {
    gl::FramebufferName framebuffer;
    gl::TextureName texture;
    int size = 0;
};

// Both passes of DrawShadowMap use this test, so they agree on who casts. The camera's layers are
// bits: with layers 5, a renderer on layer 2 passes and one on layer 1 does not.
bool CastsFor(const Camera& camera, const Renderer& renderer) {
    return renderer.castsShadow && !renderer.isHidden && (camera.layers >> renderer.Owner().layer & 1) && !renderer.Owner().IsVeiled();
}

// The corners of what the camera sees, from its near end to `reach`, between two heights.
class SeenSpace {
public:
    SeenSpace(const Mat4& viewProjection, float nearest, float farthest, float reach, float low, float high) {
        const Mat4 toWorld = glm::inverse(viewProjection);
        // With the near end at 1, the far end at 101 and a reach of 51, the far corners are pulled
        // in to half the way.
        const float share = Clamp01((reach - nearest) / (farthest - nearest));
        for (std::size_t i = 0; i < 4; ++i) {
            const float x = i & 1 ? 1 : -1, y = i & 2 ? 1 : -1;
            const Vec4 from = toWorld * Vec4(x, y, -1, 1), to = toWorld * Vec4(x, y, 1, 1);
            corners[i] = Vec3(from) / from.w;
            corners[i + 4] = corners[i] + (Vec3(to) / to.w - corners[i]) * share;
        }
        // Corners 0 to 3 count x in bit 1 and y in bit 2, so the way round is 0, 1, 3, 2. Twelve
        // edges with two points each fill `points` at most.
        constexpr std::array<std::pair<std::size_t, std::size_t>, 12> kEdges{
            {{0, 1}, {1, 3}, {3, 2}, {2, 0}, {4, 5}, {5, 7}, {7, 6}, {6, 4}, {0, 4}, {1, 5}, {2, 6}, {3, 7}}};
        for (const auto& [a, b] : kEdges) AddEdge(corners[a], corners[b], low, high);
    }
    std::span<const Vec3> Points() const { return std::span(points).first(count); }

private:
    void AddEdge(Vec3 from, Vec3 to, float low, float high) {
        if (from.y > to.y) std::swap(from, to);
        // A level edge gets past this only if it lies between the heights, so `at` is not called
        // for it and does not divide by zero.
        if (to.y < low || from.y > high) return;
        const auto at = [&](float y) { return from + (to - from) * ((y - from.y) / (to.y - from.y)); };
        points[count++] = from.y < low ? at(low) : from;
        points[count++] = to.y > high ? at(high) : to;
    }
    std::array<Vec3, 8> corners;
    std::array<Vec3, 24> points;
    std::size_t count = 0;
};

// How far the camera sees anything worth a shadow: the ground it looks at, and so much on.
float Reach(const Camera& camera, const SunLight& sun, float ground) {
    const Vec3 eye = camera.Owner().Position(), forward = camera.Owner().Forward();
    // An eye 10 above the ground with forward.y at -0.5 meets it after 20. Looking level or up
    // counts as 0, so the result lies between one and two shadow distances, which is why
    // DrawShadowMap skips casters beyond two.
    const float toGround = forward.y < -0.01f ? (ground - eye.y) / forward.y : 0;
    return Clamp(toGround, 0, sun.shadowDistance) + sun.shadowDistance;
}

}   // namespace

Frustum::Frustum(const Mat4& viewProjection) {
    const Mat4 rows = glm::transpose(viewProjection);
    for (int i = 0; i < 3; ++i) {
        planes[i * 2] = rows[3] + rows[i];
        planes[i * 2 + 1] = rows[3] - rows[i];
    }
}

// A box is refused when it lies wholly outside one plane. One that passes a corner of the view may
// still be let through, which costs time but loses nothing.
bool Frustum::Sees(const Box3& box) const {
    const Vec3 center = box.Center(), half = box.Half();
    for (const Vec4& plane : planes)
        if (glm::dot(Vec3(plane), center) + plane.w < -glm::dot(glm::abs(Vec3(plane)), half)) return false;
    return true;
}

void DrawShadowMap(const Camera& camera, const Mat4& viewProjection, const SunLight& sun, DrawList::Light& light) {
    light.shadows = ShadowQuality::Off;

    // Shadows fall only where the camera sees them, and only below what throws them.
    const Mat4 toLight = glm::inverse(Placement(Vec3(0), LookRotation(-light.toSun), Vec3(1)));
    const float reach = sun.shadowDistance * 2;
    Box3 casters, castersSeen;
    bool any = false;
    for (const Renderer* renderer : Renderer::All()) {
        if (!CastsFor(camera, *renderer)) continue;
        const Box3 box = renderer->WorldBounds(), seen = box.Moved(toLight);
        const Vec3 away = glm::max(Vec3(0), glm::abs(box.Center() - camera.Owner().Position()) - box.Half());
        if (glm::dot(away, away) > reach * reach) continue;
        casters = any ? casters.With(box) : box;
        castersSeen = any ? castersSeen.With(seen) : seen;
        any = true;
    }
    if (!any) return;
    const float ground = casters.low.y - 0.1f;
    const SeenSpace space(viewProjection, camera.nearest, camera.farthest, Reach(camera, sun, casters.low.y), ground, casters.high.y);
    if (space.Points().empty()) return;
    std::array<Vec3, 24> points;
    for (std::size_t i = 0; i < space.Points().size(); ++i) points[i] = Vec3(toLight * Vec4(space.Points()[i], 1));
    const Box3 seen = Box3::Around(std::span(points).first(space.Points().size()));
    const Vec2 low = glm::max(Vec2(seen.low), Vec2(castersSeen.low)), high = glm::min(Vec2(seen.high), Vec2(castersSeen.high));
    if (low.x >= high.x || low.y >= high.y) return;

    // Sizes change in steps and places by whole pixels, so that shadows do not shimmer while the camera moves.
    const int size = Clamp(Quality().shadowMapSize, 64, 8192);
    // Eight steps to each doubling: an extent of 10 becomes 10.2 with the slack, then 10.37. The
    // slack leaves room for rounding the middle to whole pixels.
    const float width = std::exp2(std::ceil(std::log2(std::max(high.x - low.x, high.y - low.y) * 1.02f) * 8) / 8);
    const float pixel = width / static_cast<float>(size - 2 * kRim);
    const Vec2 middle = glm::round((low + high) / 2.0f / pixel) * pixel;
    // The depth comes from the casters alone, not from what the camera sees, since one outside the
    // view can throw its shadow into it.
    const float from = castersSeen.low.z - 0.5f, depth = castersSeen.high.z + 0.5f - from;

    DrawList& list = *[] {
        static DrawList* const kept = new DrawList;
        return kept;
    }();
    list.Clear();
    Mat4 toClip(1);
    toClip[0][0] = toClip[1][1] = 2 / width;
    toClip[2][2] = 2 / depth;
    toClip[3] = Vec4(-middle * 2.0f / width, -2 * from / depth - 1, 1);
    list.view.viewProjection = toClip * toLight;
    // Must be set before the loop, as WithShadow reads it.
    light.offset = pixel * (Quality().shadows == ShadowQuality::Soft ? 2.0f : 1.2f);
    const Frustum fromSun(list.view.viewProjection), fromCamera(viewProjection);
    for (Renderer* renderer : Renderer::All()) {
        if (!CastsFor(camera, *renderer)) continue;
        const Box3 box = renderer->WorldBounds();
        if (fromSun.Sees(box) && fromCamera.Sees(WithShadow(box, light, ground))) renderer->Draw(list);
    }
    if (list.IsEmpty()) return;

    static auto* const map = new ShadowMap;
    if (!map->framebuffer.Get() || map->size != size) {
        gl::BuildShadowTarget(map->framebuffer.Make(), map->texture.Make(), size);
        map->size = size;
    }
    // The whole map is cleared first, then the view shrinks, so that the casters leave the cleared
    // depth in the rim.
    gl::DrawInto(map->framebuffer.Get(), {0, 0, size, size});
    gl::ClearDepth();
    gl::DrawInto(map->framebuffer.Get(), {kRim, kRim, size - 2 * kRim, size - 2 * kRim});
    list.DrawCasters(pixel > kFinePixel);

    // From clip space to the map's shares, rim included.
    const float inner = static_cast<float>(size - 2 * kRim) / static_cast<float>(size) / 2;
    Mat4 toMap(1);
    toMap[0][0] = toMap[1][1] = inner;
    toMap[2][2] = 0.5f;
    toMap[3] = Vec4(0.5f, 0.5f, 0.5f - 0.5f * pixel / depth, 1);   // a hair towards the sun
    light.shadowPlace = toMap * list.view.viewProjection;
    light.shadowMap = map->texture.Get();
    // Set last, when the map and its matrix are ready for use.
    light.shadows = Quality().shadows;
    light.casters = list.Casters();
}

}   // namespace engine
