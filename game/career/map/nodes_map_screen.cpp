#include "game/career/map/nodes_map_screen.h"

#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "engine/scene/value_types.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/career/map/map_view.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/career/tournament_master_lists.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/team_face.h"
#include "game/progress/missions/missions_notifications_manager.h"
#include "game/squad/cards/team_data.h"
#include "game/ui/flow/norl_ui_transition_pro.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/shown_number.h"

namespace korvanta {

void NodesMapScreen::Describe(Fields<NodesMapScreen>& f) {
    using N = NodesMapScreen;
    f("panelContainer", &N::panelContainer).Required();
    f("txtStars", &N::txtStars).Required(), f("txtStarsWhite", &N::txtStarsWhite);
    f("transitionStarIcon", &N::transitionStarIcon).Required(), f("transitionStarText", &N::transitionStarText).Required();
    f("btnPlay", &N::btnPlay).Required(), f("btnBack", &N::btnBack).Required(), f("btnCups", &N::btnCups).Required();
    f("numberText", &N::numberText).Required(), f("rivalText", &N::rivalText).Required();
    f("rewardText", &N::rewardText).Required(), f("rivalCrest", &N::rivalCrest).Required();
}

void NodesMapScreen::Show() { NorlUIManager::Instance()->ActivateGUI({.name = GUIName}); }
void NodesMapScreen::Hide() { NorlUIManager::Instance()->DeactivateGUI(GUIName); }

void NodesMapScreen::InitCommon() {
    ScreenAfterLoading::InitCommon();
    if (!NodesMapManager::Instance()->IsLoaded()) return;
    btnPlay->SetListener({this, &NodesMapScreen::OnPlay});
    btnBack->SetListener({this, &NodesMapScreen::OnBack});
    btnCups->SetListener({this, &NodesMapScreen::OnCups});
    auto& career = NodesMapManager::Instance()->GetMapModel();
    btnCups->Owner().SetActive(!career.Sectors().empty() && career.IsCupWon(career.Sectors().front().CupId()));
    for (const auto& pulse : {transitionStarIcon, transitionStarText}) pulse->SetIntroFinalFrame();
    if (MapViewManager::IsAvailable()) {
        MapView& map = *MapViewManager::Instance()->mapView;
        map.UpdateHUDStarsHandler = {this, &NodesMapScreen::UpdateHUDStarsHandler};
        UpdateStars(map.AmountStars());
    } else UpdateView();
    panelContainer->SetActive(!TutorialManager::IsAnyActive());
    showNotifications = true;
    currentTime = 0;
    ShowNextMatch();
}

void NodesMapScreen::OnFrame() {
    ScreenAfterLoading::OnFrame();
    if (!NodesMapManager::Instance()->IsLoaded()) return;
    if (NodesMapManager::Instance()->GetNextNode() != nextNode) ShowNextMatch();
    if (!showNotifications || (currentTime += Clock::UnscaledDelta()) < TIME_TO_SHOW_NOTIFICATIONS) return;
    showNotifications = false;
    MissionsNotificationsManager::Instance().ShowNotifications(true);
}

// --- stars ---

void NodesMapScreen::UpdateStars(int amount) {
    txtStars->SetText(std::to_string(amount));
    if (txtStarsWhite) txtStarsWhite->SetText(std::to_string(amount));
}

void NodesMapScreen::UpdateView() { UpdateStars(NodesMapManager::Instance()->GetMapModel().Stars()); }

void NodesMapScreen::UpdateHUDStarsHandler(int stars) {
    UpdateStars(stars);
    for (const auto& pulse : {transitionStarIcon, transitionStarText}) {
        pulse->Reset();
        pulse->SetIntroInitialFrame();
        pulse->StartIntroTransition(true);
    }
}

// --- the next match ---

static std::string RewardOf(const TournamentsTeamsEntry& match) {
    for (const MatchReward& reward : match.matchRewards)
        if (reward.prizeType == PrizeItemType::SKULLIES)
            return reward.hasRangeAmount ? Format("{0}–{1}", ShownNumber(reward.minRange), ShownNumber(reward.maxRange))
                                         : ShownNumber(reward.amountOrId);
    return "";
}

void NodesMapScreen::ShowNextMatch() {
    nextNode = NodesMapManager::Instance()->GetNextNode();
    // After a win the club is still on its way, but the button leads on already.
    const auto coming = nextNode && nextNode->IsCompleted() ? nextNode->GetNextNodeByType(NodeMapType::Match) : nullptr;
    const auto& shown = coming && coming->CupId() == nextNode->CupId() ? coming : nextNode;
    const auto match = shown ? TournamentsTeamsMasterList::Instance().GetEntryByIndex(shown->Index()) : nullptr;
    if (!match) return;
    const auto rival = StartMatchInfo::CatalogTeam(match->TeamId);
    numberText->SetText(std::to_string(shown->Index()));
    rivalText->SetText(rival ? ShownName(*rival) : match->TeamId);
    if (rival) ShowCrest(rivalCrest, *rival);
    if (const auto* closed = NodesMapManager::Instance()->GetClosedCup())
        rewardText->SetText(Format(Text("NodesMap", "StarsMissing"), Text("Cups", closed->CupId(), ""),
                                   NodesMapManager::Instance()->GetMapModel().Stars(), closed->GetStarsRequired()));
    else rewardText->SetText(Format(Text("NodesMap", "Win"), RewardOf(*match)));
}

void NodesMapScreen::OnPlay() {
    if (MapViewManager::IsBusy()) return;
    MapViewManager::Instance()->mapView->Hide();
    NodesMapManager::Instance()->PlayNext();
}

// The same cups as knockouts, at four difficulties
void NodesMapScreen::OnCups() {
    if (MapViewManager::IsBusy()) return;
    MapViewManager::Instance()->mapView->Hide();
    NorlUIManager::Instance()->ExecuteTransition({.name = "cupsscreen"});
}

void NodesMapScreen::OnBack() {
    if (!MapViewManager::IsBusy()) MapViewManager::Instance()->mapView->CloseMap();
}

bool NodesMapScreen::OnBackKey() {
    OnBack();
    return true;
}

}   // namespace korvanta
