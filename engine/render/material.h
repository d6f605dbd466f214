#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/render/texture.h"

namespace engine {

template <class T> class Fields;

// How a surface is drawn: a shader by name and its values. Files: "<path>.material.xml".
//   <Material shader="Greyscale" texture="Sprites/Ground" color="#FFFFFF80" _EffectAmount="0.5"/>
// Shaders: "Toy" (the lit look), "Unlit", "Sprite", "Additive", "Greyscale" (with "_EffectAmount" 0..1, full when not
// set), "Grass" (lit and flat on the ground), "Net" (threads between the whole numbers of uv), "Line" (soft along its
// edges), "Shine" (a band of light passes as "ShinePosition" goes from 0.5 to 0.7), "Silhouette" (the texture's shape in
// the colour alone), "UI", "Text". A folder before the name does not count.
class Material final : public Asset {
public:
    static void Describe(Fields<Material>& f);
    explicit Material(std::string shader = "Toy") : shader(std::move(shader)) {}
    std::shared_ptr<Material> Copy() const;

    std::string shader;
    std::shared_ptr<Texture> texture;   // "_MainTex"
    Color color;                        // "_Color", also "_TintColor"; below full opacity it blends
    Vec2 textureOffset{0}, textureScale{1};
    std::map<std::string, float, std::less<>> numbers;

    // By the property names of data and code that came with the game.
    void SetColor(std::string_view property, Color value);
    Color GetColor(std::string_view property) const;
    void SetNumber(std::string_view property, float value) { numbers.insert_or_assign(std::string(property), value); }
    float GetNumber(std::string_view property) const;
    bool Blends() const;
};

// Numbers and vectors that every shader sees: "ShinePosition", and "CrowdJoy" from 0 to 1.
void SetShaderValue(std::string_view name, Vec4 value);
Vec4 GetShaderValue(std::string_view name);

}   // namespace engine
