/*
 * Reads materials from XML, answers for their colours and numbers by property name, and keeps one
 * table of values for all shaders. A file's attributes go two ways: numbers whose name starts with
 * an underscore land in the material's map, the rest go through the fields that Describe lists.
 */
#include "engine/render/material.h"

#include "engine/base/log.h"
#include "engine/base/xml.h"
#include "engine/render/shaders.h"
#include "engine/scene/value_types.h"

namespace engine {

// These strings are the attribute names in the files, so changing one breaks the materials that
// use it.
void Material::Describe(Fields<Material>& f) {
    f("shader", &Material::shader);
    f("texture", &Material::texture);
    f("color", &Material::color);
    f("textureOffset", &Material::textureOffset);
    f("textureScale", &Material::textureScale);
}

std::shared_ptr<Material> Material::Copy() const {
    // The copy has its own colour and numbers but shares the texture object.
    auto copy = std::make_shared<Material>(*this);
    copy->path.clear();
    return copy;
}

void Material::SetColor(std::string_view property, Color value) {
    if (property == "_Color" || property == "_TintColor") color = value;
    else Log::Warning("No shader has the colour {0}.", property);
}

Color Material::GetColor(std::string_view property) const { return property == "_Color" || property == "_TintColor" ? color : Color{}; }

float Material::GetNumber(std::string_view property) const {
    const auto found = numbers.find(property);
    // Only a missing entry falls back: an _EffectAmount stored as 0 stays 0.
    if (found != numbers.end()) return found->second;
    return property == "_EffectAmount" ? 1.0f : 0.0f;
}

// Either reason is enough: an alpha of 0.5 blends even with a solid shader.
bool Material::Blends() const { return color.a < 1 || !IsSolid(FindShader(shader)); }

static std::map<std::string, Vec4, std::less<>>& ShaderValues() {
    static std::map<std::string, Vec4, std::less<>> values;
    return values;
}

void SetShaderValue(std::string_view name, Vec4 value) {
    auto& values = ShaderValues();
    // Emplace alone would leave the old value in place when the name is already known.
    if (const auto found = values.find(name); found != values.end()) found->second = value;
    else values.emplace(name, value);
}

Vec4 GetShaderValue(std::string_view name) {
    const auto found = ShaderValues().find(name);
    return found == ShaderValues().end() ? Vec4(0) : found->second;
}

static std::shared_ptr<Material> ReadMaterial(const ResourceFile& resource) {
    const std::string name = resource.Name();
    XmlProblem problem;
    const auto root = ParseXml(resource.Text(), &problem);
    if (!root) return ReportContent(name, problem.line, problem.text), nullptr;
    auto material = std::make_shared<Material>();
    const ReadContext context{name, root->line, nullptr};
    for (const auto& [key, value] : root->attributes) {
        // So _EffectAmount="0.5" becomes a number, while color="#FFFFFF80" is set as a field. An
        // underscored name whose value is no number is also tried as a field.
        const auto number = key.starts_with('_') ? ParseNumber(value) : std::nullopt;
        if (number) material->SetNumber(key, static_cast<float>(*number));
        else SetField(material.get(), FieldsOf<Material>(), key, value, context);
    }
    // Checked after the loop, since attributes come in any order. An unknown name is reported and
    // replaced, so the material still loads.
    if (!HasShader(material->shader)) {
        context.Problem(Format("there is no shader \"{0}\"", material->shader));
        material->shader = "Unlit";
    }
    return material;
}

void RegisterMaterials() { Resources::AddLoader<Material>({".material.xml"}, ReadMaterial); }

}   // namespace engine
