/*
 * Puts together what lies over a match by opening GUI groups by name. InitCommon closes the top
 * bar, hooks up the pause button and lets ActivateHudsByGameType choose the groups; the first
 * OnFrame after that hands the teams' info to the scoreboard. HudMatch separately picks the board
 * for penalty series. Both read StartMatchInfo::gameModeType, so it has to be set before they
 * start.
 */
#include "game/match/hud/hud_screen.h"

#include "engine/scene/value_types.h"
#include "game/app/tutorials/tutorial_blocker_screen.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/career/events/events_master_list.h"
#include "game/core/cheats.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/pause_button.h"
#include "game/match/hud/scoreboard.h"
#include "game/store/vocabulary.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/norl_ui_panel.h"

namespace korvanta {

namespace {

void Open(const std::string& group) { NorlUIManager::Instance()->ActivateGUI({.name = group}); }

// The cheats' group is added here because each way through ActivateHudsByGameType ends in exactly
// one call of OpenAll.
void OpenAll(std::initializer_list<const char*> groups) {
    for (const char* group : groups) Open(group);
    if (Cheats::ShowsMenus()) Open("CHEATS_HUD");
}

// What an event plays, else what was chosen.
bool IsMiniGame() {
    // An event overrules a mini game that is still selected. With no opened event to look at, the
    // answer is a whole match.
    if (!EventChallengeManager::IsPlayingEvent()) return StartMatchInfo::miniGameSelected != nullptr;
    const auto& event = EventChallengeManager::Instance()->currentOpenedEvent;
    return event && event->entry->eventType == KrvEventType::EvnShootOnTargetMilestonesChallenge;
}

}   // namespace

void HudScreen::Describe(Fields<HudScreen>& f) { f("pauseButton", &HudScreen::pauseButton).Required(); }

void HudScreen::InitCommon() {
    // Armed again at each setup, so that the next first frame sends the teams' info anew.
    firstUpdate = true;
    NorlUIManager::Instance()->DeactivateGUI(kTopBarGuiName);
    pauseButton->SetListener({this, &HudScreen::OnPauseButton});
    ActivateHudsByGameType();
}

void HudScreen::ActivateHudsByGameType() {
    const MatchModeType mode = StartMatchInfo::gameModeType;
    if (mode == MatchModeType::TutorialAction) return OpenAll({"HUD_Tutorial", "HUD_VirtualControls"});
    // Unlike TutorialAction, this mode does not return here: it closes the lesson's group and goes
    // on to the groups of an ordinary match.
    if (mode == MatchModeType::TutorialFinalMatch) {
        NorlUIManager::Instance()->DeactivateGUI("HUD_Tutorial");
        TutorialBlockerScreen::Show();   // for the coach's word about the meter
        Tell(&TutorialBlockerScreen::ToggleBlocker, false);
    }
    if (IsMiniGame()) {
        Open("HUD_MiniGame");
    } else {
        Open("HUD_Match");
        Open("HUD_Replay");
        Tell(&Scoreboard::Reset);   // it may be that of the match before
    }
    OpenAll({"HUD_ShootBars", "HUD_VirtualControls", "HUD_Notifications"});   // news lie over all else
}

void HudScreen::OnFrame() {
    // Sent once, a step after InitCommon has opened the groups, and not repeated in later frames.
    if (firstUpdate) Tell(&Scoreboard::SetTeamsInfo);
    firstUpdate = false;
}

// Switches the object of the first panel, so there must be at least one: front() on an empty list
// is undefined.
void HudScreen::Toggle(bool value) { norlUI->Panels().front()->Owner().SetActive(value); }

void HudScreen::OnPauseButton() { PauseScreenManager::ShowPauseScreen(); }

void HudMatch::Describe(Fields<HudMatch>& f) {
    f("classicPenaltyScoreBoard", &HudMatch::classicPenaltyScoreBoard);
    f("penaltyChallengeScoreBoard", &HudMatch::penaltyChallengeScoreBoard);
    f("team1ActionMeter", &HudMatch::team1ActionMeter);
}

// The two boards exclude each other, and any mode without penalties in its name here hides both.
void HudMatch::OnStart() {
    const MatchModeType mode = StartMatchInfo::gameModeType;
    SetActive(classicPenaltyScoreBoard, mode == MatchModeType::ClassicPenaltiesShootout);
    SetActive(penaltyChallengeScoreBoard,
              mode == MatchModeType::ShooterPenaltyChallenge || mode == MatchModeType::GoalkeeperPenaltyChallenge);
}

}   // namespace korvanta
