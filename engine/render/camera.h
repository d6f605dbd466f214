#pragma once
#include <cstdint>
#include <memory>

#include "engine/render/texture.h"
#include "engine/scene/component.h"
#include "engine/scene/object.h"

namespace engine {

class SunLight;

// Sees the layers of its mask from its object's place. Cameras draw in the order of their depth.
class Camera final : public Component {
public:
    static void Describe(Fields<Camera>& f);
    void OnEnable() override;
    void OnDisable() override;

    static Camera* Main();                      // the active one with the tag "MainCamera"; may be null
    static const std::vector<Camera*>& All();   // active, by depth

    enum class Clear { Sky, Color, Depth, Nothing };

    float depth = 0;
    std::uint32_t layers = 0xFFFFFFFF;
    Clear clear = Clear::Color;
    Color background{0, 0, 0, 1};   // also the sky's glow, as long as there is no Sky
    Color skyTop{0, 0, 0, 1};
    bool isOrthographic = false;
    float orthographicSize = 5;   // half the height
    float fieldOfView = 60;       // vertical
    float nearest = 0.3f, farthest = 1000;
    Area viewport{0, 0, 1, 1};               // as a share of the target
    std::shared_ptr<RenderTexture> target;   // null: the screen
    bool drawsShadows = true;
    Ref<SunLight> sun;   // its own; null: the current one

    Vec2 TargetSize() const;   // in pixels
    Area PixelRect() const;
    void SetPixelRect(const Area& pixels);

    Mat4 View() const;
    Mat4 Projection() const;
    // Screen points are pixels from the bottom left, z the distance from the camera.
    Vec3 WorldToScreen(Vec3 point) const;
    Vec3 ScreenToWorld(Vec3 point) const;
    Vec3 WorldToViewport(Vec3 point) const;
    struct Ray {
        Vec3 origin, direction;
    };
    Ray ScreenRay(Vec2 point) const;

    void DrawNow();   // outside the frame's order, for pictures that code wants at once
};

// The sun shines along its object's forward axis. Shaded parts turn plum, lit parts keep their colour.
class SunLight final : public Component {
public:
    static void Describe(Fields<SunLight>& f);
    void OnEnable() override;
    void OnDisable() override;
    static SunLight* Current();   // of the active scene, else the one that has shone the longest; may be null

    Color light{1.03f, 1, 0.95f, 1}, shade{0.62f, 0.52f, 0.78f, 1};
    Color rim{1, 0.82f, 0.55f, 1};
    float rimStrength = 0.3f;
    float shadowDistance = 40;   // metres around what a camera looks at
};

// The evening over a ground, for all cameras that clear with the sky: dark above, glowing at the horizon.
class Sky final : public Component {
public:
    static void Describe(Fields<Sky>& f);
    void OnEnable() override;
    void OnDisable() override;
    static const Sky* Current();   // the one that came last, unless another covers it; may be null

    Color top{0, 0, 0, 1}, glow{0, 0, 0, 1};
    bool covers = false;
};

enum class ShadowQuality { Off, Hard, Soft };
struct RenderQuality {
    ShadowQuality shadows = ShadowQuality::Soft;
    int shadowMapSize = 2048;
    float resolutionScale = 1;   // of 3D; the canvas stays sharp
    int samples = 4;             // of 3D: smooth edges; 1 is fastest
};
RenderQuality& Quality();

}   // namespace engine
