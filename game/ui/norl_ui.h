#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "engine/scene/component.h"
#include "engine/scene/object.h"
#include "game/core/engine.h"

namespace korvanta {

class NorlUICamera;
class NorlUIPanel;
class NorlUITransition;

// What a screen or popup is shown with. Derive for those that need more; the caller makes it, all share it.
class NorlUIScreenParameters {
public:
    virtual ~NorlUIScreenParameters() = default;
};
using NorlUIParameters = std::shared_ptr<NorlUIScreenParameters>;   // may be null everywhere

struct NorlUIEvent {
    Ref<Tracked> Target;
    std::string Name;
};

// The root of every screen and popup. Its panels are drawn on the manager's canvases, not below it.
class NorlUI final : public Component {
public:
    static void Describe(Fields<NorlUI>& f);
    void OnCreate() override;
    void OnDestroy() override { RemovePanelsAndCamerasFromManager(); }

    // How it behaves
    bool AlwaysVisible = false;          // never hidden because of others
    bool AlwaysCheckEvents = false;      // never loses its input because of others
    bool SaveStateOnTransition = true;   // "back" brings it back as it was
    bool RestorePanelsOnHide = true;     // hidden, it leaves the canvases
    bool Precreate = false;              // made, hidden, when the game starts
    bool DestroyOnHide = true;           // each showing begins anew
    std::vector<Ref<NorlUICamera>> extraCameras;

    // What screens and popups hear
    Event<NorlUI&, const NorlUIParameters&> InitEvent;
    Event<NorlUI&> RefreshEvent, DestroyEvent, AboutToBeHiddenEvent;

    const std::vector<Ref<NorlUIPanel>>& Panels() const { return panels; }
    const std::vector<Ref<NorlUITransition>>& ChildTransitions() const { return childTransitions; }   // its own and its direct children's
    bool CheckEvents() const { return checkEvents; }                                                  // accepts input
    bool Active() const { return Owner().IsActiveSelf(); }
    bool Initialized() const { return initialized; }
    bool IsPopup() const;
    const std::string& LocaleXML() const { return guiName.empty() ? Owner().Name() : guiName; }   // the table of its texts

    // For the manager and the screen flow
    void SetName(const std::string& name);
    void SetActive(bool active);   // also what has gone from one that is active comes back
    void SetCheckEvents(bool value);
    void DispatchInitNorlUI(const NorlUIParameters& parameters);
    void DispatchRefreshNorlUI() { Tell(RefreshEvent); }
    void DispatchDestroyNorlUI() { Tell(DestroyEvent); }
    void DispatchAboutToBeHidden() { Tell(AboutToBeHiddenEvent); }
    void SaveTransitionStates();   // remembers what is shown, so that it can appear again
    void RestoreTransitionStates();
    void ClearTransitionStates();
    bool IsWaitingTransition() const;
    void UpdateChildTransitions();
    void AddPanelsAndCamerasToManager();
    void RemovePanelsAndCamerasFromManager();
    void AutoAdjustByResolution();
    void Destroy();

private:
    void Tell(const Event<NorlUI&>& event);
    void BringBack();

    std::vector<Ref<NorlUITransition>> restoreTransitions, childTransitions;
    std::vector<Ref<NorlUIPanel>> panels;
    std::string guiName;
    bool initialized = false, checkEvents = true, panelsAndCamerasInManager = false;
};

}   // namespace korvanta
