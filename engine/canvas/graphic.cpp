#include "engine/canvas/graphic.h"

#include "engine/canvas/canvas.h"
#include "engine/render/draw_list.h"
#include "engine/scene/value_types.h"

namespace engine {

void GraphicMesh::Clear() {
    vertices.clear();
    indices.clear();
    parts.clear();
}

void GraphicMesh::AddQuad(const Area& area, const Area& uv, Color color) {
    const auto tint = ToBytes(color);
    AddQuad({{{.position = {area.x, area.y, 0}, .uv = {uv.x, uv.y}, .color = tint},
              {.position = {area.x, area.Top(), 0}, .uv = {uv.x, uv.Top()}, .color = tint},
              {.position = {area.Right(), area.Top(), 0}, .uv = {uv.Right(), uv.Top()}, .color = tint},
              {.position = {area.Right(), area.y, 0}, .uv = {uv.Right(), uv.y}, .color = tint}}});
}

void GraphicMesh::AddQuad(const std::array<PaintVertex, 4>& corners) {
    const std::size_t first = vertices.size();
    vertices.insert(vertices.end(), corners.begin(), corners.end());
    for (const std::size_t corner : {0, 1, 2, 0, 2, 3}) indices.push_back(static_cast<std::uint16_t>(first + corner));
}

void MeshEffect::Changed() {
    if (auto* graphic = Owner().Get<Graphic>()) graphic->MarkMesh();
}

void Graphic::Describe(Fields<Graphic>& f) {
    f("color", &Graphic::color, &Graphic::MarkMesh);
    f("material", &Graphic::material);
    f("raycastTarget", &Graphic::raycastTarget);
    f("reach", &Graphic::reach);
    f("opacity", &Graphic::opacity).Range(0, 1);
}

void Graphic::OnCreate() { GetRect(); }
void Graphic::OnEnable() {
    GetRect().parts.graphic = this;
    MarkMeshAndLayout();
    if (const auto texture = MainTexture(); texture && GetCanvas()) texture->Fetch();   // copies in store are not drawn yet
}
void Graphic::OnDisable() {
    if (GetRect().parts.graphic == this) GetRect().parts.graphic = nullptr;
    GetRect().MarkLayout();
}

Rect& Graphic::GetRect() const {
    if (!rect) rect = &Owner().GetOrAdd<Rect>();
    return *rect;
}

Canvas* Graphic::GetCanvas() const { return Canvas::Above(Owner()); }

void Graphic::SetColor(Color value) {
    if (color == value) return;
    color = value;
    MarkMesh();
}

void Graphic::MarkMesh() { meshPending = true; }

void Graphic::MarkMeshAndLayout() {
    MarkMesh();
    if (rect) rect->MarkLayout();
}

const GraphicMesh& Graphic::GetMesh() {
    const Area area = GetRect().Local();
    if (!meshPending && builtFor == area) return mesh;
    meshPending = false;
    builtFor = area;
    mesh.Clear();
    Build(mesh);
    for (Component* component : Owner().Components())
        if (auto* effect = component->IsRunning() ? dynamic_cast<MeshEffect*>(component) : nullptr) effect->ChangeMesh(mesh);
    return mesh;
}

void Graphic::SetMesh(GraphicMesh newMesh) {
    mesh = std::move(newMesh);
    meshPending = false;
    builtFor = GetRect().Local();
}

bool Graphic::Catches(Vec2) const { return true; }

}   // namespace engine
