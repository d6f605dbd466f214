/*
 * Builds one canvas of the stack, with its camera on a child object, and keeps what is shown on
 * it. Init must follow Create, and runs again each time the canvas comes out of the pool, since
 * depth, order and reference size belong to one use. Panels become children of the canvas, while
 * extra cameras stay where they are and are only listed.
 */
#include "game/ui/norl_ui_canvas.h"

#include "game/core/layer.h"
#include "game/ui/norl_ui_camera.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

NorlUICanvas& NorlUICanvas::Create(const std::string& name) {
    Object& made = Object::Create(name);
    made.Add<Rect>();
    return made.Add<NorlUICanvas>();
}

void NorlUICanvas::OnCreate() {
    Owner().layer = Layer::UINum;
    Object& eye = Object::Create("Camera", &Owner());
    eye.SetLocalPosition({0, 0, -500});
    eye.layer = Layer::UINum;
    Camera& camera = eye.Add<Camera>();
    // What the cameras of lower depth have drawn stays visible below this canvas.
    camera.clear = Camera::Clear::Nothing;
    camera.isOrthographic = true;
    camera.layers = Layer::UI;
    camera.drawsShadows = false;
    cam = camera;
    canvas = Owner().Add<Canvas>();
    canvas->camera = camera;
}

void NorlUICanvas::Init(float depth, bool isOverlay, NorlUIPanelSortOrder sortOrder) {
    const NorlUIManager& manager = *NorlUIManager::Instance();
    overlay = isOverlay;
    overlaySortOrder = sortOrder;
    Owner().SetLocalPlace(Vec3(0), kNoRotation, Vec3(1));
    Rect& rect = Owner().GetOrAdd<Rect>();
    rect.SetAnchor({Vec2(0), Vec2(1)});
    rect.SetSizeDelta(Vec2(0));
    canvas->match = manager.MatchWidthOrHeight;
    canvas->referenceSize = {manager.ReferenceScreenWidth, manager.ReferenceScreenHeight};
    cam->depth = depth;
    Canvas::FitAll();
}

void NorlUICanvas::AddPanel(NorlUIPanel& panel) {
    panel.Owner().SetParent(&Owner());
    panels.push_back(panel);
}

void NorlUICanvas::RemovePanel(NorlUIPanel& panel) {
    // The panel goes back under its GUI only if it stood here, so the manager can ask every canvas
    // in turn.
    if (std::erase(panels, Ref<NorlUIPanel>(panel)) && panel.NorlUI()) panel.Owner().SetParent(&panel.NorlUI()->Owner());
}

void NorlUICanvas::AddExtraCamera(NorlUICamera& extraCamera) {
    // Needs the camera that NorlUICamera::Init finds. The depth is worked out before the camera is
    // listed: on an empty canvas of depth 5 the first gets 6, the next 7.
    extraCamera.Cam()->depth = cam->depth + static_cast<float>(GetTotalCameraDepth());
    extraCameras.push_back(extraCamera);
}

void NorlUICanvas::RemoveExtraCamera(NorlUICamera& extraCamera) { std::erase(extraCameras, Ref<NorlUICamera>(extraCamera)); }

}   // namespace korvanta
