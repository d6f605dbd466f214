/*
 * Sells a card after the user has confirmed it. AskToSell checks the card, fixes the price and
 * hands only the id and the price to the popup; on a yes, Sell looks the card up again, pays the
 * coins, removes it and saves.
 */
#include "game/squad/cards/sell_player.h"

#include "engine/base/text.h"
#include "game/core/audio_manager.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_team_players.h"
#include "game/squad/cards/player_data_props.h"
#include "game/store/wallet.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/shown_number.h"

namespace korvanta {

static void Sell(const std::string& playerId, int price) {
    auto& user = UserDataManager::Instance();
    const auto card = user.UserDataTeamPlayers()->GetPlayerData(playerId);
    if (!card) return;   // another device's profile has come meanwhile
    PlaySound(SndId::Purchase);
    ChangeSoftCurrency(*user.UserDataInfo(), price);
    Post(EvnShowFlyingObjects{.flyingObjectType = FlyingObjectTypes::SKULLIES});
    user.UserDataTeamPlayers()->RemovePlayer(card);
    user.Save();   // coins and card go together
}

void AskToSell(const std::string& playerId, Callback<> onSold) {
    const auto card = Squad().GetPlayerData(playerId);
    if (!card) return;
    // A squad must keep one goalkeeper. With two, either may go; the last one gets a message
    // instead of the question, and onSold is not called.
    if (card->playerType == PlayerType::Gk && Squad().GetGoalkeepersAmount() == 1) {
        NorlUIMsgBoxManager::Instance()->ShowPopup({.name = "MessagePopup",
                                                    .title = Text("CharacterScreen", "CantUpgradeTitle"),
                                                    .text = Text("CharacterScreen", "MinimumGKMessage")});
        return;
    }
    // Taken once, so that the sum on the button is the sum paid, even if the card changes while
    // the popup is open.
    const int price = card->GetSellingPrice();
    auto* popup = NorlUIMsgBoxManager::Instance()->ShowPopup(
        {.name = "ConfirmSellPlayerPopup",
         .title = Text("CharacterScreen", "SellPlayerTitle"),
         .text = Text("CharacterScreen", "SellPlayerMessage"),
         .onClose = [playerId, price, onSold = std::move(onSold)](NorlUIMsgBox*, MsgBoxResult result) {
             if (result != MsgBoxResult::Yes) return;
             Sell(playerId, price);
             onSold();
         }});
    if (popup) popup->SetOkText(Format("{0} <sprite=coin> {1}", Text("CharacterScreen", "SellPlayerMessage2"), ShownNumber(price)));
}

// A passing card built from id and look alone gives the price of a new one; the level and
// experience of the own card do not enter into it.
int GetDoublesWorth(const PlayerDataProps& own) { return PlayerDataProps(own.playerId, own.appearanceId).GetSellingPrice(); }

}   // namespace korvanta
