/*
 * Puts a widget's objects into a named arrangement, and takes the present arrangement down for
 * tools. Loading looks up the layout by its id and applies each entry to the rect it refers to;
 * saving fills entries from the rects in objects. Both ways go through NorlUILayoutObjectInfo,
 * where NaN marks a value that is to stay as it is. Text settings travel in an optional part of
 * their own, and only for plain labels.
 */
#include "game/ui/widgets/norl_ui_layout.h"

#include "engine/base/log.h"
#include "engine/canvas/label.h"
#include "engine/scene/value_types.h"

namespace korvanta {

void NorlUILayoutTextInfo::Describe(Fields<NorlUILayoutTextInfo>& f) {
    f("textFontSize", &NorlUILayoutTextInfo::textFontSize);
    f("textFontStyle", &NorlUILayoutTextInfo::textFontStyle);
    f("textAlignment", &NorlUILayoutTextInfo::textAlignment);
    f("textColor", &NorlUILayoutTextInfo::textColor);
    f("textLineSpacing", &NorlUILayoutTextInfo::textLineSpacing);
}

void NorlUILayoutObjectInfo::Describe(Fields<NorlUILayoutObjectInfo>& f) {
    f("objectRef", &NorlUILayoutObjectInfo::objectRef);
    f("anchorMin", &NorlUILayoutObjectInfo::anchorMin);
    f("anchorMax", &NorlUILayoutObjectInfo::anchorMax);
    f("anchoredPosition3D", &NorlUILayoutObjectInfo::anchoredPosition3D);
    f("pivot", &NorlUILayoutObjectInfo::pivot);
    f("sizeDelta", &NorlUILayoutObjectInfo::sizeDelta);
    f("rotation", &NorlUILayoutObjectInfo::rotation);
    f("scale", &NorlUILayoutObjectInfo::scale);
    f("textInfo", &NorlUILayoutObjectInfo::textInfo);
    f("active", &NorlUILayoutObjectInfo::active);
}

void NorlUILayoutInfo::Describe(Fields<NorlUILayoutInfo>& f) {
    f("layoutId", &NorlUILayoutInfo::layoutId);
    f("objectsData", &NorlUILayoutInfo::objectsData);
}

void NorlUILayout::Describe(Fields<NorlUILayout>& f) {
    f("objects", &NorlUILayout::objects);
    f("layouts", &NorlUILayout::layouts);
}

// The first match wins when two layouts share an id. The pointer leads into layouts and holds only
// until that vector changes.
const NorlUILayoutInfo* NorlUILayout::Find(std::string_view id) const {
    for (const auto& layout : layouts)
        if (layout.layoutId == id) return &layout;
    return nullptr;
}

// Overwrites layoutInfo even when nothing is found. The copy shares its textInfo objects with the
// stored layout, so changing a text setting through it changes the stored one too.
bool NorlUILayout::GetLayout(std::string_view id, NorlUILayoutInfo& layoutInfo) const {
    const NorlUILayoutInfo* found = Find(id);
    layoutInfo = found ? *found : NorlUILayoutInfo();
    return found;
}

void NorlUILayout::LoadFromLayout(std::string_view id) {
    const NorlUILayoutInfo* layout = Find(id);
    // An unknown id leaves the objects and activeLayoutId as they were.
    if (!layout) {
        Log::Warning("Layout not found: {0} ({1})", id, ToText());
        return;
    }
    activeLayoutId = layout->layoutId;
    LoadFromLayout(*layout);
}

// Being static, this overload cannot note an active layout; only loading by id does.
void NorlUILayout::LoadFromLayout(const NorlUILayoutInfo& layout) {
    for (const auto& objectInfo : layout.objectsData) LoadObjectLayout(objectInfo);
}

// Rich texts keep their own look.
static Label* PlainText(const Object& object) {
    // Gives null both for a MeshText and for an object without a label, so callers need a single
    // test.
    Label* label = object.Get<Label>();
    return dynamic_cast<MeshText*>(label) ? nullptr : label;
}

void NorlUILayout::LoadObjectLayout(const NorlUILayoutObjectInfo& objectInfo) {
    if (!objectInfo.objectRef) return;
    Rect& rect = *objectInfo.objectRef;
    Object& object = rect.Owner();
    // There is no mark for leaving this one alone: an entry that does not mention active switches
    // its object on.
    object.SetActive(objectInfo.active);
    // Only one component is tested for the whole value, x as a rule and w for the rotation. Data
    // that gives a value must therefore give all its components.
    const auto isGiven = [](float first) { return !std::isnan(first); };
    if (isGiven(objectInfo.anchorMin.x) || isGiven(objectInfo.anchorMax.x)) {
        const Anchor anchor = rect.GetAnchor();
        // Both corners are set in one call, so the one that is not given is filled in from the
        // rect.
        rect.SetAnchor({isGiven(objectInfo.anchorMin.x) ? objectInfo.anchorMin : anchor.min,
                        isGiven(objectInfo.anchorMax.x) ? objectInfo.anchorMax : anchor.max});
    }
    if (isGiven(objectInfo.pivot.x)) rect.SetPivot(objectInfo.pivot);
    if (isGiven(objectInfo.anchoredPosition3D.x)) rect.SetAnchoredPosition3D(objectInfo.anchoredPosition3D);
    if (isGiven(objectInfo.sizeDelta.x)) rect.SetSizeDelta(objectInfo.sizeDelta);
    if (isGiven(objectInfo.rotation.w)) object.SetLocalRotation(objectInfo.rotation);
    if (isGiven(objectInfo.scale.x)) object.SetLocalScale(objectInfo.scale);

    // Unlike the placement, text settings have no mark for single values: once textInfo is there,
    // all five are written, and a font size left at its default arrives as 0.
    Label* text = objectInfo.textInfo ? PlainText(object) : nullptr;
    if (!text) return;
    text->align = objectInfo.textInfo->textAlignment;
    text->SetColor(objectInfo.textInfo->textColor);
    text->size = static_cast<float>(objectInfo.textInfo->textFontSize);
    text->fontStyle = objectInfo.textInfo->textFontStyle;
    text->lineSpacing = objectInfo.textInfo->textLineSpacing;
    // The fields above are written directly, so this has to follow the last of them.
    text->MarkText();
}

void NorlUILayout::SaveToLayout(NorlUILayoutInfo& layout) const {
    // Drops what the layout held, but not its layoutId. Entry i belongs to objects[i]; an empty
    // reference keeps its entry, which loading then skips.
    layout.objectsData.assign(objects.size(), {});
    for (std::size_t i = 0; i < objects.size(); ++i) SaveObjectLayout(objects[i].Get(), layout.objectsData[i]);
}

void NorlUILayout::SaveObjectLayout(Rect* obj, NorlUILayoutObjectInfo& objectInfo) {
    objectInfo.objectRef = obj;
    if (!obj) return;
    const Object& object = obj->Owner();
    objectInfo.anchorMin = obj->GetAnchor().min;
    objectInfo.anchorMax = obj->GetAnchor().max;
    objectInfo.anchoredPosition3D = obj->AnchoredPosition3D();
    objectInfo.pivot = obj->Pivot();
    objectInfo.sizeDelta = obj->SizeDelta();
    objectInfo.rotation = object.LocalRotation();
    objectInfo.scale = object.LocalScale();
    objectInfo.active = object.IsActiveSelf();
    // The entry may have been used before, and without this an object with no plain text would
    // keep old settings.
    objectInfo.textInfo = nullptr;
    if (const Label* text = PlainText(object)) {
        const TextSettings settings = text->Settings();
        // Sizes are stored as whole numbers, so 14.5 becomes 14.
        objectInfo.textInfo = std::make_shared<NorlUILayoutTextInfo>(
            NorlUILayoutTextInfo{static_cast<int>(settings.size), settings.style, settings.align, settings.color, settings.lineSpacing});
    }
}

}   // namespace korvanta
