#include "engine/canvas/label.h"

#include "engine/render/draw_list.h"
#include "engine/scene/value_types.h"

namespace engine {

static constexpr float kSoftEdge = 1.25f;   // canvas units in which an edge may fade: half a pixel of a small window
static constexpr float kSlant = 0.2f;       // of italics: sideways for each unit up

static const std::shared_ptr<Material>& TextMaterial() {
    static auto* const material = new std::shared_ptr<Material>(std::make_shared<Material>("Text"));
    return *material;
}

void Label::Describe(Fields<Label>& f) {
    f.Base<Graphic>();
    f("text", &Label::text, &Label::MarkText);
    f("style", &Label::style, &Label::MarkText);
    f("font", &Label::font, &Label::MarkText);
    f("size", &Label::size, &Label::MarkText).Range(0, 1000);
    f("fontStyle", &Label::fontStyle, &Label::MarkText);
    f("align", &Label::align, &Label::MarkText);
    f("overflow", &Label::overflow, &Label::MarkText);
    f("cutsBelow", &Label::cutsBelow, &Label::MarkText);
    f("markup", &Label::markup, &Label::MarkText);
    f("fits", &Label::fits, &Label::MarkText);
    f("fitMinimum", &Label::fitMinimum, &Label::MarkText).Range(0, 1000);
    f("tabularDigits", &Label::tabularDigits, &Label::MarkText);
    f("lineSpacing", &Label::lineSpacing, &Label::MarkText).Range(0, 10);
    f("outlineColor", &Label::outlineColor, &Label::MarkText);
    f("outline", &Label::outline, &Label::MarkText).Range(0, 100);
    f("drop", &Label::drop, &Label::MarkText);
}

Label::Label() {
    raycastTarget = false;
    material = TextMaterial();
}

void Label::SetText(std::string value) {
    if (text == value) return;
    text = std::move(value);
    MarkText();
}

void Label::MarkText() { MarkMeshAndLayout(); }

TextSettings Label::Settings() const {
    const TextStyle* look = FindTextStyle(style);
    TextSettings settings;
    settings.font = font ? font : look ? look->font : nullptr;
    if (!settings.font) settings.font = Font::Default();
    if (size > 0 || look) settings.size = size > 0 ? size : look->size;
    settings.style = fontStyle;
    settings.align = align;
    settings.overflow = overflow;
    settings.cutsBelow = cutsBelow;
    settings.lineSpacing = lineSpacing;
    settings.hasMarkup = markup;
    settings.fits = fits;
    settings.fitMinimum = fitMinimum > 0 ? fitMinimum : settings.size * 0.8f;
    settings.tabularDigits = tabularDigits;
    settings.color = GetColor();
    return settings;
}

Label::Ground Label::Now() const { return {Settings(), GetRect().Local(), drop, outlineColor, outline}; }
bool Label::IsLaidOut() const { return !layout.lines.empty() && laidOutText == text && laidOut == Now(); }

const TextLayout& Label::Layout() {
    if (!IsLaidOut()) {
        laidOut = Now();
        laidOutText = text;
        layout = LayOutText(text, laidOut.settings, laidOut.room.Size());
        ++layoutNumber;
    }
    return layout;
}

float Label::PreferredWidth() { return MeasureText(text, Settings()).x; }
float Label::PreferredHeight() { return MeasureText(text, Settings(), overflow == TextOverflow::Overflow ? 1e9f : GetRect().Size().x).y; }

std::shared_ptr<Texture> Label::MainTexture() const {
    const auto& used = laidOut.settings.font;
    return used && used->PageCount() > 0 ? used->Page(0) : nullptr;
}

// What a character shows: its place from the pen, with a margin for the distance field.
struct LetterImage {
    Area quad, uv;
    float reach = 0;   // of the field; none for a picture
    std::shared_ptr<Texture> texture;
};

static Area Inset(const Area& area, Vec2 by) { return {area.x + by.x, area.y + by.y, area.width - 2 * by.x, area.height - 2 * by.y}; }

static LetterImage ImageOf(const TextLayout::Character& character, const TextLayout& layout, Font& font, float outline) {
    if (character.sprite >= 0) {
        const Sprite& sprite = *layout.sprites[character.sprite];
        const float height = character.size * TextLayout::kSpriteHeight;
        return {{0, font.middle * character.size - height / 2, character.width, height}, sprite.Uv(), 0, sprite.texture};
    }
    Font& face = font.Face(character.bold);
    const Glyph& glyph = face.GetGlyph(character.code);
    // Only as much of the field as can be seen: the rest would be drawn for nothing.
    const float reach = face.spread * character.size, idle = std::max(0.0f, reach - outline - kSoftEdge) / character.size;
    const Area quad = Inset(glyph.quad, Vec2(idle));
    return {{quad.x * character.size, quad.y * character.size, quad.width * character.size, quad.height * character.size},
            Inset(glyph.uv, glyph.uv.Size() / glyph.quad.Size() * idle),
            reach,
            face.Page(glyph.page)};
}

std::vector<PaintVertex> Label::LetterCorners() {
    std::vector<PaintVertex> corners;
    const TextLayout& shown = Layout();
    corners.reserve(shown.characters.size() * 4);
    const Vec2 corner{laidOut.room.x, laidOut.room.y};
    for (const auto& character : shown.characters) {
        if (!character.isVisible) continue;
        const LetterImage image = ImageOf(character, shown, *laidOut.settings.font, outline);
        const Vec2 pen = corner + character.pen;
        const Color color = character.sprite < 0 ? character.color : Color().WithAlpha(character.color.a);
        for (const Vec2 side : {Vec2(0, 0), Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)}) {
            const Vec2 offset = Vec2(image.quad.x, image.quad.y) + image.quad.Size() * side;
            corners.push_back({.position = Vec3(pen + offset + Vec2(character.italic ? offset.y * kSlant : 0, 0), 0),
                               .uv = Vec2(image.uv.x, image.uv.y) + image.uv.Size() * side,
                               .color = ToBytes(color),
                               .color2 = ToBytes(outlineColor.WithAlpha(outlineColor.a * color.a)),
                               .extra = {image.reach, Clamp(outline, 0, std::max(0.0f, image.reach - kSoftEdge)), 0, 0}});
        }
    }
    return corners;
}

