/*
 * Holds the geometry work behind a mesh: boxes around it, normals, a coarser copy for shadows, and
 * the upload to graphics memory. Code edits the vertices and triangles, then calls Apply, which
 * recomputes the boxes and marks the mesh as changed. The next Handle call does the upload and
 * returns the vertex array to draw, or 0. Pieces are worked out when first asked for and dropped
 * whenever the bounds are recomputed.
 */
#include "engine/render/mesh.h"

#include "engine/base/log.h"
#include "engine/render/gl/device.h"
#include "engine/render/texture.h"

namespace engine {

Box3 Box3::Around(std::span<const Vec3> points) {
    if (points.empty()) return {};
    // Starts from the first point, because a default box would pull the origin in.
    Box3 box{points[0], points[0]};
    for (const Vec3& point : points) box = box.With({point, point});
    return box;
}

Box3 Box3::Moved(const Mat4& place) const {
    const Vec3 center = Vec3(place * Vec4(Center(), 1)), half = Half();
    // Each column of the matrix shows where an axis of the box goes. Adding up their absolute
    // values, scaled by the half sizes, gives the farthest reach without moving eight corners. A
    // box with halves (2, 1, 1), turned a quarter about y, reaches (1, 1, 2).
    const Vec3 reach = glm::abs(Vec3(place[0])) * half.x + glm::abs(Vec3(place[1])) * half.y + glm::abs(Vec3(place[2])) * half.z;
    return {center - reach, center + reach};
}

std::shared_ptr<Mesh> Mesh::Missing() {
    // Every caller shares this one block, so a change to it shows wherever it stands in.
    static auto* const block = [] {
        auto mesh = std::make_shared<Mesh>();
        mesh->texture = Texture::Missing();
        for (int side = 0; side < 6; ++side) {
            Vec3 out(0), up(0);
            // Sides 0 to 2 face along the positive axes, 3 to 5 along the negative ones. The cross
            // product of two vectors of length 0.25 is 0.0625 long, and times 4 it is 0.25 again.
            // The same factor makes out a unit normal. The added 0.25 in y sets the block on the
            // ground, from 0 to 0.5.
            out[side % 3] = side < 3 ? 0.25f : -0.25f;
            up[(side + 1) % 3] = 0.25f;
            const Vec3 right = glm::cross(out, up) * 4.0f;
            const auto corner = static_cast<std::uint32_t>(mesh->vertices.size());
            for (const Vec2 uv : {Vec2(0, 0), Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)})
                mesh->vertices.push_back({out + right * (uv.x * 2 - 1) + up * (uv.y * 2 - 1) + Vec3(0, 0.25f, 0), out * 4.0f, uv});
            for (const std::uint32_t index : {0u, 1u, 2u, 0u, 2u, 3u}) mesh->triangles.push_back(corner + index);
        }
        mesh->Apply();
        return new auto(mesh);
    }();
    return *block;
}

void Mesh::Apply(bool oftenChanged) {
    // Nothing is uploaded here, so this may be called without a graphics context.
    changed = true;
    streaming = oftenChanged;
    RecomputeBounds();
}

void Mesh::RecomputeNormals() {
    // Vertices that share a position but are separate entries are not averaged together, so edges
    // between them stay hard.
    for (auto& vertex : vertices) vertex.normal = Vec3(0);
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
        Vertex &a = vertices.at(triangles[i]), &b = vertices.at(triangles[i + 1]), &c = vertices.at(triangles[i + 2]);
        const Vec3 normal = glm::cross(b.position - a.position, c.position - a.position);   // as long as the triangle is large
        a.normal += normal, b.normal += normal, c.normal += normal;
    }
    for (auto& vertex : vertices) vertex.normal = Normalized(vertex.normal);
}

