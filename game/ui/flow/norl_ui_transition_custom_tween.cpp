/*
 * Keeps the named values that a coded animation reads, and finds them by a plain search through
 * the list. Readers go through Find, which answers an unknown name with a shared empty entry, so
 * the typed getters need no check. SetProperty changes the first entry of that name or adds one.
 * The list for tools is a second one, filled afresh on each request by the subclass through
 * AddProperty.
 */
#include "game/ui/flow/norl_ui_transition_custom_tween.h"

#include "engine/scene/value_types.h"

namespace korvanta {

void NorlUITransitionCustomTween::CustomPropertiesType::Describe(Fields<CustomPropertiesType>& f) {
    f("name", &CustomPropertiesType::name);
    f("fvalue", &CustomPropertiesType::fvalue);
    f("ivalue", &CustomPropertiesType::ivalue);
    f("svalue", &CustomPropertiesType::svalue);
    f("vvalue", &CustomPropertiesType::vvalue);
    f("type", &CustomPropertiesType::type);
}

void NorlUITransitionCustomTween::Describe(Fields<NorlUITransitionCustomTween>& f) {
    f("customProperties", &NorlUITransitionCustomTween::customProperties);
}

const NorlUITransitionCustomTween::CustomPropertiesType* NorlUITransitionCustomTween::GetPropertyByName(std::string_view name) const {
    for (const auto& property : customProperties)
        if (property.name == name) return &property;
    return nullptr;
}

const NorlUITransitionCustomTween::CustomPropertiesType& NorlUITransitionCustomTween::Find(std::string_view name) const {
    // Static because a reference to it, or to its text, leaves this method. An unknown name thus
    // reads as 0, an empty text or a zero vector.
    static const CustomPropertiesType none;
    const auto* found = GetPropertyByName(name);
    return found ? *found : none;
}

void NorlUITransitionCustomTween::SetProperty(std::string_view name, const PropertyValue& value) {
    auto* property = const_cast<CustomPropertiesType*>(GetPropertyByName(name));
    if (!property) property = &customProperties.emplace_back(CustomPropertiesType{.name = std::string(name)});
    // Only the field of the given kind changes: 2.5f followed by the int 3 leaves type Int, ivalue
    // 3 and fvalue 2.5.
    if (const auto* number = std::get_if<float>(&value)) property->type = PropertyType::Float, property->fvalue = *number;
    if (const auto* whole = std::get_if<int>(&value)) property->type = PropertyType::Int, property->ivalue = *whole;
    if (const auto* text = std::get_if<std::string>(&value)) property->type = PropertyType::String, property->svalue = *text;
    if (const auto* vector = std::get_if<Vec3>(&value)) property->type = PropertyType::Vector3, property->vvalue = *vector;
}

const std::vector<NorlUITransitionCustomTween::CustomPropertiesType>& NorlUITransitionCustomTween::GetPropertiesList() {
    customPropertiesTypes.clear();
    OnGetPropertiesList();
    return customPropertiesTypes;
}

void NorlUITransitionCustomTween::AddProperty(std::string name, PropertyType type) {
    customPropertiesTypes.push_back({.name = std::move(name), .type = type});
}

}   // namespace korvanta
