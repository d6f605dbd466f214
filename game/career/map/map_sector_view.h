#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "engine/canvas/image.h"
#include "engine/render/renderers.h"
#include "game/career/map/map_model.h"
#include "game/ui/flow/norl_ui_transition_custom_tween.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

class NodeMapView;
class NorlUITransitionPro;
class Pulse;

// The cup that stands at the end of its ground: golden once its matches are open.
class NodeMapCup final : public Component {
public:
    static void Describe(Fields<NodeMapCup>& f);
    void SetEnable(bool val);
    void Celebrate();   // it has been won

    std::shared_ptr<Material> enabledMaterial, disabledMaterial;
    Ref<MeshRenderer> meshRenderer2;
    std::shared_ptr<Material> enabledMaterial2, disabledMaterial2;
    Ref<Object> enabledFX, additionalObjectFX;
    Ref<Object> wonFX;
    Ref<Pulse> pulse;
};

// The ground of one cup on the career map, with the views of its nodes. Locked, it lies grey behind a barrier that says how
// many stars open it.
class MapSectorView final : public Component {
public:
    static constexpr const char *TAG_MAP_NODE = "Map_Button", *TAG_MINIGAME_NODE = "Map_Minigame";
    static void Describe(Fields<MapSectorView>& f);

    void Initialize(MapSectorModel& model);
    void LeaveEmpty();   // no cup is played here now
    void UpdateView();
    void UpdateLockStatus();
    void ChangeGreyEffect(float value);   // 0 in colour, 1 locked
    void StartOpening();                  // the barrier goes

    NodeMapView* GetNodeView(std::string_view tag) const;   // the first one without a node; may be null
    NodeMapView* GetNodeView(const NodeMapBase::Node& node) const;
    NodeMapView* GetFirstNode() const;   // that lessons point at
    MapSectorModel& GetModel() const { return *mapSectorModel; }

    Ref<Object> groundContainer, regionLock, canvStars;
    Ref<NorlUITransitionPro> regionLockTransition;
    Ref<NorlUIMeshText> txtStars, txtCup;
    Ref<Image> sign;    // behind the cup's name
    Ref<Object> dusk;   // over a locked ground
    Ref<NodeMapCup> nodeMapCup;

private:
    void MakeRoom(std::size_t matches);
    void ShowWays();
    MapSectorModel* mapSectorModel = nullptr;   // lives as long as the map
    std::vector<Ref<NodeMapView>> nodeMapViews;
    std::shared_ptr<Material> matGreyscale;
};

// The barrier's own movement, as a part of how the lock opens.
class RegionLockCustomTween final : public NorlUITransitionCustomTween {
public:
    static void Describe(Fields<RegionLockCustomTween>& f);
    void OnTransitionStart() override;
    void OnTweenStart() override;
    void OnUpdate(float) override {}
    void OnTweenEnd() override {}
    void OnTransitionEnd() override {}

    Ref<NorlUITransitionPro> deckOpeningTransition;
};

}   // namespace korvanta
