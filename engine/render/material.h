#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/render/texture.h"

namespace engine {

// How a surface is drawn: a shader by name and its values. Files: "<path>.material.xml".
// Shaders: "Toy" (the lit look), "Unlit", "Sprite", "Additive", "Greyscale" (with "_EffectAmount" 0..1),
// "Grass", "Net", "Line", "UI", "Text".
class Material final : public Asset {
public:
    explicit Material(std::string shader = "Toy") : shader(std::move(shader)) {}
    std::shared_ptr<Material> Copy() const;

    std::string shader;
    std::shared_ptr<Texture> texture;     // "_MainTex"
    Color color;                          // "_Color", also "_TintColor"; below full opacity it blends
    Vec2 textureOffset{0}, textureScale{1};
    std::map<std::string, float, std::less<>> numbers;

    // By the property names of data and code that came with the game.
    void SetColor(std::string_view property, Color value);
    Color GetColor(std::string_view property) const;
    void SetNumber(std::string_view property, float value) { numbers.insert_or_assign(std::string(property), value); }
    float GetNumber(std::string_view property) const;
    bool Blends() const;
};

// Numbers and vectors that every shader sees, like "ShinePosition".
void SetShaderValue(std::string_view name, Vec4 value);

}   // namespace engine
