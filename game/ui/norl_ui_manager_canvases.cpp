/*
 * Puts panels and extra cameras on canvases, and adds a canvas when the topmost one of the right
 * kind is missing or cannot take them. AddCanvas prefers the pool and inserts by kind and order;
 * UpdateCanvases gives empty canvases back and numbers the depths anew. The list runs from bottom
 * to top, so searches for the topmost go through it backwards. SetUpCanvases must run first, as it
 * makes the normal canvas that stays at index 0. The last methods notice a new screen size and
 * pass it on to the GUIs.
 */
#include "engine/render/graphics.h"
#include "game/ui/norl_ui_camera.h"
#include "game/ui/norl_ui_canvas.h"
#include "game/ui/norl_ui_manager.h"

// The stack of canvases: normal ones first, then overlays by their order. The first stays for ever; the others go
// back to the pool when nothing stands on them. Depths run upwards without gaps.
namespace korvanta {

static constexpr int kPooledCanvases = 10;
static const std::string kPooledName = "_CanvasDisabled";

void NorlUIManager::SetUpCanvases() {
    // A scene may lay out screens on the manager itself while it is being made.
    if (auto* designed = Owner().Get<Canvas>()) {
        // Taken over before that canvas goes, since Init hands this value to every canvas made
        // from now on.
        MatchWidthOrHeight = designed->match;
        DestroyNow(*designed);
    }
    Owner().SetLocalScale(Vec3(1));
    // The list is still empty, so this one gets StartingCameraDepth.
    AddCanvas(false, NorlUIPanelSortOrder::Default);
    for (int i = 0; i < kPooledCanvases; ++i) {
        NorlUICanvas& canvas = NorlUICanvas::Create(kPooledName);
        canvas.Owner().SetActive(false);
        canvas.Owner().SetParent(&Owner());
        canvasesPool.push_back(canvas);
    }
}

NorlUICanvas& NorlUIManager::AddCanvas(bool overlay, NorlUIPanelSortOrder overlaySortOrder) {
    // The number goes up with each use, also for canvases from the pool, so names such as
    // _CanvasOverlay3 do not return.
    const std::string name = "_Canvas" + std::string(overlay ? "Overlay" : "") + std::to_string(nextCanvasId++);
    Ref<NorlUICanvas> canvas;
    if (canvasesPool.empty()) {
        canvas = NorlUICanvas::Create(name);
    } else {
        canvas = canvasesPool.back();
        canvasesPool.pop_back();
        canvas->Owner().SetActive(true);
        canvas->Owner().SetName(name);
    }
    canvas->Owner().SetParent(&Owner());
    // The depth must be asked for before the canvas is inserted, as it is worked out from the
    // topmost one in the list.
    canvas->Init(GetNextCanvasDepth(), overlay, overlaySortOrder);

    auto place = canvases.end();
    // With a normal canvas and overlays of a lower and a higher order in the stack, a new normal
    // one goes in second place. A new overlay of the lower order goes between the two overlays,
    // above its equal.
    const auto belongsBelow = [&](const NorlUICanvas& other) {
        return other.overlay && (!overlay || other.overlaySortOrder > overlaySortOrder);
    };
    while (place != canvases.begin() && belongsBelow(**std::prev(place))) --place;
    // Must be read before the insertion, which makes the iterator invalid.
    const bool isLast = place == canvases.end();
    canvases.insert(place, canvas);
    // A normal canvas on top already has its right depth from Init. One put further down moves
    // those above it, so all are numbered again.
    if (overlay || !isLast) UpdateCanvases(false);
    return *canvas;
}

float NorlUIManager::GetNextCanvasDepth() const {
    // A topmost canvas of depth 3 with two extra cameras takes up 3, 4 and 5, so the next one gets
    // 6.
    return canvases.empty() ? StartingCameraDepth
                            : canvases.back()->cam->depth + static_cast<float>(canvases.back()->GetTotalCameraDepth());
}

void NorlUIManager::UpdateCanvases(bool removeEmpty) {
    // Goes backwards, so that erasing does not shift canvases still to be looked at, and stops
    // before index 0.
    for (std::size_t i = canvases.size(); removeEmpty && i-- > 1;) {
        const Ref<NorlUICanvas> canvas = canvases[i];
        if (!canvas->Empty()) continue;
        canvas->Owner().SetActive(false);
        canvas->Owner().SetName(kPooledName);
        canvasesPool.push_back(canvas);
        canvases.erase(canvases.begin() + static_cast<std::ptrdiff_t>(i));
    }
    // With a start of 1 and one extra camera on the first canvas, that canvas gets 1, its camera 2
    // and the next canvas 3.
    float depth = StartingCameraDepth;
    for (const auto& canvas : canvases) {
        canvas->cam->depth = depth++;
        for (const auto& camera : canvas->extraCameras) {
            if (camera) camera->Cam()->depth = depth;
            // An entry whose camera is gone still uses up a depth, as GetTotalCameraDepth counts
            // it too.
            ++depth;
        }
    }
}

NorlUICanvas* NorlUIManager::GetLastOverlayCanvas(NorlUIPanelSortOrder overlaySortOrder) const {
    for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas)
        if ((*canvas)->overlay && (*canvas)->overlaySortOrder == overlaySortOrder) return canvas->Get();
    return nullptr;
}

