/*
 * Shows a card's level on a bar: at rest, running in what was gained last, or with the outcome of
 * an upgrade on a second bar. Both SetData calls store the card, and SetUpgradeBarXP uses it
 * without a test, so one of them has to come first.
 */
#include "game/squad/cards/player_level_ui.h"

#include "engine/scene/value_types.h"
#include "game/squad/cards/player_data_props.h"

namespace korvanta {

void PlayerLevelUI::Describe(Fields<PlayerLevelUI>& f) {
    f.Base<XpLevelBarUI>();
    f("upgradeXPBar", &PlayerLevelUI::upgradeXPBar);
    f("maxText", &PlayerLevelUI::maxText);
    f("before", &PlayerLevelUI::before), f("beforeText", &PlayerLevelUI::beforeText);
}

void PlayerLevelUI::SetData(const std::shared_ptr<PlayerDataProps>& card) {
    playerData = card;
    SetValues(card->GetLevelXPNorm(), card->GetQualityLevel());
    if (upgradeXPBar) upgradeXPBar->SetValue(0);
    SetActive(before, false);
    CheckMaxLevel();
}

void PlayerLevelUI::SetData(const std::shared_ptr<PlayerDataProps>& card, bool animateBar, bool delayed) {
    SetData(card);
    delayAnimation = delayed;
    if (!animateBar) return;
    InitXPAnim(card->LastXpPercentage(), card->GetLevelXPNorm(), card->JustLeveledUp(), card->GetQualityLevel());
    if (!card->JustLeveledUp()) return;
    // The bar starts in the old level, so the label shows that one, and the mark for the maximum
    // waits for OnAnimationEnd. Clearing the flag keeps the level-up from running again.
    levelText->SetTags({card->GetPreviousQualityLevel()});
    SetActive(maxText, false);
    card->ClearJustLeveledUpFlag();
}

void PlayerLevelUI::SkipAnimation() {
    if (playerData) SetData(playerData);
}

bool PlayerLevelUI::IsLastLevel() const { return playerData && playerData->HasReachedMaxLevel(); }

void PlayerLevelUI::CheckMaxLevel() { SetActive(maxText, IsLastLevel()); }

// A new level begins with an empty bar of its own.
void PlayerLevelUI::SetUpgradeBarXP(int newAbsLevel, int newAbsXP) {
    const PlayerDataProps& card = *playerData;
    levelText->SetTags({PlayerDataProps::GetQualityLevel(card.quality, newAbsLevel)});
    // Going from 0.6 to 0.8 within a level leaves 0.6 here and 0.8 on the upgrade bar; a higher
    // level empties this one.
    XPBar->SetValue(newAbsLevel > card.absLevel ? 0 : card.GetLevelXPNorm());
    if (upgradeXPBar) upgradeXPBar->SetValue(PlayerDataProps::GetLevelXPNorm(card.quality, newAbsLevel, newAbsXP));
    const bool isMax = card.WouldReachedMaxLevel(newAbsLevel);
    SetActive(maxText, isMax);
    if (!before) return;
    before->SetActive(newAbsLevel > card.absLevel && !isMax);
    beforeText->SetTags({card.GetQualityLevel()});
}

}   // namespace korvanta
