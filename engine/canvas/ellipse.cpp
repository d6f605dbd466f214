/*
 * Builds its mesh from rings of 96 corners, joined by strips of triangles, with soft edges made by
 * vertex colours alone. A filled ellipse takes two rings and a fan over the middle; a line takes
 * four and leaves the middle open.
 */
#include "engine/canvas/ellipse.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/render/draw_list.h"
#include "engine/scene/value_types.h"

namespace engine {

void Ellipse::Describe(Fields<Ellipse>& f) {
    f.Base<Graphic>();
    f("line", &Ellipse::line, static_cast<void (Ellipse::*)()>(&Graphic::MarkMesh)).Range(0, 1000);
}

// Rings of corners from the outside in. The outermost has no colour, so the edge fades over one unit; so does a line's inner one.
void Ellipse::Build(GraphicMesh& mesh) {
    constexpr int kCorners = 96;
    constexpr float kFades = 1;
    const Area all = GetRect().Local();
    const Vec2 radius = Vec2(all.width, all.height) * 0.5f;
    // With a radius this small the inner ring would have next to no room, so nothing is drawn.
    if (std::min(radius.x, radius.y) <= kFades) return;

    struct Ring {
        float inwards;
        bool isVisible;
    };
    std::vector<Ring> rings{{-kFades / 2, false}, {kFades / 2, true}};
    if (line > 0) rings.insert(rings.end(), {{line - kFades / 2, true}, {line + kFades / 2, false}});
    const auto visible = ToBytes(color), faded = ToBytes(color.WithAlpha(0));
    // The mesh may already hold vertices, so indices count from here.
    const auto first = static_cast<std::uint16_t>(mesh.vertices.size());
    for (const Ring& ring : rings)
        for (int corner = 0; corner < kCorners; ++corner) {
            const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(corner) / kCorners;
            const Vec2 towards(std::cos(angle), std::sin(angle));
            // Dividing by the radius gives the direction square to the curve, which keeps line and
            // fade equally wide all round; shrinking the radii would not.
            const Vec2 place = all.Center() + towards * radius - Normalized(towards / radius) * ring.inwards;
            mesh.vertices.push_back({.position = Vec3(place, 0), .color = ring.isVisible ? visible : faded});
        }

    const auto triangle = [&](int a, int b, int c) {
        for (const int corner : {a, b, c}) mesh.indices.push_back(static_cast<std::uint16_t>(first + corner));
    };
    for (int ring = 0; ring + 1 < static_cast<int>(rings.size()); ++ring)
        for (int corner = 0; corner < kCorners; ++corner) {
            // After corner 95 comes 0 again, which closes the ring.
            const int outer = ring * kCorners, inner = outer + kCorners, next = (corner + 1) % kCorners;
            triangle(outer + corner, inner + corner, inner + next);
            triangle(outer + corner, inner + next, outer + next);
        }
    if (line > 0) return;
    // A fan of 94 triangles from the first corner of the inner ring, which works because an
    // ellipse is convex.
    for (int corner = 1; corner + 1 < kCorners; ++corner) triangle(kCorners, kCorners + corner, kCorners + corner + 1);
}

}   // namespace engine
