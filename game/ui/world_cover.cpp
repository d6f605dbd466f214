/*
 * Blanks the main camera while at least one cover is enabled and restores it when the last one
 * goes. A second cover changes nothing, so the saved settings stay those from before the first.
 */
#include "game/ui/world_cover.h"

namespace korvanta {

namespace {

int covers = 0;   // that are there now
struct {
    Ref<Camera> camera;
    std::uint32_t layers = 0;
    Camera::Clear clear = Camera::Clear::Color;
    bool drawsShadows = false;
} before;

}   // namespace

void WorldCover::OnEnable() {
    Camera* camera = ++covers == 1 ? Camera::Main() : nullptr;
    if (!camera) return;
    before = {camera, camera->layers, camera->clear, camera->drawsShadows};
    camera->layers = 0, camera->clear = Camera::Clear::Color, camera->drawsShadows = false;
}

void WorldCover::OnDisable() {
    Camera* camera = --covers == 0 ? before.camera.Get() : nullptr;
    if (camera) camera->layers = before.layers, camera->clear = before.clear, camera->drawsShadows = before.drawsShadows;
}

}   // namespace korvanta
