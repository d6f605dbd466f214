/*
 * Shows the remote and the local state in two panels and reports which one the player keeps.
 * SetUserDataRefs fills both panels and stores the callback, so it has to run before a button can
 * be pressed. Either button goes through Confirm, and the callback runs only after a Yes in the
 * popup. A choice does not close the screen; that is left to its opener. The simpler screen at the
 * end is only opened and closed by name.
 */
#include "game/ui/user_select_progress_screen.h"

#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/shown_number.h"

namespace korvanta {

// --- one state ---

void UserDataPanel::Describe(Fields<UserDataPanel>& f) {
    f("userLevelText", &UserDataPanel::userLevelText).Required();
    f("gemsText", &UserDataPanel::gemsText).Required();
    f("skulliesText", &UserDataPanel::skulliesText).Required();
    f("trophiesText", &UserDataPanel::trophiesText).Required();
    f("oneStarText", &UserDataPanel::oneStarText).Required();
    f("twoStarsText", &UserDataPanel::twoStarsText).Required();
    f("threeStarsText", &UserDataPanel::threeStarsText).Required();
    f("fourStarsText", &UserDataPanel::fourStarsText).Required();
    f("fiveStarsText", &UserDataPanel::fiveStarsText).Required();
    f("medalsText", &UserDataPanel::medalsText).Required();
}

void UserDataPanel::SetUserData(const UserDataInfo& udInfo, const UserDataTeamPlayers& udTeamPlayers) {
    const auto cards = CountCardsByQuality(udTeamPlayers);
    // The panel and the save use different words: gems are hardCurrency, skullies are softCurrency
    // and medals are stars. The cards are counted from zero, so cards[0] holds those of one star
    // and cards[4] those of five. The pairs refer to the panel's own text members and live only
    // for this call.
    const std::pair<const Ref<NorlUIMeshText>&, int> values[] = {
        {userLevelText, udInfo.userLevel}, {gemsText, udInfo.hardCurrency}, {skulliesText, udInfo.softCurrency},
        {trophiesText, udInfo.trophies},   {oneStarText, cards[0]},         {twoStarsText, cards[1]},
        {threeStarsText, cards[2]},        {fourStarsText, cards[3]},       {fiveStarsText, cards[4]},
        {medalsText, udInfo.stars}};
    for (const auto& [text, value] : values) text->SetText(ShownNumber(value));
}

// --- both ---

void UserSelectProgressScreen::Describe(Fields<UserSelectProgressScreen>& f) {
    f("remoteUserData", &UserSelectProgressScreen::remoteUserData).Required();
    f("localUserData", &UserSelectProgressScreen::localUserData).Required();
    f.Operation("SelectRemoteButtonDown", &UserSelectProgressScreen::SelectRemoteButtonDown);
    f.Operation("SelectLocalButtonDown", &UserSelectProgressScreen::SelectLocalButtonDown);
}

// Both sides have the same types, so swapped arguments would still compile and show each state
// under the other's heading. Remote comes first here, as in the header.
void UserSelectProgressScreen::SetUserDataRefs(const UserDataInfo& udInfoRemote, const UserDataTeamPlayers& udPlayersRemote,
                                               const UserDataInfo& udInfoLocal, const UserDataTeamPlayers& udPlayersLocal,
                                               Callback<UserProgressSelect> cb) {
    remoteUserData->SetUserData(udInfoRemote, udPlayersRemote);
    localUserData->SetUserData(udInfoLocal, udPlayersLocal);
    cbSelect = std::move(cb);
}

void UserSelectProgressScreen::SelectRemoteButtonDown() {
    Confirm({"MergeUserData", "ConfirmPopupRemoteSelect"}, UserProgressSelect::Remote);
}
void UserSelectProgressScreen::SelectLocalButtonDown() { Confirm({"MergeUserData", "ConfirmPopupLocalSelect"}, UserProgressSelect::Local); }

void UserSelectProgressScreen::Confirm(TextId question, UserProgressSelect choice) {
    PlaySound(SndId::UiClick);
    const OnMsgBoxCloseHandler onClose(this, [this, choice](NorlUIMsgBox*, MsgBoxResult result) {
        // Any result but Yes leaves everything as it was, and the player can press again: No to
        // the remote state and then Yes to the local one reports Local alone. The callback is read
        // when the popup closes, not when it opens, and it runs again for every further Yes.
        if (result == MsgBoxResult::Yes) cbSelect(choice);
    });
    NorlUIMsgBoxManager::Instance()->ShowPopup(
        {.name = "ConfirmLossPopup", .title = Text("MergeUserData", "ConfirmPopupTitle"), .text = Text(question), .onClose = onClose});
}

// --- the simpler screen ---

void SaveConflictScreen::Describe(Fields<SaveConflictScreen>& f) {
    f("remoteButton", &SaveConflictScreen::remoteButton);
    f("localButton", &SaveConflictScreen::localButton);
    f("latestButton", &SaveConflictScreen::latestButton);
}

// Show and Close find the screen by this name alone, so the two strings have to stay equal.
void SaveConflictScreen::Show() { NorlUIManager::Instance()->ActivateGUI({.name = "SaveConflictScreen"}); }
void SaveConflictScreen::Close() { NorlUIManager::Instance()->DeactivateGUI("SaveConflictScreen"); }

}   // namespace korvanta
