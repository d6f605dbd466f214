/*
 * Stops the match, opens the pause screen that fits it and leads out again, by going on or by
 * giving up. ShowPauseScreen pauses first and then queues a transition; the screen that opens
 * enters itself in currentPauseScreen, which is what IsPauseActive and the back key go by. Resume
 * and a confirmed surrender both clear that entry before they leave. The derived screens add their
 * own contents on top of the shared buttons.
 */
#include "game/match/hud/pause_screens.h"

#include "engine/canvas/look.h"
#include "engine/scene/value_types.h"
#include "game/app/how_to_play_screen.h"
#include "game/app/scene_loader.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/career/events/events_master_list.h"
#include "game/career/map/map_model.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/core/audio_manager.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/pause_button.h"
#include "game/match/hud/scoreboard.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/modes/mini_game_scoreboard.h"
#include "game/modes/mini_games_master_list.h"
#include "game/progress/missions/match_mission_item.h"
#include "game/progress/missions/mission_master_lists.h"
#include "game/progress/progress_manager.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

namespace {

// Set by PauseScreenBase::InitCommon, so it is still empty while the transition waits in the
// queue, although the match is already paused.
Ref<PauseScreenBase> currentPauseScreen;

constexpr const char* kMissions = "MissionsPauseScreen";
constexpr const char* kLineUp = "SwitchPlayersPauseScreen";

const char* TransitionOfMatch() {
    // Asked before the mode, so a penalty challenge that is played as an event gets the event
    // screen and not the one for mini games.
    if (EventChallengeManager::IsPlayingEvent()) return "pausescreen_events";
    switch (StartMatchInfo::gameModeType) {
        case MatchModeType::ShooterPenaltyChallenge:
        case MatchModeType::GoalkeeperPenaltyChallenge:
        case MatchModeType::PenaltyOneOnOneChallenge:
        case MatchModeType::Classic7vs7Challenge:
        case MatchModeType::KickToTargets:
        case MatchModeType::KickBalls: return "pausescreen_minigames";
        case MatchModeType::TutorialAction:
        case MatchModeType::TutorialFinalMatch: return "pausescreen_tutorial";
        default: return "pausescreen";
    }
}

void OpenPanel(const char* name) { NorlUIManager::Instance()->ActivateGUI({.name = name}); }

// The match ends as any other, lost.
void Forfeit() {
    ProgressManager::Instance().matchAbandoned = true;
    MatchManager& match = *MatchManager::Instance();
    match.SetTimeScale(1);
    // The score of 0:3 has to stand before the time is declared over, so that the match ends as a
    // defeat. The pause is lifted last, when both are settled.
    Tell(&Scoreboard::SetScore, 0, 3);
    match.SetTimeOver();
    match.SetPause(false);
}

}   // namespace

// --- opening and leaving ---

void PauseButton::Describe(Fields<PauseButton>& f) { f("button", &PauseButton::button).Required(); }

// The match stops at once, but not without a screen from which it can go on.
void PauseScreenManager::ShowPauseScreen() {
    const bool isOver = Ask(&Scoreboard::IsTimeOver);
    // IsPauseActive alone would let a second press through while the first transition is still
    // queued; IsPaused covers that gap.
    if (isOver || IsPauseActive() || MatchManager::Instance()->IsPaused()) return;
    if (Ask(&NorlUIManager::IsActive, kLineUp)) return;   // after an injury: the match stands still anyway
    MatchManager::Instance()->SetPause(true);
    // A transition that ends without showing the screen lifts the pause again, or the match would
    // stand still with nothing to press. As this runs later, it first asks whether there still is
    // a match.
    NorlUIManager::Instance()->ExecuteTransition({.name = TransitionOfMatch(), .enqueue = true, .onEnd = [](bool isShown) {
                                                      if (!isShown && MatchManager::IsReady()) MatchManager::Instance()->SetPause(false);
                                                  }});
}

bool PauseScreenManager::IsPauseActive() { return static_cast<bool>(currentPauseScreen); }