NorlUICanvas* NorlUIManager::GetLastNotOverlayCanvas() const {
    for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas)
        if (!(*canvas)->overlay) return canvas->Get();
    return nullptr;
}

void NorlUIManager::AddPanelToCanvas(NorlUIPanel& panel) {
    NorlUICanvas* canvas = panel.overlay ? GetLastOverlayCanvas(panel.sortOrder) : GetLastNotOverlayCanvas();
    // Extra cameras are drawn above the panels of their canvas, so a later panel needs a new
    // canvas to cover them.
    if (!canvas || canvas->HasCameras())
        canvas = &AddCanvas(panel.overlay, panel.overlay ? panel.sortOrder : NorlUIPanelSortOrder::Default);
    canvas->AddPanel(panel);
}

void NorlUIManager::RemovePanelFromCanvas(NorlUIPanel& panel) {
    // The panel does not say where it stands, so each canvas is asked; those without it do
    // nothing.
    for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas) (*canvas)->RemovePanel(panel);
    if (std::ranges::any_of(canvases, [](const auto& canvas) { return canvas->Empty(); })) UpdateCanvases(true);
}

void NorlUIManager::AddCameraToCanvas(NorlUICamera& camera) {
    // Each camera gets a new canvas, even if the topmost one is free. It must be listed there
    // before the update below, which would otherwise take the canvas back as empty.
    AddCanvas(camera.overlay, camera.panelSortOrder).AddExtraCamera(camera);
    UpdateCanvases(true);
}

void NorlUIManager::RemoveCameraFromCanvas(NorlUICamera& camera) {
    for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas) (*canvas)->RemoveExtraCamera(camera);
    // The canvas that held the camera goes back to the pool if no panel stands on it, and the
    // depths close up.
    UpdateCanvases(true);
}

NorlUICanvas* NorlUIManager::GetParentCanvas(const Object* go) const { return go ? go->GetAbove<NorlUICanvas>() : nullptr; }

Camera* NorlUIManager::GetParentCanvasCamera(const Object* go) const {
    const NorlUICanvas* canvas = GetParentCanvas(go);
    // Objects that stand on no canvas are measured with the topmost normal one.
    if (!canvas) canvas = GetLastNotOverlayCanvas();
    return canvas ? canvas->cam.Get() : nullptr;
}

// --- the screen's size ---

bool NorlUIManager::ResolutionChanged() const { return lastScreenSize != Graphics::ScreenSize(); }
void NorlUIManager::UpdateCurrentResolutionValues() { lastScreenSize = Graphics::ScreenSize(); }

void NorlUIManager::AdjustScaleAndPos() {
    // Hidden GUIs are adjusted as well, so they fit when they are shown again.
    for (const auto& [name, gui] : GetActiveGUIs())
        if (gui) gui->AutoAdjustByResolution();
}

}   // namespace korvanta