void Label::AddLetters(GraphicMesh& mesh, std::span<const PaintVertex> corners) {
    struct Group {
        std::shared_ptr<Texture> texture;
        bool isText = true;
        std::vector<std::size_t> firstCorners;
    };
    std::vector<Group> groups;
    std::size_t next = 0;
    for (const auto& character : layout.characters) {
        if (!character.isVisible) continue;
        auto texture = ImageOf(character, layout, *laidOut.settings.font, outline).texture;
        auto group = std::find_if(groups.begin(), groups.end(), [&](const Group& other) { return other.texture == texture; });
        if (group == groups.end()) group = groups.insert(group, {std::move(texture), character.sprite < 0});
        group->firstCorners.push_back(next);
        next += 4;
    }

    auto current = MainTexture();
    const auto add = [&](bool withPictures, const auto& change) {
        for (const Group& group : groups) {
            if (!group.isText && !withPictures) continue;
            if (group.texture != current)
                mesh.parts.push_back({mesh.indices.size(), group.texture, group.isText ? GetMaterial() : nullptr});
            current = group.texture;
            for (const std::size_t first : group.firstCorners) {
                std::array<PaintVertex, 4> quad;
                std::copy_n(corners.begin() + static_cast<std::ptrdiff_t>(first), 4, quad.begin());
                for (PaintVertex& corner : quad) change(corner);
                mesh.AddQuad(quad);
            }
        }
    };
    // All of what lies below comes first, or a letter's outline would cover its neighbour.
    const auto darken = [](PaintVertex& corner) { corner.color = corner.color2; };
    if (drop != Vec2(0)) add(false, [&](PaintVertex& corner) { darken(corner), corner.position += Vec3(drop, 0); });
    if (outline > 0) add(false, darken);
    add(true, [](PaintVertex& corner) { corner.extra.y = 0; });
}

void Label::Build(GraphicMesh& mesh) { AddLetters(mesh, LetterCorners()); }

void MeshText::Describe(Fields<MeshText>& f) { f.Base<Label>(); }

void MeshText::MarkText() {
    changed = true;
    Label::MarkText();
}

void MeshText::Build(GraphicMesh& mesh) {
    Layout();
    if (placedFor != layoutNumber) PlaceLetters();
    AddLetters(mesh, vertices);
}

void MeshText::PlaceLetters() {
    vertices = LetterCorners();
    letters.clear();
    const TextLayout& shown = Layout();
    int next = 0;
    for (const auto& character : shown.characters) {
        const float baseline = GetRect().Local().y + shown.lines[character.line].baseline;
        Letter& letter = letters.emplace_back(Letter{character.unit, character.isVisible, next, baseline});
        if (!letter.isVisible) continue;
        const PaintVertex* corners = &vertices[next];
        const float margin = std::min(corners->extra.x, corners->extra.y + kSoftEdge);
        letter.bottomLeft = Vec2(corners[0].position) + margin;
        letter.topRight = Vec2(corners[2].position) - margin;
        next += 4;
    }
    placedFor = layoutNumber;
    changed = true;
}

void MeshText::ForceBuild() {
    placedFor = 0;
    MarkMesh();
    GetMesh();
    changed = false;
}

void MeshText::Upload() {
    if (placedFor != layoutNumber) return;   // the text has changed meanwhile
    GraphicMesh mesh;
    AddLetters(mesh, vertices);
    SetMesh(std::move(mesh));
}

bool MeshText::HasChanged() const { return changed || placedFor != layoutNumber || !IsLaidOut(); }

Area MeshText::Bounds() const {
    Vec2 low(1e9f), high(-1e9f);
    for (const Letter& letter : letters)
        if (letter.isVisible) low = glm::min(low, letter.bottomLeft), high = glm::max(high, letter.topRight);
    return low.x > high.x ? Area() : Area{low.x, low.y, high.x - low.x, high.y - low.y};
}

}   // namespace engine