void Mesh::RecomputeBounds() {
    constexpr float kFar = std::numeric_limits<float>::max();
    // Inside out on purpose: the first point added replaces both corners. A bone that no vertex
    // follows keeps this box, with low above high.
    const Box3 none{Vec3(kFar), Vec3(-kFar)};
    Box3 all = none;
    boneBounds.assign(skin.empty() ? 0 : kMostBones, none);
    for (std::size_t i = 0; i < vertices.size(); ++i) {
        const Box3 point{vertices[i].position, vertices[i].position};
        all = all.With(point);
        for (std::size_t k = 0; i < skin.size() && k < 4; ++k) {
            // An unused slot has weight 0 but still names a bone, whose box would grow for
            // nothing. Bones from kMostBones on have no box.
            if (!skin[i].weights[k] || skin[i].bones[k] >= kMostBones) continue;
            Box3& bone = boneBounds[skin[i].bones[k]];
            bone = bone.With(point);
        }
    }
    bounds = vertices.empty() ? Box3{} : all;
    pieces.clear();
}

// Lays a grid over the bounds and gathers, for each cell, the box around the triangle parts in it.
// It relies on bounds that fit the present vertices, so call Apply or RecomputeBounds after
// changing them. That also empties the returned list.
const std::vector<Box3>& Mesh::Pieces() {
    if (!pieces.empty()) return pieces;
    const Vec3 size = bounds.high - bounds.low;
    // The cells grow with the mesh to keep their number low: 40 m across gives cells of 4 m, 160 m
    // gives cells of 10 m.
    const float side = std::max({4.0f, size.x / 16, size.y / 16, size.z / 16});
    std::map<std::array<int, 3>, Box3> places;
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
        const Box3 box = Box3::Around(
            std::array{vertices.at(triangles[i]).position, vertices.at(triangles[i + 1]).position, vertices.at(triangles[i + 2]).position});
        // The differences are not negative, so cutting off the fraction rounds down. With cells of
        // 4, a triangle from 3 to 9 touches cells 0 to 2.
        const glm::ivec3 from = (box.low - bounds.low) / side, to = (box.high - bounds.low) / side;
        for (int x = from.x; x <= to.x; ++x)
            for (int y = from.y; y <= to.y; ++y)
                for (int z = from.z; z <= to.z; ++z) {
                    const Vec3 corner = bounds.low + Vec3(x, y, z) * side;
                    // Only the part within the cell counts, or one long triangle would make every
                    // cell it touches as large as itself.
                    const Box3 part{glm::max(box.low, corner), glm::min(box.high, corner + side)};
                    const auto [place, isNew] = places.try_emplace({x, y, z}, part);
                    if (!isNew) place->second = place->second.With(part);
                }
    }
    for (const auto& [place, box] : places) pieces.push_back(box);
    return pieces;
}

// A body with a third of its triangles, whose shadow nobody on a pitch tells from its own: of the points of one bone that lie
// together, the lowest stands for all, so that feet stay on the ground.
static std::vector<std::uint32_t> SimplifyForShadow(const Mesh& mesh) {
    const Vec3 size = mesh.bounds.high - mesh.bounds.low;
    // The floor of 0.01 keeps a mesh without extent from dividing by zero. A body 1.8 m high gets
    // cells of about 0.13 m.
    const float step = std::max({size.x, size.y, size.z, 0.01f}) / 14;
    std::map<std::array<int, 4>, std::uint32_t> lowest;
    std::vector<std::uint32_t*> pointOf;
    for (std::uint32_t i = 0; i < mesh.vertices.size(); ++i) {
        // Reads the skin without a check, so there must be one entry for each vertex. Handle makes
        // sure of that first.
        const auto& [bones, weights] = mesh.skin[i];
        const auto heaviest = std::max_element(weights.begin(), weights.end()) - weights.begin();
        const glm::ivec3 cell = (mesh.vertices[i].position - mesh.bounds.low) / step;
        // The bone is part of the key, so an arm resting against the body does not melt into it.
        // References into a map stay valid as it grows, so the pointers kept in pointOf show the
        // final lowest point once the loop is done.
        std::uint32_t& point = lowest.try_emplace({cell.x, cell.y, cell.z, bones[static_cast<std::size_t>(heaviest)]}, i).first->second;
        if (mesh.vertices[i].position.y < mesh.vertices[point].position.y) point = i;
        pointOf.push_back(&point);
    }
    std::vector<std::uint32_t> simple;
    for (std::size_t i = 0; i < mesh.IndexCount(); i += 3) {
        const std::array corners{*pointOf[mesh.triangles[i]], *pointOf[mesh.triangles[i + 1]], *pointOf[mesh.triangles[i + 2]]};
        // A triangle with two corners merged has no area left and is dropped.
        if (corners[0] != corners[1] && corners[1] != corners[2] && corners[2] != corners[0])
            simple.insert(simple.end(), corners.begin(), corners.end());
    }
    return simple;
}

