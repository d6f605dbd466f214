/*
 * Runs the life of one screen or popup: it collects its panels at creation, hands them and its
 * extra cameras to the manager's canvases, and takes them back on hiding or destruction. Showing,
 * input and events pass through here to the panels and listeners. Transitions are kept in two
 * lists, one for those of the root and its direct children, one for those to be played again when
 * the screen returns.
 */
#include "game/ui/norl_ui.h"

#include "engine/base/guard.h"
#include "engine/scene/value_types.h"
#include "game/ui/flow/norl_ui_transition.h"
#include "game/ui/norl_ui_camera.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/norl_ui_panel.h"
#include "game/ui/popups/norl_ui_msg_box.h"

namespace korvanta {

void NorlUI::Describe(Fields<NorlUI>& f) {
    f("AlwaysVisible", &NorlUI::AlwaysVisible);
    f("AlwaysCheckEvents", &NorlUI::AlwaysCheckEvents);
    f("SaveStateOnTransition", &NorlUI::SaveStateOnTransition);
    f("RestorePanelsOnHide", &NorlUI::RestorePanelsOnHide);
    f("Precreate", &NorlUI::Precreate);
    f("DestroyOnHide", &NorlUI::DestroyOnHide);
    f("extraCameras", &NorlUI::extraCameras);
}

void NorlUI::OnCreate() {
    if (Precreate && DestroyOnHide) Log::Warning("Precreate and DestroyOnHide are mutually exclusive!");
    for (NorlUIPanel* panel : Owner().GetAllBelow<NorlUIPanel>(true)) {
        if (panel->Owner().Parent() != &Owner()) Log::Error("Panel is not child of GUI! {0}", ToText());
        panels.push_back(panel);
    }
    if (panels.empty()) Log::Error("{0} has no NorlUIPanel: nothing of it is seen", ToText());
    // Must run before the panels go to the canvases: it looks at direct children, and a panel that
    // has moved away is no longer one.
    UpdateChildTransitions();
    for (const auto& panel : panels) panel->Init(*this);
    for (const auto& camera : extraCameras)
        if (camera) camera->Init();
    AddPanelsAndCamerasToManager();
}

bool NorlUI::IsPopup() const { return Owner().Get<NorlUIMsgBox>() != nullptr; }

void NorlUI::SetName(const std::string& name) {
    guiName = name;
    Owner().SetName(name);
}

void NorlUI::SetActive(bool active) {
    // Hiding what is hidden does nothing; showing what is active only replays the intros that have
    // gone out.
    if (Active() == active) return active ? BringBack() : void();
    Owner().SetActive(active);
    // Panels on a canvas are not below this object, so its own switch does not reach them.
    for (const auto& panel : panels)
        if (panel) panel->Owner().SetActive(active);
    // Without RestorePanelsOnHide the panels keep their place on the canvases and are merely
    // inactive.
    if (!RestorePanelsOnHide) return;
    if (active) AddPanelsAndCamerasToManager();
    else RemovePanelsAndCamerasFromManager();
}

void NorlUI::BringBack() {
    for (const auto& transition : childTransitions)
        if (transition && transition->StartOnEnable && transition->IsOnHiddenSide()) transition->StartIntroTransition();
}

void NorlUI::SetCheckEvents(bool value) {
    // Panels hear only of a change, while the enabled state below is set on each call.
    if (value != checkEvents)
        for (const auto& panel : panels)
            if (panel) panel->SetCheckEvents(value);
    checkEvents = value;
    SetEnabled(value);
}

// A screen or popup that fails shows as far as it came: the flow goes on, and the player can leave it.
void NorlUI::DispatchInitNorlUI(const NorlUIParameters& parameters) {
    Guard(Owner().Name(), [&] { InitEvent(*this, parameters); });
    // Set even when a listener failed, since Guard lets the flow carry on.
    initialized = true;
}

void NorlUI::Tell(const Event<NorlUI&>& event) {
    Guard(Owner().Name(), [&] { event(*this); });
}

// --- transitions ---

void NorlUI::UpdateChildTransitions() {
    childTransitions.clear();
    if (auto* own = Owner().Get<NorlUITransition>()) childTransitions.push_back(own);
    const auto& children = Owner().Children();
    // Own transition first, then the children from last to first; deeper ones are left out.
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        if (auto* transition = (*child)->Get<NorlUITransition>()) childTransitions.push_back(transition);
}

void NorlUI::SaveTransitionStates() {
    auto shown = Owner().GetAllBelow<NorlUITransition>();
    // The panels stand on canvases meanwhile.
    for (const auto& panel : panels)
        if (panel && !panel->Owner().IsBelow(Owner()))
            for (NorlUITransition* transition : panel->Owner().GetAllBelow<NorlUITransition>()) shown.push_back(transition);
    // Those with StartOnEnable are left out, as BringBack replays them without this list.
    for (NorlUITransition* transition : shown)
        if (!transition->StartOnEnable && transition->CurrentState == NorlUITransition::States::Show)
            restoreTransitions.push_back(transition);
}

void NorlUI::RestoreTransitionStates() {
    // The list is emptied before the loop, so whatever a starting transition saves goes into a
    // fresh one and does not disturb the iteration.
    for (const auto& transition : std::exchange(restoreTransitions, {}))
        if (transition && transition->ComesBack) transition->StartIntroTransition();
}

void NorlUI::ClearTransitionStates() {
    for (const auto& transition : std::exchange(restoreTransitions, {})) {
        if (transition) transition->StopTransition();
        // Checked again because stopping may have destroyed it.
        if (transition) transition->Reset();
    }
}

bool NorlUI::IsWaitingTransition() const {
    return std::ranges::any_of(childTransitions, [](const auto& transition) { return transition && transition->IsTransitioning(); });
}

// --- canvases ---

void NorlUI::AddPanelsAndCamerasToManager() {
    NorlUIManager* manager = NorlUIManager::Instance();
    // The flag makes repeated calls harmless; with no manager it stays false, so a later call can
    // still add everything.
    if (panelsAndCamerasInManager || !manager) return;
    panelsAndCamerasInManager = true;
    // Adds from the lowest order to the highest, panels before cameras within one. A camera of
    // order 1 thus goes in before a panel of order 2, and an order outside -3 to 4 is never added.
    for (int order = -3; order <= 4; ++order) {
        for (const auto& panel : panels)
            if (panel && static_cast<int>(panel->sortOrder) == order) manager->AddPanelToCanvas(*panel);
        for (const auto& camera : extraCameras)
            if (camera && camera->Cam() && camera->usePanelSortOrder && static_cast<int>(camera->panelSortOrder) == order)
                manager->AddCameraToCanvas(*camera);
    }
}

void NorlUI::RemovePanelsAndCamerasFromManager() {
    if (!panelsAndCamerasInManager) return;
    panelsAndCamerasInManager = false;
    // The flag is cleared first, so this also ends properly when the manager is already gone.
    NorlUIManager* manager = NorlUIManager::IfAny();
    if (!manager) return;
    for (const auto& panel : panels)
        if (panel) manager->RemovePanelFromCanvas(*panel);
    for (const auto& camera : extraCameras)
        if (camera && camera->usePanelSortOrder) manager->RemoveCameraFromCanvas(*camera);
}

void NorlUI::AutoAdjustByResolution() {
    for (const auto& camera : extraCameras)
        if (camera) camera->AutoAdjustByResolution();
}

void NorlUI::Destroy() {
    // OnDestroy calls this again later and finds the flag cleared.
    RemovePanelsAndCamerasFromManager();
    engine::Destroy(Owner());
}

}   // namespace korvanta
