/*
 * Draws a quad over each placeholder that the parent's label has laid out, and separately sizes a
 * shadow image by the length of a text. OnLateFrame marks the mesh when the label's text has
 * changed, and Build then pairs placeholders with imagesInfo by their order.
 */
#include "game/ui/texts/norl_ui_images_over_text.h"

#include "engine/scene/value_types.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

void NorlUIImagesOverText::Describe(Fields<NorlUIImagesOverText>& f) {
    f.Base<Graphic>();
    f("imagesTexture", &NorlUIImagesOverText::imagesTexture, &NorlUIImagesOverText::MarkMesh);
}

// Null without a parent or when the parent has no label; both callers here test for it.
Label* NorlUIImagesOverText::GetTextComponent() const {
    const Object* parent = Owner().Parent();
    return parent ? parent->Get<Label>() : nullptr;
}

void NorlUIImagesOverText::OnLateFrame() {
    const Label* text = GetTextComponent();
    if (!text || text->GetText() == lastText) return;
    lastText = text->GetText();
    MarkMesh();
}

void NorlUIImagesOverText::Build(GraphicMesh& mesh) {
    Label* text = GetTextComponent();
    if (!text || text->GetText().empty()) return;
    const TextLayout& layout = text->Layout();
    const TextSettings settings = text->Settings();
    const float height = layout.usedSize, ascent = settings.font->ascent * height;
    const Area room = text->GetRect().Local();
    // The label's corner is in the parent's space; taking off this object's own position brings it
    // into the space of the mesh.
    const Vec2 corner = Vec2(room.x, room.y) - Vec2(Owner().LocalPosition());

    std::vector<const TextLayout::Character*> placeholders;
    for (const auto& character : layout.characters)
        if (character.code == IMAGE_ESCAPE_CHAR) placeholders.push_back(&character);
    std::size_t written = 0;
    // Counts placeholders in the text itself, as the layout may hold fewer of them.
    for (std::size_t at = 0; at < text->GetText().size();) written += NextCodePoint(text->GetText(), at) == IMAGE_ESCAPE_CHAR;

    float width = 1;
    for (std::size_t i = 0; i < std::min(written, imagesInfo.size()); ++i) {
        // With three written, two laid out and three infos, the third quad gets place (0, 0) and
        // keeps the second one's width.
        Vec2 place(0);   // of those that the text has no room for
        if (i < placeholders.size()) {
            place = corner + placeholders[i]->pen + Vec2(0, ascent);
            width = placeholders[i]->width;
        }
        mesh.AddQuad({place.x, place.y - height, width, height}, imagesInfo[i].uv, imagesInfo[i].color);
    }
}

void TextCharacterShadow::Describe(Fields<TextCharacterShadow>& f) {
    f("widthByChar", &TextCharacterShadow::widthByChar);
    f("shadowImage", &TextCharacterShadow::shadowImage);
}

void TextCharacterShadow::SetShadowWidth() {
    if (!textElement) {
        // The call that finds the text sets no width yet; the next one does.
        textElement = Owner().Get<NorlUIMeshText>();
    } else if (shadowImage) {
        // Counts UTF-16 units, so a character outside the basic plane counts twice. Ten units at a
        // widthByChar of 12 give 120.
        shadowImage->GetRect().SetWidth(static_cast<float>(ToUtf16(textElement->GetText()).size()) * widthByChar);
    }
}

}   // namespace korvanta
