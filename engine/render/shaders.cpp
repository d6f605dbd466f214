/*
 * Holds the shader sources and compiles them into programs when they are first asked for.
 * FindShader turns a material's name into a Shader, and ProgramFor turns a ShaderMake into a list
 * of defines, put before the shared vertex source and before the fragment source that FragmentOf
 * picks. Both stages must get the same defines, because these decide which values pass between
 * them. Colours leave the fragment stage premultiplied: flat surfaces are multiplied by alpha in
 * the vertex stage, lit ones at the very end.
 */
#include "engine/render/shaders.h"

#include <set>

#include "engine/base/enums.h"
#include "engine/base/log.h"
#include "engine/render/gl/device.h"
#include "engine/render/material.h"
#include "engine/render/mesh.h"

namespace engine {

namespace {

// Every vertex goes through this. Vertex arrays that lack an input leave its standing value.
constexpr auto kVertex = R"(
layout(location = 0) in vec4 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
layout(location = 3) in vec3 normal;
layout(location = 4) in vec2 glowAndBob;
uniform mat4 viewProjection, place;
uniform vec4 tint, uvPlace;
uniform float time, joy;
invariant gl_Position;   // some surfaces are drawn again by another make, and must not lie behind themselves
out vec2 at;
out vec4 paint;

#ifdef SKINNED
layout(location = 5) in vec4 bones;
layout(location = 6) in vec4 weights;
uniform vec4 pose[3 * MOST_BONES];   // three rows for each bone
#endif

#ifdef LIT
uniform mat4 shadowPlace;
uniform vec4 sun, light, shade, eye;
out vec3 shadowAt;
#ifdef GRASS
out vec3 inShade, inSun;
#else
out vec3 facing, toEye;
out float ownLight;
#endif
#endif

#ifdef TEXT
layout(location = 7) in vec4 color2;
layout(location = 8) in vec4 extra;
out vec4 outline, lengths;
#endif
#ifdef PAINTED
layout(location = 8) in vec4 extra;
out vec4 otherPlaces;
#endif

vec4 Premultiplied(vec4 c) { return vec4(c.rgb * c.a, c.a); }

void main() {
    vec4 p = position;
    vec3 n = normal;
#ifdef SKINNED
    ivec4 first = ivec4(bones) * 3;
    vec4 x = pose[first.x] * weights.x + pose[first.y] * weights.y + pose[first.z] * weights.z + pose[first.w] * weights.w;
    first += 1;
    vec4 y = pose[first.x] * weights.x + pose[first.y] * weights.y + pose[first.z] * weights.z + pose[first.w] * weights.w;
    first += 1;
    vec4 z = pose[first.x] * weights.x + pose[first.y] * weights.y + pose[first.z] * weights.z + pose[first.w] * weights.w;
    n = vec3(dot(x.xyz, n), dot(y.xyz, n), dot(z.xyz, n));
    p = vec4(dot(x, p), dot(y, p), dot(z, p), 1.0);
#endif
    p = place * p;
#ifdef BOBS
    // Each in his own rhythm, higher when there is joy; and now and then a wave goes round.
    if (glowAndBob.y > 0.0)
        p.y += (0.14 + 0.4 * joy) * max(0.0, sin(time * 5.0 + glowAndBob.y * 40.0)) + 1.6 * max(0.0, sin(time - (p.x + p.z) * 0.12) - 0.8);
#endif
    gl_Position = viewProjection * p;
    at = uv * uvPlace.zw + uvPlace.xy;
    paint = color * tint;
#ifdef LIT
    // Looked up a little off the surface, so that it does not shade itself.
    n = normalize(mat3(place) * n);
    shadowAt = (shadowPlace * vec4(p.xyz + n * sun.w, 1.0)).xyz;
#ifdef GRASS
    inShade = shade.rgb * 1.1;
    inSun = mix(inShade, light.rgb, smoothstep(-0.15, 0.6, sun.y));
#else
    facing = n;
    toEye = eye.xyz - p.xyz * eye.w;
    ownLight = glowAndBob.x;
#endif
#else
    paint = Premultiplied(paint);
#endif
#ifdef TEXT
    lengths = extra;
    outline = extra.y > 0.0 ? Premultiplied(color2) : paint;
#endif
#ifdef PAINTED
    otherPlaces = extra;
#endif
}
)";

// What all fragments share. A fully lit surface shows exactly its own colour; shaded parts turn plum, never black.
constexpr auto kFragmentStart = R"(
uniform sampler2D picture;
uniform float amount;
in vec2 at;
in vec4 paint;
out vec4 result;

#ifdef PAINTED
in vec4 otherPlaces;
vec2 Place() { return at + clamp(vec2(0.0), min(otherPlaces.xy, otherPlaces.zw), max(otherPlaces.xy, otherPlaces.zw)); }
#else
vec2 Place() { return at; }
#endif

vec4 Textured(vec4 c) {
#ifdef TEXTURED
    c *= texture(picture, Place());
#endif
#ifdef GREY
    c.rgb = mix(c.rgb, vec3(dot(c.rgb, vec3(0.3, 0.59, 0.11))), amount);
#endif
    return c;
}

#ifdef LIT
uniform highp sampler2DShadow shadowMap;
uniform vec4 sun, light, shade, rim;
in vec3 shadowAt;
#ifdef GRASS
in vec3 inShade, inSun;
#else
in vec3 facing, toEye;
in float ownLight;
#endif

float Sunlit() {
#if SHADOWS == 2
    // Three by three pixels, the near ones weighing more. The map blends two by two itself, so four looks are enough.
    vec2 size = vec2(textureSize(shadowMap, 0)), pixel = shadowAt.xy * size, middle = floor(pixel + 0.5), past = pixel + 0.5 - middle;
    vec2 lowWeight = 3.0 - 2.0 * past, highWeight = 1.0 + 2.0 * past;
    vec2 low = (middle - 1.5 + (2.0 - past) / lowWeight) / size, high = (middle + 0.5 + past / highWeight) / size;
    return (lowWeight.y * (lowWeight.x * texture(shadowMap, vec3(low, shadowAt.z)) +
                           highWeight.x * texture(shadowMap, vec3(high.x, low.y, shadowAt.z))) +
            highWeight.y * (lowWeight.x * texture(shadowMap, vec3(low.x, high.y, shadowAt.z)) +
                            highWeight.x * texture(shadowMap, vec3(high, shadowAt.z)))) / 16.0;
#elif SHADOWS == 1
    return texture(shadowMap, shadowAt);
#else
    return 1.0;
#endif
}
#endif
)";

