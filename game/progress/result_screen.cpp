#include "game/progress/result_screen.h"

#include <algorithm>

#include "engine/canvas/size_watch.h"
#include "engine/scene/value_types.h"
#include "game/app/scene_loader.h"
#include "game/career/cup_run.h"
#include "game/career/energy_required_button.h"
#include "game/career/fixture_screen.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/audio_manager.h"
#include "game/core/pool.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/icon_factory.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/team_face.h"
#include "game/progress/missions/match_missions_manager.h"
#include "game/progress/missions/missions_notifications_manager.h"
#include "game/progress/progress_manager.h"
#include "game/progress/result_panels.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/progress/rewards/untold_rewards.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_portrait.h"
#include "game/squad/cards/team_data.h"
#include "game/store/energy_drinks.h"
#include "game/store/vocabulary.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

void ResultScreen::Describe(Fields<ResultScreen>& f) {
    using R = ResultScreen;
    f("titleText", &R::titleText).Required(), f("resultText", &R::resultText).Required();
    f("experienceText", &R::experienceText).Required();
    f("team1Emblem", &R::team1Emblem).Required(), f("team2Emblem", &R::team2Emblem).Required(), f("cupImage", &R::cupImage).Required();
    f("restartButton", &R::restartButton).Required(), f("menuLayout", &R::menuLayout).Required();
    f("continueButton", &R::continueButton).Required(), f("menuGroup", &R::menuGroup).Required();
    f("playersGroup", &R::playersGroup).Required(), f("money", &R::money).Required();
    f("playersParent", &R::playersParent).Required();
    f("missionsPanel", &R::missionsPanel).Required(), f("rewardsPanel", &R::rewardsPanel).Required();
    f.Operation("OnContinueButton", &R::OnContinueButton);
    f.Operation("OnMainMenuButton", &R::OnMainMenuButton);
    f.Operation("OnNextButtonClick", &R::OnNextButtonClick);
}

void ResultScreen::InitCommon() {
    if (StartMatchInfo::team1Def) ShowCrest(team1Emblem, *StartMatchInfo::team1Def);
    if (StartMatchInfo::team2Def) ShowCrest(team2Emblem, *StartMatchInfo::team2Def);
    const int ours = StartMatchInfo::goalsTeam1, theirs = StartMatchInfo::goalsTeam2;
    resultText->SetTags({ours, theirs});
    PlaySound(SndId::ResultScreen);
    ShowCup();
    LoadPlayersPortraits();
    mustShowRewards = !RewardsDataManager::Instance().recentMatchRewards.empty();

    currentState = States::SHOWING_MISSIONS;
    for (const auto& later : {playersGroup, menuGroup, money}) later->SetActive(false);
    rewardsPanel->Owner().SetActive(false);
    continueButton->SetActive(true);
    rewardsPanel->onAllShown = {this, &ResultScreen::ShowMenu};
    missionsPanel->Initialize();
    missionsPanel->Show();

    const auto& match = StartMatchInfo::tournamentTeamsEntry;
    energyDrinkRequirement = match ? match->EnergyDrinkRequired : 0;
    restartButton->Init(energyDrinkRequirement, {this, &ResultScreen::OnRestartButton}, ours < theirs);
    restartButton->Owner().Get<NorlUIButton>()->SetListener({this, &ResultScreen::OnAgain});
}

// Behind the last match, and before a cup that asks for more stars, no other one waits.
static bool LeadsOn() {
    const auto* map = NodesMapManager::IfAny();
    if (!map || !map->IsLoaded()) return false;
    map->GetMapModel().UpdateStars();   // with those of this match
    return !map->IsRoadWon() && !map->GetClosedCup();
}

static const char* WaysOn(bool isWon) {
    if (!StartMatchInfo::tournamentSelected) return "Exibition";
    if (StartMatchInfo::isKnockout) return isWon && IsPlayingATournament(Profile()) ? "Knockout" : "KnockoutEnded";
    return isWon && LeadsOn() ? "Cup" : "CupEnded";
}

void ResultScreen::ShowCup() {
    const auto& cup = StartMatchInfo::tournamentSelected;
    const bool isWon = StartMatchInfo::goalsTeam1 > StartMatchInfo::goalsTeam2;
    const bool isTheEnd = isWon && Ask(&NodesMapManager::IsLastMatchOfAll);
    titleText->SetTags({cup ? Text("Cups", isTheEnd ? "All" : cup->Id) : Text("TazmMainMenu", "Exhibition")});
    menuLayout->LoadFromLayout(WaysOn(isWon));
    const auto icon = cup ? Ask(&IconFactory::GetIcon, cup->CupIcon) : nullptr;
    if (!icon) return;   // any trophy will do
    cupImage->SetSprite(icon);
    cupImage->SetColor({1, 1, 1, 1});
}

