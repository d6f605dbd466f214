/*
 * Runs the line-up screen of a paused match and hands confirmed changes to it. InitCommon()
 * remembers the captain and starts a fresh line-up; OnOkButton() stores the wanted team and splits
 * it into moves made now and substitutions left for later. Closing by any way reaches OnDisable(),
 * which sets the remembered captain, so confirming must update him first.
 */
#include "game/squad/lineup/switch_player_pause_screen.h"

#include <algorithm>

#include "engine/scene/value_types.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/squad/cards/team_data.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

void SwitchPlayerPauseScreen::Describe(Fields<SwitchPlayerPauseScreen>& f) {
    f("lineUpManager", &SwitchPlayerPauseScreen::lineUpManager).Required();
    f.Operation("ResetAndClose", &SwitchPlayerPauseScreen::ResetAndClose);
    f.Operation("OnResetButton", &SwitchPlayerPauseScreen::OnResetButton);
    f.Operation("OnOkButton", &SwitchPlayerPauseScreen::OnOkButton);
}

void SwitchPlayerPauseScreen::InitCommon() {
    // Taken before the line-up can be touched. Without a team the old value stays, and
    // PutCaptainBack() does nothing.
    if (StartMatchInfo::team1Def) captain = StartMatchInfo::team1Def->captain;
    lineUpManager->ClearSubstitutions();
    lineUpManager->Init();
}

// Who takes him off makes somebody else captain at once, and may think better of it.
void SwitchPlayerPauseScreen::PutCaptainBack() const {
    if (StartMatchInfo::team1Def) StartMatchInfo::team1Def->SetCaptain(captain);
}

void SwitchPlayerPauseScreen::OnResetButton() {
    PutCaptainBack();
    lineUpManager->RefreshPortraits();
    lineUpManager->ClearSubstitutions();
}

void SwitchPlayerPauseScreen::ResetAndClose() {
    lineUpManager->ClearSubstitutions();
    NorlUIManager::Instance()->DeactivateGUI(GUIName);
}

bool SwitchPlayerPauseScreen::OnBackKey() {
    // Each press undoes one begun step, and only when none is left does the screen close. The key
    // counts as handled both times.
    if (!lineUpManager->StepBack()) ResetAndClose();
    return true;
}

// Whatever was dragged before: it may have been taken back, in a later pause, too.
static bool IsSomebodyToChange(const Team& team) {
    const auto& field = team.GetPlayers();
    const auto isOnField = [&](const std::string& id) { return std::count(field.begin(), field.end(), team.GetPlayerById(id)) > 0; };
    // Compares the wanted team with those now playing, so six players who merely swapped places
    // give false, while one from the bench gives true.
    return team.GetPlayerById(StartMatchInfo::goalKeeperSubstitution) != team.GetGoalKeeper() ||
           !std::ranges::all_of(StartMatchInfo::playersSubstitution, isOnField);
}

void SwitchPlayerPauseScreen::OnOkButton() {
    const AlignmentType alignment = lineUpManager->GetAligmentType();
    const auto& team = lineUpManager->GetPlayersWithSubstitutions();
    // Slots 1 to 6 go in as field players, 7 onwards as bench and 0 as keeper. This must precede
    // IsSomebodyToChange(), which reads the stored team.
    StartMatchInfo::SetSubstitutionPlayers({team.begin() + 1, team.begin() + 7}, {team.begin() + 7, team.end()}, team.front());
    StartMatchInfo::alignmentTypeSubstitution = alignment;
    // Makes the new captain the one that OnDisable() sets.
    captain = StartMatchInfo::team1Def->captain;
    Team& ours = *TeamManager::Instance()->GetTeam1();
    const bool changes = IsSomebodyToChange(ours);
    // With substitutions pending, only swaps among those on the field are applied now; otherwise
    // the wanted six are all there already and can be used directly.
    ours.ChangeFieldPlayersIndexes(changes ? lineUpManager->GetPlayersWithImmediateChanges() : StartMatchInfo::playersSubstitution,
                                   alignment);
    // Assigned in both cases, so confirming the playing team again cancels a substitution still
    // waiting.
    MatchManager::Instance()->mustDoSubstitution = changes;
    NorlUIManager::Instance()->DeactivateGUI(GUIName);
}

}   // namespace korvanta
