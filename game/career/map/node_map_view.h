#pragma once
#include <string>
#include <vector>

#include "engine/canvas/button.h"
#include "engine/render/renderers.h"
#include "game/career/map/map_model.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace engine {
class Animator;
}

namespace korvanta {

class NorlUILayout;
class NorlUITransitionPro;
struct NorlUIOnTransitionEndEvent;

// A node of the career map as players see it: what it is, whether it is open, and the stars it has brought.
class NodeMapView : public Component {
public:
    static void Describe(Fields<NodeMapView>& f);

    void Initialize(const NodeMapBase::Node& node);
    virtual void UpdateView();
    virtual void OpenGameMode();   // the button's action

    void ShowStars(int amount);
    bool HasToShowStarsAnimation() const { return GetStarsToShow() > 0; }
    int GetStarsToShow() const { return nodeModel ? nodeModel->GetStars() - starsShown : 0; }
    const NodeMapBase::Node& GetNode() const { return nodeModel; }
    Vec3 Place() const { return Owner().Position(); }

    // The way to another place; there is one for each view.
    LineRenderer& AddLineRenderer(const std::string& pointName, Vec3 pointB, bool isCompleted);

    // Each calls back when it is over.
    void PlayUnlockAnimation(Callback<> callback);
    void PlayCompleteAnimation(Callback<> callback);
    void PlayStarCompletionAnimation(Callback<> callback);

    Ref<Button> btnNode;
    Ref<NorlUIMeshText> txtNodeId;
    Ref<NorlUILayout> layout;
    Ref<Object> emptyStars;
    std::vector<Ref<Object>> stars, starsWhite;
    std::vector<Ref<NorlUITransitionPro>> starsTransition;
    Ref<NorlUITransitionPro> unlockTransition, completeTransition;
    Ref<Animator> lighting;

protected:
    NodeMapBase::Node nodeModel;

private:
    void ShowAs(NodeMapStatus status);
    void Play(const Ref<NorlUITransitionPro>& transition, Callback<> callback);
    void OnAnimationEnd(const NorlUIOnTransitionEndEvent&);

    Callback<> onAnimationEnd;
    int starsShown = 0;
};

class NodeMGMapView final : public NodeMapView {
public:
    static void Describe(Fields<NodeMGMapView>& f);
    void UpdateView() override;
    void OpenGameMode() override;

    Ref<Image> imgIcon;
};

}   // namespace korvanta