// Narrows the indices to the size that is drawn. Sixteen bits are enough up to 65536 vertices,
// whose last index is 65535.
template <class Index> static void SendIndices(const std::vector<std::uint32_t>& indices, unsigned buffer, bool often) {
    const std::vector<Index> sent(indices.begin(), indices.end());
    gl::FillBuffer(buffer, std::span<const Index>(sent), often);
}

unsigned Mesh::Handle() {
    if (!gl::ContextNumber() || vertices.empty() || triangles.size() < 3) return 0;
    // After a change of context Get() gives 0, so everything is uploaded anew. Damage is
    // remembered, which keeps the error below from being logged at each draw.
    if (vertexArray.Get() && !changed) return isBroken ? 0 : vertexArray.Get();
    changed = false;
    gl::FillBuffer(vertexBuffer.Make(), std::span<const Vertex>(vertices), streaming);
    // Drivers would read whatever lies where an index leads that is too large.
    isBroken =
        *std::max_element(triangles.begin(), triangles.end()) >= vertices.size() || (!skin.empty() && skin.size() != vertices.size());
    // The damage check has to come before this, because the simplification follows indices
    // unchecked. Meshes that change often skip it, as it would be repeated for each change.
    shadowTriangles = isBroken || skin.empty() || streaming ? std::vector<std::uint32_t>() : SimplifyForShadow(*this);
    // Leaves out an unfinished triangle at the end: of 10 indices 9 are sent. The shadow's indices
    // follow in the same buffer, so they begin at IndexCount().
    std::vector<std::uint32_t> indices(triangles.begin(), triangles.begin() + static_cast<std::ptrdiff_t>(IndexCount()));
    indices.insert(indices.end(), shadowTriangles.begin(), shadowTriangles.end());
    if (HasWideIndices()) SendIndices<std::uint32_t>(indices, indexBuffer.Make(), streaming);
    else SendIndices<std::uint16_t>(indices, indexBuffer.Make(), streaming);
    if (isBroken)
        Log::Error("The mesh {0} is damaged: its triangles or weights do not fit its {1} vertices.", path.empty() ? "made by code" : path,
                   vertices.size());
    if (!skin.empty()) gl::FillBuffer(skinBuffer.Make(), std::span<const SkinWeights>(skin), streaming);
    using enum gl::Number;
    static constexpr gl::Attribute kShape[] = {{gl::Input::Position, 3, Float, offsetof(Vertex, position)},
                                               {gl::Input::Normal, 3, Float, offsetof(Vertex, normal)},
                                               {gl::Input::Uv, 2, Float, offsetof(Vertex, uv)},
                                               {gl::Input::Color, 4, ByteShare, offsetof(Vertex, color)},
                                               {gl::Input::GlowAndBob, 2, ByteShare, offsetof(Vertex, glowAndBob)}};
    // Bone numbers arrive as they are, weights as shares of 1.
    static constexpr gl::Attribute kSkin[] = {{gl::Input::Bones, 4, Byte, offsetof(SkinWeights, bones)},
                                              {gl::Input::Weights, 4, ByteShare, offsetof(SkinWeights, weights)}};
    gl::AddAttributes(vertexArray.Make(), vertexBuffer.Get(), sizeof(Vertex), kShape);
    // The skin lives in a buffer of its own but joins the same vertex array, so one handle is
    // enough to draw with.
    if (!skin.empty()) gl::AddAttributes(vertexArray.Get(), skinBuffer.Get(), sizeof(SkinWeights), kSkin);
    gl::SetIndices(vertexArray.Get(), indexBuffer.Get());
    return isBroken ? 0 : vertexArray.Get();
}

}   // namespace engine
