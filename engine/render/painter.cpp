/*
 * Gathers flat triangles into batches that share a look and draws them in as few calls as the
 * painting order allows. Triangles moves each shape to its place on the target and files it in a
 * batch; Flush uploads and draws what has gathered. The mask calls flush first, because the
 * stencil level and mode apply to a whole flush. One painter serves the overlays, the screen
 * overlay and PaintWhole, so each user starts with Begin, which drops leftovers, and finishes with
 * End, which draws the rest and lets the textures go.
 */
#include "engine/render/painter.h"

#include "engine/render/draw_list.h"
#include "engine/render/gl/device.h"
#include "engine/render/overlays.h"
#include "engine/scene/world.h"

namespace engine {

namespace {

// A corner as the graphics library gets it: already placed, so that whatever looks alike shares a call.
struct PlacedVertex {
    Vec4 position;
    Vec2 uv;
    std::array<std::uint8_t, 4> color, color2;
    Vec4 extra;   // lengths of text in pixels
};

// Answers what both rectangles share. If they lie apart, the size becomes 0 instead of negative: 0
// to 10 against 20 to 30 gives x = 20 and width max(0, 10 - 20) = 0.
gl::Pixels Cut(const gl::Pixels& a, const gl::Pixels& b) {
    const int x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::max(0, std::min(a.x + a.width, b.x + b.width) - x), std::max(0, std::min(a.y + a.height, b.y + b.height) - y)};
}

class BatchingPainter final : public Painter {
public:
    void Begin(const Mat4& matrix) override {
        viewProjection = matrix;
        // The viewport lies at the bottom of the stack, so clips.back() is valid before anything
        // is pushed. Each PopClip needs its PushClip, or this entry goes too.
        clips.assign(1, gl::Viewport());
        // Whoever painted last may have failed in the middle.
        vertices.clear();
        masks.clear();
        held.clear();
        // The batches themselves stay, with the memory of their lists; FindBatch empties each one
        // when it takes it up again.
        used = 0;
        level = 0;
        drawsMask = false;
    }
    void Triangles(std::span<const PaintVertex> newVertices, std::span<const std::uint16_t> indices, const Mat4& place,
                   const std::shared_ptr<Texture>& texture, const Material* material) override;
    void PushClip(const Area& pixels) override {
        // The edges are rounded, not the size, so areas that share an edge meet on the same pixel:
        // 0.4 to 10.6 becomes 0 to 11, and a neighbour from 10.6 starts at 11. Cutting with the
        // clip before means that a nested one can only narrow.
        const int x = RoundToInt(pixels.x), y = RoundToInt(pixels.y);
        clips.push_back(Cut(clips.back(), {x, y, RoundToInt(pixels.Right()) - x, RoundToInt(pixels.Top()) - y}));
    }
    void PopClip() override { clips.pop_back(); }
    void BeginMask() override {
        // Flush reads drawsMask and level for everything that waits, so what was painted earlier
        // must go out before they change.
        Flush();
        drawsMask = true;
        ++level;
        // A width of 0 says that nothing has been drawn into this mask yet; Triangles and PopMask
        // both look for it.
        masks.push_back({});
    }
    void EndMask() override {
        Flush();
        drawsMask = false;
    }
    void PopMask() override;
    void End() override {
        Flush();
        held.clear();
        gl::SetClip(nullptr);
    }

private:
    struct Look {
        ShaderMake make;
        unsigned texture = 0;
        float amount = 0;
        gl::Pixels clip;
        bool operator==(const Look& other) const {
            return make.Key() == other.make.Key() && texture == other.texture && amount == other.amount && clip == other.clip;
        }
    };
    // Things that look alike and lie on nothing that was painted between them.
    struct Batch {
        Look look;
        Area whole;
        std::vector<Area> parts;
        std::vector<std::uint16_t> indices;

