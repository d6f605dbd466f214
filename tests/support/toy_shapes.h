#pragma once
#include <array>
#include <cmath>
#include <initializer_list>
#include <memory>
#include <vector>

#include "engine/render/mesh.h"

// Solids like those of the game's models, made on the spot: lofts of rounded rings.
namespace engine::shapes {

// Height, half width, half depth, and how square it is: 2 round, 6 boxy.
using Ring = std::array<float, 4>;

struct Paint {
    Color color;
    std::uint8_t bone = 0, glow = 0, bob = 0;
};

inline Vertex MakeVertex(const Mat4& place, Vec3 at, Vec2 uv, const Paint& paint) {
    const auto byte = [](float v) { return static_cast<std::uint8_t>(v * 255 + 0.5f); };
    return {
        Vec3(place * Vec4(at, 1)), kUp, uv, {byte(paint.color.r), byte(paint.color.g), byte(paint.color.b), 255}, {paint.glow, paint.bob}};
}

inline void Finish(Mesh& mesh, std::size_t firstVertex, const Paint& paint) {
    mesh.skin.resize(mesh.vertices.size(), {{paint.bone}, {255}});
    for (std::size_t i = firstVertex; i < mesh.vertices.size(); ++i) mesh.skin[i] = {{paint.bone, 0, 0, 0}, {255, 0, 0, 0}};
}

// Rings from the bottom up, with `segments` sides.
inline void Loft(Mesh& mesh, const Mat4& place, const std::vector<Ring>& rings, int segments, const Paint& paint) {
    const auto first = static_cast<std::uint32_t>(mesh.vertices.size()), around = static_cast<std::uint32_t>(segments);
    for (std::size_t r = 0; r < rings.size(); ++r)
        for (int s = 0; s < segments; ++s) {
            const float angle = 2 * kPi * static_cast<float>(s) / static_cast<float>(segments), power = 2 / rings[r][3];
            const auto round = [power](float v) { return std::copysign(std::pow(std::abs(v), power), v); };
            const Vec3 at{round(std::cos(angle)) * rings[r][1], rings[r][0], round(std::sin(angle)) * rings[r][2]};
            mesh.vertices.push_back(MakeVertex(
                place, at, {static_cast<float>(s) / static_cast<float>(segments), static_cast<float>(r) / static_cast<float>(rings.size())},
                paint));
        }
    for (std::uint32_t r = 0; r + 1 < rings.size(); ++r)
        for (std::uint32_t s = 0; s < around; ++s) {
            const std::uint32_t a = first + r * around + s, b = first + r * around + (s + 1) % around, c = a + around, d = b + around;
            mesh.triangles.insert(mesh.triangles.end(), {a, c, b, b, c, d});
        }
    Finish(mesh, first, paint);
}

inline void Ball(Mesh& mesh, const Mat4& place, Vec3 radius, int segments, const Paint& paint) {
    std::vector<Ring> rings;
    for (int i = 0; i <= segments / 2; ++i) {
        const float angle = kPi * (static_cast<float>(i) / static_cast<float>(segments / 2) - 0.5f);
        rings.push_back({std::sin(angle) * radius.y, std::cos(angle) * radius.x, std::cos(angle) * radius.z, 2});
    }
    Loft(mesh, place, rings, segments, paint);
}

// Stands on its place.
inline void Box(Mesh& mesh, const Mat4& place, Vec3 size, const Paint& paint) {
    const std::size_t first = mesh.vertices.size();
    for (const int axis : {0, 1, 2})
        for (const float side : {-1.0f, 1.0f}) {
            const int u = (axis + 1) % 3, v = (axis + 2) % 3;
            const auto corner = static_cast<std::uint32_t>(mesh.vertices.size());
            for (const auto& [a, b] : {std::pair(-1.0f, -1.0f), std::pair(1.0f, -1.0f), std::pair(1.0f, 1.0f), std::pair(-1.0f, 1.0f)}) {
                Vec3 at(0);
                at[axis] = side, at[u] = a, at[v] = b;
                mesh.vertices.push_back(MakeVertex(place, (at * 0.5f + Vec3(0, 0.5f, 0)) * size, {a, b}, paint));
            }
            if (side > 0) mesh.triangles.insert(mesh.triangles.end(), {corner, corner + 1, corner + 2, corner, corner + 2, corner + 3});
            else mesh.triangles.insert(mesh.triangles.end(), {corner, corner + 2, corner + 1, corner, corner + 3, corner + 2});
        }
    Finish(mesh, first, paint);
}

// A flat piece of ground.
inline void Floor(Mesh& mesh, Vec2 from, Vec2 to, float height, const Paint& paint) {
    const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
    for (const Vec2 at : {Vec2(from.x, from.y), Vec2(from.x, to.y), Vec2(to.x, to.y), Vec2(to.x, from.y)})
        mesh.vertices.push_back(MakeVertex(Mat4(1), {at.x, height, at.y}, at, paint));
    mesh.triangles.insert(mesh.triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    Finish(mesh, first, paint);
}

inline std::shared_ptr<Mesh> Done(Mesh mesh, bool withBones = false) {
    if (!withBones) mesh.skin.clear();
    mesh.RecomputeNormals();
    mesh.Apply();
    return std::make_shared<Mesh>(std::move(mesh));
}

// Faces +z. Bones: 0 hips, 1 body, 2 head, 3 and 4 arms, 5 and 6 legs; joints in the same order.
inline constexpr std::array<Vec3, 7> kToyJoints{
    {{0, 0.5f, 0}, {0, 0.5f, 0}, {0, 1.14f, 0}, {-0.215f, 1.05f, 0}, {0.215f, 1.05f, 0}, {-0.125f, 0.52f, 0}, {0.125f, 0.52f, 0}}};
inline std::shared_ptr<Mesh> Toy(const Color& shirt, const Color& skin, const Color& hair, int segments = 14) {
    Mesh mesh;
    const auto at = [](float x, float y, float z) { return Placement({x, y, z}, kNoRotation, Vec3(1)); };
    const Color ink = Color::FromHex(0x2B1A48), paper = Color::FromHex(0xFFF5E1), coral = Color::FromHex(0xFF7057);
    const int limb = std::max(6, segments / 2);
    for (const int side : {-1, 1}) {
        const float x = static_cast<float>(side);
        const auto leg = static_cast<std::uint8_t>(side < 0 ? 5 : 6), arm = static_cast<std::uint8_t>(side < 0 ? 3 : 4);
        Loft(mesh, at(x * 0.125f, 0.1f, 0), {{0, 0, 0, 2}, {0, 0.09f, 0.09f, 2}, {0.2f, 0.086f, 0.086f, 2}, {0.45f, 0.09f, 0.09f, 2}}, limb,
             {paper, leg});
        Loft(mesh, at(x * 0.125f, 0, 0.05f),
             {{0, 0, 0, 3}, {0, 0.09f, 0.16f, 3}, {0.06f, 0.1f, 0.17f, 3}, {0.13f, 0.08f, 0.11f, 3}, {0.16f, 0, 0, 3}}, limb, {coral, leg});
        Loft(mesh, at(x * 0.27f, 0.78f, 0),
             {{0, 0, 0, 2}, {0, 0.1f, 0.13f, 2}, {0.14f, 0.105f, 0.105f, 2}, {0.3f, 0.05f, 0.06f, 2}, {0.31f, 0, 0, 2}}, limb,
             {shirt, arm});
        Ball(mesh, at(x * 0.3f, 0.7f, 0.02f), Vec3(0.08f), limb, {skin, arm});
        Ball(mesh, at(x * 0.09f, 1.36f, 0.235f), {0.03f, 0.045f, 0.02f}, limb, {ink, 2});
    }
    Loft(mesh, at(0, 0, 0), {{0.34f, 0, 0, 3}, {0.34f, 0.25f, 0.18f, 3}, {0.5f, 0.26f, 0.19f, 3}}, segments, {ink, 1});
    Loft(mesh, at(0, 0, 0),
         {{0.5f, 0, 0, 2.8f},
          {0.5f, 0.34f, 0.25f, 2.8f},
          {0.62f, 0.335f, 0.245f, 2.8f},
          {0.86f, 0.285f, 0.205f, 2.8f},
          {1.04f, 0.245f, 0.17f, 2.8f},
          {1.17f, 0, 0, 2}},
         segments, {shirt, 1});
    Loft(mesh, at(0, 1.14f, 0),
         {{0, 0, 0, 2.4f},
          {0.06f, 0.215f, 0.205f, 2.5f},
          {0.2f, 0.262f, 0.245f, 2.7f},
          {0.36f, 0.262f, 0.245f, 2.7f},
          {0.49f, 0.2f, 0.19f, 2.5f},
          {0.555f, 0, 0, 2}},
         segments, {skin, 2});
    Loft(mesh, at(0, 1.52f, -0.03f), {{0, 0, 0, 2.4f}, {0, 0.28f, 0.26f, 2.6f}, {0.12f, 0.25f, 0.24f, 2.5f}, {0.2f, 0, 0, 2}}, segments,
         {hair, 2});
    return Done(std::move(mesh), true);
}

// Bends the toy's joints: `swing` 0..1 is one double step.
inline void PoseToy(std::vector<Mat4>& pose, float swing) {
    pose.resize(kToyJoints.size());
    const float wave = std::sin(swing * 2 * kPi);
    const std::array<float, 7> turns{0, 10, -6, -45 * wave, 45 * wave, 40 * wave, -40 * wave};
    for (std::size_t i = 0; i < pose.size(); ++i) {
        pose[i] = Placement(kToyJoints[i], AngleAxis(turns[i], kRight), Vec3(1)) * Placement(-kToyJoints[i], kNoRotation, Vec3(1));
        if (i > 1 && i < 5) pose[i] = pose[1] * pose[i];
    }
}

}   // namespace engine::shapes
