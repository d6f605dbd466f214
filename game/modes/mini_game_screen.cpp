/*
 * Fills the screen shown before a mini-game from the entry in StartMatchInfo::miniGameSelected,
 * and leads on to the match or back out. InitCommon shows the game first, then a player, and sets
 * up the play button last. The portrait is the screen's only record of who was chosen: the
 * selector popup replaces it, and the play click reads its id to make up the teams. The selected
 * entry is shared state, which has to stay set until the match is started.
 */
#include "game/modes/mini_game_screen.h"

#include <algorithm>

#include "engine/base/enums.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/canvas/look.h"
#include "engine/scene/value_types.h"
#include "game/app/scene_loader.h"
#include "game/career/energy_required_button.h"
#include "game/career/map/map_view.h"
#include "game/core/audio_manager.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/icon_factory.h"
#include "game/match/flow/start_match_info.h"
#include "game/modes/mini_games_master_list.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_portrait.h"
#include "game/squad/development/player_selector_popup.h"
#include "game/store/energy_drinks.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

static constexpr const char* kTexts = "MiniGames";

void MiniGameScreen::Describe(Fields<MiniGameScreen>& f) {
    using M = MiniGameScreen;
    f("title", &M::title).Required(), f("desc", &M::desc).Required(), f("descriptionText", &M::descriptionText).Required();
    f("difficultyText", &M::difficultyText).Required(), f("timeText", &M::timeText).Required();
    f("highscoreText", &M::highscoreText).Required(), f("starScore", &M::starScore).Required();
    f("image", &M::image).Required(), f("kind", &M::kind).Required();
    // The pips are the one field not marked as required. ShowGame colours as many as there are, so
    // an empty list does no harm.
    f("pips", &M::pips), f("starBar", &M::starBar).Required();
    f("playerPortrait", &M::playerPortrait).Required(), f("playButton", &M::playButton).Required();
    f.Operation("ChangePlayer", &M::ChangePlayer);
    f.Operation("OnLeaveCupClick", &M::OnLeaveCupClick);
}

void MiniGameScreen::ShowWithTransition() { NorlUIManager::Instance()->ExecuteTransition({.name = GUIName, .enqueue = true}); }

// --- what it shows ---

// The captain, else somebody who can play. Training players stay in the gym; of them there are never as many as players.
static std::shared_ptr<PlayerDataProps> WhoPlays() {
    constexpr int kTries = 11;
    UserDataTeamPlayers& squad = Squad();
    auto card = squad.GetPlayerData(squad.captainId);
    if (!card) card = squad.players.front();
    // Up to eleven random picks look for somebody neither working out nor injured. Picks can
    // repeat, so a fit player may be missed. The loop after this one has no limit but asks only
    // that the card is not working out, so an injured player can still be returned.
    for (int i = 0; i < kTries && (card->IsWorkingOut() || card->IsInjured()); ++i) card = Random::Pick(squad.players);
    while (card->IsWorkingOut()) card = Random::Pick(squad.players);
    return card;
}

void MiniGameScreen::InitCommon() {
    const auto& games = MiniGamesMasterList::Instance().Entries();
    // Opened without a choice, the screen falls back to the first game of the list. If the list is
    // empty too, nothing is filled in and the button gets no callback.
    if (!StartMatchInfo::miniGameSelected && !games.empty()) StartMatchInfo::miniGameSelected = games.front();
    if (!StartMatchInfo::miniGameSelected) return;
    ShowGame(*StartMatchInfo::miniGameSelected);
    ShowPlayer(WhoPlays());
    playButton->Init(StartMatchInfo::miniGameSelected->energyDrinkRequired, {this, &MiniGameScreen::OnPlayButtonClick}, false);
}

