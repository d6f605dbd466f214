/*
 * Checks the match's team before the match and, when its starters cannot all play, opens a popup
 * offering ways out. Control goes from IsTeamFit() to Ask(), which stores the caller's callback
 * and chooses the buttons, and then to one handler per button. The handlers work on
 * StartMatchInfo::team1Def, the team the check looked at. The stored callback runs only after
 * successful automatic substitutions; the other ways leave the caller to check again.
 */
#include "game/squad/lineup/needs_substitution_screen.h"

#include <algorithm>

#include "engine/base/text.h"
#include "engine/scene/value_types.h"
#include "game/career/match_info_screen.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_team_players.h"
#include "game/match/flow/start_match_info.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/recovery.h"
#include "game/squad/cards/team_data.h"
#include "game/store/shop/price_tag.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

void NeedsSubstitutionScreen::Describe(Fields<NeedsSubstitutionScreen>& f) {
    using N = NeedsSubstitutionScreen;
    f.Base<NorlUIMsgBox>();
    // Ask() uses these five without a null check, so they have to stay Required().
    f("automaticSubsButton", &N::automaticSubsButton).Required();
    f("editTeamButton", &N::editTeamButton).Required();
    f("reserveButton", &N::reserveButton).Required();
    f("restorePlayersButton", &N::restorePlayersButton).Required();
    f("restoreCost", &N::restoreCost).Required();
    f.Operation("MakeAutomaticSubstitutions", &N::MakeAutomaticSubstitutions);
    f.Operation("ToEditTeam", &N::ToEditTeam);
    f.Operation("OnRestoreAllPlayersClicked", &N::OnRestoreAllPlayersClicked);
}

// Only the ten of the line-up count for a match, but others of the club may take their places.
static bool CanReserveHelp(const TeamData& team) {
    // Counts ready cards over Squad().players, not over the team alone. A line-up with enough
    // ready players gives false however many reserves are fit, so the reserve and automatic
    // buttons are never offered together.
    const auto ready = std::ranges::count_if(Squad().players, [](const auto& card) { return card->IsReadyToUse(); });
    return !team.HasEnoughReadyPlayers() && ready >= TeamData::START_PLAYERS;
}

bool NeedsSubstitutionScreen::IsTeamFit(Callback<> onFit) {
    const TeamData& team = *StartMatchInfo::team1Def;
    if (team.CanUseAllStartPlayers()) return true;
    const bool canChange = team.HasEnoughReadyPlayers(), isBusy = team.IsSomeOneWorkingOut();
    // The first matching case wins. A team short of ready players, with one working out and enough
    // ready cards in the club, gets MessageReserveCanHelp, because the reserve is tested before
    // isBusy.
    auto* popup = NorlUIMsgBoxManager::Instance()->ShowPopup(
        {.name = POPUP_NAME,
         .title = Text("NeedSubstitutionPopup", canChange ? "Title" : "TitleCannotMakeSubs"),
         .text = Text("NeedSubstitutionPopup", canChange && isBusy    ? "MessageCanMakeSubsWorkingOut"
                                               : canChange            ? "Message"
                                               : CanReserveHelp(team) ? "MessageReserveCanHelp"
                                               : isBusy               ? "MessageCannotMakeSubsWorkingOut"
                                                                      : "MessageCannotMakeSubs")});
    // A null popup or one of another type fails the cast; the callback is then dropped, and the
    // result is still false.
    if (auto* question = dynamic_cast<NeedsSubstitutionScreen*>(popup)) question->Ask(std::move(onFit));
    return false;
}

void NeedsSubstitutionScreen::Ask(Callback<> onFit) {
    const TeamData& team = *StartMatchInfo::team1Def;
    onSubstitutionsDone = std::move(onFit);
    const int price = GetRecoveryPrice(team);
    // The label is written even for a price of 0; canHeal below then hides the button.
    restoreCost->SetText(Format("{0} <sprite=gem> {1}", Text("NeedSubstitutionPopup", "HealAll"), MarkPrice(*restorePlayersButton, price)));
    automaticSubsButton->Owner().SetActive(team.HasEnoughReadyPlayers());
    const bool needsReserve = CanReserveHelp(team);
    reserveButton->Owner().SetActive(needsReserve);
    editTeamButton->Owner().SetActive(!needsReserve);
    const bool canHeal = price > 0 && !team.IsSomeOneWorkingOut();   // who is in the gym shall stay there
    restorePlayersButton->Owner().SetActive(canHeal);
    // The parent disappears in one case only: nothing can be healed and the reserve button is
    // shown.
    restorePlayersButton->Owner().Parent()->SetActive(canHeal || !needsReserve);
}

void NeedsSubstitutionScreen::MakeAutomaticSubstitutions() {
    const auto team = StartMatchInfo::team1Def;
    if (!team) return Close(MsgBoxResult::Cancel);
    // The result is kept because the popup closes with Yes either way; a failure is then told in a
    // message of its own.
    const bool isDone = team->ReplaceDisabledPlayers();
    Close(MsgBoxResult::Yes);
    if (isDone) {
        // The match data is refreshed before the callback, so whoever continues from there finds
        // the new line-up.
        StartMatchInfo::RefreshUserTeam(team);
        onSubstitutionsDone();
    } else
        NorlUIMsgBoxManager::Instance()->ShowPopup(
            {.name = "MessagePopup", .title = Text("AutoSubstitutionError", "Title"), .text = Text("AutoSubstitutionError", "Message")});
}

void NeedsSubstitutionScreen::ToEditTeam() {
    Close(MsgBoxResult::No);
    NorlUIManager::Instance()->ExecuteTransition({.name = "teamscreen", .enqueue = true});
}

void NeedsSubstitutionScreen::OnRestoreAllPlayersClicked() {
    if (!StartMatchInfo::team1Def) return Close(MsgBoxResult::Cancel);
    // The question stays open while recovery is being asked about; OnRestored() closes it.
    AskToRecover(StartMatchInfo::team1Def, {this, &NeedsSubstitutionScreen::OnRestored});
}

// The line-ups behind it must not ask for the same price again.
void NeedsSubstitutionScreen::OnRestored() {
    Close(MsgBoxResult::Yes);
    auto* lineUps = NorlUIManager::Instance()->GetActiveGUIComponent<MatchInfoScreen>(MatchInfoScreen::GUIName);
    if (lineUps) lineUps->UpdatePlayersStatus();
}

}   // namespace korvanta
