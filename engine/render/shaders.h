#pragma once
#include <string_view>

#include "engine/render/camera.h"
#include "engine/render/gl/program.h"

namespace engine {

// What the names in materials stand for.
enum class Shader { Toy, Grass, Unlit, Greyscale, Sprite, Additive, Net, Line, Shine, Silhouette, UI, Text, ShadowCaster };

bool HasShader(std::string_view name);
Shader FindShader(std::string_view name);   // an unknown one is reported once and drawn as "Unlit"
bool IsSolid(Shader shader);                // hides what is behind it
bool IsLit(Shader shader);

// A shader exists in several makes, so that none computes what it does not need. Compiled at first use.
struct ShaderMake {
    Shader shader = Shader::Toy;
    bool isSolid = false;   // "Greyscale" on a mesh is a lit surface, on flat pictures it blends
    bool isSkinned = false;
    bool isTextured = false;
    ShadowQuality shadows = ShadowQuality::Off;
    bool cutsOut = false;   // for masks: what is half transparent or more leaves no trace

    unsigned Key() const;
};
gl::Program& ProgramFor(const ShaderMake& make);
Vec4 ShineBand();   // for "Shine", in the present viewport

}   // namespace engine
