/*
 * Builds the painted lines of the pitch as one flat mesh. CreateFieldMesh gathers the Markings
 * that the Draw methods make from the pitch's measures, joins them, lifts them to FieldYPos and
 * gives the result to the owner's renderer; Clear takes it away again. The indices of a piece
 * count from its own first point. Corners run clockwise as seen from above, with x to the right
 * and z up, because the normals follow from the order of the triangles.
 */
#include "engine/render/renderers.h"
#include "game/match/world/field.h"

// The white lines of the pitch: flat bands just above the grass, made from its measures.
namespace korvanta {

struct Field::Markings {
    std::vector<Vec2> points;   // x and z
    std::vector<std::uint32_t> triangles;

    void Triangle(std::uint32_t a, std::uint32_t b, std::uint32_t c) { triangles.insert(triangles.end(), {a, b, c}); }
    // A four-cornered piece by its corners in the order around it, as seen from above.
    void Quad(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
        // The two triangles share the edge from b to d and keep the turn of the corners: 0, 1, 2,
        // 3 become 0-1-3 and 3-1-2.
        Triangle(a, b, d);
        Triangle(d, b, c);
    }
    void Spot(Vec3 center, float half) {
        const auto first = static_cast<std::uint32_t>(points.size());
        const Vec2 middle(center.x, center.z);
        for (const Vec2 corner : {Vec2(-1, 1), Vec2(1, 1), Vec2(1, -1), Vec2(-1, -1)}) points.push_back(middle + corner * half);
        Quad(first, first + 1, first + 2, first + 3);
    }
    // Three sides of an area, open at the goal line, whose bands share their corners.
    void Frame(float halfWidth, float goalLine, float front, float half) {
        const auto first = static_cast<std::uint32_t>(points.size());
        const float inwards = front < goalLine ? -half : half;
        const float outer = halfWidth + half, inner = halfWidth - half;
        points.insert(points.end(), {{-outer, goalLine - inwards},
                                     {-inner, goalLine - inwards},
                                     {inner, goalLine - inwards},
                                     {outer, goalLine - inwards},
                                     {outer, front + inwards},
                                     {inner, front - inwards},
                                     {-inner, front - inwards},
                                     {-outer, front + inwards}});
        const bool up = front < goalLine;
        // At the other end the points are mirrored along z, which would turn the bands face down,
        // so their corners are taken backwards.
        const auto band = [&](std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
            if (up) Quad(first + a, first + b, first + c, first + d);
            else Quad(first + d, first + c, first + b, first + a);
        };
        band(0, 1, 6, 7);
        band(2, 3, 4, 5);
        band(6, 5, 4, 7);
    }
    // A band along outer and inner points that lie side by side.
    void Ring(const std::vector<Vec2>& outer, const std::vector<Vec2>& inner, bool turned) {
        // Points are stored in pairs, outer then inner, so inner needs at least as many as outer.
        // For i = 0 the piece joins points 0 to 3, and b is the inner point of the next pair.
        const auto first = static_cast<std::uint32_t>(points.size());
        for (std::size_t i = 0; i < outer.size(); ++i) points.insert(points.end(), {outer[i], inner[i]});
        for (std::uint32_t i = 0; i + 1 < outer.size(); ++i) {
            const std::uint32_t b = first + 2 * i + 3;
            if (turned) {
                Triangle(b - 3, b - 2, b - 1);
                Triangle(b - 1, b - 2, b);
            } else {
                Triangle(b - 3, b - 1, b - 2);
                Triangle(b - 2, b - 1, b);
            }
        }
    }
};

namespace {
// How far along z a circle lies from its centre at x. Rounding may put x a hair past the radius,
// and the root would be NaN without the max.
float Reach(float radius, float x) { return std::sqrt(std::max(0.0f, radius * radius - x * x)); }
}   // namespace

Field::Markings Field::DrawField() const {
    Markings made;
    // Border lines lie centred on the pitch's edge: at a width of 68 and lines of 0.2 the right
    // one runs from 33.9 to 34.1.
    const float half = lineWidth / 2, x = width / 2, z = length / 2;
    made.points = {{-x - half, z + half}, {x + half, z + half},  {x - half, z - half},   {-x + half, z - half},
                   {x + half, -z - half}, {x - half, -z + half}, {-x - half, -z - half}, {-x + half, -z + half},
                   {-x + half, half},     {x - half, half},      {x - half, -half},      {-x + half, -half}};
    made.Quad(0, 1, 2, 3);
    made.Quad(1, 4, 5, 2);
    made.Quad(7, 5, 4, 6);
    made.Quad(0, 3, 7, 6);
    made.Quad(8, 9, 10, 11);
    for (const auto& [halfWidth, depth] : {std::pair(width * areaWidthPerc / 2, length * areaLengthPerc),
                                           std::pair(width * smallAreaWidthPerc / 2, length * smallAreaLengthPerc)}) {
        made.Frame(halfWidth, z, z - depth, half);
        made.Frame(halfWidth, -z, depth - z, half);
    }
    // The whole line width goes in as half, so a spot is two line widths across.
    for (const Vec3 spot : {centerPoint, penaltyPoint1, penaltyPoint2}) made.Spot(spot, lineWidth);
    return made;
}

Field::Markings Field::DrawCentralCircle() const {
    const auto around = [](float radius) {
        std::vector<Vec2> points;
        for (int degrees = -90; degrees <= 90; degrees += 5) {
            const float x = radius * std::sin(glm::radians(static_cast<float>(degrees)));
            points.emplace_back(x, Reach(radius, x));
        }
        // Comes back along the lower half from right to left, so the last point meets the first
        // and Ring needs no closing step.
        for (std::size_t i = points.size(); i-- > 0;) points.emplace_back(points[i].x, -points[i].y);
        return points;
    };
    const float radius = width * circleWidthPerc;
    Markings made;
    made.Ring(around(radius), around(radius - lineWidth), false);
    return made;
}

// Around the spot at -z for side 1, at +z for side -1, towards the halfway line.
Field::Markings Field::DrawSemiCircle(float side) const {
    const auto arc = [&](float radius) {
        std::vector<Vec2> points;
        for (int degrees = -60; degrees <= 60; degrees += 2) {
            const float x = radius * std::sin(glm::radians(static_cast<float>(degrees)));
            points.emplace_back(x, side * (Reach(radius, x) - penaltyZPos));
        }
        return points;
    };
    const float radius = width * circleWidthPerc;
    Markings made;
    // Side -1 mirrors the arc along z, so its triangles must turn the other way to face up too.
    made.Ring(arc(radius), arc(radius - lineWidth), side < 0);
    return made;
}

void Field::CreateFieldMesh() {
    linesMesh = std::make_shared<Mesh>();
    for (const Markings& piece : {DrawField(), DrawCentralCircle(), DrawSemiCircle(1), DrawSemiCircle(-1)}) {
        // Shifts a piece's indices past the points already there: after 100 of them its index 0
        // becomes 100.
        const auto before = static_cast<std::uint32_t>(linesMesh->vertices.size());
        for (const Vec2 point : piece.points) linesMesh->vertices.push_back({.position = {point.x, FieldYPos, point.y}});
        for (const std::uint32_t index : piece.triangles) linesMesh->triangles.push_back(before + index);
    }
    linesMesh->RecomputeNormals();
    linesMesh->Apply();
    if (auto* renderer = Owner().Get<MeshRenderer>()) {
        renderer->mesh = linesMesh;
        if (lineMaterial) renderer->SetSharedMaterial(lineMaterial);
    }
}

void Field::Clear() {
    linesMesh = nullptr;
    if (auto* renderer = Owner().Get<MeshRenderer>()) renderer->mesh = nullptr;
}

}   // namespace korvanta
