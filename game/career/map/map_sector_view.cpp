#include "game/career/map/map_sector_view.h"

#include <algorithm>

#include "engine/canvas/look.h"
#include "engine/render/material.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"
#include "game/career/map/map_view.h"
#include "game/career/map/node_map_view.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/ui_effects.h"
#include "game/ui/flow/norl_ui_transition_pro.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

using Node = NodeMapBase::Node;

// --- cup ---

void NodeMapCup::Describe(Fields<NodeMapCup>& f) {
    using N = NodeMapCup;
    f("enabledMaterial", &N::enabledMaterial).Required(), f("disabledMaterial", &N::disabledMaterial).Required();
    f("meshRenderer2", &N::meshRenderer2);
    f("enabledMaterial2", &N::enabledMaterial2), f("disabledMaterial2", &N::disabledMaterial2);
    f("enabledFX", &N::enabledFX), f("additionalObjectFX", &N::additionalObjectFX);
    f("wonFX", &N::wonFX), f("pulse", &N::pulse);
}

void NodeMapCup::SetEnable(bool val) {
    Owner().Get<MeshRenderer>()->SetSharedMaterial(val ? enabledMaterial : disabledMaterial);
    if (meshRenderer2) meshRenderer2->SetSharedMaterial(val ? enabledMaterial2 : disabledMaterial2);
    SetActive(enabledFX, val);
    SetActive(additionalObjectFX, val);
}

void NodeMapCup::Celebrate() {
    if (pulse) pulse->StartPulse();
    SetActive(wonFX, false), SetActive(wonFX, true);   // from its beginning
}

// --- sector ---

void MapSectorView::Describe(Fields<MapSectorView>& f) {
    using M = MapSectorView;
    f("groundContainer", &M::groundContainer).Required(), f("regionLock", &M::regionLock);
    f("regionLockTransition", &M::regionLockTransition), f("txtStars", &M::txtStars), f("txtCup", &M::txtCup);
    f("canvStars", &M::canvStars), f("nodeMapCup", &M::nodeMapCup).Required(), f("sign", &M::sign), f("dusk", &M::dusk);
}

void MapSectorView::Initialize(MapSectorModel& model) {
    matGreyscale = MapViewManager::Instance()->shdGreyscale->Copy();
    for (auto* ground : groundContainer->GetAllBelow<SpriteRenderer>()) ground->SetSharedMaterial(matGreyscale);
    mapSectorModel = &model;
    for (auto* view : Owner().GetAllBelow<NodeMapView>()) nodeMapViews.push_back(view);

    std::vector<Node> matches;
    for (Node node = model.GetMainNode(); node && node->CupId() == model.CupId(); node = node->GetNextNodeByType(NodeMapType::Match))
        matches.push_back(node);
    MakeRoom(matches.size());
    for (const Node& node : matches) {
        GetNodeView(TAG_MAP_NODE)->Initialize(node);
        const auto game = node->GetNextNodeByType(NodeMapType::Minigame);
        if (auto* gameView = game ? GetNodeView(TAG_MINIGAME_NODE) : nullptr) gameView->Initialize(game);
    }
    for (const auto& view : nodeMapViews) view->Owner().SetActive(view->GetNode() != nullptr);
}

// A newer table may have more matches than the map has places: then all draw closer together.
void MapSectorView::MakeRoom(std::size_t matches) {
    std::vector<Rect*> places;
    for (const auto& view : nodeMapViews)
        if (view->Owner().tag == TAG_MAP_NODE) places.push_back(view->Owner().Get<Rect>());
    if (matches <= places.size()) return;
    std::vector<Vec2> way;
    for (const Rect* place : places) way.push_back(place->AnchoredPosition());
    while (places.size() < matches) {
        Object& added = Clone(places.back()->Owner(), places.back()->Owner().Parent());
        nodeMapViews.push_back(added.Get<NodeMapView>());
        places.push_back(added.Get<Rect>());
    }
    for (std::size_t i = 0; i < matches; ++i) {
        const float share = static_cast<float>(i * (way.size() - 1)) / static_cast<float>(matches - 1);
        const auto from = static_cast<std::size_t>(share);
        places[i]->SetAnchoredPosition(Lerp(way[from], way[std::min(from + 1, way.size() - 1)], share - static_cast<float>(from)));
    }
}