void MiniGameScreen::ShowGame(const MiniGamesEntry& row) {
    const std::string type(EnumName(row.miniGameType));
    // The stored value is one less than the catalog level, and the text keys count as the catalog
    // does: level 2 is stored as 1 and becomes 2 again here.
    const int difficulty = static_cast<int>(row.difficulty) + 1;
    title->SetMeshText(kTexts, type);
    desc->SetMeshText(kTexts, type + "Desc");
    // With type "KickBalls" and difficulty 2 the key is "KickBallsDif2Desc".
    descriptionText->SetMeshText(kTexts, Format("{0}Dif{1}Desc", type, difficulty));
    difficultyText->SetMeshText(kTexts, Format("Dif{0}", difficulty));
    timeText->SetTags({row.totalTimeInSecs});
    // At difficulty 2 the pips 0 and 1 are inked and those after them take the pale colour.
    for (std::size_t i = 0; i < pips.size(); ++i) pips[i]->SetColor(LookColor(static_cast<int>(i) < difficulty ? "ink" : "paperLine"));
    if (IconFactory::IsAvailable()) {
        image->SetSprite(IconFactory::Instance()->GetIcon(row.image));
        kind->SetSprite(
            IconFactory::Instance()->GetIcon(row.miniGameType == MiniGameType::KickBalls ? "KickBallsIcon" : "KickToTargetIcon"));
    }
    const int best = row.GetHighScore(Profile());
    highscoreText->SetTags({best});
    starScore->SetTags({row.starScore});
    // A best score of 30 against a star score of 40 gives 0.75, and 50 against 40 is held at 1. A
    // star score of 0 would mean dividing by zero, so the bar is simply full.
    starBar->SetValue(row.starScore > 0 ? Clamp01(static_cast<float>(best) / static_cast<float>(row.starScore)) : 1);
}

void MiniGameScreen::ShowPlayer(std::shared_ptr<PlayerDataProps> card) {
    // This has to be asked before the next line, which moves the card away.
    const bool isCaptain = Squad().IsCaptain(card->playerId);
    playerPortrait->Init({.card = std::move(card), .type = PortraitType::LINE_UP, .isCaptain = isCaptain, .marksNew = true});
    playerPortrait->OnLineUpClick = {this, [this](PlayerPortraitElement&) { ChangePlayer(); }};
}

// --- another player ---

void MiniGameScreen::ChangePlayer() {
    auto* popup = NorlUIMsgBoxManager::Instance()->ShowPopup({.name = PlayerSelectorPopup::POPUP_NAME,
                                                              .text = Text("TrainingScreen", "Fit"),
                                                              .onClose = {this, &MiniGameScreen::OnConfirmPopupClose}});
    // ShowPopup hands back a general box, so the selector is reached by a cast. It also gets the
    // id of the player now in the portrait.
    if (auto* selector = dynamic_cast<PlayerSelectorPopup*>(popup)) selector->Populate({}, playerPortrait->PlayerId());
}

void MiniGameScreen::OnConfirmPopupClose(NorlUIMsgBox* popup, MsgBoxResult result) {
    const auto* selector = dynamic_cast<PlayerSelectorPopup*>(popup);
    if (!selector || result != MsgBoxResult::Yes) return;
    // Only a Yes gets this far. An id that the squad does not know leaves the present player in
    // place.
    if (auto card = Squad().GetPlayerData(selector->PlayerSelectedId())) ShowPlayer(std::move(card));
}

// --- where it leads ---

void MiniGameScreen::OnPlayButtonClick(bool chargeEnergyDrinks) {
    auto& users = UserDataManager::Instance();
    // The dereference relies on InitCommon, which sets up the button only once a game is selected.
    const auto& game = *StartMatchInfo::miniGameSelected;
    // The cost is negated to take drinks away: a game that requires 2 changes the amount by -2.
    // This comes before the save, so that the payment is part of it.
    if (chargeEnergyDrinks) ChangeEnergyDrinkAmount(*users.UserDataInfo(), -game.energyDrinkRequired, true);
    users.Save();   // a game that is cut short has been paid for all the same
    AudioManager::Instance()->FadeOutMusic(1, {});
    StartMatchInfo::SetMiniGameTeams(playerPortrait->PlayerId());
    SceneLoader::Instance().StartMatch();
}

void MiniGameScreen::OnLeaveCupClick() {
    // With the selection cleared, the next opening without a choice starts from the first game of
    // the list again.
    StartMatchInfo::miniGameSelected = nullptr;
    PlaySound(SndId::UiClick);
    MapViewManager::GoBack();
}

bool MiniGameScreen::OnBackKey() {
    // The back key takes the same way out as the leave click, so the selection is cleared here
    // too.
    OnLeaveCupClick();
    return true;
}

}   // namespace korvanta
