/*
 * Shows one card of the squad at full size, where it can be upgraded or made captain. Open leaves
 * the player's id in a static and the wanted tab in the parameters; InitCommon then connects the
 * panels, fills the page through Refresh and picks the tab. Refresh looks the card up anew, and
 * the status and upgrade panels call it back after they change something. The helpers for captain,
 * figure and perks read the card it has stored, so it has to run first.
 */
#include "game/squad/development/character_screen.h"

#include "engine/canvas/look.h"
#include "engine/canvas/size_watch.h"
#include "engine/scene/resources.h"
#include "engine/scene/value_types.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/icon_factory.h"
#include "game/identity/players/player_appearance.h"
#include "game/identity/players/player_ui_camera.h"
#include "game/match/players/player_props.h"
#include "game/squad/ball_manager.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_portrait.h"
#include "game/squad/cards/player_properties.h"
#include "game/squad/cards/team_data.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/screen_helpers.h"

namespace korvanta {

namespace {

struct Position {
    TextId text;
    const char* icon;
};
// Indexed by the number of the card's playerType, so the order here must stay that of its
// enumeration.
constexpr Position kPositions[] = {{{"CharacterScreen", "Gk"}, "keeper"},
                                   {{"CharacterScreen", "Def"}, "defender"},
                                   {{"CharacterScreen", "Mid"}, "midfielder"},
                                   {{"CharacterScreen", "Fwd"}, "forward"}};

}   // namespace

void CharacterScreen::Describe(Fields<CharacterScreen>& f) {
    using C = CharacterScreen;
    f("playerNameText", &C::playerNameText).Required(), f("positionText", &C::positionText).Required();
    f("ratingText", &C::ratingText).Required();
    f("positionIcon", &C::positionIcon).Required(), f("ground", &C::ground).Required();
    f("ballIcon", &C::ballIcon).Required();
    // Unlike the single elements, the lists are not marked as required; the loops over them go by
    // the length they really have.
    f("pips", &C::pips);
    f("figure", &C::figure).Required();
    f("levelBar", &C::levelBar).Required();
    f("statusPanel", &C::statusPanel).Required();
    f("stats", &C::stats);
    f("perks", &C::perks);
    f("captainButton", &C::captainButton).Required(), f("captainMark", &C::captainMark).Required();
    f.Operation("OnCaptainClicked", &C::OnCaptainClicked);
    f("infoTab", &C::infoTab).Required(), f("upgradePanel", &C::upgradePanel).Required();
    f.Operation("OnStatsClicked", &C::OnStatsClicked);
    f.Operation("OnUpgradeClicked", &C::OnUpgradeClicked);
}

void CharacterScreen::Open(const std::string& playerId, bool showUpgradeTab) {
    // Set before the transition starts, because InitCommon and Refresh find the player through it.
    currentPlayerSelected = playerId;
    NorlUIManager::Instance()->ExecuteTransition(
        {.name = "characterscreen", .parameters = std::make_shared<CharacterScreenParams>(showUpgradeTab)});
}

void CharacterScreen::InitCommon() {
    // Each perk calls this before it shows its own tooltip, so opening one closes the others.
    for (const auto& perk : perks) perk->beforeTooltip = {this, &CharacterScreen::HideAllToolTips};
    upgradePanel->OnUpgrade = statusPanel->OnRecover = {this, &CharacterScreen::Refresh};
    // Must come before ShowTab, which hands the card to the upgrade panel.
    Refresh();
    const auto parameters = Parameters<CharacterScreenParams>();
    // Without parameters the screen opens on the info tab.
    ShowTab(parameters && parameters->showUpgradeTab);
    UserDataManager::Instance().RemoveAsNewPlayer(currentPlayerSelected);
}

void CharacterScreen::OnDisable() { Tell(&PlayerUICamera::Hide); }

// Somebody who has left the squad makes room for its first player.
void CharacterScreen::Refresh() {
    card = Squad().GetPlayerData(currentPlayerSelected);
    // The squad must not be empty here, since front() needs an element. What follows goes by card
    // and not by the id that was asked for.
    if (!card) card = Squad().players.front();
    const auto quality = static_cast<std::size_t>(card->quality);
    const Position& position = kPositions[static_cast<std::size_t>(card->playerType)];
    // Markup in a name is escaped, so it shows as plain characters instead of changing the text's
    // look.
    playerNameText->SetText(EscapeMarkup(card->GetName()));
    positionText->SetMeshText(position.text);
    positionIcon->SetSprite(Resources::Load<Sprite>(Format("Sprites/Icons/{0}", position.icon)));
    ratingText->SetText(std::to_string(GetRating(card)));
    ground->SetSprite(Resources::Load<Sprite>(Format("Sprites/Cards/portrait_{0}", NameOf(card->quality))));
    const Color color = GetColorOnPaper(card->quality);
    // A quality with number 2 colours the pips 0, 1 and 2 and leaves the later ones in the colour
    // of the paper's lines.
    for (std::size_t i = 0; i < pips.size(); ++i) pips[i]->SetColor(i <= quality ? color : LookColor("paperLine"));
    levelBar->SetData(card);
    statusPanel->InitValues(card);
    const PlayerProps props(card);
    // The order must match that of the stats list, as the two are paired by index alone.
    const float skills[] = {props.GetSpeedN(),          props.GetShootForceN(),   props.GetShootPrecisionN(),
                            props.GetDribblingSkillN(), props.GetDefenseSkillN(), props.GetPhysicSkillN()};
    for (std::size_t i = 0; i < stats.size() && i < std::size(skills); ++i) {
        stats[i]->SetStatValue(skills[i]);
        stats[i]->statBar->fill->SetColor(color);
    }
    // The perks are filled through the size watch and not directly, because ShowPerks depends on
    // IsNarrow and has to run again when the tab's size changes.
    SizeWatch::Follow(*infoTab->Get<Rect>(), {this, &CharacterScreen::ShowPerks});
    ShowCaptain();
    ShowFigure();
}

void CharacterScreen::ShowFigure() {
    const auto& look = card->AppearanceDefinition();
    // Without a look or a ready camera, the ball and the figure stay as they were.
    if (!look || !PlayerUICamera::IsReady()) return;
    PlayerUICamera& stage = *PlayerUICamera::Instance();
    ballIcon->SetSprite(IconFactory::Instance()->GetIcon(BallManager::GetBallIconName(BallManager::Instance()->GetSelectedBallId())));
    stage.CreateAndShowPlayer(*look, Squad().GetTeamData().get(), CreationMode::FOR_UI);
    figure->SetTexture(stage.GetUIRenderTexture());
}

void CharacterScreen::ShowPerks() {
    // A missing row is logged and treated as four empty perks, so the places show as locked and
    // the page still works.
    const auto& row = card->LoadPlayerPropertiesDef();
    if (!row) Log::Warning("Player properties for player {0} do not exist", card->playerId);
    const PlayerPerks own[] = {row ? row->perk1 : PlayerPerks::None, row ? row->perk2 : PlayerPerks::None,
                               row ? row->perk3 : PlayerPerks::None, row ? row->perk4 : PlayerPerks::None};
    for (std::size_t i = 0; i < perks.size() && i < std::size(own); ++i) {
        perks[i]->SetPerk(own[i]);
        // Has to follow SetPerk, which has just switched the lock on for an empty place.
        if (IsNarrow()) perks[i]->locked->SetActive(false);   // the player stands there
    }
}

void CharacterScreen::HideAllToolTips() {
    for (const auto& perk : perks) perk->HideTooltip();
}

// --- captain ---

void CharacterScreen::ShowCaptain() {
    const int slot = Squad().GetPlayerIndexOnTeam(card->playerId);
    const bool isCaptain = Squad().IsCaptain(card->playerId);
    // Only a player in one of the first START_PLAYERS places can be made captain; for a negative
    // slot or a later place the button disappears.
    captainButton->Owner().SetActive(slot >= 0 && slot < TeamData::START_PLAYERS);
    // The present captain keeps the button in view but can't press it.
    captainButton->SetInteractable(!isCaptain);
    captainMark->SetActive(isCaptain);
}

void CharacterScreen::OnCaptainClicked() {
    Squad().captainId = card->playerId;
    UserDataManager::Instance().SaveUserLocal();
    // Only the captain's marks depend on this choice, so a full Refresh, which would build the
    // figure again, isn't needed.
    ShowCaptain();
}

void CharacterScreen::ShowTab(bool upgrades) {
    infoTab->SetActive(!upgrades);
    upgradePanel->Owner().SetActive(upgrades);
    // The panel gets its card only when its tab opens, so it is filled with the one from the
    // latest Refresh.
    if (upgrades) upgradePanel->Init(card);
}

}   // namespace korvanta
