#pragma once
#include "engine/canvas/rect.h"
#include "engine/render/camera.h"
#include "game/core/engine.h"
#include "game/ui/norl_ui_panel.h"

namespace korvanta {

// Shows 3D things between the panels of a GUI, whose root lists it.
class NorlUICamera final : public Component {
public:
    static void Describe(Fields<NorlUICamera>& f);
    void OnFrame() override;

    bool usePanelSortOrder = true;   // off: it stays out of the stack and keeps its own depth
    NorlUIPanelSortOrder panelSortOrder = NorlUIPanelSortOrder::Plus1;
    bool overlay = false;
    bool useUIRectAsReference = false;   // shows its picture just where that rect is
    Ref<Rect> uiRectReference;
    bool useRectVisibility = true;   // and only while it is shown

    void Init();   // remembers it as designed
    void RestoreValues();
    void AutoAdjustCamera();   // to the screen
    void AutoAdjustByResolution() { RestoreValues(), AutoAdjustCamera(); }
    Camera* Cam() const { return cam.Get(); }

private:
    void FitToRect();
    void FitToScreen();

    Ref<Camera> cam;
    Vec3 originalPos{0};
    float originalOrthoSize = 0;
    Area originalRect{0, 0, 1, 1};
};

}   // namespace korvanta