constexpr auto kToy = R"(
void main() {
    vec3 n = normalize(facing), v = normalize(toEye);
    vec4 c = Textured(paint);
    float lit = smoothstep(-0.15, 0.6, dot(n, sun.xyz)) * Sunlit();
    vec3 seen = c.rgb * mix(shade.rgb * (0.9 + 0.2 * n.y), light.rgb, lit);
    float edge = 1.0 - max(dot(n, v), 0.0);
    seen += rim.rgb * (edge * edge * edge * clamp(n.y + 0.55, 0.0, 1.0));   // the floodlight on top edges
    result = vec4(mix(seen, c.rgb, ownLight), 1.0) * paint.a;
}
)";

// The ground fills the screen and faces up everywhere: nothing but the shadow is left to each of its pixels.
constexpr auto kGrass = R"(
void main() { result = vec4(Textured(paint).rgb * mix(inShade, inSun, Sunlit()), 1.0) * paint.a; }
)";

// The order matters: the cut looks at the textured alpha, which the next two steps overwrite. A
// solid surface takes its alpha from the paint alone, so a texture makes no holes in it. Alpha 0
// under premultiplied blending adds the colour without dimming what lies behind.
constexpr auto kFlat = R"(
void main() {
    result = Textured(paint);
#ifdef CUTS_OUT
    if (result.a < 0.5) discard;
#endif
#ifdef SOLID
    result.a = paint.a;
#endif
#ifdef ADDITIVE
    result.a = 0.0;
#endif
}
)";

