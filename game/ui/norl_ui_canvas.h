#pragma once
#include <string>
#include <vector>

#include "engine/canvas/canvas.h"
#include "engine/render/camera.h"
#include "game/core/engine.h"
#include "game/ui/norl_ui_panel.h"

namespace korvanta {

class NorlUICamera;

// One layer of the stack that all panels are drawn on, with a camera of its own that clears nothing.
class NorlUICanvas final : public Component {
public:
    static NorlUICanvas& Create(const std::string& name);
    void OnCreate() override;

    void Init(float depth, bool isOverlay, NorlUIPanelSortOrder sortOrder);
    void AddPanel(NorlUIPanel& panel);
    void RemovePanel(NorlUIPanel& panel);
    void AddExtraCamera(NorlUICamera& extraCamera);
    void RemoveExtraCamera(NorlUICamera& extraCamera);

    bool Empty() const { return panels.empty() && extraCameras.empty(); }
    bool HasCameras() const { return !extraCameras.empty(); }
    int GetTotalCameraDepth() const { return static_cast<int>(extraCameras.size()) + 1; }

    Ref<Canvas> canvas;
    Ref<Camera> cam;
    std::vector<Ref<NorlUIPanel>> panels;          // the last lies on top
    std::vector<Ref<NorlUICamera>> extraCameras;   // seen above the panels
    bool overlay = false;
    NorlUIPanelSortOrder overlaySortOrder = NorlUIPanelSortOrder::Default;
};

}   // namespace korvanta
