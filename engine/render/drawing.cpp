#include "engine/render/drawing.h"

#include "engine/base/clock.h"
#include "engine/render/gl/context.h"
#include "engine/render/gl/device.h"
#include "engine/render/graphics.h"
#include "engine/render/overlays.h"
#include "engine/render/shadow_map.h"
#include "engine/scene/world.h"

namespace engine {

namespace {

gl::Pixels WholePixels(const Area& area) {
    const int x = RoundToInt(area.x), y = RoundToInt(area.y);
    return {x, y, RoundToInt(area.Right()) - x, RoundToInt(area.Top()) - y};
}

// Where the solid world is drawn when it needs more or fewer pixels than the screen has. One for each size in use.
struct Stage {
    gl::FramebufferName framebuffer;   // with several samples for each pixel
    gl::RenderbufferName color, depth;
    int samples = 1;
    std::unique_ptr<RenderTexture> plain;
    double lastUse = 0;

    unsigned Framebuffer() { return samples > 1 ? framebuffer.Get() : plain->Framebuffer(); }
};

std::vector<Stage>& Stages() {
    static auto* stages = new std::vector<Stage>;
    return *stages;
}

Stage& FindStage(int width, int height, int samples) {
    auto& stages = Stages();
    auto found = std::find_if(stages.begin(), stages.end(), [&](const Stage& stage) {
        return stage.plain->Width() == width && stage.plain->Height() == height && stage.samples == samples &&
               (samples == 1 || stage.framebuffer.Get());
    });
    if (found == stages.end()) {
        found = stages.emplace(stages.end());
        found->plain = std::make_unique<RenderTexture>(width, height);
        found->samples = samples;
        if (samples > 1)
            gl::BuildSampledTarget(found->framebuffer.Make(), found->color.Make(), found->depth.Make(), width, height, samples);
    }
    found->lastUse = Clock::UnscaledNow();
    return *found;
}

// They are as large as the screen, and each size of the window needs its own.
void DropOldStages() {
    std::erase_if(Stages(), [](const Stage& stage) { return stage.lastUse < Clock::UnscaledNow() - 1; });
}

Color Premultiplied(const Color& c) { return {c.r * c.a, c.g * c.a, c.b * c.a, c.a}; }

// How high on the view, from -1 to 1, something lies that is so many degrees above the horizon.
float HeightInView(const Camera& camera, float degrees) {
    const float up = glm::degrees(std::asin(Clamp(camera.Owner().Forward().y, -1, 1)));
    return std::tan(glm::radians(Clamp(degrees - up, -85, 85))) / std::tan(glm::radians(camera.fieldOfView / 2));
}

// What a view is cleared to. Below the horizon there is nothing but the sky's glow.
Color Background(const Camera& camera) {
    const Sky* const evening = Sky::Current();
    return camera.clear == Camera::Clear::Sky && evening ? evening->glow : camera.background;
}

// The glow lies where the ground ends, and is gone at a fixed height above that, wherever the camera looks: grounds are
// small worlds, whose edge one sees from above. The sky is behind everything, so only what is left of the view is drawn.
void DrawSky(const Camera& camera) {
    constexpr float kGlowHeight = 11, kGround = 80;   // degrees, metres
    static Mesh& sky = *new Mesh;
    const Sky* const evening = Sky::Current();
    const auto top = ToBytes(evening ? evening->top : camera.skyTop), glow = ToBytes(Background(camera));
    const float edge = -glm::degrees(std::atan(std::max(0.0f, camera.Owner().Position().y) / kGround));
    const float horizon = camera.isOrthographic ? -1 : HeightInView(camera, edge);
    if (horizon >= 1) return;
    const float dark = camera.isOrthographic ? 1 : HeightInView(camera, edge + kGlowHeight);
    if (sky.vertices.empty() || sky.vertices[0].color != top || sky.vertices[4].color != glow || sky.vertices[2].position.y != dark ||
        sky.vertices[4].position.y != horizon) {
        sky.vertices.clear();
        for (const float y : {std::max(1.0f, dark), dark, horizon})
            for (const float x : {-1.0f, 1.0f}) sky.vertices.push_back({.position = {x, y, 1}, .color = y >= dark ? top : glow});
        sky.triangles = {0, 1, 3, 0, 3, 2, 2, 3, 5, 2, 5, 4};
        sky.Apply(true);
    }
    gl::Program& program = ProgramFor({.shader = Shader::Unlit, .isSolid = true});
    program.Use();
    program.Set(gl::Value::viewProjection, Mat4(1));
    program.Set(gl::Value::place, Mat4(1));
    program.Set(gl::Value::tint, Vec4(1));
    program.preparedFor = 0;
    gl::SetState({.writesDepth = false});
    gl::DrawTriangles(sky.Handle(), 0, sky.triangles.size(), false);
}

DrawList::Light LightOf(const SunLight& sun, Vec3 toSun) {
    DrawList::Light light;
    light.toSun = toSun;
    light.light = {sun.light.r, sun.light.g, sun.light.b, 1};
    light.shade = {sun.shade.r, sun.shade.g, sun.shade.b, 1};
    light.rim = Vec4(sun.rim.r, sun.rim.g, sun.rim.b, 0) * sun.rimStrength;
    return light;
}

void DrawWorld(const Camera& camera, DrawList& list, const DrawList::Light& light) {
    list.DrawSolid(light);
    if (camera.clear == Camera::Clear::Sky) DrawSky(camera);
    list.DrawBlended(light);
}

void ClearFor(const Camera& camera, const gl::Pixels& part) {
    if (camera.clear == Camera::Clear::Nothing) return;
    gl::ClearDepth(&part);
    if (camera.clear != Camera::Clear::Depth) gl::ClearColor(Premultiplied(Background(camera)), &part);
}

bool CoversScreen(const Camera& camera) {
    return !camera.target && camera.viewport == Area{0, 0, 1, 1} &&
           (camera.clear == Camera::Clear::Sky || (camera.clear == Camera::Clear::Color && camera.background.a == 1));
}

}   // namespace

void DrawCamera(Camera& camera) {
    const gl::Pixels pixels = WholePixels(camera.PixelRect());
    if (!Graphics::IsOpen() || pixels.width < 1 || pixels.height < 1) return;
    const unsigned target = camera.target ? camera.target->Framebuffer() : Graphics::Screen().Framebuffer();

    static DrawList& list = *new DrawList;
    list.Clear();
    const Object& owner = camera.Owner();
    list.view = {camera.Projection() * camera.View(), owner.Position(), owner.Right(), owner.Up(), owner.Forward(), camera.isOrthographic};
    const Frustum frustum(list.view.viewProjection);
    for (Renderer* renderer : Renderer::All())
        if (!renderer->isHidden && (camera.layers >> renderer->Owner().layer & 1) && !renderer->Owner().IsVeiled() &&
            frustum.Sees(renderer->WorldBounds()))
            World::Guard(*renderer, "drawing", [&] { renderer->Draw(list); });

    // Without a sun of its own a scene is lit from the left front of somebody who looks along +z.
    static const SunLight* const standard = new SunLight;
    const SunLight* sun = camera.sun ? camera.sun.Get() : SunLight::Current();
    DrawList::Light light = LightOf(sun ? *sun : *standard, sun ? -sun->Owner().Forward() : Normalized({-0.55f, 0.72f, -0.42f}));
    const bool isLit = list.NeedsSunlight();
    if (isLit && camera.drawsShadows && Quality().shadows != ShadowQuality::Off)
        DrawShadowMap(camera, list.view.viewProjection, sun ? *sun : *standard, light);

    const float scale = camera.target ? 1 : Clamp(Quality().resolutionScale, 0.25f, 1);
    const int samples = std::max(1, Quality().samples);
    const bool isOpaque = camera.clear == Camera::Clear::Sky || (camera.clear == Camera::Clear::Color && camera.background.a == 1);
    if (list.IsEmpty() || (scale == 1 && samples == 1)) {
        gl::DrawInto(target, pixels);
        ClearFor(camera, pixels);
        DrawWorld(camera, list, light);
    } else {
        const int width = std::max(1, RoundToInt(static_cast<float>(pixels.width) * scale)),
                  height = std::max(1, RoundToInt(static_cast<float>(pixels.height) * scale));
        const gl::Pixels whole{0, 0, width, height};
        Stage& stage = FindStage(width, height, samples);
        gl::DrawInto(stage.Framebuffer(), whole);
        gl::ClearDepth();
        gl::ClearColor(isOpaque ? Background(camera) : Color{0, 0, 0, 0});
        DrawWorld(camera, list, light);
        // OpenGL ES copies several samples to the very place that they have here, and nowhere else.
        const bool canMove = samples == 1 || gl::IsDesktop() || (pixels.x == 0 && pixels.y == 0);
        if (isOpaque && scale == 1 && canMove) {
            gl::Copy(stage.Framebuffer(), whole, target, pixels);
        } else {
            if (samples > 1) gl::Copy(stage.Framebuffer(), whole, stage.plain->Framebuffer(), whole);
            gl::DrawInto(target, pixels);
            ClearFor(camera, pixels);
            PaintWhole(*stage.plain);
        }
    }
    gl::DrawInto(target, pixels);
    PaintOverlays(camera);
}

void DrawFrame() {
    if (!Graphics::IsOpen()) return;
    gl::ForgetState();
    DropOldStages();
    Texture::ReleaseUnseen();
    // What no camera clears must not show the frame before. A clear that another follows would cost as much as that.
    const auto& cameras = Camera::All();
    const auto first = std::find_if(cameras.begin(), cameras.end(), [](const Camera* camera) { return !camera->target; });
    if (Graphics::IsScreenDrawn() && (first == cameras.end() || !CoversScreen(**first))) Graphics::Screen().Clear({0, 0, 0, 1});
    for (Camera* camera : cameras)
        if (camera->target || Graphics::IsScreenDrawn()) DrawCamera(*camera);
    if (!Graphics::IsScreenDrawn()) return;
    gl::DrawInto(Graphics::Screen().Framebuffer(), {0, 0, Graphics::Screen().Width(), Graphics::Screen().Height()});
    PaintScreenOverlay();
}

}   // namespace engine
