/*
 * Adds, removes and alters the players of the squad from lists of pooled rows. CheatsTeamScreen
 * activates a CheatsPlayerList and has it list either the missing or the owned players; a click on
 * a row calls back into the list, which changes the squad, saves and closes. CheatUserPlayerList
 * instead gives each card a row of four toggles that act on the card itself. Both lists have the
 * team screen redraw its portraits when they are done.
 */
#include "game/tools/cheats/cheats_squad_screens.h"

#include "engine/base/text.h"
#include "engine/scene/value_types.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/players/players_resources_manager.h"
#include "game/match/flow/injuries_master_list.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_properties.h"
#include "game/squad/lineup/team_screen.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

// --- whom to add or to remove ---

void PlayerListElement::Describe(Fields<PlayerListElement>& f) {
    f("idText", &PlayerListElement::idText).Required(), f("replaceButton", &PlayerListElement::replaceButton).Required();
}

void PlayerListElement::Init(Card card, Callback<Card> onClick) {
    // The name is read before the card is moved away in the next line. It is escaped so that
    // characters in it are not taken for text markup.
    idText->SetText(EscapeMarkup(card->GetName()));
    playerData = std::move(card);
    OnClickCallback = std::move(onClick);
    // Rows come from a pool and may have served another card, so card, callback and listener are
    // all set anew here.
    replaceButton->SetListener({this, &PlayerListElement::OnClickButton});
}

void CheatsPlayerList::Describe(Fields<CheatsPlayerList>& f) {
    f("content", &CheatsPlayerList::content).Required();
    f.Operation("Close", &CheatsPlayerList::Close);
}

void CheatsPlayerList::AddItem(const Card& card, void (CheatsPlayerList::*onClick)(Card)) {
    PooledObject* row = TakeFromPool("PlayerListElement", *content);
    // When the pool has no row to give, the player is left out of the list.
    if (!row) return;
    // Binding the list to a member function lets the same kind of row serve for adding and for
    // removing.
    row->Owner().Get<PlayerListElement>()->Init(card, {this, onClick});
    items.emplace_back(*row);
}

void CheatsPlayerList::ListPlayersToAdd() {
    // Rows from an earlier listing must go first, or players to add and to remove would stand in
    // one list.
    Clean();
    // Only players the squad lacks are listed. Each gets a new card now, and that very card joins
    // the squad if its row is clicked.
    for (const auto& player : PlayerPropertiesMasterList::Instance().Entries())
        if (!Squad().HasPlayer(player->Id))
            AddItem(std::make_shared<PlayerDataProps>(player->Id, player->appearanceId), &CheatsPlayerList::AddPlayer);
}

void CheatsPlayerList::ListPlayersToRemove() {
    Clean();
    // These are the squad's own cards, not new ones. Removal waits for a click, so the squad does
    // not change while this loop runs over it.
    for (const auto& card : Squad().players) AddItem(card, &CheatsPlayerList::RemovePlayer);
}

void CheatsPlayerList::AddPlayer(Card card) {
    Squad().AddPlayer(card);
    SaveAndClose();
}

void CheatsPlayerList::RemovePlayer(Card card) {
    Squad().RemovePlayer(std::move(card));
    SaveAndClose();
}

// One click makes one change. The list closes after it, so it need not drop the clicked row or
// keep its contents up to date.
void CheatsPlayerList::SaveAndClose() {
    UserDataManager::Instance().Save();
    CheatsTeamScreen::RefreshPortraits();
    Close();
}

// --- how they are ---

void CheatChangeStatusElement::Describe(Fields<CheatChangeStatusElement>& f) {
    using T = CheatChangeStatusElement;
    f("dataText", &T::dataText).Required(), f("background", &T::background).Required(), f("toggleButton", &T::toggleButton).Required();
    f("enabledColor", &T::enabledColor), f("disabledColor", &T::disabledColor);
}

void CheatChangeStatusElement::UpdateData(bool isGood, const std::string& data) {
    dataText->SetText(data);
    background->SetColor(isGood ? enabledColor : disabledColor);
}

void CheatPlayerStatus::Describe(Fields<CheatPlayerStatus>& f) {
    using T = CheatPlayerStatus;
    f("playerNameText", &T::playerNameText).Required(), f("portraitImage", &T::portraitImage).Required();
    f("staminaElement", &T::staminaElement).Required(), f("injuryElement", &T::injuryElement).Required();
    f("suspensionElement", &T::suspensionElement).Required(), f("workingOuElement", &T::workingOuElement).Required();
}

void CheatPlayerStatus::Init(std::shared_ptr<PlayerDataProps> card) {
    // The parameter is empty after the move, so the lines below read the member. The card is
    // shared with the squad, which means the toggles change the real player and not a copy.
    playerDataProps = std::move(card);
    playerNameText->SetText(playerDataProps->playerId);
    portraitImage->SetSprite(PlayersResourcesManager::Instance().GetPortrait(playerDataProps->appearanceId));
    // Ties each cell's button to the toggle of this row, so the cells themselves know nothing
    // about the card.
    const auto bind = [this](const Ref<CheatChangeStatusElement>& cell, void (CheatPlayerStatus::*toggle)()) {
        cell->toggleButton->SetListener({this, toggle});
    };
    bind(staminaElement, &CheatPlayerStatus::ToggleStamina);
    bind(injuryElement, &CheatPlayerStatus::ToggleInjury);
    bind(suspensionElement, &CheatPlayerStatus::ToggleSuspension);
    bind(workingOuElement, &CheatPlayerStatus::ToggleWorkingOut);
    Refresh();
}

