/*
 * Presents one player card on a popup of its own. The static Show functions leave the card, its
 * kind and the evolved mark in static fields and activate the GUI; InitCommon reads them back,
 * chooses the words and has the stage reveal a pooled card. Close hurries the stage, and once the
 * opening rest is over it takes the popup down and tells the listeners. OnDisable gives the pooled
 * card back, which lets the next InitCommon take another.
 */
#include "game/store/packs/player_reward_popup.h"

#include "engine/scene/value_types.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/pool.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_team_players.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/sell_player.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_manager.h"
#include "game/ui/texts/shown_number.h"

namespace korvanta {

void PlayerRewardPopup::Describe(Fields<PlayerRewardPopup>& f) {
    f("stage", &PlayerRewardPopup::stage).Required(), f("closeRest", &PlayerRewardPopup::closeRest).Required();
    f("gainText", &PlayerRewardPopup::gainText).Required(), f("closeText", &PlayerRewardPopup::closeText).Required();
    f.Operation("Close", &PlayerRewardPopup::Close);
}

void PlayerRewardPopup::Show(std::shared_ptr<PlayerDataProps> card, RewardType kind) {
    // The club's own record is preferred to the card handed in, so the popup shows the state the
    // squad holds. A null card stays null, and InitCommon then shows nobody.
    const auto own = card ? Squad().GetPlayerData(card->playerId) : nullptr;
    playerDataProps = own ? own : std::move(card), rewardType = kind;
    NorlUIManager::Instance()->ActivateGUI({.name = GUIName, .init = GUIRequest::Init::Always});
    // ShowEvolved sets this before it calls Show, so it has to outlast the activation above.
    // Clearing it here keeps a later plain Show from saying that somebody evolved.
    hasEvolved = false;
}

void PlayerRewardPopup::ShowEvolved(std::shared_ptr<PlayerDataProps> card) {
    hasEvolved = true;
    // The card must not be null here, unlike in Show. In ShowGain a new player outranks an evolved
    // one, so a set justAdded would bring up the words for joining.
    card->justAdded = false;   // he shows his level
    Show(std::move(card));
}

void PlayerRewardPopup::InitCommon() {
    closeRest->Begin(ENABLE_CLOSE_TIME / 1000);
    // While a card is still held, a second call stops here and takes no other from the pool.
    if (!playerDataProps || playerCard) return;
    ShowGain();
    playerCard = BoosterPackCard::Take(*stage->cardsParent);
    playerCard->InitWithPlayer(playerDataProps, true);
    playerCard->FlyTo({{0, -900}, 1}, 0);
    stage->Reveal(*playerCard, false);
}

// His card remembers what he has brought: himself, experience, or at his last level coins.
void PlayerRewardPopup::ShowGain() {
    const PlayerDataProps& card = *playerDataProps;
    const bool isNew = card.justAdded || !Squad().HasPlayer(card.playerId);
    closeText->SetMeshText(isNew ? TextId{"PlayerRewardPopup", "Welcome"} : TextId{"PrizeScreen", "Great"});
    // These two texts take no figure, so they leave before the tags are set.
    if (isNew || hasEvolved) return gainText->SetMeshText("PlayerRewardPopup", isNew ? "Joins" : "Evolved");
    gainText->SetMeshText("PlayerRewardPopup", card.xpAdded ? "Grows" : "Pays");
    gainText->SetTags({ShownNumber(card.xpAdded ? GameConstants::GetRepeatedXPBonus(card.quality) : GetDoublesWorth(card))});
}

void PlayerRewardPopup::Close() {
    stage->Finish();
    // The stage has been told to finish by now, even if the rest of 1.5 seconds is still running.
    // In that case the popup stays, no event goes out, and another call is needed to close it.
    if (!closeRest->IsOver()) return;
    NorlUIManager::Instance()->DeactivateGUI(GUIName);
    if (auto* dialogs = rewardType == RewardType::DIALOG_REWARD ? DialogManager::Instance() : nullptr) dialogs->OnPrizeScreenClosed();
    Post(EvnShowFlyingObjects{.flyingObjectType = FlyingObjectTypes::UNSPECIFIED});   // the coins that he may have brought
    Post(EvnPrizeScreenClose::notifier);
}

void PlayerRewardPopup::OnDisable() {
    if (playerCard) playerCard->Owner().Get<PooledObject>()->Return();
    // InitCommon tests this reference, so it must be emptied, or the next player would not be
    // shown.
    playerCard = nullptr;
}

}   // namespace korvanta
