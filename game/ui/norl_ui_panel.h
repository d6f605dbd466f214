#pragma once
#include <vector>

#include "engine/base/enums.h"
#include "engine/canvas/canvas.h"
#include "engine/scene/component.h"
#include "game/core/engine.h"
#include "game/ui/norl_ui.h"

namespace korvanta {

class NorlUICanvas;

// A GUI adds its panels and cameras in this order, the lowest first; overlays of all GUIs are stacked by it.
enum class NorlUIPanelSortOrder { Minus3 = -3, Minus2, Minus1, Default, Plus1, Plus2, Plus3, Plus4 };

// A part of a GUI that is drawn: a direct child of its root. While shown it stands below a shared canvas.
class NorlUIPanel final : public Component {
public:
    static void Describe(Fields<NorlUIPanel>& f);
    void OnCreate() override;

    NorlUIPanelSortOrder sortOrder = NorlUIPanelSortOrder::Default;
    bool overlay = false;               // above all that is none
    bool iPhoneXResizeEnabled = true;   // keeps clear of the notch; off for panels that do not fill the canvas
    bool iPhoneXResizeBottom = true;

    void Init(korvanta::NorlUI& norlUI);
    void InitCanvasGroup();
    korvanta::NorlUI* NorlUI() const { return norlUI.Get(); }
    bool CheckEvents() const { return canvasGroup && canvasGroup->blocksRaycasts; }
    void SetCheckEvents(bool value);
    NorlUICanvas* Canvas() const;   // null while it stands below its GUI

private:
    Ref<CanvasGroup> canvasGroup;
    Ref<korvanta::NorlUI> norlUI;
};

}   // namespace korvanta

template <> inline constexpr std::pair<int, int> engine::kEnumRange<korvanta::NorlUIPanelSortOrder> = {-3, 4};
