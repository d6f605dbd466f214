/*
 * Builds a crest from canvas objects before a camera and reads the result back as a texture. Shape
 * and pattern are standing images that get new textures, while labels and decorations are cloned
 * from templates under emblemParent. Ids are looked up in the catalogs, with a usual part to fall
 * back on. Place then positions a single part, and Arrange layers a whole list of them at once.
 * EmblemField runs beside this, moving the mask with the shape.
 */
#include "game/identity/crests/emblem_stage.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"
#include "game/core/math_utils.h"
#include "game/identity/crests/emblem_catalogs.h"
#include "game/identity/crests/emblem_data_definition.h"
#include "game/identity/crests/emblem_label.h"
#include "game/identity/texture_util.h"

namespace korvanta {

void EmblemStage::Describe(Fields<EmblemStage>& f) {
    f("canvasGO", &EmblemStage::canvasGO).Required();
    f("emblemParent", &EmblemStage::emblemParent).Required();
    f("renderCamera", &EmblemStage::renderCamera).Required();
    f("imgShape", &EmblemStage::imgShape).Required();
    f("imgShapeMask", &EmblemStage::imgShapeMask).Required();
    f("imgPattern", &EmblemStage::imgPattern).Required();
}

void EmblemStage::SetOn(bool on) {
    renderCamera->SetEnabled(on);
    canvasGO->SetActive(on);
}

std::shared_ptr<Texture> EmblemStage::TakePicture() const {
    // The camera's target may have another size, so the picture is brought to kSize here; each
    // call makes a new texture.
    return std::make_shared<Texture>(renderCamera->target->Read().Resized(kSize, kSize));
}

// The first of a part's picture and the usual part's that exists.
static std::shared_ptr<Texture> LoadPicture(const std::string& path, const std::string& usualPath) {
    if (auto picture = Resources::Load<Texture>(path)) return picture;
    Log::Warning("A crest part has no picture: {0}", path);
    return Resources::Load<Texture>(usualPath);
}

// --- shape and pattern ---

std::string EmblemStage::LoadShape(const std::string& shapeEntryId, const Color& borderColor) {
    const auto& shapes = EmblemShapesMasterList::Instance();
    const auto named = shapes.GetEntryById(shapeEntryId);
    const auto shape = named ? named : shapes.GetEntryById("shape3");
    std::string asset = shape ? shape->AssetName : "shape3";
    // An outline and a field that do not belong together would be worse than another shape.
    if (!Resources::Exists("Emblems/ShapesMasks/" + asset + "mask", ".png") || !Resources::Exists("Emblems/Shapes/" + asset, ".png")) {
        Log::Warning("A crest's shape has no picture or no mask: {0}", asset);
        asset = "shape3";
    }
    // Both names come from one asset, so that outline and mask have the same edge: "shape3" takes
    // "shape3mask" for the mask.
    imgShapeMask->SetTexture(Resources::Load<Texture>("Emblems/ShapesMasks/" + asset + "mask"));
    imgShape->SetTexture(Resources::Load<Texture>("Emblems/Shapes/" + asset));
    imgShape->SetColor(borderColor);
    return shape ? shape->Id : "shape3";
}

std::string EmblemStage::LoadPattern(const std::string& patternEntryId, const Color& color1, const Color& color2) {
    // The id itself is the name of the picture here, where shapes, labels and decorations go by
    // their AssetName.
    const std::string id = EmblemPatternsMasterList::Instance().GetEntryById(patternEntryId) ? patternEntryId : "pattern3";
    imgPattern->SetTexture(
        TextureUtil::ColorizeReplace(LoadPicture("Emblems/Patterns/" + id, "Emblems/Patterns/pattern3"), color1, color2));
    return id;
}

// --- labels and decorations ---

Object* EmblemStage::CreateLabelObject(const std::string& labelEntryId, const std::string& text, const Color& background,
                                       const Color& letters) {
    const auto& labels = EmblemLabelsMasterList::Instance();
    const auto named = labels.GetEntryById(labelEntryId);
    const auto entry = named ? named : labels.GetEntryById("labelHorizontalC");
    const auto model = entry ? Resources::Load<Template>("Emblems/LabelsPrefabs/" + entry->AssetName) : nullptr;
    // No entry means no model, so beyond this test both entry and the EmblemLabel on the template
    // are there to be used.
    if (!model || !model->Get<EmblemLabel>()) {
        Log::Warning("A crest label has no template: {0}", labelEntryId);
        return nullptr;
    }
    Object& made = Clone(*model, emblemParent.Get());
    EmblemLabel& label = *made.Get<EmblemLabel>();
    // The id of the entry that was found, which is the usual label's when the table does not know
    // the one asked for.
    label.SetEntryId(entry->Id);
    label.SetLabel(text);
    label.SetBackgrundColor(background);
    label.SetLabelColor(letters);
    return &made;
}

Object* EmblemStage::CreateDecorationObject(const std::string& decorationEntryId) {
    const auto& decorations = EmblemDecorationsMasterList::Instance();
    const auto named = decorations.GetEntryById(decorationEntryId);
    const auto entry = named ? named : decorations.GetEntryById("decoration1");
    const auto picture =
        LoadPicture("Emblems/Decorations/" + (entry ? entry->AssetName : "decoration1"), "Emblems/Decorations/decoration1");
    const auto model = Resources::Load<Template>("Emblems/DecorationsPrefabs/decorationPrefab");
    if (!picture || !model) return nullptr;
    Object& made = Clone(*model, emblemParent.Get());
    // One unit for each pixel: a picture of 64 by 32 pixels makes a part of 64 by 32 units before
    // Place scales it.
    made.GetOrAdd<Rect>().SetSizeDelta(Vec2(picture->Width(), picture->Height()));
    made.GetOrAdd<RawImage>().SetTexture(picture);
    return &made;
}

// --- places ---

void EmblemStage::Place(Object& part, const EmblemPlace& place) {
    part.GetOrAdd<Rect>().SetAnchoredPosition(place.at);
    // A negative x mirrors the part from left to right: a scale of 0.5, flipped, becomes (-0.5,
    // 0.5, 0.5).
    part.SetLocalScale({place.isFlipped ? -place.scale : place.scale, place.scale, place.scale});
    part.SetLocalEuler({0, 0, place.rotation});
}

// From the lowest up, none shifts another that stands already. What has no index, the field, comes to lie where it was.
void EmblemStage::Arrange(Order order) {
    // Parts with the indexes 4, 2 and 3 are set in the order 2, 3, 4; equal indexes keep the order
    // in which they were listed.
    std::ranges::stable_sort(order, {}, &Order::value_type::second);
    for (const auto& [part, siblingIndex] : order) part->SetSiblingIndex(siblingIndex);
}

// --- the field ---

void EmblemField::Describe(Fields<EmblemField>& f) {
    f("shape", &EmblemField::shape).Required();
    f("content", &EmblemField::content).Required();
}

// The mask copies the shape's local place, and the content gets the inverse of it, so the two
// cancel out. With the shape unturned at (10, 0) and a scale of 2, the content goes to (-5, 0) at
// a scale of 0.5, and 10 + 2 * -5 is 0 again. This holds while the content is a child of this
// object and the shape has the same parent as it.
void EmblemField::OnLateFrame() {
    const Quat turn = shape->LocalRotation(), back = glm::inverse(turn);
    // The content is divided by this scale, so it is kept from reaching zero.
    const float scale = std::max(shape->LocalScale().x, 0.001f);
    Owner().SetLocalPlace(shape->LocalPosition(), turn, Vec3(scale));
    content->SetLocalPlace(back * -shape->LocalPosition() / scale, back, Vec3(1 / scale));
}

}   // namespace korvanta
