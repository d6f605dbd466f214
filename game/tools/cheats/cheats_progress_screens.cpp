/*
 * Lets developers open or reset cups, matches, the career map, balls and crest parts. The cup,
 * match and ball panels share one pattern: change the progress through its manager or the profile,
 * redraw the screen beneath if it is open, then save. The map panel walks the nodes through
 * NodesMapManager, and the crest panel sets a flag in the profile and has the editor refresh.
 */
#include "game/tools/cheats/cheats_progress_screens.h"

#include <algorithm>

#include "engine/base/text.h"
#include "engine/scene/value_types.h"
#include "game/career/fixture_screen.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/career/tournament_master_lists.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/storage/local_storage.h"
#include "game/identity/editors/emblem_editor.h"
#include "game/match/flow/start_match_info.h"
#include "game/progress/progress_manager.h"
#include "game/squad/ball_manager.h"
#include "game/squad/balls/select_ball_screen.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

// Shared by the panels that have a GUIName. Their own Close members hide this function inside the
// class, which is why they call it as korvanta::Close; unqualified, they would name themselves.
static void Close(const char* name) { NorlUIManager::Instance()->DeactivateGUI(name); }

// --- cups ---

void CheatsCupsScreen::Describe(Fields<CheatsCupsScreen>& f) {
    f.Operation("EnableAllCups", &CheatsCupsScreen::EnableAllCups);
    f.Operation("ResetAllCups", &CheatsCupsScreen::ResetAllCups);
    f.Operation("Close", &CheatsCupsScreen::Close);
}

void CheatsCupsScreen::Close() { korvanta::Close(GUIName); }

static void ShowCupsAndSave() {
    constexpr const char* kCups = "CupsScreen";
    auto& ui = *NorlUIManager::Instance();
    // Activated again only if it is already open, so the cheat never brings up the cups screen by
    // itself. Init::Always asks for a new initialisation although the screen is active, so that it
    // shows the changed cups.
    if (ui.IsActive(kCups)) ui.ActivateGUI({.name = kCups, .init = GUIRequest::Init::Always});
    UserDataManager::Instance().Save();
}

void CheatsCupsScreen::EnableAllCups() {
    for (const auto& cup : TournamentMasterList::Instance().Entries()) {
        ProgressManager::Instance().UnlockTournament(cup->Id);
        // Overwritten on each pass, so it ends at the last cup of the master list: for A, B and C
        // it is C. An empty list leaves it alone.
        Profile().lastTournamentUnlocked = cup->Id;
    }
    ShowCupsAndSave();
}

void CheatsCupsScreen::ResetAllCups() {
    ProgressManager::Instance().ResetTournamentsProgress();
    ShowCupsAndSave();
    // The transition marks are kept in LocalStorage, one under each cup's own key, and are put
    // back to 0 one by one.
    for (const auto& cup : TournamentMasterList::Instance().Entries())
        LocalStorage::Instance().SetInt(ProgressManager::TOURNAMENT_TRANSITION_KEY_PREFIX + cup->Id, 0);
}

// --- the matches of a cup ---

void CheatsFixtureScreen::Describe(Fields<CheatsFixtureScreen>& f) {
    f.Operation("EnableAllMatches", &CheatsFixtureScreen::EnableAllMatches);
    f.Operation("ResetAll", &CheatsFixtureScreen::ResetAll);
    f.Operation("Close", &CheatsFixtureScreen::Close);
}

void CheatsFixtureScreen::Close() { korvanta::Close(GUIName); }

std::shared_ptr<TournamentsProgressData> CheatsFixtureScreen::Progress() {
    const auto& cup = StartMatchInfo::tournamentSelected;
    // The selected cup is shared, static state and may be empty, so both callers test for null.
    // They redraw and save even then.
    return cup ? ProgressManager::Instance().GetTournamentProgress(cup->Id) : nullptr;
}

void CheatsFixtureScreen::ShowAndSave() {
    if (auto* screen = NorlUIManager::Instance()->GetActiveGUIComponent<FixtureScreen>(FixtureScreen::GUIName)) screen->Reset();
    UserDataManager::Instance().Save();
}

void CheatsFixtureScreen::EnableAllMatches() {
    if (const auto progress = Progress()) progress->UnlockAllMatchs();
    ShowAndSave();
}

void CheatsFixtureScreen::ResetAll() {
    if (const auto progress = Progress()) progress->ResetAllMatchs();
    ShowAndSave();
}

// --- the career map ---

void CheatsNodesMap::Describe(Fields<CheatsNodesMap>& f) {
    using T = CheatsNodesMap;
    f("txtNodeId", &T::txtNodeId).Required();
    f("tglMission1", &T::tglMission1).Required(), f("tglMission2", &T::tglMission2).Required(),
        f("tglMission3", &T::tglMission3).Required();
    f.Operation("OnApplyButton", &T::OnApplyButton);
    f.Operation("OnResetButton", &T::OnResetButton);
    f.Operation("Close", &T::Close);
}