// The entry is cleared first, so IsPauseActive already answers false while the way back is still
// running.
void PauseScreenManager::Resume() {
    currentPauseScreen = nullptr;
    AudioManager::Instance()->StopMusic();
    Tell(&MatchManager::SetPause, false);
    NorlUIManager::Instance()->ExecuteTransition({.name = "back"});
}

// May only be called while IsPauseActive is true, as the current screen is used without a check.
void PauseScreenManager::OnBackKey() {
    if (!currentPauseScreen->TryToClosePanels()) Resume();
}

// --- what all have ---

void PauseScreenBase::Describe(Fields<PauseScreenBase>& f) {
    f.Operation("OnCloseButton", &PauseScreenBase::OnCloseButton);
    f.Operation("OnHowToPlayClick", &PauseScreenBase::OnHowToPlayClick);
    f.Operation("OnMissionsClick", &PauseScreenBase::OnMissionsClick);
    f.Operation("OnSwitchPlayerClick", &PauseScreenBase::OnSwitchPlayerClick);
    f.Operation("OnAbandonMatch", &PauseScreenBase::OnAbandonMatch);
}

// A derived screen that overrides this must call it, or IsPauseActive stays false and the back key
// has no screen to work on.
void PauseScreenBase::InitCommon() { currentPauseScreen = this; }

// Closes one panel a call, missions before the line-up. With both open, the back key needs two
// presses to close them, and the third resumes the match.
bool PauseScreenBase::TryToClosePanels() {
    NorlUIManager& ui = *NorlUIManager::Instance();
    for (const char* panel : {kMissions, kLineUp})
        if (ui.IsActive(panel)) return ui.DeactivateGUI(panel), true;
    return false;
}

void PauseScreenBase::OnCloseButton() { PauseScreenManager::Resume(); }
void PauseScreenBase::OnHowToPlayClick() { HowToPlayScreen::ShowForMatch(); }
void PauseScreenBase::OnMissionsClick() { OpenPanel(kMissions); }
void PauseScreenBase::OnSwitchPlayerClick() { OpenPanel(kLineUp); }

// --- giving up ---

static bool IsMiniGameMode() {
    return StartMatchInfo::gameModeType == MatchModeType::KickToTargets || StartMatchInfo::gameModeType == MatchModeType::KickBalls;
}

// A season goes on; a single play is lost.
static void LoseEvent() {
    auto& events = *EventChallengeManager::Instance();
    // Needs an opened event; OnConfirmPopupClose calls this only after IsPlayingEvent has said
    // yes.
    if (events.currentOpenedEvent->HasMilestones()) events.SetOpenedEventNotPlayed();
    else events.SetOpenedEventLost();
}

static std::string WhatLeavingCosts() {
    // Here the mode is asked before the event, the other way round than in TransitionOfMatch: a
    // ball-kicking game within an event gets the plain exit text, not the event's.
    if (IsMiniGameMode() || StartMatchInfo::gameModeType == MatchModeType::ShooterPenaltyChallenge)
        return Text("PauseScreen", "ExitDescription");
    if (EventChallengeManager::IsPlayingEvent()) return Text("PauseScreen", "ForfeitEventMessage");
    // A knockout at difficulty 0 therefore gets the ordinary forfeit text, and from 1 upwards the
    // one for a knockout.
    const bool endsRun = StartMatchInfo::isKnockout && StartMatchInfo::selectedDifficulty > 0;   // the easiest forgives a defeat
    return endsRun ? Text("PauseScreen", "ForfeitKnockoutMessage") : Text("PauseScreen", "ForfeitMatchMessage");
}

// Only asks. The match stays paused and nothing is lost until OnConfirmPopupClose receives a Yes.
void PauseScreenBase::OnAbandonMatch() {
    NorlUIMsgBoxManager::Instance()->ShowPopup({.name = "LeaveMatchPopup",
                                                .title = Text("PauseScreen", "ForfeitMatchTitle"),
                                                .text = WhatLeavingCosts(),
                                                .onClose = {this, &PauseScreenBase::OnConfirmPopupClose}});
}