// Cards keep their shape: where five of them find no room, all are seen smaller.
void ResultScreen::FitPortraits() {
    const Rect& cards = *playersParent->Owner().Get<Rect>();
    playersParent->Owner().SetLocalScale(Vec3(std::min(1.0f, cards.ParentRect()->Size().x / cards.Size().x)));
}

void ResultScreen::LoadPlayersPortraits() {
    if (!StartMatchInfo::team1Def) return;
    const auto squad = UserDataManager::Instance().UserDataTeamPlayers();
    SizeWatch::Follow(*playersParent->Owner().Get<Rect>()->ParentRect(), {this, &ResultScreen::FitPortraits});
    for (const auto& played : StartMatchInfo::team1Def->playerDatas) {
        const auto card = played ? squad->GetPlayerData(played->playerId) : nullptr;
        PooledObject* taken = card ? TakeFromPool("PlayerPortrait", playersParent->Owner()) : nullptr;
        if (!taken) continue;
        taken->Owner().Get<PlayerPortraitElement>()->Init(
            {.card = card, .isCaptain = squad->IsCaptain(card->playerId), .marksNew = true, .takesClicks = false});
        portraitsList.emplace_back(taken);
    }
    const int experience = StartMatchInfo::tournamentSelected ? ProgressManager::Instance().lastXpGain : 0;
    experienceText->Owner().SetActive(experience > 0);
    experienceText->SetTags({experience});
}

void ResultScreen::OnDisable() {
    ReturnToPool(portraitsList);
    rewardsPanel->ReturnPoolObjects();
}

// --- step by step ---

void ResultScreen::OnContinueButton() {
    PlaySound(SndId::UiClick);
    switch (currentState) {
        case States::SHOWING_MISSIONS:
            missionsPanel->Hide();
            playersGroup->SetActive(true);
            currentState = States::SHOWING_PLAYERS;
            break;
        case States::SHOWING_PLAYERS:
            if (mustShowRewards) ShowRewards();
            else ShowMenu();
            break;
        case States::SHOWING_REWARDS:
            if (!rewardsPanel->ShowNextPrize()) ShowMenu();
            break;
        case States::SHOWING_MENU: break;
    }
}

void ResultScreen::ShowRewards() {
    currentState = States::SHOWING_REWARDS;
    playersGroup->SetActive(false);
    money->SetActive(true);
    NorlUIManager::Instance()->ActivateGUI({.name = kTopBarGuiName});
    rewardsPanel->Init();
    rewardsPanel->Show();
    UntoldRewards::Forget();
}

void ResultScreen::ShowMenu() {
    currentState = States::SHOWING_MENU;
    playersGroup->SetActive(false);   // those on the pitch are seen instead
    menuGroup->SetActive(true);
    continueButton->SetActive(false);
    RewardsDataManager::Instance().recentMatchRewards.clear();          // who comes back from his team is not told of them again
    MissionsNotificationsManager::Instance().ShowNotifications(true);   // not in the next match
}

// --- the ways on ---

void ResultScreen::OnMainMenuButton() {
    if (StartMatchInfo::isKnockout) SceneLoader::Instance().LoadMenu("cupsscreen");
    else if (StartMatchInfo::tournamentSelected) SceneLoader::Instance().LoadNodesMap();
    else SceneLoader::Instance().LoadMenu("");
}

void ResultScreen::OnNextButtonClick() {
    if (StartMatchInfo::isKnockout) return OnMainMenuButton();
    NodesMapManager::Instance()->updateStatus = true;
    SceneLoader::Instance().LoadNodesMap();
}

// Asked before a drink is taken, or the video watched that may stand for it.
void ResultScreen::OnAgain() {
    FixtureScreen::AskAboutFullSlots(StartMatchInfo::tournamentTeamsEntry.get(), {restartButton.Get(), &EnergyRequiredButton::OnClick});
}

void ResultScreen::OnRestartButton(bool chargeEnergyDrinks) {
    NodesMapManager::Instance()->RestartLastPlayedNode();
    MatchMissionsManager::Instance().LoadMatchMissions();
    auto& users = UserDataManager::Instance();
    if (chargeEnergyDrinks) ChangeEnergyDrinkAmount(*users.UserDataInfo(), -energyDrinkRequirement, true);
    users.Save();   // a match that is cut short has been paid for all the same
    SceneLoader::Instance().StartMatch();
}

}   // namespace korvanta
