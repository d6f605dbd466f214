/*
 * Shows what can be done with one chosen card and passes the choice on. Activate() moves the
 * selection to the new portrait and sets the buttons and the reason text from its condition and
 * the tournament rule. Each click handler first hides the menu, then acts on the portrait that is
 * still remembered. Replacing and selling report through callbacks that the menu's owner has to
 * supply.
 */
#include "game/squad/lineup/player_portrait_menu.h"

#include "engine/scene/value_types.h"
#include "game/career/cup_run.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_portrait.h"
#include "game/squad/cards/recovery.h"
#include "game/squad/cards/sell_player.h"
#include "game/squad/development/character_screen.h"

namespace korvanta {

void PlayerPortraitMenu::Describe(Fields<PlayerPortraitMenu>& f) {
    using M = PlayerPortraitMenu;
    f("rootGO", &M::rootGO).Required();
    f("infoButton", &M::infoButton).Required();
    f("upgradeButton", &M::upgradeButton).Required();
    f("replaceButton", &M::replaceButton).Required();
    f("sellButton", &M::sellButton).Required();
    f("reasonText", &M::reasonText).Required();
    f.Operation("Deactivate", &M::Deactivate);
    f.Operation("OnInfoClick", &M::OnInfoClick);
    f.Operation("OnUpgradeClick", &M::OnUpgradeClick);
    f.Operation("OnReplaceClick", &M::OnReplaceClick);
    f.Operation("OnSellClick", &M::OnSellClick);
}

// The default also catches a ready card, but Activate() hides the text then, unless changes are
// barred, and in that case another text is used.
static const char* WhyNotSold(PlayerDataProps& card) {
    switch (GetCondition(card)) {
        case PlayerConditionState::Injured: return "WhyInjured";
        case PlayerConditionState::Suspended: return "WhySuspended";
        case PlayerConditionState::WorkingOut: return "WhyWorkingOut";
        default: return "WhyTired";
    }
}

void PlayerPortraitMenu::Activate(PlayerPortraitElement& newPortrait) {
    // Takes the selection off the previous portrait while it is still remembered; after the
    // assignment it could no longer be reached.
    Deactivate();
    portrait = newPortrait;
    portrait->SetSelected(true);
    rootGO->SetActive(true);
    const bool mayChange = GameConstants::SubstitutionsOnCup || !IsPlayingATournament(Profile());
    const bool isInjured = portrait->PlayerData()->IsInjured(), isReady = portrait->PlayerData()->IsReadyToUse();
    // A card that is unready but not injured can still be replaced, though not sold. The
    // tournament rule bars replacing only.
    replaceButton->SetInteractable(mayChange && !isInjured);
    sellButton->SetInteractable(isReady);
    // What lies flat says why.
    reasonText->Owner().SetActive(!mayChange || !isReady);
    reasonText->SetMeshText("TeamScreen", mayChange ? WhyNotSold(*portrait->PlayerData()) : "NoSubstitutions");
}

void PlayerPortraitMenu::Deactivate() {
    // The reference is not cleared, since the click handlers read it right after this call. It is
    // null until the first Activate().
    if (portrait) portrait->SetSelected(false);
    rootGO->SetActive(false);
}

void PlayerPortraitMenu::OnInfoClick() {
    Deactivate();
    CharacterScreen::Open(portrait->PlayerId());
}

void PlayerPortraitMenu::OnUpgradeClick() {
    Deactivate();
    CharacterScreen::Open(portrait->PlayerId(), true);
}

void PlayerPortraitMenu::OnReplaceClick() {
    Deactivate();
    replaceCallback(*portrait);
}

void PlayerPortraitMenu::OnSellClick() {
    Deactivate();
    AskToSell(portrait->PlayerId(), soldCallback);
}

}   // namespace korvanta
