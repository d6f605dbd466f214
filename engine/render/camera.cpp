#include "engine/render/camera.h"

#include <algorithm>

#include "engine/render/drawing.h"
#include "engine/render/graphics.h"
#include "engine/scene/scenes.h"
#include "engine/scene/value_types.h"

namespace engine {

static std::vector<Camera*>& Cameras() {
    static std::vector<Camera*> cameras;
    return cameras;
}

static std::vector<SunLight*>& Suns() {
    static std::vector<SunLight*> suns;
    return suns;
}

static std::vector<Sky*>& Skies() {
    static std::vector<Sky*> skies;
    return skies;
}

void Camera::Describe(Fields<Camera>& f) {
    f("depth", &Camera::depth);
    f("layers", &Camera::layers).type = &LayerMaskType();
    f("clear", &Camera::clear);
    f("background", &Camera::background);
    f("skyTop", &Camera::skyTop);
    f("isOrthographic", &Camera::isOrthographic);
    f("orthographicSize", &Camera::orthographicSize).Range(0.001, 1e6);
    f("fieldOfView", &Camera::fieldOfView).Range(1, 179);
    f("nearest", &Camera::nearest);
    f("farthest", &Camera::farthest);
    f("viewport", &Camera::viewport);
    f("drawsShadows", &Camera::drawsShadows);
    f("sun", &Camera::sun);
}

void Camera::OnEnable() { Cameras().push_back(this); }
void Camera::OnDisable() { std::erase(Cameras(), this); }

const std::vector<Camera*>& Camera::All() {
    // Depths change while cameras live; the list is short and nearly always in order.
    auto& cameras = Cameras();
    for (std::size_t i = 1; i < cameras.size(); ++i)
        for (std::size_t k = i; k > 0 && cameras[k]->depth < cameras[k - 1]->depth; --k) std::swap(cameras[k], cameras[k - 1]);
    return cameras;
}

Camera* Camera::Main() {
    for (Camera* camera : All())
        if (camera->Owner().tag == "MainCamera") return camera;
    return nullptr;
}

Vec2 Camera::TargetSize() const { return target ? Vec2(target->Width(), target->Height()) : Graphics::ScreenSize(); }

Area Camera::PixelRect() const {
    const Vec2 size = TargetSize();
    return {viewport.x * size.x, viewport.y * size.y, viewport.width * size.x, viewport.height * size.y};
}

void Camera::SetPixelRect(const Area& pixels) {
    const Vec2 size = TargetSize();
    viewport = {pixels.x / size.x, pixels.y / size.y, pixels.width / size.x, pixels.height / size.y};
}

Mat4 Camera::View() const { return glm::inverse(Placement(Owner().Position(), Owner().Rotation(), Vec3(1))); }

Mat4 Camera::Projection() const {
    const Area pixels = PixelRect();
    const float aspect = pixels.width > 0 && pixels.height > 0 ? pixels.width / pixels.height : 1;
    return isOrthographic ? Orthographic(orthographicSize, aspect, nearest, farthest) : Perspective(fieldOfView, aspect, nearest, farthest);
}

Vec3 Camera::WorldToViewport(Vec3 point) const {
    const Vec3 seen = View() * Vec4(point, 1);
    const Mat4 projection = Projection();
    const float distance = isOrthographic || seen.z == 0 ? 1 : seen.z;
    return {seen.x * projection[0][0] / distance / 2 + 0.5f, seen.y * projection[1][1] / distance / 2 + 0.5f, seen.z};
}

Vec3 Camera::WorldToScreen(Vec3 point) const {
    const Vec3 share = WorldToViewport(point);
    const Area pixels = PixelRect();
    return {pixels.x + share.x * pixels.width, pixels.y + share.y * pixels.height, share.z};
}

Vec3 Camera::ScreenToWorld(Vec3 point) const {
    const Area pixels = PixelRect();
    const Mat4 projection = Projection();
    const float distance = isOrthographic ? 1 : point.z;
    const Vec2 share{(point.x - pixels.x) / pixels.width, (point.y - pixels.y) / pixels.height};
    const Vec3 seen{(share.x * 2 - 1) * distance / projection[0][0], (share.y * 2 - 1) * distance / projection[1][1], point.z};
    return Owner().Position() + Owner().Rotation() * seen;
}

Camera::Ray Camera::ScreenRay(Vec2 point) const {
    const Vec3 from = ScreenToWorld(Vec3(point, nearest));
    return {from, isOrthographic ? Owner().Forward() : Normalized(from - Owner().Position())};
}

void Camera::DrawNow() { DrawCamera(*this); }

void SunLight::Describe(Fields<SunLight>& f) {
    f("light", &SunLight::light);
    f("shade", &SunLight::shade);
    f("rim", &SunLight::rim);
    f("rimStrength", &SunLight::rimStrength);
    f("shadowDistance", &SunLight::shadowDistance).Range(1, 1000);
}

void SunLight::OnEnable() { Suns().push_back(this); }
void SunLight::OnDisable() { std::erase(Suns(), this); }
SunLight* SunLight::Current() {
    const auto active =
        std::find_if(Suns().begin(), Suns().end(), [](const SunLight* sun) { return sun->Owner().GetScene() == &Scenes::Active(); });
    return active != Suns().end() ? *active : Suns().empty() ? nullptr : Suns().front();
}

void Sky::Describe(Fields<Sky>& f) {
    f("top", &Sky::top);
    f("glow", &Sky::glow);
    f("covers", &Sky::covers);
}

void Sky::OnEnable() { Skies().push_back(this); }
void Sky::OnDisable() { std::erase(Skies(), this); }
const Sky* Sky::Current() {
    const auto covering = std::ranges::find_if(Skies(), &Sky::covers);
    return covering != Skies().end() ? *covering : Skies().empty() ? nullptr : Skies().back();
}

RenderQuality& Quality() {
    static RenderQuality quality;
    return quality;
}

}   // namespace engine
