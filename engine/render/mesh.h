#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/maths.h"
#include "engine/scene/resources.h"

namespace engine {

struct Vertex {
    Vec3 position{0};
    Vec3 normal{0, 1, 0};
    Vec2 uv{0};                     // v counts from the bottom, as in textures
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
};

// Triangles, clockwise as seen from their front. Code may change them; changes are drawn after Apply().
class Mesh final : public Asset {
public:
    ~Mesh() override;

    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> triangles;
    std::vector<SkinWeights> skin;              // empty, or one for each vertex
    std::shared_ptr<class Texture> texture;     // that the file brought along, if any

    void Apply(bool oftenChanged = false);
    void RecomputeNormals();
    void RecomputeBounds();
    Box3 bounds;

    unsigned Handle();   // for the render room

private:
    unsigned vertexArray = 0, vertexBuffer = 0, skinBuffer = 0, indexBuffer = 0;
    bool changed = true, streaming = false;
};

}   // namespace engine
