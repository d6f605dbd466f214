/*
 * Declares the page for a single card of the squad and the parameter that chooses its first tab.
 * Other code enters through Open with a player's id; after that the buttons switch tabs or name
 * the captain, and the child panels ask for a refresh through callbacks.
 */
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/squad/cards/player_level_ui.h"
#include "game/squad/development/perk_info.h"
#include "game/squad/development/player_status_panel.h"
#include "game/squad/development/stat_text.h"
#include "game/squad/development/upgrade_character_panel.h"
#include "game/ui/norl_ui_screen.h"

namespace korvanta {

class CharacterScreenParams final : public NorlUIScreenParameters {
public:
    // True opens the upgrade panel first, false the info tab.
    explicit CharacterScreenParams(bool showUpgradeTab) : showUpgradeTab(showUpgradeTab) {}
    bool showUpgradeTab;
};

// One card of the squad, grown large: who he is, what he can do, how he feels.
class CharacterScreen final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "CharacterScreen";
    static void Describe(Fields<CharacterScreen>& f);
    void OnDisable() override;

    static void Open(const std::string& playerId, bool showUpgradeTab = false);

    void OnCaptainClicked();
    void OnUpgradeClicked() { ShowTab(true); }
    void OnStatsClicked() { ShowTab(false); }

    Ref<NorlUIMeshText> playerNameText, positionText;
    Ref<Label> ratingText;
    Ref<Image> positionIcon, ground, ballIcon;
    std::vector<Ref<Image>> pips;   // one for each quality up to his
    Ref<RawImage> figure;
    Ref<PlayerLevelUI> levelBar;
    Ref<PlayerStatusPanel> statusPanel;
    // Paired by index with the skills array in Refresh; a change of order is needed in both.
    std::vector<Ref<StatText>> stats;   // speed, shot, aim, dribbling, defence, strength
    // The first four are filled from the card's row of properties.
    std::vector<Ref<PerkInfo>> perks;
    Ref<NorlUIButton> captainButton;
    Ref<Object> captainMark;
    Ref<Object> infoTab;
    Ref<UpgradeCharacterPanel> upgradePanel;

protected:
    void InitCommon() override;
    void OnNorlUIRefresh() override { Refresh(); }

private:
    void Refresh();
    void ShowTab(bool upgrades);
    void ShowFigure();
    void ShowPerks();
    void ShowCaptain();
    void HideAllToolTips();

    // Static, so that Open can set it without an instance; it also outlives the screen and is
    // shared between instances.
    static inline std::string currentPlayerSelected;
    // Empty until the first Refresh. Shared ownership keeps the card alive here even after it
    // leaves the squad.
    std::shared_ptr<PlayerDataProps> card;
};

}   // namespace korvanta
