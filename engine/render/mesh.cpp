#include "engine/render/mesh.h"

#include "engine/base/log.h"
#include "engine/render/gl/device.h"

namespace engine {

Box3 Box3::Around(std::span<const Vec3> points) {
    if (points.empty()) return {};
    Box3 box{points[0], points[0]};
    for (const Vec3& point : points) box = box.With({point, point});
    return box;
}

Box3 Box3::Moved(const Mat4& place) const {
    const Vec3 center = Vec3(place * Vec4(Center(), 1)), half = Half();
    const Vec3 reach = glm::abs(Vec3(place[0])) * half.x + glm::abs(Vec3(place[1])) * half.y + glm::abs(Vec3(place[2])) * half.z;
    return {center - reach, center + reach};
}

void Mesh::Apply(bool oftenChanged) {
    changed = true;
    streaming = oftenChanged;
    RecomputeBounds();
}

void Mesh::RecomputeNormals() {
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
    const Box3 none{Vec3(kFar), Vec3(-kFar)};
    Box3 all = none;
    boneBounds.assign(skin.empty() ? 0 : kMostBones, none);
    for (std::size_t i = 0; i < vertices.size(); ++i) {
        const Box3 point{vertices[i].position, vertices[i].position};
        all = all.With(point);
        for (std::size_t k = 0; i < skin.size() && k < 4; ++k) {
            if (!skin[i].weights[k] || skin[i].bones[k] >= kMostBones) continue;
            Box3& bone = boneBounds[skin[i].bones[k]];
            bone = bone.With(point);
        }
    }
    bounds = vertices.empty() ? Box3{} : all;
}

// Indices as the library takes them. False when one leads nowhere: drivers would read whatever lies there.
template <class Index> static bool SendIndices(const Mesh& mesh, unsigned buffer, bool often) {
    std::vector<Index> indices(mesh.triangles.size() - mesh.triangles.size() % 3);
    for (std::size_t i = 0; i < indices.size(); ++i) {
        if (mesh.triangles[i] >= mesh.vertices.size()) return false;
        indices[i] = static_cast<Index>(mesh.triangles[i]);
    }
    gl::FillBuffer(buffer, std::span<const Index>(indices), often);
    return true;
}

unsigned Mesh::Handle() {
    if (!gl::ContextNumber() || vertices.empty() || triangles.size() < 3) return 0;
    if (vertexArray.Get() && !changed) return isBroken ? 0 : vertexArray.Get();
    changed = false;
    gl::FillBuffer(vertexBuffer.Make(), std::span<const Vertex>(vertices), streaming);
    const bool fits = HasWideIndices() ? SendIndices<std::uint32_t>(*this, indexBuffer.Make(), streaming)
                                       : SendIndices<std::uint16_t>(*this, indexBuffer.Make(), streaming);
    isBroken = !fits || (!skin.empty() && skin.size() != vertices.size());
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
    static constexpr gl::Attribute kSkin[] = {{gl::Input::Bones, 4, Byte, offsetof(SkinWeights, bones)},
                                              {gl::Input::Weights, 4, ByteShare, offsetof(SkinWeights, weights)}};
    gl::AddAttributes(vertexArray.Make(), vertexBuffer.Get(), sizeof(Vertex), kShape);
    if (!skin.empty()) gl::AddAttributes(vertexArray.Get(), skinBuffer.Get(), sizeof(SkinWeights), kSkin);
    gl::SetIndices(vertexArray.Get(), indexBuffer.Get());
    return isBroken ? 0 : vertexArray.Get();
}

}   // namespace engine
