/*
 * Turns the meshes of renderers into canvas geometry. Each Build() passes the current mesh, a
 * scale and the graphic's colour to AddMesh(), which appends to the output. The plain graphics
 * take their mesh when they are created; the skinned one bakes a new pose in each late frame and
 * marks itself for rebuilding. The texture comes from the graphic's material and is null without
 * one.
 */
#include "game/ui/widgets/ui_mesh_graphic.h"

#include "engine/base/log.h"
#include "engine/render/draw_list.h"
#include "engine/scene/value_types.h"

namespace korvanta {

static void AddMesh(GraphicMesh& out, const Mesh& mesh, float scale, const Color& color) {
    // Canvas indices have 16 bits, so a mesh that needs wider ones is reported and adds nothing.
    if (mesh.HasWideIndices()) return Log::Error("A mesh with {0} corners is too large for a canvas", mesh.vertices.size());
    for (const Vertex& vertex : mesh.vertices)
        out.vertices.push_back({.position = vertex.position * scale, .uv = vertex.uv, .color = ToBytes(color)});
    for (const std::uint32_t corner : mesh.triangles) out.indices.push_back(static_cast<std::uint16_t>(corner));
}

// As far as the rect reaches to the left and below its pivot, whichever leaves more room.
static float FittingScale(const Area& rect, const Mesh& mesh) {
    const Vec3 size = mesh.bounds.high - mesh.bounds.low;
    // With rect.x -50, rect.y -100 and a mesh of 2 by 2, across is -25 and up is -50, so the scale
    // is 50. A side without extent counts as 0, which avoids a division by zero.
    const float across = size.x > 0 ? rect.x / size.x : 0, up = size.y > 0 ? rect.y / size.y : 0;
    return std::abs(std::min(across, up));
}

static std::shared_ptr<Texture> TextureOf(const Graphic& graphic) {
    return graphic.GetMaterial() ? graphic.GetMaterial()->texture : nullptr;
}

void UIMeshGraphic::Describe(Fields<UIMeshGraphic>& f) { f.Base<Graphic>(); }

void UIMeshGraphic::OnCreate() {
    Graphic::OnCreate();
    Init();
}

void UIMeshGraphic::Init() {
    meshFilter = Owner().Get<MeshRenderer>();
    if (meshFilter) currentMesh = meshFilter->mesh;
}

std::shared_ptr<Texture> UIMeshGraphic::MainTexture() const { return TextureOf(*this); }

void UIMeshGraphic::Build(GraphicMesh& mesh) {
    if (currentMesh) AddMesh(mesh, *currentMesh, FittingScale(GetRect().Local(), *currentMesh), GetColor());
}

void UIAnimatedMeshGraphic::Build(GraphicMesh& mesh) {
    if (currentMesh) AddMesh(mesh, *currentMesh, 1, GetColor());
}

void UISkinnedMeshGraphic::OnCreate() {
    Graphic::OnCreate();
    skinnedMeshRenderer = Owner().Get<SkinnedMeshRenderer>();
    if (skinnedMeshRenderer) skinnedMeshRenderer->isHidden = true;
}

std::shared_ptr<Texture> UISkinnedMeshGraphic::MainTexture() const { return TextureOf(*this); }

void UISkinnedMeshGraphic::OnLateFrame() {
    if (!skinnedMeshRenderer) return;
    currentMesh = skinnedMeshRenderer->Bake();
    MarkMesh();
}

void UISkinnedMeshGraphic::Build(GraphicMesh& mesh) {
    AddMesh(mesh, currentMesh, FittingScale(GetRect().Local(), currentMesh), GetColor());
}

}   // namespace korvanta