void CheatPlayerStatus::Refresh() {
    PlayerDataProps& card = *playerDataProps;
    // A lambda, so the text is looked up only for an injured player. The key is built from the
    // type: type 2 asks for Injury2.
    const auto injury = [&card] { return Text("Stats", Format("Injury{0}", card.injuryType), "Injured"); };
    // Each state is passed negated, because UpdateData expects true for the good case and picks
    // the enabled colour for it.
    staminaElement->UpdateData(!card.IsLowOnStamina(), Format("{0:0.00}", card.GetStamina()));
    injuryElement->UpdateData(!card.IsInjured(), card.IsInjured() ? injury() : "Healthy");
    suspensionElement->UpdateData(!card.IsSuspended(), card.IsSuspended() ? "Suspended" : "Can play");
    workingOuElement->UpdateData(!card.IsWorkingOut(), card.IsWorkingOut() ? "Training" : "Can play");
}

void CheatPlayerStatus::ToggleStamina() {
    // Goes between the two extremes and does not keep the old value: a card at 0.60 that does not
    // count as low drops to 0, and a low one is filled to 1.
    playerDataProps->UpdateStaminaValue(playerDataProps->IsLowOnStamina() ? 1.0f : 0.0f);
    Refresh();
}

void CheatPlayerStatus::ToggleInjury() {
    // Steps through the injuries instead of switching one on and off. With 4 entries, type 2
    // becomes 3, and type 3 would give 4, which is past the end, so the injury is cleared. The
    // size is cast to int to keep the comparison signed.
    const int next = playerDataProps->injuryType + 1;
    if (next < static_cast<int>(InjuriesMasterList::Instance().Entries().size())) playerDataProps->SetInjury(next);
    else playerDataProps->ClearInjury();
    Refresh();
}

void CheatPlayerStatus::ToggleSuspension() {
    // The card is asked for its present state and the row keeps no flag of its own, so the two
    // cannot disagree.
    if (playerDataProps->IsSuspended()) playerDataProps->ClearSuspension();
    else playerDataProps->SetSuspension(3600);
    Refresh();
}

void CheatPlayerStatus::ToggleWorkingOut() {
    // Works like the suspension toggle, but on the training state; the two are independent here,
    // and setting one does not clear the other.
    if (playerDataProps->IsWorkingOut()) playerDataProps->ClearWorkingOut();
    else playerDataProps->SetWorkingOut(3600);
    Refresh();
}

void CheatUserPlayerList::Describe(Fields<CheatUserPlayerList>& f) {
    f("content", &CheatUserPlayerList::content).Required();
    f.Operation("OnCloseClicked", &CheatUserPlayerList::OnCloseClicked);
}

void CheatUserPlayerList::OnEnable() {
    for (const auto& card : Squad().players)
        if (PooledObject* row = TakeFromPool("CheatPlayerStatus", *content)) {
            // The row is given the squad's own card, and a card for which the pool yields no row
            // is skipped.
            row->Owner().Get<CheatPlayerStatus>()->Init(card);
            elementsList.emplace_back(*row);
        }
}

void CheatUserPlayerList::OnCloseClicked() {
    // The toggles redraw only their own row, so the portraits on the team screen are brought up to
    // date here, once for all changes.
    CheatsTeamScreen::RefreshPortraits();
    Owner().SetActive(false);
}

// --- the screen ---

void CheatsTeamScreen::Describe(Fields<CheatsTeamScreen>& f) {
    using T = CheatsTeamScreen;
    f("playerList", &T::playerList).Required(), f("userPlayerList", &T::userPlayerList).Required();
    f.Operation("ShowPlayersToAdd", &T::ShowPlayersToAdd);
    f.Operation("ShowPlayersToRemove", &T::ShowPlayersToRemove);
    f.Operation("ShowUserPlayers", &T::ShowUserPlayers);
    f.Operation("Close", &T::Close);
}

void CheatsTeamScreen::RefreshPortraits() {
    // Does nothing while the team screen is not open. It is static, so the lists can call it
    // without a reference to this screen.
    if (auto* screen = NorlUIManager::Instance()->GetActiveGUIComponent<TeamScreen>(TeamScreen::GUIName)) screen->RefreshPortraits();
}

void CheatsTeamScreen::ShowPlayersToAdd() {
    // Both kinds of listing use the same list object, filled anew at each opening, so it reflects
    // the squad as it is now.
    playerList->Owner().SetActive(true);
    playerList->ListPlayersToAdd();
}

void CheatsTeamScreen::ShowPlayersToRemove() {
    playerList->Owner().SetActive(true);
    playerList->ListPlayersToRemove();
}

void CheatsTeamScreen::Close() { NorlUIManager::Instance()->DeactivateGUI(GUIName); }

}   // namespace korvanta
