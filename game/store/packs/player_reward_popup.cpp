#include "game/store/packs/player_reward_popup.h"

#include "engine/base/clock.h"
#include "engine/scene/value_types.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/pool.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_manager.h"

namespace korvanta {

void PlayerRewardPopup::Describe(Fields<PlayerRewardPopup>& f) {
    f("stage", &PlayerRewardPopup::stage).Required(), f("closeButton", &PlayerRewardPopup::closeButton).Required();
    f.Operation("Close", &PlayerRewardPopup::Close);
}

void PlayerRewardPopup::Show(std::shared_ptr<PlayerDataProps> card, RewardType kind) {
    playerDataProps = std::move(card), rewardType = kind;
    NorlUIManager::Instance()->ActivateGUI({.name = GUIName, .init = GUIRequest::Init::Always});
}

void PlayerRewardPopup::InitCommon() {
    openedTime = Clock::UnscaledNow();
    closeButton->SetInteractable(false);
    if (!playerDataProps || playerCard) return;
    playerCard = BoosterPackCard::Take(*stage->cardsParent);
    playerCard->InitWithPlayer(playerDataProps, true);
    playerCard->FlyTo({{0, -900}, 1}, 0);
    stage->Reveal(*playerCard, false);
}

bool PlayerRewardPopup::MayClose() const { return (Clock::UnscaledNow() - openedTime) * 1000 >= ENABLE_CLOSE_TIME; }

void PlayerRewardPopup::OnFrame() {
    if (MayClose() && !closeButton->IsInteractable()) closeButton->SetInteractable(true);
}

void PlayerRewardPopup::Close() {
    stage->Finish();
    if (!MayClose()) return;
    NorlUIManager::Instance()->DeactivateGUI(GUIName);
    if (auto* dialogs = rewardType == RewardType::DIALOG_REWARD ? DialogManager::Instance() : nullptr) dialogs->OnPrizeScreenClosed();
    Post(EvnPrizeScreenClose::notifier);
}

void PlayerRewardPopup::OnDisable() {
    if (playerCard) playerCard->Owner().Get<PooledObject>()->Return();
    playerCard = nullptr;
}

}   // namespace korvanta
