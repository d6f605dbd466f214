#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/base/maths.h"
#include "engine/render/gl/names.h"
#include "engine/scene/resources.h"

namespace engine {

struct Vertex {
    Vec3 position{0};
    Vec3 normal{0, 1, 0};
    Vec2 uv{0};   // v counts from the bottom, as in textures
    std::array<std::uint8_t, 4> color{255, 255, 255, 255};
    // Own light 0 or 255: keeps its colour in shadow. Bob 0, or 1..255: a peg's phase in the crowd's wave.
    std::array<std::uint8_t, 2> glowAndBob{0, 0};
};

struct SkinWeights {
    std::array<std::uint8_t, 4> bones{};
    std::array<std::uint8_t, 4> weights{};   // sum 255
};

struct Box3 {
    Vec3 low{0}, high{0};

    static Box3 Around(std::span<const Vec3> points);
    Vec3 Center() const { return (low + high) * 0.5f; }
    Vec3 Half() const { return (high - low) * 0.5f; }
    Box3 With(const Box3& other) const { return {glm::min(low, other.low), glm::max(high, other.high)}; }
    Box3 Moved(const Mat4& place) const;   // the box around it, there
};

// Triangles, clockwise as seen from their front. Code may change them; changes are drawn after Apply().
class Mesh final : public Asset {
public:
    static constexpr int kMostBones = 64;
    static std::shared_ptr<Mesh> Missing();   // a checkered block, in place of what is damaged or not there

    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> triangles;
    std::vector<SkinWeights> skin;            // empty, or one for each vertex
    std::shared_ptr<class Texture> texture;   // that the file brought along, if any

    void Apply(bool oftenChanged = false);   // also recomputes the bounds
    void RecomputeNormals();
    void RecomputeBounds();
    Box3 bounds;
    std::vector<Box3> boneBounds;   // of the vertices that follow each bone, at rest
    // Around what there is of it in each place of at least 4 m: a fence round a pitch leaves the pitch out.
    const std::vector<Box3>& Pieces();

    // For the render room: uploads when needed. 0 when there is nothing to draw.
    unsigned Handle();
    bool HasWideIndices() const { return vertices.size() > 0x10000; }
    std::size_t IndexCount() const { return triangles.size() / 3 * 3; }
    std::size_t ShadowIndexCount() const { return shadowTriangles.size(); }   // after those; 0: it throws its shadow as it is

private:
    gl::VertexArrayName vertexArray;
    gl::BufferName vertexBuffer, skinBuffer, indexBuffer;
    bool changed = true, streaming = false, isBroken = false;
    std::vector<std::uint32_t> shadowTriangles;
    std::vector<Box3> pieces;   // none: nobody has asked since the last change
};

}   // namespace engine