void MapSectorView::LeaveEmpty() {
    for (Object* part : Owner().Children()) part->SetActive(part == groundContainer.Get());
}

void MapSectorView::UpdateView() {
    // Whoever may play here needs no stars, also in a career that has come from another device.
    const auto& first = mapSectorModel->GetMainNode();
    if (first && first->GetNodeMapStatus() != NodeMapStatus::Disabled) mapSectorModel->Unlock();
    const TournamentEntry& cup = *mapSectorModel->entry;
    if (txtStars) txtStars->SetTags({cup.Stars});
    if (txtCup) txtCup->SetText(Text("Cups", cup.Id, "BAD TEXT"));
    SetActive(canvStars, !mapSectorModel->IsUnlock());
    for (const auto& view : nodeMapViews) view->UpdateView();
    ShowWays();
    UpdateLockStatus();
}

// From match to match, as far as they are open
void MapSectorView::ShowWays() {
    for (const auto& view : nodeMapViews) {
        const auto next = view->GetNode() ? view->GetNode()->GetNextNodeByType(NodeMapType::Match) : nullptr;
        const auto* nextView = GetNodeView(next);
        if (nextView && next->GetNodeMapStatus() != NodeMapStatus::Disabled)
            view->AddLineRenderer(std::to_string(next->Index()), nextView->Place(), true);
    }
}

void MapSectorView::UpdateLockStatus() {
    const bool isOpen = mapSectorModel->IsUnlock();
    ChangeGreyEffect(isOpen ? 0 : 1);
    if (regionLock) {
        if (regionLockTransition) regionLockTransition->Reset();
        regionLock->SetActive(!isOpen);
    }
    nodeMapCup->SetEnable(isOpen);
    if (sign) sign->SetColor(LookColor(isOpen ? "paper" : "plumHigh"));
    if (txtCup) txtCup->SetColor(LookColor(isOpen ? "ink" : "lilac"));
}

// What is locked keeps its lights and darks, in plum.
void MapSectorView::ChangeGreyEffect(float value) {
    const float effect = Clamp01(value);
    matGreyscale->SetNumber("_EffectAmount", effect);
    if (!dusk) return;
    const Color& locked = MapViewManager::Instance()->lockedColor;
    for (auto* part : dusk->GetAllBelow<SpriteRenderer>(true)) part->color = locked.WithAlpha(locked.a * effect);
    dusk->SetActive(effect > 0);
}

void MapSectorView::StartOpening() {
    if (!regionLockTransition) return;
    regionLockTransition->Reset();
    regionLockTransition->SetIntroInitialFrame();
    regionLockTransition->StartIntroTransition(true);
}

NodeMapView* MapSectorView::GetNodeView(std::string_view tag) const {
    for (const auto& view : nodeMapViews)
        if (!view->GetNode() && view->Owner().tag == tag) return view.Get();
    return nullptr;
}

NodeMapView* MapSectorView::GetNodeView(const Node& node) const {
    if (!node) return nullptr;
    for (const auto& view : nodeMapViews)
        if (view->GetNode() == node) return view.Get();
    return nullptr;
}

NodeMapView* MapSectorView::GetFirstNode() const { return nodeMapViews.size() > 1 ? nodeMapViews[1].Get() : nullptr; }

// --- barrier ---

void RegionLockCustomTween::Describe(Fields<RegionLockCustomTween>& f) {
    f.Base<NorlUITransitionCustomTween>();
    f("deckOpeningTransition", &RegionLockCustomTween::deckOpeningTransition).Required();
}

void RegionLockCustomTween::OnTransitionStart() { deckOpeningTransition->Reset(); }

void RegionLockCustomTween::OnTweenStart() { deckOpeningTransition->StartIntroTransition(true); }

}   // namespace korvanta
