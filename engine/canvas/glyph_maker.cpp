/*
 * Makes distance fields from the outlines of a font file, read with FreeType. An outline is cut
 * into straight edges in pixels, a field is laid around them with a margin, and each pixel gets
 * its distance from the nearest edge and, from the windings, its side. The box takes the same path
 * from edges set by hand. Measures leave here as shares of the font's size, whatever units the
 * file uses. A glyph without an outline, or too large, comes back without distances.
 */
#include "engine/canvas/glyph_maker.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_TRUETYPE_TABLES_H
#include FT_TRUETYPE_TAGS_H

#include "engine/base/maths.h"
#include "engine/canvas/kerning_table.h"

namespace engine {

namespace {

// The direction matters: it decides whether a crossing adds a winding or takes one away.
struct Edge {
    Vec2 from, to;
};

// Takes an outline apart into straight edges, in pixels.
class Pen {
public:
    explicit Pen(float scale) : scale(scale) {}

    void Walk(FT_Outline& outline) {
        // Zeroed so that FreeType neither shifts nor offsets the points. Each step returns 0, as
        // any other value would stop the walk.
        FT_Outline_Funcs steps{};
        steps.move_to = [](const FT_Vector* to, void* pen) { return static_cast<Pen*>(pen)->Move(*to); };
        steps.line_to = [](const FT_Vector* to, void* pen) { return static_cast<Pen*>(pen)->Line(*to); };
        steps.conic_to = [](const FT_Vector* by, const FT_Vector* to, void* pen) { return static_cast<Pen*>(pen)->Conic(*by, *to); };
        steps.cubic_to = [](const FT_Vector* by, const FT_Vector* then, const FT_Vector* to, void* pen) {
            return static_cast<Pen*>(pen)->Cubic(*by, *then, *to);
        };
        FT_Outline_Decompose(&outline, &steps, this);
        // Each Move closes the contour before it; the last contour has none after it.
        Close();
    }
    std::vector<Edge> edges;

private:
    Vec2 Scaled(const FT_Vector& point) const { return Vec2(point.x, point.y) * scale; }
    void Close() { LineTo(start); }
    void LineTo(Vec2 to) {
        // Edges of no length are left out, because the distances divide by the squared length.
        if (to != at) edges.push_back({at, to});
        at = to;
    }
    int Move(const FT_Vector& to) {
        // Before the first contour start and position are equal, so this adds nothing.
        Close();
        start = at = Scaled(to);
        return 0;
    }
    int Line(const FT_Vector& to) { return LineTo(Scaled(to)), 0; }
    int Conic(const FT_Vector& by, const FT_Vector& to) {
        const Vec2 middle = Scaled(by), end = Scaled(to);
        // The same curve written as a cubic, its control points two thirds of the way to the
        // single one: from 0 by 3 to 6 becomes 0, 2, 4, 6.
        return Bend(at + (middle - at) * (2.0f / 3), end + (middle - end) * (2.0f / 3), end);
    }
    int Cubic(const FT_Vector& by, const FT_Vector& then, const FT_Vector& to) { return Bend(Scaled(by), Scaled(then), Scaled(to)); }
    int Bend(Vec2 by, Vec2 then, Vec2 to) {
        const Vec2 from = at;
        const float length = glm::length(by - from) + glm::length(then - by) + glm::length(to - then);
        // About one piece for two pixels of the control path: a path of 20 gives 10 pieces, with
        // at least 2 and at most 32.
        const int pieces = Clamp(static_cast<int>(length / 2), 2, 32);
        for (int i = 1; i <= pieces; ++i) {
            const float t = static_cast<float>(i) / static_cast<float>(pieces), u = 1 - t;
            // The last piece ends exactly on the given point, so rounding leaves no gap before the
            // next edge.
            LineTo(i == pieces ? to : from * (u * u * u) + by * (3 * u * u * t) + then * (3 * u * t * t) + to * (t * t * t));
        }
        return 0;
    }