// Threads keep their weight when they are thinner than a pixel.
constexpr auto kNet = R"(
void main() {
    vec2 pixel = max(fwidth(at), 1e-5), away = 0.5 - abs(fract(at) - 0.5), thread = max(vec2(0.09), pixel * 0.5);
    vec2 covered = clamp((thread - away) / pixel + 0.5, 0.0, 1.0) * 0.09 / thread;
    result = paint * max(covered.x, covered.y);
}
)";

// at.y runs from 0 to 1 across the line, and fwidth tells how much of that one pixel covers. Each
// border so fades over one pixel: at 0.05 with 0.1 to a pixel, half the colour is left. The small
// minimum keeps the division from failing.
constexpr auto kLine = R"(
void main() {
    result = Textured(paint) * clamp(min(at.y, 1.0 - at.y) / max(fwidth(at.y), 1e-5), 0.0, 1.0);
}
)";

// The band fades to nothing at a distance of 0.1 from its middle. The sum is held to the alpha, so
// the colour stays premultiplied and clear pixels do not light up.
constexpr auto kShine = R"(
uniform vec4 shine;   // where the band is, its two slopes
void main() {
    vec4 c = Textured(paint);
    float band = max(0.0, 1.0 - abs(dot(gl_FragCoord.xy, shine.yz) - shine.x) * 10.0);
    result = vec4(min(c.rgb + 0.5 * band * c.a, c.a), c.a);
}
)";

// In one colour, so that parts which lie upon each other show no seam.
constexpr auto kSilhouette = R"(
void main() { result = paint * texture(picture, Place()).a; }
)";

// The texture holds the distance from the letter's edge; the lengths are pixels.
constexpr auto kText = R"(
in vec4 outline, lengths;
void main() {
    float inside = (texture(picture, at).r * 2.0 - 1.0) * lengths.x + lengths.z;
    float letter = clamp(inside + 0.5, 0.0, 1.0);
    float all = clamp((inside + lengths.y) / max(lengths.w, 1.0) + 0.5, 0.0, 1.0);
    result = mix(outline, paint, letter) * all;
}
)";

// For shadow maps, where depth alone is wanted; it needs no defines, as it reads nothing from the
// vertex stage.
constexpr auto kNothing = "void main() {}\n";

const char* FragmentOf(Shader shader) {
    switch (shader) {
        case Shader::Toy: return kToy;
        case Shader::Grass: return kGrass;
        case Shader::Net: return kNet;
        case Shader::Line: return kLine;
        case Shader::Shine: return kShine;
        case Shader::Silhouette: return kSilhouette;
        case Shader::Text: return kText;
        // Unlit, Greyscale, Sprite, Additive and UI share this source and differ by their defines.
        // ShadowCaster does not get here, since ProgramFor gives it kNothing.
        default: return kFlat;
    }
}

}   // namespace

// The part after the last slash counts, so "Toys/Grass" means Grass. Without a slash, rfind gives
// npos, and adding 1 wraps to 0, which keeps the whole name.
static std::optional<Shader> Named(std::string_view name) { return EnumFromName<Shader>(name.substr(name.rfind('/') + 1)); }

bool HasShader(std::string_view name) { return Named(name).has_value(); }

Shader FindShader(std::string_view name) {
    if (const auto shader = Named(name)) return *shader;
    // Remembers the names already logged, so that a lookup repeated in each frame does not flood
    // the log.
    static std::set<std::string, std::less<>> reported;
    if (!reported.contains(name)) Log::Error("There is no shader {0}.", *reported.emplace(name).first);
    return Shader::Unlit;
}

