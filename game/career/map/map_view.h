#pragma once
#include <memory>
#include <vector>

#include "engine/base/event.h"
#include "engine/render/renderers.h"
#include "game/career/map/map_model.h"
#include "game/career/map/map_sector_view.h"
#include "game/career/map/scroll_map.h"
#include "game/core/singleton.h"

namespace korvanta {

class NodeMapView;

// The career map. Each time it is shown it plays what the last match has brought: the node that is won, its stars one by
// one, and the way to the next node or the opening of the next cup's ground.
class MapView final : public Component {
public:
    static constexpr float SCALE_TIME = 1, UNLOCK_REGION_SCALE_TIME = 1;   // seconds that the way and the colours take
    enum class STATES {
        NONE = 0,
        CHECKING_NODE_UNLOCK = 1,
        COMPLETE_LAST_NODE = 2,
        POPING_LAST_NODE = 3,
        COMPLETE_STAR = 4,
        ANIMATING_STAR_COMPLETION = 5,
        UNLOCKING_REGION = 6,
        MOVE_TO_NEW_NODE = 7,
        MOVING_TO_NEW_NODE = 8,
        ENABLE_NEW_NODE = 9
    };
    static void Describe(Fields<MapView>& f);
    void OnFrame() override;

    void Initialize();
    void UpdateView();   // shows it
    void Refresh();      // the career has changed below it: another device has played on
    void Hide();         // before a play: what is still being shown counts at once
    void CloseMap();     // back to the menu

    NodeMapView* GetNodeViewByModel(const NodeMapBase::Node& node) const;   // may be null
    MapSectorView* GetSectorViewByNode(const NodeMapBase::Node& node) const;
    NodeMapView* GetFirstNode() const;
    STATES State() const { return state; }
    int AmountStars() const { return amountStars; }

    // For the lessons: one button alone may be pressed, and an arrow points at it.
    void ShowBlockerTutorial();
    void HideBlockerTutorial();
    void ShowArrow(Vec3 newPosition, Vec3 localOffset, float zRotation);
    void HideArrow();

    Ref<ScrollMap> scrollMap;
    Ref<Object> arrow, canvasBlocker, buttonTutorial;
    Ref<Object> pin;                       // where the club stands
    Callback<int> UpdateHUDStarsHandler;   // hears of the counter's new value

private:
    using Node = NodeMapBase::Node;
    void ShowLastNode();
    void PutPin(Vec3 place);
    void BeginSequence();
    void FinishSequence();   // at once
    void OpenMinigames(bool isSeen);
    void AnimateStarsHUD();
    void CheckNodeUnlock();
    void CompleteLastNode();
    void CompleteStar();
    void ShowCup();
    void MoveToNewNode();
    void Walk(float share);
    void EnableNewNode();
    void CheckRegions();
    void UnlockRegion(const Node& lastOfCup);
    void OnNodeCompleted();
    void OnStarCompleted() { state = STATES::COMPLETE_STAR; }
    Node NextOfLast() const;

    STATES state = STATES::NONE;
    std::vector<Ref<MapSectorView>> mapSectorViews;   // in the cups' order
    MapModel* mapModel = nullptr;
    Node lastPlayed;
    Ref<NodeMapView> lastPlayedView, currentNodeView;   // whose sequence runs, and where it leads
    Ref<LineRenderer> completingLine;
    Vec3 startLinePos{0}, endLinePos{0};
    float currentTime = 0, pause = 0;
    bool isCupNew = false;              // won just now, and not seen yet
    Ref<MapSectorView> mapSectorView;   // that opens
    int amountStars = 0;                // in the counter
    Ref<Object> buttonTutorialParent;
};

// The way to the career map for the rest of the game, and what its parts share.
class MapViewManager final : public SceneSingleton<MapViewManager> {
public:
    static void Describe(Fields<MapViewManager>& f);

    void ShowMap();         // the scene has been loaded, or a screen leads back to it
    static void GoBack();   // from a screen that may have come from it
    static bool IsBusy();   // so that it leads nowhere now
    static void HideMissionScreen();
    static void ShowMissionScreen();

    Ref<MapView> mapView;
    std::shared_ptr<Material> lineMaterial, completeLineMaterial;   // of the ways between nodes: open, and gone
    std::shared_ptr<Material> shdGreyscale;                         // of the grounds
    Color lockedColor;                                              // over those that are locked
    float dotDistance = 0.56f;

protected:
    void Initialize() override;

private:
    bool isInitialized = false;
};

// Between two places of the map, over those with a lower order.
void ShowLine(LineRenderer& line, Vec3 from, Vec3 to, int sortingOrder, bool isCompleted);

}   // namespace korvanta