    float scale;
    Vec2 start{0}, at{0};
};

// The squared distance of each pixel's middle from the nearest edge, as far as the field reaches.
std::vector<float> MeasureDistances(const std::vector<Edge>& edges, const GlyphField& field) {
    constexpr float kReach = GlyphMaker::kReach;
    const Vec2 corner(field.left, field.bottom);
    // Pixels that no edge comes near keep the full reach, which Fill turns into the extreme
    // values.
    std::vector<float> nearest(static_cast<std::size_t>(field.width) * static_cast<std::size_t>(field.height), kReach * kReach);
    for (const Edge& edge : edges) {
        // An edge visits just the pixels within its reach, which spares testing the whole field
        // against it.
        const Vec2 low = glm::min(edge.from, edge.to) - corner - kReach, high = glm::max(edge.from, edge.to) - corner + kReach;
        const int left = std::max(0, static_cast<int>(low.x)), right = std::min(field.width, static_cast<int>(high.x) + 1);
        const Vec2 along = edge.to - edge.from;
        const float share = 1 / glm::dot(along, along);
        for (int y = std::max(0, static_cast<int>(low.y)); y < std::min(field.height, static_cast<int>(high.y) + 1); ++y) {
            float* const row = &nearest[static_cast<std::size_t>(y) * static_cast<std::size_t>(field.width)];
            const float dy = static_cast<float>(y) + 0.5f + corner.y - edge.from.y;
            for (int x = left; x < right; ++x) {
                const float dx = static_cast<float>(x) + 0.5f + corner.x - edge.from.x;
                // The nearest place on the edge, as a share of its length. Clamping makes the end
                // point count for pixels beyond it.
                const float t = std::min(1.0f, std::max(0.0f, (dx * along.x + dy * along.y) * share));
                const float awayX = dx - along.x * t, awayY = dy - along.y * t;
                // Squares are enough for comparing; Fill takes one root for each pixel afterwards.
                row[x] = std::min(row[x], awayX * awayX + awayY * awayY);
            }
        }
    }
    return nearest;
}

// How often the outline winds around a point: 0 is outside.
int CountWindings(const std::vector<Edge>& edges, Vec2 point) {
    int windings = 0;
    for (const Edge& edge : edges) {
        // An end at exactly this height counts as below, so a corner shared by two rising edges is
        // crossed once. Level edges are skipped too, which keeps the division below from being by
        // 0.
        if ((edge.from.y <= point.y) == (edge.to.y <= point.y)) continue;
        const float x = edge.from.x + (point.y - edge.from.y) / (edge.to.y - edge.from.y) * (edge.to.x - edge.from.x);
        // Crossings to the left count, up as 1 and down as -1. In the hole of an O the two
        // contours run opposite ways and cancel to 0.
        if (x <= point.x) windings += edge.to.y > edge.from.y ? 1 : -1;
    }
    return windings;
}

void Fill(GlyphField& field, const std::vector<Edge>& edges) {
    // Needs at least one edge. The contours are closed, so each start is also some edge's end and
    // testing the ends covers every corner.
    Vec2 low = edges.front().from, high = low;
    for (const Edge& edge : edges) low = glm::min(low, edge.to), high = glm::max(high, edge.to);
    field.left = static_cast<int>(std::floor(low.x)) - GlyphMaker::kReach;
    field.bottom = static_cast<int>(std::floor(low.y)) - GlyphMaker::kReach;
    field.width = static_cast<int>(std::ceil(high.x)) + GlyphMaker::kReach - field.left;
    field.height = static_cast<int>(std::ceil(high.y)) + GlyphMaker::kReach - field.bottom;
    // The size is known but no distances follow, which the font treats as a blank.
    if (std::max(field.width, field.height) > GlyphMaker::kLargest) return;

    const auto distances = MeasureDistances(edges, field);
    field.distances.reserve(distances.size());
    // Height counts upwards and the rows are stored from the top, so this runs backwards.
    for (int y = field.height - 1; y >= 0; --y)
        for (int x = 0; x < field.width; ++x) {
            const float distance = std::sqrt(distances[y * field.width + x]) / GlyphMaker::kReach;
            const bool isInside = CountWindings(edges, Vec2(field.left + x, field.bottom + y) + 0.5f) != 0;
            // The edge itself is 128, the full reach is 255 inside and 0 outside, and half the
            // reach outside is 127.5 - 63.75, rounded to 64.
            field.distances.push_back(static_cast<std::uint8_t>(std::lround(127.5f + (isInside ? 127.5f : -127.5f) * distance)));
        }
}

}   // namespace

struct GlyphMaker::Face {
    FT_Face face = nullptr;
    KerningTable kerning;
    ~Face() { FT_Done_Face(face); }

