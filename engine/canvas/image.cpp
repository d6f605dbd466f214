#include "engine/canvas/image.h"

#include "engine/base/clock.h"
#include "engine/render/draw_list.h"
#include "engine/scene/value_types.h"

namespace engine {

// Pictures for the world have 100 pixels to the metre; on a canvas such a pixel is one unit.
constexpr float kLeastMiddle = 0.01f;   // of a sliced picture, in canvas units
static float PixelsPerCanvasUnit(const Sprite& sprite) {
    return sprite.pixelsPerUnit >= 100 ? sprite.pixelsPerUnit / 100 : sprite.pixelsPerUnit;
}

void Image::Describe(Fields<Image>& f) {
    f.Base<Graphic>();
    const auto changed = static_cast<void (Image::*)()>(&Graphic::MarkMeshAndLayout);
    f("sprite", &Image::sprite, changed);
    f("mode", &Image::mode, changed);
    f("fill", &Image::fill, changed);
    f("fillAmount", &Image::fillAmount, changed);
    f("fillReversed", &Image::fillReversed, changed);
    f("preserveAspect", &Image::preserveAspect, changed);
}

void Image::SetSprite(std::shared_ptr<Sprite> value) {
    if (sprite == value) return;
    const Vec2 old = Wish();
    sprite = std::move(value);
    MarkMesh();
    if (Wish() != old) MarkMeshAndLayout();
}

void Image::Override(std::shared_ptr<Sprite> otherSprite, std::optional<Color> otherColor) {
    if (overridingSprite == otherSprite && overridingColor == otherColor) return;
    overridingSprite = std::move(otherSprite);
    overridingColor = otherColor;
    MarkMesh();
}

void Image::SetFillAmount(float value) {
    if (fillAmount == value) return;
    fillAmount = value;
    MarkMesh();
}

Vec2 Image::NativeSize() const { return sprite ? sprite->rect.Size() / PixelsPerCanvasUnit(*sprite) : Vec2(0); }

void Image::SetNativeSize() {
    if (!sprite) return;
    GetRect().SetWidth(NativeSize().x);
    GetRect().SetHeight(NativeSize().y);
}

Vec2 Image::Wish() const {
    if (!sprite || mode != Mode::Sliced || sprite->border == Vec4(0)) return NativeSize();
    return Vec2(sprite->border.x + sprite->border.z, sprite->border.y + sprite->border.w) / PixelsPerCanvasUnit(*sprite);
}

void Image::Build(GraphicMesh& mesh) {
    const auto& shown = Shown();
    Area area = GetRect().Local();
    if (preserveAspect && shown && area.width > 0 && area.height > 0) {
        const Vec2 native = NativeSize();
        const float scale = std::min(area.width / native.x, area.height / native.y);
        const Vec2 size = native * scale, middle = area.Center();
        area = {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
    }
    Area uv = shown ? shown->Uv() : Area{0, 0, 1, 1};
    if (mode == Mode::Sliced && shown && shown->border != Vec4(0)) return BuildSliced(mesh, area);
    if (mode == Mode::Filled) {
        const float share = Clamp01(fillAmount);
        if (share == 0) return;
        if (fill == Fill::Radial) return BuildRadial(mesh, area);
        const bool across = fill == Fill::Horizontal;
        for (Area* part : {&area, &uv}) {
            float& from = across ? part->x : part->y;
            float& length = across ? part->width : part->height;
            if (fillReversed) from += length * (1 - share);
            length *= share;
        }
    }
    mesh.AddQuad(area, uv, ShownColor());
}

// One quad: along each axis it carries three straight runs of uv (from the near corner, through the middle, to the far
// corner), and where they cross the shader changes from one to the next. Nine fields would cost nine times the triangles.
void Image::BuildSliced(GraphicMesh& mesh, const Area& area) const {
    const Sprite& shown = *Shown();
    const float pixels = PixelsPerCanvasUnit(shown);
    const Vec4 border = shown.border;
    const Area uv = shown.Uv();
    std::array<Vec2, 2> near, middle, far;   // at the low and at the high edge
    for (int axis = 0; axis < 2; ++axis) {
        const float before = axis == 0 ? border.x : border.y, after = axis == 0 ? border.z : border.w;
        const float size = area.Size()[axis], low = axis == 0 ? uv.x : uv.y, high = low + uv.Size()[axis];
        const float texel = (high - low) / shown.rect.Size()[axis];
        // Corners that find no room share what there is, and a middle is always left, be it unseen.
        const float room = std::max(0.0f, size - kLeastMiddle), wanted = (before + after) / pixels;
        const float shrink = wanted > room ? std::max(room, kLeastMiddle) / wanted : 1, slope = texel * pixels / shrink;
        const float begin = before / pixels * shrink, end = size - after / pixels * shrink;
        const float from = low + before * texel, to = high - after * texel, stretched = (to - from) / std::max(end - begin, kLeastMiddle);
        near[0][axis] = low, near[1][axis] = low + size * slope;
        middle[0][axis] = from - begin * stretched, middle[1][axis] = to + (size - end) * stretched;
        far[0][axis] = high - size * slope, far[1][axis] = high;
    }
    const auto tint = ToBytes(ShownColor());
    std::array<PaintVertex, 4> corners;
    for (std::size_t i = 0; i < 4; ++i) {
        const std::size_t x = i > 1, y = i == 1 || i == 2;
        const Vec2 first{near[x].x, near[y].y};
        corners[i] = {.position = {x ? area.Right() : area.x, y ? area.Top() : area.y, 0},
                      .uv = first,
                      .color = tint,
                      .extra = {Vec2(middle[x].x, middle[y].y) - first, Vec2(far[x].x, far[y].y) - first}};
    }
    mesh.AddQuad(corners);
}

// A fan around the middle, through the rectangle's corners.
void Image::BuildRadial(GraphicMesh& mesh, const Area& area) const {
    const Area uv = Shown() ? Shown()->Uv() : Area{0, 0, 1, 1};
    const auto tint = ToBytes(ShownColor());
    const std::size_t first = mesh.vertices.size();
    const auto add = [&](Vec2 share) {
        if (fillReversed) share.x = 1 - share.x;
        mesh.vertices.push_back({.position = {area.x + share.x * area.width, area.y + share.y * area.height, 0},
                                 .uv = {uv.x + share.x * uv.width, uv.y + share.y * uv.height},
                                 .color = tint});
    };
    const float end = Clamp01(fillAmount) * 360;
    // Where a hand of the clock meets the unit square.
    const auto rim = [](float degrees) {
        const Vec2 hand{std::sin(glm::radians(degrees)), std::cos(glm::radians(degrees))};
        return 0.5f + hand / std::max(std::abs(hand.x), std::abs(hand.y)) / 2.0f;
    };
    add(Vec2(0.5f));
    add(rim(0));
    for (const float corner : {45.0f, 135.0f, 225.0f, 315.0f})
        if (corner < end) add(rim(corner));
    add(rim(end));
    for (std::size_t i = first + 1; i + 1 < mesh.vertices.size(); ++i)
        for (const std::size_t index : {first, i, i + 1}) mesh.indices.push_back(static_cast<std::uint16_t>(index));
}

void RawImage::Describe(Fields<RawImage>& f) {
    f.Base<Graphic>();
    const auto changed = static_cast<void (RawImage::*)()>(&Graphic::MarkMesh);
    f("texture", &RawImage::texture, changed);
    f("uv", &RawImage::uv, changed);
}

void RawImage::SetTexture(std::shared_ptr<Texture> value) { texture = std::move(value); }

void RawImage::Build(GraphicMesh& mesh) { mesh.AddQuad(GetRect().Local(), uv, color); }

void Bands::Describe(Fields<Bands>& f) {
    f.Base<Graphic>();
    const auto changed = static_cast<void (Bands::*)()>(&Graphic::MarkMesh);
    f("second", &Bands::second, changed);
    f("height", &Bands::height, changed).Range(1, 10000);
}

void Bands::Build(GraphicMesh& mesh) {
    const Area all = GetRect().Local();
    bool isSecond = false;
    for (float top = all.Top(); top > all.y; top -= height, isSecond = !isSecond) {
        const float low = std::max(all.y, top - height);
        mesh.AddQuad({all.x, low, all.width, top - low}, {0, 0, 1, 1}, isSecond ? second : color);
    }
}

void Shadow::Describe(Fields<Shadow>& f) {
    const auto changed = static_cast<void (Shadow::*)()>(&MeshEffect::Changed);
    f("offset", &Shadow::offset, changed);
    f("color", &Shadow::color, changed);
}

void Shadow::ChangeMesh(GraphicMesh& mesh) {
    const GraphicMesh original = mesh;
    const auto dark = ToBytes(color);
    for (PaintVertex& vertex : mesh.vertices) {
        vertex.position += Vec3(offset, 0);
        const int alpha = vertex.color[3];
        vertex.color = dark;
        vertex.color[3] = static_cast<std::uint8_t>(dark[3] * alpha / 255);
    }
    const std::size_t firstVertex = mesh.vertices.size(), firstIndex = mesh.indices.size();
    if (!mesh.parts.empty()) {
        const auto* graphic = Owner().Get<Graphic>();
        mesh.parts.push_back({firstIndex, graphic->MainTexture(), graphic->GetMaterial()});
    }
    for (const auto& part : original.parts) mesh.parts.push_back({firstIndex + part.firstIndex, part.texture, part.material});
    mesh.vertices.insert(mesh.vertices.end(), original.vertices.begin(), original.vertices.end());
    for (const std::uint16_t index : original.indices) mesh.indices.push_back(static_cast<std::uint16_t>(firstVertex + index));
}

void Flipbook::Describe(Fields<Flipbook>& f) {
    f("sprites", &Flipbook::sprites);
    f("secondsEach", &Flipbook::secondsEach).Range(0.001, 100);
}

void Flipbook::OnFrame() {
    auto* image = Owner().Get<Image>();
    if (sprites.empty() || !image) return;
    const float all = secondsEach * static_cast<float>(sprites.size());
    clock = Repeat(clock + Clock::UnscaledDelta(), all);
    image->SetSprite(sprites[std::min(static_cast<std::size_t>(clock / secondsEach), sprites.size() - 1)]);
}

}   // namespace engine