void CheatsNodesMap::OnApplyButton() {
    // Text that is not a number does nothing. The value is clamped while still 64 bits wide, so
    // the cast to int cannot overflow: 5000000000 becomes 1000000, and -7 becomes -1, which lies
    // below any index from 0 up and so completes no match.
    if (const auto index = ParseInteger(txtNodeId->GetText()))
        Complete(static_cast<int>(std::clamp<std::int64_t>(*index, -1, 1'000'000)),
                 {tglMission1->IsOn(), tglMission2->IsOn(), tglMission3->IsOn()});
}

void CheatsNodesMap::Complete(int nodeIndex, const std::array<bool, 3>& missions) {
    auto& manager = *NodesMapManager::Instance();
    auto& done = Profile().matchMissionsCompleted;
    // Follows the match links from the main node and stops at the first index above the target, so
    // it relies on indexes rising along the path. With matches at 0, 2 and 5, a target of 3
    // completes 0 and 2.
    for (auto node = manager.GetMapModel().GetMainNode(); node && nodeIndex >= node->Index();
         node = node->GetNextNodeByType(NodeMapType::Match)) {
        // CompleteMatch takes no argument, so the node has to be made current first. After the
        // loop the last completed node is still the current one.
        manager.currentNode = node;
        manager.CompleteMatch();
        // Toggle i belongs to mission i, and a node may have fewer than three missions, hence the
        // smaller size. An id already in the list is not added again, and a toggle that is off
        // does not take a mission away.
        for (std::size_t i = 0; i < std::min(missions.size(), node->GetMissions().size()); ++i)
            if (const auto& id = node->GetMissions()[i]; missions[i] && std::ranges::find(done, id) == done.end()) done.push_back(id);
        // Done for the last node of the walk too, so the way on from the target is open.
        manager.GetMapModel().EnableNextNodes(node);
    }
}

void CheatsNodesMap::OnResetButton() { NodesMapManager::Instance()->Reset(); }

// --- balls ---

void CheatsSelectBallScreen::Describe(Fields<CheatsSelectBallScreen>& f) {
    f("inputField", &CheatsSelectBallScreen::inputField).Required();
    f.Operation("EnableAllBalls", &CheatsSelectBallScreen::EnableAllBalls);
    f.Operation("ResetAllBalls", &CheatsSelectBallScreen::ResetAllBalls);
    f.Operation("AddRemoveBall", &CheatsSelectBallScreen::AddRemoveBall);
    f.Operation("Close", &CheatsSelectBallScreen::Close);
}

void CheatsSelectBallScreen::Close() { korvanta::Close(GUIName); }

void CheatsSelectBallScreen::ShowAndSave() {
    if (auto* screen = NorlUIManager::Instance()->GetActiveGUIComponent<SelectBallScreen>(SelectBallScreen::GUIName))
        screen->RefreshScreen();
    UserDataManager::Instance().Save();
}

void CheatsSelectBallScreen::EnableAllBalls() {
    // Ball ids start at 1 and include the maximum, so the loop must run up to and including it.
    for (int ball = 1; ball <= BallManager::Instance()->GetMaxBallsCount(); ++ball) Profile().balls.Add(ball);
    ShowAndSave();
}

void CheatsSelectBallScreen::ResetAllBalls() {
    BallManager::Instance()->ResetBalls();
    ShowAndSave();
}

void CheatsSelectBallScreen::AddRemoveBall() {
    const auto typed = ParseInteger(inputField->GetText());
    // Text that is no number, or a number below 1, leaves without a redraw or a save.
    if (!typed || *typed < 1) return;
    auto& manager = *BallManager::Instance();
    // Compared before the cast to int, so a huge number cannot wrap round to a valid id. A number
    // above the maximum changes no ball.
    if (*typed <= manager.GetMaxBallsCount()) {
        const int ball = static_cast<int>(*typed);
        auto& owned = Profile().balls;
        if (!owned.Has(ball)) {
            owned.Add(ball);
        } else {
            if (ball == 1) return;   // everybody has it
            owned.Remove(ball);
            // A removed ball must not stay selected, so the choice falls back to ball 1, which
            // cannot be removed here. With 4 selected, typing 4 removes it and selects 1; typing 4
            // again gives it back, but 1 stays selected.
            if (manager.GetSelectedBallId() == ball) manager.SelectBall(1);
        }
    }
    ShowAndSave();
}

// --- the crest ---

void CheatsEmblemEditor::Describe(Fields<CheatsEmblemEditor>& f) {
    f.Operation("ToggleDevMode", &CheatsEmblemEditor::ToggleDevMode);
    f.Operation("EnableAllParts", &CheatsEmblemEditor::EnableAllParts);
    f.Operation("ResetPartsByProgress", &CheatsEmblemEditor::ResetPartsByProgress);
    f.Operation("Close", &CheatsEmblemEditor::Close);
}

void CheatsEmblemEditor::Close() { korvanta::Close(GUIName); }
void CheatsEmblemEditor::ToggleDevMode() { Tell(&EmblemEditor::SwitchEditorMode); }

void CheatsEmblemEditor::SetAllParts(bool areEnabled) {
    // Only this one flag changes, and no part is granted or taken away one by one. It is set
    // before the editor refreshes its buttons, so they can be drawn from the new value.
    Profile().enableAllEmblemParts = areEnabled;
    Tell(&EmblemEditor::RefreshPartsBttons);
}

}   // namespace korvanta
