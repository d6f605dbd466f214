/*
 * Shows what a mini-game brought in and pays it out. InitCommon fills the screen from
 * StartMatchInfo and starts the steps; the first OnFrame after that calls Pay once, and then time
 * or a tap moves Enter through skullies, gems and experience to End. The flag
 * miniGameResult.isPaid outlives the screen, so opening it again for the same result shows the
 * amounts without paying or playing the steps again. PlayAgain and BackToMainMenu are the ways
 * out.
 */
#include "game/modes/mini_game_result_screen.h"

#include "engine/base/clock.h"
#include "engine/base/enums.h"
#include "engine/canvas/look.h"
#include "engine/scene/value_types.h"
#include "game/app/scene_loader.h"
#include "game/career/energy_required_button.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/core/audio_manager.h"
#include "game/core/events/club_events.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/match/flow/start_match_info.h"
#include "game/modes/mini_games_master_list.h"
#include "game/progress/missions/manager_actions_tracker.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/progress/rewards/untold_rewards.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_level_ui.h"
#include "game/squad/cards/player_portrait.h"
#include "game/squad/cards/team_data.h"
#include "game/store/energy_drinks.h"
#include "game/store/topbar/ui_flying_objects.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/shown_number.h"

namespace korvanta {

void MiniGameResultScreen::Describe(Fields<MiniGameResultScreen>& f) {
    using M = MiniGameResultScreen;
    f("emblemScore", &M::emblemScore).Required(), f("emblemTransition", &M::emblemTransition).Required();
    f("skulliesAmount", &M::skulliesAmount).Required(), f("gemsAmount", &M::gemsAmount).Required();
    f("xpAmount", &M::xpAmount).Required();
    f("skulliesIconRT", &M::skulliesIconRT).Required(), f("gemsIconRT", &M::gemsIconRT).Required();
    f("playerName", &M::playerName).Required(), f("rating", &M::rating).Required(), f("corner", &M::corner).Required();
    f("playerLevel", &M::playerLevel).Required();
    f("newHiScoreGO", &M::newHiScoreGO).Required(), f("layout", &M::layout).Required();
    f("playAgainButtons", &M::playAgainButtons).Required(), f("confetti", &M::confetti).Required();
    f.Operation("Next", &M::Next);
    f.Operation("BackToMainMenu", &M::BackToMainMenu);
}

void MiniGameResultScreen::InitCommon() {
    // The state stays at End after this return, so OnFrame pays nothing and the screen can be
    // closed.
    if (!StartMatchInfo::miniGameSelected || !StartMatchInfo::team1Def) return;   // nothing was played
    const auto& game = *StartMatchInfo::miniGameSelected;
    const MiniGameResultData& result = StartMatchInfo::miniGameResult;
    score = result.currentScore, skullies = result.skulliesAmount, gems = result.gemsAmount;
    // The scoreboard shows its experience with the same factor, so both figures agree.
    xp = result.xpAmount * GameConstants::energyDrinksModifier;
    // The star score has to be beaten, not just met: with 50 needed, 50 is a loss and 51 a win.
    // wasWon comes from the data kept before play, so the win that Pay records doesn't change it.
    const bool isWon = score > game.starScore, wasWon = NodesMapManager::Instance()->GetNodeDataBeforePlay().wasWon;
    card = Squad().GetPlayerData(StartMatchInfo::team1Def->players.front());
    // Drawn before Pay, so it shows the old rating and level; the experience step brings them up
    // to date later.
    ShowCard();
    emblemScore->SetTags({score});
    emblemScore->SetColor(LookColor(isWon || wasWon ? "ink" : "lilac"));
    skulliesAmount->SetTags({skullies}), gemsAmount->SetTags({gems});
    // A card at the top level learns nothing, with one exception: if this game is already paid and
    // added experience, it may be what took him there, and the amount is still shown.
    const bool learnsNothing = card && card->HasReachedMaxLevel() && !(result.isPaid && card->xpAdded);
    xpAmount->SetText(learnsNothing ? Text("TopBarScreen", "HighestLevel") : Format("+{0}", ShownNumber(xp)));
    newHiScoreGO->SetActive(score > result.lastHighScore);
    emblemTransition->Owner().SetActive(isWon || wasWon);
    // Only a first win plays the star's entrance. One earned before, or already seen before a
    // visit to the shop, stands there finished.
    if (wasWon || result.isPaid) emblemTransition->SetIntroFinalFrame();
    else if (isWon) emblemTransition->StartIntroTransition(true);
    // This goes by the game just played, so losing on a node won before still gives "LOST" below a
    // lit star.
    layout->LoadFromLayout(isWon ? "WON" : "LOST");
    for (const auto& button : playAgainButtons) button->Init(game.energyDrinkRequired, {this, &MiniGameResultScreen::PlayAgain}, false);
    if (result.isPaid) return;   // back from the shop
    if (isWon) confetti->Burst();
    PlaySound(isWon ? SndId::MatchWin : SndId::ResultScreen);
    // Comes last, as it is what sets OnFrame going, and with it the payment.
    Enter(State::WaitingToDeliver);
}

void MiniGameResultScreen::ShowCard() {
    if (!card) return;   // an event's own player earns nothing
    playerName->SetText(EscapeMarkup(card->GetName()));
    rating->SetTags({GetRating(card)});
    corner->SetColor(LookColor(EnumName(card->quality)));
    playerLevel->SetData(card);
}

// All at once and saved as one: whenever the game ends from now on, it was paid, and not twice.
void MiniGameResultScreen::Pay() {
    // The selected mini-game is used unchecked: OnFrame gets here only after InitCommon has found
    // one and left End.
    const auto& game = *StartMatchInfo::miniGameSelected;
    auto& users = UserDataManager::Instance();
    auto& rewards = RewardsDataManager::Instance();
    if (score > StartMatchInfo::miniGameResult.lastHighScore) game.SetHighScore(*users.UserDataInfo(), score);
    if (score > game.starScore) NodesMapManager::Instance()->CompleteMatch();
    if (card) card->AddXP(xp);
    // The list is to hold the prizes of this game alone, so those of the game before go first.
    rewards.recentMatchRewards.clear();
    for (const auto& [type, amount] : {std::pair(PrizeItemType::SKULLIES, skullies), std::pair(PrizeItemType::GEMS, gems)}) {
        // An empty prize makes no reward and no entry in the list.
        if (amount <= 0) continue;
        rewards.AddReward(type, amount, RewardType::GENERIC);
        rewards.recentMatchRewards.push_back({type, std::to_string(amount)});
    }
    // Remembered once the rewards are added and before the save; Forget follows when the steps
    // reach End or the player leaves.
    UntoldRewards::Remember();
    ManagerActionsTracker::Instance().TrackMiniGameScore(game.miniGameType, score);
    // Has to stay last, so that one save takes in the high score, the node, the experience and the
    // rewards.
    users.Save();
}

// --- step by step ---

void MiniGameResultScreen::OnFrame() {
    constexpr float kSeconds[] = {0.7f, 1.5f, 1.5f, 1};   // of the star, of coins, of gems, of experience
    // kSeconds has no entry for End, so this return also keeps the index below within the table.
    if (state == State::End) return;
    // The flag is raised before Pay runs and tells what it was before, so later frames and later
    // screens of this result skip the payment.
    if (!std::exchange(StartMatchInfo::miniGameResult.isPaid, true)) Pay();   // now the top bar is there to see it
    // Unscaled time, so the steps go on even if the game's clock is slowed or stopped.
    accumTime += Clock::UnscaledDelta();
    if (accumTime > kSeconds[static_cast<std::size_t>(state)]) Next();
}

void MiniGameResultScreen::Next() {
    if (state != State::End) Enter(static_cast<State>(static_cast<int>(state) + 1));
}

// Starts a step, and one with nothing to show passes straight on through Next. With no skullies,
// no gems and no card, leaving WaitingToDeliver runs to End within a single call.
void MiniGameResultScreen::Enter(State next) {
    state = next;
    accumTime = 0;
    const auto fly = [](FlyingObjectTypes type, const Ref<Rect>& from) {
        PlaySound(SndId::UiClick);
        // The starting place is told before the event goes out, so that what flies starts at this
        // icon and not at the one before.
        Tell(&UIFlyingObjectsManager::SetInitialPosition, *from);
        Post(EvnShowFlyingObjects{.flyingObjectType = type});
    };
    switch (state) {
        case State::WaitingToDeliver: return;
        case State::DeliveringSkullies: return skullies > 0 ? fly(FlyingObjectTypes::SKULLIES, skulliesIconRT) : Next();
        case State::DeliveringGems: return gems > 0 ? fly(FlyingObjectTypes::GEMS, gemsIconRT) : Next();
        case State::DeliveringXP:
            if (!card || !card->xpAdded) return Next();
            // Pay has already added the experience, so the card now gives the new rating and
            // level.
            rating->SetTags({GetRating(card)});
            return playerLevel->SetData(card, true, false);
        case State::End: return UntoldRewards::Forget();
    }
}

// --- the ways on ---

void MiniGameResultScreen::PlayAgain(bool chargeEnergyDrinks) {
    UntoldRewards::Forget();
    // miniGameSelected is kept here, unlike on the way to the map, because the same game is played
    // once more and its price is read below.
    NodesMapManager::Instance()->RestartLastPlayedNode();
    auto& users = UserDataManager::Instance();
    if (chargeEnergyDrinks) ChangeEnergyDrinkAmount(*users.UserDataInfo(), -StartMatchInfo::miniGameSelected->energyDrinkRequired, true);
    users.Save();   // a game that is cut short has been paid for all the same
    PlaySound(SndId::UiClick);
    NorlUIManager::Instance()->ExecuteTransition({.name = "back"});
    Post(EvnMiniGamePlayAgain::notifier, this);
}

void MiniGameResultScreen::BackToMainMenu() {
    UntoldRewards::Forget();
    // Cleared so that the game just left no longer counts as the selected one; the scoreboard, for
    // one, hides itself without it.
    StartMatchInfo::miniGameSelected = nullptr;
    NodesMapManager::Instance()->updateStatus = true;
    PlaySound(SndId::UiClick);
    SceneLoader::Instance().LoadNodesMap();
}

bool MiniGameResultScreen::OnBackKey() {
    // While prizes are still being shown the key only skips a step, and it leaves the screen once
    // End is reached.
    if (CanBeClosed()) BackToMainMenu();
    else Next();
    return true;
}

}   // namespace korvanta