        bool Lies(const Area& area) const {
            // The box around everything is the quick test; the parts decide. Two parts at opposite
            // ends of the screen have a box that also takes in the empty middle, which must not
            // count as covered.
            return whole.Overlaps(area) &&
                   std::any_of(parts.begin(), parts.end(), [&area](const Area& part) { return part.Overlaps(area); });
        }
    };
    Area Place(std::span<const PaintVertex> from, const Mat4& place, const Material* material, bool isText);
    bool IsSmall(const Texture& texture, std::size_t first, std::span<const std::uint16_t> triangles) const;
    Batch& FindBatch(const Look& look, const Area& area);
    void Flush();
    void Send();

    Mat4 viewProjection{1};
    std::vector<gl::Pixels> clips;
    std::vector<Area> masks;   // what each covers
    int level = 0;
    bool drawsMask = false;

    std::vector<PlacedVertex> vertices;
    std::vector<Batch> batches;   // the first `used`; the others keep their memory
    std::size_t used = 0;
    std::vector<std::uint16_t> indices;
    std::vector<std::shared_ptr<Texture>> held;   // until they are drawn
    gl::VertexArrayName vertexArray;
    gl::BufferName vertexBuffer, indexBuffer;
};

Area Join(const Area& a, const Area& b) {
    const float x = std::min(a.x, b.x), y = std::min(a.y, b.y);
    return {x, y, std::max(a.Right(), b.Right()) - x, std::max(a.Top(), b.Top()) - y};
}

// Appends the vertices as they lie on the target, and answers the pixels they cover.
Area BatchingPainter::Place(std::span<const PaintVertex> from, const Mat4& place, const Material* material, bool isText) {
    const Mat4 matrix = viewProjection * place;
    const gl::Pixels& view = gl::Viewport();
    const Vec2 half{static_cast<float>(view.width) / 2, static_cast<float>(view.height) / 2}, corner{view.x, view.y};
    // The geometric mean of how many pixels one unit covers along x and along y, before the
    // division by w. On 800 by 600 with scales 2/800 and 2/600 both lengths are 1, so unit is 1.
    const float unit =
        isText ? std::sqrt(glm::length(Vec2(matrix[0]) * half) * glm::length(Vec2(matrix[1]) * half)) : 0;   // in pixels, at distance 1
    Vec2 low(1e9f), high(-1e9f);
    for (const PaintVertex& vertex : from) {
        PlacedVertex& placed = vertices.emplace_back();
        placed.position = matrix * Vec4(vertex.position, 1);
        placed.uv = vertex.uv;
        placed.color = vertex.color;
        placed.color2 = vertex.color2;
        placed.extra = vertex.extra;
        if (material) {
            const auto tint = ToBytes(material->color);
            // Adding 127 before the division rounds to the nearest: 200 × 200 gives 40127 / 255 =
            // 157, where cutting off would give 156.
            for (std::size_t i = 0; i < 4; ++i) placed.color[i] = static_cast<std::uint8_t>((placed.color[i] * tint[i] + 127) / 255);
            // The outline takes only the opacity of the material, so it fades with the letter but
            // keeps its own colour.
            placed.color2[3] = static_cast<std::uint8_t>((placed.color2[3] * tint[3] + 127) / 255);
            placed.uv = placed.uv * material->textureScale + material->textureOffset;
            // Here `extra` holds distances between uv places, so it follows the scale but not the
            // offset. For text it holds lengths, which the material leaves alone.
            if (!isText) placed.extra *= Vec4(material->textureScale, material->textureScale);
        }
        if (placed.position.w <= 0) {   // behind the camera: it may cover anything
            // Later vertices can only widen these bounds, so the area stays boundless whatever
            // follows. The `continue` also keeps such a vertex from the divisions by w below.
            low = Vec2(-1e9f), high = Vec2(1e9f);
            continue;
        }
        if (isText) placed.extra *= unit / placed.position.w;
        // From -1 to 1 into pixels: on a viewport 800 wide that starts at 0, x = 0.5 becomes (0.5
        // + 1) × 400 = 600.
        const Vec2 pixel = corner + (Vec2(placed.position) / placed.position.w + 1.0f) * half;
        low = glm::min(low, pixel), high = glm::max(high, pixel);
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// Whether each pixel of the target takes its colour from two by two of the texture or more.
bool BatchingPainter::IsSmall(const Texture& texture, std::size_t first, std::span<const std::uint16_t> triangles) const {
    // Twice the area of a triangle, whichever way round it runs. Both sides of the comparison are
    // doubled alike, so the factor does not matter.
    const auto area = [](Vec2 a, Vec2 b, Vec2 c) { return std::abs((b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y)); };
    const Vec2 size{texture.Width(), texture.Height()};
    const Vec2 half{static_cast<float>(gl::Viewport().width) / 2, static_cast<float>(gl::Viewport().height) / 2};
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
        const auto corner = [&](std::size_t k) -> const PlacedVertex& { return vertices[first + triangles[i + k]]; };
        // The corner of the viewport is left out, because moving all three points does not change
        // the area.
        const auto pixel = [&](std::size_t k) { return Vec2(corner(k).position) / corner(k).position.w * half; };
        if (area(corner(0).uv * size, corner(1).uv * size, corner(2).uv * size) < 2 * area(pixel(0), pixel(1), pixel(2))) return false;
    }
    return true;
}

// Looks backwards for a batch with the same look. Joining an older batch paints the shape before
// all later ones, so the search may only pass a batch whose parts the shape does not touch;
// otherwise a fresh batch keeps the order. The look is compared before the overlap, since within
// one batch the indices keep their order anyway. The reference holds only until the next call,
// which may move the batches.
BatchingPainter::Batch& BatchingPainter::FindBatch(const Look& look, const Area& area) {
    constexpr std::size_t kSearched = 16;
    // At most the last 16 batches are looked at, which bounds the cost for each shape: with 40 in
    // use, those are numbers 39 down to 24.
    for (std::size_t i = used; i > 0 && i + kSearched > used; --i) {
        if (batches[i - 1].look == look) return batches[i - 1];
        if (batches[i - 1].Lies(area)) break;
    }
    if (used == batches.size()) batches.emplace_back();
    Batch& fresh = batches[used++];
    fresh.look = look;
    fresh.whole = area;
    fresh.parts.clear();
    fresh.indices.clear();
    return fresh;
}

void BatchingPainter::Triangles(std::span<const PaintVertex> newVertices, std::span<const std::uint16_t> newIndices, const Mat4& place,
                                const std::shared_ptr<Texture>& texture, const Material* material) {
    // Sixteen-bit indices reach 65536 vertices, so a larger shape is left out whole. One that
    // merely does not fit behind those waiting, such as 1000 after 65000, makes them go out first.
    if (newVertices.empty() || newIndices.empty() || newVertices.size() > 0x10000) return;
    if (vertices.size() + newVertices.size() > 0x10000) Flush();

    // The texture handed in wins; the material's own is used only when there is none.
    const auto& shown = texture || !material ? texture : material->texture;
    Look look;
    look.make.shader = material ? FindShader(material->shader) : Shader::UI;
    look.make.isTextured = shown != nullptr;
    look.make.cutsOut = drawsMask;
    if (look.make.shader == Shader::Greyscale) look.amount = Clamp01(material->GetNumber("_EffectAmount"));
    // The clip is part of the look, so shapes under different clips never share a call.
    look.clip = clips.back();

    const std::size_t first = vertices.size();
    const bool isText = look.make.shader == Shader::Text;
    const Area area = Place(newVertices, place, material, isText);
    // This must come after Place, because IsSmall measures the vertices that Place has just
    // appended.
    if (shown) look.texture = shown->Handle(!isText && IsSmall(*shown, first, newIndices) ? Texture::Use::Small : Texture::Use::Blended);
    const gl::Pixels& clip = look.clip;
    if (!area.Overlaps(
            {static_cast<float>(clip.x), static_cast<float>(clip.y), static_cast<float>(clip.width), static_cast<float>(clip.height)})) {
        // A shape wholly outside the clip takes its vertices back. Nothing else has been changed
        // by then, so it leaves no trace in masks, held or batches.
        vertices.resize(first);
        return;
    }
    // The first shape replaces the empty area; joining with it would stretch the box to its
    // corner.
    if (drawsMask) masks.back() = masks.back().width > 0 ? Join(masks.back(), area) : area;
    // A batch knows the texture only by its number, so this share keeps it alive until End. Only
    // the last entry is compared, so a texture may be held twice, which does no harm.
    if (shown && (held.empty() || held.back() != shown)) held.push_back(shown);

    Batch& batch = FindBatch(look, area);
    batch.whole = Join(batch.whole, area);
    batch.parts.push_back(area);
    // Indices count from the shape's own first vertex and are moved to where it lies among all.
    // One past the end is drawn as the last vertex: with first = 100 and 4 vertices, 9 becomes
    // 103.
    for (const std::uint16_t index : newIndices)
        batch.indices.push_back(static_cast<std::uint16_t>(first + std::min<std::size_t>(index, newVertices.size() - 1)));
}

void BatchingPainter::PopMask() {
    // What was painted inside the mask still needs its level, so it is drawn before the level
    // drops.
    Flush();
    --level;
    const Area area = masks.back();
    masks.pop_back();
    if (area.width <= 0) return;
    // Whatever the mask has raised goes back to the level around it.
    const gl::Pixels view = gl::Viewport();
    const auto corner = [&](float x, float y) {
        return PlacedVertex{{(x - static_cast<float>(view.x)) / static_cast<float>(view.width) * 2 - 1,
                             (y - static_cast<float>(view.y)) / static_cast<float>(view.height) * 2 - 1, 0, 1},
                            {},
                            {},
                            {},
                            {}};
    };
    // One pixel more on each side, so that rounding at the edges leaves no raised pixel behind.
    // Flush has emptied the list, so it can be borrowed here.
    vertices = {corner(area.x - 1, area.y - 1), corner(area.x - 1, area.Top() + 1), corner(area.Right() + 1, area.Top() + 1),
                corner(area.Right() + 1, area.y - 1)};
    indices = {0, 1, 2, 0, 2, 3};
    Send();
    ProgramFor({.shader = Shader::UI}).Use();
    // The shapes of the mask may have been drawn under various clips, so the rectangle that undoes
    // them goes without one.
    gl::SetClip(nullptr);
    gl::SetState({.testsDepth = false,
                  .writesDepth = false,
                  .writesColor = false,
                  .showsBacks = true,
                  .stencil = gl::Stencil::Leave,
                  .stencilLevel = level});
    gl::DrawTriangles(vertexArray.Get(), 0, indices.size(), false);
    vertices.clear();
}

void BatchingPainter::Send() {
    if (!vertexArray.Get()) {
        using enum gl::Number;
        // This table must follow PlacedVertex: a field that is changed or added there needs its
        // line here. It is set up at the first sending; later ones only refill the buffers.
        static constexpr gl::Attribute kPlaced[] = {{gl::Input::Position, 4, Float, offsetof(PlacedVertex, position)},
                                                    {gl::Input::Uv, 2, Float, offsetof(PlacedVertex, uv)},
                                                    {gl::Input::Color, 4, ByteShare, offsetof(PlacedVertex, color)},
                                                    {gl::Input::Color2, 4, ByteShare, offsetof(PlacedVertex, color2)},
                                                    {gl::Input::Extra, 4, Float, offsetof(PlacedVertex, extra)}};
        gl::AddAttributes(vertexArray.Make(), vertexBuffer.Make(), sizeof(PlacedVertex), kPlaced);
        gl::SetIndices(vertexArray.Get(), indexBuffer.Make());
    }
    gl::FillBuffer(vertexBuffer.Get(), std::span<const PlacedVertex>(vertices), true);
    gl::FillBuffer(indexBuffer.Get(), std::span<const std::uint16_t>(indices), true);
}

void BatchingPainter::Flush() {
    if (used == 0) return;
    indices.clear();
    // One index list in the order of the batches, so each draws an unbroken stretch: batches of 6
    // and 12 indices start at 0 and 6.
    for (std::size_t i = 0; i < used; ++i) indices.insert(indices.end(), batches[i].indices.begin(), batches[i].indices.end());
    Send();

    gl::State state{.blends = true, .testsDepth = false, .writesDepth = false, .showsBacks = true};
    // While a mask is drawn its shapes enter the stencil; afterwards, what is painted is only
    // tested against it. Outside all masks the default of gl::State stays.
    if (level > 0) state.stencil = drawsMask ? gl::Stencil::Enter : gl::Stencil::Inside;
    state.stencilLevel = level;
    state.writesColor = !drawsMask;
    gl::SetState(state);
    std::size_t first = 0;
    for (std::size_t i = 0; i < used; ++i) {
        const Look& look = batches[i].look;
        gl::Program& program = ProgramFor(look.make);
        program.Use();
        // Place has already applied the matrices, the tint and the texture's scale and offset, so
        // the program gets values that change nothing.
        program.Set(gl::Value::viewProjection, Mat4(1));
        program.Set(gl::Value::place, Mat4(1));
        program.Set(gl::Value::tint, Vec4(1));
        program.Set(gl::Value::uvPlace, Vec4(0, 0, 1, 1));
        program.Set(gl::Value::amount, look.amount);
        if (look.make.shader == Shader::Shine) program.Set(gl::Value::shine, ShineBand());
        program.preparedFor = 0;
        if (look.texture) gl::BindTexture(0, look.texture);
        gl::SetClip(&look.clip);
        gl::DrawTriangles(vertexArray.Get(), first, batches[i].indices.size(), false);
        first += batches[i].indices.size();
    }
    used = 0;
    vertices.clear();
}

BatchingPainter& ThePainter() {
    // Never deleted, so no destructor runs for it when the program ends.
    static auto* const painter = new BatchingPainter;
    return *painter;
}

std::vector<Overlay*>& Overlays() {
    static std::vector<Overlay*> overlays;
    return overlays;
}

}   // namespace

static void (*screenOverlay)(Painter&) = nullptr;
void SetScreenOverlay(void (*paint)(Painter&)) { screenOverlay = paint; }
void PaintScreenOverlay() {
    if (screenOverlay) screenOverlay(ThePainter());
}

// Nothing looks for duplicates: an overlay added twice is painted twice, and a single
// RemoveOverlay takes out both.
void AddOverlay(Overlay& overlay) { Overlays().push_back(&overlay); }
void RemoveOverlay(Overlay& overlay) { std::erase(Overlays(), &overlay); }

void PaintOverlays(const Camera& camera) {
    auto& overlays = Overlays();
    // An insertion sort on the list itself. It stays sorted from camera to camera, so usually
    // little moves, and a changed PaintOrder is still noticed. The strict comparison keeps equals
    // from passing each other.
    for (std::size_t i = 1; i < overlays.size(); ++i)
        for (std::size_t k = i; k > 0 && overlays[k]->PaintOrder() < overlays[k - 1]->PaintOrder(); --k)
            std::swap(overlays[k], overlays[k - 1]);
    // The loop walks the shared list, so Paint must not add or remove overlays.
    for (Overlay* overlay : overlays)
        World::Guard(camera, "painting over it", [&] {
            if (overlay->IsFor(camera)) overlay->Paint(camera, ThePainter());
        });
}

// Stretches the texture over the current viewport: the corners run from -1 to 1 and the matrices
// leave them there. It must not be called while somebody else is painting, because Begin drops
// what has gathered.
void PaintWhole(RenderTexture& texture) {
    static constexpr std::array<std::uint16_t, 6> kIndices{0, 1, 2, 0, 2, 3};
    static const std::array<PaintVertex, 4> corners{{{.position = {-1, -1, 0}, .uv = {0, 0}},
                                                     {.position = {-1, 1, 0}, .uv = {0, 1}},
                                                     {.position = {1, 1, 0}, .uv = {1, 1}},
                                                     {.position = {1, -1, 0}, .uv = {1, 0}}}};
    // Not ours to free: only held meanwhile.
    const std::shared_ptr<Texture> shown(std::shared_ptr<void>(), &texture);
    ThePainter().Begin(Mat4(1));
    ThePainter().Triangles(corners, kIndices, Mat4(1), shown, nullptr);
    ThePainter().End();
}

}   // namespace engine
