/*
 * Turns scene objects into triangles for a camera. Enabled renderers stand in one list that All()
 * hands out; Draw puts a renderer's triangles on a DrawList, and WorldBounds tells where they lie.
 * A skinned mesh asks its bender for a fresh pose before it reads it, so even const calls may
 * change the pose. Sprites and lines build their quads themselves, with the corners going round in
 * one fixed order.
 */
#include "engine/render/renderers.h"

#include "engine/render/draw_list.h"
#include "engine/scene/value_types.h"

namespace engine {

static std::vector<Renderer*>& Renderers() {
    static std::vector<Renderer*> renderers;
    return renderers;
}

void Renderer::Describe(Fields<Renderer>& f) {
    f("material", &Renderer::material);
    f("sortingOrder", &Renderer::sortingOrder);
    f("castsShadow", &Renderer::castsShadow);
}

void Renderer::OnEnable() {
    place = Renderers().size();
    Renderers().push_back(this);
}

void Renderer::OnDisable() {
    // The last renderer moves into the gap, so removal takes constant time but the order is not
    // kept. With A, B, C in the list, taking out A leaves C, B, and C's place becomes 0. A loop
    // over All() that disables renderers on its way would skip the one that moved.
    Renderers()[place] = Renderers().back();
    Renderers()[place]->place = place;
    Renderers().pop_back();
}

const std::vector<Renderer*>& Renderer::All() { return Renderers(); }

const Material& Renderer::StandardMaterial() const {
    static const Material toy;
    return toy;
}

Material& Renderer::OwnMaterial() {
    // A copy is made at first, and again whenever `material`, which is public, no longer points to
    // it. With no material set the standard one is copied, so the static default stays as it is.
    if (!own || material != own) material = own = ShownMaterial().Copy();
    return *own;
}

void Renderer::SetSharedMaterial(std::shared_ptr<Material> shared) {
    material = std::move(shared);
    // Forgotten even if the material given is that very copy, since others may share it by now;
    // the next OwnMaterial makes a new one.
    own = nullptr;
}

void MeshRenderer::Describe(Fields<MeshRenderer>& f) {
    f.Base<Renderer>();
    f("mesh", &MeshRenderer::mesh);
}

void MeshRenderer::Draw(DrawList& list) {
    if (mesh) list.AddMesh(*this, *mesh, Owner().WorldMatrix());
}

Box3 MeshRenderer::WorldBounds() const { return mesh ? mesh->bounds.Moved(Owner().WorldMatrix()) : Box3{}; }

void SkinnedMeshRenderer::Describe(Fields<SkinnedMeshRenderer>& f) { f.Base<MeshRenderer>(); }

const std::vector<Mat4>& SkinnedMeshRenderer::Bent() const {
    // The bender runs at every call and writes `pose`, hence the cast. Without a bender the pose
    // stays as it was last set.
    if (MeshBender* bends = bender.Get()) bends->Bend(const_cast<SkinnedMeshRenderer&>(*this));
    return pose;
}

void SkinnedMeshRenderer::Draw(DrawList& list) {
    if (mesh) list.AddMesh(*this, *mesh, Owner().WorldMatrix(), Bent());
}

Box3 SkinnedMeshRenderer::WorldBounds() const {
    // Bent() also brings the pose up to date for the loop below. With no bones in it, the box of
    // the unbent mesh is used.
    if (!mesh || Bent().empty()) return MeshRenderer::WorldBounds();
    Box3 box;
    bool isFirst = true;
    for (std::size_t bone = 0; bone < std::min(pose.size(), mesh->boneBounds.size()); ++bone) {
        if (mesh->boneBounds[bone].low.x > mesh->boneBounds[bone].high.x) continue;   // no vertex follows it
        const Box3 part = mesh->boneBounds[bone].Moved(pose[bone]);
        box = isFirst ? part : box.With(part);
        isFirst = false;
    }
    return box.Moved(Owner().WorldMatrix());
}

Mesh SkinnedMeshRenderer::Bake() const {
    Mesh baked;
    if (!mesh) return baked;
    // Called for its effect on `pose`, which is read directly below.
    Bent();
    baked.vertices = mesh->vertices;
    baked.triangles = mesh->triangles;
    baked.texture = mesh->texture;
    for (std::size_t i = 0; i < std::min(mesh->skin.size(), baked.vertices.size()); ++i) {
        // The bone matrices are summed by weight, where 255 counts as 1: weights 255, 0, 0, 0 give
        // the first bone's matrix unchanged. Bone numbers beyond the pose add nothing.
        Mat4 bend(0);
        for (std::size_t k = 0; k < 4; ++k)
            if (const std::size_t bone = mesh->skin[i].bones[k]; bone < pose.size())
                bend += pose[bone] * (mesh->skin[i].weights[k] / 255.0f);
        if (bend[3][3] == 0) continue;   // follows no bone that there is
        Vertex& vertex = baked.vertices[i];
        vertex.position = Vec3(bend * Vec4(vertex.position, 1));
        vertex.normal = Normalized(glm::mat3(bend) * vertex.normal);
    }
    baked.RecomputeBounds();
    return baked;
}

void SpriteRenderer::Describe(Fields<SpriteRenderer>& f) {
    f.Base<Renderer>();
    f("sprite", &SpriteRenderer::sprite);
    f("color", &SpriteRenderer::color);
    f("flipX", &SpriteRenderer::flipX);
}

const Material& SpriteRenderer::StandardMaterial() const {
    static const Material sprites("Sprite");
    return sprites;
}

void SpriteRenderer::Draw(DrawList& list) {
    if (!sprite) return;
    const Mat4& world = Owner().WorldMatrix();
    const Vec2 size = sprite->Size(), low = -sprite->pivot * size, high = low + size;
    Area uv = sprite->Uv();
    // Mirrored in the texture alone: x 0.25 and width 0.5 become x 0.75 and width -0.5. The
    // corners stay where they are, so winding and bounds do not change.
    if (flipX) uv = {uv.Right(), uv.y, -uv.width, uv.height};
    const auto bytes = ToBytes(color);
    const auto corner = [&](float x, float y, float u, float v) { return Corner{Vec3(world * Vec4(x, y, 0, 1)), {u, v}, bytes}; };
    const auto corners = list.AddQuads(*this, sprite->texture, 1, Vec3(world[3]));
    corners[0] = corner(low.x, low.y, uv.x, uv.y);
    corners[1] = corner(low.x, high.y, uv.x, uv.Top());
    corners[2] = corner(high.x, high.y, uv.Right(), uv.Top());
    corners[3] = corner(high.x, low.y, uv.Right(), uv.y);
}

Box3 SpriteRenderer::WorldBounds() const {
    if (!sprite) return {};
    const Vec2 size = sprite->Size(), low = -sprite->pivot * size;
    return Box3{Vec3(low, 0), Vec3(low + size, 0)}.Moved(Owner().WorldMatrix());
}

void LineRenderer::Describe(Fields<LineRenderer>& f) {
    f.Base<Renderer>();
    f("points", &LineRenderer::points);
    f("inWorldSpace", &LineRenderer::inWorldSpace);
    f("width", &LineRenderer::width);
    f("textureRepeat", &LineRenderer::textureRepeat);
    f("startColor", &LineRenderer::startColor);
    f("endColor", &LineRenderer::endColor);
}

const Material& LineRenderer::StandardMaterial() const {
    static const Material lines("Line");
    return lines;
}

void LineRenderer::Draw(DrawList& list) {
    if (points.size() < 2) return;
    const auto point = [this](std::size_t i) { return inWorldSpace ? points[i] : Owner().ToWorld(points[i]); };
    float whole = 0;
    for (std::size_t i = 1; i < points.size(); ++i) whole += glm::distance(point(i - 1), point(i));
    // All points coincide, and the shares below would divide by zero.
    if (whole == 0) return;

    const Viewpoint& view = list.view;
    const auto across = [&view](Vec3 from, Vec3 to) {
        return Normalized(glm::cross(to - from, view.isOrthographic ? view.forward : from - view.eye));
    };
    // Where the line turns, both pieces end on the same slanted edge.
    const auto edge = [&](std::size_t i) {
        const Vec3 before = i > 0 ? across(point(i - 1), point(i)) : Vec3(0),
                   after = i + 1 < points.size() ? across(point(i), point(i + 1)) : Vec3(0);
        // Half the width is stretched where the line turns: by 1 on a straight line, by 1 / 0.707
        // at a right angle. The 0.5 caps this at twice, so that a sharp turn does not shoot out
        // into a spike.
        const Vec3 middle = Normalized(before + after);
        const float slant = glm::dot(middle, i > 0 && before != Vec3(0) ? before : after);
        return middle * (width / 2 / std::max(slant, 0.5f));
    };

    const auto corners = list.AddQuads(*this, nullptr, points.size() - 1, point(points.size() / 2));
    float length = 0;
    Corner low, high;
    for (std::size_t i = 0; i < points.size(); ++i) {
        const Vec3 at = point(i), half = edge(i);
        if (i > 0) length += glm::distance(point(i - 1), at);
        const auto color = ToBytes(Lerp(startColor, endColor, length / whole));
        const float u = length / (textureRepeat > 0 ? textureRepeat : whole);
        const Corner newLow{at - half, {u, 0}, color}, newHigh{at + half, {u, 1}, color};
        if (i > 0) {
            const auto quad = corners.subspan((i - 1) * 4, 4);
            quad[0] = low, quad[1] = high, quad[2] = newHigh, quad[3] = newLow;
        }
        low = newLow, high = newHigh;
    }
}

Box3 LineRenderer::WorldBounds() const {
    Box3 box = Box3::Around(points);
    if (!inWorldSpace) box = box.Moved(Owner().WorldMatrix());
    // An edge reaches at most one full width from its point, because Draw caps the stretching at
    // turns.
    return {box.low - Vec3(width), box.high + Vec3(width)};
}

}   // namespace engine