    float Share(long units) const { return static_cast<float>(units) / static_cast<float>(face->units_per_EM); }
};

GlyphMaker::GlyphMaker(std::unique_ptr<Face> face) : face(std::move(face)) {}
GlyphMaker::~GlyphMaker() = default;

static std::vector<std::uint8_t> ReadTable(FT_Face face, FT_ULong name) {
    FT_ULong size = 0;
    // The first call has no buffer and asks for the size. A font without the table gives empty
    // bytes.
    if (FT_Load_Sfnt_Table(face, name, 0, nullptr, &size)) return {};
    std::vector<std::uint8_t> bytes(size);
    return FT_Load_Sfnt_Table(face, name, 0, bytes.data(), &size) ? std::vector<std::uint8_t>() : bytes;
}

std::unique_ptr<GlyphMaker> GlyphMaker::Open(const std::filesystem::path& file) {
    // Lives until the end of the process: fonts may go while all else is being taken down.
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        return FT_Init_FreeType(&made) ? nullptr : made;
    }();
    FT_Face opened = nullptr;
    if (!library || FT_New_Face(library, file.c_str(), 0, &opened)) return nullptr;
    // Owns the opened face from here on, so each return below releases it.
    auto face = std::make_unique<Face>();
    face->face = opened;
    if (!FT_IS_SCALABLE(opened) || opened->units_per_EM == 0) return nullptr;
    face->kerning = KerningTable(ReadTable(opened, TTAG_GPOS));
    return std::unique_ptr<GlyphMaker>(new GlyphMaker(std::move(face)));
}

bool GlyphMaker::Has(char32_t code) const { return FT_Get_Char_Index(face->face, code) != 0; }

GlyphField GlyphMaker::Make(char32_t code) const {
    GlyphField field;
    const FT_Face from = face->face;
    // Unscaled, so metrics and outline come in font units. A character the font lacks has index 0
    // and loads the font's own sign for that.
    if (FT_Load_Glyph(from, FT_Get_Char_Index(from, code), FT_LOAD_NO_SCALE)) return field;
    field.advance = face->Share(from->glyph->metrics.horiAdvance);
    // The number of pixels for one font unit.
    Pen pen(face->Share(kPixels));
    pen.Walk(from->glyph->outline);
    if (!pen.edges.empty()) Fill(field, pen.edges);
    return field;
}

GlyphField GlyphMaker::Box() {
    constexpr float kWidth = 0.5f * kPixels, kHeight = 0.66f * kPixels, kStroke = 0.06f * kPixels;
    std::vector<Edge> edges;
    const auto draw = [&edges](Vec2 from, Vec2 to) {
        const Vec2 corners[] = {from, {from.x, to.y}, to, {to.x, from.y}};
        for (std::size_t i = 0; i < 4; ++i) edges.push_back({corners[i], corners[(i + 1) % 4]});
    };
    draw({kStroke, 0}, {kWidth, kHeight});
    // Left and right are swapped, so this contour runs the other way round and cancels the outer
    // one: what remains is a frame with an empty middle.
    draw({kWidth - kStroke, kStroke}, {kStroke * 2, kHeight - kStroke});
    GlyphField field{.advance = (kWidth + kStroke) / kPixels};
    Fill(field, edges);
    return field;
}

float GlyphMaker::Ascent() const { return face->Share(face->face->ascender); }
// The file counts it downwards as negative; here it is a positive length.
float GlyphMaker::Descent() const { return face->Share(-face->face->descender); }
float GlyphMaker::CapitalHeight() const {
    const auto* table = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(face->face, FT_SFNT_OS2));
    // The table has this field from version 2 on; otherwise the box's height serves as a usual
    // value.
    return table && table->version >= 2 && table->sCapHeight > 0 ? face->Share(table->sCapHeight) : 0.66f;
}

float GlyphMaker::Kerning(char32_t left, char32_t right) const {
    return face->Share(face->kerning.Between(FT_Get_Char_Index(face->face, left), FT_Get_Char_Index(face->face, right)));
}

}   // namespace engine
