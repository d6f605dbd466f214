/*
 * Finds a glyph for every character asked for and keeps the pictures of them in atlas pages. Baked
 * glyphs are read from the font's description; others are made on first request by the font file,
 * then by the file of others, and are packed into the last page and remembered. What neither file
 * has falls back on a similar character and in the end on a box. The text styles of the look are
 * read here too, and the default font comes from one of them.
 */
#include "engine/canvas/font.h"

#include <set>

#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/xml.h"
#include "engine/canvas/glyph_maker.h"
#include "engine/scene/value_types.h"

namespace engine {

Font::Font() = default;
Font::~Font() = default;

// Turns pixels of a glyph's picture into shares of the font's size.
static constexpr float kShare = 1.0f / GlyphMaker::kPixels;

// A place in a page's picture, counted from the top left, as its texture counts.
static Area InPage(const Area& place, const Texture& page) {
    // The area's y is its distance from the top, and the result's y the lower edge counted from
    // below: y 0 and height 64 in a page of 512 give 1 - 64 / 512 = 0.875.
    const auto width = static_cast<float>(page.Width()), height = static_cast<float>(page.Height());
    return {place.x / width, 1 - place.Top() / height, place.width / width, place.height / height};
}

static Area InSizes(const Area& pixels) { return {pixels.x * kShare, pixels.y * kShare, pixels.width * kShare, pixels.height * kShare}; }

// Reads font files and what was baked from them.
class FontLoader {
public:
    // Without a maker the font still works: it keeps the default measures and draws boxes. Loading
    // falls back on this, so a broken file yields a font and not null.
    static std::shared_ptr<Font> Make(std::unique_ptr<GlyphMaker> maker) {
        auto font = std::make_shared<Font>();
        font->spread = GlyphMaker::kReach * kShare;
        if (maker) {
            font->ascent = maker->Ascent();
            font->descent = maker->Descent();
            font->middle = maker->CapitalHeight() / 2;
        }
        font->maker = std::move(maker);
        return font;
    }

    static std::shared_ptr<Font> Read(const ResourceFile& resource) {
        if (resource.extension == ".font.xml") return ReadBaked(resource);
        auto font = Font::Open(resource.file);
        if (font) return font;
        ReportContent(resource.Name(), 0, "this is no font, or a damaged one");
        return Make(nullptr);
    }

private:
    static std::shared_ptr<Font> ReadBaked(const ResourceFile& resource) {
        XmlProblem problem;
        const auto root = ParseXml(resource.Text(), &problem);
        if (!root) {
            ReportContent(resource.Name(), problem.line, problem.text);
            return Make(nullptr);
        }
        const std::string name = resource.Name();
        const ReadContext context{name, root->line, nullptr};
        const std::string_view file = root->AttributeOr("file", "");
        // Any folder in the attribute is dropped; the font file is looked for beside the
        // description.
        auto maker = GlyphMaker::Open(resource.file.parent_path() / std::filesystem::path(file).filename());
        if (!maker) context.Problem(Format("the font file \"{0}\" is missing or damaged", file));
        auto font = Make(std::move(maker));
        // Just the path is kept. The file is opened when a character is first missing from the
        // font's own.
        if (const auto* others = root->Attribute("others"))
            font->othersFile = resource.file.parent_path() / std::filesystem::path(*others).filename();
        if (const auto* bold = root->Attribute("bold")) font->bold = Resources::Load<Font>(*bold);
        if (auto page = Resources::Load<Texture>(resource.path)) {
            // This must be page 0: glyphs point there by default, and their places are divided by
            // its size. Letters made later do not go into it, since the shelf starts out full.
            font->AddPage(page);
            page->Fetch();
            for (const auto& node : root->children) ReadGlyph(*font, node, context.At(node.line));
        } else {
            context.Problem("has no picture beside it");
        }
        return font;
    }

