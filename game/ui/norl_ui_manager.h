#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/base/event.h"
#include "engine/scene/template.h"
#include "game/core/singleton.h"
#include "game/ui/norl_ui.h"
#include "game/ui/norl_ui_panel.h"
#include "game/ui/texts/language_font.h"

namespace korvanta {

class NorlUICanvas;
class NorlUITransitionManager;
using OnTransitionExecEnd = Callback<bool>;   // with whether there was such a way

// A GUI that somebody wants to see: ActivateGUI({.name = "CupScreen", .parameters = cup})
struct GUIRequest {
    enum class Init { IfNewOrShown, IfNew, Always };   // else it is refreshed, without the parameters

    std::string name;
    NorlUIParameters parameters = nullptr;
    bool disableOthers = false, hideOthers = false;
    Init init = Init::IfNewOrShown;
};

// A way of the screen flow that somebody wants to go: ExecuteTransition({.name = "back"})
struct TransitionRequest {
    std::string name;                        // in any case
    NorlUIParameters parameters = nullptr;   // for the screen that it shows
    bool enqueue = false;                    // waits for the one that runs; else it is lost meanwhile
    OnTransitionExecEnd onEnd = {};
};

// Every screen and popup by name: makes them, shows them, hides them, and keeps the canvases they are drawn on.
class NorlUIManager final : public SceneSingleton<NorlUIManager> {
public:
    static void Describe(Fields<NorlUIManager>& f);
    void OnFrame() override;
    void OnLateFrame() override;

    static constexpr std::string_view GUICommonPrefabsDir = "NorlUI/Prefabs", GUIPrefabsDir = "NorlUI/Prefabs/GUIs",
                                      PopupsPrefabsDir = "NorlUI/Prefabs/Popups";
    enum class NorlUIMode { GAME_MODE, UI_FLOW_MODE };
    using InitCallback = Callback<>;

    // Showing and hiding
    NorlUI* ActivateGUI(const GUIRequest& request);   // null when there is none
    NorlUI* ActivateGUIWithLastParameters(const std::string& guiName);
    void DeactivateGUI(std::string_view guiName);
    void DisableOrHideOtherGUIs(NorlUI* gui, bool disableOthers, bool hideOthers);
    void HideOthers(std::string_view guiName) { HideOthers(GetActiveGUI(guiName)); }
    void HideOthers(NorlUI* gui);
    NorlUI* CreateGUIFromPrefab(const std::string& guiName, bool createHidden);
    bool HasPrefab(std::string_view guiName) const { return !PrefabPath(guiName).empty(); }

    // Which there are, shown or hidden, the oldest first
    using GuiList = std::vector<std::pair<std::string, Ref<NorlUI>>>;
    NorlUI* GetActiveGUI(std::string_view guiName) const;
    GuiList GetActiveGUIs() const { return activeGuis; }
    template <class T> T* GetActiveGUIComponent(std::string_view guiName) const {
        const NorlUI* gui = GetActiveGUI(guiName);
        return gui ? gui->Owner().Get<T>() : nullptr;
    }
    bool IsActive(std::string_view guiName) const;   // shown
    bool IsTheOnlyGUIActive(std::string_view guiName) const;
    bool IsOnUIFlowMode() const { return norlUIMode == NorlUIMode::UI_FLOW_MODE; }

    // The screen flow
    void ExecuteTransition(const TransitionRequest& request);
    NorlUITransitionManager* TransitionManager() const;   // may be null

    // For parts of a GUI that must wait until all of it stands; and for all who must wait for the first screen.
    void AddInitCallback(const InitCallback& callback);
    void AddLateUpdateInitCallback(const InitCallback& callback);
    void InvokeInitCallbacks();

    std::shared_ptr<Font> GetLanguageFont(const std::shared_ptr<Font>& fromFont) const;

    // What a finger would touch, front to back
    Object* GetObjectBelowPointer() const;
    Object* GetObjectBelowPointer(Vec2 pointerPosition) const;
    void GetObjectsBelowPointer(std::vector<Object*>& toReturn) const;
    void GetObjectsBelowPointer(Vec2 pointerPosition, std::vector<Object*>& toReturn) const;

    std::vector<std::string> GetNorlUIPrefabs() const;
    std::vector<std::string> GetNorlUIPopupPrefabs() const;
    void FillPrefabsDictionary();
    void PrecreateGUIs();
    void LateUpdateInit();

    // Canvases
    NorlUICanvas& AddCanvas(bool overlay, NorlUIPanelSortOrder overlaySortOrder);
    void AddPanelToCanvas(NorlUIPanel& panel);
    void RemovePanelFromCanvas(NorlUIPanel& panel);
    void AddCameraToCanvas(NorlUICamera& camera);
    void RemoveCameraFromCanvas(NorlUICamera& camera);
    void UpdateCanvases(bool removeEmpty);
    float GetNextCanvasDepth() const;
    NorlUICanvas* GetLastOverlayCanvas(NorlUIPanelSortOrder overlaySortOrder) const;
    NorlUICanvas* GetLastNotOverlayCanvas() const;
    NorlUICanvas* GetParentCanvas(const Object* go) const;
    Camera* GetParentCanvasCamera(const Object* go) const;                        // of the topmost normal canvas when it is on none
    const std::vector<Ref<NorlUICanvas>>& Canvases() const { return canvases; }   // bottom first
    const std::vector<Ref<NorlUICanvas>>& CanvasesPool() const { return canvasesPool; }
    bool ResolutionChanged() const;
    void UpdateCurrentResolutionValues();
    void AdjustScaleAndPos();

    NorlUIMode norlUIMode = NorlUIMode::GAME_MODE;
    float InitialDepth = 500;
    float StartingCameraDepth = 1;
    float ReferenceScreenWidth = 1024, ReferenceScreenHeight = 768, MatchWidthOrHeight = 1;
    std::vector<NorlUILanguageFontConfiguration> languageFonts;
    float CurrentDepth = 0;

protected:
    void Initialize() override;

private:
    using Prefabs = std::vector<std::pair<std::string, std::string>>;   // names and paths, in the list's order
    std::string PrefabPath(std::string_view guiName) const;             // empty when there is none
    void Precreate(const Prefabs& prefabs, bool arePopups);
    void SetUpCanvases();
    void Register(const std::string& guiName, NorlUI& gui);
    void Hide(const std::string& guiName, const Ref<NorlUI>& gui);

    Prefabs guiPrefabs, popupsPrefabs;
    std::unordered_map<std::string, std::shared_ptr<Template>> shownPrefabs;   // read when they are first shown
    GuiList activeGuis;
    std::unordered_map<std::string, NorlUIParameters> lastActiveGuisParameteres;
    Ref<NorlUITransitionManager> transitionManager;
    bool delayInitCallbacks = false, lateUpdatedInitCalled = false;
    std::vector<InitCallback> initCallbacks, lateUpdateInitCallbacks;
    Vec2 lastScreenSize{0};
    std::vector<Ref<NorlUICanvas>> canvases, canvasesPool;
    int nextCanvasId = 0;
    std::unordered_map<std::string, std::vector<NorlUILanguageFontConfiguration>> languageFontsLookup;
};

}   // namespace korvanta
