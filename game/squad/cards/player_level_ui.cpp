#include "game/squad/cards/player_level_ui.h"

#include "engine/scene/value_types.h"
#include "game/squad/cards/player_data_props.h"

namespace korvanta {

void PlayerLevelUI::Describe(Fields<PlayerLevelUI>& f) {
    f("levelText", &PlayerLevelUI::levelText).Required();
    f("XPBar", &PlayerLevelUI::XPBar).Required();
    f("upgradeXPBar", &PlayerLevelUI::upgradeXPBar);
    f("maxText", &PlayerLevelUI::maxText);
}

void PlayerLevelUI::SetData(const PlayerDataProps& card) {
    levelText->SetTags({card.GetQualityLevel()});
    XPBar->SetValue(card.GetLevelXPNorm());
    if (upgradeXPBar) upgradeXPBar->SetValue(0);
    if (maxText) maxText->SetActive(card.HasReachedMaxLevel());
}

// A new level begins with an empty bar of its own.
void PlayerLevelUI::SetUpgradeBarXP(const PlayerDataProps& card, int newAbsLevel, int newAbsXP) {
    levelText->SetTags({PlayerDataProps::GetQualityLevel(card.quality, newAbsLevel)});
    XPBar->SetValue(newAbsLevel > card.absLevel ? 0 : card.GetLevelXPNorm());
    if (upgradeXPBar) upgradeXPBar->SetValue(PlayerDataProps::GetLevelXPNorm(card.quality, newAbsLevel, newAbsXP));
    if (maxText) maxText->SetActive(card.WouldReachedMaxLevel(newAbsLevel));
}

}   // namespace korvanta