    static void ReadGlyph(Font& font, const XmlNode& node, const ReadContext& context) {
        const std::string_view letter = node.AttributeOr("letter", "");
        std::size_t position = 0;
        // An entry without a letter is stored under 0, the code that stands for the box.
        Glyph& glyph = font.glyphs[letter.empty() ? 0 : NextCodePoint(letter, position)];
        glyph.advance = ReadValue("advance", node.AttributeOr("advance", ""), 0.0f, context);
        const auto* place = node.Attribute("rect");
        // A blank such as a space has an advance and nothing to draw.
        if (!place) return;
        const Vec4 rect = ReadValue("rect", *place, Vec4(0), context);
        const Vec2 corner = ReadValue("corner", node.AttributeOr("corner", ""), Vec2(0), context);
        glyph.quad = InSizes({corner.x, corner.y, rect.z, rect.w});
        glyph.uv = InPage({rect.x, rect.y, rect.z, rect.w}, *font.pages[0]);
    }
};

std::shared_ptr<Font> Font::Open(const std::filesystem::path& file, int pageWidth, int pageHeight) {
    auto maker = GlyphMaker::Open(file);
    if (!maker) return nullptr;
    auto font = FontLoader::Make(std::move(maker));
    font->pageWidth = pageWidth;
    // The shelf starts at the bottom of a page that does not exist yet, so the first letter with a
    // picture adds the first page.
    font->pageHeight = font->shelfTop = pageHeight;
    return font;
}

// What other letters can stand for.
static char32_t Substitute(char32_t code) {
    // Rare spaces become the plain one and two kinds of hyphen the common one; 0 leads to the box.
    if ((code >= 0x2000 && code <= 0x200A) || code == 0x202F || code == 0x205F || code == 0x3000 || code == 0xA0) return ' ';
    if (code == 0x2010 || code == 0x2011) return '-';
    return 0;
}

const Glyph& Font::GetGlyph(char32_t code) {
    if (const auto found = glyphs.find(code); found != glyphs.end()) return found->second;
    if (code == 0) {
        const GlyphField box = maker ? maker->Make(0) : GlyphField();
        return Add(0, box.distances.empty() ? GlyphMaker::Box() : box);   // in some fonts it is blank
    }
    if (const GlyphMaker* owner = MakerOf(code)) return Add(code, owner->Make(code));
    // This ends after two steps at most: a missing U+2011 asks for the hyphen, a missing hyphen
    // asks for 0, and 0 is answered above. The copy is stored under the first code, so the next
    // request is a plain lookup.
    const Glyph other = GetGlyph(Substitute(code));
    return glyphs[code] = other;
}

bool Font::Has(char32_t code) const { return MakerOf(code) != nullptr; }

GlyphMaker* Font::MakerOf(char32_t code) const {
    if (maker && maker->Has(code)) return maker.get();
    // The path is emptied as it is used, so a file that cannot be opened is not tried again for
    // each missing character.
    if (!othersFile.empty()) others = GlyphMaker::Open(std::exchange(othersFile, {}));
    return others && others->Has(code) ? others.get() : nullptr;
}

const Glyph& Font::Add(char32_t code, const GlyphField& field) {
    Glyph& glyph = glyphs[code];
    glyph.advance = field.advance;
    // Blanks keep their advance and take no room in a page.
    if (field.distances.empty()) return glyph;
    const Area place = FindPlace(field.width, field.height);
    // Read after the place is found, because that may have added a page.
    glyph.page = PageCount() - 1;
    glyph.quad = InSizes(Area(field.left, field.bottom, field.width, field.height));
    glyph.uv = InPage(place, *pages.back());

    Picture& picture = pages.back()->Pixels();
    for (int y = 0; y < field.height; ++y)
        for (int x = 0; x < field.width; ++x) {
            const auto from = static_cast<std::size_t>(y * field.width + x);
            // Field and page both store the top row first, so rows are copied without turning. A
            // pixel has four bytes; the distance fills three and the fourth stays as it was.
            const auto to = static_cast<std::size_t>((static_cast<int>(place.y) + y) * picture.width + static_cast<int>(place.x) + x) * 4;
            std::fill_n(&picture.pixels[to], 3, field.distances[from]);
        }
    pages.back()->Apply();
    return glyph;
}

void Font::AddPage(std::shared_ptr<Texture> page) {
    page->hasSmallCopies = false;
    page->isMask = true;
    pages.push_back(std::move(page));
}

Area Font::FindPlace(int width, int height) {
    // In a page 512 wide, letters 200 wide and 60, 80 and 70 high go to 0 and 200 on the first
    // shelf; the third starts a new one at 80, below the tallest. The page's height is tested
    // after this, against the new shelf.
    if (shelfLeft + width > pageWidth) {
        shelfTop += shelfHeight;
        shelfLeft = shelfHeight = 0;
    }
    if (shelfTop + height > pageHeight) {
        AddPage(std::make_shared<Texture>(Picture(pageWidth, pageHeight, {0, 0, 0, 1})));
        shelfLeft = shelfTop = shelfHeight = 0;
    }
    const Area place(shelfLeft, shelfTop, width, height);
    shelfLeft += width;
    shelfHeight = std::max(shelfHeight, height);
    return place;
}

float Font::Kerning(char32_t left, char32_t right) const {
    if (!maker) return 0;
    // Both characters share one key, the left in the upper half, so the order of a pair counts.
    // Pairs without kerning are remembered as well.
    const auto [pair, isNew] = kerning.try_emplace(std::uint64_t{left} << 32 | right, 0.0f);
    if (isNew) pair->second = maker->Kerning(left, right);
    return pair->second;
}

std::shared_ptr<Font> Font::Default() {
    const TextStyle* style = FindTextStyle("text");
    if (style && style->font) return style->font;
    // Never deleted, and made on the first call that finds no font in the style.
    static const auto& boxes = *new auto(FontLoader::Make(nullptr));
    return boxes;
}

using TextStyles = std::map<std::string, TextStyle, std::less<>>;

static TextStyles ReadStyles() {
    TextStyles styles;
    const std::string file = Resources::ReadText("Look/tokens", ".json");
    if (file.empty()) return styles;   // a game without a look
    Json::Problem problem;
    const auto look = Json::Parse(file, &problem);
    if (!look) return ReportContent("Look/tokens.json", problem.line, problem.text), styles;
    for (const auto& [name, style] : (*look)["text"].Members())
        styles[name] = {Resources::Load<Font>("Fonts/" + style["font"].AsText()), static_cast<float>(style["size"].AsNumber(28))};
    return styles;
}

const TextStyle* FindTextStyle(std::string_view name) {
    // Both live until the end of the process, like all that holds textures.
    static auto& styles = *new TextStyles;
    static auto& readFrom = *new std::filesystem::path;
    if (readFrom != Resources::Root()) {
        // Set before reading, so that a call made while the fonts load does not start reading
        // again. A change of root replaces the styles, and pointers handed out before it no longer
        // hold.
        readFrom = Resources::Root();
        styles = ReadStyles();
    }
    const auto found = styles.find(name);
    if (found != styles.end()) return &found->second;
    static std::set<std::string, std::less<>> reported;
    // Each unknown name is reported once; without any styles there is nothing to compare with and
    // no report.
    if (!styles.empty() && !reported.contains(name))
        ReportContent("Look/tokens.json", 0, Format("there is no text style \"{0}\"", *reported.emplace(name).first));
    return nullptr;
}

void RegisterFonts() { Resources::AddLoader<Font>({".font.xml", ".otf", ".ttf"}, FontLoader::Read); }

}   // namespace engine
