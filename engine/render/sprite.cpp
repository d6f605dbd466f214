/*
 * Turns picture files and the XML sheets beside them into sprites, once RegisterPictures has told
 * Resources which reader serves which ending. A sheet loads its picture through Resources and all
 * its sprites share that one texture. Rects are turned over while the sheet is read, so that Uv()
 * and whatever draws can count from the bottom left. Bad content is reported and mostly replaced
 * by something drawable; a sheet whose XML cannot be parsed gives null.
 */
#include <map>

#include "engine/base/log.h"
#include "engine/base/xml.h"
#include "engine/render/texture.h"
#include "engine/scene/value_types.h"

namespace engine {

Sprite::Sprite(std::shared_ptr<Texture> whole) : texture(std::move(whole)) {
    if (texture) rect = {0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
}

std::shared_ptr<Sprite> Sprite::Missing() {
    static auto* const missing = new std::shared_ptr<Sprite>(std::make_shared<Sprite>(Texture::Missing()));
    return *missing;
}

Area Sprite::Uv() const {
    if (!texture || texture->Width() < 1 || texture->Height() < 1) return {0, 0, 1, 1};
    const auto w = static_cast<float>(texture->Width()), h = static_cast<float>(texture->Height());
    return {rect.x / w, rect.y / h, rect.width / w, rect.height / h};
}

std::shared_ptr<Sprite> SpriteSheet::Find(std::string_view name) const {
    // Of two sprites with one name, the first in the file is found.
    const auto found = std::find_if(sprites.begin(), sprites.end(), [name](const auto& sprite) { return sprite->Name() == name; });
    return found == sprites.end() ? nullptr : *found;
}

static std::shared_ptr<Texture> ReadTexture(const ResourceFile& resource) {
    if (auto texture = Texture::Read(resource.file)) return texture;
    ReportContent(resource.Name(), 0, "this is no PNG picture, or a damaged one");
    // A copy of the checkered pixels, so that drawing into this texture leaves the shared one as
    // it is.
    return std::make_shared<Texture>(Texture::Missing()->Pixels(), Texture::Filter::Nearest);
}

static std::shared_ptr<SpriteSheet> ReadSheet(const ResourceFile& resource) {
    const std::string name = resource.Name();
    XmlProblem problem;
    const auto root = ParseXml(resource.Text(), &problem);
    if (!root) return ReportContent(name, problem.line, problem.text), nullptr;

    // The sheet's own path, asked for as another type: that leads to the picture.
    auto texture = Resources::Load<Texture>(resource.path);
    if (!texture) {
        ReportContent(name, 0, "has no picture beside it");
        texture = Texture::Missing();
    }
    const ReadContext whole{name, root->line, nullptr};
    const float pixelsPerUnit = ReadValue("pixelsPerUnit", root->AttributeOr("pixelsPerUnit", "100"), 100.0f, whole);
    auto sheet = std::make_shared<SpriteSheet>();
    for (const auto& node : root->children) {
        const ReadContext context = whole.At(node.line);
        auto sprite = std::make_shared<Sprite>(texture);
        sprite->path = resource.path + "/" + std::string(node.AttributeOr("name", ""));
        sprite->pixelsPerUnit = pixelsPerUnit;
        const Vec4 rect = ReadValue("rect", node.AttributeOr("rect", ""), Vec4(0, 0, texture->Width(), texture->Height()), context);
        const bool isInside = rect.x >= 0 && rect.y >= 0 && rect.x + rect.z <= static_cast<float>(texture->Width()) &&
                              rect.y + rect.w <= static_cast<float>(texture->Height());
        if (!isInside && texture != Texture::Missing()) context.Problem("the rect lies outside the picture");
        // From top left to bottom left: in a picture 1024 high, a top of 500 and a height of 96
        // give 1024 - 500 - 96 = 428.
        sprite->rect = {rect.x, static_cast<float>(texture->Height()) - rect.y - rect.w, rect.z, rect.w};
        sprite->border = ReadValue("border", node.AttributeOr("border", "0 0 0 0"), Vec4(0), context);
        sprite->pivot = ReadValue("pivot", node.AttributeOr("pivot", "0.5 0.5"), Vec2(0.5f), context);
        sheet->sprites.push_back(std::move(sprite));
    }
    return sheet;
}

// Splits at the last slash, the reverse of how ReadSheet joins a sprite's path. Null without a
// slash, a sheet or a sprite of that name.
static std::shared_ptr<Sprite> FindInSheet(std::string_view path) {
    const auto slash = path.rfind('/');
    if (slash == path.npos) return nullptr;
    const auto sheet = Resources::Load<SpriteSheet>(path.substr(0, slash));
    return sheet ? sheet->Find(path.substr(slash + 1)) : nullptr;
}

void RegisterPictures() {
    Resources::AddLoader<Texture>({".png"}, ReadTexture);
    Resources::AddLoader<SpriteSheet>({".sheet.xml"}, ReadSheet);
    Resources::AddLoader<Sprite>(
        {".png"}, [](const ResourceFile& resource) { return std::make_shared<Sprite>(Resources::Load<Texture>(resource.path)); },
        FindInSheet);
}

}   // namespace engine
