/*
 * Offers the squad's players as portraits in a popup and closes it with the one picked. The
 * portraits are borrowed from a pool, and playerPortraits remembers which have to go back;
 * Populate returns the former ones before it fetches more. A valid click stores the player's id
 * and closes the popup with Yes.
 */
#include "game/squad/development/player_selector_popup.h"

#include "engine/canvas/size_watch.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/core/pool.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_team_players.h"
#include "game/squad/cards/player_data_props.h"
#include "game/ui/popups/toast.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

void PlayerSelectorPopup::Describe(Fields<PlayerSelectorPopup>& f) {
    f.Base<NorlUIMsgBox>();
    f("playerPortraitParent", &PlayerSelectorPopup::playerPortraitParent).Required();
    f("room", &PlayerSelectorPopup::room).Required();
}

void PlayerSelectorPopup::Populate(const std::function<bool(const PlayerDataProps&)>& isOffered, const std::string& markedId) {
    ReturnCards();
    // The marked player counts as selected until somebody else is clicked.
    playerSelectedId = markedId;
    const auto squad = UserDataManager::Instance().UserDataTeamPlayers();
    Pool& pool = *PoolManager::Instance()->GetPool("PlayerPortrait");
    for (const auto& card : squad->players) {
        // An empty function offers everybody; calling it would throw.
        if (isOffered && !isOffered(*card)) continue;
        auto& portrait = *pool.Retrieve()->Owner().Get<PlayerPortraitElement>();
        portrait.Owner().SetParent(playerPortraitParent.Get());
        // A reused portrait may keep an old place among its siblings; moving it to the end keeps
        // the squad's order.
        portrait.Owner().ToLast();
        portrait.Init({.card = card, .type = PortraitType::LINE_UP, .isCaptain = squad->IsCaptain(card->playerId), .marksNew = true});
        portrait.SetSelected(card->playerId == markedId);
        portrait.OnLineUpClick = {this, &PlayerSelectorPopup::OnPlayerClick};
        playerPortraits.push_back(portrait);
    }
    // Remembered once, because FitRoom overwrites preferredHeight and a later Populate would
    // otherwise take a shrunken height for the limit.
    if (highest == 0) highest = room->preferredHeight;
    SizeWatch::Follow(*Rect::Of(*playerPortraitParent), {this, &PlayerSelectorPopup::FitRoom});
}

void PlayerSelectorPopup::FitRoom() {
    // With a limit of 600, content 250 high gets 250 and content 900 high gets 600.
    room->preferredHeight = room->minHeight = std::min(highest, Rect::Of(*playerPortraitParent)->Size().y);
    room->Changed();
}

void PlayerSelectorPopup::ReturnCards() {
    for (const auto& portrait : playerPortraits) {
        if (!portrait) continue;
        // Cleared before the return, so that the next borrower's clicks don't reach this popup.
        portrait->OnLineUpClick = nullptr;
        portrait->Owner().Get<PooledObject>()->Return();
    }
    playerPortraits.clear();
}

// Whoever lies in bed or runs already stays where he is.
void PlayerSelectorPopup::OnPlayerClick(PlayerPortraitElement& portrait) {
    // A refused click leaves the popup open and the selection unchanged.
    if (portrait.PlayerData()->IsWorkingOut() || portrait.PlayerData()->IsInjured()) return Toast::Show(Text("TrainingScreen", "Fit"));
    PlaySound(SndId::UiClick);
    // Set before Close, so the id is ready for whoever is told of the closing.
    playerSelectedId = portrait.PlayerId();
    Close(MsgBoxResult::Yes);
}

}   // namespace korvanta
