#include "engine/render/draw_list.h"

#include "engine/base/clock.h"
#include "engine/render/gl/device.h"
#include "engine/render/shaded_parts.h"

namespace engine {

namespace {

// Where quads are sent, with indices for as many as were ever needed.
struct QuadStream {
    gl::VertexArrayName vertexArray;
    gl::BufferName corners, indices;
    std::size_t quads = 0;
};

QuadStream& Stream() {
    static auto* const stream = new QuadStream;   // outlives all that is taken down at the end of the process
    return *stream;
}

// Counts drawings, so that each program gets what is the same for all items once for each.
unsigned long long drawing = 0;

bool IsMirrored(const Mat4& place) { return glm::determinant(glm::mat3(place)) < 0; }

}   // namespace

std::array<std::uint8_t, 4> ToBytes(const Color& color) {
    const auto byte = [](float share) { return static_cast<std::uint8_t>(Clamp01(share) * 255 + 0.5f); };
    return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

void DrawList::Clear() {
    items.clear();
    corners.clear();
    casters.clear();
    needsSunlight = false;
}

void DrawList::AddMesh(const Renderer& by, Mesh& mesh, const Mat4& place, std::span<const Mat4> pose) {
    const Material& material = by.ShownMaterial();
    Texture* texture = material.texture ? material.texture.get() : mesh.texture.get();
    const Shader shader = FindShader(material.shader);
    const bool isSolid = IsSolid(shader) || shader == Shader::Greyscale;
    const bool isSkinned = !pose.empty() && !mesh.skin.empty();
    needsSunlight |= isSolid && shader != Shader::Unlit;
    items.push_back({.by = &by,
                     .material = &material,
                     .texture = texture,
                     .mesh = &mesh,
                     .place = &place,
                     .pose = isSkinned ? pose.first(std::min<std::size_t>(pose.size(), Mesh::kMostBones)) : std::span<const Mat4>(),
                     .make = {shader, isSolid, isSkinned, texture != nullptr},
                     .blends = !isSolid || material.color.a < 1,
                     .sortingOrder = by.sortingOrder,
                     .id = by.Owner().Id(),
                     .distance = view.DistanceTo(Vec3(place[3]))});
}

std::span<Corner> DrawList::AddQuads(const Renderer& by, const std::shared_ptr<Texture>& texture, std::size_t quads, Vec3 center) {
    const Material& material = by.ShownMaterial();
    Texture* shown = texture ? texture.get() : material.texture.get();
    const std::size_t first = corners.size();
    corners.resize(first + quads * 4);
    items.push_back({.by = &by,
                     .material = &material,
                     .texture = shown,
                     .firstCorner = first,
                     .corners = quads * 4,
                     .make = {FindShader(material.shader), false, false, shown != nullptr},
                     .blends = true,
                     .sortingOrder = by.sortingOrder,
                     .id = by.Owner().Id(),
                     .distance = view.DistanceTo(center)});
    return std::span(corners).subspan(first);
}

gl::Program& DrawList::Prepare(const Item& item, const Light& light, ShadowQuality shadows) {
    ShaderMake make = item.make;
    if (make.isSolid) make.shadows = shadows;
    gl::Program& program = ProgramFor(make);
    program.Use();
    if (program.preparedFor != drawing) {
        program.preparedFor = drawing;
        program.Set(gl::Value::viewProjection, view.viewProjection);
        // Begins anew where every wave does, or it would lose its small steps in a long match.
        program.Set(gl::Value::time, static_cast<float>(std::fmod(Clock::Now(), 2 * kPi)));
        program.Set(gl::Value::joy, GetShaderValue("CrowdJoy").x);
        program.Set(gl::Value::eye, view.isOrthographic ? Vec4(-view.forward, 0) : Vec4(view.eye, 1));
        program.Set(gl::Value::sun, Vec4(light.toSun, light.offset));
        program.Set(gl::Value::light, light.light);
        program.Set(gl::Value::shade, light.shade);
        program.Set(gl::Value::rim, light.rim);
        program.Set(gl::Value::shadowPlace, light.shadowPlace);
        if (make.shader == Shader::Shine) program.Set(gl::Value::shine, ShineBand());
    }
    const Material& material = *item.material;
    program.Set(gl::Value::tint, Vec4(material.color.r, material.color.g, material.color.b, material.color.a));
    program.Set(gl::Value::uvPlace, Vec4(material.textureOffset, material.textureScale));
    if (make.shader == Shader::Greyscale) program.Set(gl::Value::amount, Clamp01(material.GetNumber("_EffectAmount")));
    if (item.texture) gl::BindTexture(0, item.texture->Handle(make.isSolid ? Texture::Use::Solid : Texture::Use::Blended));
    return program;
}

void DrawList::DrawMesh(const Item& item, gl::Program& program, bool isSimple) {
    program.Set(gl::Value::place, *item.place);
    if (!item.pose.empty()) {
        rows.clear();
        for (const Mat4& bone : item.pose)
            for (int row = 0; row < 3; ++row) rows.emplace_back(bone[0][row], bone[1][row], bone[2][row], bone[3][row]);
        program.Set(gl::Value::pose, rows);
    }
    Mesh& mesh = *item.mesh;
    gl::DrawTriangles(mesh.Handle(), isSimple ? mesh.IndexCount() : 0, isSimple ? mesh.ShadowIndexCount() : mesh.IndexCount(),
                      mesh.HasWideIndices());
}

void DrawList::DrawSolid(const Light& light) {
    ++drawing;
    gl::BindTexture(1, light.shadowMap);
    sorted.clear();
    for (Item& item : items)
        if (!item.blends && item.mesh->Handle()) sorted.push_back(&item);
    const auto state = [](const Item& item) { return std::tuple(item.make.Key(), item.texture, item.material, item.mesh); };
    std::sort(sorted.begin(), sorted.end(), [&state](const Item* a, const Item* b) { return state(*a) < state(*b); });
    for (const Item* item : sorted) {
        gl::SetState({.isMirrored = IsMirrored(*item->place)});
        if (item->make.shader != Shader::Grass || light.shadows == ShadowQuality::Off) {
            // Whoever throws a shadow stands in it with one of his sides.
            const bool isShaded = item->by->castsShadow || IsShaded(item->by->WorldBounds(), light);
            DrawMesh(*item, Prepare(*item, light, isShaded ? light.shadows : ShadowQuality::Off));
            continue;
        }
        // Most of the ground lies in the sun, where nothing has to be looked up.
        DrawMesh(*item, Prepare(*item, light, ShadowQuality::Off));
        const auto parts = ShadedParts(view.viewProjection, light, item->mesh->bounds.Moved(*item->place));
        for (const gl::Pixels& part : parts) {
            gl::SetClip(&part);
            DrawMesh(*item, Prepare(*item, light, light.shadows));
        }
        gl::SetClip(nullptr);
    }
}

void DrawList::SendQuads() {
    sortedCorners.clear();
    for (Item* item : sorted) {
        if (item->mesh) continue;
        const auto from = corners.begin() + static_cast<std::ptrdiff_t>(item->firstCorner);
        item->firstCorner = sortedCorners.size();
        sortedCorners.insert(sortedCorners.end(), from, from + static_cast<std::ptrdiff_t>(item->corners));
    }
    if (sortedCorners.empty()) return;
    corners.swap(sortedCorners);

    QuadStream& stream = Stream();
    if (!stream.vertexArray.Get()) {
        using enum gl::Number;
        static constexpr gl::Attribute kCorner[] = {{gl::Input::Position, 3, Float, offsetof(Corner, position)},
                                                    {gl::Input::Uv, 2, Float, offsetof(Corner, uv)},
                                                    {gl::Input::Color, 4, ByteShare, offsetof(Corner, color)}};
        gl::AddAttributes(stream.vertexArray.Make(), stream.corners.Make(), sizeof(Corner), kCorner);
        gl::SetIndices(stream.vertexArray.Get(), stream.indices.Make());
        stream.quads = 0;
    }
    gl::FillBuffer(stream.corners.Get(), std::span<const Corner>(corners), true);
    if (corners.size() / 4 <= stream.quads) return;
    stream.quads = std::max<std::size_t>(1024, corners.size() / 2);
    std::vector<std::uint32_t> indices;
    for (std::uint32_t corner = 0; corner < stream.quads * 4; corner += 4)
        for (const std::uint32_t one : {0u, 1u, 2u, 0u, 2u, 3u}) indices.push_back(corner + one);
    gl::FillBuffer(stream.indices.Get(), std::span<const std::uint32_t>(indices), false);
}

void DrawList::DrawBlended(const Light& light) {
    ++drawing;
    sorted.clear();
    for (Item& item : items)
        if (item.blends && (!item.mesh || item.mesh->Handle())) sorted.push_back(&item);
    if (sorted.empty()) return;
    std::sort(sorted.begin(), sorted.end(), [](const Item* a, const Item* b) {
        return std::tuple(a->sortingOrder, b->distance, a->id) < std::tuple(b->sortingOrder, a->distance, b->id);
    });
    SendQuads();

    static const Mat4 kWorld{1};
    for (std::size_t i = 0; i < sorted.size(); ++i) {
        const Item& item = *sorted[i];
        gl::Program& program = Prepare(item, light, light.shadows);
        if (item.mesh) {
            const bool mirrored = IsMirrored(*item.place);
            if (item.make.isSolid) {
                // First its depth alone, so that a fading body does not show its own far side.
                gl::SetState({.writesColor = false, .isMirrored = mirrored});
                DrawMesh(item, program);
            }
            gl::SetState({.blends = true, .writesDepth = false, .showsBacks = !item.make.isSolid, .isMirrored = mirrored});
            DrawMesh(item, program);
            continue;
        }
        std::size_t count = item.corners;
        while (i + 1 < sorted.size() && !sorted[i + 1]->mesh && sorted[i + 1]->material == item.material &&
               sorted[i + 1]->texture == item.texture)
            count += sorted[++i]->corners;
        gl::SetState({.blends = true, .writesDepth = false, .showsBacks = true});
        program.Set(gl::Value::place, kWorld);
        gl::DrawTriangles(Stream().vertexArray.Get(), item.firstCorner / 4 * 6, count / 4 * 6, true);
    }
}

void DrawList::DrawCasters(bool isSimple) {
    ++drawing;
    gl::SetState({.writesColor = false, .showsBacks = true});
    for (const Item& item : items) {
        if (!item.mesh || !item.make.isSolid || item.material->color.a < 0.5f || !item.mesh->Handle()) continue;
        gl::Program& program = ProgramFor({.shader = Shader::ShadowCaster, .isSkinned = item.make.isSkinned});
        program.Use();
        if (program.preparedFor != drawing) program.Set(gl::Value::viewProjection, view.viewProjection);
        program.preparedFor = drawing;
        DrawMesh(item, program, isSimple && item.mesh->ShadowIndexCount() > 0);
        if (!item.pose.empty()) casters.push_back(item.by->WorldBounds());
        else
            for (const Box3& piece : item.mesh->Pieces()) casters.push_back(piece.Moved(*item.place));
    }
}

}   // namespace engine
