/*
 * Fits a scene camera to the screen or to a rect of the GUI. Init takes the camera from its own
 * object and remembers place, orthographic size and viewport, which RestoreValues puts back. With
 * a reference rect the viewport is worked out anew each frame. Without one FitToScreen scales the
 * values it finds, so they must be restored before it runs again, or the factors pile up;
 * AutoAdjustByResolution does both in that order.
 */
#include "game/ui/norl_ui_camera.h"

#include "engine/render/graphics.h"
#include "engine/scene/value_types.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

void NorlUICamera::Describe(Fields<NorlUICamera>& f) {
    f("usePanelSortOrder", &NorlUICamera::usePanelSortOrder);
    f("panelSortOrder", &NorlUICamera::panelSortOrder);
    f("overlay", &NorlUICamera::overlay);
    f("useUIRectAsReference", &NorlUICamera::useUIRectAsReference);
    f("uiRectReference", &NorlUICamera::uiRectReference);
    f("useRectVisibility", &NorlUICamera::useRectVisibility);
}

void NorlUICamera::OnFrame() {
    if (!cam || !useUIRectAsReference || !uiRectReference) return;
    AutoAdjustCamera();
    if (useRectVisibility) cam->SetEnabled(uiRectReference->Owner().IsActive());
}

void NorlUICamera::Init() {
    cam = Owner().Get<Camera>();
    if (!cam) {
        Log::Error("Missing camera component: {0}", ToText());
        return;
    }
    originalPos = Owner().LocalPosition();
    originalOrthoSize = cam->orthographicSize;
    originalRect = cam->viewport;
    AutoAdjustCamera();
}

void NorlUICamera::RestoreValues() {
    if (!cam) return;
    Owner().SetLocalPosition(originalPos);
    cam->orthographicSize = originalOrthoSize;
    cam->viewport = originalRect;
}

void NorlUICamera::AutoAdjustCamera() {
    if (!cam) return;
    if (useUIRectAsReference && uiRectReference) FitToRect();
    else FitToScreen();
}

void NorlUICamera::FitToRect() {
    // The corners are measured with the camera that draws the rect's canvas, not with the one
    // being fitted. Without such a camera the viewport stays as it was.
    const Camera* view = NorlUIManager::Instance()->GetParentCanvasCamera(&uiRectReference->Owner());
    if (!view) return;
    // Both start at the opposite extreme, so the first corner replaces them.
    Vec2 low(std::numeric_limits<float>::max()), high(std::numeric_limits<float>::lowest());
    for (const Vec3 corner : uiRectReference->WorldCorners()) {
        const Vec2 point(view->WorldToScreen(corner));
        low = glm::min(low, point);
        high = glm::max(high, point);
    }
    const Vec2 screen = Graphics::ScreenSize();
    const Vec2 size = (high - low) / screen;
    // On a 1000 x 500 screen, corners from (250, 100) to (750, 300) give the viewport {0.25, 0.2,
    // 0.5, 0.4}.
    cam->viewport = {low.x / screen.x, low.y / screen.y, size.x, size.y};
}

// What was designed for the reference screen keeps its proportions, by the screen's height.
void NorlUICamera::FitToScreen() {
    const NorlUIManager& manager = *NorlUIManager::Instance();
    const Vec2 screen = Graphics::ScreenSize(), reference{manager.ReferenceScreenWidth, manager.ReferenceScreenHeight};
    Area& view = cam->viewport;
    if (!cam->isOrthographic) {
        if (view == Area{0, 0, 1, 1}) return;
        // Keeps the offset in pixels: 0.5 of a 1024 wide reference is 512, and on a 2048 wide
        // screen 0.25 is 512 again. Width and height keep their share of the screen.
        view.x *= reference.x / screen.x;
        view.y *= reference.y / screen.y;
        return;
    }
    const Vec3 place = Owner().LocalPosition();
    // Moves with the screen on both axes, so x = 100 on a 1024 wide reference becomes 200 on 2048.
    // The distance z is not scaled.
    Owner().SetLocalPosition(Vec3(Vec2(place) / reference * screen, place.z));
    Area pixels = cam->PixelRect();
    if (view.width != 1 || view.x != 0) {
        // With reference 1024 x 768 and width 0.5, a 1920 x 1080 screen gives 512 / 768 * 1080 =
        // 720 pixels, centred at x = 600. The designed x only tells that the view is not full
        // width.
        pixels.width = reference.x * view.width / reference.y * screen.y;
        pixels.x = (screen.x - pixels.width) * 0.5f;
    }
    if (view.height != 1 || view.y != 0) {
        pixels.height = view.height * screen.y;
        pixels.y = (screen.y - pixels.height) * 0.5f;
    }
    cam->SetPixelRect(pixels);
}

}   // namespace korvanta
