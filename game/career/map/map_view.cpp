#include "game/career/map/map_view.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/scene/value_types.h"
#include "game/app/scene_loader.h"
#include "game/app/tutorials/menu_lessons.h"
#include "game/career/map/node_map_view.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/career/map/nodes_map_screen.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/audio_manager.h"
#include "game/core/string_util.h"
#include "game/core/ui_effects.h"
#include "game/ui/flow/norl_ui_transition_manager.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_msg_box.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"

namespace korvanta {

using Node = NodeMapBase::Node;

const Vec3 kBesideNode{-1.75f, -1.75f, 0};          // where the club hides no stars
constexpr float kFirstLook = 0.35f, kCupLook = 1;   // seconds before anything moves, and for a cup alone

// --- the manager ---

void MapViewManager::Describe(Fields<MapViewManager>& f) {
    f("mapView", &MapViewManager::mapView).Required();
    f("lineMaterial", &MapViewManager::lineMaterial).Required();
    f("completeLineMaterial", &MapViewManager::completeLineMaterial).Required();
    f("shdGreyscale", &MapViewManager::shdGreyscale).Required();
    f("lockedColor", &MapViewManager::lockedColor);
    f("dotDistance", &MapViewManager::dotDistance).Range(0, 10);
}

void MapViewManager::Initialize() {
    if (isInitialized) return;
    isInitialized = true;
    for (const auto& dots : {lineMaterial, completeLineMaterial})
        if (dots->texture) dots->texture->wrap = Texture::Wrap::Repeat;
    mapView->Initialize();
}

void MapViewManager::ShowMap() {
    mapView->SetEnabled(true);
    mapView->scrollMap->SetEnabled(true);
    mapView->UpdateView();   // the menu and its tiles fade over it
}

// The map is there again only when that screen has gone, and when no other one lies between.
void MapViewManager::GoBack() {
    NorlUIManager::Instance()->ExecuteTransition({.name = "back", .onEnd = [](bool) {
                                                      const auto* flow = NorlUIManager::Instance()->TransitionManager();
                                                      if (SameId(flow->CurrentState(), NodesMapScreen::GUIName))
                                                          Tell(&MapViewManager::ShowMap);
                                                  }});
}

// Other screens let touches through where nothing of theirs lies. While one comes, stands above the map or goes no other could
// follow, and a map that was left for it would stay dead.
// A popup takes no touches while it comes, and lets them through.
static bool IsBelowAPopup() {
    const auto* popups = NorlUIMsgBoxManager::Instance();
    const NorlUIMsgBox* popup = popups ? popups->CurrentPopup() : nullptr;
    return popup && !dynamic_cast<const DialogMsgBoxBase*>(popup);
}

bool MapViewManager::IsBusy() {
    const MapView* map = IsAvailable() ? Instance()->mapView.Get() : nullptr;
    const auto* flow = NorlUIManager::Instance()->TransitionManager();
    return !map || !map->IsEnabled() || IsBelowAPopup() || map->scrollMap->IsMoving() || flow->IsExecutingTransition() ||
           !SameId(flow->CurrentState(), NodesMapScreen::GUIName);
}

// Its buttons lie over the menus alone.
static void ShowMissionButtons(bool on) {
    constexpr const char* kButtons = "ChallengesAndMissionsButtons";
    auto* ui = NorlUIManager::IfAny();
    if (NorlUI* gui = ui ? ui->GetActiveGUI(kButtons) : nullptr) gui->SetActive(on);
}
void MapViewManager::HideMissionScreen() { ShowMissionButtons(false); }
void MapViewManager::ShowMissionScreen() { ShowMissionButtons(true); }

// --- showing and hiding ---

void MapView::Describe(Fields<MapView>& f) {
    f("scrollMap", &MapView::scrollMap).Required();
    f("arrow", &MapView::arrow), f("canvasBlocker", &MapView::canvasBlocker), f("buttonTutorial", &MapView::buttonTutorial);
    f("pin", &MapView::pin);
    f.Operation("CloseMap", &MapView::CloseMap);
}

void MapView::Initialize() {
    completingLine = &Object::Create("CompletingLine", &Owner()).Add<LineRenderer>();
    SetActive(canvasBlocker, false);
    mapModel = &NodesMapManager::Instance()->GetMapModel();
    auto& cups = mapModel->Sectors();
    const auto sectors = Owner().GetAllBelow<MapSectorView>();
    std::size_t spare = sectors.size() - std::min(sectors.size(), cups.size());
    for (auto* sector : sectors) {
        if (mapSectorViews.size() == cups.size()) {   // the map has room for more
            sector->Owner().SetActive(false);
            scrollMap->EndAt(sector->Owner().Position().y);
            continue;
        }
        auto& cup = cups[mapSectorViews.size()];
        if (spare > 0 &&
            sector->Owner().Name() != LocationTypeHelper::GetLocationTypeName(cup.entry->LocationId)) {   // belongs to a hidden one
            --spare;
            sector->LeaveEmpty();
            continue;
        }
        sector->Initialize(cup);
        mapSectorViews.push_back(sector);
    }
    // Where the first cup is hidden, lessons begin in another.
    if (const auto* first = GetNodeViewByModel(mapModel->GetMainNode())) buttonTutorial = first->Owner();
}

void MapView::UpdateView() {
    auto& ui = *NorlUIManager::Instance();
    lastPlayed = NodesMapManager::Instance()->GetLastPlayed();
    completingLine->points.clear();
    for (const auto& sector : mapSectorViews) sector->UpdateView();
    ShowLastNode();
    mapModel->UpdateStars();
    amountStars = mapModel->Stars();
    state = STATES::NONE;
    if (lastPlayed && NodesMapManager::Instance()->GetNodeDataBeforePlay().HasToUpdate()) BeginSequence();
    else TellLesson<TutorialPlayCup>(TutorialPlayCup::Step::WAITING_OPEN_CUP_SCREEN);
    if (!SameId(ui.TransitionManager()->CurrentState(), NodesMapScreen::GUIName))
        ui.ExecuteTransition({.name = NodesMapScreen::GUIName, .enqueue = true});
    else NodesMapScreen::Show();
}

void MapView::Refresh() {
    if (!IsEnabled() || state != STATES::NONE) return;   // it will be shown anew
    for (const auto& sector : mapSectorViews) sector->UpdateView();
    ShowLastNode();
    mapModel->UpdateStars();
    amountStars = mapModel->Stars();
    UpdateHUDStarsHandler(amountStars);
}

void MapView::ShowLastNode() {
    auto& manager = *NodesMapManager::Instance();
    lastPlayedView = GetNodeViewByModel(lastPlayed);
    if (const auto* view = GetNodeViewByModel(lastPlayed ? lastPlayed : manager.GetNextNode())) scrollMap->ScrollTo(view->Place().y);
    // The club stays with the match that it has played until the way on is shown.
    const Node stands = lastPlayed && manager.GetNodeDataBeforePlay().HasToUpdate() ? lastPlayed : manager.GetNextNode();
    if (const auto* view = GetNodeViewByModel(stands)) PutPin(view->Place() + (stands->IsCompleted() ? kBesideNode : Vec3(0)));
}

void MapView::PutPin(Vec3 place) {
    if (pin) pin->SetPosition(place - kForward);   // above all nodes
}

void MapView::BeginSequence() {
    auto& record = NodesMapManager::Instance()->GetNodeDataBeforePlay();
    currentNodeView = GetNodeViewByModel(NextOfLast());
    if (!lastPlayedView) {   // a newer table has a mini-game or a whole cup that the map has no place for
        record.Reset();
        FinishSequence();
        return Refresh();
    }
    lastPlayedView->ShowStars(record.starsWon);
    amountStars -= lastPlayedView->GetStarsToShow();   // the new ones are counted up as they come
    state = record.completed ? STATES::COMPLETE_LAST_NODE : STATES::COMPLETE_STAR;
    record.Reset();
    pause = kFirstLook;
    isCupNew = false;
}

void MapView::Hide() {
    if (state != STATES::NONE) FinishSequence();
    state = STATES::NONE;
    scrollMap->SetEnabled(false);
    SetEnabled(false);
}

void MapView::FinishSequence() {
    if (lastPlayed && lastPlayed->IsCompleted()) {
        OpenMinigames(false);
        if (!mapModel->EnableNextNodes(lastPlayed)) NodesMapManager::Instance()->EnableNextCup(lastPlayed);
        if (lastPlayedView && currentNodeView && GetSectorViewByNode(lastPlayed) == GetSectorViewByNode(NextOfLast()))
            lastPlayedView->AddLineRenderer(currentNodeView->Owner().Name(), currentNodeView->Place(), true);
    }
    for (const auto& sector : mapSectorViews)
        if (const Node last = sector->GetModel().GetLastNode(); last && last->IsCompleted())
            NodesMapManager::Instance()->EnableNextCup(last);
}

void MapView::CloseMap() {
    PlaySound(SndId::UiClick);
    MapViewManager::ShowMissionScreen();
    Hide();
    SceneLoader::Instance().LoadMenu({});
}

// --- looking up ---

Node MapView::NextOfLast() const { return lastPlayed ? lastPlayed->GetNextNodeByType(NodeMapType::Match) : nullptr; }

NodeMapView* MapView::GetNodeViewByModel(const Node& node) const {
    const MapSectorView* sector = GetSectorViewByNode(node);
    return sector ? sector->GetNodeView(node) : nullptr;
}

MapSectorView* MapView::GetSectorViewByNode(const Node& node) const {
    for (const auto& sector : mapSectorViews)
        if (sector->GetNodeView(node)) return sector.Get();
    return nullptr;
}

NodeMapView* MapView::GetFirstNode() const { return mapSectorViews.empty() ? nullptr : mapSectorViews.front()->GetFirstNode(); }

// --- the sequence ---

void MapView::OnFrame() {
    if (pause > 0) return void(pause -= Clock::UnscaledDelta());
    currentTime += Clock::UnscaledDelta();
    switch (state) {
        case STATES::NONE:
        case STATES::POPING_LAST_NODE:
        case STATES::ANIMATING_STAR_COMPLETION: break;   // until their animation ends
        case STATES::CHECKING_NODE_UNLOCK: return CheckNodeUnlock();
        case STATES::COMPLETE_LAST_NODE: return CompleteLastNode();
        case STATES::COMPLETE_STAR: return CompleteStar();
        case STATES::UNLOCKING_REGION:
            if (currentTime < UNLOCK_REGION_SCALE_TIME) return mapSectorView->ChangeGreyEffect(1 - currentTime / UNLOCK_REGION_SCALE_TIME);
            mapSectorView->UpdateView();
            state = STATES::ENABLE_NEW_NODE;
            break;
        case STATES::MOVE_TO_NEW_NODE: return MoveToNewNode();
        case STATES::MOVING_TO_NEW_NODE:
            Walk(Clamp01(currentTime / SCALE_TIME));
            if (currentTime >= SCALE_TIME) state = STATES::ENABLE_NEW_NODE;
            break;
        case STATES::ENABLE_NEW_NODE: return EnableNewNode();
    }
}

void MapView::CompleteLastNode() {
    PlaySound(SndId::NodeOpen);
    state = STATES::POPING_LAST_NODE;
    lastPlayedView->PlayCompleteAnimation({this, &MapView::OnNodeCompleted});
}

void MapView::OnNodeCompleted() {
    lastPlayed->Complete();
    state = STATES::COMPLETE_STAR;
    const Node next = NextOfLast();
    isCupNew = lastPlayed->GetNodeMapType() == NodeMapType::Match && (!next || next->CupId() != lastPlayed->CupId());
}

void MapView::ShowCup() {
    PlaySound(SndId::MatchWin);
    GetSectorViewByNode(lastPlayed)->nodeMapCup->Celebrate();
    pause = kCupLook;
}

void MapView::AnimateStarsHUD() { UpdateHUDStarsHandler(++amountStars); }

void MapView::CompleteStar() {
    if (lastPlayedView->HasToShowStarsAnimation()) {
        AnimateStarsHUD();
        PlaySound(SndId::MissionComplete);
        state = STATES::ANIMATING_STAR_COMPLETION;
        lastPlayedView->PlayStarCompletionAnimation({this, &MapView::OnStarCompleted});
    } else if (std::exchange(isCupNew, false)) {
        ShowCup();
    } else {
        const bool leadsOn =
            lastPlayed->IsCompleted() && lastPlayed->GetNodeMapType() == NodeMapType::Match && !lastPlayed->NextNodes().empty();
        state = leadsOn ? STATES::CHECKING_NODE_UNLOCK : STATES::NONE;
        if (!leadsOn) CheckRegions();   // a star from anywhere may have been the last one that was missing
    }
}

void MapView::CheckNodeUnlock() {
    const Node next = NextOfLast();
    state = STATES::NONE;
    if (!next) return;
    if (next->GetNodeMapStatus() != NodeMapStatus::Disabled) CheckRegions();
    else if (mapModel->CanEnableNextNodes(lastPlayed)) state = STATES::MOVE_TO_NEW_NODE;
    else if (OpenMinigames(true); NodesMapManager::Instance()->EnableNextCup(lastPlayed)) UnlockRegion(lastPlayed);
}

// What stands beside a match opens with it, also when the way on is closed.
void MapView::OpenMinigames(bool isSeen) {
    for (const Node& follower : lastPlayed->NextNodes()) {
        if (follower->GetNodeMapType() != NodeMapType::Minigame || follower->GetNodeMapStatus() != NodeMapStatus::Disabled) continue;
        follower->Unlock();
        if (auto* view = isSeen ? GetNodeViewByModel(follower) : nullptr) view->PlayUnlockAnimation({});
    }
}

void MapView::MoveToNewNode() {
    PlaySound(SndId::NodeLine);
    currentTime = 0;
    ShowLine(*completingLine, lastPlayedView->Place(), currentNodeView->Place(), 51, true);
    startLinePos = completingLine->points.front();
    endLinePos = std::exchange(completingLine->points.back(), startLinePos);
    scrollMap->GlideTo(endLinePos.y);
    state = STATES::MOVING_TO_NEW_NODE;
}

// The dots reach as far as the club has come, in small hops.
void MapView::Walk(float share) {
    completingLine->points.back() = Lerp(startLinePos, endLinePos, share);
    const Vec3 hop(0, 0.5f * std::abs(std::sin(share * kPi * 4)), 0);
    PutPin(completingLine->points.back() + Lerp(kBesideNode, Vec3(0), share) + hop);
}

void MapView::EnableNewNode() {
    if (currentNodeView) PutPin(currentNodeView->Place());
    PlaySound(SndId::NodeOpen);
    lastPlayed->EnableNextNodes();
    state = STATES::NONE;
    for (const Node& follower : lastPlayed->NextNodes())
        if (auto* view = GetNodeViewByModel(follower); view && follower->GetNodeMapStatus() == NodeMapStatus::Enabled)
            view->PlayUnlockAnimation({this, &MapView::CheckRegions});
}

// Stars may also open the ground behind a cup that was won earlier.
void MapView::CheckRegions() {
    if (state != STATES::NONE) return;   // several nodes may have opened at once
    for (const auto& sector : mapSectorViews) {
        const Node last = sector->GetModel().GetLastNode();
        if (!last || !last->IsCompleted() || !NodesMapManager::Instance()->EnableNextCup(last)) continue;
        lastPlayed = last;
        lastPlayedView = GetNodeViewByModel(last);
        return UnlockRegion(last);
    }
}

void MapView::UnlockRegion(const Node& lastOfCup) {
    const Node first = lastOfCup->GetNextNodeByType(NodeMapType::Match);
    currentNodeView = GetNodeViewByModel(first);
    mapSectorView = GetSectorViewByNode(first);
    if (!mapSectorView) return;
    mapSectorView->StartOpening();
    scrollMap->GlideTo(currentNodeView->Place().y);
    currentTime = 0;
    state = STATES::UNLOCKING_REGION;
}

// --- lessons ---

void MapView::ShowBlockerTutorial() {
    if (!canvasBlocker || !buttonTutorial) return;
    constexpr float kBeforeTheCamera = 5;
    canvasBlocker->SetActive(true);
    canvasBlocker->SetLocalPosition({0, 0, kBeforeTheCamera});
    buttonTutorialParent = buttonTutorial->Parent();
    buttonTutorial->SetParent(canvasBlocker.Get(), true);
}

void MapView::HideBlockerTutorial() {
    if (!canvasBlocker || !buttonTutorial) return;
    if (buttonTutorialParent) buttonTutorial->SetParent(buttonTutorialParent.Get(), true);
    canvasBlocker->SetActive(false);
}

void MapView::ShowArrow(Vec3 newPosition, Vec3 localOffset, float zRotation) {
    if (!arrow) return;
    auto* bobbing = arrow->Get<UIMoveOnSin>();
    if (bobbing) bobbing->SetEnabled(false), bobbing->speed = 0.5f;
    arrow->SetActive(true);   // only then it has a place on the canvas
    arrow->ToLast();
    arrow->SetLocalScale(Vec3(1));
    arrow->SetPosition(newPosition);
    arrow->SetLocalEuler({0, 0, zRotation});
    arrow->SetLocalPosition(arrow->LocalPosition() + localOffset);
    if (bobbing) bobbing->SetEnabled(true);
}

void MapView::HideArrow() { SetActive(arrow, false); }

}   // namespace korvanta
