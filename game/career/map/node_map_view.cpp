#include "game/career/map/node_map_view.h"

#include "engine/canvas/image.h"
#include "engine/canvas/look.h"
#include "engine/motion/animator.h"
#include "engine/scene/value_types.h"
#include "game/career/map/map_view.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/identity/icon_factory.h"
#include "game/modes/mini_games_master_list.h"
#include "game/ui/flow/norl_ui_transition_pro.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

void NodeMapView::Describe(Fields<NodeMapView>& f) {
    using N = NodeMapView;
    f("btnNode", &N::btnNode).Required(), f("txtNodeId", &N::txtNodeId), f("layout", &N::layout).Required();
    f("emptyStars", &N::emptyStars).Required();
    f("stars", &N::stars), f("starsWhite", &N::starsWhite), f("starsTransition", &N::starsTransition);
    f("unlockTransition", &N::unlockTransition), f("completeTransition", &N::completeTransition), f("lighting", &N::lighting);
    f.Operation("OpenGameMode", &N::OpenGameMode);
}

static void Settle(const Ref<NorlUITransitionPro>& transition) {
    if (!transition) return;
    transition->Reset();
    transition->SetIntroFinalFrame();
}

void NodeMapView::Initialize(const NodeMapBase::Node& node) {
    nodeModel = node;
    std::vector<Ref<NorlUITransitionPro>> animations = starsTransition;
    animations.push_back(unlockTransition), animations.push_back(completeTransition);
    for (const auto& animation : animations) {
        if (!animation) continue;
        animation->TransitionEndEvent.Add(this, &NodeMapView::OnAnimationEnd);
        Settle(animation);
    }
    for (const auto& white : starsWhite) white->SetActive(false);
    SetActive(lighting, false);
    UpdateView();
}

void NodeMapView::UpdateView() {
    if (!nodeModel) return;
    const NodeMapStatus status = nodeModel->GetNodeMapStatus();
    if (txtNodeId) txtNodeId->SetText(std::to_string(nodeModel->Index()));
    btnNode->SetInteractable(status != NodeMapStatus::Disabled);
    ShowAs(status);
    ShowStars(status == NodeMapStatus::Disabled ? 0 : nodeModel->GetStars());
    if (status == NodeMapStatus::Enabled) Settle(unlockTransition);
    if (status == NodeMapStatus::Completed) Settle(completeTransition);
}

void NodeMapView::ShowAs(NodeMapStatus status) {
    const bool isOpen = status != NodeMapStatus::Disabled, isNext = status == NodeMapStatus::Enabled;
    layout->LoadFromLayout(!isOpen ? "DISABLE" : isNext ? "SELECTED" : "ENEABLE");
    btnNode->face->SetColor(LookColor(isNext ? "primary" : "mint"));
    if (txtNodeId) txtNodeId->SetColor(LookColor(isOpen ? "ink" : "lilac"));
    emptyStars->SetActive(isOpen);
}

void NodeMapView::ShowStars(int amount) {
    starsShown = amount;
    for (std::size_t i = 0; i < stars.size(); ++i) {
        const bool isWon = static_cast<int>(i) < amount;
        if (isWon && i < starsTransition.size()) Settle(starsTransition[i]);
        stars[i]->SetActive(isWon);
    }
}

void NodeMapView::OpenGameMode() {
    if (!nodeModel || MapViewManager::IsBusy()) return;
    MapViewManager::Instance()->mapView->Hide();
    NodesMapManager::Instance()->PlayMatch(nodeModel);
}

void ShowLine(LineRenderer& line, Vec3 from, Vec3 to, int sortingOrder, bool isCompleted) {
    const auto& manager = *MapViewManager::Instance();
    line.castsShadow = false;
    line.width = 0.5f;
    line.startColor = line.endColor = Color();
    line.sortingOrder = sortingOrder;
    line.inWorldSpace = true;
    line.textureRepeat = manager.dotDistance;
    line.SetSharedMaterial(isCompleted ? manager.completeLineMaterial : manager.lineMaterial);
    line.points = {from - kForward * 0.5f, to - kForward * 0.5f};   // just above the grounds
}

LineRenderer& NodeMapView::AddLineRenderer(const std::string& pointName, Vec3 pointB, bool isCompleted) {
    auto* line = Owner().GetBelow<LineRenderer>(true);
    if (!line) line = &Object::Create("Line" + pointName, &Owner()).Add<LineRenderer>();
    ShowLine(*line, Place(), pointB, 50, isCompleted);
    return *line;
}

// --- animations ---

void NodeMapView::Play(const Ref<NorlUITransitionPro>& transition, Callback<> callback) {
    if (!transition) return callback();
    transition->Reset();
    transition->SetIntroInitialFrame();
    onAnimationEnd = std::move(callback);
    transition->StartIntroTransition(true);
}

void NodeMapView::OnAnimationEnd(const NorlUIOnTransitionEndEvent&) { std::exchange(onAnimationEnd, {})(); }

void NodeMapView::PlayUnlockAnimation(Callback<> callback) {
    ShowAs(NodeMapStatus::Enabled);
    btnNode->SetInteractable(true);
    if (lighting) {
        lighting->Owner().SetActive(true);
        lighting->Play("ExplotionAnimation");
    }
    Play(unlockTransition, std::move(callback));
}

void NodeMapView::PlayCompleteAnimation(Callback<> callback) {
    ShowAs(NodeMapStatus::Completed);
    Play(completeTransition, std::move(callback));
}

void NodeMapView::PlayStarCompletionAnimation(Callback<> callback) {
    const auto i = static_cast<std::size_t>(starsShown++);
    if (i < stars.size()) stars[i]->SetActive(true);
    if (i < starsWhite.size()) starsWhite[i]->SetActive(true);
    Play(i < starsTransition.size() ? starsTransition[i] : nullptr, std::move(callback));
}

// --- mini-games ---

void NodeMGMapView::Describe(Fields<NodeMGMapView>& f) {
    f.Base<NodeMapView>();
    f("imgIcon", &NodeMGMapView::imgIcon).Required();
}

void NodeMGMapView::UpdateView() {
    if (!nodeModel) return;
    NodeMapView::UpdateView();
    const auto entry = static_cast<const MapMinigameNode&>(*nodeModel).entry;
    const bool isStorm = entry && entry->miniGameType == MiniGameType::KickBalls;
    if (IconFactory::IsAvailable()) imgIcon->SetSprite(IconFactory::Instance()->GetIcon(isStorm ? "KickBallsIcon" : "KickToTargetIcon"));
}

void NodeMGMapView::OpenGameMode() {
    if (!nodeModel || MapViewManager::IsBusy() || nodeModel->GetNodeMapStatus() == NodeMapStatus::Disabled) return;
    MapViewManager::Instance()->mapView->Hide();
    NodesMapManager::Instance()->PlayMinigame(nodeModel);
}

}   // namespace korvanta