Vec4 ShineBand() {
    const gl::Pixels view = gl::Viewport();
    constexpr float kSlant = 0.35f;
    const float passed = (GetShaderValue("ShinePosition").x - 0.5f) / 0.2f;
    // Across a viewport that begins at the origin, the sum compared in kShine runs from 0 to 1.35.
    // A ShinePosition of 0.5 puts the band at -0.15 and 0.7 puts it at 1.5. Both lie 0.15 outside,
    // more than the band's reach of 0.1, so it comes and goes unseen.
    return {-0.15f + passed * (1.3f + kSlant), 1.0f / static_cast<float>(view.width), kSlant / static_cast<float>(view.height), 0};
}

bool IsSolid(Shader shader) { return shader == Shader::Toy || shader == Shader::Grass || shader == Shader::Unlit; }
bool IsLit(Shader shader) { return shader == Shader::Toy || shader == Shader::Grass; }

unsigned ShaderMake::Key() const {
    // Two bits for the shadows, one for each flag, the shader above them: Grass, solid and
    // textured, with shadows 1 gives 64 + 16 + 4 + 1 = 85. The table in ProgramFor has 1024
    // places, which is enough for 16 shaders and shadow values up to 3.
    return static_cast<unsigned>(shader) << 6 | static_cast<unsigned>(cutsOut) << 5 | static_cast<unsigned>(isSolid) << 4 |
           static_cast<unsigned>(isSkinned) << 3 | static_cast<unsigned>(isTextured) << 2 | static_cast<unsigned>(shadows);
}

gl::Program& ProgramFor(const ShaderMake& make) {
    static std::array<std::unique_ptr<gl::Program>, 1024> programs;
    static unsigned context = 0;
    // Programs belong to the context they were made in. When it changes they are all dropped, so a
    // reference from an earlier call must not be kept.
    if (context != gl::ContextNumber()) {
        programs = {};
        context = gl::ContextNumber();
    }
    auto& program = programs[make.Key()];
    if (program) return *program;

    const bool isGrey = make.shader == Shader::Greyscale;
    // A solid Greyscale borrows the lighting of Toy, while GREY still takes the colour out in
    // Textured.
    const Shader surface = isGrey && make.isSolid ? Shader::Toy : make.shader;
    // SHADOWS chooses the way Sunlit looks into the map: 2 blends four looks whose weights add up
    // to 16, 1 takes a single look, and any other value means full light.
    std::string defines = Format("#define MOST_BONES {0}\n#define SHADOWS {1}\n", Mesh::kMostBones, static_cast<int>(make.shadows));
    const auto define = [&defines](bool on, const char* name) {
        if (on) defines += std::string("#define ") + name + "\n";
    };
    define(IsLit(surface), "LIT");
    define(surface == Shader::Grass, "GRASS");
    define(isGrey, "GREY");
    define(make.isSolid, "SOLID");
    define(make.isSkinned, "SKINNED");
    define(make.isTextured, "TEXTURED");
    // This switches on the hopping in kVertex, for vertices whose second glowAndBob value is above
    // 0.
    define(make.isSolid && !make.isSkinned, "BOBS");
    define(surface == Shader::Additive, "ADDITIVE");
    define(make.cutsOut, "CUTS_OUT");
    define(surface == Shader::Text, "TEXT");
    // PAINTED and TEXT both declare `extra` at location 8, so they must not be on together.
    define(make.isTextured && !make.isSolid && !make.isSkinned && !IsLit(surface) && surface != Shader::Text, "PAINTED");
    const std::string fragment = surface == Shader::ShadowCaster ? kNothing : defines + kFragmentStart + FragmentOf(surface);
    program = std::make_unique<gl::Program>(std::string(EnumName(make.shader)), defines + kVertex, fragment);
    return *program;
}

}   // namespace engine