void PauseScreenBase::OnConfirmPopupClose(NorlUIMsgBox*, MsgBoxResult result) {
    // With another answer the pause screen stays the current one, and the player can still resume
    // from it.
    if (result != MsgBoxResult::Yes) return;
    // Neither way out below goes through Resume, so the entry has to be cleared here.
    currentPauseScreen = nullptr;
    // Kept in a variable because it is needed again after LoseEvent, which changes the state of
    // the opened event.
    const bool isEvent = EventChallengeManager::IsPlayingEvent();
    if (isEvent) LoseEvent();
    // Events and the two kicking games go straight to the menu, without the 0:3 and the regular
    // end of match that Forfeit brings about.
    if (isEvent || IsMiniGameMode()) return SceneLoader::Instance().LoadMenu("");
    // The match's end leads to a screen of its own, which must not get lost on the way back.
    NorlUIManager::Instance()->ExecuteTransition({.name = "back", .onEnd = [](bool) { Forfeit(); }});
}

// --- what some have ---

void PauseScreenClassicMatch::Describe(Fields<PauseScreenClassicMatch>& f) {
    f.Base<PauseScreenBase>();
    f("inputTypeButton", &PauseScreenClassicMatch::inputTypeButton).Required();
    f("matchItemsList", &PauseScreenClassicMatch::matchItemsList);
}

void PauseScreenClassicMatch::InitCommon() {
    PauseScreenBase::InitCommon();
    const Team* own = Ask(&TeamManager::GetTeam1);
    // The button is also disabled when there is no own team, or when someone other than the human
    // controls it.
    inputTypeButton->SetInteractable(own && own->GetControlledBy() == TeamControlledBy::Human);
    ListMissions();
}

// Fills the rows with the missions of the current map node. Row 0 is for winning the match, so
// mission i - 1 belongs in row i. Without a map or a node the list stays empty and all rows are
// switched off.
void PauseScreenClassicMatch::ListMissions() {
    auto* map = NodesMapManager::IfAny();
    const auto node = map ? map->GetNodeDataBeforePlay().node : nullptr;
    std::vector<std::shared_ptr<MatchMissionsEntry>> missions;
    if (node)
        for (const auto& id : node->GetMissions())
            if (auto entry = MatchMissionsMasterList::Instance().GetEntryById(id)) missions.push_back(std::move(entry));
    for (std::size_t i = 0; i < matchItemsList.size(); ++i) {
        MatchMissionItem& row = *matchItemsList[i];
        // One row more than there are missions, for the win: two missions switch on rows 0, 1 and
        // 2. Without missions the win row goes too. Missions beyond the last row are not shown.
        row.Owner().SetActive(!missions.empty() && i <= missions.size());
        if (!row.Owner().IsActiveSelf()) continue;
        // The node needs no check here: a row is active only if there are missions, and these come
        // from a node.
        if (i == 0) row.InitWithWinMatch(node->IsCompleted());
        else row.InitWithEntry(*missions[i - 1]);
    }
}

void PauseScreenEvent::Describe(Fields<PauseScreenEvent>& f) {
    f.Base<PauseScreenBase>();
    f("layout", &PauseScreenEvent::layout).Required();
}

void PauseScreenEvent::InitCommon() {
    PauseScreenBase::InitCommon();
    const auto event = Ask(&EventChallengeManager::currentOpenedEvent);
    // Without an opened event this is false, and the plain "Event" layout is loaded.
    const bool isMatch = event && event->entry->eventType == KrvEventType::EvnMatchMilestonesChallenge;
    layout->LoadFromLayout(isMatch ? "EventMatch" : "Event");
}

void PauseScreenMiniGame::Describe(Fields<PauseScreenMiniGame>& f) {
    f.Base<PauseScreenBase>();
    f("scorePoints", &PauseScreenMiniGame::scorePoints).Required();
    f("corner", &PauseScreenMiniGame::corner).Required();
}

void PauseScreenMiniGame::InitCommon() {
    PauseScreenBase::InitCommon();
    const int points = Ask(&MiniGameScoreboard::GetScore);
    // Without a selected mini game the wanted score is shown as 0.
    const int wanted = StartMatchInfo::miniGameSelected ? StartMatchInfo::miniGameSelected->starScore : 0;
    scorePoints->SetTags({points, wanted});
    corner->SetColor(LookColor(points <= wanted ? "paperLine" : "sun"));
}

}   // namespace korvanta
