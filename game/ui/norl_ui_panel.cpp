#include "game/ui/norl_ui_panel.h"

#include "engine/scene/value_types.h"
#include "game/ui/norl_ui_canvas.h"
#include "game/ui/screen_helpers.h"
#include "game/ui/texts/norl_ui_text_root.h"

namespace korvanta {

void NorlUIPanel::Describe(Fields<NorlUIPanel>& f) {
    f("sortOrder", &NorlUIPanel::sortOrder);
    f("overlay", &NorlUIPanel::overlay);
    f("iPhoneXResizeEnabled", &NorlUIPanel::iPhoneXResizeEnabled);
    f("iPhoneXResizeBottom", &NorlUIPanel::iPhoneXResizeBottom);
}

void NorlUIPanel::OnCreate() {
    InitCanvasGroup();
    if (!iPhoneXResizeEnabled) return;
    auto& resizer = Owner().GetOrAdd<iPhoneXPanelResizer>();
    resizer.resizeBottom = iPhoneXResizeBottom;
    resizer.Resize();
}

void NorlUIPanel::InitCanvasGroup() {
    if (canvasGroup) return;
    canvasGroup = Owner().GetOrAdd<CanvasGroup>();
    canvasGroup->interactable = canvasGroup->blocksRaycasts = true;
    canvasGroup->ignoresParentGroups = false;
    canvasGroup->alpha = 1;
}

void NorlUIPanel::Init(korvanta::NorlUI& owner) {
    norlUI = owner;
    InitCanvasGroup();
    // Its texts must find their table from the canvas too.
    if (auto* root = owner.Owner().Get<NorlUITextRoot>()) Owner().Add<NorlUITextRoot>().proxyTo = root;
}

void NorlUIPanel::SetCheckEvents(bool value) {
    InitCanvasGroup();
    canvasGroup->blocksRaycasts = value;
}

NorlUICanvas* NorlUIPanel::Canvas() const {
    const Object* parent = Owner().Parent();
    return parent ? parent->Get<NorlUICanvas>() : nullptr;
}

}   // namespace korvanta
